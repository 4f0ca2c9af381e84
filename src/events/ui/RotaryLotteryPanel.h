// The lottery: three draws a day, an hour apart, from 14 prizes that are dealt anew each time.
#pragma once
#include "engine/content/Assets.h"
#include "events/rows/LotteryItemInfo.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

/// A pop-up for one prize.
class GetLotteryAward : public Component {
public:
    Ref<Image> qualityImg, iconImg;
    Ref<Label> numTxt, awardDescrib;

    void OnShow(int id, SpritePtr quality, SpritePtr icon, int num, Callback<> onClose);
    void BtnGet() { Owner().SetOn(false); }

private:
    void OnHidden() override { onClose_(); }
    Callback<> onClose_;
};

/// A slot of the ring.
struct LotteryUIInfo {
    Ref<Object> thisTransform;
    Ref<Image> quality, icon;
    Ref<Label> num;
};

/// RotaryLottery_Window
class RotaryLotteryPanel : public BasePanel<RotaryLotteryPanel> {
public:
    static constexpr int MAX_LOTTERY_NUM = 3, NUM_OF_AWARD = 14;
    static constexpr int CD_TIME = 3600;  ///< seconds
    static constexpr const char *SAVE_LOTTERY_TODAY_DATE = "lotteryTodayDate",
                                *SAVE_LOTTERY_REMAIN_TIMES = "lotteryRemainTimes",
                                *SAVE_LAST_SELECT_POS = "lotteryLastSelectPos",
                                *SAVE_REMAIN_CD = "remainLotteryCD";

    int costMoney = 0;  ///< diamonds
    Ref<Object> CellParent;
    Ref<Image> showSelect;
    Ref<Label> remainTimesTxt, cdShowTxt;
    Ref<Object> startLotteryBtnMask, canPlayVideoTip;
    List<SpritePtr> qualitySprite;
    Ref<GetLotteryAward> getAwardWindow;

    /// The pools of the four tiers.
    Rows<LotteryItemInfo> lotteryAward_1, lotteryAward_2, lotteryAward_3, lotteryAward_4;
    Rows<LotteryItemInfo> lotteryAward;  ///< by slot; empty when a pool is

    void BtnNormalDraw();
    void BtnExit();
    /// Only asks: no video clears the cool-down, so the layout has no button for it.
    void ClearRemainCD();
    static void ClearData();
    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override { FillUI(); }

private:
    void OnFrame() override { UpdateRemainCD(); }
    Array<Rows<LotteryItemInfo>*, 4> Pools() {
        return {{&lotteryAward_1, &lotteryAward_2, &lotteryAward_3, &lotteryAward_4}};
    }
    void ReadLotteryXml();
    void readQwardBox();
    void SetRemainTimes();
    void SaveRemainTimes(int times);
    void GetRemianCD();
    void SaveRemainCD();
    void UpdateRemainCD();
    void OnCDOver() { canPlayVideoTip->SetOn(false); }
    void ResetRemainCDUI();
    void SelectAward();
    void FillUI();
    List<int> PrizeWeights() const;
    void BtnDraw();
    /// Sends the marker on its way to that slot.
    void LotteryAnim(int slot);
    /// Step `step` of the marker's `steps` from the slot `start`.
    void DoLotteryAnim(int start, int step, int steps);
    void EndDraw();
    void SetShowSelect(int slot);

    List<LotteryUIInfo> awardBox;
    Shared<LotteryItemInfo> lotteryItemInfo;  ///< the last prize
    int remainLotteryTimes = 0, lastSelectPos = 0;
    float remainLotteryCD = 0;
    bool isPlaying = false;
};
