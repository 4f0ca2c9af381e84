/*
 * Lists the members of a hero, inherited stats included, for generic code such as deep copying,
 * and holds two plain calculations: handing progress from one record to another, and weighing
 * stats into one power number.
 */
#include "heroes/rows/HeroData.h"

#include "engine/core/Fields.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/SkillData.h"
#include "heroes/rows/SkinPowerGemData.h"
#include "heroes/rows/ZectersData.h"

FIELDS(HeroData) {
    FIELD(RoleID);
    FIELD(DebrisID);
    FIELD(skins);
    FIELD(RoleName);
    FIELD(RoleIcon);
    FIELD(BackIcon);
    FIELD(RoleModel);
    FIELD(Describe);
    FIELD(Species);
    FIELD(AttackType);
    FIELD(Rarity);
    FIELD(SkinLevel);
    FIELD(SkinRarity);
    FIELD(SkinDebris);
    FIELD(HP);
    FIELD(Attack);
    FIELD(PhysicsDefense);
    FIELD(MagicDefense);
    FIELD(AntiMd);
    FIELD(AntiCri);
    FIELD(AntiIgoD);
    FIELD(AntiCriDmg);
    FIELD(HitRate);
    FIELD(AntiPd);
    FIELD(Speed);
    FIELD(Dodge);
    FIELD(IgnoreDefense);
    FIELD(CritChance);
    FIELD(CritDamage);
    FIELD(AbnormalCondition);
    FIELD(HPInc);
    FIELD(AttackInc);
    FIELD(PhysicsDefenseInc);
    FIELD(MagicDefenseInc);
    FIELD(HPWeighing);
    FIELD(AttactWeighing);
    FIELD(HPWeighingsuper);
    FIELD(AttactWeighingsuper);
    FIELD(ColdDown);
    FIELD(Ability);
    FIELD(CaptainSkill);
    FIELD(Skill);
    FIELD(SkillBox);
    FIELD(Passive);
    FIELD(AddSkill);
    FIELD(IsNewRole);
    FIELD(Level);
    FIELD(Quality);
    FIELD(isOwn);
    FIELD(RoleExp);
    FIELD(curSkin);
    FIELD(breakExp);
    FIELD(CurrentHP);
    FIELD(SkinEquipmentDic);
    // The shared lists need their own macro: plain assignment would leave both records holding the
    // same entries, so a change to one would show in the other. The deep copy builds a new list
    // instead.
    FIELD_SHARED_LIST(Equipments);
    FIELD(Cards);
    FIELD_SHARED_LIST(Rune);
    FIELD(Zecter);
    FIELD(OwnSkills);
    FIELD_SHARED_LIST(tiesLevel);
    FIELD(currentPower);
}

// Only these four numbers move; equipment, cards, skills and ties stay as they are in this record.
void HeroData::TakeProgress(const HeroData& from) {
    Level = from.Level;
    Quality = from.Quality;
    RoleExp = from.RoleExp;
    breakExp = from.breakExp;
}

int CombatPower(const FightAttribute& stats) {
    // HP 10000, Attack 500 and both defences at 20 give 400 + 500 + 520 = 1420. ColdDown is
    // multiplied by 30 to get back to points, so 1 is worth 450. Speed and AbnormalCondition do
    // not count.
    return ToInt(0.04f * stats.HP + stats.Attack + 13 * (stats.PhysicsDefense + stats.MagicDefense) +
                 3 * stats.CritDamage + 13 * (stats.Dodge + stats.CritChance) + 13 * stats.IgnoreDefense +
                 13 * (stats.AntiPd + stats.AntiMd) +
                 15 * (stats.AntiCri + stats.HitRate + 30 * stats.ColdDown) + 24 * stats.AntiIgoD +
                 11 * stats.AntiCriDmg);
}
