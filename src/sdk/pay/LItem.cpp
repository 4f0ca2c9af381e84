/*
 * Keeps an item's count and level as text in memory and copies them to and from the device. The
 * setters touch memory alone, so a change lasts only after Save.
 */
#include "sdk/pay/LItem.h"

#include "sdk/LPlayerUtils.h"
#include "sdk/log/LLog.h"

FIELDS(LItem) {
    FIELD(itemId);
    FIELD(name);
    FIELD(description);
    FIELD(spriteName);
    FIELD(isCopy);
    FIELD(tag);
}

void LItem::Init() {
    // The id is part of the key (item 3 uses "itemNum3"), so itemId must be set before Init.
    CountStr = LPlayerUtils::GetString(KEY_COUNT + std::to_string(itemId), "0");
    LevelStr = LPlayerUtils::GetString(KEY_LEVEL + std::to_string(itemId), "1");
}

int LItem::Count() const {
    if (CountStr.empty())
        LLog::e("item of : " + name + "_and id is_" + std::to_string(itemId) + " cout str is null");
    int count = 0;
    ParseInt(CountStr, count);
    return count;
}

int LItem::Level() const {
    int level = 0;
    ParseInt(LevelStr, level);
    return level;
}

void LItem::Save() {
    LPlayerUtils::Save(KEY_COUNT + std::to_string(itemId), CountStr);
    LPlayerUtils::Save(KEY_LEVEL + std::to_string(itemId), LevelStr);
}
