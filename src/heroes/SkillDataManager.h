// Makes the skills that heroes, cards and zecters own, and raises their levels.
#pragma once
#include "heroes/rows/SkillData.h"
#include "shell/base/SingleMono.h"

struct HeroData;

class SkillDataManager : public SingleMono<SkillDataManager> {
public:
    /// Gold for leaving level 1, 2, ...
    const List<int> cost{3000, 10000, 30000, 60000, 100000};

    /// A copy of the table's skill at level 1; none for an id that the table lacks.
    Shared<SkillData> CreateSkill(int id);
    /// The row itself, to be read only, or none.
    Shared<SkillData> GetSkillBaseInfo(int skillID);

    bool CanSkillLevelUP(Shared<SkillData> skill);
    /// Throws at the top level: there is no price.
    int getSkillLevelUpCost(Shared<SkillData> skill);
    /// The price is paid by the caller. Saves the hero.
    void SkillLevelUp(Shared<HeroData> hero, Shared<SkillData> skill);
    /// A copy, one level higher.
    Shared<SkillData> getSkillAfterGradeUp(Shared<SkillData> skill);
    std::string getSkillDescribe(Shared<SkillData> skill);
    /// What the skill's level raises, with its value: "Physical damage 20".
    std::string GetAttackDes(Shared<SkillData> skill);
};
