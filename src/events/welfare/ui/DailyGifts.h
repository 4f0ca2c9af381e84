// Gifts for the time played today, and for coming at noon and in the evening.
#pragma once
#include "engine/content/Assets.h"
#include "events/welfare/ui/WelfareCenterWindow.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
class PrizeCell;

/// Five tiers a day, claimed in order; doubled from VIP 1.
class NewOnlineAwardManager : public Drawn {
public:
    /// Minutes of play since the claim before.
    static constexpr Array<int, 5> GoodsTime{{10, 20, 30, 40, 60}};

    // By tier. The goods are currencies or items of the backpack.
    List<int> GoodsID, GoodsNum;
    List<Ref<Object>> AllAward, BtnGet, AlreadyGet, Over;
    List<Ref<Label>> CountDTime;
    Ref<Object> OverTip;

    static bool CanShowRedpoint();
    /// "09:30"; whole hours are left out.
    static std::string CountDown(int time);
    void BtnOfGetAward(int ID);
    void Draw() override;

private:
    void OnCreated() override;
    void _OnEnable() override;
    void OnFrame() override;
    void SlideOut(int tier);
    int leaving_ = -1;      ///< the tier whose row slides out
    bool waiting_ = false;  ///< for the next tier's time
};

enum class TIME_STATE { Not_Yet_Started = -1, Can_Receive, Activity_Ends };

class DayWelfareManager : public Drawn {
public:
    Ref<PrizeCell> noonGoods, nightGoods;
    Ref<Image> noonButtonBG, nightButtonBG, noonButtonTip, nightButtonTip;
    SpritePtr buttonBGReal, buttonBGVirtual;
    SpritePtr notBegin, canGet, yetGet, yetEnd;
    Ref<Object> noonRedDot, nightRedDot;

    static TIME_STATE IsRightTime(bool noon);
    /// Today at "11:00:00".
    static DateTime SetTargetTime(const std::string& timeString);
    static bool CanShowRedpoint();

    void BtnOfGetWelfare(bool noon);
    void Draw() override;

private:
    void _OnEnable() override;
    void OnHidden() override { CancelAllCalls(); }
    void ShowShare(bool noon, Ref<Image> background, Ref<Image> tip);
};
