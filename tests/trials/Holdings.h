// What the player owns, as the running game has it: "item 1" -> 350, "hero 5004" -> its level, ...
#pragma once
#include <cstdint>
#include <map>
#include <string>

using Counts = std::map<std::string, int64_t>;

/// Without what comes by the clock alone.
Counts Holdings();
std::string ItemKey(int item);

/// One line, and back.
std::string ToLine(const Counts& counts);
Counts FromLine(const std::string& line);
/// What differs, from `before` to `after`.
Counts Change(const Counts& before, const Counts& after);
