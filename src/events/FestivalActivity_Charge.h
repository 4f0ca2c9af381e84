// What the festivals count of a player's payments.
#pragma once

class FestivalActivity_Charge {
public:
    static void CheckPay(int payNum);
};

class FestivalActivity_ConCharge {
public:
    static void SaveChargeDayCount();
};
