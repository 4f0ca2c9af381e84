// The ways to the panels of the hometown. The rich player's is fully grown.
#include "engine/render/Camera.h"
#include "engine/ui/ScreenDriver.h"
#include "hometown/HomeSaveData.h"
#include "hometown/HometownDataManager.h"
#include "hometown/ui/HomeCells.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "hub/ui/MainPanelManager.h"
#include "looks/PanelLooks.h"
#include "shell/TimeDataManager.h"

namespace {

using Building = HomeBuildingType;

// The other players see this hometown in the ways made with built. For the rich player goHome
// loads kGrown over it before the scene opens, so a change here doesn't alter the rich player's
// pictures.
const HomeSaveData kBuilt{.hasData = true, .totalFuel = 5000, .buildLevel = {7, 5, 5, 3, 3, 1}};
/// The starport waits for its transformation.
const HomeSaveData kGrown{.hasData = true,
                          .totalFuel = 250'000,
                          .buildLevel = {HomeBuildingData::kTopLevel, 22, 21, 17, 16, 10},
                          .buildBreak = {3, 3, 3, 2, 2, 0}};

// Swaps the hometown under the running game. The manager in memory has to go before the save is
// replaced, and only then is Instance() asked for again, so that a manager is there once the new
// text is in place.
void Load(const HomeSaveData& hometown) {
    HometownDataManager::Instance()->Owner().DestroyNow();
    HometownDataManager::SaveGame(hometown.ToString());
    HometownDataManager::Instance();
}

}  // namespace

void PanelLooks::HometownWays() {
    const auto goHome = [this] {
        Reach(24, 20);
        OwnATeam(20, 2);
        if (IsRich()) Load(kGrown);
        MainPanelManager::Instance()->OpenHomeScene();
        AwaitScene();
    };
    // Makes steps instead of taking them: goHome runs when the returned lambda is called. The
    // lambda copies building and controls, because these parameters are gone once visit has
    // returned.
    const auto visit = [=, this](Building building, List<std::string> controls) {
        return [=, this] {
            goHome();
            Ref<HomeDisplayManager> scene = HomeDisplayManager::Instance;
            const Vec3 point = scene->mainCam->WorldToScreen(scene->buildings[PlaceOf(building)]->Position());
            // A drag that ends where it began, held for 0.05 seconds, is a press on the building.
            // The building stands in the 3D scene, so its place on the screen has to be worked out
            // through the main camera first.
            ScreenDriver::Drag(Vec2{point.x, point.y}, Vec2{point.x, point.y}, 0.05f);
            Wait(0.7f);
            for (auto& control : controls) Tap({control});
        };
    };
    const auto built = [=](Building building, List<std::string> controls) {
        return [=] {
            Load(kBuilt);
            visit(building, controls)();
        };
    };
    const auto passHours = [this](int hours) {
        // The clock moves while the panel stays open: 8 hours add 28,800 seconds. The wait after
        // it lets the game run on for a little over a second with the new time.
        TimeDataManager::ServerTime = TimeDataManager::ServerTime.AddSeconds(hours * 3600);
        Wait(1.1f);
    };
    // The steps come first and the hours afterwards, so work started by the last tap has had that
    // long to run when the picture is taken.
    const auto later = [=](int hours, std::function<void()> steps) {
        return [=] {
            steps();
            passHours(hours);
        };
    };
    const List<std::string> send{"access", "Task0/startBtn", "Hero0",
                                 "Hero1",  "Hero2",          "HomeSelected_Window/startBtn"};

    Way("HomeDisplayPanel", goHome);
    Way("HomeDisplayPanel-gifts", [=] {
        goHome();
        using enum HomeBuildingType;
        // The icons are set after goHome, since for the rich player that call replaces the
        // manager, and marks made earlier would go with the old one.
        for (Building building : {Tower, Furnace, Cabin, FirstPort, SecondPort, ThirdPort})
            HometownDataManager::Instance()->SetIconState(building, true);
    });
    Way("HomeCameraNearPanel", visit(Building::Tower, {}));
    Way("HomeCameraNearPanel-starport", visit(Building::ThirdPort, {}));
    Way("HomeCameraNearPanel-tip", [=] {
        visit(Building::Tower, {})();
        ScreenDriver::Find("items/rewardParent")->Child(1)->Get<SubBoxUnit>()->OnPress({});
    });
    Way("HomeBuildingPanel", visit(Building::Tower, {"access"}));
    Way("HomeBuildingPanel-supplies", later(8, visit(Building::Tower, {"access"})));
    Way("HomeAdvance_Window", built(Building::Cabin, {"levelup"}));
    if (IsRich()) Way("HomeAdvance_Window-transform", visit(Building::ThirdPort, {"remake"}));
    if (IsRich()) Way("HomeCameraNearPanel-working", visit(Building::SecondPort, {"levelup", "lvlBtn"}));
    Way("HomeBuildingPanel-cabin", built(Building::Cabin, {"access"}));
    Way("HomeBuildingPanel-cabin-working",
        later(1, built(Building::Cabin, {"access", "Box0/startBtn", "Box1/startBtn"})));
    Way("HomeBuildingPanel-furnace", built(Building::Furnace, {"access"}));
    Way("HomeBuildingPanel-furnace-done",
        later(12, built(Building::Furnace, {"access", "Furnace/btnStart"})));
    Way("HomeBuildingPanel-port", built(Building::FirstPort, {"access"}));
    Way("HomeBuildingPanel-port-working", built(Building::FirstPort, send));
    Way("HomeReward_Window", built(Building::Cabin, {"access", "Box0/coverBtn"}));
    Way("HomeSpeedUp_Window", [=, this] {
        built(Building::FirstPort, send)();
        Tap({"Task0/speedBtn"});
    });
    Way("HomeSelected_Window", built(Building::FirstPort, {"access", "Task0/startBtn", "Hero0"}));
    Way("AirportPanel-chosen", [&] {
        Reach(24, 20);
        OwnATeam(20, 2);
        Open(P::AirportPanel);
        Tap({"Hero0", "Hero1"});
    });
    // Go is pressed twice: first to send the three chosen heroes off, then, with 8 hours gone by,
    // to end the mission.
    Way("AirportMissionComplete_Window", [=, this] {
        Reach(24, 20);
        OwnATeam(20, 2);
        Open(P::AirportPanel);
        Tap({"Hero0", "Hero1", "Hero2", "Go"});
        passHours(8);
        Tap({"Go"});
    });
}
