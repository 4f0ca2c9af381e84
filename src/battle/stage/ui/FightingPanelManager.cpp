// The HUD's set-up for each kind of battle, its buttons and the tutorial's hooks.
#include "battle/stage/ui/FightingPanelManager.h"

#include "battle/stage/ui/MyJoystickManager.h"

#include "battle/PVPEnemyData.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/LevelManger.h"
#include "engine/anim/Animator.h"
#include "engine/platform/Input.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "events/ui/MonthCardDemoManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "items/VipTowerSys.h"
#include "recharge/ui/AdsSkinManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "save/TutorialRecord.h"
#include "shell/BattleOrder.h"
#include "shell/GameManager.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/ui/DoSth.h"
#include "shell/ui/NumberToImage.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/ui/SkinMailManager.h"
#include "stages/MapDataManager.h"

// FIELD takes the member's exact identifier, so a renamed member has to be renamed here as well.
// _BuffInfo has no such table, because MakeBuffIcon fills it while the battle runs.
FIELDS(_HeroInfo) {
    FIELD(Icon);
    FIELD(Blood);
    FIELD(Level);
    FIELD(Star);
}

using _SkillInfo = FightingPanelManager::_SkillInfo;
FIELDS(_SkillInfo) {
    FIELD(Self);
    FIELD(ColdDownImage);
    FIELD(ColdBlueImage);
    FIELD(Icon);
    FIELD(CDMask);
    FIELD(CDTime);
}

// Only what comes from the layout is listed. State that is worked out during the battle, such as
// FightRole, currentID and isAutomatic, stays out.
FIELDS(FightingPanelManager, BasePanel<FightingPanelManager>) {
    FIELD(HeroInfoBox);
    FIELD(HeroInfo);
    FIELD(PVPEnemyInfo);
    FIELD(SwapHeroCDMask);
    FIELD(SwapHeroCD);
    FIELD(EnemyDeadMask);
    FIELD(SwapTip);
    FIELD(AutoTip);
    FIELD(swapSkillTip);
    FIELD(SkillInfo);
    FIELD(AttackButton);
    FIELD(SilenceMask);
    FIELD(BossBlood);
    FIELD(BossTag);
    FIELD(BossName);
    FIELD(BossShow);
    FIELD(BossShowName);
    FIELD(ComboFace);
    FIELD(ComboNum);
    FIELD(BeginShow);
    FIELD(FightUI);
    FIELD(TestMode);
    FIELD(GuardUI);
    FIELD(PVPUI);
    FIELD(MultiPVPUI);
    FIELD(TutorialParent);
    FIELD(oldCoutdonw);
    FIELD(MultiPvpTime);
    FIELD(vs);
    FIELD(TestButtons);
    FIELD(SceneName);
    FIELD(BtnSetting);
    FIELD(BtnJoystick);
    FIELD(BtnToJoystickON);
    FIELD(BtnToClickON);
    FIELD(BtnAutoFight);
    FIELD(autoFightTip);
    FIELD(auto1);
    FIELD(auto2);
    FIELD(auto3);
    FIELD(QTEUI);
    FIELD(DisorderlyUI);
    FIELD(DisorderlyRoleHead);
    FIELD(DisorderlyRoleName);
    FIELD(modelEffects);
    FIELD(GuardGoldValue);
    FIELD(GuardTimeCD);
    FIELD(Gold);
    FIELD(GuardGoods);
    FIELD(AttackEffect);
    FIELD(Skill1Effect);
    FIELD(Skill5Effect);
    FIELD(JoystickEffect);
    FIELD(DialogueBox);
    FIELD(TipsBox);
    FIELD(clickTip);
    FIELD(KeysAlone);
    FIELD(DialogueText);
    FIELD(dialogue);
    FIELD(BuffParent);
    FIELD(BuffCell_buff);
    FIELD(BuffCell_skill);
    FIELD(Tip);
    FIELD(TipContext);
    FIELD(GetItemParent);
    FIELD(ItemIcon);
    FIELD(ItemQuality);
    OPERATION(SwitchRole);
    // AfterFirstDialogue schedules this method by its name alone, so the name here and the string
    // there have to match.
    OPERATION(OpenSwapTip);
    OPERATION(EndPVPCountDown);
    OPERATION(ClickQTE);
    OPERATION(BtnOfChangeControl);
    OPERATION(BtnOfAutoAttack);
    OPERATION(ShowPause);
    OPERATION(BtnOfExit);
    OPERATION(BtnOfOpenEnemyAttack);
    OPERATION(TestSucc);
    OPERATION(TestFail);
    OPERATION(OpenGameobject);
    OPERATION(CloseGameobject);
}

