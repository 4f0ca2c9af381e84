/*
 * Finds drops in a stage table that the story's way of paying can't grant. Check walks the rows
 * with pugixml, leaves out stages that ModeRules lets drop anything, and tests the remaining item
 * ids with CanBring.
 */
#include "stages/StageDrops.h"

#include <pugixml.hpp>

#include "engine/core/Strings.h"
#include "stages/ModeRules.h"

std::vector<StageDrops::Mistake> StageDrops::Check(const std::string& tableText) {
    std::vector<Mistake> mistakes;
    pugi::xml_document table;
    table.load_buffer(tableText.data(), tableText.size());
    for (pugi::xml_node row : table.first_child().children()) {
        const int stage = row.attribute("MapID").as_int();
        if (ModeRules::MayDropAnything(stage)) continue;
        for (const std::string& text : Split(row.attribute("DropThingsID").value(), ',')) {
            int item = 0;
            // An empty piece, as from a trailing comma, is no mistake, but text that isn't a
            // number is one.
            if (text.empty() || (ParseInt(text, item) && CanBring(item))) continue;
            const auto begin = tableText.begin();
            mistakes.push_back(
                {1 + static_cast<int>(std::count(begin, begin + row.offset_debug(), '\n')),
                 "stage " + NumberText(stage) + " can't bring item " + text + ": docs/adding-a-stage.md"});
        }
    }
    return mistakes;
}
