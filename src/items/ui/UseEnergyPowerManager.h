#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Button;
class Image;
class Label;
class Slider;
}  // namespace engine
struct ItemData;

/// UseEnergyPower_Window: turns restorers into energy, as often a day as the VIP level allows.
class UseEnergyPowerManager : public BasePanel<UseEnergyPowerManager> {
public:
    Ref<Label> EnergyPowerName, EnergyPowerCount, EnergyCount, ChoiceEnergyPowerText;
    Ref<Image> EnergyPowerIcon;
    Ref<Slider> ChoiceEnergyPowerSlider;
    Ref<Button> BtnAdd, BtnReduce, BtnMax;
    inline static Shared<ItemData> EnergyPowerData;  ///< the backpack's entry; set it before opening

    /// Units that may still be used today.
    static int RemainTimes();
    /// Says that none may, and below VIP 10 offers a higher level.
    static void TellLimit();

    /// 0: as many as possible.
    void ClickAddOrReduce(int addOrReduceCount);
    void ClickSuerUse();
    void ClickCancel() { HidePanelSelf(); }

    void Draw() override;

protected:
    void _OnEnable() override;

private:
    int ChoicedEnergyCount = 0;
};
