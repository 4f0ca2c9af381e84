// The bar at the top: currencies, mail, settings and the way back.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

class ConsumeAndSettingManager : public Component {
public:
    /// None while the bar was never shown.
    static Ref<ConsumeAndSettingManager> Instance() { return instance_; }
    Ref<Label> Coins, Diamonds, Energy, Countdown;
    void UpdateCoins();
    void UpdateDiamonds();
    /// "98/100", and the time to the next point while there is room.
    void UpdateEnergy();
    void UpdateAll();
    void Return();
    void OpenSettings();

private:
    void OnCreated() override { instance_ = this; }
    void OnShown() override { UpdateAll(); }
    void OnFrame() override;
    inline static Ref<ConsumeAndSettingManager> instance_;
};
