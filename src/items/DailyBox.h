// The gift pack that stays in the backpack for 100 days and opens once a day.
#pragma once
#include <string>

class DailyBox {
public:
    static constexpr const char* SAVE_BUY_BOX = "bu7dkfjskfkl";  ///< 1: it was bought
    int QuorlenRemainTimes = 0;                                  ///< days
    bool QuorlenTodayOpen = false;

    void GetQuorlenRemainTimes();  ///< and whether it was opened today
    void GetQuorlenTodayOpen();
    void SaveQuorlenTodayOpen() const;
    bool CanOpen() const { return !QuorlenTodayOpen && QuorlenRemainTimes > 0; }
    /// Hours and minutes until midnight.
    static std::string TimeToOpen();
    /// The 100 days begin today. Whoever grants the pack calls it.
    static void SaveQuorlenRemianTimes();
    /// Moves an old install's values into the archive.
    static void ReadOldData();
};
