// The drawing side as a whole: a real window, an offscreen picture, or nothing at all.
#pragma once
#include <functional>
#include <string>

#include "engine/render/Gl.h"
#include "engine/render/Texture.h"

namespace engine {

class Painter;  // engine/ui/Painter.h

struct Pixels;

enum class Display {
    None,       ///< state only; nothing is drawn, no context is made
    Offscreen,  ///< a real context without any display: pictures can be taken
    Window
};

class Graphics {
public:
    /// False, with a log line, when the display can't be had.
    static bool Open(Display display, int width, int height, const std::string& title);
    static void Close();
    static Display Kind();
    static int Width();  ///< pixels
    static int Height();
    static void Resize(int width, int height);  ///< not for a window, which the player sizes
    static void FollowWindow();                 ///< it has another size now
    /// The desktop places a mouse in points. On a fine screen each is several pixels.
    static float PixelsPerPoint();
    /// Draws cameras in order, then canvases, and shows the result. World::Frame calls it.
    static void DrawFrame();
    /// From now on a frame in which nothing has changed is not drawn.
    static void RestWhenStill(bool rest);
    /// The window has lost its picture: the next frame is drawn in any case.
    static void Redraw();
    /// For a frame that only catches up with the time.
    static void SkipNextFrame();
    /// The last frame has waited for the screen's own rhythm.
    static bool WaitedForScreen();
    /// Waits until all that was asked for is drawn.
    static void Finish();
    /// The frame as it was drawn last.
    static Picture TakePicture();
    static int DrawCalls();  ///< of the last frame

    // ---- for the engine's own renderers
    /// Draws all cameras and fills the frame.
    static void SetSceneDrawer(std::function<void()> draw);
    /// Instead of PaintScreens (tests).
    static void SetCanvasDrawer(std::function<void(Painter&)> draw);
    /// The frame that becomes the picture. Screens need no depth, and the quick way of FillFrom wants none.
    static uint32_t Frame();
    /// The texture that it fills.
    static uint32_t Colors();
    /// Fills an area of a frame with a texture, which is stretched to it. Where the processor draws, this
    /// takes a third of what gl::Copy does, and a sixth where nothing is stretched.
    static void FillFrom(uint32_t texture, uint32_t frame, gl::Area area);
    /// Puts pixels into the frame, blue, green, red and alpha each, from its lower left corner on.
    static void FillFrame(const Pixels& pixels);
    static void CountDrawCall() { ++drawCalls_; }
    /// Another one after each Open: what was made on the card before is gone.
    static int DisplayNumber();

private:
    static int drawCalls_;
};

}  // namespace engine
