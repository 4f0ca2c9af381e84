// Messages, questions and the small windows of the hub.
#include "battle/actors/PlayerManager.h"
#include "engine/platform/Input.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/EquipmentData.h"
#include "hub/ui/AchievementManager.h"
#include "hub/ui/SceneLoadingManager.h"
#include "items/GearHint.h"
#include "items/ui/GetGoodsWindowManager.h"
#include "shell/AudioManager.h"
#include "shell/GameManager.h"
#include "shell/Scene3DManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/ChildUnit.h"
#include "shell/ui/RateShowWindow.h"
#include "shell/ui/ScreenFit.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "shell/ui/WaittingWindow.h"
#include "stages/ui/SweepResultsManager.h"
#include "support/GameRun.h"
#include "title/ui/SettingWindowManager.h"

using P = PanelName;

// Each test starts in the hub of a running game, opens a window through the panels or the tips,
// and moves time on to see what is shown, what is covered and what comes back. Many of the waits
// come in pairs, one just short of a limit and one just past it.
class Windows : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
        // Fetched after ToHub, as both belong to the game that has just been started.
        tips = TipsWindow::Instance();
        panels = UIManagerBase::Instances;
    }
    void Open(P name) {
        panels->OpenPanel(name, true, true);
        Frames();
    }
    // The object has to exist, switched on or off; this asks for its state and not whether it is
    // there.
    bool IsOn(const char* name) { return ScreenDriver::Find(name)->IsOn(); }
    Ref<TipsWindow> tips;
    Ref<UIManagerBase> panels;
};

TEST_F(Windows, ToastsAreUsedAgain) {
    // Toasts shown on the way to the hub would spoil the counts below.
    tips->tipsList.clear();
    for (const char* text : {"one", "two", "three"}) tips->CreatTips(text);
    EXPECT_EQ(tips->tipsList.size(), 3u);
    EXPECT_EQ(Toast(), "three");
    // All three are still in use, so none is free to be taken again.
    EXPECT_FALSE(tips->JudgeActive());
    // Toasts run out by real time: they go although the game stands still. The fourth then takes
    // one of the three that are free again, and the list doesn't grow.
    const Time::Hold still = Time::Stop();
    Wait(3);
    EXPECT_EQ(Toast(), "");
    tips->CreatTips("four");
    EXPECT_EQ(tips->tipsList.size(), 3u);
    EXPECT_EQ(Toast(), "four");
}

TEST_F(Windows, AQuestionTakesThePlaceOfTheOneBefore) {
    std::string said;
    auto say = [&](const char* what) { return [&said, what] { said += what; }; };
    tips->CreatPopWindow("first", say("a"), say("b"), true);
    // The first question is dropped without either of its answers being called. The last argument
    // gives the new one a purchase button, pressed below, in place of confirm.
    tips->CreatPopWindow("second", say("c"), say("d"), true, true);
    EXPECT_EQ(Question(), "second");
    EXPECT_TRUE(TipsWindow::isHaveWindow);
    EXPECT_NE(ScreenDriver::Press("MainPanel/Rename"), "") << "the question lies over everything";
    Press("purchase");
    EXPECT_EQ(said, "c");
    EXPECT_EQ(Question(), "");
    EXPECT_FALSE(TipsWindow::isHaveWindow);
    tips->CreatPopWindow("third", {}, {}, true);
    EXPECT_FALSE(IsOn("GameWindow/Left")) << "nothing is asked";
    Wait(0.5f);  // a second press at once would be a double click's
    ScreenDriver::PressKey("Escape");
    EXPECT_EQ(Question(), "");
    // This answer asks a question of its own. Closing the fourth must not close the fifth with it,
    // though isHaveWindow is false by then.
    tips->CreatPopWindow("fourth", "yes", "no", {}, [&] { tips->CreatPopWindow("fifth", {}, {}, true); });
    Press("no");
    EXPECT_EQ(Question(), "fifth");
    EXPECT_FALSE(TipsWindow::isHaveWindow);
    // An error in an answer leaves the pop-up usable.
    tips->CreatPopWindow("sixth", [] { throw std::runtime_error("oops"); }, {}, true);
    Press("confirm");
    EXPECT_FALSE(TipsWindow::isHaveWindow);
}

