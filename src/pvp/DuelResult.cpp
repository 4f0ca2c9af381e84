/*
 * Books the outcome of a fight once, reports it and hands it to the 1v1 or the 3v3 branch. A 1v1
 * shows figures from DuelTerms until the server's reply replaces them. Its pending text in
 * PVPDataManager stays until an answer shows that the fight was counted; CheckNotUpload acts on
 * what is left. A 3v3 instead carries the fighters' health over to the next battle. The results
 * are static, so a reply can land without a panel.
 */
#include "pvp/DuelResult.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/PvPManager.h"
#include "events/AchievementDataManager.h"
#include "events/missions/EpicMissions.h"
#include "events/rows/Achievement.h"
#include "heroes/RoleDataManager.h"
#include "items/VipTowerSys.h"
#include "net/replies/Reply.h"
#include "pvp/MultiPVPManager.h"
#include "pvp/PVPDataManager.h"
#include "sdk/SendData.h"
#include "sdk/log/LogManager.h"
#include "shell/BattleOrder.h"
#include "shell/base/MDebug.h"

bool DuelResult::Is3v3() {
    return LevelManger::Instance && LevelManger::Instance->levelType == LevelType::MultiPvP;
}

void PvPManager::Book(bool won) { DuelResult::Book(won); }

void DuelResult::Book(bool won) {
    constexpr int kReportChance = 20, kChallengeInTheLog = 100022, kLevelOf1v1 = 998, kLevelOf3v3 = 999;
    // The exchange sets the mark and reads the old one in a single step, so a second call for the
    // same order ends before anything is reported or scored.
    if (std::exchange(BattleOrder::Top.isBooked, true)) return;
    isWin = won;
    SendData::SendDatas(kReportChance);
    if (Is3v3())
        Book3v3();
    else
        Book1v1();
    LogManager::SendPlayLog(kChallengeInTheLog, 1, isWin, Is3v3() ? kLevelOf3v3 : kLevelOf1v1);
}

void DuelResult::Book3v3() {
    for (const Ref<Player>& fighter : PlayerManager::Instance->roleList) {
        // The health map is keyed by base id while a fighter carries its RoleID, so the roster
        // translates. A fallen hero is stored as 0, which IsSpent takes as spent.
        auto hero = RoleDataManager::Instance()->FindRoleInRolelist(fighter->roleInfo->RoleID);
        MultiPVPManager::MutliPvPHp[hero->BaseID()] = ToInt(fighter->roleInfo->CurHp);
    }
    MultiPVPManager::SaveRoleHP();
    PVPDataManager::AddMultiPvpScore(isWin, &AddMultiScoreCallBack);
    if (isWin)
        EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::WinStages,
                                            EPIC_MISSION_CONDITION_TYPE::Arena3v3, 0);
}

void DuelResult::Book1v1() {
    auto achievements = AchievementDataManager::Instance();
    score = isWin ? DuelTerms::WinScoreValue : DuelTerms::LoseScoreValue;
    winStreakScoreAdd = 0;
    scoreBefore_ = DuelTerms::myRankInfo.score;
    if (isWin) {
        EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::WinStages,
                                            EPIC_MISSION_CONDITION_TYPE::Arena1v1, 0);
        achievements->CountWinPVPTimes();
    }
    const int maxCount = VipTowerSys::GetVipBouns().addPvpTimes * PVPDataManager::kChallengesAPurchase +
                         PVPDataManager::kChallengesADay;
    // The pending text is copied now and compared when the reply comes. AddScoreCallBack clears
    // that text and overwrites the figures, so a late reply must not reach it once another fight's
    // text is stored.
    auto answer = [pending = PVPDataManager::GetNotUpload()](const std::string& reply) {
        if (PVPDataManager::GetNotUpload() == pending)
            AddScoreCallBack(reply);  // else the next fight has begun
    };
    PVPDataManager::AddPvpScore(isWin, DuelTerms::enemyScore, maxCount, scoreBefore_, answer);
    achievements->CountEnterPVPTimes();
    achievements->FinishLevel(JourneyLevel::Pvp, 0);
}

void DuelResult::AddScoreCallBack(const std::string& backValue) {
    MDebug::Log("胜场发送" + backValue);
    const JsonValue reply = JsonValue::Parse(backValue);
    // Without a status, or with "0", the pending text stays and the figures set by Book1v1 stand.
    if (!reply.Has("status") || reply["status"].Text() == "0") return;
    // The fight is counted, with or without its figures: it must not be sent again as a loss.
    if (reply["status"].Text() == "1") PVPDataManager::SaveNotUpload("");
    const JsonValue data = reply.Has("data") ? reply["data"] : reply;
    // Both figures are read together: if either is missing or no integer, neither is taken.
    const auto figures = strict::Try(
        [&] { return std::pair(strict::Int(data, "add_score"), strict::Int(data, "still_win_score")); });
    if (!figures) return;
    // Needed for a status other than "1": readable figures also show that the fight was counted.
    PVPDataManager::SaveNotUpload("");
    std::tie(score, winStreakScoreAdd) = *figures;
}

void DuelResult::AddMultiScoreCallBack(const std::string& backValue) { MDebug::Log("胜场发送" + backValue); }
