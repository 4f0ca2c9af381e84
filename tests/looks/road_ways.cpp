// The ways to the panels of the title, the town and the story.
#include "battle/stage/ui/InterceptOver.h"
#include "engine/content/Assets.h"
#include "engine/render/Camera.h"
#include "engine/ui/ScreenDriver.h"
#include "hub/ui/ReNamePanelManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "looks/PanelLooks.h"
#include "modes/ChaseOrders.h"
#include "modes/PSTDataManager.h"
#include "modes/ui/ZIrelGiftManager.h"
#include "recharge/ui/MorgrathGift_Window.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/ui/ConfirmBox.h"
#include "sdk/ui/VideoPage.h"
#include "shell/GameManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "shell/ui/WaittingWindow.h"
#include "stages/ui/SuccessManager.h"
#include "stages/ui/WSweepManager.h"

// Leads the game to screens of the title, the town, the archive and the stages, and leaves each in
// the state that its picture is named for. Way serves panels with a name, WayThrough taps its way
// to a named control, and WayToNameless takes screens that its steps build and hand back. The
// stage ways share a few steps: entry and askToSweep lead to the sweep panels, while win and lose
// end a battle without fighting it. The ways work on the same game one after another, so several
// count on what earlier ones left behind, and their order matters.
void PanelLooks::ShellWays() {
    Way("Waitting_Window", [] { WaittingWindow::OnShow([] {}, 60); });
    WayToNameless("Question", [] {
        // The screen is returned because no panel name leads to it.
        Ref<Object> screen = ConfirmBox::MakeTopScreen("Asking");
        ConfirmBox::Show(*screen, "Do you want to leave the game?", "Stay", "Leave", {});
        return screen;
    });
    WayToNameless("Video", [] {
        Ref<Object> screen = ConfirmBox::MakeTopScreen("Playing");
        VideoPage::Show(*screen, {"ViewPeaks", "Storm Peaks", "Up here, even the wind stands guard."}, {});
        return screen;
    });
    Way("ReName_Window-again", [] { MPlayerPrefs::SetInt(ReNamePanelManager::SAVE_CHANGE_NAME, 1); });
    // Asks for one diamond more than the player has, 51 when 50 are held, so that the use can't be
    // paid for, however rich the player is.
    Way("MainPanel-question",
        [] { ItemsManager::UseItem(AllItems::Diamond, ItemsManager::GetItems(AllItems::Diamond) + 1); });
    Way("Cover", [] {});  // last: there is no way back from it
    WayThrough("Cover-help", {"Cover/Fold", "Menu/Help"}, "HelpBox");
    WayThrough("Cover-about", {"OK", "Menu/About"}, "AboutBox");
    // Which of these a player meets depends on the channel.
    for (auto [box, last] : {std::pair{"CDKeyWindow", "AboutBox"},
                             {"LinkLineGift", "CDKeyWindow"},
                             {"gameRemind", "LinkLineGift"}})
        WayThrough(std::string("Cover-") + box, {}, "Cover", [box = box, last = last] {
            // One box is on at a time. Each turn puts away the box that the turn before has shown,
            // and the first puts away the AboutBox left by the way above, so the pairs form a
            // chain that has to be kept when a box is added.
            ScreenDriver::Find(last)->SetOn(false);
            ScreenDriver::Find(box)->SetOn(true);
        });
}

void PanelLooks::HubWays() {
    Way("MorgrathGift_Window", [] { MorgrathGift_Window::OnShow([] {}); });
    Way("ZirelGift_Window", [] { ZIrelGiftManager::OnShow([] {}); });
    WayThrough("MainPanel-packs", {"Packs"}, "PackTray");
    Way("OpenNewFunctions_Window", [] { PlayerDataManager::Instance()->Player.Scene = 24; });
}

void PanelLooks::NetWays() {
    Way("GameArchive_Window-upload", [&] {
        // The level is raised before the window opens, so that the window is built with it.
        VipTowerSys::ForceVipLevel(1);
        Open(P::GameArchive_Window);
        Tap({"ToUpload"});
    });
    WayThrough("GameArchive_Window-no-archive", {"ToDownload"}, "downloadUI");
    WayThrough("GameArchive_Window-uploaded", {"ToUpload", "uploadWindow/Yes"}, "GameArchive_Window");
    WayThrough("GameArchive_Window-download", {"ToDownload"}, "downloadUI");
}

