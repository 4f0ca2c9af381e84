// Hazards that stand in scenes. Their effects switch themselves off. Times are in seconds.
#pragma once
#include "battle/actors/RoleRecords.h"

namespace engine {
class Animator;
}

/// An electric field that goes round and round: quiet, a warning, discharges.
class Dianci : public Component {
public:
    Ref<Object> effect;                                   ///< of the discharges
    Ref<Object> showEffect;                               ///< the warning
    float warningtime = 0, startShoot = 0, endShoot = 0;  ///< from the cycle's start
    float shootTime = 0;                                  ///< between two discharges
    float Radius = 0;
    float force = 0;
    float damage = 0;
    bool warded = false;    ///< this cycle's warning is up
    bool isdamage = false;  ///< it discharges
    float tempT = 0;        ///< since the cycle's start
    float tempShoot = 0;    ///< since the last discharge

private:
    void OnFrame() override;
    void Discharge();
};

/// A turret that rises when the controlled hero comes near, shoots for the length of a clip and sinks again.
class Gun : public Component {
public:
    bool isdamage = false;  ///< otherwise its shots are only for show
    float Damage = 0;
    float Radius = 0;
    Ref<Object> showEffect;  ///< the warning; it goes with the last shot
    float showTime = 0.7f;   ///< from the warning to the rise
    float attackCd = 0;      ///< from one rise to the next warning
    float shootTime = 0;     ///< between two shots
    List<Ref<Object>> shootEffect;
    Ref<Animator> anima;
    AnimaInfo animaInfo;
    float distance = 1000;  ///< to the controlled hero
    bool isshow = false;    ///< the warning is up
    bool isShoot = false;
    float tempshow = 0;    ///< left of the warning
    float cd = 0;          ///< since the last rise
    float tempTime = 100;  ///< since the last shot

private:
    void OnCreated() override;
    void OnFrame() override;
    void WarnAndRise();
    void Shoot();
};

/// A blade that hurts at every touch.
class Gear : public Component {
public:
    int damage = 0;

private:
    void OnTriggerEnter(Collider& other) override;
};
