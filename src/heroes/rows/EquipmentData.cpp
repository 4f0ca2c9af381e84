/*
 * Lists the members of a piece of equipment for generic code, and ties its level cap to the
 * player. Table columns and the owner's state, such as level and wearer, stand in one list, since
 * a row and an owned copy share the type.
 */
#include "heroes/rows/EquipmentData.h"

#include "save/PlayerDataManager.h"

FIELDS(EquipmentData) {
    FIELD(ID);
    FIELD(Name);
    FIELD(Icon);
    FIELD(Describe);
    FIELD(Part);
    FIELD(Quality);
    FIELD(Price);
    FIELD(Level);
    FIELD(Race);
    FIELD(Attribute1);
    FIELD(Attribute2);
    FIELD(HP);
    FIELD(Attack);
    FIELD(PhysicsDefense);
    FIELD(MagicDefense);
    FIELD(Dodge);
    FIELD(IgnoreDefense);
    FIELD(CritChance);
    FIELD(ColdDown);
    FIELD(HPInc);
    FIELD(AttackInc);
    FIELD(PhysicsDefenseInc);
    FIELD(MagicDefenseInc);
    FIELD(DodgeInc);
    FIELD(IgnoreDefenseInc);
    FIELD(CritChanceInc);
    FIELD(ColdDownInc);
    FIELD(AntiPd);
    FIELD(AntiMd);
    FIELD(AntiCri);
    FIELD(HitRate);
    FIELD(AntiIgoD);
    FIELD(AntiCriDmg);
    FIELD(UpId);
    FIELD(UpPrice);
    FIELD(AttributeId);
    FIELD(AttributeValue);
    FIELD(changeAttributeID);
    FIELD(isEquip);
    FIELD(belongTo);
}

// Read afresh on each call, so the cap rises with the player: at player level 37 a piece stops at
// 37.
int EquipmentData::MaxLevel() const { return PlayerDataManager::Instance()->Player.Level; }
