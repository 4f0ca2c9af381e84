/*
 * Settles a finished battle and keeps what was granted for the screen that shows it. OfThisWin
 * makes one Settlement per battle order and runs Pay, which takes the price, gives experience,
 * stars, story progress and gold, and leaves the goods to the mode's rules.give. The Grant methods
 * fill NewDropList, CallRole and the fragment fields, which later steps read. A defeat goes
 * through BookDefeat and makes no Settlement.
 */
#include "stages/Settlement.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "events/AchievementDataManager.h"
#include "heroes/RoleDataManager.h"
#include "items/GearHint.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "save/NewInTown.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDatas.h"
#include "save/TutorialRecord.h"
#include "sdk/SendData.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "stages/MapDataManager.h"
#include "stages/ModeRules.h"
#include "stages/PickedUp.h"
#include "stages/StageDrops.h"
#include "stages/StageEntry.h"

namespace {

constexpr int kReportChance = 10;  ///< percent of the wins after which the player's stock is reported

// Null when the item is unknown.
Shared<HeroData> HeroOfFragment(int id) {
    auto fragment = ItemDataManager::Instance()->getItemInfo(id);
    return fragment ? ItemDataManager::Instance()->getRoleOfDebris(fragment) : nullptr;
}

void MoveTutorialOn(const char* key, int from) {
    // Moves on from exactly this step, so later wins change nothing: "Teach12" goes from 2 to 3
    // and stays there.
    if (TutorialRecord::GetTutorial(key) == from) TutorialRecord::SetTutorial(key, from + 1);
}

/// Marks what is due until it was played. False when it is not the first time.
bool OpenLesson(const char* key) {
    if (TutorialRecord::GetTutorial(key) != 0) return false;
    TutorialRecord::SetTutorial(key, 1);
    return true;
}

void GrantPiece(const MapDropThings& drop, bool& IsGetNewEqu) {
    if (StageDrops::kZecters.Has(drop.ID)) {
        Ref<ZecterDataManager> store = ZecterDataManager::Instance();
        store->Add(store->CreateZecterSpecified(drop.ID, drop.Quality, true), false);
    } else if (StageDrops::kEquipment.Has(drop.ID)) {
        Ref<EquipmentDataManager> store = EquipmentDataManager::Instance();
        auto piece = store->CreateEquipmentInCache(drop.ID, 1, true, 1);
        // A piece with another ID than the one asked for is not put into the package.
        if (piece->ID != drop.ID) return;
        store->AddToPackage(piece, false);
        store->CheckNewEqu(piece, IsGetNewEqu);
    }
}

/// `IsGetNewEqu` is set when the hint at better gear has opened.
void GrantDrop(const MapDropThings& drop, bool& IsGetNewEqu) {
    // Items go in as one amount, while pieces are made one by one: a Num of 3 creates three
    // separate pieces.
    if (StageDrops::kItems.Has(drop.ID))
        ItemsManager::AddItemsInCache(drop.ID, drop.Num, OUTPUTTYPE::Stage);
    else
        for (int i = 0; i < drop.Num; i++) GrantPiece(drop, IsGetNewEqu);
}

/// Chase orders are paid for when they are over.
void TakePrice() {
    const BattleOrder::Price& price = BattleOrder::Top.price;
    // The price is taken by adding a negative amount; a count of 0 costs nothing.
    if (price.count != 0) ItemsManager::AddItemsInCache(price.item, -price.count, OUTPUTTYPE::NotSent, true);
}

}  // namespace

// ---- the order of a settlement ----------------------------------------------------------------

Shared<Settlement> Settlement::OfThisWin() {
    // A reference into the battle order: the Settlement is stored there before Pay runs. A payment
    // that breaks off is therefore not begun again, and later calls get the same object.
    Shared<Settlement>& won = BattleOrder::Top.won;
    if (!won) {
        won = MakeShared<Settlement>();
        Guard("paying a win", [&] { won->Pay(); });  // the battle ends, whatever goes wrong
    }
    return won;
}

// rules is made from kind and FightMapData from stage, so the class must declare kind and stage
// before them.
Settlement::Settlement()
    : kind(BattleOrder::Top.kind),
      rules(ModeRules::Of(kind)),
      stage(BattleOrder::Top.stage),
      FightMapData(MapDataManager::getMapData(stage)),
      ShowPlayerUI(PlayerDataManager::Instance()->Player),
      seconds(ToInt(Time::ExactNow() - BattleOrder::Top.fightingSince)) {
    const BattleOrder& battle = BattleOrder::Top;
    for (int slot = 0; slot < battle.fighters.Count(); slot++) {
        // The player's own hero goes before the fighter of the battle, and a fighter without one
        // is marked as not own. Level and experience are noted here, before Pay raises them. Empty
        // slots keep their place.
        Shared<HeroData> own = battle.OwnOf(slot), hero = own ? own : battle.fighters[slot];
        ShowUIRoleList.push_back(hero ? Fighter{hero, hero->Level, hero->RoleExp, !own} : Fighter{});
    }
    ShowUIRoleList.resize(RoleDataManager::kTeamSize);
}

