// The guild as a player meets it: from the hub, against the stand-in.
#include "chat/ui/WChatPanel.h"
#include "data/base/JsonValue.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"
#include "engine/ui/Pointer.h"
#include "events/AchievementDataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "items/EnumOfItems.h"
#include "items/TopUp.h"
#include "local/LocalService.h"
#include "save/MyGuild.h"
#include "support/UnionTest.h"
#include "union/Founding.h"
#include "union/UnionShopStock.h"
#include "union/UnionTasks.h"
#include "union/ui/SearchGameUnionPanel.h"
#include "union/ui/UnionMemberManagerWindow.h"
#include "union/ui/UnionPanelManager.h"
#include "union/ui/UnionRedPacketWindow.h"
#include "union/ui/UnionRoleManager.h"

using P = PanelName;

class Union : public UnionTest {
protected:
    // Turns a place in the world into a pixel of the main camera, then presses and lets go there,
    // with two frames for each. The place has to be in view.
    void TapScene(Vec3 place) {
        const Vec3 pixel = Camera::Main()->WorldToScreen(place);
        for (bool held : {true, false}) {
            Input::SetPointer(0, {pixel.x, pixel.y}, held);
            Frames(2);
        }
    }
    /// Row of the first packet of which a share can be had, or can't.
    static int Packet(bool open) {
        // The window of packets must be open. If no packet fits, the result is the length of the
        // list, which is no row.
        const auto& packets = UnionRedPacketWindow::Self->RedPackList;
        return static_cast<int>(std::find_if(packets.begin(), packets.end(),
                                             [&](auto& one) { return (one.remainNum > 0) == open; }) -
                                packets.begin());
    }
};

TEST_F(Union, IsFoundJoinedAndLeft) {
    PressGuild();
    ASSERT_TRUE(IsShown(P::SearchGameUnionPanel));
    Picture("search");
    Ref<SearchGameUnionPanel> search = SearchGameUnionPanel::Self;
    std::set<int> seen;
    // Two pages of twenty make forty different guilds. The set drops repeated ids, so a guild
    // shown on both pages would lower the count.
    for (int page = 0; page < 2; page++) {
        for (auto& guild : search->twentyUnionList) seen.insert(guild.id);
        Tap({"Change"});
    }
    EXPECT_EQ(seen.size(), 40u);
    EXPECT_EQ(Calls("getAllAlliance"), 2) << "asked anew only when fewer than twenty are left";
    Tap({"hideFullUnion"});
    // Hiding the full guilds must not shorten the page: others take their places, and there are
    // still twenty.
    EXPECT_EQ(std::count_if(search->twentyUnionList.begin(), search->twentyUnionList.end(),
                            [](auto& guild) { return !guild.IsFull(); }),
              20);

    Type("InputFieldIDName", "Nobody");
    Tap({"SearchGameUnionPanel/Search"});
    EXPECT_TRUE(Sees("Guilds/Empty"));
    // The search takes a guild's number as well as its name. This guild only accepts an
    // application, so the player is still free to join another one below.
    Type("InputFieldIDName", NumberText(kChoosyGuild));
    Tap({"SearchGameUnionPanel/Search", "Row0/Join"});
    EXPECT_EQ(Toast(), "Successful application!");
    Type("InputFieldIDName", "Dawnwatch");
    // Without this key the hall takes the visit for the first one and plays its tutorial, which is
    // checked and ended below.
    MPlayerPrefs::DeleteKey("firstenterunion");
    Tap({"SearchGameUnionPanel/Search", "Row0/Join"});
    Arrive();
    ASSERT_TRUE(IsShown(P::UnionPanel));
    EXPECT_TRUE(TutorialStepAnaly::TutorialPlaying);
    TutorialStepAnaly::Instance()->EndTutorial();
    EXPECT_EQ(TextAt("UnionPanel/UnionNameTxt") + " " + TextAt("PlayPrefixTxt"), "Dawnwatch Recruit");
    EXPECT_EQ(Preferences::GetText("unionname"), "Dawnwatch");
    EXPECT_FALSE(Sees("unionManagerGo") || Sees("applyChairmanGo"));

    Tap({"UnionPanel/Members"});
    // The first text says online, the one below it president.
    EXPECT_EQ(TextAt("MemberList/Row0/exitTime"), "<color=#D5C724FF>在线</color>");
    EXPECT_EQ(TextAt("MemberList/Row1/Post"), "会长");
    EXPECT_FALSE(Sees("MemberList/Row3/Button1"));
    Tap({"Help"});
    Picture("help");
    Tap({"OK", "ActivityTab"});
    Picture("activity");
    // Coming back to the tab shows the entries that were fetched before, so there is still one
    // call.
    Tap({"MembersTab", "ActivityTab"});
    EXPECT_EQ(Calls("getAllianceDynamicInfo"), 1);
    Tap({"Leave", "confirm"});
    Arrive();
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_FALSE(IsShown(P::UnionMembersManager_Window) || UnionRoleManager::Instance);
    UIManagerBase::Instances->HidePanel(P::OpenNewFunctions_Window);
    PressGuild();
    EXPECT_TRUE(IsShown(P::SearchGameUnionPanel));
}

