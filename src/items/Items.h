// The ids that currency and backpack code names directly. They convert to AllItems by value.
#pragma once

// clang-format off
enum class Items {
    // Each number is the item id itself: IdOf hands it on to the grants and payments, so a changed
    // value makes the name mean another item.
    Diamond_钻石 = 1, Gold_金币 = 2, Energy_体力 = 3, EXP_Junior_初级经验芯片 = 4, EXP_Middle_中级经验芯片 = 5,
    EXP_Senior_高级经验芯片 = 6, EXP_Top_顶级经验芯片 = 7, EXP_Ulitimate_终极经验芯片 = 8,
    Energy_Small_低级体力回复器 = 9, Energy_Big_高级体力回复器 = 10, Material1_能量核心 = 18, Material2_火花水晶 = 19,
    SweepVolume_扫荡卷 = 20, HonorCurrency_荣誉币 = 21, UniversalDebris_万能碎片 = 200, Debris_Pellan_培岚碎片 = 2001,
    Debris_Hesker_赫斯珂碎片 = 2002, Debris_Tavrok_塔维什碎片 = 2003, Debris_Quillar_奎隆碎片 = 2004,
    Debris_Pherrow_斐洛碎片 = 2005, Debris_Isembar_伊森巴碎片 = 2006, Debris_Mirabor_米拉堡碎片 = 2007,
    Debris_Kestor_凯斯托碎片 = 2008, Debris_Astoven_阿斯托文碎片 = 2009, Debris_Yorren_约仁碎片 = 2010,
    Debris_Vorlune_沃伦星人碎片 = 2011, Debris_Sklor_斯科洛星人碎片 = 2012, Debris_Pyrrox_派洛斯星人碎片 = 2013,
    Debris_Umbrak_黑暗乌姆拉碎片 = 2014, Debris_Vitreon_菲特隆碎片 = 2015, Debris_Emberlyn_恩柏琳碎片 = 2016,
    Debris_Tanklor_唐柯洛碎片 = 2017, Debris_Morgrath_莫葛拉碎片 = 2018, Debris_Krellax_柯瑞拉碎片 = 2019,
    Debris_Castrel_卡斯翠碎片 = 2020, Debris_Taurgon_陶尔贡碎片 = 2021, Debris_Brask_萨尔蒙碎片 = 2022,
    Debris_Morvok_莫沃克碎片 = 2023, Debris_Drogath_德罗加碎片 = 2024, Debris_Ouraxis_乌拉希斯碎片 = 2025,
    Debris_Sabreth_萨蕾丝碎片 = 2033,

    // Short aliases with the same values as the names above. Diamond equals Diamond_钻石, both 1, so
    // one switch cannot hold a case for each.
    Diamond = Diamond_钻石, Gold = Gold_金币, Energy = Energy_体力, HonorCurrency = HonorCurrency_荣誉币,

    // EnergyCore stands for 18 and SparkCrystal for 19, taken from the long names so that a number
    // is written in one place.
    EnergyCore = Material1_能量核心, SparkCrystal = Material2_火花水晶,
};
// clang-format on
