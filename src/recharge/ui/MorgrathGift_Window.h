// Sells the villain's pack: his fragments, his skin, experience chips and plasma.
#pragma once
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}

class ItemGrid;

class MorgrathGift_Window : public BasePanel<MorgrathGift_Window, About<Followed>> {
public:
    Ref<Object> UIObject;  ///< appears after `delayTime` seconds
    float delayTime = 0;
    Ref<Label> price;
    List<Ref<ItemGrid>> cells;  ///< each with a label "Name"

    /// Over all, without the dimming mask.
    static void OnShow(Callback<> close) {
        OpenAbout(PanelName::MorgrathGift_Window, {std::move(close)}, false);
    }
    void BtnOfBuyGift();
    void ReWriteReturn();
    void Draw() override;

protected:
    void _OnEnable() override;
    void _OnDisable() override { RunOnClose(); }
};
