/*
 * Plays the game through its own scenes and panels on top of GameTest. The steps build on each
 * other: ToHub stores a known player, goes through ToTitle and presses START, and ToBattle enters
 * a stage from there. Each wait counts frames up to a limit, so a step that hangs fails with the
 * logged errors instead of blocking. The queries below read the live panels and the recorded calls
 * and change nothing.
 */
#include "support/GameRun.h"

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenDriver.h"
#include "events/AchievementDataManager.h"
#include "heroes/RoleDataManager.h"
#include "hub/TownOffers.h"
#include "pvp/ui/PvpSelectPanelManager.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsMainManager.h"
#include "recharge/ui/AdsSkinManager.h"
#include "recharge/ui/MonthCardGift.h"
#include "save/MPlayerPrefs.h"
#include "shell/GameManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Settings.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/ui/TollgatePanelManager.h"
#include "support/Folders.h"

void GameRun::SetUp() {
    // Comes first, since it makes the data folder and opens the preferences.
    GameTest::SetUp();
    // No event comes unasked; the events' own tests switch these on again.
    Settings::Set("signInPopUp", "0");
    Settings::Set("phone.calendar", "0");
    // The store's channel sells most; a new player's road is played on a carrier's, too.
    Settings::Set("phone.channel", "0001062");
    Settings::Set("phone.playMoney", "-1");
    Files::SetPackageFolder(BuildFolder() + "/package");
    local = LocalPhone::Install();
    // Each question is noted and answered with yes. The closure holds this fixture's address, so
    // it must not be called after the test is gone.
    local->decide = [this](const std::string& question) {
        asked.push_back(question);
        return true;
    };
}
void GameRun::TearDown() {
    local.reset();
    GameTest::TearDown();
}

// Writes straight into the preferences, so it has to run before the first scene loads and the game
// reads them.
void GameRun::Player(int firstCG) {
    Preferences::SetInt("FirstCG", firstCG);
    // For a player who is new or still to choose a hero, the tutorial marks stay unset and the
    // tutorials can run.
    if (firstCG < 2) return;
    for (auto [key, done] : {std::pair{"teach22", 2},
                             {"Teach12", 3},
                             {"Teach11", 2},
                             {"Teach18", 2},
                             {"Teach20", 2},
                             {"TeamTeach", 1}})
        Preferences::SetInt(key, done);
    TownOffers::yetOpenActivity = true;
}

// Uses up each offer through the game's own counters until they report that nothing is left. The
// loops end only because each call moves the counter that their condition reads.
void GameRun::SpendOffers() {
    AdsMainManager::SaveData(1);
    using enum VideoPosEnumAndroid;
    for (auto place : {LightBeam, GoldSupport, DiamondSupport})
        while (UIGameManager::IsAndroid() &&
               VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::None, place) > 0)
            VideoPlayManager::ReduceRemainTimes(VideoPosEnum::None, place);
    while (MonthCardGift::GetShowCount() < MonthCardGift::kOffersADay) MonthCardGift::AddShowCount();
    while (AdsSkinManager::HaveReaminNum()) AdsSkinManager::SaveReaminNum();
    TollgatePanelManager::offersToday = TollgatePanelManager::kOffersADay;
    MPlayerPrefs::SetInt(PvpSelectPanelManager::kNameOffered, 1);
}

void GameRun::ToTitle() {
    World::LoadSceneNow("First");
    for (int i = 0; i < 600; i++) {
        Frames();
        Ref<Object> start = ScreenDriver::Find("BtnStartGame");
        // The button must exist and be free to press; until then the loop plays another frame, for
        // up to 600 frames or ten seconds.
        if (!start || !ScreenDriver::WhyNot(*start).empty()) continue;
        if (offers) return;
        // Registered as well as called, so that the offers are spent again whenever ClearData
        // fires, and not just at the start.
        TimeDataManager::ClearData.Add(SpendOffers);
        return SpendOffers();
    }
    FAIL() << "there is no start button:\n" << Errors();
}

