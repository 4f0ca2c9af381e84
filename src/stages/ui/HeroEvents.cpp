/*
 * Runs the screens of two timed badge events: a page with the days left, a chooser of levels and a
 * badge shop. The shared chooser does the work and asks the virtual GetRules for what differs, so
 * a button press goes to the base class and from there to the data of one event. The rules hold
 * references into static members, so counts are read, and the chosen level is written, in place.
 * Entries left are kept in the preferences as numbers joined by "_". OnFrame records the end of a
 * running event in enteredUntil, which both choosers share and IsOver reads.
 */
#include "stages/ui/HeroEvents.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/Trade.h"
#include "items/ui/PriceMark.h"
#include "save/MPlayerPrefs.h"
#include "save/base/RecordReader.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"
#include "shell/ui/IdleLook.h"
#include "stages/ui/WSweepManager.h"

FIELDS(HalveroActivity, Component) {
    FIELD(remainDay);
    OPERATION(BtnOfToHalvero);
}

FIELDS(QuenmarActivity, Component) {
    FIELD(remainDay);
    OPERATION(BtnOfToQuenmar);
}

FIELDS(HalveroShopCard, Component) {
    FIELD(CellSprite);
    FIELD(CellName);
    FIELD(CellPrice);
    FIELD(CellNum);
    FIELD(id);
    FIELD(cellPriceNum);
    FIELD(num);
}

FIELDS(HeroEventChooser, PanelBase) {
    FIELD(remainTime);
    FIELD(shopPanel);
    FIELD(cards);
    OPERATION(ButtonOfEnterBattle);
    OPERATION(BtnOfShop);
    OPERATION(ButtonOfCloseShop);
    OPERATION(ButtonOfBuy);
    OPERATION(ReturnButton);
    OPERATION(TestButton);
}
FIELDS(HalveroLevelChooseManager, BasePanel<HalveroLevelChooseManager, HeroEventChooser>) {
    FIELD(remainTimes1);
    FIELD(remainTimes2);
    FIELD(remainTimes3);
    FIELD(HalveroGoldNum);
}
FIELDS(QuenmarLevelManager, BasePanel<QuenmarLevelManager, HeroEventChooser>) {
    FIELD(remainTimesText);
    FIELD(goldNum);
}

namespace {

// A day that has begun counts as a whole one: with five hours left the text is 1. From the end on
// it is 0.
std::string DaysLeftText(DateTime end) {
    DateTime now = TimeDataManager::NowTime().shown;
    return NumberText(now < end ? (end - now).Days() + 1 : 0);
}

List<int> FullEntries() { return List<int>(3, HeroEventChooser::kEntries); }

// Full entries are handed over as the fallback. Stored numbers are clamped afterwards, so a 7
// becomes 3 and a -1 becomes 0.
List<int> ReadEntries(const std::string& key) {
    List<int> entries = RecordReader::IntsOf(MPlayerPrefs::GetString(key), '_', FullEntries());
    for (int& left : entries) left = std::clamp(left, 0, HeroEventChooser::kEntries);
    return entries;
}

void SaveEntries(const std::string& key, const List<int>& entries) {
    MPlayerPrefs::SetString(key, MyExtendScript::ArrayToString(entries, "_"));
}

}  // namespace

void HalveroActivity::Draw() { remainDay->SetText(DaysLeftText(WelfareRecord::halveroEndTime)); }
void QuenmarActivity::Draw() { remainDay->SetText(DaysLeftText(WelfareRecord::quenmarEndTime)); }
void HalveroActivity::BtnOfToHalvero() { WelfareCenterWindow::Instance()->ToHalvero(); }
void QuenmarActivity::BtnOfToQuenmar() { WelfareCenterWindow::Instance()->ToQuenmar(); }

// ---- Both choosers

void HeroEventChooser::ShowCounts(const List<Ref<Label>>& entries, Label& badges) const {
    const Rules rules = GetRules();
    // The labels set the number of rounds, so there must be no more of them than counts in the
    // rules.
    for (int level = 0; level < entries.Count(); level++) {
        entries[level]->SetText(rules.entriesBefore + NumberText(rules.entries[level]) + rules.entriesAfter);
        // The button is looked up beside the label, under the same parent, and goes idle when the
        // level has no entry left or the event is over.
        IdleLook::Set(entries[level]->Owner().Parent()->Find("Enter"), rules.entries[level] < 1 || IsOver());
    }
    badges.SetText(NumberText(ItemsManager::GetItems(rules.badge)));
}

// A default enteredUntil means that no running event has been seen yet, and that does not count as
// over.
bool HeroEventChooser::IsOver() {
    return enteredUntil != DateTime() && TimeDataManager::NowTime() >= enteredUntil;
}

void HeroEventChooser::OnFrame() {
    const Rules rules = GetRules();
    const DateTime now = TimeDataManager::NowTime().shown;
    // Copied only inside the window, with the begin included and the end excluded. When the record
    // moves on to a later event, the old end stays here and IsOver holds until the new one begins.
    if (rules.beginTime <= now && now < rules.endTime) enteredUntil = rules.endTime;
    remainTime->SetText(EventTime::TimeLeftText(IsOver() ? TimeSpan() : rules.endTime - now, rules.units));
}

