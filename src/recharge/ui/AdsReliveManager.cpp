/*
 * Gets the fallen team up at once and leaves a mark that its video is still to be played.
 */
#include "recharge/ui/AdsReliveManager.h"

#include "engine/ui/Label.h"
#include "shell/UIGameManager.h"

FIELDS(AdsReliveManager, PanelBase) {
    FIELD(PlayCountUI);
    OPERATION(BtnPlayVideoRelive);
}

void AdsReliveManager::Draw() { PlayCountUI->SetText(ViewsLeftText(VideoPosEnum::Revive, {}, "Times")); }

void AdsReliveManager::BtnPlayVideoRelive() {
    // Set before revive(), so the mark already stands while the team is getting up.
    IsPlayRelive = true;
    revive();
    HidePanelSelf();
    UIGameManager::CreatTips("Revive the character and play the video after the game is over");
}
