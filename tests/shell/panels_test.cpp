// The panel manager and what all panels share, in the running hub.
#include "data/DataManager.h"
#include "engine/content/Assets.h"
#include "engine/platform/Device.h"
#include "engine/render/Renderers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/ui/ImprovePowerManager.h"
#include "hub/TutorialStepAnaly.h"
#include "net/ServerSaveManager.h"
#include "recharge/rows/ChargingData.h"
#include "save/PlayerDataManager.h"
#include "sdk/log/LLog.h"
#include "shell/AudioManager.h"
#include "shell/PanelNeeds.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/CueNotOFuntionManager.h"
#include "shell/ui/ResetPanelLayer.h"
#include "shell/ui/ScreenFit.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

using P = PanelName;
using Names = std::vector<PanelName>;

class Panels : public GameRun {
protected:
    void SetUp() override {
        // The base must be set up before the hub can be entered, and the manager is taken once the
        // hub is there.
        GameRun::SetUp();
        ToHub();
        panels = UIManagerBase::Instances;
    }
    void Open(P name, bool mask = true) {
        panels->OpenPanel(name, true, mask);
        Frames();
    }
    // This and the next look-up need a panel that has already been made. Find gives nothing for
    // one that has not.
    int Order(P name) { return panels->Find(name)->Get<Canvas>()->order; }
    Ref<PanelBase> Panel(P name) { return panels->Find(name)->Get<PanelBase>(); }
    Ref<UIManagerBase> panels;
};

// Samples from along the list. A name put in before one of them would shift its number, unless the
// numbers are written out.
TEST_F(Panels, NamesKeepTheirNumbers) {
    for (auto [name, number] : {std::pair{P::MultiPvpHeroPanel, 103},
                                {P::BigMonsterGift_Window, 180},
                                {P::VipThree_Window, 186},
                                {P::SixtyYuanGift_Window, 188},
                                {P::YorrenGift_Window, 217},
                                {P::CardInfoPanel_Window, 228},
                                {P::GameArchive_Window, 245},
                                {P::UnionPanel, 268},
                                {P::FiveStar_Window, 292}})
        EXPECT_EQ(static_cast<int>(name), number) << EnumText(name);
}

TEST_F(Panels, ANameOfItsOwnHeaderIsAsGoodAsTheOlderOnes) {
    // Asking twice for the same text must give one value, or two headers naming the same panel
    // would mean different ones.
    const P name = NewPanel("Duel_Window"), again = NewPanel("Duel_Window");
    EXPECT_EQ(name, again);
    EXPECT_EQ(EnumText(name), "Duel_Window");
    EXPECT_TRUE(UIManagerBase::isEnumKey("Duel_Window") && UIManagerBase::JudgeWindow(name));
}

TEST_F(Panels, ANameWithoutAScreenIsRefused) {
    int refused = 0;
    for (auto& [name, value] : EnumNames::Of(typeid(PanelName)).List()) {
        // Leaves out the zero value and the names that have a screen. What remains must be refused
        // without a trace: no pop-up, no mask, and the main panel still in place.
        if (value == 0 || Assets::HasTemplate(name)) continue;
        EXPECT_FALSE(panels->OpenPanel(static_cast<P>(value), true, true)) << name;
        Frames();
        EXPECT_EQ(Toast(), "This page is not available.") << name;
        refused++;
    }
    // Changes whenever a name without a screen is added or one of these gets its screen.
    EXPECT_EQ(refused, 11);
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(panels->GetPopOpenPanel(), P::Null);
    EXPECT_FALSE(panels->PopUpParent->Find("mask")->IsOn());
}

// ---- Pop-ups

