#pragma once
#include "battle/skills/Casters.h"

/// The side of a bullet that has no shooter.
enum class BulletType { PlayerBullet, EnemyBullet };

/// A projectile of either side. Its shooter takes it from the pool and arms it with BulletInit; it flies
/// along its own facing and goes back by switching its object off. It has no lifetime of its own: its
/// template ends a miss with a CastTimer.
class ArcherBullet : public ShakingSkill {
public:
    bool isEndBullet = false;   ///< leaves an `endBullet` at each of `endPoints` when it ends
    bool isKeepDamage = false;  ///< leaves a `keepbullet` on whom it hits
    TemplateRef keepbullet, endBullet;
    List<Ref<Object>> endPoints;
    float damageBase = 1;  ///< share of its damage that the bullets it leaves deal
    bool isShark = false;
    bool isTrgBoom = false;  ///< ends at its first hit
    BulletType bulletType = BulletType::PlayerBullet;
    float speed = 0;  ///< units a second
    AttackParam attackParams;
    Ref<RoleBase> archer;
    bool boomdamage = false;  ///< bursts on a hit and on the ground
    float boomradius = 0;
    TemplateRef boomEffect;
    Condition condition;
    bool Nodamge = false;  ///< only staggers: a hero's burst, an enemy's direct hit
    Shared<ConditionData> data = MakeShared<ConditionData>();
    TemplateRef hurtEffect;

    /// `target` is the shooter. All that is not named here stays as the template or the last use left it.
    void BulletInit(const AttackParam& attackparam, Ref<RoleBase> target, const TemplateRef& _hurtEffect,
                    const Condition& _condition, Shared<ConditionData> _data, bool isNodamage);

    /// Takes the template `name` from the pool at the place and turn of `firePoint`. None, with a line in
    /// the log, when it is no projectile.
    static Ref<ArcherBullet> Spawn(const std::string& name, Ref<Object> firePoint);

protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnHidden() override;

    void Fly(float pace);
    /// Turns by this part of the way towards a direction.
    void TurnTowards(Vec3 direction, float part);
    /// With all that BulletInit gave it.
    void Hit(RoleBase& victim);

private:
    void Land();
    void TouchForHeroes(Object& other);
    void TouchForEnemies(Object& other);
    void EndIfSpent();
    void Burst(Vec3 at, bool mayStagger);
    void LeaveKeepDamage(RoleBase& victim);
    void HandOver(ArcherBullet& next) const;

    bool isRun = false;  ///< it has touched something, in this use or an earlier one
};
