/*
 * Keeps what the player holds in two lists, fragments in DebrisList and the rest in PropList, and
 * answers questions about them and the item table. The table's kind decides in which list an id is
 * looked up. Held entries are objects of their own, made by CreateItem, because their Amount
 * changes while table rows must stay as they are. Adding and removing go through AddToPackage and
 * RemoveFromPackage, which also save. Capsules ever held are kept apart, under a key of their own.
 */
#include "items/ItemDataManager.h"

#include "data/DataManager.h"
#include "engine/storage/Preferences.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/RoleQuality.h"
#include "items/Counts.h"
#include "items/ItemsManager.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"

using Item = ItemDataManager::Item;

static constexpr const char* kHadCapsules = "cps";

// The result shares its entries with the source list, so a change to one of them reaches the
// backpack or the table.
template <class F>
static List<Item> Those(const List<Item>& items, F fits) {
    List<Item> found;
    for (const Item& item : items)
        if (fits(*item)) found.push_back(item);
    return found;
}

static List<Item> TableRows() {
    List<Item> rows;
    for (auto& [id, row] : DataManager::Instance()->Items) rows.push_back(row);
    return rows;
}

void ItemDataManager::Init() {
    DebrisList = SaveDatas::Instance()->ReadDebriseList();
    PropList = SaveDatas::Instance()->ReadPropList();
}

// ---- The table

Item ItemDataManager::getItemInfo(AnyItem item) { return DataManager::Instance()->Items.Get(item.id); }

// A copy, so that a change of its Amount leaves the table alone. Null for an unknown id.
Item ItemDataManager::CreateItem(AnyItem item) {
    Item row = getItemInfo(item);
    return row ? MakeShared<ItemData>(*row) : nullptr;
}

List<Item> ItemDataManager::GetCapsuleList() {
    return Those(TableRows(), [](const ItemData& row) { return row.IsCapsule(); });
}

int ItemDataManager::GetSkinDebrisQuality(int id) {
    Item row = getItemInfo(id);
    return row ? row->Quality : 0;
}

Item ItemDataManager::RandomCreateDebrise() {
    List<Item> rows = Those(TableRows(), [](const ItemData& row) {
        return row.ItemType == ItemKind::Fragment && !UIGameManager::CANNT_CREAT_DEBRIS.Contains(row.ItemID);
    });
    // Only the id of the drawn row is used; the caller gets a copy of its own.
    return rows.empty() ? nullptr : CreateItem(rows[Random::Range(0, rows.Count())]->ItemID);
}

// ---- What is held

Item ItemDataManager::getItemFormPackage(AnyItem item) {
    Item row = getItemInfo(item);
    if (!row) return nullptr;
    // The first match is returned. Items that don't stack have one entry for each piece.
    for (const Item& entry : row->ItemType == ItemKind::Fragment ? DebrisList : PropList)
        if (entry->ItemID == item.id) return entry;
    return nullptr;
}

int ItemDataManager::getItemAmount(AnyItem item) {
    Item entry = getItemFormPackage(item);
    return entry ? entry->Amount : 0;
}

List<Item> ItemDataManager::ScreenItemList(int type) {
    return Those(PropList, [=](const ItemData& item) { return item.ItemType == type; });
}

List<Item> ItemDataManager::ScreenPropByQuality(int quality) {
    return Those(PropList, [=](const ItemData& item) {
        // A scroll must need exactly this quality. The six-star item fits at each quality, the
        // five-star one at each but 5.
        return (item.ItemType == ItemKind::AdvanceScroll && item.NeedQuality == quality) ||
               item.ItemID == IdOf(AllItems::SixStarDirectRise) ||
               (item.ItemID == IdOf(AllItems::FiveStarDirectRise) && quality != 5);
    });
}

List<Item> ItemDataManager::GetProps() {
    return Those(PropList, [](const ItemData& item) {
        return !item.IsCapsule() && item.ItemType != ItemKind::SpeedUp;
    });
}

