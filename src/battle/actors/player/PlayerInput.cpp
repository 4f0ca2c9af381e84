// What the stick, the buttons and the keys ask of a hero, its choice of a target, and its ways to move.
#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/Box.h"
#include "battle/actors/Nonliving.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/GuideManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "engine/platform/Input.h"

namespace {

constexpr float kAttackLockout = 0.5f;  ///< seconds after a step of the combo in which the button is deaf
constexpr float kBoxReach = 20, kNonlivingReach = 1000;

/// In the tutorial the buttons work while the guide holds the battle.
bool TakesButtons() { return Battle::IsRunning() || Battle::Is(LevelType::Guide); }

bool GuideWaitsFor(GuideType step) {
    return Battle::Is(LevelType::Guide) && GuideManager::Instance &&
           GuideManager::Instance->guideType == step;
}

void ResumeGuide(int highlight) {
    // A press after the last enemy fell must not take the win back.
    if (Battle::State() == GameState::Win || Battle::State() == GameState::Fail) return;
    Battle::SetState(GameState::GameRun);
    // One who steers strikes only what is in reach: the press that was asked for would come to nothing.
    if (Hud().IsDialogueOpen()) Hud().ReleaseStick();
    Hud().OpenDialogue(false);
    Hud().OpenEffect(false, highlight);
}

void ResumeGuideBySkill() {
    // Read before ResumeGuide, so that the choice below does not depend on what resuming does to
    // the guide's step.
    const bool lastSkill = GuideWaitsFor(GuideType::Skill4);
    if (!lastSkill && !GuideWaitsFor(GuideType::Skill0)) return;
    ResumeGuide(BattleHud::kSkill1Highlight);
    Hud().ShowAttackButton(true);
    if (!lastSkill) return;
    Hud().OpenEffect(false, BattleHud::kSkill5Highlight);
    Hud().ResetSkillUI();
}

bool IsThing(const RoleBase& target) { return target.Owner().Get<Box>() || target.Owner().Get<Nonliving>(); }

void CastNow(Player& hero, int slot) {
    // The slot is set before the state is entered, because CurrentSkill goes by it.
    hero.CurSkill = slot;
    hero.willDoSkill = false;
    hero.Enter<PlayerSkill>();
    hero.StopNavigation();
}

// Only notes the wish and lets the attack play on. A lifeless target is no reason to stop looking,
// so the search runs again. If there is still no target, the press is lost.
void CastAfterAttack(Player& hero, int slot) {
    if (!hero.Target || IsThing(*hero.Target)) hero.FindNearstEnemy(true);
    if (!hero.Target) return;
    hero.willDoSkill = true;
    hero.CurSkill = slot;
    hero.skillRadius = static_cast<float>(hero.CurrentSkill().skillRadius);
}

// A skill that needs no target is cast at once. Otherwise the stick decides: with a radius of 5
// and a target 8 away, a hero whose stick is free runs up to it with the skill pending, while one
// who is being steered does nothing.
void CastFromRest(Player& hero, int slot) {
    const Skill& skill = *hero.roleInfo->skills[slot];
    hero.skillRadius = static_cast<float>(skill.skillRadius);
    if (!skill.NeedTarget) return CastNow(hero, slot);
    hero.FindNearstEnemy(true);
    if (hero.Target && hero.Target->Owner().Get<Box>()) {  // it is never aimed at, but doesn't cover a foe
        // FindNearstEnemy leaves Target alone when it finds nobody, so without this the box would
        // remain the target.
        hero.Target = nullptr;
        hero.FindNearstEnemy(false);
    }
    if (!hero.Target) return;
    if (!Hud().IsStickTouched()) {
        hero.willDoSkill = true;
        hero.CurSkill = slot;
        hero.StartNavigation();
    } else if (hero.DistanceTo(*hero.Target) < hero.skillRadius) {
        CastNow(hero, slot);
    }
}

void WalkToArea(Player& hero) {
    hero.FindNearsArea();
    if (hero.moveToarea) {
        // The walker is switched on before it is asked for a path, and StopNavigation switches it
        // off again if there is none.
        hero.autoAgent->SetEnabled(true);
        if (hero.autoAgent->FindPath(hero.areaTarget).result != PathResult::None)
            hero.StartNavigation();
        else
            hero.StopNavigation();
    }
    MDebug::Log("2");
}

/// The first enemy, or a nearer one that `counts`.
template <class Counts>
Ref<Enemy> NearestEnemy(Player& hero, Counts counts) {
    Ref<Enemy> nearest;
    float least = 0;
    for (const Ref<Enemy>& enemy : Battle::Level().LevelEnemys) {
        if (!enemy) continue;
        const float distance = enemy->DistanceTo(&hero);
        // The first enemy is taken without the test, so the result may fail it. If the first
        // stands 5 away and does not count, a second that counts at 8 does not replace it.
        // GoToEnemyBeside therefore checks its enemy again.
        if (nearest && (distance >= least || !counts(*enemy))) continue;
        nearest = enemy;
        least = distance;
    }
    return nearest;
}

// A clone takes any enemy at random. Another random hero takes the one nearest to itself, but only
// if it is also near the controlled hero, and otherwise drops its target. Without enemies the old
// target stays.
void ChooseAsRandomHero(Player& hero) {
    const List<Ref<Enemy>>& enemies = Battle::Level().LevelEnemys;
    if (enemies.empty()) return;
    if (hero.roleInfo->isClone) {
        hero.Target = enemies[Random::Range(0, enemies.Count())];
        return;
    }
    Ref<Enemy> nearest = NearestEnemy(hero, [](const Enemy&) { return true; });
    const bool nearPlayer =
        nearest && nearest->DistanceTo(PlayerManager::curPlayer) <= ConstData::RandomRoleFindRadius;
    hero.Target = nearPlayer ? nearest : nullptr;
}

bool IsNearerThanTarget(const Player& hero, const RoleBase& thing) {
    return !hero.Target || hero.DistanceTo(thing) < hero.DistanceTo(*hero.Target);
}

void RunByKeys(Player& hero) {
    constexpr float kTurnRate = 10;
    constexpr std::pair<const char*, Vec3> kKeys[] = {
        {"W", {0, 0, 1}}, {"S", {0, 0, -1}}, {"A", {-1, 0, 0}}, {"D", {1, 0, 0}}};
    const bool running = hero.stateType == PlayerStateType::Run;
    for (auto [key, direction] : kKeys) {
        // The first held key in the table wins, so W and D together run straight ahead and not at
        // an angle.
        if (!Input::KeyHeld(key)) continue;
        hero.Target = nullptr;
        // Turns by a share of the remaining angle: in a frame of 0.02 seconds that is 10 * 0.02 =
        // 0.2 of it.
        hero.Owner().SetRotation(
            Slerp(hero.Owner().Rotation(), Quat::Look(direction), kTurnRate * Time::Delta()));
        MDebug::Log("run");
        if (!running)
            hero.Enter<PlayerRun>();
        else if (hero.animaInfo.IsName("Rush"))
            hero.PlayAnimation("Run");
        return;
    }
    if (running) hero.Enter<PlayerIdle>();
}

}  // namespace

