/*
 * Shows which forms of Zirel are owned and fuses a further one from two kinds of fragments and
 * plasma. zirelCompoundId selects the fusion and is the common index for its row in kFusions, its
 * cards and its numbers of fragments. BtnOfCompound checks the price and starts an animation,
 * whose end reaches CloseAnim through OnAnimaEnd; only there is the form bought and its arrival
 * shown. Closing the panel earlier breaks off the fusion without a purchase.
 */
#include "modes/ui/ZiRelCompoundManager.h"

#include "engine/anim/Animator.h"
#include "engine/core/Ceremony.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/ShownHero.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/SkillData.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "items/ui/Cost.h"
#include "modes/Fusions.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "save/TutorialRecord.h"
#include "shell/AudioManager.h"
#include "shell/TutorialSystem.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/ui/WSweepManager.h"

FIELDS(ZiRelMainPanelManager, BasePanel<ZiRelMainPanelManager>) {
    FIELD(compoundButtonMask);
    FIELD(ownedMarks);
    FIELD(challengeMask);
    FIELD(redPoint);
    FIELD(BG);
    FIELD(teachZirel);
    OPERATION(BtnOfZirelOrigin);
    OPERATION(BtnOfDrakBlade);
    OPERATION(BtnOfChallenge);
    OPERATION(BtnOfToZiRelCompound);
    OPERATION(BtnOfZiRelCompoundTips);
}
FIELDS(ZiRelCompoundManager, BasePanel<ZiRelCompoundManager>) {
    FIELD(needDebrisNumL);
    FIELD(needDebrisNumR);
    FIELD(cardSpriteL);
    FIELD(cardSpriteR);
    FIELD(modelLParent);
    FIELD(modelRParent);
    FIELD(formParent);
    FIELD(cardL);
    FIELD(cardR);
    FIELD(debrisImageL);
    FIELD(debrisImageR);
    FIELD(formName);
    FIELD(numL);
    FIELD(numR);
    FIELD(consumeMaterialTxt);
    FIELD(animatorPanelParent);
    FIELD(compoundMask);
    FIELD(notGetParent);
    FIELD(gotParent);
    FIELD(skillIcons);
    FIELD(SkillDecGo);
    FIELD(SkillDec);
    OPERATION(BtnOfCompound);
    OPERATION(PointDownShowSkillInfo);
    OPERATION(PointUpClosekillInfo);
    OPERATION(BtnOfAddDebris);
}
FIELDS(ZiRelCompoundAnimManager, Component) {
    FIELD(ringAnima);
    OPERATION(OpenRingAnima);
    OPERATION(OnAnimaEnd);
}

using namespace ModeViews;
using Fusions::OwnedForms;

namespace {
// Names and fragments stand in the same order, left then right. How many fragments are needed is
// not kept here but in needDebrisNumL and needDebrisNumR of the panel.
struct Fusion {
    Array<const char*, 2> modelName;  ///< the donors, left and right
    Array<int, 2> debrisId;
    int consumeMaterialNum;  ///< plasma
    const char* animatorPanelName;
};
constexpr int kUniversal = IdOf(AllItems::UniversalFragment);
// The order is that of the forms: entry 0 leads to the second form, entry 4 to the sixth. A new
// entry also needs a card, a number of fragments on each side and a skin.
constexpr Array<Fusion, 5> kFusions{
    {{{{"quillar", "ostrevan"}}, {{2004, kUniversal}}, 100, "ZiRel3dPanel1"},
     {{{"hesker", "mirabor"}}, {{kUniversal, 2007}}, 3600, "ZiRel3dPanel2"},
     {{{"kestor", "tamsel"}}, {{2008, kUniversal}}, 17000, "ZiRel3dPanel3"},
     {{{"astoven", "yorren"}}, {{2009, 2010}}, 60000, "ZiRel3dPanel4"},
     {{{"morgrath", "valtrix"}}, {{2018, kUniversal}}, 270000, "ZiRel3dPanel5"}}};
constexpr const char* gotPanelName = "GotPanel";

Shared<HeroData> Zirel() { return RoleDataManager::Instance()->FindRoleInRolelist(HeroIds::kZirel); }
const Fusion& Shown() { return kFusions[ZiRelCompoundManager::zirelCompoundId]; }
// The first skin is the form that needs no fusion, hence the + 1: fusion 0 gives skins[1].
int FormId() { return Zirel()->skins[ZiRelCompoundManager::zirelCompoundId + 1]; }
}  // namespace

