// The best stars of each stage. They are part of the player's profile; which stages there are is known here.
#include "data/DataManager.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "shell/base/MDebug.h"
#include "stages/rows/MapData.h"

// Loads one mode's stars, from the old key if it still exists, otherwise from the current text.
// `stars` must be the dictionary that belongs to `mode`, because SaveLevelStars writes that one.
void PlayerDataManager::ReadStars(Dictionary<std::string, int>& stars, const char* key, const char* oldKey,
                                  TOLLGATE_MODE mode) {
    stars.Clear();
    if (SaveDataManager::HasKey(oldKey)) {
        bool damaged = false;
        auto old = SaveDataManager::ReadData<std::map<std::string, int>>(oldKey, {}, &damaged);
        if (!damaged) {
            if (mode == TOLLGATE_MODE::Normal) Log::Info("haskey");
            for (auto& [id, count] : old) stars[id] = count;
            SaveLevelStars(mode);
            // Removed only after the stars are stored under the new key. Damaged old data keeps
            // its key, and the load goes on below.
            SaveDataManager::DeleteKey(oldKey);
            return MDebug::Log(stars.Count());
        }
    }
    // Every stage starts at 0, as setLevelStar ignores ids that have no entry.
    auto& stages = DataManager::Instance()->MapDatas;
    for (int k = 0; k < stages.Count(); k++)
        if (auto stage = stages.Get(k)) stars.Add(std::to_string(stage->MapID), 0);
    // An entry "12_3" gives stage 12 three stars. Empty entries, as from an empty save, are
    // skipped without a warning.
    for (auto& entry : Split(SaveDataManager::GetGameArchiveDic(key), ',')) {
        auto parts = Split(entry, '_');
        int count;
        if (parts.size() >= 2 && ParseInt(parts[1], count))
            stars[parts[0]] = count;
        else if (!entry.empty())
            Log::Warning("a damaged star entry is left out: \"" + entry + "\"");
    }
    MDebug::Log(stars.Count());
}

// The stage table must be complete first, because ReadStars takes the ids from it.
void PlayerDataManager::ReadLevelStars() {
    DataManager::FinishLoading();
    ReadStars(LevelStars, SaveKey::SAVE_LEVELSTAR, "LevelStar", TOLLGATE_MODE::Normal);
    ReadStars(EliteLevelStars, SaveKey::SAVE_ELITE_LEVEL_STAR, "8935y9w55fb4l9ih45np8a84cb",
              TOLLGATE_MODE::Elite);
}

// Keeps the better result: two stars after three leave three. Unknown ids and other modes change
// nothing.
void PlayerDataManager::setLevelStar(const std::string& id, int num, TOLLGATE_MODE mode) {
    if (mode != TOLLGATE_MODE::Normal && mode != TOLLGATE_MODE::Elite) return;
    int* best = (mode == TOLLGATE_MODE::Normal ? LevelStars : EliteLevelStars).Find(id);
    if (!best) return;
    *best = std::max(*best, num);
    MDebug::Log(id);
    SaveLevelStars(mode);
}

// Stages with 0 stars are left out, since ReadStars puts the zeros back.
void PlayerDataManager::SaveLevelStars(TOLLGATE_MODE mode) {
    if (mode != TOLLGATE_MODE::Normal && mode != TOLLGATE_MODE::Elite) return;
    bool normal = mode == TOLLGATE_MODE::Normal;
    List<std::string> entries;
    for (auto& [id, count] : normal ? LevelStars : EliteLevelStars)
        if (count != 0) entries.push_back(id + "_" + std::to_string(count));
    SaveDataManager::SaveDataInCache(normal ? SaveKey::SAVE_LEVELSTAR : SaveKey::SAVE_ELITE_LEVEL_STAR,
                                     Join(entries, ","));
}
