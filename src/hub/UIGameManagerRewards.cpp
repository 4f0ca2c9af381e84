// Grants whatever the player gains, by handing it to the model that owns its kind.
#include "data/DataManager.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/ZectersData.h"
#include "items/CoreEnergy.h"
#include "items/Deals.h"
#include "items/GiftDataManager.h"
#include "items/GoodsInfo.h"
#include "items/ItemsManager.h"
#include "items/rows/GiftBoxData.h"
#include "items/rows/GiftData.h"
#include "items/rows/ItemData.h"
#include "recharge/GiftCenterRecord.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "skins/shop/SkinCard.h"
#include "stages/rows/MapDropThings.h"

// Grants rewards and merges battle drops. A bare id enters through AddAllData, which picks the
// branch by id range and leaves ids outside them to GrantSpecial; ready-made records enter through
// GetGoodsInfoList, where the record's type picks a Grant overload that also returns what to show.
// Both hand the goods to the manager that owns their kind and hold a SaveBatch for the whole run.
// Heroes the player already owns can turn into fragments, with RoleDebrisOfQuality giving the
// number by quality.
const List<int> UIGameManager::RoleDebrisOfQuality{0, 10, 30, 70, 150, 310, 630};
const List<int> UIGameManager::CANNT_USE_DEBRIS_ROLE{5006, 5014, 5018, 5025, 5026, 5029, 5030, 5031, 5032,
                                                     5033, 5034, 5035, 5036, 5038, 5039, 5040, 5041, 5042};
// These three are separate copies, made when the program starts. They must stay below
// CANNT_USE_DEBRIS_ROLE, because globals in one source file are initialised in the order they are
// written.
const List<int> UIGameManager::cannotUseUniversalDebris = CANNT_USE_DEBRIS_ROLE;
const List<int> UIGameManager::canntUseZhiShengQuan = CANNT_USE_DEBRIS_ROLE;
const List<int> UIGameManager::canntSwap = CANNT_USE_DEBRIS_ROLE;
const List<int> UIGameManager::canntUseMonthCardAndHeroSelect{5025, 5036, 5038, 5039, 5040, 5041, 5042};
const List<int> UIGameManager::CannotGetExp{5036, 5038, 5039, 5040, 5041, 5042};
const List<int> UIGameManager::CANNT_CREAT_DEBRIS{2006, 2014, 2018, 2025, 2035, 2036, 2037,
                                                  2038, 2039, 2040, 2041, 2044, 2045, 2046};

