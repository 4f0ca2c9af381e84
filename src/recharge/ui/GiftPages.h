// Packs of goods: tabs of the gift centre, and one of the festival's.
#pragma once
#include "recharge/ui/GiftCenterWindow.h"
#include "recharge/ui/OfferViews.h"

/// Four packs, each once a day. Ids count from 1, indexes from 0.
class SmallChargingManager : public Component, public GiftPageDots<SmallChargingManager> {
public:
    List<Ref<Object>> buyButtonMask, buyButtonRedPoint;
    List<Ref<Object>> vipLocks;  ///< they let the press through, which tells what is missing
    List<Ref<OfferGoods>> goods;

    static bool CanShowRedPoint();
    static bool CheckVIP(int id);
    static Offers::Goods SetAward(int index);
    /// An order that came late.
    static void RecordPayOnPayFailed(int index);
    void BtnBuy(int id);

private:
    void OnShown() override;
    void Refresh();
};

/// Seven rewards for what was paid today, during the first three days.
class DayChargingManager : public Component, public GiftPageDots<DayChargingManager> {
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

private:
    void OnShown() override;
    void Refresh();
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

protected:
    void _OnEnable() override { goods->Show(Offers::GrowthPack()); }
};

/// Two packs of scrolls, one after the other.
class AdvanceGift : public Component {
public:
    List<Ref<Object>> imageContent;  ///< one for each stage
    Ref<OfferGoods> goods;
    Ref<PriceTag> price;

    static bool HaveGift();
    void BtnBuy();

private:
    void OnShown() override;
    int buyCount = 0;
};

/// The festival's tab of the box that opens once a day. It is sold once.
class QuorlenBox : public Component {
public:
    Ref<Object> buyButton;
    Ref<OfferGoods> goods;

    /// Moves an old install's value into the archive.
    static void ReadOldData();
    void BtnOfBuyBox();
    void BtnOfShowProbability();
    /// In developer mode: a new box in place of the old one.
    static void TestRepeatBuy();

private:
    void OnShown() override;
};
