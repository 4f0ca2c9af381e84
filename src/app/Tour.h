// A scripted run of the program: presses what a player would press and takes pictures. The script is
// content/devtools/tour.txt; its own head says how to write one.
#pragma once
#include <string>

class Tour {
public:
    /// Leaves numbered pictures in the folder and prints what went wrong. False when anything did.
    static bool Play(const std::string& folder);
};