TEST_F(Union, WhoIsSentOutLeavesTheHall) {
    Join(kOpenGuild);
    UnionManager::ExitUnionInfo(kOpenGuild, UnionHall::MyUid(), {});
    Wait(1);
    ASSERT_EQ(MyGuild::MyUnionID(), kOpenGuild);
    UnionPanelManager::RefreshUnionUI();
    Arrive();
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(MyGuild::MyUnionID(), 0);
    EXPECT_EQ(Wrong(), "");
}

/// While the player looks at its windows.
TEST_F(Union, WhoIsSentOutPaysNothingMoreAndIsTold) {
    Join(kOpenGuild);
    Hold(AllItems::Diamond, 1000);
    Tap({"UnionPanel/Shop"});
    // The shop stays open while the player loses the guild, so the purchase below starts from a
    // window that is out of date.
    UnionManager::ExitUnionInfo(kOpenGuild, UnionHall::MyUid(), {});
    Wait(1);
    Tap({"purchaseGo", "confirm"});
    Wait(1);
    // The guild has to agree before anything is paid. Its refusal leaves all 1000 diamonds and
    // gives the player a message.
    EXPECT_EQ(Held(AllItems::Diamond), 1000);
    EXPECT_NE(Toast(), "");
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Union, IsFoundedAndManaged) {
    PressGuild();
    // One diamond less than the price of 2000.
    Hold(AllItems::Diamond, 1999);
    Tap({"Found", "Create"});
    EXPECT_EQ(Toast(), "There are not enough diamonds to create!");
    Hold(AllItems::Diamond, 4500);
    Type("UnionName", "Dawnwatch");
    // A refusal for a taken name costs nothing: the 4500 must still be whole for the count of 2500
    // below.
    Tap({"Create", "purchase"});
    EXPECT_EQ(Toast(), "This name is taken.");
    Tap({"ChangeIcon", "hz_7"});
    Picture("emblems");
    Tap({"ModifyUnionIcon_Window/Sure"});
    Type("UnionName", "Owls");
    Picture("create");
    // The answer comes after a second, and twice. Neither the second press of Create nor the
    // second answer may take the price again: 4500 - 2000 = 2500.
    local->React("createAlliance", {.delay = 1, .copies = 2});
    Tap({"Create", "purchase", "Create"});
    Wait(1);
    Arrive();
    ASSERT_TRUE(IsShown(P::UnionPanel));
    EXPECT_EQ(Held(AllItems::Diamond), 2500);
    // The button is called hz_7, but the guild keeps the emblem with two digits.
    EXPECT_EQ(Guild().icon, "hz_07");

    Tap({"unionManagerGo"});
    Picture("manage");
    Tap({"UnionManager_Window/Notice"});
    Type("NoticeTxt", "We meet at dusk. Bring your best team, and don't forget the daily tasks!");
    Picture("notice");
    Tap({"ModifyUnionNotice_Window/Sure", "Titles", "Rank0/Rename"});
    Type("ModifyUnionLevel_Window/Input", "Chick");
    Tap({"ModifyUnionLevel_Window/Sure"});
    Picture("titles");
    // The hall shows the new name of the lowest title at once. The second title is reached at
    // level 2, with 500 of contribution.
    EXPECT_EQ(TextAt("PlayPrefixTxt") + TextAt("Rank1/From"), "ChickLevel2(500贡献度)");
    Escape();

    Tap({"UnionManager_Window/Members", "ApplicationsTab"});
    Picture("applications");
    // An answered applicant leaves the list and the next one moves up to the first row. So these
    // three presses accept two players and turn away a third.
    Tap({"RequestList/Row0/Approve", "RequestList/Row0/Approve", "RequestList/Row0/Reject"});
    Escape();
    Tap({"UnionManager_Window/Members", "MemberList/Row2/Button1", "confirm"});
    // The promoted member has moved up from the third row to the second, and can now be offered
    // the presidency.
    EXPECT_EQ(TextAt("MemberList/Row1/Button2"), "Transfer president");
    Picture("members");
    Tap({"MemberList/Row2/Button2", "confirm"});
    // The founder and two accepted players make three, less the one who was just sent out.
    EXPECT_EQ(Guild().current_count, 2);
    Escape();

    Tap({"Joining", "AutomaticApproval"});
    Picture("joining");
    Tap({"UnionApplySetting_Window/Change"});
    Type("ModifyUnionFightLimit_Window/Input", "5000");
    Picture("limit");
    Tap({"ModifyUnionFightLimit_Window/Sure"});
    // Confirming the limit closes the settings beneath it as well.
    EXPECT_FALSE(IsShown(P::UnionApplySetting_Window));
    EXPECT_EQ(std::pair(Guild().fighting_limit, Guild().need_approve), std::pair(5000, 0));
    Escape();

    // The guild can't afford the upgrade yet, so the press must leave it at level 1. The same
    // press works once funds and contribution are there.
    Tap({"upgradeUnionLevelGo", "UpgradeUnion_Window/Upgrade"});
    EXPECT_EQ(Guild().level, 1);
    Picture("upgrade");
    Give(UnionAssetType::money, 20000);
    Give(UnionAssetType::contribution, 1000);
    Tap({"UpgradeUnion_Window/Upgrade"});
    EXPECT_EQ(Guild().level, 2);
    Picture("hall");
    Tap({"DescriptGo/Guild"});
    Picture("guild");
    Escape();
    Tap({"DescriptGo/Me"});
    Picture("me");
    Escape();

    // The presidency goes to the other member. With it go the player's buttons in both rows, and
    // those for managing and upgrading in the hall.
    Tap({"UnionPanel/Members", "MemberList/Row1/Button2", "confirm"});
    for (const char* row : {"Row0", "Row1"})
        for (const char* button : {"/Button1", "/Button2"})
            EXPECT_FALSE(Sees(std::string("MemberList/") + row + button)) << row << button;
    Escape();
    EXPECT_FALSE(Sees("unionManagerGo") || Sees("upgradeUnionLevelGo")) << "another one is president now";
    Escape();
    Arrive();
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(Calls("uploadExitGameStaus"), 1);
    // A new service object knows only what has been stored, so it stands for the next start of the
    // program.
    EXPECT_EQ(LocalService().GuildOfPlayer(), MyGuild::MyUnionID()) << "the guild outlives a restart";
}

