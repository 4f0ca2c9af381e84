// The gift centre's tabs of what a day sells and of what the day's payments bring.
#pragma once
#include "recharge/ChargeTiers.h"
#include "recharge/ui/OfferViews.h"

/// Four packs, each once a day. Ids count from 1, indexes from 0.
class SmallChargingManager : public Drawn {
public:
    List<Ref<Object>> buyButtonMask;
    List<Ref<Object>> vipLocks;  ///< they let the press through, which tells what is missing
    List<Ref<OfferGoods>> goods;

    static bool CheckVIP(int id);
    static List<GoodsInfo> SetAward(int index) { return Offers::DailyPack(index).goods; }
    void BtnBuy(int id);
    void Draw() override;

private:
    void _OnEnable() override;
};

class DayChargingManager : public Drawn, public ChargeTiers {
public:
    List<Ref<Object>> getAwardButton, yetGet, redDot;
    List<Ref<OfferGoods>> goods;
    Ref<Label> todayPayTxt, remainDay;

    void BtnOfGetAward(int id);
    void Draw() override;

private:
    void _OnEnable() override;
};
