/*
 * Each late frame projects a point of the town onto the screen, puts the sign there, and holds it
 * back from the side strips. The same plates that are drawn also take the finger: BuildingAt asks
 * the shown signs whether they cover a pixel and answers with the building's collider object.
 */
#include "shell/ui/TownSign.h"

#include "engine/physics/Collider.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"

FIELDS(TownSign, Component) {
    FIELD(place);
    FIELD(side);
}

/// Not seen before its first late frame, which gives it its place: a panel may open after that of its frame.
void TownSign::OnShown() { Owner().GetOrAdd<FadeGroup>()->alpha = 0; }

void TownSign::OnLateFrame() {
    const Vec3 pixel = Camera::Main()->WorldToScreen(place->Position());
    const Vec2 at = LocalPointOf(*Owner().Parent(), {pixel.x, pixel.y});
    // At the sides it first steps aside, then it goes.
    constexpr float kStep = 60, kFadeSeconds = 0.15f;
    // With a parent 1920 wide, side 40 and half width 100, the sign's centre stays within 820 of
    // the middle. The floor of 0 keeps the clamp's bounds in order when a sign is wider than its
    // room.
    const float reach = std::max(0.0f, Owner().Parent()->GetBox()->Size().x / 2 - side - HalfWidth());
    const float x = std::clamp(at.x, -reach, reach);
    Owner().SetLocalPosition({x, at.y, 0});
    float& alpha = Owner().GetOrAdd<FadeGroup>()->alpha;
    // With a reach of 820, a point at 870 is 50 off and the sign stays; at 890 it is 70 off and
    // fades out.
    alpha = Clamp01(alpha + (std::abs(at.x - x) > kStep ? -1 : 1) * Time::RealDelta() / kFadeSeconds);

    const float size = Input::PointerHeld() && Covers(Input::Pointer()) ? 0.94f : 1;
    Owner().SetLocalScale({size, size, 1});
}

float TownSign::HalfWidth() const {
    float width = Owner().GetBox()->Size().x;
    for (int i = 0; i < Owner().ChildCount(); i++)
        if (Ref<Object> plate = Owner().Child(i); plate->IsOn() && plate->GetBox())
            width = std::max(width, plate->GetBox()->Size().x);
    return width / 2;
}

bool TownSign::Covers(Vec2 pixel) const {
    // A sign more than half faded takes no finger.
    if (Ref<FadeGroup> fade = Owner().Get<FadeGroup>(); fade && fade->alpha < 0.5f) return false;
    const auto covers = [&](const Object& plate) {
        return plate.GetBox() && plate.GetBox()->LocalRect().Contains(LocalPointOf(plate, pixel));
    };
    if (covers(Owner())) return true;
    for (int i = 0; i < Owner().ChildCount(); i++)
        if (Ref<Object> plate = Owner().Child(i); plate->IsOn() && covers(*plate)) return true;
    return false;
}

// A sign with no collider above its place does not end the search.
Ref<Object> TownSign::BuildingAt(Vec2 pixel) {
    for (auto& sign : World::FindAll<TownSign>())
        if (sign->IsOn() && sign->Covers(pixel))
            if (Ref<Collider> body = sign->place->GetAbove<Collider>()) return &body->Owner();
    return {};
}
