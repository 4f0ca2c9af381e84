// What goes to the maker's web services, and comes back.
#include <filesystem>

#include "chat/HeartBeatManager.h"
#include "data/base/JsonValue.h"
#include "engine/platform/AppFocus.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/ui/ImprovePowerManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "net/ServerSaveManager.h"
#include "net/replies/ListReplies.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "sdk/SendRankInfo.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"
#include "support/Processes.h"
#include "title/CloudCheck.h"

namespace {

// Shared by the tests that prepare a save and the parts that check it in another run, where local
// variables can't be passed on.
constexpr int kHero = 5014, kGold = 123456;

class Cloud : public GameRun {
protected:
    void OpenArchive() {
        UIManagerBase::Instances->OpenPanel(PanelName::GameArchive_Window, true, true);
        Wait(0.5f);
    }
    void Tap(const std::string& path) {
        Press("GameArchive_Window/" + path);
        Wait(0.5f);
    }
    // Reads the file itself, because the values in memory may differ from it while preferences are
    // frozen.
    static std::string SaveFile(const std::string& folder) {
        std::string text;
        EXPECT_TRUE(Files::Read(folder + "/preferences.xml", text));
        return text;
    }
    void StartInThatFolder() {
        // A failed ASSERT leaves this function but not its caller, which is why the parts wrap the
        // call in ASSERT_NO_FATAL_FAILURE.
        ASSERT_TRUE(IsPart()) << "it is a part of Cloud.EveryRecordComesBackIntoAnEmptyDataFolder";
        World::LoadSceneNow("First");
        Wait(8);
    }
    bool Redeem(const std::string& code) {
        bool paid = false;
        LTolvane::Instance()->GetCDKeyData(code, [&](bool ok, auto&) { paid = ok; });
        // The callback writes to a local variable, so the reply has to arrive within these frames.
        // No reply counts as not paid.
        Frames(3);
        return paid;
    }
    // Needs a reply within three frames, since the list stays empty until then.
    int MyScore(RANK_TYPE board) {
        Shared<ServerRankData> list;
        SendRankInfo::GetRankData(board,
                                  [&](const std::string& reply) { list = ServerRankData::Parse(reply); });
        Frames(3);
        return list->myRank.score;
    }
};

TEST_F(Cloud, ProgressGoesUpOnceFromStageNineOn) {
    ToHub();
    ServerSaveManager::RecordSeverDataInCache("7", "x");
    Wait(20);
    EXPECT_EQ(Calls("gameArchiveT"), 0);

    PlayerDataManager::Instance()->Player.Scene = 9;
    // The first upload is refused. It must not be marked as sent, so that the data goes up again.
    local->React("gameArchiveT", {.text = R"({"status":0})"});
    Wait(4.5f);
    EXPECT_FALSE(ServerSaveManager::isSend);
    local->React("gameArchiveT", {});
    Wait(15);
    // One refused call and one accepted. The 15 seconds leave room for a third, which must not
    // come.
    ASSERT_EQ(Calls("gameArchiveT"), 2);

    // Finds the first of the two calls, the refused one, so the document was already complete at
    // that attempt. The ASSERT above guarantees that there is one to find.
    auto sent = std::find_if(local->Calls().begin(), local->Calls().end(),
                             [](auto& call) { return call.operation == "gameArchiveT"; });
    const JsonValue document = JsonValue::Parse(PhoneText(sent->arguments[0]));
    EXPECT_EQ(document["7"].Text(), "x");
    EXPECT_EQ(document["2"]["ids"].Items().size(), 3u);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Cloud, TheArchiveGoesUpAndComesBack) {
    ToHub();
    OpenArchive();
    Shot("cloud-save");
    VipTowerSys::ForceVipLevel(1);
    Preferences::SetText("mark", "uploaded");

    // No copy of the reply is delivered, so the upload ends by running out of time within the 61
    // seconds below.
    local->React("uploadGameArchiveFileT", {.copies = 0});
    Tap("ToUpload");
    Shot("cloud-save-upload");
    Tap("uploadWindow/Yes");
    Wait(61);
    EXPECT_EQ(MPlayerPrefs::GetInt("gau"), 0) << "an upload that failed costs no try";
    local->React("uploadGameArchiveFileT", {});
    // Confirming the failure window tries again, this time with the usual answer.
    Tap("uloadFailWindow/Yes");
    Shot("cloud-save-uploaded");
    Tap("uloadSuccessWindow/Yes");
    // The count so far is kept, because earlier steps may have asked for the status too.
    const int asked = Calls("getArchiveStatusT");
    CloudCheck::CheckArchiveUseByOther();
    Frames(3);
    EXPECT_EQ(Calls("getArchiveStatusT"), asked + 1);
    EXPECT_EQ(Preferences::GetText("mark"), "uploaded") << "no other device has taken it";

    // Makes the local save differ from the uploaded one, so the file shows at the end which of
    // them won.
    Preferences::SetText("mark", "played on");
    OpenArchive();
    Tap("ToDownload");
    // Pressing Return twice must not slip through the confirmation and replace the save.
    for (int enter = 0; enter < 2; enter++) {
        ScreenDriver::PressKey("Return");
        Wait(0.5f);
    }
    EXPECT_EQ(Calls("downloadGameArchiveFileT"), 0) << "the first click only shows what it would replace";
    Shot("cloud-save-download");
    Tap("downloadUI/Yes");
    Tap("dloadSuccessWindow/Yes");
    EXPECT_TRUE(LocalPhone::restartAsked);
    std::string save;
    ASSERT_TRUE(Files::Read(Preferences::File(), save));
    EXPECT_NE(save.find("uploaded"), std::string::npos);
    EXPECT_EQ(save.find("played on"), std::string::npos);
}

TEST_F(Cloud, ADownloadThatFailsAfterTheSaveWasReplacedRestartsToo) {
    ToHub();
    VipTowerSys::ForceVipLevel(1);
    OpenArchive();
    for (const char* control : {"ToUpload", "uploadWindow/Yes", "uloadSuccessWindow/Yes"}) Tap(control);
    // The first failure comes before anything is replaced, so the check at the start of the second
    // round finds no restart and no freeze. The second comes after the new save is in place, and
    // playing on with the old values in memory would overwrite it.
    for (const char* failing : {"downloadGameArchiveFileT", "notifyGameArchiveFileT"}) {
        EXPECT_FALSE(LocalPhone::restartAsked || Preferences::IsFrozen());
        local->React(failing, {.text = R"({"status":0})"});
        OpenArchive();
        for (const char* control : {"ToDownload", "downloadUI/Yes", "dloadFailWindow/Yes"}) Tap(control);
        local->React(failing, {});
    }
    EXPECT_TRUE(LocalPhone::restartAsked);
}

TEST_F(Cloud, ADownloadThatComesAfterItWasGivenUpStillAsksForTheRestart) {
    ToHub();
    VipTowerSys::ForceVipLevel(1);
    OpenArchive();
    for (const char* control : {"ToUpload", "uploadWindow/Yes", "uloadSuccessWindow/Yes"}) Tap(control);
    // The reply takes 70 seconds. After about 62 the panel has given up and shows its failure
    // window; the 9 seconds after that carry the clock past 70, and the late save still has to
    // lead to a restart.
    local->React("downloadGameArchiveFileT", {.delay = 70});
    OpenArchive();
    for (const char* control : {"ToDownload", "downloadUI/Yes"}) Tap(control);
    Wait(62);
    Tap("dloadFailWindow/Yes");
    Wait(9);
    Tap("dloadSuccessWindow/Yes");
    EXPECT_TRUE(LocalPhone::restartAsked);
}

TEST_F(Cloud, EveryRecordComesBackIntoAnEmptyDataFolder) {
    ToHub();
    VipTowerSys::ForceVipLevel(1);
    RoleDataManager::Instance()->RoleActivation(kHero, 30, 4);
    Preferences::SetText("mark", "uploaded");
    EXPECT_TRUE(Redeem("WELCOME"));
    // Adds just the difference, so the total is kGold whatever the player held before.
    ItemsManager::AddItems(AllItems::Gold, kGold - ItemsManager::GetItems(AllItems::Gold), OUTPUTTYPE::PVP);
    OpenArchive();
    Tap("ToUpload");
    // Press is used in place of Tap to stop close to the frame of the upload. The file is read
    // there, before later steps can change it, and serves as the exact copy to compare with.
    Press("GameArchive_Window/uploadWindow/Yes");
    for (int i = 0; i < 60 && Calls("uploadGameArchiveFileT") == 0; i++) Frames();
    const std::string uploaded = SaveFile(data);
    EXPECT_NE(uploaded.find("\"mark\""), std::string::npos);
    Wait(0.5f);
    Tap("uloadSuccessWindow/Yes");

    // Keeps this run from writing into the folder while it is moved away and used by the others.
    Preferences::Freeze();
    const std::string first = data + "-cloud/first";
    // The game now finds no data, as on a new device. rename creates no parent folders, so the one
    // ending in -cloud must exist by this point.
    std::filesystem::rename(data, first);
    ASSERT_TRUE(RunPart("Cloud.DISABLED_TakesTheTitlesOffer", data));
    // Compared before the next part plays on and changes the save.
    EXPECT_EQ(SaveFile(data), uploaded);
    EXPECT_TRUE(RunPart("Cloud.DISABLED_PlaysOnWithWhatCameBack", data));

    // The restored folder has to go before the first one can take its name back. The last part
    // then starts as the device that made the upload, and its save must be emptied.
    std::filesystem::remove_all(data);
    std::filesystem::rename(first, data);
    EXPECT_TRUE(RunPart("Cloud.DISABLED_IsWipedWhereTheGameHasLeft", data));
    EXPECT_EQ(SaveFile(data).find("\"mark\""), std::string::npos);
}

// First start on the empty folder: the title offers the archive, and accepting it ends in a
// restart, which the next part stands for.
TEST_F(Cloud, DISABLED_TakesTheTitlesOffer) {
    ASSERT_NO_FATAL_FAILURE(StartInThatFolder());
    ASSERT_TRUE(Question().starts_with("Discover Cloud Archives"));
    Press("恢复存档");
    Wait(1);
    Tap("downloadUI/Yes");
    Tap("dloadSuccessWindow/Yes");
    EXPECT_TRUE(LocalPhone::restartAsked);
    EXPECT_EQ(Wrong(), "");
    World::ReportQuit();
}

// Second start on the restored folder. It checks that hero, gold and level came back and that this
// device now counts as the owner of the archive.
TEST_F(Cloud, DISABLED_PlaysOnWithWhatCameBack) {
    ASSERT_NO_FATAL_FAILURE(StartInThatFolder());
    EXPECT_EQ(Question(), "") << "the archive is not offered again";
    Press("START");
    // Loading takes a varying number of frames, so it waits for the panel, up to 600 of them.
    for (int i = 0; i < 600 && !IsShown(PanelName::MainPanel); i++) Frames();
    ASSERT_TRUE(IsShown(PanelName::MainPanel));
    EXPECT_TRUE(RoleDataManager::Instance()->IsOwnRole(kHero));
    EXPECT_EQ(RoleDataManager::Instance()->FindRoleInRolelist(kHero)->Level, 30);
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Gold), kGold);
    EXPECT_EQ(VipTowerSys::VipLevel(), 1);
    EXPECT_FALSE(Redeem("WELCOME")) << "its goods are in the save";
    CloudCheck::CheckArchiveUseByOther();
    Frames(3);
    EXPECT_FALSE(Preferences::IsFrozen()) << "it has taken the game itself";
    EXPECT_EQ(Wrong(), "");
}

