/*
 * Lists the skins on sale or only the owned ones, shows the chosen one with its model and price,
 * and sells it. A press on a menu or a cell changes SelectMenuIndex or chosen_ and then calls
 * Draw, which works out the list anew and refreshes cells and details from it. Prices come from
 * the shop rows, names and rarity from the hero data, joined by GoodsID and RoleID.
 */
#include "skins/shop/ui/SkinShopPucharseSkin.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deals.h"
#include "items/shop/ShopDataManager.h"
#include "items/ui/PriceMark.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "skins/SkinOffers.h"
#include "skins/rows/SkinRarity.h"

FIELDS(SkinShopPucharseSkin, Drawn) {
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

void SkinShopPucharseSkin::OnCreated() {
    // Each handler keeps its own i, which becomes SelectMenuIndex: 0 lists everything on sale, any
    // other number only owned skins.
    for (int i = 0; i < SelectMenus.Count(); i++)
        SelectMenus[i]->onClick.Add(Weak(this, [this, i] { OnClickSelectMenu(i); }));
}

// ---- What is on sale

const Rows<ShopData>& SkinShopPucharseSkin::GetShopSKinList() {
    // The rows are fetched once and then kept; only an empty result is asked for again.
    if (list.empty()) list = ShopDataManager::getShopList(ShopId::Skins);
    return list;
}

Rows<HeroData> SkinShopPucharseSkin::Listed() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    Rows<HeroData> skins;
    for (auto& row : GetShopSKinList())
        if (SelectMenuIndex == 0 || roster->FindRoleInRolelist(row->GoodsID)->isOwn)
            skins.push_back(roster->FindSkin(row->GoodsID));
    return skins;
}

// Takes only a skin that the shop lists, since the row found is used without a check.
int SkinShopPucharseSkin::PriceOf(const HeroData& skin) {
    return DataManager::FindRow(GetShopSKinList(), &ShopData::GoodsID, skin.RoleID)->Price;
}

// ---- Showing

SpritePtr SkinShopPucharseSkin::getSkinTag(int rarity) {
    // Indexed by rarity, with the Rare tag repeated at 0 as the fallback: 4 gives LegendTag, while
    // 7 is out of range and gives RareTag.
    static constexpr Array kTags{"RareTag", "RareTag", "ExcellenceTag", "EpicTag", "LegendTag"};
    return UIGameManager::GetSprite(kTags[kTags.HasIndex(rarity) ? rarity : 0]);
}

// Covers Excellence, Epic and Legend; any other rarity is logged and gives no sprite.
SpritePtr SkinShopPucharseSkin::getSKinItemBackgroundSprite(int rarity) const {
    if (rarity == SkinRarities::Excellence) return ExcellenceSprite;
    if (rarity == SkinRarities::Epic) return EpicSprite;
    if (rarity == SkinRarities::Legend) return LegendSprite;
    MDebug::LogError("没有合适的Sprite");
    return nullptr;
}

void SkinShopPucharseSkin::Draw() {
    for (int i = 0; i < SelectMenus.Count(); i++)
        SelectMenus[i]->Owner().Get<Image>()->sprite =
            i == SelectMenuIndex ? selectMenuSprite : unSelectMenuSprite;
    const Rows<HeroData> skins = Listed();
    // Keeps the choice while it is still listed, else takes the first skin. It is null only when
    // the list is empty.
    if (!skins.Contains(chosen_)) chosen_ = skins.empty() ? nullptr : skins[0];
    // Must come before the loop below, which needs a cell in SkinItemList for each skin.
    HeroViews::ShowRecords(SkinItemList, skins, &skinItem->Owner(), parent, skinItem->Owner().Name(),
                           Weak(this, [this](Shared<HeroData> skin) {
                               chosen_ = skin;
                               Draw();
                           }));
    for (int i = 0; i < skins.Count(); i++) ShowCell(*SkinItemList[i], *skins[i]);
    emptyNote->SetOn(skins.empty());
    constexpr int kInView = 8;
    // Shown for one to eight skins. With none emptyNote takes its place, and from nine on it is
    // hidden.
    Owner().Find("Shelf/Vacancies")->SetOn(!skins.empty() && skins.Count() <= kInView);
    if (chosen_) ShowChosen();
}

void SkinShopPucharseSkin::ShowCell(SkinItem& cell, const HeroData& skin) {
    cell.HeadImage->sprite = UIGameManager::GetSprite(skin.RoleID, true);
    cell.Tag->sprite = getSkinTag(skin.SkinRarity);
    cell.SkinName->text = skin.RoleName;
    cell.BackIconName->text = skin.BackIcon;
    cell.SkinPrice->text = NumberText(PriceOf(skin));
    PriceMark::Set(cell.SkinPrice, AllItems::Diamond, PriceOf(skin));
    cell.Background->sprite = getSKinItemBackgroundSprite(skin.SkinRarity);
    // An owned skin shows the purchased mark in place of the diamond.
    cell.AllPurchased->SetOn(skin.isOwn);
    cell.Daimond->SetOn(!skin.isOwn);
    // Compares the objects, not their ids, so the list and chosen_ must share the same HeroData.
    cell.SelectBox->SetOn(&skin == chosen_.get());
}

void SkinShopPucharseSkin::ShowChosen() {
    const HeroData& skin = *chosen_;
    SkinName->text = skin.RoleName;
    SkinDescripts->text = skin.BackIcon;
    SellPrice->text = NumberText(PriceOf(skin));
    PriceMark::Set(SellPrice, AllItems::Diamond, PriceOf(skin));
    HeroViews::ShowModel(Model, skin);
    // Excellence is 2, so the rarities 2, 3 and 4 pick sprites 0, 1 and 2. The list needs these
    // three in that order, and a chosen skin must be of Excellence or higher.
    BattleAttribute->sprite = BattleAttributeSprite[skin.SkinRarity - SkinRarities::Excellence];
    PlayBtn->SetOn(!skin.isOwn);
    PurchaseBtn->SetOn(!skin.isOwn);
    OwnedGo->SetOn(skin.isOwn);
}

// ---- Buttons

void SkinShopPucharseSkin::OnClickSelectMenu(int i) {
    SelectMenuIndex = i;
    // Dropping the choice makes Draw start with the first skin of the new menu.
    chosen_ = nullptr;
    Draw();
}

void SkinShopPucharseSkin::OnClickPurchaseSkin() {
    // Stops a press when the menu is empty or the skin is already owned, before any deal is made.
    if (!chosen_ || chosen_->isOwn) return;
    Deals::Buy(SkinOffers::Skin(chosen_->RoleID, PriceOf(*chosen_)));
}

void SkinShopPucharseSkin::OnClickShowSkill() {
    // An empty menu leaves nothing chosen. Unlike in the purchase, owning the skin doesn't matter
    // here.
    if (!chosen_) return;
    SendPageJumpManager::Instance()->SendPageJump("试玩场景");
    UIGameManager::Instance()->EnterSkillShow(RoleDataManager::Instance()->FindRole(chosen_->RoleID),
                                              PanelName::SkinShopPanel);
}
