/*
 * Keeps the state of the eight towers, the heroes used up today and the team for the next fight.
 * At creation the stage rows give each tower its awards and boss, the stored record gives its
 * progress, and a new day replaces the entries and bonus heroes. After that TowerList is the
 * living state, and SavePSTData(true) copies it into TowerSaveList before writing. The team is
 * picked from RoleCanBeChosen, and CompleteLevel spends the entry and the heroes together.
 */
#include "modes/PSTDataManager.h"

#include "data/DataManager.h"
#include "engine/storage/Preferences.h"
#include "equipment/ZecterDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "items/VipTowerSys.h"
#include "modes/ModeRecords.h"
#include "save/OpenFeatures.h"
#include "save/SaveDataManager.h"
#include "save/base/SaveKey.h"
#include "save/base/SaveText.h"
#include "shell/BattleOrder.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

FIELDS(PSTSaveData) {
    FIELD(SpecialRoles);
    FIELD(isOpen);
    FIELD(isPassed);
    FIELD(EnterTimes);
}
FIELDS(PSTDataManager, SingleMono<PSTDataManager>) {}

using namespace ModeRecords;

namespace {
constexpr int kBonusHeroes = 3;
constexpr int kFirstBonusZecter = 6501, kLastBonusZecter = 6509;
// By tower number, so it needs an entry for each of the TotalLevels towers: tower 0 pays 200 and
// tower 7 pays 1200.
constexpr Array awardHonorCoin{200, 225, 250, 300, 350, 400, 800, 1200};
constexpr const char *kOldTowers = "PlasmaSparkTowerSaving", *kOldUsed = "RoleUsed",
                     *kOldDay = "PST_CURRENTDATA";
constexpr const char* kEntriesAdjusted = "resetpstEnterTimes";

/// A day may begin at the title, before the roster is read: the table has the same heroes.
List<int> AllBaseHeroes() {
    List<int> ids;
    for (const auto& hero : RoleDataManager::Instance()->RoleList) ids.push_back(hero->BaseID());
    if (!ids.empty()) return ids;
    for (int id = HeroIds::kFirstHero; id <= HeroIds::kLastHero; id++)
        if (DataManager::Roles.ContainsKey(id)) ids.push_back(id);
    return ids;
}

// Matches by base id and skips empty places. The result is the list's own object, or null.
Shared<HeroData> SameHeroIn(const Rows<HeroData>& list, const HeroData& hero) {
    for (const auto& other : list)
        if (other && other->BaseID() == hero.BaseID()) return other;
    return nullptr;
}
}  // namespace

// Reads what ToString writes. Bonus heroes 3, 7 and 9 on an open tower that is not passed, with
// two entries left, make "3_7_9,1_0_2".
PSTSaveData PSTSaveData::Parse(std::string_view text) {
    List<std::string> halves = Fields(text, ',', 2), state = Fields(halves[1], '_', 3);
    return {Numbers(halves[0]), SaveText::Flag(state[0]), SaveText::Flag(state[1]), Number(state[2])};
}

std::string PSTSaveData::ToString() const {
    return Text(SpecialRoles) + "," + Text({isOpen, isPassed, EnterTimes});
}

// ---- The record

void PSTDataManager::OnCreated() {
    // The order matters: the tables must be loaded before rows are looked up, Init needs those
    // rows and the drawn bonus heroes, and ResetEnterTimes changes the towers that Init has made.
    DataManager::FinishLoading();
    GetTowerData();
    ClearChoosedList();
    CreateSpecialRole();
    Init();
    ResetEnterTimes();
    VipTowerSys::OnVipUpgradeEvent.Add(this, &PSTDataManager::OnVipUpgrade);
}

void PSTDataManager::GetTowerData() {
    // Both ends are included, so this loads nine rows, stages 200 to 208. A tower's number is its
    // place here.
    for (int tower = 0; tower <= TotalLevels; tower++)
        TowerDataList.push_back(MapDataManager::getMapData(kFirstStage + tower));
}

