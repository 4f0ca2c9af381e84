// The hero panel's skills: six slots that open with quality, and the captain skill.
#pragma once
#include "heroes/ui/HeroViews.h"

class _Skill : public Component {
public:
    Ref<Label> SkillName, SkillType, Level, SkillTipInfo;
    Ref<Image> AttackType, SkillIcon;
    Ref<Object> BtnAddSkillLv;
    Ref<Object> SkillTip;  ///< says what opens a locked slot

    void Show(const Shared<SkillData>& skill, bool open);

private:
    void ShowAddBtn(const Shared<SkillData>& skill, bool open);
};

class HeroSkillsTab : public Component {
public:
    List<Ref<_Skill>> Skill;
    Ref<Object> skillGo;  ///< the description, while an icon is held
    Ref<Label> skillDes;

    void UpdateSkillBox();
    void OnPointDown(int slot);
    void OnPointUp() { skillGo->SetOn(false); }

private:
    void OnCreated() override { SetAddSkillListener(); }
    void OnHidden() override { OnPointUp(); }
    void SetAddSkillListener();
    void BtnOfLevelUp(int slot);
};
