/*
 * Lets the player pick a capsule hero or form, pay capsules to fuse it or raise its quality, and
 * see the result. Draw derives the shown hero from selectedIndex and sets prices, portraits and
 * stars. Both step buttons go through Pay; then most steps play the animation, whose end calls
 * OnAnimaOver to open the result panel, while a newly fused form of Dravik goes there at once.
 * While playing_ is set, input and redrawing are held back, so the hero stays the one that was
 * paid for.
 */
#include "modes/ui/DravikFusePanel.h"

#include "engine/anim/Animator.h"
#include "engine/core/Ceremony.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/ShownHero.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/ui/CompleteAdvanceManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "modes/Fusions.h"
#include "modes/ui/DravikMainPanel.h"
#include "save/MPlayerPrefs.h"
#include "shell/TutorialSystem.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

FIELDS(DravikFusePanel, BasePanel<DravikFusePanel>) {
    FIELD(heroIdArray);
    FIELD(selectImages);
    FIELD(starParent);
    FIELD(materialIcon);
    FIELD(materialText);
    FIELD(nameText);
    FIELD(lackText);
    FIELD(fuseButton);
    FIELD(upgradeButton);
    FIELD(maxLevelTip);
    FIELD(forTeachGet);
    FIELD(modelParent);
    FIELD(heroName);
    FIELD(fuseAnima);
    FIELD(fuseEffect);
    FIELD(fuseTrans);
    FIELD(FuseTeach);
    FIELD(isTest);
    OPERATION(BtnOfSelectHero);
    OPERATION(BtnOfFuse);
    OPERATION(BtnOfUpgrade);
    OPERATION(OnAnimaOver);
    OPERATION(BtnOfGet);
    OPERATION(BtnOfContinueTeach);
    OPERATION(BtnOfTestAddMaterial);
}

using namespace ModeViews;

using namespace Fusions;

static RoleDataManager& Roster() { return *RoleDataManager::Instance(); }

void DravikFusePanel::OnShow(int _heroId) {
    heroId = _heroId;
    MDebug::Log("onshow " + NumberText(heroId));
}

void DravikFusePanel::_OnEnable() {
    // An id of 0 falls back to the first entry; any other leaves the selection alone, and Draw
    // then replaces the id by that of the selected entry.
    if (heroId == 0) selectedIndex = 0;
    // The value 1 is written when DravikMainPanel is first enabled. This lesson starts on each
    // opening after that until Dravik is owned.
    if (MPlayerPrefs::GetInt(DravikMainPanel::SAVE_PLAY_TEACH) == 1 && !IsOwned(HeroIds::kDravik))
        TutorialState::BeginTutorial(FuseTeach);
}

void DravikFusePanel::_OnDisable() {
    // Closing in mid-animation must undo SetPlaying, or the final mask would stay up and returning
    // would stay blocked. On quitting this is skipped.
    if (playing_ && !World::IsQuitting()) SetPlaying(false);
    BtnOfContinueTeach();
    // Fixed values give the next opening the same starting pose, even if the animation was cut
    // short.
    fuseTrans->SetLocalPosition({0, 70, 0});
    fuseTrans->SetLocalScale({1, 1, 1});
}

void DravikFusePanel::Draw() {
    if (playing_) return;
    heroId = heroIdArray[selectedIndex];
    heroData = Roster().FindRoleInRolelist(heroId);
    const HeroData& row = *Roster().FindRoleNotClone(heroId);
    HeroViews::ShowModel(modelParent, row);
    heroName->SetText(IsForm(heroId) ? row.RoleName + ": " + row.BackIcon : row.RoleName);

    // At top quality no further step exists; the held count is then shown as 0.
    const bool owned = IsOwned(heroId), top = owned && QualityOf(heroId) >= HeroData::kTopQuality;
    const List<GoodsInfo> price = PriceOfStep(heroId);
    bool lacking = false;
    // The price and the three label lists must have at least as many entries as materialIcon.
    for (int kind = 0; kind < materialIcon.Count(); kind++) {
        const int item = price[kind].Id(), need = price[kind].Num;
        const int have = top ? 0 : ItemsManager::GetItems(item);
        materialIcon[kind]->SetSprite(UIGameManager::GetSprite(item, false));
        // The need stands before the stock: needing 30 with 12 held shows "30/12" and "18
        // missing".
        materialText[kind]->SetText("<color=#F8C741>" + NumberText(need) + "</color><color=#56FFED>/" +
                                    NumberText(have) + "</color>");
        nameText[kind]->SetText(UIGameManager::GetItmeName(item));
        lackText[kind]->SetText(have < need ? NumberText(need - have) + " missing" : "");
        lacking |= have < need;
    }
    // Lacking capsules change just the look here. Whether a step goes through is decided by the
    // purchase in Pay.
    for (const auto& button : {fuseButton, upgradeButton}) IdleLook::Set(button, lacking);
    // Exactly one of these three is on: fuse when not owned, upgrade when owned below top quality,
    // the tip at top quality.
    fuseButton->SetOn(!owned);
    upgradeButton->SetOn(owned && !top);
    maxLevelTip->SetOn(top);
    ShowPortraits();
    SetStars();
}

