// The entrance, standing, running and the win.
#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/Timeline.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/ResourcePool.h"
#include "engine/anim/Animator.h"
#include "engine/core/Ceremony.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "engine/render/Camera.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"

namespace {

// Moves a hero through its entrance, standing, running and the win. After the entrance the
// controlled hero goes to idle, and outside PvP the others are benched. Idle looks for a target or
// an area point and starts navigation; run steers there and enters a skill or an attack once in
// reach, or falls back to idle when there is nowhere to go. When the battle is won, idle stages
// the scene and sends the controlled hero to the win state, which opens the result panel. Idle
// switches the walker off, so running has to switch it on again.
constexpr float kArrived = 2;      ///< this near to its area point a hero stops
constexpr float kComboGap = 0.5f;  ///< seconds after which the combo starts over
constexpr float kEscaped = 10;     ///< this near to its escape point a flight ends
constexpr float kFearSpeed = 30;
constexpr int kFearReach = 8;
constexpr int kWinLayers = LayerBit(0) | LayerBit(BattleLayer::Heroes) | LayerBit(BattleLayer::Obstacles) |
                           LayerBit(BattleLayer::Ground);

/// Those of the team who were set up.
List<Ref<Player>> Team() {
    // Works on a copy, so dropping empty places and heroes not set up leaves the manager's list
    // whole.
    List<Ref<Player>> team = PlayerManager::Instance->roleList;
    std::erase_if(team, [](const Ref<Player>& hero) { return !hero || !hero->IsSetUp(); });
    return team;
}

void Bench(Player& hero) {
    hero.automatic = true;
    hero.Owner().SetOn(false);
}

void FireShowPoint(Player& hero, const EffectPoint& point) {
    // Low quality saves the spawned effects, but the objects shown through the timeline still
    // appear.
    if (GameManager::Instance->Quilty != GameQuilty::Low)
        for (const Effect& effect : point.effectIns)
            if (effect.effect && effect.pos)
                ResourcePool::Instance()->Spawn(effect.effect.Get(), effect.pos->Position(),
                                                effect.pos->Rotation());
    Timeline::Show(hero, point.effectShow);
}

// Ends the entrance for the controlled hero. Outside PvP it also sets the battle running, brings
// in the random hero and takes the rest of the team off the field; in PvP they all stay.
void HandOverToPlayer(Player& hero) {
    const bool pvp = Battle::Level().IsPvp();
    Ceremony::End(Battle::Level().Owner());
    hero.Enter<PlayerIdle>();
    if (!pvp) {
        Battle::SetState(GameState::GameRun);
        PlayerManager::Instance->RandomRoleEnter(true);
    }
    if (!Battle::Is(LevelType::TestMod)) Open(PanelName::FightPanel);
    // In three against three all have rings of another kind.
    if (Battle::Is(LevelType::PVP) && hero.IsControlled()) hero.showDir->SetOn(true);
    if (pvp) return;
    for (const Ref<Player>& other : Team())
        if (other != &hero) Bench(*other);
}

// A level without a marker for this place leaves the object where it stands.
void PutAt(Object& object, Ref<Object> place) {
    if (!place) return;
    object.SetPosition(place->Position());
    object.SetRotation(place->Rotation());
}

void StageWin() {
    LevelManger& level = Battle::Level();
    Player& winner = *PlayerManager::curPlayer;
    bool leftTaken = false;
    for (const Ref<Player>& hero : Team()) {
        if (hero->MultiPvpTag) hero->MultiPvpTag->SetOn(false);
        // Switches on again those who were benched, since the whole team appears in the scene.
        hero->Owner().SetOn(true);
        hero->StopNavigation();
        hero->effectClear();
        hero->BuffClear();
        // The winner gets its clip in PlayerWin::Enter and its place after the loop.
        if (hero == &winner) continue;
        // They take no more frames, so they would stay in the middle of their last move.
        hero->animator->SetSpeed(1);
        hero->animator->Play("Win", leftTaken ? 0.7f : 0.35f);  // not in step with each other
        // The exchange gives back the old value: the first hero goes left and sets the flag, and
        // the next goes right. The clip above has read the flag before that, so the first starts
        // at 0.35 and the next at 0.7.
        PutAt(hero->Owner(), std::exchange(leftTaken, true) ? level.RoleRight : level.RoleLeft);
    }
    PutAt(winner.Owner(), level.RoleFront);
    Close(PanelName::FightPanel);
    if (!level.winCamera) return;
    // Follows the placing of the winner, because the camera takes its position and turn from
    // there.
    PutAt(*level.winCamera, &winner.Owner());
    level.winCamera->SetOn(true);
    if (Ref<Camera> camera = level.winCamera->GetBelow<Camera>()) camera->layers = kWinLayers;
    // PlayerWin::Execute waits for this animator before it opens the panel.
    level.cameraAnima = level.winCamera->GetBelow<Animator>();
}

/// The camera steps back until the head of one who is tall, or flies for joy, is below the heading.
void KeepWinnerInView(const Player& hero) {
    constexpr float kFits = 7, kRate = 5;
    const Ref<Object> camera = Battle::Level().winCamera;
    if (!camera || !hero.IsControlled()) return;
    const float scale = camera->LocalScale().x;
    // A head 14 above the hero's position asks for a scale of 2. The scale can grow but does not
    // shrink, so the view does not bob when the hero comes down. With a frame of 0.02 seconds it
    // covers a tenth of what is missing.
    const float wanted = (hero.head->Position().y - hero.Position().y) / kFits;
    if (wanted > scale) camera->SetLocalScale(Vec3{1, 1, 1} * Lerp(scale, wanted, kRate * Time::Delta()));
}

void ChooseWhereToGo(Player& hero) {
    hero.FindNearstEnemy(false);
    if (hero.HasLivingTarget()) {
        Ref<Enemy> enemy = hero.Target->Owner().Get<Enemy>();
        // An enemy still making its entrance is waited for. A target that is no Enemy, such as
        // another hero, is gone after at once.
        if (!enemy || enemy->state != EnemyStateType::Show) hero.StartNavigation();
        return;
    }
    hero.FindNearsArea();
    if (hero.moveToarea && Distance(hero.Position(), hero.areaTarget) < kArrived) hero.moveToarea = false;
    if (!hero.moveToarea) return;
    // Idle has switched the walker off on entry, so it is needed here before navigation starts.
    hero.autoAgent->SetEnabled(true);
    hero.StartNavigation();
}

// Picks a point up to 8 away on each axis, at the hero's own height, and allows one second until
// the next turn.
void PickFearPoint(Player& hero) {
    const float x = static_cast<float>(Random::Range(-kFearReach, kFearReach));
    const float z = static_cast<float>(Random::Range(-kFearReach, kFearReach));
    hero.fearPoint = hero.Position() + Vec3{x, 0, z};
    hero.fearChangeTime = 1;
}

void RunInFear(Player& hero) {
    hero.fearChangeTime -= Time::Delta();
    if (hero.fearChangeTime <= 0) {
        // The hero turns to the point picked a second ago, and the new one waits for the turn
        // after. At a speed of 30 it has usually run past the old point by then, so it swings
        // about.
        hero.Face(hero.fearPoint);
        PickFearPoint(hero);
    }
    hero.moveControl->Move(hero.Forward() * (kFearSpeed * Time::Delta()));
}

// The height is replaced by navY, so that a target in the air or on a step does not lift the
// destination off the hero's walking level.
void SteerTo(Player& hero, Vec3 point) { hero.autoAgent->SetDestination({point.x, hero.navY, point.z}); }

// The time set by StartEscape runs down while the hero is on its way. Arriving within 10 of the
// point, or losing the walker, sets it to -1, and PlayerRun::Execute then goes back to ordinary
// navigation.
void Escape(Player& hero) {
    if (hero.autoAgent->IsEnabled() && Distance(hero.Position(), hero.orignPt) > kEscaped) {
        SteerTo(hero, hero.orignPt);
        hero.escaptime -= Time::Delta();
    } else {
        hero.escaptime = -1;
    }
}

/// False when there is nowhere left to go.
bool WalkToAreaPoint(Player& hero) {
    if (hero.moveToarea && Distance(hero.Position(), hero.areaTarget) < kArrived) hero.moveToarea = false;
    if (!hero.moveToarea) return false;
    Walker& walker = *hero.autoAgent;
    if (walker.IsEnabled()) {
        SteerTo(hero, hero.areaTarget);
        // A partial path ends short of the point. The walker is then switched off and the hero
        // goes straight at the point, still in this frame.
        if (walker.Result() != PathResult::Partial) return true;
        walker.SetEnabled(false);
    }
    // Anew each frame: one that is shoved aside would miss the point and run on for ever.
    hero.Face(hero.areaTarget);
    hero.moveControl->Move(hero.Forward() * (hero.roleInfo->angentSpeed * Time::Delta()));
    return true;
}

void ActOnArrival(Player& hero) {
    // A skill that is due comes first: out of its range the hero keeps running and makes no normal
    // attack on the way.
    if (hero.willDoSkill && hero.Target) {
        if (hero.DistanceTo(*hero.Target) >= hero.skillRadius) return;
        hero.StopNavigation();
        return hero.Enter<PlayerSkill>();
    }
    // After more than half a second without an attack the combo is back at its first step. The
    // reach changes with it, before attackRadius is tested below.
    if (Time::Now() - hero.curattackTime > kComboGap) {
        hero.CurAttack = 0;
        hero.UseReachOf(0);
    }
    if (!hero.Target || hero.DistanceTo(*hero.Target) >= hero.attackRadius) return;
    hero.StopNavigation();
    hero.Enter<PlayerNormalAttack>();
}

void Navigate(Player& hero) {
    if (hero.Target && hero.autoAgent->IsEnabled()) {
        SteerTo(hero, hero.Target->Position());
    } else if (!WalkToAreaPoint(hero)) {
        // GoToEnemyBeside is asked only when there is no target and the hero navigates by itself.
        // If it finds somewhere to go, the hero stays in the run state.
        if (hero.Target || !hero.autoNav || !hero.GoToEnemyBeside()) hero.Enter<PlayerIdle>();
        return;
    }
    ActOnArrival(hero);
}

}  // namespace

