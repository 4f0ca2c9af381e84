#pragma once
#include <vector>

/// A column of whole numbers whose pieces that are no numbers are left out. In a std::vector<int> column each piece
/// must be one.
struct IntList : std::vector<int> {
    using std::vector<int>::vector;
};
