// The life of the chat connection: connect, redirect, login, choice of the server's module; then, while the
// chat window is open, heartbeats and reconnects.
#pragma once
#include "chat/protocol/GvMessage.h"

class SocketManager : public Component {
public:
    enum Result {
        CON_FREE = -2,
        CON_CONNECTING,
        CON_SUCCESS,
        CON_FAIL_QUICK_REG,
        CON_FAIL_WEB_LOGIN,
        CON_FAIL_GATE,
        CON_FAIL_LOGIN,
        CON_SUCCESS_LOGIN
    };
    enum State { SOCKET_OFFLINE, SOCKET_CONNECTING, SOCKET_ONLINE, SOCKET_ERROR };
    static constexpr float HEART_BEAT_TIME = 60, ReconectDelay = 70;  ///< seconds

    inline static Ref<SocketManager> Instance;
    inline static State socketState = SOCKET_OFFLINE;
    inline static int heartBeatCount = 0;  ///< beats since the last answer
    inline static Event<> OnDisconnect, OnConnected;
    bool EnterChatServer = false;  ///< the server has let the player into the chat
    bool gameDidLoad = false;
    bool isChatOpen = false;
    float delay = ReconectDelay;  ///< until CheckReconnect acts

    /// The SDK's id of the player; none while that is no number.
    static std::optional<uint64_t> UserId();
    Result ConnectResult() const { return connectResult_; }

    /// Makes the run's first connection; later calls do nothing.
    void SocketCollect();
    void Connect();
    /// Does nothing while an attempt is under way or a connection stands.
    void Connect(Callback<int> cb);
    void SetConnectResult(Result result);
    /// The login has gone through.
    void GoOnline();
    /// The attempt fails unless the login is through within ten seconds from now.
    void AllowTimeForLogin();
    void Disconnect();
    /// No chat server is set: the stand-in on this machine serves.
    static bool HasStandIn();
    inline static std::function<std::string()> standIn;  ///< its address
    /// Also finds out that a connection has broken.
    static bool IsOnline();
    static void HeartBeatResp();
    /// Connects when it has to. `call` gets "" once the connection stands, or a text for the player.
    void TrySend(Callback<std::string> call);
    void FirstReConnect();
    void CheckReconnect();

    void Receive(uint64_t srcId, uint64_t dstId, uint8_t type, const std::string& content);
    std::optional<GvMessage> PopGvMessage();
    void GameDidLoad() { gameDidLoad = true; }

private:
    void OnCreated() override { Instance = this; }
    void OnFrame() override;
    void OnAppQuit() override;
    void SetResult(Result result);
    void GoOffline();
    void HeartBeatStep();
    void GiveUpSlowLogin();
    Routine FirstConnect();
    Routine Attempt(Callback<std::string> call);

    Callback<int> connectCB;
    Result connectResult_ = CON_FREE;
    std::deque<GvMessage> gvMessages;
    RoutineHandle attempt_;
    bool isCollect = false;
    float tempTime = 0, heartBeatTime = HEART_BEAT_TIME, trysendTime = 1, loginTimeLeft_ = 0;  ///< seconds
};

/// Which of the maker's chat servers the build talks to.
class ServerManager : public Component {
public:
    enum class ChooseServer { BrightGroveRPG_Online, BrightGroveRPG_Test, BrightGroveRPG_Debug };
    ChooseServer Server = ChooseServer::BrightGroveRPG_Online;
    inline static Ref<ServerManager> instance;
    inline static ChooseServer tempServer = ChooseServer::BrightGroveRPG_Online;

    static void FitSocketServer();
    static ChooseServer getCurrentSelectedServer() { return tempServer; }

private:
    void OnCreated() override;
};

/// Sets the chat's network up, once in a run.
class Load : public Component {
public:
    Ref<Object> server;  ///< what is copied: it carries the NetworkManager

private:
    void OnCreated() override;
};

struct ServerIdJson {
    int serverId = 0, status = 0;
    std::string msg;
    static ServerIdJson Parse(const std::string& json);
};
