/*
 * One field at a time takes the keyboard, and `typing` points to it from Focus until Leave.
 * Characters reach Type from OnFrame or, just before a key acts, from Takes; keys go on through
 * TakeKey to Edit. Changes to the text or caret end in ShowText, which also places the caret mark.
 * Caret and first shown position are byte offsets into UTF-8 text and have to stay on character
 * borders, while limits count characters.
 */
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Strings.h"
#include "engine/core/Time.h"
#include "engine/platform/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

static Ref<InputField> typing;

Ref<InputField> InputField::Typing() { return typing; }

bool InputField::Takes(const OnePress& press) {
    // A copy, because Leave clears `typing` while the field is still needed here.
    const Ref<InputField> field = typing;
    if (!field || press.kind == OnePress::Back) return false;
    const Ref<Object> own = &field->Owner();
    // A finger or an up or down key is not used up: false lets it go on to whatever else takes
    // presses. A finger on the field itself keeps the typing going.
    if (press.kind == OnePress::Finger || press.way.y != 0) {
        if (press.button != own) field->Leave();
        if (press.way.y != 0) GiveFocus(own);  // which goes on from there
        return false;
    }
    field->Type(Input::TakeTyped());  // it came before
    // Type calls onChange, and a handler may have ended the typing or removed the field, so both
    // are checked again before the key acts.
    if (field && field->focused_) field->TakeKey(press);
    return true;
}

static size_t Next(const std::string& text, size_t at) {
    if (at < text.size()) NextCodePoint(text, at);
    return at;
}
// Steps back over UTF-8 continuation bytes, which have the form 10xxxxxx. With "é" (C3 A9) and the
// caret at 2, it passes A9 at 1 and stops at 0.
static size_t Previous(const std::string& text, size_t at) {
    if (at == 0) return 0;
    do at--;
    while (at > 0 && (static_cast<unsigned char>(text[at]) & 0xC0) == 0x80);
    return at;
}

void InputField::OnShown() { ShowText(); }

void InputField::SetText(std::string t) {
    if (limit > 0 && TextLength(t) > limit) t = TextPart(t, 0, limit);
    // Setting the same text again calls no onChange, so a handler that writes back what it was
    // given doesn't loop.
    if (t == text) return;
    text = std::move(t);
    caret_ = text.size();
    ShowText();
    onChange(text);
}

void InputField::Focus() {
    if (!CanPress() || focused_) return;
    // The other field is left first, so its onEnd has run before this one becomes `typing`.
    if (typing) typing->Leave();
    typing = this;
    focused_ = true;
    caret_ = text.size();
    blink_ = 0;
    Input::TakeTyped();  // what was typed before belongs to nobody
    ShowText();
}

void InputField::Leave() {
    if (!focused_) return;
    // Cleared before onEnd, so a handler that calls Leave again returns at once.
    focused_ = false;
    if (typing == this) typing = nullptr;
    first_ = 0;
    if (caretMark_) caretMark_->Destroy();
    caretMark_ = nullptr;
    ShowText();
    onEnd(text);
}

void InputField::OnHidden() { Leave(); }
void InputField::OnClick(const Touch&) { Focus(); }

void InputField::Type(std::string_view typed) {
    std::string fresh;
    for (size_t at = 0; at < typed.size();) {
        uint32_t c = NextCodePoint(typed, at);
        if (c == '\r') c = '\n';
        if ((c < ' ' && !(c == '\n' && multiline)) || c == 127 || (digitsOnly && (c < '0' || c > '9')))
            continue;
        AppendUtf8(fresh, c);
    }
    // Only what still fits is kept: with limit 5 and three characters present, typing "abcd" adds
    // "ab". A limit of 0 means none.
    if (limit > 0) fresh = TextPart(fresh, 0, std::max(0, limit - TextLength(text)));
    if (fresh.empty()) return;
    caret_ = std::min(caret_, text.size());
    text.insert(caret_, fresh);
    caret_ += fresh.size();
    blink_ = 0;
    ShowText();
    onChange(text);
}

void InputField::Erase() {
    caret_ = std::min(caret_, text.size());
    size_t from = Previous(text, caret_);
    if (from == caret_) return;
    text.erase(from, caret_ - from);
    caret_ = from;
    blink_ = 0;
    ShowText();
    onChange(text);
}

void InputField::Step(int way) {
    caret_ = way < 0 ? Previous(text, caret_) : Next(text, caret_);
    blink_ = 0;
    ShowText();
}

void InputField::TakeKey(const OnePress& press) {
    if (press.kind == OnePress::Confirm) {
        if (multiline) return Type("\n");
        // Leaving first means that onEnd has received the finished text before the main action is
        // pressed.
        Leave();
        if (Ref<StartsTyping> start = Owner().Get<StartsTyping>()) start->Confirm(press);
        return;
    }
    Edit(press.key);
    held_ = press.key;
    heldFor_ = 0;
}

