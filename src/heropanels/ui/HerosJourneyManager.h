// The heroes' journey: the choice of one of three heroes, and then a chain of missions, one at a time.
#pragma once
#include "heroes/ShownHero.h"
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

struct Achievement;
/// A candidate's portrait.
struct HerosJourneyUI {
    Ref<Button> BtnChoiceHero;
    Ref<Image> HerosJourneyIcon;
    Ref<Object> HighLight;
};

class HerosJourneyManager : public BasePanel<HerosJourneyManager> {
public:
    inline static const List<int> ChoiceHeroID{5004, 5005, 5007};

    List<HerosJourneyUI> HerosJourneyHeroUIList;
    Ref<HeroInfoUI> HerosJourneyHeroInfo;
    Ref<Label> getDiffect, maxFightAble;
    Ref<Object> ModelParent;

    void ShowChoicedHero(int k);
    void PointUpCloseSkillInfo() { HerosJourneyHeroInfo->PointUpCloseSkill(); }
    void BthChoiceHero();
    /// The panel stands outside of the history, so that nobody comes back to it after the choice.
    void leave() { ShowPanel(PanelName::MainPanel); }
    void Draw() override;

private:
    void _Awake() override { SetChoiceHeroListener(); }
    void SetChoiceHeroListener();
    /// The roster's record: a change of skin replaces it.
    Shared<HeroData> HeroAt(int k) const;

    int CurRolePos = 0;
};

class HerosJourneyWindowManger : public BasePanel<HerosJourneyWindowManger> {
public:
    inline static Shared<HeroData>& SelecteRole = ShownHero::onJourney;

    Ref<_RolesInfo> Hero;
    Ref<Label> MissionName, MissionDes, MissionAwardCount, MissionProgressText;
    Ref<Image> MissionAwardIcon;
    Ref<ProgressBar> MissionProgressSlider;
    Ref<Object> CompleteHint, BtnStart;

    void Draw() override;
    /// `Text`: only the tutorial about the journey plays.
    void StartMission(bool Text);
    void CompleteMission();
    /// In developer mode only: skips the mission, without its reward.
    void GetAchimeventSuccess();
    void leave() { HidePanelSelf(); }

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void OnFrame() override;
    void ShowProgress(const Achievement& mission);
    void IsMissionCanStart();
    void Start(Achievement& mission);
    void Jump(const Achievement& mission);

    Shared<Achievement> MissionData;
};
