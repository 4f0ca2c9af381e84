// The SDK's values on this device. Their keys are bound to the device's id.
#pragma once
#include "shell/base/Prelude.h"

class LPlayerUtils {
public:
    /// The device's id as it was at the first start.
    static std::string GetSavedImei();
    /// The preference entry under which a key's value lies.
    static std::string GetKey(const std::string& key);

    // Each save is on the disk when the call returns.
    static void Save(const std::string& key, const std::string& value);
    static void Save(const std::string& key, const char* value) { Save(key, std::string(value)); }
    static void Save(const std::string& key, int value);
    static void Save(const std::string& key, float value);
    static std::string GetString(const std::string& key, const std::string& defaultValue);
    /// 0 when the stored text is no whole number.
    static int GetInt(const std::string& key, int defaultValue);
    static float GetFloat(const std::string& key, float defaultValue);
    static bool HasKey(const std::string& key);

private:
    inline static std::string imei;
};
