/*
 * Turns icon names into glyphs, and glyphs into sprites whose pixels are drawn only when a size is
 * asked for. The first lookup reads the style sheets into one table from name to glyph, which the
 * lookup by name, the list of names and the sprites share. A sprite's texture carries no pixels
 * from here, just a function that remembers glyph and colour and draws the picture at the wanted
 * width and height. Finished sprites stay in a second table under the full text they were asked
 * by.
 */
#include "engine/render/Icons.h"

#include "engine/core/Digits.h"
#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "engine/render/Fonts.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

// The size an icon sprite reports, whatever number of pixels its texture is drawn with.
const float nativeSize = 64;  // reference units

// The order counts: a name found in an earlier source isn't replaced by a later one. `from` only
// serves the error message.
const struct {
    const char* font;
    const char* names;
    const char* from;
} sources[] = {{"rpgawesome-webfont.ttf", "rpg-awesome.css", "content/fonts"},
               {"materialdesignicons-webfont.ttf", "css/materialdesignicons.css",
                "the package fonts-materialdesignicons-webfont"}};

/// The character in "content: "\F2DC";" or written as itself.
uint32_t ReadContent(std::string_view quoted) {
    if (quoted.empty()) return 0;
    size_t at = 0;
    if (quoted[0] != '\\') return NextCodePoint(quoted, at);
    uint32_t character = 0;
    // Reads hex digits up to the first other character: "\F2DC" gives 0xF2DC, which is 62172.
    // Without a digit the character stays 0.
    std::from_chars(quoted.data() + 1, quoted.data() + quoted.size(), character, 16);
    return character;
}

/// Rules of the form  .NAME:before, .OTHER:before { content: "X"; }
void ReadNames(std::string_view css, int font, std::map<std::string, GlyphId, std::less<>>& icons) {
    for (size_t start = 0;;) {
        const size_t open = css.find('{', start);
        // Searched from the opening brace on, so that a stray "}" before it can't make `body`
        // start behind its own end.
        const size_t close = css.find('}', open == css.npos ? start : open);
        if (open == css.npos || close == css.npos) return;
        const std::string_view body = css.substr(open, close - open);
        const size_t content = body.find("content:");
        const size_t from = content == body.npos ? body.npos : body.find('"', content);
        // The check for npos matters: npos + 1 wraps to 0, and the search would begin at the front
        // of the body.
        const size_t to = from == body.npos ? body.npos : body.find('"', from + 1);
        if (to != body.npos) {
            const GlyphId glyph = Fonts::FindIn(font, ReadContent(body.substr(from + 1, to - from - 1)));
            std::string_view names = css.substr(start, open - start);
            // Takes the names of one rule from left to right. In ".ra-sword:before,
            // .ra-blade:before" the first mark is at 9 and the dot at 0, which gives "ra-sword";
            // then 9 + 7 characters are cut off and the rest is searched again. A rule whose glyph
            // is 0 adds nothing.
            for (size_t before; glyph && (before = names.find(":before")) != names.npos;
                 names.remove_prefix(before + 7)) {
                const size_t dot = names.rfind('.', before);
                if (dot != names.npos) icons.emplace(names.substr(dot + 1, before - dot - 1), glyph);
            }
        }
        start = close + 1;
    }
}

const std::map<std::string, GlyphId, std::less<>>& Icons() {
    // Made once, at the first call, and not freed, so references into it hold until the program
    // ends.
    static const auto* all = [] {
        auto* icons = new std::map<std::string, GlyphId, std::less<>>;
        for (const auto& source : sources) {
            const std::string file = Fonts::FindFile(source.font), names = Fonts::FindFile(source.names);
            std::string css;
            // 0 stands for a source that can't be used. The font is opened only after its style
            // sheet has been read.
            const int font =
                file.empty() || names.empty() || !Files::Read(names, css) ? 0 : Fonts::Open(file);
            // A missing source is logged and skipped; the icons of the other one still work.
            if (font > 0)
                ReadNames(css, font, *icons);
            else
                Log::Error(std::string("No icons from ") + source.from + ": it isn't there");
        }
        return icons;
    }();
    return *all;
}

