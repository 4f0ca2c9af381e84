#pragma once
#include "battle/enemies/summons/SummonBase.h"
#include "battle/skills/records/AttackParam.h"
#include "engine/content/TemplateRef.h"

class Player;
class RoleBase;

/// A summoned tornado, or anything else that stands or travels and harms what is around it: by pulses, by
/// touch, by a trail, by a pull, and by bursting when it ends. Times are in seconds.
class Wind : public SummonBase {
public:
    Ref<Object> centerPt;  ///< of pulse and pull; its own object when there is none
    int force = 0;         ///< pushes whom it hits away
    int AdsorbForce = 0;
    float DamageRadius = 0;  ///< of pulse and pull
    float BoomRadius = 0;
    bool isTrgDisapear = false;  ///< ends with the first pulse that reaches a hero
    float cycleTime = 0;         ///< between two pulses
    float curtime = 0;           ///< counts up to the next pulse, which is at 0
    HurtType hurt = HurtType::NormalHurt;
    bool isADsorb = false;        ///< pulls heroes in
    bool isBoomdisapear = false;  ///< bursts when it ends
    TemplateRef BoomEffect;
    bool isOnlyBuff = false;  ///< pulse, touch and burst deal no damage
    bool isTraiDamage = false;
    TemplateRef trailBullet;
    float frame = 0;  ///< between two bullets of the trail
    float tempframe = 0;
    float angle = 360;       ///< degrees off its facing within which a pulse hits
    bool Trgdamage = false;  ///< no pulses
    bool TrailCd = false;    ///< the trail has just hit
    float TrailCdtime = kTrailPause;

    void Boom();
    /// A bullet of its trail has reached the controlled hero.
    void TrailAttack();

private:
    static constexpr float kTrailPause = 0.2f;

    void OnShown() override { curtime = 0; }
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnHidden() override;
    void LayTrail();
    void Pulse();
    void Pull();
    void Strike(Player& hero);
    void GiveBuff(RoleBase& to) const;
    bool Reaches(const Player& hero) const;
    bool Faces(const RoleBase& actor) const;
};

/// A bullet that a Wind leaves behind.
class WindBullet : public Component {
public:
    int damage = 0;
    Ref<Wind> parent;
    int radius = 0;
    bool isTrg = false;  ///< it hits by touch only, not by `radius`

    void Init(int _damage, Ref<Wind> _parent);

private:
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void Strike();
};
