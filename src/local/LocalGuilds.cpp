// The guild service's requests. The made-up guilds stand in phone/guilds.json; one is kept in the data folder
// from the day that the player joins it.
#include "engine/content/Assets.h"
#include "local/LocalGuild.h"
#include "net/UnionManager.h"
#include "net/replies/UnionReplies.h"

namespace local {
namespace {

using namespace UnionPost;

// Raising this number makes the constructor throw away every kept guild, so do it when the shape
// of the records changes.
constexpr int kVersion = 2;  ///< of the kept records
constexpr int kTopLevel = 7;
// In seconds: how long a player who left a guild must wait before applying again, and how long an
// application stays open before Mine() turns it into membership.
constexpr double kBarSeconds = 24 * 3600, kDecisionSeconds = 600;

Json NoSuchGuild() { return Failed(UnionManager::STATE_CREAT_UNION_NON, "There is no such guild."); }
Json NotAllowed() { return Failed(0, "Your post doesn’t allow that."); }
Json GuildIsFull() { return Failed(0, "The guild is full."); }

/// In the constructor: a request whose first argument is the player's guild, from that post upwards.
#define SERVE_FOR(post, function)                            \
    store.requests[#function] = [this](const Arguments& a) { \
        return InMyGuild(post, a, &GuildDesk::function);     \
    }

// Ids from 1 to SeedCount() belong to the made-up guilds, higher ones to guilds that the player
// founded. A made-up guild is built anew from its seed on each look until Join() puts its record
// among the kept ones; from then on the kept record is the one that counts.
struct GuildDesk : Desk {
    Json seeds;

    explicit GuildDesk(Store& of) : Desk(of) {
        auto text = Assets::GetText("phone/guilds.json");
        seeds = Json::parse(text ? *text : "{}");
        // A new data folder takes this way too, since a missing version is null and so differs
        // from the number.
        if (kept["guildsVersion"] != kVersion)
            kept.update({{"guildsVersion", kVersion}, {"guilds", Json::array()}});
        // Null means that no application is pending, or that the player hasn't left a guild yet.
        for (const char* member : {"guildApplication", "leftGuildAt"})
            if (!kept.contains(member)) kept[member] = nullptr;

        SERVE(createAlliance);
        SERVE(getAllAlliance);
        SERVE(queryAllianceByName);
        SERVE(queryAllianceById);
        SERVE(queryUserAllianceId);
        SERVE(intentJoinAlliance);
        SERVE(addAllianceSystemMessage);
        SERVE(getAllianceSystemMessages);
        // The method's name is also the name of the request, so renaming a method changes what the
        // desk answers to. The post is the lowest one let through; leaveAlliance and
        // modifyAllianceInfo are open to all members because they check the post themselves, case
        // by case.
        SERVE_FOR(Ordinary, getAllianceUsers);
        SERVE_FOR(Ordinary, getIntentJoinAllianceDatas);
        SERVE_FOR(Ordinary, getAllianceDynamicInfo);
        SERVE_FOR(Ordinary, getAllianceOnlineInfo);
        SERVE_FOR(Ordinary, getIntentAlliancePresidentInfo);
        SERVE_FOR(Ordinary, uploadEnterGameStatus);
        SERVE_FOR(Ordinary, uploadExitGameStaus);
        SERVE_FOR(Ordinary, leaveAlliance);
        SERVE_FOR(Ordinary, updateAllianceInfo);
        SERVE_FOR(Ordinary, modifyAllianceInfo);
        SERVE_FOR(Ordinary, queryAllianceRedPackInfo);
        SERVE_FOR(Ordinary, uploadOpenAllianceRedPack);
        SERVE_FOR(Elite, intentAlliancePresident);
        SERVE_FOR(VicePresident, accessJoinAlliance);
        SERVE_FOR(VicePresident, refuseJoinAlliance);
        SERVE_FOR(VicePresident, upgradeAlliance);
        SERVE_FOR(President, changeAlliancePosition);
    }

    // ---- Finding guilds

    int SeedCount() const { return static_cast<int>(seeds.at("guilds").size()); }

