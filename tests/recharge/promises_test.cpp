// Numbers that layouts and descriptions promise in words, beside the rules that keep them.
#include "data/DataManager.h"
#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/EquipmentLevelBox.h"
#include "events/welfare/SignIns.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/RoleQuality.h"
#include "items/ItemDataManager.h"
#include "items/VipTowerSys.h"
#include "items/rows/GiftBoxData.h"
#include "items/rows/GiftData.h"
#include "items/rows/ItemData.h"
#include "items/rows/VipXmlInfo.h"
#include "items/shop/SummonState.h"
#include "modes/ChaseOrders.h"
#include "net/ui/GameArchiveManager.h"
#include "pvp/PVPDataManager.h"
#include "recharge/ChargeTiers.h"
#include "recharge/CoinExchange.h"
#include "recharge/Memberships.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/VideoRewards.h"
#include "recharge/rows/GiftVIPInfo.h"
#include "save/SaveTest.h"
#include "shell/UIGameManager.h"
#include "skins/SkinOffers.h"
#include "skins/shop/SkinCard.h"

namespace {

// Each test builds the promised phrases from the constants and rows the game itself reads, then
// looks for them in the layout or description. Changing a number on one side only makes the test
// fail and print the phrase that no longer matches.
class Promises : public SaveTest {
protected:
    void SetUp() override {
        SaveTest::SetUp();
        DataManager::FinishLoading();
    }

    static std::string N(int number) { return NumberText(number); }

