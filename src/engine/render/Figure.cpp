/*
 * Treats the shapes below an object as one body: whether it blocks a line, how solid it looks, how
 * it bends after a blow. OnShown gathers the shapes and, where the parent has a FigurePlace, lets
 * that shift and shrink the body to its room. The effects need no update of their own: StandBefore
 * and GiveWay note a game time, and Solid and Bent work out the present state from the time passed
 * since.
 */
#include "engine/render/Figure.h"

#include <algorithm>

#include "engine/anim/Animator.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderers.h"

using namespace engine;

FIELDS(Figure) { FIELD(through); }
FIELDS(FigurePlace) {
    FIELD(room);
    FIELD(state);
    FIELD(scale);
}

static constexpr float kSpringing = 0.3f, kPatience = 0.5f, kFading = 0.25f;  // seconds

namespace {
/// From the middle of the feet: to the left (negative), to the right, and up.
struct Reach {
    float left = 0, right = 0, top = 0;
};
}  // namespace

/// Widens `reach` to what a part shows.
static void Measure(const Object& part, const Mat4& holder, Reach& reach) {
    const Mat4 place = holder * Mat4::Place(part.LocalPosition(), part.LocalRotation(), part.LocalScale());
    if (const Ref<MeshRenderer> shape = part.Get<MeshRenderer>())
        for (const Mesh::Vertex& corner : Mesh::Find(shape->shape)->levels.back().vertices) {
            const Vec3 point = place.Point(corner.place);
            reach = {std::min(reach.left, point.x), std::max(reach.right, point.x),
                     std::max(reach.top, point.y)};
        }
    // A child that is switched off is left out together with all below it.
    for (int i = 0; i < part.ChildCount(); i++)
        if (part.Child(i)->IsOnSelf()) Measure(*part.Child(i), place, reach);
}

void Figure::OnShown() {
    shapes_.clear();
    for (const Ref<MeshRenderer>& shape : Owner().GetAllBelow<MeshRenderer>(true)) {
        shape->figure = this;
        shapes_.push_back(shape);
    }
    // BeforeFor is then at most zero, so a figure that is shown again starts fully solid.
    before_ = 0;
    if (const Ref<Object> holder = Owner().Parent())
        if (const Ref<FigurePlace> place = holder->Get<FigurePlace>()) place->Fit(Owner());
}

void FigurePlace::Fit(Object& figure) {
    // Zero means not taken yet. It has to be read before the owner is scaled below, or later
    // figures would start from a shrunken size.
    if (scale == 0) scale = Owner().LocalScale().x;
    // Measure counts the figure's own position, so an earlier step aside must be undone first.
    figure.SetLocalPosition({});
    Reach reach;
    const auto measure = [&] {
        Measure(figure, Mat4::Place({}, Owner().LocalRotation(), {scale, scale, scale}), reach);
    };
    if (const Ref<Animator> animator = figure.Get<Animator>())
        for (const float at : {0.0f, 0.25f, 0.5f, 0.75f}) animator->InPose(state, at, measure);
    else
        measure();
    // With a room of 2 by 3 and a reach from -1.5 to 1 and up to 2.5, this is min(1, 0.8, 1.2) =
    // 0.8.
    const float fits = std::min({1.0f, room.x / (reach.right - reach.left), room.y / reach.top});
    // Who holds something far to one side steps to the other.
    const float size = scale * fits, half = room.x / 2;
    // The scaled width fits, so at most one side sticks out. In the example the left ends at -1.2
    // where -1 is allowed, which gives a step of 0.2 to the right.
    const float aside = std::max(0.0f, -half - reach.left * fits) - std::max(0.0f, reach.right * fits - half);
    // The owner's rotation and scale act on this position, so both are taken out beforehand; the
    // step then runs along the parent's x axis.
    figure.SetLocalPosition(Owner().LocalRotation().Inverse() * Vec3{aside / size, 0, 0});
    Owner().SetLocalScale({size, size, size});
}

bool Figure::Hides(Vec3 from, Vec3 to) const {
    return std::ranges::any_of(shapes_, [&](const Ref<MeshRenderer>& shape) {
        if (!shape || !shape->IsOn()) return false;
        if (!shape->mesh) shape->mesh = Mesh::Find(shape->shape);
        return shape->mesh && shape->mesh->IsMet(shape->Owner().ToWorld(), from, to - from);
    });
}

void Figure::StandBefore(bool hides) {
    // BeforeFor has lost one frame's time since the last call, so adding two gains one. The upper
    // bound of 0.75 seconds limits how long recovery takes.
    before_ = Clamp(BeforeFor() + (hides ? 2 * Time::Delta() : 0), 0, kPatience + kFading);
    beforeAt_ = Time::Now();
}

float Figure::BeforeFor() const { return before_ - (Time::Now() - beforeAt_); }

// After 0.625 seconds of hiding, half of the fading is done and 0.75 is left; it never falls below
// 0.5.
float Figure::Solid() const { return 1 - Clamp01((BeforeFor() - kPatience) / kFading) / 2; }

void Figure::GiveWay(float strength) {
    if (Time::Now() - hitAt_ < kSpringing / 2) return;  // many blows at once are no shiver
    hitAt_ = Time::Now();
    strength_ = strength;
}

Mat4 Figure::Bent(const Mat4& shape) const {
    const float t = (Time::Now() - hitAt_) / kSpringing;
    if (t < 0 || t >= 1) return shape;
    // 9.42 is about three half-turns of the sine, and 1 - t lets them die away. At t = 1/6 and
    // strength 1 the swing is about 0.18: 18% wider and 22% lower.
    const float swing = std::sin(t * 9.42f) * (1 - t) * 0.22f * strength_;
    const Mat4& own = Owner().ToWorld();
    // The squeeze happens in the figure's own space, around its origin, so all its shapes stay
    // joined.
    return own * Mat4::Place({}, {}, {1 + swing, 1 - swing * 1.2f, 1 + swing}) * own.Inverse() * shape;
}
