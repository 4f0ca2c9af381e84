// Keeps the player's profile and the stars of every story stage, and writes them after each change.
// More of its source: stages/LevelStars.cpp.
#pragma once
#include "save/base/PlayerData.h"
#include "shell/TOLLGATE_MODE.h"
#include "shell/base/SingleMono.h"

class PlayerDataManager : public SingleMono<PlayerDataManager> {
public:
    PlayerData Player;
    // By stage number; elite stages have the same numbers.
    Dictionary<std::string, int> LevelStars, EliteLevelStars;

    void ReadPlayerData();
    void ReadLevelStars();
    void SavePlayerData();
    void SavePlayerDataInCache() { SavePlayerData(); }

    /// Keeps the better result.
    void setLevelStar(const std::string& id, int num, TOLLGATE_MODE tollgateMode);
    void SaveLevelStars(TOLLGATE_MODE tollgateMode);

    bool CanLevelIncreased() const { return Player.Level < Player.MaxLevel; }
    /// More than the next level needs; the same is not enough.
    bool IsExpEnough() const { return Player.Exp > getLevelUpExp(); }
    int getLevelUpExp() const { return GetLevelUpExp(Player); }
    static int GetLevelUpExp(const PlayerData& player);
    void AddExp(int exp, bool send);
    static void AddExp(PlayerData& Play, int exp) { Play.Exp += exp; }
    void LevelUp(bool send);
    static void LevelUp(PlayerData& player);

    /// Only ever raises the furthest stage; without a mode that of the mode being played.
    void setCurrentMaxLevel(int value, std::optional<TOLLGATE_MODE> tollgate = {});
    void setCurrentMaxLevelInCache(int value, std::optional<TOLLGATE_MODE> tollgate = {}) {
        setCurrentMaxLevel(value, tollgate);
    }

    void SavePlayerName(const std::string& newName);
    void SaveVipLevel(int vipLevel, bool send);
    void SaveTotalPay(int totalPay, bool send);
    void SaveHeadImage(const std::string& head);

private:
    void OnCreated() override;
    void ReadStars(Dictionary<std::string, int>& stars, const char* key, const char* oldKey,
                   TOLLGATE_MODE mode);
};
