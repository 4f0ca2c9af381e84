/*
 * Runs the life of an opponent from its showing to its hiding. OnShown resets the life's flags,
 * OnFirstFrame enters the first state, and from then on IsSetUp holds, which SetState and Die
 * require. OnFrame first asks WaitsForBattle whether the frame counts, then settles death and
 * target, measures the heroes, moves the body, advances buffs and cool-downs and lets the current
 * state act on those values before the bars are drawn. Die, called by a hit or by BugFix, enters
 * the death state. OnHidden hands back the pooled bars and restores health and materials.
 */
#include "battle/enemies/Enemy.h"

#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/OverHead.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/EnemyBars.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/enemies/summons/SummonManager.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/stage/PvPManager.h"
#include "battle/stage/ResourcePool.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderers.h"
#include "shell/GameManager.h"

FIELDS(Enemy, RoleBase) {
    OPERATION(DoMove);
    OPERATION(MoveBack);
    OPERATION(DomoveY);
    OPERATION(movestop);
    OPERATION(DeadBlade);
}

namespace {

constexpr float kFlashSeconds = 0.12f;
constexpr float kFadeSeconds = 0.8f;
constexpr int kFadeQueue = 3000;
/// Bosses are made from the heroes' models.
constexpr float kBossScale = 1.5f, kSpecialBossScale = 1.8f;

using Battle::Level;
using Battle::State;

// Multiplies the present scale, so a second call would compound: 1.5 twice gives 2.25. The main
// animator joins the list only when it is absent, or it would grow twice.
void Enlarge(Enemy& boss, float scale) {
    List<Ref<Animator>> figures = boss.roleInfo->allAnimators;
    if (!figures.Contains(boss.animator)) figures.push_back(boss.animator);
    for (const Ref<Animator>& figure : figures)
        if (figure) figure->Owner().SetLocalScale(figure->Owner().LocalScale() * scale);
    for (const Ref<Object>& point : boss.roleInfo->buffPoints)
        point->SetLocalPosition(point->LocalPosition() * scale);
    if (const Ref<Object> shadow = boss.roleInfo->shadow) shadow->SetLocalScale(shadow->LocalScale() * scale);
}

/// Takes the bar or mark from the pool when there is none yet, and holds it over the head.
void HoldOverHead(Enemy& enemy, Ref<Object>& object) {
    const Vec3 head = enemy.head->Position();
    if (object) return object->SetPosition(OverHead::ScreenPlace(head));
    // The bar and the boss's mark share this name, which DressAsBoss changes for bosses. When the
    // pool gives nothing, the reference stays empty and the next call tries again.
    object = ResourcePool::Instance()->Spawn(enemy.roleInfo->bloodPrefab, head, {});
    if (!object) return;
    OverHead::Attach(*object, head);
    object->SetSiblingIndex(0);  // below the numbers
}

void GiveBack(Ref<Object>& object) {
    if (object) object->SetOn(false);
    object = nullptr;
}

/// Each model of a special boss that has two fills the whole bar with its half of the health.
float ShownBossHealth(const RoleInfo& info) {
    // With HP 1000, the first model at 750 shows 1000 - 2 * 250 = 500 and reaches 0 at 500; the
    // second starts at 2 * 500 = 1000. The lower limit catches a first model whose health is
    // already below half.
    if (info.ModelCount < 1 || !Level().isSpeciaBoss) return info.CurHp;
    return std::max(0.0f, info.curModel != 0 ? 2 * info.CurHp : info.HP - 2 * (info.HP - info.CurHp));
}

void ShowBossHealth(const RoleInfo& info, float health) {
    Hud().UpdateBossBoold(ToInt(health), ToInt(info.HP), info.RoleID);
}

}  // namespace

// ---- life

void Enemy::OnShown() {
    isDead = isGround = isInitAI = false;
    isGravity = true;
    orignPt = Position();
    if (!animator) FindParts();
    const Ref<LevelManger> level = LevelManger::Instance;
    // In PVP an opponent that takes over from a fallen one has made its entrance already.
    if (!(level && level->IsPvp() && PvPManager::PvpRole)) {
        // An enemy that is shown again has its state machine and can enter the state. On a first
        // showing Enter would do nothing, so just the animation starts and stateMachineInit enters
        // the state later.
        if (IsSetUp())
            Enter<EnemyShow>();
        else if (animator && !roleInfo->isClone)
            animator->Play("Show");  // its first picture comes before its first state
    }
    if (level && roleInfo->roleType != EnumRoleType::TreeMonster && !roleInfo->isClone)
        level->AddEnemyInList(this);
    Owner().SetLayer(BattleLayer::Enemies);
}

