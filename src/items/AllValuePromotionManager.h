// The value gift boxes.
#pragma once

class AllValuePromotionManager {
public:
    /// Grants box `i` as bought.
    static void BuyGift(int i);
};
