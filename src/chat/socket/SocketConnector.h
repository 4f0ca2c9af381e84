// Owns the game's one socket: connects it, sends frames, and hands on one message that has arrived with each
// step.
#pragma once
#include "chat/socket/Message.h"
#include "chat/socket/NetSocket.h"

namespace KXNet {

enum class LoopingMode { FIXED, TIME_INTERVAL };

class SocketConnector : public Component {
public:
    using ConnectCallback = Callback<SocketConnector&>;

    /// Ends the connection that there was.
    void BindSocket(Shared<NetSocket> socket);
    const Shared<NetSocket>& Socket() const { return mSocket; }
    /// `call` hears why a connect failed.
    void Connect(NetSocket::Reporter call);
    void Connect();
    void Disconnect();
    bool IsConnected() const { return mSocket && mSocket->Connected(); }
    bool SendNetMessage(const Message& message);

    /// They run when a connect has ended, well or not.
    void RegisterConnectCallback(ConnectCallback callback) {
        mConnCallbackList.push_back(std::move(callback));
    }
    void UnRegisterAllConnectCallback() { mConnCallbackList.clear(); }
    void SetLoopingMode(LoopingMode mode) { mLoopingMode = mode; }
    void SetLoopingInterval(float seconds) { mLoopingInterval = seconds; }
    void EnableReceiving(bool isReceiving) { mStopReceiving = !isReceiving; }

private:
    Wait Step() const {
        return mLoopingMode == LoopingMode::FIXED ? NextFixedStep() : Seconds(mLoopingInterval);
    }
    Routine PollingConnResult();
    Routine StartReceiving();
    void ReceiveOnce();

    Shared<NetSocket> mSocket;
    bool mStopReceiving = false;
    LoopingMode mLoopingMode = LoopingMode::FIXED;
    float mLoopingInterval = 0.1f;  ///< seconds
    List<ConnectCallback> mConnCallbackList;
    DataHolder mDataHolder;
    NetSocket::Reporter connectCall;
};

}  // namespace KXNet