PSTData PSTDataManager::CreatePSTData(int tower) const {
    const MapData& stage = *TowerDataList[tower];
    PSTData data;
    data.AwardGold = stage.Money;
    data.AwardHonorCoin = awardHonorCoin[tower];
    data.AwardBox = stage.DropThingsID[0];
    data.Boss = RoleDataManager::Instance()->FindRole(stage.BossID[0]);
    data.Boss->Level = Number(stage.MapLevel);
    return data;
}

// A drawn hero leaves the pool, which all towers share, so a full draw takes 8 x 3 = 24 entries.
// With only 20, the first six towers get three, the seventh two and the last none.
void PSTDataManager::CreateSpecialRole() {
    List<int> pool = AllBaseHeroes();
    for (int tower = 0; tower < TotalLevels; tower++) {
        List<int>& drawn = SpecialRoleDic[tower];
        while (drawn.Count() < kBonusHeroes && !pool.empty()) {
            int place = Random::Range(0, pool.Count());
            drawn.push_back(pool[place]);
            pool.RemoveAt(place);
        }
    }
}

void PSTDataManager::Init() {
    ReadData();
    ReadOldData();
    // Without a record there is no day, whatever day of the year it is.
    bool newDay = !currentDate || !currentDate.IsTodayOfYear();
    for (int number = 0; number < TotalLevels; number++) {
        PSTData tower = CreatePSTData(number);
        // Assigns only the saved half of the tower; the awards and the boss stay as the stage row
        // gave them.
        static_cast<PSTSaveData&>(tower) = TowerSaveList[number];
        // Only the bonus heroes and the entries belong to a day. isOpen and isPassed carry over
        // from the record.
        if (newDay) {
            tower.SpecialRoles = SpecialRoleDic[number];
            tower.EnterTimes = VipTowerSys::GetCurrentVipInfo().addTownTimes + 1;
        }
        TowerList.push_back(tower);
    }
    // Has to wait for the whole loop, since BeginDay saves all of TowerList.
    if (newDay) BeginDay();
    // No win opens the first tower, because CompleteLevel opens only the one after it. It is
    // therefore set at each start, whatever the record says.
    TowerList[0].isOpen = true;
}

void PSTDataManager::ReadData() {
    // Eight blank towers, which remain if there is no record or it is damaged.
    TowerSaveList = List<PSTSaveData>(TotalLevels);
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_PST_DATA);
    Read("spark tower", text, [&] {
        List<std::string> fields = Fields(text, ';', 3);
        List<PSTSaveData> towers;
        for (const std::string& tower : Fields(fields[0], '+', TotalLevels))
            towers.push_back(PSTSaveData::Parse(tower));
        List<int> used = Numbers(fields[2]);
        // The last step that can throw. Until here only locals were filled, so a damaged record
        // changes neither the date, the towers nor the used heroes.
        currentDate = Date(fields[1]);
        TowerSaveList = towers;
        usedRoleId = used;
    });
}

// Moves a record from the older keys over and lets it replace what ReadData found. If it is
// damaged or has another number of towers, the old keys stay and nothing is taken from them.
void PSTDataManager::ReadOldData() {
    if (!SaveDataManager::HasKey(kOldTowers)) return;
    bool damaged = false;
    auto towers = SaveDataManager::ReadData<List<PSTSaveData>>(kOldTowers, {}, &damaged);
    if (damaged || towers.Count() != TotalLevels) return;
    TowerSaveList = towers;
    // The old format kept only the day of the year. If it is today's, the day goes on; otherwise
    // currentDate stays as ReadData left it.
    if (Preferences::GetText(kOldDay) == NumberText(ServerClock::Now().DayOfYear()))
        currentDate = ServerMoment::Now();
    usedRoleId = SaveDataManager::ReadData<List<int>>(kOldUsed);
    // False, because TowerList is still empty here and would wipe the towers just read. The old
    // keys are deleted only after this save.
    SavePSTData(false);
    SaveDataManager::DeleteKey(kOldTowers);
    Preferences::Delete(kOldDay);
    SaveDataManager::DeleteKey(kOldUsed);
}

