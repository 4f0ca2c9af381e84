/*
 * Turns the player's team into a JSON snapshot, rebuilds an opponent's team from such data, and
 * passes the PvP requests on to LTolvane. Rebuilding is strict: a failed check throws,
 * ReadOpponent catches it, and the former EnemyData stays. For 1v1, a stored pending text and the
 * count of unanswered score requests work together, so that CheckNotUpload sends a fight left open
 * as lost, but not while a request is still out. The rest are rules for awards, scores and
 * weekends, and small values kept between sessions.
 */
#include "pvp/PVPDataManager.h"

#include "battle/stage/ResourcePool.h"
#include "data/DataManager.h"
#include "gear/cards/CardDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "items/DailyCount.h"
#include "net/replies/PvpData.h"
#include "net/replies/Reply.h"
#include "pvp/MultiPVPManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "save/base/RoleSaveData.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

namespace {

// Keys of stored values: after a change, what players have saved under the old key is no longer
// found.
constexpr const char *kDrawPrice = "pvpg", *kOpponent = "euid", *kPending = "phnu";
DailyCount challenges("pvpcn", PVPDataManager::kChallengesADay);
constexpr int kSunday = 0, kSaturday = 6;

std::string KeyOf(SAVE_KEY_ENUM type) { return NumberText(static_cast<int>(type)); }

// The document holds the team block under the type's number, one saved record under each hero's
// id, and the player's record under the number of Player.
JsonValue Snapshot(SAVE_KEY_ENUM type, const Rows<HeroData>& heroes) {
    PvpData team;
    for (auto& hero : heroes)
        if (hero) team.Add(*hero);
    team.power = PVPDataManager::GetTotalPower(heroes);
    for (auto& skill : CardDataManager::Instance()->GetCardSkill())
        if (skill) team.skillId.push_back(skill->ID);
    const JsonValue block = team.ToJson();
    JsonValue document = JsonValue::Object().Set(KeyOf(type), block);
    // The ids are taken from the finished block, so the records match exactly the heroes it names.
    // A hero without a saved record gets an empty text.
    for (const JsonValue& id : block["ids"].Items())
        document.Set(id.Text(), SaveDataManager::GetGameArchiveDic(id.Text(), ""));
    return document.Set(KeyOf(SAVE_KEY_ENUM::Player), PlayerDataManager::Instance()->Player.ToString());
}

std::string SnapshotText(SAVE_KEY_ENUM type) {
    return (type == SAVE_KEY_ENUM::pvp1 ? PVPDataManager::SetPlayerData() : PVPDataManager::SetMultiPvpData())
        .ToString();
}

void Expect(bool holds, const char* otherwise) {
    if (!holds) throw strict::BadReply(otherwise);
}

Shared<HeroData> RebuildHero(const RoleSaveData& record) {
    // The sizes come from a received record, so they are checked before CreatRoleFromRoleSave
    // builds a hero from it.
    Expect(record.Equipments.Count() <= HeroData::kEquipmentSlots &&
               record.Runes.Count() <= HeroData::kRuneSlots &&
               record.Skills.Count() <= HeroData::kSkillSlots && record.tiesLevel.Count() <= HeroData::kTies,
           "a hero has too many slots");
    Expect(record.Level <= HeroData::kTopLevel, "a hero's level is too high");
    for (const AttributeSaveData& skill : record.Skills)
        Expect(skill.ID == -1 || SkillDataManager::Instance()->GetSkillBaseInfo(skill.ID),
               "a skill is unknown");
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    Expect(DataManager::Instance()->Roles.ContainsKey(record.useSkinId), "a hero is unknown");
    Shared<HeroData> hero = roster->CreatRoleFromRoleSave(record);
    // Loading the model here turns an opponent away while it is being read, not once the fight
    // needs the model.
    Expect(hero && ResourcePool::LoadRole(hero->RoleModel), "a hero has no model");
    return hero;
}

PVPEnemyData RebuildOpponent(const std::string& record, const List<int>& cardSkills, SAVE_KEY_ENUM type) {
    Shared<HeroData> hero = RebuildHero(RoleSaveData::Parse(record));
    auto rules = DataManager::Instance();
    // The rule with a skin level would value this hero at the level and stars of the player's own.
    const bool bySkinLevel = type == SAVE_KEY_ENUM::pvp1 && hero->BaseID() != HeroIds::kDravik;
    PVPEnemyData opponent{hero, bySkinLevel ? rules->getFightAttributeForpowerWithSkinLevel(
                                                  hero, hero->RoleID, hero->SkinLevel, false, true)
                                            : rules->getFightAttribute(hero, false, true)};
    // An infinite or NaN stat would spread through whatever is calculated from it, and comparisons
    // with NaN are false, so later limits might not catch it.
    for (auto stat : FightAttribute::kAll)
        Expect(std::isfinite(opponent.fightAttribute.*stat), "a stat is no number");
    // Card skills belong to the team, yet each of the three fighters gets the full list.
    for (int id : cardSkills) {
        opponent.cardSkill.push_back(SkillDataManager::Instance()->CreateSkill(id));
        Expect(opponent.cardSkill.back() != nullptr, "a card's skill is unknown");
    }
    return opponent;
}

}  // namespace

