// How the scripted player spends what it has earned.
#pragma once
#include "shell/base/Prelude.h"

struct HeroData;

namespace growth {

using Hero = Shared<HeroData>;

/// Opens packs, summons, picks the team and makes it as strong as the bag allows. Chips that the team can't
/// use go to the other heroes.
void GrowTeam();
/// Uses today's energy restorers. False when there is none to use.
bool RestoreEnergy();
/// Feeds a hero chips, as far as they last, until it has about that level.
void FeedChips(const Hero& hero, int level);

List<Hero> Team();
int TeamLevel();  ///< of the lowest
int TeamPower();
/// What its next star takes and it lacks; 0 at the last star.
int FragmentsMissing(const Hero& hero);

// ---- between Growth.cpp and Gear.cpp

void OpenHero(const Hero& hero);
/// Presses one after the other, and then waits until the show of the result is over.
void Use(std::initializer_list<std::string> controls);
/// Whether that much gold can go without putting off a star for which the fragments are there.
bool CanSpare(int gold);
/// Equipment, zecters, crystals and cards.
void TendGear();
void TakeEquipmentOff(const Hero& hero);

}  // namespace growth
