// Asks before a purchase in runs without a phone.
#pragma once
#include "shell/base/Prelude.h"

class LTestPayConfirm {
public:
    /// Needs the scene's object "Canvas"; without it the answer is no.
    static void Show(const std::string& text, Callback<bool> callback);
};
