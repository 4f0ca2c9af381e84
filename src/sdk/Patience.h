// How long the game waits for an answer of the phone before it takes the request for failed.
#pragma once
#include "shell/base/Prelude.h"

struct Patience {
    static constexpr int kForARequest = 60, kForTheStore = 20;  ///< real seconds
    /// Pages of the phone that lie over the game, such as the store's. The player may take their time there.
    inline static int pagesInFront = 0;

    static Routine RunsOut(int seconds, Callback<> giveUp) {
        while (seconds > 0) {
            co_await RealSeconds(1);
            if (pagesInFront == 0) seconds--;
        }
        giveUp();
    }
};