TEST_F(Windows, AReachedAchievementLeadsToItsPanel) {
    UIGameManager::OpenAchievementWindow("Ten battles", 1);
    EXPECT_EQ(TextAt("AchievementWindow/Title"), "Ten battles");
    Press("Later");
    EXPECT_FALSE(IsOn("AchievementWindow"));
    EXPECT_TRUE(AchievementManager::IsFromAchievent);
    EXPECT_TRUE(IsShown(P::MainPanel));
    UIGameManager::OpenAchievementWindow("Ten battles", 1);
    EXPECT_FALSE(TipsWindow::isHaveWindow) << "the game goes on";
    // The notice stays between 7 and 9 s when nobody touches it, and then has the same effect as
    // pressing Later.
    Wait(7);
    EXPECT_TRUE(IsOn("AchievementWindow"));
    Wait(2);
    EXPECT_FALSE(IsOn("AchievementWindow")) << "it goes as Later";
    UIGameManager::OpenAchievementWindow("Ten battles", 1);
    Press("Show");
    EXPECT_TRUE(IsShown(P::AchievementPanel));
}

TEST_F(Windows, ADeedsNoticeWaitsUntilAWindowIsClosed) {
    Open(P::Setting_Window);
    UIGameManager::OpenAchievementWindow("Ten battles", 1);
    // Longer than the notice would last if it were showing, so the time spent waiting isn't
    // counted against it.
    Wait(9);
    EXPECT_FALSE(IsOn("AchievementWindow")) << "it would lie over the title";
    UIManagerBase::Instances->HidePanel(P::Setting_Window);
    Wait(0.1f);
    EXPECT_TRUE(IsOn("AchievementWindow"));
}

TEST_F(Windows, ADeedsNoticeGoesThoughWindowsKeepCoveringIt) {
    UIGameManager::OpenAchievementWindow("Ten battles", 1);
    // Shown for 3 s at a time and covered for 1 s in between. The times seen add up to 9 s, past
    // its end; if each covering started the time afresh, the notice would never go.
    for (float seen : {3.0f, 3.0f, 3.0f}) {
        EXPECT_TRUE(IsOn("AchievementWindow"));
        Wait(seen);
        Open(P::Setting_Window);
        Wait(1);
        UIManagerBase::Instances->HidePanel(P::Setting_Window);
        Wait(0.1f);
        if (!IsOn("AchievementWindow")) break;
    }
    EXPECT_FALSE(IsOn("AchievementWindow"));
    EXPECT_TRUE(AchievementManager::IsFromAchievent) << "it went as Later";
}

TEST_F(Windows, ADoubleClickNeitherMissesAResultNorHitsWhatLiesBelow) {
    Open(P::HomeTaskFail_Window);
    const auto click = [&] {
        for (bool isDown : {true, false}) {
            // The pointer is moved to where Rename lies, whatever covers it, so the click meets
            // the window on top or, once that is closed, the button below.
            Input::SetPointer(0, ScreenPointOf(*ScreenDriver::Find("MainPanel/Rename")), isDown);
            Frames(2);
        }
        Wait(0.25f);
    };
    click();
    EXPECT_TRUE(IsShown(P::HomeTaskFail_Window)) << "closed before it was seen";
    Wait(0.25f);
    click();
    EXPECT_FALSE(IsShown(P::HomeTaskFail_Window));
    // A quarter of a second after the window closed, this click would open the renaming if the
    // button below took it. Half a second later the same button works.
    click();
    EXPECT_FALSE(IsShown(P::ReName_Window));
    Wait(0.5f);
    Press("MainPanel/Rename");
    EXPECT_TRUE(IsShown(P::ReName_Window));
}