/// The icon as large as the picture allows, in its middle.
Picture DrawIcon(GlyphId glyph, uint32_t rgb, int width, int height) {
    Picture picture;
    picture.width = width;
    picture.height = height;
    picture.pixels.resize(static_cast<size_t>(width) * height * 4);
    float e[4];
    Fonts::Extent(glyph, e);
    // The shorter side decides. In a picture of 128 by 64 an icon with an extent of 1.2 is drawn
    // at 64 * 0.96 / 1.2 = 51.2 pixels, one with 0.8 at the full 64. The lower bound of 0.01 keeps
    // an empty glyph from dividing by zero.
    const float side = static_cast<float>(std::min(width, height));
    // Icons of one font keep their sizes to each other; only those that stick out of their square shrink.
    const float extent = std::max({e[2] - e[0], e[3] - e[1], 0.01f});
    GlyphForm form;
    form.pixels = side * std::min(1.0f, 0.96f / extent);
    const GlyphPicture drawn = Fonts::Draw(glyph, form);
    // Both can be negative when the drawn glyph is larger than the picture; the range check below
    // then crops it evenly.
    const int left = (width - drawn.width) / 2, top = (height - drawn.height) / 2;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const int gx = x - left, gy = y - top;
            uint8_t* p = &picture.pixels[(static_cast<size_t>(y) * width + x) * 4];
            // The colour is written even where alpha is 0, so that smoothing between neighbouring
            // pixels brings no dark rim into the edge.
            p[0] = static_cast<uint8_t>(rgb >> 16);
            p[1] = static_cast<uint8_t>(rgb >> 8);
            p[2] = static_cast<uint8_t>(rgb);
            p[3] = gx < 0 || gy < 0 || gx >= drawn.width || gy >= drawn.height
                       ? 0
                       : drawn.coverage[static_cast<size_t>(gy) * drawn.width + gx];
        }
    }
    return picture;
}

}  // namespace

GlyphId IconGlyph(std::string_view name) {
    // The name as given goes first, then with each prefix: "sword" asks for "sword", "ra-sword"
    // and "mdi-sword", and the first hit wins.
    for (const char* prefix : {"", "ra-", "mdi-"})
        if (auto found = Icons().find(prefix + std::string(name)); found != Icons().end())
            return found->second;
    return 0;
}

SpritePtr IconSprite(std::string_view name) {
    static auto* made = new std::map<std::string, SpritePtr, std::less<>>;
    // The key is the whole text, so "icon:sword" and "sword" become two sprites of one shape.
    // Failed names aren't kept and are looked up anew.
    if (auto found = made->find(name); found != made->end()) return found->second;
    std::string_view icon = name;
    if (icon.starts_with("icon:")) icon.remove_prefix(5);
    uint32_t rgb = 0xFFFFFF;
    if (const size_t hash = icon.find('#'); hash != icon.npos) {
        // The tables number the forms of a hero's picture, "#FFD75A_1"; its icon is the same for all.
        const std::string_view digits = icon.substr(hash + 1, icon.find('_', hash) - hash - 1);
        // Without a "_" the length computed above is huge and substr cuts it to what is there.
        // Exactly six digits pass; a bad colour gives no sprite rather than a white one.
        if (digits.size() != 6 || !ParseHex(digits, rgb)) return nullptr;
        icon = icon.substr(0, hash);
    }
    const GlyphId glyph = IconGlyph(icon);
    if (!glyph) return nullptr;
    auto texture = std::make_shared<Texture>();
    texture->name = name;
    texture->width = texture->height = 128;  // for those that need pixels of one size
    // Glyph and colour are captured by value because the function outlives this call.
    texture->redraw = [glyph, rgb](int width, int height) { return DrawIcon(glyph, rgb, width, height); };
    auto sprite = std::make_shared<Sprite>();
    sprite->name = name;
    sprite->texture = texture;
    sprite->part = {0, 0, 1, 1};
    sprite->size = {nativeSize, nativeSize};
    return (*made)[std::string(name)] = sprite;
}

std::vector<std::string> IconNames() {
    std::vector<std::string> names;
    // The names come out sorted, since the table is a std::map.
    for (const auto& [name, glyph] : Icons()) names.push_back(name);
    return names;
}

}  // namespace engine