void InputField::Edit(const std::string& key) {
    if (key == "Backspace") Erase();
    // Deleting forward is a step over the next character and then an erase backwards, so at the
    // end of the text nothing may happen.
    if (key == "Delete" && caret_ < text.size()) {
        Step(1);
        Erase();
    }
    if (key == "Left") Step(-1);
    if (key == "Right") Step(1);
    // The caret is already at the border, so Step moves it no further and only restarts the blink
    // and redraws.
    if (key == "Home") caret_ = 0, Step(-1);
    if (key == "End") caret_ = text.size(), Step(1);
}

void InputField::OnFrame() {
    constexpr float kFirst = 0.4f, kThen = 0.05f;
    if (!focused_) return;
    if (!engine::CanPress(Owner())) return Leave();  // a question may cover it
    std::string typed = Input::TakeTyped();
    if (!typed.empty()) Type(typed);
    heldFor_ += Time::RealDelta();
    // TakeKey sets heldFor_ to 0, so the first repeat comes after 0.4 seconds. Taking off 0.05
    // each time makes the next due 0.05 seconds later, with at most one repeat a frame.
    if (Input::KeyHeld(held_) && heldFor_ >= kFirst) {
        heldFor_ -= kThen;
        Edit(held_);
    }
    blink_ += Time::RealDelta();
    if (caretMark_) caretMark_->SetOn(std::fmod(blink_, 1.f) < 0.5f);
}

void InputField::ShowText() {
    if (!label) return;
    // Read only once: later the label may carry the hint's halved alpha, and reading that back
    // would fade the text further.
    if (!knowsColor_) {
        color_ = label->color;
        knowsColor_ = true;
    }
    label->markup = false;  // what a player types is shown as it stands
    label->typed = !text.empty();
    if (!multiline) {
        label->wrap = false;
        label->Owner().GetOrAdd<Clip>();
    }
    caret_ = std::min(caret_, text.size());
    first_ = multiline ? 0 : std::min(first_, caret_);
    std::string shown = text;
    size_t caret = caret_;
    // Each character becomes one star of one byte, so from here the caret and first_ count
    // characters: "né" with the caret at byte 3 gives two stars and caret 2.
    if (secret) {
        shown = std::string(static_cast<size_t>(TextLength(text)), '*');
        caret = static_cast<size_t>(TextLength(text.substr(0, caret_)));
        first_ = std::min(first_, caret);
    }
    bool empty = text.empty();
    label->SetColor(empty ? color_.WithAlpha(color_.a * 0.5f) : color_);
    if (empty) {
        label->SetText(hint);
        if (focused_) ShowCaret();
        return;
    }
    // A line that is longer than its box is shown from where the caret is still inside.
    ScreenBox* box = label->Owner().GetBox();
    if (!multiline && focused_ && box) {
        float room = box->Size().x;
        // Measuring overwrites the label's text, so the real text has to be set after the loop.
        // The start moves on by one character until the stretch up to the caret fits.
        auto width = [&](size_t from) {
            label->SetText(shown.substr(from, caret - from));
            return label->PreferredSize().x;
        };
        while (first_ < caret && width(first_) > room) first_ = Next(shown, first_);
    }
    label->SetText(shown.substr(first_));
    if (focused_) ShowCaret();
}

void InputField::ShowCaret() {
    ScreenBox* box = label->Owner().GetBox();
    if (!box) return;
    if (!caretMark_) {
        caretMark_ = Object::Make("Caret", &label->Owner());
        caretMark_->Add<ScreenBox>()->SetSize({2, label->size * 1.1f});
        auto mark = caretMark_->Add<Image>();
        mark->color = color_;
        mark->takesTouch = false;
    }
    // Where the next character would stand.
    std::string before = label->text;
    size_t characters = 0;
    if (secret)
        characters = static_cast<size_t>(TextLength(std::string_view(text).substr(0, caret_))) - first_;
    else
        for (size_t at = first_; at < caret_; at = Next(text, at)) characters++;
    // The added space gives a caret at the end of the text a glyph to stand on. The glyph's box is
    // copied out before the old text is put back.
    label->text += " ";
    const TextLayout& laid = label->Laid();
    Rect at = laid.glyphs[std::min(characters, laid.glyphs.size() - 1)].box, rect = box->LocalRect();
    label->text = before;
    caretMark_->SetLocalPosition({rect.x + at.x, rect.Top() + at.y + at.h * 0.35f, 0});
}

}  // namespace engine

using namespace engine;
FIELDS(InputField, Control) {
    FIELD(text);
    FIELD(limit);
    FIELD(digitsOnly);
    FIELD(secret);
    FIELD(multiline);
    FIELD(hint);
    FIELD(label);
    FIELD(onChange);
    FIELD(onEnd);
    OPERATION(SetText);
    OPERATION(Focus);
    OPERATION(Leave);
}
