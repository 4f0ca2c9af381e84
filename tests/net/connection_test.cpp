// The chat connection, from the hub over real sockets to the stand-in.
#include "engine/platform/Device.h"
#include "net/SocialNet.h"
#include "net/SocketManager.h"
#include "net/protocol/Requests.h"
#include "sdk/LTolvane.h"
#include "sdk/local/LocalChatServer.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

using KXGame::GvRequest;
using KXGame::NetProtocols;

namespace {

class Connection : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
    }
    static LocalChatServer& Server() { return *LocalChatServer::Instance(); }
    /// What the player would be told; "": connected.
    std::string Try(float seconds = 1) {
        auto told = MakeShared<std::string>("nothing");
        SocketManager::Instance->TrySend([told](const std::string& text) { *told = text; });
        Wait(seconds);
        return *told;
    }
    bool Hears() {
        SocketManager::heartBeatCount = 1;
        GvRequest::Send(NetProtocols::C_HEART_BEAT);
        Wait(0.5f);
        return SocketManager::heartBeatCount == 0;
    }
};

TEST_F(Connection, GoesOnlineAndComesBackAfterADrop) {
    EXPECT_EQ(std::to_string(SocialNet::UserID()), LTolvane::Instance()->UID());
    SocketManager::Instance->SocketCollect();
    Wait(1);
    ASSERT_TRUE(SocketManager::IsOnline());
    EXPECT_TRUE(Hears());

    Server().SendRaw(std::string("\0\0\0\2\1\0", 6));
    EXPECT_TRUE(Hears()) << "a frame that is cut short must not end the listening";
    ClearLog();

    Server().DropAll();
    Wait(0.2f);
    EXPECT_FALSE(SocketManager::IsOnline());
    EXPECT_EQ(Try(), "");
    EXPECT_EQ(Server().Logins(), 2);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Connection, FollowsTheServerToAnotherModule) {
    Server().habits.moduleId = 0x3207;
    SocketManager::Instance->SocketCollect();
    Wait(4);
    EXPECT_TRUE(SocketManager::IsOnline());
    EXPECT_EQ(KXNet::RequestStless::sModId, 0x3207u);
    EXPECT_EQ(Server().Logins(), 2);
}

TEST_F(Connection, FourUnansweredBeatsReconnectOnce) {
    Server().habits = {.answersBeats = false, .chatters = false};
    UIManagerBase::Instances->OpenPanel(PanelName::Chat_Window, true, true);
    Wait(3 * SocketManager::HEART_BEAT_TIME + 15);
    EXPECT_EQ(Server().Logins(), 1);
    Wait(SocketManager::HEART_BEAT_TIME);
    EXPECT_EQ(Server().Logins(), 2);
    Server().habits.answersBeats = true;
    Wait(SocketManager::HEART_BEAT_TIME);
    EXPECT_EQ(Server().Logins(), 2);
    EXPECT_TRUE(SocketManager::IsOnline());
}

TEST_F(Connection, NoFailureBarsTheNextTry) {
    const std::string failed = "连接服务器失败，请稍后重试";
    Server().habits.letsIn = false;
    EXPECT_EQ(Try(), failed);
    Server().habits = {.redirects = false};
    EXPECT_EQ(Try(11), failed);
    Server().habits = {};
    EXPECT_EQ(Try(), "");
    EXPECT_TRUE(Hears());
}

}  // namespace
