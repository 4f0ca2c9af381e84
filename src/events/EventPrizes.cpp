/*
 * Books event goods through AddAllData and, for Give, then opens the window of received goods.
 * Both forms of Give book through Grant, so the source is the same for each.
 */
#include "events/EventPrizes.h"

#include "shell/UIGameManager.h"

namespace EventPrizes {

void Grant(AnyItem item, int count) {
    UIGameManager::AddAllData(item.id, count, OUTPUTTYPE::游戏内活动, 1, true);
}

void Give(AnyItem item, int count) {
    Grant(item, count);
    UIGameManager::SetGetWindowUI(item.id, count, 1);
}

void Give(const List<int>& items, const List<int>& counts) {
    // One index reads both lists, so counts must be at least as long as items.
    for (int i = 0; i < items.Count(); i++) Grant(items[i], counts[i]);
    UIGameManager::SetGetWindowUI(items, counts, {});
}

}  // namespace EventPrizes
