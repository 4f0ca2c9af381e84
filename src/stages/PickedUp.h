#pragma once
#include "items/GoodsInfo.h"

/// What the heroes picked up in the last battle: one entry for each item and quality.
inline List<GoodsInfo> PickedUp;
