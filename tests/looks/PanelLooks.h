// Every panel of one folder of content/panels, as a new player or one who owns everything sees it.
//
// A panel that needs nothing is opened from the town by the panel manager, and each of its tabs is pictured
// too. One that needs a hero, a card or a battle has a way to it, in the function of its feature:
//
//     Way("TiesUpgrade_Window", [&] { TiesUpgrade_Window::OnShow(Leader(), 0, {}); });
//     WayThrough("BackpackPanel-selling", {"SelectSellButton"}, "SellButton");
//
// The panel is opened after the way, unless the way has done so. What follows a "-" names a further state;
// the run fails when that shows nothing else than another picture of the panel. Each way starts in the town;
// what it gives to the player stays for the ways after it.
#pragma once
#include "heroes/rows/HeroData.h"
#include "items/ItemsManager.h"
#include "looks/LookRun.h"

struct PanelSet {
    std::string feature;  ///< a folder of content/panels; "shell" for those at its top
    bool rich;
};

class PanelLooks : public LookRun, public testing::WithParamInterface<PanelSet> {
public:
    /// Every feature, for a player who owns everything.
    static std::vector<PanelSet> RichSets();

protected:
    using P = PanelName;

    void LookAtAll();
    Ref<Object> tab;  ///< that led to the page which is looked at; none on a panel's first page

private:
    // ---- growth_ways.cpp
    void HeroWays(), HeroPanelWays(), EquipmentWays(), GearWays(), CardWays(), SkinWays(), ItemWays();
    // ---- road_ways.cpp
    void ShellWays(), HubWays(), NetWays(), StageWays();
    // ---- mode_ways.cpp
    void ModeWays(), EventWays();
    // ---- hometown_ways.cpp
    void HometownWays();
    // ---- company_ways.cpp
    void PvpWays(), UnionWays(), ChatWays(), RechargeWays();

    void Way(std::string picture, std::function<void()> steps);
    /// After `first` the picture's panel is opened, and the controls are tapped. Then `seen` must be shown.
    void WayThrough(
        std::string picture, List<std::string> controls, std::string seen,
        std::function<void()> first = [] {});
    /// For a panel that has no name in PanelName, which the steps show by themselves. They return its object.
    void WayToNameless(std::string picture, std::function<Ref<Object>()> steps);

    // ---- steps
    static bool IsRich() { return GetParam().rich; }
    void Open(PanelName name);
    void Tap(std::initializer_list<std::string> controls);
    /// A finger comes down on it and stays.
    static void KeepTouching(const std::string& control);
    static void ExpectShown(const std::string& object);
    static Shared<HeroData> Leader();
    /// The hero, with at least that level and those stars.
    static Shared<HeroData> Own(int hero, int level = 1, int quality = 1);
    /// The first three heroes of the table make the team, unless there is one of three.
    static void OwnATeam(int level, int quality);
    /// At least that many, and the story at least that far.
    static void Hold(AnyItem item, int count);
    static void Reach(int stage, int playerLevel = 1);
    /// On the device, in the game and at the service.
    void PassADay();
    /// A story stage or that of a mode, with the player's own team; its enemies stand still.
    void Battle(int stage, GameType type = GameType::Normal);

    void Begin();
    void BackToTown();
    void ClosePopUps();
    void Follow(const std::string& picture, const std::function<void()>& steps);
    std::string EarlierPicture(const std::string& picture);
    void LookAtTabs(const std::string& picture, PanelName panel);

    std::vector<std::pair<std::string, std::function<void()>>> ways_;
    Ref<Object> nameless_;
    Time::Hold still_;                              ///< for a picture of what goes by itself
    std::map<std::string, std::string> pictureOf_;  ///< by the panel and what it showed
};
