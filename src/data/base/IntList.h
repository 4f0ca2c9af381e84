#pragma once
#include "shell/base/Prelude.h"

/// A column of whole numbers whose pieces that are no numbers are left out. In a List<int> column each piece
/// must be one.
struct IntList : List<int> {
    using List<int>::List;
};

/// A list like any other, but with a descriptor of its own, by which the tables' reader knows it.
template <>
inline const Kind& engine::KindOf<IntList>() {
    static const Kind kind = KindOf<List<int>>();
    return kind;
}
