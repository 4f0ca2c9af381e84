#include "union/rows/GroupShop.h"

#include "engine/core/Fields.h"

FIELDS(GroupShop) {
    FIELD(id);
    FIELD(type);
    FIELD(itemid);
    FIELD(number);
    FIELD(limit);
    FIELD(cost_type);
    FIELD(cost);
}