    // The pointer leads into the kept list itself, so changes made through it last. It goes stale
    // once a guild is added to that list.
    Json* Kept(int id) {
        for (Json& record : kept["guilds"])
            if (record["alliance"]["id"] == id) return &record;
        return nullptr;
    }

    /// Null when there is none. `listed`: with what the list of all guilds shows, but without its members.
    Json Record(int id, bool listed = false) {
        if (Json* record = Kept(id)) return *record;
        // Ids start at 1 and the list at 0, so guild 3 is the seed at index 2. An id beyond the
        // seeds exists only as a kept record, which was looked for above.
        if (id < 1 || id > SeedCount()) return nullptr;
        Json seed = seeds["guilds"][static_cast<size_t>(id - 1)];
        Json record = Guild::Blank(id, seed, seeds["titles"]);
        Guild guild(store, record);
        // Taken before the seed is cut down for the list. There can't be more members than known
        // players: a seed that asks for 30 among 25 players counts 25.
        const size_t count = std::min(seed["members"].get<size_t>(), known.at("players").size());
        if (listed) seed["members"] = 1;
        guild.SetLevel(seed["level"]);
        guild.Populate(seed);
        // Written last, from the number taken above, so a listed guild shows its full count
        // although its seed asked for one member.
        guild.info["current_count"] = count;
        return record;
    }

    Json All() {
        Json all = Json::array();
        for (int id = 1; id <= SeedCount(); id++) all.push_back(Record(id, true)["alliance"]);
        // Kept copies of made-up guilds came in through Record() already, so only founded ones are
        // added here. One without members is left out, which also frees its name for IdOfName().
        for (const Json& record : kept["guilds"])
            if (record.at("alliance").at("id") > SeedCount() && !record.at("members").empty())
                all.push_back(record.at("alliance"));
        return all;
    }

    // Upper and lower case count as the same. Since ids start at 1, the 0 for an unknown name can
    // be tested like a truth value, and Record() finds no guild for it.
    int IdOfName(const std::string& name) {
        for (const Json& info : All())
            if (Lower(info.at("name")) == Lower(name)) return info.at("id");
        return 0;
    }

    /// Brought up to now.
    std::optional<Guild> Mine() {
        // No timer runs: the first request that comes here after the wait carries out the joining.
        // An application from 12:00:00 is still pending at 12:09:59 and is granted from 12:10:00
        // on. This has to come before the search below, so that the new membership is found at
        // once.
        if (Json& application = kept["guildApplication"];
            !application.is_null() &&
            store.Since(application["time"]).Ago().TotalSeconds() >= kDecisionSeconds)
            Join(application.at("id"), application.at("fighting"));
        // Kept records are enough to search, because Join() keeps a guild before it admits the
        // player.
        for (Json& record : kept["guilds"])
            if (Guild guild(store, record); guild.Member(Uid())) {
                guild.CatchUp();
                return guild;
            }
        return {};
    }

    // The gate before each request registered with SERVE_FOR. The request can rely on the guild
    // being the player's own, caught up, and with the player among its members, so Member(Uid())
    // isn't null there.
    Json InMyGuild(int post, const Arguments& a, Json (GuildDesk::*request)(Guild&, const Arguments&)) {
        std::optional<Guild> guild = Mine();
        if (!guild || guild->Id() != IntAt(a, 0))
            return Record(IntAt(a, 0), true).is_null() ? NoSuchGuild()
                                                       : Failed(0, "You are not in this guild.");
        // A smaller number is a higher post, so a request meant for VicePresident lets the
        // president through as well.
        return guild->PostOf(Uid()) <= post ? (this->*request)(*guild, a) : NotAllowed();
    }

    // Requests that change a guild in place end here, so the change is on record before the answer
    // goes out. Join() saves for itself.
    Json Done(Json data = nullptr) {
        Save();
        return Ok(std::move(data));
    }

    Json OneGuild(int id) {
        // Called for its effects: a due application is granted and the player's guild caught up
        // before Record() copies it.
        Mine();
        Json record = Record(id);
        if (record.is_null() || record["members"].empty()) return NoSuchGuild();
        Json* me = Guild(store, record).Member(Uid());
        // "members" holds the player's own entry, not the whole list, and the text "false" for
        // somebody who isn't in the guild.
        return Ok({{"pre_exit_time", kept["leftGuildAt"]},
                   {"alliance", record["alliance"]},
                   {"members", me ? *me : Json("false")}});
    }

