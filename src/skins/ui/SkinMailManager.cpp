/*
 * Shows one form of a hero with its stats and changed skills, and lets the player buy, wear or try
 * it. The choice lives in the static ShowSkinRole and CurSkin, which the strip, the arrows and
 * _OnEnable set through ChooseForm. Draw then repaints the strip, the form and the buttons from
 * that choice, so ShowSkinRole must be set before it runs. Ownership and wear are judged against
 * the hero's row in the roster, which HeroOf finds for any form.
 */
#include "skins/ui/SkinMailManager.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ShownHero.h"
#include "heroes/SkillDataManager.h"
#include "heroes/SkinDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/SkillData.h"
#include "heroes/ui/SkillRow.h"
#include "items/Deals.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/PriceMark.h"
#include "shell/UIGameManager.h"
#include "skins/SkinOffers.h"

FIELDS(ShowSkinUI) {
    FIELD(RoleStars);
    FIELD(RoleModel);
    FIELD(AttackTypeIcon);
    FIELD(SkinName);
    FIELD(RoleName);
    FIELD(RoleLevel);
    FIELD(RoleHp);
    FIELD(PhyAttack);
    FIELD(PhyDes);
    FIELD(EnergyDes);
    FIELD(Dodge);
    FIELD(Crit);
    FIELD(SkinEffect);
}
FIELDS(SkinRoleUI, Component) {
    FIELD(SkinRoleIcon);
    FIELD(SkinRoleMask);
    FIELD(SkinRoleHighLight);
}
FIELDS(SkinMailManager, BasePanel<SkinMailManager>) {
    FIELD(showSkinUI);
    FIELD(ChangeBtn);
    FIELD(SkinQyality);
    FIELD(BtnBuySkin);
    FIELD(BtnEqumentSkin);
    FIELD(HaveEqupmentSkin);
    FIELD(HaveNotSkin);
    FIELD(btnBuySkinForKestor);
    FIELD(tipForNyrzel);
    FIELD(SkinSkillUIList);
    FIELD(SkillDes);
    FIELD(SkinRoleParent);
    FIELD(SkinRoleItem);
    FIELD(RoleShow);
    FIELD(MoveStartValue);
    FIELD(MoveEndValue);
    FIELD(Duration);
    OPERATION(ChangeShowRoleSkin);
    OPERATION(ClickBuySkin);
    OPERATION(ClickBuySkinForKestor);
    OPERATION(ClickEqupmentSkin);
    OPERATION(ShowSkinSkill);
    OPERATION(OnPointDowm);
    OPERATION(OnPonitUp);
    OPERATION(ClickHideRoleList);
}

// Every form of a hero shares its BaseID, so a skin leads back to the roster's row. The RoleID of
// that row is the form being worn.
static Shared<HeroData> HeroOf(const HeroData& form) {
    return RoleDataManager::Instance()->FindRoleInRolelist(form.BaseID());
}
// Place 0 is the hero's plain form; higher places are skins.
static int PlaceOf(const Shared<HeroData>& form) { return UIGameManager::FindSkinPos(form, form->RoleID); }
static Shared<SkillData> SkillOf(int id) { return SkillDataManager::Instance()->GetSkillBaseInfo(id); }

void SkinMailManager::Draw() {
    // Takes the preview anew at the same place, as a purchase or a change of wear may have altered
    // the hero since the last one.
    ChooseForm(HeroOf(*ShowSkinRole), CurSkin);
    DrawStrip();
    DrawForm(ShowSkinRole);
    SetBtnActive(ShowSkinRole);
}

// ---- The strip of heroes

static Rows<HeroData> Dressed() { return RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleSkin); }

/// Without a form of a hero of the strip, it starts on the first hero.
void SkinMailManager::_OnEnable() {
    const Rows<HeroData> heroes = Dressed();
    const int asked = ShowSkinRole ? heroes.IndexOf(HeroOf(*ShowSkinRole)) : -1,
              position = std::max(asked, 0);
    // The flags count only if the hero was found in the strip; otherwise the place of the asked
    // form would be applied to another hero. With the worn skin at place 2 and the asked one at 1,
    // a flag opens the mall at 1, no flag at 2.
    const bool formAsked = asked >= 0 && (IsFromHeroPanel || IsFromHeroShowPanel);
    ChooseForm(heroes[position], PlaceOf(formAsked ? ShowSkinRole : heroes[position]));
    // Each flag serves one opening; left set, it would steer the next one too.
    IsFromHeroPanel = IsFromHeroShowPanel = false;
    ScrollTo(position);
}

// A panel closed in mid-press may get no release, and the skill note would still be up at the next
// opening.
void SkinMailManager::_OnDisable() { OnPonitUp(); }

