/*
 * Builds the SDK's folder paths on top of the two roots that the engine's file layer gives.
 */
#include "sdk/LPathConfig.h"

#include "engine/storage/Files.h"

std::string LPathConfig::PATH_DIR_LOCAL() { return Files::PackageFolder(); }
std::string LPathConfig::PATH_DIR_EXTERN() { return Files::DataFolder(); }
std::string LPathConfig::PATH_DIR_TEMP() { return Files::DataFolder() + "/temp/"; }

// Each result ends in a slash, so a file name can be appended directly.
std::string LPathConfig::getDirPath(ConfigType type) {
    switch (type) {
        case ConfigType::XML:
            return PATH_DIR_EXTERN() + "/XML/";
        case ConfigType::PREFAB:
            return PATH_DIR_EXTERN() + "/PREFAB/";
        case ConfigType::TEXT:
            return PATH_DIR_EXTERN() + "/TEXT/";
        case ConfigType::IMAGE:
            return PATH_DIR_EXTERN() + "/IMG/";
        default:
            // NONE ends up here and gives the data folder itself.
            return PATH_DIR_EXTERN() + "/";
    }
}
