/*
 * Holds the shared text formats for hero numbers and the components that draw a hero as a card, a
 * model label or a page of facts. The cards take fixed facts from the hero record and ask
 * RoleDataManager for progress, fragments and skills. HeroInfoUI builds on the model label and
 * keeps the skills it was given, so that a press can explain one. The last two components turn a
 * model under the finger and slide an object along with a camera's angle.
 */
#include "heroes/ui/HeroViews.h"

#include "engine/ui/Pointer.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/RoleQuality.h"
#include "heroes/rows/SkillData.h"
#include "shell/AudioManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/PanelBase.h"

FIELDS(_RolesInfo, Component) {
    FIELD(HeadImage);
    FIELD(Tag);
    FIELD(Race);
    FIELD(BackGround);
    FIELD(Name);
    FIELD(Level);
    FIELD(Star);
    FIELD(NumSlider);
    FIELD(NumInfo);
    FIELD(CallHeroHintImg);
    FIELD(NewHeroHintImg);
    FIELD(selectBox);
}
FIELDS(_RolesModelInfo, Component) {
    FIELD(Tag);
    FIELD(Name);
    FIELD(Level);
    FIELD(Star);
}
FIELDS(_MapHeroInfo, Component) {
    FIELD(Icon);
    FIELD(New);
    FIELD(Name);
    FIELD(MaskImg);
    FIELD(HighLight);
}
FIELDS(HeroInfoUI, Component) {
    FIELD(Heading);
    FIELD(Race);
    FIELD(GetDifficulty);
    FIELD(fightType);
    FIELD(heroBg);
    FIELD(heroSkillIcon);
    FIELD(SkillDesPatent);
    FIELD(ShowSkillInfo);
    OPERATION(PointDownShowSkill);
    OPERATION(PointUpCloseSkill);
}
FIELDS(ModelStand, Component) { FIELD(Pivot); }
FIELDS(CameraPan, Component) {
    FIELD(EffectCamera);
    FIELD(unitsPerDegree);
}

namespace HeroViews {

std::string LevelText(int level) { return "Level:" + std::to_string(level); }
std::string RoundedText(float stat) { return FixedText(stat, 0); }
float Share(int part, int whole) {
    return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 0;
}
std::string PercentText(float share) { return FixedText(share * 100, 2) + "%"; }
std::string LevelShareText(float share) {
    constexpr float kInexact = 0.005f;  // 17.998% is 18%, as with two decimals
    // The small addition makes up for float error before the decimals are cut: 0.17998 becomes
    // 18.003 and reads 18%, while 0.996 becomes 99.605 and still reads 99%.
    return std::to_string(ToInt(share * 100 + kInexact)) + "%";
}
std::string SkillFoot(const SkillData& skill) {
    return skill.CD > 0 ? "\n<color=red>Cooling time:" + std::to_string(skill.CD) + "Sec</color>"
                        : "\n<color=red>Role Stunt</color>";
}

void Show(Ref<Component> widget, bool shown) { widget->Owner().SetOn(shown); }
void ShowModel(Ref<Object> anchor, const HeroData& hero) {
    PanelBase::SetModel(anchor, UIGameManager::GetRoleModel(hero.RoleModel));
}
// The pointer is converted into the parent's space because the card's position is local. Its z is
// kept, so a drag does not change its depth.
void Follow(Object& card, Vec2 pointer) {
    const Vec2 place = LocalPointOf(*card.Parent(), pointer);
    card.SetLocalPosition({place.x, place.y, card.LocalPosition().z});
    card.SetOn(true);
}

// The clip's name is the hero's name and id joined, so forms with different ids can have different
// voices.
void Speak(const HeroData& hero) {
    AudioManager::Instance()->PlaySpeak(hero.RoleName + std::to_string(hero.RoleID));
}

}  // namespace HeroViews

