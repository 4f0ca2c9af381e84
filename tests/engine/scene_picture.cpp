// A small arena with everything that a scene can show, drawn offscreen.
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Figure.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderers.h"
#include "engine/render/SceneRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScreenBox.h"
#include "support/Folders.h"

using namespace engine;

namespace {

Ref<Object> Piece(Object* parent, const std::string& shape, const std::string& material, Vec3 place,
                  Vec3 size, Vec3 angles = {}) {
    // The object is made off, filled in and then switched on, so that the renderer starts with its
    // shape and material set. Without a parent it stands straight in the world; otherwise place
    // and size are in the parent's own measures.
    Ref<Object> o = Object::MakeOff(shape, parent);
    o->SetLocalPosition(place);
    o->SetLocalScale(size);
    o->SetLocalAngles(angles);
    Ref<MeshRenderer> renderer = o->Add<MeshRenderer>();
    renderer->shape = shape;
    renderer->sharedMaterial = Material::Find(material);
    o->SetOn(true);
    return o;
}

/// Some twelve shapes, looking along z.
Ref<Object> Figure(Vec3 place, float turn, const std::string& main, const std::string& second, bool sword) {
    // The pieces are children, so place and turn of the figure carry all of them, and their
    // heights count from its feet. Without a sword there are 12, with one 14.
    Ref<Object> figure = Object::MakeOff("Figure");
    figure->SetPosition(place);
    figure->SetLocalAngles({0, turn, 0});
    Object* f = figure.Get();
    Piece(f, "capsule 2.4", "#3a3f4d", {-0.14f, 0.36f, 0}, {0.2f, 0.3f, 0.2f}, {12, 0, 0});
    Piece(f, "capsule 2.4", "#3a3f4d", {0.14f, 0.36f, 0.05f}, {0.2f, 0.3f, 0.2f}, {-14, 0, 0});
    Piece(f, "roundbox 0.3", "#2a2d38", {-0.14f, 0.08f, 0}, {0.2f, 0.16f, 0.32f});
    Piece(f, "roundbox 0.3", "#2a2d38", {0.14f, 0.08f, 0.16f}, {0.2f, 0.16f, 0.32f});
    Piece(f, "lathe 0 -.5 .42 -.5 .46 -.3 .36 0 .5 .35 .42 .5 0 .5", main, {0, 0.95f, 0},
          {0.56f, 0.62f, 0.42f});
    Piece(f, "torus 0.2", second, {0, 0.84f, 0}, {0.5f, 0.5f, 0.4f});
    Piece(f, "sphere", "#f0c8a0", {0, 1.5f, 0}, {0.46f, 0.5f, 0.46f});
    Piece(f, "hemisphere", second, {0, 1.66f, -0.02f}, {0.54f, 0.32f, 0.54f}, {-12, 0, 0});
    Piece(f, "sphere", main, {-0.34f, 1.16f, 0}, {0.28f, 0.24f, 0.28f});
    Piece(f, "sphere", main, {0.34f, 1.16f, 0}, {0.28f, 0.24f, 0.28f});
    Piece(f, "capsule 2.6", "#f0c8a0", {-0.4f, 0.95f, 0.06f}, {0.15f, 0.2f, 0.15f}, {-20, 0, -12});
    Piece(f, "capsule 2.6", "#f0c8a0", {0.42f, 1.0f, 0.2f}, {0.15f, 0.2f, 0.15f}, {-70, 0, 12});
    if (sword) {
        Piece(f, "blade", "#c8d4e8", {0.46f, 1.5f, 0.45f}, {0.16f, 1.1f, 0.05f}, {20, 0, 0});
        Piece(f, "cylinder", "#e0b040", {0.46f, 0.97f, 0.26f}, {0.3f, 0.05f, 0.1f}, {20, 0, 0});
    }
    Ref<BlobShadow> shadow = figure->Add<BlobShadow>();
    shadow->radius = 0.5f;
    shadow->height = place.y + 0.02f;
    figure->SetOn(true);
    return figure;
}

// Fills the world when it is made. The objects stay there until the world is cleared, whatever
// becomes of the arena; its references are for what may be moved later.
struct Arena {
    Ref<Camera> camera;
    Ref<Object> sun, blade;
    // Goes on from one Play to the next, so the blade swings on without a jump.
    int frame = 0;

