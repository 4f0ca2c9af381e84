/*
 * Draws six tabs of goods through one grid, whose cells are filled on demand from the current
 * tab's list. A tab's toggle calls refreshButtons, which sets ButtonID and hands over to
 * refreshPackage; that renews the prop snapshot, the info pane and the grid's count, and the grid
 * has FillCell draw the places in sight. A place is an index into the tab's list, shared by
 * SelectID, ticked_ and the cells, so it holds only until that list changes. Item changes merely
 * set stale_, which OnFrame turns into a redraw if amounts differ.
 */
#include "items/ui/BackpackManager.h"

#include "data/DataManager.h"
#include "engine/ui/Controls.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/ui/CellGrid.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/Widgets.h"
#include "shell/AudioManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"

FIELDS(BackpackManager, BasePanel<BackpackManager>) {
    FIELD(ButtonLabel);
    FIELD(Package);
    FIELD(SellLabel);
    FIELD(ShowLabel);
    FIELD(ShowInfo);
    FIELD(ShowAttribute);
    FIELD(ShowDescribe);
    FIELD(HeroChosen);
    FIELD(ItemUnchecked);
    FIELD(ItemChecked);
    FIELD(HeroUnChecked);
    FIELD(HeroChecked);
    FIELD(remainTimes);
    FIELD(quorlenBoxDescrib);
    FIELD(quorlenCD_Left);
    FIELD(quorlenCD_Right);
    FIELD(backpackDot);
    FIELD_OPTIONAL(rateButton);
    FIELD(emptyNote);
    FIELD(giftNote);
    OPERATION(RateButton);
    OPERATION(SelectToSell);
    OPERATION(SellButton);
    OPERATION(CancelButton);
    OPERATION(ManagerButton);
    OPERATION(CancelToUse);
    OPERATION(SureToUse);
}

using namespace Widgets;

// ---- Life

void BackpackManager::_Awake() {
    Package->emptyNote = emptyNote;
    Package->fill = [this](Ref<Object> cell, int place) { FillCell(cell, place); };
    Package->pressed = [this](int place) { OnCell(place); };
}

void BackpackManager::_OnEnable() {
    GetQuorlenRemainTimes();
    if (QuorlenRemainTimes < 1)
        GiftDataManager::Instance()->RemoveQuorlenBox();
    else
        GetQuorlenTodayOpen();
    // Has to be set before Init, which switches on the first tab and so runs refreshButtons: the
    // flag keeps that change silent.
    IsGetInOrExit = true;
    ItemsManager::onAddItems.Add(this, &BackpackManager::OnItemsChanged);
    Init();
}

void BackpackManager::Init() {
    for (int i = 0; i < ButtonLabel->ChildCount(); i++) {
        Ref<Toggle> tab = ButtonLabel->Child(i)->Get<Toggle>();
        // Init runs at each opening, so the old handlers go first; otherwise one press would run
        // refreshButtons several times.
        tab->onChange.RemoveAll();
        tab->onChange.Add(this, [this, i](bool isOn) { refreshButtons(isOn, i); });
    }
    isSelling = false;
    ButtonLabel->Child(EquipmentTab)->Get<Toggle>()->SetOn(true);
}

void BackpackManager::_OnDisable() {
    ItemsManager::onAddItems.Remove(this, &BackpackManager::OnItemsChanged);
    IsGetInOrExit = true;
    for (int i = 0; i < ButtonLabel->ChildCount(); i++) ButtonLabel->Child(i)->Get<Toggle>()->SetOn(false);
    CancelButton();
    CancelToUse();
}

/// Other windows spend items while the backpack lies below them.
void BackpackManager::OnFrame() {
    const bool showsItems = ButtonID == PropTab || ButtonID == FragmentTab;
    // During a sale or the choice of a hero stale_ stays set, so the check is put off and not
    // lost. Several changes within a frame cost one comparison.
    if (!stale_ || isSelling || HeroChosen->IsOnSelf()) return;
    stale_ = false;
    auto count = [](const Shared<ItemData>& item) { return item->Amount; };
    const auto& held = ButtonID == PropTab ? ItemDataManager::Instance()->GetProps() : ItemsOfTab();
    // Amounts are compared in list order: 3, 5 as drawn against 3, 4 or a lone 3 redraws, while 3,
    // 5 again leaves the panel alone.
    if (showsItems && !std::ranges::equal(held, drawnCounts_, {}, count)) refreshPackage();
}

