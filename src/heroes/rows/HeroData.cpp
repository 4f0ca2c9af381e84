#include "heroes/rows/HeroData.h"

#include "engine/core/Fields.h"
#include "equipment/rows/EquipmentData.h"
#include "equipment/rows/ZectersData.h"
#include "gear/rows/CardData.h"
#include "gear/rows/RunesData.h"
#include "gear/rows/SkinPowerGemData.h"
#include "heroes/rows/SkillData.h"
#include "hub/UIGameManager.h"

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
    FIELD(Equipments);
    FIELD(Cards);
    FIELD(Rune);
    FIELD(Zecter);
    FIELD(OwnSkills);
    FIELD(tiesLevel);
    FIELD(currentPower);
}

int HeroData::CalculatePower() {
    UNBUILT("HeroData.CalculatePower");
    return 0;
}

void HeroData::SetLastPower() {
    auto [last, isFirst] = UIGameManager::lastPowerDic.try_emplace(skins.at(0));
    if (currentPower == 0) currentPower = isFirst ? CalculatePower() : last->second;
    last->second = currentPower;
}
