// Getting heroes and putting them into the team.
#include "engine/platform/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Pointer.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "events/AchievementDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heropanels/ui/GetHeroWindowManager.h"
#include "heropanels/ui/HerosMapPanel.h"
#include "heropanels/ui/TeamGuide.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/MainPanelManager.h"
#include "items/rows/ItemData.h"
#include "save/PlayerDataManager.h"
#include "support/HeroPanelTest.h"

namespace {

// Drives the team panel with simulated pointer input and then reads the team back from
// UIGameManager. Card and Slot turn a hero or a place into the name of its button, Carry drags one
// onto the other, and Members tells which ids now fill the places. Own and Hold decide beforehand
// which heroes and fragments the player has; some tests change them again in the middle of a
// gesture to see whether the panel keeps to what the player touched.
class HeroTeam : public HeroPanelTest {
protected:
    // The name holds the hero's present index in RoleList, so index 4 gives "BtnRoleInfo4". It
    // goes stale when the roster is sorted again; ask for it anew, unless the test wants the old
    // position.
    static std::string Card(int id) {
        return "BtnRoleInfo" + std::to_string(Roster()->RoleList.IndexOf(Hero(id)));
    }
    // Counted from 0, the leader's place, with the same index as in Members().
    static std::string Slot(int slot) { return "BtnModelSelect" + std::to_string(slot); }
    // Index 0 leads and -1 marks an empty place, as in {kLeader, -1, 5002}.
    static List<int> Members() { return UIGameManager::Instance()->ToPlayRoleID; }
    /// Takes it up by holding it, then carries it over.
    void Carry(const std::string& from, const std::string& to, const std::string& picture = "") {
        // Both points are taken before the pointer goes down, so the path stays a straight line
        // between where the two stood at rest.
        Vec2 start = ScreenPointOf(*ScreenDriver::Find(from)), end = ScreenPointOf(*ScreenDriver::Find(to));
        Input::SetPointer(0, start, true);
        // A finger has to rest on a card before the card comes along; moving at once would leave
        // it in the row.
        Wait(0.25f);
        // Moves a tenth of the way at a time, with frames between, so that the panel sees a drag
        // and not one jump: step 3 is at 30%.
        for (int step = 1; step <= 10; step++) {
            Input::SetPointer(0, start + (end - start) * (static_cast<float>(step) / 10), true);
            Frames();
        }
        // Taken while the pointer is still down over the target, so the picture shows the hero
        // being carried.
        if (!picture.empty()) Shot(picture);
        Input::SetPointer(0, end, false);
        AwaitPowerShow();
    }
};

TEST_F(HeroTeam, ItsLessonFetchesTheCardsBackAndCoversTheWaysOut) {
    Own(5002);
    Open(PanelName::TeamPanel);
    // Slides the cards out of the way first; the lesson has to bring them back before Card(5002)
    // can be dragged.
    Press("TeamPanel/Slide");
    Wait(1);
    ScreenDriver::Find("SecondHeroGuide")->SetOn(true);
    Wait(1);
    // Press answers with an empty string when it worked, so any text here means that the button
    // could not be pressed during the lesson.
    EXPECT_NE(ScreenDriver::Press("ConsumeAndSetting/Energy"), "");
    Carry(Card(5002), Slot(1));
    EXPECT_EQ(Members(), (List<int>{kLeader, 5002, -1}));
}

TEST_F(HeroTeam, ItsLessonTakesEitherFreePlaceAndTheNextOnePointsAtTheOther) {
    Own(5002);
    Open(PanelName::TeamPanel);
    Ref<Object> first = ScreenDriver::Find("SecondHeroGuide"), second = ScreenDriver::Find("ThirdHeroGuide");
    first->SetOn(true);
    Wait(1);
    // Dropped on place 2 although place 1 is free as well: either must end the lesson.
    Carry(Card(5002), Slot(2));
    EXPECT_FALSE(first->IsOnSelf());
    EXPECT_EQ(Members(), (List<int>{kLeader, -1, 5002}));
    while (TutorialStepAnaly::TutorialPlaying) TutorialStepAnaly::Instance()->BtnOfSkipThisStep();
    Own(5003);
    second->SetOn(true);
    // 5002 stands in place 2, which leaves 1 as the only free place to point at.
    EXPECT_EQ(second->Get<TeamGuide>()->EndPos, 1);
    Wait(1);
    // 5002 is already in the team, so this turns {kLeader, -1, 5002} into {kLeader, 5002, -1}.
    // Nobody has joined; the lesson stays on and its target moves from 1 to 2.
    Carry(Card(5002), Slot(1));
    EXPECT_TRUE(second->IsOnSelf()) << "the same two have only changed places";
    EXPECT_EQ(second->Get<TeamGuide>()->EndPos, 2);
    Carry(Card(5003), Slot(2));
    EXPECT_FALSE(second->IsOnSelf());
    EXPECT_EQ(Members(), (List<int>{kLeader, 5002, 5003}));
}

TEST_F(HeroTeam, InItsLessonALeaderWhoIsReplacedStepsAside) {
    Own(5002);
    Open(PanelName::TeamPanel);
    Ref<Object> lesson = ScreenDriver::Find("SecondHeroGuide");
    lesson->SetOn(true);
    Wait(1);
    // Place 0 is taken, yet the leader must not drop out of the team: he moves to the free place
    // 1.
    Carry(Card(5002), Slot(0));
    EXPECT_FALSE(lesson->IsOnSelf());
    EXPECT_EQ(Members(), (List<int>{5002, kLeader, -1}));
}

// No second hero is owned, so the drag that the lesson asks for is impossible. Escape must still
// close the panel, or the player would be stuck in it.
TEST_F(HeroTeam, ItsLessonLetsGoOfAPlayerWithNobodyToDrag) {
    Open(PanelName::TeamPanel);
    ScreenDriver::Find("SecondHeroGuide")->SetOn(true);
    Wait(1);
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(IsShown(PanelName::TeamPanel));
}

TEST_F(HeroTeam, ItsLessonEndsWithThePanelOrByASkip) {
    Own(5002);
    Open(PanelName::TeamPanel);
    const Ref<Object> lesson = ScreenDriver::Find("SecondHeroGuide");
    lesson->SetOn(true);
    Wait(0.2f);
    Press("SkipDrag");
    EXPECT_FALSE(lesson->IsOnSelf());
    // The flag belongs to UIGameManager and outlives the panel, so it has to be true again after
    // either ending, the skip here and the change of panel below.
    EXPECT_TRUE(UIGameManager::Instance()->isCanReturn);
    lesson->SetOn(true);
    Wait(0.2f);
    // Another panel takes over without the lesson having been finished or skipped, so hiding the
    // team panel has to end it.
    Open(PanelName::AchievementPanel);  // from a deed's notice
    EXPECT_FALSE(IsShown(PanelName::TeamPanel));
    EXPECT_FALSE(lesson->IsOnSelf()) << "the town's lesson would switch it off";
    EXPECT_TRUE(UIGameManager::Instance()->isCanReturn);
}

TEST_F(HeroTeam, IsFormedByDraggingAndNeverLosesItsLeader) {
    Own(5001, 14, 3);
    Own(5002);
    Hold(AllItems::JuniorChip, 1);
    // Enough fragments to summon 5003, but the hero is not owned yet. That makes a card which can
    // be touched and must not be put into the team.
    Hold(Hero(5003)->DebrisID, 10);
    Open(PanelName::TeamPanel);
    Carry(Card(5002), Slot(2));
    EXPECT_EQ(Members(), (List<int>{kLeader, -1, 5002}));
    Shot("team");
    // Neither this nor the next drag may change anything: a leader cannot leave for an empty
    // place, and 5003 is not owned.
    Carry(Slot(0), Slot(1));
    Carry(Card(5003), Slot(1));
    EXPECT_EQ(Members(), (List<int>{kLeader, -1, 5002}));
    // From {kLeader, -1, 5002} this gives {kLeader, 5002, -1}; the next drag fills place 2 with
    // 5001, and the last one swaps 5001 with the leader, which ends in {5001, 5002, kLeader}.
    Carry(Slot(2), Slot(1), "team-dragging");
    Carry(Card(5001), Slot(2));
    Carry(Card(5001), Slot(0));
    EXPECT_EQ(Members(), (List<int>{5001, 5002, kLeader}));

    Vec2 cards = ScreenPointOf(*ScreenDriver::Find("TeamPanel/Cards"));
    // Dropping a member on the cards takes it out. It works for place 1 but not for place 0, so
    // 5001 stays.
    for (int slot : {0, 1}) ScreenDriver::Drag(ScreenPointOf(*ScreenDriver::Find(Slot(slot))), cards);
    EXPECT_EQ(Members(), (List<int>{5001, -1, kLeader}));
    Open(PanelName::TeamPanel);
    // Only the two who are left count; the empty place adds nothing to the sum.
    EXPECT_EQ(TextAt("TeamPanel/Power/Text"),
              std::to_string(Hero(5001)->CurrentPower() + Hero()->CurrentPower()));
    Tap({"Slide"});
    Wait(0.6f);
    Shot("team-alone");
    Tap({Slot(2)});
    // Hero() without an id is the leader of the fixture, who stands in place 2 by now.
    EXPECT_EQ(HerosPanelManager::role, Hero());
    EXPECT_EQ(Roster()->FightRoleList, UIGameManager::Instance()->ToPlayRole);
}

TEST_F(HeroTeam, AMouseTakesACardUpAtOnceButAFingerHasToHoldIt) {
    Own(5002);
    Open(PanelName::TeamPanel);
    // The finger goes first because its pass must leave the team unchanged. After the mouse's pass
    // 5002 is a member, and the finger's check would fail.
    for (bool isMouse : {false, true}) {
        // Measured anew in each pass, since a finger that moves without holding can scroll the
        // row.
        const Vec2 start = ScreenPointOf(*ScreenDriver::Find(Card(5002))),
                   end = ScreenPointOf(*ScreenDriver::Find(Slot(2)));
        // Unlike Carry, this does not rest at the start: the pointer goes down and moves on after
        // a few frames.
        for (float way : {0.0f, 0.3f, 0.6f, 1.0f}) {
            Input::SetPointer(0, start + (end - start) * way, true, isMouse);
            Frames();
        }
        Input::SetPointer(0, end, false, isMouse);
        AwaitPowerShow();
        EXPECT_EQ(Members().Contains(5002), isMouse);
    }
}

TEST_F(HeroTeam, ACardSummonsWhomItShowedThoughTheRowHasMoved) {
    constexpr int kWanted = 5003, kOther = 5009;
    Hold(Hero(kWanted)->DebrisID, 10);
    Open(PanelName::TeamPanel);
    // The name is kept on purpose: it stands for a position in the row, which another hero is
    // about to take.
    const std::string first = Card(kWanted);
    const Vec2 finger = ScreenPointOf(*ScreenDriver::Find(first));
    Input::SetPointer(0, finger, true);
    Frames(2);
    // The finger is still down while 5009 becomes complete too and the row is sorted again.
    Hold(Hero(kOther)->DebrisID, 10);  // as a mail would
    Frames(2);
    // Guards the test itself: unless 5009 has really taken over this button, the check below would
    // prove nothing.
    ASSERT_EQ(Card(kOther), first);
    Input::SetPointer(0, finger, false);
    Wait(0.3f);
    ASSERT_TRUE(IsShown(PanelName::CallHero_Window));
    // The release has to act on the hero who was under the finger when it went down, not on the
    // one there now.
    EXPECT_EQ(CallHeroPanelManager::role, Hero(kWanted));
    // A fresh tap on the same button means its present owner.
    Tap({"CallHero_Window/Close", first});
    EXPECT_EQ(CallHeroPanelManager::role, Hero(kOther));
}

TEST_F(HeroTeam, ACardThatIsCarriedStaysItsHeroThoughTheRowHasMoved) {
    Own(5002);
    Open(PanelName::TeamPanel);
    const std::string first = Card(5002);
    const Vec2 card = ScreenPointOf(*ScreenDriver::Find(first)),
               slot = ScreenPointOf(*ScreenDriver::Find(Slot(2)));
    // The last argument makes it a mouse, which lifts the card without a hold.
    Input::SetPointer(0, card, true, true);
    Frames(2);
    Hold(Hero(5009)->DebrisID, 10);  // as a mail would
    Frames(2);
    ASSERT_NE(Card(5002), first);
    // Goes by the points measured at the start, because the old button name now belongs to another
    // hero.
    for (float way : {0.3f, 0.6f, 1.0f}) {
        Input::SetPointer(0, card + (slot - card) * way, true, true);
        Frames(2);
    }
    Input::SetPointer(0, slot, false, true);
    Frames(2);
    EXPECT_EQ(Members(), (List<int>{kLeader, -1, 5002}));
}

TEST_F(HeroTeam, ASidewaysPullScrollsAndATabFilters) {
    Open(PanelName::TeamPanel);
    Ref<Object> card = ScreenDriver::Find(Card(kLeader));
    float x = ScreenPointOf(*card).x;
    EXPECT_EQ(ScreenDriver::Drag(Card(5003), Vec2{-300, 0}), "");
    // The pull was 300 to the left; a card that moved by more than 200 has followed it, with room
    // for the part that is spent on recognising the drag.
    EXPECT_LT(ScreenPointOf(*card).x, x - 200);
    Tap({"Tab3"});
    // Checks both directions: heroes of attack type 3 keep their card and the others lose theirs.
    for (auto& hero : Roster()->RoleList)
        EXPECT_EQ(ScreenDriver::Find(Card(hero->RoleID))->IsOn(), hero->AttackType == 3);
}

TEST_F(HeroTeam, CompleteFragmentsMakeTheHero) {
    constexpr int kHero = 5003;
    // One short of the ten that are needed, so the tap opens the fragments window instead of the
    // summons. The text there puts the need before what is held: 10/9.
    Hold(Hero(kHero)->DebrisID, 9);
    Open(PanelName::TeamPanel);
    Tap({Card(kHero)});
    EXPECT_EQ(TextAt("Total"), "need:10/9");
    Shot("hero-fragments");
    Tap({"HerosDebris_Window/Close"});
    // Hold sets the amount and does not add to it: 11 are held, the summons takes 10, and 1 is
    // left at the end.
    Hold(Hero(kHero)->DebrisID, 11);
    Open(PanelName::TeamPanel);
    // With its fragments complete the hero has moved to the front of the row, hence index 0.
    Tap({"BtnRoleInfo0"});
    Shot("hero-call");
    Tap({"BtnSure"});
    Wait(1.5f);
    Shot("hero-new");
    Tap({"BtnExit"});
    EXPECT_TRUE(IsShown(PanelName::TeamPanel));
    EXPECT_TRUE(Hero(kHero)->isOwn);
    EXPECT_EQ(Held(Hero(kHero)->DebrisID), 1);
    Tap({"TeamPanel/Back"});
    EXPECT_TRUE(IsShown(PanelName::MainPanel));
    ExpectKept(kHero);
}

TEST_F(HeroTeam, APlaceOfFragmentsOpensOnceTheStoryHasComeThatFar) {
    int stage = Roster()->getDebrisOfRole(Hero())->SceneID[0];
    ASSERT_GT(stage, 1);
    OpenHero();
    Tap({"advancedButton", "HerosAdvance_Window/BtnFind", "Cell0"});
    EXPECT_EQ(Toast(), "The level is not turned on!");
    // Reaching the stage itself is enough; the limit is inclusive.
    PlayerDataManager::Instance()->Player.Scene = stage;
    Tap({"Cell0"});
    EXPECT_TRUE(IsShown(PanelName::WSweepPanel));
    EXPECT_EQ(UIGameManager::CurrentLevel, stage);
    EXPECT_FALSE(IsShown(PanelName::HerosPanel));
    // The way led through two windows, and neither may be left lying over the new panel.
    EXPECT_EQ(UIManagerBase::Instances->GetPopOpenPanel(), PanelName::Null);
}

TEST_F(HeroTeam, TryingSkillsLeadsBackToTheHeroAsItWas) {
    Open(PanelName::TeamPanel);
    Tap({Card(kLeader), "TabSkins", "BtnShowSkill"});
    AwaitScene();
    ASSERT_TRUE(IsShown(PanelName::FightPanel));
    Wait(2);
    // Leaves the trial fight without a win and names no panel to go to, so coming back to the hero
    // panel is up to what was remembered before the fight.
    UIGameManager::Instance()->ExitLevel(false, {}, PanelName::Null);
    AwaitScene();
    Wait(1);
    EXPECT_EQ(TextAt("Info/Level"), "Level:1/20");
    Tap({"HerosPanel/Back"});
    EXPECT_TRUE(IsShown(PanelName::TeamPanel));
    EXPECT_EQ(Members()[0], kLeader);
    ExpectKept();
}

TEST_F(HeroTeam, AHeroInFullGearFitsEveryShapeOfScreen) {
    auto hero = Own(5025, 79, 6);
    for (int slot = 0; slot < HeroData::kEquipmentSlots; slot++) {
        // Parts are counted from 1 and slots from 0, so slot 0 gets the first row with Part 1.
        auto piece =
            DataManager::FindRow(DataManager::Instance()->Equipments, &EquipmentData::Part, slot + 1);
        hero->Equipments[slot] = EquipmentDataManager::Instance()->CreateEquipment(piece->ID, 30, false, 1);
    }
    // Each hole has its own range of five ids: 1001, 1006, 1011 and so on up to 1026 for the last.
    for (int hole = 0; hole < 6; hole++)
        hero->Rune[hole] = RuneDataManager::Instance()->CreateRune(1001 + 5 * hole, 10);
    hero->Zecter = ZecterDataManager::Instance()->CreateZecterSpecified(6501, 5, false);
    UIGameManager::Instance()->ChangeToPlayList(1, hero, false);
    UIGameManager::Instance()->ChangeToPlayList(2, Own(5041, 60, 6), false);
    // A 4:3 screen and a very wide one of 7:3. The size is set before the panel opens, and the
    // pictures are there to be looked at; no value is compared.
    for (auto [width, tab] : {std::pair{960, "TabInfo"}, {1680, "TabRunes"}}) {
        Graphics::Resize(width, 720);
        Open(PanelName::TeamPanel);
        Shot("team-" + std::to_string(width));
        Tap({Slot(1), tab});
        Shot("hero-" + std::to_string(width));
    }
}

TEST_F(HeroTeam, FragmentsThatWentMeanwhileShowNoHero) {
    Hold(Hero(5003)->DebrisID, 10);
    Open(PanelName::TeamPanel);
    Tap({Card(5003)});
    // The fragments drop below ten while the question is still open, so BtnSure has to count them
    // again and not rely on what was true when the window opened.
    Hold(Hero(5003)->DebrisID, 9);
    Tap({"BtnSure"});
    EXPECT_FALSE(IsShown(PanelName::GetHero));
    EXPECT_FALSE(Hero(5003)->isOwn);
}

TEST_F(HeroTeam, TheGalleryShowsEveryLookOfEveryHero) {
    Open(PanelName::TeamPanel);
    Tap({"Gallery"});
    Wait(1.5f);
    Shot("hero-gallery");
    Tap({"Cell0"});
    // One step to the right per hero goes exactly once around: with three heroes 0, 1, 2 and then
    // 0 again, which the check after the loop expects.
    for (int i = 0; i < HerosMapPanel::newList.Count(); i++) {
        auto hero = HeroShowManager::role;
        EXPECT_EQ(hero, HerosMapPanel::newList[i]);
        for (int look = 1; look < hero->skins.Count(); look++) Tap({"HeroShow_" + std::to_string(look)});
        if (hero->RoleID == 5025) Shot("hero-showcase");
        Tap({"BtnRight"});
    }
    EXPECT_EQ(HeroShowManager::role, HerosMapPanel::newList[0]);
    Tap({"HeroShowPanel/Back", "Owned", "Cell0"});
    EXPECT_EQ(TextAt("IsHaveRoleText"), "Already owned");
    ExpectKept();
}

TEST_F(HeroTeam, TheGallerySummonsWhoseFragmentsAreComplete) {
    Hold(Hero(5003)->DebrisID, 10);
    // The showcase is opened directly and not through the gallery, so the static list and hero
    // that it reads have to be filled in first.
    HerosMapPanel::newList = RoleDataManager::Instance()->getShowRoleList();
    HeroShowManager::role = Hero(5003);
    Open(PanelName::HeroShowPanel);
    EXPECT_EQ(TextAt("BtnGetWay/Text"), "Summon");
    Tap({"BtnGetWay", "BtnSure"});
    EXPECT_TRUE(Hero(5003)->isOwn);
    HeroShowManager::role = Hero(5009);
    Open(PanelName::HeroShowPanel);
    EXPECT_EQ(TextAt("BtnGetWay/Text"), "How to get");
}

TEST_F(HeroTeam, TheJourneyGivesAHeroAndPaysEachMissionOnce) {
    Open(PanelName::HerosJourneyPanel);
    Tap({"Hero1"});
    Shot("journey-choice");
    Tap({"BtnChoose"});
    Wait(1.5f);
    Tap({"BtnExit"});
    EXPECT_TRUE(Hero(5005)->isOwn);
    MainPanelManager::SetTutorial("teach22", 2);
    Tap({"TeamPanel/Back"});

    Ref<AchievementDataManager> journey = AchievementDataManager::Instance();
    int claimed = 0;
    // A mission stays the current one until its award is taken. The ASSERT below therefore also
    // ends the test when a claim fails, where an EXPECT would loop forever.
    while (auto mission = journey->getCurrentHeroJourney()) {
        Open(PanelName::HerosJourney_Window);
        if (claimed == 1) Shot("journey-mission");
        mission->isReached = true;
        // The window was opened before the mission counted as reached, so it is closed and opened
        // again to offer the claim.
        UIManagerBase::Instances->HidePanel(PanelName::HerosJourney_Window);
        Open(PanelName::HerosJourney_Window);
        Tap({"BtnClaim"});
        ASSERT_TRUE(mission->isAwardGet) << mission->Name;
        EXPECT_TRUE(IsShown(PanelName::ReceiveReward_Window)) << mission->Name;
        UIManagerBase::Instances->HidePanel(PanelName::ReceiveReward_Window);
        claimed++;
    }
    EXPECT_TRUE(journey->IsEndJoureny());
    EXPECT_FALSE(IsShown(PanelName::HerosJourney_Window));
}

TEST_F(HeroTeam, TheJourneyGivesFragmentsOfAHeroWhoIsThere) {
    // The hero offered is already owned, so the choice pays fragments instead, by the amount for
    // quality 1, and is still remembered as the journey's hero.
    Own(5005);
    Open(PanelName::HerosJourneyPanel);
    Tap({"Hero1", "BtnChoose"});
    EXPECT_TRUE(IsShown(PanelName::ReceiveReward_Window));
    EXPECT_EQ(Held(Hero(5005)->DebrisID), UIGameManager::RoleDebrisOfQuality[1]);
    EXPECT_EQ(AchievementDataManager::Instance()->GetSelectHeroId(), 5005);
}

// Begins at the title as a new player does and stops where the first hero is to be chosen.
class FirstHero : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        Player(1);
        ToTitle();
        Press("START");
        // Gives up after 600 frames, so a panel that never comes fails the test instead of hanging
        // it.
        for (int i = 0; i < 600 && !IsShown(PanelName::SelectDefaultRole); i++) Frames();
        Wait(1);
    }
};

