/*
 * Shows and changes the sound, music, control and quality settings, and offers the way out of a
 * battle or back to the cover. The values live elsewhere, in AudioManager, PlayerManager and
 * Preferences, apart from the static quality level. Each setter passes its value on first and then
 * calls Draw, which works out the whole panel from the current state. Draw also decides by
 * isInGame whether this is the pause menu or the plain settings window.
 */
#include "title/ui/SettingWindowManager.h"

#include "battle/actors/PlayerManager.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Label.h"
#include "recharge/VideoRewards.h"
#include "sdk/KXSDKManager.h"
#include "sdk/LBaseData.h"
#include "shell/AudioManager.h"
#include "shell/BattleOrder.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "stages/FROMTYPE.h"

FIELDS(SettingWindowManager, BasePanel<SettingWindowManager>) {
    FIELD(BtnSoundON);
    FIELD(BtnSoundOFF);
    FIELD(BtnMusicON);
    FIELD(BtnMusicOFF);
    FIELD(BtnClickON);
    FIELD(BtnJoystickON);
    FIELD(BtnChangeControl);
    FIELD(BtnSetQuality);
    FIELD_OPTIONAL(BtnMore);
    FIELD(BtnExitLevel);
    FIELD(EnergyNote);
    FIELD(gameArchive);
    FIELD(imageQuality);
    OPERATION(SoundControl);
    OPERATION(MusicControl);
    OPERATION(BtnOfChangeControl);
    OPERATION(BtnOfSetQuality);
    OPERATION(BtnOfMore);
    OPERATION(BtnOfExit);
    OPERATION(BtnOfContinue);
    OPERATION(BtnOfGameArchive);
}

void SettingWindowManager::_OnEnable() {
    if (auto sdk = KXSDKManager::Instance(); sdk && sdk->sdkInstance) sdk->sdkInstance->OnGamePause();
    // Handing the current values back applies them again, and raises controlgamesound each time
    // the panel is enabled.
    SoundControl(AudioManager::SoundControl);
    MusicControl(AudioManager::MusicControl);
    // Without a saved choice this is level 0, the one that BtnOfSetQuality treats as a low device.
    quality = Preferences::GetInt("GameQualityInt", 0);
}

static void ShowFace(bool isOn, Ref<Object>& on, Ref<Object>& off) {
    on->SetOn(isOn);
    off->SetOn(!isOn);
}

/// The others cost attempts, or nothing.
static bool HasCostEnergy() {
    using enum FROMTYPE;
    const BattleOrder& battle = BattleOrder::Top;
    // Both must fit: one of these four kinds in another game type does not count.
    return battle.type == GameType::Normal &&
           List<FROMTYPE>{Story, Sabreth, Halvero, Quenmar}.Contains(battle.kind);
}

void SettingWindowManager::Draw() {
    const bool battle = UIGameManager::isInGame();
    Owner().Find("Frame/Title/Text")->Get<Label>()->SetText(battle ? "Paused" : "Settings");
    BtnChangeControl->SetOn(battle);
    BtnExitLevel->SetOn(battle);
    EnergyNote->SetOn(battle && HasCostEnergy());
    BtnSetQuality->SetOn(!battle);
    // A parameter that the server does not send counts as 0 and keeps the archive button hidden.
    gameArchive->SetOn(!battle && LBaseData::GetServerParamI("openArchive", 0) == 1);
    ShowFace(AudioManager::SoundControl, BtnSoundON, BtnSoundOFF);
    ShowFace(AudioManager::MusicControl, BtnMusicON, BtnMusicOFF);
    // While isClickMove is set, it is the joystick button that shows, and the click button
    // otherwise.
    ShowFace(PlayerManager::isClickMove, BtnJoystickON, BtnClickON);
    for (int i = 0; i < imageQuality.Count(); i++) imageQuality[i]->SetOn(i == quality);
}

void SettingWindowManager::SoundControl(bool isOn) {
    AudioManager::Instance()->SetSound(isOn);
    // Raised after SetSound, so that listeners find the new setting in place.
    controlgamesound();
    Draw();
}
void SettingWindowManager::MusicControl(bool isOn) {
    AudioManager::Instance()->SetMusic(isOn);
    Draw();
}

void SettingWindowManager::BtnOfChangeControl(bool beClick) {
    // There may be no battle HUD; the flag below is set either way.
    if (auto hud = FightingPanelManager::Instance()) hud->BtnOfChangeControl(beClick);
    PlayerManager::isClickMove = beClick;
    Draw();
}

void SettingWindowManager::BtnOfSetQuality(int _quality) {
    if (_quality == quality) return;
    quality = _quality;
    UIGameManager::Instance()->isLowDevice = quality == 0;
    // The same key that _OnEnable reads. Going from 0 to 2 clears isLowDevice, stores 2 and
    // applies it through GameManager.
    Preferences::SetInt("GameQualityInt", quality);
    GameManager::Instance->QualitySet(static_cast<GameQuilty>(quality));
    Draw();
}

void SettingWindowManager::BtnOfMore() { MDebug::Log("更多"); }
void SettingWindowManager::BtnOfGameArchive() {
    HidePanelSelf();
    ShowPanel(PanelName::GameArchive_Window, true);
}

void SettingWindowManager::BtnOfExit() {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    if (!UIGameManager::isInGame()) {
        MDebug::Log("backcover");
        Ref<SettingWindowManager> self = this;
        // The routine runs on the hub, not on this panel, and the callback holds its own reference
        // to the panel for showing the cover afterwards.
        hub->StartRoutine(hub->ToCover([self] { self->ShowPanel(PanelName::Cover, true); }));
        return;
    }
    HidePanelSelf();
    hub->ExitLevel(false, {}, PanelName::Null);
    RevivalOnCredit::PlayOwedVideo([] { MDebug::Log("中途退出游戏播放视频"); });
    MDebug::Log("exitgame");
}
