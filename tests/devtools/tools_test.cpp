/*
 * Runs the developer tools inside the started game and checks what they leave on the screen, in
 * the player's goods, in files and in web requests. The Tools fixture switches the test button on
 * before it enters the hub; Use then opens the list and clicks one tool, and Serve puts a fixed
 * reply in place of the web and notes each request in posts. Serve has to come before the call
 * whose requests a test wants to count. Two aliases stand beside it: PlayersHub enters the game
 * without that setting, and Sheets tests the readers of text and JSON tables on small files it
 * writes itself.
 */
#include "battle/stage/ui/InterceptOver.h"
#include "devtools/Overlays.h"
#include "devtools/ToolsPanel.h"
#include "devtools/sheets/Sheets.h"
#include "devtools/trials/MTest.h"
#include "devtools/trials/Scripts.h"
#include "devtools/web/PCTester.h"
#include "devtools/web/PVPVirtualDataSend.h"
#include "engine/storage/Files.h"
#include "engine/ui/Controls.h"
#include "equipment/ui/GearViews.h"
#include "gear/cards/ui/ScienceTechnologyManager.h"
#include "items/ItemsManager.h"
#include "recharge/OffersRun.h"
#include "save/PlayerDataManager.h"
#include "shell/base/Settings.h"
#include "union/ui/SearchGameUnionPanel.h"

