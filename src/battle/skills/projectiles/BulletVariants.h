// Projectiles that do more than fly straight.
#pragma once
#include "battle/skills/projectiles/ArcherBullet.h"

/// Flies straight for a moment, then homes on a target, and from it on the others that stood near.
class MissilSkill : public ArcherBullet {
public:
    Ref<RoleBase> Target;
    float delay = 0.15f;     ///< seconds of straight flight left
    float delaytime = 0.3f;  ///< and in all
    float RoteSpeed = 6;     ///< part of the turn to the target that it makes in a second
    float randomangle = 40;  ///< degrees by which it may start off its course

private:
    void OnShown() override;
    void OnFrame() override;
    void ChooseTarget();
    void Arrive();
    bool isInit = false;
    List<Ref<RoleBase>> enemys;
};

/// Slows down until it lies still, and explodes whenever it ends while the battle runs.
class BombSkill : public ArcherBullet {
public:
    float dump = 0;  ///< speed that it loses in a second
    float boomRadius = 0;
    TemplateRef destroyEffect;

private:
    void OnShown() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnHidden() override;
    float curspeed = 0;
};

/// Sits where it was left and hurts one actor, once for each of its points.
class KeepDamageBullet : public ArcherBullet {
public:
    /// The effects come in this order; each wait is the `animaPoint`, in seconds, of any one of them.
    List<EffectPoint> damagePoints;
    List<Ref<Object>> Points;
    Ref<Object> targetRole;

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override {}
    void DrawWait();
    Ref<RoleBase> role;
    float temp = 0, randomTime = 0;
    int curCount = 0;
    bool isInit = false;
};

/// Stands still and fires other bullets in its shooter's name.
class LoopBullet : public ArcherBullet {
public:
    float Looptime = 0;  ///< seconds between volleys
    List<Ref<Object>> firePoints;
    std::string BulletName;

private:
    void OnFrame() override;
    float temp = 0;  ///< runs on from one use to the next
};

/// Homes along the ground on whichever hero the player controls.
class AutoBullet : public Component {
public:
    float speed = 0;
    float distance = 0;  ///< it hits when it is nearer than this
    int BuffID = 0;
    int BuffTarget = 0;
    float damage = 0;
    float Bufflife = 0;  ///< seconds

    void Init(float _damage, int _BuffID, float _bufflife, int target, float hp);

private:
    void OnFrame() override;
};

/// A marker without behaviour.
class OutbodyBullet : public Component {};
