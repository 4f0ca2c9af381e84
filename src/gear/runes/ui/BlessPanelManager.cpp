/*
 * Drives the panel for blessing, inlaying, locking and merging runes, while RuneDataManager holds
 * the runes and does the work. The panel's own state is the selection, either a bag rune in
 * selectInPackage or a hole index in selectInEquip, plus equipKey, which is set while a bag rune
 * waits for a hole to be picked. Selecting and inlaying change this state and then call Draw,
 * which repairs a stale selection before it fills the views. Automatic blessing is a chain in
 * which Bless schedules its own next call until StopAuto cancels it.
 */
#include "gear/runes/ui/BlessPanelManager.h"

#include "equipment/ui/GearViews.h"
#include "gear/runes/RuneDataManager.h"
#include "gear/runes/ui/RuneInfo.h"
#include "gear/runes/ui/RuneUpgradeWindow.h"
#include "heroes/RoleDataManager.h"
#include "items/ui/CellGrid.h"
#include "items/ui/Cost.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

FIELDS(BlessPanelManager, BasePanel<BlessPanelManager>) {
    FIELD(ShowImage);
    FIELD(goldPrice);
    FIELD(diamondPrice);
    FIELD(buttonName);
    FIELD(checkAuto);
    FIELD(Wearer);
    FIELD(equipPart);
    FIELD(runeParent);
    FIELD(Capacity);
    FIELD(Info);
    FIELD(InfoCell);
    FIELD(RuneName);
    FIELD(Describe);
    FIELD(Attribute);
    FIELD(equipButton);
    FIELD(Equip);
    FIELD(Cancel);
    FIELD(Lock);
    FIELD(Unlock);
    FIELD(takeOffButton);
    FIELD(ComPoundSure);
    OPERATION(BtnOfBless);
    OPERATION(BlessByDiamond);
    OPERATION(OnToggleValueChange);
    OPERATION(ChooseEquipRune);
    OPERATION(EquipButton);
    OPERATION(CancelButton);
    OPERATION(TakeOffButton);
    OPERATION(LockButton);
    OPERATION(BtnOfUpgrade);
    OPERATION(SellOneKey);
    OPERATION(ComPoundOneKey);
    OPERATION(IsToComPound);
    OPERATION(BtnTestAddRune);
}

// CallLater and CancelCall have to use the same name for the pending blessing to be found.
static constexpr const char* kNextBless = "Bless";
static constexpr float kAutoSeconds = 0.25f;

static bool IsFodder(const Shared<RunesData>& rune) { return rune->Quality == RuneDataManager::kFodder; }

void BlessPanelManager::InitGrid() {
    runeParent->Bind<RunesData>(
        [this](Ref<Object> cell, const Rune& rune) {
            // Without the first test blank cells would be highlighted whenever nothing in the bag
            // is selected, since null equals null.
            cell->Get<RuneInfo>()->Show(rune, rune && rune == selectInPackage);
        },
        [this](const Rune& rune) { chooseRune(rune); });
}

void BlessPanelManager::_OnEnable() {
    role = GearViews::HeroOrDefault(role);
    ComPoundSure->SetOn(false);
    selectInPackage = nullptr;
    // -1 means that no hole is selected.
    selectInEquip = -1;
    equipKey = false;
}

// Otherwise a scheduled blessing could go on spending gold while the panel is hidden.
void BlessPanelManager::_OnDisable() { StopAuto(); }

// ---- showing ----------------------------------------------------------------------------------

void BlessPanelManager::Draw() {
    const List<Rune>& bag = RuneDataManager::Instance()->RuneList;
    // The selected rune may have been sold, consumed or inlaid since the last drawing. The bag's
    // first rune takes its place unless a hole is selected, and equipKey is dropped because the
    // rune it was set for is gone.
    if (!bag.Contains(selectInPackage)) {
        selectInPackage = selectInEquip < 0 && !bag.empty() ? bag.front() : nullptr;
        equipKey = false;
    }
    const bool isLocked = selectInPackage && selectInPackage->isLocked;
    Wearer->Show(role);
    refreshBlessPart();
    refreshPackage();
    refreshEquipPart();
    equipButton->SetOn(static_cast<bool>(selectInPackage));
    takeOffButton->SetOn(selectInEquip >= 0);
    Equip->SetOn(!equipKey && !(selectInPackage && IsFodder(selectInPackage)));
    Cancel->SetOn(equipKey);
    Lock->SetOn(!isLocked);
    Unlock->SetOn(isLocked);
    ShowInfo(RuneChoosen());
}

