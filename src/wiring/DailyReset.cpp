#include "shell/TimeDataManager.h"

#include "events/AchievementDataManager.h"
#include "events/HalveroLevelChooseManager.h"
#include "events/NewYearLuckyBagManager.h"
#include "events/QuenmarLevelManager.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/AllCommodityManager.h"
#include "items/ui/BackpackManager.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "modes/DravikCallManager.h"
#include "modes/DravikLegendFightPanel.h"
#include "modes/DravikReadyFightPanel.h"
#include "modes/PSTDataManager.h"
#include "modes/UniverseChaseOrdersManager.h"
#include "modes/WSetTeamManager.h"
#include "modes/WorldBossRedyPanel.h"
#include "modes/WorldSelectHeroPanel.h"
#include "net/ui/GameArchiveManager.h"
#include "pvp/MultiPvpPanel.h"
#include "pvp/PVPBuyChallengeNum.h"
#include "pvp/PVPReadyFightManager.h"
#include "pvp/PvpSelectPanelManager.h"
#include "pvp/RankPanelManager.h"
#include "recharge/PayManager.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsMainManager.h"
#include "recharge/ui/AdsSkinManager.h"
#include "recharge/ui/ChargingPanel.h"
#include "recharge/ui/MembersGift.h"
#include "recharge/ui/MonthCardGift.h"
#include "skins/shop/ui/SkinShopCall.h"
#include "skins/shop/ui/SkinShopMonthCard.h"
#include "skins/shop/ui/SkinShopPurchaseDebris.h"
#include "stages/MapDataManager.h"
#include "stages/ui/TollgatePanelManager.h"
#include "stages/ui/WSweepManager.h"
#include "union/UnionShopStock.h"
#include "union/UnionTasks.h"

void TimeDataManager::AddInvoke() {
    AchievementDataManager::Instance();  // reads its records now, not at the first reset
    // What starts anew each day, in this order.
    void (*const handlers[])() = {&PVPReadyFightManager::ClearTodayPVPTimes,
                                  &PVPBuyChallengeNum::ClearData,
                                  &VideoPlayManager::ClearData,
                                  &ItemsManager::ClearData,
                                  &WSweepManager::ClearData,
                                  &UseEnergyPowerManager::ClearData,
                                  &PayManager::ClearData,
                                  &MonthCardGift::ClearData,
                                  &PvpSelectPanelManager::ClearData,
                                  &TollgatePanelManager::ClearData,
                                  &RankPanelManager::ClearData,
                                  &GameArchiveManager::ClearData,
                                  &MembersGift::ClearData,
                                  &QuenmarLevelManager::ClearData,
                                  &WorldBossRedyPanel::ClearData,
                                  &WorldSelectHeroPanel::ClearData,
                                  &BackpackManager::ClearData,
                                  &AdsSkinManager::ClearData,
                                  &WSetTeamManager::ClearData,
                                  &HalveroLevelChooseManager::ClearData,
                                  &UniverseChaseOrdersManager::ClearData,
                                  &AdsMainManager::ClearData,
                                  [] { AchievementDataManager::Instance()->ClearData(); },
                                  &MapDataManager::ClearData,
                                  &MultiPvpPanel::ClearData,
                                  &ChargingPanel::ClearData,
                                  &SkinShopMonthCard::ClearData,
                                  &SkinShopPurchaseDebris::ClearData,
                                  &DravikLegendFightPanel::ClearData,
                                  &DravikCallManager::ClearData,
                                  &DravikReadyFightPanel::ClearData,
                                  &SkinShopCall::ClearData,
                                  &UnionTasks::ClearData,
                                  &UnionShopStock::ClearData,
                                  &NewYearLuckyBagManager::ClearData,
                                  &IOSLegendMemberGift::ClearData,
                                  &AllCommodityManager::ClearData,
                                  &PSTDataManager::ClearData};
    for (auto handler : handlers) ClearData.Add(handler);
}