// ---- Rules

int PVPDataManager::AwardOf(int grade, int rank) {
    // Each comparison that holds moves one column on: rank 1 takes column 0, ranks 2 to 10 column
    // 1, 11 to 50 column 2, and lower places column 3. A grade outside the table is brought to its
    // nearest end.
    return PVPAward[std::clamp(grade, 0, kTopGrade)][(rank > 1) + (rank > 10) + (rank > 50)];
}

int PVPDataManager::CalculatePVPScore(bool isWin, int MyScore, int EnemyScore) {
    constexpr float kPointsPerStep = 14, kEven = 22, kLeast = 5, kMostWon = 46, kMostLost = 26;
    // Widened before the subtraction, because the difference of two ints may not fit in an int.
    const auto lead = static_cast<float>(int64_t{EnemyScore} - MyScore);
    // With 1000 points against 1140 the lead is 140, or 10 steps: a win brings 10 + 22 = 32, a
    // defeat costs -10 + 22 = 12. Equal scores move 22 either way. The limits below keep a win
    // within 5 to 46 and a loss within 5 to 26.
    const float change = (isWin ? lead : -lead) / kPointsPerStep + kEven;
    return isWin ? ToInt(std::clamp(change, kLeast, kMostWon))
                 : -ToInt(std::clamp(change, kLeast, kMostLost));
}

bool PVPDataManager::IsWeekend() {
    const int day = TimeDataManager::NowTime().shown.DayOfWeek();
    return day == kSaturday || day == kSunday;
}

bool PVPDataManager::IsSettling() {
    constexpr int kSettlementHour = 23;
    // Read once, so that the day and the hour belong to the same moment.
    const DateTime now = TimeDataManager::NowTime().shown;
    return now.DayOfWeek() == kSunday && now.Hour() == kSettlementHour;
}

// ---- The player's snapshot

JsonValue PVPDataManager::SetPlayerData() {
    return Snapshot(SAVE_KEY_ENUM::pvp1, UIGameManager::Instance()->ToPlayRole);
}
JsonValue PVPDataManager::SetMultiPvpData() {
    return Snapshot(SAVE_KEY_ENUM::pvp3, UIGameManager::Instance()->MulToPlayRole);
}

void PVPDataManager::SendPlayerData(SAVE_KEY_ENUM type) {
    const std::string json = SnapshotText(type);
    MDebug::Log(json);
    // The callback is a plain function bound to no object, so nothing has to outlive the request.
    LTolvane::Instance()->GameArchive(json, &SendPlayerDataBack);
}

// Builds the same text as SendPlayerData but only logs it; nothing is sent.
void PVPDataManager::SendVirtulPlayerData(SAVE_KEY_ENUM type) { MDebug::Log(SnapshotText(type)); }

int PVPDataManager::GetTotalPower(const Rows<HeroData>& list) {
    int power = 0;
    for (auto& hero : list)
        if (hero && hero->RoleID > 0) power += hero->CurrentPower();
    return power;
}

// ---- The opponent

bool PVPDataManager::ReadOpponent(const JsonValue& data, SAVE_KEY_ENUM type) {
    constexpr int kMostCardSkills = 32;  // far more than there are card slots
    try {
        const PvpData team = PvpData::Parse(strict::Object(data, KeyOf(type)));
        const JsonValue records = strict::Object(data, "role_data");
        // Checked before the loop, which reads a base id for each of the three slots.
        Expect(team.baseIds.Count() == kTeamSize && team.skillId.Count() <= kMostCardSkills,
               "it is no team of three");
        // The team is built aside and handed over only when all three are done. If the third hero
        // fails, EnemyData still holds the former team and not a mixture of two.
        Array<PVPEnemyData, kTeamSize> rebuilt;
        for (int slot = 0; slot < kTeamSize; slot++)
            rebuilt[slot] =
                RebuildOpponent(strict::Text(records, NumberText(team.baseIds[slot])), team.skillId, type);
        EnemyData = rebuilt;
        return true;
    } catch (const std::exception& error) {  // of the reply, of a record, or of a rule that meets its numbers
        Log::Warning(std::string("an opponent can't be rebuilt: ") + error.what());
        return false;
    }
}

// ---- Requests

