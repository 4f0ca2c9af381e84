/*
 * Defines the panel, which adds no fields to BasePanel.
 */
#include "items/GetGoodsWindowManager.h"

FIELDS(GetGoodsWindowManager, BasePanel<GetGoodsWindowManager>) {}

