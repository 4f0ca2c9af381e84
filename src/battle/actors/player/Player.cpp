// A hero's life: its first frame, and the order of every later one.
#include "battle/actors/Player.h"
#include "battle/Hud.h"
#include "battle/actors/HeroSkill.h"

#include "battle/actors/Battle.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/Enemy.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/ResourcePool.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "engine/platform/Device.h"
#include "engine/render/Figure.h"
#include "engine/render/Renderers.h"
#include "heroes/RoleDataManager.h"

ENUM(PlayerStateType, Show, Idle, Run, Attack, Skill, Hurt, Dead, Dizzy, Frozen, Win, Qte);

FIELDS(Player, RoleBase) {
    FIELD_OPTIONAL(pj);
    OPERATION(ConstSpeedMove);
}

namespace {

constexpr float kComboSeconds = 1;

/// Off. An empty object stands in for a missing template, so that nobody has to ask. A boss's camera leaves
/// it out with its hero.
Ref<Object> MakeMarker(const char* name) {
    Ref<Object> marker = TemplateRef(name).MakeOff();
    if (!marker) return Object::MakeOff(name);
    for (Ref<Renderer> shape : marker->GetAllBelow<Renderer>(true))
        shape->Owner().SetLayer(BattleLayer::Heroes);
    return marker;
}

// Copies the loaded effect and hangs the copy, switched off, on the hero. Without the resource the
// result is null, so slowEffect may be null too.
Ref<Object> MakeSlowEffect(Object& hero) {
    Ref<Object> source = ResourcePool::LoadEffect("JianSu");
    if (!source) return nullptr;
    Ref<Object> effect = source->Copy();
    effect->SetOn(false);
    effect->SetPosition(hero.Position());
    effect->SetRotation(hero.Rotation());
    effect->SetParent(&hero);
    return effect;
}

void NameNumbers(RoleInfo& info) {
    info.DamageNum = info.CritHitNum = "redHitNum";
    info.AddHpnum = "Addhp";
    info.ReduceHpNum = "reduceHp";
    info.MissPrefab = "Dodged";
    info.MianyiPrefab = "mianyi";
}

/// In the later scenes of a stage a hero goes on with the health that it left the last one with.
void CarryHealthOver(Player& hero) {
    RoleInfo& info = *hero.roleInfo;
    // These heroes keep the full health that OnFirstFrame has just set, and so does a hero without
    // a record in the list.
    if (info.isClone || hero.isRandomRole || PlayerManager::willShow) return;
    if (Shared<HeroData> record = RoleDataManager::Instance()->FindRoleInRolelist(info.RoleID)) {
        info.CurHp = record->CurrentHP;
        // A record at zero or below brings the hero in dead. OnFirstFrame sets isDead to false
        // before it calls this, and the other way round that answer would be lost.
        hero.isDead = info.CurHp <= 0;
        if (!PlayerManager::Instance->IsTest) Hud().UpdateRolesBlood(hero.MutilPVPid, info.CurHp, info.HP);
    }
}

}  // namespace

bool Player::IsControlled() const { return PlayerManager::curPlayer == this; }

bool Player::FeedsHud() const { return IsControlled() && !PlayerManager::Instance->IsTest; }

void Player::OnShown() {
    Transtime = 0;
    buffLists.clear();
    for (BuffCdRecord& record : buffRecords) record.curBuffCD = -1;
    PassiveInit();
}

void Player::OnHidden() {
    BuffClear();
    effectClear();
    // The mark is made in OnFirstFrame, so a hero that is hidden before its first frame has none
    // yet.
    if (clickShow) clickShow->SetOn(false);
}

