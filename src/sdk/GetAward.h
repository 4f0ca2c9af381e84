// Hears the answer of the SDK's order check.
#pragma once
#include "shell/Prelude.h"

class GetAward : public Component {
public:
    inline static std::function<void(bool)> OnResult;
    /// Called by the phone.
    void onDoCheckResult(std::string data);
};
