/*
 * Plays both ends of the SDK facade: a test makes a request through Sdk(), sends the phone's reply
 * with Tell or Bridge::Send, and checks which caller hears it and what the game is granted.
 * Depending on the request, a reply goes to the newest caller, to the oldest one waiting, or to
 * whoever sent the code it names. Many tests then lose, double or delay replies to see that these
 * rules hold. LastCall and Count show what reached the phone; game->rewards, changes and tips show
 * what reached the game.
 */
#include "SdkTest.h"

#include "engine/storage/Preferences.h"
#include "sdk/GetAward.h"
#include "sdk/LPlayerUtils.h"
#include "sdk/pay/LItemManager.h"
#include "sdk/pay/LPayment.h"

namespace {

// Walks the operations of the components below SDK by reflection, so a handler added later is
// covered without being listed here. Nothing is compared per message: the test demands that no
// text brings the process down, that at least 40 operations were reached and that no money was
// booked.
TEST_F(StartedSdkTest, NothingThatThePhoneSaysCanBreakTheGame) {
    const char* const said[] = {"",
                                "{",
                                "[",
                                "[]",
                                "{}",
                                "null",
                                "0",
                                "-1",
                                "1",
                                "\"x\"",
                                "{\"status\":1}",
                                "{\"status\":1,\"data\":null}",
                                "{\"status\":1,\"data\":[null,{},[],\"__\",\"1_1_99999999999\"]}",
                                "{\"status\":1,\"param\":[1]}",
                                "{\"status\":{\"status\":1},\"name\":[],\"old\":5}",
                                "a|b|c",
                                "1_2",
                                "||",
                                "_",
                                "\xff\xfe\xf0\x9f",
                                "{\"chargeId\":\"x\",\"data\":7}"};
    // Brackets nested 100000 deep would exhaust the stack of a parser that recurses once per
    // level.
    std::string deep(100000, '[');
    World::FindObject("SDK/PayConfig")->Add<GetAward>();
    GetAward::OnResult = [](bool) {};
    int told = 0;
    for (Ref<Component> component : World::FindObject("SDK")->GetAllBelow<Component>())
        for (const OperationInfo& operation : component->GetType().Operations()) {
            // Accepts any number and type of arguments, so one lambda fits the different callback
            // shapes below. The requests are repeated for each operation because earlier messages
            // may have used them up, and a handler with nobody waiting might return before it
            // reads the text.
            auto wait = [](auto&&...) {};
            Sdk().GetCDKeyData("c", wait);
            Sdk().downloadGameArchiveFile("k", "", wait);
            Sdk().UpdateNickName("n", "", wait);
            Sdk().GetTotelPriceFromServer({}, {}, wait);
            for (const char* text : said) component->Run(operation.name, std::string(text));
            component->Run(operation.name, deep);
            told++;
        }
    EXPECT_GE(told, 40);
    Frames(2);
    EXPECT_EQ(LPayment::Instance()->TotalPay(), 0);
}

// Uses the fixture that has not started yet, because the first listener and the phone's replies
// must be in place before Start.
TEST_F(SdkTest, StartsThePhoneAndTellsEveryListener) {
    int early = 0, late = 0;
    LTolvane::OnInit.Add([&] { early++; });
    phone->On(kSdkApi, "getChannelId", [](auto&) { return PhoneValue("2000000"); });
    // Answers from inside doInit, to the object named in the second argument, so the start must
    // cope with a result that arrives before the call has returned.
    phone->On(kSdkApi, "doInit", [](const PhoneArguments& a) {
        Bridge::Send(PhoneText(a[1]), "OnResult", "1");
        return PhoneValue();
    });
    Start();
    EXPECT_EQ(LastCall("initAPIT"), "CurrentActivity,#307,");
    EXPECT_EQ(LBaseData::gameChannel, LGameChannel::联通);
    EXPECT_EQ(early, 1);
    // Start itself does not ask for the package list; the next frame does, and in that frame the
    // listeners also hear the second time.
    EXPECT_EQ(phone->Count("getPacksListT"), 0);
    World::Frame(0.02f);
    EXPECT_EQ(early, 2) << "the account's start is told once more";
    EXPECT_EQ(LastCall("getPacksListT"), "onGotPackageListData");
    // A listener added after the event is called at once, so latecomers need not check whether the
    // start is over.
    LTolvane::OnInit.Add([&] { late++; });
    EXPECT_EQ(late, 1);
    EXPECT_EQ(Sdk().UID(), "777");
}

TEST_F(StartedSdkTest, ServerParametersAddUpAndBadRepliesHarmNothing) {
    int raised = 0;
    LTolvane::OnGotPackageListData.Add([&] { raised++; });
    Tell("onGotPackageListData",
         R"({"status":1,"param":{"k":12,"t":true,"off":"0","word":"abc","channelIcon":"2","appLog":3}})");
    // Getters convert the stored value and fall back on the caller's default where that fails:
    // "word" is no number, so 5 comes back, and no truth value, so true does. JSON true reads as
    // the text "True".
    EXPECT_EQ(LBaseData::GetServerParamI("k", 5), 12);
    EXPECT_EQ(LBaseData::GetServerParamI("word", 5), 5);
    EXPECT_EQ(LBaseData::GetServerParamS("t", ""), "True");
    EXPECT_FALSE(LBaseData::GetServerParamB("off", true));
    EXPECT_TRUE(LBaseData::GetServerParamB("word", true));
    EXPECT_TRUE(LBaseData::isOpenChannelIcon);
    EXPECT_EQ(LPlayerUtils::GetInt("appLog", 0), 3);

    std::string good = LBaseData::serverControlData;
    // These five replies still raise the event, which makes 1 + 5 = 6, but they must leave the
    // stored text of the good reply as it was.
    for (const char* bad :
         {"[]", "null", "{\"status\":0,\"param\":{\"k\":1}}", "{\"status\":1,\"param\"", "\x80\xff"})
        Tell("onGotPackageListData", bad);
    EXPECT_EQ(raised, 6);
    EXPECT_EQ(LBaseData::serverControlData, good);
    Tell("onGotPackageListData", "");
    EXPECT_EQ(raised, 6) << "an empty reply is no news";
    // Parameters merge into the earlier ones in order, up to the first null. So a becomes 1, c is
    // not read, channelIcon 0 does not close the icon, and k keeps the 12 of the first reply.
    Tell("onGotPackageListData", R"({"status":1,"param":{"a":1,"b":null,"c":3,"channelIcon":0}})");
    EXPECT_EQ(LBaseData::GetServerParamI("a", 0), 1);
    EXPECT_EQ(LBaseData::GetServerParamI("c", 0), 0) << "the rest after a null is left out";
    EXPECT_TRUE(LBaseData::isOpenChannelIcon);
    EXPECT_EQ(LBaseData::GetServerParamI("k", 0), 12);
}

TEST_F(StartedSdkTest, EachRequestNamesItsHandlerAndOnlyTheNewestCallerHears) {
    using Text = LTolvane::TextCallback;
    struct Case {
        const char* method;
        const char* arguments;
        const char* handler;
        std::function<void(LTolvane&, Text)> ask;
    };
    const Case cases[] = {
        {"addPvpScoreT", "1,1200,5,1180,", "OnAddPvpScoreResult",
         [](auto& s, Text c) { s.addPvpScore(true, 1200, 5, 1180, c); }},
        {"getPvpUserListT", "", "OnGetPvpUserListResult", [](auto& s, Text c) { s.getPvpUserList(c); }},
        {"getPvpRankT", "50,", "OnGetPvpRankResult", [](auto& s, Text c) { s.getPvpRank(50, c); }},
        {"getPvpUserDataT", "9,", "OnGetPvpUserDataResult",
         [](auto& s, Text c) { s.getPvpUserData("9", c); }},
        {"save3V3ScoreT", "0,7,", "OnSave3V3ScoreResult",
         [](auto& s, Text c) { s.save3V3Score(false, 7, c); }},
        {"get3V3RankT", "#50,", "OnGet3V3RankResult", [](auto& s, Text c) { s.get3V3Rank(50, c); }},
        {"get3V3RandomByRangeT", "", "OnGet3V3RandomByRangeResult",
         [](auto& s, Text c) { s.get3V3RandomByRange(c); }},
        {"get3V3Top10T", "", "OnGet3V3Top10Result", [](auto& s, Text c) { s.get3V3Top10(c); }},
        {"getAllRanksT", "5,", "OnGetAllRanksResult", [](auto& s, Text c) { s.getAllRanks("5", c); }},
        {"setAllRanksT", "5,88,", "OnSetAllRanksResult",
         [](auto& s, Text c) { s.setAllRanks("5", "88", c); }},
        {"checkHeartT", "", "OnCheckHeartResult", [](auto& s, Text c) { s.checkHeart(c); }},
        {"delMailT", "a|b|c,", "OnDelMailResultCallback",
         [](auto& s, Text c) { s.delMail({"a", "b", "c"}, c); }},
        {"getActivityPageData", "", "OnGotActivityPageData",
         [](auto& s, Text c) { s.GetActivityPageData(c); }},
    };
    for (const Case& c : cases) {
        // Two requests are open, so two answers are accepted, and both go to the second caller
        // because it replaced the first. "three" finds no open request and is dropped.
        std::vector<std::string> first, second;
        c.ask(Sdk(), [&](const std::string& r) { first.push_back(r); });
        c.ask(Sdk(), [&](const std::string& r) { second.push_back(r); });
        EXPECT_EQ(LastCall(c.method), std::string(c.arguments) + c.handler);
        for (const char* reply : {"one", "two", "three"}) Tell(c.handler, reply);
        EXPECT_TRUE(first.empty()) << c.method;
        EXPECT_EQ(second, (std::vector<std::string>{"one", "two"}))
            << c.method << ": an answer nobody asked for is dropped";
    }
    phone->ClearCalls();
    Sdk().delMail({}, nullptr);
    EXPECT_EQ(phone->Count("delMailT"), 0);

    std::string paid;
    // Dates go out as year, month and day without separators, padded with zeros: 5 March 2017
    // becomes 20170305. Of the reply, the caller gets just date_sum_pay, as text.
    Sdk().GetTotelPriceFromServer(DateTime(2017, 3, 5), DateTime(2017, 12, 25), [&](auto& r) { paid = r; });
    EXPECT_EQ(LastCall("getTotelPriceT"), "20170305,20171225,OnGotTotelPriceFromServer");
    Tell("OnGotTotelPriceFromServer", R"({"data":{"date_sum_pay":12.5}})");
    EXPECT_EQ(paid, "12.5");

    std::string refused = "none";
    // The error is turned into an empty reply before checkHeart returns. Starting from "none"
    // tells that reply apart from no reply at all.
    phone->On(kSdkApi, "checkHeartT", [](auto&) -> PhoneValue { throw PhoneError("no"); });
    Sdk().checkHeart([&](auto& r) { refused = r; });
    EXPECT_EQ(refused, "") << "a call that fails is answered, so that nobody waits for ever";
}

// These three requests keep a queue: an answer belongs to the caller who has waited longest,
// unlike the newest-caller rule of the table above.
TEST_F(StartedSdkTest, WhereAnAnswerBringsASaveItFindsWhoAskedForIt) {
    using Text = LTolvane::TextCallback;
    const struct {
        const char* method;
        const char* handler;
        std::function<void(LTolvane&, Text)> ask;
    } cases[] = {
        {"gameArchiveT", "OnGameArchiveResult",
         [](auto& s, Text c) { s.GameArchive("{}", [c](bool, const std::string& reply) { c(reply); }); }},
        {"getgameArchiveT", "OnGetGameArchiveResult", [](auto& s, Text c) { s.getGameArchive("1|4", c); }},
        {"getArchiveStatusT", "OnGetArchiveStatusResult", [](auto& s, Text c) { s.getArchiveStatus(1, c); }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.method);
        std::string heard;
        for (const char* who : {"a", "b", "c"}) {
            c.ask(Sdk(), [&heard, who](const std::string& reply) { heard += who + reply + " "; });
            Wait(16);  // longer than the patience of those whose newest caller hears
        }
        EXPECT_EQ(LastCall(c.method).substr(LastCall(c.method).rfind(',') + 1), c.handler);
        for (const char* reply : {"1", "2"}) Tell(c.handler, reply);
        EXPECT_EQ(heard, "a1 b2 ");
        // Answers 1 and 2 went to a and b, which leaves c waiting until its patience ends and it
        // gets an empty reply. Since a was still served after three waits of 16, kForARequest must
        // stay above 48 for this test to hold.
        Wait(Patience::kForARequest);
        EXPECT_EQ(heard, "a1 b2 c ") << "one that stays unanswered has failed";
        c.ask(Sdk(), [&](const std::string& reply) { heard += "d" + reply; });
        // "3" counts as the overdue answer to c and is swallowed, so d hears "4". Without that, d
        // would be given the save meant for c.
        Tell(c.handler, "3");
        Tell(c.handler, "4");
        EXPECT_TRUE(heard.ends_with("d4")) << heard << ": a late answer is nobody else's";

        heard.clear();
        phone->On(kSdkApi, c.method, [](auto&) -> PhoneValue { throw PhoneError("no"); });
        c.ask(Sdk(), [&](const std::string& reply) { heard += "refused" + reply; });
        EXPECT_EQ(heard, "refused");
    }
}

/// Codes "a" and "b" bring the same. A capital is the answer that this code was used already, "-" an empty
/// one.
TEST_F(StartedSdkTest, EachCodeBringsItsGoodsOnceWhateverBecomesOfTheAnswers) {
    // In the heard column + is success and - failure, and one answer speaks for both requests of
    // the same code. For "aa" with "Aa", the used-up answer gives a-a-, then the good one gives
    // a+a+ with a single grant. For "ab" with "bb", b is paid once and a is left open, as the
    // answer names its code. For "ab" with "-ab", the empty reply names nobody and fails a, the
    // oldest, which still succeeds when its real answer comes.
    const struct {
        const char *sent, *answers, *heard;
        size_t grants;
    } cases[] = {{"ab", "ab", "a+b+", 2},   {"ab", "ba", "b+a+", 2},  {"ab", "aabb", "a+b+", 2},
                 {"ab", "bb", "b+", 1},     {"aa", "aaA", "a+a+", 1}, {"aa", "Aa", "a-a-a+a+", 1},
                 {"ab", "-ab", "a-a+b+", 2}};
    for (auto& c : cases) {
        const std::string number = std::to_string(&c - cases);  // the same answer pays a code once
        std::string heard;
        game->rewards.clear();
        for (const char* code = c.sent; *code; code++)
            Sdk().GetCDKeyData(*code + number, [&heard, code](bool ok, auto&) {
                heard += *code;
                heard += ok ? '+' : '-';
            });
        for (const char* answer = c.answers; *answer; answer++) {
            if (*answer == '-') {
                Tell("OnGotCDKeyData", "");
                continue;
            }
            // Codes carry the row's index, so a in row 2 is sent as "a2". A lower-case letter
            // equals code[0] and yields the successful reply; a capital differs and yields status
            // 3.
            const std::string code = static_cast<char>(std::tolower(*answer)) + number;
            Tell("OnGotCDKeyData", (code[0] == *answer ? R"({"status":1,"data":["1_7_2"],"cdkey":")"
                                                       : R"({"status":3,"data":null,"cdkey":")") +
                                       code + "\"}");
        }
        EXPECT_EQ(heard, c.heard) << c.sent << " " << c.answers;
        EXPECT_EQ(game->rewards.size(), c.grants) << c.sent << " " << c.answers;
        // The callbacks hold a reference to this row's heard, so open requests must end before it
        // goes out of scope. It also keeps them from taking answers of the next row.
        Wait(Patience::kForARequest + 2);  // what is still open has failed
    }
}

