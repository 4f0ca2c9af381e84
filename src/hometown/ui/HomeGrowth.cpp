/*
 * Checks the level to show on each frame, either a fixed one or the player's building's, and only
 * when it changes sets the body's size and the ornaments.
 */
#include "hometown/ui/HomeGrowth.h"

#include "hometown/HometownDataManager.h"

FIELDS(HomeGrowth, Component) {
    FIELD(homeType);
    FIELD(body);
    FIELD(firstSize);
    FIELD(ornaments);
    FIELD(fromLevels);
}

void HomeGrowth::OnFrame() {
    int reached = level;
    if (reached == 0) {
        auto building = HometownDataManager::Instance()->GetHomeBuildingData(homeType);
        if (!building) return;
        reached = building->level;
    }
    // Starts at -1, so the first level found is always applied.
    if (std::exchange(shownLevel, reached) == reached) return;
    // The first levels show most.
    const float grown =
        std::sqrt(Clamp(static_cast<float>(shownLevel - 1) / (HomeBuildingData::kTopLevel - 1), 0, 1));
    // A quarter of the way to the top, grown is 0.5, so a first size of 0.8 gives 0.9.
    const float size = Lerp(firstSize, 1.0f, grown);
    body->SetLocalScale({size, size, size});
    for (int i = 0; i < ornaments.Count(); i++) ornaments[i]->SetOn(shownLevel >= fromLevels[i]);
}
