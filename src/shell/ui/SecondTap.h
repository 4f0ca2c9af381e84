// After a claim the next thing's "Go" may come to where "Claim" was. It must not take the second tap of a
// double tap.
#pragma once
#include "shell/base/Prelude.h"

class SecondTap {
public:
    void NoteClaim() { claimedAt_ = Time::RealNow(); }
    /// Whether a press that comes now may still belong to the claim.
    bool IsDue() const { return Time::RealNow() - claimedAt_ < kSeconds; }

private:
    static constexpr double kSeconds = 0.6;
    double claimedAt_ = -kSeconds;
};