// ---- input

void Player::SetMove(Vec2 dir) {
    constexpr float kLeastTurn = 2;  // degrees, during a skill
    if (!IsSetUp() || !CanAct() || stateType == PlayerStateType::Hurt || !Battle::IsRunning() || automatic)
        return;
    _dir = dir;
    const Vec3 way{dir.x, 0, dir.y};
    // A walk to a tapped point runs without the walker.
    StopNavigation();
    // The stick overrules every earlier order: the walk, the tapped point and, below, the queued
    // skill. StopNavigation leaves these flags alone, so they are cleared here.
    moveToarea = followsTap = false;
    skillList.clear();

    switch (stateType) {
        case PlayerStateType::Show:
            break;
        case PlayerStateType::Run:
            willDoSkill = false;
            Target = nullptr;
            FaceAlong(way);
            break;
        case PlayerStateType::Skill:
            // Outside the window the wish to move is only noted. Inside it the hero turns during
            // the skill, but not for tiny changes of direction.
            if (!IsInMoveWindow())
                willmove = true;
            else if (Angle(Forward(), way) > kLeastTurn)
                FaceAlong(way);
            break;
        case PlayerStateType::Attack:
            // The attack is not broken off. The move is noted for later, and a pending skill is
            // given up for it.
            isRun = willmove = true;
            willDoSkill = false;
            break;
        default:
            isRun = true;
            Target = nullptr;
            Enter<PlayerRun>();
    }
}

