#include "items/DailyBox.h"

#include "items/DailyCount.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"
#include "shell/base/KeptMoment.h"

static constexpr const char* SAVE_QRL_REMAIN_TIMES = "lj35f1d2sa1fa";
static const DailyKey SAVE_QRL_TODAY_OPEN("todfa52aa12d");
static constexpr int kDays = 100;

void DailyBox::GetQuorlenRemainTimes() {
    // A damaged date counts as now, too: the box was paid for.
    auto bought = ServerMoment::Of(MPlayerPrefs::GetString(SAVE_QRL_REMAIN_TIMES), ServerMoment::Now());
    if (bought.Settle()) MPlayerPrefs::SetString(SAVE_QRL_REMAIN_TIMES, DateText(bought));
    QuorlenRemainTimes = kDays - bought.Ago().Days();
}

void DailyBox::GetQuorlenTodayOpen() {
    QuorlenTodayOpen = MPlayerPrefs::GetString(SAVE_QRL_TODAY_OPEN, "notopen") == "open";
}

void DailyBox::SaveQuorlenTodayOpen() const {
    MPlayerPrefs::SetString(SAVE_QRL_TODAY_OPEN, QuorlenTodayOpen ? "open" : "notopen");
}

std::string DailyBox::TimeToOpen() {
    const DateTime now = TimeDataManager::NowTime().shown;
    return NumberText(23 - now.Hour()) + ":" + NumberText(59 - now.Minute());
}

void DailyBox::SaveQuorlenRemianTimes() {
    MPlayerPrefs::SetString(SAVE_QRL_REMAIN_TIMES, DateText(ServerMoment::Now()));
}

void DailyBox::ReadOldData() {
    MPlayerPrefs::GetString(SAVE_QRL_REMAIN_TIMES);
    MPlayerPrefs::GetString(SAVE_QRL_TODAY_OPEN);
    MPlayerPrefs::GetInt(SAVE_BUY_BOX);
}
