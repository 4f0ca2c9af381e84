/*
 * Reads a guild's event list from JSON and gives each event a Chinese sentence built from its
 * coded message.
 */
#include "chat/EventInfo.h"

#include "net/replies/Reply.h"

std::string EventInfo::Parse(const std::string& s) {
    List<std::string> parts = Split(s, '-');
    // Missing parts become empty strings and parts after the third are dropped. This must come
    // before the references below, as resizing can move the elements. For example "6-Ann-Wolves"
    // gives kind 6, Ann and Wolves: Ann has joined the guild Wolves.
    parts.resize(3);
    const std::string &kind = parts[0], &who = parts[1], &what = parts[2];
    const std::string packet = who + "给大家发了一个" + what + "，手快有，手慢无，快去抢";
    if (kind == "1") return "恭喜发财，" + packet + "！";
    if (kind == "2") return "大吉大利，" + packet + "！";
    if (kind == "3") return "福利连连，" + packet + "！";
    if (kind == "4") return "壕气冲天，" + packet + "!";
    if (kind == "5") return "感谢" + who + "发出的" + what + "，老板大气！";
    if (kind == "6") return who + "已经加入" + what + "公会！";
    return "";
}

EventInfoJson EventInfoJson::Parse(const std::string& jsonString) {
    return Reply::Parse(jsonString).Read<EventInfoJson>([](EventInfoJson& all, const JsonValue& reply) {
        if (all.status != 1) {
            all.msg = reply["msg"].Text();
            return;
        }
        for (const JsonValue& event : strict::Items(reply, "data")) {
            const std::string message = strict::Text(event, "message");
            all.SysInfos.push_back({strict::Int(event, "type"), strict::Text(event, "id"), message,
                                    EventInfo::Parse(message), strict::Text(event, "time")});
        }
    });
}
