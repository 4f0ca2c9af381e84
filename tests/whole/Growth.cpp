/*
 * Spends the player's earnings: decisions are read straight from the game's data, while the
 * spending itself is done by presses on the screen. GrowTeam runs the whole round. Packs,
 * purchases and summons fill the bag, then come stars, the choice of the team, chips and gear,
 * then skills, ties and breakthroughs, and the bench gets what is left. A typical step checks that
 * it can pay, notes a count, presses through Use and hands the difference to Gained, which throws
 * when nothing changed. CanSpare links the steps: it holds back the gold for a star whose
 * fragments are already there.
 */
#include "whole/Growth.h"

#include "engine/platform/Input.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "events/AchievementDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/TiesDataManager.h"
#include "heroes/rows/HeroBreakClass.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/RoleQuality.h"
#include "heroes/rows/TiesCondition.h"
#include "heroes/rows/TiesInfo.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "heropanels/ui/backpack/BackpackManager.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "items/shop/SummonState.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "shell/UIGameManager.h"
#include "whole/Hands.h"

using namespace hands;

namespace growth {

namespace {

using P = PanelName;

constexpr int kDiamondsKept = 300;       ///< for the errands
constexpr int kFragmentPackPrice = 400;  ///< diamonds
constexpr int kManyDiamonds = 3000;      ///< from here on they buy chips too
// A newcomer must promise this many times what the weakest does: 1200 against 1000.
constexpr float kClearlyStronger = 1.2f;
constexpr int kReserves = 6;  ///< heroes beside the team that are worth their chips: the modes want them

Ref<RoleDataManager> Roster() { return RoleDataManager::Instance(); }
int Held(AnyItem item) { return ItemsManager::GetItems(item); }
// The number is the hero's place in the whole roster, not in the team.
std::string CardOf(const Hero& hero) {
    return "TeamPanel/BtnRoleInfo" + NumberText(Roster()->RoleList.IndexOf(hero));
}

/// These come and grow by ways of their own.
bool IsSpecial(const Hero& hero) {
    int id = hero->BaseID();
    return HeroIds::IsCapsuleHero(id) || id == HeroIds::kQuorlen || id == HeroIds::kZirel;
}

bool TakesUniversalFragments(const Hero& hero) { return !UIGameManager::canntSwap.Contains(hero->BaseID()); }

/// Without gear, at a level that is the same for all.
float Promise(const Hero& hero) {
    // The hero's own stars are passed on, so they still count; only level and gear are evened out.
    // The root of the product rewards balance: 400 health with 100 attack gives 200.
    FightAttribute stats = Roster()->getRoleAttribute(hero, HeroData::kBreakLevel, hero->Quality);
    return std::sqrt(stats.HP * stats.Attack);
}

/// The owned heroes outside of the team, the most promising first.
List<Hero> Bench() {
    // Both are copies, so the erasing leaves the roster as it is. The roster also lists heroes
    // that are not owned yet.
    List<Hero> bench = Roster()->RoleList, team = Team();
    std::erase_if(bench, [&](auto& hero) { return !hero->isOwn || IsSpecial(hero) || team.Contains(hero); });
    std::ranges::stable_sort(bench, std::greater{}, Promise);
    return bench;
}

// Tries the short ways before the long one: the panel may be shown already, or be one step back.
// Open goes by way of the town and is the last resort.
void OpenFromTown(P panel, const std::string& button) {
    Dismiss();
    if (Shown(panel)) return;
    if (!Shown(P::MainPanel)) Back();  // often the panel before
    Dismiss();
    if (Shown(panel)) return;
    Open(button, panel);
    Dismiss();
}

// ---- The bag and the shop

int Fragments() {
    // All kinds together, because the caller doesn't know which kind a summon will bring.
    int sum = 0;
    for (auto& kind : ItemDataManager::Instance()->DebrisList) sum += kind->Amount;
    return sum;
}

void OpenPacks() {
    const auto& packs = GiftDataManager::Instance()->GiftList;
    // `packs` is the live list. When a pack goes, the next one moves into its place, so `place`
    // stays; a pack that doesn't open is stepped over. With three packs of which the first won't
    // open, place 0 is tried once and place 1 twice.
    for (int place = 0; place < packs.Count();) {
        int before = packs.Count();
        OpenFromTown(P::BackpackPanel, "Bag");
        Tap("ButtonLabel/Packs");
        PressCell(*BackpackManager::Instance()->Package, place);
        Tap("BackpackPanel/ManagerButton");
        Dismiss();
        if (packs.Count() < before)
            Played("packs opened");
        else
            place++;
    }
}

void Summon() {
    auto summon = [](const std::string& button) {
        OpenFromTown(P::WShopPanel, "Shop");
        const int fragments = Fragments();
        Use({"WShopPanel/" + button});
        Gained("summons", Fragments() - fragments);
    };
    // Must come before the loops, which decide by these counts.
    SummonState::ReadData();
    // Both kinds of summon share this one daily limit.
    auto allowed = [] { return SummonState::normalNum < SummonState::kDailyLimit; };
    while (allowed() && (SummonState::HaveFreeCall() || Held(AllItems::LightStone) > 0)) summon("CallOne");
    while (allowed() && (SummonState::HaveSuperFree() || Held(AllItems::ShiningLightStone) > 0))
        summon("CallOneSuper");
}

void SpendDiamonds() {
    static bool boughtToday = false;
    // Needs 400 + 300 = 700 diamonds. The exchange runs only when they are there, so a visit with
    // too few doesn't use up the single purchase of this run.
    if (Held(AllItems::Diamond) < kFragmentPackPrice + kDiamondsKept || std::exchange(boughtToday, true))
        return;
    OpenFromTown(P::WShopPanel, "Shop");
    const int fragments = Held(AllItems::UniversalFragment);
    Use({"WShopPanel/Shop_2", "Box8/Buy"});
    Gained("fragment packs", Held(AllItems::UniversalFragment) - fragments);
    // Looks at what is left after the first pack.
    if (Held(AllItems::Diamond) > kManyDiamonds) {
        const int chips = Held(AllItems::UltimateChip);
        Press("Box7/Buy");
        Press("GameWindow/Right");  // so many diamonds are asked about
        TakeGoods();
        Gained("chip packs", Held(AllItems::UltimateChip) - chips);
    }
    ToTown();
}

void SpendHonour() {
    constexpr int kFragmentPrice = 40, kLeast = 3, kMost = 10;
    // 130 honour buys 3; 100 would buy 2 and is saved up; 1000 would buy 25 and is held to 10.
    const int count = std::min(Held(AllItems::HonorCurrency) / kFragmentPrice, kMost);
    if (count < kLeast) return;
    OpenFromTown(P::WShopPanel, "Shop");
    Use({"WShopPanel/Shop_3"});
    Press("GloryMall_0");
    // The picker starts at one, so one press fewer than the count is needed.
    for (int more = 1; more < count; more++) Press("MakeSureBuyHorner_Window/Picker/Add");
    const int fragments = Held(AllItems::UniversalFragment);
    Use({"MakeSureBuyHorner_Window/Sure"});
    Gained("honour goods", Held(AllItems::UniversalFragment) - fragments);
    ToTown();
}

// ---- The team

void CallHeroes() {
    // Runs over a copy, so that the roster may change while heroes are called.
    for (const Hero& hero : List<Hero>(Roster()->RoleList)) {
        if (IsSpecial(hero) || !Roster()->CanBeCompound(hero)) continue;
        OpenFromTown(P::TeamPanel, "Team");
        Use({CardOf(hero), "CallHero_Window/BtnSure", "GetHero/BtnExit"});
        Gained("heroes called", Roster()->IsOwnRole(hero->BaseID()));
    }
}

// The slot is the place in the team that the newcomer takes over. Returns only when the team's
// data holds the hero, so later steps may rely on it.
void PutIntoTeam(const Hero& hero, int slot) {
    OpenFromTown(P::TeamPanel, "Team");
    Await("the card of " + hero->RoleName, [&] { return CanPress(CardOf(hero)); });
    Rest(0.5f);
    Vec2 card = ScreenPointOf(*ScreenDriver::Find(CardOf(hero)));
    // The finger goes down here and stays down; the drag below starts from the same point.
    Input::SetPointer(0, card, true);
    Rest(0.4f);  // a card is picked up by holding it
    ScreenDriver::Drag(card,
                       ScreenPointOf(*ScreenDriver::Find("TeamPanel/BtnModelSelect" + NumberText(slot))));
    Await(hero->RoleName + " in the team", [&] { return Team().Contains(hero); });
    Played("team changes");
}

// What all chips are worth together: three of 100 and one of 500 make 800.
int ChipExperience() {
    int sum = 0;
    for (auto& chip : ItemDataManager::Instance()->ScreenItemList(ItemKind::ExpChip))
        sum += chip->Amount * chip->Value;
    return sum;
}

/// A hero comes in when it is clearly better than the weakest, has as many stars, and chips can bring it to
/// that one's level. The journey's hero stays.
void PickTeam() {
    List<Hero> bench = Bench(), team = Team(), mayLeave = team;
    std::erase_if(mayLeave, [](auto& hero) {
        return hero->BaseID() == AchievementDataManager::Instance()->GetSelectHeroId();
    });
    // Team() leaves out empty places, so a place in it is a slot number only while the team is
    // full.
    if (bench.empty() || team.Count() < RoleDataManager::kTeamSize) return;
    // Just the most promising hero of the bench is looked at. If it fails a test, the team stays
    // as it is, even if the next would pass.
    Hero best = bench[0], weakest = *std::ranges::min_element(mayLeave, {}, Promise);
    if (Promise(best) < kClearlyStronger * Promise(weakest) || best->Quality < weakest->Quality ||
        !TakesUniversalFragments(best) ||
        RoleDataManager::ExpBetween(best->Level, weakest->Level) > ChipExperience())
        return;
    // The gear comes off first, so that it is spare when TendGear dresses the newcomer. The chips
    // are fed before the change, so the team doesn't drop in level.
    TakeEquipmentOff(weakest);
    FeedChips(best, weakest->Level);
    PutIntoTeam(best, team.IndexOf(weakest));
}

// ---- One hero

bool HasNextStar(const Hero& hero) { return hero->Quality < HeroData::kTopQuality && !IsSpecial(hero); }

// Takes star after star until gold or fragments run out. It looks at all the gold, not at
// CanSpare, because this is the spending that CanSpare saves for.
void Advance(const Hero& hero, bool mayTrade) {
    while (HasNextStar(hero) && Held(AllItems::Gold) >= Roster()->getQualityUpGold(hero)) {
        int missing = FragmentsMissing(hero), stars = hero->Quality;
        // With 12 missing and 15 universal fragments it goes on if trading is allowed. Without
        // trading, a single missing one ends it.
        if (missing > (mayTrade ? Held(AllItems::UniversalFragment) : 0)) return;
        OpenHero(hero);
        if (missing > 0) {
            Press("HerosPanel/BtnTrade");
            // The count starts at one: 12 missing fragments take 11 presses.
            for (int i = 1; i < missing; i++) Press("UniversalDebris_Window/Count/Add");
            Use({"UniversalDebris_Window/BtnSure"});
        }
        Use({"HerosPanel/advancedButton", "HerosAdvance_Window/BtnSure", "CompleteAdvance/BtnExit"});
        Gained("stars", hero->Quality - stars);
    }
}

void UseScrolls(const Hero& hero) {
    // Scrolls are looked up by the hero's present stars, so one for another quality is no use
    // here.
    if (IsSpecial(hero) || UIGameManager::canntUseZhiShengQuan.Contains(hero->BaseID()) ||
        ItemDataManager::Instance()->ScreenPropByQuality(hero->Quality).empty())
        return;
    OpenHero(hero);
    const int stars = hero->Quality;
    Use({"HerosPanel/advancedButton", "BtnScroll", "Advanced_0", "ChioceAdvanced",
         "MakeSureUseAdvanced_Window/BtnSure", "CompleteAdvance/BtnExit"});
    Gained("scrolls", hero->Quality - stars);
}

void RaiseSkills(const Hero& hero) {
    constexpr int kShareOfGold = 4;  // a skill may take a quarter of it
    Ref<SkillDataManager> skills = SkillDataManager::Instance();
    // A special hero ends the loop before the first slot.
    for (int slot = 0; slot < HeroData::kQualitySlots && !IsSpecial(hero); slot++) {
        auto skill = hero->OwnSkills[slot];
        // An empty slot is skipped. A skill that costs 500 needs 2000 gold to spare.
        if (!skill || !skills->CanSkillLevelUP(skill) ||
            !CanSpare(kShareOfGold * skills->getSkillLevelUpCost(skill)))
            continue;
        OpenHero(hero);
        Tap("HerosPanel/TabSkills");
        const int level = skill->Level;
        // Goes back to the first tab, because OpenHero returns at once when this hero is shown and
        // would leave the next step on the skills.
        Use({"Skill" + NumberText(slot) + "/BtnAddSkillLv", "LevelUpSkill_Window/Sure",
             "HerosPanel/TabInfo"});
        Gained("skill levels", hero->OwnSkills[slot]->Level - level);
    }
}

void OpenTie(const Hero& hero) {
    constexpr int kLevelOfTies = 30;
    Ref<TiesDataManager> ties = TiesDataManager::Instance();
    // The number of open ties is also the index of the next one: with two open, part 2 is the
    // third. When it equals kTies, none is left.
    int part = TiesDataManager::OpenTies(*hero);
    if (hero->Level < kLevelOfTies || part == HeroData::kTies) return;
    auto step = ties->GetTiesConditionByLevel(part, 0);
    Hero partner = Roster()->FindRoleInRolelist(ties->GetTiesInfo(hero->BaseID())->TiesID[part]);
    // A partner with too few stars may rise by its own fragments, but universal ones are not spent
    // on it. The test below then looks again, since this may not have been enough.
    if (partner->isOwn && partner->Quality < step->Condition && CanSpare(Roster()->getQualityUpGold(partner)))
        Advance(partner, false);
    if (partner->Quality < step->Condition || Held(AllItems::Plasma) < step->Price ||
        Held(AllItems::TieCore) < step->TiesStone)
        return;
    OpenHero(hero);
    Use({"HerosPanel/TabTies", "Tie" + NumberText(part) + "/Open", "HerosPanel/TabInfo"});
    Gained("ties", TiesDataManager::OpenTies(*hero) - part);
}

void BreakThrough(const Hero& hero) {
    auto canPay = [&] {
        // The level is checked before the step is looked up by it. Below kBreakLevel chips do the
        // work, and at the top there is no further step.
        if (hero->Level < HeroData::kBreakLevel || hero->Level >= HeroData::kTopLevel) return false;
        auto step = Roster()->GetBreakData(hero->Level);
        return CanSpare(step->Coin) && Held(AllItems::Plasma) >= step->Plasma &&
               Held(hero->DebrisID) >= step->Debris;
    };
    if (!canPay()) return;
    OpenHero(hero);
    Press("HerosPanel/heroBreakButton");
    while (canPay()) {
        // Level first: a press that brings a new level counts even if breakExp falls back.
        const std::pair before{hero->Level, hero->breakExp};
        Press("HeroBreakPanel/BtnBreak");
        Rest(1.2f);  // it takes one press a second
        Gained("breakthroughs", std::pair{hero->Level, hero->breakExp} > before);
    }
    ToTown();
}

/// The team rises together, a few levels at a time.
void ShareChips() {
    List<Hero> team = Team();
    std::erase_if(team, IsSpecial);
    // What it takes to bring the whole team to a level, each hero held to its own maximum.
    auto price = [&](int level) {
        int sum = 0;
        for (auto& hero : team)
            sum += RoleDataManager::ExpBetween(hero->Level, std::min(level, hero->MaxLevel()));
        return sum;
    };
    // Goes up while the chips pay for the next level for everyone. Once all heroes are at their
    // maximum the price stops rising, and kBreakLevel ends the loop.
    int level = 1;
    while (level < HeroData::kBreakLevel && price(level + 1) <= ChipExperience()) level++;
    for (auto& hero : team) FeedChips(hero, level);
}

void TrainReserves() {
    // With the lowest of the team at 45, the reserves are brought to 30.
    int level = TeamLevel() * 2 / 3;
    List<Hero> bench = Bench();
    // Only shortens the list; a plain resize to kReserves would add null heroes to a short bench.
    bench.resize(std::min(bench.Count(), kReserves));
    for (auto& hero : bench) {
        // Three times the price of the star must be spare, as the team goes first. Without a next
        // star the price is 0, and Advance then does nothing.
        if (CanSpare(3 * (HasNextStar(hero) ? Roster()->getQualityUpGold(hero) : 0))) Advance(hero, false);
        FeedChips(hero, level);
    }
}

}  // namespace

List<Hero> Team() {
    // A copy without the empty places, so callers may sort and erase freely.
    List<Hero> team = UIGameManager::Instance()->ToPlayRole;
    std::erase(team, nullptr);
    return team;
}

// The team must not be empty, for there would be no lowest hero to read.
int TeamLevel() { return std::ranges::min(Team(), {}, &HeroData::Level)->Level; }

int TeamPower() {
    int power = 0;
    for (auto& hero : Team()) power += hero->CalculatePower();
    return power;
}

int FragmentsMissing(const Hero& hero) {
    if (!HasNextStar(hero)) return 0;
    // With 50 needed and 38 held, 12 are missing. A surplus gives 0, not a negative number.
    return std::max(0, Roster()->getRoleQualityData(hero->Quality + 1)->Need - Held(hero->DebrisID));
}

// Keeps the price of the dearest star that is ready, not the sum. With 5000 gold and ready stars
// at 2000 and 3000, 3000 is kept and 2000 may go.
bool CanSpare(int gold) {
    int kept = 0;
    for (auto& hero : Team())
        if (HasNextStar(hero) && FragmentsMissing(hero) == 0)
            kept = std::max(kept, Roster()->getQualityUpGold(hero));
    return Held(AllItems::Gold) - kept >= gold;
}

void Use(std::initializer_list<std::string> controls) {
    for (auto& control : controls) {
        Press(control);
        Rest(0.1f);
    }
    // The show of new power goes by itself, so it is waited for; Dismiss then clears whatever else
    // has come up.
    WaitFor([] { return !Shown(P::ImprovePower_Window); });
    Dismiss();
}

void OpenHero(const Hero& hero) {
    // The panel alone is not enough, since it may be showing another hero.
    auto there = [&] { return Shown(P::HerosPanel) && HerosPanelManager::role == hero; };
    Dismiss();
    if (there()) return;
    OpenFromTown(P::TeamPanel, "Team");
    Press(CardOf(hero));
    Await(hero->RoleName, there);
    Dismiss();
}

void FeedChips(const Hero& hero, int level) {
    // Chips stop at kBreakLevel, where BreakThrough takes over.
    level = std::min({level, hero->MaxLevel(), HeroData::kBreakLevel});
    // Experience already gathered towards the next level is taken off the bill.
    int wanted = RoleDataManager::ExpBetween(hero->Level, level) - hero->RoleExp;
    auto chips = ItemDataManager::Instance()->ScreenItemList(ItemKind::ExpChip);
    if (wanted <= 0 || chips.empty()) return;
    OpenHero(hero);
    constexpr float kCountsLevels = 3;  // the preview takes no press meanwhile
    Press("HerosPanel/BtnAdd");
    Rest(kCountsLevels);
    Press("ChoiceleveLUpChip_Window/Chip0/ChipMinBtn");  // it opens with one chosen
    Rest(kCountsLevels);
    // The largest that fit first; what is then missing, from the smallest that is left.
    List<int> chosen(chips.size(), 0);
    // Counts on chips that are sorted from small to large. With ten each of 100, 500 and 2000 and
    // 2750 wanted, it takes one of 2000, one of 500 and two of 100, and 50 stay open.
    for (int i = chips.Count() - 1; i >= 0; i--) {
        chosen[i] = std::min(chips[i]->Amount, wanted / chips[i]->Value);
        wanted -= chosen[i] * chips[i]->Value;
    }
    // Closes the gap with small chips and may go a little over: in that example one more of 100
    // covers the last 50.
    for (int i = 0; i < chips.Count() && wanted > 0; i++)
        for (; wanted > 0 && chosen[i] < chips[i]->Amount; chosen[i]++) wanted -= chips[i]->Value;
    for (int i = chips.Count() - 1; i >= 0; i--) {
        std::string row = "ChoiceleveLUpChip_Window/Chip" + NumberText(i);
        // A whole stack takes one press on the maximum instead of one for each chip, but then the
        // preview needs its time to count.
        bool all = chosen[i] == chips[i]->Amount;
        for (int presses = all ? 1 : chosen[i]; presses > 0; presses--) {
            Tap(row + (all ? "/ChipMaxBtn" : "/ChipAddBtn"));
            Rest(all ? kCountsLevels : 0.1f);
        }
    }
    Rest(1);
    const std::pair before{hero->Level, hero->RoleExp};
    Use({"ChoiceleveLUpChip_Window/Foot/Sure"});
    Gained("chip meals", std::pair{hero->Level, hero->RoleExp} > before);
}

bool RestoreEnergy() {
    List<Shared<ItemData>> props = ItemDataManager::Instance()->GetProps();
    // Searches from the end, so the last restorer in the bag is used. Its cell is still counted
    // from the front.
    auto restorer = std::ranges::find(props.rbegin(), props.rend(), ItemKind::Restorer, &ItemData::ItemType);
    if (restorer == props.rend() || UseEnergyPowerManager::RemainTimes() == 0) return false;
    OpenFromTown(P::BackpackPanel, "Bag");
    Tap("ButtonLabel/Props");
    PressCell(*BackpackManager::Instance()->Package, props.IndexOf(*restorer));
    const int energy = Held(AllItems::Energy);
    Use({"BackpackPanel/ManagerButton", "UseEnergyPower_Window/Sure"});
    Gained("restorers", Held(AllItems::Energy) - energy);
    // Gained has counted this one already. Uses beyond what a default VipBouns grants are tallied
    // a second time under their own name.
    if (TimesToday("restorers") > VipBouns{}.addEnergyTimes) Played("VIP restorers");
    return true;
}

void GrowTeam() {
    OpenPacks();
    SpendDiamonds();
    SpendHonour();
    Summon();
    CallHeroes();
    List<Hero> team = Team();
    // Fewest stars first, so that the weakest get first call on gold and universal fragments.
    std::ranges::stable_sort(team, {}, &HeroData::Quality);
    for (auto& hero : team) {
        UseScrolls(hero);
        // Trading is for the first hero and for those that have as many stars as it has at that
        // moment.
        Advance(hero, hero->Quality == team[0]->Quality);
    }
    // Before the chips and the gear, so that a newcomer gets its share of both.
    PickTeam();
    ShareChips();
    TendGear();
    // Asked anew, because PickTeam may have changed the team.
    for (auto& hero : Team()) {
        RaiseSkills(hero);
        OpenTie(hero);
        BreakThrough(hero);
    }
    TrainReserves();
}

}  // namespace growth
