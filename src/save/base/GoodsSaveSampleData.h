#pragma once
#include <string>

/// An item as old versions saved it: its numbers and its attributes, each as a text of their own.
struct GoodsSaveSampleData {
    std::string bD, aS;
};
