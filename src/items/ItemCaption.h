#pragma once
#include <string>

#include "items/AllItems.h"

/// The name for under a picture: that of the item table ("Diamonds"), since the one of `GetItmeName` is made
/// for the middle of a sentence ("diamond"). What has no row there, like gear, has only the latter.
std::string ItemCaption(AnyItem item);
