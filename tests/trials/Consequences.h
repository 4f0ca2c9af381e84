// What a damaged record may change in others. All else must read as it does without the damage.
#pragma once
#include "trials/SavedRecords.h"

/// The records of one player without any damage.
struct Controls {
    Texts before;  ///< as the player left them
    Texts sound;   ///< after the visit
    Texts newDay;  ///< after the same visit, had it been the first of its day
};

/// One a line: the records that `target` does not cover, that are neither as they were left nor as a sound
/// visit leaves them, and for which no rule accounts.
std::string Unexplained(const std::string& target, const Controls& controls, const Texts& after);
