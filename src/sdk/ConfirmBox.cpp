/*
 * Builds a question out of plain engine objects: a half-transparent cover, a board on it, and on
 * the board the text and two buttons. AddPart makes each child with its place and size, AddLabel
 * puts the writing on it. The answer arrives later, through the click handlers.
 */
#include "sdk/ConfirmBox.h"

#include "engine/ui/Box.h"
#include "engine/ui/Controls.h"

namespace {

Ref<Object> AddPart(Object& parent, const char* name, Vec2 place, Vec2 size) {
    Ref<Object> part = Object::Make(name, &parent);
    Ref<Box> box = part->GetOrAdd<Box>();
    box->SetSizeDelta(size);
    box->SetAnchoredPosition(place);
    return part;
}

void AddLabel(Object& object, const std::string& text, float size) {
    Ref<Label> label = object.Add<Label>();
    label->SetText(text);
    label->size = size;
    // A button's label is as large as the button, so it has to let touches through.
    label->takesTouch = false;
}

}  // namespace

void BuildConfirmBox(Object& object, const std::string& text, const std::string& no, const std::string& yes,
                     std::function<void(bool)> answer) {
    object.GetOrAdd<Box>()->Stretch();
    object.GetOrAdd<Image>()->SetColor(Color{0, 0, 0, 0.5f});
    // A little over a third of the screen's height, in its middle.
    Ref<Object> board = AddPart(object, "board", {0, 0}, {640, 260});
    board->Add<Image>()->SetColor(Color{0.16f, 0.2f, 0.28f, 1});
    AddLabel(*AddPart(*board, "text", {0, 40}, {600, 150}), text, 24);
    for (bool which : {false, true}) {
        // Centres at -150 and 150 with a width of 260 leave a gap of 40 between the buttons.
        Ref<Object> button = AddPart(*board, which ? "yes" : "no", {which ? 150.0f : -150.0f, -85}, {260, 56});
        button->Add<Image>()->SetColor(which ? Color{0.2f, 0.55f, 0.35f, 1} : Color{0.4f, 0.43f, 0.5f, 1});
        AddLabel(*AddPart(*button, "label", {0, 0}, {260, 56}), which ? yes : no, 24);
        // Both handlers hold a reference to the whole question, so a click that finds it gone
        // answers nothing. It is closed before `answer` runs, which may therefore put up another
        // one.
        button->Add<Button>()->onClick.Add([box = Ref<Object>(&object), answer, which] {
            if (!box) return;
            box->Destroy();
            box->SetOn(false);
            if (answer) answer(which);
        });
    }
}