TEST_F(Union, APressBelongsToTheApplicantWhoWasSeen) {
    Found();
    Tap({"UnionPanel/Members", "ApplicationsTab"});
    Ref<UnionMemberManagerWindow> window = UnionMemberManagerWindow::Instance();
    ASSERT_GT(window->unionApplyInfoList.Count(), 1);
    const std::string first = window->unionApplyInfoList[0].uid, next = window->unionApplyInfoList[1].uid;
    // The point is taken before the list changes, as a finger stays where it is when the rows move
    // beneath it.
    const Vec2 finger = ScreenPointOf(*ScreenDriver::Find("RequestList/Row0/Reject"));
    Input::SetPointer(0, finger, true);
    Frames(2);
    // Meanwhile another officer has answered.
    Ask([&](auto answer) { UnionManager::RefuseUnionApply(MyGuild::MyUnionID(), first, answer); });
    // The list is drawn anew while the finger is down, so the next applicant now stands under it.
    // Letting go must not turn that one away.
    window->RefreshApplyInfoUI(true);
    Wait(0.3f);
    ASSERT_EQ(window->unionApplyInfoList[0].uid, next);
    Input::SetPointer(0, finger, false);
    Wait(0.5f);
    // The list is fetched once more, so that the check sees what the guild holds and not what was
    // left on the screen.
    window->RefreshApplyInfoUI(true);
    Wait(0.3f);
    EXPECT_EQ(window->unionApplyInfoList[0].uid, next);
}

