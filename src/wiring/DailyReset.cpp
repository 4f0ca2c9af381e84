#include "shell/TimeDataManager.h"

#include "events/AchievementDataManager.h"
#include "events/festival/ui/NewYearPages.h"
#include "events/welfare/ui/HeroEvents.h"
#include "items/DailyBox.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/AllCommodityManager.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/GuardDuty.h"
#include "modes/PSTDataManager.h"
#include "modes/PrisonMissions.h"
#include "modes/WorldBoss.h"
#include "net/ui/GameArchiveManager.h"
#include "pvp/ui/MultiPvpPanel.h"
#include "pvp/ui/PVPBuyChallengeNum.h"
#include "pvp/ui/PVPReadyFightManager.h"
#include "pvp/ui/PvpSelectPanelManager.h"
#include "pvp/ui/RankPanelManager.h"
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
                                  &WorldBoss::ClearData,
                                  &WorldBossTeam::ClearData,
                                  &DailyBox::ClearData,
                                  &AdsSkinManager::ClearData,
                                  &GuardDuty::ClearData,
                                  &HalveroLevelChooseManager::ClearData,
                                  &ChaseOrders::ClearData,
                                  &AdsMainManager::ClearData,
                                  [] { AchievementDataManager::Instance()->ClearData(); },
                                  &MapDataManager::ClearData,
                                  &MultiPvpPanel::ClearData,
                                  &ChargingPanel::ClearData,
                                  &SkinShopMonthCard::ClearData,
                                  &SkinShopPurchaseDebris::ClearData,
                                  &CapsuleStories::ClearData,
                                  &CapsuleSummons::ClearData,
                                  &CapsuleBox::ClearData,
                                  &SkinShopCall::ClearData,
                                  &UnionTasks::ClearData,
                                  &UnionShopStock::ClearData,
                                  &NewYearLuckyBagManager::ClearData,
                                  &IOSLegendMemberGift::ClearData,
                                  &AllCommodityManager::ClearData,
                                  &PSTDataManager::ClearData,
                                  &PrisonMissions::ClearData};
    for (auto handler : handlers) ClearData.Add(handler);
}
