/*
 * Runs the chat connection as a small state machine and creates the objects it needs at the start.
 * Connect binds a socket, and the outcome comes back through SetConnectResult from the gate, the
 * redirect or the login; GoOnline ends a good attempt, GoOffline resets the state. Two values move
 * side by side: connectResult_ keeps a second attempt from starting, while the static socketState
 * is what TrySend, the heartbeat and the login timeout look at. An attempt starts only from
 * CON_FREE, so a failed one has to pass through GoOffline before the next.
 */
#include "chat/SocketManager.h"

#include "chat/ChatMsg.h"
#include "chat/GameCenter.h"
#include "chat/NetworkManager.h"
#include "chat/protocol/Requests.h"
#include "net/UnionManager.h"
#include "net/replies/Reply.h"
#include "save/MPlayerPrefs.h"
#include "sdk/GoogleSymble.h"
#include "sdk/LTolvane.h"
#include "shell/base/KxLog.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"

using KXGame::GvRequest;
using KXGame::NetProtocols;

FIELDS(SocketManager) {}
FIELDS(ServerManager) { FIELD(Server); }
FIELDS(Load) { FIELD(server); }
ENUM(ServerManager::ChooseServer, BrightGroveRPG_Online, BrightGroveRPG_Test, BrightGroveRPG_Debug);

constexpr float kStartDelay = 4, kLoginTime = 10, kRetryPause = 0.5f, kReconnectPause = 2;  // seconds
constexpr int kMostUnansweredBeats = 3;
constexpr const char *ESB_SERVER_ADDR = "chat.server",
                     *ESB_SERVER_ADDR_ABROAD = "chat.server.overseas";  // settings
constexpr const char* kFailed = "连接服务器失败，请稍后重试";

static void NetLog(const std::string& text) { KxLog::Info("net", text); }

static void CloseConnector() {
    if (NetworkManager::Connector) NetworkManager::Connector->Disconnect();
}

/// "" without a setting.
static std::string MakersServer() {
    const bool test = ServerManager::instance &&
                      ServerManager::instance->Server == ServerManager::ChooseServer::BrightGroveRPG_Test;
    // The test server overrides the overseas choice.
    const bool abroad = (GoogleSymble::isGoogle() || GameCenter::iOSAboard()) && !test;
    const std::string own = abroad ? Settings::Text(ESB_SERVER_ADDR_ABROAD) : "";
    // An overseas build without its own setting falls back to the common address.
    return own.empty() ? Settings::Text(ESB_SERVER_ADDR) : own;
}

static std::string ServerAddress() {
    return SocketManager::HasStandIn() && SocketManager::standIn ? SocketManager::standIn() : MakersServer();
}

bool SocketManager::HasStandIn() { return MakersServer().empty(); }

std::optional<uint64_t> SocketManager::UserId() {
    Ref<LTolvane> sdk = LTolvane::Instance();
    uint64_t id = 0;
    if (sdk && ParseUInt64(sdk->UID(), id)) return id;
    return {};
}

// ---- Connecting

void SocketManager::SetResult(Result result) {
    connectResult_ = result;
    MDebug::LogError("set connectResult >> " + NumberText(int{result}));
}

void SocketManager::SocketCollect() {
    if (!std::exchange(isCollect, true)) StartRoutine(FirstConnect());
}

// Ends without connecting when the player's id is no number or the network is off; isCollect stays
// set, so a later connection has to come from TrySend or Connect. The loop waits because the
// connector may be created after this component.
Routine SocketManager::FirstConnect() {
    if (!UserId()) co_return;
    NetLog("SocketManager Start: tovoId=" + std::to_string(*UserId()));
    while (!NetworkManager::Connector) co_await NextFrame();
    if (!LTolvane::IsOnline()) co_return;
    NetLog("SocketManager -> Start First Connect ");
    Connect();
}

void SocketManager::Connect() {
    if (connectResult_ != CON_FREE) return;  // the state would stay CONNECTING with nothing to end it
    socketState = SOCKET_CONNECTING;
    NetLog("SocketManager To Connect");
    // Gets each outcome that SetConnectResult passes on; a failure frees the state here, without
    // which no further attempt could start.
    Connect(Weak(this, [this](int result) {
        NetLog("SocketManager Connect: result=" + NumberText(result));
        if (result != CON_SUCCESS) GoOffline();
    }));
}

