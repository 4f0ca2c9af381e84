// The time as a public web page tells it.
#include "engine/net/WebRequest.h"
#include "net/ServerSaveManager.h"
#include "shell/TimeDataManager.h"
#include "shell/base/Say.h"
#include "shell/base/Settings.h"

void TimeDataManager::GetTimeFromInternet(int) {
    constexpr const char* INTERNET_TIME_URL2 = "timePage";  // the setting that holds the address
    std::string page = Settings::Text(INTERNET_TIME_URL2);
    if (!page.empty()) StartRoutine(GetUrlString(page, &TimeDataManager::AnalyInternetTime2));
}

Routine TimeDataManager::GetUrlString(std::string url,
                                      void (TimeDataManager::*onOver)(const std::string& text)) {
    auto request = WebRequest::Get(url);
    co_await Until([&] { return request->IsDone(); });
    (this->*onOver)(request->Bytes());
}

/// The first match of "(\d+-)+\d+ (\d+:)+\d+", read by hand: a pattern machine runs out of stack on a long
/// page.
static bool FindDateTime(const std::string& text, DateTime& time) {
    auto digit = [&](size_t i) { return i < text.size() && text[i] >= '0' && text[i] <= '9'; };
    // Groups of digits with one mark after each but the last; returns the end, or `from` when there are fewer
    // than two.
    auto groups = [&](size_t from, char mark) {
        size_t i = from;
        int marks = 0;
        while (digit(i)) {
            while (digit(i)) i++;
            if (i < text.size() && text[i] == mark && digit(i + 1))
                marks++, i++;
            else
                break;
        }
        return marks ? i : from;
    };
    for (size_t i = 0; i < text.size(); i++) {
        if (!digit(i) || (i > 0 && digit(i - 1))) continue;
        size_t date = groups(i, '-');
        if (date == i || date >= text.size() || text[date] != ' ') continue;
        size_t end = groups(date + 1, ':');
        if (end == date + 1) continue;
        return ParseDateTime(std::string_view(text).substr(i, end - i), time);
    }
    return false;
}

void TimeDataManager::AnalyInternetTime2(const std::string& htmlString) {
    Log::Error(htmlString);
    DateTime time;
    // A barred account gets its time from nowhere else than the maker's service.
    if (ServerSaveManager::isBlack || !FindDateTime(htmlString, time)) return;
    SetNowTime(time);
    Tell("Get network time success!");
}
