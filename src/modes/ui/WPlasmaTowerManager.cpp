/*
 * Shows the towers as cards that turn over, then lets the player build a team for one and start
 * its battle. Both panels work on the one PSTDataManager: the first sets CurrentTower before it
 * opens the second, which reads that tower's boss and awards and edits RoleChosen. A press on a
 * card runs OnPointDown and then ChooseTower, with IsFlip passing between them whether the card
 * had already been chosen. In the team panel Draw rebuilds the candidates, and a later change to
 * the team through ChooseRole ends in RefreshInterface.
 */
#include "modes/ui/WPlasmaTowerManager.h"

#include "engine/ui/Canvas.h"
#include "heroes/ui/HeroViews.h"
#include "items/VipTowerSys.h"
#include "items/shop/ShopTab.h"
#include "items/ui/Widgets.h"
#include "modes/PSTDataManager.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/TutorialSystem.h"
#include "shell/ui/IdleLook.h"
#include "stages/rows/MapData.h"

FIELDS(WPlasmaTowerManager, BasePanel<WPlasmaTowerManager>) {
    FIELD(CustomsPanel);
    FIELD(MoveSpeed);
    FIELD(BtnEnter);
    OPERATION(EnterChosenTower);
    OPERATION(OpenAllTower);
}
FIELDS(WChangePanel_RoleInfo, Component) {
    FIELD(heroPic);
    FIELD(heroNature);
    FIELD(heroLevel);
    FIELD(starManager);
}
FIELDS(WChangeManger, BasePanel<WChangeManger>) {
    FIELD(BossModel);
    FIELD(bossNature);
    FIELD(award2Icon);
    FIELD(bossName);
    FIELD(bossLevel);
    FIELD(award1Num);
    FIELD(award2Num);
    FIELD(award3Num);
    FIELD(SpecialAward);
    FIELD(HeroParents);
    FIELD(NoHeroMask);
    FIELD(ShowChosen);
    FIELD(Info);
    FIELD(btnText);
    FIELD(ShowCutDownTime);
    OPERATION(CancleChooseRole);
    OPERATION(StartGame);
    OPERATION(GoToGloryMall);
}
FIELDS(TowerTeamDrag, TeamDrag) {
    FIELD(DragMoveHero);
    FIELD(DragMoveHeroIcon);
}

using namespace ModeViews;

namespace {
constexpr int kTowers = PSTDataManager::TotalLevels;
constexpr int kActivityPage = 4;
// The chosen card grows to 1.1 times its size, so it is drawn above the neighbours it may overlap.
constexpr int kChosenOrder = 20, kOtherOrder = 10;
constexpr int kLeastCells = 10;

PSTDataManager& Model() { return *PSTDataManager::Instance(); }
// The default is evaluated at each call, so Tower() follows CurrentTower as it changes. The result
// is a reference: writing to it changes the model.
PSTData& Tower(int number = PSTDataManager::CurrentTower) { return Model().TowerList[number]; }

/// The next VIP level that brings an entry; none at the top.
std::optional<int> NextEntryVip() {
    // The loop answers the first level above the player's, so the lower one must come first. Were
    // they 3 and 6, VIP 4 would get 6 and VIP 6 nothing.
    for (int vip : {PSTDataManager::kSecondEntryVip, PSTDataManager::kThirdEntryVip})
        if (VipTowerSys::VipLevel() < vip) return vip;
    return {};
}
}  // namespace

// ---- The choice of a tower

int WPlasmaTowerManager::GetTowerPosion(int OpenTowerIndex) const {
    // Cards are matched by the number in their names, so their order under CustomsPanel is free:
    // if the card numbered 2 is the first child, 2 gives place 0.
    for (int place = 0; place < CustomsPanel->ChildCount(); place++)
        if (NumberInName(*CustomsPanel->Child(place)) == OpenTowerIndex) return place;
    return -1;
}

// The order of the two calls makes the first press turn a card and a second press on it enter: on
// the first, OnPointDown leaves IsFlip false and ChooseTower stops; on the second it sets IsFlip
// and ChooseTower goes on.
void WPlasmaTowerManager::SetChangeListener() {
    for (int tower = 0; tower < kTowers; tower++)
        Card(tower)->Get<Button>()->onClick.Add(this, [this, tower] {
            OnPointDown(tower);
            ChooseTower(tower);
        });
}

