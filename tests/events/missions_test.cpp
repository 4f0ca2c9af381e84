// The achievement panel, the epic missions and the lottery.
#include "EventsRun.h"
#include "engine/platform/Input.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Pointer.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "events/AchievementDataManager.h"
#include "events/missions/ui/EpicMissionManager.h"
#include "events/ui/RotaryLotteryPanel.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/ui/AchievementManager.h"
#include "items/ui/WaysWindow.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/TipsWindow.h"

using P = PanelName;

// Plays the achievement panel, the epic missions and the lottery through the screen, with deeds
// reported straight to the models instead of fought for. The tests then press the buttons and
// compare goods, messages and stored records. Several of them change something between opening a
// panel and pressing, because a claim has to go by the state at that moment and not by what was
// drawn. The empty fixture here gives the achievement tests their group.
struct Deeds : EventsRun {};

TEST_F(Deeds, ADailyGoalCountsPaysOnceAndComesAgain) {
    Begin();
    // Five level-ups are reported for a goal of three, and the panel shows no more than the goal.
    AchievementDataManager::Instance()->CountEquipmentLevelUpTimes(5);
    AchievementDataManager::Instance()->CountStoryMode();
    Tap("MainPanel/Deeds");
    EXPECT_EQ(TextAt("Achievement_0/Number"), "3/3");
    EXPECT_TRUE(Seen("AchievementPanel/Tab0/Dot"));
    const int gold = Held(AllItems::Gold);
    Wait(0.3f);
    Shot("deeds");
    // The point is noted before the claim, since the rows change places afterwards and another
    // button may lie there.
    const Vec2 claim = ScreenPointOf(*ScreenDriver::Find("Achievement_0/getAward"));
    Tap("Achievement_0/getAward");
    // Calling the handler again stands for a second claim that gets past the button. The gold must
    // still grow by 3000 only once.
    AchievementManager::Instance()->BtnComplete(0);
    EXPECT_EQ(Held(AllItems::Gold) - gold, 3000);
    EXPECT_EQ(TextAt("PopLayer/Main/Text"), "Coin X3000");
    for (bool isDown : {true, false}) {
        Input::SetPointer(0, claim, isDown);
        Frames(2);
    }
    EXPECT_TRUE(IsShown(P::AchievementPanel)) << "a second tap at the claim leads nowhere";
    Shot("deeds-reward");
    Tap("PopLayer/Sure");
    EXPECT_FALSE(Seen("AchievementPanel/Tab0/Dot"));
    // The claimed row goes to the end, seventh of seven, and the unfinished stage goal moves up to
    // the first place.
    EXPECT_EQ(TextAt("Achievement_6/State"), "Reach");

    EXPECT_EQ(TextAt("Achievement_0/Number"), "1/5");
    for (auto [row, lock] : {std::pair{1, "Win stage 2-5"}, {2, "Win stage 1-5"}, {3, "Win stage 1-9"}}) {
        EXPECT_EQ(TextAt("Achievement_" + NumberText(row) + "/Locked/Text"), lock);
        // A locked way opens a notice and leaves the panel where it is. The notice is closed again
        // because it would cover the next row.
        Tap("Achievement_" + NumberText(row) + "/Goto");
        EXPECT_TRUE(IsShown(P::CueNotOpen_Window) && IsShown(P::AchievementPanel)) << lock;
        UIManagerBase::Instances->HidePanel(P::CueNotOpen_Window);
    }
    Tap("Achievement_0/Goto");
    EXPECT_TRUE(IsShown(P::TollgatePanel) && !IsShown(P::AchievementPanel));
    TurnTo(3, 4);
    Open(P::AchievementPanel);
    // Seven rows are read, and each count must begin with 0 again, the claimed one too.
    for (int row = 0; row < 7; row++) EXPECT_EQ(TextAt("Achievement_" + NumberText(row) + "/Number")[0], '0');
}

