// The drawing side as a whole: a real window, an offscreen picture, or nothing at all.
#pragma once
#include <string>

#include "engine/render/Texture.h"

namespace engine {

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
    static int Width();   ///< pixels
    static int Height();
    static void Resize(int width, int height);
    /// Draws cameras in order, then canvases, and shows the result. World::Frame calls it.
    static void DrawFrame();
    /// The frame as it was drawn last.
    static Picture TakePicture();
    static int DrawCalls();  ///< of the last frame
};

}  // namespace engine
