#include "events/EventPrizes.h"

#include <numeric>

#include "hub/UIGameManager.h"

namespace EventPrizes {

void Grant(AnyItem item, int count) {
    UIGameManager::AddAllData(item.id, count, OUTPUTTYPE::游戏内活动, 1, true);
}

void Give(AnyItem item, int count) {
    Grant(item, count);
    UIGameManager::SetGetWindowUI(item.id, count, 1);
}

void Give(const List<int>& items, const List<int>& counts) {
    for (int i = 0; i < items.Count(); i++) Grant(items[i], counts[i]);
    UIGameManager::SetGetWindowUI(items, counts, {});
}

int Sum(const List<int>& weights) { return std::accumulate(weights.begin(), weights.end(), 0); }

int IndexAt(const List<int>& weights, int roll) {
    for (int i = 0; i < weights.Count(); i++) {
        if (roll < weights[i]) return i;
        roll -= weights[i];
    }
    return -1;
}

}  // namespace EventPrizes
