// Memberships: bought once, they pay every day.
#pragma once
#include "recharge/ui/OfferViews.h"

struct Membership;

class MembershipPanel : public PanelBase {
public:
    Ref<Object> buyButton, getButton, yetGetButton;
    Ref<OfferGoods> daily;

    void BtnOfBuy();
    void BtnOfGet();
    void Draw() override;

protected:
    virtual const Membership& Terms() const = 0;
    void _OnEnable() override;
};

/// MembersGift_Window
class MembersGift : public BasePanel<MembersGift, MembershipPanel> {
public:
    static constexpr int kPurchaseDiamonds = 300;

    /// Records a purchase; today's reward is open again.
    static void SaveBuy();
    static bool GetIsBuyMonthCard();
    /// Moves an old install's values into the archive.
    static void ReadOldData();

private:
    const Membership& Terms() const override;
};

/// IOSLegendMemberGift_Window
class IOSLegendMemberGift : public BasePanel<IOSLegendMemberGift, MembershipPanel> {
public:
    static void SaveBuy();
    /// What comes with the first purchase, for the caller to grant; nothing from then on.
    static Offers::Goods TakeFirstGift();
    /// As if it had never been bought.
    static void DeleteKey();
    void BtnOfOpenUrl(std::string s);

private:
    const Membership& Terms() const override;
};

class MembersPayManager : public Component {};
