// Beside a TeamGuide: keeps its marks on the card that is to be dragged and on the place that it goes to.
#pragma once
#include "shell/base/Prelude.h"

class TeamGuideMarks : public Component {
public:
    Ref<Object> Card, Goal;
    Ref<Object> Hand;  ///< goes from the one to the other, again and again

private:
    void OnLateFrame() override;
};
