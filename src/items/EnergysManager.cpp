/*
 * Keeps stamina growing by one point per interval up to the maximum. Three paths credit time:
 * OnFrame while the game runs, OnAppPaused after a pause, and CalculateBeginEnergys from the saved
 * moment after a start. Energys mirrors the amount in ItemsManager and is read again where other
 * code may have changed it. ShowTime is the running countdown, from which SaveEnergysInfo derives
 * RemainingTime, so ShowTime should be set before a save.
 */
#include "items/EnergysManager.h"

#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"

FIELDS(EnergysManager, SingleMono<EnergysManager>) {}

constexpr float kPoint = EnergysManager::PreEnergysTime;

int EnergysManager::GetEnergys() { return ItemsManager::Instances()->GetItems(Items::Energy); }
// VIP raises the ceiling above the base of 100; MaxEnergys holds the result and is renewed on each
// VIP upgrade.
int EnergysManager::GetMaxEnergys() { return 100 + VipTowerSys::GetVipBouns().addEnergyCeiling; }

void EnergysManager::OnCreated() {
    MaxEnergys = GetMaxEnergys();
    ReadEnergysInfo();
    MDebug::Log("体力计算开始", Energys);
    VipTowerSys::OnVipUpgradeEvent.Add(this, [this] { MaxEnergys = GetMaxEnergys(); });
}

void EnergysManager::ReadEnergysInfo() {
    Energys = GetEnergys();
    // The default of 0 reads as full, for which CalculateBeginEnergys credits no time.
    RemainingTime = MPlayerPrefs::GetInt(RemainingTimeKey, 0);
    MDebug::Log("读取的数据体力", Energys);
}

void EnergysManager::SaveEnergysInfo() {
    // Without server time nothing is written, so the recorded moment doesn't come from another
    // clock.
    if (!TimeDataManager::isServerTime) return;
    MDebug::Log("保存体力");
    TimeDataManager::Instance()->RecordTime(EnergysTimeKey);
    int missing = MaxEnergys - Energys;
    // The next point needs only what is left of its countdown, the others a whole interval. With
    // 97 of 100 and 120 seconds to go: 3 * 300 + 120 - 300 = 720.
    RemainingTime = missing < 1 ? 0 : missing * PreEnergysTime + ToInt(ShowTime) - PreEnergysTime;
    MPlayerPrefs::SetInt(RemainingTimeKey, RemainingTime);
}

void EnergysManager::CalculateBeginEnergys() {
    if (RemainingTime == 0) return SaveEnergysInfo();
    // A clock that was set back takes nothing away.
    int elapsed = std::max(0, -TimeDataManager::Instance()->GetDeltaTime(EnergysTimeKey, 0));
    Energys = GetEnergys();
    if (Energys >= MaxEnergys)
        return SaveEnergysInfo();  // full by other means: nothing to credit, nothing to cut
    // The time away covers everything that was missing, so the amount is set to the maximum and
    // not added to.
    if (RemainingTime - elapsed <= 0) {
        Energys = ItemsManager::Instances()->SetItems(Items::Energy, MaxEnergys);
        return SaveEnergysInfo();
    }
    // What came by other means since the save may have left less room than the time has earned.
    int earned = std::min(elapsed / PreEnergysTime, MaxEnergys - Energys);
    Energys = ItemsManager::Instances()->AddItems(Items::Energy, earned);
    Log::WriteQuietly(LogLevel::Error, "EnergysTime:" + std::to_string(elapsed));
    if (elapsed >= PreEnergysTime) {
        ShowTime = static_cast<float>(PreEnergysTime - elapsed % PreEnergysTime);
    } else {
        // The saved total less the time away and the whole intervals of the other points. With 720
        // saved, 3 missing and 50 seconds away: 720 - 50 - 900 + 300 = 70.
        ShowTime = static_cast<float>(RemainingTime - elapsed - (MaxEnergys - Energys) * PreEnergysTime +
                                      PreEnergysTime);
        MDebug::Log("ShowTime", ShowTime);
        // More than an interval below zero means that more points are missing now than at the
        // save. The old total no longer fits, and a whole interval starts.
        if (ShowTime < -kPoint) {
            ShowTime = kPoint;
        } else if (ShowTime < 0) {
            // The countdown ran out while the game was closed: with 200 seconds away in the same
            // example it is -80, which gives one point and 220 seconds for the next. It is set
            // first because AddEnergys saves it.
            ShowTime += kPoint;
            AddEnergys(1, 997);
        }
    }
    SaveEnergysInfo();
}

