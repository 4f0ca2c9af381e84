// The bar at the top: currencies with their buy buttons, mail, settings and the way back.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

class ConsumeAndSettingManager : public Component {
public:
    /// None while the bar was never shown.
    static Ref<ConsumeAndSettingManager> Instance() { return instance_; }

    Ref<Label> DiamondsText, CoinsText, EnergysText;
    Ref<Label> CountDown;  ///< to the next point of energy
    Ref<Object> MailRedPoint;

    void UpdateCoins();
    void UpdateDiamonds();
    void UpdateEnergy();
    void UpdateAll();
    void GetMailNum();
    void OpenMailRedPoint(bool yes);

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
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void UpdateCountDown();
    inline static Ref<ConsumeAndSettingManager> instance_;
};
