#pragma once
#include "engine/core/Component.h"
#include "engine/core/Time.h"

namespace engine {

/// Game time stands while this is shown: a window that waits for an answer, a talk, a count-down.
class StopsTime : public Component {
    void OnShown() override { held_ = Time::Stop(); }
    void OnHidden() override { held_ = nullptr; }

    Time::Hold held_;
};

}  // namespace engine
