/*
 * Gives the backpack one common form for the things that different managers own. EntriesOf wraps a
 * tab's records into entries, and Describe casts an entry back to its own type to build the detail
 * view, so the tab passed in must be the one the entry came from. Selling works on tick lists that
 * belong to the managers of equipment, zecters and runes; nothing is kept here. The other tabs
 * have no such list, and the tick methods do nothing for them.
 */
#include "heropanels/BackpackGoods.h"

#include "data/DataManager.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/GearRules.h"
#include "equipment/ZecterDataManager.h"
#include "equipment/rows/EquipmentResetAttribute.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/rows/SkillData.h"
#include "items/DailyBox.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "shell/base/Say.h"

using Tab = BackpackTab;

namespace {

constexpr int kMainStats = 2;         // of a piece of equipment
constexpr int kZecterSkillPlace = 2;  // among its attributes
constexpr float kZecterScale = 200;

template <class T, class F>
Rows<BackpackEntry> Entries(const Rows<T>& records, F tell) {
    // `tell` supplies just what is displayed. The record is attached here for all kinds alike, and
    // Describe and the ticks depend on it.
    Rows<BackpackEntry> entries;
    for (const Shared<T>& record : records) {
        auto entry = MakeShared<BackpackEntry>(tell(*record));
        entry->record = record;
        entries.push_back(entry);
    }
    return entries;
}

BackpackEntry OfItem(const ItemData& item) {
    return {.id = item.ItemID, .icon = item.ItemIcon, .name = item.ItemName, .count = item.Amount};
}

/// Runs `use` with the store's list of what is ticked in this tab, if it has one.
template <class F>
void WithTicks(Tab tab, F use) {
    // The lists hold different types, so `use` has to be generic. For a tab without a list it is
    // not run, and callers must set their default result beforehand.
    if (tab == Tab::Equipment) use(EquipmentDataManager::Instance()->EquipmentSellList);
    if (tab == Tab::Zecters) use(ZecterDataManager::Instance()->ZecterSellList);
    if (tab == Tab::Runes) use(RuneDataManager::Instance()->RuneSellList);
}

BackpackDetail Describe(const Shared<EquipmentData>& piece) {
    BackpackDetail detail{.action = "Equipment management"};
    const List<KeyValue> stats = EquipmentDataManager::Instance()->getEquipmentAttribute(piece);
    // A piece may have fewer stats than there are rows for them.
    for (int row = 0; row < std::min(kMainStats, stats.Count()); row++)
        detail.rows.push_back({stats[row].Key, NumberText(ToInt(stats[row].Value))});

    const auto& extras = DataManager::Instance()->equipmentReset();  // an id is the place in it, from 1
    // An id of 0 becomes place -1, which HasIndex rejects, so a piece without this extra gets no
    // row. The value shown is the piece's own, not the table's.
    if (extras.HasIndex(piece->AttributeId - 1))
        detail.rows.push_back({extras[piece->AttributeId - 1]->Attribute, NumberText(piece->AttributeValue)});
    // These extras carry just an id, so here the value comes from the table as well.
    for (int id : piece->changeAttributeID)
        if (extras.HasIndex(id - 1))
            detail.rows.push_back({extras[id - 1]->Attribute, NumberText(extras[id - 1]->Value)});
    return detail;
}

BackpackDetail Describe(const Shared<ItemData>& item) {
    // An experience chip gets no button here even if its row says that it can be used.
    const bool usable = item->CanBeUsed == 1 && item->ItemType != ItemKind::ExpChip;
    return {.text = item->Describe, .action = usable ? "use" : ""};
}

/// The skill comes last.
BackpackDetail Describe(const Shared<ZectersData>& zecter) {
    BackpackDetail detail{.action = "Transformation Item management"};
    // Quality limits how many attributes are shown: with four in the list, Quality 2 shows places
    // 0 and 1. Quality 4 shows 0, 1 and 3, and then the skill from place 2.
    const int known = std::min(zecter->Quality, zecter->Attribute.Count());
    for (int place = 0; place < known; place++)
        if (const ZecterAttribute& stat = *zecter->Attribute[place]; place != kZecterSkillPlace)
            detail.rows.push_back({stat.Attribute, NumberText(ToInt(stat.Value * kZecterScale))});
    // Below this count the skill is not yet gained, and place 2 might not even exist.
    if (known <= kZecterSkillPlace) return detail;
    const ZecterAttribute& skill = *zecter->Attribute[kZecterSkillPlace];
    // In this attribute Value holds a skill id; one that is not in the table adds no row.
    if (auto row = DataManager::Instance()->Skills.Get(ToInt(skill.Value)))
        detail.rows.push_back({skill.Attribute, row->Name, true});
    return detail;
}

BackpackDetail Describe(const Shared<RunesData>& rune) {
    BackpackDetail detail{.action = "Crystal management"};
    const KeyValue stat = RuneDataManager::Instance()->getRuneAttribute(rune);
    // A fodder rune shows its description in place of a stat.
    if (rune->Quality == RuneDataManager::kFodder)
        detail.text = rune->Describe;
    else
        detail.rows.push_back({stat.Key, FixedText(stat.Value, 0)});
    return detail;
}

}  // namespace

