// How a new hero arrives: the window that makes one from its fragments, and the show that ends every grant of
// a hero.
#pragma once
#include "heroes/ShownHero.h"
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

class GetHeroWindowManager : public BasePanel<GetHeroWindowManager> {
public:
    inline static Shared<HeroData>& role = ShownHero::arriving;
    inline static PanelName& toPanelName = ShownHero::afterArrival;
    inline static bool& IsPlayTeach = ShownHero::lessonAtArrival;
    /// Where the next exit leads, in place of the team panel.
    static void OnShow(PanelName p) { toPanelName = p; }

    Ref<Object> Model, EffectCamera;
    Ref<HeroInfoUI> HeroNatureParent;
    List<Ref<Object>> CallEffect;

    void BtnExit() { ShowPanel(std::exchange(toPanelName, PanelName::TeamPanel)); }

private:
    void _OnEnable() override { StartRoutine(Reveal()); }
    void _OnDisable() override;
    Routine Reveal();
    void TurnCamera(float degrees);
};

class CallHeroPanelManager : public BasePanel<CallHeroPanelManager> {
public:
    inline static Shared<HeroData> role;

    Ref<_RolesInfo> Hero;
    Ref<Image> Fragment;
    Ref<Label> Consume;

    void BtnOfSure();
    void Draw() override;
};