TEST_F(Windows, ADeedsNoticeLeavesACeremonyItsHeadline) {
    UIGameManager::OpenAchievementWindow("Ten battles", 1);
    // Most of the notice's time is used up before the ceremony covers it, so the full time it gets
    // afterwards can be told from a mere rest.
    Wait(6);
    Open(P::ReceiveReward_Window);
    Wait(0.1f);
    EXPECT_FALSE(IsOn("AchievementWindow")) << "it would lie over the headline";
    // The newer notice takes the place of the one that waits; its title is the one shown when the
    // ceremony is closed.
    UIGameManager::OpenAchievementWindow("Twenty battles", 1);
    EXPECT_FALSE(IsOn("AchievementWindow"));
    Wait(9);
    GetGoodsWindowManager::Instance()->BtnOfClosePanel();
    Wait(7);
    EXPECT_TRUE(IsOn("AchievementWindow")) << "it has its full time afterwards";
    EXPECT_EQ(TextAt("AchievementWindow/Title"), "Twenty battles");
    Wait(2);
    EXPECT_FALSE(IsOn("AchievementWindow"));
}

TEST_F(Windows, BetterGearLeadsToTheGearPanel) {
    // Made by hand and not yet in the store's list, which matters further down: the gear panel
    // takes up a piece only if it is owned.
    auto piece = std::make_shared<EquipmentData>();
    piece->ID = 6001;
    piece->Part = 3;
    piece->Quality = 4;
    piece->Level = 1;
    GearHint::Instance()->OpenEquWindow(true, piece);
    EXPECT_EQ(GearHint::Instance()->EquWindow->Find("EquQualityIcon")->Get<Image>()->sprite,
              UIGameManager::Instance()->SpriteOfQuality[4]);
    // Neither closing nor opening without a piece forgets the last one: newEqu stays what it was.
    GearHint::Instance()->OpenEquWindow(false, nullptr);
    GearHint::Instance()->OpenEquWindow(true, nullptr);
    EXPECT_EQ(GearHint::Instance()->newEqu, piece);
    Open(P::SweepResults_Window);
    // During a sweep the button must not lead away from the results, so the hint stays open until
    // Later is pressed.
    SweepResultsManager::IsSweepIng = true;
    Press("ToGear");
    EXPECT_TRUE(IsOn("EquWindow")) << "the sweep still counts";
    // Part 3 is box 2, as the boxes are counted from 0.
    EXPECT_EQ(EquipmentPanelManager::SelectedInEquipBox, 2);
    Press("Later");
    EXPECT_FALSE(IsOn("EquWindow"));
    SweepResultsManager::IsSweepIng = false;
    EquipmentDataManager::Instance()->EquipmentList.push_back(piece);
    GearHint::Instance()->OpenEquWindow(true, piece);
    Press("ToGear");
    EXPECT_TRUE(IsShown(P::EquipmentPanel));
    EXPECT_EQ(EquipmentPanelManager::Instance()->beUpgreadeEquip, piece) << "one press away from being worn";
    panels->OpenPanel(P::MainPanel, true, true);
    // With the piece gone from the list the button still opens the panel, but the piece isn't
    // taken up there.
    EquipmentDataManager::Instance()->EquipmentList.Remove(piece);
    GearHint::Instance()->OpenEquWindow(true, piece);
    Press("ToGear");
    EXPECT_TRUE(IsShown(P::EquipmentPanel));
    EXPECT_NE(EquipmentPanelManager::Instance()->beUpgreadeEquip, piece) << "it was sold meanwhile";

    // From a won stage the way leads through the loading panel.
    panels->OpenPanel(P::MainPanel, true, true);
    ToBattle();
    GearHint::Instance()->OpenEquWindow(true, piece);
    Press("ToGear");
    // The hub is another scene than the battle, so the panel can be shown only after that has been
    // loaded.
    AwaitScene();
    EXPECT_EQ(World::SceneName(), "0-0");
    EXPECT_TRUE(IsShown(P::EquipmentPanel));
}

