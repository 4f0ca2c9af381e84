// The sign-in of the first seven days.
#pragma once
#include "shell/base/Prelude.h"

class SignInSevenDay {
public:
    static bool CheckCanGetAward();
};