    Json getAllAlliance(const Arguments&) { return Ok(All()); }
    Json queryAllianceByName(const Arguments& a) { return OneGuild(IdOfName(TextAt(a, 0))); }
    Json queryAllianceById(const Arguments& a) { return OneGuild(IntAt(a, 0)); }
    Json queryUserAllianceId(const Arguments&) {
        std::optional<Guild> guild = Mine();
        return Ok({{"id", guild ? guild->Id() : 0}});
    }

    // ---- Coming and going

    Json createAlliance(const Arguments& a) {
        const std::string name = TextAt(a, 0);
        // Mine() may grant a due application at this point, and then the player can't found a
        // guild any more.
        if (Mine()) return Failed(UnionManager::STATE_CREAT_ALREADLY, "You are in a guild already.");
        if (name.empty()) return Failed(UnionManager::STATE_CREAT_FAIL, "A guild needs a name.");
        if (IdOfName(name)) return Failed(UnionManager::STATE_CREAT_NAME_REPT, "This name is taken.");
        // The first free number after the seeds: with 20 seeds and a kept guild 21, the new one
        // gets 22. Founded guilds stay in the kept list even when everybody has left, so their ids
        // aren't given out twice.
        int id = SeedCount() + 1;
        while (Kept(id)) id++;
        Json seed = seeds["founded"];
        seed.update({{"name", name}, {"icon", TextAt(a, 1)}});
        kept["guilds"].push_back(Guild::Blank(id, seed, seeds["titles"]));
        // Looked up again through Kept(), because the level must be set in the list's copy and not
        // in the value that was pushed.
        Guild(store, *Kept(id)).SetLevel(1);
        Join(id, IntAt(a, 2));
        return OneGuild(id);
    }

    // Used by the founder, by those who need no approval and by Mine() for a granted application.
    // It doesn't check whether the player is in a guild; the callers do that first.
    void Join(int id, int fighting) {
        // Cleared whichever guild is joined, or else Mine() would later join the one applied for
        // as well.
        kept["guildApplication"] = nullptr;
        // From here on the guild no longer comes from its seed. The full record is taken, not the
        // shortened one of the list.
        if (!Kept(id)) kept["guilds"].push_back(Record(id));
        Guild guild(store, *Kept(id));
        guild.CatchUp();
        // The guild may have filled up since the application. Then the application is spent and
        // the player stays outside.
        if (!guild.IsFull()) guild.Admit(Uid(), MyName(), fighting, Time::LocalDate());
        // This is how a founder gets the post: a newly founded guild has nobody else in it.
        if (guild.members.size() == 1) guild.MakePresident(guild.members[0]);
        Save();
    }

    /// A guild that approves does so after a while. A new application takes the place of the last.
    Json intentJoinAlliance(const Arguments& a) {
        const int id = IntAt(a, 0), fighting = IntAt(a, 2);
        if (Mine()) return Failed(UnionManager::STATE_JOIN_UNION_ALREADY, "You are in a guild already.");
        // A copy that serves for the checks only; Join() works on the kept record.
        Json record = Record(id);
        if (record.is_null() || record["members"].empty()) return NoSuchGuild();
        Guild guild(store, record);
        if (store.Since(kept["leftGuildAt"]).Ago().TotalSeconds() < kBarSeconds)
            return Failed(0, "You left a guild less than 24 hours ago.");
        if (guild.IsFull()) return GuildIsFull();
        if (guild.info["fighting_limit"] > fighting)
            return Failed(0, "Your team’s power is too low for this guild.");
        // Without approval the answer carries the guild's id, otherwise its data is null. The
        // power limit and the 24 hours are checked only in this request; Join() looks just at
        // whether the guild is full.
        if (guild.info["need_approve"] == 0) {
            Join(id, fighting);
            return Ok({{"id", id}});
        }
        kept["guildApplication"] = {{"id", id}, {"fighting", fighting}, {"time", Now()}};
        return Done();
    }

