// Base of what is drawn on screens: texts, images, raw pictures.
#pragma once
#include <string>

#include "engine/core/Component.h"

namespace engine {

class Painter;  // engine/ui/Painter.h

class Graphic : public Component {
public:
    Color color;
    /// Takes the touch (and so covers what lies below). Off for mere decoration.
    bool takesTouch = true;
    /// Drawing effect by name: "" plain, "grey" without colours.
    std::string effect;

    void SetColor(Color c) { color = c; }
    void SetAlpha(float a) { color.a = a; }
    /// Draws itself into its box; the colour comes multiplied by group fades.
    virtual void Paint(Painter& painter) = 0;

    /// Multiplied into the colour: how the control that it belongs to shows that it is pressed or can't be.
    Color tint;
    Color Tinted() const { return color * tint; }
};

}  // namespace engine