bool BackpackManager::CanShowRedPoint() { return !GiftDataManager::Instance()->GiftList.empty(); }
void BackpackManager::SetRedPoint() { backpackDot->SetOn(CanShowRedPoint()); }

// ---- Tabs

void BackpackManager::refreshButtons(bool isOn, int value) {
    // The flag is read and cleared in one step, so it silences a single change and the next one
    // clicks again.
    if (!std::exchange(IsGetInOrExit, false)) AudioManager::Instance()->PlayButton(AudioName::按钮点击);
    if (isSelling) CancelButton();
    // The open tab can't be pressed, so a press can't switch it off and leave no tab on.
    ButtonLabel->Child(value)->Get<Toggle>()->SetInteractable(!isOn);
    if (!isOn) return;
    ButtonID = value;
    SelectID = 0;
    Package->ShowFromTop(0);
    refreshPackage();
}

void BackpackManager::refreshPackage() {
    if (!Owner().IsOn()) return;
    if (isSelling) return CancelButton();  // or the default pick would be a choice for sale
    // The badge is copied once and afterwards only moved between cells. Each redraw hides it
    // first, as the daily box may not be among the cells drawn next.
    if (!quorlen_left) quorlen_left = quorlenCD_Left->Owner().Parent()->Copy(&Owner());
    quorlen_left->SetOn(false);
    // The list is fetched once per redraw, so that places keep pointing to the same props until
    // the next redraw.
    if (ButtonID == PropTab) propList = ItemDataManager::Instance()->GetProps();
    drawnCounts_.clear();
    for (auto& item : ItemsOfTab()) drawnCounts_.push_back(item->Amount);
    ShowSellButtons();
    if (rateButton) rateButton->SetOn(false);
    showDefaultInfo();
    RefreshAll(ButtonID == RuneTab ? RuneDataManager::kBagSize : kCapacity, EntryCount());
}

int BackpackManager::EntryCount() const {
    switch (ButtonID) {
        case EquipmentTab:
            return EquipmentDataManager::Instance()->EquipmentList.Count();
        case ZecterTab:
            return ZecterDataManager::Instance()->ZecterList.Count();
        case RuneTab:
            return RuneDataManager::Instance()->RuneList.Count();
        case GiftTab:
            return GiftDataManager::Instance()->GiftList.Count();
        // Props and fragments. Each count has to come from the list that the tab's refresh method
        // indexes, since FillCell and OnCell take it as their bound.
        default:
            return ItemsOfTab().Count();
    }
}

// Any tab but the props gets the fragments, so a caller has to look at ButtonID before it relies
// on the result.
const Rows<ItemData>& BackpackManager::ItemsOfTab() const {
    return ButtonID == PropTab ? propList : ItemDataManager::Instance()->DebrisList;
}

void BackpackManager::RefreshAll(int totalNum, int count) {
    SetText(SellLabel, "Capacity/Num", NumberText(DataManager::Instance()->getUsedPackageGrids()));
    SetText(SellLabel, "Capacity/Total", "/" + NumberText(totalNum));
    AdjustGrid(count);
}

void BackpackManager::AdjustGrid(int count) {
    for (int tab = 0; tab < emptyNote->ChildCount(); tab++)
        emptyNote->Child(tab)->SetOn(count == 0 && tab == ButtonID);
    Package->Show(count);
}

// ---- Cells. Only those in sight exist, and each is drawn anew for the entry that scrolls into it.

static void ShowIcon(Ref<Object> cell, const std::string& icon) {
    Show(cell->Find("Icon")->Get<Image>(), Assets::GetSprite(icon));
}

static void ShowFrame(Ref<Object> cell, const GoodsInfo& goods) {
    Show(cell->Find("Plate")->Get<Image>(), ItemGrid::FrameOf(goods));
}

static void ShowGraded(Ref<Object> cell, const std::string& icon, int quality, int level) {
    ShowIcon(cell, icon);
    Show(cell->Find("IconBg")->Get<Image>(), UIGameManager::Instance()->SpriteOfQuality[quality]);
    Show(cell->Find("Level")->Get<Label>(), "Level:" + NumberText(level));
}

