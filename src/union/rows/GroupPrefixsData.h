#pragma once
#include <string>

/// Contribution that a title level needs.
struct GroupPrefixsData {
    int contribution = 0;
    std::string prefix;
    int level = 0, id = 0;
};