TEST_F(Deeds, AClaimBelongsToTheOneThatWasPressed) {
    Begin();
    Ref<AchievementDataManager> deeds = AchievementDataManager::Instance();
    deeds->CountEquipmentLevelUpTimes(5);
    Tap("MainPanel/Deeds");
    const std::string pressed = TextAt("Achievement_0/Name");
    const Vec2 finger = ScreenPointOf(*ScreenDriver::Find("Achievement_0/getAward"));
    // The finger goes down on one achievement, the list is sorted anew beneath it, and the finger
    // is lifted at the same point. The claim must go to the achievement that was pressed or to
    // none other.
    Input::SetPointer(0, finger, true);
    Frames(2);
    for (int stage = 0; stage < 5; stage++) deeds->CountStoryMode();
    Frames(3);
    ASSERT_NE(TextAt("Achievement_0/Name"), pressed) << "another one is reached and stands first";
    Input::SetPointer(0, finger, false);
    Frames(2);
    // The whole list is walked, so a reward marked on the wrong row fails as surely as one missing
    // on the right row.
    for (const auto& deed : deeds->getAchievementList())
        EXPECT_EQ(deed->isAwardGet, deed->Name == pressed) << deed->Name;
}

TEST_F(Deeds, ANewOneIsAnnouncedOnceAndLeadsToItsTab) {
    Begin();
    // Clearing the marks lets each reached row be announced again, whatever the start of the game
    // has already shown.
    for (auto& row : AchievementDataManager::Instance()->getAchievementList()) row->isShow = false;
    RoleDataManager::Instance()->RoleActivation(5002, 10, 1);
    AchievementManager::CheckAchievement();
    ASSERT_TRUE(TipsWindow::Instance()->AchievementWindow->IsOn());
    Open(P::DailyActivity_Window);
    TipsWindow::Instance()->BtnASure(true);
    Wait(0.3f);
    EXPECT_FALSE(IsShown(P::DailyActivity_Window)) << "it would cover them";
    EXPECT_EQ(TextAt("Achievement_0/Name"), "Veterans I");
    // The earlier check marked the row as shown, so this one has nothing new to tell.
    AchievementManager::CheckAchievement();
    EXPECT_FALSE(TipsWindow::Instance()->AchievementWindow->IsOn());

    // Every row has a goal to show.
    for (int tab : {3, 1, 0, 2}) {
        Tap("AchievementPanel/Tab" + NumberText(tab));
        // The loop ends at the first row that is not on the screen. A text ending in "/0" would
        // mean a row without a goal.
        for (int row = 0; Seen("Achievement_" + NumberText(row)); row++)
            EXPECT_FALSE(TextAt("Achievement_" + NumberText(row) + "/Number").ends_with("/0"))
                << tab << " " << row;
    }
    Shot("deeds-heroes");
}

// Carries out epic missions without playing them: Store puts a raw record in place and has it
// read, and Fulfil does what the active mission asks, according to its kind.
struct Epic : EventsRun {
    Shared<HeroData> Quorlen() { return RoleDataManager::Instance()->FindRoleInRolelist(5036); }
    static void Store(const std::string& record) {
        MPlayerPrefs::SetString("sghehdsj", record);
        EpicMissions::ReadData();
    }
    /// What a player would do for the active mission.
    static void Fulfil() {
        const EpicMissionInfo& mission = EpicMissions::Active();
        const auto kind = static_cast<EPIC_MISSION_TYPE>(mission.Type);
        const int target = EpicMissions::GetTotalMissionCount(mission);
        Ref<RoleDataManager> roster = RoleDataManager::Instance();
        // Holding the goods is enough here, as they are handed in with the claim and no progress
        // is reported.
        if (kind == EPIC_MISSION_TYPE::SpendGoods) return Hold(mission.ItemId, target);
        // The hero is looked up anew for each star and must be on the roster, or the lookup has
        // nothing to give.
        while (kind == EPIC_MISSION_TYPE::RaiseStars &&
               roster->FindRoleInRolelist(mission.RoleId)->Quality < target)
            roster->QualityUp(roster->FindRoleInRolelist(mission.RoleId));
        // The sum stands for the one condition that a mission sets and is right as long as the
        // other fields are zero.
        const int condition = mission.ArerType + mission.EquipmentLv + mission.RuneColor + mission.CardStar +
                              mission.ZecterStar;
        for (int i = 0; i < target; i++) EpicMissions::RecordMissionProgress(kind, condition, 0);
    }
};

