// The bar at the top: currencies with their buy buttons, mail, settings and the way back.
#pragma once
#include "shell/ui/Drawn.h"

namespace engine {
class Label;
}

class ConsumeAndSettingManager : public Drawn {
public:
    /// None while the bar was never shown.
    static Ref<ConsumeAndSettingManager> Instance() { return instance_; }

    Ref<Label> DiamondsText, CoinsText, EnergysText;
    Ref<Label> CountDown;  ///< to the next point of energy
    Ref<Object> MailRedPoint;

    void Draw() override;

    void BtnOfBuyDiamonds();
    void BtnOfBuyCoins();
    void BtnOfBuyEnergy();
    void BtnOfOpenMail();
    void BtnOfOpenSetting();
    void BtnOfReturn();
    /// In developer mode only.
    void testAdd(int num);
    void testUse(int num);

private:
    void OnCreated() override { instance_ = this; }
    void OnFrame() override;
    void UpdateEnergy();
    void UpdateCountDown();
    inline static Ref<ConsumeAndSettingManager> instance_;
};
