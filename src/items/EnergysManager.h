// Stamina: spends and adds it, and gives back one point every 300 seconds, also while the game is closed.
#pragma once
#include "shell/base/SingleMono.h"

class EnergysManager : public SingleMono<EnergysManager> {
public:
    using Call = Callback<>;
    static constexpr const char* EnergysTimeKey = "EnergysTime";
    static constexpr const char* RemainingTimeKey = "enRT";
    static constexpr int PreEnergysTime = 300;  ///< seconds a point

    int MaxEnergys = 100;
    int RemainingTime = 0;  ///< seconds until full, as last saved
    int Energys = 0;
    float ShowTime = 0;  ///< seconds until the next point

    int GetEnergys();
    int GetMaxEnergys();
    /// May go beyond the maximum. `n` only marks the log.
    void AddEnergys(int num, int n);
    void UseEnergys(int num, Call PaySuccess, Call PayFail, bool send);
    /// When there is too little, the player is shown where to get more.
    void UseEnergys(int num, Call PaySuccess);
    /// Credits the time that the game was closed.
    void CalculateBeginEnergys();
    void SaveEnergysInfo();
    void ReadEnergysInfo();
    void SetMaxEnergy(int) {}
    void DebugTime(bool pause);  ///< for developers: the clocks, in the log

private:
    /// Brings the next point on its way.
    Call Spent(Call PaySuccess);
    void OnCreated() override;
    void OnFrame() override;
    void OnAppPaused(bool paused) override;
    double exitTime_ = 0;        ///< real clock at the last pause; 0: none yet
    bool isCountdownOn_ = true;  ///< off from a resume to the next frame
};
