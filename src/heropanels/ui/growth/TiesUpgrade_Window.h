// Takes the price of a tie's next level. Raising the tie is the opener's action.
#pragma once
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

class TiesUpgrade_Window : public BasePanel<TiesUpgrade_Window> {
public:
    static void OnShow(Shared<HeroData> _role, int _part, Callback<> _action);

    Ref<Image> iconFrom, iconTo;  ///< the partner, the hero
    Ref<Label> currLevel, nextLevel;
    List<Ref<Label>> attributeName, currBonus, nextBonus;  ///< one for each of the two lent stats
    Ref<Label> matrial1Num, matrial2Num;

    void BtnOfUpgrade();

private:
    void _OnEnable() override;
    void UpdateUI();

    inline static Shared<HeroData> role;
    inline static int part = 0;
    inline static Callback<> action;
};
