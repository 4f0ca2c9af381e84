/*
 * Keeps count of what the player does, decides from it which achievements and journey steps are
 * reached, and hands out their awards. The Count functions raise counters and save them; the
 * checks compare the counters, the roster and the player's level with the goals in the rows and
 * set isReached. Claim then marks a reached row and gives its award. Rows and counters are saved
 * as separate records, so a change to both needs both saved. The counters carry a date, and those
 * of the day go back to zero when a record of another day is read.
 */
#include "events/AchievementDataManager.h"

#include "data/DataManager.h"
#include "engine/storage/Preferences.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ShownHero.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/ZectersData.h"
#include "items/EnergysManager.h"
#include "items/ItemsManager.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "save/base/SaveText.h"
#include "shell/TimeDataManager.h"
#include "shell/base/Where.h"

FIELDS(AchievementDataManager, SingleMono<AchievementDataManager>) {}

using Row = AchievementDataManager::Row;

namespace {

using A = AchievementDataManager;

// Ties a counter to its place in the record, its former key and its daily reset. Saving, reading,
// importing and resetting all walk the one table of these.
struct Counter {
    // A pointer to the member, applied to the manager with `this->*`, so the table can be a
    // constant.
    int A::* value;
    // Used only to import the older storage, so it has to stay as it was spelled there.
    const char* oldKey;
    // Set for the counters that StartNewDay puts back to zero; the others run on.
    bool ofToday = false;
};
/// In the order of the record, where they follow the date.
constexpr Counter kCounters[] = {{&A::CurrentDailyAchievementCount, "CurrentDailyAchievementCount", true},
                                 {&A::FinishStoryModeTimesTotal, "FinishStoryModeTimesTotal"},
                                 {&A::FinishStoryModeTimesToday, "FinishStoryModeTimesToday", true},
                                 {&A::EnterPVPTimesTotal, "EnterPVPTimesTotal"},
                                 {&A::EnterPVPTimesToday, "EnterPVPTimesToday", true},
                                 {&A::WinPVPTimesTotal, "WinPVPTimesTotal"},
                                 {&A::WinPVPTimesToday, "WinPVPTimesToday", true},
                                 {&A::FinishPrisionTimesTotal, "FinishPrisionTimesTotal"},
                                 {&A::FinishPrisionTimesToday, "FinishPrisionTimesToday", true},
                                 {&A::FinishPSTowerTimesTotal, "FinishPSTowerTimesTotal"},
                                 {&A::FinishPSTowerTimesToday, "FinishPSTowerTimesToday", true},
                                 {&A::EquipmentNumber, "EquipmentNumber"},
                                 {&A::EquipmentLevelUpTimesTotal, "EquipmentLevelUpTimesTotal"},
                                 {&A::EquipmentLevelUpTimesToday, "EquipmentLevelUpTimesToday", true},
                                 {&A::RuneNumber, "RuneNumber"},
                                 {&A::CardNumber, "CardNumber"},
                                 {&A::ZecterNumber, "ZecterNumber"}};
/// The sections that end the record, with the names that older versions kept them under.
constexpr std::pair<A::ByQuality A::*, const char*> kByQuality[] = {
    {&A::EquipmentQualityNumber, "EquipmentQualityNumber"},
    {&A::RuneQualityNumber, "RuneQualityNumber"},
    {&A::CardQualityNumber, "CardQualityNumber"},
    {&A::ZecterQualityNumber, "ZecterQualityNumber"}};
// Used only by the import. The first one also tells whether there is anything to import.
constexpr const char *kOldDay = "ACH_CURRENTDATA", *kOldJourneyEnd = "EndJoureny",
                     *kOldHero = "dsa43132had4f";

/// In a journey step, in place of a hero's id or a quality: the chosen hero, or the count of what was done.
constexpr int kAny = -1;

// Takes a list of any length: missing qualities become 0 and surplus values are dropped. Without
// the zeros, a short list would leave older counts standing.
void Fill(A::ByQuality& counts, const std::vector<int>& values) {
    counts.fill(0);
    std::copy_n(values.begin(), std::min(values.size(), counts.size()), counts.begin());
}

bool HasEnough(const A::ByQuality& counts, int quality, int amount) {
    // Quality 1 is at index 0, and a quality outside the array is never enough. The count is for
    // exactly this quality: five pieces of quality 4 add nothing to a goal of quality 3.
    return counts.HasIndex(quality - 1) && counts[quality - 1] >= amount;
}

// The member pointer lets one function count by level or by quality. It counts the heroes who have
// at least the given value, unlike HasEnough.
int CountHeroes(int HeroData::* field, int least) {
    return static_cast<int>(std::ranges::count_if(RoleDataManager::Instance()->RoleList,
                                                  [&](const auto& hero) { return (*hero).*field >= least; }));
}

void SaveRows(bool send) { SaveDatas::Instance()->SaveAchievementList(send); }

}  // namespace

