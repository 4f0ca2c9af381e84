#include "heropanels/ui/HerosMapPanel.h"

#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heropanels/ui/HeroWays.h"
#include "heropanels/ui/fragments/HerosDebrisPanelManager.h"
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
    FIELD(SkinQyality);
    OPERATION(ClickCangerRole);
    OPERATION(BtnOfShowGetWay);
    OPERATION(BtnOfShowSKill);
    OPERATION(BtnOfShowSKillScene);
}

static constexpr int kOwnedTab = 0, kAllTab = 4;
static constexpr int kNewestHero = 5042;
static constexpr float ScaleDelayTime = 0.02f;  ///< between two portraits popping in

// ---- the gallery

void HerosMapPanel::_OnEnable() {
    roleList = RoleDataManager::Instance()->getShowRoleList();
    if (std::exchange(IsNeedUpdate, false)) BtnSelectPanel(kAllTab);
}

void HerosMapPanel::BtnSelectPanel(int tab) {
    for (int i = 0; i < Panel.Count(); i++) Panel[i]->SetOn(i == tab);
    UpdateBackpack(tab);
}

void HerosMapPanel::UpdateBackpack(int tab) {
    AttributeEnum filter = tab == kOwnedTab ? AttributeEnum::RoleIsOwn : AttributeEnum::RoleAttackType;
    newList = tab == kAllTab ? roleList : RoleDataManager::Instance()->ScreenShowRole(roleList, filter, tab);
    NoHeroes->SetOn(newList.empty());
    Vacancies->SetOn(tab == kOwnedTab && newList.Count() < Vacancies->ChildCount());
    ParentNode->SetOn(false);
    HeroViews::ShowCells(MapHeroInfo, newList.Count(), BPCell, ParentNode, "Cell",
                         Weak(this, [this](int n) { BtnOfClickIcon(n); }));
    for (int i = 0; i < newList.Count(); i++) {
        const HeroData& hero = *newList[i];
        _MapHeroInfo& cell = *MapHeroInfo[i];
        cell.Icon->sprite = UIGameManager::RoleIcon[hero.RoleIcon];
        cell.Icon->Owner().Get<DoSth>()->ScaleDelay = static_cast<float>(i) * ScaleDelayTime;
        cell.Name->text = hero.RoleName;
        cell.MaskImg->SetOn(!hero.isOwn);
        cell.New->sprite = hero.RoleID == HeroIds::kDravik ? newSkinSp : newRoleSp;
        HeroViews::Show(cell.New, HeroIds::IsOneOf(hero.RoleID, {HeroIds::kDravik, kNewestHero}));
    }
    ParentNode->SetOn(true);
    ParentNode->GetAbove<ScrollView>()->ScrollToTop();
}

void HerosMapPanel::BtnOfClickIcon(int n) {
    HeroShowManager::role = newList[n];
    ShowPanel(PanelName::HeroShowPanel);
}

// ---- the showcase

void HeroShowManager::UpdateHeroShow(const List<int>& SkinDataList) {
    HeroViews::ShowCells(HeroShowUIList, SkinDataList.Count(), HeroShowItem, HeroShowItemParent, "HeroShow_",
                         Weak(this, [this](int i) { ClickShowSkin(i); }));
    for (int i = 0; i < SkinDataList.Count(); i++)
        HeroShowUIList[i]->Icon->sprite = UIGameManager::GetSprite(SkinDataList[i], true);
}

void HeroShowManager::InitData() {
    UpdateHeroShow(role->skins);
    BtnBuySkin->SetOn(role->skins.Count() != 1);
    RoleName->text = role->RoleName;
    ClickShowSkin(0);
}

void HeroShowManager::ClickShowSkin(int i) {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    auto hero = roles->FindRoleInRolelist(role);
    for (int look = 0; look < HeroShowUIList.Count(); look++)
        HeroShowUIList[look]->HighLight->SetOn(look == i);
    // It is drawn anew all the same: it may have been bought since.
    if (CurSkin && CurSkin->RoleID == role->skins[i]) MDebug::Log("角色重复");
    SkinMailManager::CurSkin = i;
    SkinMailManager::ShowSkinRole = CurSkin = roles->PreviewSkin(hero, i);

    HeroViews::ShowModel(Model, *CurSkin);
    RolesInfo->Show(CurSkin);
    RolesInfo->Heading->Name->text = CurSkin->BackIcon;
    SetSkillInfo(CurSkin);
    CurSkinIsHave->text = (i == 0 ? hero : CurSkin)->isOwn ? "Already owned" : "none obtained";
    ShowSkinQuality(i);
}

void HeroShowManager::SetSkillInfo(const Shared<HeroData>& look) {
    auto skill = RoleDataManager::Instance()->getRoleSkills(look);
    std::swap(skill[HeroData::kPassiveSlot], skill.back());
    RolesInfo->ShowSkills(skill);
}

void HeroShowManager::ShowSkinQuality(int i) {
    for (int mark = 0; mark < SkinQyality.Count(); mark++)
        SkinQyality[mark]->SetOn(i > 0 && CurSkin->SkinRarity == mark + 1);
}

void HeroShowManager::ClickCangerRole(int step) {
    const Rows<HeroData>& saveRoleList = HerosMapPanel::newList;
    if (saveRoleList.empty()) return;
    role = saveRoleList[(saveRoleList.IndexOf(role) + step + saveRoleList.Count()) % saveRoleList.Count()];
    InitData();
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
    } else {
        HerosDebrisPanelManager::role = role;
        ShowPanel(PanelName::HerosDebris_Window);
    }
}

void HeroShowManager::BtnOfShowSKill() {
    SendPageJumpManager::Instance()->SendPageJump("试玩场景");
    UIGameManager::Instance()->EnterSkillShow(CurSkin, CurrentPanelName);
}

void HeroShowManager::BtnOfShowSKillScene() {
    SkinMailManager::IsFromOtnerPanel = false;
    SkinMailManager::IsFromHeroShowPanel = true;
    ShowPanel(PanelName::SkinMallPanel);
}
