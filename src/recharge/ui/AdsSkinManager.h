#pragma once
#include "recharge/ui/OfferViews.h"

struct HeroData;

/// AdsSkin_Window: lends the first fighter a skin for one battle.
class AdsSkinManager : public BasePanel<AdsSkinManager> {
public:
    inline static Shared<HeroData> DemoRole;  ///< whose skin is offered

    Ref<Object> SkillModelParent;
    Ref<Label> skinName;

    /// The offer also comes when none is left, which makes four a day.
    static bool HaveReaminNum() { return GetReaminNum() >= 0; }
    static int GetReaminNum();
    /// One less.
    static void SaveReaminNum();
    void BtnPlay();

protected:
    void _OnEnable() override;

private:
    Shared<HeroData> SkinRole;
};
