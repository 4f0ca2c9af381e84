/*
 * Shows the mission chain as a list with details, and leads the player to the place where the
 * active mission is done. The list is built once in _Awake with entry i for table row i, and the
 * other methods rely on that shared index. ShowActive selects the active mission and scrolls to
 * it, while Draw refreshes the marks, the progress and the buttons for the chosen row. That row is
 * kept in chosen_ and can be a past mission, whereas starting and claiming work on the active one.
 * After a claim the reward is shown and the selection moves to the mission that is then active.
 */
#include "events/missions/ui/EpicMissionManager.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"
#include "events/ui/PrizeCell.h"
#include "heroes/GearGrowth.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/ui/CompleteAdvanceManager.h"
#include "items/Shortage.h"
#include "items/ui/ClosedPlace.h"
#include "items/ui/ItemGrid.h"
#include "sdk/ui/CheckChannel.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

using Record = EpicMissionSaveData;

FIELDS(EpicMissionManager, BasePanel<EpicMissionManager>) {
    FIELD(missionParent);
    FIELD(missionChild);
    FIELD(missionName);
    FIELD(missionInfo);
    FIELD(missionProgress);
    FIELD(awardImage);
    FIELD(startButton);
    FIELD(getAwardButton);
    FIELD(completedButton);
    FIELD(missionPanel);
    FIELD(completePanel);
    FIELD(earned);
    OPERATION(BtnOfBeginMission);
    OPERATION(BtnOfGetAward);
    OPERATION(RandomCompleteMission);
}

void EpicMissionManager::_Awake() {
    // A record that is already loaded is kept, since ReadData would replace the object and drop
    // any progress not yet saved.
    if (!saveData) ReadData();
    // When the chain is over, missionList stays empty; ShowActive and Draw return before they
    // would use it.
    if (!allComplete()) InitMissionSelectPanel();
}

void EpicMissionManager::InitMissionSelectPanel() {
    for (int i = 0; i < eMInfoList().Count(); i++) {
        Ref<MissionChild> entry = missionChild->Owner().Copy(missionParent.Get())->Get<MissionChild>();
        entry->Owner().SetName("Mission" + NumberText(i));
        entry->Owner().SetOn(true);
        entry->select->SetOn(false);
        entry->missionName->SetText(eMInfoList()[i]->Name);
        // The list shows only the kind of reward, with a count of 1; the real amount appears in
        // RefreshMissionInfo.
        entry->Owner().GetBelow<ItemGrid>(true)->Show({eMInfoList()[i]->RewardItem, 1, 1});
        // i is captured by value, so each button keeps its own index after the loop has moved on.
        entry->button->onClick.Add(this, [this, i] { BtnOfSelectMission(i); });
        missionList.push_back(entry);
    }
}

void EpicMissionManager::ShowActive() {
    missionPanel->SetOn(!allComplete());
    if (allComplete()) return;
    ToCurrentMission(saveData->ID);
    RefreshSelectPanel(saveData->ID);
}

void EpicMissionManager::Draw() {
    missionPanel->SetOn(!allComplete());
    completePanel->SetOn(allComplete());
    if (allComplete()) return ShowEarned();
    HideSelectMask();
    // Stars and held items count without a report, so they are checked before the details are
    // drawn. Done later, the count and the claim button would show the state from before the
    // check.
    CheckIsComplete();
    RefreshMissionInfo(chosen_);
}

/// His levels and stars are seen on himself.
void EpicMissionManager::ShowEarned() {
    List<GoodsInfo> sums;
    for (auto& mission : eMInfoList()) {
        const int item = mission->RewardItem;
        if (kStarRewards.Has(item) || kLevelRewards.Has(item)) continue;
        // Equal items share a cell: rewards of 100, 200 and 100 of one item become a single 400.
        // The sums keep the order in which the items first appear in the table.
        auto same = std::ranges::find_if(sums, [&](const GoodsInfo& sum) { return sum.Id() == item; });
        if (same == sums.end())
            sums.emplace_back(item, mission->RewardItemCount, 1);
        else
            same->Num += mission->RewardItemCount;
    }
    // Sums beyond the number of cells are not shown, and cells without a sum are switched off.
    for (int i = 0; i < earned.Count(); i++) {
        earned[i]->Owner().SetOn(sums.HasIndex(i));
        if (sums.HasIndex(i)) earned[i]->Show(sums[i]);
    }
}

void EpicMissionManager::ToCurrentMission(int index) {
    constexpr int kSeenFromTop = 3, kEntryHeight = 83, kOffset = 65;
    // The first three missions leave the list where it is.
    if (index < kSeenFromTop) return;
    Layout::ArrangeNow(*missionParent);
    // Only the height changes with the index: mission 5 gives 83 * 5 + 65 = 480.
    missionParent->SetLocalPosition(
        {missionParent->LocalPosition().x, static_cast<float>(kEntryHeight * index + kOffset), 0});
}

void EpicMissionManager::RefreshSelectPanel(int id) {
    chosen_ = id;
    // lastSelect is empty at the first choice. The old mark goes off before the new one goes on,
    // so choosing the same entry twice leaves it marked.
    if (lastSelect) lastSelect->SetOn(false);
    lastSelect = missionList[id]->select;
    lastSelect->SetOn(true);
}

void EpicMissionManager::HideSelectMask() {
    for (int i = 0; i < missionList.Count(); i++) {
        // With mission 4 active, entries 0 to 3 show Done, entry 4 shows neither sign, and those
        // from 5 on are masked.
        missionList[i]->mask->SetOn(i > saveData->ID);
        missionList[i]->Owner().Find("Done")->SetOn(i < saveData->ID);
    }
}