    Arena() {
        Ref<Object> eye = Object::Make("Camera");
        eye->SetPosition({0, 7.5f, -11});
        eye->LookAt({0, 0.6f, 0.5f});
        camera = eye->Add<Camera>();
        camera->fieldOfView = 45;
        sun = Object::Make("Sun");
        sun->SetLocalAngles({50, 35, 0});
        sun->Add<Light>()->color = {1, 0.95f, 0.85f, 1};
        sun->Get<Light>()->shadowReach = 38;
        Ref<Surroundings> air = Object::Make("Air")->Add<Surroundings>();
        air->fogStart = 18;
        air->fogEnd = 70;

        // A copy, because a change to the found material could show on everything else that uses
        // the same text.
        auto grass = std::make_shared<Material>(*Material::Find("ground #7ea35a"));
        grass->parameters["second"] = {0.42f, 0.58f, 0.33f, 1};
        Ref<Object> ground = Piece(nullptr, "plane", "#ffffff", {}, {200, 1, 200});
        ground->Get<MeshRenderer>()->SetMaterial(grass);
        auto stone = std::make_shared<Material>(*Material::Find("ground #b8ac98"));
        stone->parameters["tile"] = {1.5f, 0, 0, 0};
        Piece(nullptr, "cylinder", "#b8ac98", {0, 0.0f, 0}, {15, 0.24f, 15})
            ->Get<MeshRenderer>()
            ->SetMaterial(stone);
        for (int i = 0; i < 12; i++) {
            const float turn = static_cast<float>(i) * 0.5236f, x = std::cos(turn), z = std::sin(turn);
            // The camera stands at z -11, so the five columns on its side, at 210 to 330 degrees,
            // are left out and seven remain.
            if (z < -0.4f) continue;
            Piece(nullptr, "taper 0.8", "#cfc4ae", {x * 7.6f, 1.3f, z * 7.6f}, {0.8f, 2.6f, 0.8f});
            Piece(nullptr, "roundbox", "#dcd2be", {x * 7.6f, 2.7f, z * 7.6f}, {1.1f, 0.3f, 1.1f});
        }
        for (int i = 0; i < 26; i++) {
            // Turning 2.4 radians, about 137.5 degrees, from one tree to the next spreads them
            // without visible rows. The distance runs through seven steps from 11 to 26.6.
            const float turn = static_cast<float>(i) * 2.4f, r = 11 + static_cast<float>(i % 7) * 2.6f;
            const Vec3 p{std::cos(turn) * r, 0, std::sin(turn) * r + 4};
            if (p.z < -4) continue;
            Piece(nullptr, "cylinder", "#7a5a40", p + Vec3{0, 0.6f, 0}, {0.3f, 1.4f, 0.3f});
            Piece(nullptr, "cone", "#4f8a4a", p + Vec3{0, 2.0f, 0}, {2.2f, 2.2f, 2.2f});
            Piece(nullptr, "cone", "#5c9a52", p + Vec3{0, 3.1f, 0}, {1.6f, 1.8f, 1.6f});
            Piece(nullptr, "rock", "#8d8f96", p + Vec3{1.8f, 0.2f, 0.5f}, {1.1f, 0.8f, 1.0f},
                  {0, turn * 57, 0});
        }
        Figure({-1.6f, 0.12f, -1.6f}, 40, "#3f6fd0", "#e8c24a", true);
        Figure({-3.6f, 0.12f, 0.6f}, 70, "#38a86a", "#f0f0f0", true);
        Figure({1.4f, 0.12f, 0.6f}, 230, "#c8443c", "#54303a", false);
        Figure({3.4f, 0.12f, 1.8f}, 240, "#c8443c", "#54303a", false);
        Figure({0.4f, 0.12f, 3.0f}, 200, "#8a4ac0", "#2c2440", true);

        // A fire bowl with its light.
        Piece(nullptr, "lathe .2 -.5 .12 0 .5 .3 .5 .5 .42 .5 0 .2", "#6a6258", {4.6f, 0.62f, -2.2f},
              {0.9f, 1, 0.9f});
        Ref<Object> fire = Object::MakeOff("Fire");
        fire->SetPosition({4.6f, 1.1f, -2.2f});
        Ref<ParticleSystem> flames = fire->Add<ParticleSystem>();
        flames->sharedMaterial = Material::Find("glow");
        flames->rate = 40;
        flames->lifetime = 0.8f;
        flames->speed = 1.3f;
        flames->size = 0.55f;
        flames->endSize = 0.1f;
        flames->spread = 12;
        flames->radius = 0.2f;
        flames->color = {1, 0.65f, 0.2f, 0.8f};
        flames->endColor = {0.9f, 0.15f, 0.05f, 0};
        Ref<Light> glow = fire->Add<Light>();
        glow->kind = LightKind::Point;
        glow->color = {1, 0.6f, 0.25f, 1};
        glow->strength = 1.6f;
        glow->range = 5;
        fire->SetOn(true);

        // A hit: sparks and a ring.
        Ref<Object> hit = Object::MakeOff("Hit");
        hit->SetPosition({1.1f, 1.2f, 0.2f});
        Ref<ParticleSystem> sparks = hit->Add<ParticleSystem>();
        sparks->sharedMaterial = Material::Find("glow");
        // No steady flow: 26 sparks at once and no more. They live 0.6 seconds, and the arena's
        // picture is taken after 18 frames, at 0.3, while they still fly.
        sparks->rate = 0;
        sparks->burst = 26;
        sparks->loop = false;
        sparks->lifetime = 0.6f;
        sparks->speed = 4;
        sparks->spread = 180;
        sparks->size = 0.12f;
        sparks->gravity = 6;
        sparks->form = ParticleForm::Spark;
        sparks->color = {1, 0.9f, 0.5f, 1};
        hit->SetOn(true);

        // A sword's trail.
        blade = Object::MakeOff("Blade");
        blade->SetPosition({-1.3f, 1.3f, -1.3f});
        Ref<TrailRenderer> trail = blade->Add<TrailRenderer>();
        trail->sharedMaterial = Material::Find("glow");
        // The 18 frames before the arena's picture last just as long, so the trail covers the
        // whole swing.
        trail->seconds = 0.3f;
        trail->edge = {0, 0, 1.5f};
        trail->color = {0.5f, 0.8f, 1, 0.9f};
        trail->endColor = {0.2f, 0.4f, 1, 0};
        blade->SetOn(true);

        Ref<Object> beam = Object::MakeOff("Beam");
        Ref<LineRenderer> line = beam->Add<LineRenderer>();
        line->points = {{0.4f, 1.5f, 3.0f}, {-1, 2.2f, 2.2f}, {-3.4f, 1.3f, 0.8f}};
        line->sharedMaterial = Material::Find("glow");
        line->width = 0.25f;
        line->color = line->endColor = {0.8f, 0.4f, 1, 1};
        beam->SetOn(true);

        // Set round the second figure, which has the same x and z, so that something solid is seen
        // through the glass.
        Piece(nullptr, "sphere", "glass #80d0ff50", {-3.6f, 1.1f, 0.6f}, {2.3f, 2.5f, 2.3f});
        Piece(nullptr, "gem", "#ff5a8a", {0, 2.2f, 5.5f}, {0.7f, 1, 0.7f})
            ->Get<MeshRenderer>()
            ->OwnMaterial()
            ->glow = {0.5f, 0.1f, 0.25f, 1};

        Picture heart{16, 16, std::vector<uint8_t>(16 * 16 * 4)};
        for (int y = 0; y < 16; y++)
            for (int x = 0; x < 16; x++) {
                // u and v count from near the heart's middle, and v grows upwards although the
                // rows go down.
                const float u = (static_cast<float>(x) - 7.5f) / 6.5f,
                            v = (9.5f - static_cast<float>(y)) / 6.5f, q = u * u + v * v - 1;
                uint8_t* to = &heart.pixels[static_cast<size_t>(y * 16 + x) * 4];
                to[0] = 240;
                to[1] = 60;
                to[2] = 90;
                // The curve is negative inside. Near the middle, at x 7 and y 9, q is about -0.99
                // and the pixel is opaque. At x 0 and y 0 q is about 2.47, so its cube is 15
                // against 4.2, and the pixel is clear.
                to[3] = q * q * q - u * u * v * v * v < 0 ? 255 : 0;
            }
        auto sprite = std::make_shared<Sprite>();
        sprite->texture = Texture::Make("heart", heart);
        sprite->part = {0, 0, 1, 1};
        sprite->size = {16, 16};
        Ref<Object> sign = Object::MakeOff("Sign");
        sign->SetPosition({-1.6f, 2.5f, -1.6f});
        Ref<SpriteRenderer> picture = sign->Add<SpriteRenderer>();
        picture->sprite = sprite;
        picture->facesCamera = true;
        picture->unitsPerPixel = 0.035f;
        sign->SetOn(true);
    }

