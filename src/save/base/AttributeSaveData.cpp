#include "save/base/AttributeSaveData.h"

#include "engine/core/Fields.h"
#include "shell/base/MyExtendScript.h"

FIELDS(AttributeSaveData) {
    FIELD(ID);
    FIELD(Value);
}

std::string AttributeSaveData::ToString() const { return std::to_string(ID) + "_" + NumberText(Value); }

AttributeSaveData AttributeSaveData::Parse(std::string_view text) {
    AttributeSaveData pair;
    if (text.empty()) return pair;
    auto parts = Split(text, '_');
    if (parts.size() < 2 || !ParseInt(parts[0], pair.ID) || !ParseFloat(parts[1], pair.Value))
        throw FormatError("no id with a value: \"" + std::string(text) + "\"");
    return pair;
}
