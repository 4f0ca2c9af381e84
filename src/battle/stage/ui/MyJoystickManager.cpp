/*
 * Turns stick events and button presses into orders for PlayerManager::curPlayer. Both sticks feed
 * the same handlers; moving needs a running battle, while the end of a touch clears the hero's
 * direction at other times too. A held attack button works through a named repeating call, which
 * AttackDown starts and AttackUp cancels.
 */
#include "battle/stage/ui/MyJoystickManager.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "engine/physics/Walker.h"
#include "engine/ui/Label.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/SkillData.h"
#include "shell/GameManager.h"

FIELDS(MyJoystickManager, Component) {
    FIELD(joystick);
    FIELD_OPTIONAL(joystickTutorial);
    FIELD(isTest);
    FIELD(enemyActText);
    FIELD(attackButton);
    OPERATION(AttackDown);
    OPERATION(AttackUp);
    OPERATION(SetAttack);
    OPERATION(SetSkill);
    OPERATION(ControEnemyAct);
}

namespace {

// The name ties CallLater to CancelCall; both have to use the same one, or the attacks would not
// stop.
constexpr const char* kRepeatedAttack = "SetAttack";
constexpr float kAttackEvery = 0.2f;
constexpr float kLeastAxis = 0.1f;

/// The hero that the stick steers: none while the battle doesn't run.
Ref<Player> Steered() {
    bool runs = GameManager::Instance && GameManager::Instance->gamestate == GameState::GameRun;
    return runs ? PlayerManager::curPlayer : nullptr;
}

}  // namespace

void MyJoystickManager::OnCreated() {
    Instance = this;
    // The tutorial stick is optional, so an unset one is skipped.
    for (Ref<JoyStick> stick : {joystick, joystickTutorial}) {
        if (!stick) continue;
        stick->OnJoyStickTouchBegin.Add(this, &MyJoystickManager::OnJoyStickBegin);
        stick->OnJoyStickTouchMove.Add(this, &MyJoystickManager::OnJoyStickMove);
        stick->OnJoyStickTouchEnd.Add(this, &MyJoystickManager::OnJoyStickEnd);
    }
}

void MyJoystickManager::OnHidden() { AttackUp(); }

void MyJoystickManager::OnJoyStickMove(Vec2 axis) {
    Ref<Player> hero = Steered();
    // The limit drops a zero axis and weak ones, so a finger resting near the centre doesn't turn
    // the hero.
    if (!hero || Length(axis) <= kLeastAxis) return;
    hero->_dir = axis;
    hero->SetMove(axis);
}

void MyJoystickManager::OnJoyStickEnd() {
    // Also during a pause or a boss's intro, or the hero would break off every later combo to run.
    Ref<Player> hero = PlayerManager::curPlayer;
    if (!hero) return;
    // The switch to idle needs a running battle and a hero who is running, so a hero in another
    // state, such as an attack, isn't broken off. The two resets below happen in either case.
    if (Steered() && hero->stateType == PlayerStateType::Run) {
        hero->Enter<PlayerIdle>();
        hero->isRun = false;
        hero->autoAgent->SetEnabled(false);
    }
    hero->willmove = false;
    hero->_dir = {};
}

// Cancels an earlier repeat first, so a second press without a release doesn't stack two. The
// first attack comes at once, the next ones at about 0.2 and 0.4 seconds and so on.
void MyJoystickManager::AttackDown() {
    donwTime = Time::Now();
    AttackUp();
    CallLater(kRepeatedAttack, kAttackEvery, kAttackEvery,
              [this] { attackButton->IsOn() ? SetAttack() : AttackUp(); });
    SetAttack();
}

void MyJoystickManager::AttackUp() { CancelCall(kRepeatedAttack); }

void MyJoystickManager::SetAttack() {
    if (Ref<Player> hero = PlayerManager::curPlayer) hero->SetAttack();
}

// In test mode the slot itself goes to the hero. Otherwise it is an index into the skills of the
// hero's current model, if he has serial models, or else into those of the static role.
void MyJoystickManager::SetSkill(int slot) {
    Ref<Player> hero = PlayerManager::curPlayer;
    if (!hero) return;
    if (isTest) return hero->SetSkill(slot, true);
    Ref<FightingPanelManager> hud = FightingPanelManager::Instance();
    if (slot == 0 && hud->SkillTipActive()) hud->CloseSKillTip();
    List<Shared<SkillData>> skills = hero->roleInfo->haveSerialModel
                                         ? hero->HeroSkills.Get(hero->roleInfo->curModel)
                                         : RoleDataManager::Instance()->getInitiativeSkill(role);
    // A slot past the end does nothing: with two skills, slots 0 and 1 cast and slot 2 is ignored.
    if (skills.HasIndex(slot)) hero->SetSkill(skills[slot]->ID, false);
}

void MyJoystickManager::ControEnemyAct() {
    // A reference, so the flip below changes LevelManger's own flag, and the label then shows the
    // new state.
    bool& acts = LevelManger::Instance->EnemyAct;
    acts = !acts;
    enemyActText->SetText(acts ? "开启" : "close");
}
