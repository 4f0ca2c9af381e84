/*
 * Writes an item as five numbers and a flag joined by "_", then a separator and the attributes,
 * and parses the same layout back.
 */
#include "save/base/GoodsSaveData.h"

#include "engine/core/Fields.h"
#include "save/base/SaveText.h"
#include "save/base/SeparatorString.h"

FIELDS(GoodsSaveData) {
    FIELD(ID);
    FIELD(Num);
    FIELD(Level);
    FIELD(Quality);
    FIELD(exp);
    FIELD(BoolValue);
    FIELD(Attribute);
}

std::string GoodsSaveData::ToString() const {
    std::string text;
    AddTo(text);
    return text;
}

void GoodsSaveData::AddTo(std::string& text) const {
    // Parse reads by position, so this order must match its `numbers`: "5_1_3_0_0_1" is ID 5, Num
    // 1, Level 3, Quality 0, exp 0 and a set flag.
    for (int number : {ID, Num, Level, Quality, exp}) (text += std::to_string(number)) += '_';
    text += BoolValue ? '1' : '0';
    text += SeparatorString::goodSaveData[0];
    for (const AttributeSaveData& attribute : Attribute) {
        // Compares addresses, not contents, so equal attributes are still separated.
        if (&attribute != &Attribute.front()) text += SeparatorString::goodSaveData[1];
        attribute.AddTo(text);
    }
}

GoodsSaveData GoodsSaveData::Parse(std::string_view text) {
    GoodsSaveData item;
    auto parts = Split(text, SeparatorString::goodSaveData[0]);
    auto header = Split(parts[0], '_');
    // Checked before header[5] is touched.
    if (header.size() < 6) throw FormatError("an item is cut short: \"" + std::string(text) + "\"");
    int* numbers[] = {&item.ID, &item.Num, &item.Level, &item.Quality, &item.exp};
    for (size_t i = 0; i < std::size(numbers); i++) *numbers[i] = MyExtendScript::AStringToInt(header[i]);
    item.BoolValue = SaveText::Flag(header[5]);
    if (parts.size() > 1) SaveText::ReadAll(parts[1], SeparatorString::goodSaveData[1], item.Attribute);
    return item;
}
