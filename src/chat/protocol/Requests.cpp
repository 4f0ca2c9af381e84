/*
 * Turns requests into the bytes that go to the chat server. Each Serialize lets its base write
 * first and then adds its own fields in a fixed order. Game-logic requests carry a list of loosely
 * typed values, and a format letter for each decides its width on the wire; the value is converted
 * and range-checked just before it is written. The Send methods that send hand the request to the
 * shared connector.
 */
#include "chat/protocol/Requests.h"

#include "chat/ChatMsg.h"
#include "chat/NetworkManager.h"
#include "chat/SocketManager.h"
#include "chat/account/AccountCenter.h"
#include "sdk/LTolvane.h"
#include "shell/base/KxLog.h"

namespace KXGame {
namespace {

/// The value as a number of type T. Throws when it is none, or doesn't fit.
template <class T>
T Fit(const LogicValue& value) {
    auto whole = [](auto number) {
        // in_range compares by value, whatever the signs: 300 for a uint8_t throws, and so does -1
        // for a uint64_t.
        if (!std::in_range<T>(number)) throw std::out_of_range("a request's value doesn't fit its letter");
        return static_cast<T>(number);
    };
    if (auto* number = std::get_if<int64_t>(&value)) return whole(*number);
    if (auto* number = std::get_if<uint64_t>(&value)) return whole(*number);
    // Below 9e18 the rounded number surely fits 64 signed bits, whose limit is about 9.22e18. NaN
    // fails the comparison too and ends in the throw below.
    if (auto* number = std::get_if<float>(&value); number && std::abs(*number) < 9e18f)
        return whole(std::llrint(*number));
    auto* text = std::get_if<std::string>(&value);
    // Unsigned comes first so that texts above the signed limit still fit; "-5" fails here and is
    // read by the next line.
    if (uint64_t number; text && ParseUInt64(*text, number)) return whole(number);
    if (int64_t number; text && ParseInt64(*text, number)) return whole(number);
    throw std::invalid_argument("a request's value is no number");
}

void WriteValue(DataStream& writer, char letter, const LogicValue& value, bool olderLetters) {
    switch (letter) {
        case 'b':
            // The newer protocol takes -128 to 255: 200 goes the unsigned way and -56 the signed
            // way, and both become the byte 0xC8. In the older one -1 throws.
            if (olderLetters || Fit<int64_t>(value) > 0) return writer.WriteByte(Fit<uint8_t>(value));
            return writer.WriteSByte(Fit<int8_t>(value));
        case 'f': {
            auto* number = std::get_if<float>(&value);
            // An integer or a text is taken as a whole number first, so "12" goes out as 12.0.
            return writer.WriteFloat(number ? *number : static_cast<float>(Fit<int64_t>(value)));
        }
        case 'h':
            return writer.WriteInt16(Fit<int16_t>(value));
        case 'i':
            return writer.WriteInt32(Fit<int32_t>(value));
        case 'l':
            return writer.WriteInt64(Fit<int64_t>(value));
        case 's':
            return writer.WriteString8(std::get<std::string>(value));
        case 'w':
            return writer.WriteString16(std::get<std::string>(value));
        case 'u':
            if (!olderLetters) writer.WriteUInt64(Fit<uint64_t>(value));
            return;
        default:
            return;
    }
}

}  // namespace

void LogicBody::Append(char letter, LogicValue value) {
    appendFormat += letter;
    appendValues.push_back(std::move(value));
}

void LogicBody::WriteBody(DataStream& writer, bool olderLetters) const {
    writer.WriteUInt32(m_moduleMsgID);
    // Letter and value are paired by place, so the counts must agree before the lists are walked.
    // Append adds one of each, so the second pair of lists needs no such check.
    if (format.size() != values.size())
        return Log::Error("parm value's length not match with format length!!!");
    for (int i = 0; i < values.Count(); i++) WriteValue(writer, format[i], values[i], olderLetters);
    for (int i = 0; i < appendValues.Count(); i++)
        WriteValue(writer, appendFormat[i], appendValues[i], olderLetters);
}

void GvRequest::Serialize(DataStream& writer) const {
    RequestStless::Serialize(writer);
    WriteBody(writer, false);
}
void GvRequest::Send() {
    SendOutBehaviour::Send(NetworkManager::Connector);
    // The line ends with the goodbye, whether the server answers it or not.
    if (ModuleMsgID() == NetProtocols::C_EXIT_SERVER && SocketManager::Instance)
        SocketManager::Instance->Disconnect();
}
void GvRequest::Send(uint32_t moduleMsgId, std::string format, List<LogicValue> values) {
    GvRequest(moduleMsgId, std::move(format), std::move(values)).Send();
}
void GvRequest::SendWithReconnect(uint32_t, uint32_t, Callback<>, Callback<>, const std::string&,
                                  const List<LogicValue>&) {
    if (!LTolvane::IsOnline()) KxLog::Info("net", "连接服务器失败，请稍后重试");
}

void GvChatRequest::Serialize(DataStream& writer) const {
    RequestStless::Serialize(writer);
    writer.WriteUInt32(m_moduleMsgID);
    chatMsg->Serialize(writer);
}
void GvChatRequest::Send() { SendOutBehaviour::Send(NetworkManager::Connector); }

void GvLoginRequest::Serialize(DataStream& writer) const {
    RequestStless::Serialize(writer);
    writer.WriteUInt64(mUserId);
    writer.WriteString16(mToken);
}

void LiteRequest::SetServerInstance() {
    mDestServerInstance = KXOrvelPlugin::AccountCenter::Instance()->ServerInstanceId();
}
void LiteRequest::Serialize(DataStream& writer) const {
    Request::Serialize(writer);
    WriteBody(writer, true);
}
void LiteRequest::Send() { SendOutBehaviour::Send(NetworkManager::Connector); }

void LoginRequest::Serialize(DataStream& writer) const {
    Request::Serialize(writer);
    writer.WriteUInt64(mUserId);
    writer.WriteString16(mToken);
    // The channel was widened with its sign, so -1 goes out as eight bytes of 0xFF.
    writer.WriteUInt64(mChannelId);
}

void ChatRequest::Serialize(DataStream& writer) const {
    RequestStless::Serialize(writer);
    writer.WriteUInt64(uid);
    writer.WriteUInt32(cid);
    writer.WriteUInt32(eid);
    // Followed without a check, so content must be set before the request is sent.
    content->Serialize(writer);
}

void ChatBroardcastRequest::Serialize(DataStream& writer) const {
    RequestStless::Serialize(writer);
    writer.WriteString16(groupId);
    content->Serialize(writer);
}

}  // namespace KXGame
