// Skills in which the caster vanishes and comes up on the far side of its target.
#pragma once
#include "battle/skills/Casters.h"

/// At each time of `meshChange` the figure vanishes or comes back; it moves while it is unseen.
class BlinkSkill : public Component {
public:
    List<float> meshChange;   ///< normalised times of the caster's clip, rising
    List<Ref<Renderer>> ski;  ///< what vanishes; left empty, the whole figure
    Ref<RoleBase> role, target;
    int showCout = 0;     ///< changes so far
    bool isShow = false;  ///< what the next change makes the figure

protected:
    void OnShown() override;
    void OnHidden() override { ShowFigure(true); }
    /// False, with the skill ended, when the target is gone.
    bool KeepsTarget(bool idleUnlessWon);
    /// Makes the change that is due, if one is.
    bool Flicker();
    void JumpTo(Vec3 point);
    virtual void ShowFigure(bool shown);
};

class KrellaxRushAtkSkill : public BlinkSkill {
public:
    List<Ref<Renderer>> mesh;  ///< rigid parts that vanish too
    float length = 0;          ///< how far behind the target a hero lands

private:
    void OnFrame() override;
    void ShowFigure(bool shown) override;
};

/// Mirrors the caster through its target. A hero's clip rests for a moment each time that it comes back.
class KrellaxTeleportSkill : public BlinkSkill {
public:
    List<float> animationStop;  ///< seconds of rest, by change; the last serves all later ones
    float tick = 0;             ///< seconds left of it

private:
    void OnShown() override;
    void OnFrame() override;
    void OnLateFrame() override;
};

/// Works out where a blink strike would put `role`.
class AnyDirMove : public Component {
public:
    Ref<RoleBase> role, target;
    Vec3 vec;
    float length = 0;
    void changePosition() { vec = Casters::PointBehind(*role, target->Position(), length); }
};
