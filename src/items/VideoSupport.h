// Videos for what has run short in a buying panel: recharge/ui/AdsEgySupManager.cpp knows them.
#pragma once
#include "items/AllItems.h"
#include "shell/base/Prelude.h"

namespace VideoSupport {

/// What a deal does when it can't be paid; empty when no video can be offered.
Callback<> OfferFor(AnyItem currency);
/// A buying panel calls it as it hides: each currency is offered once a visit.
void ClearOffers();

}  // namespace VideoSupport