void EnergysManager::OnFrame() {
    if (!TimeDataManager::isServerTime) return;
    // The first frame after a resume is left out, since its delta could contain the pause that
    // OnAppPaused has already credited.
    if (!isCountdownOn_) {
        isCountdownOn_ = true;
        return;
    }
    if (ShowTime < 0) {
        ShowTime = kPoint;
        return;
    }
    ShowTime -= Time::RealDelta();
    if (ShowTime < 0 && Energys < MaxEnergys) {
        // Set before AddEnergys, which saves the countdown.
        ShowTime = kPoint;
        AddEnergys(1, 996);
    }
}

void EnergysManager::OnAppPaused(bool paused) {
    double now = Time::RealNow();
    // The first call only notes the time, as there is no earlier moment to measure from.
    if (exitTime_ == 0) {
        exitTime_ = now;
        return;
    }
    Energys = GetEnergys();
    if (Energys >= MaxEnergys || !TimeDataManager::isServerTime) return;
    if (paused) {
        exitTime_ = now;
    } else {
        auto away = static_cast<float>(now - exitTime_);
        // Whole intervals first: 700 seconds away give two points and leave 100 for the countdown
        // below.
        for (; away / kPoint >= 1 && Energys < MaxEnergys; away -= kPoint) AddEnergys(1, 999);
        if (Energys < MaxEnergys) {
            ShowTime -= away;
            if (ShowTime < 0) {
                AddEnergys(1, 998);
                // fmod keeps the sign, so -50 becomes 250 seconds until the next point. When the
                // point above filled the stamina, AddEnergys has already set the countdown to 0.
                if (Energys < MaxEnergys) ShowTime = std::fmod(ShowTime, kPoint) + kPoint;
            }
        }
        isCountdownOn_ = false;
    }
    MDebug::Log("energysManagerExit");
}

void EnergysManager::AddEnergys(int num, int n) {
    MDebug::Log("---->", n);
    Energys = ItemsManager::Instances()->AddItems(Items::Energy, num);
    SaveEnergysInfo();
    if (Energys >= MaxEnergys) ShowTime = 0;
    MDebug::Log(GetEnergys());
}

// Wraps the caller's callback for ItemsManager, which runs it after payment. A countdown under way
// goes on; only one that stands at zero or below starts afresh. The state is saved before
// PaySuccess runs.
EnergysManager::Call EnergysManager::Spent(Call PaySuccess) {
    return [this, PaySuccess] {
        Energys = GetEnergys();
        if (ShowTime <= 0 && Energys < MaxEnergys) ShowTime = kPoint;
        SaveEnergysInfo();
        PaySuccess();
    };
}

void EnergysManager::UseEnergys(int num, Call PaySuccess, Call PayFail, bool send) {
    ItemsManager::UseItem(Items::Energy, num, Spent(PaySuccess), [PayFail] { PayFail(); }, send);
}

void EnergysManager::UseEnergys(int num, Call PaySuccess) {
    ItemsManager::UseItem(Items::Energy, num, Spent(PaySuccess), {}, LPayReason::BuyItem, 0, 1, true);
}

void EnergysManager::DebugTime(bool pause) {
    Log::Error(std::string("pause: ") + (pause ? "True" : "False") + "\nframe time: " +
               std::to_string(Time::Delta()) + "\nreal time since start: " + std::to_string(Time::RealNow()) +
               "\nunscaled frame time: " + std::to_string(Time::RealDelta()) +
               "\nunscaled time: " + std::to_string(Time::RealNow()));
}