TEST_F(Windows, BetterGearOfAWinWaitsUntilTheTownIsQuiet) {
    Ref<EquipmentDataManager> store = EquipmentDataManager::Instance();
    auto piece = store->CreateEquipment(6035, 1, false, 0);
    // The piece is put into the list by the test itself, so that the hint is about gear the player
    // owns.
    store->EquipmentList.push_back(piece);
    UIGameManager::Instance()->ChangeToPlayList(0, RoleDataManager::Instance()->FindRoleInRolelist(5001),
                                                true);
    Open(P::EquipmentPanel);
    GearHint::Instance()->OpenEquWindow(true, piece);
    // From here on the hint holds back until the main panel is in front, however long another
    // panel stays open.
    GearHint::Instance()->WaitForTown();
    Wait(3);
    EXPECT_FALSE(IsOn("EquWindow"));
    for (int visit = 0; visit < 2; visit++) {
        Open(P::MainPanel);
        // The main panel has to be in front for a while first: after 0.5 s there is nothing yet,
        // after 1.5 s the hint is there.
        Wait(0.5f);
        EXPECT_FALSE(IsOn("EquWindow"));
        Wait(1);
        EXPECT_TRUE(IsOn("EquWindow")) << "visit " << visit;
        // On the first visit the panel is left as soon as the hint appears, so the hint goes and
        // is kept for the next visit. On the second it stays.
        if (visit == 0) Open(P::EquipmentPanel);
        Wait(0.1f);
        EXPECT_EQ(IsOn("EquWindow"), visit == 1) << "it was hardly seen, and comes again";
    }
    // Later settles the matter for good: coming back to the town once more doesn't bring the hint
    // again.
    Press("EquWindow/BtnLater");
    Open(P::EquipmentPanel);
    Open(P::MainPanel);
    Wait(2);
    EXPECT_FALSE(IsOn("EquWindow"));
}

TEST_F(Windows, WaitingEndsByItself) {
    Open(P::HerosPanel);
    Open(P::Waitting_Window);
    EXPECT_FALSE(UIGameManager::Instance()->isCanReturn);
    const Time::Hold still = Time::Stop();
    // The default limit is 15 s of real time: with the game standing still, the window is there at
    // 14.8 s and gone at 15.2 s.
    Wait(14.8f);
    EXPECT_TRUE(IsShown(P::Waitting_Window));
    Wait(0.4f);
    EXPECT_FALSE(IsShown(P::Waitting_Window));
    EXPECT_EQ(Toast(), "Data acquisition failed!");
    EXPECT_TRUE(IsShown(P::MainPanel)) << "one panel back";
    EXPECT_TRUE(UIGameManager::Instance()->isCanReturn);

    int calls = 0;
    // Has to come before the window is opened. The action and the time hold for one showing:
    // afterwards the action is empty and endTime is 15 again, so the next waiting doesn't inherit
    // them.
    WaittingWindow::OnShow([&] { calls++; }, 2);
    Open(P::Waitting_Window);
    Wait(2.1f);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(IsShown(P::Waitting_Window));
    EXPECT_EQ(WaittingWindow::endTime, 15);
    EXPECT_FALSE(WaittingWindow::action);
}

TEST_F(Windows, ChancesHaveAPageEach) {
    // Page 99 doesn't exist, so none is switched on. Going from 6 to 0 also shows that the page
    // seen before is switched off.
    for (int page : {6, 0, 99}) {
        RateShowWindow::OnShow(page);
        Open(P::RateShow_Window);
        for (size_t i = 0; i < RateShowWindow::Instance()->Rates.size(); i++)
            EXPECT_EQ(RateShowWindow::Instance()->Rates[i]->IsOn(), static_cast<int>(i) == page);
        Press("RateShow_Window/Close");
    }
}

