// The kind of battle being entered.
#pragma once

enum class GameType {
    UI = 0,
    Tutorial = 1,
    SkillShow = 2,
    Normal = 3,
    PVP = 4,
    Guard = 5,
    Other = 6,
    MultiPvp = 7,
    DoubleBoss = 8,
    Sabreth = 9,
    冥渊兽挑战 = 10,

    WorldBoss = 冥渊兽挑战,
};
