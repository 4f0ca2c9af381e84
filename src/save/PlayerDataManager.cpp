/*
 * Loads the player's profile when the manager is created, fills its gaps and stores it again as it
 * changes. The profile is one text of ten fields joined by "+", written by ToString and read by
 * Parse in the same order. ReadPlayerData takes it from old preferences while these still hold a
 * name, otherwise from the archive. The member functions that change Player end in SavePlayerData,
 * while the static AddExp and LevelUp change only the profile they are given.
 */
#include "save/PlayerDataManager.h"

#include "data/DataManager.h"
#include "engine/storage/Preferences.h"
#include "save/SaveDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(PlayerDataManager, SingleMono<PlayerDataManager>) {}

// ---- The profile's text

std::string PlayerData::ToString() const {
    // The order is the format: name Bo, icon i, then 50, 7, 3, 12, 2, 30, 0 gives
    // "Bo+i+50+7+3+12+2+30+0+0". The closing 0 fills the place that Parse reads into totalPower.
    List<std::string> fields{PlayerName, icon};
    for (int number : {Exp, Scene, EliteScene, Level, vipLevel, totalPay, todayPay, 0})
        fields.push_back(std::to_string(number));
    return Join(fields, "+");
}

PlayerData PlayerData::Parse(const std::string& saveDataString) {
    PlayerData player;
    auto parts = Split(saveDataString, '+');
    // A short text is padded with empty parts so that each index below exists; parts after the
    // tenth are ignored.
    parts.resize(std::max<size_t>(parts.size(), 10));
    player.PlayerName = parts[0];
    player.icon = parts[1];
    int* const numbers[] = {&player.Exp,      &player.Scene,    &player.EliteScene, &player.Level,
                            &player.vipLevel, &player.totalPay, &player.todayPay,   &player.totalPower};
    // The first seven numbers warn when they can't be read; the eighth, totalPower, may be missing
    // silently.
    for (size_t i = 0; i < 8; i++)
        if (!ParseInt(parts[i + 2], *numbers[i]) && i < 7)
            Log::Warning("a damaged number of the profile keeps its first value: \"" + parts[i + 2] + "\"");
    return player;
}

// ---- Reading

/// Stages and levels are places in tables.
static PlayerData WithinBounds(PlayerData player) {
    // A stage of 0 becomes 1, and one past MaxScene becomes MaxScene.
    for (int* stage : {&player.Scene, &player.EliteScene}) *stage = std::clamp(*stage, 1, player.MaxScene);
    player.Level = std::clamp(player.Level, 1, player.MaxLevel);
    return player;
}

static std::string RandomName() { return std::to_string(Random::Range(8000000, 8999999)); }
static constexpr const char* kFirstIcon = "name_quillar";

void PlayerDataManager::OnCreated() {
    ReadPlayerData();
    ReadLevelStars();
}

void PlayerDataManager::ReadPlayerData() {
    // The old name doubles as the mark that the profile has not moved to the archive yet.
    bool old = Preferences::Has("PlayerName");
    if (old) {
        Player = {};
        Player.Scene = Preferences::GetInt("CurrentScene", 1);
        Player.EliteScene = Preferences::GetInt("m9u6092x2ot08c40fo0ovi768", 1);
        Player.Level = Preferences::GetInt("PlayerLevle", 1);
        Player.Exp = Preferences::GetInt("PlayerExp", 0);
        Player.icon = Preferences::GetText("PlayerHeadPic", kFirstIcon);
        Player.PlayerName = Preferences::GetText("PlayerName");
        Player.vipLevel = SaveDataManager::ReadData<int>("saveVipTowerLevel");
        Player.totalPay = Preferences::GetInt("ckv4q78dpd341lc43s66b934u0fu4h", 0);
    } else {
        std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_PLAYER_DATA);
        if (!text.empty()) Player = WithinBounds(PlayerData::Parse(text));
    }
    // An old profile has to be written to move it, and a made-up name has to be stored or the next
    // start would draw another. Clamped numbers alone cause no write.
    bool complete = !old && !Player.PlayerName.empty() && !Player.icon.empty();
    if (Player.PlayerName.empty()) Player.PlayerName = RandomName();
    if (Player.icon.empty()) Player.icon = kFirstIcon;
    if (!complete) SavePlayerData();
    // Removed only after the save, so a stop before this point lets the move run again.
    if (old) Preferences::Delete("PlayerName");
}

void PlayerDataManager::SavePlayerData() {
    SaveDataManager::SaveData(SaveKey::SAVE_PLAYER_DATA, Player.ToString());
}

// ---- Level

int PlayerDataManager::GetLevelUpExp(const PlayerData& player) {
    // The highest level gives 0, so IsExpEnough holds there for any Exp above 0; CanLevelIncreased
    // must be asked too.
    return player.Level >= player.MaxLevel ? 0 : DataManager::Instance()->PlayerLevelUpExp.At(player.Level);
}
void PlayerDataManager::AddExp(int exp, bool) {
    // Only the experience grows; raising the level is left to a call of LevelUp.
    AddExp(Player, exp);
    SavePlayerData();
}
void PlayerDataManager::LevelUp(PlayerData& player) {
    // Paid before the level rises, because the cost is looked up by the current level: at level 4
    // with 130 Exp and a cost of 100, level 5 starts with 30. Whether Exp suffices is for the
    // caller to check.
    player.Exp -= GetLevelUpExp(player);
    player.Level++;
}
void PlayerDataManager::LevelUp(bool) {
    LevelUp(Player);
    SavePlayerData();
}

void PlayerDataManager::setCurrentMaxLevel(int value, std::optional<TOLLGATE_MODE> tollgate) {
    TOLLGATE_MODE mode = tollgate.value_or(UIGameManager::tollgateMode);
    // Other modes have no furthest stage in the profile and are ignored.
    if (mode != TOLLGATE_MODE::Normal && mode != TOLLGATE_MODE::Elite) return;
    int& furthest = mode == TOLLGATE_MODE::Elite ? Player.EliteScene : Player.Scene;
    int target = std::min(value, Player.MaxScene);
    // With the furthest stage at 7, a value of 5 changes and writes nothing, while 9 is stored if
    // MaxScene allows it.
    if (furthest >= target) return;
    furthest = target;
    SavePlayerData();
}

// ---- Single fields

void PlayerDataManager::SavePlayerName(const std::string& newName) {
    Player.PlayerName = newName;
    SavePlayerData();
}
void PlayerDataManager::SaveVipLevel(int vipLevel, bool) {
    Player.vipLevel = vipLevel;
    SavePlayerData();
}
void PlayerDataManager::SaveTotalPay(int totalPay, bool) {
    // Takes the new total, not an amount to add.
    Player.totalPay = totalPay;
    SavePlayerData();
}
void PlayerDataManager::SaveHeadImage(const std::string& head) {
    // An empty icon lasts only until the next ReadPlayerData, which puts kFirstIcon in its place.
    Player.icon = head;
    SavePlayerData();
}
