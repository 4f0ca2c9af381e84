// The membership gift.
#pragma once

class MembersGift {
public:
    static void SaveBuy();
};
