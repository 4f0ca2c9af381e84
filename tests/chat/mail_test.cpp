// Mail, from the heartbeat to the goods.
#include "chat/HeartBeatManager.h"
#include "chat/ui/MailWindows.h"
#include "data/base/JsonValue.h"
#include "engine/platform/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "equipment/EquipmentDataManager.h"
#include "heroes/RoleDataManager.h"
#include "hub/Mailbox.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/RedeemReport.h"
#include "items/VipTowerSys.h"
#include "sdk/DefaultSDKInfImpl.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

namespace {

constexpr const char *kYes = R"({"status":1})", *kNo = R"({"status":0})";

// Letters come either from the heartbeat or straight from Arrive. Deletions matter as much as
// letters here, since a claim pays after its letter has been deleted on the server.
class Mail : public GameRun {
protected:
    static MailUI_Window& Window() { return *MailUI_Window::Instance(); }
    static int Diamonds() { return ItemsManager::GetItems(AllItems::Diamond); }
    /// Without the service's own letters.
    void Open() {
        local->React("checkHeartT", {.text = kYes});
        UIManagerBase::Instances->OpenPanel(PanelName::MailShow_Window, true, true);
        Wait(0.5f);
    }
    void Beat() {
        World::FindFirst<HeartBeatManager>()->CheckHeart();
        Wait(1);
    }
    // Wraps one letter in the same form as a heartbeat's reply. The date after the underscore
    // belongs to the title, and the value is JSON kept as text inside the JSON.
    static void Arrive(const std::string& id, int type, const std::string& value,
                       const std::string& text = "Hello") {
        JsonValue mail = JsonValue::Object(
            {{"id", id}, {"title", text + "_2024/05/06"}, {"content", text}, {"value", value}, {"icon", ""}});
        mail.Set("type", type);
        MailSystem::Instance()->GetSeverMailList(
            JsonValue::Object().Set("mail", JsonValue::List().Add(mail)).ToString(), {});
    }
    // Gems(3) gives {"data":["1_1_3"]}, which pays three diamonds.
    static std::string Gems(int count) { return R"({"data":["1_1_)" + NumberText(count) + "\"]}"; }
    /// From now on the test answers deletions itself.
    void TakeOverTheServer() { local->React("delMailT", {.text = {}, .copies = 0}); }
    // Plays the platform's callback for the deletion that is open, so a test decides when each
    // claim ends and how.
    void Answer(const char* reply) {
        LTolvane::Instance()->Run("OnDelMailResultCallback", std::string(reply));
        Wait(0.3f);
    }
};

TEST_F(Mail, ArrivesPaysOnceAndGoesOnOverTheDays) {
    ToHub();
    Press("ConsumeAndSetting/mail");
    Wait(0.5f);
    ASSERT_EQ(Window().mailList.Count(), 2) << "long before the first heartbeat";
    Shot("mail");
    const int before = Diamonds();
    Press("MailShow_Window/Cell1");
    Shot("mail-notice");
    Press("MailShow_Window/OK");
    Press("MailShow_Window/Cell0");
    Shot("mail-letter");
    Press("MailShow_Window/Get");
    // The button is used again before the first claim is answered, yet the diamonds may rise by
    // 100 just once.
    Window().detailWindow->BtnOfGetAward();
    Wait(1);
    EXPECT_EQ(Diamonds(), before + 100);
    EXPECT_TRUE(IsShown(PanelName::ReceiveReward_Window));
    Beat();
    EXPECT_EQ(MailSystem::GetTotalMailNum(), 0);

    // Eight days later four letters are waiting. Claiming them together adds 200, which makes 300
    // since the start.
    const DateTime later = Time::LocalDate().AddDays(8);
    Date(later.Year(), later.Month(), later.Day());
    Beat();
    EXPECT_EQ(MailSystem::GetTotalMailNum(), 4);
    Window().BtnOfOnkeyGet();
    Wait(1);
    Beat();
    EXPECT_EQ(Diamonds(), before + 300);
    EXPECT_EQ(MailSystem::GetTotalMailNum(), 0);
    EXPECT_TRUE(Window().noMailTip->IsOn());
    UIManagerBase::Instances->HidePanel(PanelName::ReceiveReward_Window);
    Wait(0.5f);
    Shot("mail-empty");
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Mail, EnterReadsALetterAndClearsNothing) {
    ToHub();
    for (const char* id : {"a", "b"}) Arrive(id, 2, Gems(1));
    Open();
    const int before = Diamonds();
    ScreenDriver::PressKey("Return");
    EXPECT_FALSE(Window().detailWindow->IsOn()) << "the first press shows which one";
    ScreenDriver::PressKey("Return");
    EXPECT_TRUE(Window().detailWindow->IsOn());
    EXPECT_EQ(MailSystem::GetTotalMailNum(), 2);
    EXPECT_EQ(Diamonds(), before);
}

