// Look-ups in the hometown's tables, and the weighted picks from their pools.
#pragma once
#include "hometown/rows/BuildBreak.h"
#include "hometown/rows/BuildCore.h"
#include "hometown/rows/BuildEffect.h"
#include "hometown/rows/BuildLevel.h"
#include "hometown/rows/BuildQuest.h"
#include "hometown/rows/BuildReward.h"

/// Each answers the first row that fits, or none.
struct HomeTables {
    static Shared<BuildLevel> GetBuildingLevel(int id, int level);
    static Shared<BuildBreak> GetBuildingBreak(int id, int changeLv);
    static Shared<BuildEffect> GetBuildingEffect(int id, int level);
    static Shared<BuildReward> GetCCandSFBuildingReward(int id, int level);
    static Shared<BuildCore> GetRCBuildingReward(int id);
    static Rows<BuildCore> GetBuildCores();
    static Shared<BuildQuest> GetBuildingQuestForID(int id);
    static Rows<BuildQuest> GetBuildingQuestForBuildID(int id);
    /// Those of that level; with `down` the lower ones too.
    static Rows<BuildQuest> GetBuildingQuestForBuildID(int id, int level, bool down);
};

/// Picks answer places in `weights`. Each pick is kept with the chance `prob`.
struct WeightedPicks {
    static constexpr int kNoPick = -1;

    /// `total` 0 stands for the sum. kNoPick when nothing has a weight.
    static int BlackFaceRandom(const List<int>& weights, int total = 0);
    /// Up to `count` different ones.
    static List<int> RandomWithProbablity(float prob, int count, const List<int>& weights);
    static List<int> RandomWithSameProbablity(float prob, int count, const List<int>& weights);
    /// Of `count` tries, those that are not in `except`.
    static List<int> RandomWithProbablityExceptSome(float prob, int count, const List<int>& weights,
                                                    const List<int>& except);
    static List<int> GetItemWithArraySub(const List<int>& array, const List<int>& sub);
    static bool IsLucky(float prob) { return prob >= Random::Unit(); }
};
