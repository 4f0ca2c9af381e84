// The title screen.
#include "chat/MailSystem.h"
#include "engine/content/Assets.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenDriver.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/LoadingManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/LBaseData.h"
#include "sdk/log/LLog.h"
#include "sdk/ui/ConfirmBox.h"
#include "shell/AudioManager.h"
#include "shell/BypassAudioManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Settings.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"
#include "title/CloudCheck.h"
#include "title/ui/CoverManager.h"

using P = PanelName;

// The helpers press and type but seldom wait: what depends on a reply needs a few frames after
// Redeem.
class Title : public GameRun {
protected:
    /// Once the title is there.
    void Redeem(const std::string& code) {
        // A code that was accepted closes the window, a refused one leaves it open, so a second
        // Redeem may find it either way.
        if (!ScreenDriver::Find("CDKeyWindow")->IsOn()) Press("cdkeyObj");
        ASSERT_EQ(ScreenDriver::Type("inputCDKey", code), "");
        Press("Redeem");
    }
    bool IsOn(const char* name) { return ScreenDriver::Find(name)->IsOn(); }
    /// The title screen goes and comes back, as after a battle.
    void Remake() {
        // Destroyed and not just hidden, so that the new panel goes through its start again. Four
        // seconds then outlast the fading mask and leave time for a question about the archive.
        UIManagerBase::Instances->DestroyPanel();
        UIManagerBase::Instances->OpenPanel(P::Cover, true, true);
        Wait(4);
    }
};

// Tells apart what belongs to the run and what belongs to each showing: after Remake, OnStart has
// been called twice, but getAdPage is still at one call.
TEST_F(Title, StartsOnceInARunAndShowsItselfEachTime) {
    int starts = 0;
    CoverManager::OnStart = [&] { starts++; };
    World::LoadSceneNow("First");
    // Ends after 300 frames at the latest, so a game that doesn't come up fails the test and
    // doesn't hang it.
    for (int i = 0; i < 300 && !UIManagerBase::Instances; i++) Frames();
    Frames();
    EXPECT_TRUE(IsOn("loadingMask"));
    EXPECT_FALSE(IsOn("BtnStartGame"));
    // The two waits bracket the moment at which the button takes the place of the mask: not by 0.8
    // seconds, but by 1.2.
    Wait(0.8f);
    EXPECT_FALSE(IsOn("BtnStartGame")) << "whether there is an archive to offer isn't known yet";
    Wait(0.4f);
    EXPECT_TRUE(IsOn("BtnStartGame"));
    EXPECT_FALSE(IsOn("loadingMask"));
    EXPECT_EQ(World::SceneName(), "start");
    EXPECT_EQ(AudioManager::Instance()->BGMusicPalyer->clip->name, "主界面开场");
    EXPECT_NE(TextAt("uid"), "UID:");
    EXPECT_EQ(TextAt("mailNum"), std::to_string(MailSystem::Instance()->GetNotReadMailNum()));
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(Calls("getAdPage"), 1);

    Remake();
    EXPECT_EQ(starts, 2);
    EXPECT_EQ(Calls("getAdPage"), 1);
    EXPECT_TRUE(IsOn("BtnStartGame"));
    EXPECT_EQ(Wrong(), "");
}

// The preference has to be there before ToTitle, as the switches are read on the way. SoundControl
// is left alone and shows that one switch doesn't drag the other along.
TEST_F(Title, KeepsTheSwitchesThatThePlayerHasSet) {
    Preferences::SetText("MusicControl", "False");
    ToTitle();
    EXPECT_FALSE(AudioManager::MusicControl);
    EXPECT_TRUE(AudioManager::SoundControl);
}

