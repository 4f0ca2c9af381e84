/*
 * Registers the members of a daily task row through FIELDS; UnionTasks reads the claims and
 * payments from it.
 */
#include "union/rows/GroupTaskData.h"

#include "engine/core/Fields.h"

FIELDS(GroupTaskData) {
    FIELD(id);
    FIELD(task);
    FIELD(name);
    FIELD(describe);
    FIELD(task_type);
    FIELD(damage);
    FIELD(pass_time);
    FIELD(day_time);
    FIELD(diamond);
    FIELD(gold);
    FIELD(contribution);
    FIELD(money);
}
