// The game's window among the others of a desktop: its icon, the full screen, and where it was left.
#pragma once
#include <SDL_events.h>

#include <string>

class PlayersWindow {
public:
    /// Once there is a window: it comes back as it was left, kept in `folder`. A size that was asked for
    /// holds.
    static void Open(const std::string& folder, bool sizeGiven, bool fullScreen);
    static void ToggleFullScreen();
    static void Follow(const SDL_WindowEvent& event);
    /// Once a second, and at the end. A window that is dragged is noted once it has rested.
    static void Remember(bool atEnd = false);
};