    void Play(int frames) {
        for (int i = 0; i < frames; i++) {
            // Nine degrees a frame from -70: in the eighteenth frame the blade stands at -70 + 17
            // * 9 = 83.
            blade->SetLocalAngles({0, -70 + static_cast<float>(frame++) * 9, 0});
            World::Frame(1.0f / 60);
        }
    }
};

class ScenePicture : public testing::Test {
protected:
    void SetUp() override {
        Log::Listen([](LogLevel level, std::string_view text) {
            if (level == LogLevel::Error) errors_ += std::string(text) + "\n";
        });
        ASSERT_TRUE(Graphics::Open(Display::Offscreen, 1280, 720, "scene"));
    }
    void TearDown() override {
        // The world goes first, so that its objects are gone before the graphics close. The errors
        // are read last, to include those of closing.
        World::Clear();
        Graphics::Close();
        EXPECT_EQ(errors_, "");
    }
    static inline std::string errors_;
};

}  // namespace

TEST_F(ScenePicture, ArenaWithEverything) {
    Arena arena;
    arena.Play(17);
    SceneRenderer::SetEdgeSamples(4);
    arena.Play(1);
    const Picture picture = Graphics::TakePicture();
    WritePicture(BuildFolder() + "/scene.png", picture);
    ASSERT_EQ(picture.width, 1280);
    // The five figures alone have 66 pieces, and columns and trees come on top, so the limit
    // leaves little room for a call per piece.
    EXPECT_LT(SceneRenderer::DrawCalls(), 120);
}

