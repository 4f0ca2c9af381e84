// A name plate on the screen that stays over its building while the town's camera moves.
#pragma once
#include "shell/base/Prelude.h"

class TownSign : public Component {
public:
    Ref<Object> place;  ///< the point in the town

private:
    void OnLateFrame() override;
};
