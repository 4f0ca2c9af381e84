/*
 * Runs the dispatch mission panel, where the player picks a mission, fills its hero slots, starts
 * it and later claims the outcome. Draw is the centre: picking a mission or a hero and the end of
 * a countdown lead to it, and it rereads the mission state, rebuilds the list of free heroes and
 * refreshes the cells and details. The chosen heroes are kept as places in unUseHeroDataList, so
 * the choice has to be translated whenever that list is rebuilt. OnFrame keeps the two clocks
 * running between draws.
 */
#include "hometown/ui/AirportPanelManager.h"

#include "heroes/RoleDataManager.h"
#include "hometown/ui/AirportMissionComplete.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/IdleLook.h"

using enum MISSION_STATE_ENUM;

FIELDS(AirportMissionItem, Component) {
    FIELD(selectBox);
    FIELD(levelText);
    FIELD(nameText);
    FIELD(statusText);
}
FIELDS(AirportPanelManager, BasePanel<AirportPanelManager>) {
    FIELD(missionItem);
    FIELD(heroItem);
    FIELD(missionParent);
    FIELD(heroParent);
    FIELD(detail);
    FIELD(noMissions);
    FIELD(heroGroup);
    FIELD(passedGroup);
    FIELD(buttonMask);
    FIELD(missionSprites);
    FIELD(missionImage);
    FIELD(heroIcons);
    FIELD(describeText);
    FIELD(probText);
    FIELD(totalTimeText);
    FIELD(expText);
    FIELD(statusText);
    FIELD(remainTimeText);
    FIELD(todayRemainText);
    OPERATION(BtnOfStartMission);
}

// Drops whole days and treats a negative span as 0: 90000 seconds show as 3600.
static std::string SpanText(int seconds) { return TimeDataManager::CountDown(std::max(seconds, 0) % 86400); }

// Indexed by the enum's number, so the strings must stay in the order of the states, here and in
// GetButtonString.
std::string AirportPanelManager::GetStatusString(MISSION_STATE_ENUM state) {
    return Array{"", "进行中...", "任务完成", "已通关"}[static_cast<int>(state)];
}
std::string AirportPanelManager::GetButtonString(MISSION_STATE_ENUM state) {
    return Array{"开始任务", "进行中", "完成任务", "已通关"}[static_cast<int>(state)];
}

void AirportPanelManager::_OnEnable() {
    constexpr int kActivityPage = 6;
    UIGameManager::IsOpenActivityWindow(kActivityPage);
    // Gives the list its full number of slots, which std::ranges::max relies on later: it must not
    // get an empty range.
    ClearChoice();
}

void AirportPanelManager::OnFrame() {
    if (HasMission()) UpdateRemainTime();
    UpdateTodayRemainTime();
}

// ---- Heroes

void AirportPanelManager::DealHeroDataList() {
    unUseHeroDataList = RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleIsOwn);
    // A hero named in any mission's heroID is not free, whatever the state of that mission.
    for (auto& mission : airportMissionDataList)
        std::erase_if(unUseHeroDataList, [&](auto& hero) { return mission.heroID.Contains(hero->BaseID()); });
    SortUnUseHeroList();
}

void AirportPanelManager::SortUnUseHeroList() {
    std::ranges::stable_sort(unUseHeroDataList, std::greater(), [](auto& hero) { return hero->Level; });
}

void AirportPanelManager::ClearChoice() {
    currentSelectHeroPosList.assign(AirportMissionData::kHeroes, kEmpty);
}

/// 0 for an empty slot.
List<int> AirportPanelManager::currentSelectHeroIDList() const {
    List<int> ids;
    for (int place : currentSelectHeroPosList)
        ids.push_back(place == kEmpty ? 0 : unUseHeroDataList[place]->BaseID());
    return ids;
}

