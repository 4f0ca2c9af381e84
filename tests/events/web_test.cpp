// Web activities and gift codes.
#include "EventsRun.h"
#include "engine/ui/Controls.h"
#include "events/web/ui/DailyActivityManager.h"
#include "events/web/ui/Sign4399Window.h"
#include "save/PlayerDataManager.h"

using P = PanelName;

struct WebEvents : EventsRun {};

// The good list is a bare array, while the replies that must leave it alone fail in six ways: a
// status of 0, no data, empty data, an entry with nothing but an id, text cut short, and an array
// where an object belongs.
TEST_F(WebEvents, OnlyAGoodReplyReplacesTheList) {
    const std::string one =
        R"([{"image":"","id":7,"type":"2","small_type":0,"content":"A","url":"","reward":"","site":""}])";
    ActivitySystem::AnalyActivityJson(one);
    for (const char* reply : {R"({"status":0,"data":[]})", R"({"status":1})", R"({"status":1,"data":[]})",
                              R"({"status":1,"data":[{"id":"8"}]})", R"({"sta)", R"(["status"])"}) {
        ActivitySystem::AnalyActivityJson(reply);
        ASSERT_TRUE(ActivitySystem::HaveActivity()) << reply;
        // The id arrives as the number 7 and is kept as text. The type goes the other way, from
        // the text "2" to a number, so the reader has to accept both forms.
        EXPECT_EQ(ActivitySystem::HaveActivity()->front().id, "7") << reply;
    }
    EXPECT_EQ(ActivitySystem::HaveActivity()->front().type, 2);
    // Empty text is not treated like a bad reply: it drops the list, and HaveActivity then yields
    // nothing.
    ActivitySystem::AnalyActivityJson("");
    EXPECT_FALSE(ActivitySystem::HaveActivity());
}

TEST_F(WebEvents, APageIsLoadedForTheChosenActivity) {
    Begin();
    Tap("MainPanel/activityIcon");
    Tap("DailyActivity_Window/Cell1");
    Shot("web-events");
    for (int i : {0, 1, 2}) {
        const std::string cell = "DailyActivity_Window/Cell" + std::to_string(i);
        EXPECT_EQ(Seen(cell + "/Chosen"), i == 1) << i;
        EXPECT_EQ(Seen(cell + "/Shade"), i != 1) << i;
    }
    // The reference is kept so that the page can still be examined after its window has been
    // closed.
    Ref<WebView> view = DailyActivityManager::Instance()->webView;
    EXPECT_EQ(view->insets, (WebView::Insets{126, 316, 49, 73}));
    EXPECT_TRUE(view->url.starts_with("/activity/?deleteX=1&uid=")) << view->url;
    // The player's data travels as hex. The JSON here stops before its closing brace, which works
    // because each byte is encoded by itself: the hex of a beginning is the beginning of the whole
    // hex.
    EXPECT_NE(view->url.find("&channel_id=0001062&id=2&data=" +
                             ToHex(R"({"score":0,"dropCount":0,"dayCharge":0,"level":"1")")),
              std::string::npos)
        << view->url;
    EXPECT_TRUE(
        view->url.ends_with("&width=444&height=272&appid=&app_id=&language=zh&country=CN&versionCode=100"));
    // The address carries the player's uid, so it must not turn up in the log. Its first parameter
    // serves as the mark to look for.
    EXPECT_FALSE(Logged("deleteX"));

    for (bool paused : {true, false}) {
        World::ReportPause(paused);
        EXPECT_EQ(view->page->IsOnSelf(), !paused);
    }
    Tap("DailyActivity_Window/Close");
    // Coming back from a pause shows the page again only while its window is open. Without that
    // condition, the page would reappear over the hub here.
    for (bool paused : {true, false}) World::ReportPause(paused);
    EXPECT_FALSE(view->page->IsOnSelf());
    Tap("MainPanel/activityIcon");
    EXPECT_EQ(TextAt("Page/Heading"), "Arena Season");
    ScreenDriver::PressKey("Escape");
    Tap("MainPanel/activityIcon");
    EXPECT_EQ(TextAt("Page/Heading"), "Starfall Summons");
}

