/*
 * Shows six leaderboards under three banners, a window for one player of a list, and a daily
 * worship that pays gold. Choosing a banner opens its first list. A list is either drawn from the
 * reply kept for its board or asked of the server, and both ways meet in DealServerData, which
 * parses, keeps and draws it. Boards are numbered from 1, and IndexOf turns that number into the
 * index of the title, the kept reply and the worship count. The worship counts are static and are
 * read from the preferences again before they are used.
 */
#include "pvp/ui/RankPanelManager.h"

#include "engine/ui/Controls.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/ui/HeroViews.h"
#include "items/AllItems.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

using namespace PvpViews;

// The result indexes arrays of kBoards entries, so a board must lie within 1 to 6 before it comes
// here.
static int IndexOf(RANK_TYPE board) { return static_cast<int>(board) - 1; }

static std::string TitleOf(RANK_TYPE board) {
    static const Array<std::string, RankPanelManager::kBoards> titles{
        {"Total diamonds", "Weekly consumption of diamonds", "Qualifying", "Glory war", "Total combat power",
         "Character Combat power"}};
    return titles[IndexOf(board)];
}

// ---- A row

FIELDS(RankRoleInfo, Component) {
    FIELD_OPTIONAL(rank);
    FIELD_OPTIONAL(rankTipImage);
    FIELD(headImage);
    FIELD(rankBg);
    FIELD(name);
    FIELD_OPTIONAL(rankType);
    FIELD(rankScore);
    FIELD(vipLevel);
    FIELD_OPTIONAL(rankImage);
    FIELD_OPTIONAL(MaxRoleImage);
    FIELD_OPTIONAL(MaxRoleLevel);
    FIELD_OPTIONAL(MaxRoleStar);
}

static SpritePtr rankSprite(int level) { return UIGameManager::RankSign(Grade(level)); }

void RankRoleInfo::ShowPlayer(const PlayerData& player, int score, RANK_TYPE board) {
    // Not every head has a picture of this second kind.
    const std::string large = player.icon + "_1";
    // The large picture is only probed. Without it the plain icon is passed on, and ShowHead falls
    // back to its placeholder if that is unknown as well.
    ShowHead(headImage, Assets::GetSprite(large, true) ? large : player.icon);
    ShowVip(rankBg, vipLevel, player.vipLevel);
    name->SetText(NameText(player.PlayerName));
    // A score of 500 reads 1500 on the 1v1 board and 500 on the others.
    rankScore->SetText(board == RANK_TYPE::pvp_1v1 ? ScoreText(score) : NumberText(score));
}

void RankRoleInfo::ShowKind(int grade, RANK_TYPE board) {
    const bool graded = board == RANK_TYPE::pvp_1v1;
    rankImage->Owner().SetOn(graded);
    // Set on the other boards too, where the image is switched off. rankSprite clamps the grade,
    // so any number will do.
    rankImage->SetSprite(rankSprite(grade));
    rankType->SetText(graded ? GradeName(grade) : TitleOf(board));
}

void RankRoleInfo::ShowBestHero(const Role_Info* hero) {
    // The parent is switched for a null hero as well, so that a row which showed a hero before
    // does not keep it.
    MaxRoleImage->Owner().Parent()->SetOn(hero);
    if (!hero) return;
    ShowPicture(MaxRoleImage, HeroIcon(hero->roleId, Unknown::Empty));
    MaxRoleLevel->SetText(HeroViews::LevelText(hero->roleLevel));
    ShowStars(MaxRoleStar, hero->roleQuality);
}

// ---- The lists

FIELDS(RankPanelManager, BasePanel<RankPanelManager>) {
    FIELD(bannerButtons);
    FIELD(bannerMarks);
    FIELD(pvpMarks);
    FIELD(powerMarks);
    FIELD(diamondMarks);
    FIELD(contentName);
    FIELD(myInfo);
    FIELD(theFirst);
    FIELD(Cell);
    FIELD(CellParent);
    FIELD(mobaiMask);
    FIELD(noneDataTip);
    OPERATION(BtnOfSelectBanner);
    OPERATION(BtnOfSlectRankType);
    OPERATION(BtnOfMOBAI);
}

enum Banner { kPvpBanner, kPowerBanner };

