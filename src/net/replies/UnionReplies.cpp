/*
 * Turns the guild service's answers into records. A record's Parse hands its text and a fill
 * function to Read, which lets Reply split the text and then runs the fill on the whole JSON.
 * Lists are built through Each, with one reader function per kind of entry. A BadReply thrown on
 * the way ends in Reply::Read, which discards the half-filled record and returns one with status 0
 * and a fixed message.
 */
#include "net/replies/UnionReplies.h"

#include "net/UnionManager.h"
#include "net/replies/Reply.h"
#include "shell/base/MDebug.h"

using strict::Int;
using strict::OptionalInt;

namespace {

// Every entry becomes a row and every text is laid out: a huge reply must not hold the game up.
constexpr int kMostRows = 200, kMostGuilds = 100'000, kLongestText = 200;

std::string Cut(const std::string& text) { return TextPart(text, 0, kLongestText); }
// Throws when the member is missing or null, and shortens a long text rather than refusing it.
// Code that needs a text uncut has to call strict::Text by its full name.
std::string Text(const JsonValue& object, std::string_view key) { return Cut(strict::Text(object, key)); }

template <class Record, class F>
Record Read(const std::string& text, F fill, bool logged = true) {
    if (logged) MDebug::Log(text);
    return Reply::Parse(text).Read<Record>(fill);
}

// Takes the first `most` entries and drops the rest without a word: 250 entries give 200 records
// by default. An entry within the limit that `read` throws on rejects the whole reply, since
// nothing here catches it.
template <class T>
List<T> Each(const List<JsonValue>& items, T (*read)(const JsonValue&), int most = kMostRows) {
    List<T> records;
    for (int i = 0; i < std::min(items.Count(), most); i++) records.push_back(read(items[i]));
    return records;
}

std::string NullableText(const JsonValue& object, std::string_view key) {
    return Cut(strict::Nullable(object, key).Text());
}

/// A member that is JSON written as a text.
JsonValue Inner(const JsonValue& object, std::string_view key) {
    // {"prefix":"{\"1\":\"A\"}"} is accepted here, while {"prefix":{"1":"A"}}, where the object
    // isn't wrapped in a text, is refused.
    if (object[key].IsObject() || object[key].IsList())
        throw strict::BadReply(std::string(key) + " is no text");
    // Read uncut, because JSON shortened to kLongestText would no longer parse.
    return JsonValue::Parse(strict::Text(object, key));
}

UnionInof ListedGuild(const JsonValue& json) {
    UnionInof guild;
    guild.id = Int(json, "id");
    // The icon, name and notice go around the strict readers, so a guild without one of them is
    // still listed. A missing id or level rejects the whole reply.
    guild.icon = json["icon"].Text();
    guild.name = Cut(json["name"].Text());
    guild.notice = Cut(json["notice"].Text());
    guild.create_time = Text(json, "create_time");
    guild.update_time = Text(json, "update_time");
    guild.current_count = Int(json, "current_count");
    guild.total_count = Int(json, "total_count");
    guild.ownerId = Text(json, "ownerId");
    guild.role_name = Text(json, "role_name");
    guild.level = Int(json, "level");
    // 0 when absent; a null still throws, as it reaches Required.
    guild.fighting_limit = OptionalInt(json, "fighting_limit");
    guild.need_approve = OptionalInt(json, "need_approve");
    return guild;
}

DiscountInfo Buyer(const JsonValue& json) {
    return {Text(json, "uid"), Text(json, "name"), Int(json, "times")};
}

UnionInof WholeGuild(const JsonValue& json) {
    UnionInof guild = ListedGuild(json);
    // Read again, because ListedGuild accepts a missing name and here it is required.
    guild.name = Text(json, "name");
    guild.post = OptionalInt(json, "post");
    guild.discount = OptionalInt(json, "discount");
    guild.money = Int(json, "money");
    guild.daily_money = Int(json, "daily_money");
    guild.contribution = Int(json, "contribution");
    guild.update_money = Int(json, "update_money");
    guild.update_contribution = Int(json, "update_contribution");
    guild.prefix = strict::Text(json, "prefix");

    const JsonValue titles = Inner(json, "prefix");
    if (!titles.IsObject()) throw strict::BadReply("the titles are no object");
    // Titles are looked up by their number, not by their place in the object, so index 0 of
    // Levelprefix is level 1. {"2":"B","1":"A"} gives A, B; {"1":"A","3":"C"} asks for "2" and
    // throws.
    for (size_t level = 1, count = titles.Members().size(); level <= count; level++)
        guild.Levelprefix.push_back(Text(titles, std::to_string(level)));

    // An absent or null member means no buyers. Anything else has to be a text that holds a list.
    if (json.Has("discount_info") && !json["discount_info"].IsNull()) {
        const JsonValue buyers = Inner(json, "discount_info");
        if (!buyers.IsList()) throw strict::BadReply("the buyers are no list");
        guild.Discountinfo = Each(buyers.Items(), Buyer);
    }
    return guild;
}

UnionMemberInfo Member(const JsonValue& json) {
    return {.uid = Text(json, "uid"),
            .role_name = NullableText(json, "role_name"),
            .fighting = Int(json, "fighting"),
            .allianceId = Int(json, "allianceId"),
            .post = Int(json, "post"),
            .contribution = Int(json, "contribution"),
            .week_contribution = Int(json, "week_contribution"),
            .crystal = Int(json, "crystal"),
            .enter_time = NullableText(json, "enter_time"),
            .exit_time = Text(json, "exit_time"),
            .leave_time = Text(json, "leave_time")};
}

// The value false in place of an object gives an empty list: the player is in no guild.
List<UnionMemberInfo> OwnMembership(const JsonValue& json) {
    if (json.Text() == "false") return {};
    // Member lets these two be null; in the player's own entry that is refused.
    for (const char* key : {"role_name", "enter_time"}) strict::Required(json, key);
    return {Member(json)};
}

ApplyInfo Applicant(const JsonValue& json) {
    return {Text(json, "uid"), NullableText(json, "name"), Int(json, "level"), Int(json, "fighting")};
}
// The raw message is cut before Dynamicmsg::Parse adds its colour tags, so the cut can't split a
// tag.
Dynamicmsg LogEntry(const JsonValue& json) {
    return {Text(json, "time"), Dynamicmsg::Parse(Text(json, "message"))};
}
UnionModelInfo Visitor(const JsonValue& json) {
    return {Text(json, "uid"), Text(json, "role_name"), Int(json, "role_id")};
}
PackRank Grabber(const JsonValue& json) { return {Text(json, "uid"), Text(json, "name")}; }
PackRank Ranked(const JsonValue& json) { return {Text(json, "uid"), Text(json, "name"), Int(json, "count")}; }

// Filled by position, in the order in which PackInfo declares its fields. Swapping two texts here
// would still compile.
PackInfo Packet(const JsonValue& json) {
    return {Text(json, "uid"),    Text(json, "name"),  Text(json, "icon"),     Text(json, "redPackName"),
            Int(json, "diamond"), Int(json, "number"), Int(json, "remainNum"), Text(json, "time")};
}

/// Keeps the message of a refusal.
bool Refused(UnionReply& record, const JsonValue& json) {
    // On success the message isn't read and may be missing. On a refusal it is required, and
    // without it the reply counts as unreadable.
    if (record.status != 1) record.msg = Text(json, "msg");
    return record.status != 1;
}

}  // namespace

