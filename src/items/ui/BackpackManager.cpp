#include "items/ui/BackpackManager.h"

#include "data/DataManager.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "hub/UIGameManager.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/Widgets.h"
#include "shell/AudioManager.h"
#include "shell/TimeDataManager.h"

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

static constexpr int kColumns = 7, kLeastRows = 4;
static constexpr float kGridWidth = 780, kRowHeight = 110, kGridMargin = 10;

/// Whole rows, and never fewer than fill the view.
static int CellsFor(int entries) { return std::max(kLeastRows, (entries - 1) / kColumns + 1) * kColumns; }

// ---- Life

void BackpackManager::_OnEnable() {
    GetQuorlenRemainTimes();
    if (QuorlenRemainTimes < 1)
        GiftDataManager::Instance()->RemoveQuorlenBox();
    else
        GetQuorlenTodayOpen();
    IsGetInOrExit = true;
    ItemsManager::onAddItems.Add(this, &BackpackManager::OnItemsChanged);
    Init();
}

void BackpackManager::Init() {
    for (int i = 0; i < ButtonLabel->ChildCount(); i++) {
        Ref<Toggle> tab = ButtonLabel->Child(i)->Get<Toggle>();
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
    if (!stale_ || isSelling || HeroChosen->IsOnSelf()) return;
    stale_ = false;
    auto count = [](const Shared<ItemData>& item) { return item->Amount; };
    const auto& held = ButtonID == PropTab ? ItemDataManager::Instance()->GetProps() : ItemsOfTab();
    if (showsItems && !std::ranges::equal(held, drawnCounts_, {}, count)) refreshPackage();
}

bool BackpackManager::CanShowRedPoint() { return !GiftDataManager::Instance()->GiftList.empty(); }
void BackpackManager::SetRedPoint() { backpackDot->SetOn(CanShowRedPoint()); }

// ---- Tabs

void BackpackManager::refreshButtons(bool isOn, int value) {
    if (!std::exchange(IsGetInOrExit, false)) AudioManager::Instance()->PlayButton(AudioName::按钮点击);
    if (isSelling) CancelButton();
    ButtonLabel->Child(value)->Get<Toggle>()->SetInteractable(!isOn);
    if (!isOn) return;
    ButtonID = value;
    SelectID = 0;
    refreshPackage();
    Package->Get<ScrollView>()->ScrollToTop();
}

void BackpackManager::refreshPackage() {
    if (!Owner().IsOn()) return;
    if (isSelling) return CancelButton();  // or the default pick would be a choice for sale
    if (!quorlen_left) quorlen_left = quorlenCD_Left->Owner().Parent()->Copy(&Owner());
    quorlen_left->SetOn(false);
    if (ButtonID == PropTab) propList = ItemDataManager::Instance()->GetProps();
    AdjustGrid(EntryCount());
    FillTab();
    ShowSellButtons();
    if (rateButton) rateButton->SetOn(false);
    showDefaultInfo();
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
        default:
            return ItemsOfTab().Count();
    }
}

const Rows<ItemData>& BackpackManager::ItemsOfTab() const {
    return ButtonID == PropTab ? propList : ItemDataManager::Instance()->DebrisList;
}

// ---- Cells. They are made once and kept: a full backpack has hundreds.

void BackpackManager::AdjustGrid(int count) {
    Ref<Object> grid = Grid();
    const int wanted = CellsFor(count);
    grid->GetBox()->SetSize({kGridWidth, static_cast<float>(wanted / kColumns) * kRowHeight + kGridMargin});
    while (cells_.Count() < wanted) {
        Ref<Object> cell = Assets::Template("PackageGrid")->Copy(grid.Get());
        cells_.push_back({cell, cell->Get<Toggle>(), cell->Get<Image>(), cell->Find("Plate")->Get<Image>(),
                          cell->Find("IconBg")->Get<Image>(), cell->Find("Icon")->Get<Image>(),
                          cell->Find("Level")->Get<Label>(), cell->Find("Num")->Get<Label>(),
                          cell->Find("Info"), cell->Find("Info/Choose"), cell->Find("Quality"),
                          cell->Find("dot")});
        cells_.back().toggle->onChange.Add(
            this, [this, index = cells_.Count() - 1](bool isOn) { OnCell(isOn, index); });
    }
}

void BackpackManager::initGrids() {
    picking_ = true;
    for (const Cell& cell : cells_) {
        if (!cell.toggle->interactable) continue;
        cell.back->sprite = cell.plate->sprite = ItemUnchecked;
        for (Object* part :
             {&cell.frame->Owner(), &cell.icon->Owner(), &cell.level->Owner(), &cell.num->Owner(),
              cell.selling.Get(), cell.ticked.Get(), cell.stars.Get(), cell.dot.Get()})
            part->SetOn(false);
        cell.toggle->SetOn(false);
        cell.toggle->SetInteractable(false);
    }
    picking_ = false;
    filled_ = 0;
}

