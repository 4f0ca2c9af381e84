/*
 * Lists the enum names and fields of the boss script records for reflection.
 */
#include "battle/enemies/BossAI.h"

ENUM(BossAiTrgType, None, HpTrg);

FIELDS(BossAi) {
    FIELD(TrgType);
    FIELD(Aidatas);
}
FIELDS(LevelBossAI) {
    FIELD(MapID);
    FIELD(AI);
}
FIELDS(BossAISeriable) { FIELD(bossAI); }
FIELDS(BossAITable) { FIELD(bossAIs); }
