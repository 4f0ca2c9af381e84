/*
 * Fills one cell with a good: icon, quality frame, count, stars and level. Show starts with Clear,
 * so a cell that is used again carries nothing over from the good before. Clear, ShowStars and
 * ShowLevel skip the optional parts that a layout leaves out.
 */
#include "items/ui/ItemGrid.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/HeroIds.h"
#include "items/EnumOfItems.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/ui/Cost.h"
#include "shell/UIGameManager.h"

FIELDS(ItemGrid, Component) {
    FIELD(self);
    FIELD(itemIcon);
    FIELD_OPTIONAL(itemNum);
    FIELD_OPTIONAL(background);
    FIELD_OPTIONAL(selectBox);
    FIELD_OPTIONAL(levelTxt);
    FIELD_OPTIONAL(starManager);
}

static constexpr int kPlainQuality = 1, kTopQuality = 6;

static SpritePtr Frame(int quality) { return Assets::GetSprite("item-" + NumberText(quality)); }

SpritePtr ItemGrid::FrameOf(const GoodsInfo& goods) {
    // The clamp keeps a quality of 0 or 7 within the frames item-1 to item-6. Frame 0 stays
    // reserved for the empty slot that Clear draws.
    return Frame(std::clamp(EnumOfItems::GetQuality(goods), kPlainQuality, kTopQuality));
}

bool ItemGrid::IsRare(const GoodsInfo& goods) {
    return ItemRange::HeroesAndSkins.Has(goods.Type) || EnumOfItems::GetQuality(goods) >= kTopQuality - 1;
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

    // The stars come from the good's own Quality, the frame from EnumOfItems::GetQuality; the two
    // may differ.
    if (EnumOfItems::HasStars(goods.Type)) ShowStars(goods.Quality);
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
    // A count of 1 makes Show write no number, which leaves the label free for "have/need". Show
    // also resets its colour to white.
    Show({item, 1, 1});
    Cost::HaveNeed(itemNum, ItemsManager::GetItems(item), need);
}
