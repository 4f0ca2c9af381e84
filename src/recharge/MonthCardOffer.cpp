/*
 * CanShowGift only reads the day's count, so whoever shows the offer must call AddShowCount;
 * without the server's time nothing is offered.
 */
#include "recharge/MonthCardOffer.h"

#include "items/DailyCount.h"
#include "recharge/MonthCardSystem.h"
#include "shell/TimeDataManager.h"

static DailyCount shownToday("mcg");

bool MonthCardOffer::CanShowGift() {
    return TimeDataManager::isServerTime && !MonthCardSystem::Instance()->HaveDebrisMonthCrad() &&
           GetShowCount() < kOffersADay;
}

int MonthCardOffer::GetShowCount() { return shownToday; }
void MonthCardOffer::AddShowCount() { shownToday += 1; }
