// One item of the SDK's own small store, which is apart from the game's backpack.
#pragma once
#include "shell/base/Prelude.h"

class LItem {
public:
    static constexpr const char* KEY_COUNT = "itemNum";
    static constexpr const char* KEY_LEVEL = "itemLevel";

    int itemId = 0;
    std::string name, description, spriteName;
    bool isCopy = false;
    std::string tag;
    std::string CountStr, LevelStr;

    virtual ~LItem() = default;
    /// Reads count and level from the device.
    virtual void Init();
    int Count() const;
    void SetCount(int count) { CountStr = std::to_string(count); }
    int Level() const;
    void SetLevel(int level) { LevelStr = std::to_string(level); }
    void Save();
};
