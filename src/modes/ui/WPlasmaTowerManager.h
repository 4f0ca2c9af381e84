// The spark tower's two panels: the choice of a tower, and the team for it.
#pragma once
#include "modes/ui/ModeViews.h"

/// WPlasmaTowerPanel. A first touch turns a card, a second one opens its tower.
class WPlasmaTowerManager : public BasePanel<WPlasmaTowerManager> {
public:
    Ref<Object> CustomsPanel;  ///< its children are the cards, in the order of the towers
    float MoveSpeed = 1;       ///< seconds of half a turn
    bool IsFlip = false;       ///< the next touch on the chosen card opens its tower
    int CurIndex = -1;

    static int GetOpenLevel();
    static bool hasOpenAllTower();
    /// Today's entries to all open towers.
    static int GetUnPassedLevel();
    static bool CanShowRedpoint();

    void OnPointDown(int value);
    void ChooseTower(int value);
    /// For developers.
    void OpenAllTower();

private:
    void _Awake() override;
    void _OnEnable() override;
    void SetChangeListener();
    void Init();
    /// The card to begin with; -1: none.
    static int GetMaxCheckpoint();
    Ref<Object> Face(int tower) const { return CustomsPanel->Child(tower)->Find("FrontdPic"); }
    void ShowDetails(int tower, bool shown);
};

/// WChangePanel
class WChangeManger : public BasePanel<WChangeManger> {
public:
    inline static int value = 0;  ///< the tower whose entries the button tells of
    inline static int remainChallengeTimes = 0;
    static void OnShow(int _value) { value = _value; }

    Ref<Object> BossModel;
    Ref<Image> bossNature, award2Icon;
    Ref<Label> bossName, bossLevel;
    Ref<Label> award1Num, award2Num, award3Num;  ///< gold, the pack, honour
    Ref<Object> SpecialAward;                    ///< a child for each bonus hero
    Ref<HeroGrid> HeroParents;
    List<Ref<PrisonReadyHeroUI>> ShowChosen;
    Ref<Label> Info, btnText, ShowCutDownTime;

    void ChooseRole(bool isOn, int candidate);
    void CancleChooseRole(int place);
    void StartGame();
    void GoToGloryMall();

private:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;
    void OnFrame() override { SetCutDownTime(); }
    void showAward();
    void showHeros();
    void SetBossModel();
    void RefreshInterface();
    void ShowChooseRole();
    /// Lights the bonus heroes who are in the team.
    void ShowSpecialRole();
    void UpdateBtnText();
    void SetCutDownTime();
};

class TowerTeamDrag : public TeamDrag {
    Rows<HeroData>& Team() override;
};