/// The main colours of a pixel, rows from the top.
std::string ColorAt(int x, int y) {
    // Takes a new picture on each call. A channel above 200 gives its letter: white reads rgb, and
    // a dark or mixed colour may read as nothing.
    const Picture p = Graphics::TakePicture();
    const uint8_t* c = &p.pixels[static_cast<size_t>(y * p.width + x) * 4];
    return std::string(c[0] > 200 ? "r" : "") + (c[1] > 200 ? "g" : "") + (c[2] > 200 ? "b" : "");
}

/// The share of bytes that differ by more than can be seen.
double Difference(const Picture& one, const Picture& other) {
    if (one.pixels.size() != other.pixels.size()) return 1;
    int differ = 0;
    // A byte may be off by 8 before it counts, which lets small rounding pass.
    for (size_t i = 0; i < one.pixels.size(); i++) differ += std::abs(one.pixels[i] - other.pixels[i]) > 8;
    return differ / static_cast<double>(one.pixels.size());
}

TEST_F(ScenePicture, WhatTheCardLetGoOfComesBack) {
    Arena arena;
    Ref<Object> root = Object::MakeOff("Canvas");
    root->Add<Canvas>();
    Piece(root.Get(), "gem", "#40c0ff", {-500, 200, 0}, {200, 200, 200});
    root->SetOn(true);
    arena.Play(40);  // what stands still has a shadow map of its own now
    const auto drawn = [](SceneQuality quality) {
        SceneRenderer::SetQuality(quality);
        // Draws without a World::Frame, so no time is given to particles and blade, and the
        // pictures differ by quality alone.
        Graphics::DrawFrame();
        return Graphics::TakePicture();
    };
    const Picture high = drawn(SceneQuality::High), low = drawn(SceneQuality::Low);
    // If the two didn't differ, the comparisons below would show nothing about the change of
    // quality.
    EXPECT_GT(Difference(high, low), 0.01);
    // Low was drawn last, so what only High needs is out of use by now and has to be made again;
    // Low must come out unchanged, too.
    SceneRenderer::UnloadUnused();
    EXPECT_LT(Difference(low, drawn(SceneQuality::Low)), 0.001);
    EXPECT_LT(Difference(high, drawn(SceneQuality::High)), 0.001);
}

