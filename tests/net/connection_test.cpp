// The chat connection, from the hub over real sockets to the stand-in.
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "chat/NetworkManager.h"
#include "chat/SocialNet.h"
#include "chat/SocketManager.h"
#include "chat/protocol/Requests.h"
#include "engine/platform/Device.h"
#include "local/LocalChatServer.h"
#include "sdk/LTolvane.h"
#include "shell/base/Settings.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

using KXGame::GvRequest;
using KXGame::NetProtocols;

namespace {

// Plays the chat client against a local server over real loopback sockets and checks logins,
// heartbeats, redirects and failed tries. SetUp goes to the hub; after that Try asks for a
// connection and returns what the callback was told, while Hears sends one heartbeat and looks for
// its effect. What the server answers is changed through its habits and through the static
// LocalChatServer::meddle, which can swap a frame before it goes out. Because meddle outlives a
// test and may capture its locals by reference, a test that sets it puts it back to null.
class Connection : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
    }
    static LocalChatServer& Server() { return *LocalChatServer::Instance(); }
    /// What the player would be told; "": connected.
    std::string Try(float seconds = 1) {
        // "nothing" tells a callback that never came from one that brought "", which means
        // connected. The text is shared with the callback, so a late call still writes to living
        // memory after Try has returned.
        auto told = MakeShared<std::string>("nothing");
        SocketManager::Instance->TrySend([told](const std::string& text) { *told = text; });
        Wait(seconds);
        return *told;
    }
    static constexpr const char* kFailed = "连接服务器失败，请稍后重试";
    static std::string Framed(const std::string& payload) {
        KXNet::DataStream frame(true);
        // The length counts the payload alone, not its own four bytes, and goes out big-endian:
        // two bytes of payload give 00 00 00 02 in front.
        frame.WriteUInt32(static_cast<uint32_t>(payload.size()));
        frame.WriteRaw(payload);
        return frame.ToByteArray();
    }
    template <class Request>
    static std::string FrameOf(Request request) {
        return Framed(request.CreateMessage().Serialize());
    }
    static std::string RedirectTo(int port) {
        KXNet::DataStream redirect(true);
        // The payload is the protocol byte, four bytes of port and the host behind a length byte:
        // 1 + 4 + 1 + 9 = 15 for this host.
        redirect.WriteByte(KXNet::kRedirectProtocol);
        redirect.WriteInt32(port);
        redirect.WriteString8("127.0.0.1");
        return Framed(redirect.ToByteArray());
    }
    /// Of the second server, to which the first one redirects.
    static int HallPort() { return NetworkManager::Connector->Socket()->Port(); }
    bool Hears() {
        // Starting from 1 makes the zero below a proof: something that arrived has set the count
        // back, and it wasn't zero all along.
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

    // The explicit size of 6 keeps the zero bytes, at the first of which a plain literal would
    // end. They are a length of 2 and two bytes of payload, too few for a message.
    Server().SendRaw(std::string("\0\0\0\2\1\0", 6));
    EXPECT_TRUE(Hears()) << "a frame that is cut short must not end the listening";
    // What the cut frame left in the log is expected, and must not show up in Wrong() at the end.
    ClearLog();

    Server().DropAll();
    Wait(0.2f);
    EXPECT_FALSE(SocketManager::IsOnline());
    EXPECT_EQ(Try(), "");
    EXPECT_EQ(Server().Logins(), 2);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Connection, FollowsTheServerToAnotherModule) {
    // One SocketCollect leads to two logins: the client takes over the module that the server
    // names and logs in again by itself.
    Server().habits.moduleId = 0x3207;
    SocketManager::Instance->SocketCollect();
    Wait(4);
    EXPECT_TRUE(SocketManager::IsOnline());
    EXPECT_EQ(KXNet::RequestStless::sModId, 0x3207u);
    EXPECT_EQ(Server().Logins(), 2);
}

TEST_F(Connection, FourUnansweredBeatsReconnectOnce) {
    // With the chatter off as well, no other traffic can pass for a sign of life.
    Server().habits = {.answersBeats = false, .chatters = false};
    UIManagerBase::Instances->OpenPanel(PanelName::Chat_Window, true, true);
    // After three intervals and 15 seconds the client must still bear the silence; one interval
    // later it must have logged in a second time.
    Wait(3 * SocketManager::HEART_BEAT_TIME + 15);
    EXPECT_EQ(Server().Logins(), 1);
    Wait(SocketManager::HEART_BEAT_TIME);
    EXPECT_EQ(Server().Logins(), 2);
    Server().habits.answersBeats = true;
    // A further interval with answers adds no login, so the reconnect has also started the count
    // of missed beats afresh.
    Wait(SocketManager::HEART_BEAT_TIME);
    EXPECT_EQ(Server().Logins(), 2);
    EXPECT_TRUE(SocketManager::IsOnline());
}

