// A hero in battle: one of the team, an assistant, the random hero or a clone. The sources are in player/.
#pragma once
#include "battle/actors/RoleBase.h"
#include "battle/actors/RoleStateMachine.h"

struct HeroData;

enum class PlayerStateType { Show, Idle, Run, Attack, Skill, Hurt, Dead, Dizzy, Frozen, Win, Qte };

class Player : public RoleBase {
public:
    PlayerStateType stateType = PlayerStateType::Show;  ///< each state writes its own
    RoleStateMachine<Player> playerStateMachine{*this};
    Ref<RoleBase> Target;  ///< an enemy, a box or a non-living target

    bool automatic = false;  ///< fights by itself
    int felledBy = 0;        ///< the kind of enemy that has struck it last
    bool isRandomRole = false;
    bool isAssistant = false;

    // ---- what input has asked for; the states carry it out
    Vec2 _dir;                 ///< of the stick: x right, y ahead
    bool isRun = false;        ///< the stick steers
    bool willmove = false;     ///< it runs when this move ends
    bool willDoSkill = false;  ///< CurSkill waits for this move's end, or for the target to be in reach
    bool autoNav = false;      ///< walks along a path
    bool moveToarea = false;   ///< walks to areaTarget
    bool followsTap = false;   ///< does what a tap on the arena asked for
    Vec3 fearPoint;            ///< where fear drives it next
    List<int> skillList;       ///< the slot pressed during a cast
    float curSpeedZ = 0;

    float curattackTime = 0;  ///< when the last step of the combo began
    float AtackEndTm = 0;     ///< when it ended
    float comboTime = 1;      ///< seconds until the count of hits ends
    int comboCount = 0;
    float showqte = -1;

    Dictionary<int, List<Shared<SkillData>>> HeroSkills;  ///< active skills by form

    Ref<Object> showDir;    ///< the arrow at its feet
    Ref<Object> clickShow;  ///< marks where the player tapped
    Ref<Object> pj;         ///< casts its shadow
    Ref<Object> bloodUI;    ///< the bar over its head

    RoleStateMachine<Player>& getStateMachine() { return playerStateMachine; }
    /// hero.Enter<PlayerIdle>(); the states are in states/PlayerStates.h.
    template <class State>
    void Enter() {
        playerStateMachine.SetCurrentState(State::Instance());
    }
    /// It is the one that the player controls.
    bool IsControlled() const;
    /// It is controlled, and there is a HUD to tell.
    bool FeedsHud() const;
    /// Its first frame has run.
    bool IsSetUp() const { return playerStateMachine.CurrentState() != nullptr; }

    // ---- input
    /// Alive and under no status that takes control away.
    bool CanAct() const {
        return !isDead && stateType != PlayerStateType::Dead && !IsFrozen() && !IsStunned() && !fearstime;
    }
    void SetMove(Vec2 dir);
    void SetAttack();
    /// `m` is a skill id, or a slot when `isTest`. A refused cast does nothing.
    void SetSkill(int m, bool isTest);
    /// Stands, and keeps what a tap has asked for.
    void StandBy();
    /// A tap is not held like a stick or a button, so after a hit, a stun or a boss's cut-in he goes on with
    /// what it asked for. In the tutorial, where one press must do what the guide asks, he also takes up the
    /// skill or the walk to a target; elsewhere these are over.
    void ResumeOrder();
    void SetQte() {}
    void ClickMove();
    void getKey();

    // ---- targets
    /// With `addbox`, boxes and non-living targets count too.
    void FindNearstEnemy(bool addbox);
    /// Runs to the next enemy when one stands beside him, and strikes it.
    bool GoToEnemyBeside();
    void FindNearsArea();
    bool HasLivingTarget() const { return Target && !Target->isDead; }
    void FaceTarget();

    // ---- motion
    void Move();
    void RunMove();
    void ConstSpeedMove();
    /// No more walking along a path.
    void StopNavigation();
    /// Runs along a path to its living target, for which it forgets its area point, or to that point.
    void StartNavigation();
    /// attackRadius from that step of the combo.
    void UseReachOf(int step);

    // ---- hits
    void ReceiveAttack(const AttackParam& attackParam, Ref<RoleBase> atcker, const TemplateRef& hurtEffect,
                       const Condition& condition, Shared<ConditionData> data) override;
    void Die() override;
    void flash() override;
    Routine hitflash();
    void comboAdd();
    void comboUpdate();
    void showBlood(bool isshow);
    void showQte(float t);

    // ---- skills
    /// -1 when no slot casts the id. A chain is known by its first step.
    int getSkillIndex(int skillId) const;
    /// The running skill lets it walk now.
    bool IsInMoveWindow() const;
    void SkillCdUpdate();
    void EndTransformation();

    // ---- set-up
    /// False when it has no hero record.
    bool InitData();
    void createStateMachine();
    void stateMachineInit();
    /// Start buffs and icons of the passives, for a hero that comes back.
    void PassiveInit();
    void HeroRest() override;
    void RestBuffIcon();
    /// Takes the icons of its passives off the HUD.
    void RemovePassiveIcons();
    void zecterSkillRest();
    void SetAssistant();

private:
    void OnShown() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnHidden() override;

    /// For a hero that can't be set up.
    void Withdraw(const std::string& reason);
    bool TakesThisFrame();
    void PointArrow();
    void CountTimers();
    void ReportToHud();
    void UpdateTransformation();
};
