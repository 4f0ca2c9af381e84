/*
 * Keeps the player's gift packs and opens them. A pack's row holds three groups, each with ids, a
 * number of draws and levels, and the opener for the pack's tag draws from these. OpenPack checks
 * ownership, the daily limit and room, lets GrantContents pick the opener, and then removes the
 * pack or marks the daily box as opened. An empty optional means failure, whereas an empty list is
 * a valid result. The summons at the end return drawn ids and grant nothing.
 */
#include "items/GiftDataManager.h"

#include "data/DataManager.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "items/DailyBox.h"
#include "items/Deals.h"
#include "items/GoodsInfo.h"
#include "items/ItemDataManager.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/base/Weights.h"

using Gift = GiftDataManager::Gift;

namespace {

// The roll includes both ends, so 0 to 89, which is 90 of 101 results, take the first group and
// the other 11 the second.
constexpr int kLastCommonDailyRoll = 89;  // of 0 to 100

// A view of one group in a row. The lists are references, so a Group must not outlive its
// GiftData.
struct Group {
    const IntList& ids;
    int draws;
    const IntList& levels;  ///< or qualities, or counts

    int PickIndex() const { return Random::Range(0, ids.Count()); }
    // 0 stands for no item.
    int Pick() const { return ids.empty() ? 0 : ids[PickIndex()]; }
    // A group without draws counts as whole even if its lists are empty; one that draws needs at
    // least one id and one level.
    bool IsWhole() const { return draws <= 0 || (!ids.empty() && !levels.empty()); }
};

Array<Group, 3> Groups(const GiftData& gift) {
    return {{{gift.GoodID_1, gift.GoodNum_1, gift.GoodLv_1},
             {gift.GoodID_2, gift.GoodNum_2, gift.GoodLv_2},
             {gift.GoodID_3, gift.GoodNum_3, gift.GoodLv_3}}};
}

/// All draws of a pack, made into goods by make(id) or make(id, level). A group that lacks what they need
/// gives none.
template <class T, class F>
List<T> DrawAll(const Gift& gift, bool withFirstGroup, F make) {
    // The parameters of `make` decide whether levels matter. With two ints, groups without levels
    // are skipped; with one int, the levels aren't looked at.
    constexpr bool needsLevel = std::is_invocable_v<F, int, int>;
    List<T> goods;
    const auto groups = Groups(*gift);
    // Starting at 1 leaves out the first group, as CreateRoleGift needs after drawing that group
    // by its own rules.
    for (int g = withFirstGroup ? 0 : 1; g < groups.Count(); g++) {
        const Group& group = groups[g];
        if (group.ids.empty() || (needsLevel && group.levels.empty())) continue;
        for (int i = 0; i < group.draws; i++) {
            // Each draw picks its id anew, so one id can come twice, while the draws of a group
            // share its first level.
            if constexpr (needsLevel)
                goods.push_back(make(group.Pick(), group.levels[0]));
            else
                goods.push_back(make(group.Pick()));
        }
    }
    return goods;
}

// A row without chances counts as 0, with which a capsule always draws from its second group.
int FirstChance(const GiftData& gift) { return gift.GoodChance.empty() ? 0 : gift.GoodChance[0]; }

/// A roll that meets the border between two chances leaves the hero as it is.
void RollQuality(HeroData& hero, const GiftData& gift) {
    const int roll = Random::Range(0, 100), index = Weights::IndexAt(gift.GoodChance, roll);
    // The lowest roll of a chance counts as its border. If 70 were the first roll of the second
    // chance, 70 would change nothing and 71 would set the quality.
    const bool onBorder = roll == 0 || Weights::IndexAt(gift.GoodChance, roll - 1) != index;
    // GoodLv_1 holds a quality for each chance at the same index; CreateRoleGift checks beforehand
    // that it is long enough.
    if (index != Weights::kNone && !onBorder) hero.Quality = gift.GoodLv_1[index];
}

}  // namespace

// ---- The owned packs

void GiftDataManager::Init() { GiftList = SaveDatas::Instance()->ReadGiftData(); }

Gift GiftDataManager::getGiftData(int id) { return DataManager::Instance()->GiftBags.Get(id); }

void GiftDataManager::AddToPackage(const Gift& gift, int count) {
    if (!gift) return;
    // The same pointer goes in `count` times: packs of one kind share a row and have no state of
    // their own.
    for (int i = 0; i < count; i++) GiftList.push_back(gift);
    SortGiftList();
    SaveDatas::Instance()->SaveGiftList();
}

// Taken by value, since a reference to an element of GiftList would be changed by the removal
// itself.
void GiftDataManager::RemoveFromPackage(Gift gift) {
    GiftList.Remove(gift);
    SortGiftList();
    SaveDatas::Instance()->SaveGiftList();
}

void GiftDataManager::RemoveQuorlenBox() {
    // Without such a box nothing is changed or saved.
    if (Gift box = DataManager::FindRow(GiftList, &GiftData::Tag, GiftTag::DailyBox)) RemoveFromPackage(box);
}

