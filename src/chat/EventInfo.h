// What has happened in a guild, as its chat tells it.
#pragma once
#include "shell/base/Prelude.h"

struct EventInfo {
    int type = 0;
    std::string id, message, realmsg, time;
};

struct EventInfoJson {
    List<EventInfo> SysInfos;
    int status = 0;
    std::string msg;
    static EventInfoJson Parse(const std::string& jsonString);
};