namespace {

// kClickMoveKey holds a number in Preferences; the other three hold text in MPlayerPrefs. The
// auto-fight text is "True" or "False", the tips use "true" and "false", and the comparisons are
// exact.
constexpr const char *kAutoFightKey = "isAutomatic", *kSwapTipKey = "SwapTip", *kAutoTipKey = "AutoTip",
                     *kClickMoveKey = "ClickMove";
constexpr int kAutoFightStage = 10;  ///< reached when stage 1-9 is won
constexpr int kFormTrialStage = 4;   ///< its lent hero changes form with the first skill
constexpr float kSwapTipDelay = 1.5f;
constexpr float kPvpReserveSeconds = 30, kGuardSeconds = 1200;
constexpr int kBeforeBattle = 0, kAfterBattle = 1;

int Progress() { return PlayerDataManager::Instance()->Player.Scene; }
// The VIP bonus lifts the lock at once. Without it, progress 9 is still locked and 10 is open.
bool IsAutoFightLocked() { return !VipTowerSys::GetVipBouns().autoFight && Progress() < kAutoFightStage; }

/// Each tip comes once.
bool IsNewTip(const char* key) {
    // A key that was never written reads as "false", which means that the tip is new.
    if (MPlayerPrefs::GetString(key, "false") != "false") return false;
    // Asking already uses the tip up, so ask last, when every other condition for showing it
    // holds.
    MPlayerPrefs::SetString(key, "true");
    return true;
}

void Hide(std::initializer_list<Ref<Object>> objects) {
    for (auto& object : objects) object->SetOn(false);
}

}  // namespace

// OpenDialogue walks through these lines by index, so their order is the order of the tutorial's
// steps. A line put in the middle shifts the later ones.
List<std::string> FightingPanelManager::TutorialLines() {
    return {"表现不错！继续朝目标前进吧！", "开始同步数据，普通攻击解锁，点击攻击键即可自动锁定敌人造成伤害",
            "同步水平提升，特殊技能解锁，请运用这些强大的技能消灭敌人！",
            "数据过载，终极技能已经激活！请尽快打倒敌人!目前的你无法承受如此强大的力量，只能暂时使用!"};
}

// Battle code can push values without asking whether a HUD exists: with no panel the calls go to a
// plain BattleHud. Don't keep the returned reference, since the panel is made anew for each
// battle.
BattleHud& Hud() {
    static BattleHud none;
    Ref<FightingPanelManager> shown = FightingPanelManager::Instance();
    return shown ? *shown : none;
}

// These three are other names for members of BattleOrder::Top; writing to one changes the order
// itself.
Shared<HeroData>& FightingPanelManager::DisorderlyRole = BattleOrder::Top.guest;
bool& FightingPanelManager::IsNormalModel = BattleOrder::Top.offersSkin;
float& FightingPanelManager::GameTime = BattleOrder::Top.beginning;

// ---- Set-up

void FightingPanelManager::_Awake() {
    MDebug::Log("进入FightPanelManager");
    PlayerManager::isAutomod = false;
    // Until the player chooses, a mouse means taps.
    PlayerManager::isClickMove = Preferences::GetInt(kClickMoveKey, Input::HasMouse()) != 0;
    // Comes before the set-up for the kind of battle, because some of those hide a switch button
    // that ShowControl has just turned on.
    ShowControl(PlayerManager::isClickMove);
    // The list is static and outlives the panel, so the last battle's pickups have to be dropped
    // here.
    GetItemInGame.clear();
    PlayerManager::coins = 0;
    GameTime = static_cast<float>(Time::RealNow());
    BattleOrder::Top.fightingSince = Time::ExactNow();
    ReviveNum = 0;
    TestButtons->SetOn(UIGameManager::AllowTestButton);
    // One entry for each skill button, so a position that BarPosition accepts is valid in this
    // list, too.
    CurrentRoleCD.resize(SkillInfo.size());
    // The team has to be read first: SetSceneInfo draws the portraits and the first hero's skills
    // from FightRole.
    ReadFightTeam();
    SetSceneInfo();

    // Runs last, since SetSceneInfo turns on shared parts, such as the title bar and the settings
    // button, that some kinds of battle hide again. Story stages and the world boss take the
    // default branch.
    switch (UIGameManager::gameType) {
        case GameType::Tutorial:
            return SetUpTutorial();
        case GameType::SkillShow:
            return SetUpSkillShow();
        case GameType::PVP:
            return SetUpPvp();
        case GameType::Guard:
            return SetUpGuard();
        case GameType::MultiPvp:
            return SetUpMultiPvp();
        default:
            return SetUpStage();
    }
}