// Compares the average level with NeedLevel in percent, capped at 100. An empty slot still counts
// in the average, as level 0. An average of 15 against a NeedLevel of 20 gives 75.
int AirportPanelManager::CalculateProb(const List<int>& heroPos, int missionPos) const {
    float levels = 0;
    for (int place : heroPos)
        if (place != kEmpty) levels += static_cast<float>(unUseHeroDataList[place]->Level);
    auto needed = static_cast<float>(airportData()[missionPos]->NeedLevel);
    return std::min(ToInt(levels / AirportMissionData::kHeroes / needed * 100), 100);
}

// ---- Buttons

void AirportPanelManager::BtnOfSelectMission(int missionID) {
    // The exchange returns the former mission, so the choice is dropped only when a different one
    // is pressed.
    if (std::exchange(beselectMissionID, missionID) != missionID) ClearChoice();
    Draw();
}

void AirportPanelManager::BtnOfSelectHero(int heroPos) {
    if (!HasMission() || Mission().state != NotStarted) return;
    List<int>& slots = currentSelectHeroPosList;
    // A chosen hero is taken out and another goes to the first empty slot; with all slots full,
    // the press adds nobody.
    if (int slot = slots.IndexOf(heroPos); slot >= 0)
        slots[slot] = kEmpty;
    else if (int free = slots.IndexOf(kEmpty); free >= 0)
        slots[free] = heroPos;
    Draw();
}

void AirportPanelManager::BtnOfStartMission() {
    if (Mission().state == NotStarted) {
        // The largest place equals kEmpty only when every slot is empty, which relies on kEmpty
        // lying below the real places.
        if (std::ranges::max(currentSelectHeroPosList) == kEmpty)
            return UIGameManager::CreatTips("Please select the hero you want to play!");
        // The chance and the hero ids are stored at the start, so levels gained later do not
        // change the odds and a rebuilt hero list does not change who was sent.
        Mission() = {InProgress, CalculateProb(currentSelectHeroPosList, beselectMissionID),
                     currentSelectHeroIDList(), ServerMoment::Now()};
        SaveMissionStateData();
    } else if (auto outcome = Claim(beselectMissionID)) {
        // Handed over first, because the window reads the outcome as it is enabled.
        AirportMissionComplete::OnShow(*outcome);
        ShowPanel(PanelName::AirportMissionComplete_Window);
    } else {
        return UIGameManager::CreatTips("Mission in progress");
    }
    ClearChoice();
}

// ---- Drawing

void AirportPanelManager::Draw() {
    // The ids are taken before the list of free heroes is rebuilt, while the places still point to
    // the right heroes.
    const List<int> chosen = currentSelectHeroIDList();
    missionNum = GetAllTimes();
    ReadMissionStateData();
    DealMissionStateData();
    if (!HasMission()) beselectMissionID = 0;
    DealHeroDataList();
    ClearChoice();  // the heroes' places may be others now
    // Each chosen hero who is still free returns to the same slot; one no longer in the list
    // leaves it empty.
    for (int place = 0; place < unUseHeroDataList.Count(); place++)
        if (int slot = chosen.IndexOf(unUseHeroDataList[place]->BaseID()); slot >= 0)
            currentSelectHeroPosList[slot] = place;
    auto onPress = [this](Component& cell, void (AirportPanelManager::*button)(int), int place) {
        // A cell that outlives a draw already has its handler. With a second one, a single press
        // would run BtnOfSelectHero twice and undo the choice.
        Event<>& click = cell.Owner().Get<Button>()->onClick;
        if (click.Empty()) click.Add(this, [=, this] { (this->*button)(place); });
    };
    HometownDataManager::AutoCreateItems(airportMissionDataList.Count(), missionItem, missionItems,
                                         missionParent);
    for (int i = 0; i < airportMissionDataList.Count(); i++) {
        AirportMissionItem& item = *missionItems[i];
        item.levelText->SetText("Level:" + NumberText(airportData()[i]->NeedLevel));
        item.nameText->SetText(airportData()[i]->Name);
        item.statusText->SetText(GetStatusString(airportMissionDataList[i].state));
        item.selectBox->SetOn(i == beselectMissionID);
        onPress(item, &AirportPanelManager::BtnOfSelectMission, i);
    }
    const int totalHeroNum = unUseHeroDataList.Count();
    HometownDataManager::AutoCreateItems(totalHeroNum, heroItem, heroItems, heroParent);
    for (int i = 0; i < totalHeroNum; i++) {
        AirportHeroItem& item = *heroItems[i];
        item.Show(*unUseHeroDataList[i]);
        // The prefix goes before whatever the label holds, so Show has to rewrite the level first
        // on each draw, or the prefixes would pile up.
        item.heroLv->SetText("level:" + item.heroLv->Text());
        item.SetChosen(currentSelectHeroPosList.Contains(i));
        onPress(item, &AirportPanelManager::BtnOfSelectHero, i);
    }
    detail->SetOn(HasMission());
    noMissions->SetOn(!HasMission());
    if (!HasMission()) return;
    SetMissionBaseUI();
    RefreshMissionUI();
}

