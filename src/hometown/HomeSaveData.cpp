/*
 * Turns the hometown's records into one text and back. For each kind of record one lambda ties the
 * saved members, and both RecordText and ParseRecord go through it, so the two directions share
 * one order. The overloads of TextOf and Read choose the form by the member's type and call each
 * other for nested data. Each separator serves one depth of nesting, so no value's text may
 * contain one. Meaning depends on position alone, as no member names are saved.
 */
#include "hometown/HomeSaveData.h"

#include "shell/base/MDebug.h"

namespace {

const std::string kNothing = "0";
// These numbers are written into the text as each record's first part. Changing one makes saved
// records of that kind unreadable, and they would come back as defaults.
enum Tag { kFuelPot = 1, kAdvanceTask, kAirPortTask, kRefreshTime, kTaskRole, kTaskReward };

// What is saved of each record, in the order of the text. Writer and reader both go by these.
// clang-format off
constexpr auto kFuelPotParts = [](auto& r) { return std::tie(r.value, r.time); };
// `auto&` binds to a const record when writing and to a changeable one when reading, so the tied
// references serve both.
constexpr auto kAdvanceTaskParts = [](auto& r) { return std::tie(r.id, r.taskType, r.startTime, r.durationTime); };
constexpr auto kAirPortTaskParts = [](auto& r) {
    return std::tie(r.id, r.done, r.level, r.quality, r.startTime, r.durationTime, r.bigReward, r.constantIds,
                    r.constantNums, r.norItemIds, r.norItemNums, r.rareItemIds, r.rareItemNums);
};
constexpr auto kRefreshTimeParts = [](auto& r) { return std::tie(r.id, r.done, r.lastTime); };
constexpr auto kTaskRoleParts = [](auto& r) { return std::tie(r.taskId, r.successProb, r.durationTime, r.roles); };
constexpr auto kTaskRewardParts = [](auto& r) {
    return std::tie(r.id, r.count, r.isFull, r.startTime, r.durationTime, r.extra, r.itemId, r.itemNum);
};
// hasData is left out because it is the first text, and ReadParts begins at the second. These 14
// fields and hasData make up the 15 of kFields, which has to change along with this list.
constexpr auto kFieldsAfterFirst = [](auto& r) {
    return std::tie(r.fuel, r.totalFuel, r.buildLevel, r.buildBreak, r.tasks, r.ccReward, r.sfReward, r.rcReward,
                    r.firstPort, r.secondPort, r.thirdPort, r.refreshTime, r.selectedRoleList, r.taskRoles);
};
// clang-format on
constexpr int kFields = 15;

std::string TextOf(bool value) { return value ? "True" : "False"; }
std::string TextOf(int value) { return NumberText(value); }
std::string TextOf(int64_t value) { return NumberText(value); }
std::string TextOf(float value) { return NumberText(value); }
std::string TextOf(HomeTaskType value) { return NumberText(static_cast<int>(value)); }
std::string TextOf(const List<int>& values) { return HomeDataToString::DataToStringForArray(values); }
template <class T>
std::string TextOf(const Shared<T>& record) {
    return record->ToString();
}
template <class T>
std::string TextOf(const Rows<T>& records) {
    return HomeDataToString::DataToStringForList(records);
}

// Letter case doesn't matter, and any text other than "true" reads as false, which is also the
// default of the saved flags.
void Read(std::string_view text, bool& value) { value = Lower(std::string(text)) == "true"; }
// A text that isn't a number leaves the value as it was, which for a fresh record is its default.
void Read(std::string_view text, int& value) {
    if (int read; ParseInt(text, read)) value = read;
}
// Takes stamps from 0 up to the limit, which itself is excluded. Any other leaves the stamp alone;
// in a fresh record that is 0, so the thing counts as not started.
void Read(std::string_view text, int64_t& stamp) {
    constexpr int64_t kYear9999 = 253'370'764'800;
    if (int64_t read; ParseInt64(text, read) && read >= 0 && read < kYear9999) stamp = read;
}
// Infinity and NaN are refused, since they would carry over into everything calculated from the
// value.
void Read(std::string_view text, float& value) {
    if (float read; ParseFloat(text, read) && std::isfinite(read)) value = read;
}
void Read(std::string_view text, HomeTaskType& value) {
    if (int read; ParseInt(text, read)) value = static_cast<HomeTaskType>(read);
}
void Read(std::string_view text, List<int>& values) { values = HomeDataToString::ParseForString(text); }
// DefinedParse answers null for a record of another kind. A default record takes its place, so
// code that walks the lists can use each pointer without a test.
template <class T>
void Read(std::string_view text, Shared<T>& record) {
    record = T::DefinedParse(text);
    if (!record) record = MakeShared<T>();
}
void Read(std::string_view text, Rows<AdvanceTask>& list) { list = HomeDataToString::ParseForATList(text); }
void Read(std::string_view text, Rows<TaskReward>& list) { list = HomeDataToString::ParseForTRDList(text); }
void Read(std::string_view text, Rows<AirPortTask>& list) { list = HomeDataToString::ParseForAPList(text); }
void Read(std::string_view text, Rows<RefreshTime>& list) { list = HomeDataToString::ParseForRTList(text); }
void Read(std::string_view text, Rows<TaskRole>& list) { list = HomeDataToString::ParseForTRList(text); }

// Each text between semicolons yields one record, even an unreadable one, so later records keep
// their places. For AdvanceTask, "2_5_1_100_60;x" gives a task with id 5, type 1, start 100 and
// length 60, then a default one.
template <class T>
Rows<T> ParseList(std::string_view text) {
    Rows<T> records;
    if (text.empty() || text == kNothing) return records;
    for (auto& record : Split(text, ';')) Read(record, records.emplace_back());
    return records;
}

/// From the second text on, as far as there are any.
template <class Parts>
void ReadParts(const List<std::string>& texts, Parts parts) {
    // The place is advanced before each read, which skips text 0, the tag or hasData. It moves on
    // for a missing text too. Parts without a text keep their defaults and surplus texts are
    // ignored, so a new part of a record belongs at the end of its tie.
    int place = 0;
    std::apply([&](auto&... part) { ((texts.HasIndex(++place) ? Read(texts[place], part) : void()), ...); },
               parts);
}

// The tag comes first, then each part after an underscore. A RefreshTime with id 2, done, at 1000
// becomes "4_2_True_1000".
template <class Parts>
std::string RecordText(Tag tag, Parts parts) {
    std::string text = NumberText(static_cast<int>(tag));
    std::apply([&](auto&... part) { ((text += "_" + TextOf(part)), ...); }, parts);
    return text;
}

// There are three results: a default record for an empty text or "0", null when the first part
// isn't the expected tag, and otherwise a record filled as far as the text goes.
template <class T, class PartsOf>
Shared<T> ParseRecord(std::string_view text, Tag tag, PartsOf partsOf) {
    Shared<T> record = MakeShared<T>();
    if (text.empty() || text == kNothing) return record;
    const List<std::string> texts = Split(text, '_');
    if (int found; !ParseInt(texts[0], found) || found != tag) return nullptr;
    ReadParts(texts, partsOf(*record));
    return record;
}

}  // namespace

