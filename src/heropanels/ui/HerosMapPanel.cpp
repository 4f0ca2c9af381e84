/*
 * Shows heroes in a gallery filtered by tab, and one tapped hero with its looks in a showcase. The
 * gallery keeps its filtered rows in the static newList, and a tap writes the record to
 * HeroShowManager::role before the showcase opens, whose arrows then walk that same list. Inside
 * the showcase a change of hero or look goes through ClickShowSkin, which sets CurSkin and then
 * draws. Draw dereferences both role and CurSkin, so neither may be null by then.
 */
#include "heropanels/ui/HerosMapPanel.h"

#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heropanels/ui/GetHeroWindowManager.h"
#include "heropanels/ui/HeroWays.h"
#include "heropanels/ui/fragments/HerosDebrisPanelManager.h"
#include "items/shop/ShopTab.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/DoSth.h"
#include "skins/ui/SkinMailManager.h"

FIELDS(HerosMapPanel, BasePanel<HerosMapPanel>) {
    FIELD(BPCell);
    FIELD(ParentNode);
    FIELD(NoHeroes);
    FIELD(Vacancies);
    FIELD(Panel);
    FIELD(newRoleSp);
    FIELD(newSkinSp);
    OPERATION(BtnSelectPanel);
}
FIELDS(HeroShowManager, BasePanel<HeroShowManager>) {
    FIELD(Model);
    FIELD(HeroShowItem);
    FIELD(HeroShowItemParent);
    FIELD(BtnBuySkin);
    FIELD(RolesInfo);
    FIELD(RoleName);
    FIELD(CurSkinIsHave);
    FIELD(GetWay);
    FIELD(SkinQyality);
    OPERATION(ClickCangerRole);
    OPERATION(BtnOfShowGetWay);
    OPERATION(BtnOfShowSKill);
    OPERATION(BtnOfShowSKillScene);
}

// The tabs between these two double as the attack type that Draw filters by, so their order is
// tied to those values.
static constexpr int kOwnedTab = 0, kAllTab = 4;
static constexpr int kNewestHero = 5042;
static constexpr int kRow = 7;                  ///< portraits side by side
static constexpr float ScaleDelayTime = 0.02f;  ///< between two portraits popping in

// ---- the gallery

void HerosMapPanel::_OnEnable() {
    roleList = RoleDataManager::Instance()->getShowRoleList();
    // Reading and clearing the flag in one step makes the return to the tab of all heroes happen
    // once per request; otherwise the last tab stays chosen.
    if (std::exchange(IsNeedUpdate, false)) BtnSelectPanel(kAllTab);
}

/// The way to the summons.
void HerosMapPanel::DoThingsWhenJump(PanelName) { ShopTab::OnShow(ShopTab::SummonTab); }

/// Its portraits pop in one after the other.
void HerosMapPanel::BtnSelectPanel(int tab) {
    tab_ = tab;
    // The cells are filled while their parent is off and come on together, once Draw has set the
    // delay of each.
    ParentNode->SetOn(false);
    Draw();
    ParentNode->SetOn(true);
    ParentNode->GetAbove<ScrollView>()->ScrollToTop();
}

void HerosMapPanel::Draw() {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    // Ownership is written into the records first, because the mask over each portrait below is
    // taken from isOwn.
    for (const auto& hero : roleList) hero->isOwn = roles->CheckRoleOwnOrNot(hero);
    // The tab's number is also the value looked for: tab 2 asks for RoleAttackType 2. The tab of
    // all heroes skips the filter.
    const AttributeEnum filter = tab_ == kOwnedTab ? AttributeEnum::RoleIsOwn : AttributeEnum::RoleAttackType;
    newList = tab_ == kAllTab ? roleList : roles->ScreenShowRole(roleList, filter, tab_);
    for (int i = 0; i < Panel.Count(); i++) Panel[i]->SetOn(i == tab_);
    // The hint still shows with exactly 7 owned heroes and goes at the eighth, while the frames go
    // as soon as the heroes are as many as the frames.
    NoHeroes->SetOn(tab_ == kOwnedTab && newList.Count() <= kRow);
    Vacancies->SetOn(tab_ == kOwnedTab && newList.Count() < Vacancies->ChildCount());
    // Must precede the loop below, which relies on one cell in MapHeroInfo for each record, at the
    // same index.
    HeroViews::ShowRecords(MapHeroInfo, newList, BPCell, ParentNode, "Cell",
                           Weak(this, [this](const Shared<HeroData>& hero) {
                               HeroShowManager::role = hero;
                               ShowPanel(PanelName::HeroShowPanel);
                           }));
    for (int i = 0; i < newList.Count(); i++) {
        const HeroData& hero = *newList[i];
        _MapHeroInfo& cell = *MapHeroInfo[i];
        cell.Icon->sprite = UIGameManager::RoleIcon[hero.RoleIcon];
        // The delay grows with the position in the tab: the first portrait starts at once, the
        // eleventh (i = 10) after 0.2.
        cell.Icon->Owner().Get<DoSth>()->ScaleDelay = static_cast<float>(i) * ScaleDelayTime;
        cell.Name->text = hero.RoleName;
        cell.MaskImg->SetOn(!hero.isOwn);
        cell.New->sprite = hero.RoleID == HeroIds::kDravik ? newSkinSp : newRoleSp;
        HeroViews::Show(cell.New, HeroIds::IsOneOf(hero.RoleID, {HeroIds::kDravik, kNewestHero}));
    }
}

