/*
 * Finds font files, opens them with FreeType and turns characters into glyphs, widths and coverage
 * pictures. A GlyphId holds the font's number in its upper eight bits and FreeType's index in the
 * lower 24, so Extent and Draw need nothing else to find the shape. Find and Advance go through
 * Look, which remembers answers and otherwise asks the text fonts in turn. All share one Library,
 * whose text fonts are opened at first need unless SetTextFonts has named others.
 */
#include "engine/render/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <cstdlib>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

struct Font {
    FT_Face face = nullptr;
    // Zero matches no size that Draw accepts, so the first drawing always sets one.
    float pixels = 0;  ///< the size that is set now
};

struct Known {
    GlyphId glyph;
    // As a part of the em, so one entry serves all sizes.
    float advance;
};

struct Library {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    std::vector<Font> fonts;  ///< number 0 stays free, so that 0 is no glyph
    std::vector<int> text;    ///< in the order they are asked
    bool opened = false;
    std::vector<Known> known;  ///< characters below 65536; advance below 0: not asked yet

    Library() : fonts(1) {
        if (FT_Init_FreeType(&library) || FT_Stroker_New(library, &stroker))
            Log::Error("FreeType doesn't start");
    }
};

// Never deleted, so it can still be used while other static objects are destroyed.
Library& library() {
    static auto* l = new Library;
    return *l;
}

// The first one has nearly all Chinese and Latin characters, the second one arrows and signs.
const char* const textFonts[] = {"wqy-microhei.ttc", "DejaVuSans.ttf"};

void NeedText(const Library& l) {
    if (l.text.empty())
        Log::Error(
            "No font for texts: wqy-microhei.ttc (package fonts-wqy-microhei) isn't there; texts stay "
            "invisible");
}

Library& WithText() {
    Library& l = library();
    if (l.opened) return l;
    // Set even if no font turns up: the search and its error message then don't repeat for each
    // character.
    l.opened = true;
    for (const char* name : textFonts) {
        const std::string file = Fonts::FindFile(name);
        if (file.empty()) continue;
        const int font = Fonts::Open(file);
        if (font > 0) l.text.push_back(font);
    }
    NeedText(l);
    return l;
}

// Only for glyphs other than 0, since font 0 has no face.
FT_Face Face(GlyphId glyph) { return library().fonts[glyph >> 24].face; }

// The first text font that has the character and can load it wins.
Known Ask(uint32_t character) {
    Library& l = WithText();
    for (int font : l.text) {
        const GlyphId glyph = Fonts::FindIn(font, character);
        if (!glyph) continue;
        const FT_Face face = l.fonts[font].face;
        // Unscaled metrics are in font units and don't depend on the size Draw has set: 1024 of
        // 2048 units give 0.5.
        if (FT_Load_Glyph(face, glyph & 0xFFFFFF, FT_LOAD_NO_SCALE)) continue;
        return {glyph, static_cast<float>(face->glyph->metrics.horiAdvance) / face->units_per_EM};
    }
    // Without a shape it still takes room, so that layouts keep their form.
    return {0, character < 0x2E80 ? 0.55f : 1.0f};
}

Known Look(uint32_t character) {
    Library& l = library();
    if (character >= 65536) return Ask(character);
    // An advance of -1 marks what wasn't asked yet. Characters without a shape get a positive one,
    // so they aren't asked again either.
    if (l.known.empty()) l.known.assign(65536, {0, -1});
    Known& known = l.known[character];
    // The text font's own typographic apostrophe is as wide as a Chinese character.
    if (known.advance < 0) known = Ask(character == U'’' ? U'\'' : character);
    return known;
}

}  // namespace

