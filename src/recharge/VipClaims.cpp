/*
 * Remembers for each VIP level whether its free award was claimed and its gift bought, and builds
 * the two Deals that depend on it. Both lists share one archive text; for three levels it could be
 * "1_0_0,0_0_0". While the archive is empty, ReadData takes the flags from older keys, one per
 * level, and stores them in the new form. The queries and setters for a level reload the lists
 * first, so they work on what is stored.
 */
#include "recharge/VipClaims.h"

#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/base/RecordReader.h"
#include "shell/base/MDebug.h"
#include "shell/base/MyExtendScript.h"

static constexpr const char* SAVE_VIP_DATA = "8";
static constexpr const char *kOldFreeKey = "gotFreeAward", *kOldGiftKey = "buyPrivilegeGift";

static List<int> OldFlags(const std::string& key) {
    List<int> flags;
    // The old keys count from 1 and the list from 0: the flag of "gotFreeAward1" lands at index 0.
    for (int level = 1; level <= VipTowerSys::MAX_VIP_LEVEL; level++)
        flags.push_back(MPlayerPrefs::GetString(key + NumberText(level)) == "GotIt");
    return flags;
}

void VipClaims::ReadData() {
    const std::string text = SaveDataManager::GetGameArchiveDic(SAVE_VIP_DATA);
    if (text.empty()) {
        gotFree = OldFlags(kOldFreeKey);
        gotGift = OldFlags(kOldGiftKey);
        // Once saved, the text holds at least the comma and is no longer empty, so the old keys
        // are not consulted again.
        return SaveData();
    }
    const List<int> none(VipTowerSys::MAX_VIP_LEVEL);
    const RecordReader stored(text, ',');
    gotFree = stored.Ints(0, '_', none);
    gotGift = stored.Ints(1, '_', none);
}

void VipClaims::SaveData() {
    using MyExtendScript::ListToString;
    // Free awards first, gifts second: ReadData picks the parts by this position.
    SaveDataManager::SaveData(SAVE_VIP_DATA, ListToString(gotFree, "_") + "," + ListToString(gotGift, "_"));
}

void VipClaims::ReadOldData() {
    OldFlags(kOldFreeKey);
    OldFlags(kOldGiftKey);
}

bool VipClaims::HaveNotGot() {
    // Only levels already reached are looked at. At VIP level 0 the loop doesn't run and the
    // answer is false.
    for (int level = 1; level <= VipTowerSys::VipLevel(); level++) {
        const bool open = !IsGotFreeAward(level);
        MDebug::Log(NumberText(level) + "=====" + MDebugText(open).text);
        if (open) return true;
    }
    return false;
}

bool VipClaims::IsGotFreeAward(int vipLevel) {
    ReadData();
    // vipLevel must lie between 1 and MAX_VIP_LEVEL, as level 1 is stored at index 0.
    return gotFree[vipLevel - 1] == 1;
}

bool VipClaims::IsBuyPrivilegeGift(int vipLevel) {
    ReadData();
    return gotGift[vipLevel - 1] == 1;
}

void VipClaims::SaveGotFreeAward(int vipLevel) {
    // SaveData writes both lists, so they must be loaded before one flag is changed, or the others
    // would be overwritten with whatever was in memory.
    ReadData();
    gotFree[vipLevel - 1] = 1;
    SaveData();
}

void VipClaims::SaveBuyGift(int vipLevel) {
    ReadData();
    gotGift[vipLevel - 1] = 1;
    SaveData();
}

// ---- The goods

List<GoodsInfo> VipClaims::GoodsOf(const List<VipAward>& awards) {
    // Takes the place of the configured count for heroes: a hero with an itemCount of 1 becomes
    // {id, 15, 1}, while other items keep their count.
    constexpr int kHeroLevel = 15;
    List<GoodsInfo> goods;
    for (auto& award : awards)
        goods.emplace_back(award.itemId, ItemRange::Heroes.Has(award.itemId) ? kHeroLevel : award.itemCount,
                           1);
    return goods;
}

Deal VipClaims::FreeAward(int vipLevel) {
    Deal deal;
    deal.goods = GoodsOf(VipTowerSys::GetVipInfo(vipLevel).freeAwardList);
    deal.source = OUTPUTTYPE::VipPrivilege;
    // Evaluated at each call, so a deal built before the level was reached opens as soon as it is.
    deal.limit = {
        [vipLevel] { return VipTowerSys::VipLevel() >= vipLevel && !IsGotFreeAward(vipLevel) ? 1 : 0; },
        [vipLevel] { SaveGotFreeAward(vipLevel); }};
    return deal;
}

Deal VipClaims::Gift(int vipLevel) {
    const VipInfo& level = VipTowerSys::GetVipInfo(vipLevel);
    Deal deal;
    // Unlike the free award, the gift costs diamonds; it is open under the same rule, with its own
    // list of flags.
    deal.price = {{AllItems::Diamond, level.giftPrice, 0}};
    deal.goods = GoodsOf(level.vipGiftList);
    deal.source = OUTPUTTYPE::VipPrivilege;
    deal.purpose = vipLevel;
    deal.limit = {
        [vipLevel] { return VipTowerSys::VipLevel() >= vipLevel && !IsBuyPrivilegeGift(vipLevel) ? 1 : 0; },
        [vipLevel] { SaveBuyGift(vipLevel); }};
    return deal;
}