void PVPDataManager::GetPvpUserList(Answer callback) {
    MDebug::Log("GetPvpUserList");
    LTolvane::Instance()->getPvpUserList(std::move(callback));
}

void PVPDataManager::GetPvpUserData(const std::string& fuid, Answer callback) {
    MDebug::Log("GetPvpUserData");
    LTolvane::Instance()->getPvpUserData(fuid, std::move(callback));
}

void PVPDataManager::GetMultiPvpUserData(int, Answer callback) {
    LTolvane::Instance()->get3V3RandomByRange(std::move(callback));
}

void PVPDataManager::AddPvpScore(bool isWin, int enemyScore, int maxCount, int myScore, Answer callback) {
    // Raised before the request goes out, so the count is right even if the answer comes at once.
    unansweredScores_++;
    LTolvane::Instance()->addPvpScore(isWin, enemyScore, maxCount, myScore,
                                      [callback](const std::string& reply) {
                                          // Lowered before the callback runs, so code called from
                                          // there no longer sees this request as open.
                                          unansweredScores_ = std::max(0, unansweredScores_ - 1);
                                          callback(reply);
                                      });
}

void PVPDataManager::AddMultiPvpScore(bool isWin, Answer callback) {
    constexpr int kOnWeekdays = 10, kToSpare = 3;
    const auto fit =
        static_cast<int>(std::ranges::count_if(RoleDataManager::Instance()->RoleList, [](auto& hero) {
            return hero->Level >= MultiPVPManager::kLeastLevel;
        }));
    // At weekends the limit follows from the roster: 10 heroes of sufficient level have 50 uses,
    // three go into each battle, so 50 / 3 gives 16, and with 3 to spare 19.
    const int maxCount = IsWeekend() ? fit * MultiPVPManager::kUses / kTeamSize + kToSpare : kOnWeekdays;
    LTolvane::Instance()->save3V3Score(isWin, maxCount, std::move(callback));
}

void PVPDataManager::getPvpRank(int limit, Answer callback) {
    LTolvane::Instance()->getPvpRank(limit, std::move(callback));
}

void PVPDataManager::getMultiPvpRank(int count, Answer callback) {
    // Only the weekend ranking takes the count; on weekdays the top ten is asked for whatever the
    // caller passes.
    if (IsWeekend())
        LTolvane::Instance()->get3V3Rank(count, std::move(callback));
    else
        LTolvane::Instance()->get3V3Top10(std::move(callback));
}

void PVPDataManager::CheckNotUpload() {
    constexpr int kMaxCount = 100;
    const std::string pending = GetNotUpload();
    // While a score request is out, its answer may still clear the text; sending now could report
    // the same fight twice.
    if (pending.empty() || unansweredScores_ > 0) return;
    const auto scores = Split(pending, '_');
    int enemyScore = 0, myScore = 0;
    // The text holds the enemy's score first, then the player's: "1200_1150" means 1200 against
    // 1150. Anything else is cleared, or each later check would stumble over it again.
    if (scores.size() != 2 || !ParseInt(scores[0], enemyScore) || !ParseInt(scores[1], myScore))
        return SaveNotUpload("");
    // Sent as a defeat with the scores stored in the text. Any reply settles it, whatever it says,
    // provided the same text is still stored.
    AddPvpScore(false, enemyScore, kMaxCount, myScore, [pending](const std::string&) {
        if (GetNotUpload() == pending) SaveNotUpload("");  // else the next fight has begun
    });
}

// ---- What 1v1 keeps

void PVPDataManager::SaveGold(int gold) { MPlayerPrefs::SetInt(kDrawPrice, gold); }
int PVPDataManager::ReadGold() { return MPlayerPrefs::GetInt(kDrawPrice); }
void PVPDataManager::SaveEnemyUID(const std::string& uid) { MPlayerPrefs::SetString(kOpponent, uid); }
// "0" stands for no stored opponent, so callers don't get an empty uid when none was saved.
std::string PVPDataManager::ReadEnemyUID() { return MPlayerPrefs::GetString(kOpponent, "0"); }
void PVPDataManager::SaveChallengeNum(int count) { challenges = count; }
int PVPDataManager::ReadChallengeNum() { return challenges; }
// An empty text means that no fight is waiting; CheckNotUpload and the replies rely on this.
void PVPDataManager::SaveNotUpload(const std::string& scores) { MPlayerPrefs::SetString(kPending, scores); }
std::string PVPDataManager::GetNotUpload() { return MPlayerPrefs::GetString(kPending); }

int PVPDataManager::AddChallenges(int count) {
    SaveChallengeNum(ReadChallengeNum() + count);
    // Read back after saving, so the caller gets the number that is really kept and not merely the
    // sum.
    return ReadChallengeNum();
}
