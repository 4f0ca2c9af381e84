// What the chat asks about players.
#include "local/LocalDesk.h"

namespace local {
namespace {

struct ProfileDesk : Desk {
    explicit ProfileDesk(Store& of) : Desk(of) {
        SERVE(queryRoleInfo);
        SERVE(uploadLikeSomeoneEvent);
        SERVE(queryChatServerId);
        SERVE(makeChatLine);
    }

    Json queryRoleInfo(const Arguments& a) {
        const Json everybody = store.Ask("listEverybody");
        for (const Json& row : everybody.at("data").at("list")) {
            if (row.at("uid") != TextAt(a, 0)) continue;
            std::vector<std::string> profile = Split(row.at("base").get<std::string>(), '+');
            profile.resize(10);
            Json team = row.value("pvp", Json::object());
            std::string guildName;
            for (Json& guild : kept["guilds"])
                for (const Json& member : guild["members"])
                    if (member.at("uid") == row.at("uid"))
                        guildName = guild["alliance"]["name"].get<std::string>();
            int vip = 0;
            ParseInt(profile[6], vip);
            return Ok({{"allianceName", guildName},
                       {"uid", row.at("uid")},
                       {"name", profile[0]},
                       {"icon", profile[1]},
                       {"vipLevel", vip},
                       {"fight", team.value("p", 0)},
                       {"rank", row.at("level")},
                       {"likeNum", kept["likes"].value(TextAt(a, 0), 0)},
                       {"atm",
                        {{"sts", team.value("sts", Json::array())},
                         {"tids", team.value("tids", Json::array())},
                         {"lvs", team.value("lvs", Json::array())}}}});
        }
        return Failed(0, "There is no such player.");
    }
    Json uploadLikeSomeoneEvent(const Arguments& a) {
        int likes = kept["likes"].value(TextAt(a, 0), 0) + 1;
        kept["likes"][TextAt(a, 0)] = likes;
        Save();
        return Ok({{"num", likes}});
    }
    /// For the chat server: a made-up player's profile and what they say, by the line's number and the day.
    Json makeChatLine(const Arguments& a) {
        const bool inGuild = IntAt(a, 1) != 0;
        const Json players =
            inGuild ? store.Ask("getAllianceUsers",
                                {store.Ask("queryUserAllianceId")["data"].value("id", 0)})["data"]
                    : known.at("players");
        List<std::string> uids;
        for (const Json& player : players)
            if (player.at("uid") != Uid()) uids.push_back(player.at("uid").get<std::string>());
        if (uids.empty()) return Failed(0, "Nobody is there.");
        const std::string day = DateText(Time::LocalDate());
        Json reply = queryRoleInfo({uids[Hash(TextAt(a, 0) + day) % uids.size()]});
        const Json& texts = known.at("chatter").at(inGuild ? "guild" : "world");
        reply["data"]["text"] = texts.at((Hash(day) + static_cast<size_t>(IntAt(a, 0))) % texts.size());
        return reply;
    }
    Json queryChatServerId(const Arguments&) { return Ok({{"serverId", 1}}); }
};

}  // namespace

std::unique_ptr<Desk> OpenProfileDesk(Store& store) { return std::make_unique<ProfileDesk>(store); }

}  // namespace local
