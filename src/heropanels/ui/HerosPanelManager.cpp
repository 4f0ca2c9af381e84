/*
 * Draws one hero with its gear, power and model, and sends the player on to the windows where it
 * grows. The static role is the hero that nearly everything here works on, and buttons usually
 * copy it into the static of the next window before opening that. Draw first replaces role by the
 * roster's present record, then refreshes the parts that belong to the open tab. The red dots come
 * from static checks that other code can ask about any hero; SetRedPoint applies them to the hero
 * shown.
 */
#include "heropanels/ui/HerosPanelManager.h"

#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "equipment/ui/_Equipment.h"
#include "gear/runes/ui/BlessPanelManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/ui/HeroViews.h"
#include "heropanels/ui/HeroWays.h"
#include "heropanels/ui/fragments/HerosDebrisPanelManager.h"
#include "heropanels/ui/growth/CapsuleUpgrade.h"
#include "heropanels/ui/growth/HeroBreakManager.h"
#include "heropanels/ui/growth/HerosAdvanceManager.h"
#include "heropanels/ui/tabs/HeroPanelInfoBox.h"
#include "heropanels/ui/tabs/HeroRunesTab.h"
#include "heropanels/ui/tabs/HeroSkillsTab.h"
#include "heropanels/ui/tabs/HeroSkinsTab.h"
#include "heropanels/ui/tabs/TiesUI.h"
#include "hub/TeamDots.h"
#include "hub/TutorialStepAnaly.h"
#include "items/Deals.h"
#include "items/ItemDataManager.h"
#include "items/Shortage.h"
#include "modes/ui/DravikFusePanel.h"
#include "modes/ui/ZiRelCompoundManager.h"
#include "recharge/Offers.h"
#include "recharge/ui/AdsUseChipManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "skins/SkinOffers.h"

FIELDS(HerosPanelManager, BasePanel<HerosPanelManager>) {
    FIELD(Model);
    FIELD(rolePower);
    FIELD(ZecterName);
    FIELD(Equipmens);
    FIELD(Zecter);
    FIELD(equipmentRedDot);
    FIELD(zecterRedDot);
    FIELD(expPanelRedDot);
    FIELD(Panel);
    FIELD(Info);
    FIELD(Skills);
    FIELD(Runes);
    FIELD(Skins);
    FIELD(tiesUIBox);
    FIELD(tiesLock);
    OPERATION(BtnOfSelectPanel);
    OPERATION(BtnChangeRole);
    OPERATION(BtnOfEquipment);
    OPERATION(BtnOfZecter);
    OPERATION(BtnOfEquipBless);
    OPERATION(BtnOfAddExp);
    OPERATION(BtnOFOKTLevel);
    OPERATION(OpenAdsChipWindow);
    OPERATION(BtnOfOpenSixtyGift);
    OPERATION(ShowRoleQualityUp);
    OPERATION(BtnOfHeroBreak);
    OPERATION(BtnOfSpecial);
    OPERATION(ChoiceHeroDes);
    OPERATION(GoToUniversalDebrisPanel);
    OPERATION(BtnOfTestAdvance);
    OPERATION(BtnOfTestMaxLevel);
    OPERATION(BtnOfTestAddTiesMatrial);
    OPERATION(BtnOfTestSkillUpgrade);
    OPERATION(BtnOfAddKestorDebris);
    OPERATION(CreatRandomChip);
    OPERATION(CreatUniversalDebris);
}

namespace {
// The values index Panel and arrive from the layout as plain numbers in BtnOfSelectPanel, so the
// order must agree with both.
enum Tab { kInfoTab, kSkillsTab, kRunesTab, kSkinsTab, kTiesTab };
// The tip in BtnOfSelectPanel spells out this level in its text, so change the two together.
constexpr int kLevelOfTies = 30;
}  // namespace

// ---- showing

