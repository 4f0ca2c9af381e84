// Ten levels that were paid for while the game did not hear of it. The store names only the charge point, so
// it may be uncertain for which hero they were: then the player is asked, again after a restart.
#pragma once

namespace LateLevels {

constexpr int kChargePoint = 44;

/// One order more has come.
void Owe();
/// Gives what is certain, and asks about the rest.
void Settle();

}  // namespace LateLevels
