/*
 * Converts an attribute between its pair form and the text "id,value".
 */
#include "gear/rows/PowerGemAttribute.h"

#include "shell/base/MyExtendScript.h"

std::string PowerGemAttribute::ToString() const { return NumberText(id) + "," + NumberText(value); }

PowerGemAttribute PowerGemAttribute::Parse(std::string_view str) {
    List<std::string> parts = Split(str, ',');
    PowerGemAttribute pair;
    // Parts after the second are ignored; fewer than two, or an unreadable number, throw.
    if (parts.Count() < 2 || !ParseInt(parts[0], pair.id) || !ParseFloat(parts[1], pair.value))
        throw FormatError("no attribute of a gem: \"" + std::string(str) + "\"");
    return pair;
}
