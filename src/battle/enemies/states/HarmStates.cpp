// Flinching, stun, ice and death.
#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/stage/Item.h"
#include "battle/stage/PvPManager.h"
#include "battle/stage/ResourcePool.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Walker.h"

namespace {

const auto& animaName = ConstData::EnemyNormalHurt;  ///< one clip serves all light hurts
constexpr const char* kTransformedHurt = "TransNormalHurt";
constexpr float kEscapePercent = 15;
// StartEscape stores the pauses as negative numbers: EnemyHurt::Execute rolls for an escape only
// while escapCD is above 0, so -15 bars the next one until the value has climbed past zero.
constexpr float kEscapeSeconds = 5, kEscapePause = 15, kMultiPvpEscapePause = 5;
constexpr int kGuardCoins = 10, kCoinSpread = 4;
constexpr float kNextOpponentShield = 1;  ///< seconds
constexpr float kNextOpponentPushSeconds = 0.15f, kNextOpponentPush = 25;
constexpr float kRevivedBarSeconds = 3;

using Battle::Level;

// Everything is set before the run state is entered, because EnemyRunState::Enter reads escaptime
// and Execute chooses Escape only while it is above 0. Outside MultiPvP, or with no escape points,
// the boss heads for the orignPt it already has.
void StartEscape(Enemy& boss) {
    boss.escaptime = kEscapeSeconds;
    boss.escapCD = -kEscapePause;
    if (Level().levelType == LevelType::MultiPvP) {
        const List<Ref<Object>>& points = PvPManager::Instance->escapPoints;
        if (!points.empty()) boss.orignPt = points[Random::Range(0, points.Count())]->Position();
        boss.escapCD = -kMultiPvpEscapePause;
    }
    boss.Enter<EnemyRunState>();
}

// Lets the Revive passive work once. relived stays set for good, while relive only marks a revival
// that is still due and is cleared by Revive. The Contains test keeps the enemy from being listed
// twice.
void ClaimRevival(Enemy& enemy) {
    const auto revives = [](const Shared<SkillData>& passive) {
        return passive->ConditionID == SkillConditionID::Revive;
    };
    if (enemy.relived || std::ranges::none_of(enemy.PassiveSkills, revives)) return;
    enemy.relived = enemy.relive = true;
    if (!Level().LevelEnemys.Contains(&enemy)) Level().AddEnemyInList(&enemy);
}

void Win() {
    Level().LevelEnemys.clear();
    Level().GameWin();
}

void WinBossStage(Enemy& boss) {
    Hud().UpdateBossBoold(0, ToInt(boss.roleInfo->HP), boss.roleInfo->RoleID);
    boss.showBossTag(false);
    // A copy, so the loop stays valid even if switching an enemy off changes the level's list.
    const List<Ref<Enemy>> troop = Level().LevelEnemys;
    for (const Ref<Enemy>& enemy : troop)
        if (enemy) enemy->Owner().SetOn(false);
    Win();
}

// Undoes what EnemyDead::Enter did to the layer and the flags, and leaves relived set, so the next
// death is final. The health bar shows for at least 3 seconds; a longer time that is already
// running is kept.
void Revive(Enemy& boss) {
    boss.roleInfo->CurHp = boss.roleInfo->HP;
    boss.isDead = boss.relive = false;
    boss.showbloodtimne = std::max(boss.showbloodtimne, kRevivedBarSeconds);
    boss.Owner().SetLayer(BattleLayer::Enemies);
    boss.Enter<EnemyIdleState>();
}

void BringNextOpponent(Enemy& fallen) {
    PvPManager& pvp = *PvPManager::Instance;
    PvPManager::PvpRole = nullptr;
    const auto found =
        std::ranges::find_if(pvp.roleList, [](const Ref<Enemy>& one) { return one && !one->isDead; });
    if (found == pvp.roleList.end()) return Win();

    const Ref<Enemy> next = PvPManager::PvpRole = *found;
    next->invincible = kNextOpponentShield;
    next->Owner().SetOn(true);
    // Spawned where the newcomer still stands and made its child before the newcomer is moved to
    // the place of the fallen one.
    if (const auto effect =
            ResourcePool::Instance()->Spawn("BianShen", next->Position(), next->Owner().Rotation()))
        effect->SetParent(&next->Owner());
    if (const Ref<Player> hero = PlayerManager::curPlayer)
        hero->explodeForce(fallen.Position(), kNextOpponentPushSeconds, kNextOpponentPush);
    next->Owner().SetPosition(fallen.Position());
    pvp.id = pvp.roleList.IndexOf(next);
}

void LeaveTeamFight(Enemy& fallen) {
    if (fallen.MultiPvpTag) fallen.MultiPvpTag->SetOn(false);
    // Comes before the test below, so that the fallen one no longer counts as active.
    fallen.Owner().SetOn(false);
    if (std::ranges::none_of(PvPManager::Instance->roleList,
                             [](const Ref<Enemy>& one) { return one && one->IsActive(); }))
        Win();
}

void PayGuardReward(Enemy& boss) {
    for (int i = 0; i < kGuardCoins; i++) {
        // The random offsets only set the way a coin faces; all ten appear at the boss's own
        // position.
        const float x = static_cast<float>(Random::RangeInclusive(-kCoinSpread, kCoinSpread));
        const float z = static_cast<float>(Random::RangeInclusive(-kCoinSpread, kCoinSpread));
        ResourcePool::Instance()->Spawn(boss.coinPrefab.name, boss.Position(), Quat::Look({x, 0, z}));
    }
    // A negative drop means no box, and then nothing is made.
    const int drop = Level().getLevelDrop();
    if (const Ref<Object> box = drop < 0 ? nullptr : boss.bossDrop.Make(boss.Position())) {
        const Ref<Item> item = box->Get<Item>();
        item->type = DropItemType::Box;
        item->dropid = drop;
    }
    // Adds the reward to the running total and shows that total: 200 already earned plus 50 gives
    // 250.
    const int gold = PlayerManager::Instance->bossmoney += boss.roleInfo->money;
    Hud().UpdateGuardGold(gold);
    Hud().CloseBossBlood(boss.roleInfo->RoleID);
}

// Runs when the death clip is over, or early through EndFallingBosses. A due revival goes before
// everything else, and a clone is just switched off, without reward, successor or win.
void EndBoss(Enemy& boss) {
    if (boss.relive) return Revive(boss);
    if (!boss.roleInfo->isClone) {
        if (Level().levelType == LevelType::PVP) BringNextOpponent(boss);
        if (Level().levelType == LevelType::MultiPvP) LeaveTeamFight(boss);
        if (Level().levelType == LevelType::LimitTime) PayGuardReward(boss);
    }
    boss.Owner().SetOn(false);
}

void EndMonster(Enemy& enemy) {
    const RoleInfo& info = *enemy.roleInfo;
    if (info.dead.deadEffect)
        ResourcePool::Instance()->Spawn(info.dead.deadEffect.name, enemy.Position(), {});
    const Ref<Player> hero = PlayerManager::curPlayer;
    if (info.willDeadBoom && hero && enemy.DistanceTo(hero) < info.boomRadius) {
        AttackParam blast;
        blast.marked = true;
        // damageBase is a percentage of the first attack's damage: 50 with a damageBase of 200
        // gives 100.
        blast.damage = info.attacks[0]->damage * info.damageBase / 100;
        hero->ReceiveAttack(blast, &enemy, {}, {}, nullptr);
    }
    enemy.Owner().SetOn(false);
}

}  // namespace