TEST_F(StartedSdkTest, TwoCodesBringTheirGoodsHoweverLateTheFirstIs) {
    std::string heard;
    for (const char* code : {"a", "b"}) {
        Sdk().GetCDKeyData(code, [&heard, code](bool ok, auto&) { heard += ok ? code : "-"; });
        Wait(16);
    }
    // Three identical replies without a cdkey: the first pays a, the second pays b and the third
    // finds nobody. Equal text alone must not be taken for a copy here, since two codes may bring
    // the same goods.
    for (int answer = 0; answer < 3; answer++) Tell("OnGotCDKeyData", R"({"status":1,"data":["1_7_2"]})");
    EXPECT_EQ(heard, "ab") << "without their names, the codes are answered in order";
    EXPECT_EQ(game->rewards.size(), 2u);
}

TEST_F(StartedSdkTest, ACodeThatIsEnteredAgainIsNotPaidByACopyOfItsAnswer) {
    std::string heard;
    // Two requests meet three answers, the second being a copy of the first. The result must be
    // one success, one failure and one grant, although the code was asked for again before the
    // copy came.
    for (const char* status : {"1", "1", "3"}) {
        if (*status == '1') Sdk().GetCDKeyData("CODE", [&](bool ok, auto&) { heard += ok ? 'y' : 'n'; });
        Tell("OnGotCDKeyData", std::string(R"({"data":["1_7_2"],"cdkey":"CODE","status":)") + status + "}");
    }
    EXPECT_EQ(heard, "yn");
    EXPECT_EQ(game->rewards.size(), 1u);
}

