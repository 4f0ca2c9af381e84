// The lottery's wheel, on which a marker runs to what was drawn.
#pragma once
#include "engine/content/Assets.h"
#include "events/SupplyBox.h"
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
class RotaryLotteryPanel : public BasePanel<RotaryLotteryPanel>, public SupplyBox {
public:
    int costMoney = 0;  ///< diamonds
    Ref<Object> CellParent;
    Ref<Image> showSelect;
    Ref<Label> remainTimesTxt, cdShowTxt;
    Ref<Object> startLotteryBtnMask, canPlayVideoTip;
    List<SpritePtr> qualitySprite;
    Ref<GetLotteryAward> getAwardWindow;

    void BtnNormalDraw();
    void BtnExit();
    /// Only asks: no video clears the cool-down, so the layout has no button for it.
    void ClearRemainCD();
    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override { FillUI(); }

private:
    void OnFrame() override { UpdateRemainCD(); }
    void readQwardBox();
    void UpdateRemainCD();
    void OnCDOver() { canPlayVideoTip->SetOn(false); }
    void ResetRemainCDUI();
    void FillUI();
    /// Step `step` of the marker's `steps` from the slot `start`.
    void DoLotteryAnim(int start, int step, int steps);
    void EndDraw();
    void SetShowSelect(int slot);

    List<LotteryUIInfo> awardBox;
    bool isPlaying = false;
};
