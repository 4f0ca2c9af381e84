/*
 * Drives a bound NetSocket with two routines that Connect starts: one polls until the attempt has
 * ended and then runs the connect callbacks, the other reads bytes into mDataHolder and dispatches
 * complete messages. Disconnect stops both and drops what was half received. A socket must be
 * bound before Connect is called.
 */
#include "chat/socket/SocketConnector.h"

#include "shell/base/MDebug.h"

namespace KXNet {

void SocketConnector::BindSocket(Shared<NetSocket> socket) {
    Disconnect();
    mSocket = std::move(socket);
}

void SocketConnector::Connect(NetSocket::Reporter call) {
    connectCall = std::move(call);
    Connect();
}

void SocketConnector::Connect() {
    try {
        Shared<NetSocket> socket = mSocket;  // the reporter may bind another one
        socket->ConnectAsync(connectCall);
    } catch (const std::exception& error) {
        return connectCall(std::string("[SocketConnector connect] exception: ") + error.what());
    }
    // Routines of an earlier connect would otherwise run beside the new ones, and two loops would
    // read from one socket.
    StopAllRoutines();
    StartRoutine(PollingConnResult());
    StartRoutine(StartReceiving());
}

void SocketConnector::Disconnect() {
    // Must come before the socket's Disconnect: its reporter may connect anew, and those routines
    // have to survive.
    StopAllRoutines();
    mDataHolder.Reset();
    if (Shared<NetSocket> socket = mSocket) socket->Disconnect();  // its reporter may bind another one
}

bool SocketConnector::SendNetMessage(const Message& message) {
    if (!IsConnected()) return false;
    const std::string payload = message.Serialize();
    DataStream frame(true);
    // The length leaves out its own four bytes: a bare Request header of 41 bytes goes out as 45.
    frame.WriteUInt32(static_cast<uint32_t>(payload.size()));
    frame.WriteRaw(payload);
    return mSocket->Send(frame.ToByteArray());
}

Routine SocketConnector::PollingConnResult() {
    for (Shared<NetSocket> socket = mSocket; !socket->ConnectDone();) co_await Step();
    // A copy, since a callback may register others or clear the list while the loop runs.
    const List<ConnectCallback> callbacks = mConnCallbackList;
    for (auto& callback : callbacks) callback(*this);
}

Routine SocketConnector::StartReceiving() {
    mDataHolder.Reset();
    // Once this loop has ended, enabling receiving again doesn't revive it; the next Connect does.
    while (!mStopReceiving) {
        // Whoever has connected sets its handlers up before the first message comes.
        co_await Step();
        Guard("a frame from the server", [&] { ReceiveOnce(); });
    }
}

void SocketConnector::ReceiveOnce() {
    constexpr size_t kBytesAStep = 2048;
    if (mSocket && mSocket->DataAvailable()) {
        std::string buffer(kBytesAStep, '\0');
        if (int count = mSocket->Receive(buffer); count > 0) mDataHolder.PushData(buffer, count);
    }
    // After a bad length there is no telling where the next frame starts, so the connection is
    // given up.
    if (!mDataHolder.IsInStep()) {
        MDebug::LogError("[SocketConnector] no frame has such a length");
        mDataHolder.Reset();
        return mSocket->Disconnect();
    }
    // At most one message leaves per step; further frames wait in the buffer. One without a parser
    // is dropped here.
    if (auto message = mDataHolder.PopMessage(); message && message->GetMessageData())
        MessageDispatcher::Instance().Dispatch(*message);
}

}  // namespace KXNet
