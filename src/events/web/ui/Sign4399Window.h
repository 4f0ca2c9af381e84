// Redeems a store's gift code. The SDK grants the goods; the window only tells of them.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class InputField;
class ScrollView;
}  // namespace engine

/// Sign4399_Window
class Sign4399Window : public BasePanel<Sign4399Window> {
public:
    Ref<InputField> inputField;
    Ref<ScrollView> scrollRect;
    float width = 0;  ///< of a page

    void BtnOfUseCdKey();
    void AnalysisCDKey(bool isSuccess, const std::string& Data);
    void BtnOfSlider(bool right);
    void BtnOfExit() { HidePanelSelf(); }

private:
    bool isSendCDKeyData = false;
};