/// The cells need their places first.
void SkinMailManager::ScrollTo(int position) {
    DrawStrip();
    Layout::ArrangeNow(*SkinRoleParent);
    // Measured against the last index: of five cells, position 2 is 2 out of 4, the middle of the
    // strip.
    SkinRoleParent->GetAbove<ScrollView>()->SetPlace(
        {HeroViews::Share(position, SkinRoleUIList.Count() - 1), 1});
}

void SkinMailManager::DrawStrip() {
    const Rows<HeroData> heroes = Dressed();
    HeroViews::ShowRecords(SkinRoleUIList, heroes, SkinRoleItem, SkinRoleParent, "SkinRole_",
                           Weak(this, [this](Shared<HeroData> hero) {
                               // The row is the roster's own, so a click on a hero starts on the
                               // form it wears.
                               ChooseForm(hero, PlaceOf(hero));
                               Draw();
                           }));
    for (int i = 0; i < heroes.Count(); i++) {
        SkinRoleUIList[i]->SkinRoleIcon->sprite = UIGameManager::RoleIcon[heroes[i]->RoleIcon];
        SkinRoleUIList[i]->SkinRoleMask->SetOn(!heroes[i]->isOwn);
        // ShowSkinRole is a preview and not a roster row, so it is led back to its hero before the
        // two are compared.
        SkinRoleUIList[i]->SkinRoleHighLight->SetOn(heroes[i] == HeroOf(*ShowSkinRole));
    }
}

void SkinMailManager::ClickHideRoleList(Ref<Object> arrow) {
    // Stops a slide still under way, or a quick second click would leave two tweens pulling the
    // strip to different heights.
    Tween::KillAll(RoleShow.Get());
    Tween::MoveLocalY(RoleShow, IsDown ? MoveEndValue : MoveStartValue, Duration);
    arrow->SetLocalAngles(arrow->LocalAngles() + Vec3{0, 0, IsDown ? 180.0f : -180.0f});
    // Flipped last, because the slide and the arrow's half turn both depend on the old value.
    IsDown = !IsDown;
}

// ---- The form on show

void SkinMailManager::ChangeShowRoleSkin(Ref<Object> arrow) {
    // Any arrow not named "Right" steps back. With three skins, "Right" at place 2 gives 3 and the
    // other arrow at 0 gives -1; both are refused below.
    const int place = CurSkin + (arrow->Name() == "Right" ? 1 : -1);
    if (!ShowSkinRole->skins.HasIndex(place)) return;
    ChooseForm(HeroOf(*ShowSkinRole), place);
    Draw();
}

// Sets both statics together, since ClickEqupmentSkin checks ownership on the one and wears by the
// other.
void SkinMailManager::ChooseForm(Shared<HeroData> hero, int place) {
    ShowSkinRole = RoleDataManager::Instance()->PreviewSkin(hero, place);
    CurSkin = place;
}

void SkinMailManager::DrawForm(const Shared<HeroData>& form) {
    using HeroViews::RoundedText;
    const FightAttribute stats =
        RoleDataManager::Instance()->getRoleAttribute(form, form->Level, form->Quality);
    // The bonus is only text behind the figures: a share of 0.1 adds a red "+(10%)" to life,
    // attack and both defences. Dodge and crit go without it, and no figure is raised here.
    std::string bonus;
    if (UIGameManager::IsHaveSkinBouns(form->RoleID))
        bonus = "<color=red>+(" +
                NumberText(SkinDataManager::Instance()->getSkinFulllAttributeBonus(form->RoleID) * 100) +
                "%)</color>";
    ShowSkinUI& ui = showSkinUI;
    ItemGrid::ShowFramed(ui.AttackTypeIcon, form->RoleID);
    ui.RoleName->text = form->RoleName;
    ui.SkinName->text = form->BackIcon;
    ui.RoleLevel->text = NumberText(form->Level);
    ui.RoleHp->text = RoundedText(stats.HP) + bonus;
    ui.PhyAttack->text = RoundedText(stats.Attack) + bonus;
    ui.PhyDes->text = RoundedText(stats.PhysicsDefense) + bonus;
    ui.EnergyDes->text = RoundedText(stats.MagicDefense) + bonus;
    ui.Dodge->text = RoundedText(stats.Dodge);
    ui.Crit->text = RoundedText(stats.CritChance);
    SetShowStar(ui.RoleStars, form->Quality);
    HeroViews::ShowModel(ui.RoleModel, *form);

    const int place = PlaceOf(form);
    // The arrows vanish at the ends: at place 0 of three only the next one shows, at place 2 only
    // the one before.
    HeroViews::Show(ChangeBtn[0], form->skins.HasIndex(place + 1));
    HeroViews::Show(ChangeBtn[1], place > 0);
    ui.SkinEffect->Owner().Parent()->SetOn(place > 0);
    if (place > 0) ShowChangedSkills(*form);
}

