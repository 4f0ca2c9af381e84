// The numbers under which the models keep their records, here and in the cloud archive.
#pragma once
#include <string>

enum class SAVE_KEY_ENUM {
    玩家 = 1, pvp1, pvp3, 节日, 活动中心, 福利中心, 教程, vip, 监狱, 银河召唤, 超值礼包, 无限挑战, 礼包商城, 兹芮角色, 兹芮次数,
    成就数据, 火花塔, 普关星, 精英星, 皮肤, 装备的卡牌, 装备, 符石, 变身器, 卡牌, 物品, 碎片, 成就列表, 礼包, 字符串, 整型, 浮点, 碎片余额,
    世界boss, 能量宝石, 皮肤碎片商城, 皮肤等级, SkinRoleSaving, HomeSystem, unShopLitmit, 折扣大礼包, 备用7, 备用8,
    备用9, 备用10, 备用11, 备用12, 备用13, 备用14, 备用15,
    卢玛隆1 = 5001, 卢玛隆2, 卢玛隆3, 卢玛隆4, 卢玛隆5, 卢玛隆6, 卢玛隆7, 卢玛隆8, 卢玛隆9, 卢玛隆10, 卢玛隆11, 卢玛隆12,
    卢玛隆13, 卢玛隆14, 卢玛隆15, 卢玛隆16, 卢玛隆17, 卢玛隆18, 卢玛隆19, 卢玛隆20, 卢玛隆21, 卢玛隆22, 卢玛隆23, 卢玛隆24,
    卢玛隆25, 卢玛隆26, 卢玛隆27, 卢玛隆28, 卢玛隆29, 卢玛隆30, 卢玛隆31, 卢玛隆32, 卢玛隆33, 卢玛隆34, 卢玛隆35, 卢玛隆36,
    卢玛隆37, 卢玛隆38, 卢玛隆39, 卢玛隆40, 卢玛隆41,
    基础 = 10000
};

class SaveKey {
public:
    /// A hero's record lies under the hero's id.
    static constexpr int kFirstHero = 5001, kLastHero = 5099;
    static std::string GetEnumIntValue(SAVE_KEY_ENUM key) { return std::to_string(static_cast<int>(key)); }

    static constexpr const char *SAVE_PLAYER_DATA = "1", *SAVE_F_DATA = "4", *SAVE_GIFT_CENTER_DATA = "5",
        *SAVE_WELFARE_DATA = "6", *SAVE_TEACH_DATA = "7", *SAVE_VIP_DATA = "8", *SAVE_WPD_DATA = "9", *SAVE_CALL_DATA = "10",
        *SAVE_COMM_DATA = "11", *SAVE_UCOM_DATA = "12", *SAVE_GIFT_DATA = "13", *SAVE_ZL_USE_DATA = "14",
        *SAVE_REMAIN_COUNT = "15", *SAVE_ACHIEVEMENT_DATA = "16", *SAVE_PST_DATA = "17", *SAVE_LEVELSTAR = "18",
        *SAVE_ELITE_LEVEL_STAR = "19", *SkinSaving = "20", *EquipCardSaving = "21", *EquipmentSaving = "22",
        *RuneSaving = "23", *ZecterSaving = "24", *CardSaving = "25", *PropSaving = "26", *DebrisSaving = "27",
        *AchievementSaving = "28", *GiftSaving = "29", *DebriseDropTimes = "33", *WorldBoss = "34",
        *LimitPurchaseData = "36";
    /// The airport's missions. They once lay under "34", which the world boss also used.
    static constexpr const char* RECORD_MISSION_STATE = "42";
};
