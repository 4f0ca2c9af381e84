/*
 * Turns the rules in phone/calendar.json into period texts and an activity list for the game. Both
 * public functions load the rules anew on each call, so a changed setting counts from the next
 * one. Periods run from their begin up to, but not including, their end.
 */
#include "local/LocalCalendar.h"

#include "data/base/JsonValue.h"
#include "engine/content/Assets.h"
#include "shell/base/Settings.h"

namespace {

struct Period {
    DateTime begin, end;
    std::string Text() const {
        return Replace(DateTimeText(begin), "/", "-") + "/" + Replace(DateTimeText(end), "/", "-");
    }
};

JsonValue Rules() {
    auto text = Settings::Int("phone.calendar", 1) ? Assets::GetText("phone/calendar.json") : nullptr;
    return text ? JsonValue::Parse(*text) : JsonValue();
}

/// Month 13 is the next year's January.
DateTime FirstOf(int year, int month) { return DateTime(year + (month - 1) / 12, (month - 1) % 12 + 1, 1); }

Period InMonth(const JsonValue& rule, int year, int month) {
    const DateTime first = FirstOf(year, month);
    // `lastDay` is inclusive: 14 gives an end at 00:00 on the 15th. The default 31 would run past
    // a short month, so the next month's first caps it.
    return {first.AddDays(rule["firstDay"].Int(1) - 1),
            std::min(first.AddDays(rule["lastDay"].Int(31)), FirstOf(year, month + 1))};
}

Period InYear(const JsonValue& rule, int year) {
    const DateTime begin =
        FirstOf(year, std::max(1, rule["month"].Int(1))).AddDays(rule["firstDay"].Int(1) - 1);
    return {begin, begin.AddDays(rule["days"].Int(1))};
}

}  // namespace

std::map<std::string, std::string> LocalCalendar::Periods(DateTime now) {
    std::map<std::string, std::string> periods;
    const JsonValue rules = Rules();
    for (auto& [name, rule] : rules["monthly"].Members()) {
        const Period period = InMonth(rule, now.Year(), now.Month());
        periods[name] = (now < period.end ? period : InMonth(rule, now.Year(), now.Month() + 1)).Text();
    }
    // Last year's period is tried too, as it may cross New Year: 14 days from 25 December still
    // run on 3 January.
    for (auto& [name, rule] : rules["yearly"].Members())
        for (int year : {now.Year() - 1, now.Year()})
            if (Period period = InYear(rule, year); period.begin <= now && now < period.end)
                periods[name] = period.Text();
    return periods;
}

std::string LocalCalendar::Activities() {
    JsonValue activities = JsonValue::List();
    for (JsonValue activity : Rules()["activities"].Items())
        activities.Add(activity.Set("image", "file://" + Assets::Find(activity["image"].Text())));
    return activities.ToString();
}
