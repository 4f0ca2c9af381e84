// The painter with a real OpenGL context that needs no display.
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/render/Graphics.h"
#include "engine/render/Icons.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Screens.h"

namespace engine {
namespace {

// Draws through the painter into an offscreen surface of 320 by 200 and compares single pixels,
// whole pictures or counts of draw calls and redraws. A test passes a drawing function, which is
// installed as the canvas drawer, run for one frame and followed by reading the picture back.
// Small helpers build sprites from a colour function and lay out text. Error lines from the log
// collect in one static string that must be empty at the end of each test, so a test that provokes
// an error has to clear it.
class Drawing : public testing::Test {
protected:
    void SetUp() override {
        // A static local registers the listener once for the whole run, although SetUp runs for
        // each test. It writes to a static string and so does not depend on any one fixture
        // object.
        static const bool listens = (Log::Listen([](LogLevel level, std::string_view line) {
                                         if (level == LogLevel::Error) errors += std::string(line) + "\n";
                                     }),
                                     true);
        errors = listens ? "" : "no log";
        ASSERT_TRUE(Graphics::Open(Display::Offscreen, 320, 200, "test"));
    }
    void TearDown() override {
        // The test's own drawer may hold references to locals that no longer exist, so it is
        // replaced before anything else can draw.
        Graphics::SetCanvasDrawer(PaintScreens);
        // Closing comes before the check, so that errors logged while closing count as well.
        Graphics::Close();
        EXPECT_EQ(errors, "");
    }
    // The drawer stays installed after the call, so a later frame without a new Draw would run it
    // again.
    Picture Draw(std::function<void(Painter&)> draw) {
        Graphics::SetCanvasDrawer(std::move(draw));
        Graphics::DrawFrame();
        return Graphics::TakePicture();
    }
    /// Red, green and blue of a pixel; y goes up.
    static std::array<int, 3> At(const Picture& p, int x, int y) {
        // Rows are stored from the top, so y is turned round: in a picture 200 high, y = 190 is
        // row 9. Each pixel takes four bytes.
        const uint8_t* c = &p.pixels[(static_cast<size_t>(p.height - 1 - y) * p.width + x) * 4];
        return {c[0], c[1], c[2]};
    }
    // `rgba` gives 0xRRGGBBAA for a pixel, with y = 0 as the top row, the opposite of At. The
    // shifts from 24 down to 0 store the bytes in the order red, green, blue, alpha.
    static SpritePtr MakeSprite(int width, int height, std::function<uint32_t(int, int)> rgba,
                                Vec4 border = {}) {
        Picture picture;
        picture.width = width;
        picture.height = height;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                for (int shift : {24, 16, 8, 0})
                    picture.pixels.push_back(static_cast<uint8_t>(rgba(x, y) >> shift));
        auto sprite = std::make_shared<Sprite>();
        sprite->texture = Texture::Make("made", std::move(picture));
        sprite->part = {0, 0, 1, 1};
        sprite->size = {static_cast<float>(width), static_cast<float>(height)};
        sprite->border = border;
        return sprite;
    }
    static void Write(Painter& painter, const std::string& text, Vec2 at, float size,
                      const Label* source = nullptr) {
        TextStyle style;
        style.size = size;
        style.align = TextAlign::TopLeft;
        // The layout gets the painter's pixels per unit, which the sharpness test depends on when
        // it enlarges the canvas.
        painter.Glyphs(TextLayout::Lay(text, style, {}, painter.pixelsPerUnit), at, {}, source);
    }
    static inline std::string errors;
};
using Rgb = std::array<int, 3>;

TEST_F(Drawing, SpritesKeepTheirSidesAndColours) {
    // Red and green above, blue and clear below; the borders of the second one are a pixel wide.
    const SpritePtr corners = MakeSprite(2, 2, [](int x, int y) {
        return y ? x ? 0u : 0x0000FFFFu : x ? 0x00FF00FFu : 0xFF0000FFu;
    });
    // `x % 4` is zero at 0 and 4, so the outer ring is red and the inner 3 by 3 pixels are white.
    const SpritePtr framed =
        MakeSprite(5, 5, [](int x, int y) { return x % 4 && y % 4 ? 0xFFFFFFFF : 0xFF0000FF; }, {1, 1, 1, 1});
    const SpritePtr large =
        MakeSprite(600, 600, [](int x, int) { return x < 300 ? 0xFF00FFFF : 0xFFFF00FF; });
    const Picture p = Draw([&](Painter& painter) {
        painter.Fill({0, 0, 320, 200}, {0.2f, 0.2f, 0.2f, 1});
        painter.DrawSprite(*corners, {0, 100, 100, 100}, {}, "");
        painter.DrawSprite(*corners, {100, 100, 100, 100}, {}, "grey");
        // Half of the colour over the grey of 51 gives 255/2 + 51/2 = 153 for a full channel and
        // 25 for an empty one.
        painter.DrawSliced(*framed, {200, 100, 100, 100}, {1, 1, 1, 0.5f}, "");
        // Filled to three quarters from the right: the left 25 units stay grey, and the colours
        // still change at x = 50, so the sprite is cut and not squeezed.
        painter.DrawFilled(large.get(), {0, 0, 100, 100}, {}, FillWay::Horizontal, true, 0.75f, "");
        // A quarter of the circle covers the upper right part, which is the green corner; the
        // upper left stays background.
        painter.DrawFilled(corners.get(), {100, 0, 100, 100}, {}, FillWay::Radial360, false, 0.25f, "");
    });
    EXPECT_EQ(At(p, 10, 190), (Rgb{255, 0, 0}));
    EXPECT_EQ(At(p, 90, 190), (Rgb{0, 255, 0}));
    EXPECT_EQ(At(p, 10, 110), (Rgb{0, 0, 255}));
    EXPECT_EQ(At(p, 90, 110), (Rgb{51, 51, 51}));
    const Rgb grey = At(p, 190, 190);
    // Green turned to grey must have three equal channels. The range leaves room for the exact
    // weight given to green.
    EXPECT_TRUE(grey[0] == grey[1] && grey[1] == grey[2] && grey[0] > 120 && grey[0] < 180) << grey[0];
    EXPECT_EQ(At(p, 200, 150), (Rgb{153, 25, 25}));  // half see-through red over grey
    EXPECT_EQ(At(p, 250, 150), (Rgb{153, 153, 153}));
    // The last column is still border: the ring keeps its width of one pixel while the white
    // middle stretches over the other 98.
    EXPECT_EQ(At(p, 299, 150), (Rgb{153, 25, 25}));
    EXPECT_EQ(At(p, 10, 50), (Rgb{51, 51, 51}));
    EXPECT_EQ(At(p, 40, 50), (Rgb{255, 0, 255}));
    EXPECT_EQ(At(p, 90, 50), (Rgb{255, 255, 0}));
    EXPECT_EQ(At(p, 190, 90), (Rgb{0, 255, 0}));
    EXPECT_EQ(At(p, 110, 90), (Rgb{51, 51, 51}));
}

TEST_F(Drawing, AVeryWideShapeKeepsItsProportions) {
    auto texture = std::make_shared<Texture>();
    Sprite sprite;
    sprite.texture = texture;
    sprite.part = {0, 0, 1, 1};
    std::pair<int, int> asked;
    // Called with the size the painter wants. The shape is far wider than the canvas, and whatever
    // size is chosen has to keep 1600 : 200, which is 8 : 1.
    texture->redraw = [&](int width, int height) {
        asked = {width, height};
        return Picture{width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4, 255)};
    };
    Draw([&](Painter& painter) { painter.DrawSprite(sprite, {0, 0, 1600, 200}, {}, {}); });
    EXPECT_EQ(asked.first, asked.second * 8);
    // Without this check, 0 by 0 would pass the comparison above.
    EXPECT_GT(asked.second, 0);
}

TEST_F(Drawing, ClipsCutIntoEachOtherWhateverWayTheyAreTurned) {
    const Picture p = Draw([](Painter& painter) {
        painter.PushClip({20, 20, 100, 100});
        painter.SetPlace(Mat4::Place({100, 100, 0}, Quat::Euler({0, 0, 45}), {1, 1, 1}));
        painter.PushClip({-40, -40, 80, 80});
        // A clip keeps the place that was set when it was pushed. Resetting the place afterwards
        // affects just the fill, which is then given in canvas units.
        painter.SetPlace({});
        painter.Fill({0, 0, 320, 200}, {1, 0, 0, 1});
        painter.PopClip();
        // Lies inside the first clip but outside the turned one, so it shows only if popping
        // restored the outer clip.
        painter.Fill({20, 20, 10, 10}, {0, 1, 0, 1});
        painter.PopClip();
        painter.Fill({300, 0, 20, 20}, {0, 0, 1, 1});
    });
    EXPECT_EQ(At(p, 100, 100), (Rgb{255, 0, 0}));
    // The first clip ends at 120, while the turned square would reach to about 156, so the edge
    // between 118 and 122 comes from the first.
    EXPECT_EQ(At(p, 118, 100), (Rgb{255, 0, 0}));
    EXPECT_EQ(At(p, 122, 100), (Rgb{0, 0, 0}));  // outside of the first
    // This point is about 56.6 from the centre along an axis of the turned square, whose sides are
    // 40 away; the first clip alone would let it through.
    EXPECT_EQ(At(p, 60, 60), (Rgb{0, 0, 0}));    // outside of the turned one
    EXPECT_EQ(At(p, 25, 25), (Rgb{0, 255, 0}));
    EXPECT_EQ(At(p, 310, 10), (Rgb{0, 0, 255}));
}

TEST_F(Drawing, AThinLineKeepsAPixelAndAHairIsNotSeen) {
    const Picture p = Draw([](Painter& painter) {
        // From 20.1 to 20.4 the line misses the pixel's centre at 20.5, so plain rasterising would
        // lose it. It has to fill one whole pixel, in full white and without spilling into the
        // next.
        painter.Fill({20.1f, 20, 0.3f, 50}, {1, 1, 1, 1});
        painter.Fill({40, 20.1f, 50, 0.3f}, {1, 1, 1, 1});
        // At 0.2 wide the shape falls below the limit and leaves no trace, not even a faint one.
        painter.Fill({120.1f, 20, 0.2f, 50}, {1, 1, 1, 1});
        painter.Fill({140, 20.1f, 50, 0.2f}, {1, 1, 1, 1});
    });
    const Rgb white{255, 255, 255}, black{};
    EXPECT_EQ(At(p, 20, 40), white);
    EXPECT_EQ(At(p, 21, 40), black);
    EXPECT_EQ(At(p, 60, 20), white);
    EXPECT_EQ(At(p, 60, 21), black);
    EXPECT_EQ(At(p, 120, 40), black);
    EXPECT_EQ(At(p, 160, 20), black);
}

TEST_F(Drawing, TwoThousandControlsTakeFewDrawCalls) {
    Graphics::Resize(1280, 720);
    std::vector<SpritePtr> sprites;
    for (uint32_t i = 0; i < 40; ++i)
        sprites.push_back(
            MakeSprite(60, 30, [i](int x, int) { return 0x102030FFu * (i + 1) + x; }, {4, 4, 4, 4}));
    const SpritePtr icons[] = {IconSprite("icon:mdi-home"), IconSprite("icon:mdi-star#FFD000"),
                               IconSprite("icon:mdi-heart")};
    const SpritePtr backdrop = MakeSprite(1280, 720, [](int, int y) { return 0x203040FF + y; });
    Draw([&](Painter& painter) {
        painter.DrawSprite(*backdrop, {0, 0, 1280, 720}, {}, "");
        for (int i = 0; i < 2000; ++i) {
            // Forty columns of 32 fill the width of 1280, and fifty rows of 14 take 700 of the
            // 720, so all controls are on the canvas.
            const float x = static_cast<float>(i % 40) * 32, y = static_cast<float>(i / 40) * 14;
            // Each control brings its own clip, sprite, icon and text, and every third is grey.
            // None of these changes may force a draw call of its own, or the limit of 4 would be
            // passed at once.
            painter.PushClip({x, y, 31, 13});
            painter.DrawSliced(*sprites[i % 40], {x, y, 31, 13}, {}, i % 3 ? "" : "grey");
            painter.DrawSprite(*icons[i % 3], {x, y, 12, 12}, {}, "");
            Write(painter, std::to_string(i) + "级", {x + 10, y + 13}, 9);
            painter.PopClip();
        }
    });
    EXPECT_LE(Graphics::DrawCalls(), 4);
}

TEST_F(Drawing, TextIsSharpAtEveryWindowSize) {
    for (const int height : {200, 300, 500}) {
        // Keeps the shape of 8 : 5: widths of 320, 480 and 800 for scales of 1, 1.5 and 2.5.
        Graphics::Resize(height * 8 / 5, height);
        const float scale = static_cast<float>(height) / 200;
        const Picture p = Draw([&](Painter& painter) {
            // Both settings go together: the place enlarges the text, and the pixels per unit make
            // the glyphs fit that size. Enlarging alone would stretch small glyphs and blur their
            // edges.
            painter.pixelsPerUnit = scale;
            painter.SetPlace(Mat4::Place({}, {}, {scale, scale, 1}));
            Write(painter, "一一一", {20, 150}, 40);
        });
        // A sharp horizontal stroke goes from nothing to full white and back within few rows.
        int full = 0, part = 0;
        for (int y = 0; y < p.height; ++y) {
            // The text starts at 20 and its characters are 40 wide, so 80 is the middle of the
            // second one and the column crosses its stroke.
            const int white = At(p, static_cast<int>(80 * scale), y)[0];
            if (white > 250)
                ++full;
            else if (white > 5)
                ++part;
        }
        EXPECT_GE(full, static_cast<int>(2 * scale)) << height;
        // One partly covered row is allowed at each edge of the stroke; blurred text would have
        // more.
        EXPECT_LE(part, 2) << height;
    }
}

TEST_F(Drawing, GoesOnWhenTheAtlasIsFullAndAfterTheDisplayWasOpenedAnew) {
    const SpritePtr sprite = MakeSprite(64, 64, [](int x, int y) {
        return x < 32 ? 0xFF0000FF : y < 32 ? 0x00FF00FF : 0x0000FFFFu;
    });
    const SpritePtr large = MakeSprite(700, 700, [](int, int) { return 0xFF8000FF; });
    auto scene = [&](Painter& painter) {
        painter.DrawSprite(*large, {0, 0, 320, 20}, {}, "");
        painter.DrawSprite(*sprite, {10, 100, 64, 64}, {}, "");
        Write(painter, "Hero 英雄 128", {90, 160}, 30);
    };
    const Picture first = Draw(scene);
    // Each large character at many sizes: far more than the atlas holds.
    Draw([&](Painter& painter) {
        // Five characters at 100 sizes, from 180 to about 192.4 in steps of an eighth, push the
        // earlier content out. The scene drawn next must match the first picture pixel for pixel.
        for (int i = 0; i < 100; ++i)
            Write(painter, "英雄等级提", {0, 200}, 180 + static_cast<float>(i) * 0.125f);
    });
    EXPECT_EQ(Draw(scene).pixels, first.pixels);
    // Closing loses what was on the graphics side. The sprites made before must draw the same
    // again on the new display, without being made anew.
    Graphics::Close();
    EXPECT_TRUE(Graphics::TakePicture().Empty());
    ASSERT_TRUE(Graphics::Open(Display::Offscreen, 320, 200, "test"));
    EXPECT_EQ(Draw(scene).pixels, first.pixels);
}

TEST_F(Drawing, WhatASlowMachineShowsFindsRoomInTheAtlas) {
    int drawn = 0;
    // The drawer reads this by reference, so raising it later changes what is drawn without
    // installing a new one. Six icons fit into the eight places, ten do not.
    size_t shown = 6;  // four fill a layer, and there are two
    std::vector<SpritePtr> icons;
    for (int i = 0; i < 10; ++i) {
        auto texture = std::make_shared<Texture>();
        texture->redraw = [&](int width, int height) {
            ++drawn;
            return Picture{width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4)};
        };
        auto icon = std::make_shared<Sprite>();
        icon->texture = texture;
        icon->part = {0, 0, 1, 1};
        icon->size = {500, 500};
        icons.push_back(icon);
    }
    Graphics::SetCanvasDrawer([&](Painter& painter) {
        for (size_t i = 0; i < shown; ++i) painter.DrawSprite(*icons[i], {0, 0, 500, 500}, {}, "");
    });
    auto play = [](int pictures) {
        for (int i = 0; i < pictures; ++i) {
            // One of the two frames that follow is not drawn, so room must be found even though
            // frames and pictures do not go in step.
            Graphics::SkipNextFrame();  // there is time for every other one
            World::Frames(2, 0.05f);
        }
    };
    play(5);
    shown = icons.size();
    play(5);
    // The rounds before may redraw while the atlas settles. From here on, a single redraw would
    // mean that icons still push each other out.
    drawn = 0;
    play(5);
    EXPECT_EQ(drawn, 0);
}

