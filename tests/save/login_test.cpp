// The login scene and the packer of object files.
#include "SaveTest.h"
#include "data/base/ObjectStream.h"
#include "engine/platform/Device.h"
#include "engine/ui/Label.h"
#include "net/ServerSaveManager.h"
#include "save/IOSArchiveManager.h"
#include "sdk/LTolvane.h"

namespace {

constexpr const char* kSdk = "com.tolv.gamecenter.sdk.offline.api.SdkAPI";

// Takes the place of whatever scene is asked for, so a test needs nothing but the name that was
// recorded.
struct EmptyScene : SceneSource {
    float Step(Object&) override { return 1; }
};

struct Login : SaveTest {
    Ref<PlayerLoad> load;
    std::vector<std::string> scenes;
    std::string archive;  ///< what the server has; "": no answer that can be used
    std::string whole;    ///< what it answers when more than one record is asked for; "": the same
    std::string keys;     ///< what was last asked of it
    int logins = 0;

    void SetUp() override {
        SaveTest::SetUp();
        World::SetSceneFinder([this](const std::string& name) {
            scenes.push_back(name);
            return std::make_unique<EmptyScene>();
        });
        // Takes the calls that no test looks at; the two handlers below give real answers.
        phone->On(kSdk, "*", nullptr);
        phone->On(kSdk, "doInit", [this](const PhoneArguments& a) {
            logins++;
            Bridge::Send(PhoneText(a[1]), "OnResult", "1");
            return PhoneValue();
        });
        phone->On(kSdk, "getgameArchiveT", [this](const PhoneArguments& a) {
            // The bars at both ends let a search for "|1|" find the key 1 alone and not the 1
            // inside 31 or 10000.
            keys = "|" + PhoneText(a[0]) + "|";
            // Key 1 is asked for along with the whole archive but not in the first short request,
            // so it tells the two apart.
            const bool asksForAll = keys.find("|1|") != keys.npos;
            Bridge::Send(LTolvane::Instance()->Owner().Name(), "OnGetGameArchiveResult",
                         asksForAll && !whole.empty() ? whole : archive);
            return PhoneValue();
        });
    }
    void Start() {
        Ref<Object> sdk = Object::Make("sdk");
        sdk->Add<LTolvane>();
        sdk->SetLasting();
        Frames(2);
        // Drops logins made while the SDK object started, so that the tests count those that
        // follow the button.
        logins = 0;
        Ref<Object> scene = Object::Make("login");
        load = scene->Add<PlayerLoad>();
        // The parts that PlayerLoad works with are put in by hand, before any frame runs.
        load->loadButtonTxet = Object::Make("caption")->Add<Label>();
        load->waittingMask = Object::Make("mask");
        load->touristsTip = Object::Make("tip");
        load->waittingMask->SetOn(false);
        load->touristsTip->SetOn(false);
    }
};

TEST_F(Login, AnAccountBringsItsProgress) {
    Store("1", "mine");
    MPlayerPrefs::SetInt("counter", 1);
    // A text under 10000 tells that the account has an archive; the next test leaves it empty for
    // an account without one.
    archive = R"({"status":1,"data":{"10000":"存档上传","1":"theirs","31":"counter=7","5":""}})";
    Start();
    load->BtnOfLoad();
    EXPECT_TRUE(scenes.empty());
    Frames(6);
    EXPECT_EQ(logins, 1);
    EXPECT_TRUE(PlayerLoad::isUserLoad);
    EXPECT_EQ(scenes, std::vector<std::string>{"SecondScene"});
    EXPECT_EQ(SaveDataManager::GetGameArchiveDic("1"), "theirs");
    for (const char* key : {"|1|", "|50|", "|5001|", "|5060|", "|10000|"})
        EXPECT_NE(keys.find(key), keys.npos) << key;
    // An empty text from the server counts as no record, so the default is returned.
    EXPECT_EQ(SaveDataManager::GetGameArchiveDic("5", "none"), "none");
    // The numbers of MPlayerPrefs travel under 31, and the account's 7 replaces the 1 set above.
    EXPECT_EQ(MPlayerPrefs::GetInt("counter"), 7);
    EXPECT_EQ(Stored("1"), "mine") << "the device's own progress stays";
}

TEST_F(Login, AnAccountWithoutArchiveStartsFromTheDevice) {
    for (bool editor : {false, true}) {
        Restart();
        // Restart() does not empty this cache, and what the first round sent would satisfy the
        // second.
        ServerSaveManager::SendDataCache.clear();
        scenes.clear();
        Device::SetKind(editor ? DeviceKind::Editor : DeviceKind::Phone);
        Store("1", "mine");
        Store("5060", "hero");
        archive = R"({"status":1,"data":{"10000":""}})";
        Start();
        load->BtnOfLoad();
        Frames(6);
        // The editor gets by without an SDK login and must still end in the same state.
        EXPECT_EQ(logins, editor ? 0 : 1);
        EXPECT_TRUE(PlayerLoad::isUserLoad);
        EXPECT_TRUE(scenes.empty());
        EXPECT_EQ(SaveDataManager::GetGameArchiveDic("1") + SaveDataManager::GetGameArchiveDic("5060"),
                  "minehero");
        EXPECT_EQ(ServerSaveManager::SendDataCache["10000"], "存档上传");
        EXPECT_EQ(ServerSaveManager::SendDataCache["1"], "mine") << "the first upload is complete";
        // Without an archive the scene does not open right after the login but within this wait.
        Wait(4.2f);
        EXPECT_EQ(scenes.size(), 1u);
    }
}

TEST_F(Login, AFailedDownloadLogsOutAgain) {
    // No usable answer, no JSON, no data, a negative status, and data that is a list instead of an
    // object.
    for (const char* reply :
         {"", "busy", R"({"status":1})", R"({"status":-1,"data":{}})", R"({"status":1,"data":[]})"}) {
        Restart();
        archive = reply;
        Store("1", "mine");
        Start();
        load->BtnOfLoad();
        Wait(5);
        EXPECT_FALSE(PlayerLoad::isUserLoad) << reply;
        EXPECT_TRUE(scenes.empty()) << reply;
        EXPECT_FALSE(load->waittingMask->IsOnSelf());
        EXPECT_EQ(load->loadButtonTxet->Text(), "login fail");
        EXPECT_EQ(SaveDataManager::GetGameArchiveDic("1"), "mine");
    }
}

TEST_F(Login, AnArchiveThatComesEmptyReplacesNothing) {
    // The first answer promises an archive and the second brings no records. Taking that as
    // progress would start the player from nothing, so the login has to fail.
    archive = R"({"status":1,"data":{"10000":"存档上传"}})";
    whole = R"({"status":1,"data":{}})";
    Store("6", "gear");
    Start();
    load->BtnOfLoad();
    Wait(5);
    EXPECT_NE(keys.find("|6|"), keys.npos);
    EXPECT_TRUE(scenes.empty());
    EXPECT_EQ(load->loadButtonTxet->Text(), "login fail");
    EXPECT_EQ(SaveDataManager::GetGameArchiveDic("6"), "gear");
}

TEST_F(Login, AGuestKeepsTheDevicesProgress) {
    Start();
    load->BtnOfTourists();
    EXPECT_TRUE(load->touristsTip->IsOnSelf());
    // The first button just shows the tip; the scene opens after this second step.
    load->BtnOfSureTourists();
    Frames(6);
    EXPECT_EQ(scenes.size(), 1u);
    EXPECT_FALSE(PlayerLoad::isUserLoad);
}

TEST_F(SaveTest, ObjectFilesArePackedAndComeBack) {
    // The line break and the byte that is not valid UTF-8 show that packing keeps the contents
    // byte for byte.
    std::string package = data + "/package", object = WriteTextStream("an object\n\xff");
    Files::MakeFolder(package);
    Files::Write(package + "/shipped.bin", object);
    Files::SetPackageFolder(package);
    for (const char* name : {"own.bin", "a.bin.bin", "shipped.bin"}) Files::Write(data + "/" + name, object);
    Files::Write(data + "/damaged.bin", "no object");
    IOSArchiveManager::ReadAllBin();
    for (const char* name : {"own.bin", "a.bin.bin", "shipped.bin", "damaged.bin"})
        Files::Delete(data + "/" + name);
    // Unpacking must replace a file that is already there, so the older contents are expected
    // below.
    Files::Write(data + "/own.bin", "newer");
    IOSArchiveManager::WriteAllBin();
    // shipped.bin stays out because the package has it too, and damaged.bin because it is no
    // object; a.bin.bin comes back as a.bin.
    EXPECT_EQ(Files::List(data, "*.bin"), (std::vector<std::string>{"a.bin", "own.bin"}));
    std::string bytes;
    Files::Read(data + "/own.bin", bytes);
    EXPECT_EQ(bytes, object);

    // Names from outside lead nowhere.
    Files::MakeFolder(data + "/inner");
    // The inner folder exists, so "inner/x" has to be refused for its name and not for want of a
    // place.
    Files::Write(IOSArchiveManager::GetIosArchivePath(),
                 WriteTextStream(R"({"../out":"QQ==","inner/x":"QQ==","/tmp/x":"QQ==","good":"QQ=="})"));
    IOSArchiveManager::WriteAllBin();
    // Unpacking adds good.bin and leaves the files of the earlier round alone.
    EXPECT_EQ(Files::List(data, "*.bin"), (std::vector<std::string>{"a.bin", "good.bin", "own.bin"}));
    EXPECT_TRUE(Files::List(data + "/inner").empty());
    EXPECT_FALSE(Files::Exists(data + "/../out.bin"));
    // One error for each of the three refused names; leaving out damaged.bin earlier raised none.
    EXPECT_EQ(errors.size(), 3u) << Errors();
    for (const char* bad : {"", "no archive"}) {
        Files::Write(IOSArchiveManager::GetIosArchivePath(), bad);
        EXPECT_ANY_THROW(IOSArchiveManager::WriteAllBin());
    }
}

}  // namespace
