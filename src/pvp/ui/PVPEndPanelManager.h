// The result of a 1v1 or a 3v3.
#pragma once
#include "pvp/ui/PvpViews.h"
#include "shell/ui/BasePanel.h"

class PVPEndPanelManager : public BasePanel<PVPEndPanelManager> {
public:
    inline static int isWin = 0;  ///< 1 or 0
    /// What the 1v1 adds to the score; of that, the bonus of a streak. From the reply, once it is there.
    inline static int score = 0, winStreakScoreAdd = 0;

    Ref<Image> TitleImage;
    SpritePtr WinSprite, LoseSprite;
    Ref<Label> TotalScore, GetScore, WinningStreakScore;
    List<Ref<MultiPvpHero>> roles;
    Ref<Object> PVPUI, MultiPVPUI;
    Ref<Object> Rays;  ///< behind the title of a win

    /// Reports the fight and counts it, once, as soon as it is decided.
    static void Book(bool won);
    /// A reply may come before the panel is shown, and after it is gone.
    static void AddScoreCallBack(const std::string& backValue);
    static void AddMultiScoreCallBack(const std::string& backValue);
    void BtnExit();
    void Draw() override;

private:
    static void Book1v1();
    static void Book3v3();
    void ShowScore();
    void ShowTeam();

    inline static int scoreBefore_ = 0;
};