TEST_F(Panels, PopUpsLieAboveEachOther) {
    // One mask serves all pop-ups and moves to just below the topmost one that wants it.
    Ref<Object> mask = panels->PopUpParent->Find("mask");
    auto order = [&] { return mask->Get<Canvas>()->order; };
    Open(P::ReName_Window);
    // Pop-ups are stacked in steps of 100, with the mask on the step and the window one above: 100
    // and 101, then 200 and 201.
    EXPECT_EQ(order(), 100);
    Open(P::RateShow_Window);
    EXPECT_EQ(order(), 200);
    EXPECT_EQ(Order(P::ReName_Window), 101);
    EXPECT_EQ(Order(P::RateShow_Window), 201);
    EXPECT_TRUE(IsShown(P::MainPanel));
    // Press gives an empty text when it worked and otherwise tells why not.
    EXPECT_NE(ScreenDriver::Press("ReName_Window/Close"), "") << "it lies under the mask";
    EXPECT_EQ(panels->JudgeHavePopUpWindow(), "RateShow_Window");
    Press("RateShow_Window/Close");
    EXPECT_EQ(order(), 100);
    EXPECT_TRUE(mask->IsOn());
    EXPECT_NE(ScreenDriver::Press("MainPanel/Rename"), "");
    EXPECT_EQ(panels->GetPopOpenPanel(), P::ReName_Window);
    Open(P::ReName_Window);  // once more: it rises with the mask
    // The mask takes the next step, 200, while the window is still open at 101, and the window
    // follows to 201. Closing it once still clears everything.
    EXPECT_EQ(Order(P::ReName_Window), 201);
    Press("ReName_Window/Close");
    EXPECT_EQ(order(), 0);
    EXPECT_FALSE(mask->IsOn());
    EXPECT_EQ(panels->GetPopOpenPanel(), P::Null);

    // An offer without the mask takes it from the pop-up below.
    Open(P::ReName_Window);
    Open(P::VipTwo_Window, false);
    EXPECT_FALSE(mask->IsOn());
    panels->HidePanel(P::VipTwo_Window);
    EXPECT_FALSE(mask->IsOn());
    // The mask's place goes back to the pop-up below, but it is not switched on again.
    EXPECT_EQ(order(), 100);
}

TEST_F(Panels, TheSignOfMorePowerDimsNothing) {
    // The sign may lie above a pop-up, but the mask then stays beneath that pop-up instead of
    // coming between the two.
    Ref<Object> mask = panels->PopUpParent->Find("mask");
    ImprovePowerManager::OnShow({});
    Open(P::ImprovePower_Window);
    EXPECT_FALSE(mask->IsOn());
    Open(P::ReName_Window);
    Open(P::ImprovePower_Window);
    EXPECT_TRUE(mask->IsOn());
    EXPECT_LT(mask->Get<Canvas>()->order, Order(P::ReName_Window)) << "what lies below the sign can be read";
    EXPECT_GT(Order(P::ImprovePower_Window), Order(P::ReName_Window));
    panels->HidePanel(P::ReName_Window);
    EXPECT_FALSE(mask->IsOn()) << "the sign alone keeps no mask";
    EXPECT_TRUE(IsShown(P::ImprovePower_Window));
    panels->HidePanel(P::ImprovePower_Window);
    Open(P::ReName_Window);
    // With everything closed the steps start from 100 again, so the sign has left nothing behind
    // in the count.
    EXPECT_EQ(mask->Get<Canvas>()->order, 100);
}

TEST_F(Panels, PartsOfAPopUpRiseWithIt) {
    // Made switched off, so that setting the layer and taking it on can be seen apart.
    Ref<Object> window = Object::MakeOff("Window", panels->PopUpParent.Get());
    auto part = [&](const char* name) {
        Ref<Object> object = Object::Make(name, window.Get());
        // A part's number is added to that of its window: 301 + 5 = 306.
        object->Add<ResetPanelChilrenLayer>()->ThisLayer = 5;
        return object;
    };
    Ref<Object> canvas = part("canvas"), sparks = part("sparks"), plain = part("plain");
    // A canvas that does not override the order would ignore its number, so this has to be
    // switched on by the layering.
    canvas->Add<Canvas>()->overrideOrder = false;
    Ref<Renderer> renderer = sparks->Add<SpriteRenderer>();
    Ref<Object> hosted = Object::Make("hosted", window.Get());
    hosted->Add<ResetPanelChilrenLayerForSpeacial>()->ThisLayer = 9;
    Ref<ResetPanelLayer> layer = window->Add<ResetPanelLayer>();
    layer->Layer = 301;
    layer->SetLayer();
    EXPECT_FALSE(plain->Get<Canvas>()) << "it waits for the showing";
    window->SetOn(true);
    EXPECT_EQ(window->Get<Canvas>()->order, 301);
    EXPECT_EQ(canvas->Get<Canvas>()->order, 306);
    EXPECT_TRUE(canvas->Get<Canvas>()->overrideOrder);
    EXPECT_EQ(renderer->sortingOrder, 306);
    // A part with a renderer is ordered through that renderer and gets no canvas. One with neither
    // is given a canvas, and the special kind is left without.
    EXPECT_FALSE(sparks->Get<Canvas>());
    EXPECT_EQ(plain->Get<Canvas>()->order, 306);
    EXPECT_FALSE(hosted->Get<Canvas>());
}

