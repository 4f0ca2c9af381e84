// The body of somebody who acts: all shapes below the object are one.
#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace engine {

class MeshRenderer;

/// It has an ink outline, may be seen through what hides it, and gives way to blows. All of this is only
/// looks: nothing that counts hangs on it.
class Figure : public Component {
public:
    /// Where something hides it, its outline is seen in this colour. Clear: it isn't seen there.
    Color through = Color::Clear;

    /// Whether one of its shapes lies between the two places.
    bool Hides(Vec3 from, Vec3 to) const;
    /// To be told in each frame whether it hides what one wants to see: after half a second of that, it fades
    /// to half. It recovers by itself.
    void StandBefore(bool hides);
    /// The part of it that is seen; the rest is what stands behind it.
    float Solid() const;

    /// It is pressed together and springs back.
    void GiveWay(float strength = 1);
    /// Changes where its shapes are in the world while it springs.
    Mat4 Bent(const Mat4& shape) const;

private:
    void OnShown() override;
    std::vector<Ref<MeshRenderer>> shapes_;
    float hitAt_ = -1e9f, strength_ = 0;  ///< in game time
    float BeforeFor() const;
    float before_ = 0, beforeAt_ = 0;  ///< the seconds for which it had hidden something at that game time
};

/// Where a figure stands on a screen or a stage: directly below this object, on its origin. Who reaches out
/// of the room there steps aside, and whoever is too large for it is shown smaller.
class FigurePlace : public Component {
public:
    Vec2 room;                  ///< width and height, in units of what the place hangs on
    std::string state{"Idle"};  ///< in which it fits
    /// Of all who fit: the object's own, taken when the first one comes. Copies bring theirs along.
    float scale = 0;

    void Fit(Object& figure);
};

}  // namespace engine
