// The stand-in phone: the whole way from a request to its reply, and the player's answers on the screen.
#include "SdkTest.h"
#include "data/base/JsonValue.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "local/LocalPhone.h"
#include "sdk/ZRVSDK.h"
#include "sdk/pay/LPayment.h"
#include "sdk/ranks/LAllianceAndroid.h"
#include "sdk/ranks/LCommonRank.h"
#include "sdk/ranks/RUzavivurUZA.h"
#include "sdk/ui/ConfirmBox.h"
#include "sdk/ui/VideoPage.h"
#include "shell/base/Settings.h"

namespace {

// Fixture in which requests go to an installed LocalPhone; replies arrive during later frames, so
// a test has to run frames before it looks at a result.
class Services : public SdkTest {
protected:
    void SetUp() override {
        SdkTest::SetUp();
        // Set ahead of Install, since the phone is made under this value. With -1 two purchases of
        // $4.99 go through below, whereas PlayMoney puts 5 here and gets a limit.
        Settings::Set("phone.playMoney", "-1");
        local = LocalPhone::Install();
        Start();
        World::Frames(3);
    }
    /// Asks and waits for the reply.
    template <class F>
    JsonValue Ask(F ask) {
        // The starting text differs from an empty reply, which is a real outcome of a failed
        // request. The callback writes to this local through a reference, so Ask suits requests
        // that answer within the two frames; a later reply would write to a variable that is gone.
        std::string reply = "nothing";
        ask([&reply](const std::string& r) { reply = r; });
        World::Frames(2);
        EXPECT_NE(reply, "nothing");
        return JsonValue::Parse(reply);
    }
    std::shared_ptr<LocalPhone> local;
};

TEST_F(Services, ParametersCarryTheRealTime) {
    EXPECT_TRUE(LBaseData::GetServerParamS("datetimes", "").starts_with("2024-03-07 12:00:0"));
    EXPECT_EQ(LBaseData::GetServerParamI("openArchive", 0), 1);
    int64_t uid = 0;
    EXPECT_TRUE(ParseInt64(Sdk().UID(), uid));
    EXPECT_EQ(Sdk().getChannelID().size(), 7u);
}

TEST_F(Services, WhatThePlayerDoesIsRemembered) {
    bool stored = false;
    // The first entry is one text of ten fields joined by '+', the second a JSON object. Both are
    // read back after the restart: the first as text, the second through its "p" of 77.
    Sdk().GameArchive(
        R"({"1":"Ann+name_quillar+0+9+1+5+0+0+0+77","2":{"ids":[5001,5002,5003],"tids":[5001,5002,5003],"lvs":[9,9,9],"sts":[2,2,2],"p":77,"gV":1,"skl":""}})",
        [&](bool ok, auto&) { stored = ok; });
    World::Frames(2);
    EXPECT_TRUE(stored);
    Ask([&](auto c) { Sdk().addPvpScore(true, 100, 10, 0, c); });
    std::string uid = Sdk().UID();

    // A fresh phone and an emptied world leave just what was stored, so the checks below can't
    // pass on values held in memory.
    local = LocalPhone::Install();  // the next start of the program
    World::Clear();
    Start();
    World::Frames(3);
    EXPECT_EQ(Sdk().UID(), uid);
    // Three keys are asked for and one comes back: "4" and "5001" were not stored and are left out
    // of the reply, not returned as null.
    EXPECT_EQ(Ask([&](auto c) { Sdk().getGameArchive("1|4|5001", c); })["data"].ToString(),
              R"({"1":"Ann+name_quillar+0+9+1+5+0+0+0+77"})");
    JsonValue mine = Ask([&](auto c) { Sdk().getPvpRank(0, c); })["data"];
    EXPECT_EQ(mine["my_info"]["score"].Int(), 29);
    // Ranks count from 1, hence the minus one. A rank of 0 or one past the list makes at() throw,
    // so a wrong rank fails the test instead of reading a neighbour's row.
    EXPECT_EQ(
        mine["list"].Items().at(static_cast<size_t>(mine["my_info"]["rank"].Int()) - 1)["pvp"]["p"].Int(),
        77);
}

TEST_F(Services, PvpAndRankListsAreWellFormed) {
    // The order matters further down: index 1 is the rank list asked for with 5, and the last
    // element is the reply for type 6. A braced list is evaluated from left to right, so the
    // requests go out in this order too.
    std::vector<JsonValue> lists{
        Ask([&](auto c) { Sdk().getPvpUserList(c); }), Ask([&](auto c) { Sdk().getPvpRank(5, c); }),
        Ask([&](auto c) { Sdk().get3V3Rank(50, c); }), Ask([&](auto c) { Sdk().get3V3Top10(c); })};
    // Must come before the loop, because the list for type 6 is expected to name role1 5012 from
    // this record.
    Ask([&](auto c) {
        Sdk().setAllRanks("6", R"({"value":99999,"role1":5012,"role2":"40","role3":"4"})", c);
    });
    for (int type = 1; type <= 6; type++)
        lists.push_back(Ask([&](auto c) { Sdk().getAllRanks(std::to_string(type), c); }));
    for (const JsonValue& list : lists) {
        EXPECT_EQ(list["status"].Text(), "1");
        EXPECT_TRUE(list["data"]["my_info"].IsObject());
        std::vector<JsonValue> rows = list["data"]["list"].Items();
        EXPECT_FALSE(rows.empty());
        for (const JsonValue& row : rows) {
            // -7 is the fallback for a field that is absent or no number. Zero would not do, as it
            // is a proper value for wins or a score.
            for (const char* number : {"score", "rank", "level", "wins", "total", "still_win"})
                EXPECT_NE(row[number].Int(-7), -7) << number;
            // The same ten '+' fields as in the archive text of the test above.
            EXPECT_EQ(Split(row["base"].Text(), '+').size(), 10u);
        }
    }
    EXPECT_EQ(lists[1]["data"]["list"].Items().size(), 5u);
    EXPECT_EQ(lists.back()["data"]["role_info"].Items().at(0)["role1"].Int(), 5012)
        << "the best hero is the player's";
}

TEST_F(Services, MailCodesAndArchiveFiles) {
    JsonValue beat = Ask([&](auto c) { Sdk().checkHeart(c); });
    ASSERT_EQ(beat["data"]["mail"].Items().size(), 2u);
    // The value of a mail is itself JSON in a string, so it takes a second parse to reach its
    // list.
    EXPECT_TRUE(JsonValue::Parse(beat["data"]["mail"].Items()[0]["value"].Text())["data"].IsList());
    // Names both mails of the first heartbeat; the next heartbeat must then bring none.
    Ask([&](auto c) { Sdk().delMail({"m1", "m2"}, c); });
    EXPECT_TRUE(Ask([&](auto c) { Sdk().checkHeart(c); })["data"]["mail"].Items().empty());

    std::string codes;
    // The same code twice and then an unknown one: the first use succeeds, the second is refused
    // as is the unknown code, which gives "ynn" and a single reward.
    for (const char* code : {"WELCOME", "WELCOME", "nonsense"}) {
        Sdk().GetCDKeyData(code, [&](bool ok, auto&) { codes += ok ? "y" : "n"; });
        World::Frames(2);
    }
    EXPECT_EQ(codes, "ynn");
    EXPECT_EQ(game->rewards.size(), 1u);

    // Before an upload the status is -3. The upload has to come next, since the secret key is read
    // from the status that follows it, and the download needs that key.
    EXPECT_EQ(Ask([&](auto c) { Sdk().getArchiveStatus(0, c); })["status"].Int(), -3);
    EXPECT_EQ(Ask([&](auto c) { Sdk().uploadGameArchiveFile(1, "", c); })["status"].Int(), 1);
    std::string key = Ask([&](auto c) { Sdk().getArchiveStatus(0, c); })["data"]["secret_key"].Text();
    std::string restored;
    // Success and text are joined in one string, so that a failed download shows its reason in the
    // message of the check.
    Sdk().downloadGameArchiveFile(key, "",
                                  [&](bool ok, const std::string& r) { restored = (ok ? "ok" : "no") + r; });
    World::Frames(3);
    EXPECT_TRUE(restored.starts_with("ok")) << restored;
    // The key opens the player's archive, so it must not turn up in a logged line.
    for (const std::string& line : errors)
        EXPECT_EQ(line.find(key), std::string::npos) << "the code is nobody's business";
}

TEST_F(Services, AGuildFromItsFoundingToItsEnd) {
    // The guild service is used through its interface, which also lets the loop at the end call it
    // by pointers to interface methods.
    LAllianceInf& guilds = RUzavivurUZA::Instance();
    // An id of 0 stands for a player without a guild.
    EXPECT_EQ(Ask([&](auto c) { guilds.queryUserAllianceId(c); })["data"]["id"].Int(), 0);
    // The two requests differ in the name alone, so the 4003 is about "Ironwall"; "Owls" with the
    // same badge and number is accepted.
    EXPECT_EQ(Ask([&](auto c) { guilds.createAlliance("Ironwall", "hz_01", 10, c); })["status"].Int(), 4003);
    JsonValue made = Ask([&](auto c) { guilds.createAlliance("Owls", "hz_01", 10, c); });
    int id = made["data"]["alliance"]["id"].Int();
    EXPECT_EQ(Ask([&](auto c) { guilds.queryUserAllianceId(c); })["data"]["id"].Int(), id);
    // Parsed on its own because it arrives as a string; reading a title straight from the outer
    // JSON would find nothing.
    JsonValue prefix = JsonValue::Parse(made["data"]["alliance"]["prefix"].Text());
    EXPECT_TRUE(prefix.IsObject()) << "titles are a JSON text within the JSON";
    for (const char* field :
         {"id", "level", "name", "role_name", "ownerId", "update_time", "create_time", "current_count",
          "money", "total_count", "update_contribution", "update_money", "daily_money", "contribution"})
        EXPECT_TRUE(made["data"]["alliance"].Has(field)) << field;

    // Money and contribution are raised first so that the upgrade can be granted.
    Ask([&](auto c) { guilds.updateAllianceInfo(id, "money", 20000, c); });
    Ask([&](auto c) { guilds.updateAllianceInfo(id, "contribution", 1000, c); });
    EXPECT_EQ(Ask([&](auto c) { guilds.upgradeAlliance(id, 1, c); })["status"].Int(), 1);
    // What is left does not carry a second upgrade: the status is 0 and the level stays at 2, as
    // the combined text "Hoo2" below confirms.
    EXPECT_EQ(Ask([&](auto c) { guilds.upgradeAlliance(id, 2, c); })["status"].Int(), 0);
    // The index picks one title out of the prefix text: "Chick" is later read under the key "1".
    Ask([&](auto c) { guilds.modifyAllianceInfo(id, "prefix", R"({"value":"Chick","index":1})", c); });
    Ask([&](auto c) { guilds.modifyAllianceInfo(id, "notice", R"({"value":"Hoo"})", c); });
    JsonValue now = Ask([&](auto c) { guilds.queryAllianceById(id, c); })["data"];
    EXPECT_EQ(now["alliance"]["notice"].Text() + now["alliance"]["level"].Text(), "Hoo2");
    EXPECT_EQ(JsonValue::Parse(now["alliance"]["prefix"].Text())["1"].Text(), "Chick");
    // The 1000 given to the guild is also credited to the member who gave it.
    EXPECT_EQ(now["members"]["contribution"].Int(), 1000);
    Ask([&](auto c) { guilds.addAllianceSystemMessage(0, "1001_Ann_hello", c); });
    EXPECT_EQ(Ask([&](auto c) { guilds.getAllianceSystemMessages(0, c); })["data"].Items().size(), 1u);
    EXPECT_EQ(Ask([&](auto c) { guilds.leaveAlliance(id, Sdk().UID(), c); })["status"].Int(), 1);
    EXPECT_EQ(Ask([&](auto c) { guilds.getAllAlliance(c); })["data"].Items().size(), 44u);

    // A day later: joining one that lets everybody in.
    Time::SetDate(Time::UtcDate().AddDays(1.1));
    EXPECT_TRUE(Ask([&](auto c) { guilds.intentJoinAlliance(1, 5, 100, c); })["data"].IsObject());
    // Any member will do for the role query, so the first one is taken; at() throws if the guild
    // should be empty.
    JsonValue member = Ask([&](auto c) { guilds.getAllianceUsers(1, c); })["data"].Items().at(0);
    EXPECT_EQ(Ask([&](auto c) { guilds.getAllianceUsers(1, c); })["data"].Items().size(), 22u);
    JsonValue info = Ask([&](auto c) { guilds.queryRoleInfo(member["uid"].Text(), c); })["data"];
    EXPECT_EQ(info["atm"]["tids"].Items().size(), 3u);
    // These methods share one signature, so a single loop can check them: guild 1, just joined,
    // answers with status 1 and the unknown guild 99 with 4004.
    for (auto ask : {&LAllianceInf::getIntentJoinAllianceDatas, &LAllianceInf::uploadEnterGameStatus,
                     &LAllianceInf::uploadExitGameStaus, &LAllianceInf::getAllianceDynamicInfo,

                     &LAllianceInf::getAllianceOnlineInfo}) {
        EXPECT_EQ(Ask([&](auto c) { (guilds.*ask)(1, c); })["status"].Int(), 1);
        EXPECT_EQ(Ask([&](auto c) { (guilds.*ask)(99, c); })["status"].Int(), 4004);
    }
}

TEST_F(Services, AnswersCanBeLateDoubledEmptyGarbledOrRefused) {
    std::vector<std::string> heard;
    auto ask = [&] { Sdk().getPvpUserList([&](const std::string& r) { heard.push_back(r); }); };
    // React sets how the phone treats one operation until it is set again. The text is cut off in
    // the middle on purpose: it must reach the caller unchanged, as judging it is the caller's
    // job.
    local->React("getPvpUserListT", {.text = "{\"status\":1,\"da", .delay = 1});
    ask();
    // Half a second has passed here, less than the delay of 1; six more frames make it 1.1 seconds
    // and the reply is in.
    World::Frames(5, 0.1f);
    EXPECT_TRUE(heard.empty());
    World::Frames(6, 0.1f);
    EXPECT_EQ(heard, (std::vector<std::string>{"{\"status\":1,\"da"}));
    // Three copies of one reply raise the count from 1 to 2, so a callback is used up by the
    // first.
    local->React("getPvpUserListT", {.text = "", .copies = 3});
    ask();
    World::Frames(3);
    EXPECT_EQ(heard.size(), 2u);
    // A refused call is answered within the call itself, which is why no frame runs before the
    // check.
    local->React("getPvpUserListT", {.refuse = true});
    ask();
    EXPECT_EQ(heard.size(), 3u);
    // Back to the plain reaction, so that the missing network is the one cause left for the empty
    // answer.
    local->React("getPvpUserListT", {});
    Device::SetNetwork(false);
    ask();
    World::Frames(2);
    EXPECT_EQ(heard.back(), "");

    // On a device of another kind the Android class answers at once with an empty text; "none"
    // would mean that the callback did not run.
    Device::SetKind(DeviceKind::Other);
    std::string reply = "none";
    LAllianceAndroid().getAllAlliance([&](auto& r) { reply = r; });
    EXPECT_EQ(reply, "");
}

TEST_F(Services, ThePlayerIsAskedBeforeMoneyAndBothStoresNameOnePrice) {
    ZRVSDK::Init();
    std::string heard;
    // Answers the open question and notes what it said. A question without the expected price is
    // added in full, so the final comparison shows the wrong text. ASSERT_TRUE leaves this lambda,
    // not the test.
    auto press = [&](const char* button) {
        Ref<ConfirmBox> box = World::FindFirst<ConfirmBox>();
        ASSERT_TRUE(box);
        heard += box->Text->Text().ends_with("\n\nBuy for $4.99?") ? "priced " : box->Text->Text();
        Frames();
        Press(button);
        Frames(3);
        // The phone's screen object must be gone after an answer, or it would stay over the game.
        EXPECT_FALSE(World::FindObject("Phone"));
    };
    // The box has to open, take a press and close while game time stands still. The hold lasts as
    // long as this variable.
    const Time::Hold still = Time::Stop();  // callers pause the game
    ZRVSDK::DoCharge(10, true, 5, 1, [&](bool paid) { heard += paid ? "paid " : "not "; });
    press("Yes");
    ZRVSDK::DoCharge(10, true, 5, 1, [&](bool paid) { heard += paid ? "paid " : "not "; });
    press("No");
    // The second way into a purchase, around ZRVSDK. It must show the same price, and its result
    // code is noted as a number: 1 after "Yes".
    LPayment::Instance()->StartBuyCharge(
        10, [&](const PayResult& r, int, int) { heard += std::to_string(static_cast<int>(r.code)); }, nullptr,
        nullptr, false);
    press("Yes");
    EXPECT_EQ(heard, "priced paid priced not priced 1");
    std::string total;
    // Two of the three questions were answered with "Yes", so the total is 2 x 4.99 = 9.98; the
    // declined one adds nothing.
    Sdk().GetTotelPriceFromServer(DateTime(2024, 3, 7), DateTime(2024, 3, 8), [&](auto& r) { total = r; });
    World::Frames(2);
    EXPECT_EQ(total, "9.98");
}

TEST_F(Services, AVideoIsWatchedOnceItsRingHasRunDown) {
    ZRVSDK::Init();
    std::string heard;
    std::set<std::string> places;
    // The ring has to run down although game time is stopped.
    const Time::Hold still = Time::Stop();
    // Once half the length and once half a second more than the whole: the first must count as
    // skipped, the second as seen.
    for (float watched : {0.5f * VideoPage::kSeconds, VideoPage::kSeconds + 0.5f}) {
        ZRVSDK::ShowAdAndVideo(-1, [&](bool played, PushType type, auto, int) {
            heard += (played ? "seen " : "skipped ") + EnumText(type) + " ";
        });
        Frames();
        Ref<VideoPage> page = World::FindFirst<VideoPage>();
        ASSERT_TRUE(page);
        EXPECT_TRUE(page->Picture->texture);
        places.insert(page->Place->Text());
        Wait(watched);
        // The page may be gone by the time the wait is over; pressing "Close" then would find no
        // button.
        if (page) Press("Close");
        Frames(3);
        EXPECT_FALSE(World::FindObject("Phone"));
    }
    EXPECT_EQ(heard, "skipped Video seen Video ");
    // A set drops equal texts, so a size of 2 means that the two showings named different places.
    EXPECT_EQ(places.size(), 2u);
}

// Fixture with play money of 5 dollars, where a callback answers the questions in place of the
// player.
struct PlayMoney : Services {
    void SetUp() override {
        Services::SetUp();
        Settings::Set("phone.playMoney", "5");
        // The phone from Services::SetUp was made under the value -1, so a new one is needed for
        // the 5 to count.
        Restart();
    }
    void Restart() {
        local = LocalPhone::Install();
        // Belongs to the phone just installed, so each restart has to set it again. It keeps the
        // question for the test and then, by the comma, agrees to it.
        local->decide = [this](auto& question) { return asked = question, true; };
        World::Clear();
        Start();
        World::Frames(3);
    }
    // Buys one item and tells whether it was paid. value() throws if no reply came within the
    // three frames, so a lost answer isn't mistaken for a refusal.
    bool Buys(int charge) {
        std::optional<PayResultCode> bought;
        LPayment::Instance()->StartBuyCharge(
            charge, [&](const PayResult& result, int, int) { bought = result.code; }, nullptr, nullptr,
            false);
        World::Frames(3);
        return bought.value() == PayResultCode::Paid;
    }
    // Moves the device's date by whole or part days; a negative number sets it back.
    static void PassDays(double days) { Time::SetDate(Time::UtcDate().AddDays(days)); }

