// The player's account at the maker, as the SDK tells it.
#pragma once
#include "shell/base/Prelude.h"

struct SDKAccount {
    std::string uid, username, nickname;
    /// All fields are empty when `data` is no JSON object.
    static SDKAccount Parse(const std::string& data);
};
