/*
 * Writes a hero as one text and reads it back. The text is a row of sections closed by kEnd: a
 * header of numbers joined by "_", then Equipments, Runes, Zecter, Skills, tiesLevel and Cards.
 * Nothing in it names a section, so ToString and Parse must keep the same order.
 */
#include "save/base/RoleSaveData.h"

#include "engine/core/Fields.h"
#include "save/base/SaveText.h"
#include "save/base/SeparatorString.h"

static constexpr char kEnd = SeparatorString::roleSaveData[0], kJoint = SeparatorString::roleSaveData[1];

FIELDS(RoleSaveData) {
    FIELD(ID);
    FIELD(useSkinId);
    FIELD(Level);
    FIELD(Quality);
    FIELD(Exp);
    FIELD(breakExp);
    FIELD(isOwn);
    FIELD(isNew);
    FIELD(SkinLevel);
    FIELD(Equipments);
    FIELD(Runes);
    FIELD(Zecter);
    FIELD(Cards);
    FIELD(Skills);
    FIELD(tiesLevel);
    FIELD(curSkineleve);
}

std::string RoleSaveData::ToString() const {
    std::string text;
    text.reserve(600);
    // Parse takes these by position, and useSkinId stands after the flags. An example of a whole
    // header is "3_10_2_0_0_1_0_5_1": ID 3, Level 10, Quality 2, owned, not new, form 5, SkinLevel
    // 1.
    for (int number : {ID, Level, Quality, Exp, breakExp, int{isOwn}, int{isNew}, useSkinId})
        text += std::to_string(number) + "_";
    text += std::to_string(SkinLevel) + kEnd;
    text += SaveText::Joined(Equipments, kJoint) + kEnd;
    text += SaveText::Joined(Runes, kJoint) + kEnd;
    text += Zecter.ToString() + kEnd;
    text += SaveText::Joined(Skills, kJoint) + kEnd;
    text += MyExtendScript::ArrayToString(tiesLevel, "_") + kEnd;
    return text + SaveText::Joined(Cards, kJoint) + kEnd;
}

RoleSaveData RoleSaveData::Parse(std::string_view text) {
    RoleSaveData role;
    auto parts = Split(text, kEnd);
    auto header = Split(parts[0], '_');
    if (parts.size() < 6 || header.size() < 8) throw FormatError("the record is cut short");
    int* numbers[] = {&role.ID, &role.Level, &role.Quality, &role.Exp, &role.breakExp};
    for (size_t i = 0; i < std::size(numbers); i++) *numbers[i] = MyExtendScript::AStringToInt(header[i]);
    role.isOwn = SaveText::Flag(header[5]);
    role.isNew = SaveText::Flag(header[6]);
    role.useSkinId = MyExtendScript::AStringToInt(header[7]);
    // A header of eight numbers is accepted; its SkinLevel is then 1, not the member's initial 0.
    role.SkinLevel = header.size() > 8 ? MyExtendScript::AStringToInt(header[8]) : 1;
    SaveText::ReadAll(parts[1], kJoint, role.Equipments);
    SaveText::ReadAll(parts[2], kJoint, role.Runes);
    if (!parts[3].empty()) role.Zecter = GoodsSaveData::Parse(parts[3]);
    SaveText::ReadAll(parts[4], kJoint, role.Skills);
    // An empty section keeps the three zeros that the member starts with.
    if (!parts[5].empty()) role.tiesLevel = MyExtendScript::ToIntArray(parts[5], '_');
    // ToString closes the cards with kEnd as well, which makes eight parts, the last one empty.
    // Seven arise only when nothing follows the cards.
    if (parts.size() == 7) SaveText::ReadAll(parts[6], kJoint, role.Cards);
    return role;
}
