// Arithmetic on counts of goods, which ends at the limits of an int instead of wrapping round.
#pragma once
#include <algorithm>
#include <climits>
#include <cstdint>

constexpr int Capped(int64_t count) { return static_cast<int>(std::clamp<int64_t>(count, INT_MIN, INT_MAX)); }
constexpr int CappedSum(int a, int b) { return Capped(int64_t{a} + b); }
constexpr int CappedProduct(int a, int b) { return Capped(int64_t{a} * b); }
