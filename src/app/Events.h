// Hands what the window, the keyboard, fingers and gamepads report on to Input.
#pragma once

class Events {
public:
    /// From now on gamepads and typed text are reported too.
    static void Open();
    /// Call it before each frame. While the window can't be seen the game pauses, and this waits. The seconds
    /// that it waited: the game's real clock has them already.
    static double Take();
};
