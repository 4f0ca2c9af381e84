// One chat line, as it travels: in a frame, or as a text of 16 fields with "|" between them.
#pragma once
#include "chat/socket/DataStream.h"

struct ChatMsg : KXNet::IData {
    static constexpr char SPLIT_CH = '|';

    int type = 0;  ///< world: 1 with a horn; guild: 2 for an event; private: 1 for a red packet
    uint32_t cid = 0, eid = 0;
    uint64_t srcUserId = 0, dstUserId = 0;
    int srcLevel = 0;
    std::string srcIcon, srcName, msg;
    int srcFace = 0;
    int vip = 0;
    std::string date;  ///< as DateTimeText writes it: guild lines are sorted by this text
    std::string allyName;
    int allyLevel = 0;  ///< senders put their VIP level here; one byte in a frame
    std::string birthday;
    int charmValue = 0;
    std::string constellation, signature, city;
    int familyRedpackId = 0;

    std::string ToString() const;
    /// None when the text is malformed.
    static Shared<ChatMsg> Parse(const std::string& text);

    void Serialize(KXNet::DataStream& writer) const override { Write(writer, true); }
    void Deserialize(KXNet::DataStream& reader) override { Read(reader, true); }
    // In a list of one guild's lines, which names the guild once at its head.
    void WorldSerialize(KXNet::DataStream& writer) const { Write(writer, false); }
    void WorldDeserialize(KXNet::DataStream& reader) { Read(reader, false); }

private:
    void Write(KXNet::DataStream& writer, bool withGuild) const;
    void Read(KXNet::DataStream& reader, bool withGuild);
};