void HerosPanelManager::_OnEnable() {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    // Relies on the player owning at least one hero, for front() needs a list that isn't empty.
    if (!role) role = roles->ScreenRole(AttributeEnum::RoleIsOwn).front();
    tab_ = kInfoTab;
    Info->AskForVideo();
    if (role->IsNewRole) roles->SetHeroNew(role, false);
}

void HerosPanelManager::Draw() {
    role =
        RoleDataManager::Instance()->FindRoleInRolelist(role);  // another record once it has changed its form
    // Cells and the hero's equipment share the slot index, so the hero needs an entry for each
    // cell of the layout.
    for (int slot = 0; slot < Equipmens.Count(); slot++) Equipmens[slot]->Show(role->Equipments[slot]);
    tiesLock->SetOn(role->Level < kLevelOfTies);
    const auto worn = ZecterDataManager::Instance()->getRoleZecter(role);
    Zecter->Show(worn);
    // Cleared first, because nothing below writes it when no zecter is worn, and the previous
    // hero's text would stay.
    ZecterName->text.clear();
    if (worn) UIGameManager::SetZecNameColor(worn, ZecterName);
    rolePower->text = std::to_string(role->CurrentPower());

    for (int i = 0; i < Panel.Count(); i++) Panel[i]->SetOn(i == tab_);
    // Refreshed on whichever tab is open, unlike the skills, runes and ties, which are updated
    // only while their own page shows.
    Info->Show(role);
    if (tab_ == kSkillsTab) Skills->UpdateSkillBox();
    if (tab_ == kRunesTab) Runes->UpdateBlessBox();
    if (tab_ == kTiesTab) tiesUIBox->UpdateTiesUI();
    // Leaves before the last two lines, which would put the worn form back on the stand.
    if (tab_ == kSkinsTab) return Skins->Draw();  // with the form on the stand that is looked at
    Skins->ShowRoleSkinQuality(role);
    HeroViews::ShowModel(Model, *role);
}

void HerosPanelManager::BtnOfSelectPanel(int ID) {
    // The refusal comes before tab_ changes, so the present page stays open. Level 30 itself
    // passes.
    if (ID == kTiesTab && role->Level < kLevelOfTies) {
        UIGameManager::CreatTips("The character reaches level 30 and opens the fetter system!");
        return;
    }
    tab_ = ID;
    // Done on entering the tab and not in Draw, so that a later redraw keeps the look the player
    // has picked.
    if (ID == kSkinsTab) Skins->ShowWorn();
    Draw();
}

void HerosPanelManager::BtnChangeRole(int num) {
    const auto owned = RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleIsOwn);
    if (owned.Count() < 2) return;
    // The old order is kept as long as it holds the same heroes: with A, B, C in the row, a roster
    // sorted to C, A, B changes nothing. Once a hero is added, the row is taken anew; otherwise
    // the arrows would never reach it.
    if (!std::ranges::is_permutation(owned, row_)) row_ = owned;
    // Wraps at both ends: with 5 heroes, from 0 by -1 gives 4 % 5 = 4, and from 4 by +1 gives 10 %
    // 5 = 0.
    role = row_[(row_.IndexOf(role) + num + row_.Count()) % row_.Count()];
    // Called by hand because the panel is already open: the new hero starts on the info tab and
    // loses its "new" mark. It draws nothing, hence the two calls after it.
    _OnEnable();
    Draw();
    SetRedPoint();
}

PanelName HerosPanelManager::CheckCondition(PanelName name) {
    // At top quality the star window is answered with Null; other names pass through unchanged.
    return name == PanelName::HerosAdvance_Window && role->Quality >= HeroData::kTopQuality ? PanelName::Null
                                                                                            : name;
}

// ---- red dots

bool HerosPanelManager::IsLevelLower(const Role& hero) { return TeamDots::IsLevelLower(hero); }

// With a slot it asks whether a better spare exists for that slot; without one it calls itself
// slot by slot and stops at the first yes.
bool HerosPanelManager::IsEquipLower(const Role& hero, std::optional<int> part) {
    if (part) return EquipmentDataManager::Instance()->BestSpare(hero, *part) != nullptr;
    for (int slot = 0; slot < hero->Equipments.Count(); slot++)
        if (IsEquipLower(hero, slot)) return true;
    return false;
}

