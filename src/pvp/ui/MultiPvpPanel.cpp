/*
 * Runs the home panel of 3v3: the ranking, the player's wins and losses, the boxes earned by wins
 * and the time left in the week. The reply with the ranking also fills MyRankData, the shared
 * record from which tier, boxes, losses and the limit of fights are worked out; which boxes were
 * opened is kept apart, in the saved preferences. Draw chooses between the weekday and the weekend
 * view. BtnReady asks for an opponent, and DealServerUserData stores the answer before it opens
 * the choice of heroes.
 */
#include "pvp/ui/MultiPvpPanel.h"

#include "engine/storage/Preferences.h"
#include "hub/TutorialStepAnaly.h"
#include "items/Deals.h"
#include "items/GoodsInfo.h"
#include "items/ui/ItemGrid.h"
#include "pvp/MultiPVPManager.h"
#include "pvp/PVPDataManager.h"
#include "pvp/ui/InfoWindows.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

using namespace PvpViews;

namespace {

constexpr int kMostWins = 10, kMostLosses = 3;  // on a weekday
// The last box asks for the most wins a weekday allows, so raising kMostWins moves that box too.
constexpr Array<int, MultiPvpPanel::kBoxes> kWinsForBox{{2, 4, 7, kMostWins}};

List<GoodsInfo> GoodsOfBox(int box) {
    using A = AllItems;
    static const List<List<GoodsInfo>> goods{
        {{A::Gold, 2000, 1}, {A::SeniorChip, 20, 1}, {A::HonorCurrency, 100, 1}},
        {{A::Gold, 4000, 1}, {A::SeniorChip, 30, 1}, {A::HonorCurrency, 200, 1}},
        {{A::Diamond, 50, 1}, {A::SeniorChip, 300, 1}, {A::HonorCurrency, 400, 1}},
        {{A::Diamond, 100, 1}, {A::SeniorChip, 400, 1}, {A::HonorCurrency, 800, 1}}};
    return goods[box];
}

// Widened before the subtraction, so that no pair of numbers from the server can overflow an int.
int64_t Losses() { return int64_t{MultiPvpPanel::MyRankData.total} - MultiPvpPanel::MyRankData.wins; }
bool IsEarned(int box) { return MultiPvpPanel::MyRankData.wins >= kWinsForBox[box]; }

}  // namespace

FIELDS(MultiPvPCell, Component) {
    FIELD(stars);
    FIELD(roles);
    FIELD(Infos);
    FIELD(winCount);
    FIELD(vipLevel);
    FIELD(BG);
    FIELD(headBox);
    FIELD(FirstTag);
    FIELD(rankTag);
}

void MultiPvPCell::Show(const UserData& entry) {
    ShowHead(Infos->HeadImage, entry.baseData.icon);
    ShowVip(headBox, vipLevel, entry.baseData.vipLevel);
    BG->SetSprite(LineOf(entry.baseData.vipLevel));
    Infos->Name->SetText(NameText(entry.baseData.PlayerName));
    Infos->Rank->SetText(NumberText(entry.rank));
    winCount->SetText("Win:" + NumberText(entry.wins));
    // The row has no labels for hero levels, hence the empty list.
    ShowTeam(entry.pvpData, roles, stars, {}, Unknown::Placeholder);
    FirstTag->SetOn(entry.rank == 1);
}

FIELDS(MultiPvpPanel, BasePanel<MultiPvpPanel, PvpHomePanel>) {
    FIELD(Cell);
    FIELD(CellParent);
    FIELD(TimeCountDown);
    FIELD(detailUI);
    FIELD(awardUI);
    FIELD(rongyaoAward);
    FIELD(AwardCells);
    FIELD(winTag);
    FIELD(rankTag);
    FIELD(rankSign);
    FIELD(MyWinSlider);
    FIELD(failImage);
    FIELD(NormalUI);
    FIELD(RongyaoUI);
    FIELD(weekWin);
    FIELD(RankTitle);
    FIELD(title);
    FIELD(BoxImage);
    FIELD(BoxNormal);
    FIELD(BoxHightlight);
    FIELD(BoxOpened);
    OPERATION(BtnReady);
    OPERATION(BtnTsetReady);
    OPERATION(GetBoxItem);
    OPERATION(ShowDetail);
    OPERATION(CloseDetail);
    OPERATION(ShowAward);
    OPERATION(CloseAward);
    OPERATION(ShowRongyaoAward);
    OPERATION(CloseRongyaoAward);
}

void MultiPvpPanel::_Awake() {
    auto bind = [this](Ref<Object> cell) {
        Ref<MultiPvPCell> row = cell->Get<MultiPvPCell>();
        // The index is read before push_back and so is the row's own; RankInfoBtn uses it on
        // Ranklist.
        row->Infos->Btn->onClick.Add(this, [this, i = PlayerInfo.Count()] { RankInfoBtn(i); });
        PlayerInfo.push_back(row);
        cell->SetOn(false);
    };
    CreatBackpackCell(Cell, CellParent, 0, kTopTen, 1, bind, "Cell");
    // The cells run on through all boxes. With three goods to a box, cells 0 to 2 belong to the
    // first and 3 to 5 to the second.
    int cell = 0;
    for (int box = 0; box < kBoxes; box++)
        for (const GoodsInfo& good : GoodsOfBox(box)) AwardCells[cell++]->Show(good);
}

