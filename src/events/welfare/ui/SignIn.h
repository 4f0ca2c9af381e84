// The two sign-ins, and the windows that show them outside the welfare centre.
#pragma once
#include "events/welfare/SignIns.h"
#include "events/welfare/ui/WelfareCenterWindow.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
class ItemGrid;
class PrizeCell;

/// A day of the seven.
class SignInInfo : public Component {
public:
    Ref<PrizeCell> GoodsImage;
    Ref<Object> Got;
    Ref<Object> dayContext;  ///< marks today in the window of older versions
};

class SignInSevenDay : public Drawn, public SevenDaySignIn {
public:
    List<Ref<SignInInfo>> DayInfo;
    Ref<Object> GetButtonMask, normalSelectEffect, day7SelectEffect, redDot;
    Ref<Label> btnGetTxt;

    static void ShowRewards(const List<Ref<SignInInfo>>& days);

    void BtnGet() { Claim(); }
    void Draw() override;

private:
    void OnCreated() override;
    void _OnEnable() override;
};

/// A day of the month's 21.
class SignInItem : public Component {
public:
    Ref<Object> self, yetGot;
    Ref<Label> title;
    Ref<ItemGrid> goods;
    Ref<Image> also;  ///< on some days there is a second good
};

class SignInTwentyOneDay : public Drawn, public MonthSignIn {
public:
    Ref<Object> dayItemParent;
    Ref<SignInItem> dayItem, day7, day14, day21;
    Ref<Object> btnGetMask, btnDoubleGetMask;
    Ref<Label> btnText, btnDoubleText;
    Ref<Object> normalEffect, signMax, redDot;
    List<Ref<Object>> specialEffect, closeOnGotEffect;  ///< of days 7, 14 and 21

    void BtnOfGetAward();
    void GetDouble();
    void Draw() override;

private:
    void OnCreated() override;
    void _OnEnable() override;
    void FillCells();
    void Claim();
    List<Ref<SignInItem>> signItemList;
};

/// SignInAward_Window: both sign-ins, once a day by itself.
class SignInAwardManager : public BasePanel<SignInAwardManager, TabHost> {
public:
    static constexpr int kMonthly = 0;
    Ref<Object> titleLeft, titleMid;  ///< the two tabs; a plain title once the seven days are over
    Ref<Object> redPointTwenty, redPointSeven;

    void BtnOfSwapPanel(int id);
    void Draw() override;

protected:
    void _OnEnable() override;

private:
    void OnFrame() override;
};

/// SignInSevenDay_Window: the seven days as older versions showed them, with a record of its own.
class SignInSevenDayManager : public BasePanel<SignInSevenDayManager> {
public:
    List<Ref<SignInInfo>> DayInfo;
    Ref<Object> GetButton;

    void BtnGet();
    void Draw() override;

private:
    int GetNum = 0;
    bool signedToday = false;
};
