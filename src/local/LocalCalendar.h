// The maker's calendar of events, as the stand-in tells it. Its rules are in phone/calendar.json; the setting
// "phone.calendar = 0" empties it.
#pragma once
#include "shell/base/Prelude.h"

namespace LocalCalendar {

/// Server parameters: for each event "2025-03-01 00:00:00/2025-03-15 00:00:00". A monthly event tells its
/// running or its next period, a yearly one only a running period.
std::map<std::string, std::string> Periods(DateTime now);
/// The web activities, as a JSON list.
std::string Activities();

}  // namespace LocalCalendar