    // The latest question. It keeps its old text when no new question is put.
    std::string asked;
};

// The store's numbers for the items at $1.99 and $4.99.
constexpr int kFor199Cents = 4, kFor499Cents = 10;

TEST_F(PlayMoney, AddsUpByTheWeekAndIsNeverSpentTwice) {
    EXPECT_TRUE(Buys(kFor199Cents));
    EXPECT_NE(asked.find("$5.00"), std::string::npos) << asked;
    // 5.00 - 1.99 leaves 3.01, which is less than 4.99. The question is still put and names the
    // rest.
    EXPECT_FALSE(Buys(kFor499Cents));
    EXPECT_NE(asked.find("$3.01"), std::string::npos) << asked;
    // A restart must not refill the money: the same purchase is refused again.
    Restart();
    EXPECT_FALSE(Buys(kFor499Cents));
    // One week adds 5.00 to the 3.01, making 8.01; the purchase then leaves 3.02.
    PassDays(7);  // while the game is open
    EXPECT_TRUE(Buys(kFor499Cents));
    // Going back and returning ends on a date that was already paid for, so neither step may add
    // money and 3.02 stays.
    for (double days : {-14, 14}) {  // a clock that is set back and right again
        PassDays(days);
        EXPECT_FALSE(Buys(kFor499Cents)) << days;
    }
    EXPECT_NE(asked.find("$3.02"), std::string::npos) << asked;
    // Three weeks bring 15.00 on top of 3.02, hence the $18.02 in the question.
    PassDays(21);
    EXPECT_TRUE(Buys(kFor499Cents));
    EXPECT_NE(asked.find("$18.02"), std::string::npos) << asked;
}

TEST_F(PlayMoney, TwoPurchasesAtOnceCannotShareIt) {
    ZRVSDK::Init();
    // Without the callback the questions appear as boxes on the screen, so both purchases can be
    // open before one is settled.
    local->decide = nullptr;
    std::string heard;
    for (int i = 0; i < 2; i++)
        ZRVSDK::DoCharge(kFor499Cents, true, 5, 1, [&](bool paid) { heard += paid ? "paid " : "refused "; });
    // The two purchases lead to three boxes, one after the other. The first payment leaves 0.01 of
    // the 5.00, so the second is refused even though its question was also answered with yes.
    for (int i = 0; i < 3; i++) {
        Frames(2);
        Ref<ConfirmBox> box = World::FindFirst<ConfirmBox>();
        ASSERT_TRUE(box) << i;
        box->BtnOfYes();
    }
    Frames(3);
    EXPECT_EQ(heard, "paid refused ");
    EXPECT_FALSE(World::FindObject("Phone"));
}

}  // namespace
