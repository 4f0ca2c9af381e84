#include "skins/shop/ui/SkinShopPucharseSkin.h"

#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/ItemsManager.h"
#include "items/shop/ShopDataManager.h"
#include "items/ui/PriceMark.h"
#include "recharge/ui/AdsEgySupManager.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "skins/rows/SkinRarity.h"

FIELDS(SkinShopPucharseSkin, Component) {
    FIELD(skinItem);
    FIELD(parent);
    FIELD(SelectMenus);
    FIELD(Model);
    FIELD(BattleAttribute);
    FIELD(SkinName);
    FIELD(SkinDescripts);
    FIELD(SellPrice);
    FIELD(PurchaseBtn);
    FIELD(PlayBtn);
    FIELD(OwnedGo);
    FIELD(emptyNote);
    FIELD(LegendSprite);
    FIELD(EpicSprite);
    FIELD(ExcellenceSprite);
    FIELD(BattleAttributeSprite);
    FIELD(selectMenuSprite);
    FIELD(unSelectMenuSprite);
    OPERATION(OnClickSelectMenu);
    OPERATION(OnClickPurchaseSkin);
    OPERATION(OnClickShowSkill);
}

static bool IsOwned(const HeroData& skin) {
    return RoleDataManager::Instance()->FindSkin(skin.RoleID)->isOwn;
}

void SkinShopPucharseSkin::OnCreated() {
    InitData();
    for (int i = 0; i < SelectMenus.Count(); i++)
        SelectMenus[i]->onClick.Add(Weak(this, [this, i] { OnClickSelectMenu(i); }));
}

// ---- What is on sale

void SkinShopPucharseSkin::InitData() { roleData = getRoleDataList(GetShopSKinList()); }

const Rows<ShopData>& SkinShopPucharseSkin::GetShopSKinList() {
    if (list.empty()) list = ShopDataManager::getShopList(ShopId::Skins);
    return list;
}

Rows<HeroData> SkinShopPucharseSkin::getRoleDataList(const Rows<ShopData>& list) {
    Rows<HeroData> skins;
    for (auto& row : list) skins.push_back(RoleDataManager::Instance()->FindRole(row->GoodsID));
    return skins;
}

Shared<ShopData> SkinShopPucharseSkin::getShopDataWithGoodID(int GoodID) {
    Shared<ShopData> found;
    for (auto& row : GetShopSKinList())
        if (row->GoodsID == GoodID) found = row;
    return found ? found : MakeShared<ShopData>();
}

Rows<ShopData> SkinShopPucharseSkin::FilterSelectTypeSkinList(Rows<ShopData> list, SelectSkinType type) {
    if (type == SelectSkinType::全部) return list;
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    std::erase_if(list, [&](const Shared<ShopData>& row) {
        if (type == SelectSkinType::已拥有) return !roster->IsOwnRole(row->GoodsID);
        return roster->FindRoleNotClone(row->GoodsID)->SkinRarity != static_cast<int>(type);
    });
    return list;
}

// ---- Showing

SpritePtr SkinShopPucharseSkin::getSkinTag(int rarity) {
    static constexpr Array kTags{"RareTag", "RareTag", "ExcellenceTag", "EpicTag", "LegendTag"};
    return UIGameManager::GetSprite(kTags[kTags.HasIndex(rarity) ? rarity : 0]);
}

SpritePtr SkinShopPucharseSkin::getSKinItemBackgroundSprite(int rarity) const {
    if (rarity == SkinRarities::Excellence) return ExcellenceSprite;
    if (rarity == SkinRarities::Epic) return EpicSprite;
    if (rarity == SkinRarities::Legend) return LegendSprite;
    MDebug::LogError("没有合适的Sprite");
    return nullptr;
}

void SkinShopPucharseSkin::UpdateSelectMenu(int index) {
    for (int i = 0; i < SelectMenus.Count(); i++)
        SelectMenus[i]->Owner().Get<Image>()->sprite = i == index ? selectMenuSprite : unSelectMenuSprite;
    UpdateSkinInfo();
    UpdatePreviewSkin();
}

