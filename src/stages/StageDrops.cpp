#include "stages/StageDrops.h"

#include <pugixml.hpp>

#include "engine/core/Strings.h"

/// The modes that pay in ways of their own.
static constexpr IdRange kOtherModes[] = {{100, 299}, {400, 400}, {500, 599}, {800, 899}, {1200, 1399}};

std::vector<StageDrops::Mistake> StageDrops::Check(const std::string& tableText) {
    std::vector<Mistake> mistakes;
    pugi::xml_document table;
    table.load_buffer(tableText.data(), tableText.size());
    for (pugi::xml_node row : table.first_child().children()) {
        const int stage = row.attribute("MapID").as_int();
        if (std::ranges::any_of(kOtherModes, [stage](IdRange mode) { return mode.Has(stage); })) continue;
        for (const std::string& text : Split(row.attribute("DropThingsID").value(), ',')) {
            int item = 0;
            if (text.empty() || (ParseInt(text, item) && CanBring(item))) continue;
            const auto begin = tableText.begin();
            mistakes.push_back(
                {1 + static_cast<int>(std::count(begin, begin + row.offset_debug(), '\n')),
                 "stage " + NumberText(stage) + " can't bring item " + text + ": docs/adding-a-stage.md"});
        }
    }
    return mistakes;
}