namespace {

class Tools : public OffersRun {
protected:
    void SetUp() override {
        // Names GameRun's set-up directly, so one belonging to OffersRun itself would not run for
        // these tests.
        GameRun::SetUp();
        Settings::Set("AllowTestButton", "1");
        ToHub();
        // Whatever was logged on the way to the hub is dropped, so a test sees only the errors of
        // its own steps.
        ClearLog();
    }
    /// The list is longer than the screen.
    void Use(const std::string& tool) {
        if (!Seen("Tools/List")) Tap("BtnTools");
        // Clicks the button itself instead of touching the screen, so a tool that is scrolled out
        // of view can be used too.
        ScreenDriver::Find("Tools/" + tool)->Get<Button>()->Click();
        Wait(0.3f);
    }
    /// From now on the web API gives this reply.
    void Serve(const std::string& reply) {
        Settings::Set("sdk.webApi", "http://api/");
        // The answerer is called long after Serve has returned, so it holds its own copy of the
        // reply. It also writes to the fixture's posts, which a further call of Serve doesn't
        // empty.
        WebRequest::SetAnswerer([this, reply](auto& address, auto& form, std::string& bytes, auto&) {
            posts.emplace_back(address, form);
            bytes = reply;
            return true;
        });
    }
    List<std::pair<std::string, WebRequest::Form>> posts;
};

using PlayersHub = OffersRun;
TEST_F(PlayersHub, HasNoTools) { EXPECT_FALSE(Seen("BtnTools")); }

TEST_F(Tools, EveryButtonWorks) {
    Tap("BtnTools");
    Wait(0.3f);
    Shot("tools");
    // The names are copied out before the first tool runs, because the loop leaves the list and
    // opens it anew for each tool. The content holds groups, and the groups hold the buttons.
    List<std::string> names;
    Ref<Object> list = ScreenDriver::Find("Tools/List/Content");
    for (int group = 0; group < list->ChildCount(); group++)
        for (int i = 0; i < list->Child(group)->ChildCount(); i++)
            names.push_back(list->Child(group)->Child(i)->Name());
    ASSERT_GT(names.Count(), 50);
    for (auto& name : names) {
        ClearLog();
        // The count of failures is compared from before to after, while the cleared log makes the
        // message show only this tool's errors.
        const int faults = Log::Failures();
        Object::Make("Opener")->Add<ToolsOpener>()->OpenTools();
        Use(name);
        EXPECT_EQ(Log::Failures(), faults) << name << ": " << Errors();
        // Fails for one tool only: after Vip3Offer the list must no longer be on the screen.
        EXPECT_FALSE(Seen("Tools/List") && name == "Vip3Offer");
        if (Ref<Preview> preview = World::FindFirst<Preview>()) preview->ClosePreview();
        BackToHub();
    }
    // From here on the checks look at what the tools have left behind, so they must follow the
    // whole loop.
    EXPECT_EQ(Held(AllItems::Diamond), 96) << "the late order";
    std::string header;
    ASSERT_TRUE(Files::Read(CreatEnum::OutputFile(), header));
    EXPECT_NE(header.find("struct AttributeOfProps {\n    static constexpr const char* Name = \"Name\";"),
              std::string::npos);
    // U+0336 is a stroke laid over the letter before it and takes two bytes in UTF-8. Two
    // struck-out letters are therefore 2 * (1 + 2) = 6 bytes.
    EXPECT_EQ(TextAt("Trial_TexC/dd").substr(0, 6), "O\u0336l\u0336");
}

TEST_F(Tools, PanelsThatNothingElseOpensComeToTheScreen) {
    // Only the first entry spells out std::pair; the list takes its type from it, and the other
    // entries are converted to that.
    for (auto [tool, shown] : {std::pair{"EndlessChallenge", "InfinityChallenge_Window"},
                               {"BossChallenge", "WorldBossChallenge_Window"},
                               {"StrengthenASkin", "StrengthenSkinPanel_Window"},
                               {"GemFusion", "FusionPowerGemPanel_Window"},
                               {"GloryWar", "ActivityHonourBattle_Window"},
                               {"TopUpGifts", "DayChargingManager"},
                               {"DiamondWheel", "FestivalActivity_DiamondRotary"},
                               {"Christmas", "ChristmasActivity"},
                               {"Airport", "AirportPanel"}}) {
        Use(tool);
        EXPECT_TRUE(Seen(shown)) << tool;
        BackToHub();
    }
    Use("GuardPages");
    Tap("Preview_WMainPanel/First");
    EXPECT_TRUE(Seen("Preview_WMainPanel/Second"));
    Tap("ClosePreview");
    Use("RetryPicker");
    Shot("tools-retry");
    Tap("ClosePreview");
    Use("InterceptResult");
    EXPECT_EQ(TextAt("baseCoinsAwardTxt"), "100");
    // Taking the award has to end the preview as well: unlike the two tools before, nothing taps
    // ClosePreview here.
    World::FindFirst<InterceptOver>()->BtnGotAward();
    TakeGoods();
    EXPECT_FALSE(World::FindFirst<Preview>());
    Use("OldTechBureau");
    EXPECT_TRUE(World::FindFirst<ScienceTechnologyManager>()->IsOn());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Tools, ThePanelsOwnButtonsShowInDeveloperMode) {
    UIManagerBase::Instances->OpenPanel(PanelName::TollgatePanel, true, true);
    Wait(2);
    Tap("TollgatePanel/Gate_1");
    Wait(1);
    Ref<Object> row = UIManagerBase::Instances->Find(PanelName::WSweepPanel)
                          ->GetBelow<DeveloperButtons>()
                          ->Owner()
                          .Child(0);
    const int tickets = ItemsManager::GetItems(AllItems::SweepTicket);
    // The button gets a name of its own so that Tap can find it by that name.
    row->Child(0)->SetName("Tickets");
    Tap("Tickets");
    EXPECT_GE(ItemsManager::GetItems(AllItems::SweepTicket), tickets + 50);
}

TEST_F(Tools, OverlaysCountAndKeepTheirLines) {
    for (const char* tool : {"FrameRate", "Memory", "DebugLine"}) Use(tool);
    Tap("Tools/Close");
    Wait(2);
    EXPECT_NEAR(static_cast<double>(DebugScreen::mLastFps), 60, 1);
    Shot("tools-overlays");
    Tap("UIDebug/closeButton");
    Frames();
    EXPECT_FALSE(Seen("UIDebug/background"));
    // One line is added after the overlay was closed, yet three are expected, so closing must not
    // throw away the earlier ones.
    UIDebug::Debug("b");
    Frames();
    EXPECT_EQ(Split(TextAt("UIDebug/background"), '\n').size(), 3u);
    // 3145728 bytes are 3 * 1024 * 1024, hence 3MB.
    EXPECT_TRUE(
        ShowMemory::GetMemoryInfo({.allocated = 3145728}).starts_with("chhh:TotalAllocatedMemory：3MB， "));
}

TEST_F(Tools, AHundredGuildsAreFoundedForTheListedPlayers) {
    Serve(R"({"status":1})");
    std::string ids;
    // Every line holds the same id, so the check below holds whichever line the last request used.
    // The file ends its lines with CR LF, and "&guid=77&" proves that neither sign gets into the
    // address.
    for (int i = 0; i < 1000; i++) ids += "77\r\n";
    Files::Write(data + "/ids.txt", ids);
    Settings::Set("sdk.testUserFile", data + "/ids.txt");
    Object::MakeOff("Search")->Add<SearchGameUnionPanel>()->Create100Union();
    Wait(0.5f);
    ASSERT_EQ(posts.Count(), 101);
    EXPECT_NE(posts.back().first.find("&name=uniont_99&"), std::string::npos);
    EXPECT_NE(posts.back().first.find("&guid=77&"), std::string::npos);
}

TEST_F(Tools, TheTestClientPostsItsFieldsInOrder) {
    Use("WebTestClient");
    Ref<PCTester> client = PCTester::Instance;
    std::string heard;
    // The brackets tell an empty reply from a callback that never ran, which would leave heard
    // empty. No frame passes before the check, so the answer must come within the call.
    client->getPvpUserList([&](auto& reply) { heard = "[" + reply + "]"; });
    EXPECT_EQ(heard, "[]") << "there is no address";

    // A status of 1 counts as success whether it is a number or a text. A status of "0", an empty
    // reply and JSON that breaks off must all be reported as failure.
    for (auto [reply, ok] : {std::pair{"", false},
                             {R"({"status":1})", true},
                             {R"({"status":"1"})", true},
                             {R"({"status":"0"})", false},
                             {"[1", false}}) {
        Serve(reply);
        // Stays without a value if the callback never runs, and so differs from both true and
        // false.
        std::optional<bool> result;
        client->GameArchive("x", [&](bool good, auto&) { result = good; });
        Frames(3);
        EXPECT_EQ(result, ok) << reply;
    }
    client->addPvpScore(false, 1200, 10, 1100, {});
    Frames(3);
    std::string names;
    for (auto& field : posts.back().second) names += field.first + " ";
    EXPECT_EQ(posts.back().first, "http://api/qlmandroid/pvp1AddScore");
    // The form is a list of pairs, so the order in which the fields were added is checked too. The
    // blank at the end comes from the loop above.
    EXPECT_EQ(
        names,
        "channel_id app_id guid version unlock singing versionCode is_win rival_score max_count my_score ");
}

TEST_F(Tools, TheSeederUploadsFiftyRivalsAndARankForEachAccount) {
    Serve("{}");
    Use("SendRivals");
    ASSERT_EQ(posts.Count(), 50);
    // Joins one field of the first and of the last request: 10010 and 10059, which are the ends of
    // a run of 50 numbers.
    EXPECT_EQ(posts.front().second[2].second + posts.back().second[2].second, "1001010059");
    const JsonValue archive = JsonValue::Parse(posts.front().second[7].second);
    EXPECT_EQ(archive.Members().front().first, "2");
    // The third entry of "ids" in record "2" must itself be the key of a record in the same
    // archive.
    EXPECT_TRUE(archive.Has(archive["2"]["ids"].Items().at(2).Text()));
    Use("SendRanks");
    // The posts of SendRivals are still in the list, so the 29 ranks come on top of its 50.
    EXPECT_EQ(posts.Count(), 50 + 29);
}

TEST_F(Tools, TheScratchScriptKeepsARecordAndTakesRewards) {
    Use("Mtest");
    Ref<trials::MTest> script = World::FindFirst<trials::MTest>();
    script->SaveAndRead();
    EXPECT_EQ(script->newData.data.b, 98);
    // Starting from none, the five gold below can come only from the rewards: the last number of
    // "1_2_5", with nothing added by "3_0_0".
    Hold(AllItems::Gold, 0);
    script->OnGotServerItemReward(R"({"data":["1_2_5","3_0_0"]})");
    EXPECT_EQ(Held(AllItems::Gold), 5);
    EXPECT_EQ(PlayerDataManager::Instance()->Player.Scene, PlayerDataManager::Instance()->Player.MaxScene);

    KXNet::DataStream stream(true);
    trials::TestChatMsg().Serialize(stream);
    // Compared byte by byte, so a change in the order or width of the written fields shows up
    // here.
    EXPECT_EQ(ToHex(stream.ToByteArray()), "0000000100000002000133");
}

using Sheets = GameRun;

TEST_F(Sheets, AreReadFlatly) {
    // Has to come before the package folder is changed, since no Heroes sheet is written into the
    // new one.
    EXPECT_EQ(AnalyJson::AnalysisJson<trials::HeroAttribute>("Heroes")[0].ActSpeed, 1.5f);
    Files::SetPackageFolder(data);
    Files::MakeFolder(ResourcesFolder());
    Files::Write(ResourcesFolder() + "t.txt", "a b\nc d\n\ne");
    // The first line loses its blank, the second keeps it, and nothing after the empty line is
    // returned.
    EXPECT_EQ(AnalyTXT::txtToList("t"), (List<std::string>{"ab", "c d"}));
    // The last row has one cell where the others have two, and reading it must throw.
    Files::Write(ResourcesFolder() + "t.txt", "k,v\n1,x\n2");
    EXPECT_ANY_THROW(AnalyTXT::txtToDictionary("t", 1));

    std::string read;
    for (auto& member :
         AnalyJson::JsonToDic(R"({"a": 1.5,"b":true,"a":2,"l":[{"x":1},{"x":2}],"n":null,"m":-3})"))
        read += member.key + "=" + member.text + std::string(member.records.size(), '#') + " ";
    // What flat reading means: 1.5 is cut to 1, the second "a" is dropped, true leaves no text,
    // the list counts two records, and null comes back as the word.
    EXPECT_EQ(read, "a=1 b= l=## n=null m=-3 ");

    Files::Write(ResourcesFolder() + "x.json", R"([{"Name":"a b","HP":""},{"Name":"c","HP":"20"}])");
    Files::Write(ResourcesFolder() + "x.json.meta", "");
    List<std::string> names;
    // The constructor does the scan and fills names. The .meta file and the t.txt from above must
    // be passed over, and the ending is cut from x.json.
    GetResourcesJson scan(ResourcesFolder(), names);
    EXPECT_EQ(names, List<std::string>{"x"});
    const auto sheet = AnalyJson::JsonToDictionary("x", "Name");
    // Three pieces in one text: the key "a b" without its blank, "null" for the empty HP, and the
    // second key "c".
    EXPECT_EQ(sheet[0].first + sheet[0].second[1].text + sheet[1].first, "abnullc");
    EXPECT_ANY_THROW(AnalyJson::JsonToDictionary("x", "Other"));
}

}  // namespace
