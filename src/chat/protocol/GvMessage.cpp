/*
 * Writes a message as one text of five fields joined by '#' and reads it back, and writes the
 * login record to a binary stream.
 */
#include "chat/protocol/GvMessage.h"

std::string GvMessage::ToString() const {
    return Join({std::to_string(srcId), std::to_string(dstId), std::to_string(type), content,
                 std::to_string(msgState)},
                {&SPLIT_CH, 1});
}

std::optional<GvMessage> GvMessage::Parse(const std::string& text) {
    const List<std::string> parts = Split(text, SPLIT_CH);
    GvMessage message;
    uint64_t type = 0;
    // The fifth field may be absent: "7#9#2#hi" gives type 2, content "hi" and msgState 0. A type
    // of 256 is refused, since a byte would cut it to 0.
    if (parts.Count() < 4 || !ParseUInt64(parts[0], message.srcId) || !ParseUInt64(parts[1], message.dstId) ||
        !ParseUInt64(parts[2], type) || type > UINT8_MAX ||
        (parts.Count() > 4 && !ParseUInt64(parts[4], message.msgState)))
        return {};
    message.type = static_cast<uint8_t>(type);
    message.content = parts[3];
    return message;
}

void LoginMsg::Serialize(KXNet::DataStream& writer) const {
    writer.WriteString16(name);
    writer.WriteInt32(level);
    writer.WriteString16(srcIcon);
}
