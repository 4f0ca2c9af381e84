/*
 * Plays the modes' panels with a simulated pointer and keys, and checks what they let a player
 * choose, what they refuse and what they charge. The usual path is to give heroes, open a panel
 * from the hub, press its controls and compare the game's own team lists and item counts with the
 * expected ones. Amounts are often set just below a price, and then to it, to try both sides of
 * the limit. Two helpers serve the panels with three hero slots: one leaves the pointer down in
 * the middle of a drag, and the other closes the panel in that state and releases it. Pictures are
 * taken along the way under names that start with "modes-".
 */
#include "ModesTest.h"
#include "battle/actors/Player.h"
#include "battle/actors/RoleInfo.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "data/DataManager.h"
#include "engine/platform/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Pointer.h"
#include "items/GiftDataManager.h"
#include "items/shop/ui/SummonShow.h"
#include "modes/CapsuleLine.h"
#include "modes/GuardDuty.h"
#include "modes/PSTDataManager.h"
#include "modes/WorldBoss.h"
#include "modes/rows/BattleHero.h"

namespace {

class ModePanels : public ModesTest {
protected:
    /// Takes the hero of the first slot halfway to the third one, and holds it there. What follows the
    /// finger.
    Ref<Object> HoldInMidDrag(const std::string& panel, const std::string& card) {
        // Works out the place halfway between the two slots and 60 less in y. With slots at (100,
        // 400) and (500, 400) the hero is held at (300, 340), off the row of slots.
        const Vec2 from = ScreenPointOf(*ScreenDriver::Find(panel + "/Slot_1"));
        const Vec2 to = (from + ScreenPointOf(*ScreenDriver::Find(panel + "/Slot_3"))) / 2 - Vec2{0, 60};
        // Goes there in three steps with two frames each, so the panel sees a press followed by
        // movement. The pointer is still down on return; the caller has to release it.
        for (Vec2 pixel : {from, (from + to) / 2, to}) {
            Input::SetPointer(0, pixel, true);
            Frames(2);
        }
        Ref<Object> dragged = ScreenDriver::Find(panel + "/" + card);
        EXPECT_TRUE(dragged->IsOn()) << panel;
        EXPECT_NEAR(ScreenPointOf(*dragged).x, to.x, 1) << panel;
        EXPECT_NEAR(ScreenPointOf(*dragged).y, to.y, 1) << panel;
        return dragged;
    }

