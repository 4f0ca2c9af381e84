/*
 * Each late frame moves the camera rig after the hero, glides the lens inside the rig from anchor
 * to anchor, tilts it for bosses and lets enemies who hide the hero be seen through. The lens's
 * local position is shared by Follow and the shakes, which both change it from where it stands,
 * while its rotation belongs to ShowBossesHeads alone. OnFirstFrame has to find the anchors and
 * the resting pitch before any of this. The public methods set single effects from outside the
 * frame loop, and RestEffects ends them together.
 */
#include "battle/skills/camera/CameraManager.h"

#include <numbers>

#include "battle/Hud.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "battle/skills/Casters.h"
#include "battle/skills/camera/CameraEffects.h"
#include "battle/stage/LevelManger.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Figure.h"
#include "shell/GameManager.h"

namespace {

constexpr int kSceneryLayers = LayerBit(BattleLayer::Obstacles) | LayerBit(BattleLayer::Ground);
const std::string kEntrance = "PlayerShow";

bool LevelIs(LevelType type) { return LevelManger::Instance && LevelManger::Instance->levelType == type; }

/// One frame of a critically damped spring that takes about `seconds` to arrive.
template <class T>
T SmoothDamp(T from, T to, T& velocity, float seconds) {
    // This solves the spring exactly for one frame, so towards a fixed target the frame rate makes
    // no difference. The caller must keep `velocity` from call to call, and `seconds` must be
    // above 0. Starting at rest 10 away, with 0.5 seconds and a frame of 0.1, the rate is 4, the
    // decay 0.67 and the step 4, which leaves 14 * 0.67 = 9.4 to go.
    const float rate = 2 / seconds, decay = std::exp(-rate * Time::Delta());
    const T gap = from - to, step = (velocity + gap * rate) * Time::Delta();
    velocity = (velocity - step * rate) * decay;
    return to + (gap + step) * decay;
}

void ShowOverlay(int number) { Hud().OpenTransModelEffect(number); }

}  // namespace

Ref<CameraManager> CameraManager::getInstance() {
    static Ref<CameraManager> instance;
    if (!instance) instance = World::FindFirst<CameraManager>();
    return instance;
}

void CameraManager::OnShown() {
    if (MainCamera) restView = MainCamera->fieldOfView;
}

void CameraManager::OnFirstFrame() {
    Lookat = true;
    CenterPoint = Owner().Find("CenterPoint");
    LeftPoint = Owner().Find("LeftPoint");
    RightPoint = Owner().Find("RightPoint");
    BackPoint = Owner().Find("BackPoint");
    FrontPoint = Owner().Find("FrontPoint");
    // Without an animator PlayEntrance does nothing, so a test level starts with the plain follow.
    CameraAnima = LevelIs(LevelType::TestMod) ? nullptr : Owner().GetBelow<Animator>();
    if (PlayerManager::Instance && !PlayerManager::Instance->playerBitthPoint.empty())
        Owner().SetPosition(PlayerManager::Instance->playerBitthPoint[0]->Position());
    SetUpQuality();
    // Both start from the pitch set in the scene, so the first frames do not tilt. The resting
    // value also bounds every later tilt.
    restPitch_ = pitch_ = MainCamera->Owner().LocalRotation().Angles().x;
    blur = MainCamera->Owner().Get<Blur>();
    MotionBlurClose();
}

void CameraManager::SetUpQuality() {
    if (!GameManager::Instance) return;
    const GameQuilty quality = GameManager::Instance->Quilty;
    GameManager::Instance->QualitySet(quality);
    if (pj) pj->SetEnabled(quality == GameQuilty::High);
}

void CameraManager::OnLateFrame() {
    // The battle stands still during a boss's entrance, which ends with a cut to this camera.
    if (const Ref<LevelManger> level = LevelManger::Instance;
        level && level->bossCamera && level->bossCamera->IsOn() && !Casters::StateIs(GameState::Loading))
        ShowBossesHeads();
    if (Casters::StateIs(GameState::Pause) || Casters::StateIs(GameState::Loading) ||
        !PlayerManager::curPlayer)
        return;
    // This stands before the next check so that the entrance can also play while the battle does
    // not run.
    PlayEntrance();
    if (!Casters::BattleRuns()) return;
    // Follow goes first, because the other two measure from the place that it gives the lens.
    Follow();
    ShowBossesHeads();
    ShowHero();
}

