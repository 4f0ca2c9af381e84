// The scripted player's visits to the daily modes, the heroes' lines and the arena.
#include "data/DataManager.h"
#include "engine/ui/Label.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "items/ItemsManager.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/GuardDuty.h"
#include "modes/PSTDataManager.h"
#include "modes/WorldBoss.h"
#include "modes/rows/CapsuleData.h"
#include "modes/ui/DravikFusePanel.h"
#include "modes/ui/ModeViews.h"
#include "modes/ui/WPrisonManager.h"
#include "pvp/MultiPVPManager.h"
#include "save/PlayerDataManager.h"
#include "shell/NewFunction.h"
#include "shell/TimeDataManager.h"
#include "stages/rows/MapData.h"
#include "whole/Errand.h"
#include "whole/Growth.h"
#include "whole/Hands.h"

using namespace hands;

namespace {

using P = PanelName;

// The last of these is a level of the player, not of a hero; both capsule errands start with it.
constexpr int kPrisonEnergy = 8, kTrialEnergy = 20, kCapsulePlayerLevel = 15;

Ref<RoleDataManager> Roster() { return RoleDataManager::Instance(); }
bool IsOpen(NewFunction feature) { return IsOpenAt(feature, Progress()); }

// More than a question: it restores energy until there is enough, and gives up when RestoreEnergy
// does. That is why callers ask it last in their conditions, after all that could rule the fight
// out without spending anything.
bool HasEnergy(int energy) {
    while (ItemsManager::GetItems(AllItems::Energy) < energy)
        if (!growth::RestoreEnergy()) return false;
    return true;
}

/// Presses one after the other, with whatever comes between cleared away.
void Go(std::initializer_list<std::string> controls) {
    // Clearing before each press keeps a window from covering the next control; the Dismiss after
    // the loop deals with whatever the last press brought.
    for (auto& control : controls) {
        Dismiss();
        Press(control);
        Rest(0.6f);
    }
    Dismiss();
}

/// The owned heroes of at least that level, but those who are `spent`.
int HeroesOfLevel(int level, const List<int>& spent = {}) {
    return static_cast<int>(std::ranges::count_if(Roster()->RoleList, [&](auto& hero) {
        // The level itself is enough, and `spent` holds base ids, so a hero in another skin is
        // still recognised as spent.
        return hero->isOwn && hero->Level >= level && !spent.Contains(hero->BaseID());
    }));
}

/// Fills the team from the grid on the screen, the highest levels first.
void PickHighest() {
    // Works on whatever selection grid is showing, since it knows the cells by their children and
    // not by a panel's name. Callers must have opened the grid before.
    List<Ref<Object>> cells;
    for (const auto& button : World::FindAll<Button>()) {
        Object& cell = button->Owner();
        // A cell counts when it has both a highlight and a visible level. The mask is optional: a
        // cell without one is free, and only a mask that is on rules the hero out.
        Ref<Object> level = cell.Find("HeroLevel"), resting = cell.Find("cannotUseMask");
        if (cell.Find("HighLightImg") && level && level->IsOn() && !(resting && resting->IsOn()))
            cells.emplace_back(&cell);
    }
    // The sort is stable, so heroes of equal level keep the order in which the grid gave them.
    std::ranges::stable_sort(cells, std::greater{}, [](const Ref<Object>& cell) {
        const std::string& text = cell->Find("HeroLevel")->Get<Label>()->Text();
        // Skips any letters before the number, so "Lv.35" gives 35. A label without a digit would
        // make substr throw.
        return std::stoi(text.substr(text.find_first_of("0123456789")));
    });
    // Read from the screen again before every press, because each press changes the highlights.
    // Heroes who were already picked keep their places, and pressing stops once kTeamSize are lit.
    auto picked = [](auto& cell) { return cell->Find("HighLightImg")->IsOn(); };
    for (auto& cell : cells)
        if (!picked(cell) && std::ranges::count_if(cells, picked) < RoleDataManager::kTeamSize) Press(*cell);
}

// Starts from the town each time, so it can be called from wherever the last fight or window left
// the player.
void OpenLine(int line) {
    ToTown();
    Go({"Epic Missions", "Line" + NumberText(line), "enterMissionButton"});
}

// ---- The daily modes

void VisitPrison() {
    constexpr int kAboveTheTeam = 6;
    if (!IsOpen(NewFunction::Prison) || !HasEnergy(kPrisonEnergy)) return;
    EnterBuilding("Prison");
    Await(P::WPrisonPanel);
    const auto& posters = WPrisonManager::Instance()->PrisonDataList;
    // Looks from the last poster down for one at most six levels above the team: at team level 20
    // a poster of level 27 is passed over and one of 26 is taken. The first poster is taken
    // however strong it is.
    int poster = posters.Count() - 1;
    while (poster > 0 && std::stoi(posters[poster]->MapLevel) > growth::TeamLevel() + kAboveTheTeam) poster--;
    Go({"Wanted" + NumberText(poster)});
    FightFor("prison", "WPrisonReadyPanel/BtnFight");
}

/// False when it is lost.
bool ClimbTower(int number) {
    // Entering again for every climb lets the caller's loop go on after a fight without finding
    // its own way back.
    EnterBuilding("Tower");
    // The first press may only turn its card.
    for (int presses = 0; presses < 3 && !Shown(P::WChangePanel); presses++) {
        Rest(1);
        Go({"Tower_" + NumberText(number)});
    }
    PickHighest();
    return FightFor("tower", "WChangePanel/BtnFight");
}

void ClimbTowers() {
    if (!IsOpen(NewFunction::SparkTower)) return;
    Ref<PSTDataManager> towers = PSTDataManager::Instance();
    // The tower must be open with entries left, and a full team must stand ready at three quarters
    // of the boss's level, rounded down: a boss of level 50 asks for heroes of 37. Those in
    // usedRoleId do not count towards the team.
    auto mayClimb = [&](const PSTData& tower) {
        return tower.isOpen && tower.EnterTimes > 0 &&
               HeroesOfLevel(tower.Boss->Level * 3 / 4, towers->usedRoleId) >= RoleDataManager::kTeamSize;
    };
    // From the last tower down to the first, each climbed until it may not be or is lost; a loss
    // moves on to the next one below. The first win in a tower adds no VIP entry and each later
    // one does, so three wins add two.
    for (int number = PSTDataManager::TotalLevels - 1; number >= 0; number--)
        for (int wins = 0; mayClimb(towers->TowerList[number]) && ClimbTower(number); wins++)
            if (wins > 0) Played("VIP tower entries");
}

void StandGuard() {
    // The remaining times are asked anew before each duty. The first win of a visit is an ordinary
    // one, those after it count as VIP duties, and a loss ends the visit.
    for (int duties = 0; IsOpen(NewFunction::GuardDuty) && GuardDuty::GetRemainTimes() > 0; duties++) {
        EnterBuilding("Guard");
        Go({"Guard/Go", "WPolicePanel/BtnStart"});
        PickHighest();
        if (!FightFor("guard duty", "WSetTeamPanel/BtnFight")) return;
        if (duties > 0) Played("VIP guard duties");
    }
}

void FightWorldBoss() {
    int level = WorldBossTeam::difficult[0];
    if (!IsOpen(NewFunction::GuardDuty) || HeroesOfLevel(level) < WorldBossTeam::kFighters) return;
    // Needed twice, because the award is claimed on the same panel from which the fight was
    // started, and the fight leads away from it.
    auto open = [] {
        EnterBuilding("Guard");
        Go({"WorldBoss/Go", "WorldBossReadyPanel/BtnReady"});
    };
    open();
    Go({"WorldBossReadyPanel/BtnFight"});
    PickHighest();
    if (!FightFor("world boss", "WorldSelectHeroPanel/BtnFight")) return;
    open();
    if (Claim("WorldBossReadyPanel/BtnClaim")) Played("world boss awards");
}

void TakeChaseOrders() {
    constexpr int kOrdersForGold = 2, kOrdersWithoutVip = 3;
    // The order changes with the day. Without paying, the remainder by 2 gives order 1 on day 5
    // and order 0 on day 6; a paying player goes through all kLevels.
    int order = Day() % (Pays() ? ChaseOrders::kLevels : kOrdersForGold);
    // The count is read once and then run down, so the number of fights is fixed at the start; a
    // lost one ends them early.
    for (int left = ChaseOrders::GetTodayRemainCount(); left > 0; left--) {
        ToTown();
        Go({"Chase Orders", "Order" + NumberText(order)});
        if (!FightFor("chase order", "UniverseChaseOrdersHeroPanel/BtnFight")) return;
        // Counts over the whole day, not over this visit: three wins add nothing here, the fourth
        // is the first VIP order.
        if (TimesToday("chase order won") > kOrdersWithoutVip) Played("VIP chase orders");
    }
}

// ---- The heroes' lines and events

void PlayCapsuleStories() {
    constexpr int kFirstStoryLevel = 25, kLevelsAStory = 10, kStories = 5, kWinsWanted = 2;
    if (PlayerDataManager::Instance()->Player.Level < kCapsulePlayerLevel) return;
    OpenLine(2);
    if (!Shown(P::DravikMainPanel)) OpenLine(2);  // the first visit is a lesson, which ends elsewhere
    Go({"BtnLodge/Go"});
    if (Claim("DravikCallPanel/BtnOne")) Played("capsule summons");
    // Ten levels lead to the next story: team level 47 gives (47 - 25) / 10 = 2. The clamp keeps a
    // team below 25 at story 0, and one of level 90, which would come to 6, at story 4.
    int story = std::clamp((growth::TeamLevel() - kFirstStoryLevel) / kLevelsAStory, 0, kStories - 1);
    // Both wins are needed to get to the box below; a loss leaves the errand at once.
    for (int wins = 0; wins < kWinsWanted; wins++) {
        OpenLine(2);
        Go({"BtnPlot/Go", "Story" + NumberText(story)});
        if (!FightFor("capsule story", "DravikReadyFightPanel/BtnFight")) return;
    }
    OpenLine(2);
    Go({"BtnPlot/Go", "Story0", "TabBox"});
    if (Claim("awardButton")) Played("capsule boxes");
}

/// Makes or raises the first of the capsule heroes for whom the capsules are there.
void FuseCapsules() {
    if (PlayerDataManager::Instance()->Player.Level < kCapsulePlayerLevel) return;
    OpenLine(2);
    Go({"BtnFuse/Go"});
    const List<int> heroes = DravikFusePanel::Instance()->heroIdArray;
    // Zero stands for not owned, which is also the index of the price for making the hero. An id
    // whose base is kDravik is judged by its skin instead, as owning the hero himself says nothing
    // about that form.
    auto starsOf = [](int id) {
        auto hero = Roster()->FindRoleInRolelist(id);
        if (hero->BaseID() != HeroIds::kDravik) return hero->isOwn ? hero->Quality : 0;
        return Roster()->FindSkin(id)->isOwn ? Roster()->FindSkinInfo(id)->Quality : 0;
    };
    for (int id : heroes) {
        const auto price =
            DataManager::Instance()->capsuleInfo().Get(Roster()->FindRoleNotClone(id)->DebrisID);
        const int stars = starsOf(id);
        // The top quality must be ruled out first: the stars are the index into both price lists,
        // and there is no next step to look up from there. Both kinds of capsule have to suffice.
        if (stars == HeroData::kTopQuality ||
            ItemsManager::GetItems(price->CapsuleId[0]) < price->Capsule1[stars] ||
            ItemsManager::GetItems(price->CapsuleId[1]) < price->Capsule2[stars])
            continue;
        // The button's number is the hero's place in heroIdArray, not his id.
        Go({"DravikFusePanel/Hero" + NumberText(heroes.IndexOf(id))});
        Press(stars == 0 ? "fuseButton" : "upgradeButton");
        Press(stars == 0 ? "GetHero/BtnExit" : "CompleteAdvance/BtnExit");
        // Leaves after the first hero tried, so a visit fuses once at most. The stars are read
        // again for the gain: from 2 to 3 gives 1, and an upgrade that did not take gives 0.
        return Gained("capsule fusions", starsOf(id) - stars);
    }
}

void FuseZirel() {
    constexpr int kQuillarsFragment = 2004, kFragments = 10, kPlasma = 100;  // the price of the first form
    // Asked afresh on each call, so the same lambda serves the check before the fusion and the
    // gain after it.
    auto forms = [] { return Roster()->FindRoleInRolelist(HeroIds::kZirel)->Quality; };
    if (TimesPlayed("form trial won") == 0 || forms() > 1 ||
        ItemsManager::GetItems(kQuillarsFragment) < kFragments ||
        ItemsManager::GetItems(AllItems::UniversalFragment) < kFragments ||
        ItemsManager::GetItems(AllItems::Plasma) < kPlasma)
        return;
    OpenLine(0);
    Go({"Form1"});
    Press("ZiRelCompoundPanel/BtnFuse");
    Await(P::GetHero);
    Press("GetHero/BtnExit");
    // The check above let through no quality over 1, so a rise to 2 counts as one fusion and an
    // unchanged 1 as none.
    Gained("form fusions", forms() - 1);
}

void PlayZirelsLine() {
    constexpr int kDuelLevel = 35;
    if (!Roster()->IsOwnRole(HeroIds::kZirel) || !HasEnergy(kTrialEnergy)) return;
    OpenLine(0);
    if (!Shown(P::ZiRelMainPanel)) OpenLine(0);  // the first visit is a lesson
    Go({"BtnTrials", "challengeButton"});
    PickHighest();
    // The result is not looked at: the duel below depends on the team's level and on earlier
    // duels, not on this trial.
    FightFor("form trial", "ZiRelEnterLevelPanel/BtnFight");
    // Energy is asked for a second time, because the first question covered the trial alone. One
    // duel won is enough for good.
    if (growth::TeamLevel() < kDuelLevel || TimesPlayed("duel won") > 0 || !HasEnergy(kTrialEnergy)) return;
    OpenLine(0);
    Go({"BtnBlade"});
    FightFor("duel", "WSweepPanel/BtnFight");
}

void TakeQuenmarsTest() {
    constexpr int kFirstDayOfMonth = 15;  // by the stand-in's calendar
    // From the 15th on the test is tried at each visit until it has been won once.
    if (TimeDataManager::NowTime().shown.Day() < kFirstDayOfMonth || TimesPlayed("Quenmar's test won") > 0 ||
        !HasEnergy(kTrialEnergy))
        return;
    Open("Welfare", P::WelfareCenter_Window);
    Press("WelfareCenter_Window/Tab5");
    Press("QuenmarActivity/Go");
    Go({"Level0/Enter"});
    FightFor("Quenmar's test", "WSweepPanel/BtnFight");
}

// ---- The arena

void FightOneAgainstOne() {
    constexpr int kFights = 3;  // a daily goal
    // A lost fight uses up one of the three as well, so the loop ends even for a team that never
    // wins.
    for (int fights = 0; fights < kFights && IsOpen(NewFunction::PVP); fights++) {
        Open("tournament", P::PvpSelectPanel);
        Go({"Qualifying/Enter", "PVPMainPanel/BtnReady"});
        FightFor("1v1", "PVPReadyFightPanel/BtnFight");
    }
}

void FightThreeAgainstThree() {
    if (HeroesOfLevel(MultiPVPManager::kLeastLevel) < RoleDataManager::kTeamSize) return;
    Open("tournament", P::PvpSelectPanel);
    Go({"GloryWar/Enter", "MultiPvp/BtnReady"});
    for (int card = 0; card < RoleDataManager::kTeamSize; card++) {
        std::string hero = "MultiPvpHeroPanel/Hero" + NumberText(card);
        // Only cards not yet marked are tapped, which leaves a choice that is already on the panel
        // as it is.
        if (!Sees(hero + "/isChooise")) Tap(hero);
    }
    FightFor("3v3", "MultiPvpHeroPanel/Startbutton");
}

// Some errands live on what others earn: FuseZirel does nothing until PlayZirelsLine has brought a
// "form trial won".
const Errand kErrands[] = {
    {"prison", Errand::Outing, VisitPrison, {"prison won"}},
    {"tower", Errand::Outing, ClimbTowers, {"tower won"}, {"VIP tower entries"}},
    {"guard", Errand::Outing, StandGuard, {"guard duty won"}, {"VIP guard duties"}},
    {"world boss", Errand::Outing, FightWorldBoss, {"world boss won", "world boss awards"}},
    {"chase", Errand::Outing, TakeChaseOrders, {"chase order won"}, {"VIP chase orders"}},
    {"capsules",
     Errand::Outing,
     PlayCapsuleStories,
     {"capsule story won", "capsule summons", "capsule boxes"}},
    {"capsule fusion", Errand::Outing, FuseCapsules, {"capsule fusions"}},
    {"quenmar", Errand::Outing, TakeQuenmarsTest, {"Quenmar's test won"}},
    {"zirel", Errand::Outing, PlayZirelsLine, {}, {"form trial won", "duel won"}},
    {"form fusion", Errand::Outing, FuseZirel, {}, {"form fusions"}},
    {"1v1", Errand::Outing, FightOneAgainstOne, {"1v1 won"}},
    {"3v3", Errand::Outing, FightThreeAgainstThree, {"3v3 won"}},
};

}  // namespace
