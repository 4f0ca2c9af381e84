#pragma once
#include <string>

#include "shell/base/Prelude.h"

/// A piece of equipment: a table row, or an owned copy with its own level.
struct EquipmentData {
    int ID = 0;
    std::string Name, Icon, Describe;
    int Part = 0;  ///< 1..4
    int Quality = 1;
    int Price = 0, Level = 0, Race = 0, Attribute1 = 0, Attribute2 = 0;
    float HP = 0, Attack = 0, PhysicsDefense = 0, MagicDefense = 0, Dodge = 0, IgnoreDefense = 0,
          CritChance = 0;
    float ColdDown = 0;
    float HPInc = 0;  ///< growth per level
    float AttackInc = 0, PhysicsDefenseInc = 0, MagicDefenseInc = 0, DodgeInc = 0, IgnoreDefenseInc = 0;
    float CritChanceInc = 0, ColdDownInc = 0, AntiPd = 0, AntiMd = 0, AntiCri = 0, HitRate = 0, AntiIgoD = 0;
    float AntiCriDmg = 0;
    List<int> UpId;   ///< what a break-through can turn it into
    int UpPrice = 0;  ///< plasma
    int AttributeId = 0, AttributeValue = 0;
    List<int> changeAttributeID;  ///< extra attributes, in the order gained
    bool isEquip = false;
    int belongTo = 0;  ///< base id of the wearer, 0: in the bag

    /// No piece is raised beyond the player's level.
    int MaxLevel() const;
};

using Equipment = EquipmentData;  ///< as the plain hero record RoleData holds it
