#include "shell/BattleOrder.h"

BattleOrder BattleOrder::Top;

/// The story's order, while a battle's lies on top of it.
static std::optional<BattleOrder> below;

BattleOrder& BattleOrder::Story() { return below ? *below : Top; }
bool BattleOrder::IsInBattle() { return below.has_value(); }

bool BattleOrder::IsOfToday() { return !Top.day || Top.day.IsToday(); }

void BattleOrder::Lay(BattleOrder battle) {
    if (!below) below = Top;
    battle.storyStage = below->stage;
    Top = std::move(battle);
}

void BattleOrder::TakeOff() {
    if (below) Top = *std::exchange(below, std::nullopt);
}
