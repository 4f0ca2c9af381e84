// The story map and the panel before a battle.
#include "StoryTest.h"
#include "engine/platform/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Pointer.h"
#include "shell/ui/CueNotOFuntionManager.h"
#include "stages/StageEntry.h"
#include "stages/ui/SuccessManager.h"
#include "stages/ui/TollgatePanelManager.h"

using P = PanelName;
using StoryMap = StoryTest;
using StageEntryPanel = StoryTest;

// Begin(3) makes stage 3 the newest one, so Gate_4 must refuse while Gate_2 leads to its entry.
// Locked gates answer in two ways here: Gate_4 with a toast, Gate_5 with the window of a feature
// that isn't open yet.
TEST_F(StoryMap, LockedStagesSayWhyAndOpenOnesLeadToTheirEntry) {
    Begin(3);
    Open(P::TollgatePanel);
    Shot("map-new-player");
    Tap("Gate_4");
    EXPECT_EQ(Toast(), "Level1-4 be locked！");
    Wait(2);
    Tap("BtnElite");
    EXPECT_EQ(Toast(), "Pass 4-9 to unlock elite level");
    // A refused tap must leave the mode as it was, or the gates tapped next would mean elite
    // stages.
    EXPECT_FALSE(StageEntry::IsElite());
    Tap("Gate_5");
    EXPECT_TRUE(IsShown(P::CueNotOpen_Window));
    EXPECT_EQ(CueNotOFuntionManager::ShowID, CueNotOFuntionManager::Prison);
    UIManagerBase::Instances->MyReturn();

    Tap("Gate_2", 1.2f);
    ASSERT_TRUE(IsShown(P::WSweepPanel));
    EXPECT_EQ(UIGameManager::CurrentLevel, 2);
    Shot("stage-entry");
    Tap("RightArrow");
    EXPECT_EQ(TextAt("WSweepPanel/Top/Title"), "Chapter 1-3");
    // ScreenDriver::Press gives back an empty text when the press went through, so a non-empty one
    // means that the control couldn't be pressed.
    EXPECT_NE(ScreenDriver::Press("RightArrow"), "") << "the newest stage is the last";
    EXPECT_NE(ScreenDriver::Press("BtnSweep"), "") << "it has no stars yet";
    Tap("WSweepPanel/Back", 1.3f);
    Tap("Gate_1", 1);
    EXPECT_EQ(UIGameManager::CurrentLevel, 1);
    EXPECT_EQ(Wrong(), "");
}

// Setting_Window is opened twice while FinalMask still covers the screen, and must close each time
// by the key and by the finger. Afterwards the camera's move must still end as usual, with the
// entry open and the mask gone.
TEST_F(StoryMap, TheSettingsCloseThoughTheyOpenedUnderItsCover) {
    Begin(3);
    Open(P::TollgatePanel);
    Tap("Gate_2");  // the camera moves, and nothing can be pressed
    ASSERT_TRUE(UIGameManager::Instance()->FinalMask->IsOn());
    for (const char* way : {"key", "finger"}) {
        UIManagerBase::Instances->OpenPanel(P::Setting_Window, true, true);
        Frames(5);
        // The way is wrapped in a std::string to compare the text, as two char pointers would be
        // compared by address.
        way == std::string("key") ? ScreenDriver::PressKey("Escape") : Press("Setting_Window/Close");
        Frames(5);
        EXPECT_FALSE(IsShown(P::Setting_Window)) << way;
    }
    Wait(1.2f);
    EXPECT_TRUE(IsShown(P::WSweepPanel));
    EXPECT_FALSE(UIGameManager::Instance()->FinalMask->IsOn());
}