void AchievementDataManager::OnCreated() {
    // The rows come first, because importing the old counters may clear the daily rows and save
    // them.
    SaveDatas::Instance()->ReadAchievementList();
    ReadAchievementData();
}

List<Row>& AchievementDataManager::getAchievementList() {
    // The table has to be loaded before a reference to it is given out. Callers work on the rows
    // themselves, not on a copy.
    DataManager::FinishLoading();
    return DataManager::Instance()->Achievements;
}

void AchievementDataManager::sortAchievementList() {
    // False sorts before true: rows ready to be claimed come first, then the open ones, then the
    // claimed, each group by ID. A reached row 5 has the key (false, false, 5) and goes before the
    // open row 2 with (false, true, 2); a claimed row 1 comes after both.
    std::ranges::sort(getAchievementList(), {},
                      [](const Row& row) { return std::tuple(row->isAwardGet, !row->isReached, row->ID); });
}

// ---- counting ---------------------------------------------------------------------------------

void AchievementDataManager::Count(std::initializer_list<int*> counters, int by, bool send) {
    // Takes pointers, so that a total and its counter of the day rise together and are saved once.
    for (int* counter : counters) *counter += by;
    SaveAchievementData(send);
}

void AchievementDataManager::CountQuality(ByQuality& counts, int quality, bool send) {
    // A quality outside the array is neither counted nor saved. Quality 3 raises the counter at
    // index 2.
    if (counts.HasIndex(quality - 1)) Count({&counts[quality - 1]}, 1, send);
}

void AchievementDataManager::CountStoryMode() {
    // Kept in the cache only, unlike most of the other counts, which are sent as well.
    Count({&FinishStoryModeTimesTotal, &FinishStoryModeTimesToday}, 1, false);
}
void AchievementDataManager::CountEnterPVPTimes() {
    Count({&EnterPVPTimesTotal, &EnterPVPTimesToday}, 1, true);
}
void AchievementDataManager::CountWinPVPTimes() { Count({&WinPVPTimesTotal, &WinPVPTimesToday}, 1, true); }
void AchievementDataManager::CountFinishPrisionTimes() {
    MDebug::Log("统计完成监狱次数");
    Count({&FinishPrisionTimesTotal, &FinishPrisionTimesToday}, 1, true);
}
void AchievementDataManager::CountFinishPSTowerTimes() {
    Count({&FinishPSTowerTimesTotal, &FinishPSTowerTimesToday}, 1, true);
}
void AchievementDataManager::CountEquipmentLevelUpTimes(int key) {
    // Here `key` is the amount added: 5 raises both counters by 5.
    Count({&EquipmentLevelUpTimesTotal, &EquipmentLevelUpTimesToday}, key, true);
}
void AchievementDataManager::CountEquipmentNumber(bool send) { Count({&EquipmentNumber}, 1, send); }
void AchievementDataManager::CountRuneNumber() { Count({&RuneNumber}, 1, true); }
void AchievementDataManager::CountZecterNumber() { Count({&ZecterNumber}, 1, true); }
void AchievementDataManager::CountCardNumber() { Count({&CardNumber}, 1, true); }
void AchievementDataManager::CountEquipmentQualityNumber(const Shared<EquipmentData>& equ, bool send) {
    CountQuality(EquipmentQualityNumber, equ->Quality, send);
}
void AchievementDataManager::CountRuneQualityNumber(const Shared<RunesData>& rune) {
    CountQuality(RuneQualityNumber, rune->Quality, true);
}
void AchievementDataManager::CountZecterQualityNumber(const Shared<ZectersData>& zec) {
    CountQuality(ZecterQualityNumber, zec->Quality, true);
}
void AchievementDataManager::CountCardQualityNumber(const Shared<CardData>& card) {
    CountQuality(CardQualityNumber, card->Quality, true);
}

