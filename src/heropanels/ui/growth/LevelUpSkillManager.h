// Raises one skill of one hero by a level, for gold. The opener sets the two statics.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shell/ui/BasePanel.h"

struct HeroData;
struct SkillData;

/// A skill at one level.
class SkillUI : public Component {
public:
    Ref<Label> skillName, skillLevel, skillEffet, skillClod;
    Ref<Label> skillShare;  ///< what a hit deals in all
    Ref<Image> skillIcon;
    /// `attack`: of the hero, with all that is worn.
    void Show(const Shared<SkillData>& skill, float attack);
};

class LevelUpSkillManager : public BasePanel<LevelUpSkillManager> {
public:
    inline static Shared<HeroData> LevelUpSkillRole;
    inline static int CurLevelSkillIndex = 0;  ///< a slot of its OwnSkills

    List<Ref<SkillUI>> LevelUpSkillUIList;  ///< now, then next
    Ref<Label> levelUpNeedMoney, DescText;

    void Draw() override;
    void ClickSure();
    void ClickCancel() { HidePanelSelf(); }

private:
    static Shared<SkillData> ShownSkill();
    /// What the skill's level raises, of the hero with all that is worn.
    static int Effect();
};
