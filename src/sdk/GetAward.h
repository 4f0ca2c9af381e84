// Hears the answer of the SDK's order check.
#pragma once
#include "shell/base/Prelude.h"

class GetAward : public Component {
public:
    inline static Callback<bool> OnResult;
    /// Called by the phone.
    void onDoCheckResult(std::string data);
};
