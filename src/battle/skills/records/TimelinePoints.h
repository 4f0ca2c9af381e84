// The points on the timelines of a move. `animaPoint` is a normalised time of the move's clip: a point fires
// on the first frame that is strictly past it, and one point of a timeline at most fires in a frame.
#pragma once
#include <string>

#include "battle/actors/RoleRecords.h"
#include "battle/skills/records/AttackParam.h"
#include "engine/content/TemplateRef.h"

/// A moment at which the move strikes or shoots.
struct AnimaPoint {
    bool NoDamage = false;  ///< honoured by body clones only
    float animaPoint = 0;
    Vec3 force;  ///< z away from the attacker and y upwards; with `forceToPt` a spot in the attacker's frame
    float forcePtPower = 0;
    bool forceToPt = false;  ///< victims are pulled to the spot `force`, with `forcePtPower`
    bool isAncher = false;   ///< shoots `bulletName` from every `firePoint` instead of sweeping
    TemplateRef bullet;
    std::string bulletName;
    List<Ref<Object>> firePoint;
    bool onlyTarget = false;
    bool isRandom = false;
    bool isLockTarget = false;  ///< a skill's sweep is centred on the target
};

struct MovePoint {
    float animaPoint = 0;
    Vec3 force;  ///< x and z: the push in the actor's frame; y: its vertical speed
};

/// An effect that is taken from the pool.
struct Effect {
    TemplateRef effect;      ///< used by entrances
    std::string effectName;  ///< used by attacks and skills
    Ref<Object> pos;
    bool Isparent = false;      ///< it becomes a child of `pos`
    bool IsLockTarget = false;  ///< it appears at the target
    bool OnlyPlayerShow = false;
};

struct EffectPoint {
    float animaPoint = 0;
    List<Effect> effectIns;
    List<Ref<Object>> effectShow;  ///< objects of the actor that are switched on
    List<Ref<Object>> OnlyPlayer;  ///< the same, for the controlled hero only
};

enum class SharkType {
    NormalShark = 0,
    BlackSceen = 1,
    CloseBlackSceen = 2,
    TimeScaleSlow = 3,
    TimeRest = 4,
    ViewChange = 5,
    MotionBlurOpen = 6,
    MotionBlurClose = 7,
    OpenUIeffectEmo = 8,
    OpenUIeffectTianshi = 9,
};

struct CameraEffectPoint {
    float animaPoint = 0;
    float effectTime = 0;  ///< seconds
    Vec3 effectPower;
    int sharkCount = 0;  ///< shakes; for ViewChange the field of view
    SharkType effectType = SharkType::NormalShark;
};

/// What combo steps and skills have in common. Times are normalised.
struct MoveTimeline {
    bool isPhysicsMove = true;  ///< other bodies may push the actor meanwhile
    AttackType attackType = AttackType::Phys;
    HurtType hurtType = HurtType::NormalHurt;
    float damage = 0;       ///< of each hit; written when the actor is set up
    bool marked = false;    ///< red on the ground announces it
    float damageR = 0;      ///< reach of a sweep
    float damageAngle = 0;  ///< degrees to either side of the attacker's forward direction
    float animaEnd = 0;
    float stopXZmoveTime = 0;
    Curve AnimationSpeedCure{{{0, 1}, {1, 1}}};  ///< speed of the clip over its time
    TemplateRef HurtEffect;
    List<MovePoint> moveMents;
    List<AnimaPoint> damagePoints;
    List<EffectPoint> effectPoints;
    List<RotationPoint> rotationPoints;
    List<CameraEffectPoint> cameraEffectPoints;
};