void Enemy::OnFirstFrame() {
    FindParts();
    RoleInfo& info = *roleInfo;
    if (autoAgent) info.angentSpeed = autoAgent->speed;
    isDead = false;
    createStateMachine();
    navY = PlayerManager::Instance->GroundHeight();
    CollectRenderers();
    isGravity = true;
    areaTarget = Position();

    info.CritHitNum = "yellowHitNum";
    info.DamageNum = "whiteHitNum";
    info.AddHpnum = "Addhp";
    info.ReduceHpNum = "reduceHp";
    info.MissPrefab = "Miss";
    info.MianyiPrefab = "mianyi";
    info.bloodPrefab = "EnemyBoold";
    LoadEffects();
    if (info.shadow) showdowY = info.shadow->Position().y;
    // Comes last because it replaces the bloodPrefab set above and enlarges the figures, which
    // must have been found by then.
    if (IsBoss()) DressAsBoss();
}

void Enemy::LoadEffects() {
    coinPrefab = roleInfo->coinPrefab = "Coin";
    bossDrop = "Hun_HongSe";
    slowEffect = TemplateRef("JianSu").MakeOff(Position(), Owner().Rotation());
    if (slowEffect) slowEffect->SetParent(&Owner());
}

void Enemy::DressAsBoss() {
    roleInfo->bloodPrefab = "BossBoold";
    const LevelManger& level = Level();
    if (level.levelType == LevelType::MultiPvP) {
        // This ring gets no parent here; OnFrame places it under the enemy at navY, so it stays on
        // the ground while the enemy is in the air.
        if (!roleInfo->isClone) MultiPvpTag = TemplateRef("GuangHuan_hong").Make(Position());
        return;
    }
    if (level.levelType == LevelType::PVP) {
        if (PvPManager::PvpRole != this) return;
    } else {
        Enlarge(*this, level.isSpeciaBoss ? kSpecialBossScale : kBossScale);
        if (level.isSpeciaBoss && SummonManager::Instance) SummonManager::Instance->isStart = true;
    }
    bossGuanghuan = TemplateRef("bossGuanghuan").Make(Position());
    if (bossGuanghuan) bossGuanghuan->SetParent(&Owner());
}

void Enemy::OnHidden() {
    distanceToRole.clear();
    showbloodtimne = -1;
    Tween::KillAll(this);
    GiveBack(bloodUI);
    GiveBack(bossTag);
    if (!roleInfo) return;
    const Ref<LevelManger> level = LevelManger::Instance;
    if (level) level->RemoveEnemy(this);
    // Opponents who wait for their turn keep the buffs that they start with.
    if (!level || !level->IsPvp()) BuffClear();
    // BugFix kills an enemy without health unless it is a clone, so a body that is shown again
    // must not start at zero.
    roleInfo->CurHp = roleInfo->HP;
    Restmaterial();
}

// ---- states

void Enemy::createStateMachine() { stateMachineInit(); }

// Sets the state on the machine itself, since SetState refuses until there is a current state.
// Clones skip the entrance.
void Enemy::stateMachineInit() {
    if (roleInfo->isClone)
        enemyStateMachine.SetCurrentState(EnemyIdleState::Instance());
    else
        enemyStateMachine.SetCurrentState(EnemyShow::Instance());
}

void Enemy::SetState(RoleStateBase<Enemy>& next) {
    if (IsSetUp() && !isDead) enemyStateMachine.SetCurrentState(next);
}

void Enemy::Die() {
    // One that is struck down before its first frame dies in that frame, by its health.
    if (!IsSetUp() || (isDead && state == EnemyStateType::Dead)) return;
    // Set before the state changes, so that SetState lets no other state replace death; for the
    // same reason the death state goes straight to the machine below.
    isDead = true;
    if (roleInfo->roleType == EnumRoleType::Boss) Level().fallenBosses.push_back(roleInfo->RoleID);
    Level().RemoveEnemy(this);
    enemyStateMachine.SetCurrentState(EnemyDead::Instance());
}

// Catches those whose health ran out without a call of Die. ReceiveAttack kills only below zero,
// so an enemy that a hit leaves at exactly 0 dies here in a later frame.
void Enemy::BugFix() {
    if (roleInfo->CurHp <= 0 && !roleInfo->isClone && state != EnemyStateType::Dead) Die();
}

// ---- the frame

