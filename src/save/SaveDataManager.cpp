/*
 * Writes each progress value to three places and picks the place to read it from. SaveData hands a
 * value to the upload cache, the run's archive map and the preferences. GetGameArchiveDic and
 * HasGameArchiveKey both switch on isUserLoad, so they agree on where a key is sought. The
 * remaining functions find, convert and delete values under older names, which may lie in the
 * preferences or in the SDK's store.
 */
#include "save/SaveDataManager.h"

#include "data/base/EncryptionTool.h"
#include "data/base/JsonMapper.h"
#include "engine/storage/Preferences.h"
#include "save/UploadCache.h"
#include "sdk/LPlayerUtils.h"
#include "shell/base/MDebug.h"

void UploadCache::RecordSeverDataInCache(const std::string& serverKey, const std::string& serverData) {
    // Only the upload is skipped here; SaveData still writes the map and the preferences.
    if (isSend) return;
    SendDataCache[serverKey] = serverData;
    MDebug::Log("save in cache");
}

void SaveDataManager::SaveData(const std::string& key, const std::string& value) {
    UploadCache::RecordSeverDataInCache(key, value);
    gameArchiveDic[key] = value;
    Preferences::SetText(key, value);
}

std::string SaveDataManager::GetGameArchiveDic(const std::string& key, const std::string& otherwise) {
    if (!isUserLoad) return Preferences::GetText(key, otherwise);
    auto found = gameArchiveDic.find(key);
    // A stored empty text is returned as it is; `otherwise` stands in only for a missing key.
    return found == gameArchiveDic.end() ? otherwise : found->second;
}

bool SaveDataManager::HasGameArchiveKey(const std::string& key) {
    return isUserLoad ? gameArchiveDic.count(key) != 0 : Preferences::Has(key);
}

void SaveDataManager::SeparateMissionState() {
    if (HasGameArchiveKey(SaveKey::RECORD_MISSION_STATE)) return;
    std::string text = GetGameArchiveDic(SaveKey::SAVE_WB_DATA);
    if (text.empty() || text.find(';') != std::string::npos)
        return;  // the boss's record has ";" between its fields
    // The copy under "42" is written before "34" is emptied, and its presence ends later calls at
    // the first check.
    SaveData(SaveKey::RECORD_MISSION_STATE, text);
    SaveData(SaveKey::SAVE_WB_DATA, "");
}

/// Under this name the SDK's store keeps a value of ours.
static std::string SdkName(const std::string& name) {
    static const std::string imei = LPlayerUtils::GetSavedImei();
    return imei + name;
}

bool SaveDataManager::HasKey(const std::string& name) {
    return LPlayerUtils::HasKey(SdkName(name)) || Preferences::Has(name);
}

int SaveDataManager::ReadLocal(const std::string& name) {
    if (!Preferences::Has(name)) return LPlayerUtils::GetInt(SdkName(name), 0);
    int value = Preferences::GetInt(name);
    // Stored in the SDK's store before the preference goes, so later calls find the number there.
    LPlayerUtils::Save(SdkName(name), value);
    Preferences::Delete(name);
    return value;
}

void SaveDataManager::DeleteKey(const std::string& name) {
    Preferences::Delete(name);
    // ReadLocal may have moved the value, so the SDK's key for it has to go too.
    Preferences::Delete(LPlayerUtils::GetKey(SdkName(name)));
}

bool SaveDataManager::ReadOld(const std::string& name, const Kind& kind, void* to) {
    switch (kind.shape) {
        case Shape::Int:
            return kind.read(to, std::to_string(ReadLocal(name)));
        case Shape::Float:
            return kind.read(to, NumberText(Preferences::GetFloat(name)));
        case Shape::Text:
            return kind.read(to, Preferences::GetText(name));
        case Shape::Bool:
            // Lower case first, so that "True" reads like "true".
            return kind.read(to, Lower(Preferences::GetText(name)));
        default:
            break;
    }
    return Guard(("old value \"" + name + "\"").c_str(), [&] {
        JsonMapper::DeserializeJson(EncryptionTool::Decrypt(Preferences::GetText(name)), kind, to);
    });
}
