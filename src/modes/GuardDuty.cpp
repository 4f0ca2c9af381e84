/*
 * Runs the daily guard mission: which heroes the day's area admits, how many attempts are left,
 * and what a finished fight pays. The attempts and the mark for today sit together in one stored
 * text, which is read again before each change and written back after it. Settle ends a fight and
 * takes the attempt through ReduceTimes. A rise in VIP level can add an attempt in the middle of
 * the day through the handler that OnVIPUp registers.
 */
#include "modes/GuardDuty.h"

#include "events/AchievementDataManager.h"
#include "events/missions/EpicMissions.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "modes/ModeRecords.h"
#include "save/MPlayerPrefs.h"
#include "save/OpenFeatures.h"
#include "sdk/log/LogManager.h"
#include "shell/BattleOrder.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"

std::optional<GuardArea> GuardArea::Of(int day) {
    using enum AttributeEnum;
    // The index is the day of the week, so the order of the rows matters. Row 0 has attribute id
    // 0, which Heroes takes as every owned hero.
    static constexpr Array<GuardArea, 7> kAreas{{{"Unlimited", RoleAttackType, 0},
                                                 {"Power Area", RoleAttackType, 1},
                                                 {"Agile Area", RoleAttackType, 2},
                                                 {"Energy Area", RoleAttackType, 3},
                                                 {"Cosmic people Area", RoleSpecies, 2},
                                                 {"Monster Area", RoleSpecies, 3},
                                                 {"Lumaron Area", RoleSpecies, 1}}};
    return kAreas.HasIndex(day) ? std::optional(kAreas[day]) : std::nullopt;
}

int GuardArea::Today() {
    // Infinite mode uses row 0 on any day, so no restriction applies.
    return UIGameManager::Instance()->IsInfinite ? 0 : TimeDataManager::GetNowTime(TimeData::DayOfWeek);
}

Rows<HeroData> GuardArea::Heroes(AttributeEnum attribute, int attributeId) {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    if (attributeId == 0) return roster->ScreenRole(AttributeEnum::RoleIsOwn);
    // Filters twice: first by the area's attribute, then by ownership.
    return roster->ScreenShowRole(roster->ScreenRole(attribute, attributeId), AttributeEnum::RoleIsOwn);
}

// One attempt is free for everybody; the VIP bonus comes on top.
int GuardDuty::Allowance() { return VipTowerSys::GetVipBouns().addBigboss + 1; }

int GuardDuty::GetRemainTimes() {
    ReadData();
    return remainTimes;
}

bool GuardDuty::CanShowRedpoint() {
    if (!TimeDataManager::isServerTime || !IsOpen(NewFunction::GuardDuty) || GetRemainTimes() <= 0)
        return false;
    const std::optional<GuardArea> area = GuardArea::Of(GuardArea::Today());
    // A day without an area asks for no particular hero; otherwise at least one owned hero must
    // fit, or the point would lead to a fight that nobody can enter.
    return !area || !GuardArea::Heroes(area->attribute, area->attributeId).empty();
}

void GuardDuty::ReadData() {
    std::string text = MPlayerPrefs::GetString(SAVE_POLICE_DATA);
    bool found = ModeRecords::Read("guard missions", text, [&] {
        List<int> state = ModeRecords::Numbers(text, 2);
        remainTimes = state[0];
        todayPolice = state[1];
    });
    // With no record found, a full allowance is set and stored at once, so callers can use
    // remainTimes right after reading.
    if (!found) ClearData();
}

void GuardDuty::SaveData(bool send) {
    MPlayerPrefs::SetString(SAVE_POLICE_DATA, ModeRecords::Text({remainTimes, todayPolice}), send);
}

void GuardDuty::ClearData() {
    todayPolice = 0;
    remainTimes = Allowance();
    SaveData(true);
}

void GuardDuty::ReduceTimes() {
    ReadData();
    todayPolice = 1;
    remainTimes--;
    SaveData(true);
}

void GuardDuty::SaveTodayPolice() {
    ReadData();
    todayPolice = 1;
    SaveData(true);
}

void GuardDuty::ResetEnterTimes() {
    ReadData();
    // The cap is two attempts: 0 becomes 1, 1 becomes 2, and 2 stays 2.
    if (VipTowerSys::VipLevel() >= kExtraAttemptVip) remainTimes = std::min(2, remainTimes + 1);
    SaveData(true);
}

void GuardDuty::OnVIPUp() {
    // The shared level is what the handler remembers between upgrades. Each call of OnVIPUp
    // registers another handler with a level of its own, so two calls would grant two attempts.
    VipTowerSys::OnVipUpgradeEvent.Add([known = MakeShared<int>(VipTowerSys::VipLevel())] {
        // Pays only when the threshold is crossed from below. The level noted next is at or above
        // it, so later upgrades return here.
        if (VipTowerSys::VipLevel() < kExtraAttemptVip || *known >= kExtraAttemptVip) return;
        *known = VipTowerSys::VipLevel();
        // Without a record the allowance of the new level has the attempt in it already.
        bool kept = !MPlayerPrefs::GetString(SAVE_POLICE_DATA).empty();
        ReadData();
        if (kept) remainTimes++;
        SaveData(true);
    });
}

void GuardDuty::Settle(const List<GoodsInfo>& pickups, int bossGold) {
    constexpr int kJourneyGuardMission = 6, kEnergyInLog = 3;
    for (const GoodsInfo& goods : pickups)
        UIGameManager::AddAllData(goods.Id(), goods.Num, OUTPUTTYPE::GuardDuty, 1, true);
    // The multiplier applies to the boss's gold only, not to the pickups: 1000 gold at 1.5 pays
    // 1500. The sum stays in paidGold after the call.
    paidGold = ToInt(static_cast<float>(bossGold) * VipTowerSys::GetVipBouns().coinMulitple);
    ItemsManager::AddItems(AllItems::Gold, paidGold, OUTPUTTYPE::GuardDuty);
    // A fight that is not of today still pays out and is logged, but takes nothing from the new
    // day's attempts.
    if (BattleOrder::IsOfToday()) ReduceTimes();
    AchievementDataManager::Instance()->FinishLevel(kJourneyGuardMission, 0);
    LogManager::SendPlayLog(kEnergyInLog, 0, 1, kStage);
    EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::WinStages, EPIC_MISSION_CONDITION_TYPE::GuardDuty,
                                        0);
}
