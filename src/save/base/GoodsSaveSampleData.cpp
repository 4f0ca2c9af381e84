/*
 * Lists both texts as fields under their own short names.
 */
#include "save/base/GoodsSaveSampleData.h"

#include "engine/core/Fields.h"

FIELDS(GoodsSaveSampleData) {
    FIELD(bD);
    FIELD(aS);
}
