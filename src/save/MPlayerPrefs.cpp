/*
 * Keeps named texts, whole numbers and decimal numbers in three tables in memory, each stored as
 * one text under its own archive key. Getters and setters first call Read, which loads all three
 * once and then does nothing until ResetData. A getter that misses its table falls back to the
 * device preferences and moves what it finds there into the table. Each change writes the whole
 * text of its table again through Save.
 */
#include "save/MPlayerPrefs.h"

#include "engine/storage/Preferences.h"
#include "save/SaveDataManager.h"
#include "sdk/LPlayerUtils.h"

// Read and Save pick a key by table number, so the order here must match theirs.
static const char* const SAVE_PREFS_DATA[] = {"30", "31", "32"};
static Dictionary<std::string, std::string> tempStringData;
static Dictionary<std::string, int> tempIntData;
static Dictionary<std::string, float> tempFloatData;
static bool yetRead = false;

static const std::string& TextOf(const std::string& v) { return v; }
static std::string TextOf(int v) { return std::to_string(v); }
static std::string TextOf(float v) { return NumberText(v); }
static bool Parse(const std::string& text, std::string& v) {
    v = text;
    return true;
}
static bool Parse(const std::string& text, int& v) { return ParseInt(text, v); }
static bool Parse(const std::string& text, float& v) { return ParseFloat(text, v); }

template <class Table>
static std::string Written(const Table& table) {
    // Whole numbers "lives" 3 and "keys" 2 become "lives=3;keys=2"; an empty table gives an empty
    // text.
    std::string text;
    for (auto& [name, value] : table) {
        if (!text.empty()) text += ';';
        text += name + "=" + TextOf(value);
    }
    return text;
}

template <class Table>
static void Load(Table& table, const char* key) {
    // Entries from before a ResetData must not survive into the newly read table.
    table.Clear();
    for (auto& piece : Split(SaveDataManager::GetGameArchiveDic(key), ';')) {
        if (piece.empty()) continue;
        auto parts = Split(piece, '=');
        typename Table::Entry::second_type value{};
        // A piece without "=" has a single part; the size is checked first so that parts[1] is not
        // touched then.
        if (parts.size() < 2 || !Parse(parts[1], value)) {
            Log::Warning("a damaged named value is left out: " + parts[0]);
            continue;
        }
        table[parts[0]] = value;
    }
}

void MPlayerPrefs::Read() {
    if (yetRead) return;
    // Set before loading, so that a call of Read during the load returns at once.
    yetRead = true;
    Load(tempStringData, SAVE_PREFS_DATA[0]);
    Load(tempIntData, SAVE_PREFS_DATA[1]);
    Load(tempFloatData, SAVE_PREFS_DATA[2]);
}
// Only the flag changes: the tables keep their entries until the next Read, and the get30String
// family does not call Read itself.
void MPlayerPrefs::ResetData() { yetRead = false; }

std::string MPlayerPrefs::get30String() { return Written(tempStringData); }
std::string MPlayerPrefs::get31String() { return Written(tempIntData); }
std::string MPlayerPrefs::get32String() { return Written(tempFloatData); }

// `table` indexes the keys and must be 0 to 2. The stored text is replaced as a whole, so the
// tables have to be loaded before.
void MPlayerPrefs::Save(int table) {
    SaveDataManager::SaveData(SAVE_PREFS_DATA[table], table == 0   ? get30String()
                                                      : table == 1 ? get31String()
                                                                   : get32String());
}

/// The tables have no way to write ";" and "=".
template <class Value>
static Value Storable(const std::string&, const Value& value) {
    return value;
}
// Overload resolution prefers this plain function for texts, while numbers take the template above
// and stay as they are. The text "a=1;b" is kept as "a1b".
static std::string Storable(const std::string& name, std::string value) {
    if (std::erase_if(value, [](char c) { return c == ';' || c == '='; }))
        Log::Warning("\";\" and \"=\" were dropped from the named value \"" + name + "\"");
    return value;
}

/// A value that an older version left in the preferences moves into its table on the first read.
template <class Table, class Value, class Old>
static Value Get(Table& table, int number, const std::string& name, const Value& otherwise, Old old) {
    MPlayerPrefs::Read();
    if (auto* found = table.Find(name)) return *found;
    // The default is returned without being stored, so a later call may pass another one.
    if (!Preferences::Has(name)) return otherwise;
    Value value = Storable(name, old());
    table[name] = value;
    // If the old copy stayed, a name removed by DeleteKey would come back from the preferences on
    // the next get.
    Preferences::Delete(name);
    MPlayerPrefs::Save(number);
    return value;
}

std::string MPlayerPrefs::GetString(const std::string& name, const std::string& otherwise) {
    return Get(tempStringData, 0, name, otherwise, [&] { return Preferences::GetText(name); });
}
int MPlayerPrefs::GetInt(const std::string& name, int otherwise) {
    return Get(tempIntData, 1, name, otherwise, [&] { return Preferences::GetInt(name); });
}
float MPlayerPrefs::GetFloat(const std::string& name, float otherwise) {
    return Get(tempFloatData, 2, name, otherwise, [&] { return Preferences::GetFloat(name); });
}

template <class Table, class Value>
static void Set(Table& table, int number, const std::string& name, const Value& value) {
    // Load would cut such a name in the wrong place, so the call is refused and the table stays
    // unchanged.
    if (name.find_first_of(";=") != std::string::npos) {
        Log::Error("a named value can't be called \"" + name + "\"");
        return;
    }
    // Save writes the whole table; without the stored entries loaded first, they would be lost.
    MPlayerPrefs::Read();
    table[name] = Storable(name, value);
    MPlayerPrefs::Save(number);
}

void MPlayerPrefs::SetString(const std::string& name, const std::string& value, bool) {
    Set(tempStringData, 0, name, value);
}
void MPlayerPrefs::SetInt(const std::string& name, int value) { Set(tempIntData, 1, name, value); }
void MPlayerPrefs::SetFloat(const std::string& name, float value) { Set(tempFloatData, 2, name, value); }

bool MPlayerPrefs::HasKey(const std::string& name) {
    Read();
    // Also true for a name that only LPlayerUtils knows, which the getters here do not ask.
    return tempStringData.ContainsKey(name) || tempIntData.ContainsKey(name) ||
           tempFloatData.ContainsKey(name) || LPlayerUtils::HasKey(name) || Preferences::Has(name);
}

void MPlayerPrefs::DeleteKey(const std::string& name, bool) {
    Read();
    if (tempStringData.Remove(name)) return Save(0);
    if (tempIntData.Remove(name)) return Save(1);
    tempFloatData.Remove(name);
    // Also reached when no table had the name; the decimal table is then written unchanged.
    Save(2);
}