void RankPanelManager::BtnOfSelectBanner(int id) {
    beSelectBanner = id;
    for (int banner = 0; banner < bannerButtons.Count(); banner++) {
        // The chosen banner shows its mark in place of its button. The count of the buttons drives
        // the loop, so there must be a mark for each button.
        bannerButtons[banner]->SetOn(banner != id);
        bannerMarks[banner]->SetOn(banner == id);
    }
    // The boards of one banner have consecutive numbers. The first is kept, and the id of a child,
    // 0 or 1, is later added to it. Any banner other than the first two leads to the diamonds.
    beSelectChildBegin = static_cast<int>(id == kPvpBanner     ? RANK_TYPE::pvp_1v1
                                          : id == kPowerBanner ? RANK_TYPE::fighting_power
                                                               : RANK_TYPE::diamond_sum);
    // Has to come last, because it reads both the banner and the first board that were set above.
    BtnOfSlectRankType(0);
}

void RankPanelManager::BtnOfSlectRankType(int id) {
    rankType = static_cast<RANK_TYPE>(beSelectChildBegin + id);
    const auto& marks = beSelectBanner == kPvpBanner     ? pvpMarks
                        : beSelectBanner == kPowerBanner ? powerMarks
                                                         : diamondMarks;
    for (int i = 0; i < marks.Count(); i++) marks[i]->SetOn(i == id);
    // An empty slot means that no usable reply has come yet. Since DealServerData keeps only
    // replies that it could parse, a failed list is asked for again at the next choice.
    if (const std::string known = rankServerJsonString[IndexOf(rankType)]; !known.empty())
        return DealServerData(known);
    // Null marks a list that is still awaited. DealServerData uses this to judge an unreadable
    // reply, and CanWorship refuses as long as it lasts.
    serverData = nullptr;
    ShowWaiting(true);
    SendRankInfo::GetRankData(rankType,
                              Weak(this, [this](const std::string& reply) { DealServerData(reply); }));
}

void RankPanelManager::DealServerData(const std::string& reply) {
    Shared<ServerRankData> board = ServerRankData::Parse(reply);
    // The type is used as an index just below, so anything outside 1 to 6 is treated like a reply
    // that could not be parsed.
    if (board && (board->type < 1 || board->type > kBoards)) board = nullptr;
    // Kept before the test for lateness, so a reply for a list that the player has left still
    // saves the next request.
    if (board) rankServerJsonString[board->type - 1] = reply;
    // A readable reply is late when it names a board other than the chosen one. An unreadable one
    // names none, so it counts as late only if a list is already shown; while one is awaited it is
    // taken as the answer.
    const bool lateForAnotherList = board ? board->type != static_cast<int>(rankType) : serverData != nullptr;
    if (!Owner().IsOn() || lateForAnotherList) return;
    // An empty board takes the place of an unreadable one, so the drawing below runs as usual and
    // shows the first place as vacant.
    serverData = board ? board : MakeShared<ServerRankData>();
    UpdateUI();
    Draw();
    // A reply for another board has returned above, so the waiting window stays until the chosen
    // list arrives.
    ShowWaiting(false);
}

void RankPanelManager::UpdateUI() {
    constexpr int kMostRows = 100;  // the server sends 50
    const List<UserData>& entries = serverData->ranking_info;
    const int rows = std::min(entries.Count(), kMostRows);
    HeroViews::ShowCells(rankInfoFifty, rows, Cell, CellParent, "Cell",
                         Weak(this, [this](int i) { BtnWatchUserInfo(i); }));
    CellParent->GetAbove<ScrollView>()->ScrollToTop();
    contentName->SetText(TitleOf(rankType));
    for (int i = 0; i < rows; i++) {
        RankRoleInfo& row = *rankInfoFifty[i];
        row.rank->SetText(NumberText(i + 1));
        // Rows 0 to 2 have medals of their own, and every later row takes box 3.
        row.rankTipImage->SetSprite(UIGameManager::RankBox(std::min(i, 3)));
        row.ShowPlayer(entries[i].baseData, entries[i].score, rankType);
        row.ShowKind(entries[i].level, rankType);
        // Heroes are matched to rows by position, and their list may be shorter than the ranking.
        // A row without one hides that part.
        row.ShowBestHero(serverData->role_info.HasIndex(i) ? &serverData->role_info[i] : nullptr);
    }
    ShowFirstPlace();
}

void RankPanelManager::ShowOwnRow() {
    constexpr int kLastPlace = 50;
    const MyInfo& mine = serverData->myRank;
    // A copy, so that the VIP level written next does not alter the saved player.
    PlayerData me = PlayerDataManager::Instance()->Player;
    me.vipLevel = VipTowerSys::VipLevel();
    // Places 1 to 50 appear as a number; 0, a negative place or 51 gives the words instead.
    myInfo->rank->SetText(mine.rank >= 1 && mine.rank <= kLastPlace ? NumberText(mine.rank)
                                                                    : "Not on the list");
    myInfo->ShowPlayer(me, mine.score, rankType);
    myInfo->ShowKind(mine.level, rankType);
}

