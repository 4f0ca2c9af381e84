/*
 * Places the children of an object in a grid, a row or a column, and can size the object's own box
 * to them. Both Arrange methods work alike: Parts collects the children, Begin sizes the box and
 * tells where the content starts, and Put moves a child there. ArrangeChanged runs the shown
 * layouts whose Inputs differ from the sum kept in done_, while ArrangeNow runs the enabled ones
 * below an object without asking. Inner layouts go first, since outer ones need their sizes.
 */
#include "engine/ui/Layout.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/Screens.h"

namespace engine {

// Plain pointers, added by OnShown and taken out by OnHidden; one left behind would dangle.
static std::vector<Layout*> shownLayouts;

void Layout::OnShown() {
    StartScreens();
    // A real sum is as good as never 0, so the next ArrangeChanged runs this layout.
    done_ = 0;
    shownLayouts.push_back(this);
}

void Layout::OnHidden() { std::erase(shownLayouts, this); }

// Not a mere query: labels among the children may resize their boxes here, so sizes read
// afterwards are up to date.
std::vector<ScreenBox*> Layout::Parts() const {
    std::vector<ScreenBox*> parts;
    for (Object* child : ScreenBox::Children(Owner())) {
        ScreenBox* box = child->GetBox();
        if (!box || !(hiddenToo || child->IsOnSelf())) continue;
        if (Ref<Label> label = child->Get<Label>()) label->Fit();
        parts.push_back(box);
    }
    return parts;
}

// A hash over words of four bytes, in which order counts. Positions are left out, so moving a
// child by hand starts no new run.
uint64_t Layout::Inputs() const {
    uint64_t sum = 1469598103934665603u;
    auto add = [&sum](const void* data, size_t size) {
        for (size_t i = 0; i < size; i += 4) {
            uint32_t word = 0;
            // The last word may be short: a bool of one byte fills one byte of it and the others
            // stay 0.
            std::memcpy(&word, static_cast<const char*>(data) + i, std::min<size_t>(4, size - i));
            sum = (sum ^ word) * 1099511628211u;
        }
    };
    for (const FieldInfo& f : GetType().Fields())
        if (f.kind->shape != Shape::Other) add(f.In(dynamic_cast<const void*>(this)), f.kind->size);
    auto size = [&](const ScreenBox& box) {
        Vec2 s = box.Size();
        add(&s, sizeof s);
    };
    if (Owner().GetBox()) size(*Owner().GetBox());
    for (ScreenBox* part : Parts()) {
        // The address goes in as well, so that a swap of two children of the same size is noticed.
        add(&part, sizeof part);
        size(*part);
    }
    return sum;
}

void Layout::ArrangeChanged() {
    if (shownLayouts.empty()) return;
    std::vector<std::pair<int, Ref<Layout>>> inner;
    for (Layout* l : shownLayouts) {
        int depth = 0;
        for (Ref<Object> o = l->Owner().Parent(); o; o = o->Parent()) depth++;
        // The negative depth sorts the deepest first: -4 comes before -1. The Ref lets the loop
        // below notice a layout that went away during a run.
        inner.push_back({-depth, l});
    }
    std::stable_sort(inner.begin(), inner.end(), [](auto& a, auto& b) { return a.first < b.first; });
    // An outer layout may stretch an inner one, which then has to run again.
    for (int round = 0; round < 3; round++) {
        bool changed = false;
        for (auto& [depth, layout] : inner) {
            Layout* l = layout.Get();
            if (!l || !l->IsOn() || l->Inputs() == l->done_) continue;
            Guard("Arrange", [&] { l->Arrange(); });
            // Taken after the run, because Arrange itself changes sizes that are part of the sum;
            // the sum from before would start it again.
            l->done_ = l->Inputs();
            changed = true;
        }
        if (!changed) break;
    }
}

void Layout::ArrangeNow(Object& below) {
    auto arrange = [](auto&& self, Object& o) -> void {
        // The list is asked for anew at each step, so it may change while children are arranged.
        for (size_t i = 0; i < ScreenBox::Children(o).size(); i++) self(self, *ScreenBox::Children(o)[i]);
        if (Ref<Label> label = o.Get<Label>()) label->Fit();
        for (auto& layout : o.GetAll<Layout>())
            if (layout->IsEnabled()) {
                layout->Arrange();
                layout->done_ = layout->Inputs();
            }
    };
    arrange(arrange, below);
    arrange(arrange, below);  // what an outer layout stretched
}

Vec2 Layout::Begin(Vec2 content, bool fitWidth) {
    ScreenBox& box = *Owner().GetBox();
    Vec2 all{content.x + padding.x + padding.z, content.y + padding.y + padding.w}, size = box.Size();
    if (fitContent) {
        if (fitWidth && !box.StretchesX()) size.x = all.x;
        // A stretched direction keeps its size.
        if (!box.StretchesY()) size.y = all.y;
        if (!(size == box.Size())) box.SetSize(size);
    }
    int column = static_cast<int>(align) % 3, row = static_cast<int>(align) / 3;
    Rect rect = box.LocalRect();
    // The free room is shared out by halves: with 100 to spare, column 0 moves the content by 0,
    // column 1 by 50 and column 2 by 100.
    return {rect.x + padding.x + (size.x - all.x) * static_cast<float>(column) / 2,
            rect.Top() - padding.w - (size.y - all.y) * static_cast<float>(row) / 2};
}

// Allows for where the child's origin lies in its box. With the origin in the middle of a box of
// 100 by 40, the corner (10, -5) gives the position (60, -25).
void Layout::Put(ScreenBox& child, Vec2 corner) {
    Rect rect = child.LocalRect();
    child.Owner().SetLocalPosition(
        {corner.x - rect.x, corner.y - rect.Top(), child.Owner().LocalPosition().z});
}

void GridLayout::Arrange() {
    if (!Owner().GetBox()) return;
    std::vector<ScreenBox*> parts = Parts();
    int count = static_cast<int>(parts.size());
    Vec2 step = cellSize + spacing;
    int across = columns;
    if (across <= 0) {
        // One spacing is added because the last cell needs none behind it: 320 wide, with cells of
        // 100 and a spacing of 10, gives 330 / 110 = 3 columns.
        float room = Owner().GetBox()->Size().x - padding.x - padding.z + spacing.x;
        across = step.x > 0 ? std::max(1, static_cast<int>(std::floor(room / step.x + 0.001f))) : 1;
    }
    // Rows are rounded up: 7 children in 3 columns take (7 + 2) / 3 = 3.
    int used = std::min(across, std::max(count, 1)), rows = (count + across - 1) / across;
    Vec2 content{static_cast<float>(used) * step.x - spacing.x,
                 rows ? static_cast<float>(rows) * step.y - spacing.y : 0};
    // The width is fitted only to a fixed number of columns; otherwise the columns were themselves
    // derived from the width.
    Vec2 begin = Begin(content, columns > 0);
    for (int i = 0; i < count; i++) {
        ScreenBox& part = *parts[static_cast<size_t>(i)];
        part.SetSize(cellSize);
        Put(part, {begin.x + static_cast<float>(i % across) * step.x,
                   begin.y - static_cast<float>(i / across) * step.y});
    }
}

void ListLayout::Arrange() {
    if (!Owner().GetBox()) return;
    std::vector<ScreenBox*> parts = Parts();
    if (reverse) std::reverse(parts.begin(), parts.end());
    Vec2 room = Owner().GetBox()->Size();
    room = {room.x - padding.x - padding.z, room.y - padding.y - padding.w};
    float along = 0, across = 0;
    for (ScreenBox* part : parts) {
        if (stretch) {
            part->SetSize(vertical ? Vec2{room.x, part->Size().y} : Vec2{part->Size().x, room.y});
            // A new width may break the lines differently, so the label's height has to be found
            // again before it is added up.
            if (Ref<Label> label = part->Owner().Get<Label>()) label->Fit();
        }
        Vec2 size = part->Size();
        along += (vertical ? size.y : size.x) + spacing;
        across = std::max(across, vertical ? size.x : size.y);
    }
    if (!parts.empty()) along -= spacing;
    // A stretched column took its width from the box, so the box doesn't take it back from the
    // children.
    Vec2 begin = Begin(vertical ? Vec2{across, along} : Vec2{along, across}, !(vertical && stretch));
    int side = vertical ? static_cast<int>(align) % 3 : static_cast<int>(align) / 3;
    for (ScreenBox* part : parts) {
        Vec2 size = part->Size();
        // In a column 200 wide, a child of 120 aligned right has side 2 and moves by 80 * 2 / 2 =
        // 80.
        float aside = (across - (vertical ? size.x : size.y)) * static_cast<float>(side) / 2;
        Put(*part, vertical ? Vec2{begin.x + aside, begin.y} : Vec2{begin.x, begin.y - aside});
        if (vertical)
            begin.y -= size.y + spacing;
        else
            begin.x += size.x + spacing;
    }
}

}  // namespace engine

using namespace engine;
// Inputs goes through the fields of the type, so a setting missing here would start no new run
// when it changes.
FIELDS(Layout) {
    FIELD(padding);
    FIELD(align);
    FIELD(fitContent);
    FIELD(hiddenToo);
    OPERATION(Arrange);
}
FIELDS(GridLayout, Layout) {
    FIELD(cellSize);
    FIELD(spacing);
    FIELD(columns);
}
FIELDS(ListLayout, Layout) {
    FIELD(vertical);
    FIELD(spacing);
    FIELD(stretch);
    FIELD(reverse);
}