// ---- the journey ------------------------------------------------------------------------------

List<Row> AchievementDataManager::getHeroJourneyList() {
    // A step that is reached but not claimed is still listed, so the journey moves on only when
    // its award has been taken.
    return Where(getAchievementList(), [](const Row& row) {
        return row->MissionTag == Achievement::kJourneyTag && !row->isAwardGet;
    });
}

Row AchievementDataManager::getCurrentHeroJourney() {
    List<Row> steps = getHeroJourneyList();
    // The first in the order of the table, which sorting puts by ID among the open steps. No steps
    // left gives null, which the callers check for.
    return steps.empty() ? nullptr : steps[0];
}

bool AchievementDataManager::IsStepDone() {
    // Once the journey has been ended, no step counts as done, whatever its row says.
    Row step = endJoureny ? nullptr : getCurrentHeroJourney();
    return step && step->isReached;
}

void AchievementDataManager::FinishLevel(int Type, int mapID) {
    Row step = getCurrentHeroJourney();
    // Only the current step gathers passes: a level finished before its step comes up isn't
    // counted for it. Both the type and the level must match.
    if (endJoureny || !step || step->LevelType != Type || step->LevelID != mapID) return;
    step->passedTimes++;
    SaveRows(false);
}

void AchievementDataManager::FinishIntensify(int type) {
    Row step = getCurrentHeroJourney();
    if (!step || step->MissionType != type) return;
    // Counted in the row and not taken from the totals, so each step begins with its own count.
    step->intensifyTimes++;
    SaveRows(true);
}

void AchievementDataManager::FinishTeach(int TeachID) {
    Row step = getCurrentHeroJourney();
    if (!step || step->Teach != TeachID) return;
    // Only notes that the lesson is over. CheckHeroJourney turns this into a reached step.
    step->isTeachFinish = true;
    SaveRows(true);
}

void AchievementDataManager::SaveSelectHeroId(int skinsid) {
    selectRoleId = skinsid;
    SaveAchievementData(true);
}

void AchievementDataManager::SaveEndJoureny() {
    endJoureny = true;
    SaveAchievementData(true);
}

void AchievementDataManager::CheckHeroJourney() {
    // Sets the mark and doesn't take it back, so a step stays reached when another hero is chosen
    // later.
    if (Row step = getCurrentHeroJourney(); step && IsStepMet(*step)) step->isReached = true;
}

bool AchievementDataManager::IsStepMet(const Achievement& step) {
    // Decided before the switch, which knows only the achievement types. A step with Teach 0 names
    // no lesson and isn't met this way.
    if (step.MissionType == Achievement::kTeachType) return step.Teach != 0 && step.isTeachFinish;
    switch (static_cast<AchievementType>(step.MissionType)) {
        case AchievementType::equipment:
            return step.intensifyTimes >= step.EquipmentLevelUpTimes;
        case AchievementType::rune:
            // With kAny the step asks how often something was done, whatever the quality. A step
            // that names a quality is not met here.
            return step.RuneQuality == kAny && step.intensifyTimes >= step.RuneAmount;
        case AchievementType::card:
            return step.CardQuality == kAny && step.intensifyTimes >= step.CardAmount;
        case AchievementType::level:
            return step.passedTimes >= step.LevelPassedTimes;
        case AchievementType::role: {
            if (step.RoleID != kAny) return false;
            // The roster's record, since the window's own is left behind when the hero changes its skin.
            const Shared<HeroData>& selected = ShownHero::onJourney;
            // The hero chosen in the window goes first; without one, the saved id is used.
            auto hero =
                RoleDataManager::Instance()->FindRoleInRolelist(selected ? selected->BaseID() : selectRoleId);
            // Quality and level must both be there: for quality 3 and level 20, a hero of quality
            // 4 at level 19 isn't enough. A hero missing from the roster doesn't meet the step.
            return hero && hero->Quality >= step.RoleQuality && hero->Level >= step.RoleLevel;
        }
        default:
            return false;
    }
}