/// Also after a revive, when the heroes go on fighting by themselves.
void FightingPanelManager::_OnEnable() {
    SkinMailManager::IsFromOtnerPanel = true;
    // _OnDisable stops this motion but leaves isAutomatic as it was, so the flag is enough to
    // restore it.
    auto3->SetEnabled(isAutomatic);
}

void FightingPanelManager::_OnDisable() {
    // Also ends the running tweens, whose last step would otherwise still touch the masks.
    closeMask();
    for (Ref<DoSth> motion : {auto1, auto2, auto3}) motion->SetEnabled(false);
    if (UIGameManager::gameType == GameType::Tutorial && !World::IsQuitting())
        UIGameManager::SendDeathLog(true, 0);
}

// Empty places are skipped and the slots close up: a team of A, nobody, B gives A slot 0 and B
// slot 1.
void FightingPanelManager::ReadFightTeam() {
    FightRole.clear();
    for (auto& hero : RoleDataManager::Instance()->FightRoleList)
        if (hero) FightRole.push_back(hero);
}

// The flag makes OnFrame set up auto-fight once more, because the new hero in control hasn't been
// told of it yet.
void FightingPanelManager::RebuildTeam() {
    ReadFightTeam();
    SetSceneInfo();
    canAutoAttack = true;
    OpenSilenceMask(false);
}

void FightingPanelManager::SetSceneInfo() {
    Shared<MapData> map = MapDataManager::getMapData(UIGameManager::CurrentLevel);
    SceneName->Owner().Parent()->SetOn(true);
    // A level without a map row gets an empty title, and its boss bars stay without names.
    SceneName->SetText(map ? map->MapChapter + " " + map->MapName : "");
    BtnSetting->SetOn(true);
    Hide({TestMode, GuardUI, BeginShow, BossShow});

    // HeroInfoBox and HeroInfo run side by side by slot. With two heroes, boxes 0 and 1 are shown
    // and box 2 is hidden.
    for (int slot = 0; slot < HeroInfoBox.Count(); slot++) {
        HeroInfoBox[slot]->SetOn(FightRole.HasIndex(slot));
        if (FightRole.HasIndex(slot)) HeroInfo[slot].Show(*FightRole[slot]);
    }
    // Names and tags follow the order of the map's BossID, while OpenBossBlood hands out the bars
    // in the order of appearance. A bar carries the right name when the two orders agree.
    for (int bar = 0; bar < BossBlood.Count(); bar++) {
        BossBlood[bar]->Owner().SetOn(false);
        BossBlood[bar]->SetValue(0);
        // Comes after the reset, so that a bar without a boss is hidden and emptied as well.
        if (!map || !map->BossID.HasIndex(bar)) continue;
        if (Shared<HeroData> boss = RoleDataManager::Instance()->FindRoleNotClone(map->BossID[bar])) {
            BossTag[bar]->SetSprite(UIGameManager::Instance()->Tags[boss->AttackType]);
            BossName[bar]->SetText(boss->RoleName);
        }
    }
    SwitchSkillIcon(0);
    FightUI->SetOn(true);
    BuffParent->SetOn(true);
    swapSkillTip->SetOn(UIGameManager::isTry && UIGameManager::CurrentLevel == kFormTrialStage);
}

void FightingPanelManager::SetUpTutorial() {
    TutorialRecord::SetTutorial("FirstCG", 1);
    // The counter is static; without this reset a second run of the tutorial would begin where the
    // first one stopped.
    CurrentDialogueID = 0;
    Hide({BtnAutoFight, BtnToJoystickON, BtnToClickON, BtnSetting});
    CloseSkill5();
    CtrlSkillUI(0);
    ShowControls(false);
    // The controls stay away during the opening dialogue and return in its callback. Even then
    // CtrlSkillUI(0) keeps the skills and the attack hidden until the tutorial asks for them.
    UIGameManager::PlayDialougue(kBeforeBattle, Weak(this, [this] {
                                     ShowControls(true);
                                     TutorialParent->SetOn(true);
                                     Hide({BtnAutoFight, BtnToClickON});
                                     CtrlSkillUI(0);
                                     SceneName->SetText("teaching");
                                 }));
}

