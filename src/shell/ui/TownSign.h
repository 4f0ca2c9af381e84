// A name plate on the screen that stays over its building while the town's camera moves. A finger on it is a
// finger on the building.
#pragma once
#include "shell/base/Prelude.h"

class TownSign : public Component {
public:
    Ref<Object> place;  ///< the point in the town, below the building
    float side = 40;    ///< how much of the screen's left and right belongs to the buttons, in units

    /// The building, of which a finger hits the collider, whose sign lies there.
    static Ref<Object> BuildingAt(Vec2 pixel);

private:
    void OnShown() override;
    void OnLateFrame() override;
    float HalfWidth() const;
    bool Covers(Vec2 pixel) const;
};
