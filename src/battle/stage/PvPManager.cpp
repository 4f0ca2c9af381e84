/*
 * Sets up the opponent's heroes in a PvP scene and opens the countdown. OnFrame drives it: Init
 * runs once during loading, guarded by isInit, and BeginCountDown follows when AllStandReady finds
 * both teams on and idle in the Show state.
 */
#include "battle/stage/PvPManager.h"

#include "battle/Hud.h"
#include "battle/PVPEnemyData.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ResourcePool.h"
#include "heroes/RoleDataManager.h"
#include "shell/GameManager.h"
#include "shell/base/MDebug.h"

FIELDS(PvPManager, Component) {
    FIELD(points);
    FIELD(escapPoints);
}

void PvPManager::OnFrame() {
    const GameManager& game = *GameManager::Instance;
    // The state may still be Loading after isLoading has been cleared; the opponents are made in
    // that gap.
    if (game.gamestate == GameState::Loading && !game.isLoading && !isInit) {
        isInit = true;
        Init();
    }
    if (game.gamestate == GameState::Show && AllStandReady()) BeginCountDown();
}

void PvPManager::Init() {
    for (int slot = 0; slot < Opponents.Count(); slot++) {
        const HeroData& hero = *Opponents[slot].roleData;
        const int form = hero.RoleID;
        const std::string model = RoleDataManager::Instance()->FindRoleNotClone(form)->RoleModel;
        MDebug::Log(model);
        Ref<Object> actor = ResourcePool::Instance()->RoleTemplate(model)->Copy();
        actor->SetPosition(points[slot]->Position());
        actor->SetRotation(points[slot]->Rotation());
        actor->SetOn(true);
        Ref<RoleInfo> info = actor->Get<RoleInfo>();
        info->roleType = EnumRoleType::Boss;
        info->RoleID = form;
        info->level = hero.Level;  // armour counts by it
        // RoleID and level have to be set before this call.
        info->Init();
        roleList.push_back(actor->Get<Enemy>());
        // The slot is also the index into Opponents, points and roleList, so the order of this
        // loop must stay.
        roleList.back()->MutilPVPid = slot;
    }
    // Needs at least one opponent in the list.
    PvpRole = roleList[0];
    id = 0;
}

// An empty list counts as ready, because all_of is true for it.
bool PvPManager::AllStandReady() const {
    auto opponentReady = [](auto& one) { return one->Owner().IsOn() && one->state == EnemyStateType::Idle; };
    auto heroReady = [](auto& one) { return one->Owner().IsOn() && one->stateType == PlayerStateType::Idle; };
    return std::ranges::all_of(roleList, opponentReady) &&
           std::ranges::all_of(PlayerManager::Instance->roleList, heroReady);
}

void PvPManager::BeginCountDown() {
    const LevelType kind = LevelManger::Instance->levelType;
    for (const Ref<Player>& hero : PlayerManager::Instance->roleList) {
        if (hero == PlayerManager::curPlayer) continue;
        // One against one takes the other heroes off the field; otherwise they stay and fight by
        // themselves.
        if (kind == LevelType::PVP)
            hero->Owner().SetOn(false);
        else
            hero->automatic = true;
    }
    // Outside MultiPvP just PvpRole stays on.
    for (const Ref<Enemy>& opponent : roleList)
        if (kind != LevelType::MultiPvP && opponent != PvpRole) opponent->Owner().SetOn(false);
    if (kind == LevelType::PVP)
        Hud().OpenPVPCountDown();
    else
        Hud().OpenMultiPVPCountDown();
}