TEST_F(ScenePicture, OfLargePicturesTheLastFewStay) {
    Ref<Object> root = Object::Make("Canvas");
    root->Add<Canvas>();
    Ref<Object> screen = Object::Make("Backdrop", root.Get());
    screen->Add<ScreenBox>()->SetSize({1280, 720});
    Ref<Image> backdrop = screen->Add<Image>();
    // Sized once and never grown: the functions below keep the addresses of its elements.
    std::vector<int> drawings(8);
    std::vector<SpritePtr> sprites;
    for (int& times : drawings) {
        auto sprite = std::make_shared<Sprite>(Sprite{"backdrop", {}, {0, 0, 1, 1}, {640, 360}, {}});
        const int scale = &times == &drawings.back() ? 2 : 1;  // the last one fills the screen
        // The texture is given its size at once but its pixels only through this function, so
        // times counts how often they had to be made.
        sprite->texture = Texture::Make("backdrop", 640 * scale, 360 * scale, [&times, scale] {
            times++;
            return Picture{640 * scale, 360 * scale,
                           std::vector<uint8_t>(size_t{640 * 360 * 4} * scale * scale, 255)};
        });
        sprites.push_back(sprite);
    }
    const auto show = [&](size_t number) {
        backdrop->sprite = sprites[number];
        World::Frames(10);
        EXPECT_EQ(ColorAt(640, 360), "rgb") << number;
    };
    for (size_t i = 0; i < sprites.size(); i++) show(i);
    // 6 was shown just before 7, so it is still there after one drawing. 0 went out of use first
    // and has been let go, which makes two. 7, the large one, must have outlasted these changes as
    // well.
    show(6);
    EXPECT_EQ(drawings[6], 1);
    show(0);
    EXPECT_EQ(drawings[0], 2);
    show(7);
    EXPECT_EQ(drawings[7], 1);
}

