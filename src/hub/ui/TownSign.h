// A name plate on the screen that stays over its building while the town's camera moves.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Camera;
}

class TownSign : public Component {
public:
    Ref<Object> place;  ///< the point in the town
    Ref<Camera> camera;

private:
    void OnLateFrame() override;
};
