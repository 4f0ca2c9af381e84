// A game that goes back to the cloud's archive: what the services remember goes back with it.
#include <filesystem>

#include "data/base/JsonValue.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "local/LocalCloud.h"
#include "local/LocalService.h"
#include "shell/base/Settings.h"
#include "support/GameTest.h"

namespace {

// A run of the program is imitated by destroying the service and making a new one over the same
// data folder. What is remembered after that must come from files, so a test changes the folder or
// the cloud's files between two starts.
class CloudBooks : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        // Five dollars to play with cover the payments of 1.99 and 2.99 in one test. They are set
        // before Start, where the service is made.
        Settings::Set("phone.playMoney", "5");
        Start();
    }
    void TearDown() override {
        service.reset();
        Settings::Set("phone.playMoney", "-1");
        GameTest::TearDown();
    }
    void Start() {
        // The old service has to go first. Assigning the new one alone would build it while the
        // old one still lives, with both on the same files.
        service.reset();
        Preferences::Open(data + "/preferences.xml");
        service = std::make_unique<LocalService>();
        Frames();
    }
    JsonValue Ask(const std::string& request, const PhoneArguments& arguments = {}) {
        return JsonValue::Parse(service->Reply("", request, arguments));
    }
    /// The save is stored as it is: the services never look into it.
    void Upload() {
        // The upload is given a file and not the values, so what is still in memory has to be
        // written first.
        Preferences::Flush();
        ASSERT_EQ(Ask("uploadGameArchiveFileT", {Preferences::File(), 1})["status"].Int(), 1);
    }
    std::string Key() { return Ask("getArchiveStatusT", {0})["data"]["secret_key"].Text(); }
    /// Where the archive lies.
    std::string Download() {
        Preferences::Flush();
        return Ask("downloadGameArchiveFileT", {Key()})["path"].Text();
    }
    /// The game runs on for some frames, as it does until the player confirms the restart.
    void Fetch() {
        // The order is that of a real fetch. The archive replaces the save, and Freeze then keeps
        // the running game from writing its old values over it. The code CHIPS is redeemed after
        // that, so its goods are lost with the restart and it has to be valid again.
        ASSERT_TRUE(Files::Copy(Download(), Preferences::File()));
        Preferences::Freeze();
        Ask("notifyGameArchiveFileT", {Key()});
        Ask("getCDKeyT", {"CHIPS"});
        Frames(2);
    }
    void LoseTheFolder() {
        service.reset();
        std::filesystem::remove_all(data);
        StartInOtherFolder();
    }
    /// Goes on with the other one of two that share the cloud. It is new at first.
    void ChangeDevices() {
        service.reset();
        const std::string away = LocalCloud::Folder() + "/away", other = LocalCloud::Folder() + "/other";
        // Swaps the two folders by way of a third name. At the first call there is no other one
        // yet, so data is missing until StartInOtherFolder makes it.
        std::filesystem::rename(data, away);
        if (Files::Exists(other)) std::filesystem::rename(other, data);
        std::filesystem::rename(away, other);
        StartInOtherFolder();
    }
    void StartInOtherFolder() {
        Files::MakeFolder(data);
        Files::SetDataFolder(LocalCloud::Folder());  // a new run doesn't remember the last folder's id
        // The result isn't needed. The call is made while another folder is set, so that the id is
        // looked up anew for the one set next.
        Device::UniqueId();
        Files::SetDataFolder(data);
        Start();
    }
    /// What the game is told when another device has taken it; else "".
    std::string TakenCode() {
        const JsonValue reply = Ask("getArchiveStatusT", {2});
        return reply["status"].Int() == 1 ? reply["data"]["code"].Text() : "";
    }
    int FetchesLeft() { return Ask("getArchiveStatusT", {1})["download_count"].Int(); }
    std::string InTheCloud() const { return LocalCloud::Folder() + "/archive"; }
    // Puts the answers of the services into one text: player's id, mails, alliance, both ranks and
    // money. Comparing two such texts shows whether anything has changed.
    std::string Remembered() {
        std::string all = std::get<std::string>(service->Value("getUid", {}));
        for (const char* request : {"getAllMailListT", "queryUserAllianceId", "getPvpRankT"})
            all += "\n" + service->Reply("", request, {});
        return all + "\n" + Ask("getAllRanksT", {"1"})["data"]["my_info"].ToString() + "\n" +
               NumberText(service->MoneyLeft().value_or(-1)) + " dollars";
    }
    std::unique_ptr<LocalService> service;
};