TEST_F(Mail, IsClaimedOnTheTitle) {
    Player(2);
    ToTitle();
    Beat();
    const int before = Diamonds();
    Press("Cover/Mail");
    Wait(0.5f);
    Press("MailShow_Window/ClaimAll");
    Wait(1);
    EXPECT_EQ(Diamonds(), before + 100);
    EXPECT_EQ(Wrong(), "");
}

// Claims run one after another. The second is held back until the first is answered with a
// refusal, then it is sent and pays 10. The third answer finds no claim open and must pay nothing.
TEST_F(Mail, DeletionsWaitForEachOtherAndARefusalLosesNothing) {
    ToHub();
    TakeOverTheServer();
    for (int gems : {1, 10, 100}) Arrive(NumberText(gems), 2, Gems(gems));
    Arrive("orders", 12, R"({"data":{"3":2}})");
    Open();
    const int before = Diamonds();
    Window().BtnOfGetAward(Window().mailList[0]);
    Window().BtnOfGetAward(Window().mailList[1]);
    EXPECT_EQ(Calls("delMailT"), 1);
    Answer(kNo);
    EXPECT_EQ(Toast(), "Mail collection failed, please try again later!");
    Answer(kYes);
    Answer(kYes);
    EXPECT_EQ(Diamonds(), before + 10);
    // A heartbeat that was on its way during the deletion may still list the letter. It must stay
    // gone, or it could be claimed twice.
    Arrive("10", 2, Gems(10));
    EXPECT_EQ(MailSystem::GetTotalMailNum(), 3) << "a late heartbeat brings nothing back";

    Window().BtnOfOnkeyGet();
    Answer(kNo);
    EXPECT_EQ(Diamonds(), before + 10);
    EXPECT_EQ(VipTowerSys::TotalPay(), 0);
    EXPECT_TRUE(MailSystem::localMailList.ContainsKey("1")) << "its claim failed: it must not be deleted";

    Arrive("100", 2, Gems(100));
    Arrive("orders", 12, R"({"data":{"3":2}})");
    // Order 3 bought twice becomes two lots of 96 diamonds. Order 8 adds no goods of its own but
    // sets the award to 90008.
    EXPECT_EQ(MailSystem::AnalyStrData(R"({"data":{"3":2,"8":1}})", false),
              (List<List<int>>{{1, 96}, {1, 96}}));
    EXPECT_EQ(IdOf(MailSystem::award), 90008);
    Window().BtnOfOnkeyGet();
    // The window is gone before the answer comes, so the payment can't depend on it. The total is
    // 10 from before, 100 from the letter and 2 x 96 from the orders.
    UIManagerBase::Instances->DestroyPanel(PanelName::MailShow_Window);
    Frames(2);
    Answer(kYes);
    EXPECT_EQ(Diamonds(), before + 110 + 2 * 96);

    Arrive("a card", 12, R"({"data":{"10":1}})");
    Open();
    Window().BtnOfOnkeyGet();
    Answer(kYes);
    EXPECT_EQ(Diamonds(), before + 110 + 2 * 96 + 200);
    EXPECT_TRUE(Toast().ends_with("the reward has been automatically send!")) << Toast();
}

// Three letters bring the same hero in one claim. The first gives the hero, the other two become
// fragments, so ownership has to be looked up anew for each letter. The code afterwards adds a
// third share.
TEST_F(Mail, AHeroWhoIsThereComesAsFragments) {
    ToHub();
    TakeOverTheServer();
    for (const char* id : {"new", "there", "there too"}) Arrive(id, 2, R"({"data":["1_5016_1"]})");
    Open();
    Window().BtnOfOnkeyGet();
    Answer(kYes);
    EXPECT_TRUE(RoleDataManager::Instance()->IsOwnRole(5016));
    EXPECT_EQ(ItemsManager::GetItems(2016), 2 * UIGameManager::RoleDebrisOfQuality[1]);
    DefaultSDKInfImpl().OnGotServerItemReward(R"({"status":1,"data":["1_5016_1"],"from":"cdkey"})");
    EXPECT_EQ(ItemsManager::GetItems(2016), 3 * UIGameManager::RoleDebrisOfQuality[1]) << "from a code, too";
}

