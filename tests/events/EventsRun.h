// A player in the hub on a day of the stand-in's calendar.
#pragma once
#include "../items/ItemsRun.h"
#include "events/festival/FestivalRecord.h"
#include "events/welfare/WelfareRecord.h"
#include "shell/TimeDataManager.h"
#include "shell/base/Settings.h"

class EventsRun : public ItemsRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        Settings::Set("phone.calendar", "1");
    }
    /// In March 2025, when the festival runs until the 14th and the hero events after it.
    void Begin(int day = 3, int hour = 12) {
        Date(2025, 3, day, hour);
        ToHub();
        Wait(1.5f);
        ClearLog();
    }
    /// The game stays open.
    void TurnTo(int month, int day, int hour = 12, int minute = 0, int second = 0) {
        Date(2025, month, day, hour, minute, second);
        TimeDataManager::ServerTime =
            TimeDataManager::ServerTime +
            (DateTime(2025, month, day, hour, minute, second) - TimeDataManager::NowTime());
        Wait(5.2f);  // the clock looks for a new day every five seconds
    }
    /// What a restart does to the two records.
    static void ReadRecordsAgain() {
        WelfareRecord::ResetData();
        FestivalRecord::ResetData();
    }
    bool CanPress(const std::string& path) {
        Wait(0.25f);
        Ref<Object> control = ScreenDriver::Find(path);
        return control && ScreenDriver::WhyNot(*control).empty();
    }
    /// Presses, takes the goods, and presses again if a finger can: `item` must have grown by `count`, once.
    void ClaimTwice(const std::string& path, AnyItem item, int count) {
        const int before = Held(item);
        Tap(path);
        TakeGoods();
        if (CanPress(path)) Tap(path);
        EXPECT_EQ(Held(item) - before, count) << path;
        EXPECT_FALSE(IsShown(PanelName::ReceiveReward_Window)) << path;
    }
};
