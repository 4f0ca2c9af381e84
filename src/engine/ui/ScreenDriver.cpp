/*
 * Works the game's screens as a player's hand would. Find looks up a path or a shown text, WhyNot
 * looks for a pixel where a press reaches the object, and the pointer or key is then set in Input
 * while Play runs the world's frames. Calls that can fail answer with the problem, or with an
 * empty string. Frames can destroy objects, so what is needed after them is held by Ref and
 * checked again.
 */
#include "engine/ui/ScreenDriver.h"

#include "engine/core/Strings.h"
#include "engine/core/World.h"
#include "engine/platform/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/Screens.h"
#include "engine/ui/Touches.h"

namespace engine {

// A tap takes 0.1 s, and a hand needs longer than that until the next one.
static constexpr float kStep = 0.05f;

// Cuts the time into frames of at most kStep: 0.12 s become 0.05, 0.05 and 0.02. A rest of up to a
// millisecond is taken for rounding and runs no frame.
static void Play(float seconds) {
    for (; seconds > 0.001f; seconds -= kStep) World::Frame(std::min(seconds, kStep));
}

std::string ScreenDriver::PathOf(const Object& object) {
    std::string path = object.Name();
    for (Ref<Object> o = object.Parent(); o; o = o->Parent()) path = o->Name() + "/" + path;
    return path;
}

// The last part must be the object's own name, but parents may be left out between the parts.
// "Menu/Play" fits Menu/Panel/Play: Play is the object itself, Panel is passed over, and Menu ends
// the search.
static bool Named(const Object& object, std::string_view path) {
    const Object* o = &object;
    while (true) {
        size_t slash = path.rfind('/');
        std::string_view name = slash == std::string_view::npos ? path : path.substr(slash + 1);
        if (o == &object && o->Name() != name) return false;
        while (o && o->Name() != name) o = o->Parent().Get();
        if (!o) return false;
        if (slash == std::string_view::npos) return true;
        path = path.substr(0, slash);
        o = o->Parent().Get();
        if (!o) return false;
    }
}

static std::string Plain(const std::string& text) {
    std::string plain;
    bool tag = false;
    for (char c : text) {
        if (c == '<') tag = true;
        if (!tag) plain += c;
        if (c == '>') tag = false;
    }
    return plain;
}

static bool Shows(const Object& object, std::string_view text) {
    Ref<Label> label = object.Get<Label>();
    return label && (label->text == text || Plain(label->text) == text);
}

/// The object that would get the press at one of a few points of its box; what lies there instead, if not.
static bool PointOn(Object& what, Vec2& point, Ref<Object>& cover) {
    Object* wanted = TouchedFrom(&what);
    Rect box = what.GetBox()->LocalRect();
    Mat4 toPixels = ToPixels(what);
    // The middle comes first; the others help where something covers only a part. In a box from
    // -50 to 50 the second point lies at -25.
    for (Vec2 share : {Vec2{.5f, .5f}, Vec2{.25f, .5f}, Vec2{.75f, .5f}, Vec2{.5f, .2f}, Vec2{.5f, .8f}}) {
        Vec3 p = toPixels.Point({box.x + box.w * share.x, box.y + box.h * share.y, 0});
        Ref<Object> there = ScreenObjectAt({p.x, p.y});
        if (there && wanted && TouchedFrom(there.Get()) == wanted) {
            point = {p.x, p.y};
            return true;
        }
        if (!cover) cover = there;
    }
    return false;
}

// Goes from the innermost list outwards and measures anew for each, since moving one list shifts
// the object within those around it.
static void BringIntoSight(Object& what) {
    for (Ref<ScrollView> list = what.GetAbove<ScrollView>(); list;) {
        if (list->content && (what.IsBelow(list->content.Get()))) {
            Object& window = list->Window();
            Rect view = window.GetBox()->LocalRect(), own = what.GetBox()->LocalRect();
            Vec3 low = window.LocalPoint(what.WorldPoint({own.x, own.y, 0}));
            Vec3 high = window.LocalPoint(what.WorldPoint({own.Right(), own.Top(), 0}));
            // Just far enough to bring the edge inside: in a view from -100 to 100, a box from 120
            // to 160 has to go by -60. Where both edges stick out, the left and the upper one
            // count.
            Vec2 way;
            if (low.x < view.x)
                way.x = view.x - low.x;
            else if (high.x > view.Right())
                way.x = view.Right() - high.x;
            if (high.y > view.Top())
                way.y = view.Top() - high.y;
            else if (low.y < view.y)
                way.y = view.y - low.y;
            if (!(way == Vec2{})) list->Move(way);
        }
        Ref<Object> up = list->Owner().Parent();
        list = up ? up->GetAbove<ScrollView>() : nullptr;
    }
}

// With an empty answer, point is a pixel to press. The box is checked early because the later
// steps read it. Unless scroll is false, this also moves the lists around the object.
static std::string WhyNot(Object& what, Vec2& point, bool scroll = true) {
    const std::string& name = what.Name();
    if (!what.IsOn()) return name + " is hidden";
    if (!what.GetBox()) return name + " is no part of a screen";
    Object* target = TouchedFrom(&what);
    if (!target) return name + " is nothing that takes a press";
    if (scroll) BringIntoSight(what);
    Ref<Object> cover;
    if (!PointOn(what, point, cover)) {
        Vec2 middle = ScreenPointOf(what);
        Rect screen{0, 0, static_cast<float>(Graphics::Width()), static_cast<float>(Graphics::Height())};
        if (!screen.Contains(middle)) return name + " is outside of the screen";
        return cover ? name + " is covered by " + cover->Name() : name + " lets touches through";
    }
    for (auto& control : target->GetAll<Control>())
        if (!control->CanPress()) return target->Name() + " can't be pressed now";
    return "";
}

/// Who sees what has come up presses it only then.
static bool IsNew(Object& what, Vec2 point) {
    // Puts a made-up tap at this point to IsMeantFor. What is hidden or has no touch target counts
    // as new only while the whole page does.
    Object* touched = what.IsOn() ? TouchedFrom(&what) : nullptr;
    const OnePress tap{.kind = OnePress::Finger, .at = point, .button = ButtonFrom(touched)};
    return IsPageNew() || (touched && !tap.IsMeantFor(*touched));
}

std::string ScreenDriver::WhyNot(Object& what) {
    Vec2 point;
    const std::string problem = engine::WhyNot(what, point);
    return problem.empty() && IsNew(what, point) ? what.Name() + " has only just come up" : problem;
}

Ref<Object> ScreenDriver::Find(std::string_view what) {
    // Names go before texts, what can be pressed before what is only seen, and that before what is hidden.
    struct Found {
        int rank;
        Ref<Object> object;
    };
    // A name ranks 0 and a text 1, with 10 added for what can't be pressed and 20 for what is
    // hidden. So a pressable text (1) beats a covered object of that name (10), and that one beats
    // a hidden one (20).
    std::vector<Found> found;
    std::function<void(Object&)> search = [&](Object& o) {
        bool named = Named(o, what);
        if (named || Shows(o, what)) found.push_back({named ? 0 : 1, &o});
        for (size_t i = 0; i < ScreenBox::Children(o).size(); i++) search(*ScreenBox::Children(o)[i]);
    };
    for (auto& top : World::TopObjects()) search(*top);
    Vec2 point;
    // A single find needs no ranking. The check runs without scrolling, so that a mere search
    // moves no list.
    if (found.size() > 1)
        for (auto& f : found) {
            if (!f.object->IsOn())
                f.rank += 20;
            else if (!engine::WhyNot(*f.object, point, false).empty())
                f.rank += 10;
        }
    Found* best = nullptr;
    for (auto& f : found)
        if (!best || f.rank <= best->rank) best = &f;  // later ones lie on top
    return best ? best->object : nullptr;
}

// The frames after the release let it be seen. Without them the next tap could set the pointer
// down again before any frame had found it up.
static void Tap(Vec2 point, float seconds) {
    Input::SetPointer(0, point, true);
    Play(seconds);
    Input::SetPointer(0, point, false);
    Play(3 * kStep);
}

static std::string TapOn(Ref<Object> what, float seconds) {
    // While the object is new, one frame is played and everything is checked again, as it may have
    // moved or gone. WhyNot has to come before IsNew, because it finds the point that IsNew asks
    // about.
    for (; what; Play(kStep)) {
        Vec2 point;
        const std::string problem = WhyNot(*what, point);
        if (IsNew(*what, point)) continue;
        if (problem.empty()) Tap(point, seconds);
        return problem;
    }
    return "it is gone";
}

static std::string Nothing(std::string_view what) { return "there is no " + std::string(what); }

static std::string TapOn(std::string_view what, float seconds) {
    while (IsPageNew()) Play(kStep);
    const Ref<Object> found = ScreenDriver::Find(what);
    return found ? TapOn(found, seconds) : Nothing(what);
}

std::string ScreenDriver::Press(Object& what) { return TapOn(&what, 2 * kStep); }
std::string ScreenDriver::Press(std::string_view what) { return TapOn(what, 2 * kStep); }
std::string ScreenDriver::Hold(std::string_view what, float seconds) { return TapOn(what, seconds); }

std::string ScreenDriver::Type(std::string_view field, std::string_view text) {
    Ref<Object> found = Find(field);
    if (!found) return Nothing(field);
    Ref<InputField> input = found->GetAbove<InputField>();
    if (!input) return found->Name() + " is no input field";
    std::string problem = Press(input->Owner());
    if (!problem.empty()) return problem;
    if (!input || !input->HasFocus()) return found->Name() + " doesn't take the keyboard";
    // The new text replaces the old one. Erasing can set off listeners, so the field itself is
    // checked again each time.
    while (input && !input->Text().empty()) {
        size_t before = input->Text().size();
        input->Erase();
        if (input && input->Text().size() >= before) break;  // a listener puts it back
    }
    Input::Type(text);
    Play(kStep);
    return "";
}

void ScreenDriver::Drag(Vec2 from, Vec2 to, float seconds) {
    Input::SetPointer(0, from, true);
    Play(kStep);
    // One move for each kStep, but at least two: 0.2 s give four, to a quarter, a half, three
    // quarters and the whole way.
    int steps = std::max(2, static_cast<int>(seconds / kStep));
    for (int i = 1; i <= steps; i++) {
        Input::SetPointer(0, from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)), true);
        Play(kStep);
    }
    Play(kStep);
    Input::SetPointer(0, to, false);
    Play(kStep);
}

