/*
 * Puts a share on an enemy's bar and an opponent's icon in the HUD, which is left alone when there
 * is no panel or no such slot.
 */
#include "battle/enemies/EnemyBars.h"

#include "battle/stage/ui/FightingPanelManager.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "shell/UIGameManager.h"

void EnemyBars::ShowShare(Object& bar, float share) { bar.Get<ProgressBar>()->SetValue(share); }

void EnemyBars::ShowOpponent(int slot, const std::string& icon) {
    const auto hud = FightingPanelManager::Instance();
    if (!hud || !hud->PVPEnemyInfo.HasIndex(slot)) return;
    hud->PVPEnemyInfo[slot].Icon->sprite = UIGameManager::GetSprite(Replace(icon, "_1", ""));
}