void Enemy::OnFrame() {
    if (WaitsForBattle()) return;
    if (MultiPvpTag) MultiPvpTag->SetPosition({Position().x, navY, Position().z});
    PlaceShadow();
    BugFix();
    KeepAboveGround();
    UpdateTarget();
    if (!IsActive()) return;
    if (IsMobile()) isOnGround();
    ReadAnimaInfo();
    getDistance();
    Move();
    if (state != EnemyStateType::Skill && !nochangeState) explodeMove();
    if (state != EnemyStateType::Show && !Battle::IsPaused()) {
        BuffUpdate();
        BuffCdUpdate();
        // Buffs go on through a death or a stand outside the running battle, but cool-downs wait
        // for GameRun.
        if (State() == GameState::GameRun) cdupdate();
    }
    invincible -= Time::Delta();
    if (isFsmAct) enemyStateMachine.SMUpdate();
    UpdateTransformation();
    UpdateBars();
    if (!Target && IsActive()) FindNearstEnemy();
}

/// Outside the running battle only entrances, deaths and a boss's stand go on.
bool Enemy::WaitsForBattle() {
    const bool runs = State() == GameState::GameRun;
    if (State() == GameState::Loading || !PlayerManager::Instance) {
        Target = nullptr;
        HideShownEffects();
        Owner().SetOn(false);
        return true;
    }
    if (roleInfo->isClone && (!runs || (cloneParent && cloneParent->isDead))) {
        Owner().SetOn(false);
        return true;
    }
    using enum EnemyStateType;
    HoldMove(state == Skill && Battle::IsPaused());
    if (runs || state == Dead || state == Show || state == StandSkill) return false;
    showBlood(false);
    showBossTag(false);
    if (autoAgent) autoAgent->Stop();
    if (state == NormalAttack || state == Hurt) Enter<EnemyIdleState>();
    return true;
}

void Enemy::UpdateTarget() {
    if (Target) distance = DistanceTo(*Target);
    if (State() == GameState::Win) {
        Target = nullptr;
        if (Level().winCamera && Level().winCamera->IsOn()) Owner().SetOn(false);
    }
    if (Target && !Target->IsActive()) Target = nullptr;
}

void Enemy::UpdateTransformation() {
    // Past its time the form still waits for Idle, NormalAttack or Run, so that a skill or a
    // flinch isn't cut off. The test is repeated each frame until then.
    if (!roleInfo->isTrans || Transtime <= roleInfo->Transtime) {
        Transtime += Time::Delta();
        return;
    }
    using enum EnemyStateType;
    if (state != Idle && state != NormalAttack && state != Run) return;
    roleInfo->isTrans = false;
    Restmaterial();
    Enter<EnemyIdleState>();
}

void Enemy::UpdateBars() {
    const RoleInfo& info = *roleInfo;
    const bool fights = state != EnemyStateType::Dead && state != EnemyStateType::Show && IsActive();
    if (Level().IsPvp()) {
        if (fights && !info.isClone) Hud().UpdateEnemysBlood(MutilPVPid, info.CurHp, info.HP);
        return;
    }
    if (fights) showBlood(showbloodtimne > 0);
    if (!IsBoss() || info.isClone) return;
    showBossTag(fights && State() == GameState::GameRun);
    if (!fights) ShowBossHealth(info, 0);
}

// Timers run down past zero, which suits AttacckCDjudge with its test for 0 or less; escapCD alone
// counts up.
void Enemy::cdupdate() {
    const float seconds = Time::Delta();
    playhitsoundCd -= seconds;
    for (const Shared<Skill>& skill : roleInfo->skills) skill->curCDtime -= seconds;
    curskillCD -= seconds;
    curattackCD -= seconds;
    showbloodtimne -= seconds;
    escapCD += seconds;
}

// ---- heroes

void Enemy::Measure(const Ref<Player>& hero) {
    if (!hero) return;
    float gap = kOutOfSight;
    if (hero->IsActive()) {
        const Vec3 here = Position(), there = hero->Position();
        // Takes the hero's height for both ends, which leaves the distance along the ground: from
        // (0, 5, 0) to (3, 0, 4) it is 5.
        gap = Distance(there, {here.x, there.y, here.z});
    }
    const auto entry = std::ranges::find(distanceToRole, hero, &HeroDistance::hero);
    if (entry == distanceToRole.end())
        distanceToRole.push_back({hero, gap});
    else
        entry->distance = gap;
}

void Enemy::getDistance() {
    const PlayerManager& heroes = *PlayerManager::Instance;
    std::erase_if(distanceToRole, [](const HeroDistance& entry) { return !entry.hero; });
    for (const Ref<Player>& hero : heroes.roleList) Measure(hero);
    Measure(heroes.curRadomRole);
    for (const Ref<Player>& clone : heroes.clones) Measure(clone);
}

float Enemy::DistanceTo(const Ref<Player>& hero) const {
    for (const HeroDistance& entry : distanceToRole)
        if (entry.hero == hero) return entry.distance;
    return kOutOfSight;
}

