/*
 * Keeps the moment of purchase and today's opening of the box in the save, and works out the days
 * that are left. PaidDays is told of each purchase and opening, and has a say in the end date.
 */
#include "items/DailyBox.h"

#include "items/DailyCount.h"
#include "items/PaidDays.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"
#include "shell/base/KeptMoment.h"

static constexpr const char* SAVE_QRL_REMAIN_TIMES = "lj35f1d2sa1fa";
static const DailyKey SAVE_QRL_TODAY_OPEN("todfa52aa12d");
static constexpr int kDays = 100;
static constexpr PaidDays kPaid("dbb");

void DailyBox::GetQuorlenRemainTimes() {
    // Has to come first, as the end date below depends on QuorlenTodayOpen.
    GetQuorlenTodayOpen();
    const DateTime today = ServerClock::Now().Date();
    DateTime start = today;  // also when the stored date is damaged: the box was paid for
    const std::string stored = MPlayerPrefs::GetString(SAVE_QRL_REMAIN_TIMES);
    ParseDateTime(stored, start);
    // Bought today, the box has 100 days left, and tomorrow 99, unless kPaid gives another end.
    DateTime end = start.Date().AddDays(kDays);
    if (!stored.empty()) end = kPaid.EndOf(end, QuorlenTodayOpen);
    QuorlenRemainTimes = (end - today).Days();
}

void DailyBox::GetQuorlenTodayOpen() {
    QuorlenTodayOpen = MPlayerPrefs::GetString(SAVE_QRL_TODAY_OPEN, "notopen") == "open";
}

void DailyBox::SaveQuorlenTodayOpen() const {
    MPlayerPrefs::SetString(SAVE_QRL_TODAY_OPEN, QuorlenTodayOpen ? "open" : "notopen");
    if (QuorlenTodayOpen) kPaid.Take();
}

std::string DailyBox::TimeToOpen() {
    const DateTime now = TimeDataManager::NowTime().shown;
    // At 22:15 this gives "1:44".
    return NumberText(23 - now.Hour()) + ":" + NumberText(59 - now.Minute());
}

void DailyBox::SaveQuorlenRemianTimes() {
    MPlayerPrefs::SetString(SAVE_QRL_REMAIN_TIMES, DateTimeText(ServerMoment::Now()));
    // Drops what was noted for an earlier box before the new 100 days are entered.
    kPaid.Forget();
    kPaid.Bought({}, ServerClock::Now().Date().AddDays(kDays));
}

void DailyBox::ReadOldData() {
    // The values themselves aren't needed here, only the reading of them.
    MPlayerPrefs::GetString(SAVE_QRL_REMAIN_TIMES);
    MPlayerPrefs::GetString(SAVE_QRL_TODAY_OPEN);
    MPlayerPrefs::GetInt(SAVE_BUY_BOX);
}
