// One guild of the stand-in, and the life of its made-up members. Nothing runs by itself: what they did is
// worked out from the date when a request comes.
#pragma once
#include "local/LocalDesk.h"

namespace local {

/// A view of a guild's record: "alliance", "members", "applies", "log", "events", "packs" and "candidate".
class Guild {
public:
    Guild(Store& store, Json& record)
        : record(WithDays(record)), info(record["alliance"]), members(record["members"]), store_(store) {}

    /// A guild without members, from a line of phone/guilds.json.
    static Json Blank(int id, const Json& seed, const Json& titles);
    /// Gives it the members that the line asks for.
    void Populate(const Json& seed);
    /// Up to now.
    void CatchUp();

    int Id() const { return info["id"]; }
    bool IsFull() const { return static_cast<int>(members.size()) >= info["total_count"].get<int>(); }
    Json* Member(const std::string& uid);
    /// 0 for a stranger.
    int PostOf(const std::string& uid);
    Json* President();
    bool IsPresidentAway();

    void Admit(const std::string& uid, const std::string& name, int fighting, DateTime when);
    /// The highest in post, then in contribution, follows a president.
    void Remove(const std::string& uid);
    void MakePresident(Json& member);
    void SetLevel(int level);
    void Contribute(Json& member, int points, DateTime when = Time::LocalDate());
    void CountGift(const std::string& uid, const std::string& name);
    /// Those that are listed now.
    Json Packets() const;
    /// The player takes a share of a listed one. Returns all who have one.
    Json Open(Json pack);
    /// To the activity log, and to the chat.
    void Note(const std::string& message, DateTime when = Time::LocalDate());
    static void Announce(Json& events, const std::string& message, DateTime when = Time::LocalDate());

    Json &record, &info, &members;

private:
    static Json& WithDays(Json& record);
    void PlayDay(DateTime day);
    void TakeApplicant(uint32_t luck, DateTime when);
    void SendPacket(const Json& sender, int kind, DateTime when, int secondsPerShare);
    void SendPlayersPackets();
    /// Up to when the days were played. A flight west gives back no packet that was emptied meanwhile.
    DateTime Now() const { return DateOf(record["now"]); }
    static DateTime DateOf(const Json& time);
    bool IsListed(const Json& pack) const;
    void MoveAbout();
    void DecidePresidency();
    uint32_t Luck(const std::string& about) const { return Hash(about + "@" + NumberText(Id())) / 16; }
    Store& store_;
};

/// Stops at the largest number.
void Raise(Json& number, int by);

}  // namespace local