TEST_F(WebEvents, EachPageLeadsToWhatItTellsOfAndNoneOpensByItself) {
    Begin();
    Tap("MainPanel/Adventure");
    EXPECT_FALSE(IsShown(P::DailyActivity_Window));
    std::set<std::string> told;
    // Only pages 0 and 2 lead somewhere at this point. Their words go into a set, so a size of 2
    // proves that each page showed its own text and not that of the page before.
    for (auto [page, panel] : {std::pair{0, P::WShopPanel}, {2, P::TollgatePanel}}) {
        // GoThere has left the hub in the previous round, and the icon tapped next belongs to the
        // hub.
        Open(P::MainPanel);
        Tap("MainPanel/activityIcon");
        Tap("DailyActivity_Window/Cell" + NumberText(page));
        told.insert(TextAt("Page/Words"));
        Tap("Page/GoThere");
        EXPECT_TRUE(IsShown(panel)) << page;
        EXPECT_FALSE(IsShown(P::DailyActivity_Window)) << page;
    }
    EXPECT_EQ(told.size(), 2u);
    // A place that isn't open yet says when it will be.
    Open(P::MainPanel);
    Tap("MainPanel/activityIcon");
    Tap("DailyActivity_Window/Cell1");
    Tap("Page/GoThere");
    EXPECT_TRUE(IsShown(P::CueNotOpen_Window));
}

TEST_F(WebEvents, TheMapOpensOneByItsRuleAndNoListMeansNoPage) {
    Begin();
    ActivitySystem::AnalyActivityJson(
        R"([{"image":"","id":1,"type":1,"small_type":0,"content":"A","url":"","reward":"","site":"2_3_20"}])");
    // The level is set before the tap, because the rule in the entry's site field is judged when
    // the map is opened.
    PlayerDataManager::Instance()->Player.Level = 20;
    Tap("MainPanel/Adventure");
    ASSERT_TRUE(IsShown(P::DailyActivity_Window));
    UIManagerBase::Instances->HidePanel(P::DailyActivity_Window);
    // Hiding alone would keep the window built from the old list. It is destroyed and given two
    // frames to go, so that Open builds a new one from the emptied list.
    UIManagerBase::Instances->DestroyPanel(P::DailyActivity_Window);
    Frames(2);
    ActivitySystem::AnalyActivityJson("");
    Open(P::DailyActivity_Window);
    EXPECT_TRUE(Seen("emptyTip"));
    UIManagerBase::Instances->HidePanel(P::DailyActivity_Window);
}

TEST_F(WebEvents, TheCodeWindowsPagesTurnAndNeverStayOutOfSight) {
    Begin();
    Tap("MainPanel/sign4399Button");
    Wait(0.3f);
    Ref<Object> pages = ScreenDriver::Find("Sign4399_Window/Pages");
    const float first = pages->LocalPosition().x;
    // Offsets count from the starting place, not from the previous step. Before on the first page
    // stays at 0, the first Next moves to -620, the second stays there as the last page, and
    // Before returns to 0.
    for (auto [button, offset] : {std::pair{"Before", 0}, {"Next", -620}, {"Next", -620}, {"Before", 0}}) {
        Tap(std::string("Sign4399_Window/") + button);
        // The pages slide, so their position is read only after they have had time to come to
        // rest.
        Wait(2);
        EXPECT_NEAR(pages->LocalPosition().x - first, offset, 1) << button;
    }
}

TEST_F(WebEvents, AGiftCodePaysOnceAndIsToldOf) {
    constexpr const char* kRefused = "The redemption code is incorrect or has expired!";
    Begin();
    Tap("MainPanel/sign4399Button");
    Wait(0.3f);
    EXPECT_EQ(ScreenDriver::Type("inputField", "CHIPS"), "");
    Shot("gift-code");
    Ref<Sign4399Window> window = Sign4399Window::Instance();
    Tap("Redeem");
    Wait(0.5f);
    EXPECT_EQ(Toast(), "Top Experience Chip*10个 ");
    EXPECT_EQ(window->inputField->Text(), "") << "the next code would be typed behind it";
    Wait(2);
    EXPECT_EQ(ScreenDriver::Type("inputField", "CHIPS"), "");
    // Both calls fall before any reply can be handled, and only one request may go out. With the
    // one from the first redemption that makes two calls in all, and the chips stay at 10 because
    // the used code is refused.
    window->BtnOfUseCdKey();
    window->BtnOfUseCdKey();
    Wait(0.5f);
    EXPECT_EQ(Toast(), kRefused);
    EXPECT_EQ(Calls("getCDKeyT"), 2);
    EXPECT_EQ(Held(AllItems::TopChip), 10);

    // These replies go straight to the parser. A gift has three parts joined by underscores, so
    // "1_x" is refused, and a reply without data is refused with the same words as a wrong code.
    for (auto [reply, toast] : {std::pair{R"({"data":["1_90025_1","3_5_1"]})", "强制至尊 5解锁全部关卡 "},
                                {R"({"data":["3_7001_1"]})", "解锁全部关卡 \n商城礼包物品自动发放"},
                                {R"({"data":["1_x"]})", kRefused},
                                {"{}", kRefused}}) {
        // The last two replies expect the same toast, so the earlier one needs time to go, or the
        // check could pass on the old message.
        Wait(2);
        window->AnalysisCDKey(true, reply);
        EXPECT_EQ(Toast(), toast);
    }
}
