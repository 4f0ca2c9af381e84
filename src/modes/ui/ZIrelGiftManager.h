// Offers the diamonds whose price reaches the first VIP level, which brings the hero Zirel.
#pragma once
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine

class ZIrelGiftManager : public BasePanel<ZIrelGiftManager, About<Followed>> {
public:
    float delayTime = 0;  ///< seconds of the hero's entrance before the controls appear
    Ref<Animator> mainAnima;
    Ref<Object> title, btnBuy, btnExit, tip;
    Ref<Label> price;

    /// Over all, without the dimming mask.
    static void OnShow(Callback<> close) {
        OpenAbout(PanelName::ZirelGift_Window, {std::move(close)}, false);
    }
    void BtnOfBuyDiamondForVIP();
    void ReWriteReturn();

protected:
    void _OnEnable() override;
    void _OnDisable() override { RunOnClose(); }
};