void PSTDataManager::SavePSTData(bool reset) {
    // Copies just the saved half of each tower.
    if (reset) TowerSaveList.assign(TowerList.begin(), TowerList.end());
    SaveDataManager::SaveData(SaveKey::SAVE_PST_DATA, SaveText::Joined(TowerSaveList, '+') + ";" +
                                                          DateTimeText(currentDate) + ";" + Text(usedRoleId));
}

// ---- Entries

int PSTDataManager::EntriesADay() {
    int vip = VipTowerSys::VipLevel();
    // Each comparison adds 0 or 1: one entry below VIP 3, two from 3 to 5, three from 6 on.
    return 1 + (vip >= kSecondEntryVip) + (vip >= kThirdEntryVip);
}

// Saves the towers as they are, so their entries for the new day must be set before the call.
void PSTDataManager::BeginDay() {
    currentDate = ServerMoment::Now();
    usedRoleId.clear();
    SavePSTData(true);
}

// Does nothing when called again on the same day. The bonus heroes stay, since only Init hands out
// a new draw.
void PSTDataManager::ResetData() {
    if (currentDate.IsTodayOfYear()) return;
    for (PSTData& tower : TowerList) tower.EnterTimes = EntriesADay();
    BeginDay();
}

void PSTDataManager::ResetEnterTimes() {
    if (Preferences::Has(kEntriesAdjusted)) return;
    // The mark makes this a one-time step. Below VIP 3 the entries are left alone.
    Preferences::SetText(kEntriesAdjusted, "yes");
    if (VipTowerSys::VipLevel() >= kSecondEntryVip)
        for (PSTData& tower : TowerList) tower.EnterTimes = EntriesADay();
    SavePSTData(true);
}

void PSTDataManager::OnVipUpgrade() {
    int vip = VipTowerSys::VipLevel();
    if (vip != kSecondEntryVip && vip != kThirdEntryVip) return;
    // Adds to what is left instead of refilling: a tower with 0 entries has 1 after the rise to
    // VIP 3.
    for (PSTData& tower : TowerList) tower.EnterTimes++;
    SavePSTData(true);
}

// Searches from the top and never goes below 1, while GetOpenLevel counts from the bottom and
// stops at the first closed tower.
int PSTDataManager::GetMaxScene() const {
    int count = TotalLevels;
    while (count > 1 && !TowerList[count - 1].isOpen) count--;
    return count;
}

int PSTDataManager::GetOpenLevel() const {
    int count = 0;
    while (count < TotalLevels && TowerList[count].isOpen) count++;
    return count;
}

int PSTDataManager::GetUnPassedLevel() const {
    int entries = 0;
    for (int tower = 0; tower < GetOpenLevel(); tower++) entries += TowerList[tower].EnterTimes;
    return entries;
}

int PSTDataManager::GetMaxCheckpoint() const {
    // While some tower is closed, this is the last of the open row: with four open, number 3.
    if (!hasOpenAllTower()) return GetOpenLevel() - 1;
    for (int tower = TotalLevels - 1; tower >= 1; tower--)
        if (TowerList[tower].EnterTimes == 1) return tower;
    return -1;
}

bool PSTDataManager::CanShowRedpoint() {
    const List<int>& resting = Instance()->usedRoleId;
    const int owned = RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleIsOwn).Count();
    // Needs a hero who may still fight as well as an open tower with an entry left. As many used
    // heroes as owned ones means that nobody is left.
    return TimeDataManager::isServerTime && IsOpen(NewFunction::SparkTower) &&
           (resting.empty() || resting.Count() < owned) &&
           std::ranges::any_of(Instance()->TowerList,
                               [](auto& tower) { return tower.isOpen && tower.EnterTimes > 0; });
}

// ---- The team

