#include "recharge/ui/AdsReliveManager.h"

#include "engine/ui/Label.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"

FIELDS(AdsReliveManager, PanelBase) {
    FIELD(PlayCountUI);
    OPERATION(BtnPlayVideoRelive);
}

void AdsReliveManager::_OnEnable() { GameManager::Instance->gamestate = GameState::Pause; }

void AdsReliveManager::Draw() { PlayCountUI->SetText(ViewsLeftText(VideoPosEnum::Revive, {}, "Times")); }

void AdsReliveManager::_OnDisable() {
    // Declined, the battle stays lost.
    if (GameManager::Instance && GameManager::Instance->gamestate == GameState::Pause)
        GameManager::Instance->gamestate = IsPlayRelive ? GameState::GameRun : GameState::Fail;
}

void AdsReliveManager::BtnPlayVideoRelive() {
    IsPlayRelive = true;
    revive();
    HidePanelSelf();
    UIGameManager::CreatTips("Revive the character and play the video after the game is over");
}
