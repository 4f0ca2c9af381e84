// What looks at the scene.
#pragma once
#include "engine/content/Assets.h"
#include "engine/core/Component.h"

namespace engine {

enum class ClearKind { Sky, Color, Depth, Nothing };

class Camera : public Component {
public:
    float fieldOfView = 60;  ///< vertical, degrees
    /// Width by height: in a narrower picture it sees as much to the sides, and more above and below.
    float leastAspect = 0;
    float nearPlane = 0.1f, farPlane = 500;
    bool orthographic = false;
    float orthographicSize = 5;  ///< half the height
    int order = 0;               ///< lower first
    int layers = ~0;             ///< mask of the layers it sees
    ClearKind clear = ClearKind::Sky;
    Color background{0.1f, 0.12f, 0.16f, 1};
    Rect viewport{0, 0, 1, 1};
    bool isMain = false;

    /// The main camera that is on; the first one that is on when none is marked.
    static Ref<Camera> Main();
    Vec3 WorldToScreen(Vec3 world) const;    ///< pixels, y up; z is the distance, negative behind the camera
    Vec3 ScreenToWorld(Vec3 screen) const;   ///< z: distance from the camera
    Vec3 WorldToViewport(Vec3 world) const;  ///< 0..1 from the lower left corner; z as above
    Vec3 ViewportToWorld(Vec3 p) const;
    void ScreenRay(Vec2 pixel, Vec3& origin, Vec3& direction) const;
    Mat4 View() const;
    Mat4 Projection() const;

private:
    void OnShown() override;
    void OnHidden() override;
};

/// On a camera's object: softens the whole picture of that camera.
class Blur : public Component {
public:
    float strength = 1;  ///< 0..1
};

}  // namespace engine
