// The prison's three wanted missions, which are drawn anew every two hours.
#pragma once
#include "shell/base/KeptMoment.h"

struct MapData;

class PrisonMissions {
public:
    static constexpr int kMissions = 3;
    static constexpr int updateTime = 7200;  ///< seconds that a draw is on offer
    inline static ServerMoment currentTime;  ///< of the draw

    int MinMapNum = 0, MaxMapNum = 0;  ///< the stages to draw from, both included
    Rows<MapData> PrisonDataList = Rows<MapData>(kMissions);

    /// The stored draw while it holds, or else a new one.
    void ReadData();
    /// Draws three missions and saves them.
    void DrawLots();
    /// Until the next draw.
    static double SecondsLeft();

    // Whether a mission was won today.
    static void OnSuccess();
    static int GetTodayPrison();

private:
    void GetRandomPrisonData();
    void SaveData() const;
};