TEST_F(Mail, AnOwnedSkinComesAsDiamondsByWhateverWay) {
    constexpr int kSkin = 5102, kPrice = 750;
    ToHub();
    // The skin is in the reply twice: the first makes it owned, the second turns into 750
    // diamonds. The report therefore lists both the diamonds and one skin.
    const std::string reply = R"({"status":1,"data":["1_5102_1","1_5102_1"],"from":"cdkey"})";
    DefaultSDKInfImpl().OnGotServerItemReward(reply);
    EXPECT_TRUE(RoleDataManager::Instance()->FindSkin(kSkin)->isOwn);
    EXPECT_EQ(Diamonds(), kPrice);
    const std::string name = GoodsInfo(kSkin, 1, 1).TypeName(), diamonds = GoodsInfo(1, 1, 1).TypeName();
    EXPECT_EQ(Toast(), name + " skin has been owned and converted to 750 diamonds!");
    EXPECT_EQ(RedeemReport(reply, RedeemWindow::Title), diamonds + "*750个 " + name + "*1个 ");

    local->React("delMailT", {.text = kYes});
    Arrive("skin", 2, R"({"data":["1_5102_1"]})");
    Open();
    Window().BtnOfGetAward(Window().mailList[0]);
    Wait(1);
    EXPECT_EQ(Diamonds(), 2 * kPrice);
    Shot("mail-owned-skin");
    // A letter, a grant and a box go through different calls, and each must convert an owned skin:
    // twice and three times 750, then 1000 for the other skin.
    Deals::Grant({{kSkin, 1, 0}}, OUTPUTTYPE::VipPrivilege);
    EXPECT_EQ(Diamonds(), 3 * kPrice);
    RoleDataManager::Instance()->FindSkin(IdOf(AllItems::MorgrathSkin))->isOwn = true;
    UIGameManager::AddAllData(7002, 1, OUTPUTTYPE::Mail, 1, true);
    EXPECT_EQ(Diamonds(), 3 * kPrice + 1000) << "also out of a box";
}

TEST_F(Mail, ADeletionWhoseAnswerIsLostStillPaysAndHoldsNoOther) {
    ToHub();
    Beat();
    Open();
    const int before = Diamonds();
    // From here no answer to a deletion comes. The first claim has to end by its time limit and
    // still pay its 100, and only then can the second be sent, which makes two calls. The second
    // letter is unknown to the server and pays nothing.
    TakeOverTheServer();
    Press("MailShow_Window/ClaimAll");
    local->React("delMailT", {});
    Arrive("unknown to the server", 2, Gems(1));
    Frames();
    Window().BtnOfGetAward(Window().mailList[0]);
    Wait(Patience::kForARequest + 3);
    EXPECT_EQ(Calls("delMailT"), 2);
    EXPECT_EQ(Diamonds(), before + 100);
}

// The deletion's answer is unreadable each time, so the game has to look into the mailbox to learn
// whether the letter is gone. A refusal, silence, a cut-off text or an entry that is no letter
// proves nothing and pays nothing. A slow answer pays, and a doubled one pays once.
TEST_F(Mail, OnlyASoundMailboxVouchesForADeletionAndOnlyOnce) {
    const std::pair<LocalPhone::Reaction, int> cases[] = {{{.refuse = true}, 0},
                                                          {{.copies = 0}, 0},
                                                          {{.text = R"({"status":1,"da)"}, 0},
                                                          {{.text = R"({"status":1,"data":[7]})"}, 0},
                                                          {{.delay = 3}, 1},
                                                          {{.copies = 2}, 1}};
    ToHub();
    local->React("delMailT", {.text = "?"});
    int claims = 0;
    for (auto& [mailbox, expected] : cases) {
        const std::string id = NumberText(++claims);
        int paid = 0;
        local->React("getAllMailListT", mailbox);
        Arrive(id, 2, Gems(1));
        MailSystem::Instance()->GetAward([&] { paid++; }, id);
        // Silence ends only with the time limit, so that case waits longer. Four seconds cover the
        // answer that is delayed by three.
        Wait(mailbox.copies == 0 ? Patience::kForARequest + 2 : 4);
        EXPECT_EQ(Calls("delMailT"), claims) << "the one before holds it up";
        EXPECT_EQ(paid, expected) << id;
    }
}

TEST_F(Mail, AHostileCodeNeitherHoldsTheGameUpNorLeavesADebt) {
    ToHub();
    const int pieces = EquipmentDataManager::Instance()->EquipmentList.Count();
    // Two billion pieces of equipment must shrink to 100, a negative number of diamonds must leave
    // 0, and gold at its highest value twice over must stop at INT32_MAX instead of wrapping
    // round.
    local->React("getCDKeyT", {.text = R"({"status":1,"data":["1_6001_2000000000","1_1_-2000000000",)"
                                       R"("1_30_2147483647","1_2_2147483647","1_2_2147483647"]})"});
    LTolvane::Instance()->GetCDKeyData("CODE", {});
    Wait(1);
    EXPECT_EQ(EquipmentDataManager::Instance()->EquipmentList.Count(), pieces + 100);
    EXPECT_EQ(Diamonds(), 0);
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Gold), INT32_MAX);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Mail, HostileMailDoesNoHarm) {
    ToHub();
    TakeOverTheServer();
    for (const char* beat :
         {"", "[", "7", R"({"mail":5})", R"({"mail":[1,null,{"id":"a"},{"id":"b","title":"no date"}]})"})
        MailSystem::Instance()->GetSeverMailList(beat, {});
    // An id with a bar in it is turned away, so after all of these replies the mailbox is still
    // empty.
    Arrive("m1|m2", 2, Gems(1));
    EXPECT_EQ(MailSystem::GetTotalMailNum(), 0);

    Arrive("a", 2, Gems(3), "<size=500>" + std::string(100000, 'x'));
    Arrive("b", 99, "");
    Open();
    const int before = Diamonds();
    // Opens the letter with the huge text and the one of unknown type, then claims everything:
    // only the three diamonds that can be read are paid.
    for (int i : {1, 0}) Window().BtnOfOpenDetail(Window().mailList[i]);
    Wait(0.3f);
    Window().BtnOfOnkeyGet();
    Answer(kYes);
    EXPECT_EQ(Diamonds(), before + 3);
}

