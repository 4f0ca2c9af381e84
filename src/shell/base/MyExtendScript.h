// Helpers that the whole game uses: lists as text, small chains on labels and images, rounding.
#pragma once
#include <algorithm>
#include <optional>
#include <stdexcept>

#include "shell/base/MDebug.h"
#include "shell/base/Prelude.h"

namespace engine {
class Image;
class Label;
struct Sprite;
}  // namespace engine

/// A text that is not what it should be.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Text of whole numbers joined by one separator ("3_3_3"). Operations with a text that holds anything else
/// throw FormatError.
namespace MyExtendScript {

/// Empty for an empty text.
List<int> ToIntArray(std::string_view str, char splitChar);
List<float> ToFloatArray(std::string_view str, char splitChar);
std::string ArrayToString(const List<int>& intArray, std::string_view splitChar);
std::string ListToString(const List<int>& list, std::string_view opreatStr);
int AStringToInt(std::string_view str);
inline bool IsNull(std::string_view str) { return str.empty(); }

/// Runs `notNull` when `obj` is there, and hands `obj` on.
template <class T, class F>
const T& NotNull(const T& obj, const F& notNull) {
    if (obj) notNull();
    return obj;
}

/// -1 when there is none.
template <class List, class T>
int IndexOf(const List& objArray, const T& obj) {
    auto found = std::find(std::begin(objArray), std::end(objArray), obj);
    return found == std::end(objArray) ? -1 : static_cast<int>(found - std::begin(objArray));
}

Ref<Label> SetText(Ref<Label> text, std::string context);
Ref<Label> SetText(Ref<Label> text, int context);
Ref<Label> SetText(Ref<Label> text, float context);

/// Shows the sprite at its own size, shrunk into the box when there is one; `forceTo` also enlarges a smaller
/// one.
Ref<Image> SetSprite(Ref<Image> image, std::shared_ptr<const Sprite> sprite,
                     std::optional<Vec2> sizeDelta = {}, bool forceTo = false);
/// The size that SetSprite gives a picture.
Vec2 FitSize(Vec2 native, Vec2 box, bool forceTo);

/// Struck through.
std::string SetDeletLine(std::string_view str);
/// `rgba` names the channel: "r", "g", "b" or "a".
void SetColor(Color& color, std::string_view rgba, float value);

/// `qzff` 0: cut toward zero; 1: cut, plus 1 in every case; 2: halves up, negative ones cut; 3: nearest,
/// halves to the even neighbour; anything else gives 0.
int FloatToInt(float intPut, int qzff);

/// Logs the value and hands it on, so that it can wrap an expression.
template <class T>
const T& ADebug(const T& t, std::string_view addStr = "") {
    Log::Info(MDebugText(t).text + std::string(addStr));
    return t;
}
template <class T>
const T& ADebugError(const T& t) {
    Log::Error(MDebugText(t).text);
    return t;
}

}  // namespace MyExtendScript