void MultiPvpPanel::AskService() {
    // During the tutorial no ranking is requested and no waiting sign appears.
    if (!TutorialStepAnaly::TutorialPlaying) {
        if (!isAnswered) ShowWaiting(true);
        PVPDataManager::getMultiPvpRank(
            kTopTen, Weak(this, [this](const std::string& reply) { DealServerRankList(reply); }));
    }
    MultiPVPManager::Instance->ClearData();
}

void MultiPvpPanel::_OnDisable() {
    // These views lie on top of the panel and would still be open the next time it is shown.
    for (Ref<Object> view : {detailUI, awardUI, rongyaoAward}) view->SetOn(false);
}

// ---- The list

void MultiPvpPanel::DealServerRankList(const std::string& reply) {
    MDebug::Log("下载排行榜" + reply);
    if (!Owner().IsOn()) return;
    Shared<ServerJsonArray> board = ServerJsonArray::Parse(reply);
    const bool readable = board && board->status != 0;
    // In a list these words could be a player's name.
    auto says = [&](const char* word) {
        return (readable ? board->msg : reply).find(word) != std::string::npos;
    };
    // A refusal by the service ends the visit here, before anything of the reply is taken over.
    if (says("YouAreOnTheBlacklist")) return Leave(kBlacklisted);
    if (says("YourVersionIsTooLow")) return Leave("Game version too low");
    MDebug::Log("RankListValue:" + reply);
    // After one good reply a bad one changes nothing. A bad first reply goes on to empty the rows
    // and end the waiting, but leaves MyRankData as it was.
    if (!readable && isAnswered) return;
    isAnswered = readable;
    if (readable)
        MyRankData = board->myInfo;
    else
        MDebug::LogError("3v3初始化玩家数据的时候出错，3v3排行榜数据有问题，请检查!");
    ShowRows(readable ? board->list : List<UserData>());
    ShowWaiting(false);
}

void MultiPvpPanel::ShowRows(List<UserData> entries) {
    // Sorting comes before the cut, which would otherwise drop good ranks from an unsorted reply.
    SortByRank(entries);
    entries.resize(std::min(entries.size(), PlayerInfo.size()));
    // The same order and length as the rows shown, so a row's index finds its player in
    // RankInfoBtn.
    MultiPVPManager::Instance->Ranklist = entries;
    for (int i = 0; i < PlayerInfo.Count(); i++) {
        PlayerInfo[i]->Owner().SetOn(entries.HasIndex(i));
        if (!entries.HasIndex(i)) continue;
        PlayerInfo[i]->Show(entries[i]);
        // Ranks count from 1, sprites from 0. Ranks past the last sprite share it: with four
        // sprites, rank 9 takes index 3. A rank of 0 takes the first.
        PlayerInfo[i]->rankTag->SetSprite(rankTag[std::clamp(entries[i].rank, 1, rankTag.Count()) - 1]);
    }
}

void MultiPvpPanel::RankInfoBtn(int i) {
    // Set before ShowPanel, as the window reads it when it is enabled.
    MultiPVPPlayerInfoManager::gamedata = MultiPVPManager::Instance->Ranklist[i];
    ShowPanel(PanelName::MultiPVPPlayerInfo_Window);
}

// ---- The player's wins

int MultiPvpPanel::TierOf(int wins) {
    // Counts the thresholds reached, without that of the last box: 1 win gives 0, 2 give 1, 4 give
    // 2, and 7 or more give 3, the highest tier.
    return static_cast<int>(
        std::count_if(kWinsForBox.begin(), kWinsForBox.end() - 1, [&](int need) { return wins >= need; }));
}

void MultiPvpPanel::Draw() {
    CalculateTime();
    // Brings getInfo up to date for ShowBoxes further down.
    ReadGet();
    const bool weekend = PVPDataManager::IsWeekend();
    NormalUI->SetOn(!weekend);
    RongyaoUI->SetOn(weekend);
    RankTitle->SetText(title[weekend ? 1 : 0]);
    // The weekend view has no limit, losses or boxes to show, just the count of wins.
    if (weekend) return weekWin->SetText(NumberText(MyRankData.wins));
    MyWinSlider->SetValue(static_cast<float>(MyRankData.wins) / kMostWins);
    // With 5 fights and 3 wins the first two marks light up.
    for (int i = 0; i < failImage.Count(); i++) failImage[i]->SetOn(i < Losses());
    rankSign->SetSprite(winTag[TierOf(MyRankData.wins)]);
    ShowBoxes();
}

void MultiPvpPanel::ShowBoxes() {
    for (int box = 0; box < kBoxes; box++) {
        // The flag alone is not enough: a box whose wins are missing is drawn as unearned whatever
        // was saved.
        const bool opened = IsEarned(box) && getInfo[box];
        ShowAtNativeSize(BoxImage[box], (opened          ? BoxOpened
                                         : IsEarned(box) ? BoxHightlight
                                                         : BoxNormal)[box]);
        // An unearned box stays clickable, because GetBoxItem then shows the list of awards.
        BoxImage[box]->Owner().Get<Button>()->SetInteractable(!opened);
    }
}

