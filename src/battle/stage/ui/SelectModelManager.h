// Lets the player choose between the joystick and moving by taps, while the battle stands still.
#pragma once
#include "shell/ui/BasePanel.h"

class SelectModelManager : public BasePanel<SelectModelManager> {
public:
    Ref<Object> Joystick, Taps;
    void BtnOfChangeControl(bool beClick);

    void Draw() override;

protected:
    void _OnDisable() override;
};
