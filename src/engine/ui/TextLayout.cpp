/*
 * Turns a text with markup into placed glyphs and lines for the painter. ReadLetters resolves the
 * tags once into letters with their looks; Place then breaks and measures them for one font size
 * and may run many times over the same layout, since it sets all that it uses anew. Lay picks the
 * font size, Balance may narrow centred lines, and Align comes last because each Place puts the
 * lines back to the upper left. The y axis points up, so lines go down into negative y.
 */
#include "engine/core/Digits.h"
#include "engine/core/Strings.h"
#include "engine/render/Fonts.h"
#include "engine/ui/Painter.h"

namespace engine {

namespace {

/// A character with the looks that the markup gives it.
struct Letter {
    uint32_t character;
    float size;  ///< in shares of the style's size; below 0: units
    Color color;
    SpritePtr picture;
    bool bold, italic, struck;
};

struct Tag {
    std::string_view name, value;
    bool closes;
    size_t length;
};

/// The tag at the start of `text`; false when there is none that we know the form of.
bool ReadTag(std::string_view text, Tag& tag) {
    // The caller has seen a '<' at the start. Looking no further than 128 bytes keeps a lone '<'
    // from searching a long text.
    const size_t end = text.substr(0, 128).find('>');
    if (end == std::string_view::npos) return false;
    std::string_view inside = text.substr(1, end - 1);
    tag.length = end + 1;
    tag.closes = !inside.empty() && inside[0] == '/';
    if (tag.closes) inside.remove_prefix(1);
    const size_t equals = inside.find('=');
    tag.name = Trim(inside.substr(0, equals));
    tag.value = equals == std::string_view::npos ? std::string_view() : Trim(inside.substr(equals + 1));
    // Quotes go when both ends have the same one: "red" and 'red' both give red.
    if (tag.value.size() > 1 && (tag.value[0] == '"' || tag.value[0] == '\'') &&
        tag.value.back() == tag.value[0])
        tag.value = tag.value.substr(1, tag.value.size() - 2);
    return true;
}

// Compares without regard to case, for ASCII letters; the second text must already be lower case.
bool Same(std::string_view a, std::string_view lower) {
    return a.size() == lower.size() && std::equal(a.begin(), a.end(), lower.begin(), [](char x, char y) {
               return (x >= 'A' && x <= 'Z' ? x + 32 : x) == y;
           });
}

bool ReadColor(std::string_view text, Color& to) {
    if (text.starts_with('#')) {
        // Three or four digits are doubled one by one, the fourth being alpha: #F80 becomes
        // #FF8800.
        if (text.size() != 4 && text.size() != 5) return ParseHexColor(text, to);
        std::string doubled = "#";  // #RGB is short for #RRGGBB
        for (char digit : text.substr(1)) doubled.append(2, digit);
        return ParseHexColor(doubled, to);
    }
    // Chosen to be read well on dark panels.
    static const struct {
        const char* name;
        uint32_t rgb;
    } names[] = {{"red", 0xFF5050},     {"green", 0x5CE06A},    {"blue", 0x5AA8FF},      {"white", 0xFFFFFF},
                 {"black", 0x000000},   {"yellow", 0xFFE94A},   {"grey", 0xA6ACBA},      {"gray", 0xA6ACBA},
                 {"orange", 0xFFA53C},  {"purple", 0xC58CFF},   {"cyan", 0x5CE6F0},      {"aqua", 0x5CE6F0},
                 {"magenta", 0xFF6CE0}, {"fuchsia", 0xFF6CE0},  {"lime", 0x9CFF5A},      {"brown", 0xC08552},
                 {"silver", 0xC9CFDA},  {"navy", 0x3C5AA8},     {"olive", 0xA8A84A},     {"teal", 0x3CB0A8},
                 {"maroon", 0xB04050},  {"darkblue", 0x3C62C8}, {"lightblue", 0xADD8FF}, {"pink", 0xFFB4C8},
                 {"gold", 0xFFD35C}};
    for (const auto& known : names) {
        if (!Same(text, known.name)) continue;
        to = {(known.rgb >> 16) / 255.0f, (known.rgb >> 8 & 255) / 255.0f, (known.rgb & 255) / 255.0f, 1};
        return true;
    }
    return false;
}

/// Pure colours glare, or sink into dark panels: they get as much white as the named ones have. Green glares
/// most, and becomes the green of gains.
Color Readable(Color c) {
    constexpr Color kGain{0.48f, 0.88f, 0.5f, 1};
    if (c.g > 0.8f && c.r < 0.55f && c.b < 0.1f) return kGain.WithAlpha(c.a);
    constexpr float kWhite = 0.33f;
    // Red (1, 0, 0) becomes (1, 0.33, 0.33). Black has no strong channel and white no weak one, so
    // both stay as they are.
    const bool pure = std::min({c.r, c.g, c.b}) < 0.05f && std::max({c.r, c.g, c.b}) > 0.85f;
    return pure ? Lerp(c, Color::White, kWhite).WithAlpha(c.a) : c;
}

// Reads the text with `now` as the current look. An opening tag changes it and keeps the look from
// before in `open`; a closing tag brings that part back. Whatever isn't a tag with a value that
// can be read stays in the text as it was written.
std::vector<Letter> ReadLetters(std::string_view text, const TextStyle& style) {
    std::vector<Letter> letters;
    letters.reserve(text.size());
    struct Look {
        char kind;
        Letter before;
    };
    std::vector<Look> open;
    Letter now{0, 1, Readable(style.color), nullptr, style.bold, false, false};
    for (size_t at = 0; at < text.size();) {
        Tag tag;
        if (text[at] == '<' && style.markup && ReadTag(text.substr(at), tag)) {
            const char kind = Same(tag.name, "color")    ? 'c'
                              : Same(tag.name, "size")   ? 's'
                              : Same(tag.name, "b")      ? 'b'
                              : Same(tag.name, "i")      ? 'i'
                              : Same(tag.name, "sprite") ? 'p'
                                                         : 0;
            bool known = false;
            if (kind && tag.closes) {
                // Ends the innermost open tag of its kind. Tags that were opened since then and are still
                // open go on.
                for (size_t i = open.size(); i-- > 0;) {
                    // In "<b>one<i>two</b>three</i>" the closing b is matched past the open i:
                    // "three" is no longer bold but still italic. A closing tag without an open
                    // one of its kind isn't known and shows as text.
                    if (open[i].kind != kind) continue;
                    auto restore = [&](Letter& to) {
                        const Letter& from = open[i].before;
                        if (kind == 'c') to.color = from.color;
                        if (kind == 's') to.size = from.size;
                        if (kind == 'b') to.bold = from.bold;
                        if (kind == 'i') to.italic = from.italic;
                    };
                    restore(now);
                    for (size_t later = i + 1; later < open.size(); ++later) restore(open[later].before);
                    open.erase(open.begin() + static_cast<std::ptrdiff_t>(i));
                    known = true;
                    break;
                }
            } else if (kind == 'p' && !tag.value.empty()) {
                if (SpritePtr picture = Assets::GetSprite(tag.value)) {
                    letters.push_back(now);
                    // The object replacement character holds the picture's place. IsWide counts
                    // it, so a line may break on either side of a picture.
                    letters.back().character = 0xFFFC;
                    letters.back().picture = std::move(picture);
                }
                // The tag goes even when there is no such picture, so its markup doesn't show.
                known = true;
            } else if (kind) {
                const Letter before = now;
                float size = 0;
                if (kind == 'c') known = ReadColor(tag.value, now.color);
                // Just colours can be known at this point. The style's alpha is multiplied in, so
                // that a text faded by its style fades in its coloured parts too.
                if (known) now.color = Readable(now.color).WithAlpha(now.color.a * style.color.a);
                if (kind == 's') known = ParseFloat(tag.value, size) && size > 0;
                // Below 0 marks a size in units, as against a share of the style's size: <size=30>
                // is kept as -30, and 500 is the most.
                if (kind == 's' && known) now.size = -std::min(size, 500.0f);
                // These tags take no value: <b=1> isn't known and stays as text.
                if (kind == 'b') now.bold = known = tag.value.empty();
                if (kind == 'i') now.italic = known = tag.value.empty();
                if (!known)
                    now = before;
                else
                    open.push_back({kind, before});
            }
            if (known) {
                at += tag.length;
                continue;
            }
        }
        // Moves `at` on past the character, which is what ends the loop.
        now.character = NextCodePoint(text, at);
        // Dropped, so that "\r\n" makes one line break.
        if (now.character == '\r') continue;
        letters.push_back(now);
        // A long stroke laid over the character before it.
        if (now.character == 0x0336 && letters.size() > 1) letters[letters.size() - 2].struck = true;
    }
    return letters;
}

bool IsBlank(uint32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
/// Characters of scripts that are written without blanks: a line may end next to each of them.
bool IsWide(uint32_t c) {
    return (c >= 0x2E80 && c <= 0xD7FF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFE30 && c <= 0xFE4F) ||
           (c >= 0xFF00 && c <= 0xFF60) || c >= 0x20000 || c == 0xFFFC;
}
bool Contains(std::u32string_view set, uint32_t c) { return set.find(static_cast<char32_t>(c)) != set.npos; }
bool NeverStarts(uint32_t c) {
    return c == 0x0336 || Contains(U",.!?:;)]}%'\"”’、。，．！？：；）］｝】》〉」』…—～·％", c);
}
bool NeverEnds(uint32_t c) { return Contains(U"([{“‘（［｛【《〈「『", c); }

// Whether a line may end between the two characters. A blank stays behind the word before it, so
// the break comes after the blanks; "well-known" may break after the hyphen, and a closing mark
// isn't parted from its word.
bool MayBreak(uint32_t before, uint32_t after) {
    if (IsBlank(after) || NeverStarts(after) || NeverEnds(before)) return false;
    return IsBlank(before) || before == '-' || IsWide(before) || IsWide(after);
}

bool IsWord(uint32_t c) { return c < 128 && std::isalnum(static_cast<int>(c)); }

/// "2 s": a unit of one letter stays with its number.
bool IsUnit(const std::vector<Letter>& letters, size_t at) {
    // Numbers past the end hold nothing, so a unit may be the last letter. In "2 s" the s stays,
    // while in "2 sec" another word character follows and the line may break.
    const auto is = [&](size_t i, auto holds) { return i < letters.size() && holds(letters[i].character); };
    return at > 1 && is(at - 2, [](uint32_t c) { return c >= '0' && c <= '9'; }) && is(at - 1, IsBlank) &&
           is(at, IsWord) && !is(at + 1, IsWord);
}

constexpr float kTabColumn = 12;  ///< in font sizes

/// Places the letters for one font size. False when a word had to be cut or the box is too small.
bool Place(const std::vector<Letter>& letters, const TextStyle& style, Vec2 box, float fontSize,
           TextLayout& to) {
    const float ascent = Fonts::Ascent(), descent = Fonts::Descent();
    to.glyphs.resize(letters.size());
    to.lines.clear();
    to.fontSize = fontSize;
    to.size = {};
    bool fits = true;
    // With a style size of 20 and 15 being tried this is 0.75, so <size=40> comes out as 30.
    const float given =
        style.size > 0 ? fontSize / style.size : 1;  // sizes in the markup shrink with the rest
    for (size_t i = 0; i < letters.size(); ++i) {
        const Letter& l = letters[i];
        TextLayout::Glyph& g = to.glyphs[i];
        const float size = l.size < 0 ? -l.size * given : fontSize;
        g.character = static_cast<int>(i);
        g.color = l.color;
        g.picture = l.picture;
        g.bold = l.bold;
        g.italic = l.italic;
        g.struck = l.struck;
        g.shape = 0;
        g.box = {0, 0, 0, size};
        if (l.picture) {
            const Vec2 native = l.picture->size;
            g.box.h = size * 1.1f;
            // The picture keeps its proportions: one of 64 x 32 at size 20 becomes 22 high and 44
            // wide.
            g.box.w = native.y > 0 ? g.box.h * native.x / native.y : g.box.h;
        } else if (l.character == '\t') {
            // The width of an indenting tab; behind a word the line breaking below replaces it.
            g.box.w = size * 2;
        } else if (l.character != '\n' && l.character != 0x0336 && l.character != 0x200B &&
                   l.character != 0xFEFF) {
            g.box.w = Fonts::Advance(l.character) * size;
            if (!IsBlank(l.character)) g.shape = Fonts::Find(l.character);
        }
    }

    // The hundredth of a unit keeps a line that fits exactly from breaking through rounding.
    const float limit = style.wrap && box.x > 0 ? box.x + 0.01f : 1e9f;
    float top = 0;
    // Closes the line of letters from `first` up to but without `end`, and moves `top` below it.
    auto finish = [&](size_t first, size_t end) {
        TextLayout::Line line;
        line.first = static_cast<int>(first);
        line.count = static_cast<int>(end - first);
        // Empty lines get the height of the font size; the others grow with their highest letter.
        float height = first == end || letters[first].character == '\n' ? fontSize : 0;
        float x = 0;
        for (size_t i = first; i < end; ++i) {
            TextLayout::Glyph& g = to.glyphs[i];
            g.box.x = x;
            x += g.box.w;
            if (!IsBlank(letters[i].character)) line.width = x;  // blanks at the end don't count
            if (letters[i].character != '\n') height = std::max(height, g.picture ? g.box.h / 1.1f : g.box.h);
        }
        line.top = top;
        line.height = height * (ascent + descent) * style.lineSpacing;
        // Further spacing goes above the letters of all lines but the first.
        const float base = top - line.height + height * descent;
        for (size_t i = first; i < end; ++i)
            to.glyphs[i].box.y = to.glyphs[i].picture ? base - height * 0.16f : base;
        // The first line loses the added spacing, so that it lies between lines and not above the
        // text: at lineSpacing 1.5 its letters go up by half its natural height and the line gets
        // that much shorter.
        if (to.lines.empty()) {
            const float extra = height * (ascent + descent) * (style.lineSpacing - 1);
            for (size_t i = first; i < end; ++i) to.glyphs[i].box.y += extra;
            line.height -= extra;
        }
        top -= line.height;
        to.size.x = std::max(to.size.x, line.width);
        to.lines.push_back(line);
    };

    size_t first = 0, last = 0;  // `last`: where the line may end
    float width = 0;
    for (size_t i = 0; i < letters.size(); ++i) {
        // `last` moves on to each letter that may start a line. The unit check keeps "2 s"
        // together although a blank lies between.
        if (i > first && letters[i - 1].character != '\n' &&
            MayBreak(letters[i - 1].character, letters[i].character) && !IsUnit(letters, i))
            last = i;
        // Tabs before a line's first word indent it. Behind a word they lead, however many, to the next
        // column.
        if (letters[i].character == '\t' && letters[first].character != '\t') {
            const float column = kTabColumn * fontSize;
            // At font size 10 the columns are 120 apart: a tab at width 150 becomes 90 wide and
            // ends at 240, and further tabs right behind it get 0. There is a letter before it,
            // since a tab at `first` fails the test above.
            to.glyphs[i].box.w = letters[i - 1].character == '\t' ? 0 : column - std::fmod(width, column);
        }
        const float w = to.glyphs[i].box.w;
        // Blanks and line ends may hang over the edge; they don't start a new line.
        if (width + w > limit && i > first && !IsBlank(letters[i].character) &&
            letters[i].character != '\n') {
            if (last <= first) {
                last = i;  // a word longer than the line
                // Makes Lay try a smaller size under bestFit before it accepts a cut word.
                fits = false;
            }
            finish(first, last);
            first = last;
            width = 0;
            // The letters from the break up to this one move to the new line, so their width is
            // its start.
            for (size_t k = first; k < i; ++k) width += to.glyphs[k].box.w;
        }
        width += w;
        if (letters[i].character != '\n') continue;
        // The line end belongs to the line that it closes.
        finish(first, i + 1);
        first = last = i + 1;
        width = 0;
    }
    // The rest of the text. An empty text, and one that ends in a line break, get an empty last
    // line, so there is at least one line.
    if (first < letters.size() || letters.empty() || letters.back().character == '\n')
        finish(first, letters.size());
    to.size.y = -top;
    // A box side of 0 or less sets no limit.
    return fits && (box.x <= 0 || to.size.x <= box.x + 0.01f) && (box.y <= 0 || to.size.y <= box.y + 0.01f);
}

/// Centred lines come out about equally long, so that no single word is left for the last one.
void Balance(const std::vector<Letter>& letters, const TextStyle& style, Vec2 box, TextLayout& layout) {
    constexpr int kHalvings = 4;
    constexpr float kShortLine = 0.35f;  // of the box
    const size_t lines = layout.lines.size();
    const float fontSize = layout.fontSize;
    const bool centred = static_cast<int>(style.align) % 3 == 1;
    // Works on several centred lines whose last one is short: in a box 200 wide, at most 70.
    if (!centred || !style.wrap || box.x <= 0 || lines < 2 || layout.lines.back().width > box.x * kShortLine)
        return;
    // Searches for the narrowest width that still gives as many lines and cuts no word. From 200
    // it tries 150 first, then 125 or 175; `wide` holds one that worked, or the box itself, and
    // after four halvings is within 6.25 of the limit.
    float tooNarrow = box.x / 2, wide = box.x;
    for (int i = 0; i < kHalvings; i++) {
        const float width = (tooNarrow + wide) / 2;
        const bool fits = Place(letters, style, {width, 0}, fontSize, layout) && layout.lines.size() == lines;
        (fits ? wide : tooNarrow) = width;
    }
    // The last try may have been too narrow, so the layout is made once more with the width that
    // is known to work.
    Place(letters, style, {wide, 0}, fontSize, layout);
}

void Align(TextLayout& layout, TextAlign align, Vec2 box) {
    // The alignments count through three columns, row by row: 5 is row 1, column 2, the right edge
    // at middle height.
    const int column = static_cast<int>(align) % 3, row = static_cast<int>(align) / 3;
    const float width = box.x > 0 ? box.x : layout.size.x, height = box.y > 0 ? box.y : layout.size.y;
    // A box 100 high with a text of 40 moves it down by 0, 30 or 60. A text that is too high gives
    // a negative way, and in the middle row stands out equally above and below.
    const float down = (height - layout.size.y) * static_cast<float>(row) / 2;
    for (TextLayout::Line& line : layout.lines) {
        const float right = (width - line.width) * static_cast<float>(column) / 2;
        line.top -= down;
        for (int i = line.first; i < line.first + line.count; ++i) {
            layout.glyphs[i].box.x += right;
            layout.glyphs[i].box.y -= down;
        }
    }
}

}  // namespace

TextLayout TextLayout::Lay(std::string_view text, const TextStyle& style, Vec2 box, float pixelsPerUnit) {
    TextLayout layout;
    layout.pixelsPerUnit = pixelsPerUnit;
    const std::vector<Letter> letters = ReadLetters(text, style);
    // The full size is tried first, and the search begins just when it fails and bestFit allows a
    // smaller one.
    if (!Place(letters, style, box, style.size, layout) && style.bestFit && style.minSize < style.size) {
        // The largest whole size that fits; the smallest one when none does.
        int low = static_cast<int>(std::ceil(std::max(style.minSize, 1.0f))),
            high = static_cast<int>(std::ceil(style.size)) - 1;
        while (low < high) {
            // Rounded up, so that each step shrinks the range: with 10 and 11 left it tries 11,
            // where rounding down would try 10 for ever.
            const int middle = (low + high + 1) / 2;
            if (Place(letters, style, box, static_cast<float>(middle), layout))
                low = middle;
            else
                high = middle - 1;
        }
        // The layout still holds the last size tried, which may be one that didn't fit.
        Place(letters, style, box, static_cast<float>(low), layout);
    }
    Balance(letters, style, box, layout);
    Align(layout, style.align, box);
    return layout;
}

}  // namespace engine
