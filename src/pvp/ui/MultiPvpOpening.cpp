/*
 * Fills the screen that introduces a 3v3 battle and runs the countdown after which it starts. The
 * opponent's name, head and VIP level come from MultiPVPManager and the heroes from
 * PVPDataManager, so both have to be filled before the screen is shown.
 */
#include "pvp/ui/MultiPvpOpening.h"

#include "battle/stage/ui/FightingPanelManager.h"
#include "heroes/RoleDataManager.h"
#include "items/VipTowerSys.h"
#include "pvp/MultiPVPManager.h"
#include "pvp/PVPDataManager.h"
#include "save/PlayerDataManager.h"
#include "shell/GameManager.h"

using namespace PvpViews;

FIELDS(MultiPvpShowInfo, Component) {
    FIELD(myRankRoles);
    FIELD(EnemyRoles);
    FIELD(myname);
    FIELD(enemyname);
    FIELD(myvipText);
    FIELD(enemyvipText);
    FIELD(myhead);
    FIELD(enemyhead);
    FIELD(myvip);
    FIELD(enemyvip);
}

void MultiPvpShowInfo::OnShown() {
    const PlayerData& me = PlayerDataManager::Instance()->Player;
    myname->SetText(NameText(me.PlayerName));
    ShowHead(myhead, me.icon);
    ShowVip(myvip, myvipText, VipTowerSys::VipLevel());
    const MultiPVPManager& rival = *MultiPVPManager::Instance;
    enemyname->SetText(NameText(rival.EnemyName));
    ShowHead(enemyhead, rival.EnemyHead);
    ShowVip(enemyvip, enemyvipText, rival.EnemyVip);

    // The player's own team may be short or have gaps, which leave their places untouched. The
    // opponent's is read by index, so EnemyRoles may not exceed kTeamSize.
    const Rows<HeroData>& team = RoleDataManager::Instance()->FightRoleList;
    for (int i = 0; i < myRankRoles.Count(); i++)
        if (team.HasIndex(i) && team[i]) myRankRoles[i]->Show(*team[i]);
    for (int i = 0; i < EnemyRoles.Count(); i++) EnemyRoles[i]->Show(*PVPDataManager::EnemyData[i].roleData);
}

FIELDS(MultiPvpTimedown, Component) {
    FIELD(Nums);
    OPERATION(ShowNum);
    OPERATION(GameStart);
}

// Hides just the digit before, so the calls have to come in order: ShowNum(2) hides Nums[1] and
// shows Nums[2].
void MultiPvpTimedown::ShowNum(int i) {
    if (i > 0) Nums[i - 1]->SetOn(false);
    Nums[i]->SetOn(true);
}

void MultiPvpTimedown::GameStart() {
    // No further ShowNum follows to hide the last digit.
    Nums.back()->SetOn(false);
    GameManager::Instance->gamestate = GameState::GameRun;
    FightingPanelManager& hud = *FightingPanelManager::Instance();
    for (Ref<Object> part : {hud.BuffParent, hud.FightUI, hud.PVPUI}) part->SetOn(true);
    // The opening's own parts are switched off as the fighting HUD comes on.
    for (Ref<Object> part : {hud.MultiPVPUI, hud.MultiPvpTime}) part->SetOn(false);
    hud.OpenAutoFight();
}
