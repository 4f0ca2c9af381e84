/*
 * Lists what is wrong with the screens as they stand now. FindScreenFaults fills the shared
 * ScreenList through Gather and measures the labels in it, then goes through the controls of the
 * world, and last adds the names of pictures that are missing. CheckText and CheckControl append
 * to the one vector that they are handed, so the lines come out in that order.
 */
#include "engine/ui/ScreenFaults.h"

#include "engine/content/Assets.h"
#include "engine/core/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Painter.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/Screens.h"

namespace engine {

static std::string SizeText(Vec2 size) {
    return NumberText(RoundToInt(size.x)) + " x " + NumberText(RoundToInt(size.y));
}

static void CheckText(const Label& label, std::vector<std::string>& faults) {
    const Object& object = label.Owner();
    if (label.text.empty() || label.color.a <= 0 || object.GetAbove<InputField>()) return;
    const Vec2 box = object.GetBox()->Size();
    const TextLayout& laid = label.Laid();
    // A line is higher than its letters: that much may stand out unseen.
    const float air = laid.fontSize * 0.35f;
    // A box side of 0 or less sets no limit. Across, one unit too much is let pass; in height,
    // font size 20 gives 7 units of air, so a box 30 high takes a text of up to 37.
    if ((box.x > 0 && laid.size.x > box.x + 1) || (box.y > 0 && laid.size.y > box.y + air))
        faults.push_back(ScreenDriver::PathOf(object) + ": \"" + label.text + "\" needs " +
                         SizeText(laid.size) + ", its box has " + SizeText(box));
}

// One reason on the object or on anything above it is enough: the tag, a clip that may cut it on
// purpose, or a fade group that makes it invisible.
static bool MayLeaveTheScreen(Ref<Object> object) {
    for (; object; object = object->Parent()) {
        Ref<FadeGroup> group = object->Get<FadeGroup>();
        if (object->Tag() == "roams" || object->Get<Clip>() || (group && group->alpha <= 0)) return true;
    }
    return false;
}

static void CheckControl(Object& object, Rect screen, std::vector<std::string>& faults) {
    if (!object.GetBox() || !object.GetAbove<Canvas>() || MayLeaveTheScreen(&object)) return;
    const Rect box = object.GetBox()->LocalRect();
    const Mat4 toPixels = ToPixels(object);
    const Vec3 a = toPixels.Point({box.x, box.y, 0}), b = toPixels.Point({box.Right(), box.Top(), 0});
    // A control as wide or as high as the whole screen may stand over the edges, as a backdrop
    // does.
    const bool isCover = std::abs(a.x - b.x) >= screen.w || std::abs(a.y - b.y) >= screen.h;
    constexpr float kSlack = 2;  // pixels
    const Rect allowed{-kSlack, -kSlack, screen.w + 2 * kSlack, screen.h + 2 * kSlack};
    if (!isCover && !(allowed.Contains({a.x, a.y}) && allowed.Contains({b.x, b.y})))
        faults.push_back(ScreenDriver::PathOf(object) + " leaves the screen");
}

std::vector<std::string> FindScreenFaults() {
    std::vector<std::string> faults;
    ScreenList& list = ScreenList::Gather();
    for (ScreenList::Item* item : list.items)
        if (item->fade > 0 && PartsOf(*item->graphic) & part::kLabel)
            CheckText(static_cast<Label&>(*item->graphic), faults);
    for (auto& control : World::FindAll<Control>())
        if (control->IsOn()) CheckControl(control->Owner(), list.ClipPixels(-1), faults);
    for (auto& name : Assets::TakeMissingPictures()) faults.push_back("there is no picture \"" + name + "\"");
    return faults;
}

}  // namespace engine
