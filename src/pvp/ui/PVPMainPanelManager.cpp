/*
 * Drives the 1v1 home and the buttons it shares with the 3v3 home. Rows are created once on
 * waking; opening the panel then requests the ranking, and the reply refills the rows, the
 * player's own standing and last week's result. Until a first reply has been shown a waiting
 * window is up, while later openings keep the previous data in view. Starting a duel hands the
 * chosen heroes to the next panel through a static list.
 */
#include "pvp/ui/PVPMainPanelManager.h"

#include "items/shop/ShopTab.h"
#include "pvp/PVPDataManager.h"
#include "pvp/ui/InfoWindows.h"
#include "pvp/ui/PVPBuyChallengeNum.h"
#include "pvp/ui/PVPReadyFightManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

using namespace PvpViews;

FIELDS(PvpHomePanel, PanelBase) {
    OPERATION(BtnFamous);
    OPERATION(BtnStepWiseInfo);
    OPERATION(BtnDetails);
    OPERATION(BtnHonorMall);
}

void PvpHomePanel::BtnFamous() {
    if (!RefuseOffline()) ShowPanel(PanelName::PVPFamous_Window);
}

void PvpHomePanel::BtnHonorMall() {
    ShopTab::OnShow(ShopTab::HonourTab);
    ShowPanel(PanelName::WShopPanel);
}

void PvpHomePanel::Leave(const std::string& why) {
    ShowWaiting(false);  // left open, it would give up after a while and go back a second time
    Tell(why, [] { UIManagerBase::Instances->MyReturn(); });
}

FIELDS(PVPMainPanelManager, BasePanel<PVPMainPanelManager, PvpHomePanel>) {
    FIELD(CellOfPVPRankInfo);
    FIELD(CellParent);
    FIELD(TimeCountDown);
    FIELD(RemainningChallgeNum);
    FIELD(MyCurrRankInfo);
    FIELD(buyChallengeWindow);
    FIELD(rankBG);
    FIELD(rankBGSprite);
    FIELD(lastAward);
    FIELD(notJoinTip);
    FIELD(lastTypeText);
    FIELD(lastRankText);
    FIELD(lastScoreText);
    FIELD(diamondNumText);
    OPERATION(ADDChanllageNum);
    OPERATION(BtnToRuler);
    OPERATION(BtnReady);
}

void PVPMainPanelManager::_Awake() { InitRankInfo(kTopTen); }

void PVPMainPanelManager::_OnEnable() {
    UIManagerBase::Instances->DestroyPanel(PanelName::PVPReadyFightPanel);
}

void PVPMainPanelManager::AskService() {
    askedAgain_ = false;
    if (!isAnswered) CtrlWattingWindow(0, 0);
    RequestServerRankList();
    PVPDataManager::CheckNotUpload();
}

void PVPMainPanelManager::Draw() {
    CalculateTime();
    ChallengeNum = PVPDataManager::ReadChallengeNum();
    RemainningChallgeNum->SetText(NumberText(ChallengeNum));
}

void PVPMainPanelManager::InitRankInfo(int count) {
    CreatBackpackCell(
        CellOfPVPRankInfo, CellParent, 0, count, 1, [this](Ref<Object> cell) { SetInfo(cell); }, "Cell");
}

void PVPMainPanelManager::SetInfo(Ref<Object> cell) {
    Ref<PVPPlayerInfo> row = cell->Get<PVPPlayerInfo>();
    // The index is taken before the row is appended, so the first row gets 0 and each button keeps
    // pointing at its own place in PlayerInfo.
    row->Btn->onClick.Add(this, [this, i = PlayerInfo.Count()] { RankInfoBtn(i); });
    PlayerInfo.push_back(row);
    cell->SetOn(false);
}

void PVPMainPanelManager::CtrlWattingWindow(int first, int second, Callback<> OnClose) {
    // With the first flag on and the second off, the window stays as it is and OnClose isn't
    // called. After (0, 0), a call of (1, -1) therefore leaves it open, and (-1, 1) then closes
    // it.
    if (first != -1) ctrl1 = first != 0;
    if (second != -1) ctrl2 = second != 0;
    if (!ctrl1) return ShowWaiting(true);
    if (!ctrl2) return;
    ShowWaiting(false);
    OnClose();
}

// ---- The list

void PVPMainPanelManager::RequestServerRankList() {
    PVPDataManager::getPvpRank(kTopTen,
                               Weak(this, [this](const std::string& reply) { DealServerRankList(reply); }));
}

void PVPMainPanelManager::DealServerRankList(const std::string& reply) {
    MDebug::Log("下载排行榜" + reply);
    if (!Owner().IsOn()) return;
    Shared<ServerJsonArray> board = ServerJsonArray::Parse(reply);
    // A failed refresh keeps the list already on screen; only without one is the panel left with a
    // message.
    if (!board || board->status == 0) return isAnswered ? void() : Leave(kBlacklisted);
    // The stored grade is replaced even when no second request follows. If it was 2 and the reply
    // says 3, the list is asked for again; should that reply say 4, it is stored and shown at
    // once.
    const int grade = Grade(board->myInfo.level);
    // Once: a server whose grade changes with every reply must not keep the panel waiting.
    if (std::exchange(PVPDataManager::rankgrade, grade) != grade && !std::exchange(askedAgain_, true))
        return RequestServerRankList();
    rankList = board->list;
    myInfo = board->myInfo;
    totalCount = board->count;
    InitPlayerListInfo();
    InitMyRankInfo();
    rankBG->SetSprite(rankBGSprite[grade]);
    SetLastRankInfo();
    isAnswered = true;
    CtrlWattingWindow(1, 1);
}

