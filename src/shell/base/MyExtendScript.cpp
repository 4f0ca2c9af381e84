/*
 * Turns separated text into lists of numbers and back, sets what labels and images show, and
 * rounds. The setters return the label or image they were given, so that calls can be chained. A
 * part that doesn't parse throws out of the whole conversion, and no partial list comes back.
 */
#include "shell/base/MyExtendScript.h"

#include "engine/content/Assets.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenBox.h"

namespace MyExtendScript {

int AStringToInt(std::string_view str) {
    int value;
    if (!ParseInt(str, value)) throw FormatError("not a whole number: \"" + std::string(str) + "\"");
    return value;
}

List<int> ToIntArray(std::string_view str, char splitChar) {
    List<int> values;
    if (str.empty()) return values;
    for (const std::string& part : Split(str, splitChar)) values.push_back(AStringToInt(part));
    return values;
}

List<float> ToFloatArray(std::string_view str, char splitChar) {
    List<float> values;
    for (const std::string& part : Split(str, splitChar)) {
        float value;
        if (!ParseFloat(part, value)) throw FormatError("not a number: \"" + part + "\"");
        values.push_back(value);
    }
    return values;
}

std::string ArrayToString(const List<int>& intArray, std::string_view splitChar) {
    std::string text;
    for (int value : intArray) {
        // A number's text is never empty, so empty text means only that the first value is still
        // to come.
        if (!text.empty()) text += splitChar;
        text += std::to_string(value);
    }
    return text;
}

std::string ListToString(const List<int>& list, std::string_view opreatStr) {
    return ArrayToString(list, opreatStr);
}

Ref<Label> SetText(Ref<Label> text, std::string context) {
    text->SetText(std::move(context));
    return text;
}
Ref<Label> SetText(Ref<Label> text, int context) { return SetText(text, std::to_string(context)); }
Ref<Label> SetText(Ref<Label> text, float context) { return SetText(text, NumberText(context)); }

// Enlarging needs both sides to be smaller than the box; one side that is too long is enough for
// shrinking. The proportions stay: 200x100 in a 100x100 box becomes 100x50, and so does 50x25 when
// forced.
Vec2 FitSize(Vec2 native, Vec2 box, bool forceTo) {
    bool enlarge = forceTo && native.x < box.x && native.y < box.y;
    bool shrink = native.x > box.x || native.y > box.y;
    if (!enlarge && !shrink) return native;
    // Compares the proportions by multiplying crosswise: the relatively wider picture fills the
    // box's width, any other its height.
    if (native.x * box.y > native.y * box.x) return {box.x, box.x * native.y / native.x};
    return {native.x * box.y / native.y, box.y};
}

Ref<Image> SetSprite(Ref<Image> image, SpritePtr sprite, std::optional<Vec2> sizeDelta, bool forceTo) {
    image->SetSprite(sprite);
    // Comes before the box is applied, as it would undo the fitted size.
    image->SetNativeSize();
    if (sizeDelta && sprite) image->Owner().GetBox()->SetSize(FitSize(sprite->size, *sizeDelta, forceTo));
    return image;
}

std::string SetDeletLine(std::string_view str) {
    std::string struck;
    for (size_t at = 0; at < str.size();) {
        AppendUtf8(struck, NextCodePoint(str, at));
        // U+0336, the combining long stroke, goes behind each code point, so "ab" becomes four
        // code points.
        AppendUtf8(struck, 0x336);
    }
    return struck;
}

void SetColor(Color& color, std::string_view rgba, float value) {
    if (rgba == "r") color.r = value;
    if (rgba == "g") color.g = value;
    if (rgba == "b") color.b = value;
    if (rgba == "a") color.a = value;
}

// For the modes 0 to 3, 2.5 gives 2, 3, 3, 2 and -2.5 gives -2, -1, -2, -2.
int FloatToInt(float intPut, int qzff) {
    int whole = ToInt(intPut);
    switch (qzff) {
        case 0:
            return whole;
        case 1:
            return whole + 1;
        case 2:
            return intPut - static_cast<float>(whole) >= 0.5f ? whole + 1 : whole;
        case 3:
            return RoundToInt(intPut);
        default:
            return 0;
    }
}

}  // namespace MyExtendScript
