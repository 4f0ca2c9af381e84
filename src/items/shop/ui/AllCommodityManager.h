// The shop's two tabs that sell rows of the shop table.
#pragma once
#include "engine/content/TemplateRef.h"
#include "items/shop/LimitedGoods.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

/// The controls of one `offer-cell`.
struct GoodUI {
    Ref<Object> goodGo, HaveBuyGood;
    Ref<Label> goodName, canBuyNum, goodPrice, goodNum;
    Ref<Image> goodIcon, godPurchaseForm, godQualityIcon;

    explicit GoodUI(Ref<Object> cell);
    /// Without its limit.
    void Show(const ShopData& row) const;
    void ShowSoldOut(bool soldOut) const;
};

class AllCommodityManager : public Drawn, public LimitedGoods {
public:
    TemplateRef commodityItem;

    void ClickBuyGod(const Shared<ShopData>& good);
    /// Today's offers.
    void Draw() override;

private:
    void OnCreated() override;
    List<GoodUI> LimitedGoodList;
};

/// The honour mall: no limits, no record.
class aLLGloryMallManager : public Drawn {
public:
    TemplateRef gloryMallItem;

    void ClickBuyGloryMallGood(const Shared<ShopData>& good);
    void Draw() override;

private:
    void OnCreated() override;
    List<GoodUI> GloryMallList;
};
