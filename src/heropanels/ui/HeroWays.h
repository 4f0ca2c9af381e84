// Ways that lead out of several hero panels.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/ui/PanelBase.h"

struct HeroData;

namespace HeroWays {

void ToGrowthGift();
void ToMonthCard();
/// From whichever full panel is shown, and the advance window above it.
void LeaveFor(PanelName name);
/// Feeds the hero, and shows the rise in experience, or in power once that brings a level.
void Feed(const Shared<HeroData>& hero, const List<GoodsInfo>& food);
/// The show of a new star, which ends on the hero's panel.
void ToAdvanceShow(const Shared<HeroData>& hero);
/// To a game mode, past the main panel's gates.
void ToMode(PanelName name);
/// To the fusion once Dravik is owned, else to the event that gives him.
void ToCapsuleHero(PanelBase& from, int baseId);
void ToQuorlenOffer(PanelBase& from);

/// In developer mode only: `count` items with ids from `first` to `last`.
void GiveAtRandom(AnyItem first, AnyItem last, int count);

}  // namespace HeroWays
