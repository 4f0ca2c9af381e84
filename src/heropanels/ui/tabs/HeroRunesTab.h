// The hero panel's runes: eight holes that open with the hero's level, and what the runes in them add.
#pragma once
#include "heroes/ui/HeroViews.h"

class _Bless : public Component {
public:
    Ref<Image> BlessBg, BlessIcon;
    Ref<Label> Level;
    Ref<Object> BtnAddBless, Locked, ShowLevelText;

    void Show(const Shared<RunesData>& rune, bool open);

private:
    void ShowRunLock(bool empty, bool open);
};

class HeroRunesTab : public Component {
public:
    List<Ref<_Bless>> Bless;
    Ref<Label> LifeValuesBless, AttackValueBless, PhysicalDefenseBless, EnergyDefenseBless, DodgeBless;
    Ref<Label> CriticalChanceBless, HitChanceBless, CritDamageBless;

    void UpdateBlessBox();
};
