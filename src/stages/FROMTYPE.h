#pragma once

/// The kind of stage that a win is settled as.
enum class FROMTYPE {
    普通副本 = 0,    ///< story, normal or elite
    监狱 = 1,        ///< space prison
    火花塔 = 2,      ///< spark tower
    兹芮 = 3,        ///< form fusion
    萨蕾丝 = 4,      ///< Sabreth's stage
    海尔沃 = 5,      ///< Halvero's challenge
    无限挑战 = 6,    ///< chase orders
    冥渊兽挑战 = 7,  ///< world boss
    昆默 = 8,        ///< Quenmar's challenge
    卓瑞斐 = 9,      ///< capsule fusion

    Story = 普通副本,
    Prison = 监狱,
    SparkTower = 火花塔,
    Zirel = 兹芮,
    Sabreth = 萨蕾丝,
    Halvero = 海尔沃,
    ChaseOrder = 无限挑战,
    WorldBoss = 冥渊兽挑战,
    Quenmar = 昆默,
    Dravik = 卓瑞斐,
};