TEST_F(FirstHero, TheChosenOneLeads) {
    Press("Hero1");
    Wait(0.6f);
    Shot("first-hero");
    Press("BtnSure");
    Wait(3);
    Press("BtnExit");
    EXPECT_TRUE(IsShown(PanelName::MainPanel));
    EXPECT_EQ(UIGameManager::Instance()->ToPlayRoleID[0], 5017);
    // Only the chosen hero is owned; the others on offer must not slip in.
    EXPECT_EQ(RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleIsOwn).Count(), 1);
    EXPECT_EQ(MainPanelManager::GetTutorial("FirstCG"), 2);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(FirstHero, AllThreeAreBoughtWithFourStars) {
    Press("KestorsGiftButton");
    Wait(0.3f);
    Shot("first-hero-offer");
    Press("BtnBuy");
    Wait(4);
    EXPECT_TRUE(IsShown(PanelName::GetHero));
    for (int id : {5015, 5016, 5017})
        EXPECT_EQ(RoleDataManager::Instance()->FindRoleInRolelist(id)->Quality, 4);
    // The leader after the purchase is 5016, neither the first nor the last of the three ids.
    EXPECT_EQ(UIGameManager::Instance()->ToPlayRoleID[0], 5016);
    EXPECT_EQ(Wrong(), "");
}

}  // namespace