TEST_F(Drawing, WhatGrowsFromNothingIsNeverDrawnFromAFewPixels) {
    int widest = 0, drawn = 0;
    auto icon = std::make_shared<Sprite>();
    auto texture = std::make_shared<Texture>();
    texture->redraw = [&](int width, int height) {
        widest = std::max(widest, width);
        drawn++;
        return Picture{width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4)};
    };
    icon->texture = texture;
    icon->part = {0, 0, 1, 1};
    icon->size = {100, 100};
    for (int step = 1; step <= 20; step++) {
        // The square makes growth slow at first: 100 units cover 0.2 pixels in the first step and
        // about 89 in the last.
        const float scale = static_cast<float>(step * step) / 450;
        Draw([&](Painter& painter) {
            painter.SetPlace(Mat4::Place({}, {}, {scale, scale, 1}));
            painter.DrawSprite(*icon, {0, 0, 100, 100}, {}, "");
        });
        // The widest picture asked for so far may be stretched to about double at most: 89 pixels
        // on screen need one at least 43 wide.
        EXPECT_GE(static_cast<float>(widest) * 2.1f, 100 * scale) << step;
    }
    EXPECT_LE(drawn, 8) << "not anew in each frame";
}

TEST_F(Drawing, APictureThatComesBackSmallerIsNotRead) {
    int side = 64;
    // The texture is declared as 64 by 64, while the loader follows `side` by reference and can
    // return another size later.
    const auto texture = Texture::Make("file", side, side, [&] {
        return Picture{side, side, std::vector<uint8_t>(static_cast<size_t>(side) * side * 4, 255)};
    });
    EXPECT_FALSE(texture->Pixels().Empty());
    // Forces the next use to call the loader again, which by then returns 2 by 2.
    texture->DropPixels();
    side = 2;
    // Uploading 64 by 64 pixels would read 16384 bytes from a picture that has 16. The handle
    // stays 0, and no error may be logged, since TearDown checks for that.
    EXPECT_EQ(texture->Handle(), 0u);
}

TEST_F(Drawing, AWindowWithoutADisplayFailsAndSaysSo) {
    // With both variables gone, neither X11 nor Wayland can be reached by its usual setting. This
    // lasts for the rest of the process.
    unsetenv("DISPLAY");
    unsetenv("WAYLAND_DISPLAY");
    EXPECT_FALSE(Graphics::Open(Display::Window, 320, 200, "test"));
    EXPECT_EQ(Graphics::Kind(), Display::None);
    EXPECT_NE(errors.find("There is no display"), std::string::npos);
    // The error was expected, and TearDown would otherwise fail the test over it.
    errors.clear();
    // A failed attempt must not stand in the way of a later one that needs no display.
    EXPECT_TRUE(Graphics::Open(Display::Offscreen, 320, 200, "test"));
}

}  // namespace
}  // namespace engine
