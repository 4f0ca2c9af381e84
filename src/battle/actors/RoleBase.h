// What all actors of a battle share: heroes, enemies, boxes and non-living targets.
#pragma once
#include "battle/actors/ConstData.h"
#include "battle/actors/RoleInfo.h"
#include "battle/skills/records/AttackParam.h"

namespace engine {
class Mover;
class Obstacle;
class Renderer;
class Walker;
}  // namespace engine
class BaseSkill;
class Buff;
class DamageNum;
struct SkillData;

enum class NumberKind { Hit = 0, Critical = 1, Heal = 2, Loss = 3 };
enum class TagKind { Miss = 0, Immune = 1 };

/// A chain whose next step may be cast now.
inline bool IsStepOpen(const Skill& skill) {
    return skill.isSeveralID && skill.curIndexTime > 0 && skill.curSeverlID < skill.skillIDs.Count();
}

class RoleBase : public Component {
public:
    // ---- parts of the actor; FindParts looks them up
    Ref<RoleInfo> roleInfo;
    Ref<Object> curTransform;  ///< its own object
    Ref<Object> head;          ///< numbers and tags start here
    Ref<Object> neck;
    Ref<Animator> animator;
    AnimaInfo animaInfo;
    Ref<Mover> moveControl;
    Ref<Walker> autoAgent;
    Ref<Obstacle> obstacle;
    List<Ref<BaseSkill>> baseskills;  ///< its weapon objects
    Ref<Object> slowEffect, absorbEffect;
    List<Ref<Object>> allBuffEffects;
    TemplateRef coinPrefab, bossDrop;

    int MutilPVPid = 0;       ///< its place in its team
    Ref<Object> MultiPvpTag;  ///< its ring in three against three
    Ref<RoleBase> cloneParent;

    // ---- life
    bool isDead = false;
    bool relive = false;   ///< it gets up when the death clip ends
    bool relived = false;  ///< its revive passive is spent
    float invincible = 0;  ///< seconds left
    HurtType CurHurtType = HurtType::NormalHurt;
    float preHurtTime = 0;        ///< when the last hit effect was shown
    float playhitsoundCd = 0.1f;  ///< seconds until the next hit sound

    // ---- status, written by buffs and states
    bool silenttime = false, fearstime = false, freezetime = false, timeStop = false, paralysistime = false,
         dizzytime = false;
    bool NoBuffState = false;    ///< a change of form is under way: buffs force no state
    bool nochangeState = false;  ///< takes no hits, no stun and no push
    bool damagNohurt = false;    ///< hits hurt but do not interrupt
    bool isFsmAct = true;        ///< the state machine runs
    float slowRate = 1;          ///< factor on its speed, from its buffs
    float fieldRate = 1;         ///< factor on its speed, from the slow field that it stands in
    float fearChangeTime = 0;    ///< seconds until a feared actor turns
    float Transtime = 0;         ///< seconds spent transformed
    float escaptime = 0;         ///< seconds left of a flight to `orignPt`
    float escapCD = 0;           ///< it may flee again when this is above 0
    Vec3 orignPt;

    List<Shared<Buff>> buffLists;  ///< in the order they came
    List<BuffCdRecord> buffRecords;
    List<Shared<SkillData>> PassiveSkills;

    // ---- the running move
    int CurAttack = 0;  ///< step of the combo
    int CurSkill = 0;   ///< slot
    int nextSkill = 0;
    List<int> curSkills;  ///< ids that the automatic choice picks from
    List<int> tempSkill;
    float attackRadius = 0, skillRadius = 0;
    float curskillCD = 0;          ///< seconds until the automatic choice may pick again
    float SkillHurtAddBase = 100;  ///< percent of the skill's damage
    Shared<ConditionData> data = MakeShared<ConditionData>();  ///< goes with the cast's hits; may be none
    // Points still to come; Timeline.h steps them.
    List<MovePoint> moveMents;
    List<AnimaPoint> damagePoints;
    List<EffectPoint> effectPoints;
    List<CameraEffectPoint> cameraeffectPoints;
    List<RotationPoint> rotationPoints;
    List<Ref<Object>> curEffectPointShow;  ///< what the move has switched on, and its end switches off