void CameraManager::PlayEntrance() {
    if (!CameraAnima || !CameraAnima->IsEnabled()) return;
    const bool plays = CameraAnima->State() == kEntrance;
    const Player& hero = *PlayerManager::curPlayer;
    // Once the animator is off, the check at the top ends this method at once, and the clip no
    // longer moves what Follow moves.
    if (plays && CameraAnima->NormalizedTime() > 1) {
        CameraAnima->SetEnabled(false);
    } else if (hero.stateType == PlayerStateType::Show) {
        if (!plays && hero.IsSetUp()) CameraAnima->Play(kEntrance);
    } else if (!LevelIs(LevelType::PVP) && !(plays && CameraAnima->NormalizedTime() >= 1)) {
        // A hero who is already past Show skips the entrance: the clip is put at its end. At
        // exactly 1 it is not set again, and the first frame beyond 1 switches the animator off.
        // In PVP it is left to play out.
        CameraAnima->Play(kEntrance, 1);
    }
}

void CameraManager::Follow() {
    constexpr float kHomeWhileResting = 0.02f, kHomeWhileHeld = 0.1f;  // parts of the way, each frame
    const Player& hero = *PlayerManager::curPlayer;
    Object& lens = MainCamera->Owner();
    if (Lookat) Owner().SetPosition(Slerp(Owner().Position(), hero.Position(), dump));
    if (!Lookat || hero.stateType != PlayerStateType::Run) {
        // A hero who does not run lets the lens drift back to the centre, five times as fast while
        // the rig is held.
        const float part = Lookat ? kHomeWhileResting : kHomeWhileHeld;
        lens.SetLocalPosition(Slerp(lens.LocalPosition(), CenterPoint->LocalPosition(), part));
        return;
    }
    // The angle has no sign and goes from 0 to 180, so the x axis has to tell right from left.
    // Running along (1, 0, 0) gives a heading of 90 and an angle of 0 to x, hence RightPoint.
    // Running along (0, 0, -1) gives 180, hence BackPoint, which is reached in 0.4 seconds instead
    // of 1.
    const float heading = Angle(hero.Forward(), {0, 0, 1});
    const bool back = heading >= 135;
    const Ref<Object>& side = Angle(hero.Forward(), {1, 0, 0}) < 90 ? RightPoint : LeftPoint;
    const Ref<Object>& anchor = back ? BackPoint : heading < 45 ? FrontPoint : side;
    lens.SetLocalPosition(
        SmoothDamp(lens.LocalPosition(), anchor->LocalPosition(), velocity, back ? 0.4f : 1));
}

/// The head of a boss who keeps his distance would be behind the health bars: the camera looks up for him, as
/// far as the hero stays well in the picture, also while a skill or the hero's fall narrows the view.
void CameraManager::ShowBossesHeads() {
    constexpr float kHighestHead = 13, kMostRaised = 8;  // degrees; the head above the middle
    constexpr float kLowestHero = 0.6f,
                    kSeconds = 0.5f;  // the hero below the middle, as a part of half the view
    if (!LevelManger::Instance) return;
    Object& lens = MainCamera->Owner();
    const Vec3 eye = lens.Position(), ahead = Normalized(Vec3{lens.Forward().x, 0, lens.Forward().z});
    // Degrees below the horizon, positive downwards, measured along the flattened view so that the
    // present tilt does not matter. A place 10 ahead and 10 below the eye gives 45.
    const auto degreesDownTo = [&](Vec3 place) {
        const Vec3 way = place - eye;
        return std::atan2(-way.y, Dot(way, ahead)) * 180 / std::numbers::pi_v<float>;
    };
    float pitch = restPitch_;
    for (const Ref<Enemy>& enemy : LevelManger::Instance->LevelEnemys)
        if (enemy && enemy->Owner().IsOn() && enemy->IsBoss() && enemy->head)
            pitch = std::min(pitch, degreesDownTo(enemy->head->Position()) + kHighestHead);
    pitch_ = SmoothDamp(pitch_, std::max(pitch, restPitch_ - kMostRaised), turning_, kSeconds);
    // The rig glides after the hero, so that a dash turns nothing.
    const float heroStays = degreesDownTo(Owner().Position()) - kLowestHero * MainCamera->fieldOfView / 2;
    lens.SetLocalRotation(Quat::Euler({std::min(std::max(pitch_, heroStays), restPitch_), 0, 0}));
}

