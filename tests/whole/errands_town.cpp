// The scripted player's rounds without a fight: gifts, goals, mail, the hometown, the guild, and purchases.
#include "engine/render/Camera.h"
#include "events/AchievementDataManager.h"
#include "events/rows/Achievement.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "hometown/HometownDataManager.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "recharge/VipClaims.h"
#include "shell/NewFunction.h"
#include "stages/StageEntry.h"
#include "whole/Errand.h"
#include "whole/Growth.h"
#include "whole/Hands.h"
#include "whole/Story.h"

using namespace hands;

namespace {

using P = PanelName;

// ---- Gifts and goals

void TakeGifts() {
    // The tiers share one tab, and each is tried on every visit; only a successful claim counts.
    constexpr int kTiers = 5;
    Open("Welfare", P::WelfareCenter_Window);
    auto take = [](int tab, const std::string& gift) {
        Tap("WelfareCenter_Window/Tab" + NumberText(tab));
        if (Claim(gift) || Claim(gift)) Played("gifts");  // the first press may bring an advertisement
    };
    take(0, "SignInSevenDay/Get");
    take(1, "SignInTwentyOneDay/Get");
    for (int tier = 0; tier < kTiers; tier++) take(2, "Tier" + NumberText(tier) + "/Get");
    take(3, "Night/Get");
}

void ReadMail() {
    Press("ConsumeAndSetting/mail");
    Await(P::MailShow_Window);
    if (Claim("MailShow_Window/ClaimAll")) Played("mail");
}

void ClaimDeeds() {
    constexpr int kTabs = 4;
    Open("Deeds", P::AchievementPanel);
    for (int tab = 0; tab < kTabs; tab++) {
        Dismiss();
        Tap("AchievementPanel/Tab" + NumberText(tab));
        // Only the first row is tapped, which relies on a paid deed making way for the next. The
        // tab is done when that row offers no award.
        while (Tap("Achievement_0/getAward")) {
            Press("PopLayer/Sure");
            Dismiss();
            Played("deeds");
        }
    }
}

/// Each step is tried once; those of the modes come about with the day's outing.
void FollowJourney() {
    Ref<AchievementDataManager> journey = AchievementDataManager::Instance();
    // No step may have the ID 0, or it would pass for one already tried.
    int tried = 0;
    while (auto step = journey->getCurrentHeroJourney()) {
        Open("BtnJoureny", P::HerosJourney_Window);
        if (step->isReached) {
            Claim("HerosJourney_Window/BtnClaim");
            // Without this stop an unpaid step would come back as the current one for ever.
            if (!step->isAwardGet) throw Stuck("the journey does not pay " + step->Name);
            Played("journey steps");
        } else if (std::exchange(tried, step->ID) == step->ID) {
            // exchange remembers this step and hands back the one tried before. Step 7 first finds
            // 0 and goes on to the branches below; if it is still unreached in the next round, it
            // finds 7 and the journey ends here.
            return Tell("the journey waits at " + step->Name);
        } else if (step->Teach != 0 && !step->isTeachFinish) {
            Press("HerosJourney_Window/BtnStart");
            Rest(1);
        } else if (step->LevelType == JourneyLevel::Story && step->LevelID < Progress() &&
                   ItemsManager::GetItems(AllItems::Energy) >= StageEntry::kStoryEnergy) {
            // Only stages below the present progress are played here, and only with the energy at
            // hand, so the journey neither advances the story nor restores energy for it.
            story::PlayStage(step->LevelID);
        } else if (!step->Is(AchievementType::level)) {
            // Also the way for a story step that lacks energy or lies too far ahead. A step of
            // type level gets no action at all, so the next round reports it as waiting.
            growth::GrowTeam();
        }
    }
}

// ---- The hometown

void ToHometown() {
    // The comma clears windows before every look at the panels. Four steps back are allowed; if a
    // building's panel is still there after them, something is stuck.
    for (int steps = 0; Dismiss(), Shown(P::HomeCameraNearPanel) || Shown(P::HomeBuildingPanel); steps++) {
        if (steps > 3) throw Stuck("no way back from a building");
        Back();
        Rest(1);
    }
}

void Approach(HomeBuildingType building) {
    ToHometown();
    Ref<HomeDisplayManager> scene = HomeDisplayManager::Instance;
    // Buildings stand in the scene and have no button, so the tap goes to where the camera sees
    // them. The point holds only for the present view, which is why a near view has to be left
    // first.
    Vec3 point = scene->mainCam->WorldToScreen(scene->buildings[PlaceOf(building)]->Position());
    TapAt({point.x, point.y});
    Await(P::HomeCameraNearPanel);
    Rest(0.5f);
}

void FlyExpeditions() {
    constexpr int kTasks = 3, kCrew = 3;
    // Finished expeditions are all claimed from the first row, as a claimed one makes way; going
    // through rows 1 and 2 would pass over those that move up.
    for (int task = 0; task < kTasks; task++)
        if (Claim("Task0/rewardBtn")) Played("expeditions");
    // One expedition at most is sent out per visit. If the crew window does not come, there is
    // nothing to start and the visit ends quietly.
    if (!Tap("Task0/startBtn") || !WaitFor([] { return Shown(P::HomeSelected_Window); }, 1)) return;
    for (int hero = 0; hero < kCrew; hero++) Tap("HomeSelected_Window/Hero" + NumberText(hero));
    Tap("HomeSelected_Window/startBtn");
}

void Work(HomeBuildingType building) {
    switch (building) {
        case HomeBuildingType::Tower:
            Claim("CollectFuel");
            if (Claim("ClaimSupplies")) Played("hometown supplies");
            return;
        case HomeBuildingType::Furnace:
            // The finished job is fetched before the next is started, here and at the cabin, since
            // both use the same place. The start is not counted, only the yield.
            if (Claim("Furnace/btnReward")) Played("furnace jobs");
            Claim("Furnace/btnStart");
            return;
        case HomeBuildingType::Cabin:
            if (Claim("Box0/endBtn")) Played("core boxes");
            Claim("Box0/startBtn");
            return;
        // Every other kind of building is treated as the one that sends out expeditions.
        default:
            FlyExpeditions();
    }
}

void TendHometown() {
    if (!IsOpenAt(NewFunction::Airport, Progress())) return;
    EnterBuilding("Airport");
    Await(P::HomeDisplayPanel);
    Rest(1);
    Ref<HometownDataManager> home = HometownDataManager::Instance();
    for (const auto& record : Rows<HomeBuildingData>(home->GetHomeBuildingDatas())) {
        // Buildings that IsAboveTower reports are passed over, for works and for yields alike.
        if (home->IsAboveTower(*record)) continue;
        HomeBuildingType building = record->Kind();
        Approach(building);
        for (std::string step : {"levelup", "remake"}) {
            // A button that is missing or opens no window is no error: the building cannot be
            // worked on now, and the other kind of work is still tried.
            if (!Tap("HomeCameraNearPanel/" + step) ||
                !WaitFor([] { return Shown(P::HomeAdvance_Window); }, 1))
                continue;
            Tap(step == "levelup" ? "lvlBtn" : "remakeBtn");
            Dismiss();
            // The task itself is the proof, as the tap on the button may have been refused.
            if (home->HaveAdvanceTask(building)) Played("building works");
        }
        Press("HomeCameraNearPanel/access");
        Await(P::HomeBuildingPanel);
        Rest(0.5f);
        Work(building);
    }
}

// ---- The guild

void EnterGuild() {
    constexpr int kRowsTried = 12;
    Press("MainPanel/Guild");
    // Members arrive at their guild and others at the search, so either panel will do.
    Await("the guild", [] { return Shown(P::UnionPanel) || Shown(P::SearchGameUnionPanel); });
    // The rest gives a guild time to answer the last request before the panel is looked at. A
    // member leaves at the first look without asking anyone; otherwise rows 0 to 11 are tried once
    // each.
    for (int row = 0; Rest(2), Dismiss(), !Shown(P::UnionPanel); row++) {
        if (row == kRowsTried) throw Stuck("no guild admits the player");
        Tap("SearchGameUnionPanel/Row" + NumberText(row) + "/Join");
    }
}

/// Its first goods are energy cores, for gold.
void BuyInGuildShop() {
    constexpr int kMostGold = 2000;
    if (!growth::CanSpare(kMostGold)) return;
    // The cores are counted before and after, so a purchase that was refused gains 0.
    const int cores = ItemsManager::GetItems(AllItems::EnergyCore);
    Press("UnionPanel/Shop");
    Press("UnionShop_Window/Row0/Purchase");
    Press("PurchaseConfirm_Window/Sure");
    Dismiss();
    Gained("guild goods", ItemsManager::GetItems(AllItems::EnergyCore) - cores);
}

void VisitGuild() {
    constexpr int kTasks = 6, kRewards = 4, kPackets = 2;
    if (!IsOpenAt(NewFunction::Guild, Progress())) return;
    EnterGuild();
    BuyInGuildShop();
    Press("UnionPanel/Tasks");
    Await(P::UnionDailyTaskManager_Window);
    // The donation comes before the claims, so that a task it fulfils can pay on the same visit.
    Claim("Task4/DonateBtn");
    for (int task = 0; task < kTasks; task++)
        if (Claim("Task" + NumberText(task) + "/ReciveBtn")) Played("guild tasks");
    for (int reward = 0; reward < kRewards; reward++)
        if (Claim("Reward" + NumberText(reward) + "/Recived")) Played("guild rewards");
    Dismiss();
    Press("UnionPanel/Packets");
    Await(P::UnionRedPacket_Window);
    for (int row = 0; row < kPackets; row++) {
        // What counts is whether the diamonds grew, not what Claim says: a packet may be pressed
        // and still give nothing.
        int diamonds = ItemsManager::GetItems(AllItems::Diamond);
        Claim("Row" + NumberText(row) + "/reciveBtn");
        if (ItemsManager::GetItems(AllItems::Diamond) > diamonds) Played("red packets");
    }
}

// ---- Only the paying player

void BuyVipGift(int level) {
    Press("VipPrivilegeShow_Window/giftButton");
    Press("GameWindow/Right");
    TakeGoods();
    // The answer is a bool and serves as the gain: 1 when the gift is bought, 0 when it is not.
    Gained("VIP gifts", VipClaims::IsBuyPrivilegeGift(level));
}

void BuyDiamonds() {
    constexpr int kLastVipLevelWanted = 6;  // the last one that opens something
    // Below this check the level is under 6, so "VIP 6" is counted just on the visit that reaches
    // it.
    if (!Pays() || VipTowerSys::VipLevel() >= kLastVipLevelWanted) return;
    Open("Vip", P::VipPrivilegeShow_Window);
    Press("VipPrivilegeShow_Window/Charge");
    Await(P::ChargePanel_Window);
    Buy("diamondContent/Pack1/Buy");
    TakeGoods();
    if (VipTowerSys::VipLevel() >= kLastVipLevelWanted) Played("VIP 6");
    Press("ChargePanel_Window/Gold");
    int gold = ItemsManager::GetItems(AllItems::Gold);
    if (Tap("OpenExchange")) Claim("exchangeCoinWindow/Exchange");
    if (ItemsManager::GetItems(AllItems::Gold) > gold) Played("gold exchanges");

    Open("Vip", P::VipPrivilegeShow_Window);
    // The window may open on another page, so it is first turned back towards the start. From
    // there the page and `level` advance together.
    for (int level = 0; level < kLastVipLevelWanted; level++) Tap("VipPrivilegeShow_Window/lastButton");
    for (int level = 1; level <= VipTowerSys::VipLevel(); level++) {
        // The level is read anew each round. A gift already bought is skipped, but the page is
        // still turned, or the following gifts would be checked against the wrong page.
        if (!VipClaims::IsBuyPrivilegeGift(level) && Sees("VipPrivilegeShow_Window")) BuyVipGift(level);
        if (Claim("VipPrivilegeShow_Window/freeButton")) Played("VIP awards");
        Tap("VipPrivilegeShow_Window/nextButton");
    }
}

void FollowQuorlen() {
    if (!Pays()) return;
    Press("Epic Missions");
    Press("Line1");
    if (!RoleDataManager::Instance()->IsOwnRole(HeroIds::kQuorlen)) {
        Press("unlockButton");
        Buy("ActivityQuorlen_Window/Buy");
        // The visit that buys the hero ends once he has arrived; the missions' awards begin with
        // the next one.
        return Await("Quorlen", [] { return RoleDataManager::Instance()->IsOwnRole(HeroIds::kQuorlen); });
    }
    Press("enterMissionButton");
    Await(P::QuorlenMainPanel);
    Dismiss();
    while (Claim("QuorlenMainPanel/getAwardButton")) Played("epic missions");
}

// The gifts and the journey stand here twice, as things can fall due during the day. Their evening
// entries name no counts, since the morning ones already do.
const Errand kErrands[] = {
    {"purchases",
     Errand::Morning,
     BuyDiamonds,
     {},
     {"VIP 6", "VIP awards", "VIP gifts", "VIP restorers", "gold exchanges", "sweeps"}},
    {"gifts", Errand::Morning, TakeGifts, {"gifts"}},
    {"journey", Errand::Morning, FollowJourney, {"journey steps"}},
    {"hometown",
     Errand::Evening,
     TendHometown,
     {"building works", "hometown supplies", "furnace jobs", "core boxes", "expeditions"}},
    {"guild", Errand::Evening, VisitGuild, {"guild goods", "guild tasks", "guild rewards", "red packets"}},
    {"gifts", Errand::Evening, TakeGifts},
    {"mail", Errand::Evening, ReadMail, {"mail"}},
    {"journey", Errand::Evening, FollowJourney},
    {"deeds", Errand::Evening, ClaimDeeds, {"deeds"}},
    {"quorlen", Errand::Evening, FollowQuorlen, {}, {"epic missions"}},
};

}  // namespace