// A chapter has nine stages, so 52 is 6-7 and the map opens on chapter 6. As that is the last one,
// Next can't be pressed. Five steps back then lead to chapter 1, whose CurrentGateID is 0 because
// the ids count from zero.
TEST_F(StoryMap, ArrowsAndSwipesWalkTheChaptersAndEliteJumpsToItsOwnProgress) {
    Begin(52);
    Open(P::TollgatePanel);
    EXPECT_NE(ScreenDriver::Press("Next"), "");
    for (int chapter = 6; chapter > 1; chapter--) {
        EXPECT_EQ(TextAt("Gate_9/Number"), std::to_string(chapter) + "-9");
        Shot("map-chapter-" + std::to_string(chapter));
        Tap("Previous", 1.2f);
    }
    EXPECT_EQ(TollgatePanelManager::CurrentGateID, 0);
    ScreenDriver::Drag(Vec2{700, 300}, Vec2{600, 300});
    Wait(1.2f);
    EXPECT_EQ(TollgatePanelManager::CurrentGateID, 0) << "100 pixels are no swipe";
    // The finger moves 400 pixels to the left, which brings the next chapter. Together with the
    // drag before, this puts the threshold somewhere between 100 and 400 pixels.
    ScreenDriver::Drag(Vec2{700, 300}, Vec2{300, 300});
    Wait(1.2f);
    EXPECT_EQ(TextAt("Gate_1/Number"), "2-1");

    // The normal map stood on chapter 2, but no elite stage has been won, so the change of mode
    // must lead back to 1-1. For the same reason the second elite gate is still locked.
    Tap("BtnElite", 1.3f);
    EXPECT_EQ(TextAt("Gate_1/Number"), "1-1");
    Shot("map-elite");
    Tap("Gate_2");
    EXPECT_EQ(Toast(), "Please unlock the previous level first!");
    Tap("BtnElite", 1.3f);  // within one chapter the change has an effect, which must end
    Tap("Gate_1", 1.2f);
    ASSERT_TRUE(IsShown(P::WSweepPanel));

    // The loop below uses up the day's wins of stage 1 by booking them one at a time, without a
    // battle. The fight must then be refused before any energy is taken.
    int energy = Energy();
    while (WinsLeft(1) > 0) MapDataManager::setDropTimes(MapDataManager::getMapData(1), true, {});
    Tap("BtnFight");
    EXPECT_EQ(Toast(), "The number of challenges has been exhausted today!");
    EXPECT_EQ(Energy(), energy);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(StoryMap, OpensOnTheChapterThatAWinLedInto) {
    // Joins the labels of all gates whose arrow is on. No arrow gives an empty text and two would
    // give something like "1-11-9", so one comparison also proves that there is exactly one arrow.
    const auto arrow = [this] {
        std::string at;
        for (int gate = 1; gate <= 9; gate++)
            if (ScreenDriver::Find("Gate_" + std::to_string(gate) + "/Arrow")->IsOn())
                at += TextAt("Gate_" + std::to_string(gate) + "/Number");
        return at;
    };
    Begin(9);
    UIGameManager::CurrentLevel = 4;  // an old one, fought again
    Open(P::TollgatePanel);
    EXPECT_EQ(arrow(), "1-9") << "what is still to be won";
    // Puts the player where a win of stage 9 would: both the progress and the current stage become
    // 10, which is 2-1. Going to the backpack and back shows the map anew.
    PlayerDataManager::Instance()->Player.Scene = UIGameManager::CurrentLevel = 10;
    Open(P::BackpackPanel);
    Open(P::TollgatePanel);
    EXPECT_EQ(arrow(), "2-1");
    Wait(1.2f);
    Tap("Previous", 1.2f);
    // The arrow belongs to 2-1, so chapter 1 shows none. The next showing must keep chapter 1,
    // since no new win has happened in between.
    EXPECT_EQ(arrow(), "");
    Open(P::BackpackPanel);
    Open(P::TollgatePanel);
    EXPECT_EQ(TextAt("Gate_9/Number"), "1-9") << "where the player left it";
    // Naming a stage before the map is shown overrides the chapter the player left it on.
    TollgatePanelManager::OnShow(10);
    Open(P::BackpackPanel);
    Open(P::TollgatePanel);
    EXPECT_EQ(arrow(), "2-1") << "a mission leads there";
}

TEST_F(StageEntryPanel, TheTeamIsReorderedByDraggingAndNeverLosesItsLeader) {
    Begin(2);
    OpenEntry(1);
    // Gives a copy of the team's ids as they are now, so each drag is judged by the state it left.
    // An id of -1 marks an empty place.
    auto team = [] { return UIGameManager::Instance()->ToPlayRoleID; };
    // The drags build on each other. The leader can't go to an empty slot, and a drop on something
    // that is no slot changes nothing. Then 5004 moves to the empty third slot, and at last it
    // changes places with the leader.
    const std::tuple<const char*, const char*, List<int>> drags[] = {{"Slot_1", "Slot_3", {5001, 5004, -1}},
                                                                     {"Slot_2", "Drop_1", {5001, 5004, -1}},
                                                                     {"Slot_2", "Slot_3", {5001, -1, 5004}},
                                                                     {"Slot_3", "Slot_1", {5004, -1, 5001}}};
    for (auto& [from, to, expected] : drags) {
        // The drag itself succeeds even where the team stays the same; the refusal comes from the
        // entry's own rules.
        EXPECT_EQ(ScreenDriver::Drag(from, to), "");
        EXPECT_EQ(team(), expected) << from << " to " << to;
    }
    // The new order must have reached FightRoleList once the entry is left, so 5004 now comes
    // first.
    UIManagerBase::Instances->MyReturn();
    EXPECT_EQ(RoleDataManager::Instance()->FightRoleList[0]->RoleID, 5004);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(StageEntryPanel, EnergyIsTakenOnceAndOnlyForABattleThatBegins) {
    Begin(2, {});
    OpenEntry(1);
    Tap("BtnFight", 2);
    EXPECT_EQ(Energy(), 100) << "without a hero";

    RoleDataManager::Instance()->RoleActivation(5001, 1, 1);
    UIGameManager::Instance()->ChangeToPlayList(0, RoleDataManager::Instance()->FindRoleInRolelist(5001),
                                                false);
    // Of the 100 units 3 are left, one less than the 4 that this battle costs.
    EnergysManager::Instance()->UseEnergys(97, {}, {}, true);
    Tap("BtnFight");
    EXPECT_EQ(Toast(), "Insufficient physical strength");

    // Now there are 3 + 7 = 10 units. The button is pressed and the start is then called once more
    // directly, but only one payment may follow: 10 - 4 = 6, where a second would leave 2.
    EnergysManager::Instance()->AddEnergys(7, -1);
    Press("BtnFight");
    WSweepManager::Instance()->ClickStarFight();
    // Neither the key nor hiding the panel may stop a battle that has been paid for.
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(P::WSweepPanel));
    UIManagerBase::Instances->HidePanel(P::WSweepPanel);
    EXPECT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    EXPECT_EQ(Energy(), 6);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(StageEntryPanel, SabrethsAttemptIsSpentByTheWin) {
    Begin(20);
    WSweepManager::OnShow(WSweepManager::kSabreth);
    Open(P::WSweepPanel);
    EXPECT_EQ(TextAt("RemainText"), "Remaining challenges today: 5 times");
    Shot("stage-entry-sabreth");
    Press("BtnFight");
    // The battle may come up already paused, so both states count as begun.
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun || State() == GameState::Pause; }));
    EXPECT_EQ(Energy(), 80);
    // The second argument is the value for a missing key, so this holds whether or not the count
    // was saved yet. The 4 after the win must really have been stored.
    EXPECT_EQ(MPlayerPrefs::GetInt("sbrth", 5), 5);
    UIGameManager::OpenSuccessPanel();
    EXPECT_EQ(MPlayerPrefs::GetInt("sbrth", 5), 4);
    SuccessManager::Instance()->BtnExit();
    AwaitScene();
    // After the way out, the stage number and the kind must be those of the story again, or the
    // next battle would be taken for Sabreth's.
    EXPECT_EQ(UIGameManager::CurrentLevel, 20);
    EXPECT_EQ(SuccessManager::levelType, FROMTYPE::Story);
    EXPECT_EQ(Wrong(), "");
}