// Fills in what stays the same for a tower; locks and entries change and are left to Draw.
void WPlasmaTowerManager::_Awake() {
    SetChangeListener();
    for (int tower = 0; tower < kTowers; tower++) {
        Ref<Object> card = Card(tower);
        Widgets::SetText(card, "FrontdPic/ShowMoney/MoneyCount", NumberText(Tower(tower).AwardHonorCoin));
        Widgets::SetText(card, "Name", Model().TowerDataList[tower]->MapName);
        Widgets::SetText(card, "FrontdPic/Details/Level", HeroViews::LevelText(Tower(tower).Boss->Level));
        SpritePtr keeper = Portrait(*Tower(tower).Boss);
        card->Find("FrontdPic/Details/Boss")->Get<Image>()->SetSprite(keeper);
        // The sprite's name is built from the portrait's, so each boss portrait needs a companion
        // asset ending in "-alone".
        card->Find("FrontdPic/ShowMoney/Keeper")
            ->Get<Image>()
            ->SetSprite(Assets::GetSprite(keeper->name + "-alone"));
    }
}

// -1 means that there is no tower to choose in advance.
void WPlasmaTowerManager::_OnEnable() {
    if (int first = Model().GetMaxCheckpoint(); first != -1) OnPointDown(first);
    UIGameManager::IsOpenActivityWindow(kActivityPage);
}

void WPlasmaTowerManager::Draw() {
    for (int number = 0; number < kTowers; number++) {
        Ref<Object> card = Card(number);
        const PSTData& tower = Tower(number);
        card->Find("LockPic")->SetOn(!tower.isOpen);
        // Shown when the entries are used up and no higher VIP level would bring another; if one
        // would, the card just reads "Entries: 0".
        card->Find("HavePass")->SetOn(tower.isOpen && tower.EnterTimes < 1 && !NextEntryVip());
        Widgets::SetText(card, "Entries", tower.isOpen ? "Entries: " + NumberText(tower.EnterTimes) : "");
    }
}

// ShowMoney stays on in both states; the other children appear with the details.
void WPlasmaTowerManager::ShowDetails(int tower, bool shown) {
    Ref<Object> face = Face(tower);
    for (int i = 0; i < face->ChildCount(); i++)
        face->Child(i)->SetOn(shown || face->Child(i)->Name() == "ShowMoney");
}

void WPlasmaTowerManager::OnPointDown(int value) {
    if (!Tower(value).isOpen) return Toast("The current level is not open!");
    // A press on the card already chosen just sets the flag for ChooseTower and leaves the
    // animation alone.
    IsFlip = value == CurIndex;
    if (IsFlip) return;
    CurIndex = value;
    BtnEnter->SetOn(true);
    for (int tower = 0; tower < kTowers; tower++) {
        Ref<Object> face = Face(tower);
        float scale = tower == value ? 1.1f : 1;
        // Running tweens are stopped before the angle is reset, or an earlier turn would go on
        // pulling the card away from it.
        Tween::KillAll(face.Get());
        face->SetLocalAngles({});
        Tween::Scale(face, {scale, scale, scale}, MoveSpeed);
        Card(tower)->Get<Canvas>()->order = tower == value ? kChosenOrder : kOtherOrder;
        ShowDetails(tower, false);
    }
    // The full turn is split at 180 degrees so that the details can appear halfway. IsFlip is set
    // at that point too, before the second half has ended.
    Tween::RotateLocal(Face(value), {0, 180, 0}, MoveSpeed, true).OnDone(Weak(this, [this, value] {
        Tween::RotateLocal(Face(value), {0, 360, 0}, MoveSpeed, true);
        ShowDetails(value, true);
        IsFlip = true;
    }));
}

// The flag is used up here, so one turn admits one entry. The tower's isOpen is tested again
// because a press on a locked card leaves OnPointDown early, with IsFlip perhaps still true from
// another card. A running tutorial skips both conditions.
void WPlasmaTowerManager::ChooseTower(int value) {
    bool guided = TutorialState::TutorialPlaying;
    bool turned = std::exchange(IsFlip, false);
    if (!guided && (!turned || !Tower(value).isOpen)) return;
    // Must be set before the panel opens, since Tower() there reads it.
    PSTDataManager::CurrentTower = value;
    if (turned) WChangeManger::OnShow(guided ? 0 : value);
    ShowPanel(PanelName::WChangePanel);
}

