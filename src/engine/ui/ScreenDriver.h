// Uses the screens as a finger would, for tests, scripts and the tour: pointer and keys go through Input, so
// that all the real hit testing runs. Each call plays the frames that it takes.
//
//     EXPECT_EQ(ScreenDriver::Press("Start"), "");   // or "Start is covered by Mask"
//
// A control is named by its object's name, by a path of names (those between may be left out:
// "Bag_Window/Close"), or by the text that is seen on it. Of several, the topmost one that can be pressed is
// meant.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

class ScreenDriver {
public:
    /// Every operation answers "" when it was done, or says what stood in the way.
    static std::string Press(std::string_view what);
    static std::string Press(Object& what);
    static std::string Hold(std::string_view what, float seconds);
    /// Taps an input field and types in place of what it holds.
    static std::string Type(std::string_view field, std::string_view text);
    static std::string Drag(std::string_view from, std::string_view to);
    static std::string Drag(std::string_view from, Vec2 byPixels);
    static void Drag(Vec2 fromPixel, Vec2 toPixel, float seconds = 0.3f);
    static void PressKey(std::string_view key);

    /// None when there is nothing of that name or text, hidden ones included.
    static Ref<Object> Find(std::string_view what);
    /// "" when a finger can press it now, or why not. Scrolls lists that it lies in.
    static std::string WhyNot(Object& what);
    /// Paths of all that can be pressed now, topmost first, each with the text on it: Main/Start "Start the
    /// game".
    static std::vector<std::string> Pressable();
    static std::string PathOf(const Object& object);
};

}  // namespace engine
