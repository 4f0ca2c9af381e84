/*
 * Reads an event's period from text, and writes a remaining time as text.
 */
#include "events/EventTime.h"

namespace EventTime {

bool ParsePeriod(const std::string& text, DateTime& begin, DateTime& end) {
    List<std::string> parts = Split(text, '/');
    // Both dates are parsed into locals first, so a bad second date cannot leave begin already
    // changed.
    DateTime from, to;
    if (parts.Count() < 2 || !ParseDateTime(parts[0], from) || !ParseDateTime(parts[1], to)) return false;
    begin = from;
    end = to;
    return true;
}

std::string TimeLeftText(TimeSpan left, const Units& units) {
    // A negative span is raised to zero here, or its parts would print with minus signs.
    left = std::max(left, TimeSpan{});
    std::string middle = NumberText(left.Hours()) + units.hour + NumberText(left.Minutes()) + units.minute;
    return left.Days() >= 1 ? NumberText(left.Days()) + units.day + middle
                            : middle + NumberText(left.Seconds()) + units.second;
}

}  // namespace EventTime
