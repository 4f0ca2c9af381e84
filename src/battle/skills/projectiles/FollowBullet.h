#pragma once
#include "battle/enemies/summons/SummonBase.h"
#include "engine/content/TemplateRef.h"

class RoadFollower;

/// A summoned orb. It rides its road until the controlled hero comes near, stops, and turns into a homing
/// bullet.
class FollowBullet : public SummonBase {
public:
    float delay = 0;  ///< seconds from waking to firing
    float active_distance = 10;
    float temp = 0;  ///< seconds left of the delay
    bool isAct = false;
    float DistoRole = 0;
    TemplateRef bullet;  ///< carries an AutoBullet
    TemplateRef effect;
    Ref<RoadFollower> sp;

private:
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;
    void Fire();
};
