// The day's dispatch missions. They share nothing with the expeditions of the hometown's airports.
#pragma once
#include "hometown/rows/AirportData.h"
#include "shell/base/KeptMoment.h"

enum class MISSION_STATE_ENUM { NotStarted, InProgress, Done, Passed };

struct AirportMissionData {
    static constexpr int kHeroes = 3;

    MISSION_STATE_ENUM state = MISSION_STATE_ENUM::NotStarted;
    int prob = 0;                           ///< percent
    List<int> heroID = List<int>(kHeroes);  ///< base ids; 0: an empty slot
    ServerMoment beginTime;                 ///< of the start, or of the claim once it is passed

    std::string ToString() const;
    /// A fresh record for a text that can't be read.
    static AirportMissionData Parse(std::string_view text);
};

struct MissionOutcome;

/// A mission's record has the place of its row in the table.
class AirportMissions {
public:
    inline static List<AirportMissionData> airportMissionDataList;
    inline static int missionNum = 0;

    static const Rows<AirportData>& airportData();
    /// Missions a day.
    static int GetAllTimes();
    static int GetUnStartNums();
    static bool CanShowRedpoint();
    static void ReadMissionStateData();
    static void SaveMissionStateData();
    /// Ends what is over, and opens what was passed on another day.
    static void DealMissionStateData();
    static DateTime EndOf(int mission);
    /// Grants what a mission that is over has brought; none for any other. One that began on an earlier day
    /// can be flown again at once.
    static std::optional<MissionOutcome> Claim(int mission);

private:
    static void ReadOldRecords(int count);
};
