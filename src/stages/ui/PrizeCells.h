// What the stage's panels do with their cells of rewards.
#pragma once
#include "engine/content/Assets.h"
#include "stages/PrizeUI.h"

namespace PrizeCells {

void Show(const PrizeUI& cell, SpritePtr icon, int count);
/// With the item's own icon and frame.
void Show(const PrizeUI& cell, int itemId, int count);
void ShowRarity(const PrizeUI& cell, int itemId);
/// Of an object made from the part `prize-cell`.
PrizeUI Of(Ref<Object> cell);
/// The first `count` children.
List<PrizeUI> Below(const Object& parent, int count);

/// `down` runs when a finger lands on the cell, `up` when it leaves.
void OnHold(const PrizeUI& cell, Callback<> down, Callback<> up);
/// Puts the hint above the cell; its first child takes the text. An empty text hides it.
void ShowHint(Ref<Object> hint, Ref<Object> cell, const std::string& text);

/// Covers the screen with the spinner for one turn, then runs `done`. The back key rests meanwhile.
void AfterSpinner(Callback<> done);

}  // namespace PrizeCells