// ---- The online gate

TEST_F(Panels, OnlinePanelsNeedNetworkAndTime) {
    // The network is asked about first, so a failure here does not use up one of the tries for the
    // server time.
    Device::SetNetwork(false);
    Open(P::WShopPanel);
    EXPECT_EQ(Toast(), "Need to open the network!");
    EXPECT_EQ(UIManagerBase::getSeverTimeCounts, 0);
    EXPECT_TRUE(IsShown(P::MainPanel));
    // The refusal comes before the panel is made, not just before it is shown.
    EXPECT_FALSE(panels->Find(P::WShopPanel));
    Open(P::HerosPanel);
    EXPECT_TRUE(IsShown(P::HerosPanel)) << "this one is no online panel";
    Open(P::MainPanel);

    Device::SetNetwork(true);
    TimeDataManager::isServerTime = false;
    // No answer ever comes, so the time stays unknown through all four tries.
    local->React("getPacksListT", {.copies = 0});
    int before = Calls("getPacksListT");
    for (int i = 0; i < 4; i++) {
        Open(P::WShopPanel);
        // The counter runs 1, 2, 3 and stays at 3, so the fourth try reports the failure. The four
        // tries together send one request.
        EXPECT_EQ(Toast(), i < 3 ? "Getting server time, please wait!" : "Failed to get server time");
        EXPECT_EQ(Calls("getPacksListT"), before + 1);
        EXPECT_EQ(UIManagerBase::getSeverTimeCounts, std::min(i + 1, 3));
    }
    EXPECT_FALSE(panels->Find(P::WShopPanel));
    // During the tutorial the gate is open even without the server time.
    TutorialStepAnaly::TutorialPlaying = true;
    EXPECT_TRUE(UIManagerBase::CanOpenPanel(P::WShopPanel));
    TutorialStepAnaly::TutorialPlaying = false;
    TimeDataManager::isServerTime = true;
    EXPECT_TRUE(UIManagerBase::CanOpenPanel(P::WShopPanel));

    constexpr int kNewer = 1000000;  // these say it beside their own names
    int online = 0;
    Device::SetNetwork(false);
    // With the network off, a refusal marks an online panel. Names numbered from a million on are
    // left out of the count.
    for (auto& [name, value] : EnumNames::Of(typeid(PanelName)).List())
        online += value < kNewer && !UIManagerBase::CanOpenPanel(static_cast<P>(value));
    EXPECT_EQ(online, 24);
}

TEST_F(Panels, ABarredAccountStaysOffline) {
    TimeDataManager::isServerTime = false;
    // The answer carries a good date, but the mark on the account outweighs it: the time is not
    // taken over.
    local->React("getPacksListT",
                 {.text = R"({"status":1,"param":{"is_black":1,"datetimes":"2024-05-06 12:00:00"}})"});
    for (int i = 0; i < 4; i++) {
        Open(P::WShopPanel);
        Wait(0.5f);
        EXPECT_FALSE(IsShown(P::WShopPanel));
        EXPECT_FALSE(TimeDataManager::isServerTime);
    }
    EXPECT_TRUE(ServerSaveManager::isBlack);
    EXPECT_NE(Question().find("[error code: 38592]!"), std::string::npos) << Question();
    // Even a time that is known must not open the gate for a barred account. Confirming the
    // message asks the game to quit.
    TimeDataManager::isServerTime = true;  // from wherever
    EXPECT_FALSE(UIManagerBase::CanOpenPanel(P::WShopPanel));
    Press("confirm");
    Frames(2);
    EXPECT_TRUE(World::QuitAsked());
}

