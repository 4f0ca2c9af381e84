/*
 * Turns one achievement's progress into a text of seven fields joined by "_", and back. ToString
 * and Parse rely on the same order of fields, so a change to one needs the same change in the
 * other.
 */
#include "events/AchievementSaveData.h"

#include "engine/core/Fields.h"
#include "save/base/SaveText.h"

FIELDS(AchievementSaveData) {
    FIELD(ID);
    FIELD(isReached);
    FIELD(isAwardGet);
    FIELD(isTeachFinish);
    FIELD(isShow);
    FIELD(passedTimes);
    FIELD(intensifyTimes);
}

std::string AchievementSaveData::ToString() const {
    // ID 12, reached and shown, with 3 passes and nothing intensified, becomes
    // "12_True_False_False_True_3_0".
    std::string text = std::to_string(ID);
    for (bool flag : {isReached, isAwardGet, isTeachFinish, isShow}) text += flag ? "_True" : "_False";
    return text + "_" + std::to_string(passedTimes) + "_" + std::to_string(intensifyTimes);
}

AchievementSaveData AchievementSaveData::Parse(std::string_view text) {
    auto parts = Split(text, '_');
    // Parts beyond the seventh are accepted and ignored; fewer than seven would make the reads
    // below run past the end.
    if (parts.size() < 7) throw FormatError("an achievement is cut short: \"" + std::string(text) + "\"");
    AchievementSaveData data;
    data.ID = MyExtendScript::AStringToInt(parts[0]);
    bool* flags[] = {&data.isReached, &data.isAwardGet, &data.isTeachFinish, &data.isShow};
    for (size_t i = 0; i < std::size(flags); i++) *flags[i] = SaveText::Flag(parts[i + 1]);
    data.passedTimes = MyExtendScript::AStringToInt(parts[5]);
    data.intensifyTimes = MyExtendScript::AStringToInt(parts[6]);
    return data;
}