void PlayerShow::Enter(Player& hero) {
    hero.stateType = PlayerStateType::Show;
    hero.effectPoints = hero.roleInfo->showEffects;
    // With the time held the entrance cannot play, so the hero stands in Idle until Execute sees
    // the time run again.
    hero.PlayAnimation(Time::Scale() > 0 ? "Show" : "Idle");
    if (!Battle::Level().IsPvp()) Ceremony::Begin(Battle::Level().Owner());
}

void PlayerShow::Execute(Player& hero) {
    if (hero.animaInfo.IsName("Idle")) {
        // A talk before the battle holds the time. The hero stands there meanwhile, so it lands no more.
        constexpr float kLanded = 0.63f;
        if (Time::Scale() <= 0) return;
        hero.PlayAnimation("Show");
        hero.animator->Play("Show", kLanded);
        // The clip starts at 0.63, so points before that would all count as due: one at 0.5 is
        // dropped and one at 0.7 still fires.
        std::erase_if(hero.effectPoints, [](const EffectPoint& point) { return point.animaPoint < kLanded; });
        return;
    }
    if (!hero.animaInfo.HasPlayed("Show")) {
        // At most one point is taken in a frame, so several that fall due together follow in
        // successive frames.
        if (auto point = Timeline::TakeDue(hero.effectPoints, hero.animaInfo.normalizedTime))
            FireShowPoint(hero, *point);
        return;
    }
    hero.KeepShownEffects();
    if (hero.IsControlled()) {
        HandOverToPlayer(hero);
    } else if (Battle::Level().IsPvp()) {
        hero.Enter<PlayerIdle>();
    } else {
        Bench(hero);
    }
}

