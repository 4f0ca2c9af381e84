// One TCP connection. Whoever wants another one makes a new NetSocket.
#pragma once
#include "engine/net/Socket.h"
#include "shell/base/Prelude.h"

namespace KXNet {

struct NetSocketSetting {
    int mSendTimeOut = 0, mRecvTimeOut = 0;  ///< milliseconds
    bool mIsNoDelay = true;
    int mRecvBufSize = 0, mSendBufSize = 0;
};

struct SocketConnectionException : std::runtime_error {
    using std::runtime_error::runtime_error;
    static constexpr const char* ALREADY_CONNECTED = "Socket is already connected to remote";
    static constexpr const char* CONNECTING = "Socket is currently trying to connect to remote";
};

struct Ipv6Util {
    /// The first address of a name, with its family; the name itself and IPv4 when it has none.
    static void GetIPAddress(const std::string& hostName, std::string& ip, Socket::Family& addressFamily);
    /// Four groups of digits with dots between them stand somewhere in the text.
    static bool IsIPAddress(const std::string& text);
};

class NetSocket {
public:
    /// Gets what went wrong with a connect, on the main thread.
    using Reporter = Callback<const std::string&>;
    inline static bool mApplicationQuit = false;  ///< nothing connects any more

    NetSocket() = default;
    NetSocket(const std::string& host, int port, std::optional<NetSocketSetting> setting = {});
    /// From "host:port".
    static Shared<NetSocket> ForAddress(const std::string& address);

    void Bind(const std::string& host, int port);
    /// Never waits. After 5 seconds the attempt is given up.
    void ConnectAsync(Reporter callback = {});
    void ConnectAsync(const std::string& host, int port, Reporter callback);
    /// What a pending connect would still have told is dropped.
    void Disconnect();

    /// Never waits either: a peer that doesn't read loses the connection.
    bool Send(std::string_view data);
    /// Up to the buffer's length; the count, 0 when the peer has closed, -1 when nothing waits.
    int Receive(std::string& buffer);

    const std::string& Host() const { return mHost; }
    int Port() const { return mPort; }
    bool Connected() const { return mTcpClient.IsConnected(); }
    bool Connecting() const { return mTcpClient.IsConnecting(); }
    /// The last connect has ended. The first time that this is seen of a failed one, its reporter is told.
    bool ConnectDone();
    bool DataAvailable() const { return !Socket::AllQuiet() && mTcpClient.Waiting() > 0; }

private:
    void FitIpv6(const std::string& host);
    void ApplySetting();
    void RefuseSecondConnect() const;

    Socket mTcpClient;
    std::string mHost, mConnectionHost;
    int mPort = -1;
    Socket::Family family_ = Socket::Family::V4;
    std::optional<NetSocketSetting> mSetting;
    Reporter mExternalAsyncCb;
    bool mConnecting = false, mConnectDone = false;
    double giveUpAt_ = 0;  ///< real time
};

}  // namespace KXNet
