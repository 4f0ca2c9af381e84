// What the game says to the chat server.
#pragma once
#include "chat/protocol/NetProtocols.h"
#include "chat/socket/Message.h"

struct ChatMsg;

namespace KXGame {

using KXNet::DataStream;

/// A value of a game-logic request.
struct LogicValue : std::variant<int64_t, uint64_t, float, std::string> {
    using variant::variant;
    LogicValue(int number) : variant(int64_t{number}) {}
};

/// The body of a game-logic request: what it asks for, and values that are written by one letter each: b
/// byte, h 16 bits, i 32, l 64, u 64 without sign, f float, s and w texts with a count of 8 and 16 bits. A
/// value that doesn't fit its letter throws, and nothing is sent.
class LogicBody {
public:
    explicit LogicBody(uint32_t moduleMsgId) : m_moduleMsgID(moduleMsgId) {}
    LogicBody(uint32_t moduleMsgId, std::string letters, List<LogicValue> given)
        : m_moduleMsgID(moduleMsgId), format(std::move(letters)), values(std::move(given)) {}
    uint32_t ModuleMsgID() const { return m_moduleMsgID; }
    void Append(char letter, LogicValue value);

protected:
    /// The older protocol has no "u", and no bytes below 0.
    void WriteBody(DataStream& writer, bool olderLetters) const;

private:
    uint32_t m_moduleMsgID;
    std::string format, appendFormat;
    List<LogicValue> values, appendValues;
};

/// A stateless request of one kind, to the module that the server has assigned or to a fixed one.
template <uint32_t MessageId, uint32_t FixedModule = 0>
struct Stateless : KXNet::RequestStless {
    void SetProtocol() override { mProtocol = NetProtocols::STATELESS_MESSAGE_PROTOCOL; }
    void SetServerInstance() override { mModId = FixedModule ? FixedModule : sModId; }
    void SetMessageId() override { mMessageId = MessageId; }
};

struct GvRequest : Stateless<NetProtocols::GAME_NETLOGIC_REQ>, LogicBody {
    using LogicBody::LogicBody;
    void Serialize(DataStream& writer) const override;
    void Send();
    static void Send(uint32_t moduleMsgId) { GvRequest(moduleMsgId).Send(); }
    static void Send(uint32_t moduleMsgId, std::string format, List<LogicValue> values);
    /// Only tells the log when there is no network; it sends nothing.
    static void SendWithReconnect(uint32_t sendProto, uint32_t responProto, Callback<> successCallback,
                                  Callback<> timeOutCallback, const std::string& format,
                                  const List<LogicValue>& values);
};

struct GvChatRequest : Stateless<NetProtocols::GAME_NETLOGIC_REQ> {
    GvChatRequest(Shared<ChatMsg> message, uint32_t moduleMsgId)
        : m_moduleMsgID(moduleMsgId), chatMsg(std::move(message)) {}
    uint32_t ModuleMsgID() const { return m_moduleMsgID; }
    void Serialize(DataStream& writer) const override;
    void Send();

    uint32_t m_moduleMsgID;
    Shared<ChatMsg> chatMsg;
};

struct GvLoginRequest : Stateless<NetProtocols::LOGIN_GAME_REQ> {
    GvLoginRequest(uint64_t userId, std::string token) : mUserId(userId), mToken(std::move(token)) {}
    void Serialize(DataStream& writer) const override;

    uint64_t mUserId;
    std::string mToken;
};

/// GvRequest in the older protocol, to the account service's server.
struct LiteRequest : KXNet::Request, LogicBody {
    using LogicBody::LogicBody;
    void SetProtocol() override { mProtocol = NetProtocols::MESSAGE_PROTOCOL; }
    void SetServerInstance() override;
    void SetMessageId() override { mMessageId = NetProtocols::GAME_NETLOGIC_REQ; }
    void Serialize(DataStream& writer) const override;
    void Send();
    static void Send(uint32_t moduleMsgId) { LiteRequest(moduleMsgId).Send(); }
};

struct LoginRequest : KXNet::Request {
    LoginRequest(uint64_t userId, std::string token, int channel)
        : mUserId(userId), mToken(std::move(token)), mChannelId(static_cast<uint64_t>(int64_t{channel})) {}
    void SetProtocol() override { mProtocol = NetProtocols::MESSAGE_PROTOCOL; }
    void SetServerInstance() override { mDestServerInstance = 0xFFFF; }
    void SetMessageId() override { mMessageId = NetProtocols::LOGIN_GAME_REQ; }
    void Serialize(DataStream& writer) const override;

    uint64_t mUserId;
    std::string mToken;
    uint64_t mChannelId;
};

constexpr uint32_t kChatModule = 256;

/// A line to one player.
struct ChatRequest : Stateless<NetProtocols::CHAT_REQUEST, kChatModule> {
    uint64_t uid = 0;
    uint32_t cid = 0, eid = 0;
    Shared<KXNet::IData> content;
    void Serialize(DataStream& writer) const override;
};

struct ChatBroardcastRequest : Stateless<NetProtocols::CHAT_BROARDCAST_REQUEST, kChatModule> {
    std::string groupId;
    Shared<KXNet::IData> content;
    void Serialize(DataStream& writer) const override;
};

}  // namespace KXGame