TEST_F(Epic, TheWholeChainBringsQuorlenToSixStarsAndLevel60) {
    Begin();
    // Both heroes are needed before the chain begins, since the missions that raise stars look
    // them up on the roster.
    RoleDataManager::Instance()->RoleActivation(5036, 1, 1);
    RoleDataManager::Instance()->RoleActivation(5002, 1, 1);
    // The key is the index of the mission about to start, the pair is the stars and level that the
    // hero must have by then.
    const std::map<int, std::pair<int, int>> milestones{{11, {2, 20}}, {21, {3, 40}}, {31, {5, 50}}};
    for (int index = 0; index < EpicMissions::eMInfoList().Count(); index++) {
        ASSERT_EQ(EpicMissions::saveData->ID, index);
        if (milestones.count(index)) {
            EXPECT_EQ(std::pair(Quorlen()->Quality, Quorlen()->Level), milestones.at(index));
        }
        Fulfil();
        // Rewards and promotions open windows of their own. All are put away and the mission panel
        // is opened afresh, so that it shows the state after Fulfil and its button can be pressed.
        for (P shown : {P::ReceiveReward_Window, P::CompleteAdvance, P::ImprovePower_Window,
                        P::QuorlenMainPanel, P::MainPanel})
            UIManagerBase::Instances->HidePanel(shown);
        Open(P::QuorlenMainPanel);
        if (index == 10) Shot("epic");
        Tap("getAwardButton");
    }
    EXPECT_EQ(std::pair(Quorlen()->Quality, Quorlen()->Level), std::pair(6, 60));
    EXPECT_TRUE(Seen("completePanel"));
    // Exactly as many cores as needed were given each time, so none may be left if the claims took
    // them.
    EXPECT_EQ(Held(AllItems::EnergyCore), 0);
    EpicMissions::ReadData();
    EXPECT_TRUE(EpicMissions::allComplete());
}

TEST_F(Epic, OnlyReportsForTheActiveMissionCount) {
    Begin();
    // The first report has the right kind but the wrong place, the second the wrong kind. Only the
    // third fits, which gives 1 of 2.
    EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::WinStages, EPIC_MISSION_CONDITION_TYPE::SparkTower,
                                        0);
    EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::CollectCards, 1, 0);
    EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::WinStages,
                                        EPIC_MISSION_CONDITION_TYPE::SpacePrison, 0);
    // The first number is the mission, the third its progress and the last its target.
    EXPECT_EQ(MPlayerPrefs::GetString("sghehdsj"), "0_0_1_1_2");
    Open(P::QuorlenMainPanel);
    Tap("Mission1");
    EXPECT_EQ(TextAt("missionProgress"), "Wins (1/2)");

    // A number far beyond the list is brought back to 41, a mission that can still be fulfilled,
    // and the unreadable rest does no harm.
    Store("999_7_x");
    EXPECT_EQ(EpicMissions::saveData->ID, 41);
    Fulfil();
    EXPECT_TRUE(EpicMissions::CheckIsComplete());
}

TEST_F(Epic, TheShortCutNeedsTheHero) {
    Begin();
    EpicMissions::AutoCompleteMission(1);
    EXPECT_EQ(Toast(), "Did not get Quorlen, can not use!");
    RoleDataManager::Instance()->RoleActivation(5036, 1, 1);
    EpicMissions::AutoCompleteMission(1);
    // The hero ends with the same stars and level that the full chain gives him on reaching
    // mission 21.
    EXPECT_EQ(EpicMissions::saveData->ID, 21);
    EXPECT_EQ(std::pair(Quorlen()->Quality, Quorlen()->Level), std::pair(3, 40));
}