void SkinMailManager::ShowChangedSkills(const HeroData& form) {
    const List<SpritePtr>& marks = UIGameManager::Instance()->SpriteOfAttackType;
    // The comparison is with the plain form by BaseID. The roster's row would not do, since it may
    // be wearing a skin and its skills would then be that skin's.
    SkinSkillList = UIGameManager::GetSkinDiffentSkill(
        RoleDataManager::Instance()->FindRoleNotClone(form.BaseID())->SkillBox, form.SkillBox);
    showSkinUI.SkinEffect->text = "Skill change" + NumberText(SkinSkillList.Count());
    // The rows are a fixed set. With two changed skills, rows 0 and 1 are filled and the others
    // hidden, and SkinSkillList keeps the ids for OnPointDowm.
    for (int i = 0; i < SkinSkillUIList.Count(); i++) {
        Ref<_Skill> row = SkinSkillUIList[i];
        HeroViews::Show(row, SkinSkillList.HasIndex(i));
        if (!SkinSkillList.HasIndex(i)) continue;
        auto skill = SkillOf(SkinSkillList[i]);
        row->SkillName->text = skill->Name;
        row->SkillIcon->sprite = UIGameManager::GetSprite(skill->Icon);
        row->SkillType->text = UIGameManager::ShowSkillType(skill->SkillType);
        // An attack type without a picture hides the mark, so the index is tested before the
        // sprite is taken.
        HeroViews::Show(row->AttackType, marks.HasIndex(skill->AttackType));
        if (marks.HasIndex(skill->AttackType)) row->AttackType->sprite = marks[skill->AttackType];
    }
}

// The argument is a row and not a skill id; it indexes the list that ShowChangedSkills filled
// last, so that row must be on show.
void SkinMailManager::OnPointDowm(int skillIndex) {
    constexpr float kRowStep = 60;
    auto skill = SkillOf(SkinSkillList[skillIndex]);
    std::string text = skill->Name + "\n" + skill->Describe + "\n";
    if (skill->SkillType != SkillData::kPassiveType)
        text += "<color=red>Cooling time" + NumberText(skill->CD) + "秒</color>";
    SkillDes->Find("SkillDes")->Get<Label>()->text = text;
    SkillDes->SetOn(true);
    // The note follows the pressed row: row 0 puts it at 60, row 1 at 0, row 2 at -60, while x
    // stays as it was.
    SkillDes->GetBox()->SetAnchoredPosition(
        {SkillDes->GetBox()->AnchoredPosition().x, kRowStep * static_cast<float>(1 - skillIndex)});
}

// ---- Buying and wearing

void SkinMailManager::SetBtnActive(const Shared<HeroData>& form) {
    auto hero = HeroOf(*form);
    const int id = form->RoleID, price = UIGameManager::GetSkinMoney(form);
    // A worn form never counts as missing, even for a hero not yet owned. An unowned skin that
    // isn't worn is missing and can lead to a buy button; an owned one leads to the equip button.
    const bool worn = id == hero->RoleID, missing = !worn && !form->isOwn;
    HaveEqupmentSkin->SetOn(worn && hero->isOwn);
    HaveNotSkin->SetOn(!missing && !hero->isOwn);
    BtnEqumentSkin->SetOn(!worn && !missing);
    tipForNyrzel->SetOn(missing && id == HeroIds::kNyrzelSkin);
    btnBuySkinForKestor->SetOn(missing && id == HeroIds::kKestorSkin);
    // A price of -1 means there is no sale here. The test on BaseID rules out all forms of that
    // hero, not just one.
    BtnBuySkin->SetOn(missing && price != -1 && hero->BaseID() != HeroIds::kDravik);
    // The label is found by position, so the order of the button's children matters.
    Ref<Label> priceText = BtnBuySkin->Child(1)->GetBelow<Label>(true);
    priceText->text = NumberText(price);
    PriceMark::Set(priceText, AllItems::Diamond, price);
    // Rarity counts from 1, so rarity 2 lights badge 1. Ids below kFirstSkin are plain heroes and
    // light none.
    for (int i = 0; i < SkinQyality.Count(); i++)
        SkinQyality[i]->SetOn(id >= HeroIds::kFirstSkin && form->SkinRarity == i + 1);
}

void SkinMailManager::ClickBuySkin() { Deals::Buy(SkinOffers::Form(ShowSkinRole)); }

void SkinMailManager::ClickBuySkinForKestor() { Deals::Buy(SkinOffers::KestorForm(ShowSkinRole)); }

void SkinMailManager::ClickEqupmentSkin() {
    auto hero = HeroOf(*ShowSkinRole);
    // The skin takes the hero's place in the roster, so it would bring a missing hero for nothing.
    if (!hero->isOwn || !ShowSkinRole->isOwn) return;
    ShownHero::onPanel = SkinDataManager::Wear(hero, CurSkin);
    UIGameManager::ShowPower(ShowSkinRole);
}

void SkinMailManager::ShowSkinSkill() {
    UIGameManager::Instance()->EnterSkillShow(ShowSkinRole, CurrentPanelName);
}
