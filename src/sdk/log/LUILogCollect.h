// Forwards grave errors to the SDK, and keeps an error file on test builds.
#pragma once
#include "shell/base/Prelude.h"

class LUILogCollect : public Component {
public:
    inline static Ref<LUILogCollect> Instance;
    bool NeedSendToServer = true;
    List<std::string> listeners{"stackoverflowexception", "outofmemoryexception",
                                "platformnotsupportedexception", "androidjavaexception"};

    /// `type`: 0 error, 4 exception.
    void OnLogger(const std::string& condition, const std::string& stackTrace, int type) {
        ParseLog(condition, stackTrace, type);
    }
    void ParseLog(const std::string& condition, const std::string& stackTrace, int type);
    void WriteToFile(const std::string& message);

private:
    void OnCreated() override { Instance = this; }
};