TEST_F(Epic, TheWayToRaisingGearBeginsOnAPieceThatCanGrow) {
    Begin();
    // The player's level is above that of the piece, which leaves the piece room to grow.
    PlayerDataManager::Instance()->Player.Level = 5;
    constexpr int kArmour = 6018, kCape = 3;
    Ref<EquipmentDataManager> pieces = EquipmentDataManager::Instance();
    pieces->AddToPackage(pieces->CreateEquipment(kArmour, 1, false, 0), true);
    // The panel remembers the part chosen last. Here that is one without a piece, so the start
    // button has to choose again.
    EquipmentPanelManager::SelectedInEquipBox = kCape;
    Store("2_0_0_3_1");
    Open(P::QuorlenMainPanel);
    Tap("startButton");
    ASSERT_TRUE(IsShown(P::EquipmentPanel));
    EXPECT_EQ(EquipmentPanelManager::Instance()->beUpgreadeEquip, pieces->EquipmentList[0]);
}

TEST_F(Epic, ItemsThatWereSpentCannotBeHandedIn) {
    Begin();
    Store("1_0_0_2_20");
    Hold(AllItems::EnergyCore, 20);
    Open(P::QuorlenMainPanel);
    // One core goes after the panel was drawn with all twenty. The claim must count again: no
    // reward comes, and the stored progress falls to 19.
    Hold(AllItems::EnergyCore, 19);
    Tap("getAwardButton");
    EXPECT_EQ(Held(AllItems::Plasma), 0);
    EXPECT_EQ(MPlayerPrefs::GetString("sghehdsj"), "1_0_19_2_20");
    Tap("startButton");
    EXPECT_TRUE(IsShown(Ways_Window));
}

struct Lottery : EventsRun {};

TEST_F(Lottery, ThreeDrawsADayAnHourApart) {
    Begin();
    Hold(AllItems::Diamond, 1000);
    Tap("MainPanel/Lottery");
    Wait(0.3f);
    Shot("lottery");
    Ref<RotaryLotteryPanel> panel = RotaryLotteryPanel::Instance();
    for (int draw = 0; draw < 3; draw++) {
        // This is a copy, because the prizes on the wheel may be changed before they are compared.
        const Rows<LotteryItemInfo> wheel = panel->lotteryAward;
        ASSERT_EQ(wheel.Count(), 14);
        EXPECT_LE(std::ranges::count_if(wheel, [](auto& prize) { return prize->itemQuality == 4; }), 2);
        std::map<int, int> before;
        // Item 1 is the currency that pays for the draw, so the price of 50 is taken off
        // beforehand. A diamond prize then compares like the others.
        for (auto& prize : wheel) before[prize->itemId] = Held(prize->itemId) - (prize->itemId == 1 ? 50 : 0);
        Tap("RotaryLottery_Window/Draw");
        // The slot is already stored while the wheel turns, so the result is known before it is
        // shown.
        const int slot = Preferences::GetInt("lotteryLastSelectPos");
        // Both a second draw and closing are refused during the turn. The prize is in hand by
        // then, so neither could lose it.
        Tap("RotaryLottery_Window/Draw");
        Tap("RotaryLottery_Window/Close");
        EXPECT_EQ(Toast(), "Draw cooling down, please wait");
        EXPECT_EQ(Held(wheel[slot]->itemId) - before[wheel[slot]->itemId], wheel[slot]->itemNum);
        Wait(12);
        TakeGoods();
        EXPECT_TRUE(Seen("Cell0 (" + NumberText(slot) + ")/showSelect"));
        // After the third draw there is no waiting time left to test, as the button itself is
        // closed for the day.
        if (draw == 2) break;
        Tap("RotaryLottery_Window/Draw");
        EXPECT_EQ(Toast(), "Cooling down");
        Tap("RotaryLottery_Window/Close");
        // The draws fall at 12, 14 and 16 o'clock, each well past the hour of waiting.
        TurnTo(3, 3, 14 + 2 * draw);
        Tap("MainPanel/Lottery");
    }
    EXPECT_FALSE(CanPress("RotaryLottery_Window/Draw"));
    Tap("RotaryLottery_Window/Close");
    TurnTo(3, 4);
    // One pool of prizes is emptied. The panel must still open with three draws, but a press must
    // not take diamonds.
    panel->lotteryAward_4.clear();
    Tap("MainPanel/Lottery");
    EXPECT_EQ(TextAt("remainTimesTxt"), "You can also Draw 3/3 times today.");
    const int diamonds = Held(AllItems::Diamond);
    Tap("RotaryLottery_Window/Draw");
    EXPECT_EQ(Held(AllItems::Diamond), diamonds);
}

