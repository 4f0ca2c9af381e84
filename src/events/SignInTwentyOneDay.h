// The monthly sign-in.
#pragma once
#include "shell/base/Prelude.h"

class SignInTwentyOneDay {
public:
    static bool CheakCanGetAward();
};
