// The panel before a battle: the stage, its drops and the team. From here a stage is fought or swept.
#pragma once
#include "items/DailyCount.h"
#include "shell/ui/BasePanel.h"
#include "stages/PrizeUI.h"
#include "stages/rows/MapDropThings.h"
#include "stages/ui/EnergyFlight.h"

namespace engine {
class Button;
class Slider;
}  // namespace engine
class PrisonReadyHeroUI;
struct HeroData;
struct MapData;

class WSweepManager : public BasePanel<WSweepManager> {
public:
    /// Values of tollType.
    static constexpr int kStory = 1, kHalvero = 2, kSabreth = 3, kQuenmar = 4;
    static constexpr int SABRETH_LEVEL = 601;
    static constexpr int kSabrethAttempts = 5;  ///< a day

    inline static int tollType = kStory;
    inline static DailyCount remainNum{"sbrth", kSabrethAttempts};  ///< today's attempts at Sabreth's stage
    inline static int remainNumHlvr = 0;  ///< today's entries to the Halvero level that is shown

    /// Before the panel is opened.
    static void OnShow(int _tollType) { tollType = _tollType; }
    /// Sabreth's stage was won.
    static void ReduceRemainNum() { remainNum -= 1; }
    /// What a VIP level adds to a win, and what the next one would.
    static Array<std::string, 2> GetVIPAddtion(int vip);

    Ref<Label> Title;
    Ref<Object> StorySection, SabrethSection, HalveroSection, QuenmarSection;
    Ref<Image> EnemyHead;
    Ref<Label> StageName, StageLevel, StageDescribe;
    Ref<Label> TeamNote;  ///< what one may do with the team, or who fights in its place
    List<Ref<Image>> StageStars;
    Ref<Object> LeftArrow, RightArrow;
    Ref<Image> BossFragmentIcon;
    Ref<Label> BossFragmentName, BossFragmentCount;
    Ref<Slider> BossFragmentSlider;
    Ref<Object> EnemyStars;  ///< of the two events
    Ref<Label> RemainText;   ///< attempts of all but the story
    Ref<Object> Drops;       ///< its children are the cells
    Ref<Object> DropName;
    List<Ref<PrisonReadyHeroUI>> SweepHeroUIList;
    Ref<Image> skillIcon;  ///< the leader's skill
    Ref<Label> skillInfo;  ///< its parent is the box
    Ref<Label> VipNow, VipNext;
    Ref<Button> BtnFight, BtnSweep, BtnFreeSweep;
    Ref<Label> EnergyCost, SweepValumCount;
    float EnergyMoveSpeed = 0.5f;  ///< seconds between paying and entering

    void ClickStarFight();
    void ClickSweep();
    void BtnOfFreeSweep();
    /// To the stage `count` further on.
    void ChangeCheckpoint(int count);
    void ClcikRepalceHero();
    void OnPointDownShowDrop(int Position);
    void OnPointDownShowSkill();
    void OnPointUp(bool IsShowDrop);
    /// Writes the stage's enemies to the log.
    void ClickShowMonster();
    void ReWriteReturnFuction() { HidePanelSelf(); }
    /// Gives sweep tickets, only while test buttons are allowed.
    void CreatSweepValum();

    void UpdateSweepHeroUIList(const Rows<HeroData>& list);
    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    static void ReadHalveroRemainNum(int index);
    static void ReduceHlvrRemainNum(int index);
    static void SaveHalveroRemainNum(int index);
    /// Of the event that is shown, from 0.
    static int EventLevel();
    static Shared<MapData> Stage();
    static int AttemptsLeft();

    void SetShowUI();
    void ShowStory(const MapData& stage);
    void ShowEvent();
    /// Today's wins with fragments, and the tickets.
    void ShowCounts();
    void ChooseSweepButton();
    void SetSweepHeroUIList(const Rows<HeroData>& list, int a);
    void ResetSweepHeroUIList(int a);
    void ShowLeadSkill(const Rows<HeroData>& list);
    void RefreshVIPAddtionUI();
    void FlyEnergy();
    void EnterStory();
    void EnterEvent();
    void ShowPaidSweep();

    int EnterNeedEnerys = 0;
    List<PrizeUI> PirzeUIList;
    List<MapDropThings> NewDropList;
    EnergyFlight flight_;
};