void AirportPanelManager::SetMissionBaseUI() {
    const AirportData& row = *airportData()[beselectMissionID];
    // Pictures repeat when there are more missions than sprites: with 4 sprites, mission 5 shows
    // sprite 1.
    missionImage->sprite = missionSprites[Remainder(beselectMissionID, missionSprites.Count())];
    describeText->SetText(row.Describe);
    int prob = Mission().state == NotStarted ? CalculateProb(currentSelectHeroPosList, beselectMissionID)
                                             : Mission().prob;
    probText->SetText(NumberText(prob) + "%");
    totalTimeText->SetText(NumberText(row.Time) + "minute");
    expText->SetText(NumberText(row.AwardExp));
}

void AirportPanelManager::RefreshMissionUI() {
    MISSION_STATE_ENUM state = Mission().state;
    passedGroup->SetOn(state == Passed);
    heroGroup->SetOn(state != Passed);
    const List<int> ids = state == NotStarted ? currentSelectHeroIDList() : Mission().heroID;
    for (int i = 0; i < ids.Count(); i++) {
        heroIcons[i]->Owner().SetOn(ids[i] != 0);
        if (ids[i] != 0) heroIcons[i]->sprite = UIGameManager::GetSprite(ids[i], false);
    }
    statusText->SetText(GetButtonString(state));
    buttonMask->SetOn(state == InProgress);
    totalTimeText->Owner().Parent()->SetOn(state != InProgress);
    remainTimeText->Owner().Parent()->SetOn(state == InProgress);
    const bool nobodyChosen = state == NotStarted && std::ranges::max(currentSelectHeroPosList) == kEmpty;
    IdleLook::Set(statusText->Owner().Parent(), nobodyChosen);
}

void AirportPanelManager::SetRemainTime(int seconds) { remainTimeText->SetText(SpanText(seconds)); }

void AirportPanelManager::UpdateRemainTime() {
    if (Mission().state != InProgress) return;
    const double currentRemainSecond = (EndOf(beselectMissionID) - TimeDataManager::NowTime()).TotalSeconds();
    SetRemainTime(ToInt(currentRemainSecond));
    // The redraw rereads the mission's state; once that is no longer InProgress, the check at the
    // top ends these calls.
    if (currentRemainSecond <= 0) OnCountDownOver();
}

void AirportPanelManager::OnCountDownOver() { Draw(); }

void AirportPanelManager::UpdateTodayRemainTime() {
    DateTime now = TimeDataManager::NowTime().shown;
    // Counts down to 23:59:59. At midnight that leaves 86399 seconds, just under the 86400 at
    // which SpanText would start again from 0.
    todayRemainText->SetText(
        SpanText(TimeDataManager::GetDeltaTime(now.Date().AddDays(1).AddSeconds(-1), now)));
}
