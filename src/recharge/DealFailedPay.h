// Orders that were paid while the game did not hear of it. The phone reports them; the title screen delivers
// them.
#pragma once
#include "items/AllItems.h"
#include "shell/base/Prelude.h"

/// The charge points, as the store counts them.
// clang-format off
enum class GPPayType {
    天天好礼1元礼包 = 1, 天天好礼3元礼包 = 2, 天天好礼6元礼包 = 4, 首冲礼包, j124800金币礼包, k189000金币礼包,
    凯斯托警备队礼包, d416钻石礼包, 钻石月卡礼包, d318000金币礼包, 超值成长大礼包, 买680000金币送47600金币礼包,
    买1088钻石送112钻石礼包, 碎片月卡礼包, 买1088钻石送1088钻石礼包, s1408钻石礼包, 买1280000金币送102400金币礼包,
    买2048钻石送2048钻石礼包, s2688钻石礼包, 买3168钻石送514钻石礼包, 传说级角色经济包, 六星直升礼包,
    买5248钻石送984钻石, 买6208钻石送6208钻石, 买9408钻石送9408钻石, 买10368钻石送10368钻石, 传说级角色奢华包,
    莫葛拉电弧礼包,
};
// clang-format on

class DealFailedPay : public Component {
public:
    static constexpr const char* SAVE_MISSION_ORDERS = "hdf545sdf21453sdfg421";

    /// One report of the phone: charge points and how many orders of each, {"3":1,"10":2}.
    void MissionOrders(std::string str);
    /// Delivers and books all that is queued, and tells the player: as soon as the heroes are read and the
    /// server's time is known.
    static void AnalyStrData();
    /// Grants one order, without booking it. A charge point that the catalogue lacks gives nothing.
    static void GiveGoodsByChargeID(int chargeId);
    /// In the summary of what has come.
    static std::string NameOf(int item);

private:
    void OnCreated() override;
    static Routine DeliverWhenReady();
    static void Deliver();
    static void Tally(AnyItem item, int count);
    inline static List<std::pair<int, int>> award;  ///< all that this run has delivered
};
