// The states that take control away: hurt, dizzy, frozen and dead.
#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/Timeline.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/stage/PvPManager.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Walker.h"
#include "engine/storage/Preferences.h"
#include "heroes/rows/SkillData.h"

namespace {

// Holds a hero that cannot be steered and decides how it comes back. Hurt looks at the end of its
// clip for what still holds the hero, while dizzy and frozen wait until their condition is over.
// Death clears effects, buffs and cooldowns, and once its clip has played the hero is revived,
// hands control to a teammate or leaves the field. Two flags carry the revive: `relive` means that
// one is pending, and `relived` that it has been used.
constexpr int kRedEdges = 2;  // among the HUD's overlays
constexpr const char* kRevivedInMultiPvp = "IsRelived";

// The walker goes off so that its path does not carry the hero on. The camera is reset for the
// controlled hero alone, as a teammate's hurt must not disturb the view.
void Interrupt(Player& hero, PlayerStateType state) {
    hero.stateType = state;
    hero.autoAgent->SetEnabled(false);
    if (hero.IsControlled()) Timeline::ResetCamera();
}

/// In three against three a hero that fights by itself now and then runs off after a hit.
bool StartEscape(Player& hero) {
    constexpr float kPercent = 15, kSeconds = 5, kPause = 10;
    if (!Battle::Is(LevelType::MultiPvP) || !hero.automatic || hero.escapCD <= 0) return false;
    Ref<PvPManager> pvp = PvPManager::Instance;
    if (!HitRules::RollPercent(kPercent) || !pvp || pvp->escapPoints.empty()) return false;
    hero.escaptime = kSeconds;
    // A new escape needs escapCD above 0, so -10 shuts it off until the value has risen again.
    hero.escapCD = -kPause;
    hero.orignPt = pvp->escapPoints[Random::Range(0, pvp->escapPoints.Count())]->Position();
    return true;
}

/// At once: a held stick would take the hero along before its next frame.
void StandUp(Player& hero) {
    // Must come first, because an order resumed before it would be undone by standing by.
    hero.StandBy();
    if (!hero.automatic) hero.ResumeOrder();
}

void UseRevivePassive(Player& hero) {
    for (const Shared<SkillData>& passive : hero.PassiveSkills) {
        // The flag is tested for each passive, so once one has revived the hero the others are
        // left unspent.
        if (passive->ConditionID != SkillConditionID::Revive || hero.relived) continue;
        if (!Battle::Is(LevelType::MultiPvP))
            PlayerManager::noPassID.push_back(hero.roleInfo->RoleID);
        else if (Preferences::GetInt(kRevivedInMultiPvp) < 1)
            Preferences::SetInt(kRevivedInMultiPvp, 1);
        else
            continue;
        hero.relived = hero.relive = true;
        if (hero.FeedsHud()) Hud().RemovePassSkillShow(passive->NeedIcon);
    }
}

void Revive(Player& hero) {
    hero.relive = hero.isDead = false;
    hero.roleInfo->CurHp = hero.roleInfo->HP;
    // `relived` is still set here, so the lasting buffs return without the one that announces a
    // revive.
    hero.PassiveInit();
    hero.Enter<PlayerIdle>();
}

void ShowDeadOnHud(const Player& hero) {
    if (hero.roleInfo->isClone || PlayerManager::Instance->IsTest) return;
    Hud().UpdateRolesBlood(hero.MutilPVPid, 0, hero.roleInfo->HP);
    Hud().OpenHeroCDMask(hero.MutilPVPid, 0);
}

void LeaveField(Player& hero) {
    if (hero.MultiPvpTag) hero.MultiPvpTag->SetOn(false);
    hero.Owner().SetOn(false);
}

void PassControl(Player& hero) {
    PlayerManager& team = *PlayerManager::Instance;
    const int next = team.Successor();
    // No successor means that the battle is lost, and the body then stays where it is.
    if (next < 0) return PlayerManager::Lose();
    team.choseRole(next, true);
    if (Battle::Is(LevelType::MultiPvP)) LeaveField(hero);
}

/// The battle is lost with this one: nothing that happens now counts any more.
bool IsLastToFall(const Player& hero) {
    // Has to be asked after isDead and relive are settled. An empty place in the team counts as
    // fallen, and a mate who is about to revive does not.
    return hero.FeedsHud() && !hero.relive && !Battle::Is(LevelType::Guide) &&
           std::ranges::all_of(PlayerManager::Instance->roleList, [](const Ref<Player>& mate) {
               return !mate || (mate->isDead && !mate->relive);
           });
}

Routine FeelTheFall() {
    constexpr float kSlow = 0.35f, kSeconds = 1.1f, kCloser = 0.62f;
    // The hold lives as long as the routine, so the slow motion lasts through the wait below and
    // ends with it.
    const Time::Hold slow = Time::Slow(kSlow);
    if (Ref<CameraManager> camera = CameraManager::getInstance())
        camera->ViewChange(camera->restView * kCloser, kSlow * kSeconds);
    co_await RealSeconds(kSeconds);
}

}  // namespace

