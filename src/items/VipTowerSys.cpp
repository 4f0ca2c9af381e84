/*
 * Turns the rows of the VIP table into records, raises the player's level as the paid total grows,
 * and works out the bonus of that level. The rows are converted on first use and kept in a list
 * where the position stands for the level. A payment saves the new total and then climbs one level
 * at a time. The bonus is cached together with its level and rebuilt when the player's level
 * differs.
 */
#include "items/VipTowerSys.h"

#include "data/DataManager.h"
#include "items/Counts.h"
#include "items/rows/VipXmlInfo.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/base/MDebug.h"

ENUM(Privilege, 无, 自动战斗, 扫荡);

// ---- Records

std::optional<VipAward> VipAward::Parse(std::string_view awardString) {
    // An award is written "id=count": "20=5" means 5 of item 20. Parts after the second are
    // ignored.
    const List<std::string> parts = Split(awardString, '=');
    VipAward award;
    if (parts.Count() < 2 || !ParseInt(parts[0], award.itemId) || !ParseInt(parts[1], award.itemCount))
        return {};
    return award;
}

List<VipAward> VipAward::ParseList(std::string_view awardString) {
    List<VipAward> awards;
    // A bad piece is logged and left out while the rest is kept; an empty piece is passed over
    // without a log.
    for (auto& piece : Split(awardString, ','))
        if (auto award = Parse(piece))
            awards.push_back(*award);
        else if (!piece.empty())
            Log::Error("\"" + piece + "\" is no VIP award");
    return awards;
}

static std::string AwardLines(const std::string& name, const List<VipAward>& awards) {
    std::string text;
    for (int i = 0; i < awards.Count(); i++)
        text += name + "[" + NumberText(i) + "]:\n" + awards[i].ToString();
    return text;
}

// The label is the field's own name, so renaming a field changes the text.
#define LINE(field) (#field ": " + MDebugText(field).text + "\n")
std::string VipAward::ToString() const { return LINE(itemId) + LINE(itemCount); }

std::string VipInfo::ToString() const {
    return LINE(vipId) + LINE(totalMoney) + LINE(vipName) + LINE(describNew) + LINE(describOld) +
           LINE(awardValue) + AwardLines("freeAwardList", freeAwardList) + LINE(addEnergyCeiling) +
           LINE(expMulitple) + LINE(coinMulitple) + LINE(addEnergyTimes) + LINE(addPvpTimes) +
           LINE(addCoinExchangeTimes) + LINE(addSkinRefreshTimes) + LINE(addPrivilege) + LINE(headBox) +
           LINE(giftValue) + LINE(giftPrice) + LINE(giftDiscount) + AwardLines("vipGiftList", vipGiftList) +
           LINE(addTownTimes) + LINE(addBigboss);
}

std::string VipBouns::ToString() const {
    return LINE(addEnergyCeiling) + LINE(expMulitple) + LINE(coinMulitple) + LINE(addEnergyTimes) +
           LINE(addPvpTimes) + LINE(addCoinExchangeTimes) + LINE(autoFight) + LINE(sweeping) +
           LINE(addTownTimes) + LINE(addBigboss);
}
#undef LINE

static Privilege ReadPrivilege(const std::string& text) {
    Privilege privilege = Privilege::None;
    // The table may hold a number or a name. The number is tried first, and empty text ends as
    // None.
    if (int number = 0; ParseInt(text, number)) return static_cast<Privilege>(number);
    if (!text.empty() && !ParseEnum(text, privilege)) Log::Error("\"" + text + "\" is no VIP privilege");
    return privilege;
}

static VipInfo FromRow(const VipXmlInfo& row) {
    // Values are matched by position, so this order must follow the fields of VipInfo. The
    // descriptions hold a backslash and an n as two characters, which become a real line break.
    return {row.vipId,
            row.totalMoney,
            row.vipName,
            Replace(row.describNew, "\\n", "\n"),
            Replace(row.describOld, "\\n", "\n"),
            row.awardValue,
            VipAward::ParseList(row.freeAwardList),
            row.addEnergyCeiling,
            row.expMulitple,
            row.coinMulitple,
            row.addEnergyTimes,
            row.addPvpTimes,
            row.addCoinExchangeTimes,
            row.addSkinRefreshTimes,
            ReadPrivilege(row.addPrivilege),
            row.headBox,
            row.giftValue,
            row.giftPrice,
            row.giftDiscount,
            VipAward::ParseList(row.vipGiftList),
            row.addTownTimes,
            row.addBigboss};
}

