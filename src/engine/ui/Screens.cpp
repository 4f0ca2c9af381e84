/*
 * Turns the trees of canvases into flat lists, and paints and hit-tests from these. Gather visits
 * the root canvases, hands fade, clip and touch state down by value, and files items and models
 * into layers, which are then sorted by their order and joined. PaintScreens, ScreensHideScene and
 * Covers work on the result. The list is shared: the next Gather empties it, so pointers and
 * indexes from an earlier one must not be kept.
 */
#include "engine/ui/Screens.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderers.h"
#include "engine/render/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/Touches.h"

namespace engine {

void StartScreens() {
    static bool started = false;
    // Calls after the first do nothing, so the hooks can't be added twice.
    if (std::exchange(started, true)) return;
    World::OnPhase(World::Phase::BeforeFrame, 0, [] {
        Canvas::FitAll();
        RunPresses();
    });
    // After everything that this frame destroys has gone, and before the drawing.
    World::OnPhase(World::Phase::Draw, -100, [] { Layout::ArrangeChanged(); });
}

// Asked for every visible component in every frame. Types live for ever, so a small open table remembers the
// answers.
uint8_t PartsOf(Component& component) {
    struct Known {
        const Type* type;
        uint8_t parts;
    };
    constexpr size_t kSize = 4096;  // far more than there are types
    static Known table[kSize];
    const Type* type = &component.GetType();
    // The type's address is the key. Its low bits tell little in aligned objects and are shifted
    // out; on a clash the next slots are tried, round the table's end if need be. A null type
    // marks a free slot, not parts == 0, since 0 is a valid answer that is remembered too.
    size_t i = (reinterpret_cast<uintptr_t>(type) >> 4) % kSize;
    while (table[i].type && table[i].type != type) i = (i + 1) % kSize;
    if (table[i].type) return table[i].parts;
    uint8_t parts = 0;
    if (dynamic_cast<Graphic*>(&component)) parts |= part::kGraphic;
    if (dynamic_cast<Canvas*>(&component)) parts |= part::kCanvas;
    if (dynamic_cast<FadeGroup*>(&component)) parts |= part::kFadeGroup;
    if (dynamic_cast<Clip*>(&component)) parts |= part::kClip;
    if (dynamic_cast<TouchTarget*>(&component)) parts |= part::kTouchTarget;
    if (dynamic_cast<Control*>(&component)) parts |= part::kControl;
    if (dynamic_cast<Label*>(&component)) parts |= part::kLabel;
    if (dynamic_cast<Renderer*>(&component)) parts |= part::kRenderer;
    table[i] = {type, parts};
    return parts;
}

// Upright bounds of a rectangle after the transform. Its edges run from the moved corner by (ax,
// ay) and (bx, by), and those that point left or down shift the lower left. Mirrored with m[0] =
// -1, a width of 100 gives ax = -100: the bounds begin 100 further left and are still 100 wide.
static Rect Bounds(const Mat4& m, const Rect& r) {
    float x = m.m[0] * r.x + m.m[4] * r.y + m.m[12], y = m.m[1] * r.x + m.m[5] * r.y + m.m[13];
    float ax = m.m[0] * r.w, ay = m.m[1] * r.w, bx = m.m[4] * r.h, by = m.m[5] * r.h;
    float left = x + std::min(ax, 0.f) + std::min(bx, 0.f),
          bottom = y + std::min(ay, 0.f) + std::min(by, 0.f);
    return {left, bottom, std::abs(ax) + std::abs(bx), std::abs(ay) + std::abs(by)};
}

static Rect Common(const Rect& a, const Rect& b) {
    float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    // Without an overlap the size is 0, not negative.
    return {left, bottom, std::max(0.f, std::min(a.Right(), b.Right()) - left),
            std::max(0.f, std::min(a.Top(), b.Top()) - bottom)};
}

static bool Meet(const Rect& a, const Rect& b) {
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

Rect ScreenList::ClipPixels(int clip) const {
    if (clip >= 0) return clips[static_cast<size_t>(clip)].pixels;
    return {0, 0, static_cast<float>(Graphics::Width()), static_cast<float>(Graphics::Height())};
}

bool PixelToLocal(const Mat4& m, Vec2 pixel, Vec2& local) {
    // The determinant of the flat part of the matrix. Near 0 the object has shrunk to a line on
    // the screen and no single local point belongs to the pixel; `local` is then left as it was.
    float across = m.m[0] * m.m[5] - m.m[4] * m.m[1];
    if (std::abs(across) < 1e-8f) return false;
    float x = pixel.x - m.m[12], y = pixel.y - m.m[13];
    local = {(x * m.m[5] - y * m.m[4]) / across, (y * m.m[0] - x * m.m[1]) / across};
    return true;
}

Mat4 ToPixels(const Object& object) {
    Ref<Canvas> canvas = object.GetAbove<Canvas>();
    return (canvas ? canvas->ToPixels() : Canvas::WorldToPixels()) * object.ToWorld();
}

// Layers and their item storage are used again by the next Gather; `count` says how many items are
// valid now. A call can move the elements of layers_, so callers keep the index and not a
// reference.
size_t ScreenList::AddLayer(int order) {
    if (used_ == layers_.size()) layers_.emplace_back();
    layers_[used_].order = order;
    layers_[used_].count = 0;
    layers_[used_].models.clear();
    return used_++;
}

void ScreenList::AddModel(Renderer& renderer, const Around& around, size_t layer) {
    // It is drawn where it stands in the tree, unless its own order lifts it over its canvas.
    if (renderer.sortingOrder > layers_[layer].order) layer = AddLayer(renderer.sortingOrder);
    // The count so far is the place of the layer's next item, so the model is drawn right before
    // that one. In a layer just made for it this is 0.
    layers_[layer].models.push_back({&renderer, around.root, around.fade, around.clip, layers_[layer].count});
}

// Adds an object and then its children, so that within a layer children are drawn over their
// parents. `around` and `layer` are copies: what this object changes reaches its own graphics and
// its children, but not its siblings. An object that is off hides its whole branch; one without a
// box still has its children visited.
void ScreenList::Visit(Object& object, Around around, size_t layer) {
    if (!object.IsOn()) return;
    ScreenBox* box = object.GetBox();
    if (box) {
        box->Follow();
        Graphic* graphics[4];
        int count = 0;
        bool cuts = false, labels = false;
        Control* control = nullptr;
        // All components are read before an item is added, so a fade group or canvas counts for
        // the object's own graphics wherever it stands among them.
        for (Component* c : object.Components()) {
            uint8_t parts = PartsOf(*c);
            if (!parts || !c->IsOn()) continue;
            if (parts & part::kGraphic && count < 4) graphics[count++] = static_cast<Graphic*>(c);
            if (parts & part::kLabel) labels = true;
            if (parts & part::kControl) control = static_cast<Control*>(c);
            if (parts & part::kClip) cuts = true;
            if (parts & part::kFadeGroup) {
                auto* group = static_cast<FadeGroup*>(c);
                // Fades multiply on the way down: 0.5 within 0.5 leaves 0.25. Touching and
                // pressing can be taken away further down but not given back.
                around.fade *= Clamp01(group->alpha);
                around.touchable &= group->takesTouch;
                around.pressable &= group->interactable;
            }
            if (parts & part::kCanvas) {
                auto* canvas = static_cast<Canvas*>(c);
                around.touchable &= canvas->takesTouch;
                // The branch moves to a layer of its own, which is sorted among all layers of all
                // canvases and not just within its parent.
                if (canvas->overrideOrder && !canvas->IsRoot()) layer = AddLayer(canvas->order);
            }
        }
        if (control) control->ShowState(around.pressable);
        if (count || cuts) {
            Mat4 toPixels = *around.toPixels * object.ToWorld();
            Rect pixels = Bounds(toPixels, box->LocalRect());
            // The clip is added before the graphics, so that it cuts those of its own object too.
            // Its bounds are already cut by the clips around it, which makes one index enough for
            // the rough test below.
            if (cuts) {
                Rect left = Common(pixels, ClipPixels(around.clip));
                clips.push_back({around.clip, &object, toPixels, left});
                around.clip = static_cast<int>(clips.size()) - 1;
            }
            // Texts may stand out of their boxes.
            Rect seen =
                labels ? Rect{pixels.x - 400, pixels.y - 400, pixels.w + 800, pixels.h + 800} : pixels;
            if (count && Meet(seen, ClipPixels(around.clip)))
                for (int i = 0; i < count; i++) {
                    Layer& to = layers_[layer];
                    if (to.count == to.items.size()) to.items.emplace_back();
                    to.items[to.count++] = {
                        &object,     graphics[i],          toPixels,        pixels, around.fade,
                        around.clip, around.pixelsPerUnit, around.touchable};
                }
        }
    }
    // Renderers count with or without a box. They come after the object's graphics and before its
    // children, and so are drawn between them unless their sortingOrder lifts them.
    for (Component* c : object.Components())
        if (PartsOf(*c) & part::kRenderer && c->IsOn()) AddModel(static_cast<Renderer&>(*c), around, layer);
    for (Object* child : ScreenBox::Children(object)) Visit(*child, around, layer);
}

ScreenList& ScreenList::Gather() {
    static auto* const list = new ScreenList();
    list->items.clear();
    list->clips.clear();
    list->models.clear();
    list->used_ = 0;
    for (Canvas* root : Canvas::Roots()) {
        Mat4 toPixels = root->ToPixels();
        list->Visit(root->Owner(), {&toPixels, 1, root->PixelsPerUnit(), -1, true, true, root},
                    list->AddLayer(root->order));
    }
    auto& order = list->drawOrder_;
    order.resize(list->used_);
    for (size_t i = 0; i < order.size(); i++) order[i] = i;
    // The sort must be stable: layers of equal order stay as they were made, so what comes later
    // in the tree is drawn later.
    std::stable_sort(order.begin(), order.end(),
                     [&](size_t a, size_t b) { return list->layers_[a].order < list->layers_[b].order; });
    for (size_t i : order) {
        Layer& layer = list->layers_[i];
        for (Model model : layer.models) {
            // From a number within the layer to one in the whole list: with 10 items from lower
            // layers and 3 before it in its own, the model is drawn right before items[13].
            model.before += list->items.size();
            list->models.push_back(model);
        }
        // Pointers into the layers can be taken here because the visits are over and no item is
        // added any more.
        for (size_t k = 0; k < layer.count; k++) list->items.push_back(&layer.items[k]);
    }
    return *list;
}

bool ScreenList::Covers(const Item& item, Vec2 pixel) const {
    auto inside = [&](const Mat4& toPixels, const Object& object) {
        Vec2 local;
        return PixelToLocal(toPixels, pixel, local) && object.GetBox()->LocalRect().Contains(local);
    };
    // The bounds are a quick first test; the test in local space then gets turned boxes right.
    // Each clip up the chain must hold the point as well, in its own space.
    if (!item.pixels.Contains(pixel) || !inside(item.toPixels, *item.object)) return false;
    for (int clip = item.clip; clip >= 0; clip = clips[static_cast<size_t>(clip)].parent)
        if (!inside(clips[static_cast<size_t>(clip)].toPixels, *clips[static_cast<size_t>(clip)].object))
            return false;
    return true;
}

/// All that stand together, from number `first` on; gives the number after them.
static size_t PaintModels(Painter& painter, ScreenList& list, size_t first) {
    // Neighbours go to the painter in one call while they share the next item, root canvas, clip
    // and fade. The first one matches itself, so the result lies past `first` and the caller's
    // loop moves on.
    const ScreenList::Model& with = list.models[first];
    std::vector<Renderer*> together;
    size_t end = first;
    for (; end < list.models.size(); end++) {
        const ScreenList::Model& m = list.models[end];
        if (m.before != with.before || m.root != with.root || m.clip != with.clip || m.fade != with.fade)
            break;
        together.push_back(m.renderer);
    }
    if (with.fade > 0.002f)
        painter.Models(together, with.root->ToPixels(), list.ClipPixels(with.clip), with.fade);
    return end;
}

static bool HidesAllBelow(const ScreenList& list, const ScreenList::Item& item) {
    const Rect screen = list.ClipPixels(-1), own = item.pixels;
    // When in doubt the answer is no, since a wrong yes would make PaintScreens leave out things
    // that show through. Half a pixel at each edge is forgiven.
    if (own.x > 0.5f || own.y > 0.5f || own.Right() < screen.w - 0.5f || own.Top() < screen.h - 0.5f)
        return false;
    // The bounds of a turned item can fill the screen while its corners leave gaps.
    const bool upright = item.toPixels.m[1] == 0 && item.toPixels.m[4] == 0;
    if (!upright || item.clip >= 0 || item.fade * item.graphic->Tinted().a < 1) return false;
    if (auto* picture = dynamic_cast<RawImage*>(item.graphic))
        return !picture->texture || picture->texture->IsOpaque();
    auto* image = dynamic_cast<Image*>(item.graphic);
    if (!image || image->kind == ImageKind::Filled || image->keepAspect) return false;
    return !image->Shown() || (image->Shown()->texture && image->Shown()->texture->IsOpaque());
}

/// The topmost item that leaves nothing of what lies below it to be seen; -1 when there is none.
static int TopCover(const ScreenList& list) {
    int i = static_cast<int>(list.items.size()) - 1;
    while (i >= 0 && !HidesAllBelow(list, *list.items[static_cast<size_t>(i)])) i--;
    return i;
}

bool ScreensHideScene() { return TopCover(ScreenList::Gather()) >= 0; }

void PaintScreens(Painter& painter) {
    ScreenList& list = ScreenList::Gather();
    const int cover = TopCover(list);
    std::vector<int> open, wanted;  // clips, outermost first
    // Models with `before` up to the cover's number lie under it and are passed over: with a cover
    // at 7, one with 8 stands on it and is painted. The cast to int keeps -1, for no cover, below
    // all of them.
    size_t model = 0;
    while (model < list.models.size() && static_cast<int>(list.models[model].before) <= cover) model++;
    // Runs one past the last item, for models that stand after all items.
    for (auto i = static_cast<size_t>(std::max(cover, 0)); i <= list.items.size(); i++) {
        while (model < list.models.size() && list.models[model].before == i)
            model = PaintModels(painter, list, model);
        if (i == list.items.size()) break;
        ScreenList::Item* item = list.items[i];
        if (item->fade <= 0.002f) continue;
        // The painter's clips are a stack, and just the part that differs is changed: with 1, 2
        // open and 1, 3 wanted, 2 is popped and 3 pushed.
        if (item->clip != (open.empty() ? -1 : open.back())) {
            wanted.clear();
            for (int c = item->clip; c >= 0; c = list.clips[static_cast<size_t>(c)].parent)
                wanted.push_back(c);
            std::reverse(wanted.begin(), wanted.end());
            size_t same = 0;
            while (same < open.size() && same < wanted.size() && open[same] == wanted[same]) same++;
            for (; open.size() > same; open.pop_back()) painter.PopClip();
            for (; open.size() < wanted.size(); open.push_back(wanted[open.size()])) {
                auto& clip = list.clips[static_cast<size_t>(wanted[open.size()])];
                // The clip's rectangle is in its own object's space, so that place is set before
                // the push; the item's place follows below.
                painter.SetPlace(clip.toPixels);
                painter.PushClip(clip.object->GetBox()->LocalRect());
            }
        }
        painter.SetPlace(item->toPixels);
        painter.SetFade(item->fade);
        painter.pixelsPerUnit = item->pixelsPerUnit;
        Guard("Paint", [&] { item->graphic->Paint(painter); });
    }
    // Each push gets its pop before the focus is painted, so no item's clip cuts the focus.
    for (; !open.empty(); open.pop_back()) painter.PopClip();
    PaintFocus(painter);
}

}  // namespace engine
