// What the guild's red packets bring this player: one share of each.
#pragma once
#include "net/replies/UnionReplies.h"

namespace RedPackets {

/// A share of it was granted on this device.
bool IsTaken(const PackInfo& packet);
/// Asks the service for a share and grants it. `then` hears the reply, and whether the share is new.
void Grab(const PackInfo& packet, Callback<const GetRedPackJson&, bool> then);

}  // namespace RedPackets
