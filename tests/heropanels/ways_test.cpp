// The ways that lead out of the hero panels, and back.
#include "engine/platform/Input.h"
#include "engine/ui/Pointer.h"
#include "events/AchievementDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heropanels/ui/HerosMapPanel.h"
#include "heropanels/ui/fragments/HerosDebrisPanelManager.h"
#include "hub/TutorialStepAnaly.h"
#include "recharge/VideoPlayManager.h"
#include "save/PlayerDataManager.h"
#include "sdk/LBaseData.h"
#include "support/HeroPanelTest.h"

namespace {

using P = PanelName;

// Follows the buttons that lead from the hero panels to other parts of the game, and checks both
// where the player arrives and what is open on the way back. Most tests put the player's progress
// in place, open a panel and tap through it by name; ClosePopUps and Escape clear away what one
// round left open, so that the next starts from a known state.
class HeroRoutes : public HeroPanelTest {
protected:
    static std::string Card(int id) {
        return "BtnRoleInfo" + std::to_string(Roster()->RoleList.IndexOf(Hero(id)));
    }
    void ClosePopUps() {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        // Hiding one pop-up can uncover another, so the top one is asked for each time. Eight
        // rounds at most: a window that refuses to close cannot hang the test.
        for (int i = 0; i < 8 && panels->GetPopOpenPanel() != P::Null; i++)
            panels->HidePanel(panels->GetPopOpenPanel());
    }
    void Escape() {
        ScreenDriver::PressKey("Escape");
        Wait(0.4f);
    }
};

TEST_F(HeroRoutes, SpecialHeroesAreOfferedAndThenAdvanceInTheirOwnModes) {
    struct Way {
        int hero;
        P unowned, owned;
    };
    // Each hero is tried twice, first unowned through its card and then owned through BtnSpecial.
    // 5041 is led to the same panel both times.
    for (auto [hero, unowned, owned] :
         {Way{HeroIds::kZirel, P::ActivityZirel_Window, P::ZiRelCompoundPanel},
          {HeroIds::kDravik, P::ActivityDravik_Window, P::DravikFusePanel},
          {5041, P::DravikFusePanel, P::DravikFusePanel},
          {HeroIds::kQuorlen, P::ActivityQuorlen_Window, P::QuorlenMainPanel}}) {
        SCOPED_TRACE(hero);
        Open(P::TeamPanel);
        // Calls the handler directly, so the card need not be within the visible part of the row.
        ScreenDriver::Find(Card(hero))->Get<Button>()->onClick();
        Wait(0.3f);
        EXPECT_TRUE(IsShown(unowned));
        ClosePopUps();
        Own(hero);
        OpenHero(hero);
        Tap({"BtnSpecial"});
        EXPECT_TRUE(IsShown(owned));
    }
}

TEST_F(HeroRoutes, EachKindOfPlaceOfFragmentsOpens) {
    PlayerDataManager::Instance()->Player.Scene = 30;
    LBaseData::serverDynamicData["Quenmar"] = "2024-05-01 00:00:00/2024-05-31 00:00:00";
    struct Way {
        int hero;
        const char* row;
        P place;
    };
    for (auto [hero, row, place] : {Way{5026, "MonthCard", P::GiftCenter_Window},
                                    {5028, "MonthCard", P::GiftCenter_Window},
                                    {5030, "MonthCard", P::GiftCenter_Window},
                                    {5027, "Cell0", P::WSweepPanel},
                                    {5043, "Cell0", P::WPrisonPanel},
                                    {5037, "Cell0", P::WelfareCenter_Window}}) {
        SCOPED_TRACE(hero);
        Open(P::TeamPanel);
        // The window takes its hero from this static field, so it has to be set before the window
        // opens.
        HerosDebrisPanelManager::role = Hero(hero);
        Open(P::HerosDebris_Window);
        // The name of the window is put in front because the team panel is still open, and a bare
        // "Cell0" need not mean this row.
        Tap({std::string("HerosDebris_Window/") + row});
        EXPECT_TRUE(IsShown(place));
        Escape();
        EXPECT_TRUE(IsShown(P::TeamPanel));
        ClosePopUps();
    }
}

TEST_F(HeroRoutes, EachMissionOfTheJourneyLeadsToItsPlace) {
    PlayerDataManager::Instance()->Player.Scene = 54;
    // Fills places 1 and 2 with 5001 and 5002, so the journey starts with a full team.
    for (int slot : {1, 2}) UIGameManager::Instance()->ChangeToPlayList(slot, Own(5000 + slot), false);
    Ref<AchievementDataManager> journey = AchievementDataManager::Instance();
    journey->SaveSelectHeroId(kLeader);
    std::set<P> reached;
    while (auto mission = journey->getCurrentHeroJourney()) {
        mission->isTeachFinish = true;
        // Teaching missions are only marked as finished and passed over; the others are followed
        // to their panel.
        if (mission->MissionType != Achievement::kTeachType) {
            ClosePopUps();
            Open(P::MainPanel);
            ClosePopUps();
            Open(P::HerosJourney_Window);
            if (mission->ID == 91) Shot("journey-progress");
            if (!mission->isReached) {
                Tap({"HerosJourney_Window/BtnStart"});
                EXPECT_FALSE(IsShown(P::MainPanel)) << mission->Name;
                // A set, since several missions may lead to the same panel. What counts is that
                // each of the places listed below was reached at least once.
                reached.insert(UIManagerBase::Instances->GetCurrentOpenPanel());
            }
        }
        // This moves the journey on to its next mission; without it the loop would get the same
        // one forever.
        mission->isAwardGet = true;
    }
    for (P place :
         {P::TollgatePanel, P::HerosPanel, P::EquipmentPanel, P::BlessPanel, P::ScienceTechnologyPanel,
          P::WPrisonPanel, P::PVPMainPanel, P::WPlasmaTowerPanel, P::WPolicePanel})
        EXPECT_TRUE(reached.contains(place)) << EnumText(place);
}

TEST_F(HeroRoutes, TheJourneyExplainsItself) {
    AchievementDataManager::Instance()->SaveSelectHeroId(kLeader);
    Open(P::HerosJourney_Window);
    Tap({"BtnAbout"});
    EXPECT_TRUE(TutorialStepAnaly::TutorialPlaying);
    EXPECT_FALSE(IsShown(P::HerosJourney_Window));
    Tap({"DialogueBox"});
    EXPECT_TRUE(IsShown(P::HerosJourney_Window));  // there again for the mission
}

TEST_F(HeroRoutes, AVideoTrainsTheHeroThatTheArrowsChose) {
    Wait(6);  // the first day's reset
    VideoPlayManager::ClearData();
    Own(5001);
    OpenHero();
    Tap({"HerosPanel/Next"});
    // The panel was opened on the leader. The video must train the hero now shown, so the test
    // first makes sure that the arrow has changed it.
    ASSERT_EQ(HerosPanelManager::role, Hero(5001));
    Tap({"BtnPlayVideo", "AdsUseChip_Window/Play"});
    Wait(4);
    Escape();
    EXPECT_GT(Hero(5001)->Level, 1);
    EXPECT_EQ(TextAt("Info/Level"), "Level:" + std::to_string(Hero(5001)->Level) + "/20");

    // The pointer stays down, because the explanation is read while the value is being held.
    Input::SetPointer(0, ScreenPointOf(*ScreenDriver::Find("Info/Dodging")), true);
    Frames(2);
    // Only the label is compared, as the rate follows it.
    EXPECT_TRUE(TextAt("Rate2/Text").starts_with("闪避几率:"));
    Shot("hero-rate");
}

TEST_F(HeroRoutes, TheArrowsLeadBackThoughTheRosterWasSortedAnew) {
    Own(5001);
    Own(5004);
    OpenHero();
    const auto first = HerosPanelManager::role;
    Tap({"HerosPanel/Next"});
    const auto second = HerosPanelManager::role;
    Tap({"HerosPanel/Next"});
    // Turns the shared list round between two steps. The arrows have to keep the order they set
    // out with; if they followed the new one, going back would not retrace the way.
    std::ranges::reverse(RoleDataManager::Instance()->RoleList);
    Tap({"HerosPanel/Previous"});
    EXPECT_EQ(HerosPanelManager::role, second);
    Tap({"HerosPanel/Previous"});
    EXPECT_EQ(HerosPanelManager::role, first);
}

TEST_F(HeroRoutes, TheShowcaseComesBackAfterTheSkillsWereTried) {
    Open(P::TeamPanel);
    // The gallery is tapped straight after the slide, while the cards may still be moving.
    Tap({"Slide", "Gallery"});
    Wait(1.5f);
    EXPECT_TRUE(UIGameManager::CanClick) << "left while the cards slid";
    Tap({"Cell2"});
    const int shown = HeroShowManager::role->RoleID;
    Tap({"BtnTry"});
    AwaitScene();
    Wait(1);
    UIGameManager::Instance()->ExitLevel(false, {}, P::Null);
    AwaitScene();
    Wait(1);
    // The trial fight used a hero from the showcase; afterwards the fighting list must be the
    // player's own team again.
    EXPECT_EQ(Roster()->FightRoleList, UIGameManager::Instance()->ToPlayRole);
    Tap({"BtnRight"});
    // The step to the right lands on the id just below, so the gallery's list and position have
    // survived the fight.
    EXPECT_EQ(HeroShowManager::role->RoleID, shown - 1);
    Tap({"HeroShowPanel/Back", "HerosMapPanel/Back"});
    EXPECT_TRUE(IsShown(P::TeamPanel));
    EXPECT_EQ(Roster()->ScreenRole(AttributeEnum::RoleIsOwn).Count(), 1);
}

TEST_F(HeroRoutes, DevelopersGetKestorsSkinForNothing) {
    const int kestor = Own(Roster()->FindRole(HeroIds::kKestorSkin)->BaseID())->BaseID();
    OpenHero(kestor);
    // The button cannot be pressed until test buttons are allowed. The panel is opened again after
    // the flag is set, so that it takes notice.
    EXPECT_NE(ScreenDriver::Press("BtnOfAddKestorDebris"), "");
    UIGameManager::AllowTestButton = true;
    OpenHero(kestor);
    Shot("hero-developer");
    // The skin's button is numbered by its index in the hero's skins, which is looked up here so
    // that the order may change.
    Tap({"BtnOfAddKestorDebris", "BtnOfTestMaxLevel", "BtnOfTestMaxLevel", "TabSkins",
         "Skin" + std::to_string(Hero(kestor)->skins.IndexOf(HeroIds::kKestorSkin)), "buySkinButtonForKestor",
         "equipSkinButton"});
    // Wearing the skin changes RoleID, while Hero() still finds the hero by the base id.
    EXPECT_EQ(Hero(kestor)->RoleID, HeroIds::kKestorSkin);
    EXPECT_EQ(Hero(kestor)->Level, 60);
    // The purchase uses up the fragments that the developer button gave.
    EXPECT_EQ(Held(AllItems::KestorSkinFragment), 0);
    ExpectKept(kestor);
}

}  // namespace
