// Lends the player a strong hero for one of three early stages.
#pragma once
#include "shell/ui/BasePanel.h"

struct HeroData;

class MonthCardDemoManager : public BasePanel<MonthCardDemoManager> {
public:
    inline static bool IsTryHero = false;  ///< a trial battle runs
    /// Run once, when the trial hero has become the fight team: the HUD's, then the hero manager's.
    inline static Callback<> function, function_1;

    List<Ref<Object>> TryHeroList;  ///< one picture for each trial

    void SetUI(int HeroIndex);
    void ClickTry();

protected:
    void _OnEnable() override;

private:
    Shared<HeroData> DemoRole;
};
