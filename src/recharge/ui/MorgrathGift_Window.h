// Sells the villain's pack: his fragments, his skin, experience chips and plasma.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}

class ItemGrid;

class MorgrathGift_Window : public BasePanel<MorgrathGift_Window> {
public:
    inline static Callback<> onClose;  ///< runs once, when the pop-up is next hidden
    Ref<Object> UIObject;              ///< appears after `delayTime` seconds
    float delayTime = 0;
    Ref<Label> price;
    List<Ref<ItemGrid>> cells;  ///< each with a label "Name"

    static void OnShow(Callback<> close) { onClose = std::move(close); }
    void BtnOfBuyGift();
    void ReWriteReturn();
    void Draw() override;

protected:
    void _OnEnable() override;
    void _OnDisable() override;
};