void SocketManager::Connect(Callback<int> cb) {
    if (connectResult_ != CON_FREE) return;
    SetResult(CON_CONNECTING);
    connectCB = std::move(cb);
    AllowTimeForLogin();
    Ref<KXNet::SocketConnector> connector = NetworkManager::Connector;
    connector->BindSocket(KXNet::NetSocket::ForAddress(ServerAddress()));
    connector->UnRegisterAllConnectCallback();
    // Tells only whether the first socket connected. Success leaves the attempt in progress, since
    // the login's result still has to end it.
    connector->Connect(Weak(this, [this](const std::string& why) {
        if (NetworkManager::Connector->IsConnected()) return NetLog("Connection successfully");
        SetConnectResult(CON_FAIL_GATE);
        NetLog("Connection failed: " + why);
    }));
}

// Without an attempt under way the result is dropped and the connector merely closed, so a late
// failure can't disturb the free state. A repeated result does nothing, and CON_SUCCESS_LOGIN is
// stored without calling connectCB.
void SocketManager::SetConnectResult(Result result) {
    if (connectResult_ == CON_FREE) return CloseConnector();
    if (result == connectResult_) return;
    SetResult(result);
    if (result == CON_SUCCESS_LOGIN) return;
    connectCB(result);
    // Read from the field again, because connectCB may have changed it: after a failure, the
    // callback set in Connect has already gone offline.
    if (connectResult_ == CON_SUCCESS) return NetLog("socket connect to game logic server success");
    CloseConnector();
    NetLog("socket connect to game logic server failed, result=" + NumberText(int{connectResult_}));
}

// Nobody is called back here; a waiting Attempt sees the new socketState on a later frame.
void SocketManager::GoOnline() {
    MDebug::Log("SocketManager.SOCKET_ONLINE");
    socketState = SOCKET_ONLINE;
    SetConnectResult(CON_SUCCESS_LOGIN);
}

// CON_FREE lets Connect work again, and SOCKET_OFFLINE ends the wait in Attempt, which then
// answers with the failure text. OnDisconnect is raised by Disconnect, not here.
void SocketManager::GoOffline() {
    CloseConnector();
    SetResult(CON_FREE);
    heartBeatCount = 0;
    socketState = SOCKET_OFFLINE;
}

void SocketManager::AllowTimeForLogin() { loginTimeLeft_ = kLoginTime; }

// The time runs down only while connecting, since the subtraction stands behind the "||". The
// smaller step counts: at double speed a frame of 0.02 real and 0.04 game seconds uses up 0.02,
// and a game step of 0 uses up nothing.
void SocketManager::GiveUpSlowLogin() {
    // In the game's time, as the steps that receive; a hurried show must not use it up.
    if (socketState != SOCKET_CONNECTING ||
        (loginTimeLeft_ -= std::min(Time::Delta(), Time::RealDelta())) > 0)
        return;
    // Cleared first, so that OnLoginReply ignores a reply that comes after the timeout.
    NetworkManager::Self->logining = false;
    SetConnectResult(CON_FAIL_LOGIN);
    NetLog("login redirect server timeout");
    // The failure above has already gone offline through connectCB; this adds OnDisconnect and
    // resets EnterChatServer.
    Disconnect();
}

void SocketManager::Disconnect() {
    EnterChatServer = false;
    MDebug::Log("disconnect");
    GoOffline();
    OnDisconnect();
}

// Not a plain query: a broken connection is put offline on the spot, so that the caller can
// connect anew straight away.
bool SocketManager::IsOnline() {
    if (socketState != SOCKET_ONLINE) return false;
    if (NetworkManager::Connector->IsConnected()) return true;
    MDebug::Log("un connected");
    Instance->GoOffline();
    NetLog("socket connection is broken");
    return false;
}

void SocketManager::TrySend(Callback<std::string> call) {
    if (socketState == SOCKET_CONNECTING) return call("正在连接服务器，请稍等");
    // The error is told once and then cleared, so the next call tries to connect.
    if (socketState == SOCKET_ERROR) {
        socketState = SOCKET_OFFLINE;
        return call(kFailed);
    }
    // An earlier attempt may not have seen the latest state yet; once stopped, it no longer
    // answers its caller.
    StopRoutine(attempt_);
    attempt_ = StartRoutine(Attempt(std::move(call)));
}

Routine SocketManager::Attempt(Callback<std::string> call) {
    if (!LTolvane::IsOnline()) co_return call("请打开网络后重试");
    if (!UserId()) co_return;
    // Connect sets SOCKET_CONNECTING before it returns, so the loop below waits; after an
    // immediate failure the state is offline already. GiveUpSlowLogin keeps the wait from lasting
    // forever.
    if (!IsOnline()) Connect();
    while (socketState == SOCKET_CONNECTING) co_await NextFrame();
    call(socketState == SOCKET_ONLINE ? "" : kFailed);
}

