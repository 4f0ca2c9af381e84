// Rules round a story stage that the map, the entry panel and the sweeps share.
#pragma once
#include "shell/TOLLGATE_MODE.h"
#include "shell/base/Prelude.h"
#include "stages/rows/MapDropThings.h"

struct HeroData;
struct MapData;

namespace StageEntry {

constexpr int kStoryEnergy = 4;  ///< for a fight or a sweep
constexpr int kEventEnergy = 20;
constexpr int kTopStars = 3;

/// The story map is on elite.
bool IsElite();
/// Chapter 4 is won.
bool IsEliteOpen();
/// The newest open stage.
int Progress(TOLLGATE_MODE mode);
/// Of a stage from 1 to 54, in the mode that the map is on.
int Stars(int stage);
/// Wins of the stage that still give fragments today.
int WinsLeft(const Shared<MapData>& stage);
std::string WinsLeftText(int wins);
/// On elite these wins are also the day's attempts. True, with a toast, when none is left.
bool RefuseSpentElite(const Shared<MapData>& stage);
/// After a payment failed for want of energy: offers a video for some, or says that it is short.
void OfferEnergy();

/// The guest who joins a story battle by chance, or none. Nobody of the team comes twice.
Shared<HeroData> DrawIntruder(const MapData& stage, const Rows<HeroData>& team);

/// What a sweep has given, for the windows to show.
struct SweepGain {
    List<MapDropThings> goods;  ///< drops, then the hero's fragments
    bool IsGetNewEqu = false;   ///< among them is a piece that beats what the first hero wears
    bool isLast = false;        ///< of an elite stage's wins today
};

/// Takes energy and a ticket and grants what the stage gives, in one call. None when one of them is short,
/// which the player is told.
std::optional<SweepGain> Sweep(const Shared<MapData>& stage);
/// The same for nothing.
SweepGain GrantSweep(const Shared<MapData>& stage);

/// Reports the end of the battle in play, with what a stage of its kind costs.
void SendPlayLog(bool won);

}  // namespace StageEntry
