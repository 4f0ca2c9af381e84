/*
 * Brings the current player to a chosen stage of the game through the game's own managers. Each of
 * the two public functions first sets level and stages, then gives goods and gear, and only then
 * forms the team, because FormTeam dresses the heroes in pieces that GiveGear has put into the
 * equipment list. Further heroes follow at the end. All helpers work on the shared manager
 * instances, so the order of calls matters.
 */
#include "support/Players.h"

#include "data/DataManager.h"
#include "equipment/EquipmentDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/rows/PowerGemData.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/ZectersData.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "items/rows/GiftData.h"
#include "items/rows/ItemData.h"
#include "recharge/ui/ChargingPanel.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"

namespace {

constexpr int kTopQuality = 6, kLevelsAQuality = 10, kGearSlots = 4;

void Give(int id, int count, int quality = 1) {
    UIGameManager::AddAllData(id, count, OUTPUTTYPE::NotSent, quality, false);
}

// Each stage from 1 to `count` gets three stars, and the one after is opened, but none past the
// last: 24 won stages open stage 25.
void WinStages(int count, TOLLGATE_MODE mode) {
    Ref<PlayerDataManager> profile = PlayerDataManager::Instance();
    for (int stage = 1; stage <= count; stage++) profile->setLevelStar(NumberText(stage), 3, mode);
    profile->setCurrentMaxLevel(std::min(count + 1, profile->Player.MaxScene), mode);
}

void Progress(int level, int stages, int eliteStages) {
    Ref<PlayerDataManager> profile = PlayerDataManager::Instance();
    profile->Player.Level = level;
    WinStages(stages, TOLLGATE_MODE::Normal);
    WinStages(eliteStages, TOLLGATE_MODE::Elite);
    profile->SavePlayerData();
    // Set after both modes are done, as it is read from the profile that they change.
    UIGameManager::CurrentLevel = profile->Player.Scene;
}

void OwnHero(int id, int quality) {
    // The level follows from the quality: quality 3 gives level 30.
    RoleDataManager::Instance()->RoleActivation(id, quality * kLevelsAQuality, quality);
}

void FormTeam(int quality) {
    Ref<EquipmentDataManager> gear = EquipmentDataManager::Instance();
    for (int slot = 0; slot < UIGameManager::kTeamSize; slot++) {
        OwnHero(HeroIds::kFirstHero + slot, quality);
        Shared<HeroData> hero = RoleDataManager::Instance()->FindRoleInRolelist(HeroIds::kFirstHero + slot);
        UIGameManager::Instance()->ChangeToPlayList(slot, hero, false);
        for (int place = 0; place < kGearSlots; place++) {
            // Parts are numbered from 1 and places from 0. The first fitting piece of the list is
            // taken, whatever its quality, and without one the place is left as it is.
            auto piece =
                std::ranges::find_if(gear->EquipmentList, [&](auto& p) { return p->Part == place + 1; });
            if (piece != gear->EquipmentList.end()) gear->PutOnEquipment(hero, *piece, place);
        }
    }
}

void GiveGoods(int each, int diamonds, int gold) {
    List<int> ids;
    // The ids are gathered before anything is given, so that giving never runs inside the walk
    // over the table. Rows of type 0 are left out.
    for (auto& [key, row] : DataManager::Instance()->Items)
        if (row->ItemType != 0) ids.push_back(row->ItemID);
    for (int id : ids) Give(id, each);
    Give(IdOf(AllItems::Diamond), diamonds);
    Give(IdOf(AllItems::Gold), gold);
    // Honor currency and core energy come in the same amount as the diamonds.
    Give(IdOf(AllItems::HonorCurrency), diamonds);
    Give(IdOf(AllItems::CoreEnergy), diamonds);
}

/// One row in `every` of each table.
void GiveGear(int every, int topQuality) {
    Ref<DataManager> tables = DataManager::Instance();
    Ref<PowerGemDataManager> gems = PowerGemDataManager::Instance();
    int row = 0;
    // Counts a row each time it is called, and the count runs on from table to table. It must stay
    // first in each condition below, or rows refused by the other test would not be counted.
    auto due = [&] { return ++row % every == 0; };
    // Goes round the qualities from row to row: with every = 3 and topQuality = 3, rows 3, 6, 9
    // and 12 get 2, 3, 1 and 2.
    auto quality = [&] { return row / every % topQuality + 1; };
    for (auto& piece : tables->Equipments)
        if (due() && piece->Quality <= topQuality) Give(piece->ID, 1);
    for (auto& zecter : tables->Zecters)
        if (due()) Give(zecter->ID, 2, quality());
    for (auto& card : DataManager::Cards)
        if (due()) Give(card->id, 2, quality());
    for (auto& rune : tables->Runes)
        if (due()) Give(rune->ID, 1);
    // The further test thins out the packs and gems when every row is due; with every = 3 it is
    // true for each due row.
    for (auto& [key, pack] : tables->GiftBags)
        if (due() && row % 3 == 0) Give(pack->ID, 1);
    for (auto& [key, gem] : tables->PowGems)
        if (due() && row % 3 == 0) gems->AddPowerGemToPackage(gems->CreateNewPowerGem(gem->ID));
}

}  // namespace

void Players::ComeHalfWay(int stagesWon) {
    // With 24 stages won this makes level 18 and 6 elite stages.
    Progress(stagesWon * 3 / 4, stagesWon, stagesWon / 4);
    GiveGoods(3, 1500, 80'000);
    GiveGear(3, 3);
    FormTeam(3);
    // Heroes 3 to 7 get the qualities 1, 2, 3, 1 and 2.
    for (int hero = 3; hero < 8; hero++) OwnHero(HeroIds::kFirstHero + hero, hero % 3 + 1);
}

void Players::OwnEverything() {
    const PlayerData& player = PlayerDataManager::Instance()->Player;
    Progress(player.MaxLevel - 1, player.MaxScene, player.MaxScene);
    PlayerDataManager::Instance()->SaveTotalPay(VipTowerSys::GetVipInfo(10).totalMoney, false);
    VipTowerSys::ForceVipLevel(10);
    ChargingPanel::AddExchangeRemainTimes();
    GiveGoods(500, 500'000, 50'000'000);
    GiveGear(1, kTopQuality - 1);
    FormTeam(kTopQuality);
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    // Spreads the heroes over the qualities 1 to 6 by their number: 5002 leaves 4 when divided by
    // 6, which gives quality 5 and level 50.
    for (auto& hero : RoleDataManager::Roles(roster->RoleList))
        OwnHero(hero->BaseID(), hero->BaseID() % kTopQuality + 1);
    for (auto& skin : RoleDataManager::Roles(roster->SkinList))
        if (!skin->isOwn) Give(skin->RoleID, 1);
}