// Starts with the save of the device that uploaded. The test that runs this part checks the file
// afterwards.
TEST_F(Cloud, DISABLED_IsWipedWhereTheGameHasLeft) {
    ASSERT_NO_FATAL_FAILURE(StartInThatFolder());
    CloudCheck::CheckArchiveUseByOther();
    Wait(0.5f);
    EXPECT_TRUE(Question().starts_with("Your archive has been downloaded on a new phone"));
}

TEST_F(Cloud, PowerIsComparedWithWhatThisVersionCounts) {
    ToHub();
    RoleDataManager::Instance()->RoleActivation(kHero, 30, 4);
    const auto hero = RoleDataManager::Instance()->FindRoleInRolelist(kHero);
    // With this hero as the one whose power is compared, the team board and the hero board below
    // expect the same number.
    UIGameManager::Instance()->ChangeToPlayList(0, hero, false);
    Frames();
    SendRankInfo::SendRankData(RANK_TYPE::fighting_power, 7);
    SendRankInfo::SendRankData(RANK_TYPE::role_highest_fighting_power, 7, hero);
    Preferences::SetInt(ImprovePowerManager::SAVE_LAST_TOTAL_POWER, 7);
    // The values must reach the disk before the freeze, as the next run reads them from there.
    ASSERT_TRUE(Preferences::Flush());
    Preferences::Freeze();
    EXPECT_TRUE(RunPart("Cloud.DISABLED_StartsWithAnotherVersionsPower", data));
}