void _RolesInfo::Show(const Shared<HeroData>& hero) {
    Ref<UIGameManager> game = UIGameManager::Instance();
    // Level and stars come from the progress record, which need not be the hero that supplies the
    // portrait and the name.
    auto progress = RoleDataManager::Instance()->ProgressOf(hero);
    HeadImage->sprite = UIGameManager::RoleIcon[hero->RoleIcon];
    Tag->sprite = game->Tags[hero->AttackType];
    Race->sprite = game->Races[hero->Species];
    Name->text = hero->RoleName;
    Level->text = HeroViews::LevelText(progress->Level);
    ShowStars(progress->Quality);
}

void _RolesInfo::ShowStars(int count) { PanelBase::SetShowStar(Star, count); }

void _RolesInfo::ShowFragments(const Shared<HeroData>& hero) {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    // An unowned hero is measured against the row of its own quality, an owned one against the
    // next: at Quality 2 that is row 2 or row 3.
    int held = roles->getNumofDebris(hero),
        need = roles->getRoleQualityData(hero->Quality + (hero->isOwn ? 1 : 0))->Need;
    // An owned hero with all its stars has nothing left to collect for, so the bar goes.
    HeroViews::Show(NumSlider, !hero->isOwn || hero->Quality < HeroData::kTopQuality);
    NumSlider->SetValue(HeroViews::Share(held, need));
    NumInfo->text = std::to_string(held) + "/" + std::to_string(need);
    BackGround->SetOn(!hero->isOwn);
    // At least one fragment is asked for, so a need of 0 with none held does not raise the hint.
    CallHeroHintImg->SetOn(!hero->isOwn && held >= std::max(1, need));
}

void _RolesModelInfo::Show(const Shared<HeroData>& hero) {
    Tag->sprite = UIGameManager::Instance()->Tags[hero->AttackType];
    Name->text = hero->RoleName;
    Level->text = HeroViews::LevelText(hero->Level);
    PanelBase::SetShowStar(Star, RoleDataManager::Instance()->ProgressOf(hero)->Quality);
}

void HeroInfoUI::Show(const Shared<HeroData>& hero) {
    Heading->Show(hero);
    Race->text = UIGameManager::Instance()->RaceName[hero->Species];
    GetDifficulty->text = UIGameManager::GetRoleQuality(hero->Rarity);
    // Reads the name of the sprite that Heading->Show has just set, so the heading must be filled
    // first.
    fightType->text = Heading->Tag->sprite->name;
    heroBg->text = hero->Describe;
    List<Shared<SkillData>> skills;
    for (int place = 0; place < heroSkillIcon.Count(); place++)
        skills.push_back(RoleDataManager::Instance()->getRoleSkill(hero, place));
    ShowSkills(skills);
}

// The list is kept because PointDownShowSkill looks up its slot in it. It must hold a skill for
// each icon, as neither method checks for a missing one.
void HeroInfoUI::ShowSkills(const List<Shared<SkillData>>& skills) {
    skill = skills;
    for (int i = 0; i < heroSkillIcon.Count(); i++)
        heroSkillIcon[i]->sprite = UIGameManager::GetSprite(skill[i]->Icon);
}

void HeroInfoUI::PointDownShowSkill(int slot) {
    ShowSkillInfo->text =
        "<b>" + skill[slot]->Name + "</b>\n" + skill[slot]->Describe + HeroViews::SkillFoot(*skill[slot]);
    SkillDesPatent->SetOn(true);
}

// Each showing starts from the front, whatever way the last model was left turned.
void ModelStand::OnShown() { Pivot->SetLocalAngles({}); }

void ModelStand::OnDrag(const Touch& touch) {
    constexpr float kDegreesPerPixel = 0.6f;
    // The drag is subtracted, so 50 pixels to the right turn the pivot by -30 degrees.
    Pivot->SetLocalAngles({0, Pivot->LocalAngles().y - touch.delta.x * kDegreesPerPixel, 0});
}

void CameraPan::OnLateFrame() {
    Vec3 place = Owner().LocalPosition();
    // The remainder brings the angle into -180 to 180, so a small turn to either side gives a
    // small shift. With 10 units per degree, 20 degrees give -200 and 340 count as -20 and give
    // 200; without it 340 would give -3400.
    place.x = -std::remainder(EffectCamera->LocalAngles().y, 360.0f) * unitsPerDegree;
    Owner().SetLocalPosition(place);
}
