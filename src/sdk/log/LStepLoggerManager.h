// Remembers which steps of the tutorial were reported, and reads the build's app and channel ids.
#pragma once
#include <mutex>

#include "shell/base/Prelude.h"

class LStepLoggerManager : public Component {
public:
    static Ref<LStepLoggerManager> Instance();

    int version = 0;
    std::string appId = "-1";
    bool printSendData = false;
    std::string channelId = "0";
    std::string imei;

    Routine ReadConfig();
    void SendStep(int step);
    void SaveStepSaved(int step);
    bool IsStepSend(int step) const;

private:
    void OnCreated() override;
    std::string StepKey(int step) const;
    inline static Ref<LStepLoggerManager> _instance;
    inline static std::recursive_mutex lockObj;
};
