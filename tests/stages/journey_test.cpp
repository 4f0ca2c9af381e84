// The hero's journey from its first mission to its last, and the event stages from their entry to their
// goods.
#include "StoryTest.h"
#include "devtools/AutoPlayer.h"
#include "engine/ui/Label.h"
#include "events/AchievementDataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/MainPanelManager.h"
#include "stages/ui/SuccessManager.h"

namespace {

using P = PanelName;

class WholeJourney : public StoryTest {
protected:
    static constexpr int kHero = 5004;
    static Ref<AchievementDataManager> Model() { return AchievementDataManager::Instance(); }

    // Gets to the mission window from wherever the last mission ended. Pop-ups are closed first,
    // or they would cover the button, and once more after the main panel opens, since that can
    // bring up new ones.
    void OpenMission() {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        auto closePopUps = [&] {
            while (panels->GetPopOpenPanel() != P::Null) panels->HidePanel(panels->GetPopOpenPanel());
        };
        closePopUps();
        if (!IsShown(P::MainPanel)) {
            panels->HidePanel(panels->GetCurrentOpenPanel());
            Open(P::MainPanel);
            closePopUps();
        }
        Tap("MainPanel/BtnJoureny", 0.5f);
    }
    /// What the mission asks for, as the game's parts report it.
    static void Fulfil(const Achievement& mission) {
        Shared<HeroData> hero = RoleDataManager::Instance()->FindRoleInRolelist(kHero);
        // Raises the hero to what is asked but never lowers him, so what earlier missions gave him
        // stays.
        hero->Quality = std::max(hero->Quality, mission.RoleQuality);
        hero->Level = std::max(hero->Level, mission.RoleLevel);
        for (int i = 0; i < mission.LevelPassedTimes; i++)
            Model()->FinishLevel(mission.LevelType, mission.LevelID);
        // The three amounts are added up and reported under the mission's own type: 2, 0 and 1
        // would give three reports.
        for (int i = 0; i < mission.EquipmentLevelUpTimes + mission.RuneAmount + mission.CardAmount; i++)
            Model()->FinishIntensify(mission.MissionType);
    }
};

TEST_F(WholeJourney, EachMissionLeadsSomewhereAndIsClaimed) {
    Begin(30, {kHero, 5001, 5002});  // the arena asks for three
    MPlayerPrefs::SetInt("YetShow", 29);
    Model()->SaveSelectHeroId(kHero);
    UIGameManager::AddAllData(6001, 1, OUTPUTTYPE::NotSent, 1, false);
    int claimed = 0;
    // The loop moves on only when a reward is claimed, so the ASSERT on isAwardGet also keeps it
    // from repeating one mission forever.
    while (auto mission = Model()->getCurrentHeroJourney()) {
        SCOPED_TRACE(mission->Name);
        OpenMission();
        Tap("HerosJourney_Window/BtnStart", 0.5f);
        // The first one is done by starting it, and its window stays for the reward.
        if (mission->Teach == 1) {
            // An empty answer means that nothing stands in the way of pressing the button.
            EXPECT_EQ(ScreenDriver::WhyNot(*ScreenDriver::Find("HerosJourney_Window/BtnClaim")), "");
            EXPECT_TRUE(MainPanelManager::Instance()->JourenyHint->IsOn());
        }
        if (mission->Teach > 1) {
            EXPECT_TRUE(TutorialStepAnaly::TutorialPlaying);
            // The guided steps are played by the AutoPlayer, which has to finish within 60
            // seconds; an empty text means that it did.
            ASSERT_EQ(AutoPlayer::PlayUntil([] { return !TutorialStepAnaly::TutorialPlaying; }, 60), "");
            Wait(3);
            // Who was only told something comes back to the reward; who was led somewhere stays there.
            EXPECT_EQ(IsShown(P::HerosJourney_Window), IsShown(P::MainPanel) && mission->isReached);
        } else if (mission->Teach == 0) {
            EXPECT_FALSE(IsShown(P::MainPanel));
        }
        // Missions that were only begun are completed here. The window is then opened afresh,
        // because the start may have led to another panel.
        Fulfil(*mission);
        OpenMission();
        Tap("HerosJourney_Window/BtnClaim");
        ASSERT_TRUE(mission->isAwardGet);
        claimed++;
    }
    EXPECT_EQ(claimed, 41);
    EXPECT_TRUE(Model()->IsEndJoureny());
    EXPECT_EQ(Wrong(), "");
}

using EventStage = StoryTest;

TEST_F(EventStage, AnEntryIsSpentAtOnceAndAWinPaysLikeTheStory) {
    Begin(12);
    MPlayerPrefs::SetInt("fivestar", 1);
    for (auto [kind, id] : {std::pair{WSweepManager::kHalvero, 1100}, {WSweepManager::kQuenmar, 1103}}) {
        // The kind is chosen before the panel opens, so the panel is filled for that event.
        WSweepManager::OnShow(kind);
        Open(P::WSweepPanel);
        Shot("entry-" + NumberText(id));
        // A copy of the label's text, to be compared with the label after the battle, when an
        // attempt must be gone.
        const std::string attempts = WSweepManager::Instance()->RemainText->Text();
        int energy = Energy(), gold = Held(AllItems::Gold);
        Press("BtnFight");
        ASSERT_TRUE(PlayUntil([] {
            // Either state will do, since an event battle may begin with a pause.
            return UIGameManager::isInGame() &&
                   (State() == GameState::GameRun || State() == GameState::Pause);
        })) << Toast();
        EXPECT_EQ(energy - Energy(), 20);
        GameManager::Instance->gamestate = GameState::Win;
        UIGameManager::OpenSuccessPanel();
        ASSERT_TRUE(PlayUntil([] { return SuccessManager::Instance()->BtnExit_UI->IsOn(); }));
        Wait(1.2f);
        Shot("win-" + NumberText(id));
        // The gold is measured from before the entry, so it covers the whole visit and must equal
        // the Money of the stage's row.
        EXPECT_EQ(Held(AllItems::Gold) - gold, MapDataManager::getMapData(id)->Money);
        Press("BtnContinue_UI");
        AwaitScene();
        Wait(1);
        ASSERT_TRUE(IsShown(P::WSweepPanel));
        EXPECT_NE(WSweepManager::Instance()->RemainText->Text(), attempts);
        // The event has an id of its own, such as 1100, but the story's current level must still
        // be 12 afterwards.
        EXPECT_EQ(UIGameManager::CurrentLevel, 12);
        Tap("WSweepPanel/Back");
    }
    EXPECT_EQ(Wrong(), "");
}

}  // namespace