// ---- Ways

TEST_F(Panels, TheWayBack) {
    Press("MainPanel/Heroes");
    EXPECT_TRUE(IsShown(P::HerosMapPanel));
    EXPECT_FALSE(IsShown(P::MainPanel));
    EXPECT_EQ(panels->GetCurrentOpenPanel(), P::HerosMapPanel);
    Panel(P::HerosMapPanel)->ShowPanel(P::TeamPanel);
    // The history lists what was opened, oldest first, and starts with the cover. The next step
    // back goes to the entry before the last.
    EXPECT_EQ(panels->UIPanel, (Names{P::Cover, P::MainPanel, P::HerosMapPanel, P::TeamPanel}));
    Open(P::ReName_Window);
    EXPECT_EQ(panels->UIPanel.back(), P::ReName_Window);
    // Escape takes the same way back as the button. The pop-up was the last entry, so it goes
    // alone and the panel beneath stays.
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(IsShown(P::ReName_Window));
    EXPECT_TRUE(IsShown(P::TeamPanel));
    EXPECT_EQ(panels->UIPanel.back(), P::TeamPanel);

    // A step back passes the online gate too. When it is refused, the present panel and its place
    // in the history must stay, so that the same press works later.
    Device::SetNetwork(false);
    Press("TeamPanel/Back");
    EXPECT_EQ(Toast(), "Need to open the network!");
    EXPECT_TRUE(IsShown(P::TeamPanel));
    Device::SetNetwork(true);
    Press("TeamPanel/Back");
    EXPECT_TRUE(IsShown(P::HerosMapPanel));
    EXPECT_EQ(panels->UIPanel, (Names{P::Cover, P::MainPanel, P::HerosMapPanel}));
    Press("HerosMapPanel/Back");
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(UIManagerBase::action.size(), 1u);

    // A panel taken out of the history is passed over.
    Panel(P::MainPanel)->ShowPanel(P::HerosMapPanel);
    Panel(P::HerosMapPanel)->ShowPanel(P::TeamPanel);
    // Takes out the middle entry, so the way back from the team leads straight to the main panel.
    panels->DeletePanel(P::HerosMapPanel);
    panels->MyReturn();
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Panels, TheWayBackClosesAPopUpBeforeThePanelThatCameBeneathIt) {
    Open(P::TeamPanel);
    Open(P::Setting_Window);
    Open(P::HerosMapPanel);
    // The history ends with the map, but the pop-up opened before it still lies on top, so it is
    // the first to go. The second step then leads from the map to the team.
    panels->MyReturn();
    EXPECT_FALSE(IsShown(P::Setting_Window));
    EXPECT_TRUE(IsShown(P::HerosMapPanel));
    panels->MyReturn();
    EXPECT_TRUE(IsShown(P::TeamPanel));
}

TEST_F(Panels, TheWayBackNeverLeavesAnEmptyScreen) {
    Open(P::BackpackPanel);
    Open(P::TeamPanel);
    // The bag is the entry to return to and needs the server time. With that gone the way back has
    // to end at the main panel.
    TimeDataManager::isServerTime = false;
    panels->MyReturn();
    EXPECT_TRUE(IsShown(P::MainPanel)) << "the bag refuses to open";

    // The team becomes the sole entry, so there is nothing before it to return to.
    panels->UIPanel.clear();
    Open(P::TeamPanel);
    panels->MyReturn();
    EXPECT_TRUE(IsShown(P::MainPanel)) << "it was the only panel";
}

