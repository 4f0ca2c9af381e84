/*
 * Prepares a 1v1: settles on an opponent, shows both teams and what a win or a loss would bring,
 * and then starts the fight. The service offers a list of rivals, from which the one kept from
 * earlier is reused or a new one is drawn. Pressing fight sets yetClick, which blocks further
 * draws, repeated presses and late rival lists while the opponent's team is fetched. That team is
 * compared with the one on screen before the fight is paid for and the level entered. Leaving the
 * panel clears yetClick, so an answer still under way is ignored.
 */
#include "pvp/ui/PVPReadyFightManager.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "net/replies/Reply.h"
#include "pvp/PVPDataManager.h"
#include "pvp/PvpOffers.h"
#include "pvp/ui/PVPBuyChallengeNum.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TeamPower.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

using namespace PvpViews;

FIELDS(PVPFightPlayerClass, Component) {
    FIELD(Tag);
    FIELD(RoleName);
    FIELD(Level);
    FIELD(Star);
    FIELD(ModelParent);
}

void PVPFightPlayerClass::Show(const Shared<HeroData>& hero, int level, int stars) {
    Owner().SetOn(hero != nullptr);
    if (!hero) return;
    Tag->SetSprite(UIGameManager::Instance()->Tags[hero->AttackType]);
    RoleName->SetText(hero->RoleName);
    Level->SetText(HeroViews::LevelText(level));
    ShowStars(Star, stars);
    PanelBase::SetModel(ModelParent, UIGameManager::GetRoleModel(hero->RoleModel));
}

FIELDS(PVPReadyFightClass, Component) {
    FIELD(Name);
    FIELD(Score);
    FIELD(headImage);
    FIELD(headBox);
    FIELD(vipLevel);
    FIELD(userLevel);
    FIELD(FightPlayer);
}

void PVPReadyFightClass::Show(const UserData& player) {
    const PlayerData& profile = player.baseData;
    Owner().SetOn(true);
    ShowHead(headImage, profile.icon);
    ShowVip(headBox, vipLevel, profile.vipLevel);
    userLevel->SetText("level:" + NumberText(profile.Level));
    Name->SetText(NameText(profile.PlayerName.empty() ? player.uid : profile.PlayerName));
    Score->SetText("Integral " + ScoreText(player.score));
    const PvpData& team = player.pvpData;
    for (int slot = 0; slot < FightPlayer.Count(); slot++) {
        // Levels and stars are read at the same index as the ids, so those lists must reach as
        // far. A missing or unknown id hides the slot, and with it what an earlier opponent left
        // there.
        if (team.roleIds.HasIndex(slot) && DataManager::Instance()->Roles.ContainsKey(team.roleIds[slot]))
            FightPlayer[slot]->Show(RoleDataManager::Instance()->FindRoleNotClone(team.roleIds[slot]),
                                    team.roleLvs[slot], team.roleStars[slot]);
        else
            FightPlayer[slot]->Show(nullptr, 0, 0);
    }
}

FIELDS(PVPReadyFightManager, BasePanel<PVPReadyFightManager>) {
    FIELD(MyInfo);
    FIELD(EnemyInfo);
    FIELD(WinScore);
    FIELD(FailScore);
    FIELD(GoldValue);
    FIELD(RemainningChallengeNum);
    FIELD(buyChallengeWindow);
    OPERATION(BtnOfFindEnemy);
    OPERATION(BtnOfFight);
}

void PVPReadyFightManager::AskService() {
    if (!yetClick) RequestSeverUserList();
}

void PVPReadyFightManager::Draw() {
    InitMyInfo();
    ChallengeNum = PVPDataManager::ReadChallengeNum();
    RemainningChallengeNum->SetText(NumberText(ChallengeNum));
}

void PVPReadyFightManager::InitMyInfo() {
    // Put into the form of a list entry, so that both sides are shown by the same code. Empty
    // places in PVPFightList are skipped.
    UserData me{LTolvane::Instance()->UID(), PlayerDataManager::Instance()->Player};
    me.baseData.vipLevel = VipTowerSys::VipLevel();
    me.score = myRankInfo.score;
    for (auto& hero : PVPFightList)
        if (hero) me.pvpData.Add(*hero);
    MyInfo->Show(me);
}

void PVPReadyFightManager::FailDownload() {
    yetClick = false;
    ShowWaiting(false);
    Tell(
        "Fail to get battle data, \nPlease check the network connection or try again later! \n[Error "
        "code:10005]",
        [] { UIManagerBase::Instances->OpenPanel(PanelName::PVPMainPanel, true, true); });
}

// ---- Choosing the opponent

void PVPReadyFightManager::RequestSeverUserList() {
    EnemyUID = PVPDataManager::ReadEnemyUID();
    if (!isAnswered) ShowWaiting(true);
    PVPDataManager::GetPvpUserList(Weak(this, [this](const std::string& reply) {
        // While a fight is being prepared the list must stay, as CurrentEnemyId points into it.
        if (Owner().IsOn() && !yetClick) DealServerUserList(reply);
    }));
}