void Settlement::Pay() {
    TakePrice();
    // win may be unset, but give is called without a check, so a mode has to supply it.
    if (rules.win) rules.win();
    if (rules.paysExpAndGold) JustAddExp();
    MoveTutorialOn("Teach12", 2);
    MoveTutorialOn("Teach11", 0);
    CheckGetStar();
    AdvanceStory();
    if (rules.paysExpAndGold) ItemsManager::AddItemsInCache(AllItems::Gold, gold = Gold(), rules.source);
    rules.give(*this);
    // Adds to what the drops have already set: a hint window that is open counts as well.
    IsGetNewEqu |= GearHint::Instance()->EquWindow->IsOnSelf();
    if (IsGetNewEqu) GearHint::Instance()->WaitForTown();
    // Must come after the goods, because it reads IsFirstDropRole and CallRole.
    OpenLessons();
    SendData::SendDatas(kReportChance);
    StageEntry::SendPlayLog(true);
}

void Settlement::BookDefeat() {
    // Marks the defeat on the first call, so the price is not taken twice.
    if (std::exchange(BattleOrder::Top.isBooked, true)) return;
    TakePrice();
    const ModeRules& rules = ModeRules::Of(BattleOrder::Top.kind);
    if (rules.defeat) rules.defeat();
}

bool Settlement::IsPlot() const { return rules.look == GoodsLook::Story; }

int Settlement::Gold() const {
    // The VIP factor applies to the stage's money but not to the coins picked up: 100 at a factor
    // of 1.5 and 20 coins make 170.
    float stageGold = static_cast<float>(FightMapData->Money) * VipTowerSys::GetVipBouns().coinMulitple;
    return ToInt(stageGold + static_cast<float>(PlayerManager::coins));
}

void Settlement::JustAddExp() const {
    // Each hero who can grow gets the full amount; it is not shared out. The player's own
    // experience below goes without the factor.
    int exp = ToInt(static_cast<float>(FightMapData->RoleExp) * VipTowerSys::GetVipBouns().expMulitple);
    for (const Fighter& fighter : ShowUIRoleList) {
        if (!fighter.Grows() || UIGameManager::CannotGetExp.Contains(fighter.hero->BaseID())) continue;
        RoleDataManager::Instance()->AddExp(fighter.hero, exp, false);
        RoleDataManager::Instance()->LevelUp(fighter.hero, false);
    }
    UIGameManager::SetPlayData(FightMapData->PlayerExp, false);
}

/// Three, less one for each fallen hero. The stage keeps its best.
void Settlement::CheckGetStar() {
    // Without a PlayerManager the list is empty, nobody is judged and the stars stay at the top.
    List<Ref<Player>> actors =
        PlayerManager::Instance ? PlayerManager::Instance->roleList : List<Ref<Player>>();
    int place = 0;
    stars = StageEntry::kTopStars;
    for (Fighter& fighter : ShowUIRoleList) {
        if (!fighter.hero || !actors.HasIndex(place)) continue;
        // place moves on just for slots with a hero, since the actors have no gaps: with slot 0
        // empty, the hero of slot 1 is actors[0]. A missing actor counts as fallen.
        const Ref<Player>& actor = actors[place++];
        fighter.isDead = !actor || actor->roleInfo->CurHp <= 0;
        if (fighter.isDead) stars--;
    }
    PlayerDataManager::Instance()->setLevelStar(std::to_string(stage), stars, UIGameManager::tollgateMode);
}

/// The map goes along when it stands on this stage.
void Settlement::AdvanceStory() const {
    if (stage >= ShowPlayerUI.MaxScene) return;
    const Ref<PlayerDataManager> player = PlayerDataManager::Instance();
    // Kept to see whether the call below really raised Scene; a stage won again brings no note.
    const int before = player->Player.Scene;
    // This raises CurrentLevel itself, so the rest of Pay has to use stage for the battle just
    // won.
    player->setCurrentMaxLevelInCache(++UIGameManager::CurrentLevel);
    if (player->Player.Scene > before) NewInTown::Note(stage);
    if (BattleOrder::Story().stage == stage) BattleOrder::Story().stage++;
}

/// With the win, not with its show: the game may be closed in between.
void Settlement::OpenLessons() {
    constexpr int kAdvanceStage = 4, kShopStage = 5, kSuperSummonStage = 8;
    const int map = FightMapData->MapID;
    // OpenLesson stands last in these conditions because it marks the lesson as due; the tests
    // before it must hold first.
    if (map == kAdvanceStage && IsFirstDropRole && CallRole && CallRole->Quality == 1) OpenLesson("Teach15");
    // True just on the win that opens one of these lessons.
    leadsToHub =
        (map == kShopStage && OpenLesson("Teach18")) || (map == kSuperSummonStage && OpenLesson("Teach20"));
}

// ---- goods ------------------------------------------------------------------------------------

