/*
 * Fills the PVP windows that only show something: rewards by grade, a single player of 1v1 or 3v3,
 * and the hall of fame. The two player windows read a static UserData, which has to be set before
 * they open. The hall asks the service for its list, sorts it by rank and pairs entry and box by
 * index; a click on a box uses the same index to pass its player to the 1v1 window.
 */
#include "pvp/ui/InfoWindows.h"

#include "pvp/PVPDataManager.h"
#include "pvp/ui/MultiPvpPanel.h"
#include "sdk/SendRankInfo.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

using namespace PvpViews;

// ---- Grades

FIELDS(PVPRankStepTipsManager, BasePanel<PVPRankStepTipsManager>) { FIELD(steps); }

// Each step shows what rank 1 of its grade earns, the first column of the table: 1000 for grade 0,
// 3500 for grade 4.
void PVPRankStepTipsManager::Draw() {
    for (int grade = 0; grade < steps.Count(); grade++)
        steps[grade]
            ->Find("Card/Prize/Num")
            ->Get<Label>()
            ->SetText(NumberText(PVPDataManager::PVPAward[grade][0]));
}

FIELDS(PVPRewardManager, BasePanel<PVPRewardManager>) {
    FIELD(BtnRankGrade);
    FIELD(RankReward);
    FIELD(rankRulerTip);
    OPERATION(BtnOfSelectGrade);
}

void PVPRewardManager::BtnOfSelectGrade(int id) {
    // An id that Grade() does not give back unchanged is dropped here, before it can index the
    // award table.
    if (id != Grade(id)) return;
    for (int grade = 0; grade < BtnRankGrade.Count(); grade++) BtnRankGrade[grade]->SetOn(grade != id);
    // The labels follow the columns of the table: for id 2 they read 2000, 1000, 500 and 80.
    for (int band = 0; band < RankReward.Count(); band++)
        RankReward[band]->SetText(NumberText(PVPDataManager::PVPAward[id][band]));
    // The lowest grade has none below it and the top one none above, so both get a text of their
    // own; the last branch can then name id - 1 and id + 1.
    if (id == 0)
        rankRulerTip->SetText("Top 20% of this week upgrade to Silver");
    else if (id == PVPDataManager::kTopGrade)
        rankRulerTip->SetText("20% after this week's ranking downgrade to Platinum");
    else
        rankRulerTip->SetText("The top 20% of the week is upgraded to " + GradeName(id + 1) +
                              ", and the last 20% of the rankings are downgraded to " + GradeName(id - 1));
}

// ---- One player

FIELDS(RivalWindow, PanelBase) {
    FIELD(HeadImage);
    FIELD(PlayerName);
    FIELD(RoleHeadImage);
    FIELD(RoleStar);
    FIELD(level);
    FIELD(rankInfo);
}
FIELDS(PVPPlayerInfoManager, BasePanel<PVPPlayerInfoManager, RivalWindow>) {}
FIELDS(MultiPVPPlayerInfoManager, BasePanel<MultiPVPPlayerInfoManager, RivalWindow>) {}

void RivalWindow::ShowRival(const UserData& rival, Unknown unknownHero) {
    ShowHead(HeadImage, rival.baseData.icon);
    PlayerName->SetText(NameText(rival.baseData.PlayerName));
    ShowTeam(rival.pvpData, RoleHeadImage, RoleStar, level, unknownHero);
}

void PVPPlayerInfoManager::_OnEnable() {
    ShowRival(gameData, Unknown::Placeholder);
    rankInfo.ShowGrade(gameData.level);
    rankInfo.Rank->SetText(NumberText(gameData.rank) + "st");
    rankInfo.Score->SetText(ScoreText(gameData.score) + "minute");
    // Losses are not a field of their own here but follow from the fights and the wins.
    rankInfo.WinRate->SetText(NumberText(gameData.wins) + "win" + LossesText(gameData.total, gameData.wins) +
                              "fail");
    rankInfo.WinningStreak->SetText(NumberText(gameData.still_win) + "Times");
}

void MultiPVPPlayerInfoManager::_OnEnable() {
    ShowRival(gamedata, Unknown::Empty);
    // A 3v3 entry gets its sign from the number of wins, not from a grade: 7 wins give tier 3.
    rankInfo.RankSign->SetSprite(UIGameManager::MultiRankSign(MultiPvpPanel::TierOf(gamedata.wins)));
    rankInfo.Rank->SetText(NumberText(gamedata.rank) + " st");
    rankInfo.Score->SetText(NumberText(gamedata.wins) + " times");
}

