// Commands that developers type in place of a redeem code, after a prefix. Only the channels and accounts
// that the settings name may do so.
#pragma once
#include <string>

class DeveloperCommands {
public:
    static bool IsOne(const std::string& code);
    /// A command that can't be read does nothing.
    static void Run(const std::string& code);
};