void EpicMissionManager::BtnOfSelectMission(int id) {
    // Missions after the active one can't be chosen, whatever their mask shows.
    if (id > saveData->ID) return;
    RefreshSelectPanel(id);
    RefreshMissionInfo(id);
}

void EpicMissionManager::RefreshMissionInfo(int id) {
    const EpicMissionInfo& mission = *eMInfoList()[id];
    const bool past = id < saveData->ID;
    missionName->SetText(mission.Name);
    missionInfo->SetText(mission.TaskName);
    // The record holds the count of the active mission only, so a past one gets a fixed word in
    // place of numbers.
    missionProgress->SetText(mission.TaskInfo + (past ? " (completed)"
                                                      : "(" + NumberText(saveData->missonCount) + "/" +
                                                            NumberText(saveData->totalCount) + ")"));
    awardImage->Show(mission.RewardItem, mission.RewardItemCount);
    // The stored state belongs to the active mission too, so a past one is passed as claimed and
    // gets the completed button.
    SetButtonState(past ? Record::kClaimed : saveData->state);
}

/// What waits for the story, of the places that missions lead to.
static std::optional<NewFunction> PlaceOf(const EpicMissionInfo& mission) {
    using Mode = EPIC_MISSION_CONDITION_TYPE;
    static const std::map<Mode, NewFunction> kPlaces{
        {Mode::SpacePrison, NewFunction::Prison},  {Mode::SparkTower, NewFunction::SparkTower},
        {Mode::Arena1v1, NewFunction::PVP},        {Mode::Arena3v3, NewFunction::PVP},
        {Mode::GuardDuty, NewFunction::GuardDuty}, {Mode::WorldBoss, NewFunction::GuardDuty}};
    const auto type = static_cast<EPIC_MISSION_TYPE>(mission.Type);
    // Only card and stage missions can name a place here. The other types, and a stage mission
    // with a mode not in the map, give none.
    if (type == EPIC_MISSION_TYPE::CollectCards) return NewFunction::TechBureau;
    if (type != EPIC_MISSION_TYPE::WinStages) return std::nullopt;
    const auto place = kPlaces.find(static_cast<Mode>(mission.ArerType));
    return place == kPlaces.end() ? std::nullopt : std::optional(place->second);
}

void EpicMissionManager::SetButtonState(int state) {
    startButton->SetOn(state == Record::kRunning);
    // Asking for the active mission is enough, as the start button is on only for that one: past
    // missions arrive here as claimed.
    startButton->Find("Locked")->Get<ClosedPlace>()->Show(PlaceOf(Active()));
    getAwardButton->SetOn(state == Record::kDone);
    completedButton->SetOn(state == Record::kClaimed);
}

void EpicMissionManager::BtnOfBeginMission() {
    using enum EPIC_MISSION_TYPE;
    MDebug::LogError(saveData->ID);
    // The target comes from the active mission and not from chosen_.
    switch (static_cast<EPIC_MISSION_TYPE>(Active().Type)) {
        case WinStages:
            return JumpToMode(static_cast<EPIC_MISSION_CONDITION_TYPE>(Active().ArerType));
        case SpendGoods:
            return ShowWaysTo(Active().ItemId);
        case RaiseEquipment:
            BeginWithGrowth();
            return ShowPanel(PanelName::EquipmentPanel);
        case RaiseStars:
            return ShowPanel(PanelName::TeamPanel);
        case CollectRunes:
            return ShowPanel(PanelName::BlessPanel);
        case CollectCards:
            return InterfaceJump(PanelName::ScienceTechnologyPanel);
        case CollectZecters:
            return ShowPanel(PanelName::SpecialEquipmentPanel);
    }
}

void EpicMissionManager::JumpToMode(EPIC_MISSION_CONDITION_TYPE mode) {
    using enum EPIC_MISSION_CONDITION_TYPE;
    // Modes that share a panel here also share a place in PlaceOf: the two arenas, and guard duty
    // with the world boss. A change to one has to be made in the other.
    switch (mode) {
        case SpacePrison:
            return InterfaceJump(PanelName::WPrisonPanel);
        case SparkTower:
            return InterfaceJump(PanelName::WPlasmaTowerPanel);
        case Arena1v1:
        case Arena3v3:
            return InterfaceJump(PanelName::PvpSelectPanel);
        case GuardDuty:
        case WorldBoss:
            return InterfaceJump(PanelName::BossSelectPanel);
    }
}

void EpicMissionManager::BtnOfGetAward() {
    // Claim returns nothing if the goods to hand in are no longer held. ShowActive follows in both
    // cases, as the chain has moved on or the mission is still the active one.
    if (const auto reward = Claim()) ShowReward(*reward);
    ShowActive();
}

void EpicMissionManager::ShowReward(const GoodsInfo& reward) {
    // Claim has already applied the reward, so the advance window gets Quorlen as he is after it.
    // A level reward opens no window.
    if (kStarRewards.Has(reward.Type)) {
        CompleteAdvanceManager::OnShow(RoleDataManager::Instance()->FindRoleInRolelist(HeroIds::kQuorlen),
                                       PanelName::QuorlenMainPanel);
        ShowPanel(PanelName::CompleteAdvance);
    } else if (!kLevelRewards.Has(reward.Type)) {
        UIGameManager::SetGetWindowUI({reward});
    }
}

void EpicMissionManager::RandomCompleteMission() {
    MDebug::LogError(Active().Type, Active().ArerType);
    // For a stage mission this report fits by itself, because it carries the same ArerType that
    // Concerns compares, and each press adds one win.
    RecordMissionProgress(static_cast<EPIC_MISSION_TYPE>(Active().Type), Active().ArerType, 0);
}
