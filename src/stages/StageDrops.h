// What a stage that is paid like the story's can bring. Other goods would be shown as won and never granted.
#pragma once
#include "items/AllItems.h"

namespace StageDrops {

// Currencies and fragments have columns of their own.
constexpr IdRange kItems{3, 301}, kEquipment{6001, 6068}, kZecters{6501, 6509};
constexpr bool CanBring(AnyItem item) {
    return kItems.Has(item) || kEquipment.Has(item) || kZecters.Has(item);
}

struct Mistake {
    int line;
    std::string text;
};
/// For check_content: the stages of a Map.xml that drop anything else.
std::vector<Mistake> Check(const std::string& tableText);

}  // namespace StageDrops
