#pragma once
#include <string>

/// A text of the guild windows; lines are separated by ";".
struct GroupMsgData {
    int id = 0;
    std::string describe;
};