TEST_F(Panels, TheGameMayEndOverReceivedGoods) {
    // Leaves the window of received goods open while the game quits and the world is cleared, in
    // this order. Nothing may be reported as wrong.
    UIGameManager::SetGetWindowUI(1, 10, 0);
    World::ReportQuit();
    World::Clear();
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Panels, ARefusedTargetLeavesThePanel) {
    TimeDataManager::isServerTime = false;
    Press("MainPanel/Bag");
    // The old panel may go only once the new one has agreed to open, and a refused one leaves no
    // entry in the history.
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(panels->UIPanel, (Names{P::Cover, P::MainPanel}));
}

TEST_F(Panels, PanelsOutsideTheHistory) {
    panels->OpenPanel(P::HerosPanel, false, true);
    Ref<PanelBase> heroes = Panel(P::HerosPanel);
    EXPECT_FALSE(IsShown(P::MainPanel)) << "a normal panel that is only made still takes the place";
    // The first flag keeps the panel out of the history, the second hides the bar of goods and
    // settings while it is shown. Hiding the panel must bring the bar back.
    heroes->NotNeedReturn = heroes->NotNeedConsumeLable = true;
    Names history = panels->UIPanel;
    Open(P::HerosPanel);
    EXPECT_EQ(panels->UIPanel, history);
    EXPECT_TRUE(UIManagerBase::action.empty());
    EXPECT_FALSE(UIGameManager::Instance()->ConsumeAndSetting->IsOn());
    panels->HidePanel(P::HerosPanel);
    EXPECT_TRUE(UIGameManager::Instance()->ConsumeAndSetting->IsOn());
    panels->UIPanel = {P::Cover, P::MainPanel, P::BackpackPanel, P::MainPanel};
    panels->CleanUIPanel();
    // The bag is taken out, but the two main panels that now stand side by side are not merged.
    EXPECT_EQ(panels->UIPanel, (Names{P::Cover, P::MainPanel, P::MainPanel}));
    panels->DestroyPanel(P::HerosPanel);
    // The object is gone after the frame, and the reference held here then turns empty by itself.
    Frames();
    EXPECT_FALSE(heroes);
    EXPECT_EQ(panels->GetCurrentOpenPanel(), P::MainPanel) << "when there is none";
    Open(P::HerosPanel);
    EXPECT_TRUE(IsShown(P::HerosPanel)) << "made anew";
}

TEST_F(Panels, OfManyClosedPagesTheTownKeepsTheLatest) {
    Names closed;
    for (auto& [text, value] : EnumNames::Of(typeid(PanelName)).List()) {
        const P name = static_cast<P>(value);
        // Windows that refuse to open are skipped, so `closed` holds just those that were made,
        // oldest first.
        if (!UIManagerBase::JudgeWindow(name) || !panels->OpenPanel(name, true, true)) continue;
        panels->HidePanel(name);
        closed.push_back(name);
        if (closed.size() == 30) break;
    }
    ASSERT_EQ(closed.size(), 30u);
    Open(P::BackpackPanel);
    EXPECT_TRUE(panels->Find(closed.front())) << "nothing goes while one is on the way";
    // Back in the main panel the oldest closed pages are destroyed. The latest one and the bag
    // just left are kept.
    Open(P::MainPanel);
    EXPECT_FALSE(panels->Find(closed.front()));
    EXPECT_TRUE(panels->Find(closed.back()));
    EXPECT_TRUE(panels->Find(P::BackpackPanel));
    Open(closed.front());
    EXPECT_TRUE(IsShown(closed.front())) << "made anew";
}

