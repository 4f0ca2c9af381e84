#pragma once
#include "battle/enemies/summons/LevelSummon.h"

/// A set of spawn points: the points themselves, or one object whose children they are.
struct SumPoint {
    List<Ref<Object>> points;
};

/// Releases the summons of a special-boss level as the boss loses health.
class SummonManager : public Component {
public:
    inline static Ref<SummonManager> Instance;

    List<SumPoint> AllPoints;
    LevelSummon levelsm;   ///< its own copy, whose counters run
    bool isStart = false;  ///< the boss is there
    int argIndex = -1;     ///< the highest unlocked group

    /// Unlocks the groups that the boss's health, in percent, has reached.
    void getArgIndex(int percent);
    /// Lets the entries of the current group run that wait for the boss to reach the centre.
    void ReleaseCurrentGroup();
    List<Ref<Object>> getPoints(int index, int count, bool isRoad) const;
    /// Spawns wave `curindex` of the entry at `pt` after `delay` seconds, if the battle runs then.
    Routine WaitWarning(float delay, Shared<SummonTs> st, int curindex, Ref<Object> pt);
    void CreatSummons(float delay, Shared<SummonTs> st, int curindex, Ref<Object> pt);

private:
    void OnCreated() override;
    void OnFrame() override;
    void Step(const Shared<SummonTs>& entry);
    void ReleaseWave(const Shared<SummonTs>& entry, int index);
};