// The order matters. The markers come first because later steps use them without asking, full
// health is set before CarryHealthOver may replace it, and the state machine comes last because it
// reads the finished hero and may switch it off again.
void Player::OnFirstFrame() {
    showDir = MakeMarker("ZuoBiao");
    clickShow = MakeMarker("DianJiMoShi_Loop");
    navY = PlayerManager::Instance->GroundHeight();
    FindParts();
    RoleInfo& info = *roleInfo;
    // Later code reads attacks[0] and calls the walker without a check, so a hero that lacks one
    // of these must not go on.
    if (!animator || !moveControl || !autoAgent || info.attacks.empty() || info.skills.empty())
        return Withdraw("lacks a figure, a mover, a walker, an attack or a skill");
    info.angentSpeed = autoAgent->speed;
    isGravity = true;
    info.CurHp = info.HP;
    if (info.shadow) showdowY = info.shadow->Position().y;
    if (!info.isClone && !InitData()) return Withdraw("has no hero record");
    CollectRenderers();
    NameNumbers(info);
    slowEffect = MakeSlowEffect(Owner());
    if (Battle::Is(LevelType::MultiPvP) && !info.isClone)
        MultiPvpTag = TemplateRef(IsControlled() ? "GuangHuan_huang" : "GuangHuan_lv").Make(Position());
    isDead = false;
    CarryHealthOver(*this);
    createStateMachine();
}

// Takes the hero out for good: dead, off and disabled. Only then is the manager asked for a
// replacement, and only if this was the controlled hero, so it finds this one already out of the
// battle.
void Player::Withdraw(const std::string& reason) {
    Log::Error("The hero " + Owner().Name() + " " + reason + " and stays out of the battle");
    isDead = true;
    Owner().SetOn(false);
    SetEnabled(false);
    if (IsControlled()) PlayerManager::Instance->ReplaceWithdrawn();
}

void Player::createStateMachine() { stateMachineInit(); }

// Chooses the first state. The branches exclude each other and the first that fits ends the
// method: player against player, the guide, a stage that opens with a show, then the plain start.
// Each state is entered before the battle state changes or the hero is switched off.
void Player::stateMachineInit() {
    const bool isClone = roleInfo->isClone;
    if (Battle::Level().IsPvp()) {
        if (isClone) return Enter<PlayerIdle>();
        Enter<PlayerShow>();
        return Battle::SetState(GameState::Show);
    }
    if (Battle::Is(LevelType::Guide) && !isClone) {
        Enter<PlayerIdle>();
        return IsControlled() ? Battle::SetState(GameState::Show) : Owner().SetOn(false);
    }
    // The controlled hero alone plays the show. The others fall through to the plain start below
    // and wait in Idle.
    if (PlayerManager::willShow && IsControlled()) {
        Enter<PlayerShow>();
        showDir->SetOn(true);
        return Battle::SetState(GameState::Show);
    }

    Enter<PlayerIdle>();
    if (IsControlled()) {
        if (Ref<CameraManager> camera = CameraManager::getInstance(); camera && camera->CameraAnima)
            camera->CameraAnima->SetEnabled(false);
        Battle::SetState(GameState::GameRun);
        PlayerManager::Instance->RandomRoleEnter(false);
        showDir->SetOn(true);
    } else if (isClone) {
        automatic = true;
    } else if (!isRandomRole && !PlayerManager::willShow) {
        // While willShow is set the others stay on. Otherwise just the controlled hero, clones and
        // random heroes remain on the field.
        Owner().SetOn(false);
    }
}

