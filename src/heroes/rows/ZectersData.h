#pragma once
#include <string>

#include "shell/base/Prelude.h"

struct ZecterAttribute;

/// A transformation item: a table row, or an owned copy with its attributes.
struct ZectersData {
    int ID = 0;
    std::string Name, Icon, Describe;
    int Quality = 1;
    int Price = 0, TotalExp = 0;
    float HP = 0, Attack = 0, PhysicsDefense = 0, MagicDefense = 0, Dodge = 0, CritChance = 0, CritDamage = 0;
    float ColdDown = 0, IgnoreDefense = 0;
    float Increase = 0;                       ///< what entry 0 of the attributes gains per quality
    List<Shared<ZecterAttribute>> Attribute;  ///< in the order gained

    /// What it is worth as material for another one.
    int Exp() const {
        constexpr Array<int, 5> kByQuality{{200, 1000, 5000, 25000, 125000}};
        return kByQuality.HasIndex(Quality - 1) ? kByQuality[Quality - 1] : 0;
    }
};

using ZecterData = ZectersData;  ///< as the plain hero record RoleData holds it