void Settlement::GrantRows(const List<MapDropThings>& rows, OUTPUTTYPE source) {
    SaveBatch once;
    for (const MapDropThings& row : rows) UIGameManager::AddAllData(row.ID, row.Num, source, 1, true);
}

// The parameter hides the member of the same name: here stage is the map's row, not its number.
List<MapDropThings> Settlement::GrantDrops(const Shared<MapData>& stage, bool& IsGetNewEqu) {
    // A sweep picks nothing up.
    const List<MapDropThings> drops = UIGameManager::AddCheckpointItme(
        MapDataManager::getDropItem(stage), BattleOrder::IsInBattle() ? PickedUp : List<GoodsInfo>());
    for (const MapDropThings& drop : drops) GrantDrop(drop, IsGetNewEqu);
    AchievementDataManager::Instance()->CountStoryMode();
    AchievementDataManager::Instance()->FinishLevel(JourneyLevel::Story, stage->MapID);
    return drops;
}

void Settlement::GrantPlot() {
    NewDropList = GrantDrops(FightMapData, IsGetNewEqu);
    // Has to run before the lines below, which go by the IsFirstDropRole it sets.
    SetFirstSuccessPrice();
    CallRole = HeroOfFragment(IsFirstDropRole ? FightMapData->Firstdrop : FightMapData->DropDebrisID);
    if (!IsFirstDropRole)
        MDebug::Log("首次不是碎片，直接判断是否获取碎片");
    else
        MDebug::Log("首次是碎片,判断是否相等相等则在判断获取碎片");
    // The usual fragments are held back if the first prize was a fragment of another kind. With a
    // first prize of fragment 7 and a usual drop of 9, this win gives 7 and later wins can give 9.
    if (!IsFirstDropRole || FightMapData->DropDebrisID == FightMapData->Firstdrop) SetHeroFragmet();
}

void Settlement::SetFirstSuccessPrice() {
    std::string key = FristSuccess + std::to_string(FightMapData->MapID);
    Array<int, 2> prize = MapDataManager::getFirstDrop(FightMapData->MapID);
    int id = prize[0];
    if (id == 0 || MPlayerPrefs::HasKey(key)) return MDebug::Log("没有首次奖励");
    FristSuccessItem = prize;
    // The mark is set before the prize is handed over, so a failure in between can't lead to a
    // second one.
    MPlayerPrefs::SetInt(key, 1);
    if (ItemRange::Equipment.Has(id)) {
        Ref<EquipmentDataManager> equipment = EquipmentDataManager::Instance();
        auto piece = equipment->CreateEquipmentInCache(id, 1, true, 1);
        equipment->AddToPackage(piece, false);
        equipment->CheckNewEqu(piece, IsGetNewEqu);
        // One piece is made whatever amount the table names, so the shown amount is set to match.
        FristSuccessItem[1] = 1;
    } else {
        UIGameManager::AddAllData(id, prize[1], OUTPUTTYPE::Stage, 1, true);
    }
    IsFirstDropRole = ItemRange::Fragments.Has(id);
    MDebug::Log(IsFirstDropRole ? "首次是碎片" : "首次不是是碎片");
}

void Settlement::SetHeroFragmet() {
    HeroFragmentCount = MapDataManager::getDebrisNum(FightMapData);
    IsNormalGetFragment = HeroFragmentCount > 0 && StageEntry::WinsLeft(FightMapData) > 0;
    // HeroFragmentCount keeps its value although nothing was granted; IsNormalGetFragment tells
    // whether it was paid.
    if (!IsNormalGetFragment) return;
    MapDataManager::setDropTimes(FightMapData, true, UIGameManager::tollgateMode);
    ItemsManager::AddItemsInCache(FightMapData->DropDebrisID, HeroFragmentCount, rules.source);
}

List<MapDropThings> Settlement::GrantAgain() {
    // Works once per Settlement; a second call grants nothing and returns an empty list.
    if (std::exchange(isDoubled, true)) return {};
    List<MapDropThings> rows = NewDropList;
    // Adds a single fragment, however many the win gave. The first prize is not repeated.
    if (IsNormalGetFragment) rows.push_back({FightMapData->DropDebrisID, 1});
    GrantRows(rows, OUTPUTTYPE::NotSent);
    return rows;
}

void Settlement::GrantMerged(OUTPUTTYPE source) {
    NewDropList = MapDataManager::getDropItem(FightMapData);
    int id = FightMapData->DropDebrisID, fragments = MapDataManager::getDebrisNum(FightMapData);
    // Fragments join a row with the same ID, so it is listed once: a row of 2 and 3 fragments
    // become 5. Without such a row they get their own, and 0 adds none.
    auto row = std::ranges::find(NewDropList, id, &MapDropThings::ID);
    if (fragments > 0 && row == NewDropList.end())
        NewDropList.push_back({id, fragments});
    else if (fragments > 0)
        *row = {id, row->Num + fragments};
    GrantRows(NewDropList, source);
}
