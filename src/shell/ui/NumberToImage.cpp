/*
 * Adapts labels, boxes and typed text to what a screen needs. NumberToImage reads its label when
 * shown or when told to, and both ways of reading end in ShowDigit(). SetFontColor changes a label
 * on showing and undoes it on hiding, while the fitters and the input limit work through listeners
 * on a box or an input field.
 */
#include "shell/ui/NumberToImage.h"

#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "shell/base/MDebug.h"

FIELDS(ImageArray) { FIELD(sprite); }
FIELDS(NumberToImage, Component) {
    FIELD(image);
    FIELD(imageArray);
    FIELD(UseSameImageArray);
    FIELD(SetBlankToZero);
}
FIELDS(SetFontColor, Component) {
    FIELD(isGradient);
    FIELD(topColor);
    FIELD(bottomColor);
    FIELD(isOutLine);
    FIELD(outLineColor);
    FIELD(outLineDistance);
    FIELD(isShadow);
    FIELD(shadowColor);
    FIELD(shadowDistance);
}
FIELDS(TextParentFitter, Component) {
    FIELD(minSizeOfParent);
    FIELD(offsetOfParent);
}
FIELDS(InputFieldCharacterLitmit, Component) {
    FIELD(inputField);
    FIELD(MaxLimit);
}

// ---- Digits

void NumberToImage::ShowDigit(size_t place, int value, size_t set) {
    // A negative value hides the place and leaves its picture as it was.
    Ref<Image> slot = image.at(place);
    if (value >= 0) slot->SetSprite(imageArray.at(set).sprite.at(static_cast<size_t>(value)));
    slot->Owner().SetOn(value >= 0);
}

void NumberToImage::SetNum2Image() {
    std::string text = Owner().Get<Label>()->Text();
    if (text.empty()) text.push_back('0');
    if (UseSameImageArray)
        Num2ImaUseSame(text);
    else
        Num2Ima(text);
}

void NumberToImage::Num2ImaUseSame(std::string text) {
    size_t places = image.size();
    // Must come before the subtraction below, which is unsigned and would wrap round for a text
    // longer than the row.
    if (text.size() > places) text = std::string(places, '9');
    size_t blanks = places - text.size();
    for (size_t k = 0; k < places; k++) {
        // With four places and "57", k = 0 and 1 are blanks, k = 2 shows 5 and k = 3 shows 7.
        char c = k < blanks ? '0' : text[k - blanks];
        if (c < '0' || c > '9') throw std::invalid_argument("no number: " + text);
        ShowDigit(k, k < blanks && !SetBlankToZero ? -1 : c - '0', 0);
    }
}

// Each part is an index into the set of its own place, so "3*0*-1" shows 3 and 0 and hides the
// third place. Places beyond the last part stay as they are.
void NumberToImage::Num2Ima(const std::string& text) {
    auto parts = Split(text, '*');
    for (size_t k = 0; k < parts.size(); k++) {
        int value;
        if (!ParseInt(parts[k], value)) throw std::invalid_argument("no number: " + text);
        if (value >= 0)
            MDebug::Log(value, static_cast<int>(k), static_cast<int>(imageArray.at(k).sprite.size()));
        ShowDigit(k, value, k);
    }
}

// ---- Effects

void SetFontColor::OnShown() {
    Ref<Label> label = Owner().Get<Label>();
    if (!label) return;
    // Both are saved whichever effects are on, because OnHidden() puts both back without asking.
    ownOutline_ = label->outline;
    ownShadow_ = label->shadow;
    if (isOutLine) {
        label->outline = outLineColor;
        label->outlineOffset = outLineDistance;
    }
    if (isShadow) {
        label->shadow = shadowColor;
        label->shadowOffset = shadowDistance;
    }
    if (isGradient) label->gradient = {topColor, bottomColor};
}
void SetFontColor::OnHidden() {
    Ref<Label> label = Owner().Get<Label>();
    if (!label) return;
    label->gradient.reset();
    label->outlineOffset = label->shadowOffset = {};
    label->outline = ownOutline_;
    label->shadow = ownShadow_;
}

// ---- Sizes

void TextParentFitter::OnShown() {
    Ref<ScreenBox> own = Owner().Get<ScreenBox>();
    // The id outlasts hiding, so showing this again adds no second listener.
    if (own && !listener_) listener_ = own->onResize.Add(this, [this] { Fit(); });
    Fit();
}
void TextParentFitter::Fit() {
    Ref<ScreenBox> own = Owner().Get<ScreenBox>();
    Ref<Object> parent = Owner().Parent();
    if (!own || !parent) return;
    // A text of 100 by 40 gives 160 by 70, which the default minimum raises to 200 by 100; a text
    // 300 wide makes the parent 360 wide.
    Vec2 parentSize = own->Size() + offsetOfParent;
    parent->GetOrAdd<ScreenBox>()->SetSize(
        {std::max(parentSize.x, minSizeOfParent.x), std::max(parentSize.y, minSizeOfParent.y)});
}

/// Remembers the one callback of a fitted box.
class ContentSizeFitterEvent : public Component {
public:
    Callback<float, float> change;

private:
    void OnCreated() override {
        // The listener reads `change` only when it runs, so CallBack() can replace it without
        // adding another listener.
        Owner().GetOrAdd<ScreenBox>()->onResize.Add(this, [this] {
            Vec2 size = Owner().Get<ScreenBox>()->Size();
            if (change) change(size.x, size.y);
        });
    }
};
FIELDS(ContentSizeFitterEvent, Component) {}

void ContentSizeFitterExtensions::CallBack(Ref<Object> fitted, Callback<float, float> change) {
    fitted->GetOrAdd<ContentSizeFitterEvent>()->change = std::move(change);
}

// ---- Typed text

void InputFieldCharacterLitmit::OnFirstFrame() {
    inputField->onChange.Add(this, [this](const std::string& text) { SplitNameByUnicode(text); });
}
void InputFieldCharacterLitmit::SplitNameByUnicode(const std::string& temp) {
    int sum = 0;
    std::u16string kept;
    for (char16_t c : ToUtf16(temp)) {
        sum += c >= 0x100 ? 2 : 1;
        // With a limit of 12, a wide character after a sum of 11 makes 13 and ends the text there,
        // even if a narrow one follows that would have fitted.
        if (sum > MaxLimit) break;
        kept += c;
    }
    inputField->SetText(ToUtf8(kept));
}
