// The result of a 1v1 or a 3v3.
#pragma once
#include "pvp/DuelResult.h"
#include "pvp/ui/PvpViews.h"
#include "shell/ui/BasePanel.h"

class PVPEndPanelManager : public BasePanel<PVPEndPanelManager>, public DuelResult {
public:
    Ref<Image> TitleImage;
    SpritePtr WinSprite, LoseSprite;
    Ref<Label> TotalScore, GetScore, WinningStreakScore;
    List<Ref<MultiPvpHero>> roles;
    Ref<Object> PVPUI, MultiPVPUI;
    Ref<Object> Rays;  ///< behind the title of a win

    void BtnExit();
    void Draw() override;

private:
    void ShowScore();
    void ShowTeam();
};
