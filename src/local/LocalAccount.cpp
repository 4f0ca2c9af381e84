// Server parameters, the account, redeem codes and payments.
#include "local/LocalCalendar.h"
#include "local/LocalDesk.h"

namespace local {
namespace {

// Answers from `known`, which is read here, and `kept`, which holds what the player has done; a
// change to `kept` is followed by Save.
struct AccountDesk : Desk {
    explicit AccountDesk(Store& of) : Desk(of) {
        SERVE(getPacksListT);
        SERVE(getActivityPageData);
        SERVE(commonMethodT);
        SERVE(updateUserT);
        SERVE(getCDKeyT);
        SERVE(getTotelPriceT);
    }

    Json getPacksListT(const Arguments&) {
        Json param{{"datetimes", Now()}};
        for (auto& [name, period] : LocalCalendar::Periods(Time::LocalDate())) param[name] = period;
        // Comes after the calendar's periods, so that a parameter of the same name in `known`
        // replaces the period.
        param.update(known.value("parameters", Json::object()));
        return {{"status", 1}, {"param", param}};
    }

    Json getActivityPageData(const Arguments&) { return Ok(Json::parse(LocalCalendar::Activities())); }

    Json commonMethodT(const Arguments& a) { return {{"status", 1}, {"name", TextAt(a, 0)}}; }

    Json updateUserT(const Arguments& a) {
        kept["nickname"] = TextAt(a, 0);
        Save();
        return {{"status", 1}, {"nickname", TextAt(a, 0)}};
    }

    /// The answer names its code: several may be under way.
    Json getCDKeyT(const Arguments& a) {
        Json answer = Redeem(TextAt(a, 0));
        answer["cdkey"] = TextAt(a, 0);
        return answer;
    }

    // Status 2 means an unknown code, 3 one that was used before. The unknown ones are refused
    // first and so don't get into the list of used codes.
    Json Redeem(const std::string& code) {
        const Json codes = known.value("codes", Json::object());
        Json& used = kept["usedCodes"];
        if (!codes.contains(code)) return Failed(2, "There is no such code.");
        if (std::find(used.begin(), used.end(), code) != used.end())
            return Failed(3, "This code was used already.");
        // Noted and saved before the goods are handed out in the answer, so that a second request
        // finds the code used.
        used.push_back(code);
        Save();
        return Ok(codes.at(code));
    }

    Json getTotelPriceT(const Arguments& a) {
        double sum = 0;
        // Days are compared as text, so the payment's day, today and both arguments need the same
        // form without slashes.
        const std::string today = Replace(DateText(Time::LocalDate()), "/", "");
        for (const Json& payment : kept["payments"]) {
            const std::string day = std::min(payment.at("day").get<std::string>(), today);  // never ahead
            // Both ends count. A payment dated 20300101 while today is 20240305 is taken as one of
            // today.
            if (day >= TextAt(a, 0) && day <= TextAt(a, 1)) sum += payment.at("price").get<double>();
        }
        return Ok({{"date_sum_pay", NumberText(sum)}});
    }
};

}  // namespace

std::unique_ptr<Desk> OpenAccountDesk(Store& store) { return std::make_unique<AccountDesk>(store); }

}  // namespace local