void PVPReadyFightManager::DealServerUserList(const std::string& userListData) {
    MDebug::Log("下载玩家数据" + userListData);
    Shared<ServerJsonArray> offer = ServerJsonArray::Parse(userListData);
    List<UserData> rivals = offer && offer->status != 0 ? offer->list : List<UserData>();
    // The player's own entry is removed, so nobody is drawn against himself.
    std::erase_if(rivals, [me = LTolvane::Instance()->UID()](const UserData& entry) {
        if (entry.uid == me) MDebug::Log("剔除重复的uid", me);
        return entry.uid == me;
    });
    // A failed reply and an empty list are treated alike. Past this line offer can't be null,
    // since rivals would then be empty.
    if (rivals.empty()) return isAnswered ? void() : FailDownload();
    userDataList = rivals;
    myRankInfo = offer->myInfo;
    isAnswered = true;
    const auto kept = std::ranges::find(userDataList, EnemyUID, &UserData::uid);
    // The ids 0 and -1 count as no kept opponent. One who is no longer in the list is replaced as
    // well.
    if (EnemyUID != "0" && EnemyUID != "-1" && kept != userDataList.end()) {
        CurrentEnemyId = static_cast<int>(kept - userDataList.begin());
        InitFindEnemy(*kept);
    } else {
        // This draw costs no gold; InitFindEnemy then sets the price of the next one.
        NeedGold = 0;
        BtnOfFindEnemy();
    }
    ShowWaiting(false);
}

void PVPReadyFightManager::InitFindEnemy(const UserData& data) {
    SetEnemyInfo(data);
    NeedGold = PVPDataManager::ReadGold();
    GoldValue->SetText(NumberText(NeedGold));
    CalculateScore(myRankInfo.score, data.score);
}

void PVPReadyFightManager::SetEnemyInfo(const UserData& data) { EnemyInfo->Show(data); }

void PVPReadyFightManager::BtnOfFindEnemy() {
    if (userDataList.empty() || yetClick || !Deals::Buy(PvpOffers::Opponent(NeedGold))) return;
    int drawn = Random::Range(0, userDataList.Count());
    // Avoids the same opponent twice in a row. With 2 current, a draw of 2 becomes 1; with 0
    // current, 0 becomes 1. If there is just one rival, min(1, 0) keeps 0.
    if (drawn == CurrentEnemyId) drawn = drawn > 0 ? drawn - 1 : std::min(1, userDataList.Count() - 1);
    CurrentEnemyId = drawn;
    EnemyUID = userDataList[drawn].uid;
    PVPDataManager::SaveEnemyUID(EnemyUID);
    InitFindEnemy(userDataList[drawn]);
}

void PVPReadyFightManager::CalculateScore(int myScore, int rivalScore) {
    WinScoreValue = PVPDataManager::CalculatePVPScore(true, myScore, rivalScore);
    LoseScoreValue = PVPDataManager::CalculatePVPScore(false, myScore, rivalScore);
    WinScore->SetText("+" + NumberText(WinScoreValue));
    FailScore->SetText(NumberText(LoseScoreValue));
}

// ---- Into the fight

void PVPReadyFightManager::BtnOfFight() {
    if (yetClick || RefuseWithoutAccount() || RefuseDuringSettlement()) return;
    Ref<UIGameManager> game = UIGameManager::Instance();
    // An id below zero marks an empty place in the team.
    if (std::ranges::any_of(game->ToPlayRoleID, [](int id) { return id < 0; })) return TellOfShortTeam();
    if (PVPDataManager::ReadChallengeNum() < 1) return buyChallengeWindow->OnShow();
    // Set after the checks, so a refusal leaves the buttons working, and before the request, since
    // an answer is ignored while it is false.
    yetClick = true;
    askedAgain_ = false;
    ShowWaiting(true);
    PVPDataManager::SendPlayerData(SAVE_KEY_ENUM::pvp1);
    TeamPower::Send();
    MDebug::LogError("EnemyUID" + EnemyUID);
    AskForTeam();
}

void PVPReadyFightManager::AskForTeam() {
    PVPDataManager::GetPvpUserData(
        EnemyUID, WhileShown([this](const std::string& reply) { DealServerUserData(reply); }));
}

/// Whether the team that the service sent is the one on the screen.
bool PVPReadyFightManager::IsTeamShown() const {
    // Order and length count too: 3, 7, 9 doesn't match 3, 9, 7. ReadOpponent has to run first, so
    // that EnemyData holds the answer.
    const List<int>& shown = userDataList[CurrentEnemyId].pvpData.roleIds;
    return std::ranges::equal(PVPDataManager::EnemyData, shown, {},
                              [](const PVPEnemyData& enemy) { return enemy.roleData->RoleID; });
}

void PVPReadyFightManager::DealServerUserData(const std::string& backStr) {
    MDebug::LogError("下载玩家战斗数据" + backStr);
    if (!yetClick) return;  // the panel was left meanwhile
    const JsonValue data = JsonValue::Parse(backStr)["data"];
    const auto score = strict::Try([&] { return strict::Int(data, "score"); });
    // A score that is missing or no integer ends the attempt, as an unreadable team does. The
    // fight hasn't been paid for at this point.
    if (!score || !PVPDataManager::ReadOpponent(data, SAVE_KEY_ENUM::pvp1)) return FailDownload();
    // A late answer about another opponent, whom it doesn't name. Or this one has chosen other heroes since.
    if (!IsTeamShown() && !std::exchange(askedAgain_, true)) return AskForTeam();
    // A second mismatch also gets here, so the requests can't go round forever.
    ShowWaiting(false);
    // Paid only once the team has arrived. If the purchase is refused, yetClick is cleared so that
    // the player can press again.
    if (!Deals::Buy(PvpOffers::Fight(*score, myRankInfo.score))) {
        yetClick = false;
        return;
    }
    SendPageJumpManager::Instance()->SendPageJump(std::string("PVP战斗场景"));
    enemyScore = *score;
    UIGameManager::Instance()->EnterLevel("PVP", GameType::PVP, true);
}