    // The search is a plain substring match on the raw XML, so spacing, case and quotes have to
    // agree exactly. The ASSERT leaves only this helper when a layout can't be read; the calling
    // test goes on to its next layout.
    static void Says(const std::string& layout, const std::vector<std::string>& promises) {
        std::string text;
        ASSERT_TRUE(Files::Read(Assets::Find(layout + ".xml"), text)) << layout;
        for (const std::string& promise : promises)
            EXPECT_NE(text.find(promise), std::string::npos)
                << layout << " doesn't say \"" << promise << "\"";
    }
};

TEST_F(Promises, Cards) {
    using Cards = MonthCardSystem;
    // The total on the diamond card counts the purchase amount once and the daily amount thirty
    // times, so a change to either one alters two phrases.
    constexpr int kDays = 30, kDiamonds = Cards::kPurchaseDiamonds[Cards::kDiamondCard],
                  kFirst = Cards::kPurchaseDiamonds[Cards::kFragmentCard];
    Says("templates/recharge/MonthCardManager",
         {N(kDiamonds) + " diamonds at once", N(Cards::kDailyDiamonds) + " diamonds every day",
          N(kDiamonds + kDays * Cards::kDailyDiamonds) + " diamonds in all", N(kFirst) + " diamonds at once",
          N(Cards::kDailyFragments) + " hero fragments every day"});
    // The quotes belong to the phrase, so the product must be a whole attribute value and not part
    // of a longer number.
    Says("panels/recharge/MonthCardGift_Window",
         {N(kFirst) + " diamonds now, then " + N(Cards::kDailyFragments) + " fragments",
          "\"" + N(kDays * Cards::kDailyFragments) + "\""});
    Says("templates/skins/SkinShopCard",
         {N(SkinCard::kDiamonds) + " diamonds", N(SkinCard::kFragmentsADay) + " skin fragments a day"});
    Says("panels/recharge/MembersGift_Window",
         {N(Memberships::kMember.welcome[0].Num) + " diamonds when you join"});
    Says("panels/recharge/IOSLegendMemberGift_Window",
         {N(Memberships::kLegend.welcome[0].Num) + " hero selectors when you first join"});
}

TEST_F(Promises, PacksAndVideos) {
    // The number comes from the table entry for the given star count, so one change to entry 2 or
    // 3 affects two of the windows below.
    const auto owned = [](int stars) {
        return "comes as " + N(UIGameManager::RoleDebrisOfQuality[stars]) + " fragments";
    };
    Says("panels/recharge/FirstChargeGift_Window", {owned(1)});
    Says("panels/recharge/YorrenGift_Window", {owned(2)});
    Says("panels/recharge/IsembarGift_Window", {owned(2)});
    Says("panels/recharge/LumaronBrotherGift_Window", {owned(3)});
    Says("panels/recharge/BigMonsterGift_Window", {owned(3)});
    Says("panels/recharge/KestorsTeamGift_Window", {owned(4)});
    Says("panels/recharge/AdsEnergy_Window", {"+" + N(VideoRewards::kEnergy)});
    Says("panels/recharge/ChargePanel_Window", {"price=\"" + N(CoinExchange::kDiamonds) + "\""});

    std::vector<std::string> tiers, packs;
    // The tier's index doubles as the id in the layout, so reordering needPay breaks the match
    // even if the sums stay the same.
    for (int tier = 0; tier < ChargeTiers::needPay.Count(); tier++)
        tiers.push_back("id=\"" + N(tier) + "\" need=\"" + N(ChargeTiers::needPay[tier]) + "\"");
    Says("templates/recharge/DayChargingManager", tiers);
    for (auto& pack : DataManager::Instance()->giftVIPInfo()) {
        // A need of 0 reads "For everyone", while a need of 3 would read "From VIP 3".
        const std::string whom = pack->VipNeed == 0 ? "For everyone" : "From VIP " + N(pack->VipNeed);
        packs.push_back("vip=\"" + whom + "\"");
    }
    Says("templates/recharge/SmallChargingManager", packs);
}

TEST_F(Promises, VipLevels) {
    for (auto& row : DataManager::Instance()->vipXmlInfo) {
        // The getters below take no level and answer for the current one, so the level has to be
        // forced before they are called.
        VipTowerSys::ForceVipLevel(row->vipId);
        // The rows write a line break as a backslash and an n. They become real breaks, and one
        // more is added so that the last line ends like the others.
        const std::string said = Replace(row->describNew + "\n" + row->describOld, "\\n", "\n") + "\n";
        const int fights = VipTowerSys::GetVipBouns().addPvpTimes * PVPDataManager::kChallengesAPurchase;
        // Each promise is searched together with its line break, so "Chase orders a day: 2" isn't
        // satisfied by a line that ends in 20.
        for (const std::string& promise :
             {"Arena challenges to buy a day: " + N(fights),
              "Chase orders a day: " + N(ChaseOrders::GetAllNums()),
              "Cloud uploads a day: " + N(GameArchiveManager::remainUploadCount())})
            EXPECT_NE(said.find(promise + "\n"), std::string::npos) << row->vipName << ": " << promise;
        // The two sides are compared as booleans, so the test fails both when the doubling is
        // promised but absent and when it is given but not mentioned.
        EXPECT_EQ(said.find("Sign-in rewards x2") != std::string::npos, MonthSignIn::isVipDouble());
    }
}

/// Fragments for a hero whom no scroll raises, and a scroll for another.
TEST_F(Promises, HeroPacks) {
    // The position is the star count, so a hero who gains nothing reads "no stars".
    const List<std::string> words{"no", "one", "two", "three", "four", "five", "six"};
    for (int box : {0, 3}) {
        const GiftBoxData& pack = *DataManager::Instance()->giftBoxData()[box];
        const auto need = [](int star) {
            return RoleDataManager::Instance()->getRoleQualityData(star)->Need;
        };
        int stars = 0;
        // Fragments are spent star by star, each rise costing the Need of the star it reaches. If
        // the needs were 10, 20 and 40, a pack of 50 would leave 40, then 20, and stop at 2 stars.
        // The top is checked first, so no row beyond it is requested.
        for (int left = pack.GoodNum[0]; stars < HeroData::kTopQuality && left >= need(stars + 1);)
            left -= need(++stars);
        // The second good is the scroll, whose target quality is worded through the same list as
        // the stars.
        const int risen = ItemDataManager::Instance()->getItemInfo(pack.Good[1])->ToQuality;
        EXPECT_TRUE(pack.Info.ends_with("at " + words[stars] + " stars, another at " + words[risen] + "."))
            << pack.Name << ": " << pack.Info;
    }
}

TEST_F(Promises, SummonsAndGear) {
    std::vector<std::string> summons;
    for (auto chest : {GALAXY_TYPE::Ten, GALAXY_TYPE::SuperTen}) {
        const int rare = DataManager::Instance()->GiftBags.Get(static_cast<int>(chest))->GoodNum_2;
        summons.push_back(rare == 1 ? "one is always of grade S." : "two are always of grade SS.");
        // The wording above goes no further than two, so a larger count has to fail here instead
        // of passing as "two".
        EXPECT_LE(rare, 2);
    }
    Says("templates/items/AllChects", summons);
    Says("panels/equipment/EquipmentPanel", {"price=\"" + N(EquipmentDataManager::kCompoundGold) + "\"",
                                             "Remould from +" + N(EquipmentLevelBox::kRemouldLevel)});
    const auto fragment = ItemDataManager::Instance()->getItemInfo(AllItems::KestorSkinFragment);
    EXPECT_NE(fragment->Describe.find(N(SkinOffers::kKestorFragments) + " of them"), std::string::npos);
}

}  // namespace
