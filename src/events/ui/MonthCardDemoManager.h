// Lends the player a strong hero for one of three early stages.
#pragma once
#include "shell/ui/BasePanel.h"

struct HeroData;

class MonthCardDemoManager : public BasePanel<MonthCardDemoManager> {
public:
    List<Ref<Object>> TryHeroList;  ///< one picture for each trial

    void SetUI(int HeroIndex);
    void ClickTry();

protected:
    void _OnEnable() override;

private:
    Shared<HeroData> DemoRole;
};
