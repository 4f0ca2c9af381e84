/*
 * Keeps the active mission of the chain: its saved record, its counting and its payout. Events are
 * reported through RecordMissionProgress, which ignores what the active mission does not ask for,
 * while CheckIsComplete looks at what the player has now; both can turn the record from running to
 * done. Claim then takes the goods, gives the reward and moves to the next row, or marks the last
 * one as claimed. These steps share the static saveData, which ReadData fills. Without it
 * RecordMissionProgress does nothing, and AutoCompleteMission loads it itself.
 */
#include "events/missions/EpicMissions.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/HeroIds.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "save/MPlayerPrefs.h"
#include "save/base/RecordReader.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"

using Record = EpicMissionSaveData;

static constexpr const char* kSaveKey = "sghehdsj";

static EPIC_MISSION_TYPE TypeOf(const EpicMissionInfo& mission) {
    return static_cast<EPIC_MISSION_TYPE>(mission.Type);
}

static int StarsOf(int heroId) {
    Shared<HeroData> hero = RoleDataManager::Instance()->FindRoleInRolelist(heroId);
    // A hero who is not in the role list counts as having 0 stars.
    return hero ? hero->Quality : 0;
}

// ---- The record

Record EpicMissionSaveData::Starting(int index) {
    const EpicMissionInfo& mission = *EpicMissions::eMInfoList()[index];
    // The values follow the member order of the struct, and index has to be a valid row.
    return {index, kRunning, 0, mission.Type, EpicMissions::GetTotalMissionCount(mission)};
}

Record EpicMissionSaveData::Read() {
    const std::string text = MPlayerPrefs::GetString(kSaveKey);
    if (text.empty()) return Starting(0);
    RecordReader fields(text, '_');
    // A saved index outside the table is moved to the nearest row: with 40 rows, 57 becomes 39.
    const int last = EpicMissions::eMInfoList().Count() - 1;
    // The type is the row's own: with another one no report would ever count.
    Record record = Starting(std::clamp(fields.Int(0), 0, last));
    const int state = fields.Int(1);
    // Advance leaves only the last mission claimed, so that state is refused for any other row.
    // Whatever is not accepted stays kRunning, as Starting has set it.
    if (state == kDone || (state == kClaimed && record.ID == last)) record.state = state;
    record.missonCount = std::max(0, fields.Int(2));
    record.totalCount = fields.Int(4);
    return record;
}

void EpicMissionSaveData::Save() const {
    // The order is the save format, because Read takes the fields by position. 1_0_2_1_5 is row 1,
    // running, 2 of 5, type 1.
    MPlayerPrefs::SetString(
        kSaveKey, MyExtendScript::ArrayToString({ID, state, missonCount, missionType, totalCount}, "_"),
        true);
}

const Rows<EpicMissionInfo>& EpicMissions::eMInfoList() { return DataManager::Instance()->emInfo(); }
void EpicMissions::ReadData() { saveData = MakeShared<Record>(Record::Read()); }
bool EpicMissions::allComplete() { return saveData->state == Record::kClaimed; }

// ---- Progress

int EpicMissions::GetTotalMissionCount(const EpicMissionInfo& missionInfo) {
    // The order follows EPIC_MISSION_TYPE, which starts at 1: type 4 picks index 3, RoleStar. A
    // type outside the list gives 0.
    const Array byType{missionInfo.Count,      missionInfo.ItemCount, missionInfo.EquipmentLv,
                       missionInfo.RoleStar,   missionInfo.RuneCount, missionInfo.CardCount,
                       missionInfo.ZecterCount};
    return byType.HasIndex(missionInfo.Type - 1) ? byType[missionInfo.Type - 1] : 0;
}

/// Whether a report with this condition is one for the mission.
static bool Concerns(const EpicMissionInfo& mission, int condition) {
    using enum EPIC_MISSION_TYPE;
    switch (TypeOf(mission)) {
        case WinStages:
            return condition == mission.ArerType;
        case SpendGoods:
            return condition == mission.ItemId;
        case RaiseEquipment:
            // A level above the target fits too: for a target of 20, a report of 22 counts.
            return condition >= mission.EquipmentLv;
        case RaiseStars:
            // The stars are read from the role list, so the hero has to be raised before the
            // report is made.
            return condition == mission.RoleId && StarsOf(mission.RoleId) >= mission.RoleStar;
        case CollectRunes:
            return condition == mission.RuneColor;
        case CollectCards:
            return condition == mission.CardStar;
        case CollectZecters:
            return condition == mission.ZecterStar;
    }
    return false;
}

void EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE type, int condition, int consumeNum) {
    using enum EPIC_MISSION_TYPE;
    // saveData has to be tested first, since Active() reads the row through it.
    if (!saveData || saveData->missionType != static_cast<int>(type) || saveData->state != Record::kRunning ||
        !Concerns(Active(), condition))
        return;
    const int target = GetTotalMissionCount(Active());
    // Spending adds up: for a target of 50, a report of 30 returns here, and a further 25 goes on
    // to finish the mission.
    if (type == SpendGoods && (saveData->missonCount += consumeNum) < target) return;
    const bool atOnce = type == SpendGoods || type == RaiseEquipment || type == RaiseStars;
    if (atOnce) saveData->missonCount = saveData->totalCount;
    // For the types done at once the increment is skipped. The others gain one for each matching
    // report, so 4 of 5 becomes 5 and the mission is done.
    if (atOnce || ++saveData->missonCount >= target) saveData->state = Record::kDone;
    saveData->Save();
}

bool EpicMissions::CheckIsComplete() {
    // A done mission is not measured again here, so HandIn has to set it back to running before it
    // calls this.
    if (saveData->state != Record::kRunning) return true;
    const EpicMissionInfo& mission = Active();
    // The count is replaced by what the player has now, not added to, so it can also go down.
    if (TypeOf(mission) == EPIC_MISSION_TYPE::RaiseStars)
        saveData->missonCount = StarsOf(mission.RoleId);
    else if (TypeOf(mission) == EPIC_MISSION_TYPE::SpendGoods)
        saveData->missonCount = ItemsManager::GetItems(mission.ItemId);
    else
        return false;
    if (saveData->missonCount >= GetTotalMissionCount(mission)) saveData->state = Record::kDone;
    saveData->Save();
    return saveData->state == Record::kDone;
}

bool EpicMissions::HandIn() {
    const EpicMissionInfo& mission = Active();
    if (TypeOf(mission) != EPIC_MISSION_TYPE::SpendGoods) return true;
    if (ItemsManager::GetItems(mission.ItemId) < mission.ItemCount) {
        // The items can have been used since the mission was marked done. With 6 left of 10, the
        // state goes back to running, CheckIsComplete stores the 6 and returns false, and Claim
        // gives nothing.
        saveData->state = Record::kRunning;
        return CheckIsComplete();
    }
    UIGameManager::AddAllData(mission.ItemId, -mission.ItemCount, OUTPUTTYPE::NotSent, 1, true);
    return true;
}

void EpicMissions::Advance() {
    if (eMInfoList().HasIndex(saveData->ID + 1))
        *saveData = Record::Starting(saveData->ID + 1);
    else
        saveData->state = Record::kClaimed;
    saveData->Save();
}

std::optional<GoodsInfo> EpicMissions::Claim() {
    // HandIn takes the items, so it is reached only for a done mission, and no later step of Claim
    // turns the reward down.
    if (saveData->state != Record::kDone || !HandIn()) return std::nullopt;
    GoodsInfo reward{Active().RewardItem, Active().RewardItemCount, 1};
    // A reward for Quorlen is used on the spot. For others the entry that Grant returns replaces
    // the planned one and goes to the caller.
    if (!UseQuorlenSpecialItem(reward.Id())) reward = Deals::Grant({reward}, OUTPUTTYPE::QuorlenMission)[0];
    Advance();  // after it: the reward doesn't count for the next mission
    return reward;
}

bool EpicMissions::UseQuorlenSpecialItem(int id) {
    // One level for each id of kLevelRewards, so both have to change together: id 37 has index 2
    // and leads to level 30.
    constexpr Array kLevels{10, 20, 30, 35, 40, 50, 55, 60};
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    Shared<HeroData> hero = roster->FindRoleInRolelist(HeroIds::kQuorlen);
    if (kLevelRewards.Has(id))
        roster->LevelUpTo(hero, kLevels[id - kLevelRewards.first]);
    else if (kStarRewards.Has(id))
        roster->QualityUp(hero);
    else
        return false;
    return true;
}

void EpicMissions::AutoCompleteMission(int toId) {
    struct Step {
        int quality, level, mission;
    };
    // Each step is quality, level and table index: toId 1 brings Quorlen to quality 3 and level 40
    // and starts mission 21.
    constexpr Array<Step, 3> kSteps{{{2, 20, 11}, {3, 40, 21}, {5, 50, 31}}};
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    if (!roster->IsOwnRole(HeroIds::kQuorlen))
        return UIGameManager::CreatTips("Did not get Quorlen, can not use!");
    if (!saveData) ReadData();
    // A toId outside the steps leaves him as he is and starts the active mission again from zero.
    int index = saveData->ID;
    if (kSteps.HasIndex(toId)) {
        Shared<HeroData> hero = roster->FindRoleInRolelist(HeroIds::kQuorlen);
        while (hero->Quality < kSteps[toId].quality) roster->QualityUp(hero);
        roster->LevelUpTo(hero, kSteps[toId].level);
        index = kSteps[toId].mission;
    }
    *saveData = Record::Starting(index);
    saveData->Save();
}
