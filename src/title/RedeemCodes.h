// The codes that are typed into the title screen's window.
#pragma once
#include "shell/base/Prelude.h"

class RedeemCodes {
public:
    /// Asks the maker's service, or runs a developer's command. What a code gave, or that it gave nothing, is
    /// told to the player; `answered` hears whether it did.
    static void GetCDKey(const std::string& code, Callback<bool> answered);

private:
    static bool AnalysisCDKey(bool ok, const std::string& reply);
};