// Each call to createCallback makes an object of its own whose name is the reply address. Two made
// in the same tick with the same tag must therefore get different names, or one would take the
// other's answer.
TEST_F(StartedSdkTest, OneShotAnswersReachTheirOwnCallerAlsoWithinOneTick) {
    std::vector<std::string> names, heard;
    for (const char* who : {"a", "b"}) {
        auto receiver = Sdk().createCallback(
            "tag", LTolvane::TextCallback([&heard, who](auto& r) { heard.push_back(who + r); }));
        names.push_back(receiver->Owner().Name());
    }
    EXPECT_TRUE(names[0].starts_with("tag_Result_Callback_6"));
    // Sends b's answer before a's, then both again. The order heard follows the answers, and the
    // second round is ignored because a receiver serves once.
    for (int again = 0; again < 2; again++)
        for (int i : {1, 0}) Bridge::Send(names[i], "OnResult", std::to_string(i));
    World::Frames(2);
    EXPECT_EQ(heard, (std::vector<std::string>{"b1", "a0"}));
    EXPECT_FALSE(World::FindObject(names[0]));
    EXPECT_FALSE(Sdk().createCallback("tag", LTolvane::TextCallback()));
}

TEST_F(StartedSdkTest, ServerRewardsSkipWhatIsMalformedAndReportTheRest) {
    game->level = 25;
    // Rows read kind_id_amount. Three take effect: four of item 7, three levels for item 7, and
    // stages up to 30, which the tip counts as 5 because the player is at 25. "3_1_20" lies behind
    // the player and changes nothing. The other rows are too short, no text, or of an unknown item
    // or kind, and are skipped without stopping the rest.
    Tell("addUserItem",
         R"({"status":1,"data":["1_7_4","oops","2_7_3","1_7",5,"1_99_1","3_1_20","3_1_30","9_1_1"]})");
    EXPECT_EQ(game->changes, (std::vector<std::string>{"item 7 4", "level 7 3", "open 30 0"}));
    ASSERT_EQ(game->tips.size(), 1u);
    EXPECT_EQ(game->tips[0], "恭喜你获得顶级经验芯片x4\n恭喜你升级顶级经验芯片 x 3级\n恭喜你解锁了5关卡\n");
    EXPECT_EQ(game->rewards.size(), 1u);
    EXPECT_EQ(LItemManager::Instance().GetItemDataString(), "7_4_4,");

    // Item 7 stands at 4, so the first message leaves 1. The second would need 3 and is refused
    // whole rather than lowering the count to 0.
    Tell("reduceUserItems", "7_3");
    Tell("reduceUserItems", "7_3");
    Tell("reduceUserItems", "x");
    EXPECT_EQ(LItemManager::Instance().GetItem(7)->Count(), 1);
    for (const char* bad : {"", "{", "[1]", "{\"status\":0}", "{\"status\":1,\"data\":5}"})
        Tell("AddItem", bad);
    EXPECT_EQ(game->rewards.size(), 1u);
}