List<Item> ItemDataManager::GetUseUpgradeCapsule() {
    return Those(PropList, [](const ItemData& item) {
        return item.ItemType == ItemKind::GrowthCapsule && item.Amount > 0;
    });
}

bool ItemDataManager::HaveExpDebris() {
    // The amount is checked too, so an entry with none left doesn't count.
    return std::ranges::any_of(PropList,
                               [](const Item& item) { return item->IsExpChip() && item->Amount > 0; });
}

Shared<HeroData> ItemDataManager::getRoleOfDebris(const Item& item) {
    if (!item) return nullptr;
    if (item->ItemType != ItemKind::Fragment) {
        MDebug::LogError("这个不是碎片");
        return nullptr;
    }
    return DataManager::FindRow(RoleDataManager::Instance()->RoleList, &HeroData::DebrisID, item->ItemID);
}

List<Shared<HeroData>> ItemDataManager::HeroesForScroll(const ItemData& scroll) {
    // A copy of the list, so that erasing from it leaves the roster whole.
    List<Shared<HeroData>> heroes = RoleDataManager::Instance()->RoleList;
    std::erase_if(heroes, [&](const Shared<HeroData>& hero) {
        // A scroll that needs quality 0 takes heroes below its target: with a target of 5, a hero
        // of 4 stays and one of 5 goes. Other scrolls take only heroes of exactly the needed
        // quality.
        const bool fits = scroll.NeedQuality == 0 && hero->Quality < scroll.ToQuality;
        return !hero->isOwn || UIGameManager::canntUseZhiShengQuan.Contains(hero->BaseID()) ||
               !(fits || hero->Quality == scroll.NeedQuality);
    });
    return heroes;
}

// With a need of 250 and cards worth 100 it is 250 / 100 + 1 = 3, and a need of 200 also gives 3,
// never more than are held. A negative need gives 0. Cards without a value would mean a division
// by zero, so the whole amount is returned for them.
int ItemDataManager::getExpCardNumber(const Shared<HeroData>& hero, const Item& item) {
    const int need = RoleDataManager::Instance()->getNeedExp(hero);
    if (need < 0) return 0;
    // One more is taken also when the need comes out even.
    return item->Value > 0 ? std::min(item->Amount, need / item->Value + 1) : item->Amount;
}

int ItemDataManager::getItemPrice(const Item& item, int num) { return CappedProduct(num, item->SellPrice); }

// ---- Changes

void ItemDataManager::AddToPackage(const Item& item, int num) {
    // The given item itself may become the held entry, and its Amount is overwritten. Pass a copy
    // from CreateItem, not a row of the table.
    if (!item) return;
    if (!item->Stacks()) {
        item->Amount = 1;
        // Each piece gets an object of its own, so that one can be sold or removed without the
        // others.
        for (int i = 0; i < num; i++) PropList.push_back(MakeShared<ItemData>(*item));
        SortPropList();
    } else if (item->ItemType == ItemKind::Fragment) {
        AddFragments(item, num);
    } else if (Item entry = getItemFormPackage(item->ItemID)) {
        // Held already: only the count grows, up to the cap, and the order of the list stays.
        entry->Amount = CappedSum(entry->Amount, num);
    } else {
        item->Amount = num;
        PropList.push_back(item);
        RecordHadCapsule(item);
        SortPropList();
    }
    SaveDatas::Instance()->SavePropListInCache();
    SaveDatas::Instance()->SaveDebrisListInCache();
}

void ItemDataManager::AddFragments(const Item& item, int num) {
    Item entry = getItemFormPackage(item->ItemID);
    if (!entry) {
        // A new entry starts at 0, so that the sum below holds for new and old entries alike.
        entry = item;
        entry->Amount = 0;
        DebrisList.push_back(entry);
        SortDebrisList();
    }
    entry->Amount = CappedSum(entry->Amount, num);

    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    Shared<HeroData> hero = getRoleOfDebris(entry);
    // The roster is sorted again only when the fragments suffice for a hero who isn't owned yet.
    if (hero && !hero->isOwn && entry->Amount >= roster->getRoleQualityData(hero)->Need)
        roster->SortRoleList();
}

