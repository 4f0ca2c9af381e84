#pragma once
#include "heroes/rows/FightAttribute.h"
#include "heroes/rows/HeroData.h"

/// One hero of the opponent's team, rebuilt from their snapshot.
struct PVPEnemyData {
    Shared<HeroData> roleData = MakeShared<HeroData>();
    FightAttribute fightAttribute;
    List<Shared<SkillData>> cardSkill;  ///< the opponent's cards, as passive skills
};

/// The opponent's team for the next fight, by slot.
inline Array<PVPEnemyData, 3> Opponents;
/// The slot of the first hero with this id; 0, with a line in the log, when there is none.
int OpponentSlot(int roleID);