TEST_F(Title, WorksByKeysAlone) {
    Player(2);
    ToTitle();
    local->decide = nullptr;
    // Escape works as a switch here: the first press brings the question about leaving, the next
    // takes it away. The second pair shows that it can be asked again.
    for (bool asks : {true, false, true, false}) {
        ScreenDriver::PressKey("Escape");
        Wait(0.3f);
        EXPECT_EQ(World::FindAll<ConfirmBox>().Count(), asks ? 1 : 0);
    }
    Shot("title");
    Press("Fold");
    Wait(0.4f);
    Press("Help");
    EXPECT_NE(TextAt("HelpText"), "");
    Shot("title-help");
    Wait(0.3f);
    // With a box open, Escape closes that box. It is gone in the same moment, so no wait comes
    // before the check.
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(IsOn("HelpBox"));
    Wait(0.3f);
    Press("About");
    EXPECT_NE(TextAt("AboutText"), "");
    Shot("title-about");
    Wait(0.3f);
    ScreenDriver::PressKey("Escape");
    Wait(0.3f);
    // Return does what the start button does, and two seconds are enough to reach the hub.
    ScreenDriver::PressKey("Return");
    Wait(2);
    EXPECT_TRUE(IsShown(P::MainPanel));
}

TEST_F(Title, ADiskThatTakesNoWriteIsToldOnce) {
    ToTitle();
    // Nothing can be created under /proc, not even by root, so the write fails whoever runs the
    // tests.
    Preferences::Open("/proc/nowhere/preferences.xml");
    for (bool told : {true, false}) {
        // The value changes in each round, 1 and then 0, so the second flush has something to
        // write as well. It fails like the first, but must not ask again.
        Preferences::SetInt("change", told);
        Preferences::Flush();
        Frames(2);
        EXPECT_EQ(Question().find("can’t be saved") != std::string::npos, told);
        if (told) Press("confirm");
    }
}

TEST_F(Title, HitsAreHeardThroughThePhonesStandIn) {
    ToTitle();
    auto& sounds = BypassAudioManager::Instance->soundToid;
    EXPECT_FALSE(sounds.empty());
    for (auto& [name, id] : sounds) EXPECT_GE(id, 1) << name;
    BypassAudioManager::Instance->LoadClipByIOS();
    EXPECT_EQ(BypassAudioManager::Instance->soundtoids.size(), 3u);
}

// The login scene comes before the game's own start. Its buttons make sounds too, so an
// AudioManager could be left over from there and play beside the game's.
TEST_F(Title, IsReachedFromTheLoginScene) {
    LLog::SetPrintLogTypes(PrintLogLevel::NONE);  // the SDK tells of a login at the level of errors
    World::LoadSceneNow("Login");
    Wait(0.5f);
    Shot("login");
    Press("Guest");
    Wait(0.3f);
    Press("Go on");
    Wait(7);
    EXPECT_TRUE(IsShown(P::Cover));
    EXPECT_EQ(World::FindAll<AudioManager>().Count(), 1) << "the presses before the game left none behind";
    EXPECT_TRUE(AudioManager::Instance()->BGMusicPalyer->IsPlaying());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Title, ChannelsHaveButtonsOfTheirOwn) {
    ToTitle();
    Ref<CoverManager> cover = CoverManager::Instance();
    // The stock layout has no such button, so the code of the title has to do with an empty
    // reference.
    EXPECT_FALSE(cover->btnMomoLogin);
    // The layout of such a build has them.
    Ref<Object> source = Assets::Template("Cover")->Copy();
    source->SetLasting();
    Object::Make("Momo", source.Get());
    Object::Make("QH", source.Get());
    // The fields are set by hand, to the children just made in this copy, as the stock layout has
    // nothing to fill them with.
    source->Get<CoverManager>()->btnMomoLogin = source->Find("Momo");
    source->Get<CoverManager>()->btnQHLogin = source->Find("QH");
    // OpenPanel builds the title from this entry, so each Remake below gets the layout with both
    // buttons.
    UIManagerBase::panelResources[P::Cover] = source;
    for (auto [channel, momo, qh] : {std::tuple{LGameChannel::陌陌包, true, false},
                                     {LGameChannel::奇虎360, false, true},
                                     {LGameChannel::百度, false, false}}) {
        // Set before Remake, because the buttons are chosen while the title starts. The third
        // channel has neither, which shows that both are hidden and not merely swapped.
        LBaseData::gameChannel = channel;
        Remake();
        EXPECT_EQ(IsOn("Momo"), momo);
        EXPECT_EQ(IsOn("QH"), qh);
    }
}

