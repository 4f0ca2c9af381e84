// Asks the guild service.
#pragma once
#include "shell/base/Prelude.h"

struct UnionIDinfo {
    int status = 0;  ///< 1: it worked
    std::string msg;
    int id = 0;
    static UnionIDinfo Parse(const std::string& json);
};

class UnionManager {
public:
    /// Which guild the player is in; the reply is a UnionIDinfo's text.
    static void GetUnionID(Callback<std::string> onSuccess);
    /// Which chat server the player belongs to; the reply is a ServerIdJson's text.
    static void GetServerID(const std::string& uid, Callback<std::string> onSuccess);
};
