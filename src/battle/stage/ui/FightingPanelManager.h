// The battle HUD. Battle code pushes values into it (battle/Hud.h); it is made anew for each battle.
#pragma once
#include "battle/Hud.h"
#include "shell/ui/BasePanel.h"
#include "stages/PickedUp.h"

namespace engine {
class Image;
class Label;
class Slider;
}  // namespace engine
class DoSth;
class NumberToImage;
struct HeroData;
struct SkillData;

/// A hero's or an opponent's portrait.
struct _HeroInfo {
    Ref<Image> Icon;
    Ref<Slider> Blood;  ///< 0..1
    Ref<Label> Level;
    Ref<Object> Star;  ///< its children are the stars

    /// Portrait, level, stars and a full bar.
    void Show(const HeroData& hero) const;
};

/// An icon of the buff bar.
struct _BuffInfo {
    Ref<Object> Self;
    Ref<Image> BuffImage;
    Ref<Label> CD;
    Ref<Image> buffMask;
    std::string BuffName, BuffTip;
};

/// A slot is a place in the team (0..2), a position a place on the skill bar (0..4).
class FightingPanelManager : public BasePanel<FightingPanelManager>, public BattleHud {
public:
    struct _SkillInfo {
        Ref<Object> Self;
        Ref<Image> ColdDownImage;  ///< the cool-down that is left
        Ref<Image> ColdBlueImage;  ///< the time that is left for a skill's next stage
        Ref<Image> Icon;           ///< its object carries the button
        Ref<Object> CDMask;
        Ref<Label> CDTime;
    };
    static constexpr float kPermanent = -100;  ///< as a buff's time: it doesn't run out

    // ---- what outlives the battle
    inline static List<GoodsInfo>& GetItemInGame = PickedUp;
    static float& GameTime;  ///< real seconds since the program's start when the battle began
    inline static int ReviveNum = 0;
    static Shared<HeroData>& DisorderlyRole;  ///< the guest hero of this battle
    static bool& IsNormalModel;  ///< a story stage, entered from its entry panel: a skin may be offered
    inline static int CurrentDialogueID = 0;  ///< the tutorial's next line

    // ---- team
    List<Shared<HeroData>> FightRole;  ///< by slot
    int currentID = 0;                 ///< slot of the hero in control
    void SetSceneInfo();
    /// Other fighters than came take over.
    void RebuildTeam();
    /// A tap on a hero's box.
    void SwitchRole(int id);
    /// The hero of slot `id` has taken over.
    void RefreshRoleInfo(int id) override;
    void OpenHeroCDMask(int id, float CD) override;
    void closeMask() override;
    void UpdateRolesBlood(int id, float CurrBoold, float TotalBlood) override;
    void SetRoleHead(int roldId, const std::string& head) override;
    void OpenSwapTip();

    // ---- skill bar
    void SwitchSkillIcon(int id);
    /// Shows the skills of the current hero's current form.
    void changeModel() override;
    void ChangeSkillIcon(int index, int skillId) override;
    void OpenCDMask(int SkillId, float CDTime) override;
    void UpdateCDMask(int SkillId, float CDTime) override;
    void CloseCDMask(int SkillId) override;
    void OpenCDBlue(int position) override;
    void UpdateCDBlue(int position, float rate) override;
    void CloseCDBlue(int position) override;
    void CloseAllBlue() override;
    void OpenSilenceMask(bool isOpen);
    void CloseSkill5() override;
    void OpenSkill5() override;
    bool SkillTipActive() const;
    void CloseSKillTip();

    // ---- bosses and opponents
    void OpenBossBlood(int bossId) override;
    void UpdateBossBoold(int CurrentBoold, int TotalBoold, int bossId) override;
    void CloseBossBlood(int bossId) override;
    void OpenBossShow(const std::string& name) override;
    void CloseBossShow() override;
    void OpenPVPCountDown() override;
    void EndPVPCountDown();
    /// Its button comes with the beginning of a duel, as the player left it.
    void OpenAutoFight();
    void OpenMultiPVPCountDown() override;
    void UpdateEnemysBlood(int id, float CurrBoold, float TotalBlood) override;

    // ---- shows
    void OpenCombo();
    void UpdateCombo(int num) override;
    void CloseCombo() override;
    /// `vec` is a place in the world of the screens.
    void SetQTEPosition(Vec3 vec);
    void ClickQTE();
    void CloseQTE();
    void OpenDisorderlyShow() override;
    void OpenTransModelEffect(int id) override;
    void UpdateGuardTimeCD(float t) override;
    void UpdateGuardGold(int num) override;
    void ShowControls(bool on) override;
    void UpdateGold(int gold);

    // ---- buffs, passive skills, pickups
    void AddBuffShow(int ID, float CD, float num);
    void UpdateBuffCD(int ID, float totalCD, float CD, int num);
    void RemoveBuffShow(int ID);
    /// An empty name is refused.
    void AddPassSkillShow(const std::string& buffName, int skillID) override;
    void RemovePassSkillShow(const std::string& BuffName) override;
    void ClearBuff() override;
    void OnPointDowm(int id, const List<_BuffInfo>& list);
    void OnPointUp();
    void ShowGetItem(int itemID, int Quality) override;
    static bool IsHaveItem(int Id, int Quality, int& Index);