TEST_F(Title, TheSideMenuFolds) {
    ToTitle();
    Ref<CoverManager> cover = CoverManager::Instance();
    cover->Buttons.resize(4);
    // The second button is off and must leave no gap: the others go to 50, 100 and 150, while it
    // stays at 0.
    for (int i = 0; i < 4; i++) cover->Buttons[i]->SetOn(i != 1);
    cover->OpenButtons();
    Wait(0.06f);
    EXPECT_EQ(cover->Buttons[0]->LocalPosition().x, 50);
    // After 0.06 seconds the first has arrived and the last is still on its way, so they slide and
    // don't jump.
    EXPECT_LT(cover->Buttons[3]->LocalPosition().x, 150);
    Wait(0.12f);
    EXPECT_EQ(cover->Buttons[2]->LocalPosition().x, 100);
    EXPECT_EQ(cover->Buttons[3]->LocalPosition().x, 150);
    EXPECT_EQ(cover->Buttons[1]->LocalPosition().x, 0);
    EXPECT_EQ(cover->ButtonImage->LocalAngles().z, 0);
    // The same call folds the menu again: the buttons return to 0 and the arrow turns to 180
    // degrees.
    cover->OpenButtons();
    Wait(0.2f);
    EXPECT_EQ(cover->Buttons[3]->LocalPosition().x, 0);
    EXPECT_EQ(cover->ButtonImage->LocalAngles().z, 180);
}

TEST_F(Title, WhoIsOfflineGetsAnOfferOnce) {
    Device::SetNetwork(false);
    World::LoadSceneNow("First");
    Wait(4);
    EXPECT_TRUE(IsOn("LinkLineGift"));
    // Press returns why it could not press, and an empty text when it could. Here a reason is
    // wanted.
    EXPECT_NE(ScreenDriver::Press("START"), "") << "the offer lies over it";
    EXPECT_FALSE(Logged("运营商初始化成功"));
    Press("Connect");
    EXPECT_FALSE(IsOn("LinkLineGift"));
    Wait(1);  // the game's time stands while the gift is shown
    Press("ReceiveReward_Window/Close");
    // Counted from the closing of the gift, the line is logged after 2.8 seconds at the earliest
    // and 3.2 at the latest. Waiting for it any sooner would prove nothing about the delay.
    Wait(2.8f);
    EXPECT_FALSE(Logged("运营商初始化成功"));
    Wait(0.4f);
    EXPECT_TRUE(Logged("运营商初始化成功")) << "also while still offline";
    // The network is still off, so it is the memory of the first offer that holds back a second.
    Remake();
    EXPECT_FALSE(IsOn("LinkLineGift"));
}

TEST_F(Title, TheFirstWayToTheHubMayTakeTheLoadingPanel) {
    Player(2);
    ToTitle();
    // Has to be set before START, which decides by it how the way to the hub is covered.
    CoverManager::Instance()->showLoading = true;
    Press("START");
    Wait(0.15f);
    EXPECT_TRUE(UIGameManager::Instance()->LoadingPanel->Get<ExitLoadingManager>()->IsEnabled());
    AwaitScene();
    EXPECT_EQ(World::SceneName(), "0-0");
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Title, StartsAtOnceForOneWhoHasBeenHere) {
    Player(2);
    // Marks the question about the archive as settled. The title then has nothing to wait for, and
    // START can be pressed while the mask is still there.
    MPlayerPrefs::SetString(CloudCheck::SAVE_YET_CHECK_ARCHIVE, "yet", true);
    World::LoadSceneNow("First");
    // Counted in frames, since a longer wait would let the mask fade and miss the moment this test
    // is about.
    for (int i = 0; i < 300 && World::SceneName() != "start"; i++) Frames();
    Frames(2);
    EXPECT_TRUE(IsOn("loadingMask"));
    Press("START");  // while that fades
    for (int i = 0; i < 300 && !IsShown(P::MainPanel); i++) Frames();
    ASSERT_TRUE(IsShown(P::MainPanel));

    // Opened from the hub, the title shows no mask at all, and its buttons are there within two
    // frames.
    UIManagerBase::Instances->OpenPanel(P::Cover, true, true);
    Frames(2);
    EXPECT_FALSE(IsOn("loadingMask"));
    EXPECT_TRUE(IsOn("gameArchiveButton"));
    EXPECT_TRUE(IsOn("BtnStartGame"));
}