// Both ends are excluded: with a window from 0.3 to 0.6, a time of 0.45 is inside and 0.3 itself
// is not.
bool Player::IsInMoveWindow() const {
    const Skill& skill = CurrentSkill();
    const float t = animaInfo.normalizedTime;
    return skill.canMove && t > skill.moveStartAnimapoint && t < skill.moveEndAnimapoint;
}

void Player::SetAttack() {
    if (!IsSetUp() || !CanAct() || Time::Now() - AtackEndTm < kAttackLockout || !TakesButtons()) return;
    if (GuideWaitsFor(GuideType::Attack)) ResumeGuide(BattleHud::kAttackHighlight);
    skillList.clear();
    // In the lesson a press during Hurt is not lost: autoNav keeps it until ResumeOrder takes it
    // up.
    if (stateType == PlayerStateType::Hurt && Battle::Is(LevelType::Guide)) {
        if (!HasLivingTarget()) FindNearstEnemy(true);
        willDoSkill = false;
        autoNav = true;
        return;
    }
    // While the walker leads the run, a further press changes nothing.
    if (stateType != PlayerStateType::Idle && (stateType != PlayerStateType::Run || autoAgent->IsEnabled()))
        return;
    willDoSkill = false;

    if (!HasLivingTarget() || !Target->IsActive()) {
        Target = nullptr;
        FindNearstEnemy(true);
        if (!Target) return WalkToArea(*this);
        // One who steers is not made to run: he strikes from where he stands if the target is
        // within reach of the first attack, and otherwise the press does nothing.
        if (Hud().IsStickTouched()) {
            if (DistanceTo(*Target) >= static_cast<float>(roleInfo->attacks[0]->attackRadius)) return;
            CurAttack = 0;
            Enter<PlayerNormalAttack>();
            return StopNavigation();
        }
    }
    StartNavigation();
    UseReachOf(0);
}

void Player::SetSkill(int m, bool isTest) {
    if (!IsSetUp() || !CanAct() || silenttime || !TakesButtons()) return;
    // A test call names the slot itself, as the number keys do, while other callers give a number
    // that getSkillIndex translates. The check below turns away whatever has no slot.
    const int slot = isTest ? m : getSkillIndex(m);
    if (!roleInfo->skills.HasIndex(slot)) return;
    const Skill& skill = *roleInfo->skills[slot];
    // A skill of several steps passes even on cooldown, because its next step may be open.
    if (skill.curCDtime > 0 && !skill.isSeveralID) return;
    ResumeGuideBySkill();

    if (stateType == PlayerStateType::Skill) {
        // The queue holds one skill at most and the latest press wins. A press on a skill that is
        // still cooling down empties it as well.
        skillList.clear();
        if (skill.curCDtime <= 0 && !automatic) skillList.push_back(slot);
    } else if (stateType == PlayerStateType::Attack) {
        CastAfterAttack(*this, slot);
    } else if (stateType == PlayerStateType::Idle || stateType == PlayerStateType::Run) {
        CastFromRest(*this, slot);
    } else if (stateType == PlayerStateType::Hurt && Battle::Is(LevelType::Guide)) {
        // Kept for ResumeOrder, which casts it from rest in the lesson.
        willDoSkill = true;
        CurSkill = slot;
        skillRadius = static_cast<float>(skill.skillRadius);
    }
}

void Player::StandBy() {
    // Saved across the change of state, so that entering Idle cannot lose a tapped point. An
    // automatic hero lets go of it.
    const bool followed = followsTap && !automatic;
    Enter<PlayerIdle>();
    followsTap = followed;
}

// Takes up an order that was interrupted. The flags are taken out with exchange, so an order is
// served once. In the lesson a pending skill goes before a walk.
void Player::ResumeOrder() {
    const bool guided = Battle::Is(LevelType::Guide);
    if (!Battle::IsRunning() || !isGround || (guided && !CanAct())) return;
    const bool tapped = std::exchange(followsTap, false);
    const bool walked = std::exchange(autoNav, false);
    if (guided && std::exchange(willDoSkill, false)) return CastFromRest(*this, CurSkill);
    // Outside the lesson only a tapped order is resumed, and any other walk ends with its flag
    // cleared above.
    if (!tapped && !(guided && walked)) return;
    followsTap = tapped;
    if (HasLivingTarget()) {
        StartNavigation();
    } else if (tapped && moveToarea) {
        if (clickShow) clickShow->SetOn(true);
        Enter<PlayerRun>();
    }
}