TEST_F(CloudBooks, FitTheArchiveInTheRunningGameAndInAnEmptyFolder) {
    for (int wins = 0; wins < 3; wins++) Ask("addPvpScoreT", {"1", "100", "10", "100"});
    Ask("intentJoinAlliance", {1, 5, 100});
    Ask("delMailT", {"m1"});
    Ask("getCDKeyT", {"WELCOME"});
    Ask("setAllRanksT", {"1", R"({"value":77})"});
    service->Pay(1.99f);
    Frames();
    const std::string uploaded = Remembered();
    // Deleted after the text was taken and with no frame before the upload, so the restored state
    // must show this mail as not yet deleted.
    Ask("delMailT", {"m2"});  // the game hasn't heard the answer, so the save lacks its goods
    Upload();

    Ask("addPvpScoreT", {"0", "100", "10", "100"});
    Ask("leaveAlliance", {1, std::get<std::string>(service->Value("getUid", {}))});
    Ask("setAllRanksT", {"1", R"({"value":99})"});
    service->Pay(2.99f);
    Frames();
    // Makes sure that the changes show in the text, as the comparison after the fetch would
    // otherwise prove nothing.
    ASSERT_NE(Remembered(), uploaded);
    Fetch();
    Start();
    EXPECT_EQ(Remembered(), uploaded);
    // A status of 3 refuses a code that was already redeemed, and 1 accepts it.
    EXPECT_EQ(Ask("getCDKeyT", {"WELCOME"})["status"].Int(), 3) << "its goods are in the archive";
    EXPECT_EQ(Ask("getCDKeyT", {"CHIPS"})["status"].Int(), 1) << "its goods are gone";

    LoseTheFolder();
    ASSERT_NE(Remembered(), uploaded);
    Fetch();
    Start();
    EXPECT_EQ(Remembered(), uploaded);
    EXPECT_EQ(Ask("getCDKeyT", {"WELCOME"})["status"].Int(), 3);
}

TEST_F(CloudBooks, WhoLosesTheFolderGetsTheGameBackHoweverOftenItWasFetched) {
    Upload();
    for (int left : {4, 3, 2, 1}) {  // 3 and one for the VIP level
        EXPECT_EQ(FetchesLeft(), left);
        Fetch();
        Start();
    }
    EXPECT_EQ(FetchesLeft(), 0);
    // With no fetch left, a lost folder still gets one. The second round shows that this holds for
    // each loss and not just for the first.
    for (int time = 0; time < 2; time++) {
        LoseTheFolder();
        EXPECT_EQ(FetchesLeft(), 1);
        Fetch();
        Start();
        EXPECT_EQ(FetchesLeft(), 0);
    }
}

