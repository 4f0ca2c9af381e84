#include "items/ui/GetGoodsWindowManager.h"

FIELDS(GetGoodsWindowManager, BasePanel<GetGoodsWindowManager>) {}
