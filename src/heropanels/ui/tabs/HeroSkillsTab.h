// The hero panel's skills: six slots that open with quality, and the captain skill.
#pragma once
#include "heroes/ui/SkillRow.h"

class HeroSkillsTab : public Component {
public:
    List<Ref<_Skill>> Skill;
    Ref<Object> skillGo;  ///< the description, while an icon is held
    Ref<Label> skillDes;
    Ref<Object> Raised;  ///< the small show over a skill that has risen

    void UpdateSkillBox();
    void ShowRaise(int slot);
    void OnPointDown(int slot);
    void OnPointUp() { skillGo->SetOn(false); }

private:
    void OnCreated() override { SetAddSkillListener(); }
    void OnHidden() override { OnPointUp(); }
    void SetAddSkillListener();
    void BtnOfLevelUp(int slot);
};
