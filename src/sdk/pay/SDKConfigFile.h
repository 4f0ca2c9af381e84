// The SDK's own configuration files: an updated copy in the player's data folder, else the one that comes
// with the game under data/.
#pragma once
#include "sdk/pay/LItem.h"
#include "sdk/pay/LPayConfigs.h"
#include "shell/base/Prelude.h"

class SDKConfigFile {
public:
    /// "" when there is none.
    static std::string Text(const std::string& name);
    static List<Shared<LItem>> ReadItems(const std::string& name);
    /// False when the text is no pay configuration.
    static bool ReadPayConfigs(const std::string& xml, LPayConfigs& configs);
};
