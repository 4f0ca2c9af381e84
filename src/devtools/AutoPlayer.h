// Plays the story as a new player would: follows the tutorials, declines the offers and fights stage after
// stage. It looks at the game as it likes, but acts only through fingers and keys. The tour and the tests use
// it.
#pragma once
#include "shell/base/Prelude.h"

class AutoPlayer {
public:
    inline static bool skipsTutorials = false;  ///< presses "Skip step" wherever it is offered
    /// Plays until `done`; "" then. After `seconds` it gives up and tells what is on the screen.
    static std::string PlayUntil(const std::function<bool()>& done, float seconds);
    /// Whether the object at "Panel/Name" is on the screen, with no loading screen over it.
    static bool Sees(std::string_view path);
    static bool IsLoading();

    // ---- single moves, for a player with plans of its own

    /// One press to get past a talk, a tutorial's step or a pop-up. False when nothing is in the way.
    static bool ClearTheWay();
    struct Move {
        Vec2 push;  ///< on the stick, towards the nearest enemy or the way on; none when the hero is there
        bool strikes = false;
    };
    /// What a battle asks for now.
    static Move NextMove();
    /// Makes that move, with a blow or a skill.
    static void Fight();
    static void LetGoOfTheStick();
    /// Pushes the stick that way, or lets go of it.
    static void Steer(Vec2 push);
    /// The push that leads from one point to another.
    static Vec2 PushTowards(Vec3 from, Vec3 to);
    /// What is on the screen, for the report of a player who is stuck.
    static std::string Whereabouts();
};
