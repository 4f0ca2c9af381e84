/*
 * Hands out skills built from the table's rows and handles their levels. CreateSkill makes a
 * separate skill at level 1, SkillLevelUp raises a hero's skill in place and saves, and
 * getSkillAfterGradeUp works on a copy so that the next level can be shown beforehand.
 */
#include "heroes/SkillDataManager.h"

#include "data/DataManager.h"
#include "save/SaveDatas.h"

Shared<SkillData> SkillDataManager::GetSkillBaseInfo(int skillID) {
    return DataManager::Instance()->Skills.Get(skillID);
}

Shared<SkillData> SkillDataManager::CreateSkill(int id) {
    auto row = GetSkillBaseInfo(id);
    if (!row) return nullptr;
    // The copy gives each hero a level of its own and leaves the table's row alone.
    auto skill = MakeShared<SkillData>(*row);
    skill->Level = 1;
    return skill;
}

bool SkillDataManager::CanSkillLevelUP(Shared<SkillData> skill) {
    return skill->Level < SkillData::kTopLevel && skill->SkillType != SkillData::kPassiveType &&
           skill->SkillType != SkillData::kCaptainType;
}

// Levels start at 1 and the costs at index 0, so leaving level 1 costs cost[0].
int SkillDataManager::getSkillLevelUpCost(Shared<SkillData> skill) { return cost[skill->Level - 1]; }

void SkillDataManager::SkillLevelUp(Shared<HeroData> hero, Shared<SkillData> skill) {
    if (!skill || skill->SkillType == SkillData::kPassiveType) return;
    skill->Level = std::min(SkillData::kTopLevel, skill->Level + 1);
    // The save writes the roster's entry, so the skill must belong to that hero.
    SaveDatas::Instance()->SaveRole(hero, true, true);
}

Shared<SkillData> SkillDataManager::getSkillAfterGradeUp(Shared<SkillData> skill) {
    auto next = MakeShared<SkillData>(*skill);
    next->Level++;
    return next;
}

std::string SkillDataManager::getSkillDescribe(Shared<SkillData> skill) { return skill->Describe; }

std::string SkillDataManager::GetAttackDes(Shared<SkillData> skill) {
    static const List<std::string> labels{"Physical damage ", "Energy damage ", "Additional recovery ",
                                          "变身时间延长 ",    "分身伤害增加 ",  "效果时间延长 "};
    // An unknown type yields the number without a label.
    bool known = skill->AttackType >= 0 && skill->AttackType < labels.Count();
    return (known ? labels[skill->AttackType] : "") + std::to_string(skill->CurrentHurtRateAdd());
}