/// A mouse is one finger, which can't hold the stick and strike: it keeps its clicks here, too.
void FightingPanelManager::ForceJoystick() {
    if (!Input::HasMouse()) ShowControl(false);
    // Has to follow ShowControl, which turns one of the two buttons on.
    Hide({BtnToJoystickON, BtnToClickON});
}

void FightingPanelManager::SetUpSkillShow() {
    ForceJoystick();
    SceneName->SetText(FightRole[0]->RoleName);
    TestMode->SetOn(true);
}

// Opponents and PVPEnemyInfo share their index. An entry counts as empty when it has no hero or
// when the hero's RoleID is 0 or less; its portrait is then hidden together with its parent.
void FightingPanelManager::SetUpOpponents() {
    for (int i = 0; i < PVPEnemyInfo.Count(); i++) {
        Shared<HeroData> hero = Opponents[i].roleData;
        bool present = hero && hero->RoleID > 0;
        PVPEnemyInfo[i].Icon->Owner().Parent()->SetOn(present);
        if (present) PVPEnemyInfo[i].Show(*hero);
    }
    ForceJoystick();
    // In a duel the auto-fight button returns through OpenAutoFight, after the count-down.
    Hide({BtnAutoFight, SceneName->Owner().Parent(), BtnSetting});
}

void FightingPanelManager::SetUpPvp() {
    SetUpOpponents();
    // Slot 0 begins the duel, so only the two reserves are masked. SetSceneInfo has filled their
    // health bars before, and OpenHeroCDMask needs that to see them as alive.
    OpenHeroCDMask(1, kPvpReserveSeconds);
    OpenHeroCDMask(2, kPvpReserveSeconds);
    AddBuffShow(kPvpBuff, kPermanent, 1);
}

void FightingPanelManager::SetUpMultiPvp() {
    vs->SetOn(true);
    // SetSceneInfo turned both on, so they have to be hidden after it.
    Hide({FightUI, BuffParent});
    MultiPVPUI->SetOn(true);
    SetUpOpponents();
}

void FightingPanelManager::SetUpGuard() {
    GuardUI->SetOn(true);
    UpdateGuardGold(0);
    // ShowGuardItems turns a cell on when the first chest of a new kind is picked up.
    for (auto& cell : GuardGoods) cell->SetOn(false);
    SceneName->Owner().Parent()->SetOn(false);
    UpdateGuardTimeCD(kGuardSeconds);
}

void FightingPanelManager::SetUpStage() {
    MDebug::Log("进入剧情关卡");
    // Without the button InitAutoAttack leaves auto-fight off, and OnLateFrame never points the
    // button out.
    if (UIGameManager::gameType == GameType::WorldBoss) BtnAutoFight->SetOn(false);
    // The story is told only on the stage where the player's progress stands. A replay of an
    // earlier stage skips the dialogue and the tips that follow it.
    if (Progress() == UIGameManager::CurrentLevel) {
        ShowControls(false);
        UIGameManager::PlayDialougue(kBeforeBattle, Weak(this, [this] {
                                         ShowControls(true);
                                         AfterFirstDialogue();
                                     }));
    }
    // The flag is cleared as it is read, so one entry offers a skin at most once.
    if (std::exchange(IsNormalModel, false)) UIGameManager::ShowAdsSkinPanel();
    // The hero may not exist yet; OnFrame waits for it and then calls InitAutoAttack.
    canAutoAttack = true;
    OpenSilenceMask(false);
}

void FightingPanelManager::AfterFirstDialogue() {
    // Returns before IsNewTip is asked, so the demo doesn't use up the tip about switching heroes.
    if (UIGameManager::IsMonthCardDemo()) {
        UIManagerBase::Instances->OpenPanel(PanelName::MonthCardDemoPanel, true, true);
        return;
    }
    // The team's size is tested first. A single hero therefore leaves the tip unseen for a later
    // battle with two.
    if (FightRole.Count() < 2 || !IsNewTip(kSwapTipKey)) return SwapTip->SetOn(false);
    CallLater("OpenSwapTip", kSwapTipDelay);
}

// ---- Control

