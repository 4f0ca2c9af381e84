#pragma once

/// The kind of a battle scene: it says how the scene is won.
enum class LevelType {
    KillAllEnemy = 0,  ///< when no enemy is left
    KillBoss = 1,      ///< when the boss dies; with two or more, when no enemy is left
    JumpToScene = 2,   ///< never: the stage goes on in a further scene
    TestMod = 3,       ///< never: the skill show
    PVP = 4,
    Guide = 5,      ///< the tutorial; its guide starts the areas
    LimitTime = 6,  ///< as KillAllEnemy, but lost when the time runs out
    MultiPvP = 7,
};
