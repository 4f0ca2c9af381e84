// How numbers and dates are drawn, whatever form the code gives.
#pragma once
#include <string>
#include <string_view>

namespace engine {

/// "50001000" is drawn as "50,001,000", "2025/03/02" as "2 March 2025", "2025-03-02 12:00:17" as
/// "2 March 2025, 12:00", "x10" as "×10", "8.0%" as "8%" and "5 / 20" as "5/20". What is glued to a letter or
/// to # is no number.
std::string WithNumberForms(std::string_view text);
/// "3" is "March"; "" for what is no month.
std::string MonthText(std::string_view number);

}  // namespace engine