// ---- the showcase

void HeroShowManager::ClickShowSkin(int i) {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    // Taken before CurSkin is replaced, and 0 while no look has been shown yet. It serves the log
    // only: the same look is drawn again all the same.
    const int shown = CurSkin ? CurSkin->RoleID : 0;
    SkinMailManager::CurSkin = i;
    SkinMailManager::ShowSkinRole = CurSkin = roles->PreviewSkin(roles->FindRoleInRolelist(role), i);
    if (CurSkin->RoleID == shown) MDebug::Log("角色重复");
    Draw();
}

void HeroShowManager::Draw() {
    // Place 0 is the hero's basic look; the highlight, the ownership text and the rarity badges
    // below depend on this.
    const int place = role->skins.IndexOf(CurSkin->RoleID);
    HeroViews::ShowCells(HeroShowUIList, role->skins.Count(), HeroShowItem, HeroShowItemParent, "HeroShow_",
                         Weak(this, [this](int i) { ClickShowSkin(i); }));
    for (int i = 0; i < role->skins.Count(); i++) {
        HeroShowUIList[i]->Icon->sprite = UIGameManager::GetSprite(role->skins[i], true);
        HeroShowUIList[i]->HighLight->SetOn(i == place);
    }
    // The basic look counts as one of the skins, so a count of 1 leaves none to buy.
    BtnBuySkin->SetOn(role->skins.Count() != 1);
    RoleName->text = role->RoleName;
    HeroViews::ShowModel(Model, *CurSkin);
    RolesInfo->Show(CurSkin);
    RolesInfo->Heading->Name->text = CurSkin->BackIcon;
    SetSkillInfo(CurSkin);
    // The basic look belongs to whoever owns the hero, while a skin carries its own flag.
    const bool owned = place == 0 ? RoleDataManager::Instance()->CheckRoleOwnOrNot(role) : CurSkin->isOwn;
    CurSkinIsHave->text = owned ? "Already owned" : "none obtained";
    GetWay->text = CanBeSummoned() ? "Summon" : "How to get";
    // Rarity starts at 1 and the list at 0, so a skin of rarity 2 lights SkinQyality[1]. The basic
    // look lights none.
    for (int mark = 0; mark < SkinQyality.Count(); mark++)
        SkinQyality[mark]->SetOn(place > 0 && CurSkin->SkinRarity == mark + 1);
}

void HeroShowManager::SetSkillInfo(const Shared<HeroData>& look) {
    auto skill = RoleDataManager::Instance()->getRoleSkills(look);
    // The passive trades places with the last skill, so that it is shown last. The list must not
    // be empty.
    std::swap(skill[HeroData::kPassiveSlot], skill.back());
    RolesInfo->ShowSkills(skill);
}

void HeroShowManager::ClickCangerRole(int step) {
    const Rows<HeroData>& saveRoleList = HerosMapPanel::newList;
    if (saveRoleList.empty()) return;
    // Adding the count keeps the sum from going negative on a step back: with 10 heroes, from 0 by
    // -1 gives 9 % 10 = 9, and from 9 by +1 gives 20 % 10 = 0.
    role = saveRoleList[(saveRoleList.IndexOf(role) + step + saveRoleList.Count()) % saveRoleList.Count()];
    ClickShowSkin(0);
}

bool HeroShowManager::CanBeSummoned() const {
    // Heroes with a way of their own are ruled out, so the label never says "Summon" for one that
    // BtnOfShowGetWay sends elsewhere.
    return !HeroIds::IsOneOf(role->BaseID(), {HeroIds::kZirel, HeroIds::kQuorlen}) &&
           !HeroIds::IsCapsuleHero(role->BaseID()) && !RoleDataManager::Instance()->CheckRoleOwnOrNot(role) &&
           RoleDataManager::Instance()->CanBeCompound(role);
}

void HeroShowManager::BtnOfShowGetWay() {
    int id = role->BaseID();
    if (id == HeroIds::kZirel) {
        ShowPanel(PanelName::ZiRelMainPanel);
    } else if (id == HeroIds::kQuorlen) {
        if (RoleDataManager::Instance()->IsOwnRole(id))
            ShowPanel(PanelName::QuorlenMainPanel);
        else
            HeroWays::ToQuorlenOffer(*this);
    } else if (HeroIds::IsCapsuleHero(id)) {
        HeroWays::ToCapsuleHero(*this, id);
    } else if (CanBeSummoned()) {
        CallHeroPanelManager::role = role;
        ShowPanel(PanelName::CallHero_Window);
    } else {
        // Owned heroes without a way of their own end here too, since CanBeSummoned refuses them.
        HerosDebrisPanelManager::role = role;
        ShowPanel(PanelName::HerosDebris_Window);
    }
}

void HeroShowManager::BtnOfShowSKill() {
    SendPageJumpManager::Instance()->SendPageJump("试玩场景");
    UIGameManager::Instance()->EnterSkillShow(CurSkin, CurrentPanelName);
}

void HeroShowManager::BtnOfShowSKillScene() {
    // The flags are static and outlive this panel, so both are written, not just the one that
    // becomes true.
    SkinMailManager::IsFromOtnerPanel = false;
    SkinMailManager::IsFromHeroShowPanel = true;
    ShowPanel(PanelName::SkinMallPanel);
}
