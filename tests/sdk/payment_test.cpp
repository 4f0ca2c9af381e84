/*
 * Takes purchases and adverts from the request through the phone's reply to the caller's callback,
 * and checks that money and goods are booked once. LPayment permits one charge at a time and gets
 * its result through JavaInterface; ZRVSDK makes a callback object per request and passes its name
 * to the phone as the last argument. The remaining tests cover the rules that decide whether a
 * charge is allowed, how offers are read from text, and how store prices are written.
 */
#include "SdkTest.h"
#include "engine/content/Assets.h"
#include "engine/storage/Preferences.h"
#include "sdk/LPlayerUtils.h"
#include "sdk/ZRVSDK.h"
#include "sdk/pay/LItemManager.h"
#include "sdk/pay/LMonthGiftManager.h"
#include "sdk/pay/LPayment.h"
#include "sdk/pay/LPaymentConfigManager.h"
#include "sdk/pay/O3DPayConfig.h"
#include "sdk/pay/SkuDetails.h"

namespace {

class Payment : public StartedSdkTest {
protected:
    // Runs a frame after the message, so that work put off to the next frame is done before the
    // checks.
    void Result(const char* text) {
        Bridge::Send("JavaInterface", "handleResult", text);
        World::Frame(0.02f);
    }
    // Writes code, message, charge point and type into one line of heard. It captures the fixture,
    // so it must not be called after the test has ended.
    LPayment::PayCallback Note() {
        return [this](const PayResult& r, int id, int type) {
            heard.push_back(std::to_string(static_cast<int>(r.code)) + " " + r.message + " " +
                            std::to_string(id) + " " + std::to_string(type));
        };
    }
    LPayment& Front() { return *LPayment::Instance(); }
    std::vector<std::string> heard;
};

TEST_F(Payment, OneAtATimeAndEachPaidOnce) {
    auto offer = std::make_shared<LPayItem>();
    // Rewards are separated by * and their fields by $: the first gives three of item 7, the
    // second stores "yes" under "vip".
    offer->giveReward = "1$7$3$$*3$0$0$vip$yes";
    auto data = LogData::Get(LPayReason::BuyItem, 7, 1, 5);
    std::vector<std::string> events;
    Front().OnPayEvent.Add([&](bool ok, int id, float money, auto) {
        events.push_back(std::to_string(ok) + " " + std::to_string(id) + " " + NumberText(money));
    });
    Front().StartBuyCharge(10, Note(), offer, data, true);
    // Refused at once with code 2, since 10 is still running, so it is heard before the result of
    // 10. Of the three results that follow, the first pays 30 and the others find no open charge.
    Front().StartBuyCharge(9, Note(), nullptr, data, true);
    Result("1");
    Result("1");
    Result("1");
    EXPECT_EQ(heard, (std::vector<std::string>{"2 当前有其他计费点正在调用中，调用的计费点为：10 -1 -1",
                                               "1 计费点10支付成功 10 4"}));
    EXPECT_EQ(events, (std::vector<std::string>{"1 10 30"}));
    EXPECT_EQ(Front().TotalPay(), 30);
    EXPECT_EQ(LPlayerUtils::GetFloat("L_Pay_TodayPay_2024_3_7", 0), 30);
    EXPECT_EQ(LPlayerUtils::GetInt("pay_success_times_10", 0), 1);
    EXPECT_EQ(LItemManager::Instance().GetItem(7)->Count(), 3);
    EXPECT_EQ(LPlayerUtils::GetString("vip", ""), "yes");
    EXPECT_EQ(LastCall("setChargeMoney"), "30");
    EXPECT_EQ(LastCall("setChargeHeroId"), "1_7");

    heard.clear();
    // A refusal, another number and plain text all count as failure. Each round can start again
    // only because the failure before it has freed the slot.
    for (const char* failed : {"-9", "2", "abc"}) {
        Front().StartBuyCharge(10, Note(), offer, data, true);
        Result(failed);
        EXPECT_EQ(heard.back(), "4 计费点10支付失败 10 4");
    }
    EXPECT_EQ(Front().TotalPay(), 30);
}

TEST_F(Payment, AChargeThatThePhoneRefusesDoesNotBlockTheNext) {
    phone->On("com.tolv.PaymentSdkV2.PaymentTovo", "doCharge",
              [](auto&) -> PhoneValue { throw PhoneError("no card"); });
    Front().StartLargePayment(10, Note(), nullptr, "CHANNEL");
    // If the thrown error left the first charge open, this one would be refused with code 2
    // instead of reaching the phone and failing with 4.
    Front().StartLargePayment(10, Note(), nullptr, "CHANNEL");
    EXPECT_EQ(heard, (std::vector<std::string>{"4 计费点10支付失败 10 4", "4 计费点10支付失败 10 4"}));
}

TEST_F(Payment, LimitsAreChecked) {
    LItemManager::Instance().SynchronizeItem(7, 2, 2);
    LPlayerUtils::Save("pay_success_times_12", 1);
    // A list passes if one of its conditions does: with two of item 7 at level 2, "1_7_0" fails
    // but "2_7_3" holds, as 2 is below 3. "0_0_0" allows a charge by itself, yet does not rescue a
    // failed "3_12_0". Charge 12 was paid once, which is over its limit of 0. Malformed or unknown
    // conditions refuse.
    const std::pair<const char*, bool> cases[] = {
        {"", true},       {"0_0_0", true},       {"3_12_0", false},       {"3_13_0", true},
        {"1_7_0", false}, {"1_7_0,2_7_3", true}, {"2_7_2", false},        {"9_1_1", false},
        {"1_7", false},   {"1_555_0", true},     {"3_12_0,0_0_0", false}, {"x_y_z", false}};
    for (auto [conditions, allowed] : cases)
        EXPECT_EQ(LPayment::CheckChargeValidate(conditions), allowed) << conditions;
    // The message holds the conditions, a tag to hand back and the name of the phone method that
    // receives the answer.
    Tell("IsCanDoCharge", "3_12_0|tag|answerT");
    EXPECT_EQ(LastCall("answerT"), "tag,False");
}

TEST_F(Payment, OffersAreReadAndChosen) {
    LPayConfigItem item;
    // Rows are split at | and come out as 5, 50 and 100 although written as 100, 5 and 50. The
    // part after # ties a row to charge point 10 and so to its price of 30; a row without one
    // keeps -1. In "1_50_x" the price is unreadable, so the offer stays at 50 pieces and free.
    item.content = "1_100_0_60__x_0_0_1$2$100$$|0_5_10_0_7*3#8_0_1_10__abc|1_50_x";
    item.Init();
    ASSERT_EQ(item.datas.size(), 3u);
    EXPECT_EQ(item.datas[0]->ToString(), "升级 5级需要10金币材料：顶级经验芯片 * 3；￥30(计费点10)");
    EXPECT_EQ(item.datas[0]->id, 0);
    EXPECT_EQ(item.datas[1]->ToString(), "购买 50个免费") << "a broken row keeps what was read";
    EXPECT_EQ(item.datas[2]->ToString(), "购买 100个需要60钻石");
    EXPECT_EQ(item.datas[2]->priceInRMB, -1);
    ASSERT_EQ(item.datas[2]->GetRewards().size(), 1u);
    EXPECT_EQ(item.datas[2]->GetRewards()[0].count, 100);

    auto count = [](int id, int n, bool exact) {
        auto offer = LPaymentConfigManager::GetPayConfigItem(id, n, DealPayReason::Buy, exact);
        return offer ? offer->count : -1;
    };
    // A loose search settles for another offer: 97 gives 416, and 50000, beyond the largest, gives
    // 20736. The exact search accepts no substitute.
    EXPECT_EQ(count(1, 97, false), 416);
    EXPECT_EQ(count(1, 97, true), -1);
    EXPECT_EQ(count(1, 50000, false), 20736);
    EXPECT_EQ(count(3, 1, false), -1);
}

TEST_F(Payment, TheOverseasStorePaysOnceAndAlwaysAnswers) {
    std::string heard;
    auto done = [&](bool paid) { heard += paid ? "y" : "n"; };
    ZRVSDK::DoCharge(10, true, 5, 1, done);
    EXPECT_EQ(heard, "n") << "before the start";
    ZRVSDK::user.exitGame();
    ZRVSDK::Init();
    ZRVSDK::DoCharge(999, true, 5, 1, done);
    EXPECT_EQ(heard, "nn") << "there is no such charge point";

    auto answer = [&](const char* method) {
        // The JSON holds commas too, but the receiver's name comes last, so back() finds it. The
        // reply is sent twice to show that one purchase is neither answered nor booked twice.
        std::vector<std::string> arguments = Split(LastCall("Buy"), ',');
        for (int i = 0; i < 2; i++) Bridge::Send(arguments.back(), method, "10");
        World::Frame(0.02f);
    };
    ZRVSDK::DoCharge(10, true, 5, 1, done);
    EXPECT_TRUE(LastCall("Buy").starts_with(
        R"({"cId":"10","month":1,"type":"gp","code":"lumaron_10","price":"4.99","name":"Monthly diamond card"},True,O3DPayCallback_)"));
    answer("OnSuccess");
    EXPECT_EQ(heard, "nny");
    EXPECT_EQ(LastCall("setChargeHeroId"), "1_5");
    ZRVSDK::DoCharge(9, false, 5, 1, done);
    answer("OnFail");
    EXPECT_EQ(heard, "nnyn");
    EXPECT_FLOAT_EQ(ZRVSDK::Payment::TotalPay(), 4.99f);
    phone->On("com.games.gp.sdks.pay.Payment", "Buy",
              [](auto&) -> PhoneValue { throw PhoneError("offline"); });
    ZRVSDK::DoCharge(9, false, 5, 1, done);
    EXPECT_EQ(heard, "nnynn");
    Device::SetKind(DeviceKind::Editor);
    // In the editor the phone is not asked: an unknown charge point still fails, while 9 succeeds
    // and is booked, adding 1.99 to the 4.99 from before.
    ZRVSDK::DoCharge(999, false, 5, 1, done);
    ZRVSDK::DoCharge(9, false, 5, 1, done);
    EXPECT_EQ(heard, "nnynnny");
    EXPECT_FLOAT_EQ(ZRVSDK::Payment::TodayPay(), 4.99f + 1.99f);
}

TEST_F(Payment, AdvertsReportHowTheyEndedExactlyOnce) {
    std::string heard;
    auto note = [&](bool played, PushType type, AdPlayResultCode code, int rest) {
        heard = std::to_string(played) + " " + EnumText(type) + " " + EnumText(code) + " " +
                std::to_string(rest) + heard.substr(0, 0);
    };
    ZRVSDK::ShowAdAndVideo(-3, note);
    EXPECT_EQ(heard, "0 AD 未知 0");
    ZRVSDK::Init();
    // The number before the underscore picks the kind of advert, with empty text read as 0; the
    // one after it is the rest, cut to a whole number, so 12.5 gives 12. A VIP skip counts as
    // played.
    const char* cases[][3] = {{"OnSuccess", "1", "1 Video 成功 0"},
                              {"OnVIPSkip", "0", "1 AD VIP跳过 0"},
                              {"OnFail", "1", "0 Video 未知 0"},
                              {"OnSkip", "1", "0 Video 跳过 0"},
                              {"OnNoData", "0", "0 AD 无数据 0"},
                              {"OnPlaying", "1", "0 Video 其他广告播放中 0"},
                              {"OnLimit", "1", "0 Video 上限 0"},
                              {"OnCD", "1_12.5", "0 Video CD 12"},
                              {"OnZRVWallReward", "3_40", "1 ZRVWall 成功 40"},
                              {"OnSuccess", "", "1 AD 成功 0"}};
    for (auto& [method, text, expected] : cases) {
        ZRVSDK::ShowAdAndVideo(-3, note);
        std::string object = Split(LastCall("ShowWithCallbackName"), ',').back();
        Bridge::Send(object, method, text);
        // A second report would overwrite heard, turning the line of OnFail, for example, into "1
        // Video 成功 0".
        Bridge::Send(object, "OnSuccess", "1");
        World::Frame(0.02f);
        EXPECT_EQ(heard, expected);
        EXPECT_FALSE(World::FindObject(object));
    }
    std::string ready;
    ZRVSDK::checkIsVideoReady([&](bool r) { ready = r ? "y" : "n"; });
    Bridge::Send(LastCall("isVideoReadyT"), "OnResult", "1");
    World::Frame(0.02f);
    EXPECT_EQ(ready, "y");

    // A phone without adverts.
    ZRVSDK::push.mJavaClass = nullptr;
    // The class held by push is cleared as well, so the next call has to look it up and finds
    // none. The caller must still get an answer.
    phone->Remove("com.games.gp.sdks.ad.AdSDKApi");
    ZRVSDK::ShowAdAndVideo(-3, note);
    EXPECT_EQ(heard, "0 Video 未知 0");
    ZRVSDK::ShowAdAndVideo(3, note);
    EXPECT_EQ(heard, "0 AD 未知 0");
    EXPECT_FALSE(ZRVSDK::hasAdType(PushType::Video));
}

TEST(StoreRecords, PricesAreWrittenShort) {
    // Amounts are in millionths of the currency unit. Zeros after the decimal point are dropped,
    // so 5000000 gives 5, but those of 120 stay.
    const std::tuple<int64_t, const char*, const char*> cases[] = {{4990000, "EUR", "EUR 4.99"},
                                                                   {5000000, "EUR", "EUR 5"},
                                                                   {990000, "USD", "USD 0.99"},
                                                                   {120000000, "USD", "USD 120"}};
    for (auto& [micros, currency, expected] : cases) {
        SkuDetails details;
        details.mPriceAmountMicros = micros;
        details.mPriceCurrencyCode = currency;
        EXPECT_EQ(details.getDisplayPrice(), expected);
    }
    EXPECT_EQ(PlayGameUserInfo::Parse("[]"), nullptr);
    EXPECT_EQ(PlayGameUserInfo::Parse("{\"name\":\"x\"}")->name, "x");
}

}  // namespace
