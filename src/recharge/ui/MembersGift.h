// Memberships: bought once, they pay every day.
#pragma once
#include "recharge/Memberships.h"
#include "recharge/ui/OfferViews.h"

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
    static void SaveBuy() { Memberships::kMember.SaveBuy(); }
    static bool GetIsBuyMonthCard() { return Memberships::kMember.hasBuy(); }
    /// Moves an old install's values into the archive.
    static void ReadOldData();

private:
    const Membership& Terms() const override { return Memberships::kMember; }
};

/// IOSLegendMemberGift_Window
class IOSLegendMemberGift : public BasePanel<IOSLegendMemberGift, MembershipPanel> {
public:
    static void SaveBuy() { Memberships::kLegend.SaveBuy(); }
    /// As if it had never been bought.
    static void DeleteKey();
    void BtnOfOpenUrl(std::string s);

private:
    const Membership& Terms() const override { return Memberships::kLegend; }
};

class MembersPayManager : public Component {};