void PanelLooks::StageWays() {
    constexpr int kStage = 2, kUnplayedStage = 7, kTowerStage = 202, kChapters = 6;
    const auto entry = [this] {
        // Reaching stage 3 leaves stage 2 behind the player, so it is a stage that has been played
        // and can be swept.
        Reach(kStage + 1);
        UIGameManager::CurrentLevel = kStage;
        WSweepManager::OnShow(WSweepManager::kStory);
        Open(P::WSweepPanel);
    };
    const auto askToSweep = [=, this] {
        // Three stars, tickets, progress and the VIP level all have to be there before entry opens
        // the panel. The rich player keeps the VIP level he has.
        PlayerDataManager::Instance()->setLevelStar(NumberText(kStage), 3, TOLLGATE_MODE::Normal);
        Hold(AllItems::SweepTicket, 30);
        Reach(40);
        if (!IsRich()) VipTowerSys::ForceVipLevel(3);
        VipTowerSys::SetVipBouns();
        Draws({99});  // no free sweep is offered
        entry();
        // The fixed draw is for the opening of the panel only. It is taken away before the tap, so
        // that the sweep draws its rewards without it.
        Random::SetSource(nullptr);
        Tap({"BtnSweep"});
    };
    const auto win = [this](int stage, FROMTYPE kind) {
        // The battle must begin first: the kind of stage and the outcome are then set upon the
        // running game, and the panel is opened last because it goes by them.
        Battle(stage);
        SuccessManager::levelType = kind;
        GameManager::Instance->gamestate = GameState::Win;
        UIGameManager::OpenSuccessPanel();
    };
    const auto lose = [this](int stage, FROMTYPE kind) {
        Battle(stage);
        SuccessManager::levelType = kind;
        GameManager::Instance->gamestate = GameState::Fail;
        UIGameManager::OpenFailPanel();
    };
    static const std::tuple<std::string, int, FROMTYPE> kOtherEnds[]{
        {"prison", 102, FROMTYPE::Prison},
        {"tower", kTowerStage, FROMTYPE::SparkTower},
        {"fusion", 502, FROMTYPE::Zirel}};
    Way("WSweepPanel", entry);
    Way("WarningSweep_Window", askToSweep);
    Way("SweepResults_Window", [=, this] {
        askToSweep();
        Tap({"BtnOne"});
        ASSERT_TRUE(PlayUntil([&] { return IsShown(P::SweepResults_Window); }));
    });
    const auto onTheMap = [this] {
        Open(P::TollgatePanel);
        Wait(2);  // it takes no press while a chapter slides in
    };
    WayThrough("TollgatePanel-elite", {"BtnElite"}, "EliteMask", onTheMap);
    // Each way presses Previous once and goes on from the chapter that the last one reached. From
    // chapter 6 the first press leads to 5, and the loop ends with 2, which makes four pictures.
    for (int chapter = kChapters - 1; IsRich() && chapter > 1; chapter--)  // the map opens where it was left
        WayThrough("TollgatePanel-" + NumberText(chapter), {"Previous"}, "NormalMask", [=] {
            // The way before this loop has left the map on the elite stages, so the mode is set
            // back before the map opens.
            UIGameManager::tollgateMode = TOLLGATE_MODE::Normal;
            onTheMap();
        });
    for (auto [name, kind] : {std::pair{"Halvero", WSweepManager::kHalvero},
                              {"Sabreth", WSweepManager::kSabreth},
                              {"Quenmar", WSweepManager::kQuenmar}})
        WayThrough(std::string("WSweepPanel-") + name, {}, std::string(name) + "Section",
                   [kind = kind] { WSweepManager::OnShow(kind); });
    Way("Setting_Window-battle", [&] {
        UIGameManager::tollgateMode = TOLLGATE_MODE::Normal;
        Battle(kStage);
    });
    Way("FightPanel", [&] { Battle(kStage); });
    Way("SelectModel_Window", [&] { Battle(kStage); });
    Way("SuccessPanel-experience", [=] { win(kStage, FROMTYPE::Story); });
    Way("SuccessPanel", [=, this] {
        win(kStage, FROMTYPE::Story);
        // The panel counts up its results for a while. The way above pictures it at the start,
        // this one after 8 seconds.
        Wait(8);
    });
    Way("SweepResults_Window-ten", [=, this] {
        // The energy is given before the panel opens, as ten sweeps cost more than one.
        Hold(AllItems::Energy, 100);
        askToSweep();
        Tap({"BtnTen"});
        ASSERT_TRUE(PlayUntil([&] { return IsShown(P::SweepResults_Window); }));
        Wait(8);
    });
    Way("SuccessPanel-no-fragments", [=, this] {  // the sweeps have used up the day's
        win(kStage, FROMTYPE::Story);
        Wait(8);
    });
    if (!IsRich())
        Way("SuccessPanel-first-clear", [=, this] {
            // Stage 7 hasn't been won by this player, so the panel shows a first clear. The rich
            // player is left out.
            win(kUnplayedStage, FROMTYPE::Story);
            Wait(8);
        });
    Way("NormalFailPanel", [=] { lose(kStage, FROMTYPE::Story); });
    for (const auto& [name, stage, kind] : kOtherEnds) {
        Way("SuccessPanel-" + name, [=, this] {
            win(stage, kind);
            Wait(8);
        });
        Way("NormalFailPanel-" + name, [=] { lose(stage, kind); });
    }
    Way("SuccessPanel-tower-heroes", [=, this] {
        Ref<PSTDataManager> towers = PSTDataManager::Instance();
        // The leader is both in the chosen team and on the stage's list of special roles, so that
        // the panel has a match to show. Both are set before win opens it. The list counts from
        // the first tower stage, hence the subtraction.
        towers->RoleChosen[0] = Leader();
        towers->TowerList[kTowerStage - PSTDataManager::kFirstStage].SpecialRoles = {Leader()->BaseID()};
        win(kTowerStage, FROMTYPE::SparkTower);
        Wait(8);
    });
    Way("SuccessPanel-chase", [=, this] {
        win(ChaseOrders::kFirstStage, FROMTYPE::ChaseOrder);
        Wait(8);
    });
    Way("NormalFailPanel-chase", [=] { lose(ChaseOrders::kFirstStage, FROMTYPE::ChaseOrder); });
    WayToNameless("InterceptOver", [] {
        Ref<Object> panel = Assets::ShowAlone("InterceptOver");
        panel->GetBelow<InterceptOver>(true)->OnShow(3, 100, 1, {});
        panel->SetOn(false);  // it reads them when it is shown
        panel->SetOn(true);
        return panel;
    });
    WayToNameless("FailPanel", [] {
        Ref<Object> panel = Assets::Template("FailPanel")->Copy(UIManagerBase::Instances->NormalParent.Get());
        // The copy is made by hand from the template and takes the name of the usual panel, so
        // that whatever looks for that name finds this one.
        panel->SetName("NormalFailPanel");  // whose place it would take
        panel->SetOn(true);
        return panel;
    });
}
