/*
 * Fills one row of a skill list. An open slot shows its level, its attack mark and, when the skill
 * can be raised, the button for that; a locked one is grey and shows the tip instead. The tip's
 * text is not set here.
 */
#include "heroes/ui/SkillRow.h"

#include "heroes/SkillDataManager.h"
#include "shell/UIGameManager.h"

FIELDS(_Skill, Component) {
    FIELD(SkillName);
    FIELD(SkillType);
    FIELD(Level);
    FIELD(SkillTipInfo);
    FIELD(AttackType);
    FIELD(SkillIcon);
    FIELD(BtnAddSkillLv);
    FIELD(SkillTip);
}

void _Skill::Show(const Shared<SkillData>& skill, bool open) {
    auto& marks = UIGameManager::Instance()->SpriteOfAttackType;
    // An attack type without a sprite hides the mark instead of reading outside the list.
    bool marked = open && marks.HasIndex(skill->AttackType);
    SkillName->text = skill->Name;
    SkillType->text = UIGameManager::ShowSkillType(skill->SkillType);
    SkillIcon->sprite = UIGameManager::GetSprite(skill->Icon);
    SkillIcon->effect = open ? "" : "grey";
    Level->text = HeroViews::LevelText(skill->Level);
    if (marked) AttackType->sprite = marks[skill->AttackType];
    HeroViews::Show(AttackType, marked);
    HeroViews::Show(Level, open);
    SkillTip->SetOn(!open);
    ShowAddBtn(skill, open);
}

void _Skill::ShowAddBtn(const Shared<SkillData>& skill, bool open) {
    BtnAddSkillLv->SetOn(open && SkillDataManager::Instance()->CanSkillLevelUP(skill));
}
