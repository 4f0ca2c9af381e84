// Fingers, mouse and keys of this frame. A mouse is finger 0.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Input {
public:
    static Vec2 Pointer(int finger = 0);         ///< screen pixels, y up
    static bool PointerPressed(int finger = 0);  ///< in this frame
    static bool PointerHeld(int finger = 0);
    static bool PointerReleased(int finger = 0);  ///< in this frame
    static int FingerCount();                     ///< on the screen, those lifted in this frame too
    static bool IsMouse();  ///< what reported finger 0 last, which can scroll and needs no holding
    /// Keys by name: "Escape", "Space", "A".
    static bool KeyPressed(std::string_view key);
    static std::vector<std::string> PressedKeys();
    /// Its press was answered: nobody else sees it.
    static void UseUp(std::string_view key);
    static bool KeyHeld(std::string_view key);
    /// "Mouse X", "Mouse Y": movement of this frame, 20 pixels make 1. "Wheel": its notches of this frame.
    /// "Horizontal", "Vertical": keys or stick, -1..1.
    static float Axis(std::string_view name);
    static bool AnyPressed();
    /// A mouse has moved or pressed in this run.
    static bool HasMouse();

    // What the window, the gamepad and tests report.
    static void SetPointer(int finger, Vec2 pixel, bool held, bool isMouse = false);
    static void SetMouse(bool there);
    static void SetKey(std::string_view key, bool held);
    static void SetAxis(std::string_view name, float value);
    static void Type(std::string_view utf8);
    static std::string TakeTyped();
    /// Forgets what was pressed, released and moved. World::Frame ends with it.
    static void EndFrame();
    /// The window has lost the keyboard: all that is held is released in this frame.
    static void LetGo();
    static void Clear();  ///< as if nothing had ever been pressed
};

}  // namespace engine