    /// The panel is left with a hero in the air, and opened again by `enter`.
    void ExpectDragEndsWithItsPanel(const std::string& panel, const std::string& card,
                                    const std::string& enter, const Rows<HeroData>& team) {
        // The argument refers to the game's live list, so the state before the drag has to be
        // copied.
        const Rows<HeroData> before = team;
        Ref<Object> dragged = HoldInMidDrag(panel, card);
        Shot("modes-drag-" + panel);
        // The panel is closed while the finger is still down, and the release comes afterwards at
        // the same place, when the slots are no longer there to receive the hero.
        ScreenDriver::PressKey("Escape");
        Input::SetPointer(0, Input::Pointer(), false);
        Wait(1.5f);
        Tap({enter});
        Wait(1);
        // The parent being on shows that the panel is open again. Without this check, a hidden
        // hero could simply mean a closed panel.
        EXPECT_TRUE(dragged->Parent()->IsOn()) << panel;
        EXPECT_FALSE(dragged->IsOn()) << panel;
        for (const char* slot : {"/Slot_1", "/Slot_2", "/Slot_3"})
            EXPECT_FALSE(ScreenDriver::Find(panel + slot + "/ArrowImg")->IsOn()) << panel << slot;
        // An interrupted drag must not move, drop or double a hero.
        EXPECT_EQ(team, before) << panel;
    }
};

TEST_F(ModePanels, TheDailyHubLocksAndCounts) {
    // Lower than the 30 of the set-up, so that the list has open rows and locked ones at once.
    Profile().Scene = 15;
    Open(P::DailyTask_Window);
    Shot("modes-daily");
    EXPECT_EQ(TextAt("Tower/Open/Progress"), "1/1");
    EXPECT_EQ(TextAt("Chase/Open/Progress"), "3/3");
    EXPECT_FALSE(CanPress("DailyTask_Window/Guard"));
    EXPECT_FALSE(CanPress("DailyTask_Window/Trials"));
    Tap({"Tower/Join"});
    EXPECT_FALSE(IsShown(P::MainPanel));
    Tap({"WPlasmaTowerPanel/Back"});
    EXPECT_TRUE(IsShown(P::MainPanel));
}

TEST_F(ModePanels, ATowerTeamIsPickedAndReordered) {
    OwnHeroes(12, 20, 2);
    // Also gives the tower's own special hero, at a lower level than the rest.
    Roster()->RoleActivation(PSTDataManager::Instance()->TowerList[0].SpecialRoles[0], 5, 1);
    JoinDaily("Tower");
    Tap({"Tower_3"});
    EXPECT_EQ(Toast(), "The current level is not open!");
    Wait(3);
    Shot("modes-towers");
    Tap({"Tower_0", "Cell0", "Cell1", "Cell2"});
    Shot("modes-tower-team");
    // The team has three places, so a fourth hero is refused and replaces nobody.
    Tap({"Cell3"});
    EXPECT_EQ(Toast(), "The maximum number of heroes, can't select more");
    // team follows the live list while before is a copy, which the comparison at the end needs.
    Rows<HeroData>& team = PSTDataManager::Instance()->RoleChosen;
    Rows<HeroData> before = team;
    ExpectDragEndsWithItsPanel("WChangePanel", "DragMoveHero", "BtnEnter", team);
    // A drag onto a filled slot swaps the two heroes: A, B, C becomes C, B, A. The tap on the
    // middle slot then empties it without closing the gap, which leaves C, nothing, A.
    EXPECT_EQ(ScreenDriver::Drag("WChangePanel/Slot_1", "WChangePanel/Slot_3"), "");
    Tap({"Slot_2"});
    EXPECT_EQ(team, (Rows<HeroData>{before[2], nullptr, before[0]}));
}

TEST_F(ModePanels, GuardDutyAdmitsByWeekdayAndPaysEveryPickup) {
    OwnHeroes(20, 30, 3);
    Open(P::BossSelectPanel);
    Shot("modes-boss-select");
    Tap({"Guard/Go"});
    Shot("modes-guard");
    Tap({"BtnStart"});
    Wait(0.5f);
    // The key press asks for a fight while no hero is chosen. It must not start one but take the
    // focus to the first hero.
    ScreenDriver::PressKey("Return");
    ASSERT_TRUE(KeyFocus()) << "a fight without a team leads the keys to the heroes";
    EXPECT_EQ(KeyFocus()->Name(), "PoliceHero_0");
    // Picked out of order, so the team follows the order of the presses and not that of the list.
    Tap({"PoliceHero_17", "PoliceHero_0", "PoliceHero_1"});
    Shot("modes-guard-team");
    const Rows<HeroData> before = GuardDuty::policeHeroDataList;
    ExpectDragEndsWithItsPanel("WSetTeamPanel", "MoveHero", "BtnStart", GuardDuty::policeHeroDataList);
    EXPECT_EQ(ScreenDriver::Drag("WSetTeamPanel/Slot_1", "WSetTeamPanel/Slot_3"), "");
    Tap({"WSetTeamPanel/Slot_1"});
    // The drag exchanges the first and the third hero, and the tap empties the first slot. What
    // was first is now last, and the middle one has not moved.
    EXPECT_EQ(GuardDuty::policeHeroDataList, (Rows<HeroData>{nullptr, before[1], before[0]}));
    Tap({"WSetTeamPanel/Back", "WPolicePanel/Back"});
    // From Sunday, when every hero may come, to Monday, when the area asks for one kind.
    NextDay();
    Tap({"Guard/Go"});
    EXPECT_EQ(TextAt("missionRequest"), "Power Area");
    Tap({"BtnStart"});
    // The team chosen on Sunday must not carry over heroes whom Monday does not admit. An empty
    // slot is fine.
    for (const auto& member : GuardDuty::policeHeroDataList) EXPECT_TRUE(!member || member->AttackType == 1);
    // Empties the team, so the press that follows certainly adds the hero and does not take him
    // out again.
    GuardDuty::policeHeroDataList = Rows<HeroData>(3);
    Tap({"PoliceHero_0", "BtnFight"});
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    // Puts eight different packs straight among the things picked up in battle, without playing
    // for them.
    for (int pack = 4001; pack <= 4008; pack++) FightingPanelManager::GetItemInGame.emplace_back(pack, 1, 1);
    // The duty ends in defeat here, and each of the eight packs must still turn up among the
    // gifts.
    UIGameManager::OpenFailPanel();
    Wait(1);
    Shot("modes-guard-result");
    EXPECT_EQ(GiftDataManager::Instance()->GiftList.Count(), 8);
}

TEST_F(ModePanels, AChaseOrderAsksForItsStakeAndLendsAHero) {
    Open(P::InfinityChallenge_Window);
    Shot("modes-chase-invitation");
    Tap({"Join"});
    Shot("modes-chase");
    // One coin short of the stake of 3000.
    Hold(AllItems::Gold, 2999);
    Tap({"Order0", "Cell2"});
    Shot("modes-chase-hero");
    Tap({"BtnFight"});
    // The lack of gold brings up a question and not a toast; Escape answers it, and the same panel
    // is used again with the full amount.
    EXPECT_NE(Question().find("Insufficient quantity"), std::string::npos);
    ScreenDriver::PressKey("Escape");
    Wait(0.5f);
    Hold(AllItems::Gold, 3000);
    Tap({"BtnFight"});
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    // No heroes were given to the player in this test. The fighter must match row 2 of the lent
    // heroes, the one behind Cell2, in both id and level.
    EXPECT_EQ(Hero()->roleInfo->RoleID, DataManager::Instance()->battleHeroInfo()[2]->RoleID);
    EXPECT_EQ(Hero()->roleInfo->level, DataManager::Instance()->battleHeroInfo()[2]->Level);
}

TEST_F(ModePanels, TheWorldBossGivesItsAwardOnceAndHelpersLendSkills) {
    OwnHeroes(10, 45, 4);
    Open(P::WorldBossChallenge_Window);
    Tap({"WorldBossChallenge_Window/Fight", "WorldBoss/Go"});
    Shot("modes-week");
    // Asking for the award before the boss has been beaten brings a refusal.
    Tap({"Day6/Press", "getFirstAwardButtonMask"});
    EXPECT_EQ(Toast(), "You can get rewards after pass the level!");
    // Marks the pass without a battle. Turning to the neighbouring boss and back makes the panel
    // show the new state.
    WorldBoss::SaveFirstPass();
    Tap({"rightArrow", "leftArrow"});
    Wait(2);
    Shot("modes-boss");
    int diamonds = Held(AllItems::Diamond);
    Tap({"BtnClaim"});
    UIManagerBase::Instances->HidePanel(P::ReceiveReward_Window);
    // A second press after the claim must add nothing, so the gain stays at 50.
    Tap({"getFirstAwardButtonMask"});
    EXPECT_EQ(Held(AllItems::Diamond), diamonds + 50);

    Tap({"BtnFight", "Cell0", "Cell1"});
    Wait(2);
    Shot("modes-boss-team");
    // The third hero completes the team before the helpers are chosen. Helper0 is refused because
    // he is already in the fight.
    Tap({"Cell2", "BtnHelpers", "Helper3"});
    Shot("modes-boss-helpers");
    Tap({"Helper0"});
    EXPECT_EQ(Toast(), "This character is already in battle!");
    Tap({"BtnFight"});
    ASSERT_TRUE(PlayUntil([] { return Hero() && State() == GameState::GameRun; }));
    int lent = WorldBossTeam::GetHelpSkillData()[0]->ID;
    // Looks for the lent skill by its id among the hero's passive skills, so its position does not
    // matter.
    EXPECT_TRUE(std::ranges::any_of(Hero()->PassiveSkills, [&](auto& skill) { return skill->ID == lent; }));
}

TEST_F(ModePanels, YesterdaysWorldBossIsFoughtNoMore) {
    OwnHeroes(10, 45, 4);
    Hub()->InterfaceJump(P::BossSelectPanel);
    Tap({"WorldBoss/Go", "BtnReady", "BtnFight", "Cell0", "Cell1", "Cell2"});
    // The panel stays open over the change of day with yesterday's team still on it.
    NextDay();
    Tap({"BtnFight"});
    EXPECT_EQ(Toast(), "This boss has left. Today another one is here!");
    // After the refusal the way through the boss's panel leads to today's boss, and the team has
    // to be picked anew.
    Tap({"WorldSelectHeroPanel/Back", "BtnReady", "BtnFight", "Cell0", "Cell1", "Cell2", "BtnFight"});
    EXPECT_EQ(UIGameManager::CurrentLevel, WorldBoss::kMondayStage);
}

TEST_F(ModePanels, APressedHeroIsChosenThoughAnotherOneHasJoined) {
    OwnHeroes(4, 10, 2);
    Ref<PSTDataManager> towers = PSTDataManager::Instance();
    // Makes 5010 the tower's bonus hero. The player owns 5001 to 5004 at first, so he can join in
    // the middle of the press.
    towers->TowerList[0].SpecialRoles = {5010};
    JoinDaily("Tower");
    Tap({"Tower_0"});
    const Shared<HeroData> pressed = towers->RoleCanBeChosen[1];
    const Vec2 finger = ScreenPointOf(*ScreenDriver::Find("Cell1"));
    Input::SetPointer(0, finger, true);
    Frames(2);
    // The hero joins between press and release and shifts the cells under the finger.
    Roster()->RoleActivation(5010, 1, 1);
    Frames(3);
    // Without this shift the last check would hold for any way of choosing, so the test stops here
    // if the order is unchanged.
    ASSERT_NE(towers->RoleCanBeChosen[1], pressed) << "the bonus hero stands first";
    Input::SetPointer(0, finger, false);
    Frames(2);
    // The choice goes to the hero who was pressed, not to the one who stands in that cell at the
    // release.
    EXPECT_EQ(towers->RoleChosen[0], pressed);
}

TEST_F(ModePanels, APaidPrisonFightCannotBeLeft) {
    JoinDaily("Prison");
    Wait(0.5f);
    Shot("modes-prison");
    // Noted before the refused attempt, so the check at the end covers that one as well as the
    // paid fight.
    int energy = Held(AllItems::Energy);
    Tap({"Wanted2", "BtnFight"});
    EXPECT_EQ(Toast(), "Please select hero to play");
    // Two heroes fill the first two slots and leave the third free for the drags below.
    OwnHeroes(2, 10, 2);
    Tap({"WPrisonReadyPanel/Back", "Wanted2"});
    Wait(2);
    Shot("modes-prison-team");
    Rows<HeroData>& team = UIGameManager::Instance()->ToPlayRole;
    ExpectDragEndsWithItsPanel("WPrisonReadyPanel", "MoveHero", "Wanted2", team);
    // The leader may not be moved to an empty slot, so the third one stays empty.
    ScreenDriver::Drag("WPrisonReadyPanel/Slot_1", "WPrisonReadyPanel/Slot_3");
    EXPECT_FALSE(team[2]) << "the leader's slot stays filled";
    // The second hero may move there, which leaves the team as leader, nothing, second hero.
    ScreenDriver::Drag("WPrisonReadyPanel/Slot_2", "WPrisonReadyPanel/Slot_3");
    EXPECT_TRUE(team[2] && !team[1]);
    Press("BtnFight");
    // Escape comes right after the fight was paid for. The battle must start all the same, at a
    // single price of 8.
    ScreenDriver::PressKey("Escape");
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    EXPECT_EQ(Held(AllItems::Energy), energy - 8);
}

TEST_F(ModePanels, ZirelFusesHisFormsInOrder) {
    OwnHeroes(5, 10, 2);
    Roster()->RoleActivation(5025, 1, 1);
    // Has to be switched on before the line is opened, since that is what starts the tutorial.
    TutorialStepAnaly::noTutorial = false;
    OpenLine(0);
    EXPECT_TRUE(TutorialStepAnaly::TutorialPlaying);
    TutorialStepAnaly::Instance()->EndTutorial();
    Frames(2);
    Shot("modes-zirel");
    // The player lacks the materials, so the press on the mask leads to a question that names what
    // is missing.
    Tap({"Form1", "compoundMask"});
    EXPECT_NE(Question().find("Lumaron Quillar Fragments"), std::string::npos) << Question();
    Tap({"cancel"});
    for (int item : {2004, 200, 2032}) Hold(item, 100);
    Wait(3);
    Shot("modes-zirel-fusion");
    Tap({"BtnFuse"});
    Shot("modes-zirel-show");
    // Pressed during the show that follows the fusion. The 100 plasma must still be there, since
    // the price is taken at the end of the show.
    ScreenDriver::PressKey("Escape");
    EXPECT_EQ(Held(2032), 100) << "nothing is paid before the end";
    TapWhenThere("GetHero/BtnExit");
    EXPECT_EQ(Roster()->FindRoleInRolelist(5025)->Quality, 2);
    EXPECT_TRUE(Roster()->FindSkin(5127)->isOwn);
    // From 100 each, the first fusion takes 10 of item 2004, 10 of item 200 and all of item 2032.
    EXPECT_EQ((List<int>{Held(2004), Held(200), Held(2032)}), (List<int>{90, 90, 0}));
    Wait(3);
    Tap({"Form1"});
    // A form that is already owned cannot be fused a second time.
    EXPECT_FALSE(CanPress("BtnFuse"));
    Tap({"ZiRelCompoundPanel/Back", "BtnTrials", "Level1"});
    Shot("modes-trials");
    Tap({"challengeButton", "Cell0"});
    Shot("modes-trial-team");
    // One less than the 20 that a trial costs. The press must bring up a question and leave the
    // energy as it was.
    Hold(AllItems::Energy, 19);
    Tap({"BtnFight"});
    EXPECT_NE(Question(), "");
    EXPECT_EQ(Held(AllItems::Energy), 19);
}

TEST_F(ModePanels, TheTutorialLeadsToDravikAndCapsulesRaiseHim) {
    OwnHeroes(3, 10, 2);
    Open(P::QuorlenMissionSelect);
    Shot("modes-lines");
    Tap({"unlockButton", "lockShow"});
    EXPECT_EQ(Toast(), "Did not meet the receive requirements");
    // Level 15 meets the condition that was refused just above.
    Profile().Level = 15;
    TutorialStepAnaly::noTutorial = false;
    Tap({"ActivityDravik_Window/Close"});
    Open(P::ActivityDravik_Window);
    Tap({"unlockShow"});
    // Follows the tutorial by its highlighted box, or by the dialogue when there is none, until
    // the new hero is shown. Twenty taps are the limit.
    for (int tap = 0; tap < 20 && !IsShown(P::GetHero); tap++) {
        Ref<TutorialStepAnaly> tutorial = TutorialStepAnaly::Instance();
        ScreenDriver::Press(*(tutorial->GreenBox->IsOn() ? tutorial->GreenBox : tutorial->DialogueBox));
        Wait(0.6f);
    }
    TapWhenThere("GetHero/BtnExit");
    ASSERT_TRUE(Roster()->IsOwnRole(5040));
    for (int capsule = 90; capsule < 100; capsule++) Hold(capsule, 10);
    Wait(3);
    Tap({"Hero4", "Hero0"});
    Shot("modes-fuse");
    Press("upgradeButton");
    // A second press while the raise is running must not pay twice: the quality goes up by one
    // step, and 5 of the 10 capsules with id 92 remain.
    ScreenDriver::PressKey("Return");
    ASSERT_TRUE(PlayUntil([&] { return IsShown(P::CompleteAdvance); }, 3));
    EXPECT_EQ(Roster()->FindSkinInfo(5040)->Quality, 2);
    EXPECT_EQ(Held(92), 5);
    // The way back must be open again once the raise is done.
    EXPECT_TRUE(UIGameManager::Instance()->isCanReturn);

    Open(P::DravikFusePanel);
    Tap({"Hero4", "fuseButton"});
    TapWhenThere("GetHero/BtnExit");
    EXPECT_TRUE(Roster()->IsOwnRole(5038));
}

TEST_F(ModePanels, CapsulesAreSummonedAndTheDailyBoxIsClaimedOnce) {
    OwnHeroes(2, 10, 2);
    Open(P::DravikMainPanel);
    Shot("modes-capsules");
    Tap({"BtnLodge/Go"});
    Wait(6);
    Shot("modes-summon");
    // Enough for both summons together; the next single one must then meet the window about
    // missing stones.
    Hold(AllItems::HostGem, 10);
    for (const char* summon : {"BtnOne", "BtnTen"}) {
        Tap({summon});
        // The windows that a summon may leave open are closed directly, so that the next button
        // can be reached.
        UIManagerBase::Instances->HidePanel(SummonShow_Window);
        UIManagerBase::Instances->HidePanel(P::ReceiveReward_Window);
    }
    EXPECT_EQ(CapsuleSummons::remainNum, 48);
    Tap({"BtnOne"});
    EXPECT_TRUE(IsShown(P::NoEnoughStone_Window));
    UIManagerBase::Instances->HidePanel(P::NoEnoughStone_Window);
    Tap({"BtnMap"});
    Shot("modes-collection");

    Open(P::DravikLegendFightPanel);
    Shot("modes-stories");
    CapsuleBox::OnSuccess();
    Tap({"Story1"});
    Shot("modes-story");
    Tap({"TabBox", "awardButton"});
    // A second success on the same day must not fill the box again, so the claim fails and the
    // gifts still number one.
    CapsuleBox::OnSuccess();
    EXPECT_FALSE(CapsuleBox::Claim());
    EXPECT_EQ(GiftDataManager::Instance()->GiftList.Count(), 1);
}

TEST_F(ModePanels, ThoseWithFixedPlacesFitOtherShapesOfScreen) {
    OwnHeroes(4, 45, 6);
    // One screen is narrow, at 4:3, and one is very wide, at 7:3.
    for (auto [width, height] : {std::pair{1024, 768}, {1680, 720}}) {
        // Each size gets its graphics opened anew, and the panels are then opened in it one after
        // another. The width in the picture's name keeps the two sets apart.
        Graphics::Open(Display::None, width, height, "test");
        for (P panel :
             {P::WPlasmaTowerPanel, P::WorldBossReadyPanel, P::WorldSelectHeroPanel, P::ZiRelCompoundPanel}) {
            Open(panel);
            Shot("modes-" + EnumText(panel) + "-" + std::to_string(width));
        }
    }
}

}  // namespace
