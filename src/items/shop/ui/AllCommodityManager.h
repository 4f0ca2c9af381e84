// The shop's two tabs that sell rows of the shop table.
#pragma once
#include "engine/content/TemplateRef.h"
#include "items/shop/LimitedGoods.h"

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

class AllCommodityManager : public Component, public LimitedGoods {
public:
    TemplateRef commodityItem;

    void ClickBuyGod(int godIndex);
    void UpdateLimitUIList(const List<Shared<ShopData>>& list);
    /// Loads today's offers and draws them.
    void Refresh();

private:
    void OnCreated() override;
    void OnShown() override { Refresh(); }
    List<GoodUI> LimitedGoodList;
};

/// The honour mall: no limits, no record.
class aLLGloryMallManager : public Component {
public:
    TemplateRef gloryMallItem;

    void GetGloryGoodDataList();
    void UpdateUIList();
    void ClickBuyGloryMallGood(int godIndex);

private:
    void OnCreated() override;
    void OnShown() override;
    List<GoodUI> GloryMallList;
    List<Shared<ShopData>> GloryMallDataList;
};