    /// Null when there is none.
    static Json TakeApplication(Guild& guild, const std::string& uid) {
        Json& applies = guild.record["applies"];
        for (size_t i = 0; i < applies.size(); i++) {
            if (applies[i]["uid"] != uid) continue;
            // Copied before the erasure, which would leave a reference pointing at the next
            // application or past the end.
            Json application = applies[i];
            applies.erase(i);
            return application;
        }
        return nullptr;
    }

    Json accessJoinAlliance(Guild& guild, const Arguments& a) {
        // Asked before the application is taken out, so that it is still there when a place
        // becomes free.
        if (guild.IsFull()) return GuildIsFull();
        const Json application = TakeApplication(guild, TextAt(a, 1));
        if (application.is_null()) return Failed(0, "This application is gone.");
        guild.Admit(application.at("uid"), application.at("name"), application.at("fighting"),
                    Time::LocalDate());
        return Done();
    }

    Json refuseJoinAlliance(Guild& guild, const Arguments& a) {
        // Taking the application out of the list is the whole refusal; nothing is noted in the
        // log.
        return TakeApplication(guild, TextAt(a, 1)).is_null() ? Failed(0, "This application is gone.")
                                                              : Done();
    }

    // Serves both leaving and sending somebody away, depending on whether the uid is the player's
    // own. Only leaving starts the 24 hours. Sending away needs at least a vice president, and the
    // target's post must be below that.
    Json leaveAlliance(Guild& guild, const Arguments& a) {
        const std::string uid = TextAt(a, 1);
        if (!guild.Member(uid))
            return Failed(UnionManager::STATE_EXIT_UNION_FAIL, "There is no such member.");
        // Copied now, because the entry is gone after Remove() and the log still needs the name.
        const std::string name = (*guild.Member(uid))["role_name"];
        if (uid == Uid())
            kept["leftGuildAt"] = Now();
        else if (guild.PostOf(Uid()) > VicePresident || guild.PostOf(uid) <= VicePresident)
            return NotAllowed();
        // A log entry is a number for the kind of event, then the names, joined by hyphens:
        // "2-Ann" when Ann leaves, "3-Ann-Ben" when Ben sends her away.
        guild.Note(uid == Uid() ? "2-" + name : "3-" + name + "-" + MyName());
        guild.Remove(uid);
        return Done();
    }

    // ---- Members

    Json getAllianceUsers(Guild& guild, const Arguments&) { return Ok(guild.members); }
    Json getIntentJoinAllianceDatas(Guild& guild, const Arguments&) { return Ok(guild.record["applies"]); }
    Json getAllianceDynamicInfo(Guild& guild, const Arguments&) { return Ok(guild.record["log"]); }

    static TimeSpan SinceTime(const Json& time) { return PhoneMoment::Of(time.get<std::string>()).Ago(); }

    // Somebody is online whose last entry is more recent than the last exit: entered 5 minutes ago
    // and left 60 minutes ago means online, as 5 is less than 60. The loop runs over the known
    // players because the hero shown comes from there, so a member who isn't among them doesn't
    // appear.
    Json getAllianceOnlineInfo(Guild& guild, const Arguments&) {
        Json online = Json::array();
        for (const Json& player : known.at("players"))
            if (Json* member = guild.Member(player.at("uid"));
                member && SinceTime((*member)["enter_time"]) < SinceTime((*member)["exit_time"]))
                online.push_back({{"uid", player.at("uid")},
                                  {"role_name", player.at("name")},
                                  {"role_id", player.at("heroes").at(0).at(0)}});
        return Ok(online);
    }

    Json uploadEnterGameStatus(Guild& guild, const Arguments&) {
        Json& me = *guild.Member(Uid());
        me["enter_time"] = DateTimeText(Time::LocalDate());
        // An exit in this same second, or one that lies ahead of the clock, wouldn't count as
        // earlier than the entry, and the player would seem offline. It is moved to one second
        // before now.
        if (SinceTime(me["exit_time"]).TotalSeconds() < 1)
            me["exit_time"] = DateTimeText(Time::LocalDate().AddSeconds(-1));
        return Done();
    }

    Json uploadExitGameStaus(Guild& guild, const Arguments&) {
        (*guild.Member(Uid()))["exit_time"] = DateTimeText(Time::LocalDate());
        return Done();
    }

