/*
 * Shows a skill at its present and its next level and buys that level for gold. Draw measures both
 * cards against one attack value, so their percentages can be compared. ClickSure takes the effect
 * before the purchase and again after it, and hands both to the display of the rise. ShownSkill
 * looks the slot up anew at each call, so after the purchase it gives what the slot then holds.
 */
#include "heropanels/ui/growth/LevelUpSkillManager.h"

#include "data/DataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/ui/ImprovePowerManager.h"
#include "heropanels/HeroGrowth.h"
#include "heropanels/ui/tabs/HeroSkillsTab.h"
#include "items/ui/PriceMark.h"
#include "shell/UIGameManager.h"

FIELDS(SkillUI, Component) {
    FIELD(skillName);
    FIELD(skillLevel);
    FIELD(skillEffet);
    FIELD(skillClod);
    FIELD(skillShare);
    FIELD(skillIcon);
}
FIELDS(LevelUpSkillManager, BasePanel<LevelUpSkillManager>) {
    FIELD(LevelUpSkillUIList);
    FIELD(levelUpNeedMoney);
    FIELD(DescText);
    OPERATION(ClickSure);
    OPERATION(ClickCancel);
}

// Attack types up to 1 count as damage. For the others Effect returns the bare added value,
// without the hero's attack.
static bool Hurts(const SkillData& skill) {
    constexpr int kEnergyDamage = 1;
    return skill.AttackType <= kEnergyDamage;
}

static float Attack() {
    return DataManager::Instance()
        ->getFightAttribute(LevelUpSkillManager::LevelUpSkillRole, false, true)
        .Attack;
}

void SkillUI::Show(const Shared<SkillData>& skill, float attack) {
    skillName->text = skill->Name;
    skillIcon->sprite = UIGameManager::GetSprite(skill->Icon);
    skillLevel->text = "Level" + std::to_string(skill->Level);
    skillEffet->text = SkillDataManager::Instance()->GetAttackDes(skill);
    const bool hurts = Hurts(*skill), hasRate = skill->HurtRate > 0;
    // Without a rate of its own a skill deals this share of the attack.
    if (hurts && !hasRate) skillEffet->text += "%";
    skillShare->Owner().SetOn(hurts && hasRate);
    // Turns the flat damage added by the level into a percentage, so it can be summed with
    // HurtRate. With an attack of 1000, a rate of 120 and 50 added, it is 5 and the label says
    // 125%. The floor of 1 prevents a division by zero.
    const float added = 100 * static_cast<float>(skill->CurrentHurtRateAdd()) / std::max(1.0f, attack);
    // Many skills hit several times; this is what each of the hits deals.
    skillShare->text =
        "A hit: " + std::to_string(RoundToInt(static_cast<float>(skill->HurtRate) + added)) + "% of attack";
    // Levels count from 1 and the list from 0, so level 1 reads entry 0. A CD of 12 with an entry
    // of 2 shows 10.
    skillClod->text =
        "Cooling time " + std::to_string(skill->CD - skill->CdRateAdd[skill->Level - 1]) + "Sec";
}

Shared<SkillData> LevelUpSkillManager::ShownSkill() {
    return LevelUpSkillRole->OwnSkills[CurLevelSkillIndex];
}

void LevelUpSkillManager::Draw() {
    Ref<SkillDataManager> skills = SkillDataManager::Instance();
    // The next level and its cost are looked up only for a skill that can still rise; otherwise
    // the labels stay as they are.
    if (!skills->CanSkillLevelUP(ShownSkill())) return;
    DescText->text = skills->getSkillDescribe(ShownSkill());
    const float attack = Attack();
    LevelUpSkillUIList[0]->Show(ShownSkill(), attack);
    LevelUpSkillUIList[1]->Show(skills->getSkillAfterGradeUp(ShownSkill()), attack);
    int price = skills->getSkillLevelUpCost(ShownSkill());
    levelUpNeedMoney->text = std::to_string(price);
    PriceMark::Set(levelUpNeedMoney, AllItems::Gold, price);
}

int LevelUpSkillManager::Effect() {
    const SkillData& skill = *ShownSkill();
    const auto added = static_cast<float>(skill.CurrentHurtRateAdd()),
               rate = static_cast<float>(skill.HurtRate);
    if (!Hurts(skill)) return ToInt(added);
    // With an attack of 1000 and 50 added, a rate of 120 gives 50 + 1200 = 1250. Without a rate
    // the 50 is itself a percentage and gives 500.
    return RoundToInt(rate > 0 ? added + Attack() * rate / 100 : Attack() * added / 100);
}

void LevelUpSkillManager::ClickSure() {
    const int before = Effect();
    if (!HeroGrowth::BuySkillLevel(LevelUpSkillRole, CurLevelSkillIndex)) return;
    HidePanelSelf();
    ImprovePowerManager::ShowRise(ShownSkill()->Name + (Hurts(*ShownSkill()) ? " deals" : ""), before,
                                  Effect());
    // The skills tab may not be there, since this window can be used without it.
    if (Ref<HeroSkillsTab> skills = World::FindFirst<HeroSkillsTab>()) skills->ShowRaise(CurLevelSkillIndex);
}