// ---- The forms

void ZiRelMainPanelManager::_Awake() {
    Vec2 screen = Owner().GetBox()->Size();
    // Wider screens need less enlargement: 2400 by 1080 is above the limit of 1620 and gets 1.25,
    // while 1024 by 768 is below 1152 and gets 1.65.
    float scale = screen.x > 1.5f * screen.y ? 1.25f : 1.65f;
    BG->SetLocalScale({scale, scale, 1});
}

void ZiRelMainPanelManager::Draw() {
    int zirelQuality = OwnedForms();
    challengeMask->SetOn(zirelQuality == 0);
    redPoint->SetOn(zirelQuality == 0 &&
                    VipTowerSys::VipLevel() >= 1);  // the first level's award is the hero
    // The number of owned forms is also the index of the next fusion. With two forms, buttons 0
    // and 1 are free, the first fusion being done and the second next, and marks 0 and 1 are on.
    for (int i = 0; i < compoundButtonMask.Count(); i++) compoundButtonMask[i]->SetOn(i >= zirelQuality);
    for (int form = 0; form < ownedMarks.Count(); form++) ownedMarks[form]->SetOn(form < zirelQuality);
}

void ZiRelMainPanelManager::BtnOfTeach() {
    if (TutorialRecord::IsCompleteTutorial(SAVE_TEACH) || OwnedForms() == 0) return;
    // Recorded before the lesson begins, so that it starts only once. Without any form it is not
    // recorded and can still come later.
    TutorialRecord::SetTutorial(SAVE_TEACH, 1);
    TutorialState::BeginTutorial(teachZirel);
}

void ZiRelMainPanelManager::BtnOfZirelOrigin() {
    // Below the first VIP level the way to the hero is the gift offer; from that level on it is
    // the page of the level's privileges.
    if (VipTowerSys::VipLevel() < 1) return ShowPanel(PanelName::ZirelGift_Window);
    VipPrivilegeShow::OnShow(1);
    ShowPanel(PanelName::VipPrivilegeShow_Window);
}

void ZiRelMainPanelManager::BtnOfDrakBlade() {
    MDebug::Log("黑暗之刃");
    WSweepManager::OnShow(WSweepManager::kSabreth);
    ShowPanel(PanelName::WSweepPanel);
}

void ZiRelMainPanelManager::BtnOfChallenge(bool canChallenge) {
    if (!canChallenge) return Toast("Please unlock Lumaron Zirel first!");
    MDebug::Log("挑战按钮");
    ShowPanel(PanelName::ZiRelLevelSelect);
}

void ZiRelMainPanelManager::BtnOfToZiRelCompound(int id) {
    MDebug::Log(id);
    // Stored before the panel opens, because enabling it reads the id.
    ZiRelCompoundManager::OnShow(id);
    ShowPanel(PanelName::ZiRelCompoundPanel);
}

void ZiRelMainPanelManager::BtnOfZiRelCompoundTips(int id) {
    // Fusion id leads to form id + 1, so zirelDescrib[id] names the form before it, which must be
    // owned first.
    Toast(std::string("Please unlock the ") + zirelDescrib[id] + " form of Lumaron Zirel!");
}

// ---- A fusion