TEST_F(Cloud, DISABLED_StartsWithAnotherVersionsPower) {
    ASSERT_NO_FATAL_FAILURE(StartInThatFolder());
    const int power = RoleDataManager::Instance()->FindRoleInRolelist(kHero)->CurrentPower();
    // The 7 left by the run before must be lower than the real power, or the checks below would
    // prove nothing.
    EXPECT_GT(power, 7);
    EXPECT_EQ(MyScore(RANK_TYPE::fighting_power), power);
    EXPECT_EQ(MyScore(RANK_TYPE::role_highest_fighting_power), power);
    // The rise from 7 comes from a different way of counting and not from play, so no improvement
    // is shown.
    EXPECT_FALSE(ImprovePowerManager::OnShow(nullptr)) << ImprovePowerManager::lastTotalPower;
}

TEST_F(Cloud, TheHeartbeatKeepsTheServersPace) {
    ToHub();
    local->React("checkHeartT", {.text = R"({"status":1,"data":{"time":"5","token_code":"hush"}})"});
    Wait(50);
    EXPECT_EQ(Calls("checkHeartT"), 0);
    // Losing focus sends a heartbeat at once. Its reply sets a pace of 5 seconds, so 10 more
    // seconds bring two calls: 1 + 2 = 3.
    AppFocus::changed(false);
    Wait(1);
    EXPECT_EQ(Calls("checkHeartT"), 1);
    Wait(10);
    EXPECT_EQ(Calls("checkHeartT"), 3);

    // Replies that are empty, of the wrong shape, refused or without a usable time leave the pace
    // at 5. A pace of 0 is among them.
    for (const char* reply :
         {"", "[1]", R"({"status":0,"time":9})", R"({"time":9})", R"({"status":1,"data":null,"time":9})",
          R"({"status":1,"time":"abc"})", R"({"status":1,"time":0})"}) {
        HeartBeatManager::OnCheckHeartCallBack(reply);
        EXPECT_EQ(HeartBeatManager::timing, 5) << reply;
    }
    HeartBeatManager::OnCheckHeartCallBack(R"({"status":1,"is_replacement":"1"})");
    Frames(2);
    EXPECT_EQ(Toast(), "Your missing items have been compensated by email, please check!");
    EXPECT_FALSE(Logged("hush"));
}

TEST_F(Cloud, TheWeeksSpendingAddsUpUntilMonday) {
    // A Sunday; the later date is the Monday after it. The two amounts add up to 50 + 30 = 80
    // within the week, and the new week starts from 0 without anything being sent.
    Date(2024, 3, 10, 12);
    ToHub();
    for (int spent : {50, 30}) SendRankInfo::SendRankData(RANK_TYPE::diamond_weekly_consume, spent);
    EXPECT_EQ(MyScore(RANK_TYPE::diamond_weekly_consume), 80);
    Date(2024, 3, 11, 12);
    EXPECT_EQ(MyScore(RANK_TYPE::diamond_weekly_consume), 0);
}

}  // namespace