const List<VipInfo>& VipTowerSys::VipList() {
    if (vipList.empty()) {
        // Loading must be complete first, because a list that has entries is not built again.
        DataManager::FinishLoading();
        for (auto& row : DataManager::Instance()->vipXmlInfo) vipList.push_back(FromRow(*row));
    }
    return vipList;
}

const VipInfo& VipTowerSys::GetVipInfo(int ID) {
    static const VipInfo none;
    // Levels start at 1, so ID 1 reads index 0, and an ID past the end gives the last row. The
    // call to VipList in the condition fills the list before it is indexed.
    return ID < 1 || VipList().empty() ? none : vipList[std::min(ID, vipList.Count()) - 1];
}

// ---- The level. It and the paid total are kept in the player's record alone.

int VipTowerSys::VipLevel() {
    return std::clamp(PlayerDataManager::Instance()->Player.vipLevel, 0, MAX_VIP_LEVEL);
}

void VipTowerSys::SetVipLevel(int level) {
    PlayerDataManager::Instance()->SaveVipLevel(std::clamp(level, 0, MAX_VIP_LEVEL), false);
}

int VipTowerSys::TotalPay() { return PlayerDataManager::Instance()->Player.totalPay; }

void VipTowerSys::OnPaySuccess(int localDelta) {
    const int totalSeverPay = CappedSum(TotalPay(), localDelta);
    MDebug::LogError(totalSeverPay);
    PlayerDataManager::Instance()->SaveTotalPay(totalSeverPay, false);
    CheckUpgrade();
}

// False means that the top level was already reached on entry; true does not mean that the level
// rose.
bool VipTowerSys::CheckUpgrade() {
    if (VipLevel() >= MAX_VIP_LEVEL) return false;
    // The row count is tested first because GetVipInfo answers the last row for any higher level,
    // whose price is already met. With thresholds of 10, 50 and 100, a total of 60 climbs from
    // level 0 to 2, with an event for each step.
    if (VipLevel() < VipList().Count() && TotalPay() >= GetVipInfo(VipLevel() + 1).totalMoney &&
        VipUpgrade(1))
        CheckUpgrade();
    return true;
}

bool VipTowerSys::VipUpgrade(int deltaVip) {
    if (VipLevel() >= MAX_VIP_LEVEL || CappedSum(VipLevel(), deltaVip) < 0) return false;
    SetVipLevel(CappedSum(VipLevel(), deltaVip));
    // Raised after the save, so that listeners already find the new level.
    OnVipUpgradeEvent();
    return true;
}

// Unlike VipUpgrade, this raises no event, and it may lower the level.
void VipTowerSys::ForceVipLevel(int level) { SetVipLevel(level); }

// ---- The bonus

VipBouns VipTowerSys::GetVipBouns() {
    return vipBouns && bonusLevel == VipLevel() ? *vipBouns : SetVipBouns();
}

VipBouns VipTowerSys::SetVipBouns() {
    // Must be set before `has` runs, which uses it as its upper bound.
    bonusLevel = VipLevel();
    auto has = [](Privilege privilege) {
        // Privileges add up: a row names one, and a level keeps those of all lower rows. The other
        // bonus values come from the current row alone.
        for (int level = 1; level <= bonusLevel; level++)
            if (GetVipInfo(level).addPrivilege == privilege) return true;
        return false;
    };
    const VipInfo& info = GetCurrentVipInfo();
    vipBouns = VipBouns{info.addEnergyCeiling,      info.expMulitple,
                        info.coinMulitple,          info.addEnergyTimes,
                        info.addPvpTimes,           info.addCoinExchangeTimes,
                        has(Privilege::AutoBattle), has(Privilege::Sweep),
                        info.addTownTimes,          info.addBigboss};
    return *vipBouns;
}

void VipTowerSys::GetTotalPriceFormServer(DateTime startTime, DateTime endTime,
                                          Callback<const std::string&> action) {
    LTolvane::Instance()->GetTotelPriceFromServer(startTime, endTime, std::move(action));
}