// ---- reaching and claiming --------------------------------------------------------------------

void AchievementDataManager::CheckMissionAchievement() {
    using enum AchievementType;
    // `level` must come before `daily`: checking it raises CurrentDailyAchievementCount, which the
    // daily rows are compared with.
    for (AchievementType type : {equipment, role, rune, card, player, level, daily}) Check(type);
    sortAchievementList();
}

void AchievementDataManager::CheckMissionAchievement(AchievementType type) {
    Check(type);
    sortAchievementList();
    SaveRows(true);
}

List<Row> AchievementDataManager::ScreenMissionList(int type) {
    // Takes the tags strictly between the daily and the journey one, and of those only the rows
    // not reached yet.
    return Where(getAchievementList(), [&](const Row& row) {
        return row->MissionTag > Achievement::kDailyTag && row->MissionTag < Achievement::kJourneyTag &&
               row->MissionType == type && !row->isReached;
    });
}

void AchievementDataManager::Check(AchievementType type) {
    // Both types look at the rows tagged as daily, while the other types look at the lasting
    // achievements.
    bool isDaily = type == AchievementType::level || type == AchievementType::daily;
    auto isOpenToday = [&](const Row& row) {
        return row->MissionTag == Achievement::kDailyTag && row->Is(type) && !row->isReached;
    };
    // A list of its own that shares the rows: isReached set below shows in the table, and changing
    // it can't disturb the loop.
    List<Row> open =
        isDaily ? Where(getAchievementList(), isOpenToday) : ScreenMissionList(static_cast<int>(type));
    for (const Row& row : open) {
        // A reached row is no longer picked as open, so it raises the count below just once until
        // it is cleared. If two of three open `level` rows are met, the count goes from 0 to 2,
        // and a `daily` row with DailyAmount 2 is met at its next check.
        row->isReached = IsMet(*row);
        if (!row->isReached || type != AchievementType::level) continue;
        CurrentDailyAchievementCount++;
        SaveRows(true);
    }
    // The count may have risen, and it belongs to the counters' record, which SaveRows doesn't
    // write.
    if (isDaily) SaveAchievementData(true);
}

bool AchievementDataManager::IsMet(const Achievement& row) {
    switch (static_cast<AchievementType>(row.MissionType)) {
        case AchievementType::equipment:
            if (row.EquipmentID != 0) {
                MDebug::Log("暂无");
                return false;
            }
            // Quality 0 makes it a goal of upgrades done in total. Otherwise it asks for a number
            // of pieces of that quality.
            if (row.EquipmentQuality == 0) return EquipmentLevelUpTimesTotal >= row.EquipmentLevelUpTimes;
            return HasEnough(EquipmentQualityNumber, row.EquipmentQuality, row.EquipmentAmount);
        case AchievementType::role:
            return IsHeroGoalMet(row);
        case AchievementType::rune:
            return HasEnough(RuneQualityNumber, row.RuneQuality, row.RuneAmount);
        case AchievementType::card:
            return HasEnough(CardQualityNumber, row.CardQuality, row.CardAmount);
        case AchievementType::player:
            return PlayerDataManager::Instance()->Player.Level >= row.PlayerLevel;
        case AchievementType::level:
            return IsDailyPlayMet(row);
        case AchievementType::daily:
            return CurrentDailyAchievementCount >= row.DailyAmount;
    }
    return false;
}

