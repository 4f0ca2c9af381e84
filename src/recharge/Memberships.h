// Memberships: bought once, they pay every day.
#pragma once
#include "items/Deal.h"

/// Of its two keys only the presence counts.
struct Membership {
    AllItems offer;
    const char* boughtKey;
    DailyKey claimedKey;
    List<GoodsInfo> daily, welcome;
    const char* welcomedKey = nullptr;  ///< the welcome comes once, however often it is bought

    bool hasBuy() const;
    bool todayGot() const;
    bool IsDue() const { return hasBuy() && !todayGot(); }
    /// Records a purchase; today's reward is open again.
    void SaveBuy() const;
    Deal Offer() const;
    Deal Claim() const;
};

namespace Memberships {
extern const Membership kMember, kLegend;
}
