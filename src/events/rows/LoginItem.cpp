/*
 * Names the members of LoginItem for the engine's field table.
 */
#include "events/rows/LoginItem.h"

#include "engine/core/Fields.h"

FIELDS(LoginItem) {
    FIELD(id);
    FIELD(GoodsNum1);
    FIELD(GoodsId);
}
