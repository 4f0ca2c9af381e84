// The VIP level, the paid total that raises it, and what it brings.
#pragma once
#include <optional>

#include "shell/base/Prelude.h"

enum class Privilege { 无, 自动战斗, 扫荡, None = 无, AutoBattle = 自动战斗, Sweep = 扫荡 };

struct VipAward {
    int itemId = 0, itemCount = 0;

    /// "1=100"; none for anything else.
    static std::optional<VipAward> Parse(std::string_view awardString);
    /// "1=100,2=5"
    static List<VipAward> ParseList(std::string_view awardString);
    std::string ToString() const;
};

/// What the table says of one level. The defaults are level 0, which has no row.
struct VipInfo {
    int vipId = 0;
    int totalMoney = 0;  ///< whole dollars
    std::string vipName = "至尊0", describNew = "无", describOld = "无";
    int awardValue = 0;
    List<VipAward> freeAwardList;
    int addEnergyCeiling = 0;
    float expMulitple = 1, coinMulitple = 1;
    int addEnergyTimes = 1, addPvpTimes = 0, addCoinExchangeTimes = 0, addSkinRefreshTimes = 0;
    Privilege addPrivilege = Privilege::None;
    int headBox = 0;  ///< number of the head's frame
    int giftValue = 0, giftPrice = 0;
    std::string giftDiscount = "无";
    List<VipAward> vipGiftList;
    int addTownTimes = 0, addBigboss = 0;

    std::string ToString() const;
};

/// What the current level brings, with the privileges of the levels below.
struct VipBouns {
    int addEnergyCeiling = 0;
    float expMulitple = 1, coinMulitple = 1;
    int addEnergyTimes = 1, addPvpTimes = 0, addCoinExchangeTimes = 0;
    bool autoFight = false, sweeping = false;
    int addTownTimes = 0, addBigboss = 0;

    std::string ToString() const;
};

class VipTowerSys {
public:
    static constexpr int MAX_VIP_LEVEL = 12;
    /// After each step of the level.
    inline static Event<> OnVipUpgradeEvent;

    static int VipLevel();
    static void SetVipLevel(int level);
    /// Whole dollars.
    static int TotalPay();
    static const List<VipInfo>& VipList();
    /// Beyond the table: its last row.
    static const VipInfo& GetVipInfo(int ID);
    static const VipInfo& GetCurrentVipInfo() { return GetVipInfo(VipLevel()); }
    static VipBouns GetVipBouns();
    static VipBouns SetVipBouns();

    static void OnPaySuccess(int localDelta);
    /// Climbs while the total reaches the next level. False when the level was the highest already.
    static bool CheckUpgrade();
    static bool VipUpgrade(int deltaVip);
    /// Raises no event and leaves the paid total alone.
    static void ForceVipLevel(int level);
    static void GetTotalPriceFormServer(DateTime startTime, DateTime endTime,
                                        Callback<const std::string&> action);

private:
    inline static List<VipInfo> vipList;
    inline static std::optional<VipBouns> vipBouns;
    inline static int bonusLevel = 0;  ///< the level that vipBouns was built for
};