// The item is taken by value: a reference could point into the very list from which Remove takes
// it.
void ItemDataManager::RemoveFromPackage(Item item, int num) {
    if (!item) return;
    MDebug::Log(item->ItemName);
    // Both checks go by the object and not by its id, so the caller must pass the held entry. A
    // copy from CreateItem ends in the error below.
    List<Item>& list = DebrisList.Contains(item) ? DebrisList : PropList;
    if (!list.Contains(item)) return MDebug::LogError("背包无此物品");

    const bool isFragment = item->ItemType == ItemKind::Fragment;
    if (isFragment || item->Stacks()) {
        // Too few held: nothing is taken and nothing saved.
        if (item->Amount < num) return MDebug::LogError("没那么多");
        item->Amount -= num;
        if (item->Amount == 0) list.Remove(item);
    } else if (num >= 1) {
        // One call takes one piece of what doesn't stack, however large num is.
        list.Remove(item);
    }
    if (isFragment) RoleDataManager::Instance()->SortRoleList();
    SaveDatas::Instance()->SavePropList();
    SaveDatas::Instance()->SaveDebrisList();
}

bool ItemDataManager::SellItem(Item item, int num) {
    if (num < 0) return false;
    // Runs as the success callback of UseItem, so gold comes only after the items are paid. It
    // refers to the parameters and must not outlive this call.
    auto credit = [&] {
        ItemsManager::AddItems(AllItems::Gold, getItemPrice(item, num), OUTPUTTYPE::CurrencyExchange);
    };
    return ItemsManager::UseItem(item->ItemID, num, credit, {}, LPayReason::BuyItem, AllItems::Gold, 1, true);
}

// Moves an item that doesn't stack from the backpack to the sell list, or back if it is there
// already. Remove tells whether the item was in the list, so it ends up in just one of them.
void ItemDataManager::RefreshSellList(Item item) {
    if (item->Stacks()) return;
    if (ItemSellList.Remove(item))
        PropList.push_back(item);
    else if (PropList.Remove(item))
        ItemSellList.push_back(item);
    SortPropList();
}

void ItemDataManager::SortPropList() {
    // The minus puts usable items first; among equals the lower id leads.
    std::ranges::sort(PropList, {},
                      [](const Item& item) { return std::pair(-item->CanBeUsed, item->ItemID); });
}

void ItemDataManager::SortDebrisList() {
    std::ranges::sort(DebrisList, {}, [](const Item& item) { return item->ItemID; });
}

// ---- Capsules ever held

const List<int>& ItemDataManager::GetHadCapsuleList() {
    // Read from the preferences on first use and kept from then on.
    if (!hadCapsuleId) ReadHadCapsule();
    return *hadCapsuleId;
}

void ItemDataManager::RecordHadCapsule(const Item& item) {
    // The call to GetHadCapsuleList also loads the list, on which the push_back below depends.
    if (!item->IsCapsule() || GetHadCapsuleList().Contains(item->ItemID)) return;
    hadCapsuleId->push_back(item->ItemID);
    SaveHadCapsule();
}

void ItemDataManager::ReadHadCapsule() {
    // Created before reading, so that an empty store leaves an empty list and isn't read again.
    hadCapsuleId.emplace();
    // Parts that are no number are dropped: "12_x_7" gives 12 and 7.
    for (auto& part : Split(Preferences::GetText(kHadCapsules), '_'))
        if (int id = 0; ParseInt(part, id)) hadCapsuleId->push_back(id);
}

void ItemDataManager::SaveHadCapsule() {
    // The separator must be the one at which ReadHadCapsule splits.
    Preferences::SetText(kHadCapsules, MyExtendScript::ListToString(GetHadCapsuleList(), "_"));
}