TEST_F(Connection, NoFrameWaitsForAServerThatDoesntAnswer) {
    // The queue of this listener is full, so that a connect to it hangs.
    const int silent = socket(AF_INET, SOCK_STREAM, 0);
    // The port is left at zero, for which the system picks a free one; getsockname reads it back
    // after the bind.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(silent, reinterpret_cast<sockaddr*>(&address), size), 0);
    ASSERT_EQ(listen(silent, 0), 0);
    getsockname(silent, reinterpret_cast<sockaddr*>(&address), &size);
    const int port = ntohs(address.sin_port);
    // Nobody accepts these connections, so they hold the places in the queue until the sockets go
    // at the end of the test.
    Socket others[3];
    for (Socket& other : others) other.ConnectSoon("127.0.0.1", port);
    // Gives the connects above time to reach the queue before the client tries its own.
    std::this_thread::sleep_for(std::chrono::milliseconds(100));

    auto longest = std::chrono::steady_clock::duration::zero();
    auto connect = [&](const std::string& setting, bool redirects) {
        Settings::Set("chat.server", setting);
        Server().habits.redirects = redirects;
        SocketManager::Instance->TrySend({});
        // Sixty frames of 0.1 make six seconds of game time, while the steady clock takes the real
        // time of each. A connect that blocks would show as one long frame.
        for (int frame = 0; frame < 60; frame++) {
            const auto start = std::chrono::steady_clock::now();
            World::Frame(0.1f);
            longest = std::max(longest, std::chrono::steady_clock::now() - start);
        }
        // Drops the pending try, so that the next call starts with a new one.
        SocketManager::Instance->Disconnect();
    };
    connect("127.0.0.1:" + NumberText(port), true);
    // In the second round the first server answers as usual, and it is the address in its redirect
    // that hangs. Other frames pass unchanged.
    LocalChatServer::meddle = [&](LocalChatServer::Said what, const std::string& frame) {
        return what == LocalChatServer::Said::Redirect ? RedirectTo(port) : frame;
    };
    connect("", true);
    LocalChatServer::meddle = nullptr;
    EXPECT_LT(longest, std::chrono::seconds(1));
    close(silent);
}

TEST_F(Connection, AServerThatRedirectsToItselfIsLeft) {
    int redirects = 0;
    const std::string address = Server().Address();
    int gate = 0;
    // The port is what follows the colon: "host:5000" gives 5000.
    ParseInt(address.substr(address.find(':') + 1), gate);
    LocalChatServer::meddle = [&](LocalChatServer::Said what, const std::string& frame) {
        if (what != LocalChatServer::Said::Redirect) return frame;
        redirects++;
        return RedirectTo(gate);
    };
    EXPECT_EQ(Try(3), kFailed);
    EXPECT_EQ(redirects, 4) << "the first answer, and one for each of three redirects";
    LocalChatServer::meddle = nullptr;
    // The same server is reached at once when it redirects properly, so the redirects counted in
    // the failed try don't weigh on the next one.
    EXPECT_EQ(Try(), "");
    EXPECT_TRUE(Hears());
}

TEST_F(Connection, TheSettingLeadsToAnotherServer) {
    EXPECT_TRUE(SocketManager::HasStandIn());
    // A bare listener is enough here, since the test only asks whether the client knocks. It must
    // be open before its port can go into the setting.
    Listener own;
    ASSERT_TRUE(own.Open());
    Settings::Set("chat.server", "127.0.0.1:" + NumberText(own.Port()));
    EXPECT_FALSE(SocketManager::HasStandIn());
    SocketManager::Instance->SocketCollect();
    Wait(0.5f);
    EXPECT_TRUE(own.IsAsked());
    EXPECT_EQ(Server().Logins(), 0);
}

TEST_F(Connection, TheGoodbyeEndsItWithoutAnAnswer) {
    ASSERT_EQ(Try(), "");
    // Swallows the answer to the goodbye; the other frames go out as they are.
    LocalChatServer::meddle = [](LocalChatServer::Said what, const std::string& frame) {
        return what == LocalChatServer::Said::Exit ? "" : frame;
    };
    GvRequest::Send(NetProtocols::C_EXIT_SERVER);
    // Checked without a Wait in between: the sending itself has to close the connection.
    EXPECT_FALSE(NetworkManager::Connector->IsConnected());
    LocalChatServer::meddle = nullptr;
    EXPECT_EQ(Try(), "");
}

TEST_F(Connection, ClientsThatDontReadHoldNobodyUp) {
    // HallPort reads the port from the player's own socket, so the player has to be connected
    // first.
    ASSERT_EQ(Try(), "");
    ChatMsg line;
    // 200 lines of 60000 bytes are 12 MB for each listener, so a server that waited for the deaf
    // client to read would stall.
    line.msg = std::string(60000, 'x');
    Socket deaf;
    ASSERT_TRUE(deaf.Connect("127.0.0.1", HallPort()));
    ASSERT_TRUE(deaf.Write(FrameOf(KXGame::LoginRequest(7, "local7", 100))));
    // The login has to be handled before the request to enter, which makes the deaf client one of
    // those who get the world's lines.
    Wait(0.3f);
    ASSERT_TRUE(deaf.Write(FrameOf(GvRequest(NetProtocols::C_UI_ENTER_SERVER))));
    Wait(0.3f);
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < 200; i++) {
        Server().SayToWorld(line);
        // Lets the player's own client read between the lines, so that only the deaf one falls
        // behind.
        Frames();
    }
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(4));
    EXPECT_TRUE(Hears());
}

TEST_F(Connection, NoFailureBarsTheNextTry) {
    Server().habits.letsIn = false;
    EXPECT_EQ(Try(), kFailed);
    // Replacing the whole struct also restores letsIn, so the missing redirect is the only
    // trouble. The client has to give up by itself here, hence the 11 seconds.
    Server().habits = {.redirects = false};
    EXPECT_EQ(Try(11), kFailed);
    Server().habits = {};
    EXPECT_EQ(Try(), "");
    EXPECT_TRUE(Hears());
}

}  // namespace
