// The ways to the panels of the title, the town, the story and the daily challenges.
#include "battle/stage/ui/InterceptOver.h"
#include "engine/content/Assets.h"
#include "engine/render/Camera.h"
#include "engine/ui/ScreenDriver.h"
#include "events/VipTowerSys.h"
#include "heroes/rows/HeroIds.h"
#include "hub/UIGameManager.h"
#include "hub/ui/MainPanelManager.h"
#include "items/ItemsManager.h"
#include "looks/PanelLooks.h"
#include "modes/ui/DravikFusePanel.h"
#include "modes/ui/ZIrelGiftManager.h"
#include "recharge/ui/MorgrathGift_Window.h"
#include "save/PlayerDataManager.h"
#include "sdk/ui/ConfirmBox.h"
#include "shell/GameManager.h"
#include "shell/TimeDataManager.h"
#include "shell/ui/UIManagerBase.h"
#include "shell/ui/WaittingWindow.h"
#include "stages/ui/FightingPanelManager.h"
#include "stages/ui/SuccessManager.h"
#include "stages/ui/WSweepManager.h"

void PanelLooks::ShellWays() {
    Way("Waitting_Window", [] { WaittingWindow::OnShow([] {}, 60); });
    WayToNameless("Question", [] {
        Ref<Object> screen = ConfirmBox::MakeTopScreen("Asking");
        ConfirmBox::Show(*screen, "Do you want to leave the game?", "Stay", "Leave", {});
        return screen;
    });
    Way("MainPanel-question",
        [] { ItemsManager::UseItem(AllItems::Diamond, ItemsManager::GetItems(AllItems::Diamond) + 1); });
    Way("Cover", [] {});  // last: there is no way back from it
}

void PanelLooks::HubWays() {
    Way("MorgrathGift_Window", [] { MorgrathGift_Window::OnShow([] {}); });
    Way("ZirelGift_Window", [] { ZIrelGiftManager::OnShow([] {}); });
    Way("OpenNewFunctions_Window", [] { PlayerDataManager::Instance()->Player.Scene = 24; });
}

void PanelLooks::NetWays() {
    Way("GameArchive_Window-upload", [&] {
        VipTowerSys::ForceVipLevel(1);
        Open(P::GameArchive_Window);
        Tap({"ToUpload"});
    });
}

void PanelLooks::StageWays() {
    constexpr int kStage = 2;
    const auto entry = [this] {
        Reach(kStage + 1);
        UIGameManager::CurrentLevel = kStage;
        WSweepManager::OnShow(WSweepManager::kStory);
        Open(P::WSweepPanel);
    };
    const auto askToSweep = [=, this] {
        PlayerDataManager::Instance()->setLevelStar(NumberText(kStage), 3, TOLLGATE_MODE::普通);
        Hold(AllItems::扫荡券, 30);
        Reach(40);
        if (!IsRich()) VipTowerSys::ForceVipLevel(3);
        VipTowerSys::SetVipBouns();
        Draws({99});  // no free sweep is offered
        entry();
        Random::SetSource(nullptr);
        Tap({"BtnSweep"});
    };
    const auto win = [this](int stage, FROMTYPE kind) {
        Battle(stage);
        SuccessManager::levelType = kind;
        GameManager::Instance->gamestate = GameState::Win;
        UIGameManager::OpenSuccessPanel();
    };
    Way("WSweepPanel", entry);
    Way("WarningSweep_Window", askToSweep);
    Way("SweepResults_Window", [=, this] {
        askToSweep();
        Tap({"BtnOne"});
        ASSERT_TRUE(PlayUntil([&] { return IsShown(P::SweepResults_Window); }));
    });
    Way("FightPanel", [&] { Battle(kStage); });
    Way("SelectModel_Window", [&] { Battle(kStage); });
    Way("SuccessPanel-experience", [=] { win(kStage, FROMTYPE::普通副本); });
    Way("SuccessPanel", [=, this] {
        win(kStage, FROMTYPE::普通副本);
        Wait(8);
    });
    Way("NormalFailPanel", [&] {
        Battle(kStage);
        GameManager::Instance->gamestate = GameState::Fail;
        UIGameManager::OpenFailPanel();
    });
    WayToNameless("InterceptOver", [] {
        Ref<Object> panel = Assets::ShowAlone("InterceptOver");
        panel->GetBelow<InterceptOver>(true)->OnShow(3, 100, 1, {});
        panel->SetOn(false);  // it reads them when it is shown
        panel->SetOn(true);
        return panel;
    });
    WayToNameless("FailPanel", [] {
        Ref<Object> panel = Assets::Template("FailPanel")->Copy(UIManagerBase::Instances->NormalParent.Get());
        panel->SetName("NormalFailPanel");  // whose place it would take
        panel->SetOn(true);
        return panel;
    });
}

void PanelLooks::ModeWays() {
    constexpr int kGuardStage = 400;
    const auto from = [this](P panel, List<std::string> controls) {
        return [=, this] {
            Reach(30, 15);
            OwnATeam(45, 4);
            Open(panel);
            for (auto& control : controls) Tap({control});
        };
    };
    Way("WChangePanel", from(P::WPlasmaTowerPanel, {"Tower_0"}));
    Way("WSetTeamPanel", from(P::WPolicePanel, {"BtnStart"}));
    Way("WPrisonReadyPanel", from(P::WPrisonPanel, {"Wanted2"}));
    Way("UniverseChaseOrdersHeroPanel", [=] {
        Hold(AllItems::Gold, 3000);
        from(P::UniverseChaseOrdersPanel, {"Order0"})();
    });
    Way("WorldSelectHeroPanel", [] { OwnATeam(45, 4); });
    Way("ZiRelCompoundPanel", [=] {
        Own(HeroIds::kZirel);
        from(P::ZiRelMainPanel, {"Form1"})();
    });
    Way("ZiRelEnterLevelPanel", from(P::ZiRelLevelSelect, {"Level1", "challengeButton"}));
    Way("DravikFusePanel", [] { DravikFusePanel::OnShow(Own(5040)->BaseID()); });
    Way("DravikReadyFightPanel", from(P::DravikLegendFightPanel, {"Story0"}));
    Way("PoliceSuccessPanel", [&] {
        Battle(kGuardStage, GameType::Guard);
        for (int pack = 4001; pack <= 4004; pack++)
            FightingPanelManager::GetItemInGame.emplace_back(pack, 1, 1);
        UIGameManager::OpenFailPanel();
    });
}
