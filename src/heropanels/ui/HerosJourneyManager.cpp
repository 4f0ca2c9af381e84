/*
 * Runs the two panels of the journey: one to choose its hero, one to show the current mission,
 * start it and claim its award. The choice is kept by AchievementDataManager, from which the
 * mission window takes its hero when enabled and its mission on each Draw. Starting a mission
 * plays a lesson or leads to the panel where the work is done; claiming goes through HeroJourney.
 * The window closes itself when town, mission or hero is gone.
 */
#include "heropanels/ui/HerosJourneyManager.h"

#include "events/AchievementDataManager.h"
#include "gear/runes/ui/BlessPanelManager.h"
#include "heroes/GearGrowth.h"
#include "heroes/RoleDataManager.h"
#include "heropanels/HeroJourney.h"
#include "heropanels/ui/GetHeroWindowManager.h"
#include "heropanels/ui/HeroWays.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "hub/ui/MainPanelManager.h"
#include "items/ui/ItemGrid.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/Bring.h"
#include "shell/base/MDebug.h"
#include "stages/ui/TollgatePanelManager.h"

FIELDS(HerosJourneyUI) {
    FIELD(BtnChoiceHero);
    FIELD(HerosJourneyIcon);
    FIELD(HighLight);
}
FIELDS(HerosJourneyManager, BasePanel<HerosJourneyManager>) {
    FIELD(HerosJourneyHeroUIList);
    FIELD(HerosJourneyHeroInfo);
    FIELD(getDiffect);
    FIELD(maxFightAble);
    FIELD(ModelParent);
    OPERATION(PointUpCloseSkillInfo);
    OPERATION(BthChoiceHero);
    OPERATION(leave);
}
FIELDS(HerosJourneyWindowManger, BasePanel<HerosJourneyWindowManger>) {
    FIELD(Hero);
    FIELD(MissionName);
    FIELD(MissionDes);
    FIELD(MissionAwardCount);
    FIELD(MissionProgressText);
    FIELD(MissionAwardIcon);
    FIELD(MissionProgressSlider);
    FIELD(CompleteHint);
    FIELD(BtnStart);
    OPERATION(StartMission);
    OPERATION(CompleteMission);
    OPERATION(GetAchimeventSuccess);
    OPERATION(leave);
}

// ---- choosing the hero

void HerosJourneyManager::SetChoiceHeroListener() {
    // `k` is copied into each listener, as the loop's own variable is gone by the time of a click.
    // It is also the index into ChoiceHeroID, so cells and heroes must stand in the same order.
    for (int k = 0; k < HerosJourneyHeroUIList.Count(); k++)
        HerosJourneyHeroUIList[k].BtnChoiceHero->onClick.Add(this, [this, k] { ShowChoicedHero(k); });
}

Shared<HeroData> HerosJourneyManager::HeroAt(int k) const {
    return RoleDataManager::Instance()->FindRoleInRolelist(ChoiceHeroID[k]);
}

// Redraws all cells, so moving the highlight needs no memory of the cell that had it. There must
// be a cell for each id in ChoiceHeroID.
void HerosJourneyManager::Draw() {
    for (int k = 0; k < ChoiceHeroID.Count(); k++) {
        HerosJourneyHeroUIList[k].HerosJourneyIcon->sprite = UIGameManager::RoleIcon[HeroAt(k)->RoleIcon];
        HerosJourneyHeroUIList[k].HighLight->SetOn(k == CurRolePos);
    }
    HerosJourneyHeroInfo->Show(HeroAt(CurRolePos));
    getDiffect->text = "difficult";
    maxFightAble->text = "1350";
    HeroViews::ShowModel(ModelParent, *HeroAt(CurRolePos));
}

void HerosJourneyManager::ShowChoicedHero(int k) {
    CurRolePos = k;
    Draw();
}

void HerosJourneyManager::BthChoiceHero() {
    // A journey has one hero: once an id is saved, the button merely closes the panel, and no
    // second gift is granted.
    if (AchievementDataManager::Instance()->GetSelectHeroId() != 0) return leave();
    MDebug::Log("点击选择");
    const Shared<HeroData> hero = HeroAt(CurRolePos);
    const GoodsInfo gift = HeroJourney::Choose(hero->BaseID());
    if (gift.Id() != hero->BaseID()) {  // fragments, for one who is owned already
        leave();
        return UIGameManager::SetGetWindowUI({gift});
    }
    MainPanelManager::IsFromGetHeroPanel = true;
    // Set before the panel is shown, because the arrival begins as soon as it is enabled.
    GetHeroWindowManager::role = hero;
    ShowPanel(PanelName::GetHero);
}