void BlessPanelManager::refreshBlessPart() {
    for (int step = 0; step < ShowImage->ChildCount(); step++)
        ShowImage->Child(step)->SetOn(step == RuneDataManager::BlessKey);
    goldPrice->Show(AllItems::Gold, RuneDataManager::Instance()->getBlessPrice("Gold"));
    diamondPrice->Show(AllItems::Diamond, RuneDataManager::Instance()->getBlessPrice("Diamond"));
}

void BlessPanelManager::refreshEquipPart() {
    int open = RoleDataManager::Instance()->getOpenRuneHole(role);
    for (int i = 0; i < equipPart.Count(); i++) {
        // The index serves both lists, so part i of the panel shows hole i of the hero. Holes from
        // `open` on are drawn as not open and get no arrow.
        equipPart[i]->ShowHole(RuneDataManager::Instance()->getRoleRuneList(role)[i], i == selectInEquip,
                               i < open);
        equipPart[i]->Arrows->SetOn(equipKey && i < open);
    }
}

void BlessPanelManager::refreshPackage() {
    // A copy, because it may be shortened below and the bag must keep all its runes.
    List<Rune> runeList = RuneDataManager::Instance()->RuneList;
    Capacity->SetText("capacity:" + NumberText(runeList.Count()) + "/" +
                      NumberText(RuneDataManager::kBagSize));
    IdleLook::Set(runeParent->Owner().Parent()->Find("Uses/BtnSellAll"),
                  std::ranges::none_of(runeList, IsFodder));
    // Taking off a rune does not check the bag's size, so there can be more runes than kBagSize.
    // With 61 the text reads 61/60 and the grid shows the first 60.
    if (runeList.Count() > RuneDataManager::kBagSize) runeList.resize(RuneDataManager::kBagSize);
    runeParent->Show(runeList);
}

void BlessPanelManager::ShowInfo(const Rune& rune) {
    Info->SetOn(static_cast<bool>(rune));
    if (!rune) return;
    InfoCell->Show(rune, false);
    RuneName->SetText(rune->Name);
    Describe->SetText(rune->Describe);
    KeyValue stat = RuneDataManager::Instance()->getRuneAttribute(rune);
    // Fodder shows no stat. Other values come raised to at least 1, so a stat of 0.4 reads +1.
    Attribute->SetText(IsFodder(rune) ? "" : stat.Key + ": +" + NumberText(ToInt(stat.Value)));
}

// ---- selecting and inlaying -------------------------------------------------------------------

BlessPanelManager::Rune BlessPanelManager::RuneChoosen() const {
    // A selected hole takes precedence; its rune is read afresh from the hero each time.
    return selectInEquip < 0 ? selectInPackage
                             : RuneDataManager::Instance()->getRoleRuneList(role)[selectInEquip];
}

void BlessPanelManager::chooseRune(const Rune& rune) {
    selectInPackage = rune;
    selectInEquip = -1;
    equipKey = false;
    Draw();
}

void BlessPanelManager::ChooseEquipRune(int i) {
    // An empty hole can be picked only as the target for a waiting rune; otherwise there is
    // nothing in it to select.
    if (!equipKey && !RuneDataManager::Instance()->getRoleRuneList(role)[i])
        return UIGameManager::CreatTips("The current equipment bar is not equipped with source crystal!");
    if (equipKey) {
        RuneDataManager::Instance()->InlayRune(role, selectInPackage, i);
        UIGameManager::ShowPower(role);
    }
    // After inlaying, the selection moves from the bag to the hole, so the info stays on the same
    // rune.
    selectInPackage = nullptr;
    selectInEquip = i;
    equipKey = false;
    Draw();
}

void BlessPanelManager::EquipButton() {
    if (!selectInPackage) {
        MDebug::Log("请选择要装备的符文");
        return UIGameManager::CreatTips(
            "If you have not selected the crystal of the equipment, please select first.");
    }
    if (IsFodder(RuneChoosen())) return MDebug::LogError("无法装备");
    // Nothing is inlaid yet: the next ChooseEquipRune does it, or CancelButton calls it off.
    equipKey = true;
    Draw();
}

void BlessPanelManager::CancelButton() {
    equipKey = false;
    Draw();
}

void BlessPanelManager::TakeOffButton() {
    if (selectInEquip < 0) return UIGameManager::CreatTips("Please select the crystal to be removed");
    RuneDataManager::Instance()->TakeOffRune(role, selectInEquip);
    // Clears the hole selection and draws; with null, Draw then falls back to the first rune of
    // the bag.
    chooseRune(nullptr);
    UIGameManager::ShowPower(role);
}

