// Draws a canvas: rectangles, sprites and text, gathered into as few draw calls as the order allows.
// Coordinates are local to the object being painted; PaintScreens sets the placement before each call of Paint.
// Without a display there is no painter, but texts are laid out and measured all the same.
#pragma once
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/core/Math.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace engine {

struct TextStyle {
    float size = 24, minSize = 10, lineSpacing = 1;
    TextAlign align = TextAlign::Center;
    bool wrap = true, markup = true, bestFit = false, bold = false;
    Color color;
};

/// A text laid out for a box: what the painter draws and what controls measure.
struct TextLayout {
    struct Glyph {
        Rect box;          ///< relative to the layout's upper left corner, y up (so y is negative)
        Rect part;         ///< in the glyph texture, 0..1; for inline pictures in the sprite's texture
        Color color;
        SpritePtr picture; ///< an inline picture
        int page = 0;      ///< glyph texture
        int character = 0; ///< number of the visible character in the text
        float advance = 0;
    };
    struct Line { int first = 0, count = 0; float width = 0, top = 0, height = 0; };
    std::vector<Glyph> glyphs;
    std::vector<Line> lines;
    Vec2 size;             ///< what the text takes
    float fontSize = 0;    ///< after best fit

    /// Aligned within `box`: its upper left corner is the layout's. 0 in a direction: no limit there, and the text's own
    /// size takes the box's place. `pixelsPerUnit` chooses how sharp the glyphs are.
    static TextLayout Lay(std::string_view text, const TextStyle& style, Vec2 box, float pixelsPerUnit = 1);
};

class Painter {
public:
    virtual ~Painter() = default;
    /// From local space to screen pixels; (0, 0) is the lower left corner of the screen, y goes up.
    virtual void SetPlace(const Mat4& toPixels) = 0;
    virtual void SetFade(float alpha) = 0;
    /// `box` is in the local space of the last SetPlace. Further clips cut into the current one.
    virtual void PushClip(Rect box) = 0;
    virtual void PopClip() = 0;

    /// `part`: place in the texture, 0..1, y up.
    struct Corner { Vec2 place; Vec2 part; Color color; };
    /// Four corners: lower left, upper left, upper right, lower right. No texture: plain colour.
    virtual void Quad(const Corner (&corners)[4], const TexturePtr& texture, const std::string& effect) = 0;
    virtual void Glyphs(const TextLayout& layout, Vec2 upperLeft, Color tint, const Label* source) = 0;

    /// Screen pixels per reference unit of the canvas being painted; texts are laid out as sharp as this needs.
    float pixelsPerUnit = 1;

    // Built from the above.
    void Fill(Rect box, Color color);
    void DrawSprite(const Sprite& sprite, Rect box, Color color, const std::string& effect);
    void DrawSliced(const Sprite& sprite, Rect box, Color color, const std::string& effect);
    void DrawTiled(const Sprite& sprite, Rect box, Color color, const std::string& effect);
    void DrawFilled(const Sprite* sprite, Rect box, Color color, FillWay way, bool fromEnd, float amount, const std::string& effect);
};

}  // namespace engine
