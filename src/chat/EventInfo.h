// What has happened in a guild: red packets, thanks for them, new members.
#pragma once
#include "shell/base/Prelude.h"

struct EventInfo {
    int type = 0;
    std::string id;
    std::string message;  ///< "kind-name-name"
    std::string realmsg;  ///< the sentence that it stands for
    std::string time;

    /// The sentence of a message; "" for a kind that has none.
    static std::string Parse(const std::string& s);
};

struct EventInfoJson {
    List<EventInfo> SysInfos;
    int status = 0;  ///< 1: success; 0 also for a reply that can't be read
    std::string msg;

    static EventInfoJson Parse(const std::string& jsonString);
};
