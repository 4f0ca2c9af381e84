/*
 * Copies a question from a template onto the caller's canvas and reports the tapped button. Show
 * leaves the callback in the box, and both buttons end in Close, which hands over the decision. A
 * screen from MakeTopScreen isn't removed with the box.
 */
#include "sdk/ui/ConfirmBox.h"

#include "engine/content/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

FIELDS(ConfirmBox) {
    FIELD(Text);
    FIELD(Yes);
    FIELD(No);
    OPERATION(BtnOfYes);
    OPERATION(BtnOfNo);
}

Ref<ConfirmBox> ConfirmBox::Show(Object& canvas, const std::string& text, const std::string& no,
                                 const std::string& yes, Callback<bool> answer) {
    Ref<Object> object = Assets::WholeTemplate("Question")->Copy(&canvas);
    object->SetName("Question");
    Ref<ConfirmBox> box = object->Get<ConfirmBox>();
    box->Text->SetText(text);
    box->Yes->GetBelow<Label>(true)->SetText(yes);
    box->No->GetBelow<Label>(true)->SetText(no);
    box->No->SetOn(!no.empty());
    box->answer_ = std::move(answer);
    object->SetOn(true);
    return box;
}

Ref<Object> ConfirmBox::MakeTopScreen(const std::string& name) {
    Ref<Object> screen = Object::Make(name);
    screen->SetLasting();
    screen->Add<Canvas>()->order = 30000;
    return screen;
}

void ConfirmBox::Close(bool yes) {
    // Taken out first: a second tap finds no callback, and this one outlives the box.
    auto answer = std::exchange(answer_, nullptr);
    Owner().SetOn(false);
    Owner().Destroy();
    if (answer) answer(yes);
}
