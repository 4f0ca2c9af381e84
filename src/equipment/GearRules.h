// What the stores of equipment, zecters, runes and cards have in common.
#pragma once
#include "heroes/rows/FightAttribute.h"
#include "items/Consent.h"
#include "shell/base/Where.h"

namespace GearRules {

/// A stat of a kind of gear, its place in a hero's fight attributes, and what it gains a level.
template <class Gear>
struct Stat {
    float Gear::* own;
    FightAttribute::Stat total;
    float Gear::* growth = nullptr;
};

template <class Gear, class Stats>
void AddTo(FightAttribute& sum, const Gear& gear, const Stats& stats) {
    for (const auto& stat : stats) sum.*stat.total += gear.*stat.own;
}

template <class Gear, class Stats>
void Grow(Gear& gear, const Stats& stats, int levels) {
    for (const auto& stat : stats) gear.*stat.own += static_cast<float>(levels) * gear.*stat.growth;
}

/// Puts the thing into the first empty slot and tells which; -1 when there is none.
template <class T>
int PutInFreeSlot(List<Shared<T>>& slots, const Shared<T>& thing) {
    int slot = slots.IndexOf(nullptr);
    if (slot >= 0) slots[slot] = thing;
    return slot;
}

/// Takes the thing off the list (false), or appends it (true).
template <class T>
bool Toggle(List<T>& list, const T& thing) {
    if (list.Remove(thing)) return false;
    list.push_back(thing);
    return true;
}

/// What the things picked for a sale bring.
template <class T>
Sale SaleOf(const List<T>& chosen) {
    Sale sale;
    for (const T& thing : chosen) sale.Add(thing->Name, thing->Quality, thing->Price);
    return sale;
}

void PayForSale(int gold);

/// Pays for each chosen thing that is still in the bag, and takes it out.
template <class T, class Price>
void Sell(List<T>& bag, List<T> chosen, Price price) {
    for (const T& thing : chosen)
        if (bag.Remove(thing)) PayForSale(price(thing));
}

}  // namespace GearRules