TEST_F(Panels, ClosedFeaturesTellWhatTheyWaitFor) {
    Ref<PanelBase> main = Panel(P::MainPanel);
    // A reference into the player's data, so setting it below changes the progress that the gates
    // read.
    int& progress = PlayerDataManager::Instance()->Player.Scene;
    struct Gate {
        P name;
        int progress, notice;
    };
    for (Gate gate : {Gate{P::ScienceTechnologyPanel, 8, 4},
                      {P::WPlasmaTowerPanel, 15, 0},
                      {P::WPolicePanel, 19, 2},
                      {P::BossSelectPanel, 19, 2},
                      {P::WPrisonPanel, 6, 3},
                      {P::AirportPanel, 24, 1},
                      {P::PvpSelectPanel, 10, 5}}) {
        // Each gate is tried one step below its threshold and right on it: the technology panel is
        // closed at 7 and open at 8.
        progress = gate.progress - 1;
        // The call names PanelBase, so an override in the main panel's own class would be passed
        // by and the shared rule is tested.
        EXPECT_EQ(main->PanelBase::CheckCondition(gate.name), P::CueNotOpen_Window);
        EXPECT_EQ(CueNotOFuntionManager::ShowID, gate.notice);
        progress = gate.progress;
        // The player battle has further conditions besides progress, so it is left out here and
        // tried below.
        bool open = gate.name == P::PvpSelectPanel || main->PanelBase::CheckCondition(gate.name) == gate.name;
        EXPECT_TRUE(open) << EnumText(gate.name);
    }
    auto& team = UIGameManager::Instance()->ToPlayRoleID;
    // -1 is an empty place and leaves two characters. The 0 further down counts as a third.
    team = {5001, 5002, -1};
    EXPECT_EQ(main->PanelBase::CheckCondition(P::PvpSelectPanel), P::Null);
    EXPECT_EQ(Question(), "Less than three characters can't enter the battle");
    team = {5001, 5002, 0};
    EXPECT_EQ(main->PanelBase::CheckCondition(P::PvpSelectPanel), P::PvpSelectPanel);
    Device::SetNetwork(false);
    EXPECT_EQ(main->PanelBase::CheckCondition(P::PvpSelectPanel), P::Null);
    EXPECT_EQ(Toast(), "No internet connection, please try again!");
    // Progress is far below 10 and the network is still off, yet the tutorial passes both.
    progress = 1;
    TutorialStepAnaly::TutorialPlaying = true;
    EXPECT_EQ(main->PanelBase::CheckCondition(P::PvpSelectPanel), P::PvpSelectPanel);
}

TEST_F(Panels, JumpsAreReported) {
    auto last = [&]() -> std::string {
        // Searches from the newest line back and gives what follows the marker, or an empty text
        // if no jump was logged.
        for (auto it = log.rbegin(); it != log.rend(); ++it)
            if (size_t at = it->find("发送界面跳转日志 ： "); at != std::string::npos)
                return it->substr(at + std::string("发送界面跳转日志 ： ").size());
        return "";
    };
    // Needed for the jumps to reach the log that `last` reads.
    LLog::SetPrintLogTypes(PrintLogLevel::ALL);
    Ref<SendPageJumpManager> jump = SendPageJumpManager::Instance();
    EXPECT_EQ(SendPageJumpManager::fromPanelName, P::MainPanel);
    jump->SendPageJump(P::MainPanel);
    EXPECT_EQ(last(), "") << "no jump at all";
    Open(P::ReName_Window);
    EXPECT_EQ(last(), "主界面__玩家命名界面__Mark");
    // A pop-up is reported as a target but does not become the place one comes from, so the next
    // jump still starts at the main panel.
    EXPECT_EQ(SendPageJumpManager::fromPanelName, P::MainPanel);
    Open(P::UnionPanel);
    // This panel has no title for the log, so the name of its value is written.
    EXPECT_EQ(last(), "主界面__UnionPanel__Mark");
    jump->SendPageJump("PVP战斗场景");
    EXPECT_EQ(last(), "UnionPanel__PVP战斗场景__Mark");
    // A button line starts with the page it is given, not with the panel last jumped from.
    jump->SendButtonLog("节日许愿", "许愿按钮");
    EXPECT_EQ(last(), "节日许愿__许愿按钮__Mark");
}