void BackpackManager::RefreshAll(int totalNum, int count) {
    SetText(SellLabel, "Capacity/Num", NumberText(DataManager::Instance()->getUsedPackageGrids()));
    SetText(SellLabel, "Capacity/Total", "/" + NumberText(totalNum));
    for (int i = 0; i < cells_.Count(); i++) cells_[i].self->SetOn(i < CellsFor(count));
    for (int tab = 0; tab < emptyNote->ChildCount(); tab++)
        emptyNote->Child(tab)->SetOn(count == 0 && tab == ButtonID);
}

void BackpackManager::FillTab() {
    initGrids();
    RefreshAll(ButtonID == RuneTab ? RuneDataManager::kBagSize : kCapacity, EntryCount());
    switch (ButtonID) {
        case EquipmentTab:
            return refreshEquipment();
        case PropTab:
            return refreshProp();
        case FragmentTab:
            return refreshDebris();
        case ZecterTab:
            return refreshZecter();
        case RuneTab:
            return refreshRune();
        default:
            return refreshGiftBag();
    }
}

const BackpackManager::Cell& BackpackManager::NextCell(const std::string& icon) {
    const Cell& cell = cells_[filled_++];
    Show(cell.icon, Assets::GetSprite(icon));
    cell.toggle->SetInteractable(true);
    cell.selling->SetOn(isSelling);
    return cell;
}

void BackpackManager::FillGraded(const std::string& icon, int quality, int level) {
    const Cell& cell = NextCell(icon);
    Show(cell.frame, UIGameManager::Instance()->SpriteOfQuality[quality]);
    Show(cell.level, "Level:" + NumberText(level));
}

void BackpackManager::refreshEquipment() {
    for (auto& piece : EquipmentDataManager::Instance()->EquipmentList)
        FillGraded(piece->Icon, piece->Quality, piece->Level);
}

void BackpackManager::refreshRune() {
    for (auto& rune : RuneDataManager::Instance()->RuneList)
        FillGraded(rune->Icon, rune->Quality, rune->Level);
}

void BackpackManager::refreshProp() {
    drawnCounts_.clear();
    for (auto& item : ItemsOfTab()) {
        const Cell& cell = NextCell(item->ItemIcon);
        cell.plate->sprite = ItemGrid::FrameOf({item->ItemID, 1, 1});
        Show(cell.num, NumberText(item->Amount));
        drawnCounts_.push_back(item->Amount);
    }
}

void BackpackManager::refreshZecter() {
    for (auto& zecter : ZecterDataManager::Instance()->ZecterList) {
        Ref<Object> stars = NextCell(zecter->Icon).stars;
        SetShowStar(stars, zecter->Quality);
        stars->SetOn(true);
    }
}

void BackpackManager::refreshGiftBag() {
    for (auto& gift : GiftDataManager::Instance()->GiftList) {
        const Cell& cell = NextCell(gift->Icon);
        cell.dot->SetOn(true);
        if (gift->Tag != GiftTag::DailyBox) continue;
        const DateTime now = TimeDataManager::NowTime();
        quorlenCD_Right->SetText(NumberText(23 - now.Hour()) + ":" + NumberText(59 - now.Minute()));
        SetText(quorlen_left, "Text", quorlenCD_Right->Text());
        quorlen_left->SetParent(cell.self.Get(), false);
        quorlen_left->SetOn(QuorlenTodayOpen);
    }
}

void BackpackManager::OnCell(bool isOn, int index) {
    if (picking_ || index >= std::min(filled_, EntryCount())) return;
    if (isSelling) {
        switch (ButtonID) {
            case EquipmentTab:
                chooseEquipment(isOn, index);
                break;
            case PropTab:
                chooseProp(isOn, index);
                break;
            case FragmentTab:
                chooseDebris(isOn, index);
                break;
            case ZecterTab:
                chooseZecter(isOn, index);
                break;
            case RuneTab:
                chooseRune(isOn, index);
                break;
        }
    }
    showInfo(false, index);
}

void BackpackManager::MarkPicked(int index) {
    picking_ = true;
    for (int i = 0; i < filled_; i++) {
        if (i != index) cells_[i].toggle->SetOn(false);
        cells_[i].back->sprite = i == index ? ItemChecked : ItemUnchecked;
    }
    picking_ = false;
}
