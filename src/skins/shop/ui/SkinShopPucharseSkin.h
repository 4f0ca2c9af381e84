// The skin shop's whole skins: a list beside the chosen one on its stand.
#pragma once
#include "engine/content/Assets.h"
#include "skins/shop/ui/SkinItem.h"

namespace engine {
class Button;
}
struct HeroData;
struct ShopData;

/// All skins, those of heroes that are owned, or those of one rarity.
enum class SelectSkinType { 全部, 已拥有, 卓越, 史诗, 传说 };

class SkinShopPucharseSkin : public Component {
public:
    Ref<SkinItem> skinItem;  ///< template of a cell
    Ref<Object> parent;
    List<Ref<Button>> SelectMenus;  ///< by SelectSkinType; only the second one filters
    Ref<Object> Model;
    Ref<Image> BattleAttribute;
    Ref<Label> SkinName, SkinDescripts, SellPrice;
    Ref<Object> PurchaseBtn, PlayBtn, OwnedGo;
    Ref<Object> emptyNote;
    SpritePtr LegendSprite, EpicSprite, ExcellenceSprite;
    List<SpritePtr> BattleAttributeSprite;  ///< by rarity, from excellence
    SpritePtr selectMenuSprite, unSelectMenuSprite;

    void InitData();
    void OnClickSelectMenu(int i);
    void OnClickSkinItem(int i);
    void OnClickPurchaseSkin();
    void OnClickShowSkill();

    void UpdateSelectMenu(int index);
    void UpdateSkinInfo();
    void UpdatePreviewSkin();
    void ShowFirstSelectBoxUI();

    const Rows<ShopData>& GetShopSKinList();
    static Rows<HeroData> getRoleDataList(const Rows<ShopData>& list);
    /// The last row that sells it; a blank one when there is none.
    Shared<ShopData> getShopDataWithGoodID(int GoodID);
    static Rows<ShopData> FilterSelectTypeSkinList(Rows<ShopData> list, SelectSkinType type);
    static SpritePtr getSkinTag(int rarity);
    SpritePtr getSKinItemBackgroundSprite(int rarity) const;

private:
    void OnCreated() override;
    void OnShown() override { UpdateSelectMenu(SelectMenuIndex); }
    void Fill(SkinItem& cell, const HeroData& skin);

    List<Ref<SkinItem>> SkinItemList;
    Rows<ShopData> list;
    Rows<HeroData> roleData;  ///< the skin of each row of `list`
    int SelectMenuIndex = 0;
    int firstRoleIndex = -1;  ///< the chosen skin; -1: none
};
