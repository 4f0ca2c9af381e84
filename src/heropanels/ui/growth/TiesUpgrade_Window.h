// Raises one tie of a hero, for plasma and tie cores.
#pragma once
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

class TiesUpgrade_Window : public BasePanel<TiesUpgrade_Window> {
public:
    static void OnShow(Shared<HeroData> _role, int _part);

    Ref<Image> iconFrom, iconTo;  ///< the partner, the hero
    Ref<Label> lender;            ///< whose stats are shared
    Ref<Label> currLevel, nextLevel;
    List<Ref<Label>> attributeName, currBonus, nextBonus;  ///< one for each of the two lent stats
    Ref<Label> matrial1Num, matrial2Num;

    void BtnOfUpgrade();
    void Draw() override;

private:
    inline static Shared<HeroData> role;
    inline static int part = 0;
};
