// Small records of the social protocol.
#pragma once
#include "chat/socket/DataStream.h"

struct GvMessage {
    // The values run from 1 to 12 and travel as numbers in the text, so one put in the middle
    // would shift those after it. 0, the default of type, is none of them.
    enum : uint8_t {
        MSG_TYPE_FRIEND = 1,
        MSG_TYPE_CHAT,
        MSG_TYPE_MONEY_TREE,
        MSG_TYPE_SYSTEM_REWARD,
        MSG_TYPE_FAMILY_APPLY,
        MSG_TYPE_FAMILY_INVITE,
        MSG_TYPE_FAMILY_SELFEXIT,
        MSG_TYPE_FAMILY_FORCEEXIT,
        MSG_TYPE_FAMILY_PROMOTION,
        MSG_TYPE_FAMILY_DEMOTION,
        MSG_TYPE_RANK,
        MSG_TYPE_FAMILY_INVITE_RESULT
    };
    static constexpr char SPLIT_CH = '#', CONTENT_SPLIT_CH = '|';

    uint64_t srcId = 0, dstId = 0;
    uint8_t type = 0;
    std::string content;
    uint64_t msgState = 0;

    std::string ToString() const;
    static std::optional<GvMessage> Parse(const std::string& text);
};

// Only goes out: reading one from a stream takes no bytes and leaves its fields as they are.
struct LoginMsg : KXNet::IData {
    static constexpr char SPLIT_CH = '|';
    std::string name;
    int level = 0;
    std::string srcIcon;

    void Serialize(KXNet::DataStream& writer) const override;
    void Deserialize(KXNet::DataStream&) override {}
    std::string ToString() const { return name + SPLIT_CH + NumberText(level) + SPLIT_CH + srcIcon; }
};
