#include "shell/TimeDataManager.h"

#include "events/AchievementDataManager.h"
#include "items/DailyCount.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/AllCommodityManager.h"
#include "modes/ChaseOrders.h"
#include "modes/GuardDuty.h"
#include "modes/PSTDataManager.h"
#include "modes/WorldBoss.h"
#include "pvp/ui/MultiPvpPanel.h"
#include "recharge/PayManager.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/ChargingPanel.h"
#include "skins/shop/ui/SkinShopMonthCard.h"
#include "skins/shop/ui/SkinShopPurchaseDebris.h"
#include "stages/MapDataManager.h"
#include "stages/ui/HeroEvents.h"
#include "union/UnionShopStock.h"
#include "union/UnionTasks.h"

/// Attempts, purchases and claims of a day are a DailyCount or a DailyKey, and need no line of their own
/// here. The order is free: each handler changes its own record and reads no other's, and what is shown
/// follows once all have run.
void TimeDataManager::AddInvoke() {
    AchievementDataManager::Instance();  // reads its records now, not at the first reset
    void (*const handlers[])() = {
        &DailyKey::BeginDay,
        [] { AchievementDataManager::Instance()->ClearData(); },
        &UnionTasks::ClearData,
        &ItemsManager::ClearData,
        &VideoPlayManager::ClearData,
        &PayManager::ClearData,
        &WorldBoss::ClearData,
        &WorldBossTeam::ClearData,
        &GuardDuty::ClearData,
        &HalveroLevelChooseManager::ClearData,
        &QuenmarLevelManager::ClearData,
        &ChaseOrders::ClearData,
        &MapDataManager::ClearData,
        &MultiPvpPanel::ClearData,
        &ChargingPanel::ClearData,
        &SkinShopMonthCard::ClearData,
        &SkinShopPurchaseDebris::ClearData,
        &UnionShopStock::ClearData,
        &AllCommodityManager::ClearData,
        &PSTDataManager::ClearData,
    };
    for (auto handler : handlers) ClearData.Add(handler);
}