TEST_F(ScenePicture, ModelsStandOnScreensInTheirOrder) {
    Ref<Object> root = Object::MakeOff("Canvas");
    root->Add<Canvas>();
    const auto picture = [&](Color color, Vec2 size) {
        Ref<Object> o = Object::Make("Picture", root.Get());
        o->Add<ScreenBox>()->SetSize(size);
        o->Add<Image>()->color = color;
        return o;
    };
    picture({1, 0, 0, 1}, {1200, 700});
    Ref<Object> model = Piece(root.Get(), "cube", "unlit #00ff00", {}, {400, 400, 400}, {0, 30, 0});
    // In its parent's measures: 0.25 * 400 makes a side of 100, and -1 lies 400 off. Turned by 30
    // degrees, that is 200 to the left, so it is looked for at x 640 - 200 = 440.
    Piece(model.Get(), "cube", "unlit #0000ff", {0, 0, -1},
          {0.25f, 0.25f, 0.25f});  // nearer: seen before the other
    picture({1, 1, 1, 1}, {100, 20});
    root->SetOn(true);
    Ref<Camera> camera = Object::Make("Camera")->Add<Camera>();  // no camera sees what stands on a screen
    camera->Owner().SetPosition({0, 0, -1000});
    World::Frames(2);
    EXPECT_EQ(ColorAt(60, 360), "r");
    EXPECT_EQ(ColorAt(760, 360), "g");
    EXPECT_EQ(ColorAt(640, 360), "rgb");
    EXPECT_EQ(ColorAt(440, 360), "b");
    // Its own order lifts it over the rest of the canvas.
    for (auto& part : model->GetAllBelow<MeshRenderer>()) part->sortingOrder = 5;
    World::Frame(0);
    EXPECT_EQ(ColorAt(640, 360), "g");
    root->SetOn(false);
    World::Frame(0);
    EXPECT_EQ(ColorAt(500, 360), "b");
}

TEST_F(ScenePicture, LayersViewportsAndClearing) {
    Graphics::Resize(80, 40);
    Ref<Object> box = Piece(nullptr, "cube", "unlit #ff0000", {0, 0, 5}, {40, 40, 1});
    box->SetLayer(3);
    Piece(nullptr, "cube", "unlit #00ff00", {0, 0, 8}, {40, 40, 1})->SetLayer(4);
    const auto camera = [](int order, int layers, Rect viewport, ClearKind clear) {
        Ref<Camera> c = Object::Make("Camera")->Add<Camera>();
        c->order = order;
        // One bit for each layer: ~(1 << 3) leaves out the red box, 0 sees nothing, and ~0 sees
        // both.
        c->layers = layers;
        c->viewport = viewport;
        c->clear = clear;
        c->background = {0, 0, 1, 1};
        return c;
    };
    // The left half sees both boxes, the right half only the farther one, and in it a corner that sees
    // nothing.
    Ref<Camera> corner = camera(2, 0, {0.75f, 0, 0.25f, 0.5f}, ClearKind::Color);
    Ref<Camera> right = camera(1, ~(1 << 3), {0.5f, 0, 0.5f, 1}, ClearKind::Color);
    camera(0, ~0, {0, 0, 0.5f, 1}, ClearKind::Color);
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(20, 20), "r");
    EXPECT_EQ(ColorAt(50, 20), "g");
    EXPECT_EQ(ColorAt(75, 5), "g");
    // The viewport counts from the bottom: the corner is the lower half from x 60 on, so row 35
    // lies in it and row 5 does not.
    EXPECT_EQ(ColorAt(75, 35), "b");  // rows from the top

    // Without clearing the depth a later camera draws nothing over what is nearer.
    right->viewport = {0, 0, 1, 1};
    right->clear = ClearKind::Nothing;
    corner->SetEnabled(false);
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(20, 20), "r");
    // Now the colours of the first camera stay but their depth is gone, so green, the only box
    // that this camera sees, covers red.
    right->clear = ClearKind::Depth;
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(20, 20), "g");

    // See-through things: by queue, then by order, then from the back to the front.
    Ref<Object> front = Piece(nullptr, "cube", "unlit #ff0000fd", {0, 0, 3}, {40, 40, 0.1f}),
                back = Piece(nullptr, "cube", "unlit #0000fffd", {0, 0, 4}, {40, 40, 0.1f});
    // An alpha of fd, 253 of 255, makes them see-through and still lets the one drawn last decide
    // the colour. At first that is red, the nearer one.
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(20, 20), "r");
    back->Get<MeshRenderer>()->sortingOrder = 1;
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(20, 20), "b");
    // The queue goes before the order, so red is drawn last again although blue has the higher
    // order.
    front->Get<MeshRenderer>()->OwnMaterial()->queue = 1;
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(20, 20), "r");

    // A blur mixes the colours at an edge.
    back->SetOn(false);
    // 40 wide and moved by 20, red begins at the middle, pixel 40. Pixel 37 lies just beside that
    // edge and is still pure green; blurred, no channel there gets above 200, while pixel 5 is too
    // far off to change.
    front->SetLocalPosition({20, 0, 3});
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(37, 20), "g");
    right->Owner().Add<Blur>();
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(37, 20), "");
    EXPECT_EQ(ColorAt(5, 20), "g");
    right->Owner().Get<Blur>()->SetEnabled(false);
    back->SetOn(true);
    front->SetLocalPosition({0, 0, 3});

    // What runs before drawing may hide the renderer itself.
    front->Get<MeshRenderer>()->beforeDraw = [&](const Camera&) { front->SetOn(false); };
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(20, 20), "b");
}

