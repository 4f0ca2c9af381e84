/*
 * Settles a won battle, from the experience to the goods. The constructor notes the stage and the
 * team as they are before any reward. Begin then books the win and gives experience, CheckGetStar
 * counts the stars, and Finish moves the story on and grants the goods by kind. CheckGetStar has
 * to run before Finish, because it stores the stars under CurrentLevel, which Finish may raise.
 * What was granted stays in the object's lists and flags, where GrantAgain finds it for a second
 * helping.
 */
#include "stages/Settlement.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/rows/ZectersData.h"
#include "events/AchievementDataManager.h"
#include "events/VipTowerSys.h"
#include "events/missions/ui/EpicMissionManager.h"
#include "events/ui/MonthCardDemoManager.h"
#include "gear/cards/CardDataManager.h"
#include "heroes/RoleDataManager.h"
#include "hub/ui/MainPanelManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/PSTDataManager.h"
#include "modes/PrisonMissions.h"
#include "modes/WorldBoss.h"
#include "net/SendData.h"
#include "recharge/ui/AdsSkinManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/TipsWindow.h"
#include "stages/MapDataManager.h"
#include "stages/StageEntry.h"
#include "stages/ui/PrizeUI.h"
#include "stages/ui/SuccessManager.h"
#include "stages/ui/WSweepManager.h"

using enum FROMTYPE;
using Chase = ChaseOrders;

namespace {

constexpr int kReportChance = 10;  ///< percent of the wins after which the player's stock is reported

// Both bounds belong to the range, here and in IsFragment.
bool IsEquipment(int id) { return id >= 6001 && id <= 6500; }
bool IsFragment(int id) { return id >= 2001 && id <= 2999; }

// Null when the id isn't a known item.
Shared<HeroData> HeroOfFragment(int id) {
    auto fragment = ItemDataManager::Instance()->getItemInfo(id);
    return fragment ? ItemDataManager::Instance()->getRoleOfDebris(fragment) : nullptr;
}

// Moves on only from the step `from`, so later wins don't push the tutorial further: Teach12 goes
// from 2 to 3 once and then stays.
void MoveTutorialOn(const char* key, int from) {
    if (MainPanelManager::GetTutorial(key) == from) MainPanelManager::SetTutorial(key, from + 1);
}

// `once` lives until the function ends and so spans all the rows.
void GrantRows(const List<MapDropThings>& rows, OUTPUTTYPE source) {
    SaveBatch once;
    for (const MapDropThings& row : rows) UIGameManager::AddAllData(row.ID, row.Num, source, 1, true);
}

// Reading the ad trial's flag also clears it, so the leader is swapped only once. The leader is a
// reference into FightRoleList: the hero on trial in the first place gives way to the one in the
// role list with the same base id.
void EndTrials() {
    if (std::exchange(AdsSkinManager::IsTryRole_Ads, false)) {
        Ref<RoleDataManager> roles = RoleDataManager::Instance();
        if (auto& leader = roles->FightRoleList[0]) leader = roles->FindRoleInRolelist(leader->BaseID());
    }
    MonthCardDemoManager::IsTryHero = false;
}

}  // namespace

// The stage is looked up once, so the rewards still belong to the stage that was fought after
// Finish has raised CurrentLevel.
Settlement::Settlement(FROMTYPE kind)
    : kind(kind),
      FightMapData(MapDataManager::getMapData(UIGameManager::CurrentLevel)),
      ShowPlayerUI(PlayerDataManager::Instance()->Player) {
    SaveOriginalData();
}

// Must run before JustAddExp, since it notes level and experience as they were. An empty place
// gets an empty Fighter, so places match those of the team, and the list is brought to kTeamSize.
void Settlement::SaveOriginalData() {
    for (const auto& hero : RoleDataManager::Instance()->FightRoleList)
        ShowUIRoleList.push_back(hero ? Fighter{hero, hero->Level, hero->RoleExp} : Fighter{});
    ShowUIRoleList.resize(RoleDataManager::kTeamSize);
}

// Story stages and 萨蕾丝 have no source of their own and share 副本.
OUTPUTTYPE Settlement::GetOutputType() const {
    switch (kind) {
        case 监狱:
            return OUTPUTTYPE::宇宙监狱;
        case 火花塔:
            return OUTPUTTYPE::火花塔;
        case 兹芮:
            return OUTPUTTYPE::兹芮副本;
        case 海尔沃:
            return OUTPUTTYPE::海尔沃副本;
        case 无限挑战:
            return OUTPUTTYPE::无限挑战;
        case 冥渊兽挑战:
            return OUTPUTTYPE::世界boss副本;
        case 昆默:
            return OUTPUTTYPE::昆默副本;
        case 卓瑞斐:
            return OUTPUTTYPE::卓瑞斐副本;
        default:
            return OUTPUTTYPE::副本;
    }
}

