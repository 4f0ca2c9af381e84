#include "local/LocalPurse.h"

#include "shell/base/Settings.h"

namespace local {

int Purse::DollarsAWeek() { return Settings::Int("phone.playMoney", -1); }

/// Those in which the player has looked in, in this order, whatever the date was. Earlier versions kept the
/// last one.
static List<double> WeeksOf(const Json& purse) {
    const Json kept = purse.value("weeks", Json::array({purse.value("week", Json())}));
    List<double> weeks;
    if (!kept.is_array()) return weeks;
    for (const Json& week : kept)
        if (week.is_number()) weeks.push_back(week.get<double>());
    return weeks;
}

/// How many weeks these have paid. The longest line of them that only goes forward counts: the others are a
/// wrong date's, and only tell that nobody was absent then.
static int Paid(const List<double>& weeks, int mostOfAnAbsence) {
    struct Line {
        int looks = 0, paid = 0;
    };
    List<Line> lines;  // the longest one that ends with each
    Line longest;
    for (int i = 0; i < weeks.Count(); i++) {
        Line line{1, 1};
        double gap = 0;
        for (int k = 0; k < i; k++) {
            const double since = weeks[i] - weeks[k];
            const int looks = lines[k].looks + 1;
            if (since < 0 || looks < line.looks || (looks == line.looks && since > gap)) continue;
            const int most = mostOfAnAbsence + i - k - 1;
            line = {looks, lines[k].paid + static_cast<int>(std::min<double>(since, most))};
            gap = since;
        }
        lines.push_back(line);
        if (line.looks >= longest.looks) longest = line;
    }
    return longest.paid;
}

double Purse::Cents() {
    if (IsEndless()) return 0;
    Json& purse = store_.kept["purse"];
    const Json held = purse.value("cents", Json());
    double cents = held.is_number() ? held.get<double>() : 0;
    List<double> weeks = WeeksOf(purse);
    const DateTime now = Time::LocalDate();
    const auto week = static_cast<double>(WeekNumber(now));
    // A flight west over midnight may lead back into the week before.
    if (!weeks.empty() && (weeks.back() == week || weeks.back() == week + 1 || !IsSet(now))) return cents;

    constexpr int kMostLooks = 11;  // so that a date that was wrong for long is made up for within six weeks
    while (weeks.Count() > kMostLooks) weeks.RemoveAt(0);
    const int before = Paid(weeks, kMostWeeks);
    if (weeks.Count() == 1 && !IsSet(DayOfNumber(7 * weeks[0]))) weeks.clear();  // the clock is set only now
    weeks.push_back(week);
    cents += 100.0 * DollarsAWeek() * (Paid(weeks, kMostWeeks) - before);
    Json kept = Json::array();
    for (double each : weeks) kept.push_back(each);
    purse = {{"weeks", kept}, {"cents", cents}};
    store_.Save();  // else who only looks in begins anew each time
    return cents;
}

void Purse::Take(double price) {
    if (!IsEndless()) store_.kept["purse"]["cents"] = Cents() - std::round(100 * price);
}

}  // namespace local