TEST_F(Title, AStartWithoutTheTimeComesLaterAndTells) {
    // With no copies of the reply, the request stays without an answer. The title gives the time a
    // little longer than usual and then lets the player press START all the same.
    local->React("getPacksListT", {.copies = 0});
    MPlayerPrefs::SetString(CloudCheck::SAVE_YET_CHECK_ARCHIVE, "yet", true);
    World::LoadSceneNow("First");
    for (int i = 0; i < 300 && World::SceneName() != "start"; i++) Frames();
    // The button is still missing after 1.5 seconds and has come by 2.1, against 1.2 at the most
    // when the time is known.
    Wait(1.5f);
    EXPECT_FALSE(IsOn("BtnStartGame"));
    Wait(0.6f);
    Press("START");
    EXPECT_EQ(Toast().substr(0, 30), "Currently there is no network ");
}

// ---- The cloud archive

TEST_F(Title, AsksOnceForACloudArchive) {
    // Status 1 together with data means that there is an archive. The replies in the next test
    // each lack one or the other.
    local->React("getArchiveStatusT", {.text = R"({"status":1,"data":{"secret_key":"k3y-of-the-archive"}})"});
    World::LoadSceneNow("First");
    Wait(4);
    EXPECT_TRUE(IsOn("gameArchiveButton"));
    EXPECT_EQ(Question().substr(0, 24), "Discover Cloud Archives\n");
    // The key opens the player's archive, so it must not turn up in the log.
    EXPECT_FALSE(Logged("k3y-of-the-archive"));
    Press("恢复存档");
    EXPECT_TRUE(IsShown(P::GameArchive_Window));
    UIManagerBase::Instances->HidePanel(P::GameArchive_Window);
    // Taken after the first question, so the comparison below shows that the new title neither
    // asks the player nor calls the service again.
    const int calls = Calls("getArchiveStatusT");
    Remake();
    EXPECT_EQ(Calls("getArchiveStatusT"), calls);
    EXPECT_EQ(Question(), "");
}

TEST_F(Title, RepliesWithoutAnArchiveAskNothing) {
    ToTitle();
    for (const char* reply : {"", "no json", "[1]", R"({"status":-3})", R"({"data":{}})"}) {
        // Removed in each round, so that what an earlier title has noted can't keep the next reply
        // from being asked for.
        MPlayerPrefs::DeleteKey("3fa2ds1f2");
        local->React("getArchiveStatusT", {.text = reply});
        Remake();
        EXPECT_EQ(Question(), "") << reply;
    }
    // A server that has no archives shows no button either.
    MPlayerPrefs::DeleteKey("3fa2ds1f2");
    LBaseData::serverDynamicData["openArchive"] = "0";
    // The entry has just been removed, so it is the server's switch alone that holds the request
    // back here.
    int calls = Calls("getArchiveStatusT");
    Remake();
    EXPECT_FALSE(IsOn("gameArchiveButton"));
    EXPECT_EQ(Calls("getArchiveStatusT"), calls);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Title, AnArchiveThatMovedWipesThisDeviceOnce) {
    ToTitle();
    const char* reply = R"({"status":1,"data":{"code":"c0de"}})";
    // The file lists the codes that have been dealt with, parted by commas. As c0de is among them,
    // even the well-formed reply at the end of the loop must change nothing.
    Files::Write(data + "/BeUsedCode.txt", "old,c0de");
    Preferences::SetText("kept", "x");
    for (const char* other :
         {"", "no json", R"({"status":1})", R"({"status":-3,"data":{"code":"new"}})", reply})
        CloudCheck::CAYBOCallback(other);
    EXPECT_TRUE(Preferences::Has("kept"));
    // Without c0de in the list, the very same reply now wipes the preferences.
    Files::Write(data + "/BeUsedCode.txt", "old");
    CloudCheck::CAYBOCallback(reply);
    EXPECT_FALSE(Preferences::Has("kept"));
    EXPECT_EQ(Question().substr(0, 45), "Your archive has been downloaded on a new pho");
    std::string used;
    EXPECT_TRUE(Files::Read(data + "/BeUsedCode.txt", used));
    // The code is added to the list, and the list outlives the wipe. Otherwise the same reply
    // would wipe the device again after the restart.
    EXPECT_EQ(used, "old,c0de");
    Press("confirm");
    EXPECT_TRUE(LocalPhone::restartAsked);
}