// The same four kinds that reach GrantPlot through the default branch of AddPriceData.
bool Settlement::IsPlot() const {
    return kind == 普通副本 || kind == 萨蕾丝 || kind == 海尔沃 || kind == 昆默;
}

// The VIP factor applies to the stage's money only, not to the coins picked up. Money of 100 at a
// factor of 1.5 with 30 coins gives 180.
int Settlement::Gold() const {
    float stageGold = static_cast<float>(FightMapData->Money) * VipTowerSys::GetVipBouns().coinMulitple;
    return ToInt(stageGold + static_cast<float>(PlayerManager::coins));
}

// ---- before the stars -------------------------------------------------------------------------

void Settlement::Begin() {
    RecordEpicMission();
    RunModeHooks();
    // A chase order is paid for when it is won, by adding a negative amount, and it gives no
    // experience.
    if (kind == 无限挑战) {
        ItemsManager::AddItemsInCache(Chase::currentCostType, -Chase::currentLevelCost, OUTPUTTYPE::不发送,
                                      true);
        Chase::OnSuccess();
    } else {
        JustAddExp();
    }
    MoveTutorialOn("Teach12", 2);
    MoveTutorialOn("Teach11", 0);
}

// Only the three kinds in the list count for these missions; the others pass without a match.
void Settlement::RecordEpicMission() const {
    using Mode = EPIC_MISSION_CONDITION_TYPE;
    for (auto [from, mode] :
         {std::pair(监狱, Mode::宇宙监狱), {冥渊兽挑战, Mode::冥渊兽}, {火花塔, Mode::火花塔}})
        if (kind == from) EpicMissionManager::RecordMissionProgress(EPIC_MISSION_TYPE::通关, mode, 0);
}

// Books the win with the mode's own services, before Finish grants any goods. Kinds that aren't
// listed have nothing to book at this point.
void Settlement::RunModeHooks() const {
    switch (kind) {
        case 监狱:
            PrisonMissions::OnSuccess();
            break;
        case 萨蕾丝:
            WSweepManager::ReduceRemainNum();
            break;
        case 兹芮:
            TrialAttempts::OnSuccess();
            TrialHeroes::SaveCanntUseRoleId();
            break;
        case 冥渊兽挑战:
            WorldBossTeam::OnSuccess();
            WorldBoss::OnSuccess();
            break;
        case 卓瑞斐:
            CapsuleStories::OnSuccess();
            CapsuleBox::OnSuccess();
            break;
        default:
            break;
    }
}

// Each hero gets the full amount; it isn't shared out. Experience is added before LevelUp, which
// needs the new total. The player's own experience is given without the VIP factor.
void Settlement::JustAddExp() const {
    int exp = ToInt(static_cast<float>(FightMapData->RoleExp) * VipTowerSys::GetVipBouns().expMulitple);
    for (const Fighter& fighter : ShowUIRoleList) {
        if (!fighter.hero || UIGameManager::CannotGetExp.Contains(fighter.hero->BaseID())) continue;
        RoleDataManager::Instance()->AddExp(fighter.hero, exp, false);
        RoleDataManager::Instance()->LevelUp(fighter.hero, false);
    }
    UIGameManager::SetPlayData(FightMapData->PlayerExp, false);
}

// Takes one star off kTopStars for each fallen hero and notes who fell in the Fighter.
int Settlement::CheckGetStar() {
    List<Ref<Player>> actors =
        PlayerManager::Instance ? PlayerManager::Instance->roleList : List<Ref<Player>>();
    // `place` counts only filled places, because empty ones have no actor. In a team of hero, gap,
    // hero, the third place is matched with actor 1. A hero without a matching actor costs no
    // star.
    int stars = StageEntry::kTopStars, place = 0;
    for (Fighter& fighter : ShowUIRoleList) {
        if (!fighter.hero || !actors.HasIndex(place)) continue;
        const Ref<Player>& actor = actors[place++];
        // An actor that no longer exists counts as fallen, and testing that first keeps its health
        // from being read.
        fighter.isDead = !actor || actor->roleInfo->CurHp <= 0;
        if (fighter.isDead) stars--;
    }
    PlayerDataManager::Instance()->setLevelStar(std::to_string(UIGameManager::CurrentLevel), stars,
                                                UIGameManager::tollgateMode);
    return stars;
}

