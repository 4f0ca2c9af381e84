// What the festival gives for payments: for their total, and for each day with one.
#pragma once
#include "engine/content/Assets.h"
#include "events/festival/FestivalRecord.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
class ChargeRewardItem;
class PrizeCell;

class FestivalActivity_Charge : public Drawn {
public:
    static constexpr const char* festivalCNName = "十一充值返利";
    static constexpr int ITEM_LENGTH = FestivalRecord::kTiers;
    static constexpr Array<int, ITEM_LENGTH> targetNum{{50, 200, 600, 1200, 2400}};

    Ref<ChargeRewardItem> item;  ///< the template of a row
    Ref<Object> itemParent;
    Ref<Label> nameShow;

    /// Counts a payment, in whole units of money, while the festival runs.
    static void CheckPay(int payNum);
    static bool CanShowRedpoint();

    void BtnOfGetAward(int id);
    void OnButtonDown(int id1, int id2, Ref<Object> parent);
    void OnButtonUp();

private:
    static int ReadTotalPay() { return FestivalRecord::GetTotalPay(); }
    static List<bool> ReadIsGot() { return FestivalRecord::GetIsGotAward(); }
    static void SaveIsGot(int index) { FestivalRecord::SetIsGotAward(index); }
    static bool IsClaimable(int tier);
    void OnCreated() override;
    void _OnEnable() override;
    void Draw() override;
    List<Ref<ChargeRewardItem>> childList;
};

class FestivalActivity_ConCharge : public Drawn {
public:
    // By day.
    List<int> awardId, awardNum;
    List<Ref<PrizeCell>> awardCell;
    List<Ref<Image>> buttonImage;
    List<SpritePtr> buttonSprite;  ///< locked, claimable, claimed

    /// Counts today, once; also outside the festival.
    static void SaveChargeDayCount();
    static bool CanShowRedpoint();
    void BtnOfGetAward(int id);

private:
    /// The index of the last day with a payment; -1 before the first.
    static int ReadChargeDayCount() { return FestivalRecord::GetChargeCount(); }
    static List<bool> ReadIsGet() { return FestivalRecord::GetConChargeGot(); }
    static void SaveIsGet(int index) { FestivalRecord::SetConChargeGot(index); }
    static bool IsClaimable(int day);
    void OnCreated() override;
    void _OnEnable() override;
    void Draw() override;
};
