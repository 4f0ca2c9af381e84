/*
 * Lists the members of a stage row by name for the Fields machinery. StageDrops::Check reads MapID
 * and DropThingsID under the same spelling, so a rename must reach both.
 */
#include "stages/rows/MapData.h"

#include "engine/core/Fields.h"

FIELDS(MapData) {
    FIELD(MapID);
    FIELD(MapName);
    FIELD(MapChapter);
    FIELD(MapLevel);
    FIELD(MapDescribe);
    FIELD(EnemyIcon);
    FIELD(BossID);
    FIELD(DropThingsID);
    FIELD(DropThingsProbability);
    FIELD(DropDebrisID);
    FIELD(DropDebrisProbability);
    FIELD(CardQuality);
    FIELD(ZecterQuality);
    FIELD(MarkedBlow);
    FIELD(PlayerExp);
    FIELD(RoleExp);
    FIELD(Money);
    FIELD(power);
    FIELD(CurrentDropTimes);
    FIELD(MaxDropTimes);
    FIELD(Firstdrop);
    FIELD(DropNum);
    FIELD(Scene1);
    FIELD(Scene2);
    FIELD(Scene3);
    FIELD(Scene4);
    FIELD(Scene5);
    // Pairs with HeroProbability by place, as DrawIntruder relies on.
    FIELD(HeroId);
    FIELD(HeroProbability);
}
