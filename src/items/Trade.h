// Tokens of an event for a good.
#pragma once
#include "items/Deal.h"

/// `shortage` is told when there are too few tokens.
Deal Trade(const GoodsInfo& tokens, const GoodsInfo& good, const char* shortage, OUTPUTTYPE source);
