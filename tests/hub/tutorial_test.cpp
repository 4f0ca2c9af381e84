// The tutorial player and the story's talks.
#include "data/DataManager.h"
#include "devtools/AutoPlayer.h"
#include "engine/platform/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/ScreenDriver.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/rows/DialogueData.h"
#include "hub/ui/DialogueSystem.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/shop/SummonState.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

namespace {

using P = PanelName;

// Runs the tutorial player in a started game that stands in the hub, with steps made up by the
// test.
class TutorialPlayer : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
        player = TutorialStepAnaly::Instance();
    }
    void Begin(List<Tutorial> steps) {
        // The five pieces of item 2002 show whether a tutorial has really begun: the count is 5
        // after one start, still 5 when a second is ignored, and 0 when tutorials are off. Two
        // frames let the first step find its control before the test presses anything.
        Ref<TutorialSystem> tutorial = Object::Make("Tutorial")->Add<TutorialSystem>();
        tutorial->TutorialStep = std::move(steps);
        tutorial->TutorialMaterial = {{2002, 5}};
        TutorialStepAnaly::BeginTutorial(tutorial);
        Frames(2);
    }
    static Tutorial Tap(std::string path) {
        return {.ButtonPath = std::move(path), .Tips = "Tap here", .isClick = true};
    }
    static Tutorial Say(List<Dialogue> lines) { return {.HaveDialogue = true, .Dialogue = std::move(lines)}; }
    static bool Playing() { return TutorialStepAnaly::TutorialPlaying; }

    Ref<TutorialStepAnaly> player;
};

