// Draws what a sprite sheet describes: shapes, glyphs, words and other pictures, one above the other.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Fonts.h"
#include "engine/render/Texture.h"

namespace engine {

struct SpriteLayer {
    enum class Kind { Shape, Glyph, Text, Picture } kind = Kind::Shape;
    const std::vector<Vec2>* corners = nullptr;  ///< of a shape; a picture is cut to a box
    GlyphId glyph = 0;
    std::string text;  ///< the words, or the picture's name
    bool bold = true;
    bool fade = false;  ///< a shape grows fainter from its middle to its edge
    Vec4 inset;         ///< left, bottom, right, top
    Vec4 cut;           ///< the same sides: shares of the layer that are left out
    float radius = 0, width = 0, blur = 0;
    Color from, to, line{0, 0, 0, 0};
};

struct SpriteDrawing {
    std::string name;
    Vec2 size;
    Vec4 border;
    std::vector<SpriteLayer> layers;

    /// As large as it fits, in the middle.
    Picture Draw(int width, int height) const;
    /// By name, with their corners from -1 to 1; box and circle have none.
    static const std::map<std::string, std::vector<Vec2>, std::less<>>& Shapes();
};

}  // namespace engine
