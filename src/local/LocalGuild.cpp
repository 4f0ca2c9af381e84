/*
 * Works out what a guild's members did since the last request and keeps it in the guild's JSON
 * record. A new guild needs Blank, then SetLevel, then Populate, which reads the level that Blank
 * leaves out. CatchUp plays the missing days and then brings members, the player's packets and the
 * presidency up to date. Packets and Open work from the "now" that it has written. Chance comes
 * from Luck, a hash of a text and the guild's id, so the same question gets the same answer each
 * time.
 */
#include "local/LocalGuild.h"

#include "data/DataManager.h"
#include "net/replies/UnionReplies.h"
#include "union/rows/GroupRedPacketData.h"

namespace local {

using namespace UnionPost;

namespace {

constexpr int kHour = 3600, kDay = 24 * kHour;
constexpr int kDaysCaughtUp = 7, kDaysForNewcomers = 3, kEliteContribution = 500;
constexpr size_t kKeptLines = 50, kMostApplicants = 5, kKeptPackets = 30, kKeptDays = 30, kKeptWeeks = 6;

const Rows<GroupRedPacketData>& PacketKinds() {
    DataManager::FinishLoading();
    return DataManager::Instance()->GroupRedPackets;
}

std::string Ago(double seconds) { return DateTimeText(Time::LocalDate().AddSeconds(-seconds)); }
/// As if all that can be caught up had been played.
Json PlayedUpTo(DateTime last) {
    // Marks seven days, from six days before `last` up to `last` itself.
    Json days = Json::object();
    for (int ago = kDaysCaughtUp; ago-- > 0;) days[DateText(last.AddDays(-ago))] = true;
    return days;
}
bool Lists(const Json& people, const Json& uid) {
    return std::any_of(people.begin(), people.end(), [&](const Json& one) { return one.at("uid") == uid; });
}

}  // namespace

// Adds in double, as two large ints could overflow before ToInt gets the sum.
void Raise(Json& number, int by) { number = ToInt(static_cast<double>(number.get<int>()) + by); }

// ---- Making one

Json Guild::Blank(int id, const Json& seed, const Json& titles) {
    // Titles are numbered from "1" in their order, and the object is stored as text within the
    // record.
    Json prefix;
    for (const Json& title : titles) prefix[std::to_string(prefix.size() + 1)] = title;
    Json record{{"alliance",
                 {{"id", id},
                  {"name", seed.at("name")},
                  {"icon", seed.at("icon")},
                  {"notice", seed.at("notice")},
                  {"role_name", ""},
                  {"ownerId", ""},
                  {"create_time", Ago(0)},
                  {"update_time", Ago(0)},
                  {"current_count", 0},
                  {"fighting_limit", seed.value("power", 0)},
                  {"need_approve", seed.value("approves", 0)},
                  {"contribution", 0},
                  {"money", 0},
                  {"daily_money", 0},
                  {"discount", 0},
                  {"prefix", prefix.dump()},
                  {"discount_info", "[]"}}}};
    for (const char* list : {"members", "applies", "log", "events", "packs"}) record[list] = Json::array();
    record["packetsSent"] = Json::object();
    record["candidate"] = nullptr;
    record["away"] = "";     // the president who stays away
    record["payments"] = 0;  // how many of the player's are dealt with
    // With today's date less three days marked as played, the first CatchUp plays the day before
    // yesterday, yesterday and today.
    record["playedDays"] = PlayedUpTo(Time::LocalDate().AddDays(-kDaysForNewcomers));
    record["weeks"] = Json::object();  // what each member contributed
    return record;
}

// Needs info["level"], so SetLevel has to come first, and a seed that asks for at least one
// member, since the first becomes president. Members are a run of the known players that starts at
// seven times the id and wraps around. As the count is capped at the number of players, nobody is
// taken twice.
void Guild::Populate(const Json& seed) {
    const Json& players = store_.known["players"];
    const size_t count = std::min(seed.at("members").get<size_t>(), players.size());
    for (size_t i = 0; i < count; i++) {
        const Json& player = players.at((static_cast<size_t>(Id()) * 7 + i) % players.size());
        // The first member has been there longest: of five, the first joined 26.5 days ago and the
        // last 13.3. All are past the seven days within which Admit would also announce them in
        // the events.
        Admit(player.at("uid"), player.at("name"), player.at("power"),
              Time::LocalDate().AddDays(-10 - 3.3 * static_cast<double>(count - i)));
        Json& member = members.back();
        // At level 2 this is a number below 1800, a tenth of which goes to the guild. It doesn't
        // pass through Contribute, so whoever has 500 or more becomes Elite only with the next
        // contribution.
        member["contribution"] = Luck(player.at("uid")) % (900 * info["level"].get<uint32_t>());
        Raise(info["contribution"], member["contribution"].get<int>() / 10);
        if (i == 1) member["post"] = VicePresident;
    }
    MakePresident(members[0]);
    if (seed.value("away", false)) record["away"] = members[0]["uid"];
    for (size_t i = 0; i < std::min<size_t>(count, Luck("gifts") % 4); i++)
        CountGift(members[i]["uid"], members[i]["role_name"]);
}

// ---- Members

Json* Guild::Member(const std::string& uid) {
    // The pointer leads into the members array, so use it before anyone is admitted or removed.
    for (Json& member : members)
        if (member["uid"] == uid) return &member;
    return nullptr;
}

int Guild::PostOf(const std::string& uid) { return Member(uid) ? (*Member(uid))["post"].get<int>() : 0; }
Json* Guild::President() { return Member(info["ownerId"]); }
bool Guild::IsPresidentAway() { return President() && info["ownerId"] == record["away"]; }

void Guild::Admit(const std::string& uid, const std::string& name, int fighting, DateTime when) {
    const std::string time = DateTimeText(when);
    members.push_back({{"uid", uid},
                       {"role_name", name},
                       {"fighting", fighting},
                       {"allianceId", Id()},
                       {"post", Ordinary},
                       {"contribution", 0},
                       {"week_contribution", 0},
                       {"crystal", 0},
                       {"enter_time", time},
                       {"exit_time", time},
                       {"leave_time", ""}});
    info["current_count"] = members.size();
    if (uid == store_.Uid())
        record["payments"] = store_.kept["payments"].size();  // earlier ones send no packets
    Note("1-" + name, when);
    if ((Time::LocalDate() - when).TotalDays() < kDaysCaughtUp)
        Announce(record["events"], "6-" + name + "-" + info["name"].get<std::string>(), when);
}

// The uid must be a member's, because its place in the array is computed from the pointer that
// Member returns. Whether it presided is asked first, as the post is gone after the erase. When
// the last member goes, nobody is appointed, and President() finds no one.
void Guild::Remove(const std::string& uid) {
    const bool presided = PostOf(uid) == UnionPost::President;
    members.erase(static_cast<size_t>(Member(uid) - &members[0]));
    info["current_count"] = members.size();
    auto order = [](const Json& member) {
        // The smallest pair wins: a lower post number ranks higher, and between equal posts 900
        // points beat 300, since -900 is less than -300.
        return std::pair(member.at("post").get<int>(), -member.at("contribution").get<int>());
    };
    if (presided && !members.empty())
        MakePresident(*std::min_element(members.begin(), members.end(),
                                        [&](auto& a, auto& b) { return order(a) < order(b); }));
}

// The old president is looked up by ownerId, so the demotion must come before that changes. It
// also comes before the promotion, so that appointing the sitting president again leaves the post
// intact. Any open candidacy ends here.
void Guild::MakePresident(Json& member) {
    if (Json* old = President()) (*old)["post"] = Ordinary;
    member["post"] = UnionPost::President;
    info["ownerId"] = member["uid"];
    info["role_name"] = member["role_name"];
    record["candidate"] = nullptr;
}

// Level 3 gives room for 30 members, and 60000 money and 3000 contribution as the sums for an
// update. IsFull goes by total_count.
void Guild::SetLevel(int level) {
    info["level"] = level;
    info["total_count"] = 15 + 5 * level;
    info["update_money"] = 20000 * level;
    info["update_contribution"] = 1000 * level;
}

void Guild::Contribute(Json& member, int points, DateTime when) {
    // The week's sum is kept by uid under the week of `when`, so a day that is caught up late
    // counts for its own week. A member's first points in a week find null there.
    Json& ofWeek = Under(record["weeks"], WeekOf(when), kKeptWeeks)[member["uid"].get<std::string>()];
    if (ofWeek.is_null()) ofWeek = 0;
    for (Json* sum : {&member["contribution"], &ofWeek, &info["contribution"]}) Raise(*sum, points);
    // Only an Ordinary member is raised, so holders of other posts keep them.
    if (member["post"] == Ordinary && member["contribution"] >= kEliteContribution) member["post"] = Elite;
}

// Each gift adds 5 to the discount, up to 50 with the tenth. The buyers are stored as JSON text,
// so they are parsed, changed and written back. A new buyer starts at 0 and is counted by the same
// loop as the others.
void Guild::CountGift(const std::string& uid, const std::string& name) {
    info["discount"] = std::min(50, info["discount"].get<int>() + 5);
    Json buyers = Json::parse(info["discount_info"].get<std::string>());
    if (!Lists(buyers, uid)) buyers.push_back({{"uid", uid}, {"name", name}, {"times", 0}});
    for (Json& buyer : buyers)
        if (buyer["uid"] == uid) Raise(buyer["times"], 1);
    info["discount_info"] = buyers.dump();
}

void Guild::Note(const std::string& message, DateTime when) {
    Json& log = record["log"];
    // The log has the newest line in front, so the one beyond the fiftieth place is dropped.
    // Announce appends instead, and drops from the front.
    log.push_front({{"time", DateTimeText(when)}, {"message", message}});
    if (log.size() > kKeptLines) log.erase(kKeptLines);
}

void Guild::Announce(Json& events, const std::string& message, DateTime when) {
    // The hash part helps to tell apart different messages of the same moment.
    const std::string id = std::to_string(when.ticks) + std::to_string(Hash(message) % 1000);
    events.push_back({{"id", id}, {"message", message}, {"time", DateTimeText(when)}, {"type", 1}});
    if (events.size() > kKeptLines) events.erase(0);
}

// ---- The days go by

/// Each day is played once, and none waits for one that a wrong clock has shown. Who was away for longer
/// finds what newcomers find.
void Guild::CatchUp() {
    const DateTime now = PhoneMoment::Of(record.value("now", "")).Next(), today = now.Date();
    // Stored before anything is played, because Now() reads it back when packets are sent and
    // listed.
    record["now"] = DateTimeText(now);
    Json& played = record["playedDays"];
    // Looks for the oldest played day among the last seven, so that gaps after it are filled too.
    // If the days 4 and 1 days ago were played, `ago` stops at 4, and those 3, 2 and 0 days ago
    // are played now. If none is found it is 0, and three days are played.
    int ago = kDaysCaughtUp;
    while (ago > 0 && !played.contains(DateText(today.AddDays(-ago)))) ago--;
    for (ago = ago > 0 ? ago : kDaysForNewcomers; ago-- > 0;) {
        const DateTime day = today.AddDays(-ago);
        if (played.contains(DateText(day))) continue;
        Under(played, day, kKeptDays) = true;
        PlayDay(day);
    }
    // This comes after the days, whose contributions it sums up for the week, and before the
    // player's packets, which carry the name it refreshes.
    MoveAbout();
    SendPlayersPackets();
    DecidePresidency();
}

/// An older record holds the last day alone, and the week's contributions with the members.
Json& Guild::WithDays(Json& record) {
    // Runs in the constructor each time a record is opened. Erasing "day" at the end marks the
    // record as converted, so this happens once.
    if (!record.contains("day")) return record;
    const DateTime last = PhoneMoment::Of(record["day"].get<std::string>()).When();
    record["playedDays"] = PlayedUpTo(last);
    record["weeks"] = Json::object();
    Json& week = Under(record["weeks"], WeekOf(last), kKeptWeeks);
    for (const Json& member : record["members"])
        week[member.at("uid").get<std::string>()] = member.at("week_contribution");
    record.erase("day");
    return record;
}

/// What happened in the evening before the day.
void Guild::PlayDay(DateTime day) {
    constexpr int kFundsPerPoint = 20, kSecondsBetweenGuilds = 37;
    const std::string date = DateText(day);
    List<const Json*> visitors;
    for (Json& member : members) {
        const uint32_t luck = Luck(member["uid"].get<std::string>() + date);
        // The player, the president who stays away and about a quarter of the others contribute
        // nothing that day.
        if (member["uid"] == store_.Uid() || member["uid"] == record["away"] || luck % 4 == 0) continue;
        // Gives 10 to 80 points. A luck of 22 passes the test above, as 22 % 4 is 2; 22 / 4 % 8 is
        // 5, which makes 60 points and 1200 for the guild's funds.
        const int points = 10 + static_cast<int>(luck / 4 % 8) * 10;
        Contribute(member, points, day);
        Raise(info["money"], points * kFundsPerPoint);
        visitors.push_back(&member);
    }
    // Devices know a packet by its time, so no two guilds share one.
    const DateTime evening = day.AddSeconds(-2 * kHour + Id() * kSecondsBetweenGuilds);
    const uint32_t luck = Luck(date);
    if (!visitors.empty()) {
        // Two packets a day: one of kind 0, with a share taken every 20 minutes, and an hour later
        // one with a share every 12 hours. The second is of kind 0 or 1 for three remainders of
        // seven each, and of kind 2 for the last.
        SendPacket(*visitors[luck % visitors.size()], 0, evening.AddSeconds(-kHour), kHour / 3);
        SendPacket(*visitors[luck / 7 % visitors.size()], static_cast<int>(luck % 7 / 3), evening,
                   12 * kHour);
    }
    // Has to be last: it may admit a member, and the pointers in `visitors` would not survive a
    // growing array.
    TakeApplicant(luck, evening);
}

void Guild::TakeApplicant(uint32_t luck, DateTime when) {
    const Json& players = store_.known["players"];
    const Json& player = players.at(luck % players.size());
    Json& applies = record["applies"];
    if (IsFull() || Member(player.at("uid")) || Lists(applies, player.at("uid")) ||
        player.at("power") < info["fighting_limit"])
        return;
    // Where approval is needed, applicants wait in the list, and beyond five they are dropped.
    // Where it isn't, somebody joins here only if the player presides.
    if (info["need_approve"] != 0 && applies.size() < kMostApplicants)
        applies.push_back({{"uid", player.at("uid")},
                           {"name", player.at("name")},
                           {"level", player.at("level")},
                           {"fighting", player.at("power")}});
    else if (info["need_approve"] == 0 && info["ownerId"] == store_.Uid())
        Admit(player.at("uid"), player.at("name"), player.at("power"), when);
}

/// Each hour a third of the members are in the hall.
void Guild::MoveAbout() {
    const DateTime now = Time::LocalDate();
    const int intoHour = now.Minute() * 60 + now.Second();
    const Json week = record["weeks"].value(DateText(WeekOf(now)), Json::object());
    for (Json& member : members) {
        // Set anew each time from the week's own sums, so it falls back to 0 when a new week
        // begins.
        member["week_contribution"] = week.value(member["uid"].get<std::string>(), 0);
        if (member["uid"] == store_.Uid()) {
            int power = 0;
            ParseInt(Split(store_.MyProfile(), '+').back(), power);
            // A profile without a readable number leaves the last known power.
            if (power > 0) member["fighting"] = power;
            member["role_name"] = store_.MyName();
            continue;
        }
        for (const Json& player : store_.known["players"])
            if (player.at("uid") == member["uid"]) member["fighting"] = player.at("power");
        // The hour is part of the text, so who is online changes with the hour but not from one
        // request to the next.
        const uint32_t luck = Luck(NumberText(now.Hour()) + member["uid"].get<std::string>());
        const bool away = member["uid"] == record["away"], online = !away && luck % 3 == 0;
        // Counting from the start of the hour keeps the shown moment still while the hour passes.
        // At 14:20 a luck of 7 means offline, left at 13:59:52 and entered an hour before that.
        // The 1 makes everybody's exit earlier than 14:00:00, the time at which those online have
        // entered.
        const double left =
            intoHour + (away ? 9 * kDay : 1 + static_cast<int>(luck % (luck % 2 ? 3 * kDay : 5 * kHour)));
        member["exit_time"] = Ago(left);
        member["enter_time"] = Ago(online ? intoHour : left + kHour);
    }
    if (Json* president = President()) info["role_name"] = (*president)["role_name"];
}

void Guild::DecidePresidency() {
    if (record["candidate"].is_null()) return;
    if (store_.Since(record["candidate"]["time"]).Ago().TotalDays() < 2) return;
    // Taken out as a copy, because MakePresident clears record["candidate"] and the name is still
    // needed for the note. A candidate who has left the guild is dropped, and the president stays.
    const Json candidate = std::exchange(record["candidate"], nullptr);
    if (Json* member = Member(candidate.at("uid"))) {
        MakePresident(*member);
        Note("9-" + candidate.at("name").get<std::string>());
    }
}

// ---- Red packets

void Guild::SendPacket(const Json& sender, int kind, DateTime when, int secondsPerShare) {
    if (!PacketKinds().HasIndex(kind)) return;
    const GroupRedPacketData& row = *PacketKinds()[kind];
    const std::string uid = sender.at("uid"), name = sender.at("role_name");
    Json& packs = record["packs"];
    // Open finds a packet by its time, so two in one guild must not share it. A second one for
    // 20:00:00 becomes 19:59:59.
    while (std::any_of(packs.begin(), packs.end(),
                       [&](const Json& pack) { return pack.at("time") == DateTimeText(when); }))
        when = when.AddSeconds(-1);
    // The oldest packet goes only when it is no longer listed, so there can be more than thirty
    // for a while.
    if (packs.size() >= kKeptPackets && !IsListed(packs[0])) packs.erase(0);
    packs.push_back({{"uid", uid},
                     {"name", name},
                     {"icon", ""},
                     {"redPackName", row.name},
                     {"diamond", row.diamond},
                     {"number", row.number},
                     {"remainNum", row.number},
                     {"time", DateTimeText(when)},
                     {"pace", secondsPerShare},
                     {"openers", Json::array()}});
    record["packetsSent"][uid] = record["packetsSent"].value(uid, 0) + 1;
    Announce(record["events"],
             NumberText(1 + kind + static_cast<int>(Luck(uid) % 2)) + "-" + name + "-" + row.name, when);
}

void Guild::SendPlayersPackets() {
    const Json* me = Member(store_.Uid());
    if (!me) return;
    const Json& payments = store_.kept["payments"];
    // Goes on after the payments already dealt with. Admit sets that count when the player joins.
    for (size_t i = record["payments"]; i < payments.size(); i++) {
        // Rounded up to whole money, so that 4.99 is compared with the limits as 5. Each kind
        // whose range holds the sum sends a packet.
        const int money = ToInt(std::ceil(payments.at(i).at("price").get<double>()));
        for (int kind = 0; kind < PacketKinds().Count(); kind++)
            if (money >= PacketKinds()[kind]->chargemin && money <= PacketKinds()[kind]->chargemax)
                SendPacket(*me, kind, Now(), kHour);
    }
    record["payments"] = payments.size();
}

DateTime Guild::DateOf(const Json& time) {
    DateTime date;
    ParseDateTime(time.get<std::string>(), date);
    return date;
}

/// For five days, an empty one for one. What a wrong clock has shown isn't there yet, but the player has paid
/// for an own packet, and is to have a share of it.
bool Guild::IsListed(const Json& pack) const {
    const TimeSpan age = Now() - DateOf(pack.at("time"));
    if (age < TimeSpan()) return pack.at("uid") == store_.Uid() && !Lists(pack.at("openers"), store_.Uid());
    // Packets asks this with the members' shares worked out. SendPacket asks about the stored
    // packet, which has only the shares saved by Open.
    return age.TotalDays() < (pack.at("remainNum") > 0 ? 5 : 1);
}

/// Members take shares at each packet's own pace.
Json Guild::Packets() const {
    Json listed = Json::array();
    // Works on a copy: the members' shares are worked out anew on each call, and stay out of the
    // record until Open stores them.
    for (Json pack : record["packs"]) {
        const double age = (Now() - DateOf(pack["time"])).TotalSeconds();
        Json& openers = pack["openers"];
        const size_t first = Luck(pack["time"]);
        for (size_t i = 0; i < members.size() && pack["remainNum"] > 0; i++) {
            // The next share is due after its number times the pace. With a pace of 1200 and an
            // age of 3000 seconds two are taken, as the third would need 3600. The player's own
            // share counts as one of them, and a packet from the future gets none.
            if (static_cast<double>(openers.size() + 1) * pack["pace"].get<int>() > age) break;
            const Json& member = members[(first + i) % members.size()];
            if (member.at("uid") == store_.Uid() || member.at("uid") == record["away"] ||
                Lists(openers, member.at("uid")))
                continue;
            openers.push_back({{"uid", member.at("uid")}, {"name", member.at("role_name")}});
            Raise(pack["remainNum"], -1);
        }
        if (IsListed(pack)) listed.push_back(pack);
    }
    return listed;
}

// Expects a packet from Packets that has a share left and that the player hasn't opened; neither
// is checked here. Storing it whole also fixes the members' shares taken so far, so later calls of
// Packets go on from there.
Json Guild::Open(Json pack) {
    pack["openers"].push_back({{"uid", store_.Uid()}, {"name", store_.MyName()}});
    Raise(pack["remainNum"], -1);
    for (Json& kept : record["packs"])
        if (kept["time"] == pack["time"]) kept = pack;
    return pack["openers"];
}

}  // namespace local
