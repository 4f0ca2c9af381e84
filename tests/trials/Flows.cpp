/*
 * Writes down what a player does as lists of steps, in three sets: flows that talk to the service,
 * flows for daily repetition, and visits to the features. Short pieces, such as finding a guild or
 * closing the window of goods, are joined into longer flows. Where a flow first needs what another
 * one does, kOwnSteps marks the place at which its own part begins. Each set is built at its first
 * call and then handed out by reference.
 */
#include "trials/Flows.h"

#include "chat/HeartBeatManager.h"
#include "engine/content/Assets.h"
#include "engine/ui/Controls.h"
#include "heroes/RoleDataManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "net/UnionManager.h"
#include "save/MyGuild.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "union/UnionHall.h"

namespace {

// Joins pieces from left to right. A bare list in braces cannot stand beside a plus sign, so the
// rows have to write Steps{...} there.
Steps operator+(Steps first, const Steps& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// ---- What would take a player a minute or a week

void FetchMail() { World::FindFirst<HeartBeatManager>()->CheckHeart(); }
// Sets the energy instead of adding to it, so a flow that is played again and again neither runs
// out nor piles it up.
void Rest() { ItemsManager::SetItems(AllItems::Energy, 120); }
// The hero panel shows the role that is set here, so this comes before the step that opens it.
void ChooseLeader() { HerosPanelManager::role = UIGameManager::Instance()->ToPlayRole[0]; }

// Goes forward to the Saturday of the current week, counted from Sunday as 0. On a Wednesday 6 - 3
// gives three days, on a Saturday none. The time of day stays the same.
void ToSaturday() {
    const DateTime now = TimeDataManager::NowTime().shown, then = now.AddDays(6 - now.DayOfWeek());
    // The engine's date and the game's own time are both set, as otherwise they would disagree
    // about the day.
    Time::SetDate(then);
    TimeDataManager::SetNowTime(then);
}

// The player must be in a guild when this runs. The steps do not wait for the answer, which is
// ignored.
void Donate(UnionAssetType asset, int amount) {
    UnionManager::UpdateUnionData(MyGuild::MyUnionID(), asset, amount, [](auto&) {});
}
void EarnAPost() { Donate(UnionAssetType::contribution, 1000); }
// Pays for the guild's new level at the end of the "President" flow.
void FillTheTreasury() { Donate(UnionAssetType::money, 20000); }

// ---- Pieces

const Steps kCloseGoods{"wait 1.5", "ReceiveReward_Window/Close"};
// The mail is fetched first, so that there is one to claim without waiting for the next heartbeat.
const Steps kOneMail{FetchMail, "ConsumeAndSetting/mail", "MailShow_Window/Cell0/Claim", "wait 1"};
// Ends at the gate, so that both the sweep and the battle can go on from here.
const Steps kStage{Rest, "MainPanel/Adventure", "wait 2", "TollgatePanel/Gate_3"};
// Stops at the confirmation. The online flow adds the closing of the goods window, the daily one
// does not.
const Steps kGrowthPack{"open SixtyYuanGift_Window", "SixtyYuanGift_Window/Buy", "Question/Yes"};
// Waits for the attack button and not for a fixed time, since loading a battle can take longer or
// shorter.
const Steps kAutoBattle{"until FightPanel/AttackButton", "wait 3", "key T"};

const Steps kThreeHeroes{"?Scole/Hero0", "?Scole/Hero1", "?Scole/Hero2", "?Startbutton"};

// What follows the bar is the text to type: "Dawnwatch" gives "type InputFieldIDName|Dawnwatch".
// The field is also given a number, as "Takeover" does with "2".
Steps Finding(const std::string& guild) {
    return {"MainPanel/Guild",
            "wait 1",
            "?Change",
            "type InputFieldIDName|" + guild,
            "SearchGameUnionPanel/Search",
            "wait 1"};
}
// Joins the first guild found, so the text should match the wanted one best. The flow goes on only
// when the guild's own panel is there.
Steps InGuild(const std::string& guild) {
    return Finding(guild) + Steps{"Row0/Join", "wait 1", "until UnionPanel/Members"};
}
// The mark stands right after the guild panel has opened, so the founding itself counts among the
// own steps of "President".
const Steps kFounding{"MainPanel/Guild",     "wait 1", kOwnSteps,  "Found",
                      "type UnionName|Owls", "Create", "purchase", "wait 1"};
// A flow of its own, and also what "Download" has to do first, so that there is an archive to
// fetch.
const Steps kUpload{"open GameArchive_Window", "ToUpload", "uploadWindow/Yes", "uloadSuccessWindow/Yes"};

/// Opens a panel and presses each tab that its layout has.
Flow Visit(const std::string& panel) {
    Flow visit{panel, {"open " + panel}};
    // Reads the tabs from the layout without opening the panel. The callback adds to a local
    // variable by reference, so it has to run before this function returns.
    Assets::LookAt(panel, [&](const Object& layout) {
        // A control named "TabCard" in "SkinShopPanel" would add the step
        // "?SkinShopPanel/TabCard".
        for (const Ref<Control>& control : layout.GetAllBelow<Control>(true))
            if (const std::string& name = control->Owner().Name(); name.starts_with("Tab"))
                visit.steps.push_back("?" + panel + "/" + name);
    });
    return visit;
}

}  // namespace

// The last value is true for flows that start on the title screen: the code, the upload and the
// download. Where EarnAPost stands matters: in "Takeover" it comes before the mark and is mere
// preparation, in "President" it comes after and belongs to the flow's own steps.
const List<Flow>& OnlineFlows() {
    // clang-format off
    static const List<Flow> flows{
        {"Start", {"wait 15"}},
        {"Code", {"cdkeyObj", "type inputCDKey|WELCOME", "Redeem", "wait 1"}, true},
        {"Upload", kUpload, true},
        {"Download", kUpload + Steps{kOwnSteps, "open GameArchive_Window", "ToDownload", "downloadUI/Yes",
                                     "dloadSuccessWindow/Yes"}, true},
        {"Rename", {"open ReName_Window", "type ReName_Window/input|Wanderer", "OK", "wait 3"}},
        {"Mail", Steps{FetchMail, "ConsumeAndSetting/mail", "MailShow_Window/ClaimAll"} + kCloseGoods},
        {"OneMail", kOneMail},
        {"Purchase", kGrowthPack + kCloseGoods},
        {"Video", {"MainPanel/FreeGold", "GameWindow/Right", "until Video/Close", "wait 10"}},
        {"Ranks", {"rankPanelButton", "RankManagerPanel_Window/Cell2", "RankPlayerInfo_Window/Close",
                   "RankManagerPanel_Window/Power/Button", "wait 1"}},
        {"Duel", Steps{"MainPanel/tournament", "Qualifying/Enter", "BtnFamous", "PVPFamous_Window/Close",
                       "PVPMainPanel/BtnReady", "BtnFight", "until PVPEndPanel/BtnExit"}},
        // The team of an earlier fight is still chosen, and the first presses put it away.
        {"TeamFight", Steps{"MainPanel/tournament", "GloryWar/Enter", "MultiPvp/BtnReady", "wait 4"} +
                      kThreeHeroes + Steps{"?GameWindow/Right"} + kThreeHeroes + Steps{"until PVPEndPanel/BtnExit"}},
        {"Weekend", {ToSaturday, "wait 6", "home", "open MultiPvp", "MultiPvp/Cell0"}},
        {"Chat", {"MainPanel/Chat", "wait 5", "type Chat_Window/Input|Hello", "Chat_Window/Send",
                  "Chat_Window/H/Head", "ChatInfo_Window/Like", "ChatInfo_Window/Close", "Chat_Window/Close",
                  "wait 1", "MainPanel/Chat", "wait 70"}},
        {"Guilds", Finding("Dawnwatch")},
        {"Member", Finding("Dawnwatch") + Steps{kOwnSteps, "Row0/Join", "wait 1", "Territory", "UnionChatPanel/Back",
                   "UnionPanel/Members", "ActivityTab"}},
        {"Leaving", InGuild("Dawnwatch") + Steps{"UnionPanel/Members", kOwnSteps, "Leave", "confirm", "wait 1"}},
        {"GuildChat", InGuild("Dawnwatch") + Steps{kOwnSteps, "UnionPanel/Chat", "wait 5", "Chat_Window/Guild", "wait 2",
                      "type Chat_Window/Input|Hello", "Chat_Window/Send", "Chat_Window/System", "wait 2"}},
        {"GuildGifts", InGuild("Dawnwatch") + Steps{kOwnSteps, "UnionPanel/Tasks", "Task0/ReciveBtn"} + kCloseGoods +
                       Steps{"key Escape", "UnionPanel/Shop", "purchaseGo", "confirm"} + kCloseGoods +
                       Steps{"key Escape", "Packets", "Row0/reciveBtn", "?thankBtn"}},
        {"Takeover", InGuild("2") + Steps{EarnAPost, kOwnSteps, "UnionPanel/Tasks", "key Escape", "applyChairmanGo",
                     "Apply", "confirm", "wait 1"}},
        {"President", kFounding + Steps{FillTheTreasury, EarnAPost, "unionManagerGo", "UnionManager_Window/Notice",
                      "type NoticeTxt|At dusk", "ModifyUnionNotice_Window/Sure", "UnionManager_Window/Members",
                      "ApplicationsTab", "RequestList/Row0/Approve", "RequestList/Row0/Reject", "key Escape",
                      "UnionManager_Window/Members", "MemberList/Row1/Button1", "confirm", "key Escape", "key Escape",
                      "upgradeUnionLevelGo", "UpgradeUnion_Window/Upgrade", "wait 1"}},
    };
    // clang-format on
    return flows;
}

// Turns the place of the name into an index: "Start" gives 0, "Code" gives 1. The name has to be
// in the list, as an unknown one would give the index just past its end.
const Flow& OnlineFlow(const std::string& name) {
    return OnlineFlows()[static_cast<int>(std::ranges::find(OnlineFlows(), name, &Flow::name) -
                                          OnlineFlows().begin())];
}

// Some names occur in the online set too, with other steps: "Mail" claims a single mail here and
// all of them there. OnlineFlow does not look in this list.
const List<Flow>& DailyFlows() {
    static const List<Flow> flows{
        {"GrowthPack", kGrowthPack},
        {"Diamonds", {"open NoZirel_Window", "NoZirel_Window/Buy", "Question/Yes"}},
        {"Mail", kOneMail},
        {"Gifts", {"MainPanel/Welfare", "?SignInSevenDay/Get"}},
        {"Summons", {"MainPanel/Shop", "CallOne", "wait 4"}},
        {"Sweep", kStage + Steps{"?BtnSweep", "?BtnOne", "wait 2"}},
        {"Battle",
         kStage + Steps{"WSweepPanel/BtnFight"} + kAutoBattle + Steps{"until SuccessPanel/BtnExit_UI"}},
    };
    return flows;
}

// The list is filled by a function that runs once, because most rows come from a loop. It reads
// the panels' layouts, so the assets must be available at the first call.
const List<Flow>& Visits() {
    static const List<Flow> flows = [] {
        // These two need more than an opened panel: a gate has to be pressed, or a hero chosen
        // beforehand.
        List<Flow> all{{"Stage", {"open TollgatePanel", "wait 2", "?TollgatePanel/Gate_3", "wait 1"}},
                       {"Hero", {ChooseLeader, "open HerosPanel"}}};
        // Each name becomes a flow that opens the panel and tries its tabs, so a new panel only
        // needs its name here.
        for (const char* panel : {"WelfareCenter_Window",
                                  "GiftCenter_Window",
                                  "FestivalCenter_Window",
                                  "HerosMapPanel",
                                  "TeamPanel",
                                  "BackpackPanel",
                                  "EquipmentPanel",
                                  "ScienceTechnologyPanel",
                                  "WShopPanel",
                                  "SkinShopPanel",
                                  "AchievementPanel",
                                  "DailyTask_Window",
                                  "HerosJourney_Window",
                                  "PlayerHeadPanel_Window",
                                  "VipPrivilegeShow_Window",
                                  "RotaryLottery_Window",
                                  "WPrisonPanel",
                                  "WPlasmaTowerPanel",
                                  "WPolicePanel",
                                  "WorldBossReadyPanel",
                                  "UniverseChaseOrdersPanel",
                                  "ZiRelMainPanel",
                                  "DravikMainPanel",
                                  "QuorlenMainPanel",
                                  "AirportPanel",
                                  "PVPMainPanel",
                                  "MultiPvp",
                                  "RankManagerPanel_Window",
                                  "Chat_Window"})
            all.push_back(Visit(panel));
        all.push_back({"Hometown", {"open HomeDisplayPanel"}});
        // Goes in by the button on the main screen, not by opening a panel by name.
        all.push_back({"Guild", {"?MainPanel/Guild", "wait 1"}});
        return all;
    }();
    return flows;
}