// 5002 is in the team, so its weight of 50 drops out and 30, 30 and 20 remain. Their running sums
// are 30, 60 and 80, and a draw belongs to the first sum it doesn't exceed: 30 is still 5003, 31
// is 5004, 80 is 5005, and 81 is past them all, so nobody comes.
TEST_F(StageEntryPanel, TheIntruderIsDrawnByWeightFromThoseNotInTheTeam) {
    Begin(1, {5002});
    MapData stage;
    stage.HeroId = {5003, 5002, 5004, 5005};
    stage.HeroProbability = {30, 50, 30, 20};
    for (auto [draw, id] : {std::pair{0, 5003}, {30, 5003}, {31, 5004}, {80, 5005}, {81, 0}}) {
        Draws({static_cast<double>(draw)});
        auto guest = StageEntry::DrawIntruder(stage, UIGameManager::Instance()->ToPlayRole);
        EXPECT_EQ(guest ? guest->RoleID : 0, id) << draw;
    }
}

TEST_F(StoryMap, ItAndTheEntryFitOtherShapesOfScreen) {
    Begin(41, {5006, 5014, 5018});
    // One screen is 4:3 and one 21:9, to both sides of the common shapes.
    for (auto [width, height] : {std::pair{1024, 768}, {1680, 720}}) {
        Graphics::Open(Display::None, width, height, "test");
        Open(P::TollgatePanel);
        Shot("map-" + std::to_string(width));
        Tap("Gate_4", 1.2f);
        Ref<Object> drop = ScreenDriver::Find("Drop_1");
        // The pointer stays down on the drop, because its name is shown just as long as it is
        // held. LetGo must hide it again.
        Input::SetPointer(0, ScreenPointOf(*drop), true);
        Frames(2);
        // Stage 41 is 5-5, so the map stands on chapter 5 and its fourth gate is stage 4 * 9 + 4 =
        // 40.
        EXPECT_EQ(TextAt("DropName/Text"),
                  UIGameManager::GetItmeName(MapDataManager::getMapData(40)->DropThingsID[0]));
        Shot("stage-entry-" + std::to_string(width));
        Input::LetGo();
        Frames(2);
        EXPECT_FALSE(ScreenDriver::Find("DropName")->IsOn());
    }
    EXPECT_EQ(Wrong(), "");
}
