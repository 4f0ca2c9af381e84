// The heroes' journey: what the choice of its hero and each of its steps bring.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/base/Prelude.h"

struct Achievement;
struct HeroData;

namespace HeroJourney {

/// 1: the hero is chosen, 2: the first step was started.
inline constexpr const char* kTutorial = "teach22";

/// Makes the hero the journey's. Answers the gift: fragments for one who is owned already.
GoodsInfo Choose(int heroId);
/// The first kind that the step names. Universal fragments stand for those of the journey's hero.
GoodsInfo AwardOf(const Achievement& step, const HeroData& hero);
/// Gives the award and ends the step. None when it isn't reached, or has been claimed.
std::optional<GoodsInfo> Claim(const Shared<Achievement>& step, const HeroData& hero);

}  // namespace HeroJourney
