// Makes the skills that heroes, cards and zecters own.
#pragma once
#include "heroes/rows/SkillData.h"
#include "shell/base/SingleMono.h"

class SkillDataManager : public SingleMono<SkillDataManager> {
public:
    /// A copy of the table's skill at level 1. Throws std::out_of_range for an id that the table lacks.
    Shared<SkillData> CreateSkill(int id);
};