    Json changeAlliancePosition(Guild& guild, const Arguments& a) {
        const int type = IntAt(a, 1), post = guild.PostOf(TextAt(a, 2));
        // Only somebody below vice president can be appointed. Handing over the presidency and
        // dismissal both need a target who is vice president at the moment.
        if (type == UnionManager::kAppoint ? post < Elite : post != VicePresident) return NotAllowed();
        Json& target = *guild.Member(TextAt(a, 2));
        const std::string name = target["role_name"];
        if (type == UnionManager::kTransfer) {
            guild.MakePresident(target);
            guild.Note("7-" + MyName() + "-" + name);
        } else {
            // A dismissed vice president becomes an ordinary member, whatever the post was before
            // the appointment.
            target["post"] = type == UnionManager::kAppoint ? VicePresident : Ordinary;
            guild.Note((type == UnionManager::kAppoint ? "5-" : "6-") + name);
        }
        return Done();
    }

    Json intentAlliancePresident(Guild& guild, const Arguments&) {
        if (!guild.IsPresidentAway()) return Failed(0, "The president has not been away for seven days.");
        // There is room for one candidate, and whoever is recorded first blocks further
        // applications.
        if (!guild.record["candidate"].is_null()) return Failed(0, "You have applied already.");
        // The contribution is copied as it stands now; what the member gives later doesn't change
        // the application.
        guild.record["candidate"] = {{"name", MyName()},
                                     {"uid", Uid()},
                                     {"contribution", (*guild.Member(Uid()))["contribution"]},
                                     {"time", Now()}};
        guild.Note("8-" + MyName());
        return Done();
    }

    Json getIntentAlliancePresidentInfo(Guild& guild, const Arguments&) {
        return guild.record["candidate"].is_null() ? Failed(0, "Nobody has applied.")
                                                   : Ok(guild.record["candidate"]);
    }

    // ---- The guild itself

    Json upgradeAlliance(Guild& guild, const Arguments& a) {
        Json& info = guild.info;
        // The caller sends the level it saw. If two requests come for level 3, the second finds
        // level 4 and is refused, so the guild doesn't pay twice.
        if (info["level"] != IntAt(a, 1)) return Failed(0, "The guild has risen meanwhile.");
        if (info["level"] >= kTopLevel) return Failed(0, "The guild is at its highest level.");
        if (info["money"] < info["update_money"] || info["contribution"] < info["update_contribution"])
            return Failed(0, "The guild’s funds or contribution are not enough.");
        // The check above made sure that both amounts suffice: 500 with a price of 300 leaves 200.
        // The prices are read before SetLevel() is called.
        Raise(info["money"], -info["update_money"].get<int>());
        Raise(info["contribution"], -info["update_contribution"].get<int>());
        guild.SetLevel(info["level"].get<int>() + 1);
        return Done();
    }

    Json updateAllianceInfo(Guild& guild, const Arguments& a) {
        const std::string asset = TextAt(a, 1);
        // A negative amount counts as 0, so this request can't take anything away.
        const int amount = std::max(0, IntAt(a, 2));
        Json& me = *guild.Member(Uid());
        // Money goes to the guild and contribution through Contribute(), while crystal and
        // fighting are added to the member's own entry.
        if (asset == "money")
            Raise(guild.info["money"], amount);
        else if (asset == "contribution")
            guild.Contribute(me, amount);
        else if (asset == "crystal" || asset == "fighting")
            Raise(me[asset], amount);
        else
            return Failed(0, "There is no such asset.");
        return Done();
    }