void EnemyHurt::Enter(Enemy& enemy) {
    if (enemy.autoAgent) enemy.autoAgent->SetEnabled(false);
    enemy.state = EnemyStateType::Hurt;
    enemy.PlayAnimation(enemy.roleInfo->isTrans ? kTransformedHurt : animaName);
}

// Holds the flinch until its clip has played, then picks the next state by urgency: death, ice,
// stun, fear, escape, idle. The escape roll stands near the end, so it is made once a flinch and
// only for a boss that nothing else claims.
void EnemyHurt::Execute(Enemy& enemy) {
    if (!enemy.IsMobile()) return;
    enemy.DoForceMove(false);
    if (!enemy.animaInfo.HasPlayed(animaName) && !enemy.animaInfo.HasPlayed(kTransformedHurt)) return;
    if (enemy.roleInfo->CurHp < 0)
        enemy.Die();
    else if (enemy.IsFrozen())
        enemy.Enter<EnemyFrozen>();
    else if (enemy.IsStunned())
        enemy.Enter<EnemyDizzy>();
    else if (enemy.fearstime)
        enemy.Enter<EnemyRunState>();
    else if (enemy.IsBoss() && enemy.escapCD > 0 && HitRules::RollPercent(kEscapePercent))
        StartEscape(enemy);
    else
        enemy.Enter<EnemyIdleState>();
}

