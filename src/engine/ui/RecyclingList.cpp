#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

// The list's own object is the content that the view moves; its box is as high as all entries together. Cells
// hang from its upper edge.

Ref<Object> RecyclingList::CellOf(int index) const {
    for (auto& c : cells_)
        if (c.index == index) return c.object;
    return {};
}

/// A cell for the entry: a spare one of the same template, or a new copy.
Ref<Object> RecyclingList::Take(int index) {
    Ref<Object> source = choose ? choose(index) : nullptr;
    if (!source) source = cell;
    if (!source) return {};
    Ref<Object> object;
    for (size_t i = 0; i < spare_.size() && !object; i++)
        if (spare_[i].source == source) {
            object = spare_[i].object;
            spare_.erase(spare_.begin() + static_cast<std::ptrdiff_t>(i));
        }
    if (!object) object = source->Copy(&Owner());
    cells_.push_back({index, object, source});
    return object;
}

/// Fills the cell with its entry and takes its height; true when that is another one than expected.
bool RecyclingList::Bind(Cell& c) {
    Ref<Object> object = c.object;
    int index = c.index;
    object->SetOn(true);
    if (bind) Guard("RecyclingList.bind", [&] { bind(*object, index); });
    if (!object || !object->GetBox() || index >= count_) return false;
    Layout::ArrangeNow(*object);
    float height = object->GetBox()->Size().y;
    return std::exchange(heights_[static_cast<size_t>(index)], height) != height;
}

void RecyclingList::SetCount(int count) {
    count_ = std::max(0, count);
    float guess =
        heights_.empty() ? (cell && cell->GetBox() ? cell->GetBox()->Size().y : 50) : heights_.back();
    heights_.resize(static_cast<size_t>(count_), guess);
    Fill();
}

void RecyclingList::Clear() {
    count_ = 0;
    heights_.clear();
    Fill();
}

void RecyclingList::RefillFromStart() {
    if (view) view->ScrollToTop();
    Refresh();
    if (view) view->ScrollToTop();
}

void RecyclingList::RefillFromEnd() {
    // The last entries get their real heights only once they are seen; then the end lies elsewhere.
    for (int i = 0; i < 4 && view; i++) {
        view->SetPlace({0, 0});
        i == 0 ? Refresh() : Fill();
    }
    if (view) view->SetPlace({0, 0});
}

void RecyclingList::Refresh() {
    for (size_t i = 0; i < cells_.size(); i++)
        if (cells_[i].object && cells_[i].index < count_) Bind(cells_[i]);
    Fill();
}

void RecyclingList::Fill() {
    ScreenBox* box = Owner().GetBox();
    if (!box || !view || !view->Window().GetBox()) return;
    // A new height above what is seen would push it down; the content is moved against that.
    for (int round = 0; round < 4; round++) {
        std::vector<float> tops(heights_.size() + 1);
        for (size_t i = 0; i < heights_.size(); i++) tops[i + 1] = tops[i] + heights_[i] + spacing;
        float all = heights_.empty() ? 0 : tops.back() - spacing;
        if (box->Size().y != all) {
            float upper = Owner().LocalPosition().y + box->LocalRect().Top();
            box->SetSize({box->Size().x, all});
            Vec3 at = Owner().LocalPosition();
            Owner().SetLocalPosition({at.x, upper - box->LocalRect().Top(), at.z});
        }
        Rect seen = view->Window().GetBox()->LocalRect();
        float upper = Owner().LocalPosition().y + box->LocalRect().Top() - seen.Top();  // scrolled out above
        int first = 0, end = 0;
        while (first < count_ && tops[static_cast<size_t>(first) + 1] - spacing <= upper) first++;
        for (end = first; end < count_ && tops[static_cast<size_t>(end)] < upper + seen.h;) end++;

        for (size_t i = cells_.size(); i-- > 0;) {
            Cell& c = cells_[i];
            if (c.object && c.index >= first && c.index < end) continue;
            if (c.object) {
                c.object->SetOn(false);
                spare_.push_back(c);
            }
            cells_.erase(cells_.begin() + static_cast<std::ptrdiff_t>(i));
        }
        bool changed = false;
        float above = 0;
        const int count = count_;
        for (int i = first; i < end; i++) {
            if (CellOf(i)) continue;
            float before = heights_[static_cast<size_t>(i)];
            if (!Take(i)) return;
            Cell fresh = cells_.back();
            changed |= Bind(fresh);
            if (count_ != count) return;  // the entry's own filling has changed the list, and filled it anew
            if (tops[static_cast<size_t>(i)] < upper) above += heights_[static_cast<size_t>(i)] - before;
        }
        if (changed && above != 0 && upper > 0) {
            Vec3 at = Owner().LocalPosition();
            Owner().SetLocalPosition({at.x, at.y + above, at.z});
        }
        if (!changed) {
            Rect own = box->LocalRect();
            for (auto& c : cells_)
                if (ScreenBox* b = c.object ? c.object->GetBox() : nullptr)
                    c.object->SetLocalPosition(
                        {c.object->LocalPosition().x,
                         own.Top() - tops[static_cast<size_t>(c.index)] - b->LocalRect().Top(),
                         c.object->LocalPosition().z});
            return;
        }
    }
}

void RecyclingList::OnLateFrame() { Fill(); }

}  // namespace engine

using namespace engine;
FIELDS(RecyclingList) {
    FIELD(view);
    FIELD_OPTIONAL(cell);
    FIELD(spacing);
    OPERATION(Clear);
    OPERATION(RefillFromStart);
    OPERATION(RefillFromEnd);
    OPERATION(Refresh);
}
