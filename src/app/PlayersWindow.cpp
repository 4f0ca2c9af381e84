#include "app/PlayersWindow.h"

#include <SDL.h>

#include <algorithm>
#include <cstdio>

#include "engine/content/Assets.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"

using namespace engine;

static std::string file;  ///< "x y width height maximized fullscreen"; "" without a window
static SDL_Rect place{};  ///< as it lies on the desktop while it neither fills the screen nor is maximized
static constexpr const char* kForm = "%d %d %d %d %d %d";

/// There is only one.
static SDL_Window* Window() { return SDL_GL_GetCurrentWindow(); }
static bool Is(Uint32 flag) { return (SDL_GetWindowFlags(Window()) & flag) != 0; }

static void ShowIcon() {
    const SpritePtr icon = Assets::GetSprite("game-icon");
    if (!icon) return;
    Picture picture = icon->texture->Pixels();
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        picture.pixels.data(), picture.width, picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(Window(), surface);
    SDL_FreeSurface(surface);
}

/// Moves the whole place onto the screen that it lies on, or next to; false when that one has no room for it.
static bool MoveOntoScreen(SDL_Rect& wanted) {
    int title = 0;
    SDL_GetWindowBordersSize(Window(), &title, nullptr, nullptr, nullptr);
    SDL_Rect screen;
    if (SDL_GetDisplayUsableBounds(SDL_GetRectDisplayIndex(&wanted), &screen) != 0 || wanted.w > screen.w ||
        wanted.h + title > screen.h)
        return false;
    wanted.x = std::clamp(wanted.x, screen.x, screen.x + screen.w - wanted.w);
    wanted.y = std::clamp(wanted.y, screen.y + title, screen.y + screen.h - wanted.h);
    return true;
}

/// Two thirds of the screen's width, as 1280 x 720 are of most screens, and at least those where they fit in.
static void FollowScreen() {
    SDL_Rect screen;
    if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(Window()), &screen) != 0) return;
    const int most = std::min(screen.w, screen.h * 8 / 9 * 16 / 9);  // with room for the title bar
    const int width = std::min(std::max(screen.w * 2 / 3, place.w), most), height = width * 9 / 16;
    place = {screen.x + (screen.w - width) / 2, screen.y + (screen.h - height) / 2, width, height};
    SDL_SetWindowSize(Window(), place.w, place.h);
    SDL_SetWindowPosition(Window(), place.x, place.y);
}

void PlayersWindow::Open(const std::string& folder, bool sizeGiven, bool fullScreen) {
    if (!Window()) return;
    file = folder + "/window.txt";
    ShowIcon();
    SDL_PumpEvents();  // brings the frame's widths: without them the window would move by these at each start
    SDL_GetWindowPosition(Window(), &place.x, &place.y);
    SDL_GetWindowSize(Window(), &place.w, &place.h);
    std::string text;
    SDL_Rect left;
    int maximized = 0, filled = 0;
    const bool known =
        !sizeGiven && Files::Read(file, text) &&
        std::sscanf(text.c_str(), kForm, &left.x, &left.y, &left.w, &left.h, &maximized, &filled) == 6 &&
        left.w >= 320 && left.h >= 180 && left.w <= 8192 && left.h <= 8192 && MoveOntoScreen(left);
    if (known) {
        place = left;
        SDL_SetWindowSize(Window(), left.w, left.h);
        SDL_SetWindowPosition(Window(), left.x, left.y);
    } else if (!sizeGiven) {
        FollowScreen();
    }
    if (maximized) SDL_MaximizeWindow(Window());
    if (fullScreen || filled) ToggleFullScreen();
}

void PlayersWindow::ToggleFullScreen() {
    // Back from the full screen to a maximized window, Wayland finds its frame too high and ends the program.
    if (Is(SDL_WINDOW_MAXIMIZED) && SDL_GetCurrentVideoDriver() == std::string("wayland"))
        SDL_RestoreWindow(Window());
    if (!file.empty())
        SDL_SetWindowFullscreen(Window(), Is(SDL_WINDOW_FULLSCREEN) ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void PlayersWindow::Follow(const SDL_WindowEvent& event) {
    if (file.empty() || Is(SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MAXIMIZED | SDL_WINDOW_MINIMIZED)) return;
    // What the event says may be older than the place that Open() gave the window.
    if (event.event == SDL_WINDOWEVENT_MOVED) SDL_GetWindowPosition(Window(), &place.x, &place.y);
    if (event.event == SDL_WINDOWEVENT_SIZE_CHANGED) SDL_GetWindowSize(Window(), &place.w, &place.h);
}

void PlayersWindow::Remember(bool atEnd) {
    if (file.empty() || !Window()) return;
    static std::string seen, kept;
    char text[100];
    std::snprintf(text, sizeof text, kForm, place.x, place.y, place.w, place.h, Is(SDL_WINDOW_MAXIMIZED),
                  Is(SDL_WINDOW_FULLSCREEN));
    const bool rests = text == std::exchange(seen, text);
    if ((rests || atEnd) && text != std::exchange(kept, text)) Files::Write(file, text);
}
