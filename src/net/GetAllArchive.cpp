/*
 * Moves the account's records between the cloud and the save store, with Keys as the common list
 * of what exists. A full download requests the keys in one string, and DealArchive checks the
 * reply before it stores anything. SetAllArchive goes the other way and puts the stored records
 * into ServerSaveManager's cache.
 */
#include "net/GetAllArchive.h"

#include "data/base/JsonValue.h"
#include "net/ServerSaveManager.h"
#include "save/SaveDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/base/MDebug.h"

/// SAVE_KEY_ENUM names hero records up to 5041 only, but later heroes have theirs too.
List<int> GetAllArchive::Keys() {
    List<int> keys;
    for (int key = 1; key <= 50; key++) keys.push_back(key);
    for (int key = SaveKey::kFirstHero; key <= SaveKey::kLastHero; key++) keys.push_back(key);
    keys.push_back(static_cast<int>(SAVE_KEY_ENUM::Basics));
    return keys;
}

void GetAllArchive::DownLoadArchive(const Action& act, const Action& fail) {
    std::string wanted;
    for (int key : Keys()) {
        // The full download does not ask for these two pvp records. SetAllArchive makes no such
        // exception.
        if (key == static_cast<int>(SAVE_KEY_ENUM::pvp1) || key == static_cast<int>(SAVE_KEY_ENUM::pvp3))
            continue;
        // The separator precedes every key but the first: 1, 2, 3 gives "1|2|3".
        if (!wanted.empty()) wanted += '|';
        wanted += std::to_string(key);
    }
    LTolvane::Instance()->getGameArchive(
        wanted, [act, fail](const std::string& archive) { DealArchive(archive, act, fail); });
}

void GetAllArchive::DownLoadArchive(const std::string& key, Callback<std::string> onLoad) {
    LTolvane::Instance()->getGameArchive(key, std::move(onLoad));
}

void GetAllArchive::DealArchive(const std::string& archive, const Action& act, const Action& fail) {
    MDebug::LogError("获取的存档" + archive);
    const JsonValue reply = JsonValue::Parse(archive), data = reply["data"];
    // Each archive has the base record. An empty one would replace the device's progress by nothing.
    const bool whole =
        data.IsObject() && !data[SaveKey::GetEnumIntValue(SAVE_KEY_ENUM::Basics)].Text().empty();
    // A reply without a status is judged by its data alone. This test comes before the first
    // write, so a refused archive changes no record.
    if (!whole || (reply.Has("status") && !ReplyIsOk(archive))) return fail();
    for (auto& [key, value] : data.Members()) {
        std::string text = value.Text();
        MDebug::LogError(key + "--->" + text);
        // An empty record is skipped, which leaves the device's own text under that key.
        if (!text.empty()) SaveDataManager::SetGameArchiveDic(key, text);
    }
    act();
}

void GetAllArchive::SetAllArchive() {
    MDebug::LogError("SetAll");
    for (int key : Keys()) {
        std::string name = std::to_string(key), text = SaveDataManager::GetGameArchiveDic(name);
        if (!text.empty()) ServerSaveManager::SendDataCache[name] = text;
    }
}
