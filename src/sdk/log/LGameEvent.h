// What the SDK's event dispatcher carries. Listeners are kept by the event's tag.
#pragma once
#include "sdk/log/LogData.h"
#include "shell/base/Prelude.h"

struct LGameEvent {
    std::string _TAG;
    explicit LGameEvent(std::string tag) : _TAG(std::move(tag)) {}
    virtual ~LGameEvent() = default;
};

struct LGameDataChanedEvent : LGameEvent {
    static constexpr const char* EVENT_TAG = "LGameDataChanedEvent";
    int dataId;
    explicit LGameDataChanedEvent(int id) : LGameEvent(EVENT_TAG), dataId(id) {}
};

struct LItemCountChangeEvent : LGameEvent {
    static constexpr const char* EVENT_TAG = "LItemCountChangeEvent";
    int itemId;
    bool isConsume;  ///< as it was when the event was made; the store uses one event again and again
    int nums;
    Shared<LogData> mLogData;
    LItemCountChangeEvent(int id, int change, Shared<LogData> logData)
        : LGameEvent(EVENT_TAG),
          itemId(id),
          isConsume(change < 0),
          nums(change),
          mLogData(std::move(logData)) {}
};

struct LItemUpgradeEvent : LGameEvent {
    static constexpr const char* EVENT_TAG = "LItemUpgradeEvent";
    int itemId;
    explicit LItemUpgradeEvent(int id) : LGameEvent(EVENT_TAG), itemId(id) {}
};
