/*
 * Starts a tree asleep, with its animation at speed 0, and updates its state only while the game
 * runs; a target closer than viewRadius moves it on to its entrance.
 */
#include "battle/enemies/TreeMonster.h"

#include "battle/actors/Player.h"
#include "battle/enemies/states/EnemyStates.h"
#include "engine/anim/Animator.h"
#include "shell/GameManager.h"

FIELDS(TreeMonster, Enemy) {}

void TreeMonster::OnFirstFrame() {
    FindParts();
    attackRadius = static_cast<float>(roleInfo->attacks[0]->attackRadius);
    createStateMachine();
    isGround = true;
}

void TreeMonster::createStateMachine() { enemyStateMachine.SetCurrentState(TreeSleep::Instance()); }

void TreeMonster::OnFrame() {
    if (GameManager::Instance->gamestate != GameState::GameRun) return;
    ReadAnimaInfo();
    getDistance();
    // Counted before the state update, so the state sees this frame's value.
    curattackCD -= Time::Delta();
    enemyStateMachine.SMUpdate();
}

void TreeSleep::Enter(Enemy& tree) { tree.animator->SetSpeed(0); }

void TreeSleep::Execute(Enemy& tree) {
    tree.FindNearstEnemy();
    if (tree.Target && tree.DistanceTo(tree.Target) < tree.roleInfo->viewRadius) tree.Enter<EnemyShow>();
}
