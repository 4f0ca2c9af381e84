// The SDK's own configuration files: an updated copy in the player's data folder, else the one that comes with the
// game under data/.
#pragma once
#include "sdk/LItem.h"
#include "sdk/LPayConfigs.h"

class SDKConfigFile {
public:
    /// "" when there is none.
    static std::string Text(const std::string& name);
    static std::vector<std::shared_ptr<LItem>> ReadItems(const std::string& name);
    /// False when the text is no pay configuration.
    static bool ReadPayConfigs(const std::string& xml, LPayConfigs& configs);
};
