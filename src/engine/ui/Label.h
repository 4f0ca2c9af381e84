// Text on a screen. Takes <color=#RRGGBB[AA]|red|...>, <size=n>, <b>, <i> and inline pictures <sprite=NAME>;
// markup that is no such tag is shown as it stands.
#pragma once
#include <memory>
#include <optional>

#include "engine/ui/Graphic.h"

namespace engine {

struct TextLayout;  // engine/ui/Painter.h

enum class TextAlign { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

class Label : public Graphic {
public:
    std::string text;    ///< as given; Drawn() tells what is seen
    bool typed = false;  ///< written by a player: drawn as it stands, for the catalogue is not asked
    std::string topic;   ///< tells texts apart that are the same and mean different things
    float size = 24;
    TextAlign align = TextAlign::Center;
    bool wrap = true;
    bool markup = true;
    bool bestFit = false;  ///< shrinks the size until the text fits, down to minSize
    float minSize = 10;
    float lineSpacing = 1;
    bool bold = false;
    Color outline = Color{0, 0, 0, 0};  ///< alpha 0: none
    Color shadow = Color{0, 0, 0, 0};
    // The box takes the size of the text, before layouts and before drawing. Only `fitHeight`: wraps at the
    // box's width.
    bool fitWidth = false, fitHeight = false;

    const std::string& Text() const { return text; }
    void SetText(std::string t) { text = std::move(t); }
    /// What the screen shows in place of the text: its good English (engine/ui/Catalogue.h).
    const std::string& Drawn() const;
    /// Size the text wants; `width` 0: without wrapping.
    Vec2 PreferredSize(float width = 0) const;
    int LineCount() const;
    void Fit();
    /// The text as it is laid out in the box. Kept until something that it depends on changes.
    const TextLayout& Laid(float pixelsPerUnit = 1) const;
    void Paint(Painter& painter) override;

    /// Each line goes from one colour at its highest letter to the other at its lowest, in place of its own.
    struct Gradient {
        Color top, bottom;
    };
    std::optional<Gradient> gradient;
    /// In units, in place of the theme's: an outline of four copies moved to each side, and where the shadow
    /// falls.
    Vec2 outlineOffset, shadowOffset;

    Label();
    ~Label() override;

private:
    struct Kept;
    const TextLayout& Lay(std::unique_ptr<Kept>& kept, Vec2 box, bool measure, float pixelsPerUnit) const;
    mutable std::unique_ptr<Kept> kept_, measured_;
    mutable std::string asked_, answer_;  ///< the catalogue's last answer
};

}  // namespace engine