void DravikFusePanel::ShowPortraits() {
    constexpr float kChosenScale = 1.3f, kOtherAlpha = 0.6f;
    for (int index = 0; index < selectImages.Count(); index++) {
        Image& portrait = *selectImages[index];
        float scale = index == selectedIndex ? kChosenScale : 1;
        portrait.SetSprite(Portrait(*Roster().FindRoleNotClone(heroIdArray[index])));
        portrait.Owner().SetLocalScale({scale, scale, 1});
        portrait.color.a = index == selectedIndex ? 1 : kOtherAlpha;
    }
}

void DravikFusePanel::SetStars() {
    for (int index = 0; index < starParent.Count(); index++) {
        starParent[index]->SetOn(IsOwned(heroIdArray[index]));
        SetShowStar(starParent[index], QualityOf(heroIdArray[index]));
    }
}

void DravikFusePanel::BtnOfSelectHero(int index) {
    if (index == -1) return Toast("Not yet open, coming soon!");
    if (playing_ || index == selectedIndex) return;
    selectedIndex = index;
    Draw();
}

void DravikFusePanel::BtnOfGet() {
    if (!playing_) ShowPanel(PanelName::DravikCallPanel);
}

// Builds the deal for the next step of the current heroId and returns whether the purchase went
// through, so callers must stop on false.
bool DravikFusePanel::Pay() {
    Deal step = OfCapsules(heroId);
    if (isTest)
        for (GoodsInfo& capsules : step.price) capsules.Num = -1;
    return Deals::Buy(step);
}

void DravikFusePanel::BtnOfFuse() {
    // Pay comes last because it spends: the earlier tests must rule out a running animation and an
    // owned hero first.
    if (playing_ || IsOwned(heroId) || !Pay()) return;
    // A form of Dravik is looked up as a skin and shown without the animation.
    if (IsDravik(heroId)) return ShowNewHero(Roster().FindSkin(heroId));
    PlayAnimation(true);
}

void DravikFusePanel::BtnOfUpgrade() {
    if (playing_ || !IsOwned(heroId) || QualityOf(heroId) >= HeroData::kTopQuality || !Pay()) return;
    MDebug::Log(heroData->RoleID, heroData->Quality);
    PlayAnimation(false);
}

// The one place that switches the playing state. Flag, ceremony, effect, return lock and mask
// change together, so each true needs a later false.
void DravikFusePanel::SetPlaying(bool playing) {
    playing_ = playing;
    playing ? Ceremony::Begin(Owner()) : Ceremony::End(Owner());
    fuseEffect->SetOn(playing);
    UIGameManager::Instance()->isCanReturn = !playing;
    UIGameManager::OpenFinalMask(playing);
}

void DravikFusePanel::PlayAnimation(bool forFusion) {
    // Stored for OnAnimaOver, which gets no argument and must tell fusion from upgrade.
    fuse = forFusion;
    SetPlaying(true);
    fuseAnima->Play("fuse");
}

void DravikFusePanel::ShowNewHero(Shared<HeroData> hero) {
    ShownHero::arriving = hero;
    ShownHero::afterArrival = PanelName::DravikFusePanel;
    ShowPanel(PanelName::GetHero);
}

void DravikFusePanel::OnAnimaOver() {
    // Lifts the mask and the return lock before the next panel opens.
    SetPlaying(false);
    if (fuse) return ShowNewHero(heroData);
    // The form's index in the hero's skins tells the next panel which one was raised.
    if (IsDravik(heroId)) CompleteAdvanceManager::skinId = FormPlace();
    CompleteAdvanceManager::OnShow(heroData, PanelName::DravikFusePanel);
    ShowPanel(PanelName::CompleteAdvance);
}

void DravikFusePanel::BtnOfTestAddMaterial() {
    constexpr int kFusions = 10;
    // Step 0 is the fusion, so a price of 30 of a kind gives 300.
    List<GoodsInfo> capsules = PriceOfStep(heroId, 0);
    for (GoodsInfo& kind : capsules) kind.Num *= kFusions;
    Deals::GiveForTest(capsules);
}