void GiftDataManager::SortGiftList() {
    // Reads the ID without a null test, so the list must hold no empty entries; AddToPackage turns
    // them away.
    std::ranges::sort(GiftList, {}, [](const Gift& gift) { return gift->ID; });
}

// ---- Openers

Gift GiftDataManager::WithTag(int id, int tag) {
    // The openers below start here, so that a pack's lists aren't read by the rules of another
    // kind. A wrong tag is logged; an unknown id gives null without a log.
    Gift gift = getGiftData(id);
    if (!gift || gift->Tag == tag) return gift;
    MDebug::Log("错误的TAG");
    return nullptr;
}

// With two or more chances, the heroes of the first group each roll for their quality. Those of
// the other groups take the first level of their group as quality.
List<Shared<HeroData>> GiftDataManager::CreateRoleGift(int id) {
    Gift gift = WithTag(id, GiftTag::Heroes);
    if (!gift) return {};
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    List<Shared<HeroData>> heroes;
    const Group first = Groups(*gift)[0];
    const bool rolls = gift->GoodChance.Count() > 1;
    // When qualities are rolled, there must be a level for each chance; otherwise the first group
    // gives nothing and the other two are still drawn.
    if (!first.ids.empty() && (!rolls || first.levels.Count() >= gift->GoodChance.Count()))
        for (int i = 0; i < first.draws; i++) {
            heroes.push_back(roster->CreateRole(first.Pick()));
            if (rolls && heroes.back()) RollQuality(*heroes.back(), *gift);
        }
    for (auto& hero : DrawAll<Shared<HeroData>>(gift, false, [&](int heroId, int quality) {
             Shared<HeroData> made = roster->CreateRole(heroId);
             if (made) made->Quality = quality;
             return made;
         }))
        heroes.push_back(hero);
    // Must come before the sort, which reads from each hero.
    std::erase(heroes, nullptr);
    // Best quality first, then the lower RoleID: quality 5 with id 10 sorts as (-5, 10), ahead of
    // quality 4 with id 2 as (-4, 2).
    std::ranges::sort(heroes, {}, [](auto& hero) { return std::pair(-hero->Quality, hero->RoleID); });
    return heroes;
}

List<Shared<EquipmentData>> GiftDataManager::CreateEquipmentGift(int id) {
    Gift gift = WithTag(id, GiftTag::Equipment);
    if (!gift) return {};
    // A first group with more than one level is left out. The pieces start at level 1.
    return DrawAll<Shared<EquipmentData>>(gift, gift->GoodLv_1.Count() <= 1, [](int piece) {
        return EquipmentDataManager::Instance()->CreateEquipment(piece, 1, true, 1);
    });
}

std::optional<List<Shared<ZectersData>>> GiftDataManager::CreateZecterGift(int id) {
    Gift gift = WithTag(id, GiftTag::Zecters);
    // One group that should draw but lacks ids or levels fails the whole pack.
    if (!gift || !std::ranges::all_of(Groups(*gift), &Group::IsWhole)) return {};
    auto zecters =
        DrawAll<Shared<ZectersData>>(gift, gift->GoodLv_1.Count() <= 1, [](int zecter, int quality) {
            return ZecterDataManager::Instance()->CreateZecterSpecified(zecter, quality, true);
        });
    // One zecter that couldn't be made also fails the pack, so OpenPack reports an error and keeps
    // it.
    if (zecters.Contains(nullptr)) return {};
    return zecters;
}

List<Shared<CardData>> GiftDataManager::CreateCardGift(int id) {
    Gift gift = WithTag(id, GiftTag::Cards);
    if (!gift) return {};
    // Here the number of chances, not of levels, decides about the first group: two or more leave
    // it out.
    return DrawAll<Shared<CardData>>(gift, gift->GoodChance.Count() < 2, [](int card, int quality) {
        return CardDataManager::Instance()->CreateCard(card, quality, true);
    });
}

List<Shared<RunesData>> GiftDataManager::CreateRuneGift(int id) {
    Gift gift = WithTag(id, GiftTag::Runes);
    if (!gift) return {};
    return DrawAll<Shared<RunesData>>(gift, gift->GoodLv_1.Count() <= 1, [](int rune) {
        return RuneDataManager::Instance()->CreateRune(rune, 1);
    });
}

List<IdAndCount> GiftDataManager::GetQuorlenAward() {
    Gift gift = WithTag(IdOf(AllItems::DailyBox), GiftTag::DailyBox);
    if (!gift) return {};
    // Plasma is part of each box, in the amount that the row gives as Jinpo; one drawn item may
    // join it.
    List<IdAndCount> award{{IdOf(AllItems::Plasma), gift->Jinpo}};
    const Group group = Groups(*gift)[Random::RangeInclusive(0, 100) <= kLastCommonDailyRoll ? 0 : 1];
    // In this kind of pack ids and counts are parallel lists: index 2 gives ids[2] in the amount
    // levels[2]. If either list lacks the index, the box holds plasma alone.
    if (const int index = group.PickIndex(); group.ids.HasIndex(index) && group.levels.HasIndex(index))
        award.push_back({group.ids[index], group.levels[index]});
    return award;
}