    // ---- motion: units and seconds
    float navY = 0;  ///< height of the ground
    float gravity = 180;
    bool isGravity = false, isGround = false;
    bool PhysicsMov = true;   ///< others may shove it aside
    bool stopMove = false;    ///< the move's push has been stopped
    bool closeForce = false;  ///< a skill object moves it, not the push
    Vec3 forceDir;            ///< of the push, level
    float curForceZ = 0;      ///< speed left in the push
    float curSpeedY = 0, nextSpeedY = 0;
    Vec3 areaTarget;  ///< where it walks without a target
    float explodeTime = 0, explodeZ = 0;
    Vec3 explodePt;
    float showdowY = 0;  ///< height of its shadow

    // ---- looks
    List<Ref<Renderer>> ski;                 ///< what flashes, freezes and turns to gold
    List<std::shared_ptr<Material>> skimat;  ///< their own materials

    // ---- place
    Vec3 Position() const { return Owner().Position(); }
    Vec3 Forward() const { return Owner().Forward(); }
    /// Its object is on.
    bool IsActive() const { return Owner().IsOn(); }
    /// Between the two positions, in a straight line.
    float DistanceTo(const RoleBase& other) const { return Distance(Position(), other.Position()); }
    /// From middle to middle, what the two keep between them: with a boss, who would cover a hero, half a
    /// step more.
    float RoomTo(const RoleBase& other) const;
    /// Turns at once and stays upright; stays as it is for its own position.
    void Face(Vec3 point) { FaceAlong(point - Position()); }
    void FaceAlong(Vec3 direction);
    /// The point lies less than `halfAngle` degrees off its facing.
    bool IsInArc(Vec3 point, float halfAngle) const {
        return Angle(Forward(), point - Position()) < halfAngle;
    }

    // ---- health
    /// A hit through the damage rule of a hero or an enemy. Boxes and non-living targets take a bare number.
    virtual void ReceiveAttack(const AttackParam& attackParam, Ref<RoleBase> atcker,
                               const TemplateRef& hurtEffect, const Condition& condition,
                               Shared<ConditionData> data);
    /// Heals, or hurts when negative. Exactly 0 health does not kill.
    void addHp(float hp);
    /// The one way to die: marked dead, off the list of the living, into the death state.
    virtual void Die() { isDead = true; }
    void showDamageNum(int value, NumberKind type);
    /// The same for an amount: cut to a whole number, and at least 1.
    void ShowAmount(float amount, NumberKind type);
    void showTag(TagKind type);

    // ---- buffs
    /// `replace` strengthens one that is on already; `willcd` overlooks the id's cool-down.
    void addBuffToList(Shared<Buff> buff, bool replace = false, bool isPassiveBuff = false,
                       bool willcd = false);
    /// The caller has ended it with BuffRemove.
    void removeBuffFromList(const Shared<Buff>& buff);
    /// BuffRemove and removeBuffFromList in one.
    void EndBuff(Shared<Buff> buff);
    /// Ends all; the cool-down records stay.
    void BuffClear();
    void BuffUpdate();
    void BuffCdUpdate();
    void AddtoBuffRecord(int buffid, float cd);
    bool BuffIsInCD(int id) const;
    bool IsHaveBuff(int buffid) const;
    /// The first of that id, or none.
    Shared<Buff> FindBuff(int buffid) const;
    bool IsFrozen() const { return freezetime || timeStop; }
    bool IsStunned() const { return dizzytime || paralysistime; }

    // ---- skills
    Skill& CurrentSkill() const { return *roleInfo->skills[CurSkill]; }
    Attack& CurrentAttack() const { return *roleInfo->attacks[CurAttack]; }
    /// The records that give clip, speed and timeline: those of the transformed form while it lasts.
    Skill& PlayedSkill() const;
    Attack& PlayedAttack() const;
    /// 0 when no slot has the id. A chain is also known by its first step.
    int getSkillIndex(int skillId) const;
    bool SkillCDjudge() const;
    /// Picks a ready skill by chance into CurSkill and skillRadius.
    bool choseNextSkill();
    /// Puts the record of a chain's next step into the slot.
    void changeSkillIndex(int slot);
    /// Hides the effect objects of all its skills.
    void effectClear();
    void transtimeRest() { Transtime = 0; }