std::string ScreenDriver::Drag(std::string_view from, Vec2 by) {
    Ref<Object> found = Find(from);
    if (!found) return Nothing(from);
    Vec2 point;
    std::string problem = engine::WhyNot(*found, point);
    if (problem.empty()) Drag(point, point + by);
    return problem;
}

std::string ScreenDriver::Drag(std::string_view from, std::string_view to) {
    Ref<Object> found = Find(from), goal = Find(to);
    if (!found || !goal) return Nothing(found ? to : from);
    Vec2 point;
    std::string problem = engine::WhyNot(*found, point);
    // The goal's place is read only after WhyNot, whose scrolling may have moved it. Its middle is
    // taken as it is, even if something covers it.
    if (problem.empty()) Drag(point, ScreenPointOf(*goal));
    return problem;
}

void ScreenDriver::PressKey(std::string_view key) {
    Input::SetKey(key, true);
    Play(kStep);
    // The release needs a frame of its own, or a second call would set the key down again before
    // any frame had seen it up.
    Input::SetKey(key, false);
    Play(kStep);
}

std::vector<std::string> ScreenDriver::Pressable() {
    std::vector<Object*> seen;
    for (ScreenList::Item* item : ScreenList::Gather().items)
        if (Object* o = TouchedFrom(item->object); o && std::find(seen.begin(), seen.end(), o) == seen.end())
            seen.push_back(o);
    std::vector<std::string> paths;
    for (size_t i = seen.size(); i-- > 0;) {
        Ref<Object> cover;
        Vec2 point;
        auto controls = seen[i]->GetAll<Control>();
        bool can = std::all_of(controls.begin(), controls.end(), [](auto& c) { return c->CanPress(); });
        // Nothing is scrolled here, so an entry that Press could still bring into sight may be
        // left out.
        if (!can || !seen[i]->GetBox() || !PointOn(*seen[i], point, cover)) continue;
        Ref<Label> label = seen[i]->GetBelow<Label>();
        paths.push_back(PathOf(*seen[i]) + (label ? " \"" + Plain(label->text) + "\"" : ""));
    }
    return paths;
}

}  // namespace engine