TEST_F(TutorialPlayer, OnlyTheStepsControlCanBePressed) {
    Begin({Say({{"Show", "One"}, {"", "Two"}}), Tap("MainPanel/Deeds"), Tap("AchievementPanel/Back")});
    EXPECT_EQ(ItemsManager::GetItems(2002), 5);
    Shot("tutorial-talk");
    Press("DialogueBox");
    EXPECT_EQ(player->DialogueText->Text(), "Two");
    Press("DialogueBox");
    Shot("tutorial-tap");
    // Press returns the reason when a control can't be reached, so the text proves that the mask
    // lies over the other buttons.
    EXPECT_EQ(ScreenDriver::Press("MainPanel/Adventure"), "Adventure is covered by Mask");
    ScreenDriver::PressKey("Escape");
    Begin({Tap("MainPanel/Team")});
    EXPECT_EQ(ItemsManager::GetItems(2002), 5) << "a second tutorial is ignored";
    // GreenBox frames the control of the current step, and a press on it works that control: first
    // Deeds opens the achievements, then Back returns to the main panel.
    Press("GreenBox");
    EXPECT_TRUE(IsShown(P::AchievementPanel));
    Press("GreenBox");
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_FALSE(Playing());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(TutorialPlayer, SwitchedOffTheyGiveNothing) {
    TutorialStepAnaly::noTutorial = true;
    Begin({Tap("MainPanel/Team")});
    EXPECT_FALSE(Playing());
    EXPECT_EQ(ItemsManager::GetItems(2002), 0);
}

TEST_F(TutorialPlayer, StepsWithoutATapMoveOnByTimeOrPress) {
    // A step without isClick needs no tap on its control. The first one here is ended by a press
    // on the mask, the second by its own timer, the third shows the finger in place of the frame,
    // and the last wants only a touch.
    Begin({{.ButtonPath = "MainPanel/Bag"},
           {.ButtonPath = "MainPanel/Bag"},
           {.ButtonPath = "MainPanel/TouchArea", .Clip = "Swipe"},
           {.ButtonPath = "MainPanel/Bag", .isPointerDown = true}});
    Wait(3);
    Press("Overlay/Mask");
    // Eight seconds after the start, but only five into the second step. CurrentStepID counts from
    // 0, so 1 is that second step; a timer left over from the first would have moved it on by now.
    Wait(5);
    EXPECT_EQ(player->CurrentStepID, 1) << "the first step's timer ended with it";
    // Now 6.2 seconds into the second step, its own timer has run out and the finger of the third
    // is showing.
    Wait(1.2f);
    EXPECT_TRUE(player->Finger->IsOn());
    EXPECT_FALSE(player->GreenBox->IsOn());
    Wait(5.1f);
    // The pointer goes down and isn't released. That is enough for isPointerDown, but it is no
    // click, so the bag must stay shut.
    Input::SetPointer(0, ScreenPointOf(*player->GreenBox), true);
    Frames();
    EXPECT_FALSE(Playing());
    EXPECT_FALSE(IsShown(P::BackpackPanel));
}

TEST_F(TutorialPlayer, NoStepIsADeadEnd) {
    Begin({Tap("MainPanel/Nothing"), Tap("MainPanel/Deeds"), Tap("AchievementPanel/Back")});
    // The first control does not exist. After four seconds the step can be skipped by hand; left
    // alone for seven, such a tutorial ends by itself, as the next test shows.
    Wait(4);
    Press("SkipStep");
    // A pop-up that comes up unasked can be closed.
    UIManagerBase::Instances->OpenPanel(P::CueNotOpen_Window, true, true);
    Wait(0.5f);
    Press("BtnOk");
    ShowReceived({{AllItems::Gold, 5, 1}});
    Wait(1);
    // A received reward must answer to Escape while a step waits, or the player would be stuck
    // between the two.
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(IsShown(P::ReceiveReward_Window));
    Press("GreenBox");
    // The control's panel goes away under the frame.
    UIManagerBase::Instances->DestroyPanel(P::AchievementPanel);
    Frames(2);
    UIManagerBase::Instances->OpenPanel(P::AchievementPanel, true, true);
    Frames(2);
    Press("GreenBox");
    EXPECT_FALSE(Playing());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(TutorialPlayer, WithoutItsPlaceItLetsThePlayerGo) {
    // Something else has taken the panel away.
    Begin({Tap("MainPanel/Deeds"), Tap("AchievementPanel/Back")});
    // The backpack takes the place of the main panel, where the framed button is. Within two
    // seconds the tutorial gives up, and the mask must go with it or Back could not be pressed.
    UIManagerBase::Instances->OpenPanel(P::BackpackPanel, true, true);
    Wait(2);
    EXPECT_FALSE(Playing());
    Press("BackpackPanel/Back");
    EXPECT_TRUE(IsShown(P::MainPanel));
    // What a skipped tap would have opened isn't waited for.
    Begin({Tap("MainPanel/Deeds"), Tap("AchievementPanel/Back")});
    // Skipping the tap leaves the achievements closed, so the second step has no panel to work on
    // and the tutorial ends without a wait.
    Press("SkipStep");
    EXPECT_FALSE(Playing());
    EXPECT_EQ(Wrong(), "");
    // The control never comes.
    Begin({Tap("MainPanel/Nothing")});
    Wait(7);
    EXPECT_FALSE(Playing());
}

TEST_F(TutorialPlayer, ItWaitsForASlowMachineAndForAnAnswer) {
    Begin({Tap("MainPanel/Deeds"), Tap("AchievementPanel/Back")});
    Press("GreenBox");
    Frames(2);
    UIManagerBase::Instances->DestroyPanel(P::AchievementPanel);
    Frames(2);
    // Ten seconds pass on the clock with hardly a frame run. The wait for a missing panel must not
    // be used up by such a jump.
    World::PassRealTime(10);
    Frames(2);
    EXPECT_TRUE(Playing()) << "the machine has hung while the panel was built";
    // An open question stops the wait as well: eight seconds go by here, though two were enough to
    // end the tutorial when only the panel was missing.
    Ask("Go on?");
    Wait(8);
    EXPECT_TRUE(Playing());
    ScreenDriver::Press("GameWindow/Right");
    UIManagerBase::Instances->OpenPanel(P::AchievementPanel, true, true);
    Wait(0.5f);
    Press("GreenBox");
    EXPECT_FALSE(Playing());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(TutorialPlayer, WhoSkipsTheWayToAPanelHearsNothingOfIt) {
    Tutorial drag = Say({{"", "Drag your new hero from the row below."}});
    drag.OpenGameObject = {"TeamPanel/SecondHeroGuide"};
    // The second round has TeamPanel made beforehand, so the guide object can be found although
    // the player never went there.
    for (bool wasThere : {false, true}) {
        if (wasThere) UIManagerBase::Instances->OpenPanel(P::TeamPanel, false, true);
        Begin({Tap("MainPanel/Team"), drag});
        Press("SkipStep");
        EXPECT_FALSE(Playing());
    }
    const Ref<Object> guide = TutorialStepAnaly::FindByPath(drag.OpenGameObject[0]);
    // IsOnSelf asks for the object's own switch, which would stay set unseen under a hidden panel;
    // IsOn could miss it.
    EXPECT_FALSE(guide->IsOnSelf()) << "the next lesson would switch it off";
    EXPECT_EQ(Wrong(), "");
}

TEST_F(TutorialPlayer, TheTipBoxGrowsWithItsText) {
    // The widths fit 15 for a character plus 30 of margin: 37 give 585 and 38 give 600, the
    // widest. The 39th would need 615, so the text wraps and the box grows by one line, from 60 to
    // 90.
    for (auto [characters, size] : {std::pair{37u, Vec2{585, 60}}, {38u, {600, 60}}, {39u, {600, 90}}}) {
        player->TipsText->SetText(std::string(characters, 'x'));
        player->CalculateTextSize(player->TipsBox);
        EXPECT_EQ(player->TipsBox->Get<ScreenBox>()->Size(), size) << characters;
    }
}

TEST_F(TutorialPlayer, ADeedsNoticeLeadsNobodyAway) {
    UIGameManager::OpenAchievementWindow("Ten battles", 1);
    Begin({Tap("MainPanel/Deeds"), Tap("AchievementPanel/Back")});
    const Ref<Object> notice = ScreenDriver::Find("AchievementWindow");
    // The notice was opened before the tutorial began and is only hidden while it plays; once the
    // last step is done it comes back.
    EXPECT_FALSE(notice->IsOn());
    Press("GreenBox");
    Press("GreenBox");
    Frames(2);
    EXPECT_TRUE(notice->IsOn());
}

/// While the week's free summon is due, the button that it points at takes no stone.
TEST_F(TutorialPlayer, TheSummonLessonSpendsTheStoneThatItGives) {
    constexpr int kLesson = 20;
    PlayerDataManager::Instance()->Player.Scene = 9;
    // The order of the rounds matters: the first uses up the free summon, which is what lets the
    // second begin without one.
    for (bool isFree : {true, false}) {
        SummonState::ReadData();
        EXPECT_EQ(SummonState::HaveSuperFree(), isFree);
        UIGameManager::ToPlayTutorial(kLesson);
        // The lesson hands over one stone, and the count must be back at 0 when it ends, whether
        // or not the free summon was due.
        EXPECT_EQ(ItemsManager::GetItems(AllItems::ShiningLightStone), 1);
        EXPECT_EQ(AutoPlayer::PlayUntil([] { return !Playing(); }, 60), "");
        Wait(1);
        EXPECT_EQ(ItemsManager::GetItems(AllItems::ShiningLightStone), 0) << isFree;
        EXPECT_FALSE(SummonState::HaveSuperFree());
        // Back to the main panel, so that the second round starts from the same place as the
        // first.
        UIManagerBase::Instances->HidePanel(P::WShopPanel);
        UIManagerBase::Instances->OpenPanel(P::MainPanel, true, true);
        Wait(1);
    }
}

/// A step that names no control of its panel could only be skipped.
TEST_F(TutorialPlayer, EveryStepFindsItsControl) {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // TeamPanel is opened before the search, so that the objects looked through below include its
    // own.
    panels->OpenPanel(P::TeamPanel, false, true);
    List<std::string> paths;
    for (auto& top : World::TopObjects())
        for (auto& tutorial : top->GetAllBelow<TutorialSystem>(true))
            for (auto& step : tutorial->TutorialStep) {
                for (const std::string& path : {step.ButtonPath, step.OnlyWith})
                    if (!path.empty()) paths.push_back(path);
                paths.insert(paths.end(), step.OpenGameObject.begin(), step.OpenGameObject.end());
            }
    // Guards the loop below, which would pass without checking anything if the search had found no
    // steps.
    EXPECT_GT(paths.Count(), 25);
    for (auto& path : paths) {
        P panel = P::Null;
        // The first part of a path must be the name of a PanelName value, for that is how the
        // panel to open is chosen. "TeamPanel/SecondHeroGuide" gives TeamPanel.
        ASSERT_TRUE(ParseEnum(Split(path, '/')[0], panel)) << path;
        bool madeByCode = panel == P::WShopPanel || panel == P::TollgatePanel;
        // The two panels made by code are opened even if they are already there; the others only
        // when they are missing.
        if (madeByCode || !panels->Find(panel)) panels->OpenPanel(panel, madeByCode, false);
        EXPECT_TRUE(TutorialStepAnaly::FindByPath(path)) << path;
    }
}

TEST_F(TutorialPlayer, ATalkRunsWhileTimeStandsAndEndsOnce) {
    int ended = 0;
    UIGameManager::CurrentLevel = 2;
    UIGameManager::PlayDialougue(1, [&] { ended++; });
    // Stage 2 has no lines for this talk. The callback still has to run, and before PlayDialougue
    // returns, or whoever waits for the end would wait forever.
    EXPECT_EQ(ended, 1) << "a talk without lines is over at once";
    Frames();

    UIGameManager::CurrentLevel = UIGameManager::kTutorialStage;
    // Adds 1 only if the talk still counts as playing when the callback runs. The total of 2 below
    // thus proves both that it ran once and that the flag is cleared after it.
    UIGameManager::PlayDialougue(1, [&] { ended += DialogueSystem::isPlayingDialogue; });
    Ref<DialogueSystem> talk = DialogueSystem::Instance();
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_FALSE(UIGameManager::Instance()->isCanReturn);
    EXPECT_EQ(TextAt("ModelName_Right"), "Alien Pyrrox");
    Shot("talk");
    Press("NextLine");
    EXPECT_TRUE(talk->Model_Left->IsOn() && !talk->Model_Right->IsOn());
    Press("NextLine");
    EXPECT_FALSE(talk->Model_Left->IsOn() || talk->Model_Right->IsOn()) << "it is told";
    Press("NextLine");
    EXPECT_EQ(ended, 2);
    // A Ref turns false when its object is destroyed, so this checks that the talk is gone and not
    // merely hidden.
    EXPECT_FALSE(talk || DialogueSystem::isPlayingDialogue);
    EXPECT_TRUE(UIGameManager::Instance()->isCanReturn);

    UIGameManager::PlayDialougue(1, [&] { ended++; });
    Wait(0.5f);
    // One Escape ends the whole talk, not just its current line, and still runs the callback.
    ScreenDriver::PressKey("Escape");
    Frames();
    EXPECT_EQ(ended, 3) << "who knows the talk skips it";
    EXPECT_FALSE(DialogueSystem::isPlayingDialogue);
}

TEST_F(TutorialPlayer, EverySpeakerHasANameAndAModel) {
    for (auto& [id, line] : DataManager::Instance()->Dialogues) {
        // The text "null" marks a line that is told without a speaker, so there is no name or
        // model to look for.
        if (line->Model == "null") continue;
        EXPECT_NE(DialogueSystem::getRoleName(line->Model), "") << id;
        EXPECT_TRUE(UIGameManager::GetDRoleModel(line->Model)) << line->Model;
    }
}

}  // namespace