void RankPanelManager::ShowFirstPlace() {
    const List<UserData>& entries = serverData->ranking_info;
    noneDataTip->SetOn(entries.empty());
    if (!entries.empty()) return theFirst->ShowPlayer(entries[0].baseData, entries[0].score, rankType);
    // From here on the list is empty. Portrait, frame, name and score are all written, so nothing
    // of an earlier list remains.
    ShowPicture(theFirst->headImage, HeroIcon(HeroIds::kFirstHero, Unknown::Empty));
    ShowVip(theFirst->rankBg, theFirst->vipLevel, 0);
    theFirst->name->SetText("Vacant Position");
    theFirst->rankScore->SetText("0");
}

void RankPanelManager::BtnWatchUserInfo(int a) {
    // The player and the board are handed over before the window opens, because its _OnEnable
    // reads them.
    RankPlayerInfo::OnShow(serverData->ranking_info[a], rankType);
    ShowPanel(PanelName::RankPlayerInfo_Window);
}

// ---- Worship

bool RankPanelManager::CanWorship() const {
    // The order matters: the list may still be null, and an empty one has no first place to
    // honour. Each board has its own count, so worship on one leaves the other five open.
    return serverData && !serverData->ranking_info.empty() && mobaiNum[IndexOf(rankType)] <= 0;
}

void RankPanelManager::Draw() {
    // The mask depends on the counts, so they are read first. A redraw may also come while no list
    // is there, hence the test before the own row.
    ReadData();
    mobaiMask->SetOn(!CanWorship());
    if (serverData) ShowOwnRow();
}

void RankPanelManager::BtnOfMOBAI() {
    constexpr int kGold = 20000;
    MDebug::Log("膜拜");
    ReadData();  // a new day may have begun
    if (!CanWorship()) return;
    // The count is saved before the gold is given, so a second press finds it at 1 and is turned
    // away.
    SaveMobai(IndexOf(rankType));
    Deals::Give({{AllItems::Gold, kGold, 1}}, OUTPUTTYPE::GameEvent);
}

void RankPanelManager::ReadData() {
    // The six counts are stored as one text in the order of the boards, such as "1_0_0_0_0_0". A
    // part that is missing, unreadable or negative counts as 0, so an empty text means no worship
    // at all.
    const List<std::string> counts = Split(MPlayerPrefs::GetString(SAVE_MOBAI_DATA), '_');
    for (int i = 0; i < kBoards; i++)
        if (!counts.HasIndex(i) || !ParseInt(counts[i], mobaiNum[i]) || mobaiNum[i] < 0) mobaiNum[i] = 0;
}

void RankPanelManager::SaveMobai(int index) {
    // One count goes up but all six are written, so ReadData must have run just before; otherwise
    // outdated counts of the other boards would be stored.
    mobaiNum[index]++;
    List<std::string> counts;
    for (int count : mobaiNum) counts.push_back(NumberText(count));
    MPlayerPrefs::SetString(SAVE_MOBAI_DATA, Join(counts, "_"));
}

// ---- One player

FIELDS(RankPlayerInfo, BasePanel<RankPlayerInfo>) {
    FIELD(head);
    FIELD(vipBoxImage);
    FIELD(rankImage);
    FIELD(userName);
    FIELD(totalNum);
    FIELD(totalName);
    FIELD(vipLevel);
    FIELD(rankType);
    FIELD(headImage);
    FIELD(levelText);
    FIELD(starManager);
}

void RankPlayerInfo::OnShow(const UserData& player, RANK_TYPE board) {
    // The entry is copied, so the window does not depend on the list, which may be replaced by
    // that of another board.
    playerData = player;
    type = board;
}

void RankPlayerInfo::_OnEnable() {
    ShowHead(head, playerData.baseData.icon);
    ShowVip(vipBoxImage, vipLevel, playerData.baseData.vipLevel);
    userName->SetText(NameText(playerData.baseData.PlayerName));
    // A hero that is unknown here leaves its picture blank instead of showing the placeholder.
    ShowTeam(playerData.pvpData, headImage, starManager, levelText, Unknown::Empty);
    totalNum->SetText(NumberText(playerData.score));
    totalName->SetText(TitleOf(type));
    rankImage->SetSprite(rankSprite(playerData.level));
    rankType->SetText(GradeName(playerData.level));
}