std::string FuelPot::ToString() const { return RecordText(kFuelPot, kFuelPotParts(*this)); }
Shared<FuelPot> FuelPot::DefinedParse(std::string_view value) {
    return ParseRecord<FuelPot>(value, kFuelPot, kFuelPotParts);
}
std::string AdvanceTask::ToString() const { return RecordText(kAdvanceTask, kAdvanceTaskParts(*this)); }
Shared<AdvanceTask> AdvanceTask::DefinedParse(std::string_view value) {
    return ParseRecord<AdvanceTask>(value, kAdvanceTask, kAdvanceTaskParts);
}
std::string AirPortTask::ToString() const { return RecordText(kAirPortTask, kAirPortTaskParts(*this)); }
Shared<AirPortTask> AirPortTask::DefinedParse(std::string_view value) {
    return ParseRecord<AirPortTask>(value, kAirPortTask, kAirPortTaskParts);
}
std::string RefreshTime::ToString() const { return RecordText(kRefreshTime, kRefreshTimeParts(*this)); }
Shared<RefreshTime> RefreshTime::DefinedParse(std::string_view value) {
    return ParseRecord<RefreshTime>(value, kRefreshTime, kRefreshTimeParts);
}
std::string TaskRole::ToString() const { return RecordText(kTaskRole, kTaskRoleParts(*this)); }
Shared<TaskRole> TaskRole::DefinedParse(std::string_view value) {
    return ParseRecord<TaskRole>(value, kTaskRole, kTaskRoleParts);
}
std::string TaskReward::ToString() const { return RecordText(kTaskReward, kTaskRewardParts(*this)); }
Shared<TaskReward> TaskReward::DefinedParse(std::string_view value) {
    return ParseRecord<TaskReward>(value, kTaskReward, kTaskRewardParts);
}