TEST_F(Union, AnEliteMemberTakesOverFromAPresidentWhoIsAway) {
    Join(kGuildWithoutPresident);
    EXPECT_FALSE(Sees("applyChairmanGo"));
    // The office can be asked for from 500 of contribution on. Opening and closing the tasks
    // brings the hall up to date, and then its button shows.
    Give(UnionAssetType::contribution, 500);
    Tap({"Tasks"});
    Escape();
    // Looks the button up anew at each call. The window must be open, as a missing button isn't
    // caught here.
    auto looksIdle = [] {
        return ScreenDriver::Find("ApplyChairman_Window/Apply")->Get<Image>()->effect == "grey";
    };
    Tap({"applyChairmanGo"});
    EXPECT_FALSE(looksIdle());
    Tap({"Apply", "confirm"});
    EXPECT_TRUE(looksIdle());
    PassHours(10);
    // The wait is 48 hours. After 10 of them a little less than 38 are left, which the clock shows
    // as 37:59.
    EXPECT_EQ(TextAt("ApplyChairman_Window/Clock/Value").substr(0, 5), "37:59");
    Picture("chairman");
    // With the 10 hours before, this completes the 48, and the office passes to the player.
    PassHours(38);
    EXPECT_EQ(Guild().ownerId, UnionHall::MyUid());
}

TEST_F(Union, TheYardIsWalkedInAndItsHousesOpenTheirWindows) {
    Join(kOpenGuild);
    // The yard is left and entered again, since a second walk must not add another set of names to
    // the first.
    Tap({"Territory", "UnionChatPanel/Back", "Territory"});
    Ref<UnionRoleManager> yard = UnionRoleManager::Instance;
    ASSERT_FALSE(yard->unionRoles.empty());
    EXPECT_EQ(yard->nameLayer->ChildCount(), yard->unionRoles.Count()) << "one set, also after a second walk";
    TapScene({20, 0, 2});
    Wait(1.5f);
    EXPECT_LT(Distance(yard->Role->Position(), Vec3{20, 0, 2}), 1);
    Picture("yard");
    // A tap on a house sends the figure there and opens its window. The walk back to the middle
    // comes before the second house is tapped.
    TapScene({40, 8, 20});
    Wait(1.5f);
    EXPECT_TRUE(IsShown(P::UnionShop_Window));
    Escape();
    TapScene({0, 0, 0});
    Wait(4);
    TapScene({-40, 8, 20});
    Wait(2);
    EXPECT_TRUE(IsShown(P::UnionDailyTaskManager_Window));

    // Four members, of whom two have a role that gives no figure: 0 and 77. Only A and D appear,
    // so the last name shown is D.
    yard->GetModel(
        R"({"status":1,"data":[{"uid":1,"role_name":"A","role_id":5005},{"uid":2,"role_name":"B","role_id":0},)"
        R"({"uid":3,"role_name":"C","role_id":77},{"uid":4,"role_name":"D","role_id":5007}]})");
    EXPECT_EQ(yard->unioners.Count(), 1) << "one a frame";
    // More frames than there are entries, so whoever is to appear has done so.
    Frames(5);
    EXPECT_EQ(yard->unioners.Count(), 2);
    EXPECT_EQ(yard->showTx.back()->Text(), "D");
}