TEST_F(Panels, EachHasItsMusic) {
    auto playing = [&](P name) {
        panels->PlayBGM(name);
        Ref<AudioManager> audio = AudioManager::Instance();
        // There are two players. While the second is enabled it holds the current piece, otherwise
        // the first does.
        Ref<AudioSource> source = audio->secondAudio->IsEnabled() ? audio->secondAudio : audio->BGMusicPalyer;
        return source->clip ? source->clip->name : "";
    };
    EXPECT_EQ(playing(P::Cover), "主界面开场");
    // Neither the pop-up nor the fight has a piece of its own here, so the one from the cover
    // plays on.
    EXPECT_EQ(playing(P::ReName_Window), "主界面开场");
    EXPECT_EQ(playing(P::FightPanel), "主界面开场");
    EXPECT_EQ(playing(P::TollgatePanel), "战斗准备场景");
    EXPECT_EQ(playing(P::MultiPvp), "PVP准备界面BGM");
    EXPECT_EQ(playing(P::ZiRelMainPanel), "兹芮界面BGM");
    EXPECT_EQ(playing(P::HomeDisplayPanel), "背包卡牌UIBgm");
    EXPECT_EQ(playing(P::DravikMainPanel), "卓瑞斐场景");
}

// ---- Tools of panels

TEST_F(Panels, GridsGrowAndShrinkByWholeRows) {
    Ref<Object> grid = Object::Make("Grid", panels->NormalParent.Get()), cell = Object::MakeOff("Cell");
    Ref<ScreenBox> box = grid->Add<ScreenBox>();
    cell->Add<ScreenBox>();
    Ref<GridLayout> layout = grid->Add<GridLayout>();
    layout->cellSize = {100, 120};
    layout->spacing = {10, 10};
    std::vector<std::string> made;
    auto note = [&](Ref<Object> object) { made.push_back(object->Name()); };
    PanelBase::CreatBackpackCell(cell, grid, 0, 5, 4, note, "Cell");
    // Five cells at four to a row are filled up to two whole rows, so eight are made, Cell0 to
    // Cell7.
    EXPECT_EQ(made.size(), 8u);
    EXPECT_EQ(made.back(), "Cell7");
    // A cell and its gap, times the number: 4 * (100 + 10) wide and 2 * (120 + 10) high.
    EXPECT_EQ(box->Size(), (Vec2{440, 260}));
    PanelBase::CreatBackpackCell(cell, grid, 8, 4, 4, {}, "Cell");
    List<int> list(12);
    // Five cells need two rows, but at least three are asked for, so all 12 stay. With a minimum
    // of one, the third row goes and the list is cut along with it.
    PanelBase::CheckCellnum(grid, 5, 4, 3, &list);
    EXPECT_EQ(grid->ChildCount(), 12);
    PanelBase::CheckCellnum(grid, 5, 4, 1, &list);
    EXPECT_EQ(grid->ChildCount(), 8);
    EXPECT_EQ(list.size(), 8u);
    made.clear();
    PanelBase::CreatBackpackCell(cell, Object::Make("Other"), 3, 5, 4, note, "x");
    // Counting starts at 3 and ends at 3 + 5 = 8, which is already two whole rows, so nothing is
    // added.
    EXPECT_EQ(made, (std::vector<std::string>{"x3", "x4", "x5", "x6", "x7"}));

    Ref<Object> column = Object::Make("Column", panels->NormalParent.Get());
    column->Add<ScreenBox>()->SetSize({300, 10});
    column->Add<ListLayout>()->spacing = 70;
    PanelBase::CreatBackpackCell(cell, column, 0, 3, 1, {}, "Row");
    // A column keeps its width and takes its height from the cells, 100 each, and the gap of 70.
    EXPECT_EQ(column->Get<ScreenBox>()->Size(), (Vec2{300, 3 * (100 + 70)}));
}