std::string Dynamicmsg::Parse(const std::string& s) {
    List<std::string> parts = Split(s, '-');
    // Pads or trims to three parts, so that name(1) and name(2) have something to read: "4"
    // becomes "4", "", "".
    parts.resize(3);
    // A "<" in a name is swapped for its full-width form, so that a name can't bring in tags of
    // its own.
    auto name = [&](int part) { return "<color=#EEAE04FF>" + Replace(parts[part], "<", "＜") + "</color>"; };
    const std::string& kind = parts[0];
    if (kind == "1") return name(1) + "加入了公会";
    if (kind == "2") return name(1) + "主动离开了公会";
    if (kind == "3") return name(1) + "被" + name(2) + "踢出公会";
    if (kind == "4") return "会长修改了公告";
    if (kind == "5") return "会长将" + name(1) + "任命为副会长";
    if (kind == "6") return "会长罢免了" + name(1) + "的副会长职位";
    if (kind == "7") return name(1) + "将会长职位转让给" + name(2);
    if (kind == "8") return name(1) + "申请成为新的会长";
    if (kind == "9") return name(1) + "申请会长成功，成为新会长";
    return "";
}

UnionJsonAll UnionJsonAll::Parse(const std::string& jsonString) {
    return Read<UnionJsonAll>(jsonString, [](UnionJsonAll& record, const JsonValue& json) {
        record.msg = Text(json, "msg");
        // Failure codes in this range, like 0, are not searched for a list, and infos stays unset.
        // With another status the list is required, and a reply without one is unreadable.
        const bool isError = record.status >= UnionManager::STATE_CREAT_FAIL &&
                             record.status <= UnionManager::STATE_EXIT_UNION_FAIL;
        if (record.status != 0 && !isError)
            record.infos = Each(strict::Items(json, "data"), ListedGuild, kMostGuilds);
    });
}

