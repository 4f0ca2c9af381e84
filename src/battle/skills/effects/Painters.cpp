/*
 * Casts short rays in random directions from a point and lays a decal where one meets a surface,
 * turned to its normal. DecalPainter waits for a call of Paint, tries again for rays that miss,
 * and puts its decals in a ring that destroys the oldest. PainterScript starts from a press of the
 * pointer, gives each ray one try and lets its decals expire.
 */
#include "battle/skills/effects/Painters.h"

#include "engine/platform/Input.h"
#include "engine/render/Camera.h"

namespace {

constexpr const char* kSecondPainter = "More than one Painter has been instanciated in this scene!";

/// The shortest turn that takes one direction to another.
Quat FromTo(Vec3 from, Vec3 to) {
    const Vec3 axis = Cross(from, to);
    // Parallel directions give no axis, so the vertical stands in. That suits a half turn as well,
    // since MakeDecal starts from -z, at right angles to it.
    return Quat::AxisAngle(Length(axis) > 1e-6f ? Normalized(axis) : Vec3{0, 1, 0}, Angle(from, to));
}

Ref<Object> MakeDecal(const TemplateRef& source, const RayHit& hit, float scale) {
    Ref<Object> decal = source.Make(hit.point, FromTo({0, 0, -1}, hit.normal));
    if (!decal) return {};
    decal->SetLocalScale(Scaled(decal->LocalScale(), {scale, scale, 1}));
    decal->RotateAround(hit.point, hit.normal, static_cast<float>(Random::Range(0, 359)));
    return decal;
}

}  // namespace

void DecalPainter::OnCreated() {
    if (Instance) Log::Error(kSecondPainter);
    Instance = this;
    if (PaintDecalPrefabs.empty()) Log::Error("Missing Paint decals prefabs!");
    // At least one slot, because PaintDecal divides by the count to wrap its index.
    paintDecals.resize(static_cast<size_t>(std::max(PoolSize, 1)));
}

void DecalPainter::Paint(Vec3 location, Color color, int drops, float scaleBonus) {
    constexpr int kTries = 32;
    for (int drop = 0; drop < drops; drop++) {
        // The first ray that hits paints and ends the tries; after 32 misses the drop is given up.
        for (int attempt = 0; attempt < kTries; attempt++) {
            Vec3 direction = Owner().Rotation() * (Random::OnSphere() * SplashRange);
            if (direction.z < 0) direction.z = Random::Unit();
            RayHit hit;
            if (!CastRay(location, direction, SplashRange, kAllLayers, &hit)) continue;
            PaintDecal(hit, color, scaleBonus);
            break;
        }
    }
}

void DecalPainter::PaintDecal(const RayHit& hit, Color color, float scaleBonus) {
    const TemplateRef& source = PaintDecalPrefabs[Random::Range(0, PaintDecalPrefabs.Count())];
    Ref<Object> decal = MakeDecal(source, hit, Random::Range(MinScale, MaxScale) * scaleBonus);
    if (!decal) return;
    Colour(*decal->GetBelow<Renderer>(), color);
    decal->SetParent(DecalsParent.Get());
    // The slot still holds the decal of one round ago, or nothing in the first round. With 300
    // slots, the 301st decal takes slot 0 and destroys the first.
    if (Ref<Object> oldest = std::exchange(paintDecals[currentPoolIndex], decal)) oldest->Destroy();
    currentPoolIndex = (currentPoolIndex + 1) % paintDecals.Count();
}

void DecalPainter::Colour(Renderer& renderer, Color color) {
    const MaterialPtr own = renderer.OwnMaterial();
    // Material name and colour together are the key: a match replaces the renderer's own copy with
    // the shared one, so the list grows only with a new pair.
    for (const MaterialPtr& known : materials)
        if (known->name == own->name && known->color == color) return renderer.SetMaterial(known);
    own->color = color;
    materials.push_back(own);
}

void PainterScript::OnCreated() {
    if (Instance) Log::Error(kSecondPainter);
    Instance = this;
    if (!PaintPrefab) Log::Error("Missing Paint decal prefab!");
}

void PainterScript::OnFrame() {
    Ref<Camera> camera = Camera::Main();
    if (!Input::PointerPressed() || !camera) return;
    Vec3 origin, direction;
    camera->ScreenRay(Input::Pointer(), origin, direction);
    RayHit hit;
    // Starts a quarter of the range off the surface, 0.5 for a range of 2, so that rays can fall
    // back onto it.
    if (CastRay(origin, direction, INFINITY, kAllLayers, &hit))
        Paint(hit.point + hit.normal * (SplashRange * 0.25f));
}

void PainterScript::Paint(Vec3 location) {
    constexpr float kSeconds = 25;
    mHitPoint = location;
    mRaysDebug.clear();
    mDrawDebug = true;
    for (int left = Random::Range(MinSplashs, MaxSplashs) + 2; left > 0; left--) {
        mRaysDebug.push_back(Owner().Rotation() * (Random::OnSphere() * SplashRange));
        RayHit hit;
        if (!CastRay(location, mRaysDebug.back(), SplashRange, kAllLayers, &hit)) continue;
        if (Ref<Object> decal = MakeDecal(PaintPrefab, hit, Random::Range(MinScale, MaxScale)))
            decal->DestroyAfter(kSeconds);
    }
}

FIELDS(DecalPainter) {
    FIELD(PaintDecalPrefabs);
    FIELD_OPTIONAL(DecalsParent);
    FIELD(MinScale);
    FIELD(MaxScale);
    FIELD(SplashRange);
    FIELD(PoolSize);
}
FIELDS(PainterScript) {
    FIELD(PaintPrefab);
    FIELD(MinSplashs);
    FIELD(MaxSplashs);
    FIELD(SplashRange);
    FIELD(MinScale);
    FIELD(MaxScale);
}