void PVPMainPanelManager::InitPlayerListInfo() {
    // Sorted in place, because RankInfoBtn looks up rankList with the row's index. Rows beyond the
    // end of the list are hidden, so they can't be pressed.
    SortByRank(rankList);
    for (int i = 0; i < PlayerInfo.Count(); i++) {
        PlayerInfo[i]->Owner().SetOn(rankList.HasIndex(i));
        if (rankList.HasIndex(i)) PlayerInfo[i]->Show(rankList[i]);
    }
}

void PVPMainPanelManager::InitMyRankInfo() {
    std::string rank = NumberText(myInfo.rank) + "th";
    // Without a total the share is left out, which also avoids dividing by zero. Rank 5 of 200
    // gives 5 / 200 * 100 = 2.5 percent.
    if (totalCount > 0)
        rank +=
            "(" + FixedText(static_cast<float>(myInfo.rank) / static_cast<float>(totalCount) * 100, 2) + "%)";
    MyCurrRankInfo.ShowGrade(PVPDataManager::rankgrade);
    MyCurrRankInfo.Rank->SetText(myInfo.rank != 0 || myInfo.score != 0 ? rank : "Not participating");
    MyCurrRankInfo.Score->SetText(ScoreText(myInfo.score) + "minute");
    MyCurrRankInfo.WinRate->SetText(NumberText(myInfo.wins) + "Win" + LossesText(myInfo.total, myInfo.wins) +
                                    "Lose");
    MyCurrRankInfo.WinningStreak->SetText(NumberText(myInfo.still_win) + "Times");
}

void PVPMainPanelManager::SetLastRankInfo() {
    // A last rank below 1 means no result for last week, so placeholders appear and no award is
    // looked up.
    const bool joined = myInfo.lastRank >= 1;
    lastTypeText->SetText(joined ? GradeName(myInfo.lastLevel) : "Not participating");
    lastRankText->SetText(joined ? NumberText(myInfo.lastRank) + "th" : "-th");
    lastScoreText->SetText(joined ? ScoreText(myInfo.lastScore) + "minute" : "-Score");
    diamondNumText->SetText(
        NumberText(joined ? PVPDataManager::AwardOf(myInfo.lastLevel, myInfo.lastRank) : 0));
    notJoinTip->SetOn(!joined);
    lastAward->SetOn(joined);
}

// ---- The time until the settlement

void PVPMainPanelManager::CalculateTime() {
    constexpr int kLastSecond = 23 * 3600 - 1;  // 22:59:59
    const DateTime now = TimeDataManager::NowTime().shown;
    DateTime end = now.Date().AddDays(DaysToSunday(now)).AddSeconds(kLastSecond);
    // On a Sunday after 22:59:59 the end already lies behind, so next week's counts. At 23:10:00
    // that leaves 6 days, 23 hours, 49 minutes and 59 seconds, the last of which go to
    // timeCountDown.
    if (end < now) end = end.AddDays(7);
    const TimeSpan rest = end - now;
    day = rest.Days();
    hour = rest.Hours();
    min = rest.Minutes();
    timeCountDown = static_cast<float>(std::fmod(rest.TotalSeconds(), 60));
}

void PVPMainPanelManager::UpdateTimeShow() {
    timeCountDown -= Time::RealDelta();
    // Only the seconds are counted down here. Once they run out, all parts are taken from the
    // clock again, so frame times can't add up to a drift.
    if (timeCountDown < 0) CalculateTime();
    TimeCountDown->SetText("Settlement time remaining:" + (day > 0 ? NumberText(day) + "Day" : "") +
                           (hour > 0 ? NumberText(hour) + "Hour" : "") + NumberText(min) + "Min");
}

// ---- Buttons

void PVPMainPanelManager::RankInfoBtn(int i) {
    PVPPlayerInfoManager::OnShow(rankList[i]);
    ShowPanel(PanelName::PVPPlayerInfo_Window);
}

void PVPMainPanelManager::ADDChanllageNum(int num) { ChallengeNum = PVPDataManager::AddChallenges(num); }

void PVPMainPanelManager::BtnReady() {
    if (RefuseOffline()) return;
    ChallengeNum = PVPDataManager::ReadChallengeNum();
    if (ChallengeNum < 1) return buyChallengeWindow->OnShow();
    // Must be set before the panel opens, which builds the player's side from it when drawn.
    PVPReadyFightManager::PVPFightList = UIGameManager::Instance()->ToPlayRole;
    ShowPanel(PanelName::PVPReadyFightPanel);
}