TEST_F(Lottery, ADrawByAWrongDateShutsItForAnHourAtMost) {
    Begin();
    Hold(AllItems::Diamond, 1000);
    Preferences::SetInt("lotteryRemainTimes", 2);
    // Writes a last draw at noon of the given day, then opens the panel and tries to draw.
    auto drawAfter = [&](const std::string& day) {
        Preferences::SetText("lotteryTodayDate", day);
        MPlayerPrefs::SetString("remainLotteryCD", day + " 12:00:00");
        Tap("MainPanel/Lottery");
        Tap("RotaryLottery_Window/Draw");
    };
    // The stored draw lies a day ahead of the clock. It may hold the wheel for an hour, but not
    // until that day has come.
    drawAfter("2025/03/04");  // a flight west
    EXPECT_EQ(Toast(), "Cooling down");
    Tap("RotaryLottery_Window/Close");
    // One second more than an hour has passed, so the same stored date no longer stops the draw.
    TimeDataManager::SetNowTime(TimeDataManager::NowTime().shown.AddSeconds(3601));
    EXPECT_EQ(Held(AllItems::Diamond), 1000);
    Tap("MainPanel/Lottery");
    Tap("RotaryLottery_Window/Draw");
    EXPECT_EQ(Held(AllItems::Diamond), 950);
    Wait(12);
    TakeGoods();
    Tap("RotaryLottery_Window/Close");
    const int diamonds = Held(AllItems::Diamond);
    // A date a whole year ahead does not hold the wheel even for the hour: the 50 diamonds go at
    // once.
    drawAfter("2026/03/03");  // a day that never was
    EXPECT_EQ(Held(AllItems::Diamond), diamonds - 50);
}

TEST_F(Lottery, EscapeWaitsForTheDrawAndThePrizeBoxTellsOfItsClosing) {
    Begin();
    Hold(AllItems::Diamond, 50);
    Tap("MainPanel/Lottery");
    Tap("RotaryLottery_Window/Draw");
    // Escape has to follow the same rule as the close button while the wheel turns.
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(P::RotaryLottery_Window));
    Wait(12);
    TakeGoods();

    Ref<RotaryLotteryPanel> panel = RotaryLotteryPanel::Instance();
    // The count is shared with the callback, which may still be held by the window when it closes.
    auto closed = MakeShared<int>(0);
    panel->getAwardWindow->OnShow(IdOf(AllItems::TopChip), panel->qualitySprite[1],
                                  UIGameManager::GetSprite(IdOf(AllItems::TopChip), false), 3,
                                  [closed] { ++*closed; });
    EXPECT_EQ(TextAt("awardDescrib"), "You got Top Experience Chip*3 from the supply box");
    Shot("lottery-prize");
    // A single press closes the lottery as well, and the prize box must report its closing exactly
    // once.
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(IsShown(P::RotaryLottery_Window));
    EXPECT_EQ(*closed, 1);
}
