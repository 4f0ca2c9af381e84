/*
 * Names the members of EpicMissionInfo for the engine's field table: texts first, then the
 * condition's numbers, then the reward; a new member needs an entry here too.
 */
#include "events/rows/EpicMissionInfo.h"

#include "engine/core/Fields.h"

FIELDS(EpicMissionInfo) {
    FIELD(ID);
    FIELD(Name);
    FIELD(TaskName);
    FIELD(TaskInfo);
    FIELD(TaskReward);
    FIELD(Type);
    FIELD(ArerType);
    FIELD(Count);
    FIELD(EquipmentId);
    FIELD(EquipmentLv);
    FIELD(RoleId);
    FIELD(RoleStar);
    FIELD(RuneColor);
    FIELD(RuneCount);
    FIELD(CardStar);
    FIELD(CardCount);
    FIELD(ZecterStar);
    FIELD(ZecterCount);
    FIELD(ItemId);
    FIELD(ItemCount);
    FIELD(RewardItem);
    FIELD(RewardItemCount);
}
