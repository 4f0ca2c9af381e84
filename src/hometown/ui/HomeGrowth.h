// Lets a building of the hometown be seen to grow: it gets larger, and gains ornaments.
#pragma once
#include "hometown/HomeTypes.h"

class HomeGrowth : public Component {
public:
    HomeBuildingType homeType = HomeBuildingType::Tower;
    Ref<Object> body;
    float firstSize = 0.8f;  ///< of the body at level 1; it is 1 at the top level
    List<Ref<Object>> ornaments;
    List<int> fromLevels;  ///< one for each ornament
    int level = 0;         ///< what is shown; 0: as high as the player's building is

private:
    void OnFrame() override;

    int shownLevel = -1;
};
