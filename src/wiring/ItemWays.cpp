// Where more of each item is to be had, as the tables and today's shops have it.
#include "data/DataManager.h"
#include "events/AchievementDataManager.h"
#include "events/rows/LoginItem.h"
#include "events/welfare/SignIns.h"
#include "heroes/RoleDataManager.h"
#include "heropanels/ui/HeroWays.h"
#include "hometown/rows/BuildQuest.h"
#include "hometown/rows/BuildReward.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "hub/ui/AchievementManager.h"
#include "items/Deals.h"
#include "items/GiftCenter.h"
#include "items/Shortage.h"
#include "items/TopUp.h"
#include "items/rows/GiftData.h"
#include "items/shop/GiftBoxSales.h"
#include "items/shop/LimitedGoods.h"
#include "items/shop/ShopDataManager.h"
#include "items/shop/ShopOffers.h"
#include "items/shop/ShopTab.h"
#include "items/shop/SummonState.h"
#include "modes/CapsuleLine.h"
#include "recharge/Offers.h"
#include "recharge/PayManager.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "shell/PanelNeeds.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/shop/FragmentOffers.h"
#include "skins/shop/SkinSummons.h"
#include "skins/shop/ui/SkinShopManager.h"
#include "stages/MapDataManager.h"
#include "stages/StageEntry.h"
#include "stages/ui/WSweepManager.h"
#include "union/UnionShopStock.h"

