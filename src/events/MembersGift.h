// The membership gift.
#pragma once

class MembersGift {
public:
    static void SaveBuy();
    /// Daily reset: taken today.
    static void ClearData();
};
