// Packs of goods: tabs of the gift centre, and one of the festival's.
#pragma once
#include "recharge/ui/GiftCenterWindow.h"
#include "recharge/ui/OfferViews.h"

/// Four packs, each once a day. Ids count from 1, indexes from 0.
class SmallChargingManager : public Drawn {
public:
    List<Ref<Object>> buyButtonMask;
    List<Ref<Object>> vipLocks;  ///< they let the press through, which tells what is missing
    List<Ref<OfferGoods>> goods;

    static bool CheckVIP(int id);
    static Offers::Goods SetAward(int index);
    /// An order that came late.
    static void RecordPayOnPayFailed(int index);
    void BtnBuy(int id);
    void Draw() override;

private:
    void _OnEnable() override;
};

/// Seven rewards for what was paid today, during the first three days.
class DayChargingManager : public Drawn {
public:
    static constexpr Array needPay{10, 20, 40, 60, 100, 160, 360};

    List<Ref<Object>> getAwardButton, yetGet, redDot;
    List<Ref<OfferGoods>> goods;
    Ref<Label> todayPayTxt, remainDay;

    static int GetRemainMinutes();
    /// The minutes that are left; 0 or less when it is over.
    static int isActivityEnd() { return GetRemainMinutes(); }
    /// The end for a record that is new.
    static DateTime GetEndDateTime();
    static bool CanShowRedpoint();
    void BtnOfGetAward(int id);
    void Draw() override;

private:
    void _OnEnable() override;
};

/// The growth pack, as often as the player likes.
class SixtyYuanGift : public Component {
public:
    Ref<OfferGoods> goods;
    void BtnOfBuy();
    /// In developer mode: for nothing.
    static void BtnOfBuy11();

private:
    void OnShown() override;
};

/// SixtyYuanGift_Window: the same as a pop-up.
class SixtyYuanGiftManager : public BasePanel<SixtyYuanGiftManager> {
public:
    Ref<OfferGoods> goods;
    void BtnOfBuy();
    void Draw() override { goods->Show(Offers::GrowthPack()); }
};

/// Two packs of scrolls, one after the other.
class AdvanceGift : public Drawn {
public:
    List<Ref<Object>> imageContent;  ///< one for each stage
    Ref<OfferGoods> goods;
    Ref<PriceTag> price;

    static bool HaveGift();
    void BtnBuy();
    void Draw() override;

private:
    int buyCount = 0;  ///< of the pack that is shown
};

/// The festival's tab of the box that opens once a day. It is sold once.
class QuorlenBox : public Drawn {
public:
    Ref<Object> buyButton;
    Ref<OfferGoods> goods;

    /// Moves an old install's value into the archive.
    static void ReadOldData();
    void BtnOfBuyBox();
    void BtnOfShowProbability();
    /// In developer mode: a new box in place of the old one.
    static void TestRepeatBuy();
    void Draw() override;
};
