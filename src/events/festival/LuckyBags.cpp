/*
 * Hands out daily luck points and sells bags for them. NextSpecial chooses the kind of special bag
 * from a saved flag, and buying the first special bag sets that flag. Contents come from the gift
 * table, both for showing them and for the amount of a drawn prize.
 */
#include "events/festival/LuckyBags.h"

#include "events/festival/FestivalRecord.h"
#include "items/GiftDataManager.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

static constexpr int kDailyPoints = 4, kNormalCost = 3, kSpecialCost = 10;

void LuckyBags::DailyAddBless() {
    if (!FestivalRecord::IsInSpringFestival()) return;
    const ServerMoment SaveBlessTime = ServerMoment::Of(MPlayerPrefs::GetString(Auto_Add_Bless));
    // The date of the last gift keeps a second call on the same day from adding points again.
    if (TimeDataManager::IsSameDay(SaveBlessTime)) return;
    MPlayerPrefs::SetString(Auto_Add_Bless, DateTimeText(ServerMoment::Now()));
    UIGameManager::AddAllData(IdOf(kLuck), kDailyPoints, OUTPUTTYPE::NotSent, 1, true);
}

OpenType LuckyBags::NextSpecial() {
    return MPlayerPrefs::GetInt(First_Open_Special) == 0 ? OpenType::FirstSpecial : OpenType::Special;
}

List<GoodsInfo> LuckyBags::ContentsOf(OpenType type) {
    Shared<GiftData> bag = GiftDataManager::Instance()->getGiftData(static_cast<int>(type));
    if (!bag || bag->GoodID_1.empty() || bag->GoodID_2.empty() || bag->GoodLv_1.empty()) return {};
    List<GoodsInfo> goods;
    // The first entry of GoodLv_1 is the amount for every item. With GoodID_1 {1, 2}, GoodID_2 {3}
    // and GoodLv_1 {5} the list is 3, 1, 2, five of each.
    for (const List<int>& group : {bag->GoodID_2, bag->GoodID_1})
        for (int id : group) goods.emplace_back(id, bag->GoodLv_1[0], 1);
    return goods;
}

Deal LuckyBags::Bag(OpenType type) {
    const bool special = type != OpenType::Normal;
    Deal bag;
    bag.price = {{kLuck, special ? kSpecialCost : kNormalCost, 0}};
    bag.draw = [type] {
        const int award = GiftDataManager::Instance()->GetGiftFromLuckBag(static_cast<int>(type));
        MDebug::LogError("awardId:" + NumberText(award));
        // As all contents share one amount, the first entry serves for whichever item was drawn.
        // ContentsOf must not be empty for this type.
        return List<GoodsInfo>{{award, ContentsOf(type)[0].Num, 1}};
    };
    // Both special kinds use the same counter, so together they allow three a day.
    bag.limit = {special ? Daily_Special_Open : Daily_Normal_Open, MaxOpenCount};
    bag.soldOut = "Has reached the limit of daily purchases!";
    bag.source = OUTPUTTYPE::NotSent;
    bag.unpaid = [] { Tell("The blessing value is not enough!"); };
    // From then on NextSpecial returns Special.
    if (type == OpenType::FirstSpecial) bag.effect = [] { MPlayerPrefs::SetInt(First_Open_Special, 1); };
    return bag;
}

Deal LuckyBags::Points() {
    constexpr int kPoints = 15;
    Deal deal;
    deal.offer = AllItems::LuckPack;
    deal.goods = {{kLuck, kPoints, 1}};
    deal.show = {};
    deal.source = OUTPUTTYPE::Recharge;
    return deal;
}
