// What some skills do beyond their timelines, for as long as the skill keeps the object on.
#pragma once
#include "battle/skills/Casters.h"

/// From a time of the clip on, keeps its caster turned to the first foe in range. Without one the skill ends.
class MVKRandomJumpSkill : public Component {
public:
    Ref<RoleBase> role, target;
    List<float> getTargetAnimaTime;  ///< normalised; only the first counts
    float TargetRadius = 0;

private:
    void OnShown() override;
    void OnFrame() override;
};

/// Starts its caster's transformed form, which lasts the skill's `HurtRateAdd` in seconds, and ends the skill
/// with its clip.
class TransSkill : public Component {
public:
    Ref<RoleBase> role;

private:
    void OnShown() override;
    void OnFrame() override;
};

/// An enemy's charge: straight ahead, and back at its target before an obstacle.
class ImpactSkill : public Component {
public:
    Ref<Mover> move;
    float speed = 0;
    Ref<Object> skine;  ///< hidden during the charge
    Ref<RoleBase> enemy;

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
};

/// Sets the speed of all who are in it, heroes and enemies alike.
class SlowArea : public Component {
public:
    float SlowRadius = 0;
    float SlowSpeed = 0;  ///< factor
    List<Ref<RoleBase>> roles;

private:
    void OnFrame() override;
    void OnHidden() override;
    void Sort(Ref<RoleBase> role, bool counts);
};

/// Notes the place and the damage of its owner's skill, and keeps a beat. It hurts nobody itself.
class AreaDamage : public Component {
public:
    Ref<RoleBase> role;
    Vec3 damagePoint;
    Ref<Object> point;
    int damage = 0;
    float Framerate = 0;  ///< seconds of a beat
    float temptime = 0;

private:
    void OnFirstFrame() override;
    void OnFrame() override;
};

/// Switches an object on again and again; that object has to switch itself off between the shots.
class MachineGun : public Component {
public:
    Ref<Object> bulletPre;
    float delay = 0;      ///< seconds by which the first shot comes early
    float ShootTime = 0;  ///< seconds between shots
    float temptime = 0;

private:
    void OnFirstFrame() override { temptime = delay; }
    void OnFrame() override;
};

/// Switches its object off after some seconds. A cut-in holds it, as it holds the casts.
class CastTimer : public Component {
public:
    float seconds = 1;

private:
    void OnShown() override { end_ = Time::Now() + seconds; }
    void OnFrame() override;
    float end_ = 0;
};

/// The red mark of a great blow: a stage's boss holds the clip while it fills, and his blow is a marked one.
/// Heroes, opponents and world bosses strike without it.
class Announcement : public Component {
public:
    float seconds = 0;  ///< for which the clip stands

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    Shared<Skill> held_;
    float left_ = 0;
};

/// Swaps parts of a figure while it is on.
class SkillChangeSkimesh : public Component {
public:
    List<Ref<Object>> disapears;  ///< seen only meanwhile
    List<Ref<Object>> shows;      ///< hidden meanwhile

private:
    void OnShown() override;
    void OnHidden() override;
};
