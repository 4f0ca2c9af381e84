/*
 * Shows one cell for each different item; ItemDecorate has to leave the ids before the window is
 * enabled, because Refresh reads them then.
 */
#include "hometown/ui/HomeReward_Window.h"

FIELDS(HomeReward_Window, BasePanel<HomeReward_Window>) {
    FIELD(previewUnit);
    FIELD(previewParent);
}
FIELDS(HomeTaskFail_Window, BasePanel<HomeTaskFail_Window>) {}

List<int> HomeReward_Window::GetMainItemIds(const List<int>& ids) {
    constexpr int kMostShown = 12;
    List<int> different;
    // The limit is on ids read, not on ids kept: twelve equal ones give one cell, whatever the
    // thirteenth is.
    for (int i = 0; i < std::min(ids.Count(), kMostShown); i++)
        if (!different.Contains(ids[i])) different.push_back(ids[i]);
    return different;
}

void HomeReward_Window::Refresh() {
    const List<int> mainList = GetMainItemIds(ItemIds);
    HometownDataManager::AutoCreateItems(mainList.Count(), previewUnit, previewPool, previewParent);
    for (int i = 0; i < mainList.Count(); i++) previewPool[i]->Show(mainList[i]);
}
