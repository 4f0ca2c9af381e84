/*
 * Keeps the list of canvases that are shown and converts between world, reference units and pixels
 * with one scale. A canvas that comes on joins the list and, if no other stands above it, has its
 * box fitted; FitAll repeats this for the roots. The scale isn't stored, so matrices follow a new
 * screen size at once, while boxes wait for the next fit.
 */
#include "engine/ui/Canvas.h"

#include "engine/core/Object.h"
#include "engine/render/Graphics.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/Screens.h"

namespace engine {

static constexpr Vec2 kReference{1280, 720};
static std::vector<Canvas*> shown;

std::vector<Canvas*> Canvas::Roots() {
    std::vector<Canvas*> roots;
    for (Canvas* c : shown)
        if (c->IsRoot()) roots.push_back(c);
    return roots;
}

const Canvas& Canvas::Root() const {
    const Canvas* root = this;
    // Goes on to the top of the tree instead of stopping at the first canvas, so the outermost one
    // counts.
    for (Ref<Object> o = Owner().Parent(); o; o = o->Parent())
        if (Ref<Canvas> above = o->Get<Canvas>()) root = above.Get();
    return *root;
}

/// The whole reference screen stays in view at any shape; what is left over widens or heightens it.
static float Scale() {
    float x = static_cast<float>(Graphics::Width()) / kReference.x;
    float y = static_cast<float>(Graphics::Height()) / kReference.y;
    // The smaller ratio wins: at 2400 x 1080 they are 1.875 and 1.5, so the scale is 1.5 and the
    // canvas measures 1600 x 720 units.
    return std::min(x, y);
}

float Canvas::PixelsPerUnit() const { return Scale(); }

Vec2 Canvas::Size() const {
    float scale = PixelsPerUnit();
    return {static_cast<float>(Graphics::Width()) / scale, static_cast<float>(Graphics::Height()) / scale};
}

Mat4 Canvas::WorldToPixels() {
    Mat4 toScreen;
    toScreen.m[0] = toScreen.m[5] = toScreen.m[10] = Scale();
    toScreen.m[12] = static_cast<float>(Graphics::Width()) / 2;
    toScreen.m[13] = static_cast<float>(Graphics::Height()) / 2;
    return toScreen;
}

Mat4 Canvas::ToPixels() const {
    const Canvas& root = Root();
    const Mat4& world = root.Owner().ToWorld();
    const Mat4 same;
    bool plain = std::equal(std::begin(world.m), std::end(world.m), std::begin(same.m));
    return plain ? WorldToPixels() : WorldToPixels() * world.Inverse();
}

void Canvas::Fit() {
    Ref<ScreenBox> box = Owner().GetOrAdd<ScreenBox>();
    Vec2 size = Size();
    if (box->Size() == size && box->Pivot() == Vec2{0.5f, 0.5f}) return;
    // Anchors come before the size: changing them keeps the size delta, so a size set under
    // stretched anchors would not last.
    box->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    box->SetPivot({0.5f, 0.5f});
    box->SetSize(size);
}

void Canvas::FitAll() {
    for (Canvas* root : Roots()) root->Fit();
}

void Canvas::OnShown() {
    StartScreens();
    shown.push_back(this);
    if (IsRoot()) Fit();
}

void Canvas::OnHidden() { std::erase(shown, this); }

}  // namespace engine

using namespace engine;
FIELDS(Canvas) {
    FIELD(order);
    FIELD(overrideOrder);
    FIELD(takesTouch);
}
FIELDS(FadeGroup) {
    FIELD(alpha);
    FIELD(takesTouch);
    FIELD(interactable);
}
FIELDS(Clip) {}