void SkinShopPucharseSkin::UpdateSkinInfo() {
    for (int i = SkinItemList.Count(); i < roleData.Count(); i++)
        SkinItemList.push_back(
            AddShopCell(skinItem->Owner(), parent, i, Weak(this, [this, i] { OnClickSkinItem(i); }))
                ->Get<SkinItem>());
    const bool ownHeroesOnly = SelectMenuIndex == static_cast<int>(SelectSkinType::已拥有);
    int count = 0;
    for (int i = 0; i < SkinItemList.Count(); i++) {
        const bool shown =
            roleData.HasIndex(i) &&
            (!ownHeroesOnly || RoleDataManager::Instance()->FindRoleInRolelist(roleData[i])->isOwn);
        HeroViews::Show(SkinItemList[i], shown);
        if (!shown) continue;
        count++;
        if (firstRoleIndex == -1) firstRoleIndex = i;
        Fill(*SkinItemList[i], *roleData[i]);
    }
    emptyNote->SetOn(count == 0);
    constexpr int kInView = 8;
    Owner().Find("Shelf/Vacancies")->SetOn(count > 0 && count <= kInView);
    ShowFirstSelectBoxUI();
}

void SkinShopPucharseSkin::Fill(SkinItem& cell, const HeroData& skin) {
    cell.HeadImage->sprite = UIGameManager::GetSprite(skin.RoleID, true);
    cell.Tag->sprite = getSkinTag(skin.SkinRarity);
    cell.SkinName->text = skin.RoleName;
    cell.BackIconName->text = skin.BackIcon;
    const int price = getShopDataWithGoodID(skin.RoleID)->Price;
    cell.SkinPrice->text = NumberText(price);
    PriceMark::Set(cell.SkinPrice, AllItems::Diamond, price);
    cell.Background->sprite = getSKinItemBackgroundSprite(skin.SkinRarity);
    const bool owned = IsOwned(skin);
    cell.AllPurchased->SetOn(owned);
    cell.Daimond->SetOn(!owned);
}

void SkinShopPucharseSkin::ShowFirstSelectBoxUI() {
    for (int i = 0; i < SkinItemList.Count(); i++) SkinItemList[i]->SelectBox->SetOn(i == firstRoleIndex);
}

void SkinShopPucharseSkin::UpdatePreviewSkin() {
    if (!roleData.HasIndex(firstRoleIndex)) return;
    const HeroData& skin = *roleData[firstRoleIndex];
    const int price = getShopDataWithGoodID(skin.RoleID)->Price;
    SkinName->text = skin.RoleName;
    SkinDescripts->text = skin.BackIcon;
    SellPrice->text = NumberText(price);
    PriceMark::Set(SellPrice, AllItems::Diamond, price);
    HeroViews::ShowModel(Model, skin);
    BattleAttribute->sprite = BattleAttributeSprite[skin.SkinRarity - SkinRarities::Excellence];
    const bool owned = IsOwned(skin);
    PlayBtn->SetOn(!owned);
    PurchaseBtn->SetOn(!owned);
    OwnedGo->SetOn(owned);
}

// ---- Buttons

void SkinShopPucharseSkin::OnClickSelectMenu(int i) {
    SelectMenuIndex = i;
    firstRoleIndex = -1;
    UpdateSelectMenu(i);
}

void SkinShopPucharseSkin::OnClickSkinItem(int i) {
    firstRoleIndex = i;
    ShowFirstSelectBoxUI();
    UpdatePreviewSkin();
}

void SkinShopPucharseSkin::OnClickPurchaseSkin() {
    if (!roleData.HasIndex(firstRoleIndex) || IsOwned(*roleData[firstRoleIndex])) return;
    const int id = roleData[firstRoleIndex]->RoleID;
    if (!ItemsManager::UseItem(AllItems::Diamond, getShopDataWithGoodID(id)->Price, {},
                               AdsEgySupManager::OfferFor(AllItems::Diamond), LPayReason::购买物品, id, 1,
                               true))
        return;
    RoleDataManager::Instance()->BuySkin(id);
    UpdateSkinInfo();
    UpdatePreviewSkin();
}

void SkinShopPucharseSkin::OnClickShowSkill() {
    if (!roleData.HasIndex(firstRoleIndex)) return;
    SendPageJumpManager::Instance()->SendPageJump("试玩场景");
    UIGameManager::Instance()->EnterSkillShow(roleData[firstRoleIndex], PanelName::SkinShopPanel);
}
