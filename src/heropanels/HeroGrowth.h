// The growth of a hero that costs something. Each call asks whether it may be, pays, and lets the hero grow
// in one step, and is false when nothing of that happened.
#pragma once
#include "items/Deal.h"

struct HeroData;
struct ItemData;

namespace HeroGrowth {

using Role = Shared<HeroData>;

// ---- Levels
/// Chips and capsules, for their experience. What goes beyond the highest level is lost: the panels refuse to
/// choose more.
bool Feed(const Role& hero, const List<GoodsInfo>& food);

// ---- Stars
/// Fragments, then gold; none at the top.
List<GoodsInfo> PriceOfStar(const Role& hero);
bool BuyStar(const Role& hero);
/// What an advance scroll makes of the hero.
int QualityAfter(const Role& hero, const ItemData& scroll);
bool UseScroll(const Role& hero, const ItemData& scroll);

/// Universal fragments or hero selectors for fragments of the hero, one for one.
Deal FragmentsFor(AnyItem tokens, int count, const Role& hero);

// ---- Breakthroughs, from level 60 to 80
/// These pay with universal fragments, three for one.
inline const List<int> breakUseUniversalDebris{5025, 5036, 5040, 5038, 5039, 5041, 5042};
/// Gold, plasma, fragments.
List<GoodsInfo> PriceOfBreak(const Role& hero);
struct BreakOutcome {
    int outcome = 0;    ///< how much experience was drawn: a place in the table's columns
    bool rose = false;  ///< it brought a level
};
std::optional<BreakOutcome> BuyBreak(const Role& hero);

// ---- Skills and ties
/// `slot`: of the hero's OwnSkills.
bool BuySkillLevel(const Role& hero, int slot);
/// Opens the tie, or raises it.
bool BuyTie(const Role& hero, int part);

}  // namespace HeroGrowth