UnionJsonSingle UnionJsonSingle::Parse(const std::string& jsonString) {
    return Read<UnionJsonSingle>(jsonString, [](UnionJsonSingle& record, const JsonValue& json) {
        record.msg = Text(json, "msg");
        if (record.status != 1) return;
        const JsonValue data = strict::Object(json, "data");
        record.pre_exit_time = NullableText(data, "pre_exit_time");
        record.info = MakeShared<UnionInof>(WholeGuild(strict::Object(data, "alliance")));
        // Unset without the key, empty for false, one entry for a member.
        if (data.Has("members")) record.members = OwnMembership(data["members"]);
    });
}

UnionMembersJson UnionMembersJson::Parse(const std::string& jsonString) {
    return Read<UnionMembersJson>(jsonString, [](UnionMembersJson& record, const JsonValue& json) {
        if (!Refused(record, json)) record.members = Each(strict::Items(json, "data"), Member);
    });
}

UnionApplyInfoList UnionApplyInfoList::Parse(const std::string& jsonString) {
    return Read<UnionApplyInfoList>(jsonString, [](UnionApplyInfoList& record, const JsonValue& json) {
        if (record.status != 0) record.applyInfos = Each(strict::Items(json, "data"), Applicant);
    });
}

UnionDynamicInfo UnionDynamicInfo::Parse(const std::string& jsonString) {
    return Read<UnionDynamicInfo>(jsonString, [](UnionDynamicInfo& record, const JsonValue& json) {
        // Read whatever the status, so a reply without a list is unreadable.
        record.applyInfos = Each(strict::Items(json, "data"), LogEntry);
    });
}

UnionerApply UnionerApply::Parse(const std::string& jsonString) {
    return Read<UnionerApply>(jsonString, [](UnionerApply& record, const JsonValue& json) {
        if (Refused(record, json)) return;
        const JsonValue data = strict::Object(json, "data");
        record.name = Text(data, "name");
        record.uid = Text(data, "uid");
        record.contribution = Int(data, "contribution");
        record.time = Text(data, "time");
    });
}

UnionIDinfo UnionIDinfo::Parse(const std::string& jsonString) {
    return Read<UnionIDinfo>(jsonString, [](UnionIDinfo& record, const JsonValue& json) {
        record.msg = Text(json, "msg");
        if (record.status == 1) record.id = Int(strict::Object(json, "data"), "id");
    });
}

UnionModelJson UnionModelJson::Parse(const std::string& jsonString) {
    auto read = [](UnionModelJson& record, const JsonValue& json) {
        if (!Refused(record, json)) record.infos = Each(strict::Items(json, "data"), Visitor);
    };
    return Read<UnionModelJson>(jsonString, read, false);
}

RedPackJson RedPackJson::Parse(const std::string& jsonString) {
    auto read = [](RedPackJson& record, const JsonValue& json) {
        if (Refused(record, json)) return;
        const JsonValue data = strict::Object(json, "data");
        record.packs = Each(strict::Items(data, "redPacks"), Packet);
        record.ranks = Each(strict::Items(data, "ranks"), Ranked);
    };
    return Read<RedPackJson>(jsonString, read, false);
}

GetRedPackJson GetRedPackJson::Parse(const std::string& jsonString) {
    auto read = [](GetRedPackJson& record, const JsonValue& json) {
        // Statuses 1, 4028 and 4029 carry the list of takers and leave msg empty; with others only
        // the message is read.
        if (record.TellsOfPacket())
            record.ranks = Each(strict::Items(json, "data"), Grabber);
        else
            record.msg = Text(json, "msg");
    };
    return Read<GetRedPackJson>(jsonString, read, false);
}
