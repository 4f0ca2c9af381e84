// What a special boss summons, and when. One definition a level: the template
// "BossSetting/Level/<level>_levels".
#pragma once
#include <string>

#include "battle/skills/records/AttackParam.h"

enum class PointType {
    Road = 0,   ///< the summon travels along the point's path
    Point = 1,  ///< it stays where it appears
};

struct SummonWave {
    int count = 0;  ///< spawn points
    PointType ptType = PointType::Road;
    int Point = 0;    ///< index into SummonManager::AllPoints
    float Speed = 0;  ///< roads a second
    float Life = 0;   ///< roads after which the summon ends; 0: never
};

/// One kind of summon with its waves. Times are in seconds.
struct SummonTs {
    std::string prefab;
    bool isHaveWarning = false;
    std::string WnPrefab;
    float warinlife = 0;  ///< from the warning to the summon
    bool IsFreedom =
        false;  ///< runs from its group's unlocking on; otherwise only while released and current
    float damage = 0;
    float RoteSpeed = 0;  ///< degrees a second
    float NonlivingHp = 0;
    int AddBuff = 0;
    float BuffLife = 0;
    int BuffTarget = BuffReceiver::OtherSide;
    bool isIncenter = false;  ///< released: the boss has reached the centre
    List<SummonWave> waves;
    float delay = 0;     ///< between two waves
    float firstdel = 0;  ///< before the first
    bool isendless = false;
    int curIndex = 0;   ///< the next wave
    float curdely = 0;  ///< until the next wave
};

/// A group of summons.
struct SummonT {
    int num = 0;  ///< unlocked at this percentage of the boss's health
    List<Shared<SummonTs>> smTs;
};

struct Summon {
    static constexpr int kByHealth = 1;
    List<SummonT> num;  ///< in the order of their unlocking
    int type = 0;       ///< anything but kByHealth unlocks nothing
};

struct LevelSummon {
    int MapID = 0;
    Summon summon;
};

/// Holds a level's definition on its template.
class LevelSeriable : public Component {
public:
    LevelSummon leveldata;
};

/// Several definitions side by side, for whoever writes them. Battles don't read it.
class SummonSeriable : public Component {
public:
    List<LevelSummon> levelSummons;
};