void Player::OnFrame() {
    if (!IsSetUp() || !TakesThisFrame()) return;
    const Vec3 place = Position();
    showDir->SetPosition(place);
    // The ring follows on the ground plane and keeps its own height, so it does not rise with a
    // hero who leaves the ground.
    if (MultiPvpTag) MultiPvpTag->SetPosition({place.x, MultiPvpTag->Position().y, place.z});
    KeepAboveGround();
    if (showDir->IsOn()) PointArrow();
    // Behind bosses and pillars, too, one sees where one is.
    if (const Ref<Figure> body = animator->Owner().Get<Figure>())
        body->through = IsControlled() ? Color{1, 0.85f, 0.4f, 0.6f} : Color::Clear;
    // This has to come before getKey, whose RunByKeys asks animaInfo which animation is playing.
    ReadAnimaInfo();

    if (PlayerManager::isClickMove && IsControlled()) ClickMove();
    // A skill in progress keeps its target even if that has died or gone inactive. In other states
    // such a target is dropped here, before the keys and the state machine can use it.
    if (stateType != PlayerStateType::Skill && Target && (Target->isDead || !Target->IsActive()))
        Target = nullptr;
    isOnGround();
    if (Device::IsEditor()) getKey();
    Move();
    if (stateType != PlayerStateType::Skill) explodeMove();

    CountTimers();
    ReportToHud();
    if (isFsmAct) playerStateMachine.SMUpdate();
    UpdateTransformation();
    // choseNextSkill stands last, so it is asked only when nothing else forbids a new skill. Once
    // willDoSkill is set, it is not asked again until that flag has been cleared.
    if (automatic && stateType != PlayerStateType::Skill && SkillCDjudge() && !willDoSkill &&
        choseNextSkill())
        willDoSkill = true;
}

// False ends the hero's frame. The method also does work that must not depend on the answer, such
// as clearing up while the stage loads, so it has to be called once in each frame.
bool Player::TakesThisFrame() {
    RoleInfo& info = *roleInfo;
    const GameState state = Battle::State();
    if (state == GameState::Loading) {
        Target = nullptr;
        // The list is emptied by the exchange before the loop runs, so the member holds no
        // destroyed effects afterwards.
        for (const Ref<Object>& effect : std::exchange(curEffectPointShow, {}))
            if (effect) effect->DestroyNow();
        Owner().SetOn(false);
    }
    // Something put a dying hero back on its feet.
    if (state != GameState::Win && info.CurHp < 0 && isDead && stateType == PlayerStateType::Idle) {
        isDead = false;
        info.CurHp = 1;
    }
    if (HoldMove(stateType == PlayerStateType::Skill && Battle::IsPaused())) return false;
    // Outside a running battle only the controlled hero, or one in its show, goes on.
    if (state != GameState::GameRun && !IsControlled() && stateType != PlayerStateType::Show) return false;

    PlaceShadow();
    if (state == GameState::Win) {
        if (MultiPvpTag) MultiPvpTag->SetOn(false);
        if (isAssistant) Owner().SetOn(false);
    }
    Ref<Player> controlled = PlayerManager::curPlayer;
    // While the controlled hero is in its Qte, all the others skip their frames.
    if (controlled && controlled != this && controlled->stateType == PlayerStateType::Qte) return false;
    if (info.isClone && cloneParent && cloneParent->isDead) {
        Owner().SetOn(false);
        return false;
    }
    return true;
}

// Points at the target, else at the first enemy, else at the door if that is on. Against players
// only a target counts. With nothing to point at, way stays zero and the arrow keeps its last
// direction.
void Player::PointArrow() {
    const LevelManger& level = Battle::Level();
    Vec3 way;
    if (Target || (!level.IsPvp() && !level.LevelEnemys.empty() && level.LevelEnemys[0])) {
        way = (Target ? Target->Position() : level.LevelEnemys[0]->Position()) - showDir->Position();
        way.y = 0;
    } else if (!level.IsPvp() && level.curArea && level.curArea->TransDoor &&
               level.curArea->TransDoor->IsOn()) {
        way = level.curArea->TransDoor->Position() - showDir->Position();
    }
    if (way != Vec3{}) showDir->SetRotation(Quat::Look(way));
}

// The clocks stop at different times: buffs pause with the battle and during the show, skill
// cooldowns need a running battle, and the last three count in every frame that the hero takes.
void Player::CountTimers() {
    const float seconds = Time::Delta();
    if (stateType != PlayerStateType::Show && !Battle::IsPaused()) {
        BuffUpdate();
        BuffCdUpdate();
    }
    if (Battle::IsRunning()) {
        if (IsControlled() && !Battle::Is(LevelType::TestMod)) showqte -= seconds;
        if (stateType != PlayerStateType::Show) SkillCdUpdate();
    }
    roleInfo->summonRadioCD += seconds;
    invincible -= seconds;
    escapCD += seconds;
}

