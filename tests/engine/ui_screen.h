// A screen of 1280 x 720 pixels without a display, and short ways to put things on it.
#pragma once
#include <gtest/gtest.h>

#include "engine/core/Ceremony.h"
#include "engine/core/Engine.h"
#include "engine/platform/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/Screens.h"

using namespace engine;

// Base of the fixtures. Things that are put without a parent go below root, whose canvas makes
// them appear.
struct ScreenTest : testing::Test {
    Ref<Object> root;
    std::vector<std::string> heard;  ///< what listeners noted, in order

    ScreenTest() {
        Graphics::Open(Display::None, 1280, 720, "");
        root = Object::Make("Screen");
        root->Add<Canvas>();
    }
    // The world isn't part of the fixture and would carry this test's objects into the next one.
    ~ScreenTest() override { World::Clear(); }

    /// A plain rectangle whose middle stands at `at`, counted from its parent's pivot.
    Ref<Object> Put(std::string name, Vec2 at = {}, Vec2 size = {100, 50}, Ref<Object> parent = {}) {
        // Made switched off and switched on last, so that its components start with size, place
        // and picture already set.
        Ref<Object> o = Object::MakeOff(std::move(name), parent ? parent.Get() : root.Get());
        o->Add<ScreenBox>()->SetSize(size);
        o->SetLocalPosition({at.x, at.y, 0});
        o->Add<Image>();
        o->SetOn(true);
        return o;
    }
    Ref<Object> Text(std::string name, std::string text, Ref<Object> parent, Vec2 size = {200, 40}) {
        Ref<Object> o = Object::Make(std::move(name), parent.Get());
        o->Add<ScreenBox>()->SetSize(size);
        o->Add<Label>()->text = std::move(text);
        return o;
    }
    Ref<Button> PutButton(std::string name, Vec2 at = {}, Vec2 size = {100, 50}, Ref<Object> parent = {}) {
        Ref<Button> button = Put(name, at, size, parent)->Add<Button>();
        // The name is copied into the listener, which outlives this call. It is added before a
        // test can add its own, so the press is noted first.
        button->onClick.Add([this, name] { heard.push_back(name); });
        return button;
    }
    Ref<Toggle> PutToggle(std::string name, Vec2 at = {}, Ref<ToggleGroup> group = {}) {
        Ref<Toggle> toggle = Put(name, at)->Add<Toggle>();
        // The group is set before a test can switch the toggle, so the first change already obeys
        // it.
        toggle->group = group;
        toggle->onChange.Add([this, name](bool on) { heard.push_back(name + (on ? " on" : " off")); });
        return toggle;
    }
    // Hands the notes over and leaves an empty list, so what one check has read doesn't come up in
    // the next.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
};

using Names = std::vector<std::string>;