void BlessPanelManager::LockButton() {
    if (!selectInPackage) return MDebug::Log("请选择符文");
    RuneDataManager::Instance()->LockRune(selectInPackage);
}

void BlessPanelManager::BtnOfUpgrade() {
    Rune rune = RuneChoosen();
    if (!rune) return MDebug::Log("请先选择源晶");
    if (IsFodder(rune) || rune->Level >= rune->MaxLevel)
        return UIGameManager::CreatTips("The crystal or crystal is not selected reach the highest level!");
    // No selected hole means that the rune lies in the bag. SureUpgrade relies on this flag to
    // decide whether the hero has to be saved, and the selection has to stand before the upgrade
    // panel opens.
    RuneDataManager::Instance()->SelectUpgradeRune(rune, selectInEquip < 0);
    RuneUpgradeWindow::OnShow(role);
    ShowPanel(PanelName::BlessUpgradePanel);
}

// ---- blessing ---------------------------------------------------------------------------------

void BlessPanelManager::OnToggleValueChange(bool value) {
    isAuto = value;
    if (!isAuto) beginAuto = false;
    buttonName->SetText(isAuto ? "Automatic explore" : "探索");
}

void BlessPanelManager::StopAuto() {
    CancelCall(kNextBless);
    checkAuto->SetOn(false);
}

void BlessPanelManager::BtnOfBless() {
    if (beginAuto) StopAuto();
    // A quick second press was meant for the price before.
    constexpr double kToRead = 0.5;  // seconds
    const int price = RuneDataManager::Instance()->getBlessPrice("Gold");
    // From step 0 to step 1 the price goes from 100 to 1000; a second press within half a second
    // of the last accepted one is then ignored. At the same or a lower price it goes through.
    if (price > pressedPrice_ && Time::RealNow() < pressedAt_ + kToRead) return;
    pressedPrice_ = price;
    pressedAt_ = Time::RealNow();
    beginAuto = isAuto;
    Bless(false);
}

bool BlessPanelManager::CheckRoom() const {
    if (RuneDataManager::Instance()->HasPlaceOrNot()) return true;
    MDebug::LogError("满了");
    UIGameManager::CreatTips("The backpack is full, please clean the backpack first");
    return false;
}

void BlessPanelManager::Bless(bool goesOn) {
    // Drops the call still pending, so that a press during a run does not start a second chain
    // beside it.
    CancelCall(kNextBless);
    if (!CheckRoom()) return StopAuto();
    Callback<> whenShort;
    // Only a blessing that continues a run stops it when gold is short; the one from the button
    // passes an empty callback.
    if (goesOn) whenShort = [this] { StopAuto(); };
    RuneDataManager::Instance()->BuyBless(AllItems::Gold, whenShort);
    // isAuto is read after the purchase, so a run switched off during it schedules nothing more.
    if (isAuto) CallLater(kNextBless, kAutoSeconds, 0, [this] { Bless(true); });
}

void BlessPanelManager::BlessByDiamond() {
    // BuyBless refuses a full bag silently; CheckRoom comes first to tell the player why.
    if (CheckRoom()) RuneDataManager::Instance()->BuyBless(AllItems::Diamond, {});
}

// ---- the whole bag at once --------------------------------------------------------------------

void BlessPanelManager::SellOneKey() {
    RuneDataManager::Instance()->SaleRunesOneKey();
    UIGameManager::CreatTips("Sale of crystal success");
}

void BlessPanelManager::ComPoundOneKey() {
    Ref<RuneDataManager> runes = RuneDataManager::Instance();
    // Asks first when the merge would consume a rune of high quality or waste experience; the
    // answer arrives in IsToComPound. Without a question the merge starts at once.
    if (runes->IsContainSeniorRune() || runes->MergeWastesSome())
        ComPoundSure->SetOn(true);
    else
        IsToComPound(true);
}

void BlessPanelManager::IsToComPound(bool yes) {
    // Closes the question on either answer, and does no harm when none was shown.
    ComPoundSure->SetOn(false);
    if (yes) RuneDataManager::Instance()->CompoundRunesOneKey();
}

void BlessPanelManager::BtnTestAddRune() {
    if (!UIGameManager::AllowTestButton) return;
    // AddToPackage does not check for room, so these ten can push the bag past kBagSize.
    for (const Rune& rune : RuneDataManager::Instance()->TestCreatRune())
        RuneDataManager::Instance()->AddToPackage(rune);
}
