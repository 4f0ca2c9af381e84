/*
 * Turns the guild service's JSON replies into records. Both parsers go through Read, which looks
 * at the status first and lets the parser's own lambda fill the fields only on success.
 */
#include "chat/ChatInfo.h"

#include "net/replies/Reply.h"

/// `fill` reads the "data" of a reply with status 1.
template <class Record, class F>
static Record Read(const std::string& json, F fill) {
    return Reply::Parse(json).Read<Record>([&](Record& record, const JsonValue& reply) {
        // "data" is read only with status 1; with another status the record keeps its defaults and
        // takes just the service's message.
        if (record.status == 1)
            fill(record, strict::Object(reply, "data"));
        else
            record.msg = reply["msg"].Text();
    });
}

ChatInfo ChatInfo::Parse(const std::string& jsonString) {
    return Read<ChatInfo>(jsonString, [](ChatInfo& info, const JsonValue& data) {
        info.allianceName = strict::Nullable(data, "allianceName").Text();
        info.uid = strict::Text(data, "uid");
        info.name = strict::Text(data, "name");
        info.icon = strict::Text(data, "icon");
        // A null level is passed over before the strict read, so vipLevel keeps its default of 0.
        if (!strict::Nullable(data, "vipLevel").IsNull()) info.vipLevel = strict::Int(data, "vipLevel");
        info.fight = strict::Int(data, "fight");
        info.rank = strict::Int(data, "rank");
        info.likeNum = strict::Int(data, "likeNum");
        const JsonValue team = strict::Object(data, "atm");
        info.sts = strict::Ints(team, "sts");
        info.tids = strict::Ints(team, "tids");
        info.lvs = strict::Ints(team, "lvs");
    });
}

LikeInfo LikeInfo::Parse(const std::string& jsonString) {
    return Read<LikeInfo>(jsonString,
                          [](LikeInfo& info, const JsonValue& data) { info.num = strict::Int(data, "num"); });
}