// The controlled hero reports under PlayerManager::RoleID, while the others in MultiPvP report
// under their own MutilPVPid. Clones never report there.
void Player::ReportToHud() {
    if (!Battle::IsRunning() || Battle::Is(LevelType::TestMod)) return;
    if (FeedsHud()) {
        comboUpdate();
        Hud().UpdateRolesBlood(PlayerManager::RoleID, roleInfo->CurHp, roleInfo->HP);
    } else if (Battle::Is(LevelType::MultiPvP) && !roleInfo->isClone) {
        Hud().UpdateRolesBlood(MutilPVPid, roleInfo->CurHp, roleInfo->HP);
    }
}

// Transtime is the clock and info.Transtime the limit. With a limit of 10, the transformation ends
// in the first frame past 10 seconds in which the hero stands, runs or attacks. A skill or a hurt
// state is therefore never cut short, and a frozen or stunned hero stays transformed until it is
// free.
void Player::UpdateTransformation() {
    RoleInfo& info = *roleInfo;
    if (Transtime <= info.Transtime || !info.isTrans || IsFrozen() || IsStunned()) {
        Transtime += Time::Delta();
    } else if (stateType == PlayerStateType::Idle || stateType == PlayerStateType::Run ||
               stateType == PlayerStateType::Attack) {
        EndTransformation();
        StandBy();
    }
}

void Player::EndTransformation() {
    roleInfo->isTrans = false;
    if (FeedsHud()) Hud().OpenSkill5();
    Restmaterial();
}

void Player::comboUpdate() {
    if (comboTime > 0) {
        comboTime -= Time::Delta();
    } else {
        comboCount = 0;
        Hud().CloseCombo();
    }
}

void Player::comboAdd() {
    if (Battle::Is(LevelType::TestMod)) return;
    // Each hit restarts the full second, so the count lasts as long as no gap between hits is
    // longer than that.
    comboTime = kComboSeconds;
    comboCount++;
    if (FeedsHud()) Hud().UpdateCombo(comboCount);
}

// Each slot is in one of two phases. Normally its cooldown runs down. While IsStepOpen holds, the
// time left for the next step runs down instead and the cooldown stands still.
void Player::SkillCdUpdate() {
    const float seconds = Time::Delta();
    playhitsoundCd -= seconds;
    curskillCD -= seconds;
    const bool shown = FeedsHud();
    for (int slot = 0; slot < std::min(kSkillSlots, roleInfo->skills.Count()); slot++) {
        Skill& skill = *roleInfo->skills[slot];
        if (!IsStepOpen(skill)) {
            // This goes on falling below zero, so readiness must be tested with <= 0, not with
            // equality.
            skill.curCDtime -= seconds;
            if (!shown) continue;
            if (skill.curCDtime <= 0)
                Hud().CloseCDMask(HudId(skill));
            else if (!Battle::Is(LevelType::TestMod))
                Hud().UpdateCDMask(HudId(skill), skill.curCDtime);
        } else if (skill.curIndexTime -= seconds; skill.curIndexTime > 0) {
            // The display gets the share that is left: 1 second of an IndexTime of 4 gives 0.25.
            if (shown) Hud().UpdateCDBlue(slot, skill.curIndexTime / skill.IndexTime);
        } else {
            // The time for the next step has run out, so the skill returns to its first step and
            // the display changes from the step's time to the cooldown.
            skill.curSeverlID = 0;
            if (!shown) continue;
            Hud().ChangeSkillIcon(slot, HudId(skill));
            Hud().OpenCDMask(HudId(skill), HeroCooldown(skill));
            Hud().CloseCDBlue(slot);
        }
    }
}
