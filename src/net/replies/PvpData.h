// A team and a record as the PVP service keeps them. The readers throw strict::BadReply.
#pragma once
#include "data/base/JsonValue.h"

struct HeroData;

/// A team of three, slot by slot.
struct PvpData {
    List<int> roleIds;  ///< the forms that they wear
    List<int> baseIds, roleLvs, roleStars;
    int power = 0;
    List<int> skillId;  ///< of the player's cards

    void Add(const HeroData& hero);
    static PvpData Parse(const JsonValue& obj);
    /// The block of an upload, with the game's version.
    JsonValue ToJson() const;
};

/// The player's own entry of a list.
struct MyInfo {
    int wins = 0, total = 0, still_win = 0, score = 0, lastScore = 0, level = 0, lastLevel = 0, rank = 0,
        lastRank = 0;
    static MyInfo Parse(const JsonValue& obj);
};
