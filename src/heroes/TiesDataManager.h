// Each hero has three ties (`part` 0 to 2). An open tie lends it a share of two stats of a partner hero.
#pragma once
#include "heroes/rows/FightAttribute.h"
#include "shell/base/SingleMono.h"

struct HeroData;
struct TiesCondition;
struct TiesInfo;
struct TiesPlues;

class TiesDataManager : public SingleMono<TiesDataManager> {
public:
    static constexpr int kTopLevel = 10;

    static int OpenTies(const HeroData& hero);

    // ---- rows; none when the table has none
    Shared<TiesInfo> GetTiesInfo(int roleId);
    /// The next step of each tie; at the top level the last one.
    Array<Shared<TiesCondition>, 3> GetTiesCondition(const Shared<HeroData>& hero);
    Shared<TiesCondition> GetTiesConditionByLevel(int part, int level);
    /// What each tie gives; a locked one shows its first level.
    Array<Shared<TiesPlues>, 3> GetTiesPlues(const Shared<HeroData>& hero);
    Shared<TiesPlues> GetTiesPluesByLevel(int part, int level);

    // ---- The caller pays; these save the hero.
    void OpenHeroTies(Shared<HeroData> hero, int part);
    void UpgradeHeroTies(Shared<HeroData> hero, int part);

    /// What the ties of the player's own hero of this base id add.
    FightAttribute GetFightAttribute(const Shared<HeroData>& hero);
};
