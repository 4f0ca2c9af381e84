// Videos for what has run short: recharge/ui/AdsEgySupManager.cpp knows them.
#pragma once
#include "items/AllItems.h"
#include "shell/base/Prelude.h"

namespace VideoSupport {

/// Opens the offer of a video that brings some of the currency; empty when there is none today.
Callback<> OfferFor(AnyItem currency);

}  // namespace VideoSupport
