// The hometown's records and their save text. Stamps are whole seconds since 1970 on the game's clock, and 0
// where nothing has started; durations are seconds. DefinedParse answers none for another kind's record.
#pragma once
#include "hometown/HomeTypes.h"

struct FuelPot {
    float value = 0;
    int64_t time = 0;  ///< when the value was last brought up to date

    std::string ToString() const;
    static Shared<FuelPot> DefinedParse(std::string_view value);
};

/// A building's upgrade or transformation.
struct AdvanceTask {
    int id = 0;
    HomeTaskType taskType = HomeTaskType::None;
    int64_t startTime = 0;
    int durationTime = 0;

    void Init(HomeTaskType type, int64_t start, int duration) { *this = {id, type, start, duration}; }
    std::string ToString() const;
    static Shared<AdvanceTask> DefinedParse(std::string_view value);
};

/// An expedition on an airport's list. Its rewards are rolled at the start; a failure has none.
struct AirPortTask {
    int id = 0;
    bool done = false;
    int level = 0, quality = 0;
    int64_t startTime = 0;
    int durationTime = 0;
    bool bigReward = false;
    List<int> constantIds, constantNums, norItemIds, norItemNums, rareItemIds, rareItemNums;

    AirPortTask() = default;
    AirPortTask(int id, int level, int quality) : id(id), level(level), quality(quality) {}
    /// Started, and not collected yet.
    bool IsGoing() const { return startTime != 0 && !done; }
    std::string ToString() const;
    static Shared<AirPortTask> DefinedParse(std::string_view value);
};

/// When an airport's list was drawn.
struct RefreshTime {
    int id = 0;
    bool done = false;
    int64_t lastTime = 0;

    void Init(bool isDone, int64_t time) { *this = {id, isDone, time}; }
    std::string ToString() const;
    static Shared<RefreshTime> DefinedParse(std::string_view value);
};

/// The heroes on an expedition.
struct TaskRole {
    int taskId = 0;
    float successProb = 0;
    int durationTime = 0;
    List<int> roles;

    std::string ToString() const;
    static Shared<TaskRole> DefinedParse(std::string_view value);
};

/// What a building is making: the supply boxes, the furnace's job, or one core box.
struct TaskReward {
    static constexpr int kSlots = 4;

    int id = 0;  ///< of the core box
    int count;
    bool isFull = false;  ///< the furnace's output waits
    int64_t startTime = 0;
    int durationTime = 0;
    bool extra = false;         ///< the furnace's diamonds were a critical
    List<int> itemId, itemNum;  ///< 0: an empty slot

    explicit TaskReward(int count = kSlots) : count(count), itemId(count), itemNum(count) {}
    void SetId(int boxId) { id = boxId; }
    void EmptySlots() { itemId = itemNum = List<int>(count); }
    void Reset();
    std::string ToString() const;
    static Shared<TaskReward> DefinedParse(std::string_view value);
};

struct HomeSaveData {
    bool hasData = false;
    Shared<FuelPot> fuel = MakeShared<FuelPot>();
    int totalFuel = 0;
    List<int> buildLevel = List<int>(kHomeBuildings), buildBreak = List<int>(kHomeBuildings);
    Rows<AdvanceTask> tasks;
    Shared<TaskReward> ccReward = MakeShared<TaskReward>(), sfReward = MakeShared<TaskReward>();
    Rows<TaskReward> rcReward;
    Rows<AirPortTask> firstPort, secondPort, thirdPort;
    Rows<RefreshTime> refreshTime;
    List<int> selectedRoleList;
    Rows<TaskRole> taskRoles;

    std::string ToString() const;
};

/// Fields are joined by "|", records by ";", a record's parts by "_" and numbers by "+". An empty list is
/// "0".
struct HomeDataToString {
    static std::string DataToString(const HomeSaveData& sd);
    /// A part that can't be read keeps its default, and a record that can't is a default one.
    static HomeSaveData StringToData(std::string_view value);

    static void AddData(std::string& builder, const std::string& s) { builder += "|" + s; }
    static std::string DataToStringForArray(const List<int>& array);
    static List<int> ParseForString(std::string_view value);
    template <class T>
    static std::string DataToStringForList(const Rows<T>& list);
    static Rows<AdvanceTask> ParseForATList(std::string_view value);
    static Rows<TaskReward> ParseForTRDList(std::string_view value);
    static Rows<AirPortTask> ParseForAPList(std::string_view value);
    static Rows<RefreshTime> ParseForRTList(std::string_view value);
    static Rows<TaskRole> ParseForTRList(std::string_view value);
};