    // ---- the end of a move
    /// The state machine calls it before each new state: nothing of the last one's move is left, whoever
    /// ended it.
    void EndMove();
    /// For a move that ends well: what it has shown outlasts it and ends by itself.
    void KeepShownEffects() { curEffectPointShow.clear(); }
    void HideShownEffects();
    /// A pause holds a cast, which goes on after it. To be told in every frame; answers `held`.
    bool HoldMove(bool held);

    // ---- clones and forms
    /// `database`: the clone's share of the damage, 1 for all of it.
    void CloneProperty(const RoleBase& role, float database);
    void setCloneParent(Ref<RoleBase> role) { cloneParent = role; }
    /// Takes the moves of form `roleInfo->curModel`; the running skill goes on from normalised time
    /// `animatime`.
    void ChangeModel(int m, float animatime);
    virtual void HeroRest() {}

    // ---- motion
    /// Factor on the speed at which it walks.
    float Pace() const { return std::max(0.0f, slowRate * fieldRate); }
    void explodeForce(Vec3 point, float t, float force);
    void explodeMove();
    /// Starts a push in place of the last: the level part of `dir` is its speed, dir.y the speed upwards.
    void SetPush(Vec3 dir);
    virtual void AddForce(Vec3 dir, bool self);
    /// Spends one frame of the push; `self`: its direction is in the actor's own frame.
    virtual void DoForceMove(bool self);
    /// The same for a blow at `target`: it carries nobody into a boss, nor a boss into its victim.
    void Lunge(const RoleBase& target);
    /// Ahead by `speed` units, once.
    void attackMove(float speed);
    void isOnGround();
    void SetFsmPause() { isFsmAct = false; }
    void SetFsmAct() { isFsmAct = true; }

    // ---- looks
    /// From its start. A state that the figure lacks is logged once and counts as playing for a second.
    void PlayAnimation(const std::string& name);
    void Restmaterial();
    void removeice();  ///< unless it is frozen still
    void iceMaterial() { Wear(roleInfo->iceMaterial); }
    void timestopMaterial() { Wear(roleInfo->timeMaterial); }
    void transMaterial() { Wear(roleInfo->glodMaterial); }
    /// The look that its status asks for: ice, stopped time, gold, or its own.
    void WearStatus();
    /// For a stun that outlasts the ice: the pose and the look stay as they are over this change of state.
    void StayInIce(const std::function<void()>& changeState);
    virtual void flash() {}
    /// Hides the model that it shows, and shows and animates this one.
    void UseModel(Ref<Animator> model);

protected:
    /// roleInfo, curTransform, animator, head, mover, walker and obstacle; and the four looks where the
    /// template names none.
    void FindParts();
    /// Fills `ski` and `skimat` with the lit shapes of its model, and with those tagged "Player".
    void CollectRenderers();
    void Wear(const std::shared_ptr<Material>& material);
    /// The look of ice or of stopped time, while it wears one.
    std::shared_ptr<Material> WornIce() const;
    /// The flash look, and after `seconds` the look that its status asks for.
    Routine FlashFor(float seconds);
    void ReadAnimaInfo();
    /// One frame of falling or rising; gravity acts when `pulled`.
    void Fall(bool pulled);
    /// Lifts it when it has sunk into the ground.
    void KeepAboveGround();
    /// Keeps the blob shadow on the ground where there are no real shadows.
    void PlaceShadow();

private:
    void ShowOverHead(const std::string& name, int value);

    List<Ref<DamageNum>> numbers_;  ///< those that float over its head
    bool isHeld_ = false;
    float heldSpeed_ = 1;      ///< of its clip before it was held
    int playedAt_ = -1;        ///< the frame of the last PlayAnimation
    bool lacksState_ = false;  ///< the figure has no state for it
};
