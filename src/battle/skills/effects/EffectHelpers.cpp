/*
 * Small components that each adjust one object of an effect: its particles, its material, its flat
 * figure, or its place and visibility. They work independently of each other. Those that mirror an
 * effect read the controlled hero's facing at the moment they are shown, so a later turn of the
 * hero does not change an effect already in view.
 */
#include "battle/skills/effects/EffectHelpers.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderers.h"
#include "shell/GameManager.h"

namespace {

// Exactly 90 degrees, a hero looking straight along x, counts as not facing away.
bool HeroFacesAway() { return Angle(PlayerManager::curPlayer->Forward(), {0, 0, 1}) < 90; }

// Zero counts as positive, so a scale multiplied by this never vanishes.
float Sign(float value) { return value < 0 ? -1.0f : 1.0f; }

// This sets each object's own switch, so switching on also shows children that were off before.
void SwitchTree(Object& object, bool on) {
    object.SetOn(on);
    for (int i = 0; i < object.ChildCount(); i++) SwitchTree(*object.Child(i), on);
}

}  // namespace

// ---- Particles

void ParticleIgnoreTimeScale::OnCreated() {
    for (const Ref<ParticleSystem>& system : Owner().GetAllBelow<ParticleSystem>(true))
        system->realTime = true;
}

void ParticleMirror::OnShown() {
    if (!PlayerManager::curPlayer) return;
    Owner().SetLocalPosition(HeroFacesAway() ? origanlPt : leftPt);
    Owner().SetLocalAngles(HeroFacesAway() ? origanlAngle : leftAngle);
}

void ParticleScaling::OnCreated() {
    Ref<Renderer> renderer = Owner().Get<Renderer>();
    if (!renderer) return;
    // The view changes with the camera, so the values are worked out before each draw. Weak ties
    // the callback to this component, which it uses through a plain pointer.
    renderer->beforeDraw = Weak(this, [this, renderer](const Camera& camera) {
        Ref<Object> top = &Owner();
        while (top->Parent()) top = top->Parent();
        const Vec3 place = camera.View().Point(top->Position()), own = Owner().LocalScale(),
                   whole = Owner().Scale();
        auto& parameters = renderer->OwnMaterial()->parameters;
        parameters["_Position"] = {place.x, place.y, place.z, 0};
        // An own y of 2 under a parent mirrored in y goes to the shader as -2, while x goes
        // without its sign.
        parameters["_Scale"] = {std::fabs(own.x), own.y * Sign(whole.y), own.z * Sign(whole.z), 0};
    });
}

void ParticleScaling::OnShown() {
    if (PlayerManager::curPlayer) Owner().SetLocalScale({HeroFacesAway() ? 1.0f : -1.0f, 1, 1});
}

void ParticleSize::OnFirstFrame() {
    particles.clear();
    for (const Ref<ParticleSystem>& system : Owner().GetAllBelow<ParticleSystem>(true))
        particles.push_back({system, system->size, system->speed, system->rotation, system->gravity});
}

// Scaling starts from the values stored on the first frame, so calls do not add up: 2 and then 3
// gives three times the size, not six. Before that frame the list is empty and nothing happens.
void ParticleSize::ScaleParticleSystem(float scale) {
    for (const Start& start : particles) {
        if (!start.system) continue;
        start.system->size = start.OldStartSize * scale;
        start.system->speed = start.OldStartSpeed * scale;
        start.system->rotation = start.OldStartRotation * scale;
        start.system->gravity = start.OldgravityModifier * scale;
    }
}

void ResetParticleRenderSort::OnCreated() {
    constexpr int kLift = 10;
    for (const Ref<ParticleSystem>& system : Owner().GetAllBelow<ParticleSystem>(true)) {
        system->SetEnabled(true);
        // All are raised by the same amount, which keeps their order among themselves.
        system->sortingOrder += kLift;
    }
}

// ---- Materials

void ChangeMaterialOffest::OnFrame() {
    // The offset is in parts of the texture: an x of 0.5 moves it by one whole width in 2 seconds.
    V2 += Vec2{x, y} * Time::Delta();
    Owner().Get<Renderer>()->OwnMaterial()->textureOffset = V2;
}

void ChangeSortingOrder::OnCreated() {
    if (Ref<Renderer> renderer = Owner().Get<Renderer>()) renderer->sortingOrder = WantLayer;
}

Routine weaponanima::Play() {
    co_await Seconds(delay);
    const MaterialPtr material = Owner().Get<Renderer>()->OwnMaterial();
    // The texture is a sheet of x by y pictures, played row by row from the highest offset down.
    // With 4 by 2 a cell is 0.25 by 0.5, the first offset is (0, 0.5) and the last (0.75, 0), and
    // the whole takes 8 * t seconds after the delay. Neither x nor y may be 0.
    const Vec2 cell{1 / static_cast<float>(x), 1 / static_cast<float>(y)};
    for (int row = y - 1; row >= 0; row--) {
        for (int column = 0; column < x; column++) {
            material->textureScale = cell;
            material->textureOffset = {static_cast<float>(column) * cell.x, static_cast<float>(row) * cell.y};
            co_await Seconds(t);
        }
    }
    material->textureScale = material->textureOffset = {};
}

