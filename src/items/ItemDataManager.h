// The backpack: props and hero fragments. Goods enter and leave through ItemsManager; all others only read.
#pragma once
#include <optional>

#include "items/AllItems.h"
#include "items/rows/ItemData.h"
#include "shell/base/SingleMono.h"

struct HeroData;

class ItemDataManager : public SingleMono<ItemDataManager> {
public:
    static constexpr int kPackageGrids = 500;  ///< how many goods of all kinds the backpack holds

    using Item = Shared<ItemData>;

    List<Item> PropList;    ///< usable ones first, then by id; what does not stack has an entry for each unit
    List<Item> DebrisList;  ///< hero fragments by id, one entry each
    List<Item> ItemSellList;  ///< entries that don't stack, set aside for a sale

    void Init();

    // ---- the table
    /// The table's row, to be read only, or none.
    Item getItemInfo(AnyItem item);
    /// A copy of it, or none.
    Item CreateItem(AnyItem item);
    List<Item> GetCapsuleList();
    int GetSkinDebrisQuality(int id);
    Item RandomCreateDebrise();

    // ---- what is held
    Item getItemFormPackage(AnyItem item);
    /// 1 for what does not stack, however many units are held.
    int getItemAmount(AnyItem item);
    /// The props of an ItemKind.
    List<Item> ScreenItemList(int type);
    /// The advance scrolls that fit a hero of this quality.
    List<Item> ScreenPropByQuality(int quality);
    /// The props that the backpack shows.
    List<Item> GetProps();
    List<Item> GetUseUpgradeCapsule();
    bool HaveExpDebris();
    Shared<HeroData> getRoleOfDebris(const Item& item);
    /// The owned heroes whom an advance scroll fits.
    List<Shared<HeroData>> HeroesForScroll(const ItemData& scroll);
    /// How many of the entry's chips bring the hero to its highest level.
    int getExpCardNumber(const Shared<HeroData>& hero, const Item& item);
    int getItemPrice(const Item& item, int num);

    // ---- changes
    void AddToPackage(const Item& item, int num);
    void RemoveFromPackage(Item item, int num);
    /// False when the units are not held.
    bool SellItem(Item item, int num);
    void RefreshSellList(Item item);
    void SortPropList();
    void SortDebrisList();

    // ---- capsules ever held
    const List<int>& GetHadCapsuleList();
    void RecordHadCapsule(const Item& item);
    void ReadHadCapsule();
    void SaveHadCapsule();

private:
    void OnCreated() override { Init(); }
    void AddFragments(const Item& item, int num);
    std::optional<List<int>> hadCapsuleId;
};