/// The heroes' entrance has the screen to itself; then the controls fade in.
static void FadeWithEntrance(FadeGroup& controls) {
    constexpr float kFadeSeconds = 0.25f;
    const Ref<PlayerManager> team = PlayerManager::Instance;
    const Ref<Player> hero = PlayerManager::curPlayer;
    // Holds while no hero exists or the hero is still in its Show state. Battles against players
    // are exempt and keep their controls.
    const bool enters = team && LevelManger::Instance && !LevelManger::Instance->IsPvp() &&
                        (!hero || hero->stateType == PlayerStateType::Show);
    // Real time, so that the fade goes on when the game clock stands. At 0.05 seconds a frame
    // alpha grows by 0.2 and is full after five frames.
    controls.alpha = enters ? 0 : std::min(1.f, controls.alpha + Time::RealDelta() / kFadeSeconds);
    // Touches count from the end of the entrance, not from the end of the fade.
    controls.takesTouch = !enters;
}

void FightingPanelManager::OnLateFrame() {
    const Ref<FadeGroup> controls = FightUI->Get<FadeGroup>();
    FadeWithEntrance(*controls);
    // The exact comparison with 1 is sound because FadeWithEntrance caps alpha at 1.
    const bool canPressAuto = BtnAutoFight->IsOn() && controls->alpha == 1 &&
                              GameManager::Instance->gamestate == GameState::GameRun;
    if (offersAuto_ && canPressAuto) {
        // Cleared whether or not the tip is new, so IsNewTip is asked once and not in every frame.
        offersAuto_ = false;
        AutoTip->SetOn(IsNewTip(kAutoTipKey));
    }
}

void FightingPanelManager::OnFrame() {
    // Who came here by keys may take the mouse only now.
    if (!PlayerManager::isClickMove && Input::HasMouse() && !Preferences::Has(kClickMoveKey)) {
        // Read before ShowControl, which turns the opposite button on. Where a battle had hidden
        // the choice, it has to stay hidden.
        const bool offersChoice = BtnToClickON->IsOnSelf();
        ShowControl(true);
        BtnToJoystickON->SetOn(offersChoice);
    }
    if (canAutoAttack && PlayerManager::Instance && PlayerManager::curPlayer) InitAutoAttack();
}

void FightingPanelManager::InitAutoAttack() {
    // Cleared first, so that each request is carried out once.
    canAutoAttack = false;
    bool locked = IsAutoFightLocked();
    isAutomatic =
        !locked && BtnAutoFight->IsOnSelf() && MPlayerPrefs::GetString(kAutoFightKey, "False") == "True";
    // ApplyAutoFight switches auto1 and auto2 off, so they can only be enabled for a locked player
    // after it.
    ApplyAutoFight();
    offersAuto_ = !locked && !isAutomatic;
    auto1->SetEnabled(locked);
    auto2->SetEnabled(locked);
}

void FightingPanelManager::ApplyAutoFight() {
    // The hero may be missing when the button is pressed early; the HUD's own signs are still
    // brought up to date.
    if (PlayerManager::Instance && PlayerManager::curPlayer)
        PlayerManager::Instance->ChangeAutoMod(isAutomatic);
    auto1->SetEnabled(false);
    auto2->SetEnabled(false);
    auto3->SetEnabled(isAutomatic);
    auto3->Owner().SetOn(isAutomatic);
}

void FightingPanelManager::BtnOfAutoAttack() {
    // Developer mode passes the lock. Otherwise a locked press changes nothing and only tells how
    // to unlock.
    if (!UIGameManager::AllowTestButton && IsAutoFightLocked()) {
        if (UIGameManager::isSpecialChannel())
            return UIGameManager::CreatTips("Need to pass 1-9 to unlock automatic combat!");
        return ShowPanel(PanelName::VipTwo_Window, true);
    }
    isAutomatic = !isAutomatic;
    // Whoever has pressed the button needs no pointer to it any more.
    offersAuto_ = false;
    AutoTip->SetOn(false);
    // What is tried in developer mode isn't stored, so the player's own setting survives it.
    if (!UIGameManager::AllowTestButton)
        MPlayerPrefs::SetString(kAutoFightKey, isAutomatic ? "True" : "False");
    ApplyAutoFight();
}

// Asks for the lock anew at each redraw, so the tip goes once VIP or progress has opened
// auto-fight.
void FightingPanelManager::Draw() { autoFightTip->SetOn(IsAutoFightLocked()); }

// Shows the control in use and the button that leads to the other one. It doesn't store anything,
// so a battle may force a control without changing the player's choice.
void FightingPanelManager::ShowControl(bool beClick) {
    PlayerManager::isClickMove = beClick;
    BtnJoystick->SetOn(!beClick);
    KeysAlone->SetOn(beClick);
    BtnToJoystickON->SetOn(beClick);
    BtnToClickON->SetOn(!beClick);
    if (beClick) TipsBox->Find("Text")->Get<Label>()->SetText(clickTip);
}

