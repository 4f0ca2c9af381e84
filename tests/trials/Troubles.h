// What may befall an actor in the middle of a battle.
#pragma once
#include <string>

#include "battle/actors/RoleBase.h"

struct Trouble {
    std::string name;
    void (*begin)(RoleBase& victim);
    void (*end)() = nullptr;  ///< for those that don't end by themselves
};

/// A second or so after `begin` comes `end`. Some befall the hero in control, whoever the victim is.
const List<Trouble>& Troubles();
