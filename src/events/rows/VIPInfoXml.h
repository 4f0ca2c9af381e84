#pragma once
#include <string>

/// What a VIP level gives in words; row 0 is level 0.
struct VIPInfoXml {
    int ID = 0;
    std::string Now, Next;
};