Rows<BackpackEntry> BackpackGoods::EntriesOf(Tab tab) {
    // Shared by equipment and runes, whose records name these members alike.
    auto graded = [](const auto& gear) -> BackpackEntry {
        return {.id = gear.ID,
                .icon = gear.Icon,
                .name = gear.Name,
                .quality = gear.Quality,
                .level = gear.Level};
    };
    switch (tab) {
        case Tab::Equipment:
            return Entries(EquipmentDataManager::Instance()->EquipmentList, graded);
        case Tab::Props:
            return Entries(ItemDataManager::Instance()->GetProps(), OfItem);
        case Tab::Fragments:
            return Entries(ItemDataManager::Instance()->DebrisList, OfItem);
        case Tab::Zecters:
            return Entries(ZecterDataManager::Instance()->ZecterList,
                           [](const ZectersData& zecter) -> BackpackEntry {
                               return {.id = zecter.ID,
                                       .icon = zecter.Icon,
                                       .name = zecter.Name,
                                       .quality = zecter.Quality,
                                       .stars = zecter.Quality};
                           });
        case Tab::Runes:
            return Entries(RuneDataManager::Instance()->RuneList, graded);
        // Gifts need filtering and numbering first, which is done after the switch.
        case Tab::Gifts:
            break;
    }
    // A copy, so that taking the daily box out of the view does not take it from the player.
    Rows<GiftData> owned = GiftDataManager::Instance()->GiftList;
    DailyBox box;
    // The box has just been made, so this call has to come before its remaining times are read.
    box.GetQuorlenRemainTimes();
    if (box.QuorlenRemainTimes < 1)  // it stays the player's: the date may be wrong
        std::erase_if(owned, [](const auto& gift) { return gift->Tag == GiftTag::DailyBox; });
    auto packs = Entries(owned, [](const GiftData& gift) -> BackpackEntry {
        return {.id = gift.ID, .icon = gift.Icon, .name = gift.Name};
    });
    // Several packs of one kind share a single record, so the pointer cannot tell them apart. Each
    // takes the number of its neighbour plus 1: three in a row get the first one's number, that
    // plus 1 and that plus 2. Equal packs must therefore stand side by side.
    for (int i = 1; i < packs.Count(); i++)  // they are in the order of their ids
        if (packs[i]->record == packs[i - 1]->record) packs[i]->copy = packs[i - 1]->copy + 1;
    return packs;
}

BackpackDetail BackpackGoods::Describe(Tab tab, const BackpackEntry& entry) {
    switch (tab) {
        case Tab::Equipment:
            // The leading colons reach the overloads above, which the member of the same name
            // would otherwise hide.
            return ::Describe(entry.As<EquipmentData>());
        case Tab::Props:
            return ::Describe(entry.As<ItemData>());
        case Tab::Fragments:
            return {.text = entry.As<ItemData>()->Describe};
        case Tab::Zecters:
            return ::Describe(entry.As<ZectersData>());
        case Tab::Runes:
            return ::Describe(entry.As<RunesData>());
        case Tab::Gifts:
            break;
    }
    return {.text = entry.As<GiftData>()->Describe, .action = "Open the pack"};
}

// ---- Selling

bool BackpackGoods::SellsByTicks(Tab tab) {
    return tab == Tab::Equipment || tab == Tab::Zecters || tab == Tab::Runes;
}

bool BackpackGoods::IsTicked(Tab tab, const BackpackEntry& entry) {
    // Stays false for a tab that has no tick list.
    bool ticked = false;
    WithTicks(tab, [&](auto& ticks) {
        // Compares the object and not its id, so that of two like pieces just the ticked one
        // counts.
        ticked = std::ranges::any_of(ticks, [&](auto& one) { return one == entry.record; });
    });
    return ticked;
}

// A tab without ticks gives a default Sale.
Sale BackpackGoods::SaleOfTicked(Tab tab) {
    Sale sale;
    WithTicks(tab, [&](auto& ticks) { sale = GearRules::SaleOf(ticks); });
    return sale;
}

void BackpackGoods::Tick(Tab tab, const BackpackEntry& entry) {
    // The element type is taken from the list itself, so the entry's record is cast to what that
    // list holds.
    WithTicks(tab, [&]<class T>(List<Shared<T>>& ticks) { GearRules::Toggle(ticks, entry.As<T>()); });
}

void BackpackGoods::ClearTicks(Tab tab) {
    WithTicks(tab, [](auto& ticks) { ticks.clear(); });
}

// No entries are handed over, so the choice has to be made through Tick beforehand. For the other
// tabs nothing is sold and no message appears.
void BackpackGoods::SellTicked(Tab tab) {
    if (tab == Tab::Equipment) {
        EquipmentDataManager::Instance()->SellEquipment();
        Tell("Sale equipment success");
    } else if (tab == Tab::Zecters) {
        ZecterDataManager::Instance()->Sell();
        Tell("Sale Transformation Item success");
    } else if (tab == Tab::Runes) {
        RuneDataManager::Instance()->SellRune();
        Tell("Sale of crystal success");
    }
}
