/*
 * Turns presses on the town's buttons into panels. ListWays registers one operation for each line
 * of kWays, and Take carries it out: the checks first, then the preparation, then the panel. Ways
 * that need more have an operation of their own; EnterPVPModle makes its checks and then runs
 * GotoPVP from the table. OpenHomeScene loads another scene behind a cover instead.
 */
#include "hub/ui/town/TownWays.h"

#include "events/festival/ui/FestivalActivity_CenterManager.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "heroes/ShownHero.h"
#include "hub/TownOffers.h"
#include "hub/TutorialStepAnaly.h"
#include "items/shop/ShopTab.h"
#include "recharge/ui/GiftCenterWindow.h"
#include "save/OpenFeatures.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"

namespace {

using P = PanelName;

// One button's way as plain data. The defaults describe the simplest case, a dimmed panel without
// conditions, so a line names only what differs. A way that sets `opens` should set `closed` too,
// as that text is what the player reads while the way is shut.
struct Way {
    const char* button;  ///< the operation that layouts press
    P panel;
    void (*choose)() = nullptr;  ///< the tab, or whatever else the panel shows first
    bool dims = true;
    std::optional<NewFunction> opens{};  ///< waits for the story
    const char* closed = "";             ///< what is said before, with the "{stage}" that opens it
    bool online = false;
};

// Makes a plain function out of a tab known at compile time, because `choose` is a function
// pointer and can't carry the tab as a captured value.
template <auto Tab>
void Gifts() {
    GiftCenterWindow::OnShow(Tab);
}

// Several buttons may share a panel and differ only in the tab, as the gift center's do. The
// button names are the keys under which the operations are registered, so they must match the
// layouts.
const Way kWays[] = {
    {"GotoPlot", P::TollgatePanel},
    {"GotoPVP", P::PvpSelectPanel},
    {"BtnGoHeroMapPanel", P::HerosMapPanel, [] { ShownHero::allOnMap = true; }},
    {"BtnGoShopPanel", P::WShopPanel, [] { ShopTab::OnShow(ShopTab::SummonTab); }},
    {"ClickChioceHeadImg", P::PlayerHeadPanel_Window},
    {.button = "ShowChatwindow",
     .panel = P::Chat_Window,
     .opens = NewFunction::Chat,
     .closed = "Can be opened after pass {stage}",
     .online = true},
    {.button = "BtnOfShowRankList",
     .panel = P::RankManagerPanel_Window,
     .opens = NewFunction::Ranks,
     .closed = "Pass {stage} to open the leaderboard!"},
    {"BtnOfOpenDailyTask", P::DailyTask_Window},
    // The two banners
    {"BtnOfOpenZiRelMain", P::QuorlenMissionSelect},
    {"BtnOfOpenInfinityChallenge", P::UniverseChaseOrdersPanel},
    // Events and offers
    {"BtnOfShowActivity", P::DailyActivity_Window},
    {"BtnToFestivalActivityCenter", P::FestivalCenter_Window,
     [] { FestivalActivity_CenterManager::OnShow(FESTIVAL_ENUM::GoldenEggs); }},
    {"BtnOfOpenWelfareCenter", P::WelfareCenter_Window},
    {"BtnOfDayWelfare", P::WelfareCenter_Window, [] { WelfareCenterWindow::OnShow(WELFARE_ENUM::Daily); }},
    {"BtnOfOpenGiftCenter", P::GiftCenter_Window},
    {"BtnOfDayCharging", P::GiftCenter_Window, Gifts<GIFT_ENUM::ChargeGift>},
    {"BtnToChargingGift", P::GiftCenter_Window, Gifts<GIFT_ENUM::ChargeGift>},
    {"BtnOf136Charging", P::GiftCenter_Window, Gifts<GIFT_ENUM::SmallPacks>},
    {"BtnToChargingDouble", P::GiftCenter_Window, Gifts<GIFT_ENUM::TwoForOne>},
    {"BtnOfFirstCharge", P::YorrenGift_Window, nullptr, false},
    {"BtnOpenIsembarGift", P::IsembarGift_Window, nullptr, false},
    {"BtnOfToMembersGift", P::MembersGift_Window},
    {"BtnOfToIOSLengendGift", P::IOSLegendMemberGift_Window},
    {"BtnOfTo4399", P::Sign4399_Window},
};

// Stops at the first condition that fails and tells only that one: for the chat, a missing
// connection is reported before a missing stage.
void Take(const Way& way, PanelBase& town) {
    if (way.online && !LTolvane::IsOnline()) return Tell("There is currently no internet connection!");
    if (way.opens && !IsOpen(*way.opens)) return Tell(Replace(way.closed, "{stage}", StageOf(*way.opens)));
    // Must come before ShowPanel, since it sets what the panel shows first.
    if (way.choose) way.choose();
    town.ShowPanel(way.panel, way.dims);
}

/// Each line of kWays becomes an operation.
template <size_t... Line>
void ListWays(FieldList& list, std::index_sequence<Line...>) {
    (list.Add(kWays[Line].button,
              [](void* ways, const Value&) {
                  // Line is a template argument, so the lambda needs no capture to know its way.
                  // TownWays and a PanelBase have to sit on the same object.
                  Take(kWays[Line], *static_cast<TownWays*>(ways)->Owner().Get<PanelBase>());
              }),
     ...);
}

}  // namespace

