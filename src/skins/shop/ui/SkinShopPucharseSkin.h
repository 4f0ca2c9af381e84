// The skin shop's whole skins: a list beside the chosen one on its stand.
#pragma once
#include "engine/content/Assets.h"
#include "shell/ui/Drawn.h"
#include "skins/shop/ui/SkinItem.h"

namespace engine {
class Button;
}
struct HeroData;
struct ShopData;

class SkinShopPucharseSkin : public Drawn {
public:
    Ref<SkinItem> skinItem;  ///< template of a cell
    Ref<Object> parent;
    List<Ref<Button>> SelectMenus;  ///< all skins, those of heroes that are owned
    Ref<Object> Model;
    Ref<Image> BattleAttribute;
    Ref<Label> SkinName, SkinDescripts, SellPrice;
    Ref<Object> PurchaseBtn, PlayBtn, OwnedGo;
    Ref<Object> emptyNote;
    SpritePtr LegendSprite, EpicSprite, ExcellenceSprite;
    List<SpritePtr> BattleAttributeSprite;  ///< by rarity, from excellence
    SpritePtr selectMenuSprite, unSelectMenuSprite;

    void OnClickSelectMenu(int i);
    void OnClickPurchaseSkin();
    void OnClickShowSkill();
    void Draw() override;

    const Rows<ShopData>& GetShopSKinList();
    static SpritePtr getSkinTag(int rarity);
    SpritePtr getSKinItemBackgroundSprite(int rarity) const;

private:
    void OnCreated() override;
    int PriceOf(const HeroData& skin);
    Rows<HeroData> Listed();
    void ShowCell(SkinItem& cell, const HeroData& skin);
    void ShowChosen();

    List<Ref<SkinItem>> SkinItemList;
    Rows<ShopData> list;
    int SelectMenuIndex = 0;
    Shared<HeroData> chosen_;
};
