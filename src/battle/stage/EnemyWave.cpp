/*
 * Lists the names of PointEnum and the fields of EnemyWave for the field macros.
 */
#include "battle/stage/EnemyWave.h"

#include "engine/core/Fields.h"

ENUM(PointEnum, GroundPoint, BossPoint, SpecialPoint);

FIELDS(EnemyWave) {
    FIELD(enemy); FIELD(count); FIELD(level); FIELD(money); FIELD(Slv); FIELD(ID); FIELD(isBoss); FIELD(deley);
    FIELD(birthPoint); FIELD(PointName);
}
