// Draws a canvas: rectangles, sprites and text, gathered into as few draw calls as the order allows.
// Coordinates are local to the object being painted; PaintScreens sets the placement before each call of
// Paint. Without a display there is no painter, but texts are laid out and measured all the same.
#pragma once
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/core/Math.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace engine {

class Renderer;  // engine/render/Renderers.h

struct TextStyle {
    float size = 24, minSize = 10, lineSpacing = 1;
    TextAlign align = TextAlign::Center;
    bool wrap = true, markup = true, bestFit = false, bold = false;
    Color color;  ///< where the markup gives none
};

/// A text laid out for a box: what the painter draws and what controls measure.
struct TextLayout {
    /// One for each character of the shown text, blanks and line breaks too; markup has none.
    struct Glyph {
        /// From the pen on the base line: as wide as the character, as high as its font size. Relative to the
        /// layout's upper left corner, y up (so y is negative). For an inline picture the picture's own box.
        Rect box;
        Color color;
        SpritePtr picture;   ///< an inline picture
        uint32_t shape = 0;  ///< number in the fonts; 0: nothing to see
        int character = 0;   ///< its number in the shown text
        bool bold = false, italic = false, struck = false;
    };
    struct Line {
        int first = 0, count = 0;
        float width = 0, top = 0, height = 0;
    };
    std::vector<Glyph> glyphs;
    std::vector<Line> lines;
    Vec2 size;           ///< what the text takes
    float fontSize = 0;  ///< after best fit
    float pixelsPerUnit = 1;

    /// Aligned within `box`, whose upper left corner is the layout's. 0 in a direction: no limit there, and
    /// the text's own size takes the place of the box. The layout is the same for every `pixelsPerUnit`: it
    /// tells how sharp the glyphs are while their place is being scaled.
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
    struct Corner {
        Vec2 place;
        Vec2 part;
        Color color;
    };
    /// Four corners: lower left, upper left, upper right, lower right. No texture: plain colour.
    virtual void Quad(const Corner (&corners)[4], const TexturePtr& texture, const std::string& effect) = 0;
    /// `tint` is multiplied with the colours that the layout holds. `source`, which may be null, gives
    /// outline, shadow, effect and recolouring.
    virtual void Glyphs(const TextLayout& layout, Vec2 upperLeft, Color tint, const Label* source) = 0;

    /// Shapes and effects that stand on a canvas. `clip` is in pixels.
    virtual void Models(const std::vector<Renderer*>&, const Mat4& /*toPixels*/, Rect /*clip*/,
                        float /*fade*/) {}

    /// Screen pixels per reference unit of the canvas being painted; texts are laid out as sharp as this
    /// needs.
    float pixelsPerUnit = 1;

    // Built from the above.
    void Fill(Rect box, Color color);
    void DrawSprite(const Sprite& sprite, Rect box, Color color, const std::string& effect);
    void DrawSliced(const Sprite& sprite, Rect box, Color color, const std::string& effect);
    void DrawTiled(const Sprite& sprite, Rect box, Color color, const std::string& effect);
    void DrawFilled(const Sprite* sprite, Rect box, Color color, FillWay way, bool fromEnd, float amount,
                    const std::string& effect);

protected:
    /// While a sprite is drawn in pieces that are stretched by different amounts: the size in local units
    /// that its whole texture would have unstretched. Chooses how fine a copy of the texture serves for all
    /// of them.
    Vec2 textureSize_;
};

}  // namespace engine
