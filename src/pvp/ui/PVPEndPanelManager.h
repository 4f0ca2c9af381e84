// The result of a 1v1 or a 3v3. Showing it reports the fight.
#pragma once
#include "pvp/ui/PvpViews.h"
#include "shell/ui/BasePanel.h"

class PVPEndPanelManager : public BasePanel<PVPEndPanelManager> {
public:
    inline static int isWin = 0;  ///< 1 or 0

    Ref<Image> TitleImage;
    SpritePtr WinSprite, LoseSprite;
    Ref<Label> TotalScore, GetScore, WinningStreakScore;
    List<Ref<MultiPvpHero>> roles;
    Ref<Object> PVPUI, MultiPVPUI;
    Ref<Object> Rays;                      ///< behind the title of a win
    int winStreakScoreAdd = 0, score = 0;  ///< of the last reply

    /// Also books a reply that comes after the panel is gone.
    static void AddScoreCallBack(const std::string& backValue);
    static void AddMultiScoreCallBack(const std::string& backValue);
    void BtnExit();

protected:
    void _OnEnable() override;

private:
    void Finish1v1();
    void Finish3v3();
    void ShowScore(int64_t change);
};
