// All that the running game holds of the player, field by field: "hero 5004 level" -> "12", "item 1" ->
// "350". It is taken from the models and not from the save, so that the two can be compared.
#pragma once
#include <map>
#include <string>

using State = std::map<std::string, std::string>;

/// Changes nothing, but for records that are read at their first use. `whole` also makes the models that the
/// game has not needed yet.
State Held(bool whole);
