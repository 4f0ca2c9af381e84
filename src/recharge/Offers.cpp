#include "recharge/Offers.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "items/DailyBox.h"
#include "items/Deals.h"
#include "recharge/GiftCenterRecord.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/rows/GiftVIPInfo.h"
#include "save/MPlayerPrefs.h"

using enum AllItems;
using Record = GiftCenterRecord;

Deal Offers::Paid(AllItems offer, List<GoodsInfo> goods) {
    Deal deal;
    deal.offer = offer;
    deal.goods = std::move(goods);
    deal.source = OUTPUTTYPE::充值;
    return deal;
}

Deal Offers::Heap(AllItems currency, int count) {
    Deal deal = Paid(currency, {{currency, count, 1}});
    deal.offerCount = count;
    deal.show = {};
    return deal;
}

// ---- Packs of goods

Deal Offers::GrowthPack() {
    return Paid(六十元礼包,
                {{TopChip, 200, 1}, {UltimateChip, 200, 1}, {EnergyCore, 200, 1}, {SparkCrystal, 200, 1}});
}

Deal Offers::LuckPack() {
    Deal deal = Paid(福气值礼包, {{LuckPoints, 15, 1}});
    deal.show = {};
    return deal;
}

Deal Offers::DailyPack(int index) {
    static constexpr Array kOffers{一元礼包, 三元礼包, 六元礼包, 十二元礼包};
    const GiftVIPInfo& row = *DataManager::Instance()->giftVIPInfo()[index];
    Deal deal = Paid(kOffers[index], Deals::GoodsOf(row.Goods1, row.Goods1num));
    deal.limit = {[index] { return 1 - Record::GetPayState()[index]; },
                  [index] { Record::SetPayState(index); }};
    return deal;
}

Deal Offers::AdvancePack(int stage) {
    Deal deal = stage == 0 ? Paid(进阶礼包5星, {{FiveStarDirectRise, 1, 0}, {Gold, 300000, 0}})
                           : Paid(进阶礼包6星, {{六星进阶卷, 1, 0}, {UltimateChip, 80, 0}});
    deal.limit = {[stage] { return Record::GetAdvanceBuyNum() == stage ? 1 : 0; },
                  [stage] {
                      if (Record::GetAdvanceBuyNum() == stage) Record::SetAdvanceBuyNum(stage + 1);
                  }};
    return deal;
}

Deal Offers::DailyBox() {
    Deal deal = Paid(柯伦箱子, {{AllItems::DailyBox, 1, 1}});
    deal.effect = ::DailyBox::SaveQuorlenRemianTimes;
    deal.limit = {[] { return 1 - MPlayerPrefs::GetInt(::DailyBox::SAVE_BUY_BOX); },
                  [] { MPlayerPrefs::SetInt(::DailyBox::SAVE_BUY_BOX, 1); }};
    deal.show = {};
    return deal;
}

Deal Offers::MonthCard(int card) {
    Deal deal = Paid(card == MonthCardSystem::kDiamondCard ? 钻石月卡 : 碎片月卡,
                     {{Diamond, MonthCardSystem::kPurchaseDiamonds[card], 1}});
    deal.effect = [card] { MonthCardSystem::SaveBuyMonthCard(card); };
    return deal;
}

// ---- Heroes

Deal Offers::MonsterPack() {
    return Paid(银河大怪兽礼包, {{R萨尔蒙, 1, 3}, {R莫沃克, 1, 3}, {R陶尔贡, 1, 3}});
}

Deal Offers::BrothersPack() {
    return Paid(卢玛兄弟大礼包, {{R赫斯珂卢玛隆, 1, 3}, {R塔维什卢玛隆, 1, 3}, {R培岚卢玛隆, 1, 3}});
}

Deal Offers::GuardTeam() { return Paid(凯斯托警备队, {{R恩柏琳, 1, 4}, {R唐柯洛, 1, 4}, {R菲特隆, 1, 4}}); }

Deal Offers::FirstCharge() {
    return Paid(首充大礼包, {{kYorren, 1, 1}, {Diamond, 100, 1}, {MiddleChip, 20, 1}, {EnergyCore, 20, 1}});
}

Deal Offers::Yorren() { return Paid(约仁礼包, {{kYorren, 15, 2}}); }
Deal Offers::Isembar() { return Paid(伊森巴礼包, {{kIsembar, 15, 2}}); }
Deal Offers::Quorlen() { return Paid(解锁柯伦, {{HeroIds::kQuorlen, 1, 1}}); }

Deal Offers::TenLevels(int heroId) {
    constexpr int kLevels = 10;
    Deal deal = Paid(一键十级, {});
    deal.about = heroId;
    deal.effect = [heroId] {
        Ref<RoleDataManager> roles = RoleDataManager::Instance();
        if (Shared<HeroData> hero = roles->FindRoleInRolelist(heroId)) roles->AddLevelUp(hero, kLevels);
    };
    deal.show = {};
    return deal;
}