// Empties the slots and clears the times, but leaves id, count and extra as they are.
void TaskReward::Reset() {
    isFull = false;
    EmptySlots();
    startTime = durationTime = 0;
}

std::string HomeSaveData::ToString() const { return HomeDataToString::DataToString(*this); }

std::string HomeDataToString::DataToString(const HomeSaveData& sd) {
    // The first field is written without a bar; AddData puts one before each of the others.
    std::string text = TextOf(sd.hasData);
    std::apply([&](auto&... field) { (AddData(text, TextOf(field)), ...); }, kFieldsAfterFirst(sd));
    MDebug::Log("存储的航空港数据为：" + text);
    return text;
}

HomeSaveData HomeDataToString::StringToData(std::string_view value) {
    HomeSaveData sd;
    if (value.empty()) return sd;
    const List<std::string> texts = Split(value, '|');
    // A text with too few fields is refused as a whole, and the answer is a default save with
    // hasData false. Fields beyond the fifteenth are ignored.
    if (texts.Count() < kFields) {
        MDebug::Log("数据传输错误");
        return sd;
    }
    Read(texts[0], sd.hasData);
    ReadParts(texts, kFieldsAfterFirst(sd));
    return sd;
}

// The numbers 5, 0 and 12 become "5+0+12". An empty list needs a mark of its own, because joining
// nothing would leave an empty part.
std::string HomeDataToString::DataToStringForArray(const List<int>& array) {
    List<std::string> texts;
    for (int value : array) texts.push_back(NumberText(value));
    return texts.empty() ? kNothing : Join(texts, "+");
}

List<int> HomeDataToString::ParseForString(std::string_view value) {
    List<int> numbers;
    if (value.empty() || value == kNothing) return numbers;
    // The new entry starts at 0 and stays so if its text can't be read. Keeping the place matters
    // for lists that are read in pairs, such as itemId and itemNum.
    for (auto& text : Split(value, '+')) Read(text, numbers.emplace_back());
    return numbers;
}

// The body stands in this file and not in the header, so another file can't use it for a record
// type that isn't already used here.
template <class T>
std::string HomeDataToString::DataToStringForList(const Rows<T>& list) {
    List<std::string> texts;
    for (auto& record : list) texts.push_back(record->ToString());
    return texts.empty() ? kNothing : Join(texts, ";");
}

// This and the four parsers below only fix the record type; the Read overloads above come through
// them for the lists inside a save.
Rows<AdvanceTask> HomeDataToString::ParseForATList(std::string_view value) {
    return ParseList<AdvanceTask>(value);
}
Rows<TaskReward> HomeDataToString::ParseForTRDList(std::string_view value) {
    return ParseList<TaskReward>(value);
}
Rows<AirPortTask> HomeDataToString::ParseForAPList(std::string_view value) {
    return ParseList<AirPortTask>(value);
}
Rows<RefreshTime> HomeDataToString::ParseForRTList(std::string_view value) {
    return ParseList<RefreshTime>(value);
}
Rows<TaskRole> HomeDataToString::ParseForTRList(std::string_view value) { return ParseList<TaskRole>(value); }
