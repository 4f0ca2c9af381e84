// Many pictures side by side, to compare them at a glance.
#pragma once
#include <string>
#include <vector>

/// Lays the PNG files out nine to a sheet, each under its name, as STEM-1.png, STEM-2.png, ... The engine
/// draws the sheets, in place of the world that was there. False when one could not be read or written.
bool WriteSheets(const std::vector<std::string>& pictures, const std::string& stem);
