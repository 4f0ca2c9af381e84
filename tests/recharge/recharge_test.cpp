/*
 * Exercises buying with real money, from the offer lookup to the VIP level that the total paid
 * leads to. A purchase ends in its grant or its failure callback, or is turned away with a toast,
 * and the game must be running again afterwards. The tests script the phone's side through local:
 * decide accepts or declines, and React changes how one operation answers. Replies take game time,
 * so a Wait stands between a request and the checks on its result.
 */
#include "data/DataManager.h"
#include "engine/platform/Device.h"
#include "items/ItemsRun.h"
#include "items/VipTowerSys.h"
#include "items/rows/GiftBoxData.h"
#include "recharge/PayManager.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/ChargingPanel.h"
#include "save/PlayerDataManager.h"
#include "sdk/ZRVSDK.h"
#include "sdk/pay/LPaymentConfigManager.h"
#include "shell/UIGameManager.h"

namespace {

class Recharge : public ItemsRun {
protected:
    // Stopped time and the loading cover both count as frozen, so expecting false demands that
    // both have been lifted.
    static bool Frozen() { return Time::Scale() == 0 || UIGameManager::Instance()->SweepLoad->IsOn(); }
};

TEST_F(Recharge, VipLevelsClimbStepByStepAndKeepTheirPrivileges) {
    List<int> steps;
    // The handler reads the bonus during the event, so the list proves two things: one payment
    // worth level 4 raises the level four times, and each step's privileges already hold when it
    // is announced.
    VipTowerSys::OnVipUpgradeEvent.Add([&] { steps.push_back(VipTowerSys::GetVipBouns().addEnergyCeiling); });
    EXPECT_EQ(VipTowerSys::GetVipBouns().addEnergyTimes, 1);
    EXPECT_FALSE(VipTowerSys::VipUpgrade(-1));
    VipTowerSys::OnPaySuccess(VipTowerSys::GetVipInfo(4).totalMoney);
    EXPECT_EQ(steps, (List<int>{10, 20, 30, 40}));
    EXPECT_TRUE(VipTowerSys::GetVipBouns().autoFight && VipTowerSys::GetVipBouns().sweeping);

    VipTowerSys::ForceVipLevel(2);
    EXPECT_FALSE(VipTowerSys::GetVipBouns().sweeping);
    // A forced level doesn't outlast the payments. After paying nothing and reading the save
    // again, the level is back at 4, which the earlier sum had earned.
    VipTowerSys::OnPaySuccess(0);
    PlayerDataManager::Instance()->ReadPlayerData();
    EXPECT_EQ(VipTowerSys::VipLevel(), 4);
    // Levels beyond the table are held at the last one, so 99 gives 12 both here and in
    // GetVipInfo.
    VipTowerSys::ForceVipLevel(99);
    EXPECT_EQ(VipTowerSys::VipLevel(), 12);
    EXPECT_FALSE(VipTowerSys::CheckUpgrade());
    EXPECT_EQ(VipTowerSys::GetVipInfo(99).vipId, 12);
    // The empty entry between the two commas is skipped and doesn't become an award.
    EXPECT_EQ(VipAward::ParseList("1=100,,2=5").Count(), 2);
    EXPECT_NE(VipTowerSys::GetVipInfo(1).ToString().find("freeAwardList[0]:\nitemId: 5025"),
              std::string::npos);
}

TEST_F(Recharge, AllThatIsSoldHasItsExactOffer) {
    // An offer is looked up by item and count together, so items 1 and 2 are listed once for each
    // size they are sold in.
    List<std::pair<int, int>> goods;
    for (int count : {96, 416, 1200, 1408, 2176, 2688, 3682, 4096, 6232, 12416, 13440, 18816, 20736})
        goods.emplace_back(1, count);
    for (int count : ChargingPanel::coinCount) goods.emplace_back(2, count);
    for (int id : {4015,  90001, 90002, 90006, 90007, 90008, 90009, 90011, 90012, 90013, 90014,
                   90015, 90016, 90017, 90018, 90019, 90033, 90034, 90037, 90038, 90040, 90041})
        goods.emplace_back(id, 1);
    for (auto [item, count] : goods) {
        auto offer = LPaymentConfigManager::GetPayConfigItem(item, count, DealPayReason::Buy, true);
        EXPECT_TRUE(offer && ZRVSDK::getChargeInfo(offer->chargeId)) << count << " of " << item;
    }
    for (auto& box : DataManager::Instance()->giftBoxData()) {
        if (box->CostType != GiftBoxData::kRealMoney) continue;
        EXPECT_EQ(PayManager::PriceText(box->ID, 1), "$" + NumberText(box->Price));
    }
}

TEST_F(Recharge, TheGameRunsOnHoweverAPurchaseEnds) {
    std::string heard;
    auto buy = [&](int item, Callback<> grant) {
        // Cleared before each purchase, so an empty string afterwards means that neither callback
        // ran.
        heard.clear();
        PayManager::GPDealBuy(item, 1, grant, [&] { heard = "failed"; });
        Wait(0.3f);
        EXPECT_FALSE(Frozen());
    };
    // The level is read inside the grant, so hearing "VIP 1" proves that the payment was booked
    // before the goods were handed over.
    auto grant = [&] { heard = "VIP " + NumberText(VipTowerSys::VipLevel()); };
    buy(424242, grant);
    EXPECT_EQ(heard, "failed");
    Device::SetNetwork(false);
    buy(90001, grant);
    // Joining the two strings also checks that heard is empty: without a network the toast appears
    // and no callback runs.
    EXPECT_EQ(heard + Toast(), "There is currently no internet connection, cannot be purchased!");
    Device::SetNetwork(true);
    // The phone agrees only if the game is not frozen while it asks. The expected failure
    // therefore shows that the game stands still during the question.
    local->decide = [](auto&) { return !Frozen(); };
    buy(90001, grant);
    EXPECT_EQ(heard, "failed");
    EXPECT_EQ(VipTowerSys::TotalPay(), 0);

    local->decide = [](auto&) { return true; };
    buy(90001, grant);
    EXPECT_EQ(heard, "VIP 1");
    // A grant that throws must neither leave the game frozen nor lose the payment: two purchases
    // of the same item at 5 each make 10.
    buy(90001, [] { throw std::runtime_error("no goods"); });
    EXPECT_EQ(VipTowerSys::TotalPay(), 10);
}

TEST_F(Recharge, TheDomesticStoresBookTheirPaymentsToo) {
    int granted = 0;
    for (int count : {96, 1200}) {
        PayManager::DealBuy(AllItems::Diamond, count, false, [&] { granted++; }, {});
        Wait(0.5f);
        EXPECT_FALSE(Frozen());
    }
    // This goes straight to doCharge instead of through DealBuy, and its payment must be booked in
    // the same way.
    PayManager::doCharge(LPayReason::BuyItem, 9, 1, 416, [&] { granted++; }, {});
    Wait(0.5f);
    EXPECT_EQ(granted, 3);
    EXPECT_EQ(VipTowerSys::TotalPay(), 1 + 5 + 25);
}

TEST_F(Recharge, TheGameRunsOnThoughThePhoneNeverAnswers) {
    local->decide = [](auto&) { return true; };
    const auto play = [] {
        VideoPlayManager::PlayVideo(VideoPosEnum::FreeGold, {}, VideoPosEnumAndroid::FreeGold);
    };
    for (auto [operation, ask] : std::map<std::string, Callback<>>{
             {"Buy", [] { PayManager::GPDealBuy(90001, 1, {}); }},
             {"doCharge", [] { PayManager::DealBuy(AllItems::Diamond, 96, false, {}, {}); }},
             {"isVideoReadyT", play},
             {"ShowWithCallbackName", play}}) {
        // With zero copies the request gets no reply. The game is still frozen after 1 second and
        // has to free itself before 66 have passed.
        local->React(operation, {.copies = 0});
        ask();
        Wait(1);
        EXPECT_TRUE(Frozen()) << operation;
        Wait(65);
        EXPECT_FALSE(Frozen()) << operation;
        // The default reaction is restored so that only one operation is silent in each round.
        local->React(operation, {});
    }
}

TEST_F(Recharge, PacksRaiseTheLevelWhichOpensTheExchange) {
    int closed = 0;
    ChargingPanel::OnShow([&] { closed++; });
    Open(PanelName::ChargePanel_Window);
    EXPECT_EQ(TextAt("upgradeTipTxt"), "Continue to recharge 1 to reach VIP1");
    Tap("diamondContent/Pack4/Buy");
    Wait(0.3f);
    EXPECT_EQ(Held(AllItems::Diamond), 416);
    EXPECT_EQ(TextAt("upgradeTipTxt"), "Continue to recharge 4 dollar to reach VIP2");
    Shot("recharge-diamonds");

    Tap("ChargePanel_Window/Gold");
    Shot("recharge-gold");
    Tap("OpenExchange");
    Shot("recharge-exchange");
    Hold(AllItems::Gold, 0);
    Tap("exchangeCoinWindow/Exchange");
    TakeGoods();
    // The amount is drawn by chance, so only its lower bound is checked.
    EXPECT_GE(Held(AllItems::Gold), 120000);
    Tap("exchangeCoinWindow/Exchange");
    EXPECT_EQ(Toast(), "Upgrade to VIP to increase the number of redemption!");
    // One exchange took 100 of the 416 diamonds, and the refused second one took nothing.
    EXPECT_EQ(Held(AllItems::Diamond), 316);
    // The first Escape leaves the charge panel open and the second closes it, which is when the
    // handler is heard.
    for (int expected : {0, 1}) {
        ScreenDriver::PressKey("Escape");
        EXPECT_EQ(closed, expected);
    }

    // The rolls sit on both sides of each boundary: up to 50, 51 to 80, and from 81. The second
    // draw is fixed at 1, which gives the most each band can pay.
    for (auto [roll, most] : {std::pair{50, 180000}, {51, 240000}, {80, 240000}, {81, 300000}}) {
        Draws({static_cast<double>(roll), 1});
        EXPECT_EQ(ChargingPanel::CalculateCoinNum(), most) << roll;
    }
}

TEST_F(Recharge, TheOlderScreenSlidesAndSellsNothing) {
    UIGameManager::Instance()->SupportLargePay = true;
    Open(PanelName::WChargingPanel);
    Tap("WChargingPanel/BtnRight");
    Wait(1);
    EXPECT_NEAR(ScreenDriver::Find("GoodsParent")->LocalPosition().x, -442, 1);
    // An empty answer means that the press got through, so the next check shows that a working
    // button asks for no payment.
    EXPECT_EQ(ScreenDriver::Press(*ScreenDriver::Find("GoodsParent")->Child(5)), "");
    EXPECT_TRUE(asked.empty());
}

}  // namespace
