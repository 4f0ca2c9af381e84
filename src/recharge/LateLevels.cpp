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

/// The heroes whose orders are open, the last one first. Should their record be lost, the player's first
/// hero.
List<int> Waiting() {
    List<int> heroes = OpenOrders::About(LateLevels::kChargePoint);
    const Rows<HeroData> owned = RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleIsOwn);
    if (heroes.empty() && !owned.empty()) heroes.push_back(owned[0]->BaseID());
    return heroes;
}

void AskWhetherFor(int index) {
    List<int> heroes;
    for (int waiting : Waiting())
        if (!heroes.Contains(waiting)) heroes.push_back(waiting);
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
