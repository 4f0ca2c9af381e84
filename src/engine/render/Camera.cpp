/*
 * Turns points between world, viewport and screen, and makes the matrices for drawing. Both rest
 * on HalfView, the half extents seen at distance 1, so that picking and drawing agree on the shape
 * of the picture. Cameras that are shown stand in the renderer's list, from which Main picks one.
 */
#include "engine/render/Camera.h"

#include "engine/core/Object.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneLists.h"

using namespace engine;

ENUM(ClearKind, Sky, Color, Depth, Nothing);
FIELDS(Camera) {
    FIELD(fieldOfView);
    FIELD(leastAspect);
    FIELD(nearPlane);
    FIELD(farPlane);
    FIELD(orthographic);
    FIELD(orthographicSize);
    FIELD(order);
    FIELD(layers);
    FIELD(clear);
    FIELD(background);
    FIELD(viewport);
    FIELD(isMain);
}
FIELDS(Blur) { FIELD(strength); }

namespace engine {

namespace {

/// The camera's part of the screen, in pixels.
Rect Part(const Camera& c) {
    const auto width = static_cast<float>(Graphics::Width()), height = static_cast<float>(Graphics::Height());
    return {c.viewport.x * width, c.viewport.y * height, c.viewport.w * width, c.viewport.h * height};
}

constexpr float kHalfRadian = 0.00872664626f;  // of a degree

/// Its vertical field of view in a picture of this shape.
float ViewOf(const Camera& c, float aspect) {
    if (aspect >= c.leastAspect) return c.fieldOfView;
    // Keeps the width that leastAspect would show. With 60 degrees, leastAspect 1.6 and aspect 0.8
    // the tangent doubles from 0.577 to 1.155, which gives about 98 degrees.
    return std::atan(std::tan(c.fieldOfView * kHalfRadian) * c.leastAspect / aspect) / kHalfRadian;
}

/// Half the width and half the height of what is seen at distance 1 (anywhere without perspective).
Vec2 HalfView(const Camera& c) {
    const Rect part = Part(c);
    const float aspect = part.h > 0 ? part.w / part.h : 1;
    const float half = c.orthographic ? c.orthographicSize : std::tan(ViewOf(c, aspect) * kHalfRadian);
    return {half * aspect, half};
}

}  // namespace

Ref<Camera> Camera::Main() {
    const std::vector<Camera*>& all = SceneRenderer::All().cameras;
    for (Camera* c : all)
        if (c->isMain) return c;
    return all.empty() ? nullptr : all.front();
}

void Camera::OnShown() { SceneRenderer::All().cameras.push_back(this); }
// The list holds bare pointers, so a camera that goes must leave it.
void Camera::OnHidden() { std::erase(SceneRenderer::All().cameras, this); }

Mat4 Camera::View() const {
    // Undoes the position and rotation of the object. Its scale is left out, so a scaled object
    // does not distort the picture.
    const Quat back = Owner().Rotation().Inverse();
    return Mat4::Place(back * -Owner().Position(), back, {1, 1, 1});
}

Mat4 Camera::Projection() const {
    const Vec2 half = HalfView(*this);
    if (orthographic) return Mat4::Orthographic(-half.x, half.x, -half.y, half.y, nearPlane, farPlane);
    return Mat4::Perspective(ViewOf(*this, half.x / half.y), half.x / half.y, nearPlane, farPlane);
}

Vec3 Camera::WorldToViewport(Vec3 world) const {
    const Vec3 local = Owner().Rotation().Inverse() * (world - Owner().Position());
    const Vec2 half = HalfView(*this);
    // A point level with the camera has no place on the screen; it is taken as just in front of it.
    const float depth = orthographic ? 1 : std::fabs(local.z) < 1e-6f ? 1e-6f : local.z;
    // With half.x 0.5, a point 1 to the right at distance 4 gives 0.5 + 1 / 2 / 2 = 0.75. Behind
    // the camera the negative depth mirrors x and y, so a caller must look at z first.
    return {0.5f + local.x / (half.x * depth) / 2, 0.5f + local.y / (half.y * depth) / 2, local.z};
}

Vec3 Camera::WorldToScreen(Vec3 world) const {
    const Vec3 p = WorldToViewport(world);
    const Rect part = Part(*this);
    return {part.x + p.x * part.w, part.y + p.y * part.h, p.z};
}

Vec3 Camera::ViewportToWorld(Vec3 p) const {
    const Vec2 half = HalfView(*this);
    const float depth = orthographic ? 1 : p.z;
    // The reverse of WorldToViewport. With perspective, z = 0 brings any point to the camera
    // itself.
    const Vec3 local{(p.x - 0.5f) * 2 * half.x * depth, (p.y - 0.5f) * 2 * half.y * depth, p.z};
    return Owner().Position() + Owner().Rotation() * local;
}

Vec3 Camera::ScreenToWorld(Vec3 screen) const {
    const Rect part = Part(*this);
    // A part without area would divide by zero below.
    if (part.w <= 0 || part.h <= 0) return Owner().Position();
    return ViewportToWorld({(screen.x - part.x) / part.w, (screen.y - part.y) / part.h, screen.z});
}

void Camera::ScreenRay(Vec2 pixel, Vec3& origin, Vec3& direction) const {
    origin = ScreenToWorld({pixel.x, pixel.y, nearPlane});
    // With perspective nearPlane must be above 0, or origin and camera coincide and no direction
    // is left.
    direction = orthographic ? Owner().Forward() : Normalized(origin - Owner().Position());
}

}  // namespace engine