TEST_F(Union, TasksPayTheGuildOnceAndStartAnewAtMidnight) {
    Join(kOpenGuild);
    Hold(AllItems::Gold, 10000);
    const int funds = Guild().money, cores = Held(18);
    Tap({"UnionPanel/Tasks", "Task0/ReciveBtn"});
    Wait(1);
    Escape();
    Tap({"Task4/DonateBtn", "Task4/ReciveBtn"});
    Wait(1);
    Escape();
    // The visit and the donation together bring the guild 2200, while the donation costs the
    // player 2000 gold.
    EXPECT_EQ(Guild().money, funds + 2200);
    EXPECT_EQ(Held(AllItems::Gold), 8000);
    // A second donation makes the task claimable again. The attempts without a network and after
    // midnight need such an open claim.
    Tap({"Task4/DonateBtn"});
    Picture("tasks");
    EXPECT_EQ(ScreenDriver::Hold("Task2/Zijin", 0.2f), "");
    EXPECT_EQ(TextAt("itemTipParent"), EnumOfItems::GetItemsType(AllItems::GuildFunds, ItemType::Name));
    // The tip goes when the finger is lifted, though its text can still be read.
    EXPECT_FALSE(Sees("itemTipParent"));
    Tap({"Reward0/Recived"});
    Wait(1);
    Escape();
    // A second claim past the button is refused too, so the count below has grown by 5 and not by
    // 10.
    EXPECT_FALSE(UnionTasks::ClaimReward(0));
    EXPECT_EQ(Held(18), cores + 5);

    Device::SetNetwork(false);
    Tap({"Task4/ReciveBtn"});
    EXPECT_EQ(Toast(), "No internet connection!");
    // A claim that failed for want of a network must stay open.
    EXPECT_TRUE(Sees("Task4/ReciveBtn"));
    Device::SetNetwork(true);

    // This passes midnight. The contribution of the day is back at 0, and the donation that was
    // not claimed in time can't be claimed any more.
    PassHours(13);
    EXPECT_EQ(TextAt("ContributeTxt"), "0");
    EXPECT_FALSE(Sees("Task4/ReciveBtn") || UnionTasks::ClaimTask(UnionTasks::GoldDonation));
    Tap({"RankingTab"});
    Picture("ranking");
    Tap({"TasksTab", "Task1/DonateBtn"});
    Arrive();
    EXPECT_TRUE(IsShown(P::TollgatePanel));
}

TEST_F(Union, TheShopKeepsItsLimitsWhateverTheRepliesDo) {
    Join(kOpenGuild);
    Hold(AllItems::Gold, 10000);
    Hold(AllItems::Diamond, 1000);
    Tap({"UnionPanel/Shop"});
    const float factor = UnionShopStock::GoodDiscount;
    const int plasma = Held(AllItems::Plasma);
    // The replies come late and doubled. Of the two purchases begun meanwhile just one may count:
    // 200 diamonds, 300 plasma and one step of 0.05 in the discount.
    local->React("modifyAllianceInfo", {.delay = 2, .copies = 2});
    Tap({"purchaseGo", "confirm", "purchaseGo", "confirm"});
    Wait(3);
    Escape();
    EXPECT_EQ(std::pair(Held(AllItems::Diamond), Held(AllItems::Plasma)), std::pair(800, plasma + 300));
    EXPECT_FLOAT_EQ(UnionShopStock::GoodDiscount, factor - 0.05f);
    // The guild keeps the percentage taken off, the shop the factor that is left: a factor of 0.9
    // is a discount of 10.
    EXPECT_EQ(Guild().discount, RoundToInt(100 - 100 * UnionShopStock::GoodDiscount));

    // Confirms, gives the goods a second to arrive, and closes their window so that the next tap
    // reaches the shop.
    auto buy = [&] {
        Tap({"PurchaseConfirm_Window/Sure"});
        Wait(1);
        Escape();
    };
    // Read after the gift has changed the discount, as this is the price that the three purchases
    // below are charged.
    const int price = std::stoi(TextAt("Goods/Row0/Purchase/Text"));
    for (int i = 0; i < 3; i++) {
        Tap({"Goods/Row0/Purchase"});
        buy();
    }
    Tap({"Goods/Row0/Purchase"});
    EXPECT_EQ(Toast(), "Exceeded purchase limit");
    EXPECT_EQ(Held(AllItems::Gold), 10000 - 3 * price);
    EXPECT_EQ(UnionTasks::StateOfTask(UnionTasks::Shopping), UnionTasks::State::Claimable);
    Picture("shop");

    // The question is opened before midnight and confirmed after it. The first row is whole again,
    // and the second has one purchase on the new day.
    Tap({"Goods/Row1/Purchase"});
    PassHours(13);
    buy();
    EXPECT_EQ(TextAt("Goods/Row0/limit") + " " + TextAt("Goods/Row1/limit"), "3/3 2/3")
        << "booked on the new day";

    Tap({"purchaseGo", "confirm"});
    // The reply is still on its way when the window goes. The goods must come without it: two
    // gifts of 300 make 600.
    UIManagerBase::Instances->DestroyPanel(P::UnionShop_Window);
    Wait(3);
    EXPECT_EQ(Held(AllItems::Plasma), plasma + 600);
    EXPECT_EQ(UnionShopStock::giftShop.limit, 0);
}

