// The prison's two panels: the wanted posters, and the team for one of them.
#pragma once
#include "modes/PrisonMissions.h"
#include "modes/ui/ModeViews.h"
#include "stages/ui/EnergyFlight.h"
#include "stages/ui/PrisonReadyHeroUI.h"

/// A card that a mission may drop; the part `prison-prize` carries it.
class PrisonPrize : public Component {
public:
    Ref<Image> prisonPrizeBg, PrisonPrizeIcon;
    Ref<Object> prisonPrizeGo, prisonPrzieStat;

    /// None hides it.
    void Show(const Shared<CardData>& card);
};

/// A wanted poster; the part `wanted` carries it.
class PrisonMissionUI : public Component {
public:
    Ref<Object> missionGo;  ///< on the list of missions it slides in by its DoSth
    Ref<Label> missionName, boosName, boosName_two, boosLevel, refrshTime;
    Ref<Image> boosIcon, boosNature;
    List<Ref<Object>> boosStar;
    List<Ref<Object>> bgImgs;  ///< for two, four and six stars
    List<Ref<PrisonPrize>> prizeList;

    void Show(const MapData& mission);
    void ShowDropCard(const Rows<CardData>& cards);
};

/// WPrisonPanel
class WPrisonManager : public BasePanel<WPrisonManager>, public PrisonMissions {
public:
    Ref<Object> wantedCircularParents;  ///< every button in it opens the mission of its poster
    List<Ref<PrisonMissionUI>> prisonMissionUIList;

    void OnClickWanted(int i);
    /// For developers.
    void ChangeMission();

private:
    void _Awake() override;
    void _OnEnable() override;
    void OnFrame() override;
    void UpdateWantedCircularNum();
    /// Hides the prizes until their poster has arrived.
    void ReSetMove();
    void SetOpenAnimation();

    List<Rows<CardData>> ShowCardList;  ///< by mission
};

/// WPrisonReadyPanel
class WPrisonReadyManager : public BasePanel<WPrisonReadyManager> {
public:
    static constexpr int kEnergy = 8;
    inline static Shared<MapData> curPrisonData;
    inline static Rows<CardData> cardList;

    Ref<PrisonMissionUI> readyMissionUI;
    List<Ref<PrisonReadyHeroUI>> PRHeroUIList;
    List<Ref<CaptainSkillUI>> prisonSkillUIList;
    Ref<Label> currentAddtion, nextAddtion;
    Ref<Image> BossIcon;  ///< the fragment
    Ref<Label> BossName;
    Ref<Button> BtnFight;
    float EnergyMoveSpeed = 0.5f;  ///< seconds between paying and entering

    void UpdatePRHeroUIList(const Rows<HeroData>& list);
    void ClickReplaceHero() { ShowPanel(PanelName::TeamPanel); }
    void ClickShowMonster();
    void ClickStarFight();
    void Draw() override;

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void RefreshVIPAddtionUI();
    void ShowMissionInfo(const MapData& mission) { readyMissionUI->Show(mission); }
    void ClikcShowGods();
    void SetPRHeroUIList(const Rows<HeroData>& list, int i) { PRHeroUIList[i]->Show(list[i]); }
    void ResetPRHeroUIList(int i) { PRHeroUIList[i]->Show(nullptr); }
    void ShowLeadSkill(const Rows<HeroData>& list) { prisonSkillUIList[0]->Show(list[0]); }
    void SetEnergyMove();
    static void PayFail();

    EnergyFlight flight_;
};

/// Reorders the fight team, whose leader's slot never becomes empty, and slides its half of the panel in.
class WPrisonMoveManager : public TeamDrag {
public:
    Ref<Object> RightPanel;
    float rightMoveSpeed = 0.5f;  ///< seconds
    // The card that follows the finger.
    Ref<Object> MoveHero, MoveHeroStars;
    Ref<Image> MoveHeroIcon, MoveHeroTag, MoveheroNature;

private:
    void OnShown() override { Slide(-53); }
    void OnHidden() override;
    void Slide(float y);
    Rows<HeroData>& Team() override { return UIGameManager::Instance()->ToPlayRole; }
    Ref<Object> PickUp(const Shared<HeroData>& hero) override;
    bool MayDrop(int from, int to) override { return Team()[from] && (from != 0 || Team()[to]); }
    void Swap(int from, int to) override;
    void Redraw() override { Owner().Get<WPrisonReadyManager>()->UpdatePRHeroUIList(Team()); }
};