void PlayerHurt::Enter(Player& hero) {
    if (hero.roleInfo->isTrans)
        hero.PlayAnimation("TransNormalHurt");
    else if (!hero.animaInfo.IsName("NormalHurt"))
        hero.PlayAnimation("NormalHurt");
    Interrupt(hero, PlayerStateType::Hurt);
}

void PlayerHurt::Execute(Player& hero) {
    hero.DoForceMove(false);
    const AnimaInfo& clip = hero.animaInfo;
    if (clip.normalizedTime <= 1) return;
    // If another clip has taken over, the hero just stands by. Otherwise the strongest hold wins:
    // ice before stun, stun before fear, and only a hero free of all three may escape or stand up.
    if (!clip.IsName("NormalHurt") && !clip.IsName("TransNormalHurt"))
        hero.StandBy();
    else if (hero.IsFrozen())
        hero.Enter<PlayerFrozen>();
    else if (hero.IsStunned())
        hero.Enter<PlayerDizzy>();
    else if (hero.fearstime)
        hero.Enter<PlayerRun>();
    else if (StartEscape(hero))
        hero.StartNavigation();
    else
        StandUp(hero);
}

void PlayerDizzy::Enter(Player& hero) {
    hero.PlayAnimation("Dizzy");
    Interrupt(hero, PlayerStateType::Dizzy);
}

void PlayerDizzy::Execute(Player& hero) {
    if (!hero.IsStunned()) StandUp(hero);
}

void PlayerFrozen::Enter(Player& hero) {
    hero.animator->SetSpeed(0);
    if (hero.timeStop)
        hero.timestopMaterial();
    else
        hero.iceMaterial();
    Interrupt(hero, PlayerStateType::Frozen);
}

void PlayerFrozen::Execute(Player& hero) {
    if (hero.IsFrozen()) return;
    // A stun may outlast the ice; the hero then goes on to dizzy and does not stand up.
    if (hero.IsStunned()) return hero.StayInIce([&] { hero.Enter<PlayerDizzy>(); });
    StandUp(hero);
}

void PlayerDead::Enter(Player& hero) {
    Timeline::ResetCamera();
    hero.PlayAnimation(ConstData::PlayerDeadAnima);
    hero.stateType = PlayerStateType::Dead;
    hero.isDead = true;
    hero.autoAgent->SetEnabled(false);
    hero.effectClear();
    if (hero.roleInfo->isTrans) {
        hero.transtimeRest();
        hero.EndTransformation();
    }
    // Cleared before UseRevivePassive, which alone may set it again for this death.
    hero.relive = false;
    for (const Shared<Skill>& skill : hero.roleInfo->skills) skill->curCDtime = 0;
    UseRevivePassive(hero);
    hero.BuffClear();
    hero.Restmaterial();
    if (hero.FeedsHud()) Hud().ClearBuff();
    // Slow motion and red edges are kept for the fall that decides the battle, so this comes after
    // the revive has been settled.
    if (!IsLastToFall(hero)) return;
    Hud().OpenTransModelEffect(kRedEdges);
    PlayerManager::Instance->StartRoutine(FeelTheFall());
}

void PlayerDead::Execute(Player& hero) {
    if (!hero.animaInfo.HasPlayed(ConstData::PlayerDeadAnima)) return;
    // Its end must neither take back a result nor cut a pause short.
    if (!Battle::IsRunning()) return;
    // Comes before control is passed on, so a hero about to revive keeps it.
    if (hero.relive) return Revive(hero);
    if (hero.IsControlled()) {
        ShowDeadOnHud(hero);
        return PassControl(hero);
    }
    if (Battle::Is(LevelType::MultiPvP)) {
        Log::Info(std::to_string(hero.MutilPVPid) + ":" + hero.Owner().Name());
        ShowDeadOnHud(hero);
    }
    LeaveField(hero);
}