namespace {

using P = PanelName;
using Ways = List<ItemWay>;

// Subtracting `first` turns an id into a place counted from 0, and adding 1 gives the stage number
// within its mode: elite id 1010 is place 9 and stage 10.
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

/// None as long as the story hasn't opened the panel.
void AddPlace(Ways& ways, PanelName panel, ItemWay way) {
    // Callers needn't check the panel themselves: a closed one simply adds no way.
    if (!IsOpen(panel)) return;
    // A way that brings its own jump keeps it, as the airport's does; the others lead to the panel
    // that was checked.
    if (!way.go) way.go = ToPanel(panel);
    ways.push_back(std::move(way));
}

// ---- Fights

/// What a win brings of it, in hundredths.
int YieldOf(const MapData& stage, AnyItem item) {
    // Gold is no entry in the drop lists, so its yield is the stage's Money, an amount and not a
    // chance. The two kinds of figure are never compared, since AddStage asks about one item at a
    // time.
    if (item == AllItems::Gold) return stage.Money;
    int yield = item == stage.DropDebrisID ? stage.DropDebrisProbability : 0;
    // Both lists are read with the same index, so each id needs its probability at the same
    // position. Repeated ids add up: a fragment chance of 20 and two entries of 15 make 50.
    for (int i = 0; i < stage.DropThingsID.Count(); i++)
        if (item == stage.DropThingsID[i]) yield += stage.DropThingsProbability[i];
    return yield;
}

Callback<> ToStage(int stage, TOLLGATE_MODE mode) {
    // The current stage and mode are shared by the whole game, so they are written only when the
    // player follows the way. Building the list leaves them alone.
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
    // The comparison starts from 0 and is strict, so a stage that yields nothing is never chosen,
    // and among equals the first one met stays. Progress counts the stages reached: with 10, the
    // places 0 to 9 qualify, which are story stages 1 to 10.
    Shared<MapData> best;
    for (auto& [id, stage] : DataManager::Instance()->MapDatas)
        if (stages.Has(id) && id - stages.first < StageEntry::Progress(mode) &&
            YieldOf(*stage, item) > (best ? YieldOf(*best, item) : 0))
            best = stage;
    // Nothing reached yields the item, so there is no way to add and no record to read below.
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
    // A mode that names no terms of its own gets the usual text; the last row replaces it with its
    // condition.
    const char *name, *terms = kMayBring;
} kModes[] = {{{101, 140}, P::WPrisonPanel, "The Prison"},
              {{801, 805}, P::UniverseChaseOrdersPanel, "Chase orders"},
              {{1201, 1221}, P::BossSelectPanel, "Grimvor Challenge", "With heroes of level 40"}};

void AddModes(Ways& ways, AnyItem item) {
    for (const auto& mode : kModes) {
        const bool drops = std::ranges::any_of(DataManager::Instance()->MapDatas, [&](auto& row) {
            // Gold has to be ruled out here, because YieldOf answers it with Money, and each mode
            // with a paying stage would then be listed as a source of gold.
            return mode.stages.Has(row.first) && item != AllItems::Gold && YieldOf(*row.second, item) > 0;
        });
        if (drops)
            AddPlace(ways, mode.panel,
                     {ItemWay::Free, mode.name, mode.terms, "icon:ra-crossed-swords#FF7A7A"});
    }
    // The tower pays for wins by itself and has no stage range in the table, so it is tied
    // directly to its currency.
    if (item == AllItems::HonorCurrency)
        AddPlace(ways, P::WPlasmaTowerPanel,
                 {ItemWay::Free, "The Spark Tower", "Each win pays", "icon:ra-tower#FFD35C"});
}

// ---- Deeds, gifts and summons

/// The first one that is left of those on the page of deeds. The day's goals count once all their places are
/// open, of which the tower is the last.
void AddDeeds(Ways& ways, AnyItem item) {
    // While the tower is closed, the lower bound moves up by one and shuts out deeds tagged
    // kDailyTag. The upper bound kJourneyTag is itself excluded.
    const int first = Achievement::kDailyTag + (IsOpen(P::WPlasmaTowerPanel) ? 0 : 1);
    for (const auto& deed : AchievementDataManager::Instance()->getAchievementList()) {
        const int tag = deed->MissionTag;
        // Diamonds and gold have award fields of their own; other items are matched by
        // AwardItemID. A deed that doesn't bring the item counts 0 and is passed over.
        const int count = item == AllItems::Diamond   ? deed->AwardDiamond
                          : item == AllItems::Gold    ? deed->AwardGold
                          : item == deed->AwardItemID ? deed->AwardItemNumber
                                                      : 0;
        if (count < 1 || deed->isAwardGet || tag < first || tag >= Achievement::kJourneyTag) continue;
        ways.push_back({ItemWay::Free, deed->Name, "A deed that brings " + NumberText(count),
                        "icon:mdi-trophy#FFD35C", [tag] {
                            // ButtonID lies one below the deed's tag, so tag 3 selects button 2.
                            // Both statics are set before the panel opens.
                            AchievementManager::ButtonID = tag - 1;
                            AchievementManager::IsFromAchievent = true;
                            ToPanel(P::AchievementPanel)();
                        }});
        // One deed is enough: the list's order decides which, not the size of the award.
        return;
    }
}

/// To where all buildings are seen.
void ToHometown() {
    ClosePopUps();
    const Ref<HomeDisplayManager> hometown = HomeDisplayManager::Instance;
    // Without a live HomeDisplayManager there is no camera to move, so the panel is opened
    // instead. If it exists, the camera draws back from the panel now shown, unless that is
    // already the hometown.
    if (!hometown) return OpenFromTown(P::HomeDisplayPanel);
    const P shown = UIManagerBase::Instances->GetCurrentOpenPanel();
    if (shown != P::HomeDisplayPanel) hometown->CameraFarAway(shown);
}

/// Its ports send expeditions, its tower and its furnace make things.
void AddAirport(Ways& ways, AnyItem item) {
    Ref<DataManager> tables = DataManager::Instance();
    const bool brings =
        std::ranges::any_of(tables->BuildQuestInfo(),
                            [&](auto& quest) {
                                return quest->ItemId.Contains(item.id) || quest->Constant.Contains(item.id);
                            }) ||
        std::ranges::any_of(tables->BuildRewardInfo(),
                            [&](auto& reward) { return reward->ItemId.Contains(item.id); });
    // The airport panel decides whether the way is listed, but following it leads to ToHometown,
    // since the buildings concerned aren't all the airport.
    if (brings)
        AddPlace(ways, P::AirportPanel,
                 {ItemWay::Free, "The airport", "Its buildings may bring it", "icon:mdi-airplane#7FB4FF",
                  ToHometown});
}

void AddSignIn(Ways& ways, AnyItem item) {
    const auto& days = DataManager::Instance()->loginItem();
    // Claims made this month double as the index of the next day to claim. After 4 claims the
    // search starts at index 4, shown as day 5; once all days are claimed the loop doesn't run.
    for (int day = MonthSignIn::ClaimsThisMonth(); day < days.Count(); day++) {
        if (!days[day]->GoodsId.Contains(item.id)) continue;
        ways.push_back({ItemWay::Free, "Daily sign-in", "Day " + NumberText(day + 1) + " brings it",
                        "icon:mdi-calendar-check#9CF08A", [] { Open(P::SignInAward_Window); }});
        return;
    }
}

Callback<> ToShop(ShopTab::Tab tab) {
    return [tab] { OpenShop(tab); };
}

Callback<> ToSkinShop(int tab) {
    return [tab] {
        ClosePopUps();
        // The tab is selected only if Open reports success, as the manager is used right after it.
        if (Open(P::SkinShopPanel)) SkinShopManager::Instance()->SelectGift(tab);
    };
}

/// One of each kind is free now and then.
void AddSummons(Ways& ways, AnyItem item) {
    // Each entry pairs a pack for a single summon with the place that sells it. An item found in
    // several packs gets a way for each of them.
    const std::pair<int, Callback<>> singles[] = {
        {static_cast<int>(GALAXY_TYPE::Once), ToShop(ShopTab::SummonTab)},
        {static_cast<int>(GALAXY_TYPE::SuperOnce), ToShop(ShopTab::SummonTab)},
        {SkinSummons::kOnePack, ToSkinShop(SkinShopManager::kSummons)},
        {CapsuleSummons::kOnePack, ToPanel(P::DravikCallPanel)}};
    for (const auto& [pack, go] : singles) {
        // The row is dereferenced at once, so all four pack ids must be present in GiftBags.
        const GiftData& gift = *DataManager::Instance()->GiftBags.Get(pack);
        if (gift.GoodID_1.Contains(item.id) || gift.GoodID_2.Contains(item.id))
            ways.push_back(
                {ItemWay::Free, gift.Name, "A summon may bring it", "icon:mdi-package-variant#F6B7FF", go});
    }
}

// ---- Sales

std::pair<ItemWay::Price, const char*> PriceIn(AllItems currency) {
    // Whatever is neither gold nor diamonds is labelled as honour coins. A deal in another
    // currency must therefore be kept from AddSale, as AddShops does with boxes sold for real
    // money.
    if (currency == AllItems::Gold) return {ItemWay::ForGold, " gold"};
    if (currency == AllItems::Diamond) return {ItemWay::ForDiamonds, " diamonds"};
    return {ItemWay::ForHonour, " honour coins"};
}

/// `seller` names the place and leads there. A deal that doesn't bring the item, or no more today, adds
/// nothing. To ask how often it is left may read the day's goods anew.
void AddSale(Ways& ways, AnyItem item, const Deal& deal, ItemWay seller, const char* upTo = "") {
    const auto good =
        std::ranges::find_if(deal.goods, [item](const GoodsInfo& sold) { return item == sold.Type; });
    // The item is looked for first, so that Left, which may reload the goods, is asked only about
    // deals that matter.
    if (good == deal.goods.end() || Deals::Left(deal) < 1) return;
    const GoodsInfo& price = deal.price[0];
    const auto [kind, currency] = PriceIn(price.Type);
    seller.price = kind;
    // The price of a single piece lets WaysTo rank packs of different sizes: 20 pieces for 300
    // come to 15 each. The pack must hold at least one piece.
    seller.forOne = static_cast<float>(price.Num) / static_cast<float>(good->Num);
    seller.terms = NumberText(good->Num) + " for " + upTo + NumberText(price.Num) + currency;
    ways.push_back(seller);
}

void AddShops(Ways& ways, AnyItem item) {
    const auto shop = [](ShopTab::Tab tab, const std::string& place = "The shop") {
        return ItemWay{.place = place, .icon = "icon:mdi-store#FFB04A", .go = ToShop(tab)};
    };
    LimitedGoods::ReadData();
    // The loop runs over a copy, because AddSale asks Deals::Left, which may read the day's goods
    // anew and change the list under the loop. The guild's goods below are copied for the same
    // reason.
    for (const auto& row : Rows<ShopData>(LimitedGoods::LimitedGoodDataList))
        AddSale(ways, item, ShopOffers::Limited(row), shop(ShopTab::LimitedTab));
    for (const auto& row : ShopDataManager::getShopListWithShopID(ShopId::HonourMall))
        AddSale(ways, item, ShopOffers::Row(*row), shop(ShopTab::HonourTab));
    GiftBoxSales::ReadData();
    // Boxes are reached by index, with the count asked again each time, so no iterator has to
    // outlive a reload.
    for (int i = 0; i < GiftBoxSales::boxList.Count(); i++)
        if (const GiftBoxData& box = *GiftBoxSales::boxList[i]; box.CostType != GiftBoxData::kRealMoney)
            AddSale(ways, item, GiftBoxSales::Box(i), shop(ShopTab::GiftBoxTab, box.Name));
    FragmentOffers::GetDailyGoodsData();
    for (const auto& offer : FragmentOffers::Offers(FragmentOffers::LimitSellShopData))
        AddSale(ways, item, FragmentOffers::DealOf(offer),
                {.place = "The skin shop",
                 .icon = "icon:mdi-store#F6B7FF",
                 .go = ToSkinShop(SkinShopManager::kFragments)});
    // A guild id of 0 means no guild, and its stock isn't even read. Only guild goods may follow
    // this line; other shops belong above it.
    if (MyGuild::MyUnionID() == 0) return;
    UnionShopStock::GetDailyGoodsData();
    for (const GroupShop& good : List<GroupShop>(UnionShopStock::LimitedGroupShopDataList))
        AddSale(ways, item, UnionShopStock::Offer(good),
                {.place = "Your guild’s shop",
                 .icon = "icon:ra-castle-emblem#FFB04A",
                 .go = [] { Open(P::UnionShop_Window); }},
                "up to ");  // the guild's own discount is asked for only in its shop
}

/// The card brings fragments of the hero that the player chooses.
bool IsOnMonthCard(AnyItem item) {
    // An item counts if it is the fragment of some hero in the list whose base id isn't barred
    // from the card's choice.
    return std::ranges::any_of(RoleDataManager::Instance()->RoleList, [item](const auto& hero) {
        return item == hero->DebrisID &&
               !UIGameManager::canntUseMonthCardAndHeroSelect.Contains(hero->BaseID());
    });
}

void AddForMoney(Ways& ways, AnyItem item) {
    // These ways set no price for one piece, so they tie in the final sort and stay in the order
    // added here.
    auto add = [&](const char* place, std::string terms, Callback<> go) {
        ways.push_back({ItemWay::ForMoney, place, std::move(terms), "icon:mdi-cart#C3CEDC", std::move(go)});
    };
    if (item == AllItems::Diamond || item == AllItems::Gold)
        add("The store", "For play money", [item] { OpenTopUp(static_cast<AllItems>(item.id)); });
    const Deal growth = Offers::GrowthPack();
    if (std::ranges::any_of(growth.goods, [item](const GoodsInfo& good) { return item == good.Type; }))
        add("The growth pack", PayManager::PriceText(growth.offer, growth.offerCount),
            [] { OpenGiftCenter(GIFT_ENUM::GrowthPack); });
    if (IsOnMonthCard(item))
        add("The month card", PayManager::PriceText(AllItems::FragmentMonthCard, 1),
            [] { OpenGiftCenter(GIFT_ENUM::MonthCard); });
}

}  // namespace

