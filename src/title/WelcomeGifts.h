// Goods that the title screen gives.
#pragma once

class WelcomeGifts {
public:
    /// For going online: the operators' builds ask for it.
    static void GiveForGoingOnline();
    /// The VIP build's, once for each save. Nothing starts it.
    static void VIPVersionRewards();
};