/// The player's choice, which later battles keep; a battle that wants the stick leaves it alone.
void FightingPanelManager::BtnOfChangeControl(bool beClick) {
    // Only a real change is stored. Until then the key is missing, and OnFrame may still change to
    // taps when a mouse turns up.
    if (beClick != PlayerManager::isClickMove) Preferences::SetInt(kClickMoveKey, beClick);
    ShowControl(beClick);
}

void FightingPanelManager::ShowPause() {
    // Refused in every state but GameRun, so a count-down or a loading scene can't be paused from
    // here.
    if (GameManager::Instance->gamestate == GameState::GameRun) ShowPanel(PanelName::Setting_Window, true);
}

void FightingPanelManager::BtnOfExit() {
    HidePanelSelf();
    UIGameManager::Instance()->ExitLevel(false, {}, PanelName::Null);
}

void FightingPanelManager::BtnOfOpenEnemyAttack() {
    LevelManger::Instance->EnemyAct = !LevelManger::Instance->EnemyAct;
}

void FightingPanelManager::TestSucc() {
    if (UIGameManager::AllowTestButton) UIGameManager::OpenSuccessPanel(GameType::Normal);
}

void FightingPanelManager::TestFail() {
    if (UIGameManager::AllowTestButton) UIGameManager::OpenFailPanel(GameType::Normal);
}

void FightingPanelManager::ClickQTE() {
    if (PlayerManager::curPlayer) PlayerManager::curPlayer->SetQte();
}

// ---- Tutorial

void FightingPanelManager::CtrlOpenJoystick(bool isOpen) {
    // For a player who moves by taps the stick stays hidden even when the tutorial opens it.
    BtnJoystick->SetOn(isOpen && !PlayerManager::isClickMove);
}

void FightingPanelManager::OpenTips(bool isOpen) { TipsBox->SetOn(isOpen); }

void FightingPanelManager::OpenDialogue(bool isOpen) {
    bool speaks = isOpen && dialogue.HasIndex(CurrentDialogueID);
    DialogueBox->SetOn(speaks);
    if (speaks) DialogueText->SetText(dialogue[CurrentDialogueID++]);
}

// An ID that is none of the four does nothing.
void FightingPanelManager::OpenEffect(bool isOpen, int ID) {
    switch (ID) {
        case kAttackHighlight:
            return AttackEffect->SetOn(isOpen);
        case kSkill1Highlight:
            return Skill1Effect->SetOn(isOpen);
        case kSkill5Highlight:
            return Skill5Effect->SetOn(isOpen);
        case kJoystickHighlight:
            return JoystickEffect->SetOn(isOpen);
    }
}

void FightingPanelManager::SkipTutorial() {
    // The winner asks again in every frame until its scene is gone.
    if (TutorialState::isPlayingDialogue || GameManager::Instance->gamestate == GameState::Loading) return;
    LevelManger::Instance->curArea->isCreat = false;
    ShowControls(false);
    // The winner would hang in the air, caught in the jump.
    const Ref<Animator> winner = PlayerManager::curPlayer->animator;
    winner->realTime = true;
    winner->Play("Idle");
    // The callback captures nothing of the panel, so it doesn't depend on the panel still being
    // there when the dialogue ends.
    UIGameManager::PlayDialougue(
        kAfterBattle, [] { UIGameManager::Instance()->ExitLevel(false, {}, PanelName::SelectDefaultRole); });
}

void FightingPanelManager::ShowControls(bool on) {
    FightUI->SetOn(on);
    // A lone passive skill tells nothing to who has just learnt to walk.
    BuffParent->SetOn(on && UIGameManager::gameType != GameType::Tutorial);
}

// The ordinary stick and the tutorial's are separate objects, and either may be missing.
bool FightingPanelManager::IsStickTouched() const {
    Ref<MyJoystickManager> input = MyJoystickManager::Instance;
    if (!input) return false;
    return (input->joystick && input->joystick->isTouched) ||
           (input->joystickTutorial && input->joystickTutorial->isTouched);
}

void FightingPanelManager::ReleaseStick() {
    // Acts as if the finger had been lifted; there is no real touch to hand over.
    if (Ref<JoyStick> stick = JoyStick::Instance()) stick->OnPointerUp(nullptr);
}

void FightingPanelManager::NoteAttack() { MyJoystickManager::donwTime = Time::Now(); }