TEST_F(StartedSdkTest, ALostAnswerLeavesNoRoomForADoubledOne) {
    int answers = 0;
    // The first request has no callback but still takes its place in the queue. It uses up one
    // copy of the answer, so the second caller hears once, not twice.
    Sdk().getArchiveStatus(1, {});
    Wait(20);
    Sdk().getArchiveStatus(1, [&](auto&) { answers++; });
    for (int copy = 0; copy < 2; copy++) Tell("OnGetArchiveStatusResult", "{}");
    EXPECT_EQ(answers, 1);
}

TEST_F(StartedSdkTest, ALostAnswerSpoilsOneFurtherRequestAtMost) {
    std::string heard;
    auto ask = [&](const char* answer) {
        Sdk().getArchiveStatus(1, [&](auto& reply) { heard += reply.empty() ? "-" : reply; });
        if (*answer) Tell("OnGetArchiveStatusResult", answer);
        Wait(Patience::kForARequest + 2);
    };
    // The first request times out, and "a" is then taken for its late answer, so the second
    // request times out too. That debt is not carried further: "b" and "c" reach their own
    // callers, giving "--bc".
    for (const char* answer : {"", "a", "b", "c"}) ask(answer);
    EXPECT_EQ(heard, "--bc");
}

TEST_F(StartedSdkTest, ACodeThatWasGivenUpStillGrantsOnceWhenItsAnswerComes) {
    std::string heard;
    auto note = [&](bool ok, auto&) { heard += ok ? "y" : "n"; };
    Sdk().GetCDKeyData("CODE", note);
    Wait(Patience::kForARequest + 2);
    Sdk().GetCDKeyData("CODE", note);
    // No reply names its code here. The first n is the timeout and the second is status 3; the
    // success that follows is still honoured, and its copy grants nothing. Status may be a number
    // or the text "1".
    Tell("OnGotCDKeyData", R"({"status":3,"msg":"used"})");
    for (int copy = 0; copy < 2; copy++) Tell("OnGotCDKeyData", R"({"status":"1","data":["1_7_2"]})");
    EXPECT_EQ(heard, "nny");
    EXPECT_EQ(game->rewards.size(), 1u);
}