// ---- the missions

void HerosJourneyWindowManger::_OnEnable() {
    // Without a hero in the roster SelecteRole stays as it was; if that is null, OnFrame closes
    // the window.
    if (auto hero = RoleDataManager::Instance()->FindRoleInRolelistForTies(
            AchievementDataManager::Instance()->GetSelectHeroId()))
        SelecteRole = hero;
}

void HerosJourneyWindowManger::_OnDisable() { AchievementDataManager::Instance()->CheckHeroJourney(); }

void HerosJourneyWindowManger::OnFrame() {
    if (!MainPanelManager::IsExistence || !MissionData || !SelecteRole) HidePanelSelf();
}

void HerosJourneyWindowManger::Draw() {
    // The check comes before the mission is fetched, so that the window shows the state after it.
    AchievementDataManager::Instance()->CheckHeroJourney();
    MissionData = AchievementDataManager::Instance()->getCurrentHeroJourney();
    // Leaves the old contents standing; OnFrame hides the window for the same two reasons.
    if (!MissionData || !SelecteRole) return;
    MDebug::Log("当前任务", MissionData->Name);
    const GoodsInfo award = HeroJourney::AwardOf(*MissionData, *SelecteRole);
    Hero->Show(SelecteRole);
    MissionName->text = MissionData->Name;
    MissionDes->text = MissionData->Describe;
    ItemGrid::ShowFramed(MissionAwardIcon, award.Type);
    MissionAwardCount->text = std::to_string(award.Num);
    ShowProgress(*MissionData);
    IsMissionCanStart();
}

void HerosJourneyWindowManger::IsMissionCanStart() {
    // Start button and completion hint exclude each other, both following isReached.
    BtnStart->SetOn(!MissionData->isReached);
    CompleteHint->SetOn(MissionData->isReached);
}

void HerosJourneyWindowManger::ShowProgress(const Achievement& mission) {
    // Picks what is counted and the goal by the kind of mission. A kind without a count gives 0 of
    // 0, which hides the bar below.
    auto [done, needed] = [&]() -> std::pair<int, int> {
        switch (static_cast<AchievementType>(mission.MissionType)) {
            case AchievementType::equipment:
                return {mission.intensifyTimes, mission.EquipmentLevelUpTimes};
            case AchievementType::rune:
                return {mission.intensifyTimes, mission.RuneAmount};
            case AchievementType::card:
                return {mission.intensifyTimes, mission.CardAmount};
            case AchievementType::level:
                return {mission.passedTimes, mission.LevelPassedTimes};
            case AchievementType::role:
                // A goal in stars goes before one in levels: with RoleQuality 5, a hero of 3 stars
                // stands at 3 of 5, whatever his level.
                return mission.RoleQuality != 0 ? std::pair(SelecteRole->Quality, mission.RoleQuality)
                                                : std::pair(SelecteRole->Level, mission.RoleLevel);
            default:
                return {0, 0};
        }
    }();
    HeroViews::Show(MissionProgressSlider, needed > 0 && mission.Teach == 0);
    MissionProgressSlider->SetValue(HeroViews::Share(done, needed));
    // Progress beyond the goal is cut off in the text: 7 of 5 reads "5/5".
    MissionProgressText->text = std::to_string(std::min(done, needed)) + "/" + std::to_string(needed);
}

/// For who still stands in town after the talk. It ends with the town: a talk that led elsewhere is followed.
static Routine ComeBackAfterTheTalk() {
    co_await Until([] { return !TutorialState::TutorialPlaying; });
    if (!MainPanelManager::HasPopUp()) Bring(PanelName::HerosJourney_Window);
}

// With `Text` the talk about the journey is played and the mission isn't started. Otherwise Start
// takes the player to it.
void HerosJourneyWindowManger::StartMission(bool Text) {
    constexpr int kAboutTheJourney = 4;
    MDebug::Log("开始任务", MissionData->MissionType);
    // The first mission is done by starting it, so its reward takes the place of the button.
    const bool setsOut =
        !Text && MissionData->MissionType == Achievement::kTeachType && MissionData->Teach == 1;
    if (Text)
        UIGameManager::ToPlayTutorial(kAboutTheJourney);
    else
        Start(*MissionData);
    // The window stays open here, so that the award can be claimed at once.
    if (setsOut) return;
    HidePanelSelf();
    // Asked after Start, which may have completed the mission with its lesson. An unfinished
    // mission has sent the player elsewhere, so the window doesn't return for it. The wait runs on
    // the town because this window has just been hidden.
    if (auto town = MainPanelManager::Instance(); Text || MissionData->isReached)
        town->StartRoutine(ComeBackAfterTheTalk());
}

