// The player's profile. Its text also travels to the server and to other players.
#pragma once
#include "shell/base/Prelude.h"

struct PlayerData {
    std::string PlayerName, icon;
    int Exp = 0;
    int Scene = 1;  ///< furthest normal story stage
    int EliteScene = 1;
    int Level = 1;
    int vipLevel = 0;
    int totalPay = 0;
    int todayPay = 0;
    int totalPower = 0;
    int MaxLevel = 30;  ///< this and the next are never stored
    int MaxScene = 54;

    std::string ToString() const;
    /// A field that can't be read keeps its default.
    static PlayerData Parse(const std::string& saveDataString);
};
