#pragma once
#include "engine/content/TemplateRef.h"
#include "shell/base/Prelude.h"

class RoleBase;

enum class BuffAreaType { Hp = 0, Damage = 1, AddBuff = 2 };

/// A circle on the ground that, about once a second, heals or buffs its owner's side or hurts the other. Its
/// template says how long it lasts.
class BuffArea : public Component {
public:
    BuffAreaType type = BuffAreaType::Hp;
    Ref<RoleBase> parent;  ///< its owner; it does nothing without one
    int hpAdd = 0;         ///< health given, or raw damage, at each pulse
    float Radius = 0;
    int buffID = 0;
    float t = 0;  ///< seconds since the last pulse

private:
    void OnShown() override;
    void OnFrame() override;
    void Pulse();
    void Affect(RoleBase& actor);
};

/// On an effect object of a skill: when that is switched on, it lays a BuffArea for the caster and goes off
/// again.
class BuffCreate : public Component {
public:
    Ref<BuffArea> buffarea;
    TemplateRef effect;  ///< carries the BuffArea
    Ref<RoleBase> parent;

private:
    void OnShown() override;
    void LayArea();
};