// The finger goes down on the old letter, and a new one takes its row before the finger goes up.
// The release must open the letter that was pressed, and the new one must stay unread.
TEST_F(Mail, APressBelongsToTheMailThatWasSeenWhenItBegan) {
    ToHub();
    Arrive("old", 2, Gems(3));
    Open();
    const Vec2 finger = ScreenPointOf(*ScreenDriver::Find("MailShow_Window/Cell0"));
    Input::SetPointer(0, finger, true);
    Frames(2);
    Arrive("new", 1, "", "News_2025/01/01");
    Frames(2);
    ASSERT_EQ(Window().mailList[0]->mailId, "new");
    Input::SetPointer(0, finger, false);
    Frames(2);
    EXPECT_EQ(Window().detailWindow->mailInfo->mailId, "old");
    EXPECT_FALSE(MailSystem::localMailList["new"]->isRead);
}

// Reading alone doesn't clear the dot while goods can still be claimed. A letter whose goods can't
// be read stops counting once it has been read, or its dot would never go out.
TEST_F(Mail, ItsDotStaysUntilItsGoodsAreClaimedUnlessNothingCanBeDone) {
    ToHub();
    Arrive("gift", 2, Gems(1));
    Arrive("unreadable", 2, "no JSON");
    EXPECT_TRUE(DoMailsWait());
    for (const char* id : {"gift", "unreadable"}) MailSystem::Instance()->ReadMail(id);
    EXPECT_TRUE(DoMailsWait()) << "the gift is still there";
    local->React("delMailT", {.text = kYes});
    MailSystem::Instance()->GetAward({}, "gift");
    Wait(1);
    EXPECT_EQ(MailSystem::GetTotalMailNum(), 1);
    EXPECT_FALSE(DoMailsWait());
}

TEST_F(Mail, StaysWhileItsRewardCantBeGranted) {
    ToHub();
    // One bad entry spoils the whole letter, even next to a sound 1_1_3, because a part payment
    // would delete the rest. Amounts of 101 and a list of 102 entries are over the limit.
    const std::pair<int, std::string> cases[] = {
        {2, "no JSON"},
        {2, R"({"data":["1_1_3","1_1"]})"},
        {2, R"({"data":["1_1_3",7]})"},
        {2, R"({"data":["1_1_-5"]})"},
        {2, R"({"data":["1_6001_101"]})"},
        {2, R"({"data":["1_1_3","1_600_1"]})"},
        {2, R"({"data":[)" + Replace(std::string(101, 'x'), "x", "\"1_1_1\",") + R"("1_1_1"]})"},
        {12, "no JSON"},
        {12, R"({"data":{}})"},
        {12, R"({"data":{"3":101}})"},
        {12, R"({"data":{"3":1,"x":1}})"},
        {12, R"({"data":{"777":1}})"},
    };
    Open();
    int number = 0;
    for (auto& [type, value] : cases) Arrive(NumberText(number++), type, value);
    Frames();
    for (int i = 0; i < number; i++) {
        Window().BtnOfGetAward(Window().mailList[i]);
        EXPECT_TRUE(Toast().starts_with("This mail's reward can't be read.")) << i;
    }
    // With nothing that can be granted, claiming all sends no deletion. Once a sound letter joins
    // them, it alone is claimed and the others stay where they are.
    Window().BtnOfOnkeyGet();
    Wait(1);
    EXPECT_EQ(Calls("delMailT"), 0);
    EXPECT_EQ(MailSystem::GetTotalMailNum(), number);

    const int before = Diamonds();
    local->React("delMailT", {.text = kYes});
    Arrive("sound", 2, Gems(10));
    Window().BtnOfOnkeyGet();
    Wait(1);
    EXPECT_EQ(Diamonds(), before + 10);
    EXPECT_EQ(MailSystem::GetTotalMailNum(), number);
}

}  // namespace
