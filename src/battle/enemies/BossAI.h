// The script of a special boss. One a level: the template "BossSetting/AI/<level>_ai".
#pragma once
#include "battle/actors/RoleRecords.h"

enum class BossAiTrgType {
    None = 0,
    HpTrg = 1,  ///< the boss's health chooses the step
};

struct BossAi {
    BossAiTrgType TrgType = BossAiTrgType::None;
    List<Shared<AiData>> Aidatas;  ///< from full health downwards
};

struct LevelBossAI {
    int MapID = 0;
    BossAi AI;
};

/// Holds a level's script on its template. A battle changes its steps, so it takes a copy (CloneRecord).
class BossAISeriable : public Component {
public:
    Shared<LevelBossAI> bossAI;
};

/// Several scripts side by side, for whoever writes them. Battles don't read it.
class BossAITable : public Component {
public:
    List<LevelBossAI> bossAIs;
};
