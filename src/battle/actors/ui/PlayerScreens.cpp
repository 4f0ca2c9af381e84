// Where actors meet the screen: what floats over them, and taps on the arena.
#include "battle/actors/Battle.h"
#include "battle/actors/Box.h"
#include "battle/actors/OverHead.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/GuideManager.h"
#include "battle/stage/ResourcePool.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "shell/UIGameManager.h"

// Undoes the canvas's scale and shift to turn a camera pixel into a place on the canvas. With a
// shift of 460 and a scale of 2, pixel 960 lands at 250. Depth is flattened to 0, and without a
// main camera the result is the origin.
Vec3 OverHead::ScreenPlace(Vec3 world) {
    Ref<Camera> camera = Camera::Main();
    if (!camera) return {};
    const Vec3 pixel = camera->WorldToScreen(world);
    // Screens are only scaled and shifted.
    const Mat4 toPixels = Canvas::WorldToPixels();
    return {(pixel.x - toPixels.m[12]) / toPixels.m[0], (pixel.y - toPixels.m[13]) / toPixels.m[5], 0};
}

void OverHead::Attach(Object& object, Vec3 world) {
    Ref<Object> screen = UIGameManager::Instance()->UICamera;
    if (object.Parent() != screen) object.SetParent(screen.Get(), false);
    object.SetLocalScale({1, 1, 1});
    object.SetLocalRotation({});
    object.SetPosition(ScreenPlace(world));
}

void Player::showBlood(bool isshow) {
    if (!isshow) {
        // The member is emptied as the bar goes off, so the next show spawns another instead of
        // using this one.
        if (bloodUI) std::exchange(bloodUI, nullptr)->SetOn(false);
        return;
    }
    // A bar already shown is kept; repeated calls just move it to the head and refresh its value.
    if (!bloodUI) bloodUI = ResourcePool::Instance()->Spawn(roleInfo->bloodPrefab, head->Position(), Quat{});
    if (!bloodUI) return;
    OverHead::Attach(*bloodUI, head->Position());
    if (Ref<Slider> bar = bloodUI->GetBelow<Slider>()) bar->SetValue(roleInfo->HealthFraction());
}

// Only the sign of t matters: above 0 the prompt is placed at the body's centre, otherwise it is
// closed.
void Player::showQte(float t) {
    if (t > 0)
        FightingPanelManager::Instance()->SetQTEPosition(
            OverHead::ScreenPlace(roleInfo->bodyCenter->Position()));
    else
        FightingPanelManager::Instance()->CloseQTE();
}