void ZiRelCompoundManager::_OnEnable() {
    // A negative id would index outside the lists, so it becomes 0. The upper end is up to the
    // caller: 4 is the last fusion.
    zirelCompoundId = std::max(0, zirelCompoundId);
    Shared<HeroData> form = RoleDataManager::Instance()->FindRole(FormId());
    // SkillAt reads this list, so it must be filled before the icons are set; it also serves the
    // descriptions while the panel is open.
    skill = RoleDataManager::Instance()->getRoleSkills(form);
    for (int n = 0; n < skillIcons.Count(); n++)
        skillIcons[n]->SetSprite(UIGameManager::GetSprite(SkillAt(n).Icon));
    HeroViews::ShowModel(formParent, *form);
    formName->SetText(ZiRelMainPanelManager::zirelDescrib[zirelCompoundId + 1]);

    SetModel(modelLParent, UIGameManager::GetSRoleModel(Shown().modelName[0]));
    SetModel(modelRParent, UIGameManager::GetSRoleModel(Shown().modelName[1]));
    cardL->SetSprite(cardSpriteL[zirelCompoundId]);
    cardR->SetSprite(cardSpriteR[zirelCompoundId]);
    debrisImageL->SetSprite(UIGameManager::GetSprite(Shown().debrisId[0], false));
    debrisImageR->SetSprite(UIGameManager::GetSprite(Shown().debrisId[1], false));
}

void ZiRelCompoundManager::_OnDisable() {
    PointUpClosekillInfo();
    // Only a fusion broken off halfway needs undoing. After CloseAnim fusing_ is already false,
    // and at the end of the program nothing is touched.
    if (!fusing_ || World::IsQuitting()) return;
    SetFusing(false);
    if (Ref<Object> animation = animatorPanelParent->Child(0)) animation->Destroy();
}

void ZiRelCompoundManager::ShowOwned() {
    bool owned = IsHaveCurrSkin();
    notGetParent->SetOn(!owned);
    gotParent->SetOn(owned);
    if (!owned) return;
    // The panel is copied at the first need and used again afterwards.
    if (gotParent->ChildCount() == 0) Assets::Template(gotPanelName)->Copy(gotParent.Get())->SetOn(true);
    Ref<Object> gotPanel = gotParent->Child(0);  // a line for each fusion, then the tick
    // The last child is left out of the loop, so the tick stays as it is while only the line of
    // this fusion is on.
    for (int i = 0; i < gotPanel->ChildCount() - 1; i++) gotPanel->Child(i)->SetOn(i == zirelCompoundId);
}

// The order is fixed as left, right, plasma, since Draw picks the entries by index. The display,
// the check and the purchase all use this list.
List<GoodsInfo> ZiRelCompoundManager::Price() const {
    return {{Shown().debrisId[0], needDebrisNumL[zirelCompoundId], 1},
            {Shown().debrisId[1], needDebrisNumR[zirelCompoundId], 1},
            {AllItems::Plasma, Shown().consumeMaterialNum, 1}};
}

void ZiRelCompoundManager::Draw() {
    const GoodsInfo left = Price()[0], right = Price()[1], plasma = Price()[2];
    const Array haveMaterial{ItemsManager::GetItems(left.Type), ItemsManager::GetItems(right.Type)};
    const int haveDenglizi = ItemsManager::GetItems(plasma.Type);
    Cost::HaveNeed(numL, haveMaterial[0], left.Num);
    Cost::HaveNeed(numR, haveMaterial[1], right.Num);
    Cost::HaveNeed(consumeMaterialTxt, haveDenglizi, plasma.Num);
    // The mask covers the button when something is short or the form is already owned.
    // BtnOfCompound tests both again.
    compoundMask->SetOn(!IsMaterialEnough() || IsHaveCurrSkin());
    ShowOwned();
}