// Acts as a second press on the chosen card: OnPointDown finds the same index and sets IsFlip,
// which ChooseTower needs.
void WPlasmaTowerManager::EnterChosenTower() {
    OnPointDown(CurIndex);
    ChooseTower(CurIndex);
}

// Works only with test buttons allowed. The loop takes references, so it changes the model itself;
// Draw then shows the new state.
void WPlasmaTowerManager::OpenAllTower() {
    if (!UIGameManager::AllowTestButton) return;
    for (PSTData& tower : Model().TowerList) {
        tower.isOpen = true;
        tower.isPassed = false;
        tower.EnterTimes = 1;
    }
    Model().ReSetHero();
    Draw();
}

// ---- The team for a tower

Rows<HeroData>& TowerTeamDrag::Team() { return Model().RoleChosen; }

// One picture serves for all drags and just changes its sprite; TeamDrag moves it and hides it
// again.
Ref<Object> TowerTeamDrag::PickUp(const Shared<HeroData>& hero) {
    DragMoveHeroIcon->SetSprite(Portrait(*hero));
    return DragMoveHero;
}

// These parts depend on the tower or the time of opening, not on the team, so they stay out of
// Draw.
void WChangeManger::_OnEnable() {
    showAward();
    SetBossModel();
    SetCutDownTime();
}

// The order matters: the candidates and the team are brought up to date, showHeros builds the
// cells from them, and RefreshInterface then lights those cells. UpdateBtnText needs
// remainChallengeTimes from above.
void WChangeManger::Draw() {
    Model().getRoleCanBeUsed();
    Model().GetChoicedRole();
    remainChallengeTimes = Tower(value).EnterTimes;
    showHeros();
    RefreshInterface();
    UpdateBtnText();
}

void WChangeManger::showAward() {
    const PSTData& tower = Tower();
    award1Num->SetText(NumberText(tower.AwardGold));
    award2Num->SetText("1");
    award3Num->SetText(NumberText(tower.AwardHonorCoin));
    award2Icon->SetSprite(UIGameManager::GetSprite(tower.AwardBox, false));
    for (int place = 0; place < SpecialAward->ChildCount(); place++) {
        // Places beyond the tower's special heroes get no picture.
        Shared<HeroData> hero = tower.SpecialRoles.HasIndex(place)
                                    ? RoleDataManager::Instance()->FindRoleNotClone(tower.SpecialRoles[place])
                                    : nullptr;
        Widgets::Show(SpecialAward->Child(place)->Find("Role/Icon")->Get<Image>(),
                      hero ? Portrait(*hero) : nullptr);
    }
}

int WChangeManger::GetSpecialRoleCount() {
    auto isSpecial = [](const auto& hero) {
        return Model().isInSpecialList(hero, PSTDataManager::CurrentTower);
    };
    return static_cast<int>(std::ranges::count_if(Model().RoleCanBeChosen, isSpecial));
}

void WChangeManger::showHeros() {
    const Rows<HeroData>& candidates = Model().RoleCanBeChosen;
    Info->SetText("Available" + NumberText(candidates.Count()) + " / " +
                  NumberText(RoleDataManager::Instance()->RoleList.Count()));
    // A press toggles: a hero already in the team is taken out, any other is added. The hero is
    // looked up by place at the time of the press.
    auto pressed = Weak(this, [this](int place) {
        ChooseRole(!Model().RoleChosen.Contains(Model().RoleCanBeChosen[place]), place);
    });
    HeroViews::ShowHeroPlaces(cells_, candidates, WholeRows(*HeroParents, candidates.Count(), kLeastCells),
                              Assets::Template("UIPrefabs/HeroInfo"), HeroParents, "Cell", pressed);
    ShowHeroes(cells_, candidates);
    NoHeroMask->SetOn(candidates.empty());
    // The mark goes to the first cells, so this relies on RoleCanBeChosen listing the special
    // heroes first: with 2 of them among 9, places 0 and 1 are marked.
    const int SpecialRoleCount = GetSpecialRoleCount();
    for (int place = 0; place < cells_.Count(); place++)
        cells_[place]->Owner().Find("HongLi")->SetOn(place < SpecialRoleCount);
}

