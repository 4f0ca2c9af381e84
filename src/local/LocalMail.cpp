// The heartbeat and the mailbox. What is due is posted when the mailbox is asked for, and stays until it is
// deleted.
#include "local/LocalDesk.h"

namespace local {
namespace {

struct MailDesk : Desk {
    explicit MailDesk(Store& of) : Desk(of) {
        SERVE(checkHeartT);
        SERVE(getAllMailListT);
        SERVE(delMailT);
    }

    /// Once for each id. A "value" that is a list holds the goods.
    void Post(const Json& mail) {
        const std::string id = mail.at("id").get<std::string>();
        const Json& deleted = kept["deletedMail"];
        if (std::find(deleted.begin(), deleted.end(), id) != deleted.end() || kept["mailbox"].contains(id))
            return;
        Json value = mail.value("value", Json(""));
        if (value.is_array()) value = Json{{"status", 1}, {"data", value}};
        // The game takes what follows the first "_" for the date.
        const std::string title = Replace(mail.value("title", ""), "_", " ") + "_" +
                                  mail.value("date", DateText(Time::LocalDate()));
        kept["mailbox"][id] = {{"id", id},
                               {"title", title},
                               {"content", mail.value("content", "")},
                               {"type", mail.value("type", 1)},
                               {"icon", ""},
                               {"value", value.is_string() ? value.get<std::string>() : value.dump()}};
        Save();
    }

    /// A player who began on a wrong date begins again with the right one, so the letters come day by day.
    DateTime FirstDay() {
        const DateTime now = Time::LocalDate();
        Json& number = kept["firstMailDay"];
        const DateTime first = number.is_null() ? now : DayOfNumber(number.get<double>());
        const bool isWrong = IsSet(now) && IsByAWrongClock(first, now, TimeSpan::FromSeconds(24 * 3600));
        if (!number.is_null() && !isWrong) return first;
        number = DayNumber(now);
        Save();
        return now;
    }

    void PostWhatIsDue() {
        const DateTime now = Time::LocalDate();
        if (!kept.contains("mailbox")) kept["mailbox"] = Json::object();
        const DateTime first = FirstDay();
        for (const Json& mail : known.value("mail", Json::array()))
            if (DayNumber(now) >= DayNumber(first) + mail.value("day", 0)) Post(mail);
        if (WeekOf(now) > WeekOf(first) && known.contains("weeklyMail")) {
            Json mail = known.at("weeklyMail");
            mail["id"] = "supplies" + NumberText(WeekNumber(now));
            Post(mail);
        }
        const Json awards = store.Ask("listArenaMail");
        for (const Json& mail : awards.at("data")) Post(mail);
    }

    Json Mail() {
        PostWhatIsDue();
        Json mails = Json::array();
        for (const Json& mail : kept["mailbox"]) mails.push_back(mail);
        return mails;
    }
    Json checkHeartT(const Arguments&) { return Ok({{"mail", Mail()}, {"time", "60"}}); }
    Json getAllMailListT(const Arguments&) { return Ok(Mail()); }
    /// All or none: the game grants the rewards of all when it hears of success.
    Json delMailT(const Arguments& a) {
        PostWhatIsDue();
        const List<std::string> ids = Split(TextAt(a, 0), '|');
        for (const std::string& id : ids)
            if (!kept["mailbox"].contains(id)) return Failed(0, "There is no such mail.");
        for (const std::string& id : ids) {
            kept["mailbox"].erase(id);
            kept["deletedMail"].push_back(id);
        }
        Save();
        return Ok();
    }
};

}  // namespace

std::unique_ptr<Desk> OpenMailDesk(Store& store) { return std::make_unique<MailDesk>(store); }

}  // namespace local
