/*
 * Turns incoming chat messages into typed calls and walks a connection through redirect and login.
 * On its first frame it registers the reply parsers and itself as a handler with the dispatcher. A
 * redirect reply then opens a new socket, whose connect callback sends the login, and the login's
 * reply is reported to SocketManager. Other replies of the main protocol go to handlers in a
 * static map keyed by the reply's type, so other classes can register without holding this
 * component.
 */
#include "chat/NetworkManager.h"

#include "chat/SocketManager.h"
#include "chat/protocol/Requests.h"
#include "chat/protocol/Responses.h"
#include "save/MPlayerPrefs.h"
#include "sdk/LTolvane.h"
#include "shell/base/KxLog.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"

using namespace KXNet;
using namespace KXGame;
using P = NetProtocols;

FIELDS(NetworkManager) {}

void NetworkManager::OnCreated() {
    Owner().SetLasting();
    Self = this;
    // SocketManager's first connect polls this static until it is set.
    Connector = Owner().Add<SocketConnector>();
}

void NetworkManager::OnFirstFrame() {
    RegisterAll();
    MessageDispatcher::Instance().RegisterHandler(
        Weak(this, [this](const Message& message) { OnMessageReceived(message); }));
}

void NetworkManager::RegisterAll() {
    constexpr uint32_t kServerInfo = 10;
    ProtoManager& parsers = ProtoManager::Instance();
    parsers.AddProtocol<ServerRedirResponse>(kRedirectProtocol, 0);
    parsers.AddProtocol<LoginResponse>(P::MESSAGE_PROTOCOL, P::LOGIN_GAME_RESP);
    parsers.AddProtocol<LiteResponse>(P::MESSAGE_PROTOCOL, P::GAME_NETLOGIC_RESP);
    parsers.AddProtocol<ChatResponse>(P::MESSAGE_PROTOCOL, P::CHAT_RESPONSE);
    parsers.AddProtocol<ChatBroardcastResponse>(P::MESSAGE_PROTOCOL, P::CHAT_BROARDCAST_RESPONSE);
    parsers.AddProtocol<ServerInfoResponse>(P::MESSAGE_PROTOCOL, kServerInfo);
    parsers.AddProtocol<ServerTimeResponse>(P::MESSAGE_PROTOCOL, P::UI_TYPE_SYS_TIME);
    parsers.AddProtocol<WorldChatCacheMessageResponse>(P::MESSAGE_PROTOCOL, P::UI_TYPE_CHAT_CACHE);
}

void NetworkManager::OnMessageReceived(const Message& message) {
    // A reference, so that typeid below gives the reply's dynamic type, the same key
    // RegisterHandler uses; a handler for a base class isn't raised for a derived reply.
    IMessageData& data = *message.GetMessageData();
    if (auto* redirect = dynamic_cast<ServerRedirResponse*>(&data))
        Redirect(redirect->GetRedirHost(), redirect->GetRedirPort());
    else if (message.GetProtocol() == P::MESSAGE_PROTOCOL)
        mHandlerList[typeid(data)].Raise(message);
    else
        KxLog::Info("net", "unknown protocol: " + NumberText(int{message.GetProtocol()}));
}

void NetworkManager::OnConnectDone(SocketConnector& connector) {
    KxLog::Info("net", connector.IsConnected() ? "OnConnectDone, connected successfully"
                                               : "OnConnectDone, conntection failed");
}

void NetworkManager::Redirect(const std::string& host, int port) {
    constexpr int kMostRedirects = 3;  // a login
    // Counts on while the current socket is the one the last redirect made; any other socket
    // starts again at 1. A chain of four redirects gives 1, 2, 3 and 4, and the fourth is refused.
    redirects_ = Connector->Socket() == redirected_ ? redirects_ + 1 : 1;
    if (redirects_ > kMostRedirects) {
        KxLog::Info("net", "the server redirects without end");
        Connector->Disconnect();
        if (SocketManager::Instance) SocketManager::Instance->SetConnectResult(SocketManager::CON_FAIL_LOGIN);
        return;
    }
    KxLog::Info("net", "Redirected Connection. Host: " + host + " Port: " + NumberText(port));
    redirected_ = MakeShared<NetSocket>(host, port);
    Connector->BindSocket(redirected_);
    // Leaves the login as the one connect callback, so that a chain of redirects doesn't send it
    // twice.
    Connector->UnRegisterAllConnectCallback();
    Connector->RegisterConnectCallback(Weak(this, [this](SocketConnector& connector) {
        if (connector.IsConnected()) LogIn();
    }));
    Connector->Connect();
}

void NetworkManager::LogIn() {
    constexpr int kChannel = 100;
    // Drops the handler of an earlier login, or one reply would run OnLoginReply several times.
    UnregisterHandler<LoginResponse>();
    RegisterHandler<LoginResponse>(Weak(this, [this](const Message& message) { OnLoginReply(message); }));
    logining = true;
    // Restarts the login time, so the login has all of it however long the redirect took.
    if (SocketManager::Instance) SocketManager::Instance->AllowTimeForLogin();

    std::optional<uint64_t> user = SocketManager::UserId();
    if (!user) throw std::runtime_error("the player's id is no number");
    MDebug::Log(std::string("Connector :") + (Connector->IsConnected() ? "True" : "False"));
    LoginRequest(*user, Settings::Text("chat.tokenPrefix") + LTolvane::Instance()->UID(), kChannel)
        .Send(Connector);
}

void NetworkManager::OnLoginReply(const Message& message) {
    // Reads and clears the flag in one step: a duplicate reply, or one that comes after
    // GiveUpSlowLogin has cleared the flag, is dropped.
    if (!std::exchange(logining, false)) return;
    const int result = static_cast<LoginResponse&>(*message.GetMessageData()).mResult;
    MDebug::Log(result);
    if (result != 0) {
        SocketManager::Instance->SetConnectResult(SocketManager::CON_FAIL_LOGIN);
        return KxLog::Info("net", "connect esb server failed");
    }
    KxLog::Info("net", "now, can enter game server");
    // With isChangeId set, the login alone puts the socket online. Otherwise the stored server id
    // is sent, or 0 without one, and the socket state stays as it is, so the login time runs on.
    if (RequestStless::isChangeId) return SocketManager::Instance->GoOnline();
    MDebug::Log("send C_CONNECT_SERVER");
    GvRequest::Send(P::C_CONNECT_SERVER, "i", {MPlayerPrefs::GetInt("ServerId", 0)});
}