TEST_F(Windows, Settings) {
    int raised = 0;
    SettingWindowManager::controlgamesound.Add([&] { raised++; });
    // Set before the window opens, as it marks the stored quality: 2 is High, and Low is stored as
    // 0.
    Preferences::SetInt("GameQualityInt", 2);
    Open(P::Setting_Window);
    // The settings stop the game's time. Leaving them for the cloud save has to start it again,
    // which is checked below.
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_EQ(raised, 1);
    EXPECT_FALSE(IsOn("BtnExitLevel") || IsOn("BtnChangeControl"));
    EXPECT_TRUE(IsOn("BtnSetQuality") && IsOn("gameArchive"));
    // The button is named after the state it shows, not after what it does: pressing ON switches
    // the sound off.
    Press("BtnSoundON");
    EXPECT_FALSE(AudioManager::SoundControl);
    EXPECT_EQ(raised, 2);
    Press("BtnSoundOFF");
    EXPECT_TRUE(AudioManager::SoundControl);
    Press("BtnMusicON");
    EXPECT_FALSE(AudioManager::MusicControl);
    EXPECT_TRUE(IsOn("High/Mark"));
    Wait(0.5f);
    Shot("settings");
    Press("BtnSetQuality/Low");
    EXPECT_TRUE(IsOn("Low/Mark"));
    EXPECT_FALSE(IsOn("High/Mark"));
    EXPECT_EQ(GameManager::Instance->Quilty, GameQuilty::Low);
    EXPECT_EQ(Preferences::GetInt("GameQualityInt"), 0);
    EXPECT_TRUE(UIGameManager::Instance()->isLowDevice);
    // With the entry deleted, any writing would be noticed: choosing the quality already in use
    // stores nothing.
    Preferences::Delete("GameQualityInt");
    Press("BtnSetQuality/Low");
    EXPECT_FALSE(Preferences::Has("GameQualityInt")) << "it was low already";
    Press("Cloud save");
    EXPECT_FALSE(IsShown(P::Setting_Window));
    EXPECT_TRUE(IsShown(P::GameArchive_Window));
    EXPECT_EQ(Time::Scale(), 1);
    panels->HidePanel(P::GameArchive_Window);

    ToBattle();
    // The same window offers other things in a battle: leaving the level and the way of steering
    // take the place of quality, cloud save and title.
    Open(P::Setting_Window);
    EXPECT_TRUE(IsOn("BtnExitLevel") && IsOn("BtnChangeControl"));
    EXPECT_FALSE(IsOn("BtnSetQuality") || IsOn("gameArchive") || IsOn("ToTitle"));
    Wait(0.5f);
    Shot("settings-in-battle");
    Press("BtnClickON");
    EXPECT_TRUE(PlayerManager::isClickMove);
    EXPECT_EQ(Preferences::GetInt("ClickMove"), 1) << "later battles keep the choice";
    Press("BtnJoystickON");
    EXPECT_FALSE(PlayerManager::isClickMove);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Windows, BackdropsFollowThePanels) {
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    auto shown = [&] {
        // One digit for each backdrop in the order main, toll, team, home. A backdrop that has
        // been destroyed counts as off.
        std::string all;
        for (auto& backdrop : {scene->Main3D, scene->Toll3D, scene->Team3D, scene->Home3D})
            all += backdrop && backdrop->IsOn() ? '1' : '0';
        return all;
    };
    EXPECT_EQ(shown(), "1000");
    // Home is switched on by hand to show that opening toll or team leaves it alone, while main,
    // toll and team replace each other.
    scene->Home3D->SetOn(true);
    scene->OpenToll3D();
    EXPECT_EQ(shown(), "0101");
    scene->OpenTeam3D();
    EXPECT_EQ(shown(), "0011");
    // CloseAll has to cope with a backdrop that is already gone.
    scene->Home3D->DestroyNow();
    scene->CloseAll();
    EXPECT_EQ(shown(), "0000");
    ToBattle();
    // The manager belongs to the hub's scene and goes with it.
    EXPECT_FALSE(Scene3DManager::Instance());
}

