/*
 * Lists the members of an expedition task row for the field macros; each name has to match the
 * struct's member, PareProb included.
 */
#include "hometown/rows/BuildQuest.h"

#include "engine/core/Fields.h"

FIELDS(BuildQuest) {
    FIELD(Id);
    FIELD(BuildId);
    FIELD(QName);
    FIELD(Level);
    FIELD(Quality);
    FIELD(PicName);
    FIELD(QProb);
    FIELD(Qtime);
    FIELD(Constant);
    FIELD(ConstantNum);
    FIELD(ConstantProb);
    FIELD(ItemId);
    FIELD(ItemNum);
    FIELD(ItemProb);
    FIELD(RareId);
    FIELD(RareNum);
    FIELD(PareProb);
    FIELD(RewardPreview);
    FIELD(BigProb);
}
