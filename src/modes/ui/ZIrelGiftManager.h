// Offers the diamonds whose price reaches the first VIP level, which brings the hero Zirel.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine

class ZIrelGiftManager : public BasePanel<ZIrelGiftManager> {
public:
    inline static Callback<> onClose;  ///< runs once, when the pop-up is next hidden
    float delayTime = 0;               ///< seconds of the hero's entrance before the controls appear
    Ref<Animator> mainAnima;
    Ref<Object> title, btnBuy, btnExit, tip;
    Ref<Label> price;

    static void OnShow(Callback<> close) { onClose = std::move(close); }
    void BtnOfBuyDiamondForVIP();
    void ReWriteReturn();

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void ShowControls(bool on);
};