AnyItem ChipOfNewestStage() {
    constexpr IdRange kChips{IdOf(AllItems::JuniorChip), IdOf(AllItems::UltimateChip)};
    // Progress can run past the story, so it is capped at its last stage: 60 becomes 54.
    const int newest = std::min(StageEntry::Progress(TOLLGATE_MODE::Normal), kStory.last);
    // The first chip in the stage's drop list wins. Every id between the junior and the ultimate
    // chip counts as a chip, so no other item may be numbered in between.
    for (int item : DataManager::Instance()->MapDatas[newest]->DropThingsID)
        if (kChips.Has(item)) return item;
    return AllItems::JuniorChip;
}

List<ItemWay> WaysTo(AnyItem item) {
    Ways ways;
    AddStage(ways, item, kStory, TOLLGATE_MODE::Normal);
    // Elite stages are searched separately from the story, so an item found in both gets two ways.
    if (StageEntry::IsEliteOpen()) AddStage(ways, item, kElite, TOLLGATE_MODE::Elite);
    AddModes(ways, item);
    AddDeeds(ways, item);
    AddAirport(ways, item);
    AddSignIn(ways, item);
    AddSummons(ways, item);
    AddShops(ways, item);
    AddForMoney(ways, item);
    // Sorts by kind of price, in the order of the enum's values, then by price for one piece. The
    // sort is stable, so free ways, which carry no such price, stay in the order of the calls
    // above, story stage first.
    std::ranges::stable_sort(ways, {}, [](const ItemWay& way) { return std::pair(way.price, way.forOne); });
    return ways;
}