    Json modifyAllianceInfo(Guild& guild, const Arguments& a) {
        const std::string setting = TextAt(a, 1);
        // Comes before the check of the post, as ordinary members may do this too. The settings
        // below need at least a vice president.
        if (setting == "discount") {
            guild.CountGift(Uid(), MyName());
            return Done();
        }
        if (guild.PostOf(Uid()) > VicePresident) return NotAllowed();
        Json content = Json::parse(TextAt(a, 2));
        // Text that is no JSON gives a discarded value, which isn't an object either. That test
        // must stand first, because [] throws on anything but an object or null; a missing value
        // merely becomes null and is refused.
        if (!content.is_object() || !content["value"].is_string()) return Failed(0, "The value is missing.");
        const std::string value = content["value"];
        if (int number = 0; setting == "need_approve" || setting == "fighting") {
            if (!ParseInt(value, number) || number < 0) return Failed(0, "That is no number.");
            // The request's "fighting" is the limit that intentJoinAlliance compares with, and is
            // kept under another name.
            guild.info[setting == "fighting" ? "fighting_limit" : setting] = number;
        } else if (setting == "icon" || setting == "name" || setting == "notice") {
            guild.info[setting] = value;
            if (setting == "notice") guild.Note("4");
        } else {
            // The titles are kept as JSON text within the record, so they are parsed, changed and
            // written back as text.
            Json titles = Json::parse(guild.info["prefix"].get<std::string>());
            // The number 2 gives the key "2". An index sent as text would keep its quotation marks
            // and match no title.
            const std::string index = content["index"].dump();
            // Unknown settings end here as well. Testing for the index first keeps [] from adding
            // a title that the guild doesn't have.
            if (setting != "prefix" || !titles.contains(index)) return Failed(0, "There is no such setting.");
            titles[index] = value;
            guild.info["prefix"] = titles.dump();
        }
        return Done();
    }

    // ---- Red packets and messages

    Json queryAllianceRedPackInfo(Guild& guild, const Arguments&) {
        Json ranks = Json::array();
        // Members who haven't sent a packet count 0 and are left out of the ranks.
        for (const Json& member : guild.members)
            if (int count = guild.record["packetsSent"].value(member.at("uid").get<std::string>(), 0))
                ranks.push_back(
                    {{"uid", member.at("uid")}, {"name", member.at("role_name")}, {"count", count}});
        // Stable, so members with equal counts stay in the guild's order.
        std::stable_sort(ranks.begin(), ranks.end(),
                         [](const Json& a, const Json& b) { return a.at("count") > b.at("count"); });
        return Ok({{"redPacks", guild.Packets()}, {"ranks", ranks}});
    }

    Json uploadOpenAllianceRedPack(Guild& guild, const Arguments& a) {
        for (const Json& pack : guild.Packets()) {
            // Sender and time together identify a packet.
            if (pack.at("uid") != TextAt(a, 1) || pack.at("time") != TextAt(a, 2)) continue;
            const Json& openers = pack.at("openers");
            auto refusal = [&](int status, const char* why) {
                return Json{{"status", status}, {"msg", why}, {"data", openers}};
            };
            // Asked before the remaining shares, so a player who has taken one hears that even
            // when the packet is empty. Both refusals send the openers along.
            for (const Json& opener : openers)
                if (opener.at("uid") == Uid())
                    return refusal(GetRedPackJson::kTakenBefore, "You have your share.");
            if (pack.at("remainNum") <= 0) return refusal(GetRedPackJson::kNoneLeft, "No share is left.");
            // Open() runs before Done() saves, so the share taken is part of what is saved.
            return Done(guild.Open(pack));
        }
        return Failed(0, "There is no such packet.");
    }

    /// Guild 0 is the world's horn.
    Json* Events(int id) {
        if (id == 0) return &kept["horn"];
        std::optional<Guild> guild = Mine();
        // The pointer is used after this local guild is gone, so it depends on the guild's record
        // being the kept one and not a copy.
        return guild && guild->Id() == id ? &guild->record["events"] : nullptr;
    }

    // Registered without InMyGuild(), since guild 0 has no members. For other ids Events() sees to
    // it that the guild is the player's own.
    Json addAllianceSystemMessage(const Arguments& a) {
        Json* events = Events(IntAt(a, 0));
        if (!events) return NoSuchGuild();
        Guild::Announce(*events, TextAt(a, 1));
        return Done();
    }

    Json getAllianceSystemMessages(const Arguments& a) {
        Json* events = Events(IntAt(a, 0));
        return events ? Ok(*events) : NoSuchGuild();
    }
};

}  // namespace

std::unique_ptr<Desk> OpenGuildDesk(Store& store) { return std::make_unique<GuildDesk>(store); }

}  // namespace local
