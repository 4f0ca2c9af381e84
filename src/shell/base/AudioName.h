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
    卓瑞斐场景,

    ButtonPress = 按钮点击,
    Back = 返回取消,
    MenuMusic = UI界面,
    ZirelMusic = 兹芮界面BGM,
    BagMusic = 背包卡牌UIBgm,
    PvpMusic = PVP准备界面BGM,
    PreparingMusic = 战斗准备场景,
    BossEntrance = BOSS出场音效,
    BossMusic = boss战1,
    TownOpening = 主界面开场,
    WorldBossMusic = 冥渊兽战,
    DravikMusic = 卓瑞斐场景,
};