TEST_F(StartedSdkTest, ARedeemCodeGrantsOnceHoweverOftenItIsAnswered) {
    std::vector<std::pair<bool, std::string>> results;
    auto note = [&](bool ok, const std::string& reply) { results.emplace_back(ok, reply); };
    Sdk().GetCDKeyData("CODE", note);
    EXPECT_EQ(LastCall("getCDKeyT"), "CODE,OnGotCDKeyData");
    std::string reply = R"({"status":"1","data":["1_7_2"]})";
    Tell("OnGotCDKeyData", reply);
    Tell("OnGotCDKeyData", reply);
    EXPECT_EQ(results, (std::vector<std::pair<bool, std::string>>{{true, reply}}));
    // The caller gets the reply unchanged, while the game gets it with a "from" field added.
    EXPECT_EQ(game->rewards, (std::vector<std::string>{R"({"status":"1","data":["1_7_2"],"from":"cdkey"})"}));
    for (const char* bad : {"", "{\"status\":1", "{\"status\":2}"}) {
        Sdk().GetCDKeyData("CODE", note);
        Tell("OnGotCDKeyData", bad);
        EXPECT_FALSE(results.back().first);
    }
    EXPECT_EQ(game->rewards.size(), 1u);

    Device::SetNetwork(false);
    Sdk().GetCDKeyData("CODE", note);
    EXPECT_EQ(results.back().second, "网络异常");
    EXPECT_EQ(game->tips.back(), "网络异常，请检查你的网络！");
    Sdk().UpdateNickName("Ann", "", note);
    EXPECT_EQ(results.back().second, "网络无连接");
}

