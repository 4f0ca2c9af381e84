/*
 * Lists the forms of the current hero, previews one on the stand and offers to buy, wear or raise
 * it. Two heroes are in play: HerosPanelManager::role is the one worn,
 * SkinMailManager::ShowSkinRole the one previewed. Preview sets the second, and Draw and the buy
 * and equip buttons read it, so a preview must exist before they run.
 */
#include "heropanels/ui/tabs/HeroSkinsTab.h"

#include "heroes/RoleDataManager.h"
#include "heroes/SkinDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "items/Deals.h"
#include "items/ui/Cost.h"
#include "items/ui/PriceMark.h"
#include "shell/UIGameManager.h"
#include "skins/SkinGrowth.h"
#include "skins/SkinOffers.h"
#include "skins/ui/SkinMailManager.h"
#include "skins/ui/StrengthenSkinManager.h"
#include "skins/ui/UpgradeSkinPanelManager.h"

FIELDS(SkinUI, Component) {
    FIELD(SkinGo);
    FIELD(SkinIcon);
    FIELD(SkinName);
    FIELD(strengthenLevel);
    FIELD(FulllAttributeBonus);
    FIELD(HighLight);
    FIELD(MaskImg);
    FIELD(UpgradeBtn);
    FIELD(levelInfoRoot);
}
FIELDS(HeroSkinsTab, Component) {
    FIELD(SkinUIList);
    FIELD(SkinQuality);
    FIELD(buySkinButton);
    FIELD(equipSkinButton);
    FIELD(equipedTip);
    FIELD(buySkinButtonForKestor);
    FIELD(tipForNyrzel);
    FIELD(BtnShowSkill);
    FIELD(buySkinPrice);
    OPERATION(ChangeSkin);
    OPERATION(BtnOfBuySkin);
    OPERATION(BtnOfBuySkinKestor);
    OPERATION(BtnOfEquipSkin);
    OPERATION(OnClickOpenUpgradeSkinPanel);
    OPERATION(onClickOpenStrengthSkinPanel);
    OPERATION(BtnOfSkillShow);
}

// With the five stars of levelInfoRoot this puts the last level at 25.
static constexpr int kLevelsPerStar = 5;

// Works for the worn hero and for a preview alike, as each carries the list of forms and its own
// RoleID.
static int PlaceOf(const HeroData& form) { return form.skins.IndexOf(form.RoleID); }

void SkinUI::Show(int id) {
    Ref<SkinDataManager> skins = SkinDataManager::Instance();
    auto form = RoleDataManager::Instance()->FindSkin(id);
    // A form not owned counts as level 0, which leaves all its stars empty.
    int level = form->isOwn ? skins->getSkinLevel(id) : 0;
    SkinIcon->sprite = UIGameManager::GetSprite(id, true);
    SkinName->text = form->BackIcon;
    MaskImg->SetOn(!form->isOwn);
    // The last level follows from the number of stars in the layout, so a star added there also
    // raises the limit of this button.
    UpgradeBtn->SetOn(form->isOwn && level < kLevelsPerStar * levelInfoRoot.Count());
    if (UpgradeBtn->IsOnSelf()) Cost::Promise(UpgradeBtn, SkinGrowth::PriceOfLevel(id));
    strengthenLevel->text = "Reinforcement level:" + std::to_string(level);
    FulllAttributeBonus->text =
        "Battle attribute bonus:" +
        (form->isOwn ? FixedText(skins->getSkinFulllAttributeBonus(id) * 100, 1) + "%" : "0");
    // Each star takes its own five levels out of the total. At level 12 stars 0 and 1 are clamped
    // to 5 and full, star 2 gets 12 - 10 = 2 and fills two fifths, and star 3 gets -3, clamped to
    // 0.
    for (int star = 0; star < levelInfoRoot.Count(); star++)
        levelInfoRoot[star]->fillAmount =
            HeroViews::Share(std::clamp(level - star * kLevelsPerStar, 0, kLevelsPerStar), kLevelsPerStar);
}

void HeroSkinsTab::Draw() {
    const List<int>& SkinIDList = HerosPanelManager::role->skins;
    const Shared<HeroData> preview = SkinMailManager::ShowSkinRole;
    BtnShowSkill->SetOn(SkinIDList.Count() != 1);
    for (int i = 0; i < SkinUIList.Count(); i++) {
        // The layout may have more places than the hero has forms. The spare ones are switched
        // off, and Show is not called for them.
        SkinUIList[i]->SkinGo->SetOn(SkinIDList.HasIndex(i));
        if (SkinIDList.HasIndex(i)) SkinUIList[i]->Show(SkinIDList[i]);
        // The highlight marks the previewed form, which need not be the worn one.
        SkinUIList[i]->HighLight->SetOn(i == PlaceOf(*preview));
    }
    HeroViews::ShowModel(HerosPanelManager::Instance()->Model, *preview);
    ShowRoleSkinQuality(preview);
}

