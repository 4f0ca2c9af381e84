/*
 * Takes the team into the stage's next scene when the current player's hero touches the trigger.
 * Forms and health are stored first, then the game goes back to Loading and the scene is entered.
 */
#include "battle/stage/TransTrg.h"

#include "battle/Hud.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/stage/LevelManger.h"
#include "engine/physics/Collider.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"

FIELDS(TransTrg, Component) {}

static void CarryHeroesOver() {
    PlayerManager::willShow = false;
    PlayerManager::CurModels.Clear();
    for (Ref<Player> hero : PlayerManager::Instance->roleList) {
        Ref<RoleInfo> info = hero->roleInfo;
        // Heroes without haveSerialModel get no entry.
        if (info->haveSerialModel) PlayerManager::CurModels[info->RoleID] = info->curModel;
        if (auto record = RoleDataManager::Instance()->FindRoleInRolelist(info->RoleID))
            record->CurrentHP = info->CurHp;
    }
}

void TransTrg::OnTriggerEnter(Collider& other) {
    Ref<Player> hero = other.Owner().Get<Player>();
    Ref<GameManager> game = GameManager::Instance;
    // The Loading test also keeps a second touch from starting the change again.
    if (other.Owner().Tag() != "Player" || !hero || game->gamestate == GameState::Loading) return;
    // Another hero is just switched off; CarryHeroesOver still finds him in roleList.
    if (hero != PlayerManager::curPlayer) return other.Owner().SetOn(false);

    CarryHeroesOver();
    game->gamestate = GameState::Loading;
    game->isLoading = true;
    UIGameManager::Instance()->EnterSceondScene(LevelManger::Instance->jumpScene);
    if (hero->roleInfo->isTrans) Hud().OpenSkill5();
    Hud().ClearBuff();
}