void BackpackManager::initGrids(Ref<Object> cell) {
    for (const char* part : {"Plate", "IconBg", "Icon", "Level", "Num", "Quality", "dot"})
        cell->Find(part)->SetOn(false);
    // One badge serves all cells. It is hidden only if it hangs on this cell, as redrawing a
    // neighbour must not take it from the daily box.
    if (quorlen_left && quorlen_left->Parent().Get() == cell.Get()) quorlen_left->SetOn(false);
}

void BackpackManager::FillCell(Ref<Object> cell, int place) {
    initGrids(cell);
    // The smaller count wins, as the list may have shrunk since the grid was counted: with 12
    // counted and 10 entries left, places 10 and 11 are drawn blank instead of reading past the
    // end.
    const bool filled = place < std::min(Package->Count(), EntryCount());
    cell->Get<Button>()->SetInteractable(filled);
    cell->Get<Image>()->sprite = filled && !isSelling && place == SelectID ? ItemChecked : ItemUnchecked;
    cell->Find("Info")->SetOn(filled && isSelling);
    cell->Find("Info/Choose")->SetOn(ticked_.Contains(place));
    if (!filled) return;
    switch (ButtonID) {
        case EquipmentTab:
            return refreshEquipment(cell, place);
        case PropTab:
            return refreshProp(cell, place);
        case FragmentTab:
            return refreshDebris(cell, place);
        case ZecterTab:
            return refreshZecter(cell, place);
        case RuneTab:
            return refreshRune(cell, place);
        default:
            return refreshGiftBag(cell, place);
    }
}

void BackpackManager::refreshEquipment(Ref<Object> cell, int place) {
    const EquipmentData& piece = *EquipmentDataManager::Instance()->EquipmentList[place];
    ShowGraded(cell, piece.Icon, piece.Quality, piece.Level);
}

void BackpackManager::refreshRune(Ref<Object> cell, int place) {
    const RunesData& rune = *RuneDataManager::Instance()->RuneList[place];
    ShowGraded(cell, rune.Icon, rune.Quality, rune.Level);
}

void BackpackManager::refreshProp(Ref<Object> cell, int place) {
    const ItemData& item = *ItemsOfTab()[place];
    ShowIcon(cell, item.ItemIcon);
    ShowFrame(cell, {item.ItemID, 1, 1});
    Show(cell->Find("Num")->Get<Label>(), NumberText(item.Amount));
}

void BackpackManager::refreshZecter(Ref<Object> cell, int place) {
    const ZectersData& zecter = *ZecterDataManager::Instance()->ZecterList[place];
    ShowIcon(cell, zecter.Icon);
    ShowFrame(cell, {zecter.ID, 1, zecter.Quality});
    SetShowStar(cell->Find("Quality"), zecter.Quality);
    cell->Find("Quality")->SetOn(true);
}

void BackpackManager::refreshGiftBag(Ref<Object> cell, int place) {
    const GiftData& gift = *GiftDataManager::Instance()->GiftList[place];
    ShowIcon(cell, gift.Icon);
    ShowFrame(cell, {gift.ID, 1, 1});
    cell->Find("dot")->SetOn(true);
    if (gift.Tag != GiftTag::DailyBox) return;
    const DateTime now = TimeDataManager::NowTime().shown;
    // Time left until midnight in whole minutes: 21:40 gives 2:19, from 23 - 21 and 59 - 40. It is
    // worked out only when the cell is drawn.
    quorlenCD_Right->SetText(NumberText(23 - now.Hour()) + ":" + NumberText(59 - now.Minute()));
    SetText(quorlen_left, "Text", quorlenCD_Right->Text());
    quorlen_left->SetParent(cell.Get(), false);
    quorlen_left->SetOn(QuorlenTodayOpen);
}

void BackpackManager::OnCell(int place) {
    // A press on a blank cell, or on one whose entry is gone by now, ends here before the list is
    // indexed.
    if (place >= EntryCount()) return;
    AudioManager::Instance()->PlayButton(AudioName::按钮点击);
    if (isSelling) ChooseForSale(place);
    showInfo(false, place);
    // Comes last, so that the cells are redrawn with the tick or selection that the press has
    // changed.
    Package->Refresh();
}
