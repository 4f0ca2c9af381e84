#include "local/LocalPurse.h"

#include "shell/base/Settings.h"

namespace local {

int Purse::DollarsAWeek() { return Settings::Int("phone.playMoney", -1); }

/// A clock that was set back by some weeks brings nothing until it is where it was, so no week pays twice. A
/// paid week that lies further ahead never was: it takes back what it brought, and the one before it counts.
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
    if (neverWas(paidWeek)) {
        if (!IsSet(now)) return cents;
        cents -= number("brought", 0);
        paidWeek = std::min(number("weekBefore", week), week);
        if (neverWas(paidWeek)) paidWeek = week;
    } else if (paidWeek >= week) {
        return cents;
    }

    const double brings = 100 * DollarsAWeek() * std::min<double>(week - paidWeek, kMostWeeks);
    cents += brings;
    purse = {{"week", week}, {"cents", cents}, {"weekBefore", paidWeek}, {"brought", isFirst ? 0 : brings}};
    store_.Save();  // else who only looks in begins anew each time
    return cents;
}

void Purse::Take(double price) {
    if (!IsEndless()) store_.kept["purse"]["cents"] = Cents() - std::round(100 * price);
}

}  // namespace local
