/*
 * Fills the small cells that several panels share: property rows, item slots and item previews,
 * along with a few common texts. The lists first bring their pool up to the wanted number of cells
 * and then fill them by index, which lets a caller add its own text to those same cells
 * afterwards.
 */
#include "hometown/ui/HomeCells.h"

#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"
#include "shell/base/TextFormatUtil.h"

FIELDS(SimpleUnit, Component) {
    FIELD(sText);
    FIELD(dText);
}
FIELDS(HomePropertyList, Component) {
    FIELD(cell);
    FIELD(parent);
}
FIELDS(SubBoxUnit, TouchTarget) {
    FIELD(frame);
    FIELD(icon);
    FIELD(defaultSprite);
    FIELD(selectedIcon);
    FIELD(numText);
    FIELD(subText);
    FIELD_OPTIONAL(showText);
}
FIELDS(HomeItemList, Component) {
    FIELD(cell);
    FIELD(parent);
}
FIELDS(PreviewUnit, Component) {
    FIELD(background);
    FIELD(icon);
    FIELD(defaultSprite);
    FIELD(content);
}

static void ShowItem(int id, Image& frame, Image& icon, const SpritePtr& otherwise) {
    // Id 0 and an item without a picture end alike: the default picture is shown and the frame's
    // override is cleared.
    SpritePtr picture = id == 0 ? nullptr : UIGameManager::GetSprite(id, false);
    icon.sprite = picture ? picture : otherwise;
    frame.overrideSprite = picture ? ItemGrid::FrameOf(GoodsInfo(id, 1, 1)) : nullptr;
}

void HomePropertyList::SetCount(int rows) { HometownDataManager::AutoCreateItems(rows, cell, pool, parent); }

void HomePropertyList::Show(const HomeBuildingData& building) {
    SetCount(building.ProCount());
    for (int i = 0; i < building.ProCount(); i++)
        std::tie(pool[i]->sText->text, pool[i]->dText->text) = building.GetPropetyInShow(building.Kind(), i);
}

void SubBoxUnit::Show(int id) {
    itemId = id;
    ShowItem(id, *frame, *icon, defaultSprite);
}

bool SubBoxUnit::Selected() {
    // This is no plain query: each call flips the mark and returns the new state.
    selectedIcon->SetOn(!selectedIcon->IsOnSelf());
    return selectedIcon->IsOnSelf();
}

void SubBoxUnit::OnPress(const Touch&) {
    // The name label is optional, and an empty slot has no name to tell.
    if (!showText || itemId == 0) return;
    showText->SetText(UIGameManager::GetItmeName(itemId));
    ShowTip(true);
}

void SubBoxUnit::ShowTip(bool shown) {
    if (showText) showText->Owner().Parent()->SetOn(shown);
}

void HomeItemList::Show(const List<int>& ids) {
    HometownDataManager::AutoCreateItems(ids.Count(), cell, pool, parent);
    for (int i = 0; i < ids.Count(); i++) pool[i]->Show(ids[i]);
}

void HomeItemList::Show(const TaskReward& reward) {
    List<int> ids = reward.itemId;
    // Makes the ids match the count: two ids with a count of 4 become a, b, 0, 0, and the last two
    // slots stay empty. Amounts are read only for filled slots, so itemNum need not cover the
    // padding.
    ids.resize(reward.count);
    Show(ids);
    for (int i = 0; i < reward.count; i++) {
        bool filled = ids[i] != 0;
        pool[i]->numText->SetText(filled ? NumberText(reward.itemNum[i]) : "");
        pool[i]->subText->Owner().SetOn(filled);
        if (filled) pool[i]->subText->SetText(UIGameManager::GetItmeName(ids[i]));
    }
}

void PreviewUnit::Show(int id) {
    ShowItem(id, *background, *icon, defaultSprite);
    content->SetText(UIGameManager::GetItmeName(id));
}

std::string HomeTexts::Grade(const HomeBuildingData& building) {
    return "Level " + NumberText(building.level) + "/" + NumberText(building.maxLv);
}
std::string HomeTexts::Working(HomeTaskType task) { return EnumText(task) + "..."; }
std::string HomeTexts::Clock(int seconds) { return TextFormatUtil::SetTimeText(std::max(seconds, 0)); }
