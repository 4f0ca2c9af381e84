#include "local/LocalPurse.h"

#include "shell/base/Settings.h"

namespace local {

int Purse::DollarsAWeek() { return Settings::Int("phone.playMoney", -1); }

/// A clock that was set back by some weeks brings nothing until it is where it was, so no week pays twice. A
/// paid week that lies further ahead never was: it takes back what it brought, and the one before it counts.
/// If the date then leaps back to it, it was the other one that was wrong, and that week has paid.
double Purse::Cents() {
    if (IsEndless()) return 0;
    Json& purse = store_.kept["purse"];
    auto number = [&](const char* name, double otherwise) {
        const Json value = purse.value(name, Json());
        return value.is_number() ? value.get<double>() : otherwise;
    };
    const DateTime now = Time::LocalDate();
    const auto week = static_cast<double>(WeekNumber(now));
    auto neverWas = [&](double paid) {
        return IsByAWrongClock(DayOfNumber(7 * paid), now, TimeSpan::FromSeconds(kMostWeeks * 7 * 24 * 3600));
    };
    const bool isFirst = !purse.contains("week");
    double cents = number("cents", 0), paidWeek = number("week", week - 1);
    double later = number("laterWeek", 0), laterBy = number("laterBy", 0),
           laterBrought = number("laterBrought", 0);
    if (neverWas(paidWeek)) {
        if (!IsSet(now)) return cents;
        later = paidWeek, laterBy = paidWeek - week, laterBrought = number("brought", 0);
        cents -= laterBrought;
        paidWeek = std::min(number("weekBefore", week), week);
        if (neverWas(paidWeek)) paidWeek = week;
    } else if (paidWeek >= week) {
        return cents;
    } else if (laterBy > 0 && later <= week) {
        if (week - paidWeek >= laterBy) cents += laterBrought, paidWeek = later;
        laterBy = 0;
    }

    const double brings = 100 * DollarsAWeek() * std::min<double>(week - paidWeek, kMostWeeks);
    cents += brings;
    purse = {{"week", week},
             {"cents", cents},
             {"weekBefore", paidWeek},
             {"laterWeek", later},
             {"laterBy", laterBy},
             {"laterBrought", laterBrought},
             {"brought", isFirst ? 0 : brings}};
    store_.Save();  // else who only looks in begins anew each time
    return cents;
}

void Purse::Take(double price) {
    if (!IsEndless()) store_.kept["purse"]["cents"] = Cents() - std::round(100 * price);
}

}  // namespace local