/// Whoever stands before him for long is seen through.
void CameraManager::ShowHero() {
    const Player& hero = *PlayerManager::curPlayer;
    if (!LevelManger::Instance || !hero.roleInfo->bodyCenter) return;
    const Vec3 eye = MainCamera->Owner().Position(), middle = hero.roleInfo->bodyCenter->Position();
    for (const Ref<Enemy>& enemy : LevelManger::Instance->LevelEnemys)
        if (const Ref<Figure> figure =
                enemy && enemy->animator ? enemy->animator->Owner().Get<Figure>() : nullptr)
            figure->StandBefore(figure->Hides(eye, middle));
}

void CameraManager::Shark(float duration, Vec3 strength, int count, bool iscomplete) {
    if (duration < 0.001f || Length(strength) < 0.00001f || (iscomplete && !Lookat)) return;
    if (useLookat) Lookat = false;
    // Each shake adds only its own swing, so that shakes may overlap.
    auto swing = [lens = Ref<Object>(&MainCamera->Owner()), strength, count, last = 0.0f](float t) mutable {
        // `count` is the number of half swings, and (1 - t) lets them die down. With a count of 2
        // the picture is at 0.75 of `strength` at t = 0.25 and at -0.25 at t = 0.75. At t = 1 the
        // sum of all steps is zero, so nothing of the shake remains.
        const float now = std::sin(t * static_cast<float>(count) * std::numbers::pi_v<float>) * (1 - t);
        lens->SetLocalPosition(lens->LocalPosition() + strength * (now - last));
        last = now;
    };
    Tween::Run(this, duration, swing).SetEase(Ease::Linear).OnDone([this] {
        // useLookat is read again here, so a skill that cleared it during the shake keeps control
        // of Lookat.
        if (useLookat) Lookat = true;
    });
}

void CameraManager::Blankscreen() {
    MainCamera->layers = ~kSceneryLayers;
    MainCamera->clear = ClearKind::Color;
}

void CameraManager::CloseBlacksceen() {
    MainCamera->layers |= kSceneryLayers;
    MainCamera->clear = ClearKind::Sky;
}

void CameraManager::TimeScaleSlow(float t) {
    // The slowdown lasts as long as slowed_ holds it, and TimeRest ends it by letting go.
    if (Casters::BattleRuns()) slowed_ = Time::Slow(t);
}

void CameraManager::TimeRest() { slowed_ = nullptr; }

void CameraManager::ViewChange(float view, float duration) {
    zoom_.Kill();  // a longer one that still runs would have the last word
    zoom_ = Tween::Number(MainCamera.Get(), MainCamera->fieldOfView, view, duration,
                          [camera = MainCamera](float degrees) { camera->fieldOfView = degrees; });
}

void CameraManager::ViewRest() { ViewChange(restView, 0.2f); }

void CameraManager::MotionBlurOpen() {
    if (blur && GameManager::Instance->Quilty != GameQuilty::Low) blur->SetEnabled(true);
}

void CameraManager::MotionBlurClose() {
    if (blur) blur->SetEnabled(false);
}

void CameraManager::OpenUIEffect1() { ShowOverlay(1); }

void CameraManager::OpenUIEffect2() { ShowOverlay(0); }

void CameraManager::RestEffects() {
    // Each reset can also be called when its effect was not on, so the caller need not know how
    // far a skill had come.
    TimeRest();
    CloseBlacksceen();
    MotionBlurClose();
    ViewRest();
}

FIELDS(CameraManager) {
    FIELD(dump);
    FIELD(MainCamera);
    FIELD_OPTIONAL(pj);
    FIELD(useLookat);
    FIELD_OPTIONAL(CameraAnima);
}
