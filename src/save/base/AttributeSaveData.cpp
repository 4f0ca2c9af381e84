/*
 * Turns an id and its value into text such as "12_0.5" and back.
 */
#include "save/base/AttributeSaveData.h"

#include "engine/core/Fields.h"
#include "shell/base/MyExtendScript.h"

FIELDS(AttributeSaveData) {
    FIELD(ID);
    FIELD(Value);
}

std::string AttributeSaveData::ToString() const {
    std::string text;
    AddTo(text);
    return text;
}

void AttributeSaveData::AddTo(std::string& text) const {
    (text += std::to_string(ID)) += '_';
    text += NumberText(Value);
}

AttributeSaveData AttributeSaveData::Parse(std::string_view text) {
    AttributeSaveData pair;
    if (text.empty()) return pair;
    auto parts = Split(text, '_');
    // Both pieces must parse, or the whole pair is refused; pieces after the second are ignored.
    if (parts.size() < 2 || !ParseInt(parts[0], pair.ID) || !ParseFloat(parts[1], pair.Value))
        throw FormatError("no id with a value: \"" + std::string(text) + "\"");
    return pair;
}
