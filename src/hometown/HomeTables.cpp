/*
 * Finds rows in the hometown's tables by walking them from the start, and makes weighted picks. A
 * row is found by its id alone or by its id and a second column, such as the level. The picks
 * answer places, not item ids: weights are drawn from first, IsLucky decides whether a pick is
 * kept, and GetItemWithArraySub turns the places into entries of a parallel array.
 */
#include "hometown/HomeTables.h"

#include <numeric>

#include "data/DataManager.h"
#include "shell/base/Weights.h"

namespace {

DataManager& DManager() { return *DataManager::Instance(); }

// The two member pointers name the columns to compare, so one loop serves tables whose columns
// have different names.
template <class T>
Shared<T> RowOf(const Rows<T>& rows, int T::* building, int id, int T::* step, int value) {
    for (auto& row : rows)
        if ((*row).*building == id && (*row).*step == value) return row;
    return nullptr;
}

// A pick that fails its chance or is a repeat still uses up a draw. The limit ends the loop when
// `count` can't be reached: two weights and a count of 3 without repeats give at most two places
// after 1000 draws.
List<int> Draw(float prob, int count, const List<int>& weights, bool repeats) {
    constexpr int kMostDraws = 1000;
    List<int> taken;
    for (int draw = 0; draw < kMostDraws && taken.Count() < count; draw++) {
        int pick = WeightedPicks::BlackFaceRandom(weights);
        // Without a usable weight no later draw could succeed either.
        if (pick == WeightedPicks::kNoPick) break;
        if (WeightedPicks::IsLucky(prob) && (repeats || !taken.Contains(pick))) taken.push_back(pick);
    }
    return taken;
}

}  // namespace

Shared<BuildLevel> HomeTables::GetBuildingLevel(int id, int level) {
    return RowOf(DManager().BuildLevelInfo(), &BuildLevel::Id, id, &BuildLevel::Level, level);
}
Shared<BuildBreak> HomeTables::GetBuildingBreak(int id, int changeLv) {
    return RowOf(DManager().BuildBreakInfo(), &BuildBreak::ID, id, &BuildBreak::ChangeLv, changeLv);
}
Shared<BuildEffect> HomeTables::GetBuildingEffect(int id, int level) {
    return RowOf(DManager().BuildEffectInfo(), &BuildEffect::Id, id, &BuildEffect::Level, level);
}
Shared<BuildReward> HomeTables::GetCCandSFBuildingReward(int id, int level) {
    return RowOf(DManager().BuildRewardInfo(), &BuildReward::Id, id, &BuildReward::Blevel, level);
}
Shared<BuildCore> HomeTables::GetRCBuildingReward(int id) {
    return DataManager::FindRow(DManager().BuildCoreInfo(), &BuildCore::Id, id);
}
Rows<BuildCore> HomeTables::GetBuildCores() { return DManager().BuildCoreInfo(); }
Shared<BuildQuest> HomeTables::GetBuildingQuestForID(int id) {
    return DataManager::FindRow(DManager().BuildQuestInfo(), &BuildQuest::Id, id);
}
Rows<BuildQuest> HomeTables::GetBuildingQuestForBuildID(int id) {
    // With the largest int as the limit and `down` set, quests of every level fit.
    return GetBuildingQuestForBuildID(id, std::numeric_limits<int>::max(), true);
}
Rows<BuildQuest> HomeTables::GetBuildingQuestForBuildID(int id, int level, bool down) {
    Rows<BuildQuest> quests;
    for (auto& row : DManager().BuildQuestInfo())
        if (row->BuildId == id && (down ? row->Level <= level : row->Level == level)) quests.push_back(row);
    return quests;
}

// The roll from 1 to `total` is shifted to start at 0, so weights 2 and 3 give 0 to 4. A roll that
// matches no place is answered with kNoPick, as is a total below 1.
int WeightedPicks::BlackFaceRandom(const List<int>& weights, int total) {
    if (total == 0) total = Weights::Sum(weights);
    if (total < 1) return kNoPick;
    const int index = Weights::IndexAt(weights, Random::RangeInclusive(1, total) - 1);
    return index == Weights::kNone ? kNoPick : index;
}

List<int> WeightedPicks::RandomWithProbablity(float prob, int count, const List<int>& weights) {
    return Draw(prob, count, weights, false);
}
List<int> WeightedPicks::RandomWithSameProbablity(float prob, int count, const List<int>& weights) {
    return Draw(prob, count, weights, true);
}
List<int> WeightedPicks::RandomWithProbablityExceptSome(float prob, int count, const List<int>& weights,
                                                        const List<int>& except) {
    List<int> taken;
    // Failed tries aren't made up for, so the answer may be shorter than `count` or empty, and one
    // place can appear twice.
    for (int draw = 0; draw < count; draw++) {
        int pick = BlackFaceRandom(weights);
        if (pick != kNoPick && IsLucky(prob) && !except.Contains(pick)) taken.push_back(pick);
    }
    return taken;
}

List<int> WeightedPicks::GetItemWithArraySub(const List<int>& array, const List<int>& sub) {
    List<int> picked;
    // The places index `array` directly, so it has to be as long as the weights they were picked
    // from, and kNoPick must not be among them.
    for (int place : sub) picked.push_back(array[place]);
    return picked;
}
