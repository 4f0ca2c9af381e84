#pragma once
#include <string>

#include "data/base/IntList.h"
#include "engine/core/Checked.h"

/// One stage of any mode.
struct MapData {
    int MapID = 0;  ///< 1..54 story, the same plus 1000 elite, other numbers other modes
    std::string MapName;
    std::string MapChapter;  ///< "chapter-stage"
    std::string MapLevel, MapDescribe;
    std::string EnemyIcon;  ///< hero ids, separated by commas
    IntList BossID, DropThingsID;
    IntList DropThingsProbability;  ///< expected copies in hundredths
    int DropDebrisID = 0;
    int DropDebrisProbability = 0;  ///< expected fragments in hundredths
    int CardQuality = 0;
    int ZecterQuality = 0;  ///< quality of all drops
    int MarkedBlow = 0;     ///< percent of a hero's full health that a blow out of a red mark takes
    int PlayerExp = 0, RoleExp = 0, Money = 0, power = 0, CurrentDropTimes = 0;
    int MaxDropTimes = 5;  ///< wins a day that give fragments
    int Firstdrop = 0, DropNum = 0;
    std::string Scene1, Scene2, Scene3, Scene4, Scene5;  ///< in the order of play; "0" ends the chain
    IntList HeroId;                                      ///< who may intrude into the battle
    IntList HeroProbability;                             ///< percent

    engine::List<std::string> Scenes() const { return {Scene1, Scene2, Scene3, Scene4, Scene5}; }
};