void MultiPvpPanel::GetBoxItem(int num) {
    if (!IsEarned(num) || getInfo[num]) return ShowAward();
    // Marked as opened before the goods are given, so a second click ends in the branch above and
    // is not paid again.
    SaveGet(num);
    Deals::Give(GoodsOfBox(num), OUTPUTTYPE::TeamPvp);
}

void MultiPvpPanel::ShowAward() { (PVPDataManager::IsWeekend() ? rongyaoAward : awardUI)->SetOn(true); }

void MultiPvpPanel::ReadGet() {
    const std::string saved = MPlayerPrefs::GetString(SAVE_GET_AWARD);
    if (saved.empty()) return;
    const List<std::string> flags = Split(saved, '_');
    // A text shorter than the number of boxes is accepted: "1_0_1" opens the first and third, and
    // the fourth counts as closed.
    for (int box = 0; box < kBoxes; box++) getInfo[box] = flags.HasIndex(box) && flags[box] == "1";
}

void MultiPvpPanel::SaveGet(int index) {
    getInfo[index] = 1;
    List<std::string> flags;
    // All flags are written each time; with the first box alone opened the text is "1_0_0_0".
    for (int flag : getInfo) flags.push_back(NumberText(flag));
    MPlayerPrefs::SetString(SAVE_GET_AWARD, Join(flags, "_"));
}

void MultiPvpPanel::ClearData() {
    getInfo = {};
    MPlayerPrefs::DeleteKey(SAVE_GET_AWARD);
    // Yesterday's wins must not open today's boxes, on a panel that was left open or whose list fails.
    MyRankData = {};
}

// Moves flags once stored under a key for each box into the joined text. The presence of a key is
// enough, its value is not read. The old key is deleted after the new text is written, so a break
// in between repeats the step instead of losing the box.
void MultiPvpPanel::ReadOldData() {
    constexpr int kOldBoxes = 3;
    for (int box = 0; box < kOldBoxes; box++) {
        const std::string key = "MultiBox" + NumberText(box);
        if (!Preferences::Has(key)) continue;
        SaveGet(box);
        Preferences::Delete(key);
    }
}

// ---- The time until the week ends

void MultiPvpPanel::CalculateTime() {
    constexpr int kLastSecond = 24 * 3600 - 1;
    const DateTime now = TimeDataManager::NowTime().shown;
    // The rest of today up to 23:59:59; whole days are counted apart. At 21:30:15 it is 2 hours,
    // 29 minutes and 44 seconds.
    const TimeSpan rest = now.Date().AddSeconds(kLastSecond) - now;
    days_ = DaysToSunday(now);
    hours_ = rest.Hours();
    minutes_ = rest.Minutes();
    // The seconds are not displayed but tell when the shown minute is over, 44 seconds later in
    // that example.
    untilRefresh_ = static_cast<float>(rest.Seconds());
}

void MultiPvpPanel::UpdateTimeShow() {
    untilRefresh_ -= Time::RealDelta();
    // The clock is read again only when the minute has run out; in between a subtraction is
    // enough.
    if (untilRefresh_ < 0) CalculateTime();
    TimeCountDown->SetText("Time：" + (days_ >= 1 ? NumberText(days_) + "day" : "") +
                           (hours_ >= 1 ? NumberText(hours_) + "hour" : "") + NumberText(minutes_) + "分");
}

// ---- Towards a fight

void MultiPvpPanel::BtnReady() {
    if (RefuseOffline() || RefuseWithoutAccount()) return;
    // On weekdays ten wins or three losses end the day's fights; at the weekend neither counts.
    if (!PVPDataManager::IsWeekend() && (MyRankData.wins >= kMostWins || Losses() >= kMostLosses))
        return UIGameManager::CreatTips("Run out of challenges today！");
    ShowWaiting(true);
    PVPDataManager::GetMultiPvpUserData(
        std::clamp(MyRankData.wins, 1, kMostWins),
        WhileShown([this](const std::string& reply) { DealServerUserData(reply); }));
}

void MultiPvpPanel::DealServerUserData(const std::string& reply) {
    ShowWaiting(false);
    const JsonValue data = JsonValue::Parse(reply)["data"];
    // Checked first, as a refused team leaves EnemyData alone, and the rival's name, head and VIP
    // level then stay unchanged too.
    if (!PVPDataManager::ReadOpponent(data, SAVE_KEY_ENUM::pvp3)) return Tell("Failed to get play data!");
    // The "user" entry is itself a text with the player's data and is parsed a second time.
    const PlayerData rival = PlayerData::Parse(data["user"].Text());
    MultiPVPManager& state = *MultiPVPManager::Instance;
    state.EnemyName = rival.PlayerName;
    state.EnemyHead = rival.icon;
    state.EnemyVip = rival.vipLevel;
    ShowPanel(PanelName::MultiPvpHeroPanel);
}
