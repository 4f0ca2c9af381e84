#include "pvp/ui/PVPEndPanelManager.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/stage/LevelManger.h"
#include "events/AchievementDataManager.h"
#include "events/missions/ui/EpicMissionManager.h"
#include "events/rows/Achievement.h"
#include "heroes/RoleDataManager.h"
#include "items/VipTowerSys.h"
#include "net/replies/Reply.h"
#include "pvp/MultiPVPManager.h"
#include "pvp/PVPDataManager.h"
#include "pvp/ui/PVPReadyFightManager.h"
#include "sdk/SendData.h"
#include "sdk/log/LogManager.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(PVPEndPanelManager, BasePanel<PVPEndPanelManager>) {
    FIELD(TitleImage);
    FIELD(WinSprite);
    FIELD(LoseSprite);
    FIELD(TotalScore);
    FIELD(GetScore);
    FIELD(WinningStreakScore);
    FIELD(roles);
    FIELD(PVPUI);
    FIELD(MultiPVPUI);
    FIELD(Rays);
    OPERATION(BtnExit);
}

static bool Is3v3() {
    return LevelManger::Instance && LevelManger::Instance->levelType == LevelType::MultiPvP;
}

/// The heroes who fought, in the order of the cards, each with its roster's record.
static List<std::pair<Ref<RoleInfo>, Shared<HeroData>>> Fighters() {
    List<std::pair<Ref<RoleInfo>, Shared<HeroData>>> fighters;
    for (const Ref<Player>& hero : PlayerManager::Instance->roleList)
        fighters.emplace_back(hero->roleInfo,
                              RoleDataManager::Instance()->FindRoleInRolelist(hero->roleInfo->RoleID));
    return fighters;
}

// ---- Booking

void PVPEndPanelManager::Book(bool won) {
    constexpr int kReportChance = 20, kChallengeInTheLog = 100022, kLevelOf1v1 = 998, kLevelOf3v3 = 999;
    if (std::exchange(BattleOrder::Top.isBooked, true)) return;
    isWin = won;
    SendData::SendDatas(kReportChance);
    if (Is3v3())
        Book3v3();
    else
        Book1v1();
    LogManager::SendPlayLog(kChallengeInTheLog, 1, isWin, Is3v3() ? kLevelOf3v3 : kLevelOf1v1);
}

void PVPEndPanelManager::Book3v3() {
    for (const auto& [actor, hero] : Fighters())
        MultiPVPManager::MutliPvPHp[hero->BaseID()] = ToInt(actor->CurHp);
    MultiPVPManager::SaveRoleHP();
    PVPDataManager::AddMultiPvpScore(isWin, &AddMultiScoreCallBack);
    if (isWin)
        EpicMissionManager::RecordMissionProgress(EPIC_MISSION_TYPE::WinStages,
                                                  EPIC_MISSION_CONDITION_TYPE::Arena3v3, 0);
}

void PVPEndPanelManager::Book1v1() {
    using Ready = PVPReadyFightManager;
    auto achievements = AchievementDataManager::Instance();
    score = isWin ? Ready::WinScoreValue : Ready::LoseScoreValue;
    winStreakScoreAdd = 0;
    scoreBefore_ = Ready::myRankInfo.score;
    if (isWin) {
        EpicMissionManager::RecordMissionProgress(EPIC_MISSION_TYPE::WinStages,
                                                  EPIC_MISSION_CONDITION_TYPE::Arena1v1, 0);
        achievements->CountWinPVPTimes();
    }
    const int maxCount = VipTowerSys::GetVipBouns().addPvpTimes * PVPDataManager::kChallengesAPurchase +
                         PVPDataManager::kChallengesADay;
    auto answer = [pending = PVPDataManager::GetNotUpload()](const std::string& reply) {
        if (PVPDataManager::GetNotUpload() == pending)
            AddScoreCallBack(reply);  // else the next fight has begun
    };
    PVPDataManager::AddPvpScore(isWin, Ready::enemyScore, maxCount, scoreBefore_, answer);
    achievements->CountEnterPVPTimes();
    achievements->FinishLevel(JourneyLevel::Pvp, 0);
}

// ---- The panel

void PVPEndPanelManager::Draw() {
    MultiPVPUI->SetOn(Is3v3());
    PVPUI->SetOn(!Is3v3());
    PvpViews::ShowAtNativeSize(TitleImage, isWin ? WinSprite : LoseSprite);
    Rays->SetOn(isWin);
    if (Is3v3())
        ShowTeam();
    else
        ShowScore();
}

void PVPEndPanelManager::ShowTeam() {
    const auto fighters = Fighters();
    for (int i = 0; i < std::min(fighters.Count(), roles.Count()); i++) {
        const auto& [actor, hero] = fighters[i];
        const int left = MultiPVPManager::MutliPvPHp[hero->BaseID()];
        roles[i]->Show(*hero);
        roles[i]->Hp->fillAmount = static_cast<float>(left) / std::max(1.0f, std::trunc(actor->HP));
        roles[i]->tag->SetSprite(UIGameManager::Instance()->Tags[hero->AttackType]);
        roles[i]->mask->SetOn(left < 1);
    }
}

void PVPEndPanelManager::ShowScore() {
    const std::string change = (isWin ? "(+" : "(") + NumberText(score) + ")";
    TotalScore->SetText(PvpViews::ScoreText(int64_t{score} + scoreBefore_) + change);
    GetScore->SetText(change);
    WinningStreakScore->SetText(isWin ? "+" + NumberText(winStreakScoreAdd) : "0");
}

void PVPEndPanelManager::AddScoreCallBack(const std::string& backValue) {
    MDebug::Log("胜场发送" + backValue);
    const JsonValue reply = JsonValue::Parse(backValue);
    if (!reply.Has("status") || reply["status"].Text() == "0") return;
    // The fight is counted, with or without its figures: it must not be sent again as a loss.
    if (reply["status"].Text() == "1") PVPDataManager::SaveNotUpload("");
    const JsonValue data = reply.Has("data") ? reply["data"] : reply;
    const auto figures = strict::Try(
        [&] { return std::pair(strict::Int(data, "add_score"), strict::Int(data, "still_win_score")); });
    if (!figures) return;
    PVPDataManager::SaveNotUpload("");
    std::tie(score, winStreakScoreAdd) = *figures;
}

void PVPEndPanelManager::AddMultiScoreCallBack(const std::string& backValue) {
    MDebug::Log("胜场发送" + backValue);
}

void PVPEndPanelManager::BtnExit() { UIGameManager::Instance()->ExitLevel(false, {}, PanelName::Null); }