// ---- The hall of fame

FIELDS(FamousPlayerInfo, Component) {
    FIELD(HeadImage);
    FIELD(headBox);
    FIELD(RankSign);
    FIELD(RankDescrib);
    FIELD(Rank);
    FIELD(Score);
    FIELD(Name);
    FIELD(RoleImage1);
    FIELD(RoleImage2);
    FIELD(RoleImage3);
    FIELD(Btn);
    FIELD(vipLevel);
    FIELD(vipLineBG);
    FIELD(RankBG);
}

void FamousPlayerInfo::Show(const UserData& entry) {
    ShowHead(HeadImage, entry.baseData.icon);
    ShowVip(headBox, vipLevel, entry.baseData.vipLevel);
    ShowPlace(RankBG, vipLineBG, entry);
    RankSign->SetSprite(UIGameManager::RankSign(Grade(entry.level)));
    RankDescrib->SetText(GradeName(entry.level));
    Rank->SetText(NumberText(entry.rank));
    Score->SetText("fraction:" + ScoreText(entry.score));
    Name->SetText(NameText(entry.baseData.PlayerName));
    // A box has no room for stars and levels, hence the two empty lists.
    ShowTeam(entry.pvpData, {RoleImage1, RoleImage2, RoleImage3}, {}, {}, Unknown::Empty);
}

FIELDS(PVPFamousManager, BasePanel<PVPFamousManager>) {
    FIELD(Cell);
    FIELD(CellParent);
}

void PVPFamousManager::InitFamousPlayerBox(int num) {
    CreatBackpackCell(Cell, CellParent, 0, num, 2, [this](Ref<Object> cell) { SetBoxInfo(cell); }, "Cell");
}

void PVPFamousManager::SetBoxInfo(Ref<Object> cell) {
    Ref<FamousPlayerInfo> box = cell->Get<FamousPlayerInfo>();
    // The index is taken before push_back, so it is the place this box is about to get. Taken
    // afterwards, every click would open the next player.
    box->Btn->onClick.Add(this, [this, i = FamousInfo.Count()] { BtnOfFamousPlayerBox(i); });
    FamousInfo.push_back(box);
    // A box stays hidden until InitPlayerListInfo has an entry for it.
    cell->SetOn(false);
}

void PVPFamousManager::AskService() {
    // Once a list has been read, later requests run behind it without covering it.
    if (!isAnswered) ShowWaiting(true);
    RequestServerRankList();
}

void PVPFamousManager::RequestServerRankList() {
    SendRankInfo::GetRankData(RANK_TYPE::pvp_1v1,
                              Weak(this, [this](const std::string& reply) { DealServerRankList(reply); }));
}

void PVPFamousManager::DealServerRankList(const std::string& reply) {
    MDebug::Log("下载名人堂" + reply);
    // The reply may come after the window was closed.
    if (!Owner().IsOn()) return;
    Shared<ServerJsonArray> board = ServerJsonArray::Parse(reply);
    const bool readable = board && board->status != 0;
    // A bad reply does not wipe a list that was read before. As the first reply it goes on, so
    // that the waiting sign is taken away.
    if (!readable && isAnswered) return;
    isAnswered = readable;
    InitPlayerListInfo(board ? board->list : List<UserData>());
    ShowWaiting(false);
}

void PVPFamousManager::InitPlayerListInfo(List<UserData> list) {
    userInfo = std::move(list);
    SortByRank(userInfo);
    // Boxes without an entry are hidden, so a click finds its index within userInfo. Entries
    // beyond the last box are kept but not shown.
    for (int i = 0; i < FamousInfo.Count(); i++) {
        FamousInfo[i]->Owner().SetOn(userInfo.HasIndex(i));
        if (userInfo.HasIndex(i)) FamousInfo[i]->Show(userInfo[i]);
    }
}

void PVPFamousManager::BtnOfFamousPlayerBox(int i) {
    MDebug::Log(i);
    // This goes before ShowPanel, because the window reads the data as it is enabled.
    PVPPlayerInfoManager::OnShow(userInfo[i]);
    ShowPanel(PanelName::PVPPlayerInfo_Window);
}