TEST_F(Union, EachPacketPaysOnceAndIsThankedForOnce) {
    Join(kOpenGuild);
    Tap({"Packets"});
    const int row = Packet(true), diamonds = Held(AllItems::Diamond),
              share = UnionRedPacketWindow::Self->RedPackList[row].diamond;
    auto button = [](int place) { return "Row" + NumberText(place) + "/reciveBtn"; };
    // While the first grab waits, a press on another packet must send nothing, so one call is
    // counted.
    local->React("uploadOpenAllianceRedPack", {.delay = 1, .copies = 2});
    Tap({button(row), button(row + 1)});
    Picture("grab");
    EXPECT_EQ(Calls("uploadOpenAllianceRedPack"), 1);
    local->React("uploadOpenAllianceRedPack", {});
    Tap({"thankBtn"});
    EXPECT_FALSE(IsShown(P::GrabRedEnvelopes_Window));
    Picture("packets");
    // The packet opens again but doesn't pay again, and a second thank-you gets a message.
    Tap({button(row), "thankBtn"});
    EXPECT_EQ(Toast(), "Please don't repeat thanks!");
    Escape();
    // An empty packet says that it is sold out, and offers no thanks. The sum below therefore
    // holds one share after three packets were opened.
    Tap({button(Packet(false))});
    EXPECT_TRUE(Sees("selloutTxt") && !Sees("thankBtn"));
    EXPECT_EQ(Held(AllItems::Diamond), diamonds + share);
}