TEST_F(StartedSdkTest, RenamingTellsWhatWasWrong) {
    std::string heard;
    // Only the fourth reply is a success. The one after it fails, yet the nickname still counts as
    // modified, so a failed attempt does not undo an earlier rename.
    for (const char* reply : {"", "{\"status\":0}", "{\"status\":2}", "{\"status\":\"1\"}", "no"}) {
        Sdk().UpdateNickName("Ann", "1", [&](bool ok, auto&) { heard += ok ? "y" : "n"; });
        Tell("IsNameOK", reply);
    }
    EXPECT_EQ(heard, "nnnyn");
    EXPECT_EQ(game->tips, (std::vector<std::string>{"用户名带有敏感词，请重新输入！"}));
    EXPECT_TRUE(Sdk().IsNicknameMofifed());
}

TEST_F(StartedSdkTest, ASecondDiscountLeavesTheFirstOnesRewardAlone) {
    std::string first, second;
    // The second discount is refused at once because the first is still running, so the phone last
    // saw charge 3 and the reward text of the first must not be overwritten. Of the doubled result
    // one counts: "1_7_5" gives five of item 7 and "3_0_2" opens two stages, with nothing from
    // "1_7_100".
    Sdk().CallDiscount(R"({"chargeId":3,"data":"1_7_5,3_0_2","reqCode":1})",
                       [&](bool paid) { first = paid ? "paid" : "no"; });
    Sdk().CallDiscount(R"({"chargeId":9,"data":"1_7_100","reqCode":2})",
                       [&](bool paid) { second = paid ? "paid" : "no"; });
    EXPECT_EQ(second, "no");
    EXPECT_EQ(LastCall("doCharge"), "#3");
    Bridge::Send("JavaInterface", "handleResult", "1");
    Bridge::Send("JavaInterface", "handleResult", "1");
    World::Frame(0.02f);
    EXPECT_EQ(first, "paid");
    EXPECT_EQ(game->changes, (std::vector<std::string>{"item 7 5", "open 2 1"}));
}

