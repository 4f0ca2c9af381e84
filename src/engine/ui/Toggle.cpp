/*
 * Switches toggles on and off, shows the state in their marks and turns the others of a group off
 * when one goes on. Clicks and AllOff go through SetOn, which calls onChange last; groups learn of
 * their toggles through Join.
 */
#include "engine/core/Object.h"
#include "engine/ui/Controls.h"

namespace engine {

void Toggle::OnCreated() {
    if (group) group->Join(*this);
}

void Toggle::OnShown() {
    if (group) group->Join(*this);
    ShowMark();
}

void Toggle::ShowMark() {
    if (!mark) return;
    // A mark on the toggle's own object is switched alone, as switching that object off would take
    // the toggle with it.
    if (&mark->Owner() == &Owner())
        mark->SetEnabled(isOn);
    else
        mark->Owner().SetOn(isOn);
}

void Toggle::SetOn(bool on) {
    if (isOn == on || Destroyed()) return;
    isOn = on;
    ShowMark();
    if (group) {
        // Those that were never shown yet have not joined by themselves.
        for (auto& member : group->Owner().GetAllBelow<Toggle>(true))
            if (member->group == group) group->Join(*member);
        group->Join(*this);
        // Goes over a copy, since each nested SetOn calls Join, which may change toggles_. The
        // others have called onChange before this one does.
        if (on)
            for (auto& other : std::vector(group->toggles_))
                if (other && other != this && other->group == group) other->SetOn(false);
    }
    onChange(isOn);
}

void Toggle::OnClick(const Touch&) {
    if (!CanPress() || (isOn && group && !group->allowNone)) return;
    SetOn(!isOn);
}

void ToggleGroup::Join(Toggle& toggle) {
    std::erase_if(toggles_, [](auto& t) { return !t; });
    if (std::find(toggles_.begin(), toggles_.end(), &toggle) == toggles_.end())
        toggles_.emplace_back(&toggle);
}

// A toggle that changed its group may still be listed here, so its group is compared too.
Ref<Toggle> ToggleGroup::Current() const {
    for (auto& t : toggles_)
        if (t && t->isOn && t->group == this) return t;
    return {};
}

void ToggleGroup::AllOff() {
    for (auto& t : std::vector(toggles_))
        if (t && t->group == this) t->SetOn(false);
}

}  // namespace engine

using namespace engine;
FIELDS(Toggle, Control) {
    FIELD(isOn);
    FIELD_OPTIONAL(mark);
    FIELD_OPTIONAL(group);
    FIELD(onChange);
    OPERATION(SetOn);
}
FIELDS(ToggleGroup) {
    FIELD(allowNone);
    OPERATION(AllOff);
}
