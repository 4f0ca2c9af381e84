// A skill in a list, of a hero or of a skin.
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
