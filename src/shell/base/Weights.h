// The weighted draw. Each entry has a share of the rolls as wide as its weight, the first one from 0 on.
// Rules differ in how they roll, so they do that themselves: one that counts from 1 passes `roll - 1`.
#pragma once
#include <functional>

namespace Weights {

constexpr int kNone = -1;

/// `weightOf` is a member or a function, for entries that are not weights themselves.
template <class Entries, class WeightOf = std::identity>
int Sum(const Entries& entries, WeightOf weightOf = {}) {
    int sum = 0;
    for (const auto& entry : entries) sum += std::invoke(weightOf, entry);
    return sum;
}

/// The entry in whose share the roll falls; kNone beyond the last.
template <class Entries, class Roll, class WeightOf = std::identity>
int IndexAt(const Entries& entries, Roll roll, WeightOf weightOf = {}) {
    int index = 0;
    Roll end = 0;
    for (const auto& entry : entries) {
        end += std::invoke(weightOf, entry);
        if (roll < end) return index;
        index++;
    }
    return kNone;
}

}  // namespace Weights
