// Fonts: which character has which shape, how wide it is, and its picture at any size. Works without a
// display.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A shape in one of the open fonts: the font's number and the shape's number within it. 0: nothing to draw.
using GlyphId = uint32_t;

/// The coverage of a shape, rows from the top, one byte a pixel.
struct GlyphPicture {
    int width = 0, height = 0;
    int left = 0, top = 0;  ///< from the pen on the base line to the upper left pixel; top goes up
    std::vector<uint8_t> coverage;
};

struct GlyphForm {
    float pixels = 24;  ///< height of the em square
    bool bold = false, italic = false;
    float shift = 0;    ///< to the right, 0..1 pixel
    float outline = 0;  ///< pixels that the shape grows on all sides
};

class Fonts {
public:
    /// The shape of a character in the text font, or in the font that stands in for what it lacks.
    static GlyphId Find(uint32_t character);
    /// Widths and heights are in shares of the font size.
    static float Advance(uint32_t character);
    static float Ascent();
    static float Descent();  ///< below the base line, positive
    static GlyphPicture Draw(GlyphId glyph, const GlyphForm& form);

    /// Opens a further font; its number, or -1 and a log line.
    static int Open(const std::string& file);
    static GlyphId FindIn(int font, uint32_t character);
    /// What the shape covers in shares of the font size, from the pen on the base line: left, bottom, right,
    /// top.
    static void Extent(GlyphId glyph, float (&to)[4]);

    /// A font's file, or a file that comes with it: looked for in the program's own build folder, the
    /// player's and the system's font folders. "" when it isn't there.
    static std::string FindFile(std::string_view name);
    /// Replaces the text fonts; an empty list brings the usual ones back.
    static void SetTextFonts(const std::vector<std::string>& files);
};

}  // namespace engine
