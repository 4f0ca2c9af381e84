// What tells the kinds of stages apart. A mode is one row of wiring/ModeRules.cpp.
#pragma once
#include "items/AllItems.h"
#include "shell/OUTPUTTYPE.h"
#include "stages/FROMTYPE.h"

class Settlement;

/// A way to show goods, which both result panels know.
enum class GoodsLook { Story, Cards, Tower, Fusion, ChaseOrder, WorldBoss };

struct ModeRules {
    OUTPUTTYPE source = OUTPUTTYPE::Stage;  ///< of gold and fragments, for the log
    GoodsLook look = GoodsLook::Story;
    int energyOfWin = 20, energyOfDefeat = 20;  ///< what the log says that the battle has cost
    bool paysExpAndGold = true;
    bool oneTryOnly = false;  ///< a defeat offers neither a revival nor another try

    void (*win)() = nullptr;     ///< books a win: the day's attempts, marks and missions
    void (*defeat)() = nullptr;  ///< books a defeat
    void (*give)(Settlement&);   ///< rolls the goods, grants them and notes them for the win panel
    /// Of stages whose `give` grants all that their rows list. Others drop what StageDrops::CanBring.
    IdRange stagesWithAnyDrop{0, -1};

    static const ModeRules& Of(FROMTYPE kind);
    static bool MayDropAnything(int stage);
};
