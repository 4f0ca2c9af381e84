/*
 * Answers the controls of a sample panel: what was done is told in a line of text, and pages and a
 * pop-up are switched on and off.
 */
#include "devtools/Gallery.h"

#include "devtools/Arena.h"
#include "engine/ui/Controls.h"

FIELDS(Gallery) {
    FIELD(Said);
    FIELD(Power);
    FIELD(Window);
    FIELD(Pages);
    OPERATION(Say);
    OPERATION(SetPower);
    OPERATION(OpenPage);
    OPERATION(OpenWindow);
    OPERATION(OpenArena);
}

void Gallery::Say(std::string what) { Said->SetText(std::move(what)); }

void Gallery::SetPower(float share) {
    Power->SetValue(share);
    // A share of 0.35 reads "Power 35%".
    Say("Power " + FixedText(share * 100, 0) + "%");
}

void Gallery::OpenPage(int page) {
    // A number that fits no page hides them all.
    for (size_t i = 0; i < Pages.size(); i++) Pages[i]->SetOn(static_cast<int>(i) == page);
}

void Gallery::OpenWindow(bool open) {
    Window->SetOn(open);
    if (!open) return;
    Ref<Object> frame = Window->Find("Frame");
    // Set back to 0.8 at each opening; otherwise a second opening would have nothing left to grow.
    frame->SetLocalScale({0.8f, 0.8f, 1});
    Tween::Scale(frame, {1, 1, 1}, 0.25f).SetEase(Ease::OutBack).SetReal();
}

void Gallery::OpenArena() { Arena::Open(); }