// Sets the preview without drawing it, unlike ChangeSkin, so the caller still has to call Draw.
void HeroSkinsTab::ShowWorn() { Preview(PlaceOf(*HerosPanelManager::role)); }

void HeroSkinsTab::ChangeSkin(int skinIndex) {
    Preview(skinIndex);
    Draw();
}

// The place is an index into the hero's skins. The two flags are opposites and are set together,
// so a value left from another panel does not survive.
void HeroSkinsTab::Preview(int skinIndex) {
    SkinMailManager::ShowSkinRole =
        RoleDataManager::Instance()->PreviewSkin(HerosPanelManager::role, skinIndex);
    SkinMailManager::CurSkin = skinIndex;
    SkinMailManager::IsFromOtnerPanel = false;
    SkinMailManager::IsFromHeroPanel = true;
}

void HeroSkinsTab::ShowRoleSkinQuality(const Shared<HeroData>& skinRole) {
    // Rarity counts from 1 and the badges from 0, so rarity 3 lights badge 2. A form below
    // kFirstSkin gets no badge.
    for (int i = 0; i < SkinQuality.Count(); i++)
        SkinQuality[i]->SetOn(skinRole->RoleID >= HeroIds::kFirstSkin && skinRole->SkinRarity == i + 1);
    UpdateBuySkinButton(skinRole);
}

void HeroSkinsTab::UpdateBuySkinButton(const Shared<HeroData>& skinRole) {
    int form = skinRole->RoleID, price = UIGameManager::GetSkinMoney(skinRole);
    // A form is either worn, owned but not worn, or missing. The buttons below rest on these three
    // cases, which exclude one another.
    bool worn = form == HerosPanelManager::role->RoleID, missing = !worn && !skinRole->isOwn;
    // These forms get no buy button even when missing; only kNyrzelSkin has a tip in its place.
    bool earned = form == HeroIds::kNyrzelSkin ||
                  HeroIds::IsOneOf(skinRole->BaseID(), {HeroIds::kZirel, HeroIds::kDravik});
    equipedTip->SetOn(worn);
    equipSkinButton->SetOn(!worn && !missing);
    tipForNyrzel->SetOn(missing && form == HeroIds::kNyrzelSkin);
    buySkinButtonForKestor->SetOn(missing && form == HeroIds::kKestorSkin);
    // The Kestor form has its own button above, so at most one buy button is on. A price of 0 also
    // hides this one.
    buySkinButton->SetOn(missing && !earned && form != HeroIds::kKestorSkin && price > 0);
    buySkinPrice->text = std::to_string(price);
    PriceMark::Set(buySkinPrice, AllItems::Diamond, price);
}

void HeroSkinsTab::BtnOfBuySkin() { Deals::Buy(SkinOffers::Form(SkinMailManager::ShowSkinRole)); }

void HeroSkinsTab::BtnOfBuySkinKestor() { Deals::Buy(SkinOffers::KestorForm(SkinMailManager::ShowSkinRole)); }

void HeroSkinsTab::BtnOfEquipSkin() {
    // The returned hero replaces the shared one, so later reads see the new form. The place comes
    // from the preview's list, which is why the preview must belong to this hero.
    HerosPanelManager::role =
        SkinDataManager::Wear(HerosPanelManager::role, PlaceOf(*SkinMailManager::ShowSkinRole));
    UIGameManager::ShowPower(HerosPanelManager::role);
}

// The index is a place in the hero's skins, not a form id. The id is handed over before the window
// opens.
void HeroSkinsTab::OnClickOpenUpgradeSkinPanel(int index) {
    UpgradeSkinPanelManager::OnShow(HerosPanelManager::role->skins[index]);
    HerosPanelManager::Instance()->ShowPanel(PanelName::UpgradeSkinPanel_Window);
}

void HeroSkinsTab::onClickOpenStrengthSkinPanel(int index) {
    // This window takes its form from a static field, which must be set before ShowPanel.
    StrengthenSkinManager::CurrentSkinID = HerosPanelManager::role->skins[index];
    HerosPanelManager::Instance()->ShowPanel(PanelName::StrengthenSkinPanel_Window);
}

void HeroSkinsTab::BtnOfSkillShow() {
    UIGameManager::Instance()->EnterSkillShow(HerosPanelManager::role, PanelName::HerosPanel);
}
