// What screens cost.
#include <chrono>

#include "bench/Compare.h"
#include "engine/core/Engine.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenBox.h"

using namespace engine;

namespace {

// Builds screens from plain engine objects and measures two things: the time until a copied window
// has had its first frame, and the draw calls of a crowded screen. Both open an offscreen display
// first and clear the world before closing it. Screen gives the root with its canvas, PutButton
// hangs a button with a text under a parent, and Window fills a grid with such buttons as a
// template to copy.
Ref<Object> Screen() {
    Ref<Object> root = Object::Make("Screen");
    root->Add<Canvas>();
    return root;
}

void PutButton(Object& parent, Vec2 at, const std::string& text) {
    Ref<Object> o = Object::Make("Button", &parent);
    o->Add<ScreenBox>()->SetSize({46, 30});
    o->SetLocalPosition({at.x, at.y, 0});
    o->Add<Image>()->color = {0.2f, 0.4f, 0.6f, 1};
    o->Add<Button>();
    Ref<Object> inner = Object::Make("Text", o.Get());
    inner->Add<ScreenBox>()->Stretch();
    inner->Add<Label>()->text = text;
    inner->Get<Label>()->size = 14;
}

/// A template with 150 buttons and the texts on them; each has texts of its own, so that nothing is known
/// before.
Ref<Object> Window(int number) {
    Ref<Object> window = Object::MakeOff("Window");
    window->Add<ScreenBox>()->SetSize({1200, 700});
    auto grid = window->Add<GridLayout>();
    grid->cellSize = {70, 40};
    grid->spacing = {4, 4};
    for (int i = 0; i < 150; i++) PutButton(*window, {}, std::to_string(number * 1000 + i));
    return window;
}

}  // namespace

static Compare panel("opening a panel of 300 controls", "one frame at 60 a second", AtMost(1), [] {
    // Without a display the result is far above the limit, so the comparison is missed rather than
    // left out.
    if (!Graphics::Open(Display::Offscreen, 1280, 720, "")) return 1e9;
    Ref<Object> root = Screen();
    PutButton(*root, {}, "Open");
    World::Frames(3);
    double best = 1e9;
    for (int i = 0; i < 9; i++) {
        // Window 3 has the texts 3000 to 3149, which no earlier window had, so each copy meets new
        // texts.
        Ref<Object> window = Window(i);
        World::Frame(0.016f);
        auto start = std::chrono::steady_clock::now();
        Ref<Object> open = window->Copy(root.Get());
        open->SetOn(true);
        World::Frame(0.016f);
        best =
            std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        open->DestroyNow();
    }
    World::Clear();
    Graphics::Close();
    return best * 60;
});

static Compare calls("draw calls for 2,000 visible controls", "one call", AtMost(60), [] {
    if (!Graphics::Open(Display::Offscreen, 1280, 720, "")) return 1e9;
    Ref<Object> root = Screen();
    // Forty columns 32 apart reach from -620 to 628, and 25 rows 28 apart from -340 to 332; each
    // button brings a text, which makes 2,000 controls.
    for (int i = 0; i < 1000; i++)
        PutButton(*root, {static_cast<float>(i % 40) * 32 - 620, static_cast<float>(i / 40) * 28 - 340},
                  std::to_string(i));
    World::Frame(0.016f);
    Graphics::DrawFrame();
    double count = Graphics::DrawCalls();
    World::Clear();
    Graphics::Close();
    return count;
});
