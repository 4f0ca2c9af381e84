/*
 * Converts a chat line to and from two forms: text joined by SPLIT_CH, and a binary stream. The
 * two carry different fields: only the text has the receiver, the face, the vip level and the
 * profile, and only the stream has the date.
 */
#include "chat/ChatMsg.h"

std::string ChatMsg::ToString() const {
    using std::to_string;
    return Join({to_string(type), to_string(srcUserId), to_string(dstUserId), to_string(srcLevel),
                 to_string(srcFace), srcIcon, srcName, msg, to_string(vip), allyName, to_string(allyLevel),
                 birthday, to_string(charmValue), constellation, signature, city},
                {&SPLIT_CH, 1});
}

Shared<ChatMsg> ChatMsg::Parse(const std::string& text) {
    constexpr int kPlain = 9, kWithGuild = 11, kWithProfile = 16;  // fields
    const List<std::string> f = Split(text, SPLIT_CH);
    // Ten fields, or 12 to 15, match no form and are refused; beyond 16 the extra ones are
    // ignored.
    if (f.Count() != kPlain && f.Count() != kWithGuild && f.Count() < kWithProfile) return nullptr;
    auto m = MakeShared<ChatMsg>();
    bool well = ParseInt(f[0], m->type) && ParseUInt64(f[1], m->srcUserId) &&
                ParseUInt64(f[2], m->dstUserId) && ParseInt(f[3], m->srcLevel) &&
                ParseInt(f[4], m->srcFace) && ParseInt(f[8], m->vip);
    m->srcIcon = f[5];
    m->srcName = f[6];
    m->msg = f[7];
    if (f.Count() >= kWithGuild) {
        m->allyName = f[9];
        well &= ParseInt(f[10], m->allyLevel);
    }
    if (f.Count() >= kWithProfile) {
        m->birthday = f[11];
        well &= ParseInt(f[12], m->charmValue);
        m->constellation = f[13];
        m->signature = f[14];
        m->city = f[15];
    }
    // One unreadable number discards the whole line.
    return well ? m : nullptr;
}

void ChatMsg::Write(KXNet::DataStream& writer, bool withGuild) const {
    writer.WriteInt32(type);
    writer.WriteUInt64(srcUserId);
    writer.WriteInt32(srcLevel);
    for (auto* text : {&srcIcon, &srcName, &msg}) writer.WriteString16(*text);
    if (withGuild) writer.WriteString16(allyName);
    // The level travels as one byte, so it must lie within 0 to 255: the cast turns 300 into 44.
    writer.WriteByte(static_cast<uint8_t>(allyLevel));
    writer.WriteString16(date);
}

// Must take the fields in the order of Write and with the same `withGuild`, or every later field
// is read from the wrong place.
void ChatMsg::Read(KXNet::DataStream& reader, bool withGuild) {
    type = reader.ReadInt32();
    srcUserId = reader.ReadUInt64();
    srcLevel = reader.ReadInt32();
    for (auto* text : {&srcIcon, &srcName, &msg}) *text = reader.ReadString16();
    if (withGuild) allyName = reader.ReadString16();
    allyLevel = reader.ReadByte();
    date = reader.ReadString16();
}
