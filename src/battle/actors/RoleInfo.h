// The data of a battle actor: what its template says, and the numbers that its set-up and its buffs write.
#pragma once
#include "battle/actors/RoleRecords.h"
#include "battle/skills/records/Attack.h"
#include "battle/skills/records/Skill.h"

namespace engine {
class Animator;
struct Material;
}  // namespace engine
class RoleBase;

class RoleInfo : public Component {
public:
    /// Makes the object an actor of its `roleType`: behaviour, tag and layer. An enemy gets its numbers too.
    void Init();
    bool IsHero() const { return roleType == EnumRoleType::Player; }
    /// 0..1; 0 without a maximum.
    float HealthFraction() const { return HP > 0 ? CurHp / HP : 0; }
    /// The slots and the steps of all chains, each once.
    List<Shared<Skill>> SkillsAndSteps() const;
    /// Makes the damage of all moves follow `attckNum`, but for those of the transformed form.
    void RefreshDamage();

    // ---- what it is
    EnumRoleType roleType = EnumRoleType::Enemy;
    int RoleID = 0;
    int level = 0;
    int Slv = 0;    ///< stars
    int money = 0;  ///< gold for its death in the guard mode
    bool isClone = false;
    bool canNotbeAttacked = false;
    bool neverHurt = false;  ///< never knocked back or pushed
    bool isactive = false;   ///< an enemy is awake

    // ---- forms
    bool haveSerialModel = false;  ///< it has several models, each with its own moves
    int ModelCount = 0;
    int curModel = 0;
    List<Ref<Animator>> allAnimators;  ///< one for each model
    List<Ref<RoleBase>> ZirelModels;
    bool isTrans = false;  ///< transformed by a skill
    float Transtime = 0;   ///< seconds that a transformation lasts

    // ---- moves. The slots of an actor with several forms share the records of its current form.
    List<Shared<Attack>> attacks;       ///< the combo
    List<Shared<Attack>> Zirelattcks;   ///< of all forms, form after form
    List<Shared<Attack>> transAttacks;  ///< while transformed
    List<Shared<Skill>> skills;         ///< the slots
    List<Shared<Skill>> SeveralSkill;   ///< the steps of all chained skills
    List<Shared<Skill>> Zirelskills;    ///< of all forms, five for each
    List<Shared<Skill>> transSkills;    ///< while transformed
    Shared<Skill> QteSkill;
    List<EffectPoint> showEffects;  ///< of the entrance
    EffectPoint StandSkillEffects;
    Dead dead;

    // ---- assistants
    bool haveSummon = false;  ///< one is on the field
    float summonRadio = 0;
    float summonRadioCD = 20;  ///< seconds since the last one

    // ---- fight values. Ratings count as X / (X + 1000) and the like; see HitRules.h.
    float HP = 0;     ///< the maximum
    float CurHp = 0;  ///< writing it neither clamps nor kills
    float hpbase = 0;
    float attckNum = 0;
    float originalAtk = 0;
    int invalidPhysics = 0, invalidMagic = 0;  ///< defences
    int ColdDown = 0;                          ///< percent off the cool-downs
    int DebuffAdd = 100;                       ///< percent of the damage over time that it takes
    int suckBlood = 0;                         ///< health that the next hit to land gives back
    float CritRate = 0, CritDamage = 0, CritReduce = 0, BloodSuck = 0, Puncture = 0;  ///< percent
    float HitRatio = 0, MissRadio = 0, ReduceDmage = 0;                               ///< percent
    float HpRecover = 0;
    float AntiPd = 0, AntiMd = 0;             ///< taken off the defences of whom it hits
    float Miss = 0, HitRate = 0;              ///< dodge rating, and what counts against it
    float CritChance = 0, AntiCri = 0;        ///< critical rating, and what counts against it
    float selfCritDamge = 0, AntiCriDmg = 0;  ///< critical damage rating, and what counts against it
    float IgnoreDefense = 0, AntiIgoD = 0;    ///< penetration rating, and what counts against it
    bool isInvalidphysics = false, isInvalidmagic = false;  ///< immune
    float curDamageSum = 0;                                 ///< all damage taken
    float preDamageSum = 0;                                 ///< the same when a passive last fired on it

    // ---- movement: units and seconds
    float mvoeSpeed = 0;    ///< a hero under the stick
    float angentSpeed = 0;  ///< along a path
    float runSpeed = 0, walkSpeed = 0;
    float drag = 0;      ///< speed that a push loses in a second
    float attackCD = 0;  ///< an enemy's pause after its attack
    float runRadius = 0, walkRadius = 0, stopRadius = 0, viewRadius = 0;
    bool ispatrol = false;
    float patroltime = 0, patrolCd = 0;
    Ref<Object> patrolEffect;

    // ---- blowing up at death
    bool willDeadBoom = false;
    float boomRadius = 0;
    float damageBase = 0;  ///< percent of the first attack's damage

    // ---- looks
    Ref<Object> bodyCenter;  ///< what shots aim at
    Ref<Object> shadow;
    List<Ref<Object>> buffPoints;
    TemplateRef effect, coinPrefab;
    std::string hitsound;
    std::shared_ptr<Material> flashMaterial, iceMaterial, glodMaterial, timeMaterial;
    // Pool templates of the health bar, the floating numbers and the tags.
    std::string bloodPrefab, DamageNum, CritHitNum, AddHpnum, ReduceHpNum, MissPrefab, MianyiPrefab;
};