void EnemyDizzy::Enter(Enemy& enemy) {
    enemy.PlayAnimation("Dizzy");
    enemy.SetWalking(false);
}

void EnemyDizzy::Execute(Enemy& enemy) {
    if (!enemy.IsStunned()) enemy.Enter<EnemyIdleState>();
}

// Animator speed 0 holds the pose of the moment. Stopped time and ice share this state and differ
// only in the material.
void EnemyFrozen::Enter(Enemy& enemy) {
    enemy.animator->SetSpeed(0);
    if (enemy.timeStop)
        enemy.timestopMaterial();
    else
        enemy.iceMaterial();
    enemy.state = EnemyStateType::Frozen;
    enemy.SetWalking(false);
}

void EnemyFrozen::Execute(Enemy& enemy) {
    if (enemy.IsFrozen()) return;
    // A stun that outlasts the ice leads on to EnemyDizzy; the change of state is handed to
    // StayInIce as a callback.
    if (enemy.IsStunned()) return enemy.StayInIce([&] { enemy.Enter<EnemyDizzy>(); });
    enemy.Enter<EnemyIdleState>();
}

void EnemyDead::Enter(Enemy& enemy) {
    const LevelManger& level = Level();
    const RoleInfo& info = *enemy.roleInfo;
    if (level.IsPvp() && !info.isClone) Hud().UpdateEnemysBlood(enemy.MutilPVPid, 0, info.HP);
    enemy.clearHurtEffect();
    if (enemy.autoAgent) enemy.autoAgent->SetEnabled(false);
    if (enemy.obstacle) enemy.obstacle->SetEnabled(false);
    enemy.showBlood(false);
    enemy.PlayAnimation("Dead");
    enemy.Owner().SetLayer(BattleLayer::Passing);
    enemy.state = EnemyStateType::Dead;
    // Must come before ClaimRevival, which may set relive again; in the other order a revival
    // would be lost.
    enemy.isGravity = enemy.relive = enemy.freezetime = enemy.timeStop = false;
    enemy.Restmaterial();

    ClaimRevival(enemy);
    // Needs the result of ClaimRevival, since a boss about to revive must not win the stage for
    // the player. The win comes on entering death, without waiting for the clip, and only if
    // bossCout shows no further boss.
    if (enemy.IsBoss() && !info.isClone && !enemy.relive && level.levelType == LevelType::KillBoss &&
        level.bossCout <= 1)
        WinBossStage(enemy);
    enemy.BuffClear();
}

// Cuts short the death clip of bosses that stay dead. Those with a revival due are left to
// Execute, which revives them when the clip is over.
void EnemyDead::EndFallingBosses() {
    for (const Ref<Enemy>& enemy : World::FindAll<Enemy>())
        if (enemy->IsBoss() && enemy->state == EnemyStateType::Dead && !enemy->relive) EndBoss(*enemy);
}

void EnemyDead::Execute(Enemy& enemy) {
    const bool clipIsOver = enemy.animaInfo.HasPlayed("Dead");
    if (enemy.IsBoss()) {
        if (clipIsOver) EndBoss(enemy);
    } else if (clipIsOver || !enemy.roleInfo->willDeadBoom) {
        EndMonster(enemy);
    }
}
