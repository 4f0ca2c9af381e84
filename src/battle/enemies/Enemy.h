#pragma once
#include "battle/actors/RoleBase.h"
#include "battle/actors/RoleStateMachine.h"

class Player;

/// What kind of state an enemy is in. A stunned enemy keeps the value that it had.
enum class EnemyStateType {
    Idle = 0,
    NormalAttack = 1,
    Run = 2,
    Walk = 3,
    BackState = 4,
    Hurt = 5,
    JumpBoard = 6,
    Skill = 7,
    Controlled = 8,
    Dead = 9,
    Dizzy = 10,
    Frozen = 11,
    Show = 12,
    Patrol = 13,
    StandSkill = 14,
};

/// Every opponent: the monsters of a wave, bosses, the heroes of a PVP opponent and their clones.
/// RoleInfo::Init puts it on a template. What it does next, its states decide (states/EnemyStates.h).
class Enemy : public RoleBase {
public:
    /// The distance of a hero who is not on the field.
    static constexpr float kOutOfSight = 100000;

    /// The part of a skill's cool-down that no reduction takes away.
    static constexpr float kCooldownFloor = 0.5f;

    struct HeroDistance {
        Ref<Player> hero;
        float distance = 0;
    };

    RoleStateMachine<Enemy> enemyStateMachine{*this};
    List<HeroDistance> distanceToRole;  ///< along the ground, as of this frame
    EnemyStateType state = EnemyStateType::Idle;
    Shared<AiData> ai = MakeShared<AiData>();  ///< the step of a special boss's script
    bool WillStand = false;                    ///< the running skill ends in the boss's stand
    int curBossAI = 0;
    bool isInitAI = false;
    Ref<Player> Target;
    float distance = 0;      ///< to the target, in a straight line
    float curattackCD = 0;   ///< seconds
    bool willSkill = false;  ///< a skill is chosen and waits to be cast
    Ref<Object> bossGuanghuan;
    Ref<Object> bloodUI;        ///< the bar over a monster's head
    Ref<Object> bossTag;        ///< the mark over a boss's head
    float showbloodtimne = -1;  ///< seconds for which the health bar stays
    List<Ref<Object>> saveHurtEffectList;

    // ---- set-up (EnemySetUp.cpp)
    /// Takes its numbers from the enemy table, a hero record or the PVP opponent. Runs at every spawn.
    void InitData();
    /// Takes over the skills of the form that it has just changed into.
    void HeroRest() override;
    /// -1 when no slot of its present form has the skill.
    int getSkillIndex(int skillId) const;
    /// Moves a special boss on to the step of its script that its health has reached.
    void SettingBossAI();

    // ---- states
    virtual void createStateMachine();
    void stateMachineInit();
    RoleStateMachine<Enemy>& getStateMachine() { return enemyStateMachine; }
    /// Does nothing before its first frame, and nothing to the dead.
    void SetState(RoleStateBase<Enemy>& next);
    /// enemy.Enter<EnemyIdleState>()
    template <class State>
    void Enter() {
        SetState(State::Instance());
    }
    /// Its first frame has run.
    bool IsSetUp() const { return enemyStateMachine.CurrentState() != nullptr; }
    bool IsBoss() const { return roleInfo->roleType == EnumRoleType::Boss; }
    /// A monster or a boss: it walks and flinches.
    bool IsMobile() const { return roleInfo->roleType == EnumRoleType::Enemy || IsBoss(); }

    // ---- harm (EnemyDamage.cpp)
    void ReceiveAttack(const AttackParam& attackParam, Ref<RoleBase> atcker, const TemplateRef& hurtEffect,
                       const Condition& condition, Shared<ConditionData> data) override;
    /// Marks it dead, takes it off the level's list and starts its death.
    void Die() override;

    // ---- heroes
    void getDistance();
    /// Its entry in `distanceToRole`; out of sight when there is none.
    float DistanceTo(const Ref<Player>& hero) const;
    using RoleBase::DistanceTo;
    void FindNearstEnemy();
    void FaceTarget();

    // ---- motion
    void Move();
    /// Starts a push: x and z are its direction and strength, y is the vertical speed. `IsAtt`: it comes from
    /// a hit.
    void AddForce(Vec3 dir, bool IsAtt) override;
    /// One frame of the push. `self`: its direction is meant in the enemy's own frame.
    void DoForceMove(bool self) override;
    void movestop() { curForceZ = 0; }
    void DoMove(float speed);
    void MoveBack();
    void DomoveY(float speed);
    /// Lets the walker move it, or makes it an obstacle for the walkers of others.
    void SetWalking(bool walks);

    void cdupdate();
    bool AttacckCDjudge() const { return curattackCD <= 0; }
    void BugFix();

    // ---- looks
    void flash() override;
    /// Fades the body out and then switches it off.
    void DeadBlade();
    void showBlood(bool isshow);
    void showBossTag(bool isshow);
    void clearHurtEffect();

private:
    /// What a life changes, as the template had it.
    struct TemplateValues {
        struct Cooldown {
            Shared<Skill> skill;
            float reduceCD, curCDtime;
        };
        float CritRate, MissRadio, ReduceDmage, patroltime, patrolCd;
        Vec3 figureScale;
        List<Cooldown> cooldowns;
    };

    void OnShown() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnHidden() override;
    void LoadEffects();
    void DressAsBoss();
    bool WaitsForBattle();
    void Measure(const Ref<Player>& hero);
    void UpdateTarget();
    void UpdateTransformation();
    void UpdateBars();
    void StartAfresh();

    std::optional<TemplateValues> templateValues_;
};