TEST_F(Panels, StarsModelsAndMarks) {
    Ref<Object> row = Object::Make("Stars");
    for (int i = 0; i < 5; i++) Object::Make("Star", row.Get());
    auto shown = [&] {
        int count = 0;
        for (int i = 0; i < 5; i++) count += row->Child(i)->IsOn();
        return count;
    };
    PanelBase::SetShowStar(row, 3);
    EXPECT_EQ(shown(), 3);
    // More stars than the row has places changes nothing, so the three from before stay lit.
    PanelBase::SetShowStar(row, 6);
    EXPECT_EQ(shown(), 3);
    PanelBase::SetShowStar(row, 0);
    EXPECT_EQ(shown(), 0);

    Ref<Object> place = Object::Make("Place"), knight = Object::MakeOff("Knight"),
                mage = Object::MakeOff("Mage");
    mage->SetLocalScale({2, 2, 2});
    PanelBase::SetModel(place, knight);
    Ref<Object> first = place->Child(0);
    first->SetOn(false);
    PanelBase::SetModel(place, knight);
    // The same model again reuses the object that is there and switches it on, instead of making a
    // second.
    EXPECT_EQ(place->Child(0), first);
    EXPECT_TRUE(first->IsOn());
    PanelBase::SetModel(place, {});
    // An empty model leaves the present one in place.
    EXPECT_TRUE(first);
    PanelBase::SetModelNotImmediate(place, mage);
    // The old model stays until the frame ends, so for a moment there are two. Code that takes
    // Child(0) right after this call may still get the old one.
    EXPECT_EQ(place->ChildCount(), 2);
    Frames();
    ASSERT_EQ(place->ChildCount(), 1);
    EXPECT_EQ(place->Child(0)->Name(), "Mage");
    EXPECT_EQ(place->Child(0)->LocalScale(), (Vec3{2, 2, 2}));

    auto plain = Assets::GetSprite("row"), bright = Assets::GetSprite("window");
    Ref<Image> a = Object::Make("a")->Add<Image>(), b = Object::Make("b")->Add<Image>(), current;
    // Marks the given image as the current one and gives the former one its plain picture back. On
    // this first call there is no former one.
    PanelBase::SetSprite(plain, bright, a, current);
    PanelBase::SetSprite(plain, bright, b, current);
    EXPECT_EQ(a->sprite, plain);
    EXPECT_EQ(b->sprite, bright);
    EXPECT_EQ(current, b);
}

TEST_F(Panels, GiftOffersAreDrawn) {
    auto row = std::make_shared<ChargingData>();
    row->Point = 2;
    row->Num = {0, 1, 1};
    row->Probability = {50, 30, 20};
    row->ChargingID = {182, 183, 5};
    // The key joins the two numbers that JudgeOpenGift is asked with, so 900 and 1 find no row.
    DataManager::Instance()->Chargings()["900_2"] = row;
    TutorialStepAnaly::TutorialPlaying = true;
    EXPECT_FALSE(PanelBase::JudgeOpenGift(900, 2));
    TutorialStepAnaly::TutorialPlaying = false;
    EXPECT_FALSE(PanelBase::JudgeOpenGift(900, 1));
    // The first gift is used up, so its 50 drops out and the bands are 0 to 29 and 30 to 49. The
    // 50 lies beyond them, 30 takes the third gift and 29 the second.
    Draws({50, 30, 29});
    EXPECT_FALSE(PanelBase::JudgeOpenGift(900, 2)) << "beyond all bands";
    EXPECT_FALSE(PanelBase::JudgeOpenGift(900, 2)) << "no gift panel";
    // The third gift is counted as taken although it has no panel to open.
    EXPECT_EQ(row->Num, (std::vector<int>{0, 1, 0}));
    EXPECT_TRUE(PanelBase::JudgeOpenGift(900, 2));
    EXPECT_TRUE(IsShown(P::KestorsTeamGift_Window));
    EXPECT_FALSE(PanelBase::JudgeOpenGift(900, 2)) << "used up";
}

TEST_F(Panels, DelaysEndWithThePanel) {
    int calls = 0;
    Ref<PanelBase> main = Panel(P::MainPanel);
    main->DelayAction(0.5f, [&] { calls++; });
    // The delay runs on game time: a second of waiting with the time held brings it no nearer.
    Time::Hold still = Time::Stop();
    Wait(1);
    EXPECT_EQ(calls, 0);
    still = nullptr;
    Wait(0.6f);
    EXPECT_EQ(calls, 1);
    main->DelayAction(0.5f, [&] { calls++; });
    // Hiding the panel drops what was still waiting, so a late call can't reach a closed panel.
    panels->HidePanel(P::MainPanel);
    Wait(1);
    EXPECT_EQ(calls, 1);
}