std::string Fonts::FindFile(std::string_view name) {
    namespace fs = std::filesystem;
    static const std::vector<fs::path> places = [] {
        std::vector<fs::path> all;
        std::error_code error;
        // Programs lie in build/KIND or build/KIND/tests.
        fs::path folder = fs::read_symlink("/proc/self/exe", error).parent_path();
        // Looks in the program's own folder and up to three above it.
        for (int up = 0; up < 4 && !folder.empty(); ++up, folder = folder.parent_path())
            if (fs::is_directory(folder / "content/fonts", error)) all.push_back(folder / "content/fonts");
        // An installed program has its content beside the package.
        all.push_back(fs::path(Files::PackageFolder()).parent_path() / "content/fonts");
        const char* data = std::getenv("XDG_DATA_HOME");
        const char* home = std::getenv("HOME");
        if (data && *data)
            all.push_back(fs::path(data) / "fonts");
        else if (home && *home)
            all.push_back(fs::path(home) / ".local/share/fonts");
        for (const char* place :
             {"/usr/local/share/fonts", "/usr/share/fonts/truetype/wqy", "/usr/share/fonts/truetype/dejavu",
              "/usr/share/fonts-materialdesignicons-webfont", "/usr/share/fonts"})
            all.push_back(place);
        return all;
    }();
    std::error_code error;
    // The quick look into each folder comes first; earlier places win over later ones.
    for (const fs::path& place : places)
        if (fs::is_regular_file(place / name, error)) return place / name;
    // Another system may sort its fonts otherwise.
    for (const fs::path& place : places) {
        // With an error code a missing folder doesn't throw; the loop just ends and the next place
        // follows.
        for (fs::recursive_directory_iterator i(place, fs::directory_options::skip_permission_denied, error),
             end;
             !error && i != end; i.increment(error))
            if (i->path().filename() == name) return i->path();
    }
    return {};
}

int Fonts::Open(const std::string& file) {
    Library& l = library();
    Font font;
    // The limit keeps font numbers at 250 or below, so they fit into the eight bits of a GlyphId.
    if (!l.library || l.fonts.size() > 250 || FT_New_Face(l.library, file.c_str(), 0, &font.face) ||
        !FT_IS_SCALABLE(font.face)) {
        Log::Error("Unreadable font: " + file);
        return -1;
    }
    l.fonts.push_back(font);
    return static_cast<int>(l.fonts.size()) - 1;
}

void Fonts::SetTextFonts(const std::vector<std::string>& files) {
    Library& l = library();
    // An empty list leaves this false, so the usual fonts are opened again at the next need.
    l.opened = !files.empty();
    l.text.clear();
    // The remembered glyphs and widths belong to the former fonts. Those stay open, so glyph
    // numbers already handed out remain valid.
    l.known.clear();
    for (const std::string& file : files)
        if (const std::string found = FindFile(file); !found.empty())
            if (const int font = Open(found); font > 0) l.text.push_back(font);
    if (l.opened) NeedText(l);
}

GlyphId Fonts::Find(uint32_t character) { return Look(character).glyph; }
float Fonts::Advance(uint32_t character) { return Look(character).advance; }

float Fonts::Ascent() {
    const Library& l = WithText();
    if (l.text.empty()) return 0.93f;
    const FT_Face face = l.fonts[l.text[0]].face;
    return static_cast<float>(face->ascender) / face->units_per_EM;
}

float Fonts::Descent() {
    const Library& l = WithText();
    if (l.text.empty()) return 0.24f;
    const FT_Face face = l.fonts[l.text[0]].face;
    // FreeType counts the descender upwards, usually below zero; the result is a depth.
    return static_cast<float>(-face->descender) / face->units_per_EM;
}

GlyphId Fonts::FindIn(int font, uint32_t character) {
    const Library& l = library();
    if (font <= 0 || font >= static_cast<int>(l.fonts.size())) return 0;
    const FT_UInt index = FT_Get_Char_Index(l.fonts[font].face, character);
    // FreeType's index 0 means that the character is missing. Index 5 in font 2 becomes
    // 0x02000005.
    return index ? static_cast<GlyphId>(font) << 24 | index : 0;
}

void Fonts::Extent(GlyphId glyph, float (&to)[4]) {
    // Stays an empty box if there is no glyph. Otherwise the order is left, bottom, right, top in
    // parts of the em, with y upwards from the baseline.
    to[0] = to[1] = to[2] = to[3] = 0;
    if (!glyph || FT_Load_Glyph(Face(glyph), glyph & 0xFFFFFF, FT_LOAD_NO_SCALE)) return;
    const FT_Glyph_Metrics& m = Face(glyph)->glyph->metrics;
    const float em = Face(glyph)->units_per_EM;
    to[0] = static_cast<float>(m.horiBearingX) / em;
    to[1] = static_cast<float>(m.horiBearingY - m.height) / em;
    to[2] = static_cast<float>(m.horiBearingX + m.width) / em;
    to[3] = static_cast<float>(m.horiBearingY) / em;
}