void Player::getKey() {
    if (Input::KeyPressed("J")) {
        if (PlayerManager::curPlayer->stateType == PlayerStateType::Run) Hud().NoteAttack();
        SetAttack();
    }
    for (int slot = 0; slot < kSkillSlots; slot++)
        if (Input::KeyPressed(std::to_string(slot))) SetSkill(slot, true);
    if (!automatic && IsControlled() && !isRun && !autoNav && CanAct()) RunByKeys(*this);
}

// ---- targets

void Player::FindNearstEnemy(bool addbox) {
    if (isRandomRole) return ChooseAsRandomHero(*this);
    Ref<Enemy> nearest = NearestEnemy(*this, [](const Enemy& enemy) {
        return !enemy.nochangeState && enemy.state != EnemyStateType::Show &&
               enemy.state != EnemyStateType::Patrol;
    });
    // If no enemy is found, the old target stays, so callers who want a fresh answer have to clear
    // it first.
    if (nearest) Target = nearest;
    if (!addbox) return;
    for (const Ref<Box>& box : Battle::Level().boxs)
        if (box && DistanceTo(*box) < kBoxReach && IsNearerThanTarget(*this, *box)) Target = box;
    for (const Ref<Nonliving>& thing : Battle::Level().Nonlivings)
        if (thing && DistanceTo(*thing) < kNonlivingReach &&
            (IsNearerThanTarget(*this, *thing) || Target->nochangeState))
            Target = thing;
}

bool Player::GoToEnemyBeside() {
    constexpr float kBeside = 16;
    const Ref<RoleBase> before = Target;
    FindNearstEnemy(false);
    const Ref<Enemy> enemy = HasLivingTarget() ? Target->Owner().Get<Enemy>() : nullptr;
    if (!enemy || !enemy->IsActive() || enemy->nochangeState || enemy->state == EnemyStateType::Show ||
        enemy->DistanceTo(this) >= kBeside) {
        // The search may already have changed the target, so a refusal puts the old one back and
        // leaves no trace.
        Target = before;
        return false;
    }
    UseReachOf(0);
    StartNavigation();
    return true;
}

// Sets moveToarea and areaTarget for a walk without a foe. A random hero goes after the controlled
// one, others to the door once CtEnd is set, and before that to the area's trgBox. The early
// returns leave both fields as they were.
void Player::FindNearsArea() {
    const LevelManger& level = Battle::Level();
    if (level.IsPvp()) return;
    Ref<Object> goal;
    if (isRandomRole) {
        if (DistanceTo(*PlayerManager::curPlayer) <= ConstData::RandomRoleToPlayer) return;
        goal = &PlayerManager::curPlayer->Owner();
    } else if (level.curArea) {
        goal = level.curArea->TransDoor && level.CtEnd ? level.curArea->TransDoor : level.curArea->trgBox;
    }
    moveToarea = static_cast<bool>(goal);
    // The goal's own height is replaced by the ground height from the first frame.
    if (goal) areaTarget = {goal->Position().x, navY, goal->Position().z};
}

void Player::FaceTarget() {
    if (Target) Face(Target->Position());
}

// ---- motion

void Player::Move() {
    if (!isGround) Fall(isGravity);
}

void Player::RunMove() { moveControl->Move(Forward() * (roleInfo->mvoeSpeed * Pace() * Time::Delta())); }

void Player::ConstSpeedMove() {
    // The speeds are in the hero's own frame, so curForceZ drives it along its facing, whichever
    // way it looks.
    moveControl->Move(Owner().Rotation() * Vec3{0, curSpeedY, curForceZ} * Time::Delta());
}

void Player::StartNavigation() {
    autoNav = true;
    // A living target goes before an area, so the two goals never compete.
    if (HasLivingTarget()) moveToarea = false;
    Enter<PlayerRun>();
}

// Ends the walk only. Target, moveToarea and followsTap stay as they are.
void Player::StopNavigation() {
    autoNav = false;
    autoAgent->SetEnabled(false);
}

// The step must exist. Step 0 does for every hero who got past the checks in OnFirstFrame.
void Player::UseReachOf(int step) {
    attackRadius = static_cast<float>(roleInfo->attacks[step]->attackRadius);
}
