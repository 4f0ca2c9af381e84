/*
 * Checks what the game reports to the phone and how it takes the phone's messages back. Outgoing
 * calls are recorded by the fixture's phone and compared as text, order included; incoming ones
 * are sent by hand with Tell or Bridge::Send, after which callbacks or stored values are examined.
 * Around this core the tests cover page tracking, event dispatch, the choice of a channel adapter,
 * rank replies and the forms posted in the editor. Much of the state sits in single instances and
 * static fields, so the steps within a test build on each other and can't be reordered freely.
 */
#include "SdkTest.h"
#include "chat/GameCenter.h"
#include "engine/net/WebRequest.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "sdk/KXSDKManager.h"
#include "sdk/log/LLog.h"
#include "sdk/log/LLogPageManager.h"
#include "sdk/log/LStepLoggerManager.h"
#include "sdk/log/LUILogCollect.h"
#include "sdk/pay/LItemManager.h"
#include "sdk/ranks/LCommonRank.h"
#include "shell/LLogPage.h"

namespace {

// Fixture for a started SDK whose record of phone calls begins empty.
class Telemetry : public StartedSdkTest {
protected:
    void SetUp() override {
        StartedSdkTest::SetUp();
        // Starting the SDK makes calls of its own; they are dropped here so that they don't appear
        // in the first comparison.
        phone->ClearCalls();
    }
    /// Everything the log class was told, in order.
    std::string Sent() {
        // Writes each call as its name and arguments, closed by a semicolon. Reading also empties
        // the record, including calls to other classes, so each use covers the time since the last
        // one and later counts can't see what came before.
        std::string text;
        for (auto& call : phone->Calls()) {
            if (call.className != "com.tolv.gamecenter.sdk.offline.api.LogAPI") continue;
            text += call.operation;
            for (auto& a : call.arguments) text += " " + PhoneText(a);
            text += ";";
        }
        phone->ClearCalls();
        return text;
    }
};

TEST_F(Telemetry, RecordsAreBuiltFieldByField) {
    LLogSender& log = Sdk().logSender;
    log.SendPageLog(true, "a", "b", "c");
    EXPECT_EQ(
        Sent(),
        "initLogT 8;setPageType 1;setPageFrom a;setPageTo b;setPageRemark c;sendLogT 8 OnSendLogResult;");
    // The hero field joins a number for the reason with the item: 0_5 here for UpgradeItem and
    // item 5, 1_9 further down for BuyItem and item 9.
    log.send307ConsumeLog(LPayReason::UpgradeItem, 5, 3, 2, 10, 4, 7);
    EXPECT_EQ(Sent(),
              "initLogT 2;setConsumeCardNum 2;setConsumeItemId 5;setConsumeHeroId 0_5;setConsumeDiamondNum 3;"
              "setConsumeDistance 10;setConsumeMaxLevel 4;setConsumePath 7;sendLogT 2 OnSendLogResult;");
    // The arguments are distinct numbers, so a swapped pair would show: the result 1 is written
    // fifth, and the time 8 goes ahead of the path 7.
    log.send307PlayLog(1, 2, 3, 4, 5, "5001_5003", 7, 8);
    EXPECT_EQ(Sent(),
              "initLogT 1;setDeathItemCosts 2;setDeathRevieveCount 3;setDeathRoadName 4;setDeathResult 1;"
              "setDeathDiamondNum 5;setDeathItems 5001_5003;setDeathGameTime 8;setDeathPath 7;sendLogT 1 "
              "OnSendLogResult;");
    // Fractions are cut off, not rounded: distance 2.9 becomes 2 and score 3.9 becomes 3.
    log.sendPlayLog(true, 1, 2.9f, 3.9f, 4, 5);
    EXPECT_EQ(Sent(),
              "initLogT 1;setDeathScore 3;setDeathDistance 2;setDeathRoadName 3;setDeathRevieveCount 1;"
              "setDeathCoinCollection 5;setDeathGameTime 4;setDeathResult 1;sendLogT 1 OnSendLogResult;");

    LItemManager& store = LItemManager::Instance();
    // Stocks 50 so that 20 can be used. Passing no log record means no report, so the text below
    // holds the use alone.
    store.DealChangeItem(1, 50, nullptr);
    store.UseItem(1, 20, LogData::Get(LPayReason::BuyItem, 9, 1, 3));
    EXPECT_EQ(Sent(),
              "initLogT 2;setConsumeHeroId 1_9;setConsumeCardNum 1;setConsumeItemId 9;setConsumeDistance 3;"
              "setConsumeDiamondNum 20;setConsumePath 3;setConsumeMaxLevel 10;sendLogT 2 OnSendLogResult;");

    // Without a network the play record is dropped, while the product record is still handed to
    // the phone.
    Device::SetNetwork(false);
    log.send307PlayLog(1, 2, 3, 4, 5, "", 7, 8);
    EXPECT_EQ(Sent(), "");
    log.send307ProductLog(2, "1", "5", "9");
    EXPECT_EQ(Sent(),
              "initLogT 5;setOutPutType 2;setOutPutItems 1;setOutPutParam 5;setOutPutParam2 9;sendLogT 5 "
              "OnSendLogResult;");
    // Flags may come as numbers or as number texts. The second message holds no usable number and
    // must leave the list of the first as it was.
    Tell("onGotInitLog", R"({"status":"1","data":[1,0,"1"]})");
    Tell("onGotInitLog", R"({"status":"1","data":["x"]})");
    EXPECT_EQ(log.logsFlag, (std::vector<int>{1, 0, 1}));
}

TEST_F(Telemetry, TheTopPageIsWhatIsShownLast) {
    LLogPageManager& pages = *LLogPageManager::Instance();
    // -1 is the answer before a page was ever shown; once the last page has closed it is 0.
    EXPECT_EQ(pages.TopPageId(), -1);
    std::vector<Ref<Object>> shown;
    // Id 20 appears twice, because two open pages may share an id and closing one must not lose
    // the other.
    for (int id : {10, 20, 30, 20}) {
        Ref<Object> page = Object::MakeOff("page");
        // The id is filled in while the object is off, so that it is there when the page reports
        // itself on being switched on.
        page->Add<LLogPage>()->pageId = id;
        page->SetOn(true);
        shown.push_back(page);
    }
    // With -2 as the page the record takes the one on top, here 20.
    EXPECT_EQ(LogData::Get(LPayReason::BuyItem, 1, 1, -2)->pageName, 20);
    // The list is 10, 20, 30, 20. Closing the last page removes the first 20 and leaves 10, 30,
    // 20, so the top doesn't change. Closing the other 20 leaves 10, 30.
    shown[3]->SetOn(false);
    EXPECT_EQ(pages.TopPageId(), 20) << "the first 20 in the list went";
    shown[1]->SetOn(false);
    EXPECT_EQ(pages.TopPageId(), 30);
    shown[2]->SetOn(false);
    EXPECT_EQ(pages.TopPageId(), 10);
    shown[0]->SetOn(false);
    EXPECT_EQ(pages.TopPageId(), 0);
    EXPECT_EQ(LastCall("setMapid"), "#0");
    // Four pages went on and off, eight switches in all, and each page is logged once.
    EXPECT_EQ(phone->Count("writePageLog"), 4);
}

TEST_F(Telemetry, ListenersMayComeAndGoWhileAnEventIsHandedOut) {
    std::string heard;
    // Makes a listener that notes its name and may then do something more. Each is an object of
    // its own, which is what removal goes by.
    auto make = [&](const char* name, std::function<void()> more = {}) {
        return std::make_shared<Callback<void*, const LGameEvent&>>(
            [&heard, name, more](void*, const LGameEvent&) {
                heard += name;
                if (more) more();
            });
    };
    LGameDataChanedEvent event(1);
    OnEvent late = make("late "), last = make("last ");
    // Changes the list in the middle of a dispatch: "last" is still called in that round and
    // "late" is not, and both changes show in the next.
    OnEvent first = make("first ", [&] {
        LGameEventDispatcher::addListener(event._TAG, late);
        LGameEventDispatcher::removeListener(event._TAG, last);
    });
    // "first" is added twice but heard once, so a listener that is already there isn't added
    // again. The same holds for "late", which each later round adds anew.
    for (auto& l : {first, first, last}) LGameEventDispatcher::addListener(event._TAG, l);
    LGameEventDispatcher::dispatcherEvent(nullptr, &event);
    EXPECT_EQ(heard, "first last ");
    heard.clear();
    LGameEventDispatcher::dispatcherEvent(nullptr, &event);
    EXPECT_EQ(heard, "first late ");

    // No dispatch is running here, so this removal works at once and "first" is missing from what
    // is heard below.
    LGameEventDispatcher::removeListener(event._TAG, first);
    OnEvent broken = make("broken ", [] { throw std::runtime_error("x"); });
    LGameEventDispatcher::addListener(event._TAG, broken);
    EXPECT_THROW(LGameEventDispatcher::dispatcherEvent(nullptr, &event), std::runtime_error);
    // The exception kept the dispatch from ending, so this removal is merely noted. The next round
    // still calls "broken" and throws again.
    LGameEventDispatcher::removeListener(event._TAG, broken);
    heard.clear();
    EXPECT_THROW(LGameEventDispatcher::dispatcherEvent(nullptr, &event), std::runtime_error);
    EXPECT_EQ(heard, "late broken ") << "the removal waits for a dispatch that ends";
}

TEST_F(Telemetry, ChannelsHaveTheirAdapters) {
    KXSDKManager& manager = *KXSDKManager::Instance();
    // Symbol, expected channel and the login call its adapter makes; an empty name means that no
    // particular call is expected.
    const std::tuple<const char*, LGameChannel, const char*> cases[] = {
        {"QQ", LGameChannel::腾讯专版, ""},
        {"Tencent", LGameChannel::腾讯, ""},
        {"LETV", LGameChannel::乐视, "leShiLogin"},
        {"momo", LGameChannel::陌陌包, "momoLogin"},
        {"qihoo", LGameChannel::奇虎360, "isLandScapeLogin"},
        {"", LGameChannel::默认, ""}};
    // Makes these classes known to the phone with an empty result for every operation, so that the
    // adapters' calls are recorded.
    for (const char* name : {"com.tolv.leshisdk.api.LeShiSDKAPI", "com.tolv.momosdk.api.MomoSdkApi",
                             "com.tolv.sdk360.api.SDK360API"})
        phone->On(name, "*", nullptr);
    for (auto& [symbol, channel, login] : cases) {
        phone->ClearCalls();
        // Initialize picks the adapter by this symbol, so it has to be set first.
        manager.scriptDefineSymbol = symbol;
        manager.Initialize();
        EXPECT_EQ(LBaseData::gameChannel, channel);
        manager.sdkInstance->Login();
        manager.sdkInstance->OnGamePause();
        EXPECT_EQ(*login ? phone->Count(login) : 1, 1) << symbol;
    }
    std::string logins;
    LTolvane::OnChannelLoginListener.Add([&](bool ok) { logins += ok ? "y" : "n"; });
    // The first channel reports "1" for success and anything else tried here fails; for the other
    // one the arrival of its message is the success, even with an empty text.
    Tell("LeShiLoginStatus", "1");
    Tell("LeShiLoginStatus", "x");
    Tell("LoginQHSuccess", "");
    EXPECT_EQ(logins, "yny");
}

TEST_F(Telemetry, RankServicesAnswerWithBoardsOrDefaults) {
    EXPECT_TRUE(errors.empty() || errors.back().find("SDKLinkUI") == std::string::npos);
    std::string idle = "none";
    // Replies are addressed to an object named "SDKLinkUI". While it does not exist, the request
    // is answered at once with an empty text.
    LCommonPVPRank::Instance()->GetPvpArchive("1", [&](auto& r) { idle = r; });
    EXPECT_EQ(idle, "") << "no link object, no phone";
    Object::Make("SDKLinkUI");
    std::string set;
    // The caller gives one score; the call carries -1 for the second one, and the reply without
    // that field yields -1 as well.
    LCommonRank::Instance()->SetRanks(
        "t", 88, "{}", [&](float a, float b, auto&) { set = NumberText(a) + " " + NumberText(b); });
    EXPECT_EQ(LastCall("setRanksT"), "t,88,-1,{},OnSetRanksCallback");
    Bridge::Send("SDKLinkUI", "OnSetRanksCallback", R"({"data":{"score":88}})");
    World::Frame(0.02f);
    EXPECT_EQ(set, "88 -1");
    // The 5 is no record and is skipped, which leaves two ranks. The score "x" reads as 0, and a
    // missing extra score as -1.
    CommonRankData board = CommonRankData::ParseCommonRankData(
        R"({"myRank":{"uid":7,"rank":3,"score":120},"data":[{"uid":"a","score":"x"},5,{"uid":"b"}]})");
    EXPECT_EQ(board.myRank->rankNum, 3);
    EXPECT_EQ(board.myRank->scoreExt, -1);
    ASSERT_EQ(board.ranks.size(), 2u);
    EXPECT_EQ(board.ranks[0].score, 0);
    // Broken JSON gives a board without an own rank instead of an exception.
    EXPECT_FALSE(CommonRankData::ParseCommonRankData("{\"myRank\":").myRank);

    std::string common;
    // The request waits for the reply with its own action code. Another code, an empty text and a
    // list pass by without using up the callback, which then hears the last reply once.
    LCommonPVPRank::Instance()->getCommonPVPData("act", nullptr, [&](auto& r) { common += r; });
    for (const char* reply : {R"({"actionCode":"other"})", "", "[]", R"({"actionCode":"act"})"})
        Bridge::Send("SDKLinkUI", "OnGetCommonPVPDataCallback", reply);
    World::Frame(0.02f);
    EXPECT_EQ(common, R"({"actionCode":"act"})");
}

TEST_F(Telemetry, TheEditorPostsItsFormsInOrder) {
    Device::SetKind(DeviceKind::Editor);
    std::string sent;
    // Takes the place of the network: it writes down the address and the fields in their order and
    // returns a fixed reply.
    WebRequest::SetAnswerer(
        [&](const std::string& address, const WebRequest::Form& form, std::string& bytes, std::string&) {
            sent = address;
            for (auto& [name, value] : form) sent += " " + name + "=" + value;
            bytes = R"({"data":{"score":5}})";
            return true;
        });
    std::string heard = "none";
    Object::Make("test server")->Add<LServerTest>();
    // The fixed fields come first and the caller's follow sorted by name, so b, a becomes a, b.
    // The caller's "unlock" is added as a second field and does not replace the fixed one.
    LServerTest::Instance()->getFromServer_("ranks/x", {{"b", "2"}, {"a", "1"}, {"unlock", "3"}},
                                            [&](auto& r) { heard = r; });
    World::Frames(3);
    EXPECT_EQ(sent, "ranks/x channel_id=0000001 app_id=307 guid=PC_UID version=1 unlock=1 a=1 b=2 unlock=3");
    EXPECT_EQ(heard, R"({"data":{"score":5}})");
    // No callback is given; the form must go out all the same.
    Sdk().GetCDKeyData("KEY", nullptr);
    World::Frames(3);
    EXPECT_EQ(sent,
              "/grandtapir/getCDKey app_id=307 channel_id=0000001 data=package payLimit=0 uid= cdkey=KEY");
    // The answerer holds references to locals of this test, so it has to go before they do.
    WebRequest::SetAnswerer(nullptr);
}

TEST_F(Telemetry, SmallThingsKeepTheirWord) {
    // 5 is 1 + 4 with the 2 left out, so debug and errors are on and warnings are off.
    LLog::SetPrintLogTypes(static_cast<PrintLogLevel>(5));
    EXPECT_TRUE(LLog::isShownDebug && !LLog::isShownWarning && LLog::isShowError);
    // A file with rough edges: a blank first line, mixed line ends, a stray backslash inside 307
    // and a line without "=". The channel stays a text, so its leading zeros survive.
    Files::Write(data + "/package/kxsdk_res/config.txt",
                 "\r\nkx_appid=3\\07\r\nkx_channelid=0000042\nrest\n");
    LStepLoggerManager& steps = *LStepLoggerManager::Instance();
    steps.StartRoutine(steps.ReadConfig());
    World::Frames(4);
    EXPECT_EQ(steps.appId + " " + steps.channelId, "307 0000042");
    steps.SaveStepSaved(12);
    EXPECT_EQ(Preferences::GetInt("Step_Logger_120"), 1);
    EXPECT_TRUE(steps.IsStepSend(12));

    GameCenter::SetIOSAboard(true);
    // The flag is set, but it counts only on an iPhone: the same flag reads as true after the
    // device is switched.
    EXPECT_FALSE(GameCenter::iOSAboard());
    Device::SetKind(DeviceKind::IPhone);
    EXPECT_TRUE(GameCenter::iOSAboard());

    Device::SetKind(DeviceKind::Editor);
    LUILogCollect& collect = *Object::Make("log")->Add<LUILogCollect>();
    collect.ParseLog("bad", "NullReference", 3);
    // Same number as the call before, but this one leaves no trace in the file, so the text
    // decides what is stored.
    collect.ParseLog("fine", "somewhere", 3);
    std::string log;
    Files::Read(data + "/IMG/307/log.txt", log);
    EXPECT_EQ(log, "bad--------------NullReference--------------" + DateTimeText(Time::LocalDate()) + "\n\n");
}

}  // namespace
