// What goes to the maker's web services, and comes back.
#include "data/base/JsonValue.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "events/VipTowerSys.h"
#include "net/SendRankInfo.h"
#include "net/ServerSaveManager.h"
#include "net/replies/ListReplies.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

namespace {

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
    local->React("gameArchiveT", {.text = R"({"status":0})"});
    Wait(4.5f);
    EXPECT_FALSE(ServerSaveManager::isSend);
    local->React("gameArchiveT", {});
    Wait(15);
    ASSERT_EQ(Calls("gameArchiveT"), 2);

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

    local->React("uploadGameArchiveFileT", {.copies = 0});
    Tap("ToUpload");
    Shot("cloud-save-upload");
    Tap("uploadWindow/Yes");
    Wait(61);
    EXPECT_EQ(MPlayerPrefs::GetInt("gau"), 0) << "an upload that failed costs no try";
    local->React("uploadGameArchiveFileT", {});
    Tap("uloadFailWindow/Yes");
    Shot("cloud-save-uploaded");
    Tap("uloadSuccessWindow/Yes");

    Preferences::SetText("mark", "played on");
    OpenArchive();
    Tap("ToDownload");
    Shot("cloud-save-download");
    Tap("downloadUI/Yes");
    Tap("dloadSuccessWindow/Yes");
    EXPECT_TRUE(LocalPhone::restartAsked);
    std::string save;
    ASSERT_TRUE(Files::Read(Preferences::File(), save));
    EXPECT_NE(save.find("uploaded"), std::string::npos);
    EXPECT_EQ(save.find("played on"), std::string::npos);
}

TEST_F(Cloud, TheWeeksSpendingAddsUpUntilMonday) {
    Date(2024, 3, 10, 12);
    ToHub();
    for (int spent : {50, 30}) SendRankInfo::SendRankData(RANK_TYPE::diamond_weekly_consume, spent);
    EXPECT_EQ(MyScore(RANK_TYPE::diamond_weekly_consume), 80);
    Date(2024, 3, 11, 12);
    EXPECT_EQ(MyScore(RANK_TYPE::diamond_weekly_consume), 0);
}

}  // namespace
