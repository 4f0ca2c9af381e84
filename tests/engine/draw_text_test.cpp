// Texts are laid out the same with and without a display.
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "engine/render/Fonts.h"
#include "engine/render/Icons.h"
#include "engine/ui/Painter.h"

namespace engine {
namespace {

/// What stands in each line, by the numbers of its letters.
std::vector<std::string> Lines(const std::string& shown, const TextLayout& layout) {
    std::vector<std::string> lines;
    for (const TextLayout::Line& line : layout.lines) {
        std::string text;
        size_t at = 0;
        // A line's first and count are numbers of code points, not bytes, so i goes up once per
        // decoded letter while NextCodePoint moves the byte position on. A line feed uses up a
        // number too, though it is not added to the text.
        for (int i = 0; at < shown.size(); ++i) {
            const uint32_t c = NextCodePoint(shown, at);
            if (i >= line.first && i < line.first + line.count && c != '\n') AppendUtf8(text, c);
        }
        // Trimming drops the blank at which a line was broken, so the expected lines can be
        // written without it.
        lines.emplace_back(Trim(text));
    }
    return lines;
}

TEST(Text, BreaksLinesWhereReadersExpectIt) {
    using Wanted = std::vector<std::string>;
    // At size 20 a box of 80 holds four wide characters. In the case with the comma the fifth
    // character would be the comma, which may not start a line, so the character before it moves
    // down as well and the lines hold three and four.
    const struct {
        const char* text;
        float width;
        Wanted lines;
    } cases[] = {
        {"the quick brown fox", 110, {"the quick", "brown fox"}},
        {"the quick\nbrown", 1000, {"the quick", "brown"}},
        {"one\n\ntwo\n", 1000, {"one", "", "two", ""}},
        // Wide characters stand without blanks; each takes a full 20 units.
        {"英雄等级提升", 80, {"英雄等级", "提升"}},
        // No line starts with a closing sign or ends with an opening one.
        {"英雄等级，提升", 80, {"英雄等", "级，提升"}},
        {"英雄等「级提升", 80, {"英雄等", "「级提升"}},
        // A unit stays with its number.
        {"for 12 s", 60, {"for", "12 s"}},
        {"stuns for 2 turns", 120, {"stuns for 2", "turns"}},
        // A word that is wider than the box is cut.
        {"aaaaaaaaaaaaaaaaaaaa", 100, {"aaaaaaaaa", "aaaaaaaaa", "aa"}},
        {"", 100, {""}},
    };
    for (const auto& c : cases) {
        TextStyle style;
        style.size = 20;
        const TextLayout layout = TextLayout::Lay(c.text, style, {c.width, 0});
        EXPECT_EQ(Lines(c.text, layout), c.lines) << c.text;
        EXPECT_LE(layout.size.x, c.width + 0.1f) << c.text;
    }
}

TEST(Text, CentredLinesLeaveNoWordAlone) {
    const char* text = "What you choose on the left is shown here.";
    TextStyle style;
    // An empty box sets no limit and gives the width of the text on one line. Taking 10 off makes
    // it just too wide, so exactly two lines are needed.
    const Vec2 box{TextLayout::Lay(text, style, {}).size.x - 10, 0};
    for (auto [align, balanced] : {std::pair{TextAlign::Center, true}, {TextAlign::Left, false}}) {
        style.align = align;
        const TextLayout layout = TextLayout::Lay(text, style, box);
        ASSERT_EQ(layout.lines.size(), 2u);
        // Filling the first line as far as it goes leaves a short rest below, less than half as
        // wide. Centred text has to break earlier, so that its second line is wider than half of
        // the first.
        EXPECT_EQ(layout.lines[1].width > layout.lines[0].width / 2, balanced);
    }
}

TEST(Text, ReadsMarkup) {
    TextStyle style;
    // Grey is none of the colours the tags ask for, so a letter that falls back to the style's own
    // colour can be told from a coloured one.
    style.color = {0.5f, 0.5f, 0.5f, 1};
    // Pure colours come out lighter, to be read on dark panels.
    const Color own = style.color, red{1, 0.33f, 0.33f, 1}, half{0.33f, 0.33f, 1, 128 / 255.0f},
                white{1, 1, 1, 1}, gain{0.48f, 0.88f, 0.5f, 1};
    // Each letter: itself, its colour and its size.
    struct Seen {
        char letter;
        Color color;
        float size;
        bool operator==(const Seen&) const = default;
    };
    // Closing a tag brings back the value from before it, so tags nest. Colour and size are kept
    // apart: in the case that closes colour before size, 'b' is back to its own colour but still
    // 30 high. #F00 is short for #FF0000, and two more digits give the opacity, 80 being 128 of
    // 255. What is not a known, complete tag is shown letter by letter.
    const struct {
        const char* text;
        std::vector<Seen> seen;
    } cases[] = {
        {"a<color=#FF0000>b</color>c", {{'a', own, 24}, {'b', red, 24}, {'c', own, 24}}},
        {"<color=#F00>a<color=#0000ff80>b</color>c</color>d",
         {{'a', red, 24}, {'b', half, 24}, {'c', red, 24}, {'d', own, 24}}},
        {"<color=#00FF00>a</color><color=#7FFF00>b", {{'a', gain, 24}, {'b', gain, 24}}},
        {"<color=#FF0000FF>a<size=30>b", {{'a', red, 24}, {'b', red, 30}}},
        {"<color=white><size=30>a</color>b</size>c", {{'a', white, 30}, {'b', own, 30}, {'c', own, 24}}},
        {"<COLOR=\"White\">a</COLOR>", {{'a', white, 24}}},
        {"<u>", {{'<', own, 24}, {'u', own, 24}, {'>', own, 24}}},
        {"</b>", {{'<', own, 24}, {'/', own, 24}, {'b', own, 24}, {'>', own, 24}}},
        {"<size=>",
         {{'<', own, 24},
          {'s', own, 24},
          {'i', own, 24},
          {'z', own, 24},
          {'e', own, 24},
          {'=', own, 24},
          {'>', own, 24}}},
        {"a<b", {{'a', own, 24}, {'<', own, 24}, {'b', own, 24}}},
    };
    for (const auto& c : cases) {
        const TextLayout layout = TextLayout::Lay(c.text, style, {});
        // The loop below indexes both lists by the same number, so a different count has to end
        // the test here.
        ASSERT_EQ(layout.glyphs.size(), c.seen.size()) << c.text;
        for (size_t i = 0; i < c.seen.size(); ++i) {
            EXPECT_EQ(layout.glyphs[i].shape, Fonts::Find(static_cast<uint32_t>(c.seen[i].letter)))
                << c.text << " at " << i;
            EXPECT_EQ(layout.glyphs[i].color, c.seen[i].color) << c.text << " at " << i;
            EXPECT_EQ(layout.glyphs[i].box.h, c.seen[i].size) << c.text << " at " << i;
        }
    }
    style.markup = false;
    // With markup off the tags are plain text, and all eight characters get a glyph.
    EXPECT_EQ(TextLayout::Lay("<b>a</b>", style, {}).glyphs.size(), 8u);
}

TEST(Text, TabsLeadToTheSameColumn) {
    const TextStyle style;
    // Gives the left edge of the first glyph that has the letter's shape, or -1 if there is none.
    auto start = [&](const char* text, uint32_t letter) {
        for (const auto& glyph : TextLayout::Lay(text, style, {}).glyphs)
            if (glyph.shape == Fonts::Find(letter)) return glyph.box.x;
        return -1.0f;
    };
    // The longer text is already past the column that one tab after "short" leads to, so "short"
    // needs a second tab to arrive at the same place.
    EXPECT_EQ(start("short\t\tX", 'X'), start("a longer one\tX", 'X'));
    EXPECT_GT(start("short\tX", 'X'), start("shortX", 'X'));
    EXPECT_LT(start("\t\tX", 'X'), start("short\tX", 'X')) << "before the first word they indent";
}

TEST(Text, StandsWhereItIsAligned) {
    const struct {
        TextAlign align;
        float left, top;
    } cases[] = {{TextAlign::TopLeft, 0, 0},
                 {TextAlign::Center, 0.5f, 0.5f},
                 {TextAlign::BottomRight, 1, 1},
                 {TextAlign::Right, 1, 0.5f}};
    for (const auto& c : cases) {
        TextStyle style;
        style.align = c.align;
        const TextLayout layout = TextLayout::Lay("英雄", style, {300, 200});
        // The room left over is shared out by the factor: 0 puts it all behind the text, 0.5 half
        // on each side, 1 all in front. Heights count downwards as negative numbers, so a text 40
        // high, centred in 200, has its top at -80.
        EXPECT_NEAR(layout.glyphs[0].box.x, (300 - layout.size.x) * c.left, 0.01f);
        EXPECT_NEAR(layout.lines[0].top, -(200 - layout.size.y) * c.top, 0.01f);
    }
}

TEST(Text, BestFitTakesTheLargestSizeThatFits) {
    TextStyle style;
    style.size = 60;
    style.bestFit = true;
    const char* text = "A sentence that has to shrink 直到放得下为止";
    const TextLayout fitted = TextLayout::Lay(text, style, {200, 80});
    EXPECT_LE(fitted.size.x, 200.1f);
    EXPECT_LE(fitted.size.y, 80.1f);
    style.bestFit = false;
    // One size more must break the box in width or height, which proves that the fitted size was
    // the largest and not merely one that fits.
    style.size = fitted.fontSize + 1;
    const TextLayout larger = TextLayout::Lay(text, style, {200, 80});
    EXPECT_TRUE(larger.size.x > 200 || larger.size.y > 80) << fitted.fontSize;

    style = {};
    style.size = 40;
    style.minSize = 30;
    style.bestFit = true;
    // The smallest size wins over the box: the text stays at 30 even where it does not fit. In the
    // next check there is room to spare, and the style's own size is the upper bound.
    EXPECT_EQ(TextLayout::Lay(text, style, {50, 20}).fontSize, 30);
    EXPECT_EQ(TextLayout::Lay("ok", style, {200, 80}).fontSize, 40);
}

TEST(Text, StrokeLiesOverTheLetterBefore) {
    const TextLayout plain = TextLayout::Lay("12", {}, {});
    const TextLayout struck = TextLayout::Lay("1\u03362\u0336", {}, {});
    // U+0336 is a combining stroke. It gets a glyph of its own, which makes four, but takes no
    // width, so the struck text is as wide as the plain one.
    ASSERT_EQ(struck.glyphs.size(), 4u);
    EXPECT_TRUE(struck.glyphs[0].struck && struck.glyphs[2].struck);
    EXPECT_EQ(struck.size.x, plain.size.x);
}

TEST(Text, MissingFontIsToldOnceAndTextKeepsItsRoom) {
    // Static, so that the listener can use it without a capture and it still exists if something
    // is logged after the test has returned.
    static std::vector<std::string> errors;
    Log::Listen([](LogLevel level, std::string_view line) {
        if (level == LogLevel::Error) errors.emplace_back(line);
    });
    Fonts::SetTextFonts({"no-such-font.ttf"});
    for (int i = 0; i < 3; ++i) EXPECT_GT(TextLayout::Lay("Hero 英雄", {}, {}).size.x, 50);
    EXPECT_EQ(errors.size(), 1u);
    // The font list is shared by the whole process. An empty list makes letters findable again, so
    // that later tests do not run with the missing font.
    Fonts::SetTextFonts({});
    EXPECT_NE(Fonts::Find('A'), 0u);
}

TEST(Icons, AreFoundByTheirNames) {
    for (const char* name : {"icon:ra-sword", "icon:ra-broadsword", "icon:mdi-home#FF8000"}) {
        const SpritePtr icon = IconSprite(name);
        ASSERT_TRUE(icon) << name;
        // Asking again for the same name has to give an equal pointer. The sprite's name keeps the
        // colour at its end, so two colours of one icon have different names.
        EXPECT_EQ(icon, IconSprite(name));
        EXPECT_EQ(icon->name, name);
    }
    // In turn: an unknown icon, no icon at all, a colour of only two digits and a colour that is
    // not hexadecimal.
    for (const char* name : {"icon:ra-nothing", "icon:", "icon:ra-sword#12", "icon:ra-sword#GG0000"})
        EXPECT_FALSE(IconSprite(name)) << name;
    EXPECT_GT(IconNames().size(), 1500u);
}

}  // namespace
}  // namespace engine
