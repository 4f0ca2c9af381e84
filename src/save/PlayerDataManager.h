// Keeps the player's profile.
#pragma once
#include "save/PlayerData.h"
#include "shell/SingleMono.h"
#include "stages/TOLLGATE_MODE.h"

class PlayerDataManager : public SingleMono<PlayerDataManager> {
public:
    PlayerData Player;
    /// Only ever raises the furthest stage; without a mode that of the mode being played.
    void setCurrentMaxLevel(int value, std::optional<TOLLGATE_MODE> tollgate = {});
};
