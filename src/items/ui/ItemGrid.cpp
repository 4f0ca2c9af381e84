#include "items/ui/ItemGrid.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "equipment/EquipmentDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/HeroIds.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/ui/Cost.h"
#include "shell/UIGameManager.h"
#include "skins/shop/FragmentOffers.h"

FIELDS(ItemGrid, Component) {
    FIELD(self);
    FIELD(itemIcon);
    FIELD_OPTIONAL(itemNum);
    FIELD_OPTIONAL(background);
    FIELD_OPTIONAL(selectBox);
    FIELD_OPTIONAL(levelTxt);
    FIELD_OPTIONAL(starManager);
}

static constexpr int kPlainQuality = 1, kGiftQuality = 4, kTopQuality = 6;

static SpritePtr Frame(int quality) { return Assets::GetSprite("item-" + NumberText(quality)); }

static bool HasStars(AnyItem item) {
    return ItemRange::HeroesAndSkins.Has(item) || ItemRange::Zecters.Has(item) || ItemRange::Cards.Has(item);
}

static bool IsSkinFragment(int id) {
    return ItemRange::SkinFragments.Has(id) || id == FragmentOffers::kFirstLegendItem;
}

/// The colours of skins and their fragments begin at the second frame.
static int QualityOfRarity(int rarity) { return rarity + 1; }

static int QualityOf(const GoodsInfo& goods) {
    const int id = goods.Id();
    if (ItemRange::HeroesAndSkins.Has(id) && id >= HeroIds::kFirstSkin)
        if (auto skin = RoleDataManager::Instance()->FindRoleNotClone(id))
            return QualityOfRarity(skin->SkinRarity);
    if (HasStars(id)) return goods.Quality;
    if (ItemRange::Gifts.Has(id)) return kGiftQuality;
    if (ItemRange::Runes.Has(id)) return RuneDataManager::Instance()->getRuneData(id)->Quality;
    if (ItemRange::Equipment.Has(id))
        if (auto row = EquipmentDataManager::Instance()->getEquipmentData(id)) return row->Quality;
    auto row = ItemDataManager::Instance()->getItemInfo(id);
    if (!row) return goods.Quality;
    return IsSkinFragment(id) ? QualityOfRarity(row->Quality) : row->Quality;
}

SpritePtr ItemGrid::FrameOf(const GoodsInfo& goods) {
    return Frame(std::clamp(QualityOf(goods), kPlainQuality, kTopQuality));
}

bool ItemGrid::IsRare(const GoodsInfo& goods) {
    return ItemRange::HeroesAndSkins.Has(goods.Type) || QualityOf(goods) >= kTopQuality - 1;
}

void ItemGrid::ShowFramed(Ref<Image> icon, AnyItem item) {
    icon->sprite = UIGameManager::GetSprite(item.id, false);
    icon->Owner().Parent()->Get<Image>()->sprite = FrameOf(GoodsInfo(item.id, 1, 1));
}

void ItemGrid::Show(const GoodsInfo& goods) {
    Clear();
    itemIcon->sprite = Assets::GetSprite(goods.IconName());
    itemIcon->Owner().SetOn(itemIcon->sprite != nullptr);
    if (background) background->sprite = FrameOf(goods);

    if (HasStars(goods.Type)) ShowStars(goods.Quality);
    // A hero's number is its level.
    if (itemNum && goods.Num > 1 && !ItemRange::HeroesAndSkins.Has(goods.Type))
        itemNum->SetText(NumberText(goods.Num));
}

void ItemGrid::Clear() {
    itemIcon->Owner().SetOn(false);
    if (background) background->sprite = Frame(0);
    if (selectBox) selectBox->SetOn(false);
    if (itemNum) {
        itemNum->SetText("");
        itemNum->SetColor(Color::White);
    }
    ShowStars(0);
    ShowLevel(0);
}

void ItemGrid::ShowStars(int count) {
    if (!starManager) return;
    starManager->SetOn(count > 0);
    for (int i = 0; i < starManager->ChildCount(); i++) starManager->Child(i)->SetOn(i < count);
}

void ItemGrid::ShowLevel(int level) {
    if (levelTxt) levelTxt->SetText(level > 0 ? "Lv." + NumberText(level) : "");
}

void ItemGrid::ShowNeed(AnyItem item, int need) {
    Show({item, 1, 1});
    Cost::HaveNeed(itemNum, ItemsManager::GetItems(item), need);
}
