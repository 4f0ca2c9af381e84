/*
 * Lists a gem's fields and turns a gem into save text and back. ToString and Parse depend on the
 * same header order and the same two separators, so change them together.
 */
#include "heroes/rows/SkinPowerGemData.h"

#include "engine/core/Fields.h"
#include "save/base/SaveText.h"
#include "save/base/SeparatorString.h"

FIELDS(SkinPowerGemData) {
    FIELD(ID);
    FIELD(Level);
    FIELD(type);
    FIELD(Rarity);
    FIELD(Attribute);
}

std::string SkinPowerGemData::ToString() const {
    return MyExtendScript::ArrayToString({ID, Level, type, Rarity}, "_") + SeparatorString::goodSaveData[0] +
           SaveText::Joined(Attribute, SeparatorString::goodSaveData[1]);
}

SkinPowerGemData SkinPowerGemData::Parse(std::string_view str) {
    SkinPowerGemData gem;
    if (str.empty()) return gem;
    auto parts = Split(str, SeparatorString::goodSaveData[0]);
    auto header = MyExtendScript::ToIntArray(parts[0], '_');
    // Fewer than four numbers would send the reads below past the end; extra ones are ignored.
    if (header.size() < 4) throw FormatError("a gem is cut short: \"" + std::string(str) + "\"");
    gem.ID = header[0];
    gem.Level = header[1];
    gem.type = header[2];
    gem.Rarity = header[3];
    // Text without a second part leaves the attribute list empty.
    if (parts.size() > 1) SaveText::ReadAll(parts[1], SeparatorString::goodSaveData[1], gem.Attribute);
    return gem;
}
