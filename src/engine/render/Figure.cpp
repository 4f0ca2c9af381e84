#include "engine/render/Figure.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/render/Renderers.h"

using namespace engine;

FIELDS(Figure) { FIELD(through); }

static constexpr float kSpringing = 0.3f;  // seconds

void Figure::OnShown() {
    for (const Ref<MeshRenderer>& shape : Owner().GetAllBelow<MeshRenderer>(true)) shape->figure = this;
}

void Figure::GiveWay(float strength) {
    if (Time::Now() - hitAt_ < kSpringing / 2) return;  // many blows at once are no shiver
    hitAt_ = Time::Now();
    strength_ = strength;
}

Mat4 Figure::Bent(const Mat4& shape) const {
    const float t = (Time::Now() - hitAt_) / kSpringing;
    if (t < 0 || t >= 1) return shape;
    const float swing = std::sin(t * 9.42f) * (1 - t) * 0.22f * strength_;
    const Mat4& own = Owner().ToWorld();
    return own * Mat4::Place({}, {}, {1 + swing, 1 - swing * 1.2f, 1 + swing}) * own.Inverse() * shape;
}
