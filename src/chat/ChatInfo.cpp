#include "chat/ChatInfo.h"

#include "net/replies/Reply.h"

/// `fill` reads the "data" of a reply with status 1.
template <class Record, class F>
static Record Read(const std::string& json, F fill) {
    const Reply reply = Reply::Parse(json);
    Record record;
    record.status = reply.status;
    if (reply.status != 1) {
        record.msg = reply.msg;
        return record;
    }
    auto read = [&] {
        fill(record, strict::Object(reply.whole, "data"));
        return record;
    };
    return strict::Try(read).value_or(Record{});
}

static List<int> Numbers(const JsonValue& object, std::string_view key) {
    List<int> numbers;
    for (const JsonValue& item : strict::Items(object, key)) numbers.push_back(strict::Int(item));
    return numbers;
}

ChatInfo ChatInfo::Parse(const std::string& jsonString) {
    return Read<ChatInfo>(jsonString, [](ChatInfo& info, const JsonValue& data) {
        info.allianceName = strict::Nullable(data, "allianceName").Text();
        info.uid = strict::Text(data, "uid");
        info.name = strict::Text(data, "name");
        info.icon = strict::Text(data, "icon");
        if (!strict::Nullable(data, "vipLevel").IsNull()) info.vipLevel = strict::Int(data, "vipLevel");
        info.fight = strict::Int(data, "fight");
        info.rank = strict::Int(data, "rank");
        info.likeNum = strict::Int(data, "likeNum");
        const JsonValue team = strict::Object(data, "atm");
        info.sts = Numbers(team, "sts");
        info.tids = Numbers(team, "tids");
        info.lvs = Numbers(team, "lvs");
    });
}

LikeInfo LikeInfo::Parse(const std::string& jsonString) {
    return Read<LikeInfo>(jsonString,
                          [](LikeInfo& info, const JsonValue& data) { info.num = strict::Int(data, "num"); });
}