List<IdAndCount> GiftDataManager::GetDravikGift(int id) {
    Gift gift = WithTag(id, GiftTag::Goods);
    if (!gift) return {};
    // The first level of a group serves as the count of each of its draws.
    return DrawAll<IdAndCount>(gift, true, [](int item, int count) { return IdAndCount{item, count}; });
}

IdAndCount GiftDataManager::GetCapsuleGift(int id) {
    Gift gift = WithTag(id, GiftTag::Capsule);
    if (!gift) return {};
    // This roll leaves out 100, so with a first chance of 30 the rolls 0 to 29 take the first
    // group, which is 30 in 100.
    const Group group = Groups(*gift)[Random::Range(0, 100) < FirstChance(*gift) ? 0 : 1];
    IdAndCount last;
    // Each draw replaces the one before, so one pair comes back however many draws the group has.
    for (int i = 0; i < group.draws && group.IsWhole(); i++) last = {group.Pick(), group.levels[0]};
    return last;
}

// Pairs with a count of 0 or less are dropped before the grant.
static List<GoodsInfo> GrantPairs(const List<IdAndCount>& pairs) {
    List<GoodsInfo> goods;
    for (auto [id, count] : pairs)
        if (count > 0) goods.emplace_back(id, count, 1);
    return Deals::Grant(goods, OUTPUTTYPE::NotSent);
}

// A tag without a case, such as Heroes, gives an empty optional, just as a failed zecter pack
// does.
std::optional<List<GoodsInfo>> GiftDataManager::GrantContents(const GiftData& gift) {
    // Lives until the return, so that inventory saves which can wait are written once at the end
    // and not for each item.
    SaveBatch once;
    switch (gift.Tag) {
        case GiftTag::Equipment:
            return UIGameManager::GetGoodsInfoList(CreateEquipmentGift(gift.ID));
        case GiftTag::Zecters:
            if (auto zecters = CreateZecterGift(gift.ID)) return UIGameManager::GetGoodsInfoList(*zecters);
            return {};
        case GiftTag::Cards:
            return UIGameManager::GetGoodsInfoList(CreateCardGift(gift.ID));
        case GiftTag::Runes:
            return UIGameManager::GetGoodsInfoList(CreateRuneGift(gift.ID));
        case GiftTag::DailyBox:
            return GrantPairs(GetQuorlenAward());
        case GiftTag::Goods:
            return GrantPairs(GetDravikGift(gift.ID));
        case GiftTag::Capsule:
            return GrantPairs({GetCapsuleGift(gift.ID)});
        default:
            return {};
    }
}

bool GiftDataManager::CanOpen(const GiftData& gift) {
    if (gift.Tag != GiftTag::DailyBox) return true;
    DailyBox box;
    // Called for its effect on `box`, as the result isn't used; it has to come before CanOpen.
    box.GetQuorlenRemainTimes();
    return box.CanOpen();
}

bool GiftDataManager::HavePackToOpen() const {
    return std::ranges::any_of(GiftList, [](const Gift& gift) { return CanOpen(*gift); });
}

std::optional<List<GoodsInfo>> GiftDataManager::OpenPack(Gift gift) {
    // Contains comes first, so that CanOpen reads from a pack that is in the list. Both refusals
    // are silent, unlike those below.
    if (!GiftList.Contains(gift) || !CanOpen(*gift)) return {};
    // Tested before anything is drawn, so a refusal costs the player nothing.
    if (DataManager::Instance()->getUsedPackageGrids() >= ItemDataManager::kPackageGrids) {
        Tell("There is not enough space in the backpack, please clean up in time!");
        return {};
    }
    const auto goods = GrantContents(*gift);
    // A pack that failed stays in the list.
    if (!goods) {
        Tell("Open error!");
    } else if (gift->Tag == GiftTag::DailyBox) {
        // The daily box isn't removed; the saved mark for today is what closes it.
        DailyBox box;
        box.QuorlenTodayOpen = true;
        box.SaveQuorlenTodayOpen();
    } else {
        RemoveFromPackage(gift);
    }
    return goods;
}

// ---- Summons

int GiftDataManager::GetRoleOfOnceGalaxyCall(int id) {
    Gift gift = getGiftData(id);
    // Both ends of the roll count: a first chance of 4 lets 0 to 4 through, which is 5 of 101. An
    // unknown pack or a group without ids gives 0.
    return gift ? Groups(*gift)[Random::RangeInclusive(0, 100) <= FirstChance(*gift) ? 0 : 1].Pick() : 0;
}

List<int> GiftDataManager::GetRoleOfTenGalaxyCall(int id) {
    Gift gift = getGiftData(id);
    // The number of ids is the sum of the draws of the groups that have ids, so it is the table
    // that sets how many come back.
    return gift ? DrawAll<int>(gift, true, [](int item) { return item; }) : List<int>{};
}

List<int> GiftDataManager::GetPreviewGoods(int id) {
    List<int> goods;
    // Shows the third group without zeros and repeats: 7, 0, 7, 9 becomes 7, 9.
    if (Gift gift = getGiftData(id))
        for (int item : gift->GoodID_3)
            if (item > 0 && !goods.Contains(item)) goods.push_back(item);
    return goods;
}