GlyphPicture Fonts::Draw(GlyphId glyph, const GlyphForm& form) {
    GlyphPicture picture;
    // Written this way round, the test also turns away a size that is not a number.
    if (!glyph || !(form.pixels > 0)) return picture;
    Library& l = library();
    Font& font = l.fonts[glyph >> 24];
    const float pixels = std::min(form.pixels, 1024.0f);
    if (font.pixels != pixels) {
        // Sizes are in 64ths of a point, and at 72 dots per inch a point is a pixel: 16.5 pixels
        // become 1056. One pixel is the least.
        FT_Set_Char_Size(font.face, 0, std::max(64L, std::lround(pixels * 64)), 72, 72);
        font.pixels = pixels;
    }
    // The steps below change an outline, so embedded bitmaps are refused.
    if (FT_Load_Glyph(font.face, glyph & 0xFFFFFF, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return picture;
    FT_GlyphSlot slot = font.face->glyph;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return picture;
    FT_Outline* outline = &slot->outline;
    if (form.bold) {
        // At 26 pixels this is 64, one pixel across and half of one upwards; the shift then lowers
        // the glyph by a quarter pixel.
        const FT_Pos strength = std::lround(pixels * 64 / 26);
        FT_Outline_EmboldenXY(outline, strength, strength / 2);
        FT_Outline_Translate(outline, 0, -strength / 4);
    }
    if (form.italic) {
        // In 16.16 fixed point 0x3800 is about 0.22: a point 10 pixels up moves 2.2 to the right,
        // and the baseline stays.
        const FT_Matrix slant{0x10000, 0x3800, 0, 0x10000};
        FT_Outline_Transform(outline, &slant);
    }
    if (form.shift != 0) FT_Outline_Translate(outline, std::lround(form.shift * 64), 0);

    // A copy of the slot's outline with all changes so far, owned here and released at the end.
    FT_Glyph grown = nullptr;
    if (form.outline > 0 && !FT_Get_Glyph(slot, &grown)) {
        FT_Stroker_Set(l.stroker, std::lround(form.outline * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        // Takes the outer border, which filled gives the whole letter grown by the outline's
        // width. If it fails, the plain outline is drawn.
        if (!FT_Glyph_StrokeBorder(&grown, l.stroker, 0, 1))
            outline = &reinterpret_cast<FT_OutlineGlyph>(grown)->outline;
    }
    FT_BBox box;
    FT_Outline_Get_CBox(outline, &box);
    // Shifting by 6 rounds down to whole pixels, adding 63 first rounds up: from -10 to 130 gives
    // left -1 and width 4.
    picture.left = static_cast<int>(box.xMin >> 6);
    picture.top = static_cast<int>((box.yMax + 63) >> 6);
    picture.width = static_cast<int>((box.xMax + 63) >> 6) - picture.left;
    picture.height = picture.top - static_cast<int>(box.yMin >> 6);
    if (picture.width > 0 && picture.height > 0 && picture.width < 4096 && picture.height < 4096) {
        // The new bytes are zero, which remains wherever the outline covers nothing.
        picture.coverage.resize(static_cast<size_t>(picture.width) * picture.height);
        // The bitmap begins at the origin, so the lower left corner of the box is moved there.
        FT_Outline_Translate(outline, -picture.left * 64L, (picture.height - picture.top) * 64L);
        FT_Bitmap bitmap{};
        bitmap.width = static_cast<unsigned>(picture.width);
        bitmap.rows = static_cast<unsigned>(picture.height);
        // A positive pitch puts the top row first; equal to the width, it leaves no gaps between
        // rows.
        bitmap.pitch = picture.width;
        bitmap.buffer = picture.coverage.data();
        bitmap.num_grays = 256;
        bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
        FT_Outline_Get_Bitmap(l.library, outline, &bitmap);
    } else {
        picture.width = picture.height = 0;
    }
    // Only now, since the outline drawn above may lie inside this copy.
    if (grown) FT_Done_Glyph(grown);
    return picture;
}

}  // namespace engine