TEST_F(Windows, OneEntryIsSelected) {
    Ref<Object> list = Object::Make("List", panels->PopUpParent.Get());
    list->Add<UnitParent>();
    std::vector<Ref<ChildUnit>> units;
    int clicks = 0;
    for (int i = 0; i < 2; i++) {
        Ref<Object> entry = Object::MakeOff("Entry", list.Get()), mark = Object::MakeOff("Mark", entry.Get());
        entry->Add<Button>();
        units.push_back(entry->Add<ChildUnit>());
        units[static_cast<size_t>(i)]->selectedBg = mark->Add<Image>();
        entry->SetOn(true);
        // The entry must be on by now, since hiding takes listeners away. The test's own handler
        // comes after it and only counts the clicks.
        units.back()->SetListener();
        units.back()->SelfBtn()->onClick.Add([&] { clicks++; });
    }
    auto marked = [&](size_t i) { return units[i]->selectedBg->Owner().IsOnSelf(); };
    // This selects the unit; it doesn't switch its object, which is reached through Owner(). The
    // mark follows a frame later.
    units[0]->SetOn(true);
    EXPECT_FALSE(marked(0));
    Frames();
    EXPECT_TRUE(marked(0));
    units[1]->SelfBtn()->Click();
    Frames(2);
    EXPECT_FALSE(marked(0));
    EXPECT_TRUE(marked(1));
    // A click on the entry already selected keeps it selected instead of releasing it.
    units[1]->SelfBtn()->Click();
    Frames();
    EXPECT_TRUE(marked(1));
    EXPECT_EQ(clicks, 2);
    // Hiding removes the test's own handler as well, so the click below neither counts nor selects
    // until listeners are set again.
    units[0]->Owner().SetOn(false);
    units[0]->Owner().SetOn(true);
    units[0]->SelfBtn()->Click();
    EXPECT_EQ(clicks, 2) << "hiding takes the listeners away";
    EXPECT_FALSE(marked(0));
}

TEST_F(Windows, VeryWideScreensAreFitted) {
    struct Case {
        int width, height;
        bool wide;
    };
    // A screen counts as very wide from twice its height: 2160 by 1080 is exactly 2 and is fitted,
    // 2159 by 1080 falls just short. An upright screen isn't fitted either.
    for (Case c : {Case{1920, 1080, false}, {2159, 1080, false}, {2160, 1080, true}, {720, 1280, false}}) {
        // The size must stand before the screen is switched on, because the controls fit
        // themselves at that moment.
        Graphics::Open(Display::None, c.width, c.height, "test");
        Ref<Object> screen = Object::MakeOff("Screen"), moved = Object::Make("Moved", screen.Get()),
                    scaled = Object::Make("Scaled", screen.Get());
        screen->Add<Canvas>();
        screen->Add<CanvasControl>();
        Ref<ResolutionControl> control = moved->Add<ResolutionControl>();
        control->newPos = {30, 40, 0};
        control->newScale = {2, 2, 1};
        scaled->SetLocalPosition({7, 8, 0});
        // No newPos is given here, so the object keeps its place at 7, 8 even when it is scaled.
        scaled->Add<ResolutionControl>()->newScale = {2, 2, 1};
        screen->SetOn(true);
        if (c.wide) {
            EXPECT_NEAR(screen->Get<Canvas>()->Size().y, 720, 0.01f) << c.width;
        }
        EXPECT_EQ(moved->LocalPosition(), (c.wide ? Vec3{30, 40, 0} : Vec3{0, 0, 0}));
        EXPECT_EQ(moved->LocalScale().x, c.wide ? 2 : 1);
        EXPECT_EQ(scaled->LocalPosition(), (Vec3{7, 8, 0}));
        EXPECT_EQ(scaled->LocalScale().x, c.wide ? 2 : 1);
        screen->DestroyNow();
    }
}

TEST_F(Windows, CoversAndSwitchesOfScenes) {
    Ref<Object> cover = Object::MakeOff("Cover"), light = Object::MakeOff("Light"),
                opener = Object::MakeOff("Opener");
    cover->Add<Loading>();
    opener->Add<Open3DScene>()->sthToTrueOrNot = {light};
    // The second turn shows that both components work each time they are switched on, not just the
    // first time.
    for (int i = 0; i < 2; i++) {
        cover->SetOn(true);
        // Set by hand so that the change to Pause, made when the cover goes after about 4 s, can
        // be seen.
        GameManager::Instance->gamestate = GameState::GameRun;
        Wait(3.9f);
        EXPECT_TRUE(cover->IsOn());
        Wait(0.2f);
        EXPECT_FALSE(cover->IsOn());
        EXPECT_EQ(GameManager::Instance->gamestate, GameState::Pause);
        light->SetOn(false);
        // Opening acts at the moment of switching on, so the opener has to be off first; in the
        // second turn it is still on from the one before.
        opener->SetOn(false);
        opener->SetOn(true);
        EXPECT_TRUE(light->IsOn());
    }
}