bool HerosPanelManager::IsZecterLower(const Role& hero) {
    return ZecterDataManager::Instance()->HaveBestZector(hero);
}

// Without an argument it judges the panel's own hero. If that isn't set either, the answer is
// false and the three checks, which need a hero, don't run.
bool HerosPanelManager::CanShowRedpoint(Role hero) {
    if (!hero) hero = role;
    return hero && (IsLevelLower(hero) || IsEquipLower(hero) || IsZecterLower(hero));
}

void HerosPanelManager::SetRedPoint() {
    for (int slot = 0; slot < equipmentRedDot.Count(); slot++)
        equipmentRedDot[slot]->SetOn(IsEquipLower(role, slot));
    zecterRedDot->SetOn(IsZecterLower(role));
    expPanelRedDot->SetOn(IsLevelLower(role));
}

// ---- gear

void HerosPanelManager::BtnOfEquipment(int i) {
    // The equipment panel gets the hero, the slot and the choice through statics, so they are set
    // before it opens. firstChoice is null when the slot has no dot.
    EquipmentPanelManager::role = role;
    EquipmentPanelManager::SelectedInEquipBox = i;
    // The dot on the slot promises something better: it is chosen already.
    EquipmentPanelManager::firstChoice = EquipmentDataManager::Instance()->BestSpare(role, i);
    ShowPanel(PanelName::EquipmentPanel);
}

void HerosPanelManager::BtnOfZecter() { ShowPanel(PanelName::SpecialEquipmentPanel); }

void HerosPanelManager::BtnOfEquipBless() {
    BlessPanelManager::role = role;
    ShowPanel(PanelName::BlessPanel);
}

// ---- growth

void HerosPanelManager::BtnOfAddExp() {
    // The order decides: the top level stops everything but a tutorial, whose step must still
    // reach a window; capsule heroes have their own window; then chips in stock open the chooser,
    // and an empty stock leads to ways of getting one.
    if (role->Level >= role->MaxLevel() && !TutorialStepAnaly::TutorialPlaying) {
        UIGameManager::CreatTips("The character has reached the maximum level");
    } else if (HeroIds::IsCapsuleHero(role->BaseID())) {
        CapsuleUpgrade::OnShow(role);
        ShowPanel(PanelName::CapsuleLevel_Window);
    } else if (!ItemDataManager::Instance()->ScreenItemList(ItemKind::ExpChip).empty()) {
        ShowPanel(PanelName::ChoiceleveLUpChip_Window);
    } else {
        ShowWaysTo(ChipOfNewestStage());
    }
}

void HerosPanelManager::BtnOFOKTLevel() {
    // Checked before the purchase, so that nobody pays for levels the hero can't take at its
    // present star.
    if (role->Level >= role->MaxLevel()) {
        UIGameManager::CreatTips(
            "The current highest level of the character has been reached, please upgrade the star first!");
        return;
    }
    // The purchase ends later, when the panel may show another hero or the roster may hold another
    // record. So the id is captured and the record looked up afterwards.
    Deals::Buy(Offers::TenLevels(role->BaseID()), [id = role->BaseID()] {
        UIGameManager::ShowPower(RoleDataManager::Instance()->FindRoleInRolelist(id));
    });
}

void HerosPanelManager::OpenAdsChipWindow() {
    AdsUseChipManager::levelRole = role;
    ShowPanel(PanelName::AdsUseChip_Window);
}

void HerosPanelManager::BtnOfOpenSixtyGift() { HeroWays::ToGrowthGift(); }

void HerosPanelManager::ShowRoleQualityUp() {
    if (role->Quality >= HeroData::kTopQuality) {
        UIGameManager::CreatTips("The character has reached the highest star");
        return;
    }
    HerosAdvanceManager::role = role;
    ShowPanel(PanelName::HerosAdvance_Window);
}

