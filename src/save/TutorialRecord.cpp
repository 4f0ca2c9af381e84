/*
 * Keeps the tutorial values in one map, read from the archive on first use and written back whole
 * on every change. Values still under their own preference key are moved into it when asked for.
 */
#include "save/TutorialRecord.h"

#include "engine/storage/Preferences.h"
#include "save/SaveDataManager.h"

static Dictionary<std::string, int> tutorialData;
static bool recordIsRead = false;

// The map itself is cleared and refilled at the next access.
void TutorialRecord::ResetData() { recordIsRead = false; }

void TutorialRecord::ReadData() {
    if (recordIsRead) return;
    recordIsRead = true;
    tutorialData.Clear();
    for (auto& entry : Split(SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_TEACH_DATA), ',')) {
        auto parts = Split(entry, '_');
        int value;
        // Entries without a whole number are dropped. Keys must contain neither "_" nor ",", which
        // separate the pieces.
        if (parts.size() >= 2 && ParseInt(parts[1], value)) tutorialData[parts[0]] = value;
    }
}

void TutorialRecord::SaveData() {
    List<std::string> entries;
    for (auto& [key, value] : tutorialData) entries.push_back(key + "_" + std::to_string(value));
    SaveDataManager::SaveDataInCache(SaveKey::SAVE_TEACH_DATA, Join(entries, ","));
}

int TutorialRecord::GetTutorial(const std::string& key) {
    ReadData();
    if (Preferences::Has(key)) {                     // where older versions kept it
        SetTutorial(key, Preferences::GetInt(key));  // saved before the old place is emptied
        Preferences::Delete(key);
    }
    return tutorialData[key];
}

void TutorialRecord::SetTutorial(const std::string& key, int value) {
    ReadData();
    tutorialData[key] = value;
    SaveData();
}

bool TutorialRecord::IsCompleteTutorial(const std::string& key) {
    ReadData();
    // Being present is enough, whatever the value; an old preference is recorded as 1.
    if (!Preferences::Has(key)) return tutorialData.ContainsKey(key);
    SetTutorial(key, 1);
    Preferences::Delete(key);
    return true;
}

void TutorialRecord::ReadTeachOldData() {
    for (const char* key : {"FirstCG", "teach22", "Teach18", "Teach20", "Teach12", "Teach11", "autoGet"})
        GetTutorial(key);
    SaveData();
}