void PSTDataManager::getRoleCanBeUsed() {
    ResetData();  // the clock's own reset may come some seconds after midnight
    // Rebuilding and sorting move the heroes, so a place number taken before this call may mean
    // another hero afterwards.
    RoleCanBeChosen.clear();
    for (const auto& hero : RoleDataManager::Instance()->RoleList)
        if (hero->isOwn && !usedRoleId.Contains(hero->BaseID())) RoleCanBeChosen.push_back(hero);
    SortCurrentList(CurrentTower);
}

// A chosen hero who is no longer a candidate is not found, and the place becomes empty.
void PSTDataManager::GetChoicedRole() {
    for (auto& place : RoleChosen)
        if (place) place = SameHeroIn(RoleCanBeChosen, *place);
}

// Fills the first empty place. A full team, or a hero with the same base id already in it, leaves
// the team unchanged.
void PSTDataManager::ChooseRole(int id) {
    int place = RoleChosen.IndexOf(nullptr);
    if (place >= 0 && !SameHeroIn(RoleChosen, *RoleCanBeChosen[id])) RoleChosen[place] = RoleCanBeChosen[id];
}

void PSTDataManager::CancelChooseRole(int id) {
    // Compares the shared pointers, not base ids. After the candidates were rebuilt,
    // GetChoicedRole should therefore run first.
    std::ranges::replace(RoleChosen, RoleCanBeChosen[id], Shared<HeroData>());
}

void PSTDataManager::ClearChoosedList() { RoleChosen = Rows<HeroData>(RoleDataManager::kTeamSize); }

bool PSTDataManager::isInSpecialList(const Shared<HeroData>& role, int tower) const {
    return TowerList[tower].SpecialRoles.Contains(role->BaseID());
}

void PSTDataManager::SortCurrentList(int tower) {
    // False sorts before true, so bonus heroes come first, then higher levels, then lower RoleIDs.
    // A bonus hero of level 10 stands before another hero of level 60.
    std::ranges::sort(RoleCanBeChosen, {}, [&](const Shared<HeroData>& hero) {
        return std::tuple(!isInSpecialList(hero, tower), -hero->Level, hero->RoleID);
    });
}

// Changes only the lists in memory; CompleteLevel saves afterwards.
void PSTDataManager::RemoveChoosedRole() {
    for (const auto& hero : RoleChosen) {
        if (!hero) continue;
        usedRoleId.push_back(hero->BaseID());
        RoleCanBeChosen.Remove(hero);
    }
    ClearChoosedList();
}

void PSTDataManager::ReSetHero() {
    if (usedRoleId.empty()) return MDebug::Log("没有重置英雄");
    // The exchange empties the used list before the save below writes it. The heroes are appended
    // unsorted, until SortCurrentList runs.
    for (int id : std::exchange(usedRoleId, {}))
        RoleCanBeChosen.push_back(RoleDataManager::Instance()->FindRoleInRolelist(id));
    SavePSTData(true);
}

// ---- A win

Rows<ZectersData> PSTDataManager::getDropZecter(int tower) {
    Rows<ZectersData> zecters;
    for (const auto& hero : RoleChosen)
        if (hero && isInSpecialList(hero, tower))
            zecters.push_back(ZecterDataManager::Instance()->getZecterData(
                Random::Range(kFirstBonusZecter, kLastBonusZecter + 1)));
    return zecters;
}

void PSTDataManager::CompleteLevel(int tower) {
    // A battle that is not of today still counts as a pass but costs no entry and no heroes. The
    // question is asked once, so that both are treated alike.
    const bool spends = BattleOrder::IsOfToday();
    if (spends) TowerList[tower].EnterTimes--;
    // exchange returns the former value, so only the first win opens the next tower. HasIndex
    // stops at the last one, which has no successor.
    if (!std::exchange(TowerList[tower].isPassed, true) && TowerList.HasIndex(tower + 1))
        TowerList[tower + 1].isOpen = true;
    if (spends)
        RemoveChoosedRole();
    else
        ClearChoosedList();
    SavePSTData(true);
}