namespace {

// Reads as days, hours, minutes and seconds: one second short of thirty days.
constexpr const char* kMonthCardSpan = "29.23:59:59";
constexpr int kDiamondCardDiamonds = 200, kFragmentCardDiamonds = 300;
// Serves twice: as the quality of a newly granted hero, and as the index into RoleDebrisOfQuality
// for one already owned, which gives 150 fragments.
constexpr int kStarterPackQuality = 4;
constexpr std::pair<AllItems, AllItems> kStarterPack[] = {
    {AllItems::EmberlynHero, AllItems::EmberlynFragment},
    {AllItems::TanklorHero, AllItems::TanklorFragment},
    {AllItems::VitreonHero, AllItems::VitreonFragment}};

// Part of the save format: index 0 is stored under "hahi0". Changing the text would lose portraits
// already unlocked.
std::string ActivityHeadKey(int index) { return "hahi" + std::to_string(index); }

/// One of a kind whose every piece is a record of its own. An id without a row grants nothing.
void GrantPiece(int id, int quality, bool checkEqu) {
    if (ItemRange::Equipment.Has(id)) {
        Ref<EquipmentDataManager> store = EquipmentDataManager::Instance();
        Shared<EquipmentData> piece = store->CreateEquipment(id, 1, true, 1);
        // A record whose ID differs from the one asked for means there was no row, so it must not
        // reach the package. The branches for Zecters, cards and runes make the same test.
        if (piece->ID != id) return;
        store->AddToPackage(piece, true);
        // Runs after the piece is in the package, and only when the caller asked for it.
        if (checkEqu) UIGameManager::CheckEqu(piece, false);
    } else if (ItemRange::Zecters.Has(id)) {
        Ref<ZecterDataManager> store = ZecterDataManager::Instance();
        if (auto zecter = store->CreateZecterSpecified(id, quality, true); zecter->ID == id)
            store->Add(zecter, true);
    } else if (ItemRange::Cards.Has(id)) {
        Ref<CardDataManager> store = CardDataManager::Instance();
        if (auto card = store->CreateCard(id, quality, true); card->id == id) store->AddCardToPackage(card);
    } else if (ItemRange::Runes.Has(id)) {
        Ref<RuneDataManager> store = RuneDataManager::Instance();
        if (auto rune = store->CreateRune(id, 1); rune->ID == id) store->AddToPackage(rune);
    } else if (auto pack = GiftDataManager::Instance()->CreateGiftData(id)) {
        GiftDataManager::Instance()->AddToPackage(pack);
    }
}

// AddAllData passes its Num as `level`, so a hero id with Num 3 asks for level 3, not three
// heroes. An id missing from the role list grants nothing.
void GrantHero(int id, int level, int quality) {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    if (roster->FindRoleInRolelist(id)) roster->RoleActivation(id, level, quality);
}

// `position` is the id's distance from the start of the gift box range, so the rows must stand in
// id order: the first id opens row 0. A position past the table is ignored. The contents are
// booked as GiftPack, not under the caller's source.
void OpenGiftBox(int position) {
    List<Shared<GiftBoxData>> boxes = DataManager::Instance()->giftBoxData();
    if (!boxes.HasIndex(position)) return;
    Deals::Grant(Deals::GoodsOf(boxes[position]->Good, boxes[position]->GoodNum), OUTPUTTYPE::GiftPack);
}

void GrantStarterPack(OUTPUTTYPE source) {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    // Each hero is judged alone: a player who owns one of the three gets 150 of its fragments and
    // the other two heroes at level 1.
    for (auto [hero, fragment] : kStarterPack) {
        if (roster->IsOwnRole(hero))
            ItemsManager::AddItems(fragment, UIGameManager::RoleDebrisOfQuality[kStarterPackQuality], source);
        else
            roster->RoleActivation(IdOf(hero), 1, kStarterPackQuality);
    }
}

// Takes the ids that fit no range. `count` matters only for CoreEnergy and LuckCode; the other
// cases grant a fixed amount however many were asked for. Ids not listed do nothing.
void GrantSpecial(AllItems id, int count, OUTPUTTYPE source) {
    switch (id) {
        case AllItems::DiamondMonthCard:
            ItemsManager::AddItems(AllItems::Diamond, kDiamondCardDiamonds, source);
            return GiftCenterRecord::SetMonthCardDiamondBuyDate(kMonthCardSpan);
        case AllItems::FragmentMonthCard:
            ItemsManager::AddItems(AllItems::Diamond, kFragmentCardDiamonds, source);
            return GiftCenterRecord::SetMonthCardDebrisBuyDate(kMonthCardSpan);
        case AllItems::GuardTeamPack:
            return GrantStarterPack(source);
        case AllItems::EventPortrait1:
            return UIGameManager::SaveActivityHeadImage(0);
        case AllItems::EventPortrait2:
            return UIGameManager::SaveActivityHeadImage(1);
        case AllItems::SkinMonthCard:
            return SkinCard::PaySuccess();
        case AllItems::CoreEnergy:
            return AddCoreEnergy(count);
        case AllItems::LuckCode:
            // Booked as NotSent, whatever source the caller gave.
            ItemsManager::AddItems(AllItems::LuckPoints, count, OUTPUTTYPE::NotSent);
            return;
        default:
            return;
    }
}

// Each grants one ready-made record and tells how it is shown.

GoodsInfo Grant(const Shared<HeroData>& hero, int) {
    // An owned hero becomes fragments, and the returned entry names the fragments, so the player
    // is shown what was really added: quality 3 gives 70. The table is read without a bounds
    // check, so Quality must lie between 0 and 6. The count is ignored.
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    if (!roster->CheckRoleOwnOrNot(hero)) {
        roster->RoleActivation(hero, true);
        return {hero->RoleID, 1, hero->Quality};
    }
    int fragments = UIGameManager::RoleDebrisOfQuality[hero->Quality];
    ItemsManager::AddItems(hero->DebrisID, fragments, OUTPUTTYPE::NotSent);
    return {hero->DebrisID, fragments, 0};
}
GoodsInfo Grant(const Shared<ItemData>& item, int count) {
    ItemsManager::AddItems(item->ItemID, count, OUTPUTTYPE::NotSent);
    return {item->ItemID, count, 0};
}
// The record is stored once; `count` only goes into the entry to be shown. The overloads for
// Zecters, cards, runes and gift packs work the same way.
GoodsInfo Grant(const Shared<EquipmentData>& piece, int count) {
    EquipmentDataManager::Instance()->AddToPackage(piece, true);
    // The piece must be in the package before it is checked, as in GrantPiece.
    UIGameManager::CheckEqu(piece, false);
    return {piece->ID, count, piece->Quality};
}
GoodsInfo Grant(const Shared<ZectersData>& zecter, int count) {
    ZecterDataManager::Instance()->Add(zecter, true);
    return {zecter->ID, count, zecter->Quality};
}
GoodsInfo Grant(const Shared<CardData>& card, int count) {
    CardDataManager::Instance()->AddCardToPackage(card);
    return {card->id, count, card->Quality};
}
GoodsInfo Grant(const Shared<RunesData>& rune, int count) {
    RuneDataManager::Instance()->AddToPackage(rune);
    return {rune->ID, count, rune->Quality};
}
GoodsInfo Grant(const Shared<GiftData>& pack, int count) {
    GiftDataManager::Instance()->AddToPackage(pack);
    return {pack->ID, count, 0};
}

}  // namespace

