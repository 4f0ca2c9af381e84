// The wire format. A frame is a 32-bit length and a payload, whose first byte is the protocol: 1 with a
// header of 41 bytes (42 in replies), 3 with a stateless one of 25, and 255 for the server's redirect. All is
// big-endian.
#pragma once
#include "chat/socket/DataStream.h"

namespace KXNet {

class SocketConnector;

constexpr uint8_t kRedirectProtocol = 255;

struct IMessageData : IData {
    virtual uint8_t Protocol() const = 0;
};

class Message {
public:
    Message() = default;
    explicit Message(Shared<IMessageData> data) : mData(std::move(data)) {}

    uint8_t GetProtocol() const { return mData ? mData->Protocol() : 0; }
    /// None when no parser knows the message.
    const Shared<IMessageData>& GetMessageData() const { return mData; }
    std::string Serialize() const;
    /// Replies act while they are parsed. Throws when the payload is too short.
    Message& Deserialize(std::string& buffer, size_t index, size_t count);
    /// Parses, and hands the message to the dispatcher.
    void Deserialize(uint8_t protocol, uint32_t messageId, DataStream& stream);

private:
    Shared<IMessageData> mData;
};

/// Base of requests. The three hooks run when it is sent, so that its header is up to date.
struct SendOutBehaviour : IMessageData {
    uint8_t mProtocol = 0;
    uint32_t mMessageId = 0;
    uint64_t mReserved_1 = 0;
    uint32_t mReserved_2 = 0, mReserved_3 = 0;

    virtual void SetProtocol() = 0;
    virtual void SetServerInstance() = 0;
    virtual void SetMessageId() = 0;
    /// Good for as long as the request lives.
    Message CreateMessage();
    /// Does nothing while there is no connection.
    void Send(const Ref<SocketConnector>& connector);
    uint8_t Protocol() const override { return mProtocol; }
    void Deserialize(DataStream&) override {}

protected:
    void WriteHeaderEnd(DataStream& writer) const;
};

struct Request : SendOutBehaviour {
    uint32_t mDestServerInstance = 0, mSrcServerInstance = 0, mFlag = 0;
    uint64_t mSeq = 0;
    void Serialize(DataStream& writer) const override;
};

struct RequestStless : SendOutBehaviour {
    static constexpr uint32_t kFirstModId = 0x3100;
    inline static uint32_t sModId = kFirstModId;  ///< the server may assign another one
    inline static bool isChangeId = false;        ///< it has done so in this run
    uint32_t mModId = 0;
    void Serialize(DataStream& writer) const override;
};

struct Response : IMessageData {
    uint8_t mProtocol = 0;
    uint32_t mDestServerInstance = 0, mSrcServerInstance = 0, mFlag = 0, mMessageId = 0;
    uint64_t mSeq = 0, mReserved_1 = 0;
    uint32_t mReserved_2 = 0, mReserved_3 = 0;
    uint8_t mResult = 0;  ///< 0: success

    uint8_t Protocol() const override { return mProtocol; }
    void Serialize(DataStream&) const override {}
    /// Reads the header; each reply goes on with its body.
    void Deserialize(DataStream& reader) override;
};

/// Cuts what has arrived into frames.
class DataHolder {
public:
    void PushData(std::string_view data, int length) {
        mRecvDataCache += data.substr(0, static_cast<size_t>(length));
    }
    /// False when what comes next can't be a frame: its length is 0, negative or beyond all reason.
    bool IsInStep() const;
    /// None until a frame is complete. The frame is gone also when parsing it throws.
    std::optional<Message> PopMessage();
    void RemoveFromHead(size_t countToRemove) { mRecvDataCache.erase(0, countToRemove); }
    void Reset() { mRecvDataCache.clear(); }
    int Count() const { return static_cast<int>(mRecvDataCache.size()); }
    int Capacity() const { return static_cast<int>(mRecvDataCache.capacity()); }

private:
    /// Of the next frame's payload; none until it has arrived.
    std::optional<int32_t> NextLength() const;
    std::string mRecvDataCache;
};

/// Knows the parser of each reply.
class ProtoManager {
public:
    static ProtoManager& Instance();
    static int GenKey(uint8_t protocol, uint32_t messageId) {
        return static_cast<int>(messageId | uint32_t{protocol} << 24);
    }

    template <class T>
    void AddProtocol(uint8_t protocol, uint32_t messageId) {
        mProtocolMapping[GenKey(protocol, messageId)] = []() -> Shared<IMessageData> {
            return MakeShared<T>();
        };
    }
    /// None without a parser. The stream stands at the payload's first byte.
    Shared<IMessageData> TryDeserialize(uint8_t protocol, uint32_t messageId, DataStream& stream) const;

private:
    std::map<int, Shared<IMessageData> (*)()> mProtocolMapping;
};

using MessageHandler = std::function<void(const Message&)>;

class MessageDispatcher {
public:
    static MessageDispatcher& Instance();
    ListenerId RegisterHandler(MessageHandler handler) { return mHandler.Add(std::move(handler)); }
    void UnregisterHandler(ListenerId handler) { mHandler.Remove(handler); }
    void Dispatch(const Message& message) const { mHandler(message); }

private:
    Event<const Message&> mHandler;
};

}  // namespace KXNet
