// The gift packs that the player holds unopened, and all draws from the gift table. Openers make goods but
// grant none. Its source: gear/GiftDataManager.cpp.
#pragma once
#include <optional>

#include "items/rows/GiftData.h"
#include "shell/base/SingleMono.h"

struct CardData;
struct EquipmentData;
struct GoodsInfo;
struct HeroData;
struct RunesData;
struct ZectersData;

struct IdAndCount {
    int id = 0, count = 0;
    bool operator==(const IdAndCount&) const = default;
};

class GiftDataManager : public SingleMono<GiftDataManager> {
public:
    using Gift = Shared<GiftData>;

    List<Gift> GiftList;  ///< rows of the table, by id; a pack owned twice is here twice

    void Init();
    /// The table's row, or none. Both are the same.
    Gift getGiftData(int id);
    Gift CreateGiftData(int id) { return getGiftData(id); }
    void AddToPackage(const Gift& gift, int count = 1);
    void RemoveFromPackage(Gift gift);
    void RemoveQuorlenBox();
    void SortGiftList();

    // ---- openers; an unknown id or a pack of another tag gives nothing
    List<Shared<HeroData>> CreateRoleGift(int id);
    List<Shared<EquipmentData>> CreateEquipmentGift(int id);
    /// None also when a draw fails.
    std::optional<List<Shared<ZectersData>>> CreateZecterGift(int id);
    List<Shared<CardData>> CreateCardGift(int id);
    List<Shared<RunesData>> CreateRuneGift(int id);
    List<IdAndCount> GetQuorlenAward();
    List<IdAndCount> GetDravikGift(int id);
    IdAndCount GetCapsuleGift(int id);

    /// The daily box waits for the next day once it was opened.
    static bool CanOpen(const GiftData& gift);
    bool HavePackToOpen() const;
    /// Opens an owned pack for good, or the daily box until tomorrow, and grants what is in it. None when it
    /// can't be opened now.
    std::optional<List<GoodsInfo>> OpenPack(Gift gift);

    // ---- draws of item ids; 0 when there is nothing to draw from
    int GetRoleOfOnceGalaxyCall(int id);
    int GetGiftFromLuckBag(int id) { return GetRoleOfOnceGalaxyCall(id); }
    List<int> GetRoleOfTenGalaxyCall(int id);
    List<int> GetPreviewGoods(int id);

private:
    void OnCreated() override { Init(); }
    Gift WithTag(int id, int tag);
    std::optional<List<GoodsInfo>> GrantContents(const GiftData& gift);
};