void HerosJourneyWindowManger::Start(Achievement& mission) {
    bool lesson = mission.MissionType == Achievement::kTeachType;
    // A level mission with a lesson plays that first; only when isTeachFinish is set does a press
    // lead to the level itself.
    if (lesson || (mission.Is(AchievementType::level) && mission.Teach != 0 && !mission.isTeachFinish)) {
        // The very first lesson is begun by moving the journey's tutorial to 2. The others are
        // numbered one lower than Teach: Teach 5 plays tutorial 4.
        if (lesson && mission.Teach == 1)
            MainPanelManager::SetTutorial(HeroJourney::kTutorial, 2);
        else
            UIGameManager::ToPlayTutorial(mission.Teach - 1);
        AchievementDataManager::Instance()->FinishTeach(mission.Teach);
    } else if (mission.Is(AchievementType::level)) {
        MDebug::Log("跳转界面类型", mission.LevelType);
        Jump(mission);
    } else if (mission.Is(AchievementType::equipment)) {
        // Names the hero before the panel opens, so that it begins with the journey's hero. The
        // branches for role and rune do the same through a static `role`.
        BeginWithGrowth(SelecteRole);
        HeroWays::LeaveFor(PanelName::EquipmentPanel);
    } else if (mission.Is(AchievementType::role)) {
        HerosPanelManager::role = SelecteRole;
        HeroWays::LeaveFor(PanelName::HerosPanel);
    } else if (mission.Is(AchievementType::rune)) {
        BlessPanelManager::role = SelecteRole;
        HeroWays::LeaveFor(PanelName::BlessPanel);
    } else if (mission.Is(AchievementType::card)) {
        // The one growth mission that passes the main panel's gates, so it can end at another
        // panel or at none.
        HeroWays::ToMode(PanelName::ScienceTechnologyPanel);
    }
}

// Story and equipment levels are opened directly, while the modes go through ToMode and its gates.
// A story level has to be handed over before its panel opens.
void HerosJourneyWindowManger::Jump(const Achievement& mission) {
    switch (mission.LevelType) {
        case JourneyLevel::Story:
            TollgatePanelManager::OnShow(mission.LevelID);
            HeroWays::LeaveFor(PanelName::TollgatePanel);
            break;
        case JourneyLevel::EquipmentLevels:
            BeginWithGrowth();
            HeroWays::LeaveFor(PanelName::EquipmentPanel);
            break;
        case JourneyLevel::SparkTower:
            HeroWays::ToMode(PanelName::WPlasmaTowerPanel);
            break;
        case JourneyLevel::Prison:
            HeroWays::ToMode(PanelName::WPrisonPanel);
            break;
        case JourneyLevel::Pvp:
            HeroWays::ToMode(PanelName::PVPMainPanel);
            break;
        case JourneyLevel::Guard:
            HeroWays::ToMode(PanelName::WPolicePanel);
            break;
        default:
            MDebug::Log("跳转错误");
    }
}

void HerosJourneyWindowManger::CompleteMission() {
    // Claim decides alone whether there is something to give: a second press, or one before the
    // goal is reached, ends here with nothing shown.
    const auto award = HeroJourney::Claim(MissionData, *SelecteRole);
    if (!award) return;
    MDebug::Log("完成任务");
    // A step may name an item with the number 0; it still counts as claimed, but there is nothing
    // to present.
    if (award->Num > 0) UIGameManager::SetGetWindowUI({*award});
    // Asked after Claim, which is what ends the journey at its last mission.
    if (AchievementDataManager::Instance()->IsEndJoureny()) HidePanelSelf();
    if (auto main = MainPanelManager::Instance()) main->ShowJourenyHint();
}

void HerosJourneyWindowManger::GetAchimeventSuccess() {
    if (!UIGameManager::AllowTestButton) return;
    // Both flags are set past Claim, so the mission counts as done and no award is given for it.
    // Draw then fetches the current mission again.
    MissionData->isAwardGet = MissionData->isReached = true;
    Draw();
}