TEST_F(ScenePicture, WhoIsHiddenHasALineRoundHim) {
    Graphics::Resize(800, 400);
    Ref<Camera> camera = Object::Make("Camera")->Add<Camera>();
    camera->clear = ClearKind::Color;
    camera->background = Color::Black;
    Piece(nullptr, "cube", "unlit #ff0000", {0, 0, 5}, {6, 6, 1});
    Ref<Object> body = Object::MakeOff("Body");
    body->Add<engine::Figure>();
    // Two pieces, one behind the other, so that drawing the hidden body piece by piece would show.
    for (float z : {0.0f, 1.0f}) Piece(body.Get(), "cube", "unlit #00ff00", {0, 0, z}, {2, 2, 0.5f});
    body->SetPosition({0, 0, 12});
    body->SetOn(true);
    // How many pixels of the middle row are of that colour: red, green or blue.
    const auto across = [](int color) {
        const Picture p = Graphics::TakePicture();
        int count = 0;
        // Row 200 of 400: its first byte is 200 * 800 * 4, and color picks the channel of each
        // pixel.
        for (size_t i = 200 * 800 * 4; i < 201 * 800 * 4; i += 4)
            count += p.pixels[i + static_cast<size_t>(color)] > 200;
        return count;
    };
    Graphics::DrawFrame();
    const int wall = across(0);
    EXPECT_GT(wall, 300);
    EXPECT_EQ(across(2), 0);
    // A fifth of it over red: for each of its pieces it would be more.
    body->Get<engine::Figure>()->through = {0, 0, 1, 0.2f};
    // One layer of 0.2 leaves red at 255 * 0.8 = 204, still over 200 and counted. Two layers would
    // leave 163, and the wall would seem narrower.
    Graphics::DrawFrame();
    EXPECT_EQ(across(0), wall);
    body->Get<engine::Figure>()->through = {0, 0, 1, 1};
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(400, 200), "r") << "who stands in front keeps his face";
    // Blue may show only as a thin line at the sides of the body: a filled shape would give far
    // more than 12 pixels.
    EXPECT_GE(across(2), 2);
    EXPECT_LE(across(2), 12);
    body->SetPosition({0, 0, 3});
    Graphics::DrawFrame();
    EXPECT_EQ(ColorAt(400, 200), "g");
    EXPECT_EQ(across(2), 0);
}

