#pragma once
#include "items/AllItems.h"

/// What follows when there is too little of it: the ways to more, the same wherever it runs short.
void OfferMore(AnyItem item, int needed);