void UIGameManager::AddAllData(int ID, int Num, OUTPUTTYPE type, int Quality, bool checkEqu) {
    // Lives until the method returns, so it spans all pieces of the loop below.
    SaveBatch once;
    // Counted ids are tested first and go in as one amount, while pieces are made one by one
    // further down. GrantSpecial must stay last, since it takes whatever no range claimed.
    if (ItemRange::IsCounted(ID))
        ItemsManager::AddItems(ID, Num, type);
    else if (ItemRange::Heroes.Has(ID))
        GrantHero(ID, Num, Quality);
    else if (ItemRange::Skins.Has(ID))
        RoleDataManager::Instance()->BuySkin(ID);
    else if (ItemRange::GiftBoxes.Has(ID))
        OpenGiftBox(ID - ItemRange::GiftBoxes.first);
    else if (ItemRange::Equipment.Has(ID) || ItemRange::Zecters.Has(ID) || ItemRange::Cards.Has(ID) ||
             ItemRange::Runes.Has(ID) || ItemRange::Gifts.Has(ID))
        for (int i = 0; i < Num; i++) GrantPiece(ID, Quality, checkEqu);
    else
        GrantSpecial(static_cast<AllItems>(ID), Num, type);
    MDebug::Log("兑换" + std::to_string(ID) + "成功");
}

template <class T>
List<GoodsInfo> UIGameManager::GetGoodsInfoList(const List<Shared<T>>& Other, const List<int>& OtherNum) {
    SaveBatch once;
    List<GoodsInfo> shown;
    for (int i = 0; i < Other.Count(); i++)
        shown.push_back(Grant(Other[i], OtherNum.empty() ? 1 : OtherNum[i]));
    return shown;
}
// The template's body is in this source file, so other files can link only against the types
// listed here. A new kind of record needs a Grant overload above and a line in this list.
template List<GoodsInfo> UIGameManager::GetGoodsInfoList(const List<Shared<HeroData>>&, const List<int>&);
template List<GoodsInfo> UIGameManager::GetGoodsInfoList(const List<Shared<ItemData>>&, const List<int>&);
template List<GoodsInfo> UIGameManager::GetGoodsInfoList(const List<Shared<EquipmentData>>&,
                                                         const List<int>&);
