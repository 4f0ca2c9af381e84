/*
 * Names the members of Achievement one by one for the engine's field table, so that code which
 * knows only a name can reach them. The texts, conditions and awards come first, and the player's
 * own progress follows from isReached on. A member without an entry here stays unknown to that
 * table.
 */
#include "events/rows/Achievement.h"

#include "engine/core/Fields.h"

FIELDS(Achievement) {
    FIELD(ID);
    FIELD(Name);
    FIELD(Describe);
    FIELD(MissionTag);
    FIELD(MissionType);
    FIELD(LevelID);
    FIELD(LevelType);
    FIELD(LevelPassedTimes);
    FIELD(EquipmentID);
    FIELD(EquipmentQuality);
    FIELD(EquipmentLevelUpTimes);
    FIELD(EquipmentAmount);
    FIELD(RoleID);
    FIELD(RoleLevel);
    FIELD(RoleQuality);
    FIELD(RoleAmount);
    FIELD(RuneQuality);
    FIELD(RuneAmount);
    FIELD(PlayerLevel);
    FIELD(CardQuality);
    FIELD(CardAmount);
    FIELD(DailyAmount);
    FIELD(AwardGold);
    FIELD(AwardDiamond);
    FIELD(AwardVigor);
    FIELD(AwardPlayerExp);
    FIELD(AwardItemID);
    FIELD(AwardItemNumber);
    FIELD(Teach);
    FIELD(isReached);
    FIELD(isAwardGet);
    FIELD(isTeachFinish);
    FIELD(isShow);
    FIELD(passedTimes);
    FIELD(intensifyTimes);
}
