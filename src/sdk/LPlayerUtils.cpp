/*
 * Keeps SDK values in the preferences, each under the caller's key followed by a saved device id.
 * That id is a preference too, under its plain name, and stays in memory once read. Numbers are
 * stored as text, so their saves and reads go through the string versions.
 */
#include "sdk/LPlayerUtils.h"

#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"

std::string LPlayerUtils::GetSavedImei() {
    if (imei.empty()) imei = Preferences::GetText("imei");
    if (imei.empty()) {
        // Saved at once, because a different id later would change every key and leave the stored
        // values out of reach.
        imei = Device::UniqueId();
        Preferences::SetText("imei", imei);
        Preferences::Flush();
    }
    return imei;
}

std::string LPlayerUtils::GetKey(const std::string& key) { return key + GetSavedImei(); }

void LPlayerUtils::Save(const std::string& key, const std::string& value) {
    Preferences::SetText(GetKey(key), value);
    Preferences::FlushAfterFrame();
}
void LPlayerUtils::Save(const std::string& key, int value) { Save(key, NumberText(value)); }
void LPlayerUtils::Save(const std::string& key, float value) { Save(key, NumberText(value)); }

std::string LPlayerUtils::GetString(const std::string& key, const std::string& defaultValue) {
    return Preferences::GetText(GetKey(key), defaultValue);
}

int LPlayerUtils::GetInt(const std::string& key, int defaultValue) {
    // The default is for a missing key only; stored text that does not parse gives 0.
    if (!HasKey(key)) return defaultValue;
    int value;
    return ParseInt(GetString(key, ""), value) ? value : 0;
}

float LPlayerUtils::GetFloat(const std::string& key, float defaultValue) {
    if (!HasKey(key)) return defaultValue;
    float value;
    return ParseFloat(GetString(key, ""), value) ? value : 0;
}

bool LPlayerUtils::HasKey(const std::string& key) { return Preferences::Has(GetKey(key)); }