    // ---- control
    /// Tap to move, or the joystick.
    void BtnOfChangeControl(bool beClick);
    void BtnOfAutoAttack();
    void Draw() override;
    void ShowPause();
    void BtnOfExit();
    void BtnOfOpenEnemyAttack();
    void TestSucc();
    void TestFail();
    void OpenGameobject(Ref<Object> obj) { obj->SetOn(true); }
    void CloseGameobject(Ref<Object> obj) { obj->SetOn(false); }

    // ---- tutorial
    /// 0 hides all buttons; 1 to 4 show that many skills and the attack; 5 leaves only the fifth to press.
    void CtrlSkillUI(int id) override;
    void ResetSkillUI() override;
    void ShowAttackButton(bool on) override { AttackButton->SetOn(on); }
    void CtrlOpenJoystick(bool isOpen) override;
    bool IsStickTouched() const override;
    void ReleaseStick() override;
    void NoteAttack() override;
    void OpenTips(bool isOpen) override;
    /// Opening shows the next line.
    void OpenDialogue(bool isOpen) override;
    bool IsDialogueOpen() const override { return DialogueBox->IsOn(); }
    void OpenEffect(bool isOpen, int ID) override;
    /// The tutorial battle is won.
    void SkipTutorial() override;

    // ---- set in the layout
    List<Ref<Object>> HeroInfoBox;
    List<_HeroInfo> HeroInfo, PVPEnemyInfo;
    List<Ref<Image>> SwapHeroCDMask;
    List<Ref<Label>> SwapHeroCD;
    List<Ref<Object>> EnemyDeadMask;
    Ref<Object> SwapTip, AutoTip, swapSkillTip;
    List<_SkillInfo> SkillInfo;
    Ref<Object> AttackButton;
    List<Ref<Object>> SilenceMask;
    List<Ref<Slider>> BossBlood;
    List<Ref<Image>> BossTag;
    List<Ref<Label>> BossName;
    Ref<Object> BossShow;
    Ref<Label> BossShowName;
    Ref<Object> ComboFace;
    Ref<NumberToImage> ComboNum;
    Ref<Object> BeginShow, FightUI, TestMode, GuardUI, PVPUI, MultiPVPUI, TutorialParent;
    Ref<Object> oldCoutdonw, MultiPvpTime;  ///< the count-downs of one and of three against three
    Ref<Object> vs;
    Ref<Object> TestButtons;  ///< shown in developer mode
    Ref<Label> SceneName;     ///< its parent is the title bar
    Ref<Object> BtnSetting, BtnJoystick, BtnToJoystickON, BtnToClickON, BtnAutoFight, autoFightTip;
    Ref<DoSth> auto1, auto2;  ///< invite to auto-fight
    Ref<DoSth> auto3;         ///< shows that it runs
    Ref<Object> QTEUI, DisorderlyUI;
    Ref<Image> DisorderlyRoleHead;
    Ref<Label> DisorderlyRoleName;
    List<Ref<Object>> modelEffects;
    Ref<Label> GuardGoldValue, GuardTimeCD, Gold;
    List<Ref<Object>> GuardGoods;
    Ref<Object> AttackEffect, Skill1Effect, Skill5Effect, JoystickEffect, DialogueBox, TipsBox;
    Ref<Label> DialogueText;
    std::string clickTip;   ///< the first tip for whoever moves by taps
    Ref<Object> KeysAlone;  ///< the stick that keys hold while taps move the hero
    List<std::string> dialogue = TutorialLines();
    Ref<Object> BuffParent, BuffCell_buff, BuffCell_skill, Tip;
    Ref<Label> TipContext;
    Ref<Object> GetItemParent;
    Ref<Image> ItemIcon, ItemQuality;

    bool isAutomatic = false;

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void OnFrame() override;
    void OnLateFrame() override;
    static List<std::string> TutorialLines();
    static constexpr int kPvpBuff = 170;
    void SetUpTutorial();
    void SetUpSkillShow();
    void SetUpPvp();
    void SetUpMultiPvp();
    void SetUpGuard();
    void SetUpStage();
    void SetUpOpponents();
    void AfterFirstDialogue();
    void ReadFightTeam();
    void ForceJoystick();
    void ShowControl(bool beClick);
    void InitAutoAttack();
    void ApplyAutoFight();
    void ShowSkills(const List<Shared<SkillData>>& skills);
    int BarPosition(int SkillId) const;
    Ref<Slider> BossBar(int bossId) const;
    _BuffInfo MakeBuffIcon(const std::string& icon, Callback<> pressed);
    void CloseHeroCDMask(int id);
    static void CalculateTextSize(Ref<Label> box, int length);
    void ShowGuardItems(int ID, int Num);

    List<float> CurrentRoleCD;   ///< by position: the whole length of the cool-down that runs
    List<int> bossSlider;        ///< boss ids in the order of their bars
    bool canReturn = false;      ///< whether the back key worked before the boss's banner
    bool canAutoAttack = false;  ///< auto-fight is still to be set up
    bool offersAuto_ = false;    ///< its button is to be pointed out as soon as it can be pressed
    Ref<Object> pointedAt_;      ///< the icon whose text is shown
    List<int> haveBuffID;
    List<std::string> haveBuffName;
    List<_BuffInfo> BuffInfo, BuffInfo2;  ///< beside haveBuffID and haveBuffName
    Dictionary<int, int> GuardItemsID;
    Dictionary<int, Ref<Label>> GuardItemsNum;
};
