// The one id space of everything that a player can own, receive or pay for. Any id of a range is valid, named
// or not.
#pragma once
#include "items/Items.h"

// clang-format off
enum class AllItems {
    // Currencies, props and guild values
    其他 = 0, 钻石 = 1, 金币 = 2, 体力 = 3, 初级经验芯片 = 4, 中级经验芯片 = 5, 高级经验芯片 = 6, 顶级经验芯片 = 7,
    终级经验芯片 = 8, 低级体力回复器 = 9, 高级体力回复器 = 10, 二星进阶卷 = 11, 三星进阶卷 = 12, 四星进阶卷 = 13,
    五星进阶卷 = 14, 六星进阶卷 = 15, 五星直升卷 = 16, 六星直升卷 = 17, 能量核心 = 18, 火花水晶 = 19, 扫荡券 = 20,
    // Numbers may be left out, as 25 is here. The values are written out one by one, so a new name
    // never shifts those after it.
    荣誉币 = 21, 光之石 = 22, 闪耀光之石 = 23, 角色选择器 = 24, 凯斯托皮肤碎片 = 26, 海尔沃徽章 = 27, 羁绊之核 = 28,
    圣诞袜 = 29, 玩家经验 = 30, 小剪刀 = 31, 金钥匙 = 32, 许愿福袋 = 33, 锤子 = 34, 昆默徽章 = 48, 夏日小钥匙 = 49,
    // 三星直升券 to 五星直升券 are 57 to 59. 五星直升卷, which differs in the last character only, is 16, so a
    // slip of one character picks another item.
    三星直升券 = 57, 四星直升券 = 58, 五星直升券 = 59, 光影源石 = 60, 寄宿宝石 = 61, 公会货币 = 87, 福气值 = 88,
    万能碎片 = 200, 装备礼包 = 301, 公会资金 = 501, 公会贡献 = 502,
    // Runes
    宇宙尘埃 = 1001, 光之碎片 = 1002, 暗之砂砾 = 1003, 力量源晶初级 = 1004, 力量源晶中级 = 1005, 力量源晶高级 = 1006,
    // The source crystals come in blocks of four neighbours, from 初级 to 顶级: 1004 to 1007 for 力量,
    // 1008 to 1011 for 生命, and so on up to 1035. Within a block the next number is the next grade,
    // but after 顶级 comes another kind: 1007 + 1 is the lowest 生命 crystal.
    力量源晶顶级 = 1007, 生命源晶初级 = 1008, 生命源晶中级 = 1009, 生命源晶高级 = 1010, 生命源晶顶级 = 1011,
    抵抗源晶初级 = 1012, 抵抗源晶中级 = 1013, 抵抗源晶高级 = 1014, 抵抗源晶顶级 = 1015, 破法源晶初级 = 1016,
    破法源晶中级 = 1017, 破法源晶高级 = 1018, 破法源晶顶级 = 1019, 灵敏源晶初级 = 1020, 灵敏源晶中级 = 1021,
    灵敏源晶高级 = 1022, 灵敏源晶顶级 = 1023, 暴击源晶初级 = 1024, 暴击源晶中级 = 1025, 暴击源晶高级 = 1026,
    暴击源晶顶级 = 1027, 重伤源晶初级 = 1028, 重伤源晶中级 = 1029, 重伤源晶高级 = 1030, 重伤源晶顶级 = 1031,
    精准源晶初级 = 1032, 精准源晶中级 = 1033, 精准源晶高级 = 1034, 精准源晶顶级 = 1035,
    // Fragments; S and a name is that hero's
    S培岚卢玛隆 = 2001, S赫斯珂卢玛隆 = 2002, S塔维什卢玛隆 = 2003, S奎隆卢玛隆 = 2004, S斐洛卢玛隆 = 2005,
    // Up to S德罗加 a fragment's number plus 3000 is its hero's: 2002 belongs to 5002, 2024 to 5024.
    // After that the two lists part, as 2025 belongs to 5026 and 2033 to 5027. A conversion that
    // just adds 3000 gives the wrong hero there.
    S伊森巴卢玛隆 = 2006, S米拉堡卢玛隆 = 2007, S凯斯托卢玛隆 = 2008, S阿斯托文卢玛隆 = 2009, S约仁卢玛隆 = 2010,
    S沃伦星人 = 2011, S斯科洛星人 = 2012, S派洛斯星人 = 2013, S黑暗乌姆拉 = 2014, S菲特隆 = 2015, S恩柏琳 = 2016,
    S唐柯洛 = 2017, S莫葛拉 = 2018, S柯瑞拉 = 2019, S卡斯翠 = 2020, S陶尔贡 = 2021, S萨尔蒙 = 2022, S莫沃克 = 2023,
    // The seven from 2026 to 2032 carry no hero's name, yet they lie in the same range, so
    // ItemRange::Fragments and IsCounted take them in as well.
    S德罗加 = 2024, S乌拉希斯 = 2025, 重光碎片 = 2026, 爆炎碎片 = 2027, 疾风碎片 = 2028, 电击碎片 = 2029,
    暗耀碎片 = 2030, 起源碎片 = 2031, 等离子 = 2032, S萨蕾丝 = 2033, 英雄碎片海尔沃 = 2034, S尼泽尔 = 2035,
    S幽瑟魅 = 2036, S锘卡斯 = 2037, S娄斐萨 = 2038, S炎瓦隆 = 2039, S岩铎王 = 2040, S水霖莎 = 2041, S昆默 = 2042,
    // Cards
    邹钦 = 3001, 刃洛萨 = 3002, 机械陶尔贡 = 3003, 葛蕾丝 = 3004, 晶蒂恩 = 3005, 伊瑟珈 = 3006, 派洛斯 = 3007,
    // Cards have no prefix. The same name with another prefix is another thing: 娄斐萨 is the card
    // 3015, S娄斐萨 the fragment 2038 and R娄斐萨 the hero 5032.
    岩铠王 = 3008, 莱瓦王 = 3009, 沃伦 = 3010, 墨甲王 = 3011, 锹蒙 = 3012, 翎蛟 = 3013, 卡鲁德 = 3014, 娄斐萨 = 3015,
    炎瓦隆 = 3016, 岩铎王 = 3017, 锘卡斯 = 3018, 水霖莎 = 3019, 幽瑟魅 = 3020,
    // Gift packs
    源晶礼包 = 4001, 装备礼包1 = 4002, 装备礼包2 = 4003, 装备礼包3 = 4004, 变身器礼包1 = 4005, 变身器礼包2 = 4006,
    // 柯伦箱子 at 4015 is one past the end of ShopGifts, while Gifts, which goes on to 5000, still has
    // it.
    变身器礼包3 = 4007, 卡牌礼包1 = 4008, 卡牌礼包2 = 4009, 卡牌礼包3 = 4010, 柯伦箱子 = 4015,
    // Heroes
    R培岚卢玛隆 = 5001, R赫斯珂卢玛隆 = 5002, R塔维什卢玛隆 = 5003, R奎隆卢玛隆 = 5004, R斐洛卢玛隆 = 5005,
    R伊森巴卢玛隆 = 5006, R米拉堡卢玛隆 = 5007, R凯斯托卢玛隆 = 5008, R阿斯托文卢玛隆 = 5009, R约仁卢玛隆 = 5010,
    R沃伦星人 = 5011, R斯科洛星人 = 5012, R派洛斯星人 = 5013, R黑暗乌姆拉 = 5014, R菲特隆 = 5015, R恩柏琳 = 5016,
    R唐柯洛 = 5017, R莫葛拉 = 5018, R柯瑞拉 = 5019, R卡斯翠 = 5020, R陶尔贡 = 5021, R萨尔蒙 = 5022, R莫沃克 = 5023,
    R德罗加 = 5024, R兹芮卢玛隆 = 5025, R乌拉希斯 = 5026, R萨蕾丝斯萨蕾丝 = 5027, R海尔沃 = 5028, R尼泽尔 = 5029,
    R幽瑟魅 = 5030, R锘卡斯 = 5031, R娄斐萨 = 5032, R炎瓦隆 = 5033, R岩铎王 = 5034, R水霖莎 = 5035, R柯伦 = 5036,
    R昆默 = 5037, R骷髅陶尔贡 = 5038, R霍克萨 = 5039, R卓瑞斐 = 5040, R皮格兰柯瑞拉 = 5041, R锘卡斯王 = 5042,
    // Skins
    P培岚卢玛隆 = 5101, P赫斯珂卢玛隆 = 5102, P塔维什卢玛隆 = 5103, P1奎隆卢玛隆 = 5104, P2奎隆卢玛隆 = 5105,
    // A digit after the P tells several skins of one hero apart. They needn't be neighbours:
    // 凯斯托卢玛隆 has 5110 and 5132. A skin's hero therefore can't be worked out from its number.
    P1斐洛卢玛隆 = 5106, P2斐洛卢玛隆 = 5107, P1米拉堡卢玛隆 = 5108, P2米拉堡卢玛隆 = 5109, P凯斯托卢玛隆 = 5110,
    P阿斯托文卢玛隆 = 5111, P约仁卢玛隆 = 5112, P沃伦星人 = 5113, P斯科洛星人 = 5114, P派洛斯星人 = 5115,
    // 5116 to 5119 have no name, but ItemRange::Skins still counts them as skins.
    P莫葛拉 = 5120, P柯瑞拉 = 5121, P卡斯翠 = 5122, P陶尔贡 = 5123, P萨尔蒙 = 5124, P莫沃克 = 5125, P德罗加 = 5126,
    P1兹芮卢玛隆 = 5127, P2兹芮卢玛隆 = 5128, P3兹芮卢玛隆 = 5129, P4兹芮卢玛隆 = 5130, P5兹芮卢玛隆 = 5131,
    P1凯斯托卢玛隆 = 5132, P海尔沃卢玛隆 = 5133, P尼泽尔 = 5134, P昆默 = 5135, P1卓瑞斐 = 5136, P2卓瑞斐 = 5137,
    P3卓瑞斐 = 5138,
    // Equipment
    卢玛光剑 = 6001, 卢玛冰斧 = 6002, 霹雳光镖 = 6003, 针刺军刀 = 6004, 远古龙枪 = 6005, 骑士光刃 = 6006,
    银河圣剑 = 6007, 斯卡托巨钳 = 6008, 反金属利爪 = 6009, 冲击波加农炮 = 6010, 雷电回旋镖 = 6011, 墨琉恩之剑 = 6012,
    七色彩虹之刃 = 6013, 暗黑超兽三叉戟 = 6014, 次元捕食利爪 = 6015, 宇宙暴君长刀 = 6016, 荷珀兰加能炮 = 6017,
    卢玛铠甲 = 6018, 能量胸甲 = 6019, 神光胸甲 = 6020, 远古兽甲 = 6021, 暗黑铠甲 = 6022, 日冕光甲 = 6023,
    火花胸甲 = 6024, 机械生命护甲 = 6025, 恐惧能量魔体 = 6026, 卡斯翠外壳 = 6028, 究极神盾之铠 = 6029,
    光耀水晶铠甲 = 6030, 超异型进化皮肤 = 6031, 黑暗超兽外壳 = 6032, 宇宙魔能铠甲 = 6033, 魔神灼热护甲 = 6034,
    卢玛手环 = 6035, 胜利之盾 = 6036, 守护者晶体 = 6037, 幻影屏障 = 6038, 金字塔结界 = 6039, 卢玛融合手环 = 6040,
    狮子之瞳戒指 = 6041, 万象战仪 = 6042, 超时空能量体 = 6043, 黑暗虚拟火花 = 6044, 墨丘恩权杖 = 6045,
    珀洛琪之盾 = 6046, 卢玛风暴之锤 = 6047, 暗黑纹布结界 = 6048, 瑶洛遗迹石像 = 6049, 宇宙魔神结晶 = 6050,
    等离子魂魄核心 = 6051, 卢玛披风 = 6052, 星月披风 = 6053, 彩虹披风 = 6054, 流光披风 = 6055, 远古龙翼 = 6056,
    zevi披风 = 6057, 月神奇迹披风 = 6058, 金属生命肩甲 = 6059, 瑞凯妮羽翼 = 6060, 赞森披风 = 6061,
    宇宙幻影披风 = 6062, 卢王传承披风 = 6063, 灼热勇气披风 = 6064, 暗黑魔能披风 = 6065, 远古变异翅翼 = 6066,
    宇宙复仇披风 = 6067, 根源破灭披风 = 6068,
    // Zecters
    破灭根源 = 6501, 熔火之心 = 6502, 未来羁绊 = 6503, 虚空鳞爪 = 6504, 远古方碑 = 6505, 重生因子 = 6506,
    次元碎片 = 6507, 光耀气息 = 6508, 量子核心 = 6509,
    // Boxes
    SS级角色奢华包 = 7001, 莫葛拉电弧礼包 = 7002, 六星直升礼包 = 7003, ss级角色经济包 = 7004, 橙色装备礼包 = 7005,
    // GiftBoxes ends at 7009, so 小额充值礼包 at 7010 and 航空港建材大礼包 at 7011 are outside it.
    橙色变身器礼包 = 7006, 橙色卡牌礼包 = 7007, 终极经验礼包 = 7008, 超值万能碎片礼包 = 7009, 小额充值礼包 = 7010,
    航空港建材大礼包 = 7011,
    // Real-money offers
    钻石月卡 = 90001, 碎片月卡 = 90002, 黄金VIP = 90003, 白金VIP = 90004, 钻石VIP = 90005, 银河大怪兽礼包 = 90006,
    // From 90001 on no range of ItemRange applies, so a test by range says no to every offer and
    // every payment purpose.
    卢玛兄弟大礼包 = 90007, 凯斯托警备队 = 90008, 首充大礼包 = 90009, 立即复活 = 90010, 一键十级 = 90011,
    六十元礼包 = 90012, 一元礼包 = 90013, 三元礼包 = 90014, 六元礼包 = 90015, 伊森巴礼包 = 90016, 约仁礼包 = 90017,
    // VIP level n is 90020 + n, for levels 1 to 12 only: VIP12 is 90032, and 90033 is already a
    // different offer.
    进阶礼包5星 = 90018, 进阶礼包6星 = 90019, VIP1 = 90021, VIP2 = 90022, VIP3 = 90023, VIP4 = 90024, VIP5 = 90025,
    VIP6 = 90026, VIP7 = 90027, VIP8 = 90028, VIP9 = 90029, VIP10 = 90030, VIP11 = 90031, VIP12 = 90032,
    十二元礼包 = 90033, 解锁柯伦 = 90034, 解锁活动头像1 = 90035, 解锁活动头像2 = 90036, 购买会员礼包 = 90037,
    皮肤碎片月卡 = 90038, 福气值礼包 = 90040, IOS英雄畅游包 = 90041, 解锁全部关卡 = 99999,
    // What a payment was for
    查找对手 = 100001, 祝福花费 = 100002, 祝福升级 = 100003, 卡片升级 = 100004, 技能升级 = 100005, 召唤英雄 = 100006,
    装备合成 = 100007, 修改名字 = 100008, 超能补给箱 = 100009, 购买PVP挑战次数 = 100010, 拦截大作战 = 100011,
    删除邮件存档 = 100012, 银河抽奖 = 100013, 超银河抽奖 = 100014, 光之石1次 = 100015, 光之石10次 = 100016,
    闪耀光之石1次 = 100017, 闪耀光之石10次 = 100018, 宇宙追击令按钮 = 100019, 升级羁绊 = 100020,
    // Both names for the PVP attempts stand for 100022. Code that gets the number can't tell them
    // apart, and a switch can't have a case for each.
    解锁全部精英关卡 = 100021, pvp挑战次数 = 100022, 多人pvp挑战次数 = 100022, 夏日转盘 = 100023, 夏日礼盒 = 100024,
    删除卡牌存档 = 100025, 皮肤升级 = 100030, pvp1关卡 = 100031, pvp3关卡 = 100032, 金蛋礼盒 = 100040,
    充值返利 = 100041, 钻石转盘 = 100042, 限时连充 = 100043, 节日红包 = 100044, 聚核能量 = 100050,
    福气兑换码 = 100051,

