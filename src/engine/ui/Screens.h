// All visible canvases as one picture: what the renderer paints and what a finger can touch.
#pragma once
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Canvas;
class Component;
class FadeGroup;
class Graphic;
class Object;
class Painter;
class Renderer;

/// Paints all visible canvases, lowest draw order first. Graphics::DrawFrame calls it after the cameras.
void PaintScreens(Painter& painter);
/// Something on them fills the whole screen and lets nothing through.
bool ScreensHideScene();
/// Hooks the screens into the frame. The first canvas does it.
void StartScreens();

/// Everything visible on screens, in the order of drawing. Made anew for each use; good until an object
/// changes.
class ScreenList {
public:
    struct Item {
        Object* object;
        Graphic* graphic;
        Mat4 toPixels;  ///< from the object's local space
        Rect pixels;    ///< bounds on the screen
        float fade;     ///< of all fade groups above
        int clip;       ///< index into `clips`, -1: none
        float pixelsPerUnit;
        bool touchable;  ///< no canvas or fade group above lets touches through
    };
    struct ClipArea {
        int parent;  ///< the clip around it, -1: none
        Object* object;
        Mat4 toPixels;
        Rect pixels;  ///< bounds of what it and those around it leave
    };
    /// A shape or an effect of the scene that stands on a canvas. Nothing of it takes touches.
    struct Model {
        Renderer* renderer;
        const Canvas* root;
        float fade;
        int clip;
        size_t before;  ///< number of the item that is drawn next
    };
    std::vector<Item*> items;
    std::vector<Model> models;
    std::vector<ClipArea> clips;

    /// The list is one for the whole program; each call fills it again.
    static ScreenList& Gather();
    /// Whether the object's box, cut by its clips, covers the screen point.
    bool Covers(const Item& item, Vec2 pixel) const;
    Rect ClipPixels(int clip) const;  ///< -1: the screen

private:
    struct Layer {
        int order;
        std::vector<Item> items;
        size_t count;
        std::vector<Model> models;
    };
    struct Around {
        const Mat4* toPixels;
        float fade, pixelsPerUnit;
        int clip;
        bool touchable, pressable;
        const Canvas* root;
    };
    void Visit(Object& object, Around around, size_t layer);
    size_t AddLayer(int order);
    void AddModel(Renderer& renderer, const Around& around, size_t layer);
    std::vector<Layer> layers_;
    std::vector<size_t> drawOrder_;
    size_t used_ = 0;
};

/// A pixel in the object's local space; false when the object is seen from its edge.
bool PixelToLocal(const Mat4& toPixels, Vec2 pixel, Vec2& local);
/// From the object's local space to screen pixels; works for objects without a canvas too, as if they lay on
/// one at the world's origin.
Mat4 ToPixels(const Object& object);

/// What a component means to screens, as a set of these; the same for all components of a type.
namespace part {
enum : uint8_t {
    kGraphic = 1,
    kCanvas = 2,
    kFadeGroup = 4,
    kClip = 8,
    kTouchTarget = 16,
    kControl = 32,
    kLabel = 64,
    kRenderer = 128
};
}
uint8_t PartsOf(Component& component);

}  // namespace engine
