// The fixture of tests that need more than a function: the engine (or the whole game) without a display, on a
// virtual clock, with scripted chance, device and phone, in a data folder of its own.
//
//     TEST_F(GameTest, RenamingKeepsTheName) {
//         phone->On("Account", "name", [](auto&) { return "Ada"; });
//         auto panel = Show("ReName_Window");
//         Press("OK");
//         Wait(0.5f);
//         EXPECT_TRUE(errors.empty()) << Errors();
//         Shot("rename");
//     }
#pragma once
#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/platform/Bridge.h"
#include "support/Folders.h"

class GameTest : public testing::Test {
protected:
    void SetUp() override;
    void TearDown() override;

    // ---- what the world outside does
    std::string data;                              ///< the player's data folder: new, and gone after the test
    std::shared_ptr<engine::ScriptedPhone> phone;  ///< answers as told, records every call
    /// The next draws of the game's one random source; after them always the lowest value.
    void Draws(std::initializer_list<double> draws);
    void Date(int year, int month, int day, int hour = 0, int minute = 0,
              int second = 0);  ///< UTC, which is local time here

    // ---- what was logged
    std::vector<std::string> log, errors;  ///< all lines; errors alone
    std::string Errors() const;
    bool Logged(std::string_view part) const;
    void ClearLog();

    // ---- time
    void Frames(int count = 1);  ///< of 1/60 second
    void Wait(float seconds);    ///< real seconds, in frames of 1/60 second

    // ---- screens
    /// A copy of a panel's template on a canvas of its own, shown. The game's own panels open through its
    /// panel manager.
    engine::Ref<engine::Object> Show(const std::string& panel);
    /// Presses a control as a finger would. A control that is covered, hidden or missing fails the test and
    /// says why.
    void Press(const std::string& path);
    /// A picture of the screen as build/PRESET/shots/NAME.png; its path.
    std::string Shot(const std::string& name);
};
