#include "local/LocalPurse.h"

#include "shell/base/Settings.h"

namespace local {

int Purse::DollarsAWeek() { return Settings::Int("phone.playMoney", -1); }

/// A clock that was set back brings nothing until it is where it was, so no week pays twice.
double Purse::Cents() {
    if (IsEndless()) return 0;
    Json& purse = store_.kept["purse"];
    auto number = [&](const char* name, double otherwise) {
        const Json value = purse.value(name, Json());
        return value.is_number() ? value.get<double>() : otherwise;
    };
    const auto week = static_cast<double>(Week());
    const double paidWeek = number("week", week - 1), cents = number("cents", 0);
    if (week <= paidWeek) return cents;
    purse = {{"week", week}, {"cents", cents + 100 * DollarsAWeek() * (week - paidWeek)}};
    return purse.at("cents").get<double>();
}

void Purse::Take(double price) {
    if (!IsEndless()) store_.kept["purse"]["cents"] = Cents() - std::round(100 * price);
}

}  // namespace local
