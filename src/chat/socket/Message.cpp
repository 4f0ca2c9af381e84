/*
 * Turns requests into payload bytes, and bytes from the server back into messages. A request fills
 * in its header, is wrapped in a Message and written field by field. On the way back DataHolder
 * gathers bytes and cuts off one frame, and Message finds the reply's parser in ProtoManager by
 * protocol and id. A parser has to be registered before its reply comes, or the message stays
 * without data.
 */
#include "chat/socket/Message.h"

#include "chat/SocialNet.h"
#include "chat/socket/SocketConnector.h"
#include "shell/base/MDebug.h"

namespace KXNet {

std::string Message::Serialize() const {
    DataStream writer(true);
    if (mData) mData->Serialize(writer);
    return writer.ToByteArray();
}

Message& Message::Deserialize(std::string& buffer, size_t index, size_t count) {
    // With protocol 1 the id follows 1 + 4 + 4 + 8 + 4 = 21 bytes, as Request::Serialize writes
    // them. Protocols other than 1 and 2 are looked up with id 0.
    constexpr int kIdOfMessage = 21, kIdOfPeerMessage = 38;  // places in the payload
    DataStream reader(buffer, index, count, true);
    const uint8_t protocol = reader.ReadByte();
    uint32_t id = 0;
    if (protocol == 1 || protocol == 2) {
        reader.SetPosition(protocol == 1 ? kIdOfMessage : kIdOfPeerMessage);
        id = reader.ReadUInt32();
    }
    // The parser reads the header again from its first byte, the protocol included, so the peek at
    // the id must be undone.
    reader.SetPosition(0);
    mData = ProtoManager::Instance().TryDeserialize(protocol, id, reader);
    return *this;
}

void Message::Deserialize(uint8_t protocol, uint32_t messageId, DataStream& stream) {
    mData = ProtoManager::Instance().TryDeserialize(protocol, messageId, stream);
    // Unlike the other overload this one dispatches by itself; a caller that did so again would
    // run the handlers twice.
    if (mData) MessageDispatcher::Instance().Dispatch(*this);
}

// ---- Headers

Message SendOutBehaviour::CreateMessage() {
    SetProtocol();
    SetServerInstance();
    SetMessageId();
    // The pointer has no owner: the message neither keeps the request alive nor deletes it, yet it
    // isn't null, so Serialize still writes.
    return Message(std::shared_ptr<IMessageData>(std::shared_ptr<void>(), this));
}

void SendOutBehaviour::Send(const Ref<SocketConnector>& connector) {
    if (connector) connector->SendNetMessage(CreateMessage());
}

void SendOutBehaviour::WriteHeaderEnd(DataStream& writer) const {
    writer.WriteUInt32(mMessageId);
    writer.WriteUInt64(mReserved_1);
    writer.WriteUInt32(mReserved_2);
    writer.WriteUInt32(mReserved_3);
}

void Request::Serialize(DataStream& writer) const {
    writer.WriteByte(mProtocol);
    writer.WriteUInt32(mDestServerInstance);
    writer.WriteUInt32(mSrcServerInstance);
    writer.WriteUInt64(mSeq);
    writer.WriteUInt32(mFlag);
    WriteHeaderEnd(writer);
}

void RequestStless::Serialize(DataStream& writer) const {
    writer.WriteByte(mProtocol);
    writer.WriteUInt32(mModId);
    WriteHeaderEnd(writer);
}

void Response::Deserialize(DataStream& reader) {
    mProtocol = reader.ReadByte();
    // A redirect has none of the header below; what follows its first byte is left to the parser
    // of the redirect.
    if (mProtocol == kRedirectProtocol) return;
    mDestServerInstance = reader.ReadUInt32();
    mSrcServerInstance = reader.ReadUInt32();
    mSeq = reader.ReadUInt64();
    mFlag = reader.ReadUInt32();
    mMessageId = reader.ReadUInt32();
    mReserved_1 = reader.ReadUInt64();
    mReserved_2 = reader.ReadUInt32();
    mReserved_3 = reader.ReadUInt32();
    mResult = reader.ReadByte();
    // Set after the last header read, so a header that is cut short throws before either value
    // changes.
    SocialNet::cid = mReserved_2;
    SocialNet::eid = mReserved_3;
}

// ---- From bytes to handlers

constexpr size_t kLengthBytes = 4;
constexpr int32_t kLongestFrame = 16 << 20;  // 255 lines of a guild, each as long as it can be

std::optional<int32_t> DataHolder::NextLength() const {
    if (mRecvDataCache.size() < kLengthBytes) return {};
    std::string bytes = mRecvDataCache.substr(0, kLengthBytes);
    return DataStream(bytes, true).ReadInt32();
}

bool DataHolder::IsInStep() const {
    const std::optional<int32_t> length = NextLength();
    // Fewer than four bytes count as in step, because the rest of the length may still arrive.
    return !length || (*length >= 1 && *length <= kLongestFrame);
}

std::optional<Message> DataHolder::PopMessage() {
    if (mRecvDataCache.empty()) return {};
    const std::optional<int32_t> next = NextLength();
    if (!next) {
        MDebug::LogError("[DataHolder Pop] cannot read package length");
        return {};
    }
    const int32_t length = *next;
    if (length < 1) {
        MDebug::LogError("[DataHolder Pop] wrong package length");
        return {};
    }
    // NextLength gave a value, so at least four bytes are here and the subtraction can't wrap.
    // With a length of 42, 45 bytes wait and 46 make a frame.
    if (mRecvDataCache.size() - kLengthBytes < static_cast<size_t>(length)) {
        MDebug::LogWarning("[DataHolder Pop] package splitted, waiting for complete data");
        return {};
    }
    // Parsing may disconnect, which empties the buffer.
    std::string payload = mRecvDataCache.substr(kLengthBytes, static_cast<size_t>(length));
    RemoveFromHead(kLengthBytes + payload.size());
    return Message().Deserialize(payload, 0, payload.size());
}

ProtoManager& ProtoManager::Instance() {
    static ProtoManager instance;
    return instance;
}

Shared<IMessageData> ProtoManager::TryDeserialize(uint8_t protocol, uint32_t messageId,
                                                  DataStream& stream) const {
    constexpr uint32_t kIdsEnd = 1 << 24;  // a larger id would pass for another protocol's
    auto parser = mProtocolMapping.find(GenKey(protocol, messageId));
    // Protocol 1 with id 0x2000005 would give the key 0x3000005, which belongs to protocol 3 with
    // id 5.
    if (messageId >= kIdsEnd || parser == mProtocolMapping.end()) return nullptr;
    Shared<IMessageData> data = parser->second();
    data->Deserialize(stream);
    return data;
}

MessageDispatcher& MessageDispatcher::Instance() {
    static MessageDispatcher instance;
    return instance;
}

}  // namespace KXNet