// ---- after the stars --------------------------------------------------------------------------

void Settlement::Finish() {
    // Moves on to the next stage only below the highest one reached: from 12 with a MaxScene of
    // 30, the stage becomes 13. On the highest stage it stays.
    if (UIGameManager::CurrentLevel < ShowPlayerUI.MaxScene)
        PlayerDataManager::Instance()->setCurrentMaxLevelInCache(++UIGameManager::CurrentLevel);
    AddPriceData();
    EndTrials();
    SendData::SendDatas(kReportChance);
    StageEntry::SendPlayLog(kind, true);
}

void Settlement::SetPlayerGold() const {
    ItemsManager::AddItemsInCache(AllItems::Gold, Gold(), GetOutputType());
}

// Chase orders pay goods but no stage gold. Every other kind gets the gold first and then the
// goods of its own branch. The rolled lists are stored before they are granted, so that what is
// shown is exactly what was given.
void Settlement::AddPriceData() {
    if (kind != 无限挑战) SetPlayerGold();
    switch (kind) {
        case 监狱:
            return GrantPrison();
        case 火花塔:
            return GrantTower();
        case 兹芮:
        case 卓瑞斐:
            ZirelLevelDropList = RollDropsWithFragments();
            return GrantRows(ZirelLevelDropList, OUTPUTTYPE::兹芮副本);
        case 冥渊兽挑战:
            GrimvorLevelDropList = RollDropsWithFragments();
            return GrantRows(GrimvorLevelDropList, OUTPUTTYPE::世界boss副本);
        case 无限挑战:
            SuccessManager::ChallengeTowerDropList = Chase::GetCTDropThings(Chase::currentSelectLevel);
            return GrantRows(SuccessManager::ChallengeTowerDropList, OUTPUTTYPE::无限挑战);
        default:
            return GrantPlot();
    }
}

// The order matters: SetFirstSuccessPrice decides IsFirstDropRole, which the choice of CallRole
// and the fragment roll below depend on.
void Settlement::GrantPlot() {
    UIGameManager::IsSuccessPanel = UIGameManager::IsSweep = true;
    int rows = 0;
    UIGameManager::UpdateDropThing({}, FightMapData, rows, NewDropList, true, IsGetNewEqu);
    SetFirstSuccessPrice();
    // The hero to present belongs to the first-clear fragments if there were any, otherwise to the
    // stage's usual fragments.
    CallRole = HeroOfFragment(IsFirstDropRole ? FightMapData->Firstdrop : FightMapData->DropDebrisID);
    if (!IsFirstDropRole)
        MDebug::Log("首次不是碎片，直接判断是否获取碎片");
    else
        MDebug::Log("首次是碎片,判断是否相等相等则在判断获取碎片");
    // If the first prize was fragments of another hero, the usual fragments are skipped for this
    // win, so all the fragments belong to CallRole.
    if (!IsFirstDropRole || FightMapData->DropDebrisID == FightMapData->Firstdrop) SetHeroFragmet();
    // The hint waits until the goods are shown.
    TipsWindow::Instance()->OpenEquWindow(false, nullptr);
}

// Paid once per stage, as a stored key marks it. The key holds MapID, so a story stage and its
// elite row each have their own prize. An id of 0 means that the stage has none.
void Settlement::SetFirstSuccessPrice() {
    std::string key = FristSuccess + std::to_string(FightMapData->MapID);
    Array<int, 2> prize = MapDataManager::getFirstDrop(FightMapData->MapID);
    int id = prize[0];
    if (id == 0 || MPlayerPrefs::HasKey(key)) return MDebug::Log("没有首次奖励");
    FristSuccessItem = prize;
    MPlayerPrefs::SetInt(key, 1);
    // Equipment is made as a single piece and checked for being new, so the count shown is set to
    // 1 whatever the table says.
    if (IsEquipment(id)) {
        Ref<EquipmentDataManager> equipment = EquipmentDataManager::Instance();
        auto piece = equipment->CreateEquipmentInCache(id, 1, true, 1);
        equipment->AddToPackage(piece, false);
        equipment->CheckNewEqu(piece, IsGetNewEqu);
        FristSuccessItem[1] = 1;
    } else {
        UIGameManager::AddAllData(id, prize[1], OUTPUTTYPE::副本, 1, true);
    }
    IsFirstDropRole = IsFragment(id);
    MDebug::Log(IsFirstDropRole ? "首次是碎片" : "首次不是是碎片");
}

