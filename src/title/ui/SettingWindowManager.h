// Settings. The game stands still while they are open; in a battle they are the pause menu.
#pragma once
#include "shell/ui/BasePanel.h"

class SettingWindowManager : public BasePanel<SettingWindowManager> {
public:
    Ref<Object> BtnSoundON, BtnSoundOFF, BtnMusicON, BtnMusicOFF;  ///< the face that fits the switch is shown
    Ref<Object> BtnClickON, BtnJoystickON;
    Ref<Object> BtnChangeControl, BtnSetQuality, BtnMore;
    inline static Event<> controlgamesound;  ///< the sound switch was set here
    Ref<Object> BtnExitLevel, gameArchive;
    Ref<Object> EnergyNote;  ///< what becomes of it when the battle is left
    inline static int quality = -1;
    List<Ref<Object>> imageQuality;  ///< one marker a level

    void SoundControl(bool isOn);
    void MusicControl(bool isOn);
    void BtnOfChangeControl(bool beClick);
    void BtnOfSetQuality(int _quality);
    void BtnOfMore();
    void BtnOfExit();
    void BtnOfContinue() { HidePanelSelf(); }
    void BtnOfGameArchive();
    void Draw() override;

protected:
    void _OnEnable() override;
};