void PlayerIdle::Enter(Player& hero) {
    hero.stateType = PlayerStateType::Idle;
    hero.followsTap = false;
    if (hero.clickShow) hero.clickShow->SetOn(false);
    hero.autoAgent->SetEnabled(false);
    // The next attack after standing begins the combo anew, so the reach is that of step 0.
    hero.UseReachOf(0);
    if (hero.roleInfo->isTrans)
        hero.PlayAnimation("TransIdle");
    else if (!hero.animaInfo.IsName("Idle"))
        hero.PlayAnimation("Idle");
}

void PlayerIdle::Execute(Player& hero) {
    // The win is looked at before everything else, so neither a held order nor automatic play can
    // start a new run.
    if (Battle::State() == GameState::Win && Battle::Level().showCamera) {
        StageWin();
        if (!hero.IsControlled()) return hero.Enter<PlayerIdle>();
        hero.Enter<PlayerWin>();
        // While this is set, ChooseForm keeps the form in info.curModel and does not look up the
        // remembered one.
        PlayerManager::willShow = true;
    } else if (!hero.automatic) {
        hero.ResumeOrder();
    } else if (Battle::IsRunning()) {
        // Asked for only while the battle runs, so an automatic hero stands still through a pause.
        ChooseWhereToGo(hero);
    }
}

