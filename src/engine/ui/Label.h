// Text on a screen. Takes <color=#RRGGBB[AA]|red|...>, <size=n>, <b>, <i> and inline pictures <sprite=NAME>;
// markup that is no such tag is shown as it stands.
#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

enum class TextAlign { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

class Label : public Graphic {
public:
    std::string text;
    float size = 24;
    TextAlign align = TextAlign::Center;
    bool wrap = true;
    bool markup = true;
    bool bestFit = false;       ///< shrinks the size until the text fits, down to minSize
    float minSize = 10;
    float lineSpacing = 1;
    bool bold = false;
    Color outline = Color{0, 0, 0, 0};  ///< alpha 0: none
    Color shadow = Color{0, 0, 0, 0};

    const std::string& Text() const { return text; }
    void SetText(std::string t) { text = std::move(t); }
    /// Size the text wants; `width` 0: without wrapping.
    Vec2 PreferredSize(float width = 0) const;
    int LineCount() const;
    void Paint(Painter& painter) override;

    /// Changes single characters: called with the corner colours of each visible character before drawing.
    std::function<void(int character, Color (&corners)[4])> recolor;
};

}  // namespace engine
