#pragma once
#include "battle/skills/Casters.h"

/// A zigzag charge through other actors. It only moves its caster; the skill's own timeline deals the damage.
class PellanChongjiSkill : public Component {
public:
    float Radius = 0;                   ///< within which a hero picks a new target at each stop
    float force = 0;                    ///< of a hero's launches
    List<float> eventPoint, stopPoint;  ///< normalised times of the launches and of the stops
    List<Ref<RoleBase>> enemys;
    Vec3 targetPoint;  ///< where the next launch goes: taken when the one before it starts
    Ref<RoleBase> role;
    bool stopmove = true;
    int temcout = 0;  ///< launches so far

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void Launch();
    void Stop();
    void BecomeSolid();
    List<float> tempPoint, tempstop;
};