TEST_F(CloudBooks, OnlyTheDeviceThatTheGameHasLeftHearsThatItWasTaken) {
    EXPECT_EQ(TakenCode(), "");
    Upload();
    EXPECT_EQ(TakenCode(), "");
    Fetch();
    Start();
    EXPECT_EQ(TakenCode(), "") << "it was its own";

    ChangeDevices();
    EXPECT_EQ(TakenCode(), "") << "this one's game was never in the cloud";
    Fetch();
    Start();
    EXPECT_EQ(TakenCode(), "");

    // Back on the first device, whose game the second has fetched.
    ChangeDevices();
    const std::string code = TakenCode();
    EXPECT_NE(code, "");
    ChangeDevices();
    // The second device uploads on another day, which makes an archive that differs from the one
    // it fetched.
    Date(2024, 5, 7);
    Upload();
    EXPECT_EQ(TakenCode(), "");
    ChangeDevices();
    EXPECT_EQ(TakenCode(), code) << "it has acted on that, and may have begun a new game";
    // The first device reports the old code and not the present key, so the archive that the
    // second has uploaded since counts as not taken.
    Ask("notifyGameArchiveFileT", {code});
    ChangeDevices();
    EXPECT_EQ(TakenCode(), "") << "the other one has fetched an earlier game";
    ChangeDevices();

    // Now the first device takes the present archive, and it is the second one's turn to be told.
    Fetch();
    Start();
    EXPECT_EQ(TakenCode(), "");
    ChangeDevices();
    EXPECT_NE(TakenCode(), "");
}

TEST_F(CloudBooks, ADamagedReceiptKeepsNobodyFromTheGame) {
    EXPECT_NE(Ask("getArchiveStatusT", {0})["status"].Int(), 1);
    service.reset();
    const std::string state = data + "/phone/state.json";
    std::string text;
    ASSERT_TRUE(Files::Read(state, text));
    // Puts the entry in front of the others: substr(1) drops the opening brace, which the new text
    // brings along.
    Files::Write(state, R"({"vip":5,)" + text.substr(1));  // an earlier version noted the VIP level there
    Start();
    Ask("delMailT", {"m1"});
    Frames();
    const std::string uploaded = Remembered();
    Upload();
    Files::Write(LocalCloud::Folder() + "/receipt.json", "{");
    // 3 and 5 for the VIP level written above, even though the receipt can't be read.
    EXPECT_EQ(FetchesLeft(), 8);
    LoseTheFolder();
    Fetch();
    Start();
    EXPECT_EQ(Remembered(), uploaded);
    EXPECT_EQ(FetchesLeft(), 8);
}

TEST_F(CloudBooks, AnotherDevicesUploadChangesNothingThatWasFetched) {
    Ask("delMailT", {"m1"});
    Frames();
    Upload();
    std::string others;
    // Keeps the first archive, to put it back later as if another device had uploaded it.
    ASSERT_TRUE(Files::Read(InTheCloud(), others));
    Ask("addPvpScoreT", {"1", "100", "10", "100"});
    Ask("setAllRanksT", {"1", R"({"value":77})"});
    Frames();
    const std::string uploaded = Remembered();
    Upload();
    Ask("addPvpScoreT", {"1", "100", "10", "100"});
    Ask("setAllRanksT", {"1", R"({"value":99})"});
    Frames();
    const std::string present = Remembered();
    // Downloads without replacing the save, so the next start must not take over anything from the
    // archive.
    Download();
    Start();  // it ended before the save was replaced
    EXPECT_EQ(Remembered(), present);
    Fetch();
    // The cloud changes between the fetch and the restart. The services must go back to what was
    // fetched and not look into the cloud again.
    Files::Write(InTheCloud(), others);
    Start();
    EXPECT_EQ(Remembered(), uploaded);
}

TEST_F(CloudBooks, AnArchiveWithoutAnyLeavesAllAsItWasRemembered) {
    Ask("delMailT", {"m1"});
    Frames();
    Preferences::Flush();
    std::string save;
    // The plain save is read, and not the file in the cloud, because that one also carries what
    // the services remember.
    ASSERT_TRUE(Files::Read(Preferences::File(), save));
    Upload();
    Ask("delMailT", {"m2"});
    Frames();
    const std::string present = Remembered();
    Files::Write(InTheCloud(), save);  // as an earlier version has stored it
    Fetch();
    Start();
    // The archive says nothing about the mails, so the deletion of m2 after the upload stays in
    // force.
    EXPECT_EQ(Remembered(), present);
    EXPECT_EQ(Ask("getCDKeyT", {"CHIPS"})["status"].Int(), 1)
        << "it was redeemed after the save was replaced";
}

}  // namespace