void Line::OnFrame() {
    constexpr Vec3 kLift{0, 2, 0};
    if (!PlayerManager::curPlayer) return;
    const Vec3 hero = PlayerManager::curPlayer->Position(), own = Owner().Position();
    Ref<LineRenderer> line = Owner().Get<LineRenderer>();
    const MaterialPtr mat = line->OwnMaterial();
    // The texture repeats with the length instead of stretching: with a `distance` of 4, a hero 10
    // away gets 2.5 repeats.
    mat->textureScale = {Distance(hero, own) / distance, 1};
    line->points = {hero + kLift, own + kLift};
}

// ---- Flat figures

void SpineAnimationControll::Play() {
    animaion->SetSpeed(speed);
    animaion->Play(animaion->start);
    playedAt_ = Time::Frame();
}

void SpineAnimationControll::OnFrame() {
    // The frame of Play itself is passed over, so that a time left from the last run is not taken
    // for the end of this one.
    if (playedAt_ < 0 || playedAt_ == Time::Frame() || animaion->NormalizedTime() < 1) return;
    if (isLoop)
        Play();
    else
        animaion->SetSpeed(0);
}

Routine SpineCreat::Create() {
    for (int i = 0; i < points.Count(); i++) {
        // `prefabs` needs an entry for each point. The copy is made switched off and shown only
        // under its parent, and one a frame spreads the cost.
        if (Ref<Object> copy = prefabs[i].MakeOff(points[i]->Position(), points[i]->Rotation())) {
            copy->SetParent(points[i].Get());
            copy->SetOn(true);
        }
        co_await NextFrame();
    }
}

// ---- Objects

void Delay::OnFirstFrame() {
    SwitchTree(Owner(), false);
    // The call has to arrive although the owner has just been switched off.
    CallLater("DelayFunc", delayTime);
}

void Delay::DelayFunc() { SwitchTree(Owner(), true); }

void DestroyEffect::OnShown() {
    if (GameManager::Instance && GameManager::Instance->Quilty == GameQuilty::Low) Owner().Destroy();
}

void Rotate::OnFrame() {
    constexpr float kDegreesASecond = 100;
    // This makes a full turn in 3.6 seconds, and slows down with the battle's time.
    angle.y += Time::Delta() * kDegreesASecond;
    Owner().SetRotation(Quat::Euler(angle));
}

void Rotation::OnFrame() {
    // The turn is the same for each frame, so its speed follows the frame rate and not the time
    // scale.
    Owner().SetLocalRotation(Owner().LocalRotation() * Quat::AxisAngle({0, 1, 0}, 1));
}

void CorrectPos::OnFrame() {
    const float height = root->LocalPosition().y;
    const Vec3 own = Owner().LocalPosition();
    // With a rootY of 1 and a myY of 0.2, a root at 3 takes this object to 3, and a root at 1 or
    // lower leaves it at 0.2.
    Owner().SetLocalPosition({own.x, height > rootY ? height : myY, own.z});
}

void CheckCollider::Mark(Collider& other, bool inside) const {
    // The first child is the marker, so each object with this tag must have one.
    if (other.Owner().Tag() == Tag) other.Owner().Child(0)->SetOn(inside);
}

FIELDS(ParticleIgnoreTimeScale) {}
FIELDS(ParticleMirror) {
    FIELD(origanlPt);
    FIELD(origanlAngle);
    FIELD(leftPt);
    FIELD(leftAngle);
}
FIELDS(ParticleScaling) {}
FIELDS(ParticleSize) {}
FIELDS(ResetParticleRenderSort) {}
FIELDS(ParticleDelay) { FIELD(m_delayTime); }
FIELDS(ParticleLayer) {}
FIELDS(ChangeMaterialOffest) {
    FIELD(x);
    FIELD(y);
}
FIELDS(ChangeSortingOrder) { FIELD(WantLayer); }
FIELDS(weaponanima) {
    FIELD(t);
    FIELD(x);
    FIELD(y);
    FIELD(delay);
}
FIELDS(Line) { FIELD(distance); }
FIELDS(SpineAnimationControll) {
    FIELD(animaion);
    FIELD(isLoop);
    FIELD(delayTime);
    FIELD(speed);
    OPERATION(Play);
}
FIELDS(SpineCreat) {
    FIELD(prefabs);
    FIELD(points);
}
FIELDS(Delay) {
    FIELD(delayTime);
    OPERATION(DelayFunc);
}
FIELDS(DestroyEffect) {}
FIELDS(Rotate) {}
FIELDS(Rotation) {}
FIELDS(CorrectPos) {
    FIELD(root);
    FIELD(rootY);
    FIELD(myY);
}
FIELDS(CheckCollider) { FIELD(Tag); }
