// When the festival runs, and how far the player has come in it. A new festival starts from nothing.
#pragma once
#include "shell/base/KeptMoment.h"

class FestivalRecord {
public:
    static constexpr const char* festivalName = "SpringFestival";  ///< the server's parameter
    static constexpr int kTiers = 5, kSpins = 5;
    inline static DateTime beginTime, endTime;

    /// Reads the period from the server's parameters.
    static void GetActivityTime();
    /// The end does not count. False without the network.
    static bool HaveActivity();
    /// The same without the look at the network.
    static bool IsRunning();
    /// The end counts too.
    static bool IsInSpringFestival();

    // Every setter saves.
    static List<bool> GetIsGotAward();
    static void SetIsGotAward(int index);
    static int GetTotalPay();
    static void SetTotalPay(int totalPay);
    /// The index of the last day with a payment; -1 before the first.
    static int GetChargeCount();
    static ServerMoment GetChargeDate();
    static void SetChargeInfo(int chargeCount);
    static List<bool> GetConChargeGot();
    static void SetConChargeGot(int index);
    static int GetRotaryCount();
    static void SetRotaryCount(int count);
    /// Boxes opened at the better chances of the first ones.
    static int GetTenTimes();
    static void SetTenTimes(int times);

    /// At most once a day, unless ResetData came between.
    static void ReadData();
    static void ResetData() { yetRead = false; }

private:
    static void SaveData();
    static void Begin(const std::string& festival);
    inline static std::string lastActivityDateString;  ///< the festival that the progress belongs to
    inline static bool yetRead = false;
    inline static ServerMoment currentTime;
};
