#pragma once
#include <string>

/// A kind of red packet.
struct GroupRedPacketData {
    int id = 0, chargemin = 0, chargemax = 0;
    std::string name;
    int diamond = 0, number = 0;
};
