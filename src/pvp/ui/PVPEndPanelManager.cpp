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
#include "net/SendData.h"
#include "net/replies/Reply.h"
#include "pvp/MultiPVPManager.h"
#include "pvp/PVPDataManager.h"
#include "pvp/ui/PVPReadyFightManager.h"
#include "sdk/log/LogManager.h"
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

void PVPEndPanelManager::_OnEnable() {
    constexpr int kReportChance = 20, kChallengeInTheLog = 100022, kLevelOf1v1 = 998, kLevelOf3v3 = 999;
    SendData::SendDatas(kReportChance);
    MultiPVPUI->SetOn(Is3v3());
    PVPUI->SetOn(!Is3v3());
    PvpViews::ShowAtNativeSize(TitleImage, isWin ? WinSprite : LoseSprite);
    Rays->SetOn(isWin);
    if (Is3v3())
        Finish3v3();
    else
        Finish1v1();
    LogManager::SendPlayLog(kChallengeInTheLog, 1, isWin, Is3v3() ? kLevelOf3v3 : kLevelOf1v1);
}

void PVPEndPanelManager::Finish3v3() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    const auto& team = PlayerManager::Instance->roleList;
    for (int i = 0; i < std::min(team.Count(), roles.Count()); i++) {
        const RoleInfo& actor = *team[i]->roleInfo;
        const HeroData& hero = *roster->FindRoleInRolelist(actor.RoleID);
        const int left = MultiPVPManager::MutliPvPHp[hero.BaseID()] = ToInt(actor.CurHp);
        roles[i]->Show(hero);
        roles[i]->Hp->fillAmount = static_cast<float>(left) / std::max(1.0f, std::trunc(actor.HP));
        roles[i]->tag->SetSprite(UIGameManager::Instance()->Tags[hero.AttackType]);
        roles[i]->mask->SetOn(left < 1);
    }
    MultiPVPManager::SaveRoleHP();
    PVPDataManager::AddMultiPvpScore(isWin, &AddMultiScoreCallBack);
    if (isWin)
        EpicMissionManager::RecordMissionProgress(EPIC_MISSION_TYPE::通关,
                                                  EPIC_MISSION_CONDITION_TYPE::竞技场3v3, 0);
}

void PVPEndPanelManager::Finish1v1() {
    using Ready = PVPReadyFightManager;
    auto achievements = AchievementDataManager::Instance();
    ShowScore(isWin ? int64_t{Ready::WinScoreValue} + winStreakScoreAdd : Ready::LoseScoreValue);
    if (isWin) {
        EpicMissionManager::RecordMissionProgress(EPIC_MISSION_TYPE::通关,
                                                  EPIC_MISSION_CONDITION_TYPE::竞技场1v1, 0);
        achievements->CountWinPVPTimes();
    }
    const int maxCount = VipTowerSys::GetVipBouns().addPvpTimes * PVPDataManager::kChallengesAPurchase +
                         PVPDataManager::kChallengesADay;
    PVPDataManager::AddPvpScore(isWin, Ready::enemyScore, maxCount, Ready::myRankInfo.score,
                                &AddScoreCallBack);
    achievements->CountEnterPVPTimes();
    achievements->FinishLevel(JourneyLevel::Pvp, 0);
}

void PVPEndPanelManager::ShowScore(int64_t change) {
    const std::string text = (isWin ? "(+" : "(") + NumberText(change) + ")";
    TotalScore->SetText(PvpViews::ScoreText(change + PVPReadyFightManager::myRankInfo.score) + text);
    GetScore->SetText(text);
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
    if (!Self) return;
    std::tie(Self->score, Self->winStreakScoreAdd) = *figures;
    Self->ShowScore(Self->score);
}

void PVPEndPanelManager::AddMultiScoreCallBack(const std::string& backValue) {
    MDebug::Log("胜场发送" + backValue);
}

void PVPEndPanelManager::BtnExit() { UIGameManager::Instance()->ExitLevel(false, {}, PanelName::Null); }
