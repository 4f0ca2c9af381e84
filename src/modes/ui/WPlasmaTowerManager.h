// The spark tower's two panels: the choice of a tower, and the team for it.
#pragma once
#include "modes/ui/ModeViews.h"

/// WPlasmaTowerPanel. A first touch turns a card, a second one opens its tower.
class WPlasmaTowerManager : public BasePanel<WPlasmaTowerManager> {
public:
    Ref<Object> CustomsPanel;  ///< its children are the cards, named with "_0" to "_7"
    float MoveSpeed = 1;       ///< seconds of half a turn
    bool IsFlip = false;       ///< the next touch on the chosen card opens its tower
    int CurIndex = -1;
    Ref<Object> BtnEnter;  ///< hidden until a card is chosen

    void OnPointDown(int value);
    void ChooseTower(int value);
    /// Like the second touch.
    void EnterChosenTower();
    /// For developers.
    void OpenAllTower();
    void Draw() override;

private:
    void _Awake() override;
    void _OnEnable() override;
    void SetChangeListener();
    /// The place among the cards of the one whose name ends in that number; -1: none.
    int GetTowerPosion(int OpenTowerIndex) const;
    Ref<Object> Card(int tower) const { return CustomsPanel->Child(GetTowerPosion(tower)); }
    Ref<Object> Face(int tower) const { return Card(tower)->Find("FrontdPic"); }
    void ShowDetails(int tower, bool shown);
};

/// A place of the tower's team.
class WChangePanel_RoleInfo : public Component {
public:
    Ref<Image> heroPic, heroNature;
    Ref<Label> heroLevel;
    Ref<Object> starManager;

    void Show(const Shared<HeroData>& hero) {
        HeroFace{heroPic, {}, heroNature, heroLevel, starManager}.Show(hero);
    }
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
    Ref<Object> HeroParents, NoHeroMask;
    List<Ref<WChangePanel_RoleInfo>> ShowChosen;
    Ref<Label> Info, btnText, ShowCutDownTime;

    void ChooseRole(bool isOn, int candidate);
    void CancleChooseRole(int place);
    void StartGame();
    void GoToGloryMall();
    void RefreshInterface();
    void Draw() override;

private:
    void _OnEnable() override;
    void OnFrame() override { SetCutDownTime(); }
    /// The bonus heroes among the candidates; they stand first.
    static int GetSpecialRoleCount();
    void showAward();
    void showHeros();
    void SetBossModel();
    /// Lights the team's members among the candidates and among the bonus heroes.
    void ShowChooseRole();
    void ShowSpecialRole(const List<int>& chosen);
    void UpdateBtnText();
    void SetCutDownTime();

    List<Ref<HeroPick>> cells_;
};

class TowerTeamDrag : public TeamDrag {
public:
    Ref<Object> DragMoveHero;
    Ref<Image> DragMoveHeroIcon;

private:
    Rows<HeroData>& Team() override;
    Ref<Object> PickUp(const Shared<HeroData>& hero) override;
    void Redraw() override { Owner().Get<WChangeManger>()->RefreshInterface(); }
};
