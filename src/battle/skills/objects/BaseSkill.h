#pragma once
#include "shell/base/Prelude.h"

class RoleBase;

/// A weapon object that an actor keeps in `baseskills`.
class BaseSkill : public Component {
public:
    virtual void SkillExcute() {}
};

/// A weapon that appears for a while.
class DraVikWeapon : public BaseSkill {
public:
    bool isAct = false;
    float TimeLength = 0;  ///< seconds
    float tempTime = 0;    ///< seconds left

    void SkillExcute() override;
    void Rest() { tempTime = TimeLength; }

private:
    void OnShown() override;
    void OnFrame() override;
};

/// Gives its weapon the full time again whenever it is shown.
class DravikweaponContrl : public Component {
public:
    Ref<DraVikWeapon> weapon;
    Ref<RoleBase> parent;

private:
    void OnShown() override;
};
