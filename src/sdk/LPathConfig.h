// The folders of the SDK.
#pragma once
#include "shell/base/Prelude.h"

enum class ConfigType { NONE = 0, XML = 1, PREFAB = 2, TEXT = 3, IMAGE = 4 };

class LPathConfig {
public:
    static std::string PATH_DIR_LOCAL();   ///< read-only files that come with the game
    static std::string PATH_DIR_EXTERN();  ///< the player's data
    static std::string PATH_DIR_TEMP();
    static std::string getDirPath(ConfigType type);
};