namespace {

constexpr float kEnemyTapReach = 10, kBoxTapReach = 20;

/// The last press that met an enemy. While it is held, and for a double click, it stays with that enemy: the
/// picture moves on under the pointer.
struct {
    Vec2 at;
    double lastHeld = -1;  ///< real time
} blow;

bool StaysWithEnemy(const Player& hero) {
    constexpr double kDoubleClickSeconds = 0.4;
    constexpr float kSamePlace = 24;
    const Vec2 way = Input::Pointer() - blow.at;
    if (!hero.autoNav || !hero.Target || Time::RealNow() - blow.lastHeld > kDoubleClickSeconds ||
        std::hypot(way.x, way.y) > kSamePlace)
        return false;
    // Each success renews the time but not the place. A press held for seconds therefore stays
    // valid while it is checked at least every 0.4 seconds, and the pointer must remain within 24
    // of where the chase began.
    blow.lastHeld = Time::RealNow();
    return true;
}

/// A press that began while the battle stood still, and may have ended a boss's entrance, sends nobody off.
bool IsPressForBattle() {
    static bool ran = false, held = false, counts = false;
    // Judged once, when the press begins, by whether the battle ran at the previous call. A finger
    // already down when the battle starts does not count until it is lifted and pressed again.
    if (!std::exchange(held, Input::PointerHeld())) counts = ran;
    ran = Battle::IsRunning();
    return held && counts && ran;
}

template <class Actor>
Ref<Actor> FirstNear(const List<Ref<Actor>>& actors, Vec3 point, float reach) {
    // Takes the first match in list order, not the nearest, and a distance equal to the reach is
    // too far.
    for (const Ref<Actor>& actor : actors)
        if (actor && Distance(actor->Position(), point) < reach) return actor;
    return nullptr;
}

void Mark(Player& hero, Vec3 point) {
    constexpr Vec3 kLift{0, 0.5f, 0};
    hero.clickShow->SetPosition(point + kLift);
    hero.clickShow->SetOn(true);
}

void Run(Player& hero) {
    // A hero already running only gets new goals; entering again would start the state over.
    if (hero.stateType != PlayerStateType::Run) hero.Enter<PlayerRun>();
}

void Chase(Player& hero, Ref<RoleBase> target) {
    hero.autoNav = true;
    hero.moveToarea = false;
    hero.Target = target;
    if (target->Owner().Get<Box>()) hero.willDoSkill = false;  // what still waits was meant for an enemy
    Run(hero);
    hero.UseReachOf(0);
    // Starts the time and place that StaysWithEnemy compares later presses with.
    blow = {Input::Pointer(), Time::RealNow()};
}

/// Where he comes to a stop on the way there: behind the arena's wall there is ground, too.
Vec3 ReachablePoint(const Player& hero, Vec3 point) {
    const Path way = hero.autoAgent->FindPath(point);
    // Only a partial path gives its last point. A full path, or none at all, leaves the tapped
    // point as it is.
    return way.result == PathResult::Partial && !way.points.empty() ? way.points.back() : point;
}

// Tries the goals in order: the enemy under the pointer, an enemy within 10 of the tapped point, a
// box within 20, and at last the ground itself.
void GoToTap(Player& hero, const RayHit& hit) {
    hero.followsTap = true;
    const LevelManger& level = Battle::Level();
    if (hit.object->Tag() == BattleTag::Enemy) return Chase(hero, hit.object->Get<RoleBase>());
    if (Ref<Enemy> enemy = FirstNear(level.LevelEnemys, hit.point, kEnemyTapReach)) {
        Chase(hero, enemy);
        return Mark(hero, enemy->Position());
    }
    if (Ref<Box> box = FirstNear(level.boxs, hit.point, kBoxTapReach)) {
        // Weighs the box's distance from the tap against the hero's distance from his present
        // target. A box 6 from the tap wins over a target 9 away, but loses to one 4 away.
        const bool nearer =
            !hero.Target || Distance(box->Position(), hit.point) < hero.DistanceTo(*hero.Target);
        Chase(hero, nearer ? Ref<RoleBase>(box) : hero.Target);
        return Mark(hero, hero.Target->Position());
    }
    hero.Target = nullptr;
    hero.willDoSkill = false;
    hero.moveToarea = true;
    hero.areaTarget = ReachablePoint(hero, hit.point);
    Mark(hero, hero.areaTarget);
    hero.Face(hero.areaTarget);
    Run(hero);
}

}  // namespace

void Player::ClickMove() {
    const Ref<GuideManager> guide = GuideManager::Instance;
    const bool isFirstBlow = Battle::Is(LevelType::Guide) && guide && guide->guideType == GuideType::Attack &&
                             !Battle::IsRunning();
    // IsPressForBattle follows presses through its static flags, so it stands before CanAct and
    // automatic; behind them it would miss presses and releases while the hero cannot act. The
    // first blow reads the pointer directly, because its battle is not running yet.
    if (!(isFirstBlow ? Input::PointerHeld() : IsPressForBattle()) || !CanAct() || automatic) return;
    if (stateType == PlayerStateType::Attack || stateType == PlayerStateType::Skill) return;
    Ref<Camera> camera = Camera::Main();
    // StaysWithEnemy is asked last, since a yes also renews its time.
    if (!camera || IsPointerOverScreen() || StaysWithEnemy(*this)) return;
    Vec3 origin, direction;
    camera->ScreenRay(Input::Pointer(), origin, direction);
    RayHit hit;
    // The ray meets only enemies and ground. GoToTap therefore finds boxes by their distance from
    // the point hit.
    if (CastRay(origin, direction, INFINITY, LayerBit(BattleLayer::Enemies) | LayerBit(BattleLayer::Ground),
                &hit)) {
        // The guide holds the battle until then.
        if (isFirstBlow && (hit.object->Tag() == BattleTag::Enemy ||
                            FirstNear(Battle::Level().LevelEnemys, hit.point, kEnemyTapReach)))
            SetAttack();
        else if (!isFirstBlow)
            GoToTap(*this, hit);
    }
}