template List<GoodsInfo> UIGameManager::GetGoodsInfoList(const List<Shared<ZectersData>>&, const List<int>&);
template List<GoodsInfo> UIGameManager::GetGoodsInfoList(const List<Shared<CardData>>&, const List<int>&);
template List<GoodsInfo> UIGameManager::GetGoodsInfoList(const List<Shared<RunesData>>&, const List<int>&);
template List<GoodsInfo> UIGameManager::GetGoodsInfoList(const List<Shared<GiftData>>&, const List<int>&);

void UIGameManager::CheckEqu(Shared<EquipmentData> newEqu, bool IsGetNewEqu) {
    MDebug::Log("检测装备_New");
    EquipmentDataManager::Instance()->CheckNewEqu(newEqu, IsGetNewEqu);
}

void UIGameManager::SetPlayData(int ExpData, bool send) {
    Ref<PlayerDataManager> player = PlayerDataManager::Instance();
    player->AddExp(ExpData, send);
    // One gain can raise several levels, so the test repeats after each LevelUp. The loop ends
    // only because LevelUp uses up experience or raises the need. At the highest level it leaves
    // early, with the experience already added.
    while (player->IsExpEnough()) {
        if (!player->CanLevelIncreased()) return MDebug::Log("玩家达到最大等级");
        player->LevelUp(send);
    }
}

void UIGameManager::SaveActivityHeadImage(int index) { MPlayerPrefs::SetInt(ActivityHeadKey(index), 1); }
bool UIGameManager::HaveActivityHeadImage(int index) {
    // An index never saved does not read as 1, provided GetInt falls back to another value.
    return MPlayerPrefs::GetInt(ActivityHeadKey(index)) == 1;
}

/// Reading moves a value from where older versions kept it.
void UIGameManager::ReadOldData() {
    // The answers are dropped on purpose; the reading itself is what counts. 0 and 1 are the
    // indexes GrantSpecial saves.
    for (int index : {0, 1}) HaveActivityHeadImage(index);
}

// ---- Drops

List<MapDropThings> UIGameManager::TransformGoosInfoToMapDrop(const List<GoodsInfo>& GameDropList) {
    List<MapDropThings> drops;
    for (auto& goods : GameDropList) drops.push_back({goods.Id(), goods.Num, goods.Quality, ThingType::Item});
    return drops;
}

// Adds battle pickups to the stage's rolled drops by ID. Rolled {A x2, B x1} with pickups {B x3, C
// x1} gives {B x4, C x1, A x2}: matches first, then pickups without a partner, then rolled drops
// without one. With no pickups the rolled list comes back unchanged, in its own order.
List<MapDropThings> UIGameManager::AddCheckpointItme(const List<MapDropThings>& SurfaceDropList,
                                                     const List<GoodsInfo>& GameDropList) {
    if (GameDropList.empty()) return SurfaceDropList;
    List<MapDropThings> pickups = TransformGoosInfoToMapDrop(GameDropList), merged, unmatched;
    MDebug::Log("游戏中掉落物品数量", pickups.Count(), "表中掉落物品数量", SurfaceDropList.Count(),
                "游戏与表中掉落物品是否一致", pickups.Count() == SurfaceDropList.Count());
    for (auto& rolled : SurfaceDropList) {
        auto same = std::ranges::find(pickups, rolled.ID, &MapDropThings::ID);
        if (same == pickups.end()) {
            unmatched.push_back(rolled);
            continue;
        }
        // The sum keeps the rolled row's quality, and the pickup's is dropped. The row becomes an
        // Item whatever type it had.
        merged.push_back({rolled.ID, rolled.Num + same->Num, rolled.Quality, ThingType::Item});
        MDebug::Log("添加ID相同的物品");
        // Removing the pickup keeps it from being counted again by a later row with the same ID or
        // by the append below. `same` is invalid from here on.
        pickups.erase(same);
    }
    merged.insert(merged.end(), pickups.begin(), pickups.end());
    merged.insert(merged.end(), unmatched.begin(), unmatched.end());
    return merged;
}