TEST_F(ScenePicture, AShadowStaysWithWhoThrowsIt) {
    Graphics::Resize(400, 300);
    Ref<Camera> camera = Object::Make("Camera")->Add<Camera>();
    const auto look = [&](float x) {
        camera->Owner().SetPosition({x, 12, -9});
        camera->Owner().SetLocalAngles({50, 0, 0});
    };
    look(0);
    Ref<Object> sun = Object::Make("Sun");
    sun->SetLocalAngles({50, 60, 0});
    sun->Add<Light>();
    Piece(nullptr, "plane", "ground #b8ac98", {}, {90, 1, 90});
    for (int i = 0; i < 12; i++)
        Piece(nullptr, "cube", "#b8ac98", {static_cast<float>(i) * 4 - 22, 1, 2}, {1, 2, 1});
    Ref<Object> box = Piece(nullptr, "cube", "#b8ac98", {-1, 1, -3}, {1, 2, 1});
    Ref<Object> pebble = Piece(nullptr, "cube", "#b8ac98", {4, 0.2f, -3}, {0.4f, 0.4f, 0.4f});
    const auto after = [](int frames) {
        for (int i = 0; i < frames; i++) Graphics::DrawFrame();
        return Graphics::TakePicture().pixels;
    };
    // By then what stands still is kept, and nobody sees a difference.
    const auto first = after(1);
    EXPECT_EQ(after(60), first);
    // What was kept has the shadow at the old place, so it has to be given up within the first
    // frame after the move.
    box->SetPosition({1, 1, -3});
    const auto moved = after(1);
    EXPECT_NE(moved, first);
    EXPECT_EQ(after(60), moved);
    box->SetOn(false);
    const auto gone = after(1);
    EXPECT_EQ(after(60), gone);
    box->SetOn(true);
    EXPECT_EQ(after(1), moved);
    // Far enough aside to leave what is kept.
    const auto lookAside = [&] {
        // 48 small steps, each drawn, take the camera to 11.75, and then it jumps back. What was
        // kept has to be renewed on the way without a trace in the picture.
        for (float x = 0; x < 12; x += 0.25f) {
            look(x);
            Graphics::DrawFrame();
        }
        look(0);
    };
    lookAside();
    EXPECT_EQ(after(1), moved);
    // In a smaller picture the pebble gets no shadow of its own, and an old one doesn't outlive it.
    Graphics::Resize(268, 200);
    pebble->SetOn(false);
    // The picture without the pebble is the measure: after the way aside no old shadow of it may
    // come back.
    const auto bare = after(1);
    lookAside();
    EXPECT_EQ(after(1), bare);
}

TEST_F(ScenePicture, GroundUnderADiscHasNoGaps) {
    Graphics::Resize(800, 400);
    Ref<Camera> camera = Object::Make("Camera")->Add<Camera>();
    camera->clear = ClearKind::Color;
    // Red is left to the background: the grounds have 32 in that channel, so a byte over 200 is a
    // hole.
    camera->background = {1, 0, 0, 1};
    Piece(nullptr, "plane", "ground #206020", {3, -0.5f, 5}, {400, 1, 300}, {0, 25, 0});
    Piece(nullptr, "disc", "ground #203060", {}, {30, 1, 30});
    Piece(nullptr, "disc", "ground #203060", {34, -0.1f, 3}, {30, 1, 30});
    const Ref<Object> stage = Piece(nullptr, "cylinder", "ground #203060", {-34, 0, 3}, {30, 0.6f, 30});
    stage->Get<MeshRenderer>()->hides = 0.45f;
    for (int i = 0; i < 12; i++) {
        const float turn = static_cast<float>(i) * 0.55f;
        // The view goes round by 0.55 radians at a time, up to 6.05, and climbs from 14 to about
        // 20.
        camera->Owner().SetPosition({std::sin(turn) * 25, 14 + turn, std::cos(turn) * 25});
        camera->Owner().LookAt({turn, 0, 0});
        Graphics::DrawFrame();
        const Picture p = Graphics::TakePicture();
        int gaps = 0;
        // Looks at the lower half alone, where ground must fill the picture; above it the
        // background may show.
        for (size_t at = p.pixels.size() / 2; at < p.pixels.size(); at += 4) gaps += p.pixels[at] > 200;
        EXPECT_EQ(gaps, 0) << i;
    }
}