void PlayerRun::Enter(Player& hero) {
    if (hero.IsControlled()) Timeline::RestTime();
    // Transformation decides first, then automatic navigation, and the plain run is what remains.
    hero.PlayAnimation(hero.roleInfo->isTrans ? "TransRun" : hero.autoNav ? "Rush" : "Run");
    hero.stateType = PlayerStateType::Run;
    if (!hero.fearstime) return;
    Timeline::ResetCamera();
    // RunInFear moves the hero directly, and the walker would pull it back to its path.
    hero.autoAgent->SetEnabled(false);
    PickFearPoint(hero);
    hero.Face(hero.fearPoint);
}

void PlayerRun::Execute(Player& hero) {
    if (hero.isDead) return;
    if (!Battle::IsRunning()) return hero.StandBy();
    if (hero.fearstime) return RunInFear(hero);

    if (hero.autoNav && hero.isGround) {
        // The hero's own obstacle goes off before the walker comes on, as it could otherwise stand
        // in the hero's own way.
        if (hero.obstacle) hero.obstacle->SetEnabled(false);
        hero.autoAgent->SetEnabled(true);
    }
    // The clip and the walker take the same pace, so the steps still fit the ground when the hero
    // is slowed or hurried.
    hero.animator->SetSpeed(hero.Pace());
    hero.autoAgent->speed = hero.Pace() * hero.roleInfo->angentSpeed;

    // Flight comes before navigation, so an escaping hero does not turn back to its target. A hero
    // that the player steers does not take this branch.
    if (hero.escaptime > 0 && hero.automatic)
        Escape(hero);
    else if (hero.autoNav || hero.moveToarea)
        Navigate(hero);
    else if (Hud().IsStickTouched() || Battle::Is(LevelType::TestMod) || PlayerManager::isClickMove)
        hero.RunMove();
    else
        hero.Enter<PlayerIdle>();
}

void PlayerWin::Enter(Player& hero) {
    Ceremony::Begin(Battle::Level().Owner());
    hero.stateType = PlayerStateType::Win;
    if (Ref<Player> guest = PlayerManager::Instance->curRadomRole) guest->Owner().SetOn(false);
    for (const Ref<Player>& clone : PlayerManager::Instance->clones)
        if (clone) clone->Owner().SetOn(false);
    hero.PlayAnimation("Win");
    // The whole team is cleared, the winner too, so that no effect, changed material or buff is
    // left in the scene.
    for (const Ref<Player>& member : Team()) {
        member->effectClear();
        member->Restmaterial();
        member->BuffClear();
    }
    hero.showDir->SetOn(false);
    // Arms the latch for this win; Execute sets it when it opens the panel.
    isoP = false;
}

void PlayerWin::Execute(Player& hero) {
    KeepWinnerInView(hero);
    Ref<Animator> camera = Battle::Level().cameraAnima;
    // Both must be through: the hero's clip and, if there is a win camera with an animator, its
    // movement. Without one the clip alone decides.
    if (!hero.animaInfo.HasPlayed("Win") || (camera && camera->NormalizedTime() <= 1)) return;
    Ceremony::End(Battle::Level().Owner());
    if (Battle::Is(LevelType::Guide)) return Hud().SkipTutorial();
    // Execute goes on running after the panel is open, and without the latch it would open another
    // every frame.
    if (std::exchange(isoP, true)) return;
    if (Battle::Is(LevelType::LimitTime))
        UIGameManager::OpenFailPanel(GameType::Guard);
    else
        UIGameManager::OpenSuccessPanel(GameType::Normal);
}
