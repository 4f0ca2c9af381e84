#pragma once
#include "heroes/rows/FightAttribute.h"
#include "heroes/rows/HeroData.h"

/// One hero of the opponent's team, rebuilt from their snapshot.
struct PVPEnemyData {
    Shared<HeroData> roleData = MakeShared<HeroData>();
    FightAttribute fightAttribute;
    List<Shared<SkillData>> cardSkill;  ///< the opponent's cards, as passive skills
};
