// Carries the socket's connector, knows the replies' parsers, and follows the server's redirect with a login.
#pragma once
#include "chat/socket/SocketConnector.h"

class NetworkManager : public Component {
public:
    inline static Ref<NetworkManager> Self;
    inline static Ref<KXNet::SocketConnector> Connector;
    bool logining = false;  ///< a login waits for its reply

    static void RegisterAll();
    /// For replies of exactly this type.
    template <class T>
    static ListenerId RegisterHandler(KXNet::MessageHandler handler) {
        return mHandlerList[typeid(T)].Add(std::move(handler));
    }
    template <class T>
    static void UnregisterHandler() {
        mHandlerList[typeid(T)].RemoveAll();
    }
    template <class T>
    static void UnregisterHandler(ListenerId handler) {
        mHandlerList[typeid(T)].Remove(handler);
    }

    void OnMessageReceived(const KXNet::Message& message);
    static void OnConnectDone(KXNet::SocketConnector& connector);

private:
    void OnCreated() override;
    void OnFirstFrame() override;
    void Redirect(const std::string& host, int port);
    void LogIn();
    void OnLoginReply(const KXNet::Message& message);

    Shared<KXNet::NetSocket> redirected_;  ///< the newest connection that a redirect led to
    int redirects_ = 0;                    ///< in a row
    inline static std::map<std::type_index, Event<const KXNet::Message&>> mHandlerList;
};
