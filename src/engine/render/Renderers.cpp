/*
 * Holds the components that make a scene visible and turns them into entries of a DrawList.
 * Showing a component enters it in the lists of SceneRenderer::All(), and hiding takes it out
 * again. The Draw methods add a mesh or ask for quads and fill in their corners; when they get no
 * room for the quads, they draw nothing. Lines and trails both build a row of BandPoints, which
 * TurnToCamera may widen and DrawBand then writes out.
 */
#include "engine/render/Renderers.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/render/DrawList.h"
#include "engine/render/Figure.h"
#include "engine/render/SceneLists.h"
#include "engine/render/Texture.h"

using namespace engine;

FIELDS(Renderer) {
    // Both names lead to the same field.
    FIELD_AS("material", sharedMaterial);
    FIELD(sharedMaterial);
    FIELD(sortingOrder);
    OPERATION(SetMaterialName);
}
FIELDS(MeshRenderer, Renderer) {
    FIELD(shape);
    FIELD(castsShadow);
    FIELD(hides);
}
FIELDS(SpriteRenderer, Renderer) {
    FIELD(sprite);
    FIELD(color);
    FIELD(facesCamera);
    FIELD(unitsPerPixel);
}
FIELDS(LineRenderer, Renderer) {
    FIELD(points);
    FIELD(width);
    FIELD(endWidth);
    FIELD(color);
    FIELD(endColor);
    FIELD(worldSpace);
}
FIELDS(TrailRenderer, Renderer) {
    FIELD(seconds);
    FIELD(width);
    FIELD(endWidth);
    FIELD(color);
    FIELD(endColor);
    FIELD(edge);
    OPERATION(Clear);
}
ENUM(LightKind, Sun, Point);
FIELDS(Light) {
    FIELD(kind);
    FIELD(color);
    FIELD(strength);
    FIELD(range);
    FIELD(shadows);
    FIELD(shadowReach);
}
FIELDS(Surroundings) {
    FIELD(skyTop);
    FIELD(skyBottom);
    FIELD(ambient);
    FIELD(fog);
    FIELD(fogStart);
    FIELD(fogEnd);
    FIELD(sky);
}
FIELDS(BlobShadow, Renderer) {
    FIELD(radius);
    FIELD(height);
    FIELD(strength);
}