// The fragments are granted only while the stage has wins left today, and a win is spent only when
// the roll gave some. HeroFragmentCount keeps the roll even when nothing is granted, so
// IsNormalGetFragment is what tells whether they were received.
void Settlement::SetHeroFragmet() {
    HeroFragmentCount = MapDataManager::getDebrisNum(FightMapData);
    IsNormalGetFragment = HeroFragmentCount > 0 && StageEntry::WinsLeft(FightMapData) > 0;
    if (!IsNormalGetFragment) return;
    MapDataManager::setDropTimes(FightMapData, true, UIGameManager::tollgateMode);
    ItemsManager::AddItemsInCache(FightMapData->DropDebrisID, HeroFragmentCount, GetOutputType());
}

// Repeats the drops that GrantPlot noted, so it gives nothing before that. It adds a single
// fragment however many were rolled, spends none of the day's wins and leaves out the first-clear
// prize. The list is a copy, so NewDropList stays as it was.
List<MapDropThings> Settlement::GrantAgain() const {
    List<MapDropThings> rows = NewDropList;
    if (IsNormalGetFragment) rows.push_back({FightMapData->DropDebrisID, 1});
    GrantRows(rows, OUTPUTTYPE::不发送);
    return rows;
}

// The panel gets one card per row, while the package gets as many separate cards as the row
// counts: a row of three shows one and stores three.
void Settlement::GrantPrison() {
    Ref<CardDataManager> cards = CardDataManager::Instance();
    CardDropList = MapDataManager::getDropItem(FightMapData);
    for (const MapDropThings& row : CardDropList) {
        ShowCardList.push_back(cards->CreateCard(row.ID, row.Quality, false));
        for (int i = 0; i < row.Num; i++) cards->AddCardToPackage(cards->CreateCard(row.ID, 1, true));
    }
    // Prison fragments don't use the daily count that SetHeroFragmet checks.
    HeroFragmentCount = MapDataManager::getDebrisNum(FightMapData);
    if (HeroFragmentCount > 0)
        ItemsManager::AddItemsInCache(FightMapData->DropDebrisID, HeroFragmentCount, GetOutputType());
    AchievementDataManager::Instance()->CountFinishPrisionTimes();
    AchievementDataManager::Instance()->FinishLevel(JourneyLevel::Prison, 0);
}

// CompleteLevel comes last, after the awards have been read and granted by CurrentTower, so
// nothing it changes can affect this win's prizes.
void Settlement::GrantTower() {
    const PSTData& tower = PSTDataManager::Instance()->TowerList[PSTDataManager::CurrentTower];
    AwardBox = tower.AwardBox;
    AwardHonorCoin = tower.AwardHonorCoin;
    ZecterPriceList = PSTDataManager::Instance()->getDropZecter(PSTDataManager::CurrentTower);
    MDebug::Log("火花塔掉落变身器 ： " + std::to_string(ZecterPriceList.Count()));
    for (const auto& zecter : ZecterPriceList)
        UIGameManager::AddAllData(zecter->ID, 1, GetOutputType(), zecter->Quality, true);
    ItemsManager::AddItemsInCache(AllItems::荣誉币, AwardHonorCoin, GetOutputType());
    UIGameManager::AddAllData(AwardBox, 1, GetOutputType(), 1, true);
    AchievementDataManager::Instance()->CountFinishPSTowerTimes();
    AchievementDataManager::Instance()->FinishLevel(JourneyLevel::SparkTower, 0);
    PSTDataManager::Instance()->CompleteLevel();
}

// Adds the fragments to the stage's drops so that each is granted and shown in one row. If the
// drops already hold 2 of the same id and 3 are rolled, that row becomes 5; otherwise a new row is
// added. A roll below 1 leaves the drops as they are.
List<MapDropThings> Settlement::RollDropsWithFragments() const {
    List<MapDropThings> rows = MapDataManager::getDropItem(FightMapData);
    int id = FightMapData->DropDebrisID, fragments = MapDataManager::getDebrisNum(FightMapData);
    if (fragments < 1) return rows;
    auto row = std::ranges::find(rows, id, &MapDropThings::ID);
    if (row == rows.end())
        rows.push_back({id, fragments});
    else
        *row = {id, row->Num + fragments};
    return rows;
}