void GameRun::ToHub() {
    // The order matters: the player's progress is stored before the title scene is loaded.
    Player(2);
    ToTitle();
    Press("START");
    for (int i = 0; i < 600 && !IsShown(PanelName::MainPanel); i++) Frames();
    ASSERT_TRUE(IsShown(PanelName::MainPanel)) << Errors();
    // What a test hands the player is not announced as an achievement.
    for (auto& row : AchievementDataManager::Instance()->getAchievementList()) row->isShow = true;
    Frames(2);
}

void GameRun::ToBattle() {
    constexpr int kStageWithoutTalk = 2, kHero = 5001;
    // The hero is made for this battle directly, without going through RoleActivation.
    List<Shared<HeroData>> team{RoleDataManager::Instance()->CreateRole(kHero, 1, 1)};
    UIGameManager::Instance()->EnterChallengeTowerLevel(kStageWithoutTalk, team, GameType::Normal);
    AwaitScene();
    // The loading panel can be gone before the battle runs, so the state gets a wait of its own.
    for (int i = 0; i < 600 && GameManager::Instance->gamestate != GameState::GameRun; i++) Frames();
    ASSERT_TRUE(IsShown(PanelName::FightPanel)) << Errors();
}

// Call it when the loading panel is already up: if the panel is off, the loop ends at once and
// nothing has been awaited. The limit is 1200 frames, or twenty seconds.
void GameRun::AwaitScene() {
    Ref<Object> panel = UIGameManager::Instance()->LoadingPanel;
    for (int i = 0; i < 1200 && panel->IsOn(); i++) Frames();
    EXPECT_FALSE(panel->IsOn()) << "the loading panel stays\n" << Errors();
    Frames(2);
}

bool GameRun::IsShown(PanelName name) const {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // Before the panel manager exists, the answer is simply false, which lets loops poll this from
    // the first frame on.
    Ref<Object> panel = panels ? panels->Find(name) : Ref<Object>();
    return panel && panel->IsOn();
}

std::string GameRun::Toast() const {
    Ref<TipsWindow> tips = TipsWindow::Instance();
    // Searched from the last child back, so the last one with a visible text wins when several
    // toasts are up.
    for (int i = tips->Owner().ChildCount() - 1; i >= 0; i--) {
        Ref<Object> text = tips->Owner().Child(i)->Find("Face/tip");
        if (text && text->IsOn()) return text->Get<Label>()->Text();
    }
    return "";
}
std::string GameRun::Question() const {
    Ref<Object> window = TipsWindow::Instance()->GameWindow;
    return window && window->IsOn() ? window->Find("Content")->Get<Label>()->Text() : "";
}
std::string GameRun::TextAt(const std::string& path) const {
    Ref<Object> object = ScreenDriver::Find(path);
    Ref<Label> label = object ? object->GetBelow<Label>(true) : Ref<Label>();
    // A missing object or label is told in the result, so a failed comparison shows the path at
    // once.
    return label ? label->Text() : "nothing at " + path;
}
int GameRun::Calls(const std::string& operation) const {
    auto& calls = local->Calls();
    return static_cast<int>(
        std::count_if(calls.begin(), calls.end(), [&](auto& call) { return call.operation == operation; }));
}
std::string GameRun::Wrong() const {
    std::string all;
    for (auto& line : errors) {
        // These lines are matched whole or by their beginning. Whatever else was logged as an
        // error is kept, and HeroPanelTest fails a test in its TearDown if anything remains.
        bool sdk = line == "Init ZRVSDK" || line == "Try init Payment" || line.starts_with("width=") ||
                   line.starts_with("height=") || line.starts_with("isHorizontal=") ||
                   line.starts_with("s={") || line.starts_with("ShowAdAndVideo>>>") ||
                   line.starts_with("Ad On") || line.starts_with("EnergysTime:");
        if (!sdk) all += line + "\n";
    }
    return all;
}