namespace engine {

// ---- Renderer -----------------------------------------------------------------------------------

Renderer::~Renderer() = default;

void Renderer::OnShown() {
    auto& all = SceneRenderer::All().renderers;
    // The slot is this renderer's index in the list, and OnHidden relies on it.
    slot_ = static_cast<int32_t>(all.size());
    all.push_back(this);
    Begin();
}

// Takes the last entry into the gap, so removal needs no search but the list's order changes. If
// this is the last one itself, it is written onto itself, which is why the slot is cleared at the
// end.
void Renderer::OnHidden() {
    auto& all = SceneRenderer::All().renderers;
    all[static_cast<size_t>(slot_)] = all.back();
    all.back()->slot_ = slot_;
    all.pop_back();
    slot_ = -1;
}

// Worked out at most once a frame: the first call notes the frame, and later ones get the kept
// answer, even if the parents have changed meanwhile.
bool Renderer::OnScreen() const {
    if (std::exchange(askedAt_, Time::Frame()) == Time::Frame()) return onScreen_;
    onScreen_ = false;
    // True as soon as the object itself or one of its parents has a box.
    for (Ref<Object> o = &Owner(); o && !onScreen_; o = o->Parent())
        onScreen_ = static_cast<bool>(o->GetBox());
    return onScreen_;
}

// Gives a material that may be changed without touching other renderers. The `owner` mark tells
// whether the shown one is already this renderer's copy; if not, it is copied, or a new one is
// made when there is none.
MaterialPtr Renderer::OwnMaterial() {
    MaterialPtr now = ShownMaterial();
    if (now && now->owner == AnyRef(this)) return now;
    shown_ = now ? std::make_shared<Material>(*now) : std::make_shared<Material>();
    // The copy brought along the owner of its source, so it has to be set anew.
    shown_->owner = this;
    return shown_;
}

// ---- shapes and sprites -------------------------------------------------------------------------

void MeshRenderer::Draw(DrawList& list) {
    // Looked up only while `mesh` is empty and then kept. An unknown shape is drawn as a cube.
    if (!mesh) {
        mesh = Mesh::Find(shape);
        if (!mesh) mesh = Mesh::Find("cube");
    }
    const Figure* body = figure.Get();
    const Mat4& place = Owner().ToWorld();
    list.Add({mesh.get(), body ? body->Bent(place) : place, ShownMaterial().get(), sharedMaterial.get(), body,
              sortingOrder, castsShadow, hides});
}

void SpriteRenderer::Draw(DrawList& list) {
    if (!sprite || color.a <= 0) return;
    const Vec3 scale = Owner().Scale(), centre = Owner().Position();
    // `right` and `up` reach from the middle to the edges, hence the half: 128 pixels at 0.01
    // units each give 0.64.
    const Vec3 right =
        (facesCamera ? list.right : Owner().Right()) * (scale.x * sprite->size.x * unitsPerPixel / 2);
    const Vec3 up = (facesCamera ? list.up : Owner().Up()) * (scale.y * sprite->size.y * unitsPerPixel / 2);
    const MaterialPtr material = ShownMaterial();
    DrawList::Corner* c = list.Quads(1, centre, Length(right) + Length(up), material.get(),
                                     sprite->texture.get(), sortingOrder);
    if (!c) return;
    const uint32_t form = DrawList::FormOf(DrawList::Plain, material.get());
    const uint32_t packed = DrawList::Pack(material ? material->color * color : color);
    const Rect& p = sprite->part;
    // Lower left, upper left, upper right, lower right: the corners run around the quad.
    c[0] = {centre - right - up, {p.x, p.y}, packed, form};
    c[1] = {centre - right + up, {p.x, p.Top()}, packed, form};
    c[2] = {centre + right + up, {p.Right(), p.Top()}, packed, form};
    c[3] = {centre + right - up, {p.Right(), p.y}, packed, form};
}

// ---- bands --------------------------------------------------------------------------------------

namespace {

struct BandPoint {
    // `side` reaches from the middle line to one edge, so it is half the width long.
    Vec3 place, side;
    Color color;
    // How far along the band, 0 to 1. It sets the width in TurnToCamera and the first texture
    // coordinate in DrawBand.
    float along;
};

void DrawBand(DrawList& list, const std::vector<BandPoint>& points, const Material* material, int order,
              DrawList::Form plain = DrawList::Band) {
    if (points.size() < 2) return;
    Vec3 low = points[0].place, high = low;
    for (const BandPoint& p : points) {
        low = {std::min(low.x, p.place.x), std::min(low.y, p.place.y), std::min(low.z, p.place.z)};
        high = {std::max(high.x, p.place.x), std::max(high.y, p.place.y), std::max(high.z, p.place.z)};
    }
    const Texture* texture = material ? material->texture.get() : nullptr;
    // Each pair of neighbouring points makes one quad.
    DrawList::Corner* c =
        list.Quads(static_cast<int>(points.size()) - 1, (low + high) / 2,
                   Length(high - low) / 2 + Length(points[0].side), material, texture, order);
    if (!c) return;
    const uint32_t form = DrawList::FormOf(texture ? DrawList::Plain : plain, material);
    const Vec2 scale = material ? material->textureScale : Vec2{1, 1},
               offset = material ? material->textureOffset : Vec2{};
    for (size_t i = 0; i + 1 < points.size(); i++) {
        for (int corner = 0; corner < 4; corner++) {
            // Corners 0 and 1 belong to this point, 2 and 3 to the next. Neighbouring quads use
            // the same point and side where they meet, so no gap opens.
            const BandPoint& p = points[i + (corner >= 2)];
            const float side = corner == 1 || corner == 2 ? 1.0f : -1.0f;
            *c++ = {p.place + p.side * side,
                    {p.along * scale.x + offset.x, (side * 0.5f + 0.5f) * scale.y + offset.y},
                    DrawList::Pack(material ? material->color * p.color : p.color),
                    form};
        }
    }
}

/// Sides that lie across both the band and the look from the camera.
void TurnToCamera(std::vector<BandPoint>& points, const DrawList& list, float width, float endWidth) {
    for (size_t i = 0; i < points.size(); i++) {
        // The direction runs from the point before to the point after, which evens out bends. The
        // first and last points have one neighbour and use themselves in place of the other.
        const Vec3 along = points[std::min(i + 1, points.size() - 1)].place - points[i ? i - 1 : 0].place;
        const float wide = width + (endWidth - width) * points[i].along;
        points[i].side = Normalized(Cross(along, points[i].place - list.eye)) * (wide / 2);
    }
}

}  // namespace

// Goes over the points twice, as the whole length must be known first. Colour and width then
// follow the distance, not the number of points: points at 0, 1 and 4 get 0, 0.25 and 1.
void LineRenderer::Draw(DrawList& list) {
    float length = 0, gone = 0;
    for (size_t i = 1; i < points.size(); i++) length += Distance(points[i - 1], points[i]);
    // Also covers fewer than two points, and keeps the shares below from being divided by zero.
    if (length <= 0) return;
    std::vector<BandPoint> band;
    for (size_t i = 0; i < points.size(); i++) {
        if (i) gone += Distance(points[i - 1], points[i]);
        band.push_back({worldSpace ? points[i] : Owner().WorldPoint(points[i]),
                        {},
                        Lerp(color, endColor, gone / length),
                        gone / length});
    }
    TurnToCamera(band, list, width * Owner().Scale().x, endWidth * Owner().Scale().x);
    DrawBand(list, band, ShownMaterial().get(), sortingOrder);
}

void TrailRenderer::OnLateFrame() {
    const float now = Time::Now();
    while (!points_.empty() && now - points_.front().at > seconds) points_.pop_front();
    const Vec3 place = Owner().Position();
    // While time stands still no point is added.
    if (Time::Delta() <= 0) return;
    if (!points_.empty() && Distance(points_.back().place, place) < 0.01f) {
        const Vec3 side = Owner().Rotation() * edge;
        if (edge == Vec3{} || Distance(points_.back().edge, side) < 0.01f) return;
    }
    // Kept in world space, so the trail stays where it was drawn when the owner moves on.
    points_.push_back({place, Owner().Rotation() * Scaled(edge, Owner().Scale()), now});
}

void TrailRenderer::Draw(DrawList& list) {
    if (points_.size() < 2 || seconds <= 0) return;
    const float now = Time::Now();
    std::vector<BandPoint> band;
    // From the newest to the oldest, so `along` grows with age and endWidth and endColor belong to
    // the old end. With `seconds` 0.5, a point made 0.1 s ago gets 0.2.
    for (size_t i = points_.size(); i-- > 0;) {
        const Point& p = points_[i];
        const float age = Clamp01((now - p.at) / seconds);
        const bool swept = !(edge == Vec3{});
        // With an edge, the band spans from the owner's place to the edge's tip, so its middle
        // lies half an edge away. Such a band keeps its own sides; `width` and `endWidth` count
        // only without an edge.
        band.push_back({swept ? p.place + p.edge / 2 : p.place, p.edge / 2, Lerp(color, endColor, age), age});
    }
    if (edge == Vec3{}) TurnToCamera(band, list, width * Owner().Scale().x, endWidth * Owner().Scale().x);
    DrawBand(list, band, ShownMaterial().get(), sortingOrder,
             edge == Vec3{} ? DrawList::Band : DrawList::Sweep);
}

// ---- shadows, lights, surroundings --------------------------------------------------------------

void BlobShadow::Draw(DrawList& list) {
    const Vec3 place = Owner().Position();
    const float above = place.y - height;
    // The shadow fades out over 8 units and grows meanwhile: 4 units up it has half its strength
    // and 1.5 times its size.
    const float part = Clamp01(1 - above / 8);
    const float size = radius * std::max(Owner().Scale().x, Owner().Scale().z) * (1 + Clamp01(above / 8));
    const Vec3 centre{place.x, height, place.z};
    // An owner up to 1 unit below the level still has its full shadow.
    if (part <= 0 || above < -1) return;
    // 1.5 covers the half diagonal, which is about 1.41 times `size`.
    DrawList::Corner* c = list.Quads(1, centre, size * 1.5f, nullptr, nullptr, sortingOrder - 1000);
    if (!c) return;
    const uint32_t form = DrawList::FormOf(DrawList::Soft, nullptr),
                   color = DrawList::Pack({0.02f, 0.03f, 0.08f, strength * part});
    c[0] = {centre + Vec3{-size, 0, -size}, {0, 1}, color, form};
    c[1] = {centre + Vec3{-size, 0, size}, {0, 0}, color, form};
    c[2] = {centre + Vec3{size, 0, size}, {1, 0}, color, form};
    c[3] = {centre + Vec3{size, 0, -size}, {1, 1}, color, form};
}

void Light::OnShown() { SceneRenderer::All().lights.push_back(this); }
void Light::OnHidden() { std::erase(SceneRenderer::All().lights, this); }

// The one shown last counts. When it is hidden, the one before it takes over; null when there is
// none.
Ref<Surroundings> Surroundings::Current() {
    const auto& all = SceneRenderer::All().surroundings;
    return all.empty() ? nullptr : all.back();
}
void Surroundings::OnShown() { SceneRenderer::All().surroundings.push_back(this); }
void Surroundings::OnHidden() { std::erase(SceneRenderer::All().surroundings, this); }

}  // namespace engine