TEST_F(Union, AShareWhoseAnswerIsCutShortComesWithTheNextGrab) {
    Join(kOpenGuild);
    Tap({"Packets"});
    const int row = Packet(true), diamonds = Held(AllItems::Diamond),
              share = UnionRedPacketWindow::Self->RedPackList[row].diamond;
    const std::string button = "Row" + NumberText(row) + "/reciveBtn";
    local->React("uploadOpenAllianceRedPack", {.text = R"({"sta)"});
    Tap({button});
    EXPECT_EQ(Held(AllItems::Diamond), diamonds);
    local->React("uploadOpenAllianceRedPack", {});
    // The first grab brings the missed share, the second must add nothing.
    for (int grab = 0; grab < 2; grab++) {
        Tap({button});
        Escape();
        EXPECT_EQ(Held(AllItems::Diamond), diamonds + share);
    }
}

TEST_F(Union, AShareWhoseAnswerNeverCameComesWithTheNextVisit) {
    Join(kOpenGuild);
    Tap({"Packets"});
    const int row = Packet(true), diamonds = Held(AllItems::Diamond),
              share = UnionRedPacketWindow::Self->RedPackList[row].diamond;
    const std::string button = "Row" + NumberText(row) + "/reciveBtn";
    // No copies means that the request is never answered.
    local->React("uploadOpenAllianceRedPack", {.copies = 0});
    Tap({button});
    UIManagerBase::Instances->DestroyPanel(P::UnionRedPacket_Window);  // as the end of the game does
    local->React("uploadOpenAllianceRedPack", {});
    Tap({"Packets", button});
    EXPECT_EQ(Held(AllItems::Diamond), diamonds + share);
}

TEST_F(Union, AGuildWhoseFoundingHadNoAnswerIsPaidForInItsHall) {
    Hold(AllItems::Diamond, 4500);
    local->React("createAlliance", {.copies = 0});
    Founding::Found("Owls", "hz_06", {});
    Frames(2);
    std::string file;
    Files::Read(Preferences::File(), file);
    EXPECT_NE(file.find("unionFounding"), file.npos) << "the game may be closed before the answer";
    // Waits for the game to give up, for 70 seconds at most, so that a missing message fails the
    // test instead of hanging it.
    for (int second = 0; second < 70 && Toast().empty(); second++) Wait(1);
    EXPECT_EQ(Toast(), "The guild doesn't answer. Please try again later!");
    local->React("createAlliance", {});
    // Another name is refused because the first guild does exist. Nothing has been paid so far.
    Founding::Found("Hawks", "hz_06", {});
    Frames(3);
    EXPECT_EQ(Toast(), "You are in a guild already.");
    EXPECT_EQ(Held(AllItems::Diamond), 4500);
    PressGuild();
    ASSERT_TRUE(IsShown(P::UnionPanel));
    // The price is taken once, when the hall first learns of the guild. Further answers must leave
    // 2500.
    for (int answers = 1; answers < 3; answers++) {
        EXPECT_EQ(Held(AllItems::Diamond), 2500);
        UnionPanelManager::RefreshUnionUI();
        Frames(3);
    }
}

TEST_F(Union, APurchaseFromTheHallSendsAPacketAndLeadsBack) {
    Found();
    OpenTopUp(AllItems::Diamond);
    Wait(0.5f);
    local->Open("com.tolv.PaymentSdkV2.PaymentTovo")->Call("doCharge", {1});
    Wait(0.5f);
    // Closes whatever lies over the hall, with a bound of three so that a window that stays can't
    // hold the test up forever.
    for (int i = 0;
         i < 3 && (!IsShown(P::UnionPanel) || !UIManagerBase::Instances->JudgeHavePopUpWindow().empty()); i++)
        Escape();
    Tap({"Packets"});
    // A guild founded just now has no other packets, so this one comes from the purchase.
    ASSERT_EQ(UnionRedPacketWindow::Self->RedPackList.Count(), 1);
    EXPECT_EQ(UnionRedPacketWindow::Self->RedPackList[0].uid, UnionHall::MyUid());
    Escape();

    // The notice board is folded away before the chat opens. On the way back the hall must return
    // as it was, still folded.
    Tap({"Fold", "UnionPanel/Chat"});
    EXPECT_FALSE(Sees("DescriptGo"));
    Escape();
    EXPECT_FALSE(IsShown(P::Chat_Window));
    EXPECT_TRUE(Sees("DescriptGo") && Sees("rightArrow") && !Sees("bulletinBorad"));
}

TEST_F(Union, GarbledRepliesLeaveEveryWindowUsable) {
    Found();
    const List<std::string> requests{"queryAllianceById",          "getAllianceUsers",
                                     "getAllianceOnlineInfo",      "queryAllianceRedPackInfo",
                                     "getIntentJoinAllianceDatas", "getAllianceDynamicInfo",
                                     "modifyAllianceInfo"};
    Hold(AllItems::Diamond, 500);
    // An empty reply, one that breaks off, and one that is sound JSON but has a list where the uid
    // belongs.
    for (const char* text : {"", "{\"status\":1,\"da", R"({"status":1,"msg":"","data":[{"uid":[]}]})"}) {
        for (auto& request : requests) local->React(request, {.text = text, .copies = 2});
        Tap({"Territory", "UnionChatPanel/Back", "UnionPanel/Members", "ApplicationsTab", "ActivityTab",
             "UnionMembersManager_Window/Close", "UnionPanel/Packets", "UnionRedPacket_Window/Close",
             "UnionPanel/Shop", "BuyersTab", "UnionShop_Window/Close"});
        EXPECT_EQ(TextAt("UnionPanel/UnionNameTxt"), "Owls");
    }
    // Sound JSON without a status is no consent, so the diamonds stay. With normal replies the
    // same purchase then costs 200.
    local->React("modifyAllianceInfo", {.text = "[]"});
    Tap({"UnionPanel/Shop", "purchaseGo", "confirm"});
    EXPECT_EQ(Held(AllItems::Diamond), 500);
    EXPECT_EQ(Toast(), "The guild doesn't answer. Please try again later!");
    local->React("modifyAllianceInfo", {});
    Tap({"purchaseGo", "confirm"});
    EXPECT_EQ(Held(AllItems::Diamond), 300);
    // The complaints about replies that aren't JSON are expected here. Other errors stay in the
    // list.
    std::erase_if(errors, [](auto& line) { return line.find("可能不是json") != std::string::npos; });
}

TEST_F(Union, TheArenaTaskLeadsToTheArenaAndIsClaimedAfterThreeFights) {
    Join(kOpenGuild);
    Tap({"UnionPanel/Tasks", "Task2/DonateBtn"});
    Arrive();
    ASSERT_TRUE(IsShown(P::PvpSelectPanel));
    EXPECT_EQ(UIManagerBase::Instances->JudgeHavePopUpWindow(), "") << "the town's notices wait for the town";
    Escape();
    ASSERT_TRUE(IsShown(P::MainPanel));
    Wait(1);
    // The notices of the town would lie over the guild's button. Five is the bound, in case one
    // doesn't close.
    for (int notices = 0; notices < 5 && UIManagerBase::Instances->PanelOpen(P::Null); notices++) Escape();
    // Sets the count of the day directly, in place of three fights.
    AchievementDataManager::Instance()->EnterPVPTimesToday = 3;
    PressGuild();
    Tap({"UnionPanel/Tasks", "Task2/ReciveBtn"});
    EXPECT_EQ(UnionTasks::StateOfTask(UnionTasks::Arena), UnionTasks::State::Claimed);
}

TEST_F(Union, TheResourceBarAndTheChatLeadBackToHallAndYard) {
    Join(kOpenGuild);
    // The hall comes first. The end of its round leads into the yard, where the second round
    // starts.
    for (P place : {P::UnionPanel, P::UnionChatPanel}) {
        for (AllItems item : {AllItems::Gold, AllItems::Energy, AllItems::Diamond}) {
            ItemsManager::JudgePanel(item);
            Wait(0.5f);
            Escape();
            ASSERT_TRUE(IsShown(place)) << IdOf(item);
        }
        Tap({EnumText(place) + "/Chat"});
        Wait(2);
        EXPECT_EQ(WCP::WChatPanel::Instance()->chatType, WCP::ChatType::Family) << "the guild's lines first";
        Escape();
        ASSERT_TRUE(IsShown(place) && !IsShown(P::Chat_Window));
        if (place == P::UnionPanel) Tap({"Territory"});
    }
    Escape();
    EXPECT_TRUE(IsShown(P::UnionPanel) && Sees("DescriptGo"));
}

TEST_F(Union, AHugeReplyIsCutToWhatCanBeShown) {
    Join(kOpenGuild);
    JsonValue log = JsonValue::List();
    // The first of the 3000 entries has a message of 100,002 characters, the others are short.
    // This tries the limit on entries and the one on length together.
    for (int i = 0; i < 3000; i++)
        log.Add(
            JsonValue::Object({{"time", "today"}, {"message", "1-" + std::string(i ? 4 : 100'000, 'W')}}));
    local->React("getAllianceDynamicInfo",
                 {.text = JsonValue::Object().Set("status", 1).Set("data", log).ToString()});
    Tap({"UnionPanel/Members", "ActivityTab"});
    const auto& shown = UnionMemberManagerWindow::Self->unionDynamicInfoList;
    // The first 200 entries are kept, so the huge one is among them and its message must have been
    // cut.
    ASSERT_EQ(shown.Count(), 200);
    EXPECT_LT(shown[0].msg.size(), 300u);
}

TEST_F(Union, ItFitsANarrowAndAWideScreen) {
    Join(kOpenGuild);
    // About 1.33 and 2.33 times as wide as high. The width begins the names of the pictures, as in
    // 1024-Tasks, so the two sizes don't share one.
    for (auto [width, height] : {std::pair{1024, 768}, {1680, 720}}) {
        Graphics::Resize(width, height);
        Wait(0.3f);
        for (const std::string button : {"Tasks", "Shop", "Chat"}) {
            Tap({"UnionPanel/" + button});
            Picture(NumberText(width) + "-" + button);
            Escape();
        }
        Tap({"Territory"});
        Picture(NumberText(width) + "-yard");
        Escape();
    }
}