FIELDS(TownWays, Component) {
    ListWays(list, std::make_index_sequence<std::size(kWays)>());
    OPERATION(EnterPVPModle);
    OPERATION(OpneHerosHeroTourism);
    OPERATION(BtnOfHomeEnter);
    OPERATION(BtnOfToOppo);
    OPERATION(BtnForJiangsheng);
    OPERATION(ThisReturn);
}

// Refuses with the first reason that applies: no connection or server time, no user id, then an
// unfilled team. Only when nothing objects does it go on to the panel.
void TownWays::EnterPVPModle() {
    // During a tutorial all of these checks are left out, so the lesson can go on without a
    // network or a full team.
    if (!TutorialStepAnaly::TutorialPlaying) {
        if (!LTolvane::IsOnline() || !TimeDataManager::isServerTime)
            return Tell(
                "The battle function needs to connect to the network, please open the network and try "
                "again!");
        if (LTolvane::Instance()->UID().empty())
            return Inform(
                "The current state can not enter the arena, \n Please restart the game in the connected "
                "network state and try again!\n[Error code:10008]");
        // A negative id marks a place without a hero; a single one is enough to refuse.
        if (std::ranges::any_of(UIGameManager::Instance()->ToPlayRoleID, [](int id) { return id < 0; }))
            return Inform("Less than three characters can't enter the battle");
    }
    // This name must stay the same as in the line of kWays.
    Run("GotoPVP");
}

void TownWays::OpneHerosHeroTourism() { Owner().Get<PanelBase>()->ShowPanel(TownOffers::JourneyPanel()); }

static Routine OpenHome() {
    // The cover goes up before loading starts and stays until the panel opens, so the change of
    // scenes isn't seen.
    UIGameManager::Instance()->SetCover_MainMask(true);
    auto load = World::LoadScene("jiayuan");
    co_await Until([&] { return load->done; });
    UIManagerBase::Instances->OpenOrMainPanel(P::HomeDisplayPanel);  // both take the cover away
}

void TownWays::OpenHomeScene() {
    Ref<UIGameManager> game = UIGameManager::Instance();
    // The routine runs on the game manager, because the town may be hidden while the scene loads.
    // A loading panel that is already on makes a second press do nothing.
    if (!game->LoadingPanel->IsOn()) game->StartRoutine(OpenHome());
}

void TownWays::BtnOfToOppo() {
    LTolvane::Instance()->jumpOPPOGameCenter([](bool) {});
}

void TownWays::BtnForJiangsheng(int mapID) {
    UIGameManager::Instance()->EnterSpecialLevel(mapID, std::nullopt, GameType::Normal);
}

void TownWays::ThisReturn() {
    // Captures nothing and fetches the manager only when the player confirms, so nothing is held
    // while the question is open.
    auto leave = [] {
        Ref<UIGameManager> hub = UIGameManager::Instance();
        hub->StartRoutine(hub->ToCover({}));
    };
    Ask("Leave the town for the title screen?", {"confirm", leave});
}