    // The same in English, for those that rules name
    Other = 其他, Diamond = 钻石, Gold = 金币, Energy = 体力, JuniorChip = 初级经验芯片, MiddleChip = 中级经验芯片,
    // These add names, not ids: Diamond and 钻石 are both 1 and compare equal. A switch may use
    // either name of an id but not both, as that would be the same case twice.
    SeniorChip = 高级经验芯片, TopChip = 顶级经验芯片, UltimateChip = 终级经验芯片, SmallRestorer = 低级体力回复器,
    LargeRestorer = 高级体力回复器, FiveStarDirectRise = 五星直升卷, SixStarDirectRise = 六星直升卷,
    EnergyCore = 能量核心, SparkCrystal = 火花水晶, SweepTicket = 扫荡券, HonorCurrency = 荣誉币, LightStone = 光之石,
    ShiningLightStone = 闪耀光之石, HeroSelector = 角色选择器, KestorSkinFragment = 凯斯托皮肤碎片,
    TieCore = 羁绊之核, PlayerExp = 玩家经验, ThreeStarTicket = 三星直升券, FourStarTicket = 四星直升券,
    FiveStarTicket = 五星直升券, SourceStone = 光影源石, HostGem = 寄宿宝石, GuildCoin = 公会货币,
    LuckPoints = 福气值, UniversalFragment = 万能碎片, GuildFunds = 公会资金, GuildContribution = 公会贡献,
    // The ending tells which of a hero's ids is meant: HeskerFragment is 2002, HeskerHero 5002.
    HeskerFragment = S赫斯珂卢玛隆, OuraxisFragment = S乌拉希斯, Plasma = 等离子, DailyBox = 柯伦箱子,
    MorgrathSkin = P莫葛拉,
    TwoStarScroll = 二星进阶卷, ThreeStarScroll = 三星进阶卷, FourStarScroll = 四星进阶卷,
    FiveStarScroll = 五星进阶卷, SixStarScroll = 六星进阶卷, HalveroBadge = 海尔沃徽章, ChristmasSock = 圣诞袜,
    Scissors = 小剪刀, GoldenKey = 金钥匙, QuenmarBadge = 昆默徽章, KestorFragment = S凯斯托卢玛隆,
    VitreonFragment = S菲特隆, EmberlynFragment = S恩柏琳, TanklorFragment = S唐柯洛, ZoukinCard = 邹钦,
    // The first and the last of three neighbours: 4002 and 4004 here, 4005 and 4007 for the
    // Zecters, 4008 and 4010 for the cards. The middle ones have only their Chinese names.
    EquipmentPack1 = 装备礼包1, EquipmentPack3 = 装备礼包3, ZecterPack1 = 变身器礼包1, ZecterPack3 = 变身器礼包3,
    CardPack1 = 卡牌礼包1, CardPack3 = 卡牌礼包3, PellanHero = R培岚卢玛隆, HeskerHero = R赫斯珂卢玛隆,
    TavrokHero = R塔维什卢玛隆, IsembarHero = R伊森巴卢玛隆, KestorHero = R凯斯托卢玛隆, YorrenHero = R约仁卢玛隆,
    VitreonHero = R菲特隆, EmberlynHero = R恩柏琳, TanklorHero = R唐柯洛, TaurgonHero = R陶尔贡,
    BraskHero = R萨尔蒙, MorvokHero = R莫沃克, PellanSkin = P培岚卢玛隆, HeroLuxuryPack = SS级角色奢华包,
    MorgrathPack = 莫葛拉电弧礼包, SixStarPack = 六星直升礼包, HeroEconomyPack = ss级角色经济包,
    DiamondMonthCard = 钻石月卡, FragmentMonthCard = 碎片月卡, BeastsPack = 银河大怪兽礼包,
    BrothersPack = 卢玛兄弟大礼包, GuardTeamPack = 凯斯托警备队, FirstChargePack = 首充大礼包,
    TenLevels = 一键十级, SixtyYuanPack = 六十元礼包, OneYuanPack = 一元礼包, ThreeYuanPack = 三元礼包,
    SixYuanPack = 六元礼包, IsembarPack = 伊森巴礼包, YorrenPack = 约仁礼包, FiveStarAdvancePack = 进阶礼包5星,
    SixStarAdvancePack = 进阶礼包6星, TwelveYuanPack = 十二元礼包, UnlockQuorlen = 解锁柯伦,
    EventPortrait1 = 解锁活动头像1, EventPortrait2 = 解锁活动头像2, MemberPack = 购买会员礼包,
    SkinMonthCard = 皮肤碎片月卡, LuckPack = 福气值礼包, HeroPassPack = IOS英雄畅游包, AllStages = 解锁全部关卡,
    CardUpgrade = 卡片升级, Rename = 修改名字, SupplyBox = 超能补给箱, MailDeletion = 删除邮件存档,
    GalaxyDraw = 银河抽奖, SuperGalaxyDraw = 超银河抽奖, AllEliteStages = 解锁全部精英关卡,
    CardDeletion = 删除卡牌存档, SkinUpgrade = 皮肤升级, GoldenEggBox = 金蛋礼盒, DiamondWheel = 钻石转盘,
    CoreEnergy = 聚核能量, LuckCode = 福气兑换码,
};
// clang-format on

