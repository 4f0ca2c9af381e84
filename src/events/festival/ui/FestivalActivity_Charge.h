// What the festival gives for payments: for their total, and for each day with one.
#pragma once
#include "engine/content/Assets.h"
#include "events/festival/ChargeRebates.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
class ChargeRewardItem;
class PrizeCell;

class FestivalActivity_Charge : public Drawn, public ChargeRebates {
public:
    static constexpr const char* festivalCNName = "十一充值返利";
    static constexpr int ITEM_LENGTH = FestivalRecord::kTiers;

    Ref<ChargeRewardItem> item;  ///< the template of a row
    Ref<Object> itemParent;
    Ref<Label> nameShow;

    void BtnOfGetAward(int id);
    void OnButtonDown(int id1, int id2, Ref<Object> parent);
    void OnButtonUp();

private:
    void OnCreated() override;
    void _OnEnable() override;
    void Draw() override;
    List<Ref<ChargeRewardItem>> childList;
};

class FestivalActivity_ConCharge : public Drawn, public ChargeDays {
public:
    // By day.
    List<int> awardId, awardNum;
    List<Ref<PrizeCell>> awardCell;
    List<Ref<Image>> buttonImage;
    List<SpritePtr> buttonSprite;  ///< locked, claimable, claimed

    void BtnOfGetAward(int id);

private:
    void OnCreated() override;
    void _OnEnable() override;
    void Draw() override;
};
