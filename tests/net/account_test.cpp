// The maker's own account service, answered by the test.
#include "chat/NetworkManager.h"
#include "chat/account/AccountCenter.h"
#include "engine/net/WebRequest.h"
#include "engine/storage/Files.h"
#include "shell/base/Settings.h"
#include "support/GameTest.h"

using KXOrvelPlugin::AccountCenter;

namespace {

// Replaces both ends of the account service: web requests are answered by a function in the test,
// and the socket connects to a listener on this machine. A test can change loginReply at any point
// before the login, because the function reads it when a request comes in.
class Accounts : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        // The port is known once the listener is open, and the socket setting below needs it.
        ASSERT_TRUE(gate.Open());
        Settings::Set("account.server", "http://accounts.test/user/");
        Settings::Set("account.socketServer", "127.0.0.1:" + NumberText(gate.Port()));
        WebRequest::SetAnswerer([this](const std::string& address, auto&, std::string& bytes, auto&) {
            asked.push_back(address);
            bytes = address.ends_with("quickReg")
                        ? R"({"status":1,"content":{"uname":"a_1","password":"Sesame7"}})"
                        : loginReply;
            return true;
        });
    }
    void TearDown() override {
        // The answerer holds a pointer to this fixture, so it must be gone before the fixture is
        // destroyed.
        WebRequest::SetAnswerer(nullptr);
        GameTest::TearDown();
    }
    // Reads the stored bytes without going through AccountCenter, so a test sees what is really on
    // disk.
    static std::string AccountFile() {
        std::string bytes;
        Files::Read(AccountCenter::LocalAccountFile(), bytes);
        return bytes;
    }

    Listener gate;
    // Full addresses in the order of the requests, query included.
    List<std::string> asked;
    std::string loginReply = R"({"status":1,"content":{"uid":"77","token":"hush"}})";
};

TEST_F(Accounts, TheFirstLoginRegistersStoresAndConnects) {
    Ref<AccountCenter> center = AccountCenter::Instance();
    center->Login();
    Wait(0.5f);
    // With no stored account, Login first asks for a quick registration and then logs in with the
    // name and password it was given.
    ASSERT_EQ(asked.Count(), 2);
    EXPECT_EQ(asked[1], "http://accounts.test/user/login?uname=a_1&password=Sesame7");
    EXPECT_EQ(center->TovoId, "77");
    EXPECT_EQ(center->Token, "hush");
    EXPECT_TRUE(NetworkManager::Connector->IsConnected());
    EXPECT_FALSE(Logged("Sesame7") || Logged("hush"));
    EXPECT_EQ(AccountFile().find("Sesame7"), std::string::npos);

    center->Add("7b", "other", "1");
    // The name is already stored from the registration, so adding it again makes no second entry:
    // a_1 and 7b give a count of 2.
    center->Add("a_1", "Sesame7", "1");
    center->Init();
    ASSERT_EQ(center->Count(), 2);
    EXPECT_EQ(center->Item(0).Username, "a_1");
    EXPECT_EQ(center->Item(0).Password, "Sesame7");
    EXPECT_EQ(Errors(), "");
}

TEST_F(Accounts, BadNamesAndRefusalsLogNobodyIn) {
    Ref<AccountCenter> center = AccountCenter::Instance();
    // An empty name, a leading underscore, a hyphen, and a password that would add a parameter of
    // its own to the login address. The four messages below follow this order.
    for (auto [name, password] : {std::pair("", "x"), {"_a", "x"}, {"a-b", "x"}, {"a", "x&y=1"}})
        center->Login(name, password);
    EXPECT_EQ(Errors(), "账户密码不能为空!\n账户无效!\n账户无效!\n密码无效!");
    EXPECT_TRUE(asked.empty());

    // A refusal that still carries an id and a token. The status decides, so neither the token nor
    // a connection may come of it.
    loginReply = R"({"status":0,"msg":"","content":{"uid":"77","token":"hush"}})";
    center->Login("a", "x");
    Wait(0.5f);
    EXPECT_EQ(asked.Count(), 1);
    EXPECT_EQ(center->Token, "");
    EXPECT_FALSE(NetworkManager::Connector->IsConnected());
}

TEST_F(Accounts, ADamagedFileIsNotWrittenOver) {
    Files::MakeFolder(data + "/Account");
    // The space ends the hex escape. Without it, the letters "da" would be read as further hex
    // digits.
    Files::Write(AccountCenter::LocalAccountFile(), "\x7f damaged");
    // Throwing keeps the accounts recoverable, where starting with an empty list could later save
    // over them.
    EXPECT_ANY_THROW(AccountCenter::Instance());
    EXPECT_EQ(AccountFile(), "\x7f damaged");
}

}  // namespace