void WChangeManger::SetBossModel() {
    const HeroData& boss = *Tower().Boss;
    bossNature->SetSprite(UIGameManager::Instance()->Tags[boss.AttackType]);
    bossName->SetText(boss.RoleName);
    bossLevel->SetText(NumberText(boss.Level));
    HeroViews::ShowModel(BossModel, boss);
}

// An empty team gives the start button its idle look; StartGame still checks the team itself.
void WChangeManger::RefreshInterface() {
    ShowHeroes(ShowChosen, Model().RoleChosen);
    ShowChooseRole();
    IdleLook::Set(btnText->Owner().Parent(), UIGameManager::IsListEmpty(Model().RoleChosen));
}

// One list of base ids serves both the candidates and the bonus portraits, so the two always agree
// on who is chosen.
void WChangeManger::ShowChooseRole() {
    const List<int> RoleChoicedID = BaseIds(Model().RoleChosen);
    Highlight(cells_, Model().RoleCanBeChosen, RoleChoicedID);
    ShowSpecialRole(RoleChoicedID);
}

void WChangeManger::ShowSpecialRole(const List<int>& chosen) {
    const List<int>& bonus = Tower().SpecialRoles;
    for (int place = 0; place < SpecialAward->ChildCount(); place++)
        SpecialAward->Child(place)
            ->Find("Role/HighLightImg")
            ->SetOn(bonus.HasIndex(place) && chosen.Contains(bonus[place]));
}

// The candidate is a place in RoleCanBeChosen, not a team slot or a hero id. Removal is tested
// first, so it also works with a full team; adding to a full team leaves everything as it was.
void WChangeManger::ChooseRole(bool isOn, int candidate) {
    if (!isOn)
        Model().CancelChooseRole(candidate);
    else if (Model().isChosenFinish())
        return Toast("The maximum number of heroes, can't select more");
    else
        Model().ChooseRole(candidate);
    RefreshInterface();
}

// Turns a team slot into the candidate's place that ChooseRole expects. A hero who is not among
// the candidates gives -1 and the press is ignored.
void WChangeManger::CancleChooseRole(int place) {
    int candidate = Model().RoleCanBeChosen.IndexOf(Model().RoleChosen[place]);
    if (candidate >= 0) ChooseRole(false, candidate);
}

// Names a VIP level when the entries are gone and a higher level would bring one. At the top the
// text stays "challenge", and StartGame explains the limit.
void WChangeManger::UpdateBtnText() {
    std::optional<int> vip = NextEntryVip();
    btnText->SetText(remainChallengeTimes < 1 && vip ? "VIP " + NumberText(*vip) + " can challenge"
                                                     : "challenge");
}

void WChangeManger::SetCutDownTime() {
    int seconds =
        TimeDataManager::GetDeltaTime(TimeDataManager::TodayEndTime(), TimeDataManager::NowTime().shown);
    ShowCutDownTime->SetText("Reset time:" + TimeDataManager::CountDown(seconds));
}

void WChangeManger::StartGame() {
    if (!CheckServerTime()) return;
    // Out of entries, the player is shown the next VIP level that brings one, or a toast when none
    // is left.
    if (Tower().EnterTimes <= 0) {
        std::optional<int> vip = NextEntryVip();
        if (!vip) return Toast("The number of challenges reached the upper limit of the day!");
        VipPrivilegeShow::OnShow(*vip);
        return ShowPanel(PanelName::VipPrivilegeShow_Window);
    }
    if (!CheckTeam(Model().RoleChosen)) return;
    // Sent after all the checks, so a refused start reports no jump.
    SendPageJumpManager::Instance()->SendPageJump("火花塔挑战场景");
    Enter(FROMTYPE::SparkTower, Model().TowerDataList[PSTDataManager::CurrentTower]->MapID,
          Model().RoleChosen);
}

void WChangeManger::GoToGloryMall() {
    // The tab is set before the shop panel is asked for.
    ShopTab::OnShow(ShopTab::HonourTab);
    ShowPanel(PanelName::WShopPanel);
}
