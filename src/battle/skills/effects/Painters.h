// Splashes of paint on whatever is near. A decal is a template that looks along -z.
#pragma once
#include "engine/content/TemplateRef.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderers.h"
#include "shell/base/Prelude.h"

/// Paints on request, and keeps the last `PoolSize` decals.
class DecalPainter : public Component {
public:
    inline static Ref<DecalPainter> Instance;
    List<TemplateRef> PaintDecalPrefabs;
    Ref<Object> DecalsParent;
    float MinScale = 0.75f, MaxScale = 3;
    float SplashRange = 1.5f;
    int PoolSize = 300;
    List<Ref<Object>> paintDecals;  ///< a ring
    int currentPoolIndex = 0;
    List<MaterialPtr> materials;  ///< one for each template's material and colour

    /// A drop that finds no surface within `SplashRange` is lost.
    void Paint(Vec3 location, Color color, int drops, float scaleBonus);
    void PaintDecal(const RayHit& hit, Color color, float scaleBonus);

private:
    void OnCreated() override;
    void Colour(Renderer& renderer, Color color);
};

/// Paints where the player taps. Its decals last 25 seconds.
class PainterScript : public Component {
public:
    inline static Ref<PainterScript> Instance;
    TemplateRef PaintPrefab;
    int MinSplashs = 5, MaxSplashs = 15;
    float SplashRange = 2;
    float MinScale = 0.25f, MaxScale = 2.5f;
    // The last splash, for a developer to look at.
    bool mDrawDebug = false;
    Vec3 mHitPoint;
    List<Vec3> mRaysDebug;  ///< directions from mHitPoint

    void Paint(Vec3 location);

private:
    void OnCreated() override;
    void OnFrame() override;
};
