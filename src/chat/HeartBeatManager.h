// Asks the maker's web service for news, at the interval that the service sets. Mail comes this way.
#pragma once
#include "shell/base/Prelude.h"

class HeartBeatManager : public Component {
public:
    inline static int timing = 60;  ///< seconds between two beats
    static std::string TIMING_CHECK_URL();

    void CheckHeart();
    static void OnCheckHeartCallBack(const std::string& backStr);
    static void ShowReplacement();
    /// Beats by a delayed call as well.
    void ResetHeartBeat();
    static Routine GetUrlString(std::string url, Callback<std::string> onSuccess);

private:
    void OnCreated() override;
    void OnFrame() override;
    float temp = 0;  ///< seconds since the last beat
};
