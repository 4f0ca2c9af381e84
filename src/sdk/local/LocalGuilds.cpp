// Guilds, their members, red packets and messages.
#include "sdk/local/LocalDesk.h"

namespace local {
namespace {

// Plays the guild server for one player: guilds live in kept["guilds"], each with its alliance
// data, members, applications, log, events and packets. Requests that name a guild mostly go
// through OnGuild, which finds it and runs a change on it in place. Changes to a guild usually end
// in Changed, which refreshes the member count and the time and saves. Guild, Member and MyGuild
// return pointers into the stored data, so none may be used after its array has grown or shrunk.
// Failures come back as a status and a message.
struct GuildDesk : Desk {
    explicit GuildDesk(Store& of) : Desk(of) {
        SERVE(createAlliance);
        SERVE(getAllAlliance);
        SERVE(queryAllianceByName);
        SERVE(queryAllianceById);
        SERVE(getAllianceUsers);
        SERVE(intentJoinAlliance);
        SERVE(getIntentJoinAllianceDatas);
        SERVE(accessJoinAlliance);
        SERVE(refuseJoinAlliance);
        SERVE(leaveAlliance);
        SERVE(upgradeAlliance);
        SERVE(updateAllianceInfo);
        SERVE(modifyAllianceInfo);
        SERVE(uploadEnterGameStatus);
        SERVE(uploadExitGameStaus);
        SERVE(getAllianceDynamicInfo);
        SERVE(changeAlliancePosition);
        SERVE(intentAlliancePresident);
        SERVE(getIntentAlliancePresidentInfo);
        SERVE(queryUserAllianceId);
        SERVE(queryAllianceRedPackInfo);
        SERVE(uploadOpenAllianceRedPack);
        SERVE(getAllianceOnlineInfo);
        SERVE(addAllianceSystemMessage);
        SERVE(getAllianceSystemMessages);
    }

    // Gives the stored guild itself, so writes through the pointer reach kept. Null when no guild
    // has this id; OnGuild and OneGuild turn that into status 4004.
    Json* Guild(int id) {
        for (Json& guild : kept["guilds"])
            if (guild["alliance"]["id"] == id) return &guild;
        return nullptr;
    }
    static Json* Member(Json& guild, const std::string& uid) {
        for (Json& member : guild["members"])
            if (member["uid"] == uid) return &member;
        return nullptr;
    }
    // Membership is not stored with the player but found by searching the member lists. Creating
    // and joining call this first, to keep the player in one guild at a time.
    Json* MyGuild() {
        for (Json& guild : kept["guilds"])
            if (Member(guild, Uid())) return &guild;
        return nullptr;
    }
    // Post 1 is given to the one who creates the guild and 4 to those who join. The contributions
    // start at 0, and the enter and exit times are equal until the first Visit.
    Json NewMember(int guildId, const std::string& uid, const std::string& name, int fighting,
                   int post) const {
        return {
            {"uid", uid},          {"role_name", name},  {"fighting", fighting},   {"allianceId", guildId},
            {"post", post},        {"contribution", 0},  {"week_contribution", 0}, {"crystal", 0},
            {"enter_time", Now()}, {"exit_time", Now()}, {"leave_time", ""}};
    }
    // Newest first. The message begins with a number for its kind, followed by the names: "1-" for
    // a new member, "2-" for one who left, "3-" for one removed by another. It does not save, so
    // the caller must do so afterwards.
    void Note(Json& guild, const std::string& message) {
        guild["log"].insert(guild["log"].begin(), Json{{"time", Now()}, {"message", message}});
    }
    Json Changed(Json& guild) {
        // Counted anew from the list, so call this after members were added or removed, not
        // before.
        guild["alliance"]["current_count"] = guild["members"].size();
        guild["alliance"]["update_time"] = Now();
        Save();
        return Ok();
    }
    Json OneGuild(Json* guild) {
        if (!guild) return Failed(4004, "There is no such guild.");
        Json* me = Member(*guild, Uid());
        // Despite its name, "members" has only the player's own entry, or the text "false" when
        // the player is not in this guild.
        return Ok({{"pre_exit_time", ""},
                   {"alliance", (*guild)["alliance"]},
                   {"members", me ? *me : Json("false")}});
    }
    /// Runs a change on the guild of the first argument.
    template <class F>
    Json OnGuild(const Arguments& a, F change) {
        // When the guild is missing the change never runs, so the callers' functions can rely on a
        // guild that exists.
        Json* guild = Guild(IntAt(a, 0));
        return guild ? change(*guild) : Failed(4004, "There is no such guild.");
    }

