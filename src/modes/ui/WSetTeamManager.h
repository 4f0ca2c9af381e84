// The panels of the guard missions: the entry, the team, the result.
#pragma once
#include "modes/GuardDuty.h"
#include "modes/ui/ModeViews.h"

/// WPolicePanel
class WPoliceManager : public BasePanel<WPoliceManager> {
public:
    /// Whom the team's panel offers.
    inline static AttributeEnum attribute = AttributeEnum::RoleAttackType;
    inline static int attributeId = 0;

    Ref<Label> missionRequest;
    Ref<Image> missionRequestIcon;
    Ref<Object> ClickShowArea;   ///< the rewards, named with "_1" to "_5"
    Ref<Object> ShowGiftParent;  ///< names the one that is held

    void ClickStartMission() { ShowPanel(PanelName::WSetTeamPanel); }
    void BtnOfToWorldBoss() { ShowPanel(PanelName::WorldBossReadyPanel); }
    void Draw() override { ShowDayMission(GuardArea::Today()); }
    void ShowDayMission(int missionIndex);
    void ClickShowGift(Ref<Object> go);
    void ClickHideShow() { ShowGiftParent->SetOn(false); }

private:
    void _Awake() override;
    void _OnEnable() override;
};

/// A slot of the guard team, or a cell of the grid, which has no marks and no stars.
class _PoliceHeroUI : public Component {
public:
    Ref<Object> policeHeroGo;  ///< the whole slot or cell
    Ref<Image> policeHeroIcon, policeHeroRace, policeHeroAttackType;
    Ref<Label> PoliceHeroLevel;
    Ref<Object> PoliceHeroStar;
    Ref<Object> highLightImg;  ///< of a cell

    void Show(const Shared<HeroData>& hero);
};

/// WSetTeamPanel
class WSetTeamManager : public BasePanel<WSetTeamManager>, public GuardDuty {
public:
    Ref<Object> policeHeroItem, policeHeroParents;  ///< the cells' template and their grid
    Ref<Object> NoHeroMask;
    List<Ref<_PoliceHeroUI>> battleHeroList;
    List<Ref<CaptainSkillUI>> PoliceSkillUIList;
    Ref<Label> missionRequest, missionLimitTime, btnFightText;
    Ref<Image> missionRequestIcon;

    void OnValueChanged(bool isOn, int policeHeroIndex);
    void EmptySlot(int slot);
    void ClickStars();
    void ShowCaptainSkill() { PoliceSkillUIList[0]->Show(policeHeroDataList[0]); }
    void RefreshTeam();
    void ShowFightButton();
    void Draw() override;

private:
    void _OnEnable() override;
    static Rows<HeroData> TodaysHeroes();
    void ShowGrid();
    void ShowAttempts();
    /// By slot: the member's base id, or 0.
    static List<int> ChosedRoleID() { return ModeViews::BaseIds(policeHeroDataList); }
    /// By slot: the member's cell in the grid, or -1.
    List<int> choicedHeroList() const;

    Rows<HeroData> CanCholicedHeroList;
    List<Ref<_PoliceHeroUI>> policeHeroList;
};

class WSetTeamMoveManager : public TeamDrag {
public:
    Ref<_PoliceHeroUI> MoveHero;

private:
    Ref<Object> PickUp(const Shared<HeroData>& hero) override;
    Rows<HeroData>& Team() override { return GuardDuty::policeHeroDataList; }
    void Redraw() override { Owner().Get<WSetTeamManager>()->RefreshTeam(); }
};

/// Drags an icon onto a free place (tag UHero), or swaps it with another (tag UHeroBg). A swap reorders the
/// fight team, not the guard team.
class WSetDragMove : public TouchTarget {
public:
    Ref<Object> InitCanvas;  ///< holds the icon meanwhile, above all else

    void OnPress(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnRelease(const Touch& touch) override;
    bool TakesDrag() const override { return true; }

private:
    Ref<Object> Instead_gameObject;  ///< where it came from
};

/// PoliceSuccessPanel: after a win and after a defeat.
class PoliceSuccessManager : public BasePanel<PoliceSuccessManager> {
public:
    List<Ref<ItemGrid>> PoliceDropList;
    Ref<Label> PoliceDropCoin;
    Ref<Object> ShowBoxParent;  ///< names the goods that are held
    Ref<Object> NoDrops;
    Ref<Object> frame, shelf;  ///< the window, and in it the place for the goods

    void BtnExit() { UIGameManager::Instance()->ExitLevel(true, {}, PanelName::Null); }
    void OnPointDowm(int Postion);
    void OnPointUp() { ShowBoxParent->SetOn(false); }
    void Draw() override;

private:
    void FitFrame();
    List<GoodsInfo> ShowList;
};