// ---- Redeem codes

TEST_F(Title, RedeemsACode) {
    ToTitle();
    Redeem("WELCOME");
    Frames(3);
    EXPECT_FALSE(IsOn("CDKeyWindow"));
    EXPECT_NE(Toast().find("*300个 "), std::string::npos) << Toast();
    EXPECT_NE(Toast().find("*50000个 "), std::string::npos) << Toast();
    // Toast() gives the text as the game wrote it, while Drawn() is what the player gets to read,
    // with names and grouped digits.
    const List<Ref<Label>> labels = World::FindAll<Label>();
    EXPECT_TRUE(std::ranges::any_of(
        labels, [](const Ref<Label>& label) { return label->Drawn() == "Diamonds ×300, Gold ×50,000"; }));
    // The service refuses a code that was used before. The window stays open for another try, and
    // the count of 2 shows that the refusal came from there.
    Redeem("WELCOME");
    Frames(3);
    EXPECT_EQ(Toast(), "The redemption code has expired!");
    EXPECT_TRUE(IsOn("CDKeyWindow"));
    EXPECT_EQ(Calls("getCDKeyT"), 2);
}

TEST_F(Title, TheWaysBackHaveASoundOfTheirOwn) {
    ToTitle();
    auto heard = [&](const char* control) {
        Press(control);
        Wait(0.3f);
        // Read after the press, the player still holds the clip that was last given to it, whether
        // or not it has finished.
        return AudioManager::Instance()->ButtonPalyer->clip->name;
    };
    // Controls that open something share one clip, those that close or cancel share the other.
    EXPECT_EQ(heard("cdkeyObj"), "按钮点击");
    EXPECT_EQ(heard("Cancel"), "返回取消");
    EXPECT_EQ(heard("Cover/Mail"), "按钮点击");
    EXPECT_EQ(heard("MailShow_Window/Close"), "返回取消");
}

TEST_F(Title, TellsWhatACodeGave) {
    ToTitle();
    struct Case {
        const char *data, *tip;
    };
    // Each entry is kind_item_count: "1_30_500" is item 30, 500 times, and the tip ends in 500.
    // The tips of several entries are joined in their order. An empty list is a success as well:
    // no tip, but the window closes.
    for (Case c : {Case{R"(["1_90025_1"])", "强制VIP 5"},
                   {R"(["1_99999_1","3_2_1","1_100021_1"])", "解锁全部关卡 解锁全部关卡 解锁全部关卡 "},
                   {R"(["1_30_500"])", "增加玩家经验500"},
                   {R"(["1_100012_1","1_100025_1"])", "删除本地邮件删除卡牌"},
                   {"[]", ""}}) {
        local->React("getCDKeyT", {.text = std::string(R"({"status":1,"data":)") + c.data + "}"});
        Redeem("X");
        Frames(3);
        EXPECT_EQ(Toast(), c.tip);
        EXPECT_FALSE(IsOn("CDKeyWindow"));
        if (std::string_view(c.tip).starts_with("删除本地邮件")) {
            EXPECT_EQ(Question(), "Mailbox repair is enabled, please restart the game immediately");
            ScreenDriver::Find("TipsWindow/GameWindow")->SetOn(false);  // either answer ends the game
        }
        // Lets the toast go, so that the tip of this round can't be taken for that of the next.
        Wait(2);
    }
    local->React("getCDKeyT", {.text = R"({"status":1,"data":["1_2_100","1_7003_1"]})"});
    Redeem("X");
    Frames(3);
    // Only the end is compared: the first entry's amount, then the line which says that the goods
    // of a shop pack are handed out by themselves.
    EXPECT_TRUE(Toast().ends_with("*1个 \n商城礼包物品自动发放")) << Toast();
}