/// An item id as an argument: a number, an AllItems or an Items.
struct AnyItem {
    // Not checked against any range; every int is accepted, negative ones included.
    int id;
    // None of the constructors is explicit, so a function that takes an AnyItem can be called with
    // a number or either enum without a cast.
    constexpr AnyItem(int item) : id(item) {}
    constexpr AnyItem(AllItems item) : id(static_cast<int>(item)) {}
    constexpr AnyItem(Items item) : id(static_cast<int>(item)) {}
    // Compares the bare numbers, whichever type they came from. Through the implicit constructors
    // it also serves for `item == AllItems::Gold`.
    constexpr bool operator==(const AnyItem&) const = default;
};

// Usable at compile time, for instance for a constant such as IdOf(AllItems::HeskerHero), which is
// 5002.
constexpr int IdOf(AnyItem item) { return item.id; }

/// Diamonds, gold, energy and honour coins are counted outside the backpack.
constexpr bool IsCurrency(AnyItem item) {
    // The ids 1, 2, 3 and 21. They lie in ItemRange::Props too, so code that treats currencies
    // apart has to ask this before it asks for the range.
    return item == AllItems::Diamond || item == AllItems::Gold || item == AllItems::Energy ||
           item == AllItems::HonorCurrency;
}

/// Both ends included.
struct IdRange {
    int first, last;
    constexpr bool Has(AnyItem item) const { return item.id >= first && item.id <= last; }
};

/// What lives where in the id space.
namespace ItemRange {
// The ranges aren't disjoint. 2350 is in Fragments and in SkinFragments, and HeroesAndSkins is
// Heroes and Skins joined without a gap. Where two ranges hold an id, the order of the tests
// decides, so the narrower one has to come first.
constexpr IdRange Props{0, 1000}, Runes{1001, 2000}, Fragments{2001, 3000}, SkinFragments{2300, 2399},
    Cards{3001, 4000}, Gifts{4001, 5000}, Heroes{5001, 5100}, Skins{5101, 6000}, HeroesAndSkins{5001, 6000},
    Equipment{6001, 6500}, Zecters{6501, 7000}, GiftBoxes{7001, 7009}, PowerGems{15001, 15200},
    HeroRecords{15201, 15500};
/// Counted, not kept piece by piece.
constexpr bool IsCounted(AnyItem item) { return Props.Has(item) || Fragments.Has(item); }
/// The packs that shops sell.
constexpr IdRange ShopGifts{4001, 4014};
}  // namespace ItemRange