bool AchievementDataManager::IsHeroGoalMet(const Achievement& row) {
    Shared<HeroData> hero;
    if (row.RoleID != 0) {
        hero = RoleDataManager::Instance()->FindRoleInRolelist(row.RoleID);
        // A row that names a hero can't be met while that hero is missing from the roster.
        if (!hero) return false;
    }
    // Without a hero named, the level is also the number of heroes that must have it.
    if (row.RoleLevel != 0 && (hero ? hero->Level : getRoleNumberOfLevel(row.RoleLevel)) >= row.RoleLevel)
        return true;
    // A goal of 0 is switched off, and where a row sets both, either one is enough. RoleQuality 4
    // with RoleAmount 3 needs three heroes of quality 4 or higher.
    return row.RoleQuality != 0 && getRoleNumberOfQuality(row.RoleQuality) >= row.RoleAmount;
}

bool AchievementDataManager::IsDailyPlayMet(const Achievement& row) const {
    // Compares with the counters of the day. For Pvp, entering a match is enough, without a win;
    // equipment upgrades are compared with their own goal, EquipmentLevelUpTimes.
    switch (row.LevelType) {
        case JourneyLevel::Story:
            return FinishStoryModeTimesToday >= row.LevelPassedTimes;
        case JourneyLevel::SparkTower:
            return FinishPSTowerTimesToday >= row.LevelPassedTimes;
        case JourneyLevel::Prison:
            return FinishPrisionTimesToday >= row.LevelPassedTimes;
        case JourneyLevel::Pvp:
            return EnterPVPTimesToday >= row.LevelPassedTimes;
        case JourneyLevel::EquipmentLevels:
            return EquipmentLevelUpTimesToday >= row.EquipmentLevelUpTimes;
        default:
            return false;
    }
}

int AchievementDataManager::getRoleNumberOfLevel(int level) { return CountHeroes(&HeroData::Level, level); }
int AchievementDataManager::getRoleNumberOfQuality(int quality) {
    return CountHeroes(&HeroData::Quality, quality);
}

bool AchievementDataManager::Claim(const Row& ach) {
    // Refuses what isn't reached or was claimed before, and tells the caller by returning false.
    if (!ach->isReached || ach->isAwardGet) return false;
    // Marked and saved before anything is handed out, so that a repeated claim finds the mark and
    // gives nothing.
    setAwardGot(ach);
    AddAchievementAward(ach);
    return true;
}

void AchievementDataManager::AddAchievementAward(const Row& ach) {
    // The two lists belong together by position: the first amount is for the diamonds, the second
    // for the gold.
    ItemsManager::AddItems(List<Items>{Items::Diamond, Items::Gold}, {ach->AwardDiamond, ach->AwardGold},
                           OUTPUTTYPE::Achievement);
    EnergysManager::Instance()->AddEnergys(ach->AwardVigor, -1);
    PlayerDataManager::Instance()->AddExp(ach->AwardPlayerExp, true);
    // An amount of 0 means that the row has no item to give.
    if (ach->AwardItemNumber != 0)
        ItemsManager::AddItems(ach->AwardItemID, ach->AwardItemNumber, OUTPUTTYPE::Achievement, false);
}

void AchievementDataManager::setAwardGot(Row ach) {
    ach->isAwardGet = true;
    // The mark is the first sorting key, so the row moves behind the unclaimed ones.
    sortAchievementList();
    SaveRows(true);
}

bool AchievementDataManager::Announce(const Row& ach) {
    // Sets the mark and looks at its former value in one step: the first call returns true and
    // saves, later ones return false.
    if (std::exchange(ach->isShow, true)) return false;
    SaveRows(true);
    return true;
}

void AchievementDataManager::setShowComplete() {
    bool isNews = false;
    for (const Row& row : getAchievementList())
        if (row->isReached) isNews |= !std::exchange(row->isShow, true);
    if (isNews) SaveRows(true);
}

// ---- the counters' record ---------------------------------------------------------------------

