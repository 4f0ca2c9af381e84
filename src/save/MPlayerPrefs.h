// Small named values that travel with the archive: flags, counters, dates, daily limits.
#pragma once
#include "shell/base/Prelude.h"

class MPlayerPrefs {
public:
    static std::string GetString(const std::string& name, const std::string& otherwise = "");
    static int GetInt(const std::string& name, int otherwise = 0);
    static float GetFloat(const std::string& name, float otherwise = 0);
    /// Names hold neither ";" nor "="; in a text both are dropped.
    static void SetString(const std::string& name, const std::string& value, bool send = true);
    static void SetInt(const std::string& name, int value);
    static void SetFloat(const std::string& name, float value);
    /// In these tables, in the SDK's store or in the preferences.
    static bool HasKey(const std::string& name);
    static void DeleteKey(const std::string& name, bool send = true);

    /// Table 0 holds texts, 1 whole numbers, 2 decimal numbers.
    static void Save(int table);
    static void Read();
    /// The next use reads the tables again.
    static void ResetData();
    static std::string get30String();
    static std::string get31String();
    static std::string get32String();
};
