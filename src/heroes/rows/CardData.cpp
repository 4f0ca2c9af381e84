/*
 * Lists a card's members for generic code such as copying. The header only declares the attribute
 * and skill types, so their own headers are included here to make them complete.
 */
#include "heroes/rows/CardData.h"

#include "engine/core/Fields.h"
#include "heroes/rows/CardAttribute.h"
#include "heroes/rows/SkillData.h"

FIELDS(CardData) {
    FIELD(id);
    FIELD(name);
    FIELD(icon);
    FIELD(Quality);
    FIELD(HP);
    FIELD(Attack);
    FIELD(PhysicsDefense);
    FIELD(MagicDefense);
    FIELD(Dodge);
    FIELD(CritChance);
    FIELD(CritDamage);
    FIELD(ColdDown);
    FIELD(IgnoreDefense);
    FIELD(AntiPd);
    FIELD(AntiMd);
    FIELD(AntiCri);
    FIELD(HitRate);
    FIELD(AntiIgoD);
    FIELD(AntiCriDmg);
    FIELD(Skill);
    FIELD(Attribute);
    FIELD(cardSkill);
}