void HerosPanelManager::BtnOfHeroBreak() {
    HeroBreakManager::OnShow(role);
    ShowPanel(PanelName::HeroBreakPanel);
}

// Quorlen goes to its own panel and any hero other than Zirel to the fusion panel; the last two
// branches are therefore Zirel's alone, split by whether it has reached top quality.
void HerosPanelManager::BtnOfSpecial() {
    if (role->BaseID() == HeroIds::kQuorlen) {
        ShowPanel(PanelName::QuorlenMainPanel);
    } else if (role->BaseID() != HeroIds::kZirel) {
        DravikFusePanel::OnShow(role->BaseID());
        ShowPanel(PanelName::DravikFusePanel);
    } else if (role->Quality >= HeroData::kTopQuality) {
        ShowPanel(PanelName::ZiRelMainPanel);
    } else {
        // The compound panel is handed one less than the quality: a hero of quality 3 opens it
        // with 2.
        ZiRelCompoundManager::OnShow(role->Quality - 1);
        ShowPanel(PanelName::ZiRelCompoundPanel);
    }
}

void HerosPanelManager::ChoiceHeroDes() {
    HerosDebrisPanelManager::role = role;
    ShowPanel(PanelName::HerosDebris_Window);
}

void HerosPanelManager::GoToUniversalDebrisPanel() {
    // The stock is checked before the hero, so a player without fragments gets the offer whichever
    // hero is shown, and the refusal appears only when there is something to use.
    if (ItemDataManager::Instance()->ScreenItemList(ItemKind::UniversalFragment).empty())
        OfferWay("I haven't got the universal shard yet, \n are you going to buy it?", "more",
                 [] { ShowWaysTo(AllItems::UniversalFragment); });
    else if (UIGameManager::cannotUseUniversalDebris.Contains(role->BaseID()))
        UIGameManager::CreatTips("The hero can't use the universal fragment");
    else
        ShowPanel(PanelName::UniversalDebris_Window);
}

// ---- developer mode

void HerosPanelManager::BtnOfTestAdvance() {
    if (!UIGameManager::AllowTestButton || role->Quality >= HeroData::kTopQuality) return;
    RoleDataManager::Instance()->QualityUp(role);
    HeroWays::ToAdvanceShow(role);
}

void HerosPanelManager::BtnOfTestMaxLevel() {
    if (!UIGameManager::AllowTestButton) return;
    RoleDataManager::Instance()->TestToMaxLevel(role);
}

void HerosPanelManager::BtnOfTestAddTiesMatrial() {
    Deals::GiveForTest({{AllItems::Plasma, 1000, 1}, {AllItems::TieCore, 10000, 1}});
}

void HerosPanelManager::BtnOfTestSkillUpgrade() {
    if (!UIGameManager::AllowTestButton) return;
    // Runs up to and including the captain's slot. Each skill gets kTopLevel calls whatever level
    // it starts from, so SkillLevelUp has to cope with a skill that has nothing left to gain.
    for (int slot = 0; slot <= HeroData::kCaptainSlot; slot++)
        for (int level = 0; level < SkillData::kTopLevel; level++)
            SkillDataManager::Instance()->SkillLevelUp(role, role->OwnSkills[slot]);
}

void HerosPanelManager::BtnOfAddKestorDebris() {
    Deals::GiveForTest({{AllItems::KestorSkinFragment, SkinOffers::kKestorFragments, 1}});
}

void HerosPanelManager::CreatRandomChip() {
    HeroWays::GiveAtRandom(AllItems::JuniorChip, AllItems::UltimateChip, Random::Range(300, 400));
}

void HerosPanelManager::CreatUniversalDebris() {
    // One draw serves both gifts, so the direct rises are given with the same count as the
    // fragments.
    int count = Random::Range(50, 100);
    Deals::GiveForTest({{AllItems::UniversalFragment, count, 1}});
    HeroWays::GiveAtRandom(AllItems::FiveStarDirectRise, AllItems::SixStarDirectRise, count);
}