void SocketManager::FirstReConnect() {
    CallLater("FirstReConnect", kReconnectPause, 0, [this] { TrySend({}); });
}

void SocketManager::CheckReconnect() {
    if (delay > 0) return;
    Disconnect();
    if (LTolvane::IsOnline()) TrySend({});
}

// ---- Staying connected

void SocketManager::OnFrame() {
    // Stands before the start delay's return, so that a login is timed during those first seconds
    // too.
    GiveUpSlowLogin();
    if (tempTime <= kStartDelay) {
        tempTime += Time::Delta();
        return;
    }
    if (isChatOpen) HeartBeatStep();
}

// Online, a beat goes out every 60 seconds and HeartBeatResp sets the count back to 0. Without
// answers the count passes 1, 2 and 3, and the fourth beat, 180 seconds after the first unanswered
// one, falls through to the reconnect. Offline, trysendTime has to run below 0 before a new try.
void SocketManager::HeartBeatStep() {
    if (IsOnline()) {
        if ((heartBeatTime -= Time::Delta()) > 0) return;
        heartBeatTime = HEART_BEAT_TIME;
        GvRequest::Send(NetProtocols::C_HEART_BEAT);
        KxLog::Info("HeartBeat");
        if (++heartBeatCount <= kMostUnansweredBeats) return;
        MDebug::Log("close");
    } else if (trysendTime >= 0) {
        trysendTime -= Time::Delta();
        return;
    } else {
        MDebug::Log("tru send");
        // Set before the check below, so that an attempt in progress is looked at every half
        // second and not on every frame.
        trysendTime = kRetryPause;
        if (socketState == SOCKET_CONNECTING) return;
    }
    // Frees connectResult_, without which the Connect behind TrySend would return at once.
    Disconnect();
    TrySend({});
}

void SocketManager::HeartBeatResp() {
    heartBeatCount = 0;
    MDebug::Log("heartBeatCount:" + NumberText(heartBeatCount));
}

void SocketManager::OnAppQuit() {
    GvRequest::Send(NetProtocols::C_EXIT_SERVER);
    KXNet::NetSocket::mApplicationQuit = true;
}

/// Nothing shows such messages, and so nothing keeps them.
void SocketManager::Receive(uint64_t srcId, uint64_t dstId, uint8_t type, const std::string& content) {
    const GvMessage message{srcId, dstId, type, content};
    if (message.type == GvMessage::MSG_TYPE_CHAT) ChatMsg::Parse(message.content);
}

std::optional<GvMessage> SocketManager::PopGvMessage() {
    if (gvMessages.empty()) return {};
    // Copied, since pop_front destroys the element.
    GvMessage oldest = gvMessages.front();
    gvMessages.pop_front();
    return oldest;
}

// ---- The start

void ServerManager::OnCreated() {
    Owner().SetLasting();
    // Has to come before FitSocketServer, which is static and reads the instance without a check.
    instance = this;
    FitSocketServer();
}

void ServerManager::FitSocketServer() {
    MDebug::Log("FitSocketServer -> server : " + EnumText(instance->Server));
    tempServer = instance->Server;
    if (tempServer == ChooseServer::BrightGroveRPG_Online) GameCenter::SetIOSAboard(false);
    KXNet::RequestStless::sModId = KXNet::RequestStless::kFirstModId;
}

void Load::OnCreated() {
    auto tell = [] { MDebug::Log("serverid is:" + NumberText(MPlayerPrefs::GetInt("ServerId"))); };
    if (MPlayerPrefs::HasKey("ServerId")) {
        tell();
    } else {
        // Asked for only while no id is stored. The steps after this don't use the answer; a login
        // that finds no id stored sends 0.
        UnionManager::GetServerID(LTolvane::Instance() ? LTolvane::Instance()->UID() : "",
                                  [tell](const std::string& json) {
                                      // After a failure the next start asks again.
                                      if (auto reply = ServerIdJson::Parse(json); reply.status == 1)
                                          MPlayerPrefs::SetInt("ServerId", reply.serverId);
                                      tell();
                                  });
    }
    server->Copy()->SetOn(true);
    Ref<Object> socket = Object::Make("Socket");
    socket->SetLasting();
    socket->Add<SocketManager>();
}

// Only status 1 carries an id. Any other status gives id 0 with the reply's message, and the data
// isn't read.
ServerIdJson ServerIdJson::Parse(const std::string& json) {
    const Reply reply = Reply::Parse(json);
    if (reply.status != 1) return {0, reply.status, reply.msg};
    return {reply.data["serverId"].Int(), reply.status, ""};
}