void HeroEventChooser::ButtonOfEnterBattle(int index) {
    const Rules rules = GetRules();
    // The struct is const but this member is a reference, so the level lands in the static field
    // of the concrete chooser. That happens before the checks: a refused press changes the choice,
    // too.
    rules.chosenLevel = index;
    if (IsOver()) return UIGameManager::CreatTips(kOver);
    if (rules.entries[index] < 1) return UIGameManager::CreatTips(rules.exhausted);
    WSweepManager::OnShow(rules.tollType);
    ShowPanel(PanelName::WSweepPanel);
}

void HeroEventChooser::BtnOfShop() {
    shopPanel->SetOn(true);
    // What a card sells and its price come from the card's own fields; the kind of badge comes
    // from the rules.
    for (auto& card : cards) {
        card->CellSprite->sprite = UIGameManager::GetSprite(card->id, false);
        card->CellName->SetText(UIGameManager::GetItmeName(card->id));
        card->CellPrice->SetText("X " + NumberText(card->cellPriceNum));
        PriceMark::Set(card->CellPrice, GetRules().badge, card->cellPriceNum);
        card->CellNum->SetText(NumberText(card->num));
    }
}

// Pays first, goods second. IsOver is not asked, because badges stay spendable after the end.
void HeroEventChooser::ButtonOfBuy(int index) {
    const Rules rules = GetRules();
    const HalveroShopCard& card = *cards[index];
    Deals::Buy(Trade({rules.badge, card.cellPriceNum, 0}, {card.id, card.num, 1}, rules.shortOfBadges,
                     OUTPUTTYPE::CurrencyExchange));
}

// With the shop open the first press closes it, and the next one leaves for the main panel.
void HeroEventChooser::ReturnButton() {
    if (shopPanel->IsOnSelf())
        ButtonOfCloseShop();
    else
        ShowPanel(PanelName::MainPanel);
}

void HeroEventChooser::TestButton() { Deals::GiveForTest({{GetRules().badge, 10, 1}}); }

// ---- Halvero

HeroEventChooser::Rules HalveroLevelChooseManager::GetRules() const {
    return {.entries = remainEnterCount,
            .chosenLevel = currentSelectedLevel,
            .beginTime = WelfareRecord::halveroBeginTime,
            .endTime = WelfareRecord::halveroEndTime,
            .badge = AllItems::HalveroBadge,
            .tollType = WSweepManager::kHalvero,
            .units = EventTime::kChineseUnits,
            .entriesBefore = "",
            .entriesAfter = "",
            .exhausted = "今日挑战次数已用完！",
            .shortOfBadges = "海尔沃徽章不足！"};
}

// Loads the list once, when the panel awakes. From then on the list in memory is what gets drawn,
// and both setters write it through to the preferences.
void HalveroLevelChooseManager::_Awake() { remainEnterCount = ReadEntries(SAVE_HALVERO_COUNT); }

// `pos` must be 0 to 2. The value is stored as given; the clamp comes with the next ReadEntries.
void HalveroLevelChooseManager::SetRemianEnterCount(int pos, int value) {
    remainEnterCount[pos] = value;
    SaveEntries(SAVE_HALVERO_COUNT, remainEnterCount);
}

void HalveroLevelChooseManager::ClearData() {
    remainEnterCount = FullEntries();
    SaveEntries(SAVE_HALVERO_COUNT, remainEnterCount);
}

// ---- Quenmar

HeroEventChooser::Rules QuenmarLevelManager::GetRules() const {
    return {.entries = remainCount,
            .chosenLevel = currentLevel,
            .beginTime = WelfareRecord::quenmarBeginTime,
            .endTime = WelfareRecord::quenmarEndTime,
            .badge = AllItems::QuenmarBadge,
            .tollType = WSweepManager::kQuenmar,
            .units = EventTime::kShortUnits,
            .entriesBefore = "Remaining times today: ",
            .entriesAfter = " times",
            .exhausted = "The number of challenges has been exhausted today!",
            .shortOfBadges = "The Quenmar badge is not enough!"};
}

void QuenmarLevelManager::Draw() {
    // Unlike the other chooser, this one reads the preferences at each draw. It has to come before
    // ShowCounts, which takes the counts from this list through GetRules.
    remainCount = ReadEntries(SAVE_QUENMAR_COUNT);
    ShowCounts(remainTimesText, *goldNum);
}

void QuenmarLevelManager::SetRemianEnterCount(int id, int remain) {
    remainCount[id] = remain;
    SaveEntries(SAVE_QUENMAR_COUNT, remainCount);
}

void QuenmarLevelManager::ClearData() {
    remainCount = FullEntries();
    // With the key gone, the next ReadEntries has the full entries of its fallback to go by.
    MPlayerPrefs::DeleteKey(SAVE_QUENMAR_COUNT);
}
