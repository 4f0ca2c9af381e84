#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Spline;
}

enum class RoadWrap { Once, Loop, PingPong };

/// Carries a summon along its road while the battle runs. Lengths are in roads: 1 is the whole of it.
class RoadFollower : public Component {
public:
    Ref<Spline> spline;
    Ref<Object> pt;  ///< the spawn point
    RoadWrap wrapMode = RoadWrap::Once;
    float speed = 0;  ///< roads a second
    float offSet = 0;
    float passedTime = 0;  ///< the way so far
    float life = 0;        ///< the object is switched off after this way; 0: never

    /// Takes the road that lies on `point`, if there is one. A closed road is gone round and round.
    void Follow(Ref<Object> point, float roadsPerSecond, float length);

private:
    void OnCreated() override { ownWrap_ = wrapMode; }
    void OnFrame() override;
    void OnHidden() override;
    void Place();

    RoadWrap ownWrap_ = RoadWrap::Once;
};