    Json createAlliance(const Arguments& a) {
        std::string name = TextAt(a, 0);
        if (MyGuild()) return Failed(4005, "You are in a guild already.");
        int id = 0;
        // One pass checks the name and finds the highest id, before anything is changed. With ids
        // 3 and 7 the new guild gets 8; the first guild ever gets 1.
        for (const Json& guild : kept["guilds"]) {
            if (guild["alliance"]["name"] == name) return Failed(4003, "This name is taken.");
            id = std::max(id, guild["alliance"]["id"].get<int>());
        }
        // The template supplies what is not set below, such as the level, the money and the
        // upgrade costs that upgradeAlliance reads as numbers. The update overwrites only the
        // fields it names.
        Json guild = known.value("newGuild", Json::object());
        guild["alliance"].update(Json{{"id", id + 1},
                                      {"name", name},
                                      {"icon", TextAt(a, 1)},
                                      {"role_name", MyName()},
                                      {"ownerId", Uid()},
                                      {"create_time", Now()},
                                      {"update_time", Now()},
                                      {"current_count", 1}});
        guild["members"] = Json::array({NewMember(id + 1, Uid(), MyName(), IntAt(a, 2), 1)});
        // These must be arrays from the start: Note, for example, inserts at the beginning of the
        // log, which fails on null.
        for (const char* list : {"applies", "log", "events", "packs"}) guild[list] = Json::array();
        kept["guilds"].push_back(guild);
        Save();
        // The address is taken after the push, from the stored copy; the push may have moved the
        // guilds that were there before.
        return OneGuild(&kept["guilds"].back());
    }
    Json getAllAlliance(const Arguments&) {
        Json all = Json::array();
        for (const Json& guild : kept["guilds"]) all.push_back(guild["alliance"]);
        return Ok(all);
    }
    Json queryAllianceByName(const Arguments& a) {
        // The name must match exactly; parts of a name find nothing.
        for (Json& guild : kept["guilds"])
            if (guild["alliance"]["name"] == TextAt(a, 0)) return OneGuild(&guild);
        return OneGuild(nullptr);
    }
    Json queryAllianceById(const Arguments& a) { return OneGuild(Guild(IntAt(a, 0))); }
    Json getAllianceUsers(const Arguments& a) {
        return OnGuild(a, [](Json& g) { return Ok(g["members"]); });
    }
    Json intentJoinAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            if (MyGuild()) return Failed(4005, "You are in a guild already.");
            // With approval needed the player is only put on the list of applications, and the
            // reply has no id. Otherwise the player joins at once and the reply names the guild. A
            // guild without this setting is open.
            if (g["alliance"].value("need_approve", 0) == 1) {
                g["applies"].push_back(
                    {{"uid", Uid()}, {"name", MyName()}, {"level", IntAt(a, 1)}, {"fighting", IntAt(a, 2)}});
                Save();
                return Ok();
            }
            g["members"].push_back(NewMember(IntAt(a, 0), Uid(), MyName(), IntAt(a, 2), 4));
            Note(g, "1-" + MyName());
            Changed(g);
            return Ok({{"id", IntAt(a, 0)}});
        });
    }
    Json getIntentJoinAllianceDatas(const Arguments& a) {
        return OnGuild(a, [](Json& g) { return Ok(g["applies"]); });
    }
    /// Takes an application away; none when there is none.
    static Json TakeApplication(Json& guild, const std::string& uid) {
        Json& applies = guild["applies"];
        for (size_t i = 0; i < applies.size(); i++)
            if (applies[i]["uid"] == uid) {
                // Copied before the erase, which would leave a reference pointing at another entry
                // or past the end.
                Json found = applies[i];
                applies.erase(i);
                return found;
            }
        return {};
    }
    Json accessJoinAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            // Taking the application away first means it can be accepted only once. The name comes
            // from it, while the fighting value comes from the third argument.
            Json apply = TakeApplication(g, TextAt(a, 1));
            if (apply.is_null()) return Failed(0, "This application is gone.");
            std::string name = apply["name"].get<std::string>();
            g["members"].push_back(NewMember(IntAt(a, 0), TextAt(a, 1), name, IntAt(a, 2), 4));
            Note(g, "1-" + name);
            return Changed(g);
        });
    }
    Json refuseJoinAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            // The result is not looked at, so refusing an application that is already gone
            // succeeds as well.
            TakeApplication(g, TextAt(a, 1));
            return Changed(g);
        });
    }
    Json leaveAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            Json& members = g["members"];
            for (size_t i = 0; i < members.size(); i++) {
                // The second argument says who goes, so the same call serves for leaving and for
                // removing someone else. The log tells them apart: "2-" and the name, or "3-" with
                // the removed member and then the player.
                if (members[i]["uid"] != TextAt(a, 1)) continue;
                // A copy, since the entry it comes from is erased on the next line.
                std::string name = members[i]["role_name"].get<std::string>();
                members.erase(i);
                Note(g, TextAt(a, 1) == Uid() ? "2-" + name : "3-" + name + "-" + MyName());
                Changed(g);
                // A guild without members is deleted.
                if (members.empty()) {
                    Json& guilds = kept["guilds"];
                    // Compares with a copy of g, because std::remove moves elements while it runs
                    // and g is one of them. Afterwards g and members no longer refer to this
                    // guild, so nothing below may use them.
                    guilds.erase(std::remove(guilds.begin(), guilds.end(), Json(g)), guilds.end());
                    Save();
                }
                return Ok();
            }
            return Failed(4006, "You are not in this guild.");
        });
    }
    Json upgradeAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            Json& guild = g["alliance"];
            // Both the money and the contribution must reach their need, but only the money is
            // spent. With 1000 money and a need of 800, 200 remain, the level rises by 1, there
            // are 5 more places and the next need is 1600; the contribution's need doubles too.
            if (guild["money"] < guild["update_money"] ||
                guild["contribution"] < guild["update_contribution"])
                return Failed(0, "The guild's funds or contribution are not enough.");
            guild["money"] = guild["money"].get<int>() - guild["update_money"].get<int>();
            guild["level"] = guild["level"].get<int>() + 1;
            guild["total_count"] = guild["total_count"].get<int>() + 5;
            for (const char* need : {"update_money", "update_contribution"})
                guild[need] = guild[need].get<int>() * 2;
            return Changed(g);
        });
    }
    Json updateAllianceInfo(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            std::string asset = TextAt(a, 1);
            // A field that is not there yet counts as 0.
            auto add = [&](Json& to, const char* field) { to[field] = to.value(field, 0) + IntAt(a, 2); };
            if (asset == "money") add(g["alliance"], "money");
            if (asset == "contribution") add(g["alliance"], "contribution");
            // Money belongs to the guild alone. A contribution of 30 adds 30 to the guild, to the
            // player's total and to the player's week. Any other asset, such as crystal, goes only
            // to the player's entry.
            if (Json* me = Member(g, Uid()); me && asset != "money") {
                // Only a field the member already has is raised, so an unknown name adds no new
                // field.
                if (me->contains(asset)) add(*me, asset.c_str());
                if (asset == "contribution") add(*me, "week_contribution");
            }
            return Changed(g);
        });
    }
    Json modifyAllianceInfo(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            std::string setting = TextAt(a, 1);
            Json content = Json::parse(TextAt(a, 2), nullptr, false);
            // The new value must come as text, even for numbers and for the discount, which does
            // not use it. A refusal here or below returns before Changed, so nothing is saved.
            if (!content.is_object() || !content.value("value", Json()).is_string())
                return Failed(0, "no value");
            std::string value = content["value"];
            int number = 0;
            ParseInt(value, number);
            Json& guild = g["alliance"];
            if (setting == "need_approve")
                guild["need_approve"] = number;
            else if (setting == "fighting")
                guild["fighting_limit"] = number;
            else if (setting == "icon" || setting == "name" || setting == "notice")
                guild[setting] = value;
            else if (setting == "prefix") {
                // The titles are JSON kept as text inside a field, so they are parsed, changed and
                // written back as text. Only an existing title can be renamed: an index of 2 looks
                // for the key "2".
                Json titles = Json::parse(guild.value("prefix", "{}"), nullptr, false);
                std::string index = std::to_string(content.value("index", 0));
                if (!titles.contains(index)) return Failed(0, "There is no such title.");
                titles[index] = value;
                guild["prefix"] = Dump(titles);
            } else if (setting == "discount") {
                // Each call raises the discount by 1, up to 50.
                guild["discount"] = std::min(50, guild.value("discount", 0) + 1);
                Json buyers = Json::parse(guild.value("discount_info", "[]"), nullptr, false);
                bool known = false;
                // Counts the calls of each buyer. One who is not listed yet is added below with 1,
                // so a uid is not entered twice.
                for (Json& buyer : buyers)
                    if (buyer["uid"] == Uid()) known = true, buyer["times"] = buyer["times"].get<int>() + 1;
                if (!known) buyers.push_back({{"uid", Uid()}, {"name", MyName()}, {"times", 1}});
                guild["discount_info"] = Dump(buyers);
            } else {
                return Failed(0, "There is no such setting.");
            }
            if (setting == "notice") Note(g, "4");
            return Changed(g);
        });
    }
    Json Visit(const Arguments& a, const char* time) {
        return OnGuild(a, [&](Json& g) {
            // Someone outside the guild changes nothing and still gets a good reply. Changed is
            // left out, so a visit does not alter the guild's update time.
            if (Json* me = Member(g, Uid())) (*me)[time] = Now();
            Save();
            return Ok();
        });
    }
    Json uploadEnterGameStatus(const Arguments& a) { return Visit(a, "enter_time"); }
    Json uploadExitGameStaus(const Arguments& a) { return Visit(a, "exit_time"); }
    Json getAllianceDynamicInfo(const Arguments& a) {
        return OnGuild(a, [](Json& g) { return Ok(g["log"]); });
    }
    Json changeAlliancePosition(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            // Both point into the same member list, which does not change its length here, so they
            // stay valid. Only a member with post 1 may change posts.
            Json *target = Member(g, TextAt(a, 2)), *me = Member(g, Uid());
            if (!target || !me || (*me)["post"] != 1) return Failed(0, "You may not do that.");
            std::string name = (*target)["role_name"].get<std::string>();
            // Type 1 gives post 2, type 0 gives post 1 and any other type gives post 4.
            int type = IntAt(a, 1);
            (*target)["post"] = type == 1 ? 2 : type == 0 ? 1 : 4;
            // Type 0 hands the guild over: the player steps down to post 4, and the owner's id and
            // name in the guild's data must follow.
            if (type == 0) {
                (*me)["post"] = 4;
                g["alliance"]["ownerId"] = TextAt(a, 2);
                g["alliance"]["role_name"] = name;
            }
            Note(g, type == 1 ? "5-" + name : type == 0 ? "7-" + MyName() + "-" + name : "6-" + name);
            return Changed(g);
        });
    }
    Json intentAlliancePresident(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            Json* me = Member(g, Uid());
            if (!me) return Failed(0, "You are not in this guild.");
            // There is one place for a candidate, so a later one replaces the former. The
            // contribution is copied and does not follow later changes.
            g["candidate"] = {
                {"name", MyName()}, {"uid", Uid()}, {"contribution", (*me)["contribution"]}, {"time", Now()}};
            Note(g, "8-" + MyName());
            return Changed(g);
        });
    }
    Json getIntentAlliancePresidentInfo(const Arguments& a) {
        return OnGuild(a, [](Json& g) {
            return g.contains("candidate") ? Ok(g["candidate"]) : Failed(0, "Nobody applied.");
        });
    }
    Json queryUserAllianceId(const Arguments&) {
        Json* guild = MyGuild();
        // An id of 0 says that the player has no guild; createAlliance starts at 1, so no guild
        // has it.
        return Ok({{"id", guild ? (*guild)["alliance"]["id"] : Json(0)}});
    }
    Json queryAllianceRedPackInfo(const Arguments& a) {
        return OnGuild(a, [](Json& g) { return Ok({{"redPacks", g["packs"]}, {"ranks", Json::array()}}); });
    }
    Json uploadOpenAllianceRedPack(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            for (Json& pack : g["packs"]) {
                // A packet has no id here: its uid and time together tell which one is meant.
                if (pack["uid"] != TextAt(a, 1) || pack["time"] != TextAt(a, 2)) continue;
                Json& openers = pack["openers"];
                // Tested before the number left, so someone who opened the packet gets 4028 even
                // once it is empty. Either refusal still brings the list of openers.
                for (const Json& opener : openers)
                    if (opener["uid"] == Uid())
                        return Json{{"status", 4028}, {"msg", "opened already"}, {"data", openers}};
                if (pack["remainNum"] <= 0)
                    return Json{{"status", 4029}, {"msg", "nothing left"}, {"data", openers}};
                // The number left and the list of openers change together, so each opening takes
                // one share and is remembered.
                pack["remainNum"] = pack["remainNum"].get<int>() - 1;
                openers.push_back({{"uid", Uid()}, {"name", MyName()}});
                Json reply = Ok(openers);
                Save();
                return reply;
            }
            return Failed(0, "There is no such packet.");
        });
    }
    Json getAllianceOnlineInfo(const Arguments& a) {
        return OnGuild(a, [](Json& g) {
            Json online = Json::array();
            // Lists all members; the enter and exit times are not considered.
            for (const Json& member : g["members"])
                online.push_back({{"uid", member["uid"]},
                                  {"role_name", member["role_name"]},
                                  {"role_id", member.value("role_id", 5002)}});
            return Ok(online);
        });
    }
    Json* Events(int guildId) {
        // Id 0 means the messages that belong to no guild. The list need not exist before: the
        // first push_back turns null into an array.
        if (guildId == 0) return &kept["horn"];
        Json* guild = Guild(guildId);
        return guild ? &(*guild)["events"] : nullptr;
    }
    Json addAllianceSystemMessage(const Arguments& a) {
        Json* events = Events(IntAt(a, 0));
        if (!events) return Failed(4004, "There is no such guild.");
        events->push_back(
            {{"id", std::to_string(Time::LocalDate().ticks + static_cast<int64_t>(events->size()))},
             {"message", TextAt(a, 1)},
             {"time", Now()},
             {"type", 1}});
        // New messages go to the end, unlike in the guild's log, so the first is the oldest. The
        // 51st message pushes it out and 50 remain.
        if (events->size() > 50) events->erase(0);
        Save();
        return Ok();
    }
    Json getAllianceSystemMessages(const Arguments& a) {
        Json* events = Events(IntAt(a, 0));
        return events ? Ok(*events) : Failed(4004, "There is no such guild.");
    }
};

}  // namespace

std::unique_ptr<Desk> OpenGuildDesk(Store& store) { return std::make_unique<GuildDesk>(store); }

}  // namespace local