// Chooses among roleList alone, so clones and curRadomRole are measured elsewhere but not picked
// here. An empty target takes the first active hero; a later one must be nearer, alive and free of
// nochangeState.
void Enemy::FindNearstEnemy() {
    for (const Ref<Player>& hero : PlayerManager::Instance->roleList) {
        if (!hero || !hero->IsActive()) continue;
        Measure(hero);
        if (!Target || (DistanceTo(hero) < DistanceTo(Target) && !hero->isDead && !hero->nochangeState))
            Target = hero;
    }
}

void Enemy::FaceTarget() {
    if (Target) Face(Target->Position());
}

// ---- motion

void Enemy::Move() {
    // An upward speed counts as being in the air even with isGround still set, so a jump gets off
    // the ground. Fall is then told true even with isGravity off.
    if (!isGround || curSpeedY > 0) return Fall(isGravity || curSpeedY > 0);
    curSpeedY = nextSpeedY = 0;
    // It counts as landed a little above the ground.
    const Vec3 here = Position();
    const float ground = navY + moveControl->skin;
    if (isGravity && here.y > ground && !autoAgent->IsEnabled())
        Owner().SetPosition({here.x, ground, here.z});
}

// neverHurt wards off pushes from hits alone; a push that doesn't come from a hit passes.
void Enemy::AddForce(Vec3 dir, bool IsAtt) {
    if (!(IsAtt && roleInfo->neverHurt)) SetPush(dir);
}

void Enemy::DoForceMove(bool self) {
    const bool ownMove = state == EnemyStateType::NormalAttack || state == EnemyStateType::Skill;
    // An enemy with neverHurt still moves by a push during its own attack or skill, and in no
    // other state.
    if (ownMove || !roleInfo->neverHurt) RoleBase::DoForceMove(self);
}

void Enemy::DoMove(float speed) { moveControl->Move(Forward() * speed * Time::Delta()); }

void Enemy::MoveBack() { DoMove(-roleInfo->walkSpeed); }

void Enemy::DomoveY(float speed) { moveControl->Move(Owner().Up() * speed * Time::Delta()); }

void Enemy::SetWalking(bool walks) {
    // What is on goes off before the other goes on, so walker and obstacle aren't enabled together
    // here and the enemy doesn't block its own way.
    if (obstacle && walks) obstacle->SetEnabled(false);
    if (autoAgent) autoAgent->SetEnabled(walks);
    if (obstacle && !walks) obstacle->SetEnabled(true);
}

// ---- looks

void Enemy::flash() {
    if (state != EnemyStateType::Frozen) StartRoutine(FlashFor(kFlashSeconds));
}

void Enemy::DeadBlade() {
    Restmaterial();
    List<MaterialPtr> fading;
    for (const Ref<Renderer>& renderer : ski) {
        if (!renderer || !renderer->ShownMaterial()) continue;
        // Renderers may share a material, so each gets its own copy; fading a shared one would
        // fade other bodies as well.
        fading.push_back(std::make_shared<Material>(*renderer->ShownMaterial()));
        fading.back()->queue = kFadeQueue;
        renderer->SetMaterial(fading.back());
    }
    // The callback holds the copies by value, so they outlive this call. OnHidden ends the tween
    // if the body is switched off early.
    Tween::Number(this, 1, 0, kFadeSeconds, [fading](float alpha) {
        for (const MaterialPtr& material : fading) material->color.a = alpha;
    }).OnDone(Weak(this, [this] { Owner().SetOn(false); }));
}

void Enemy::clearHurtEffect() {
    // The pool may have handed one on to somebody else.
    for (const Ref<Object>& effect : saveHurtEffectList)
        if (effect && effect->IsBelow(&Owner())) effect->SetOn(false);
    saveHurtEffectList.clear();
}

void Enemy::showBlood(bool isshow) {
    if (Level().levelType == LevelType::TestMod) return;
    // Without a camera that is on there is no place on the screen, so the bar is given back just
    // as when it is to be hidden.
    const Ref<CameraManager> rig = isshow ? CameraManager::getInstance() : nullptr;
    if (!rig || !rig->MainCamera || !rig->MainCamera->IsOn()) return GiveBack(bloodUI);
    if (IsBoss()) {
        if (!roleInfo->isClone) ShowBossHealth(*roleInfo, ShownBossHealth(*roleInfo));
        return;
    }
    HoldOverHead(*this, bloodUI);
    if (bloodUI) EnemyBars::ShowShare(*bloodUI, roleInfo->HealthFraction());
}

void Enemy::showBossTag(bool isshow) {
    if (isshow && Level().levelType != LevelType::TestMod)
        HoldOverHead(*this, bossTag);
    else
        GiveBack(bossTag);
}
