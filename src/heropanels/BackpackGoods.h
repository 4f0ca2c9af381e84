// What the six tabs of the backpack hold, told alike for all kinds of goods. The goods stay in their stores.
#pragma once
#include "items/Consent.h"

enum class BackpackTab { Equipment, Props, Fragments, Zecters, Runes, Gifts };

/// As its cell shows it.
struct BackpackEntry {
    std::shared_ptr<void> record;  ///< its store's: whoever keeps an entry keeps that
    int copy = 0;  ///< packs of one kind share a record; this one is the first, the second, ...
    int id = 0;
    std::string icon, name;
    int quality = 1;
    int level = 0;  ///< of equipment and runes alone; 0: none
    int stars = 0, count = 0;

    template <class T>
    Shared<T> As() const {
        return std::static_pointer_cast<T>(record);
    }
    bool operator==(const BackpackEntry& other) const { return record == other.record && copy == other.copy; }
};

/// As the pane beside the cells tells about it.
struct BackpackDetail {
    struct Row {
        std::string name, value;
        bool isSkill = false;
    };
    std::string text;
    List<Row> rows;
    std::string action;  ///< what the player can do with it; "": nothing
};

namespace BackpackGoods {

Rows<BackpackEntry> EntriesOf(BackpackTab tab);
BackpackDetail Describe(BackpackTab tab, const BackpackEntry& entry);

// ---- Equipment, zecters and runes are ticked, and then sold together. Their stores keep the ticks.
bool SellsByTicks(BackpackTab tab);
bool IsTicked(BackpackTab tab, const BackpackEntry& entry);
Sale SaleOfTicked(BackpackTab tab);
/// Ticks it, or takes its tick away.
void Tick(BackpackTab tab, const BackpackEntry& entry);
void ClearTicks(BackpackTab tab);
void SellTicked(BackpackTab tab);

}  // namespace BackpackGoods
