/*
 * Turns reply texts into leaderboards, lists of rivals and short action results. Both list parsers
 * read their players through Players and UserData::Parse, whose strict reads throw on a bad field;
 * strict::Try then turns the whole reply into a null pointer. URLbackInfo goes through Reply
 * instead and always returns a value.
 */
#include "net/replies/ListReplies.h"

#include "net/replies/Reply.h"
#include "sdk/SendRankInfo.h"
#include "shell/base/MDebug.h"

// A missing or malformed team doesn't cost the player the place in the list: three stock heroes of
// level 10 and quality 3 stand in. Other exceptions pass through.
static PvpData TeamOf(const JsonValue& player) {
    try {
        return PvpData::Parse(player["pvp"]);
    } catch (const strict::BadReply&) {
        const List<int> heroes{5002, 5004, 5006};
        return {heroes, heroes, {10, 10, 10}, {3, 3, 3}};
    }
}

// The "base" field is itself a text that PlayerData parses in a second step.
UserData UserData::Parse(const JsonValue& obj) {
    auto read = [&](const char* key) { return strict::Int(obj, key); };
    return {strict::Text(obj, "uid"),
            PlayerData::Parse(strict::Text(obj, "base")),
            TeamOf(obj),
            read("score"),
            read("rank"),
            read("level"),
            read("wins"),
            read("total"),
            read("still_win")};
}

static List<UserData> Players(const JsonValue& data) {
    List<UserData> players;
    // One unreadable player throws out of the loop, so the list is given up as a whole and never
    // returned in part.
    for (const JsonValue& player : strict::Items(data, "list")) players.push_back(UserData::Parse(player));
    return players;
}

Shared<ServerRankData> ServerRankData::Parse(const std::string& jsonStr) {
    MDebug::LogError(jsonStr);
    auto read = [&] {
        const JsonValue json = JsonValue::Parse(jsonStr), data = strict::Object(json, "data");
        auto board = MakeShared<ServerRankData>();
        board->status = strict::Int(json, "status");
        board->msg = strict::Text(json, "msg");
        board->type = strict::Int(data, "type");
        board->ranking_info = Players(data);
        board->myRank = MyInfo::Parse(strict::Object(data, "my_info"));
        // Only this board, number 6, is asked for "role_info"; the strict read would reject the
        // other boards if they come without it.
        if (board->type == static_cast<int>(RANK_TYPE::role_highest_fighting_power))
            for (const JsonValue& hero : strict::Items(data, "role_info"))
                board->role_info.push_back(
                    {strict::Int(hero, "role1"), strict::Int(hero, "role2"), strict::Int(hero, "role3")});
        return board;
    };
    return strict::Try(read).value_or(nullptr);
}

Shared<ServerJsonArray> ServerJsonArray::Parse(const std::string& jsonString) {
    MDebug::LogError("pvp存档下发数据" + jsonString);
    if (jsonString.empty()) return nullptr;
    const JsonValue json = JsonValue::Parse(jsonString);
    if (!json) {
        MDebug::LogError("json格式不对，解析不成功" + jsonString);
        return nullptr;
    }
    auto read = [&] {
        auto reply = MakeShared<ServerJsonArray>();
        reply->status = strict::Int(json, "status");
        reply->msg = json["msg"].Text();
        // Leaves before "data" is touched, so a reply of status 0 needs no list to be accepted.
        if (reply->status == 0) return reply;
        const JsonValue data = strict::Object(json, "data");
        reply->list = Players(data);
        reply->myInfo = MyInfo::Parse(strict::Object(data, "my_info"));
        // Unlike the strict reads above, a missing count does not reject the reply.
        reply->count = strict::OptionalInt(data, "count");
        return reply;
    };
    return strict::Try(read).value_or(nullptr);
}

URLbackInfo URLbackInfo::Parse(const std::string& jsonString) {
    MDebug::Log(jsonString);
    const Reply reply = Reply::Parse(jsonString);
    // Without both keys the result carries the kNone message, and status and data stay 0.
    if (!reply.whole.Has("msg") || !reply.whole.Has("data")) return {.msg = Reply::kNone};
    return {reply.status, reply.msg, reply.data.IsObject()};
}