// Each entry is compared with the whole stock, so a price must not name one kind twice: two
// entries of 60 would pass with only 60 in stock.
bool ZiRelCompoundManager::IsMaterialEnough() const {
    return std::ranges::all_of(Price(),
                               [](auto& goods) { return ItemsManager::GetItems(goods.Type) >= goods.Num; });
}

// Forms are counted in order. Fusion 0 gives the second form, so it is done with two forms owned
// (1 < 2) but not with one.
bool ZiRelCompoundManager::IsHaveCurrSkin() { return zirelCompoundId + 1 < OwnedForms(); }

void ZiRelCompoundManager::BtnOfAddDebris() { Deals::GiveForTest(Price()); }

// The ceremony and the block on returning begin and end together. Each start needs a later call
// with false, from CloseAnim or _OnDisable, or the player could not go back.
void ZiRelCompoundManager::SetFusing(bool fusing) {
    fusing_ = fusing;
    fusing ? Ceremony::Begin(Owner()) : Ceremony::End(Owner());
    UIGameManager::Instance()->isCanReturn = !fusing;
}

void ZiRelCompoundManager::BtnOfCompound() {
    // A second press during the animation, or on an owned form, does nothing; otherwise two
    // animations could end in two purchases.
    if (fusing_ || IsHaveCurrSkin()) return;
    if (!IsMaterialEnough()) {
        Deals::Buy(Fusions::OfZirel(zirelCompoundId, Price()));  // says what is short
        return;
    }
    SetFusing(true);
    AudioManager::Instance()->StopSecondBGM();
    AudioManager::Instance()->StopBGM();
    MDebug::Log("融合");
    Ref<Object> zirelAnimatorPanel = Assets::Template(Shown().animatorPanelName);
    // Without an animation the fusion is completed at once, which also lifts the block on
    // returning.
    if (!zirelAnimatorPanel) return CloseAnim();
    zirelAnimatorPanel->Copy(animatorPanelParent.Get())->SetOn(true);
}

void ZiRelCompoundManager::CloseAnim() {
    // Released before the purchase, so that the panel can be used again if the purchase fails.
    SetFusing(false);
    if (!Deals::Buy(Fusions::OfZirel(zirelCompoundId, Price()))) return;
    // Both values must be set before GetHero opens: the form that arrives, and the panel that
    // follows it.
    ShownHero::arriving = RoleDataManager::Instance()->FindSkin(FormId());
    ShownHero::afterArrival = PanelName::ZiRelMainPanel;
    ShowPanel(PanelName::GetHero);
    UIManagerBase::Instances->DeletePanel(CurrentPanelName);
    UIManagerBase::Instances->DestroyPanel(CurrentPanelName);
}

/// The passive skill stands last, in place of the one that changes places with it.
const SkillData& ZiRelCompoundManager::SkillAt(int n) const { return *skill[Array{0, 1, 2, 5, 4, 3}[n]]; }

void ZiRelCompoundManager::PointDownShowSkillInfo(int n) {
    constexpr Array kRightPlaces{386.0f, 465.0f,
                                 535.0f};  // of the last three, so that it stays on the screen
    // With six icons the last three have fixed places: n = 4 gives 1 and so x = 465, while n = 2
    // gives -1 and takes the x of the icon's parent.
    int right = n - (skillIcons.Count() - kRightPlaces.Count());
    float x = right < 0 ? skillIcons[n]->Owner().Parent()->LocalPosition().x : kRightPlaces[right];
    SkillDecGo->SetLocalPosition({x, -70, 0});
    SkillDec->SetText(SkillAt(n).Describe);
    SkillDecGo->SetOn(true);
}

void ZiRelCompoundAnimManager::OpenRingAnima() { ringAnima->Play("Open"); }

void ZiRelCompoundAnimManager::OnAnimaEnd() {
    // The animation is switched off before CloseAnim, so that it does not stand over the panel
    // that opens next.
    Owner().SetOn(false);
    ZiRelCompoundManager::Instance()->CloseAnim();
}