TEST_F(StartedSdkTest, WithoutAPhoneEverythingStillAnswersOrStaysQuiet) {
    for (DeviceKind kind : {DeviceKind::Editor, DeviceKind::Other, DeviceKind::IPhone}) {
        Device::SetKind(kind);
        // The world is rebuilt after the kind is set, so that the start itself runs on the new
        // device.
        World::Clear();
        Start();
        bool editor = kind == DeviceKind::Editor;
        EXPECT_EQ(Sdk().UID(), editor ? "PC_UID" : "******");
        std::string activity = "none", total = "none", reset = "none";
        Sdk().GetActivityPageData([&](auto& r) { activity = r; });
        Sdk().resetUserArchives([&](auto& r) { reset = r; });
        Sdk().GetTotelPriceFromServer({}, {}, [&](auto& r) { total = r; });
        EXPECT_EQ(activity + reset, "");
        // Here the editor makes up a total of 10 and the other kinds leave the callback uncalled,
        // whereas the two requests above get an empty reply on all three.
        EXPECT_EQ(total, editor ? "10" : "none");
        EXPECT_FALSE(Sdk().ShowActivityPage(true));
        EXPECT_EQ(game->tips.back(), "活动暂未开启，敬请期待");
        EXPECT_EQ(Sdk().getGameArchivePath() + Sdk().DesEncrypt("x") + Sdk().getBasicWebParams(), "");
        Sdk().getPackageListData();
        Sdk().downloadGameArchiveFile("k", "", nullptr);
        Sdk().uploadGameArchiveFile(1, "", nullptr);
        Sdk().RestartGame();
        World::Frames(3);
    }
}

}  // namespace
