#include "heroes/SkillDataManager.h"

#include "data/DataManager.h"

Shared<SkillData> SkillDataManager::CreateSkill(int id) {
    auto skill = DataManager::Clone(DataManager::Instance()->Skills.Get(id));
    if (!skill) throw std::out_of_range("there is no skill " + std::to_string(id));
    skill->Level = 1;
    return skill;
}