TEST_F(Title, ADamagedReplyDoesNotEndRedeeming) {
    ToTitle();
    int calls = 0;
    // No data, a text, an object, a good entry beside one that is too short, a number, and parts
    // that are no numbers. One bad entry spoils the whole reply: "1_2_3" gives nothing when "1_2"
    // follows it.
    for (const char* reply :
         {R"({"status":1})", R"({"status":1,"data":"1_2_3"})", R"({"status":1,"data":{"a":"1_2_3"}})",
          R"({"status":1,"data":["1_2_3","1_2"]})", R"({"status":1,"data":[5]})",
          R"({"status":1,"data":["a_b_c"]})"}) {
        local->React("getCDKeyT", {.text = reply});
        Redeem("X");
        Frames(3);
        EXPECT_EQ(Toast(), "The redemption code has expired!") << reply;
        // The count goes up by one each time, so a damaged reply leaves the button ready for the
        // next code.
        EXPECT_EQ(Calls("getCDKeyT"), ++calls);
        Wait(2);
    }
    Device::SetNetwork(false);
    Redeem("X");
    // Checked without waiting for a frame: offline, the refusal comes at once.
    EXPECT_EQ(Toast(), "The redemption code has expired!");
    Device::SetNetwork(true);
    // While an answer is awaited, the button rests.
    local->React("getCDKeyT", {.copies = 0});
    Redeem("X");
    Redeem("X");
    // Of the three presses since the loop, one made a request: the offline one never got to the
    // service, and the last found the button at rest.
    EXPECT_EQ(Calls("getCDKeyT"), calls + 1);
}

TEST_F(Title, DeveloperCommandsStayWithDevelopers) {
    ToTitle();
    Settings::Set("developerPrefix", "dev#");
    // A list of user ids parted by commas, and this player's is not in it. The command is then
    // sent to the service like an ordinary code, which is the one call counted below.
    Settings::Set("developerUsers", "1, 2");
    Redeem("dev#测试");
    Frames(3);
    EXPECT_FALSE(UIGameManager::AllowTestButton);
    EXPECT_EQ(Calls("getCDKeyT"), 1);

    // Now the player's own id is in the list. Commands take effect within the press, so no frames
    // are needed before the checks.
    Settings::Set("developerUsers", "1," + CoverManager::UID());
    Redeem("dev#无引导");
    EXPECT_TRUE(TutorialStepAnaly::noTutorial);
    Redeem("dev#开限制");
    EXPECT_TRUE(UIGameManager::Instance()->isLowDevice);
    EXPECT_EQ(Toast(), "Open limit");
    Redeem("dev#解锁");
    EXPECT_EQ(PlayerDataManager::Instance()->Player.Scene, 54);
    EXPECT_EQ(PlayerDataManager::Instance()->Player.EliteScene, 54);
    Redeem("dev#时间2025/01/02 03:04:05");
    EXPECT_EQ(Toast(), "Modified time to2025/01/02");
    // An unreadable time, unknown words, a broken number and nothing at all after the prefix. They
    // must neither move the clock nor reach the service: the date and the count of 1 stay as they
    // were.
    for (const char* wrong : {"dev#时间x", "dev#VIP", "dev#1_x", "dev#", "dev#1"}) Redeem(wrong);
    EXPECT_EQ(DateText(TimeDataManager::NowTime().shown), "2025/01/02");
    EXPECT_EQ(Calls("getCDKeyT"), 1);
    EXPECT_EQ(Wrong(), "");
}
