/*
 * Runs one TCP connection without blocking on the connect. ConnectAsync starts an attempt and sets
 * its deadline, and the owner then has to poll ConnectDone, which notices success, failure or
 * timeout and tells the reporter what went wrong. Send and Receive work on the same socket
 * afterwards. mConnecting marks an attempt whose end hasn't been reported, mConnectDone one whose
 * end has been seen.
 */
#include "chat/socket/NetSocket.h"

#include "engine/platform/Device.h"
#include "sdk/GoogleSymble.h"

namespace KXNet {

constexpr double kConnectWait = 5;  // seconds

void Ipv6Util::GetIPAddress(const std::string& hostName, std::string& ip, Socket::Family& addressFamily) {
    ip = hostName;
    addressFamily = Socket::Family::V4;
    if (std::string error = Socket::Resolve(hostName, ip, addressFamily); !error.empty())
        Log::Info("GetIPAddress error: " + error);
    else if (addressFamily == Socket::Family::V6)
        Log::Info("==========>>>>>>>>>> Get ipv6 ipAddress: " + ip);
    else
        Log::Info("==========>>>>>>>>>> Use ipv4 ipAddress: " + ip);
}

bool Ipv6Util::IsIPAddress(const std::string& text) {
    auto inWord = [&](size_t i) {
        return std::isalnum(static_cast<unsigned char>(text[i])) || text[i] == '_';
    };
    int groups = 0;
    for (size_t i = 0; i < text.size(); i++) {
        const size_t start = i;
        while (i < text.size() && inWord(i)) i++;
        const bool number = i > start && i - start <= 3 && text.find_first_not_of("0123456789", start) >= i;
        groups = number ? groups + 1 : 0;
        if (groups == 4) return true;
        // Only a dot keeps the count going: "1.2 3.4" starts again after the blank and ends with
        // two groups.
        if (i < text.size() && text[i] != '.') groups = 0;
    }
    return false;
}

NetSocket::NetSocket(const std::string& host, int port, std::optional<NetSocketSetting> setting)
    : mHost(host), mPort(port), mSetting(setting) {
    FitIpv6(host);
}

Shared<NetSocket> NetSocket::ForAddress(const std::string& address) {
    // Without a colon the whole text is the host and the port stays -1. With several, the last one
    // separates the port.
    const size_t colon = std::min(address.rfind(':'), address.size());
    int port = -1;
    if (colon < address.size()) ParseInt(address.substr(colon + 1), port);
    return MakeShared<NetSocket>(address.substr(0, colon), port);
}

void NetSocket::FitIpv6(const std::string& host) {
    mConnectionHost = host;
    // Elsewhere the name is passed to the socket as it is, with the family left at IPv4.
    if (Device::Kind() == DeviceKind::IPhone && !GoogleSymble::isGoogle())
        Ipv6Util::GetIPAddress(host, mConnectionHost, family_);
}

void NetSocket::ApplySetting() {
    if (mSetting)
        mTcpClient.SetOptions(mSetting->mIsNoDelay, mSetting->mRecvTimeOut, mSetting->mRecvBufSize,
                              mSetting->mSendTimeOut, mSetting->mSendBufSize);
}

void NetSocket::Bind(const std::string& host, int port) {
    mHost = host;
    mPort = port;
}

void NetSocket::RefuseSecondConnect() const {
    if (mApplicationQuit) throw std::logic_error("the program is ending");
    if (Connected()) throw SocketConnectionException(SocketConnectionException::ALREADY_CONNECTED);
    if (Connecting()) throw SocketConnectionException(SocketConnectionException::CONNECTING);
}

void NetSocket::ConnectAsync(Reporter callback) {
    // Comes first, so that a refused call leaves the reporter and the deadline of the running
    // attempt as they are.
    RefuseSecondConnect();
    mExternalAsyncCb = std::move(callback);
    mConnecting = true;
    mConnectDone = false;
    giveUpAt_ = Time::RealNow() + kConnectWait;
    // A socket made without a host has no mConnectionHost, and then the host given to Bind is
    // used.
    mTcpClient.ConnectSoon(mConnectionHost.empty() ? mHost : mConnectionHost, mPort, family_);
}

void NetSocket::ConnectAsync(const std::string& host, int port, Reporter callback) {
    Bind(host, port);
    ConnectAsync(std::move(callback));
}

bool NetSocket::ConnectDone() {
    const bool inTime = Time::RealNow() < giveUpAt_;
    // With no attempt pending this repeats the last outcome: true once a connect has ended, false
    // before the first and after Disconnect.
    if (!mConnecting || (mTcpClient.IsConnecting() && inTime)) return mConnectDone;
    // Both flags change before the reporter is called, so that it sees the attempt as ended and
    // isn't told twice.
    mConnecting = false;
    mConnectDone = true;
    if (mTcpClient.IsConnecting()) {
        mTcpClient.Close();
        mExternalAsyncCb("connect to " + mHost + ":" + NumberText(mPort) + " time out");
        return true;
    }
    ApplySetting();
    if (std::string error = mTcpClient.Error(); !error.empty())
        mExternalAsyncCb("[NetSocket InternalAsyncDone] exception: " + error);
    return true;
}

void NetSocket::Disconnect() {
    mTcpClient.Close();
    mConnectDone = false;
    // A pending attempt is reported here, except while the program is ending. Its flag is cleared
    // before the call, so a later ConnectDone adds nothing.
    if (std::exchange(mConnecting, false) && !mApplicationQuit)
        mExternalAsyncCb("[NetSocket InternalAsyncDone] connection is probably closed");
}

bool NetSocket::Send(std::string_view data) {
    // Empty data gives false without touching the connection.
    if (data.empty() || mTcpClient.Write(data, 0)) return !data.empty();
    mTcpClient.Close();  // nothing can follow half a frame
    return false;
}

int NetSocket::Receive(std::string& buffer) {
    const std::string bytes = mTcpClient.Read(static_cast<int>(buffer.size()));
    // 0 needs a connect that has ended, no error and a lost connection; a failed socket gives -1,
    // just like a quiet one.
    if (bytes.empty()) return mConnectDone && mTcpClient.Error().empty() && !Connected() ? 0 : -1;
    return static_cast<int>(bytes.copy(buffer.data(), bytes.size()));
}

}  // namespace KXNet
