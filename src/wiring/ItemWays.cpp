// Where more of each item is to be had, as the tables and today's shops have it.
#include "data/DataManager.h"
#include "events/AchievementDataManager.h"
#include "heropanels/ui/HeroWays.h"
#include "hometown/rows/BuildQuest.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "items/EnumOfItems.h"
#include "items/GiftCenter.h"
#include "items/Shortage.h"
#include "items/TopUp.h"
#include "items/shop/LimitedGoods.h"
#include "items/shop/ShopDataManager.h"
#include "items/shop/ShopTab.h"
#include "recharge/Offers.h"
#include "recharge/PayManager.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "shell/PanelNeeds.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/MapDataManager.h"
#include "stages/StageEntry.h"
#include "stages/ui/WSweepManager.h"
#include "union/UnionShopStock.h"

namespace {

using P = PanelName;
using Ways = List<ItemWay>;

constexpr IdRange kStory{1, 54}, kElite{1001, 1054};
constexpr const char* kMayBring = "A win may bring it";

bool IsOpen(PanelName panel) {
    return PanelNeeds::Of(panel).IsOpenAt(PlayerDataManager::Instance()->Player.Scene);
}

Callback<> ToPanel(PanelName panel) {
    return [panel] {
        ClosePopUps();
        OpenFromTown(panel);
    };
}

// ---- Fights

/// What a win brings of it, in hundredths.
int YieldOf(const MapData& stage, AnyItem item) {
    if (item == AllItems::Gold) return stage.Money;
    int yield = item == stage.DropDebrisID ? stage.DropDebrisProbability : 0;
    for (int i = 0; i < stage.DropThingsID.Count(); i++)
        if (item == stage.DropThingsID[i]) yield += stage.DropThingsProbability[i];
    return yield;
}

Callback<> ToStage(int stage, TOLLGATE_MODE mode) {
    return [=] {
        ClosePopUps();
        UIGameManager::CurrentLevel = stage;
        UIGameManager::tollgateMode = mode;
        WSweepManager::OnShow(WSweepManager::kStory);
        HeroWays::LeaveFor(P::WSweepPanel);
    };
}

/// The best of the stages that the player has come to.
void AddStage(Ways& ways, AnyItem item, IdRange stages, TOLLGATE_MODE mode) {
    Shared<MapData> best;
    for (auto& [id, stage] : DataManager::Instance()->MapDatas)
        if (stages.Has(id) && id - stages.first < StageEntry::Progress(mode) &&
            YieldOf(*stage, item) > (best ? YieldOf(*best, item) : 0))
            best = stage;
    if (!best) return;
    const bool elite = mode == TOLLGATE_MODE::Elite;
    ways.push_back({ItemWay::Free, (elite ? "Elite stage " : "Stage ") + best->MapChapter, kMayBring,
                    elite ? "icon:ra-crowned-heart#FFB04A" : "icon:mdi-map#9CF08A",
                    ToStage(best->MapID - stages.first + 1, mode)});
}

/// Stages of the modes, and where they are fought.
constexpr struct {
    IdRange stages;
    PanelName panel;
    const char* name;
} kModes[] = {{{101, 140}, P::WPrisonPanel, "The Prison"},
              {{801, 805}, P::UniverseChaseOrdersPanel, "Chase orders"},
              {{1201, 1221}, P::BossSelectPanel, "World bosses"}};

void AddModes(Ways& ways, AnyItem item) {
    for (const auto& mode : kModes) {
        const bool drops = std::ranges::any_of(DataManager::Instance()->MapDatas, [&](auto& row) {
            return mode.stages.Has(row.first) && row.second->MapID > 0 && item != AllItems::Gold &&
                   YieldOf(*row.second, item) > 0;
        });
        if (drops && IsOpen(mode.panel))
            ways.push_back(
                {ItemWay::Free, mode.name, kMayBring, "icon:ra-crossed-swords#FF7A7A", ToPanel(mode.panel)});
    }
    if (item == AllItems::HonorCurrency && IsOpen(P::WPlasmaTowerPanel))
        ways.push_back({ItemWay::Free, "The Spark Tower", "Each win pays", "icon:ra-tower#FFD35C",
                        ToPanel(P::WPlasmaTowerPanel)});
}

// ---- Deeds and expeditions

void AddDeeds(Ways& ways, AnyItem item) {
    for (const auto& deed : AchievementDataManager::Instance()->getAchievementList()) {
        const int count = item == AllItems::Diamond   ? deed->AwardDiamond
                          : item == deed->AwardItemID ? deed->AwardItemNumber
                                                      : 0;
        if (count < 1 || deed->isAwardGet) continue;
        ways.push_back({ItemWay::Free, deed->Name, "A deed that brings " + NumberText(count),
                        "icon:mdi-trophy#FFD35C", ToPanel(P::AchievementPanel)});
        return;
    }
}

/// To where all buildings are seen.
void ToHometown() {
    ClosePopUps();
    const Ref<HomeDisplayManager> hometown = HomeDisplayManager::Instance;
    if (!hometown) return OpenFromTown(P::HomeDisplayPanel);
    const P shown = UIManagerBase::Instances->GetCurrentOpenPanel();
    if (shown != P::HomeDisplayPanel) hometown->CameraFarAway(shown);
}

void AddExpeditions(Ways& ways, AnyItem item) {
    const bool brings = std::ranges::any_of(DataManager::Instance()->BuildQuestInfo(), [&](auto& quest) {
        return quest->ItemId.Contains(item.id) || quest->Constant.Contains(item.id);
    });
    if (brings && IsOpen(P::AirportPanel))
        ways.push_back({ItemWay::Free, "The airport", "Expeditions may bring it", "icon:mdi-airplane#7FB4FF",
                        ToHometown});
}

// ---- Shops

std::string Terms(int count, int price, AnyItem currency, const char* upTo = "") {
    return NumberText(count) + " for " + upTo + NumberText(price) +
           (currency == AllItems::Gold      ? " gold"
            : currency == AllItems::Diamond ? " diamonds"
                                            : " honour coins");
}

ItemWay::Price PriceIn(AnyItem currency) {
    return currency == AllItems::Gold      ? ItemWay::ForGold
           : currency == AllItems::Diamond ? ItemWay::ForDiamonds
                                           : ItemWay::ForHonour;
}

void AddShop(Ways& ways, const ShopData& row, int tab) {
    const AllItems currency = ShopDataManager::CurrencyOf(row);
    ways.push_back(
        {PriceIn(currency), "The shop", Terms(row.Num, row.Price, currency), "icon:mdi-store#FFB04A", [tab] {
             ClosePopUps();
             ShopTab::OnShow(tab);
             Open(P::WShopPanel);
         }});
}

void AddShops(Ways& ways, AnyItem item) {
    LimitedGoods::ReadData();
    for (const auto& row : LimitedGoods::LimitedGoodDataList)
        if (item == row->GoodsID && LimitedGoods::Left(row) > 0) AddShop(ways, *row, ShopTab::LimitedTab);
    for (const auto& row : ShopDataManager::getShopListWithShopID(ShopId::HonourMall))
        if (item == row->GoodsID) AddShop(ways, *row, ShopTab::HonourTab);
    if (MyGuild::MyUnionID() == 0) return;
    UnionShopStock::GetDailyGoodsData();
    for (const GroupShop& good : UnionShopStock::LimitedGroupShopDataList) {
        if (item != good.itemid || good.limit < 1) continue;
        const AllItems currency = good.CostsDiamonds() ? AllItems::Diamond : AllItems::Gold;
        ways.push_back({PriceIn(currency), "Your guild’s shop",
                        // The guild's own discount is asked for only in its shop.
                        Terms(good.number, UnionShopStock::Price(good), currency, "up to "),
                        "icon:ra-castle-emblem#FFB04A", [] { Open(P::UnionShop_Window); }});
    }
}

void AddForMoney(Ways& ways, AnyItem item) {
    auto add = [&](const char* place, std::string terms, Callback<> go) {
        ways.push_back({ItemWay::ForMoney, place, std::move(terms), "icon:mdi-cart#C3CEDC", std::move(go)});
    };
    if (item == AllItems::Diamond || item == AllItems::Gold)
        add("The store", "For play money", [item] { OpenTopUp(static_cast<AllItems>(item.id)); });
    const Deal growth = Offers::GrowthPack();
    if (std::ranges::any_of(growth.goods, [item](const GoodsInfo& good) { return item == good.Type; }))
        add("The growth pack", PayManager::PriceText(growth.offer, growth.offerCount),
            [] { OpenGiftCenter(GIFT_ENUM::GrowthPack); });
    if (item == AllItems::OuraxisFragment)
        add("The month card", PayManager::PriceText(AllItems::FragmentMonthCard, 1),
            [] { OpenGiftCenter(GIFT_ENUM::MonthCard); });
}

}  // namespace

AnyItem ChipOfNewestStage() {
    constexpr IdRange kChips{IdOf(AllItems::JuniorChip), IdOf(AllItems::UltimateChip)};
    const int newest = std::min(StageEntry::Progress(TOLLGATE_MODE::Normal), kStory.last);
    for (int item : DataManager::Instance()->MapDatas[newest]->DropThingsID)
        if (kChips.Has(item)) return item;
    return AllItems::JuniorChip;
}

List<ItemWay> WaysTo(AnyItem item) {
    Ways ways;
    AddStage(ways, item, kStory, TOLLGATE_MODE::Normal);
    AddStage(ways, item, kElite, TOLLGATE_MODE::Elite);
    AddModes(ways, item);
    AddDeeds(ways, item);
    AddExpeditions(ways, item);
    AddShops(ways, item);
    AddForMoney(ways, item);
    std::ranges::stable_sort(ways, {}, &ItemWay::price);
    if (ways.empty())
        ways.push_back(
            {ItemWay::ForDiamonds, "The shop", "", "icon:mdi-store#FFB04A", ToPanel(P::WShopPanel)});
    return ways;
}
