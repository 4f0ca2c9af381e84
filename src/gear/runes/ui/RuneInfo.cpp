/*
 * Paints one rune cell from the rune and flags handed over, and keeps none of them; a null rune
 * gives an empty cell.
 */
#include "gear/runes/ui/RuneInfo.h"

#include "equipment/ui/GearViews.h"
#include "heroes/rows/RunesData.h"
#include "items/ui/Widgets.h"
#include "shell/UIGameManager.h"

FIELDS(RuneInfo, Component) {
    FIELD(Icon);
    FIELD(Level);
    FIELD(IconBg);
    FIELD(thisImage);
    FIELD(Lock);
    FIELD(button);
    FIELD_OPTIONAL(Remind);
    FIELD_OPTIONAL(Arrows);
}

void RuneInfo::Show(const Shared<RunesData>& rune, bool chosen) {
    thisImage->sprite = GearViews::SpriteOf(chosen ? GearViews::Frame::Chosen : GearViews::Frame::Plain);
    Widgets::Show(IconBg, rune ? UIGameManager::Instance()->SpriteOfQuality[rune->Quality] : nullptr);
    Widgets::Show(Icon, rune ? UIGameManager::BlessIcon[rune->Icon] : nullptr);
    Level->SetText(rune ? "+" + NumberText(rune->Level) : "");
    Lock->SetOn(rune && rune->isLocked);
}

// Show runs first and Lock is set again after it, because here that mark means a closed hole. A
// closed hole is drawn empty even when a rune is passed.
void RuneInfo::ShowHole(const Shared<RunesData>& rune, bool chosen, bool open) {
    Show(open ? rune : nullptr, chosen);
    button->SetInteractable(open);
    Lock->SetOn(!open);
    Remind->SetOn(open && !rune);
}
