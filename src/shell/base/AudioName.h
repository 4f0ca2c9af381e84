// Sounds that code names directly. A value's name is its clip's name.
#pragma once

enum class AudioName {
    None,
    按钮点击,
    返回取消,
    UI界面,
    MainBgm2,
    MainBgm3,
    MainBgm4,
    兹芮界面BGM,
    背包卡牌UIBgm,
    PVP准备界面BGM,
    战斗准备场景,
    BOSS出场音效,
    boss战1,
    主界面开场,
    冥渊兽战,
    卓瑞斐场景
};