void AchievementDataManager::SaveAchievementData(bool send) {
    // The first section holds the date, the 17 counters, the journey flag and the hero's id,
    // joined by "_". Four sections with the counts by quality follow, each after a ";".
    // ParseCounters relies on this order, so the two must change together.
    std::string text = DateTimeText(currentTime);
    for (const Counter& counter : kCounters) text += "_" + std::to_string(this->*counter.value);
    text += (endJoureny ? "_True_" : "_False_") + std::to_string(selectRoleId);
    for (auto [counts, oldKey] : kByQuality)
        text += ";" + MyExtendScript::ArrayToString({(this->*counts).begin(), (this->*counts).end()}, "_");
    // Without `send` the text goes to the cache only.
    if (send)
        SaveDataManager::SaveData(SaveKey::SAVE_ACHIEVEMENT_DATA, text);
    else
        SaveDataManager::SaveDataInCache(SaveKey::SAVE_ACHIEVEMENT_DATA, text);
}

void AchievementDataManager::ReadAchievementData() {
    // This key is found only before the import, as it is deleted afterwards.
    if (Preferences::Has(kOldDay)) {
        InitOld();
        SaveAchievementData(true);
        // Deleted only after the new record is saved: if the import is cut short, the next start
        // does it again.
        Preferences::Delete(kOldDay);
        return;
    }
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_ACHIEVEMENT_DATA);
    // With no record the counters keep their starting values. One that can't be read isn't
    // overwritten here either.
    if (text.empty() || !SaveText::Read(SaveKey::SAVE_ACHIEVEMENT_DATA, text, [&] { ParseCounters(text); }))
        return;
    // Counters saved on the same day are still good. Otherwise the new day is begun and saved with
    // its new date.
    if (currentTime.IsTodayOfYear()) return;
    StartNewDay();
    SaveAchievementData(true);
}

void AchievementDataManager::ParseCounters(const std::string& text) {
    List<std::string> sections = Split(text, ';'), fields = Split(sections[0], '_');
    // Checked before any counter is touched, so a record without a proper date changes none of
    // them.
    if (!currentTime.Read(fields[0])) throw FormatError("no date: " + fields[0]);
    // Field 0 was the date and section 0 the one just split, so both go on from 1. The counters
    // take fields 1 to 17, the flag 18 and the hero's id 19.
    int field = 1, section = 1;
    for (const Counter& counter : kCounters)
        this->*counter.value = MyExtendScript::AStringToInt(fields[field++]);
    endJoureny = SaveText::Flag(fields[field++]);
    selectRoleId = MyExtendScript::AStringToInt(fields[field]);
    for (auto [counts, oldKey] : kByQuality)
        Fill(this->*counts, MyExtendScript::ToIntArray(sections[section++], '_'));
}

void AchievementDataManager::InitOld() {
    // Loaded before the day is compared, so that StartNewDay below can clear the daily ones among
    // them.
    for (const Counter& counter : kCounters) this->*counter.value = Preferences::GetInt(counter.oldKey);
    currentTime = ServerMoment::Now();
    // The old storage kept the day of the year as text. If it differs from today's, the daily rows
    // and counters start afresh.
    if (Preferences::GetText(kOldDay) != std::to_string(TimeDataManager::GetNowTime(TimeData::DayOfYear))) {
        ClearDailyRows();
        StartNewDay();
        sortAchievementList();
        SaveRows(true);
    }
    for (auto [counts, oldKey] : kByQuality)
        Fill(this->*counts, SaveDataManager::ReadData<List<int>>(oldKey));
    endJoureny = SaveDataManager::ReadData<bool>(kOldJourneyEnd);
    selectRoleId = SaveDataManager::ReadData<int>(kOldHero);
}

void AchievementDataManager::ClearDailyRows() {
    // The isShow mark goes too, so that a daily row can be announced again when it is next
    // reached.
    for (const Row& row : getAchievementList())
        if (row->MissionTag == Achievement::kDailyTag) row->isReached = row->isAwardGet = row->isShow = false;
}

void AchievementDataManager::StartNewDay() {
    for (const Counter& counter : kCounters)
        if (counter.ofToday) this->*counter.value = 0;
    // The date goes with the zeros: left at the old day, it would have the counters cleared again
    // at the next reading.
    currentTime = ServerMoment::Now();
}

void AchievementDataManager::ClearData() {
    ClearDailyRows();
    StartNewDay();
    // The cleared marks and the zeroed counters lie in different records, so both are saved.
    SaveRows(true);
    SaveAchievementData(true);
}
