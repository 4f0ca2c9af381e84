// All visible canvases as one picture: what the renderer paints and what a finger can touch.
#pragma once

namespace engine {

class Painter;

/// Paints all visible canvases, lowest draw order first. Graphics::DrawFrame calls it after the cameras.
void PaintScreens(Painter& painter);

}  // namespace engine
