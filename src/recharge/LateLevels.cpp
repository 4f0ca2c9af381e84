#include "recharge/LateLevels.h"

#include "heroes/RoleDataManager.h"
#include "items/Deals.h"
#include "recharge/Offers.h"
#include "recharge/OpenOrders.h"
#include "save/MPlayerPrefs.h"
#include "shell/base/Say.h"

namespace {

constexpr const char* kOwed = "levelsOwed";

int Owed() { return MPlayerPrefs::GetInt(kOwed); }

void Give(int hero) {
    if (Owed() < 1) return;  // an older question
    MPlayerPrefs::SetInt(kOwed, Owed() - 1);
    OpenOrders::End(LateLevels::kChargePoint, hero);
    Deals::Deliver(Offers::TenLevels(hero));
}

bool CanRise(const Shared<HeroData>& hero) { return hero && hero->Level < hero->MaxLevel(); }

/// The heroes whose orders are open, the last one first. Should their record be lost, the player's first
/// hero. Levels are wasted on one at the top; while all are, they stay owed.
List<int> Waiting() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    List<int> heroes = OpenOrders::About(LateLevels::kChargePoint);
    std::erase_if(heroes, [&](int id) { return !CanRise(roster->FindRoleInRolelist(id)); });
    if (!heroes.empty()) return heroes;
    const Rows<HeroData> owned = roster->ScreenRole(AttributeEnum::RoleIsOwn);
    const auto first = std::ranges::find_if(owned, CanRise);
    if (first != owned.end()) heroes.push_back((*first)->BaseID());
    return heroes;
}

void AskWhetherFor(int index) {
    List<int> heroes;
    for (int waiting : Waiting())
        if (!heroes.Contains(waiting)) heroes.push_back(waiting);
    if (heroes.empty()) return;  // all have reached the top since the last question
    const int hero = heroes[index % heroes.Count()];
    Ask("Ten levels that you paid for have arrived. Are they for " + GoodsInfo(hero, 1, 1).TypeName() + "?",
        {"confirm",
         [hero] {
             Give(hero);
             LateLevels::Settle();
         }},
        {"Another hero", [index] { AskWhetherFor(index + 1); }});
}

}  // namespace

void LateLevels::Owe() {
    MPlayerPrefs::SetInt(kOwed, Owed() + 1);
    Settle();
}

void LateLevels::Settle() {
    while (Owed() > 0) {
        const List<int> heroes = Waiting();
        if (heroes.empty()) return;
        const bool certain =
            Owed() >= heroes.Count() || std::ranges::count(heroes, heroes[0]) == heroes.Count();
        if (!certain) return AskWhetherFor(0);
        Give(heroes[0]);
    }
}
