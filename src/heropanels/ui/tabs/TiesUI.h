// The hero panel's ties. They open in order, here; their levels rise in TiesUpgrade_Window.
#pragma once
#include "heroes/ui/HeroViews.h"

class TiesRoleUI : public Component {
public:
    Ref<Object> unLock, canUnLock, locked;  ///< the three states
    Ref<Object> btnOpenTies;                ///< leads to the next level
    Ref<Object> btnOpenMask;                ///< covers the opening while the partner lacks stars
    Ref<Label> tiesLevel, tiesName, attribute1, attribute2, condition;
    Ref<Label> lender;  ///< whose stats the two shares are of
    Ref<Image> headIcon;
    List<Ref<Label>> consumeNum;  ///< plasma, tie cores

    void Show(const Shared<HeroData>& hero, int part, int open);
};

class TiesUI : public Component {
public:
    List<Ref<TiesRoleUI>> roleUI;
    Ref<Image> lightBox;
    Ref<Label> lifeValue, attackValue, mdValue, pdValue, critValue, dodgeValue;

    void UpdateTiesUI();
    void BtnOfOpenLock(int part);
    void BtnOfUpgradeLock(int part);
};
