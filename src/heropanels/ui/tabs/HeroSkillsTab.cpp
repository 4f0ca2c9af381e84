/*
 * Draws the skills of the current hero, describes one while its icon is held and leads to the
 * window that raises it. The slot number ties it together: it picks the row, the skill and the
 * button's listener.
 */
#include "heropanels/ui/tabs/HeroSkillsTab.h"

#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "heropanels/ui/growth/LevelUpSkillManager.h"
#include "items/ui/Cost.h"

FIELDS(HeroSkillsTab, Component) {
    FIELD(Skill);
    FIELD(skillGo);
    FIELD(skillDes);
    FIELD(Raised);
    OPERATION(OnPointDown);
    OPERATION(OnPointUp);
}

// A closed slot has no skill of the hero's own, so the base row stands in and can still be
// described.
static Shared<SkillData> SkillToShow(const Shared<HeroData>& hero, int slot) {
    if (auto own = RoleDataManager::Instance()->getOpenSkill(hero, slot)) return own;
    return SkillDataManager::Instance()->GetSkillBaseInfo(
        slot == HeroData::kCaptainSlot ? hero->CaptainSkill : hero->SkillOfSlot(slot));
}

void HeroSkillsTab::UpdateSkillBox() {
    auto hero = HerosPanelManager::role;
    for (int slot = 0; slot < Skill.Count(); slot++) {
        const Shared<SkillData> open = RoleDataManager::Instance()->getOpenSkill(hero, slot);
        Skill[slot]->Show(SkillToShow(hero, slot), open != nullptr);
        // _Skill::Show has to run first, since this reads the button state it leaves behind.
        if (Skill[slot]->BtnAddSkillLv->IsOnSelf())
            Cost::Promise(Skill[slot]->BtnAddSkillLv,
                          {{AllItems::Gold, SkillDataManager::Instance()->getSkillLevelUpCost(open), 1}});
        Skill[slot]->SkillTipInfo->text = "Heroes who can acquire skills Star Rating: Star Rating" +
                                          std::to_string(RoleDataManager::QualityOfSlot(*hero, slot)) +
                                          "以上";
    }
}

void HeroSkillsTab::ShowRaise(int slot) {
    Raised->SetPosition(Skill[slot]->SkillIcon->Owner().Position());
    // Switched off and on again so that a second rise starts the show anew while the first is
    // still visible.
    Raised->SetOn(false);
    Raised->SetOn(true);
}

void HeroSkillsTab::SetAddSkillListener() {
    for (int slot = 0; slot < Skill.Count(); slot++)
        Skill[slot]->BtnAddSkillLv->Get<Button>()->onClick.Add(this, [this, slot] { BtnOfLevelUp(slot); });
}

void HeroSkillsTab::BtnOfLevelUp(int slot) {
    // ShowPanel receives only a name, so the slot and hero are laid down in LevelUpSkillManager
    // beforehand.
    LevelUpSkillManager::CurLevelSkillIndex = slot;
    LevelUpSkillManager::LevelUpSkillRole = HerosPanelManager::role;
    HerosPanelManager::Instance()->ShowPanel(PanelName::LevelUpSkill_Window);
}

void HeroSkillsTab::OnPointDown(int slot) {
    auto skill = SkillToShow(HerosPanelManager::role, slot);
    skillDes->text = skill->Name + "\n" + skill->Describe;
    if (slot == HeroData::kCaptainSlot) {
        if (skill->CD > 0) skillDes->text += "\nCooling time" + std::to_string(skill->CD);
    } else if (slot != HeroData::kPassiveSlot) {
        // CdRateAdd starts at level 1, so level 3 reads entry 2; a CD of 12 with 2 there leaves
        // 10. The level must be at least 1, for base rows too.
        skillDes->text += "\n<color=red>Cooling time" +
                          std::to_string(skill->CD - skill->CdRateAdd[skill->Level - 1]) + "秒</color>";
    }
    skillGo->SetOn(true);
}
