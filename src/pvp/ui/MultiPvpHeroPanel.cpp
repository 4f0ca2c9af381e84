/*
 * Lets the player put three heroes into the slots of a 3v3 team and starts the battle with them.
 * Heroes are known by two numbers: the card, an index into myRoles and heros that holds until the
 * list is rebuilt, and the base id, which is what gets saved. Slots hold cards, so LineUp
 * translates them to base ids before anything is stored or the cards are listed anew. SetRole and
 * RemoveRole keep slot, card mark and model in step. BtnOfFight counts a use for each hero and
 * hands the team to the battle.
 */
#include "pvp/ui/MultiPvpHeroPanel.h"

#include "engine/render/Camera.h"
#include "engine/ui/Controls.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "pvp/PVPDataManager.h"
#include "pvp/ui/MultiPvpPanel.h"
#include "shell/BattleOrder.h"
#include "shell/Scene3DManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

constexpr int kNone = -1, kCardsInView = 7;

FIELDS(HeroHead) {
    FIELD(head);
    FIELD(headBG);
    FIELD(blood);
    FIELD(button);
}

// Sets id and isUse together, so that an empty slot has the id kNone. SlotOf relies on this to
// find a free one.
void HeroHead::Hold(int card) {
    id = card;
    isUse = card != kNone;
    for (Ref<Image> part : {head, headBG, blood}) part->Owner().SetOn(isUse);
}

FIELDS(MultiPvpHeroPanel, BasePanel<MultiPvpHeroPanel>) {
    FIELD(CurHeros);
    FIELD(allNum);
    FIELD(winNum);
    FIELD(fallNum);
    FIELD(winRate);
    FIELD(left);
    FIELD(right);
    FIELD(Cell);
    FIELD(CellParent);
    FIELD(Title);
    FIELD(Scole);
    FIELD(RoleShow);
    FIELD(Startbutton);
    FIELD(NoHeroTip);
    OPERATION(BtnOfFight);
}

/// The hall has an eye of its own, in place of the team's.
static void ShowHall(bool shown) {
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    scene->Team3D->Find(MultiPvpHeroPanel::PATH_3D)->SetOn(shown);
    scene->teamCaream->SetOn(!shown);
}

void MultiPvpHeroPanel::_Awake() {
    Scole->Get<ScrollView>()->onScroll.Add(this, [this](Vec2 position) { changeSHow(position); });
    // The click captures the slot and looks up its card when it comes, since the card changes. An
    // empty slot passes kNone, which RemoveRole ignores.
    for (int slot = 0; slot < CurHeros.Count(); slot++)
        CurHeros[slot].button->onClick.Add(this, [this, slot] { RemoveRole(CurHeros[slot].id); });
}

void MultiPvpHeroPanel::_OnEnable() {
    constexpr float kFieldOfView = 48, kEyeHeight = -1.2f;
    MDebug::Log("_OnEnable");
    // Emptied before Draw, which would otherwise take over the cards of the last opening; the
    // saved line-up is to decide instead.
    for (HeroHead& slot : CurHeros) slot.Hold(kNone);
    for (Ref<Object> part : {Scole, Title, RoleShow, Startbutton}) part->SetOn(true);
    Scole->Get<ScrollView>()->ScrollToTop();

    Scene3DManager::Instance()->OpenTeam3D();
    ShowHall(true);
    Camera& eye = *Scene3DManager::Instance()->chooseCamera;
    // Remembers the old angle while setting the new one; _OnDisable puts it back.
    cameraView = std::exchange(eye.fieldOfView, kFieldOfView);
    const Vec3 place = eye.Owner().LocalPosition();
    eye.Owner().SetLocalPosition({place.x, kEyeHeight, place.z});
    // Finds the stands, into which SetRole places its models, so it has to run before any hero is
    // set.
    GteScene();
    Draw();
    changeSHow({0, 0});
    // Comes last, as it needs the cards from Draw and the stands from GteScene.
    RestoreLineUp();
}

void MultiPvpHeroPanel::Draw() {
    // Taken as base ids before ListHeroes rebuilds myRoles, because the card numbers in the slots
    // may mean other heroes afterwards.
    const List<int> lineUp = LineUp();
    MultiPVPManager::Instance->ClearData();  // a new period may have begun
    ShowStatistics();
    ListHeroes();
    InitRankInfo(myRoles.Count());
    for (int card = 0; card < myRoles.Count(); card++) ShowCard(card);
    NoHeroTip->SetOn(myRoles.empty());
    // The heroes stay in their slots, also when their cards have moved.
    for (HeroHead& slot : CurHeros) slot.Hold(kNone);
    // A hero in slot 1 whose card moved from 4 to 2 is set again as card 2 in slot 1. One that is
    // no longer listed leaves the slot empty.
    for (int card = 0; card < myRoles.Count(); card++)
        if (int slot = lineUp.IndexOf(myRoles[card]->BaseID()); slot != kNone) SetRole(card, slot);
    ShowFightButton();
}

void MultiPvpHeroPanel::_OnDisable() {
    if (Models.empty() || !Models[0] || World::IsQuitting()) return;  // the hub's scene is gone
    for (int slot = 0; slot < Models.Count(); slot++) DeletModel(slot);
    Scene3DManager::Instance()->chooseCamera->fieldOfView = cameraView;
    ShowHall(false);
}

void MultiPvpHeroPanel::ShowStatistics() {
    const MyInfo& mine = MultiPvpPanel::MyRankData;
    allNum->SetText(NumberText(mine.total));
    winNum->SetText(NumberText(mine.wins));
    fallNum->SetText(PvpViews::LossesText(mine.total, mine.wins));
    // Without a fight the share would be a division by zero. 3 wins of 4 give 75.
    winRate->SetText(
        mine.total < 1
            ? "0%"
            : FixedText(static_cast<float>(mine.wins) * 100 / static_cast<float>(mine.total), 2) + "%");
}

// ---- Cards

void MultiPvpHeroPanel::ListHeroes() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    myRoles = roster->ScreenShowRole(roster->RoleList, AttributeEnum::RoleIsOwn, 0);
    // Heroes seen for the first time go to the end, so the cards keep their order when the
    // roster's changes. This runs before the filter by level, so a hero still too weak has its
    // place already.
    for (auto& hero : myRoles)
        if (!idList.Contains(hero->BaseID())) idList.push_back(hero->BaseID());
    std::erase_if(myRoles, [](auto& hero) { return hero->Level < MultiPVPManager::kLeastLevel; });
    std::ranges::sort(myRoles, {}, [](auto& hero) { return idList.IndexOf(hero->BaseID()); });
}

void MultiPvpHeroPanel::InitRankInfo(int count) {
    if (count > heros.Count()) MDebug::Log("creat cell");
    HeroViews::ShowHeroPlaces(heros, myRoles, count, Cell, CellParent, "Hero",
                              Weak(this, [this](int card) { ChooseRole(card); }));
}

void MultiPvpHeroPanel::ShowCard(int card) {
    MultiPvpHero& view = *heros[card];
    const int hero = myRoles[card]->BaseID();
    // RoleID holds the card here, not the hero's base id.
    view.RoleID = card;
    view.Show(*myRoles[card]);
    view.Hp->fillAmount = MultiPVPManager::HealthShare(hero);
    view.pld->fillAmount = MultiPVPManager::UsesShare(hero);
    view.mask->SetOn(MultiPVPManager::IsSpent(hero));
    // Clears the mark of a former choice; SetRole puts it back, so the cards are drawn before the
    // slots are filled.
    view.isChooise->Owner().SetOn(false);
    if (MultiPVPManager::IsSpent(hero)) MDebug::Log(card, myRoles[card]->RoleName);
}

void MultiPvpHeroPanel::changeSHow(Vec2 position) {
    // Up to seven cards fit without scrolling and need no arrows. Otherwise an arrow hides when
    // the list stands at its end: the left one at 0, the right one at 1.
    const bool scrolls = myRoles.Count() > kCardsInView;
    left->SetOn(scrolls && position.x > 0);
    right->SetOn(scrolls && position.x < 1);
}

// ---- The line-up

int MultiPvpHeroPanel::SlotOf(int card) const {
    const auto found = std::ranges::find(CurHeros, card, &HeroHead::id);
    return found == CurHeros.end() ? kNone : static_cast<int>(found - CurHeros.begin());
}

void MultiPvpHeroPanel::RestoreLineUp() {
    const List<int> saveIds = MultiPVPManager::GetPlayRoleList();
    MDebug::Log(saveIds.Count());
    for (int card = 0; card < myRoles.Count(); card++) {
        const int hero = myRoles[card]->BaseID(), slot = saveIds.IndexOf(hero);
        // Heroes which were not saved, or have been spent since, are passed over, and their slots
        // stay free.
        if (CurHeros.HasIndex(slot) && !MultiPVPManager::IsSpent(hero)) SetRole(card, slot);
    }
}

List<int> MultiPvpHeroPanel::LineUp() const {
    List<int> heroes;
    for (const HeroHead& slot : CurHeros) heroes.push_back(slot.isUse ? myRoles[slot.id]->BaseID() : kNone);
    return heroes;
}

void MultiPvpHeroPanel::ChooseRole(int card) {
    MDebug::Log(card);
    // The mask was set by ShowCard from IsSpent, so it stands for that answer as of the last
    // drawing.
    if (heros[card]->mask->IsOn()) return UIGameManager::CreatTips("This hero rests until tomorrow.");
    if (SlotOf(card) != kNone) {
        MDebug::Log("dele");
        return RemoveRole(card);
    }
    // With all slots taken a further card does nothing; one has to be removed first.
    if (SlotOf(kNone) == kNone) return;
    SetRole(card, SlotOf(kNone));
    SaveLineUp();
}

// Does not save the line-up. RestoreLineUp and Draw fill the slots one by one, and saving in
// between would replace the stored team with half of it; ChooseRole saves after its own call.
void MultiPvpHeroPanel::SetRole(int card, int slot) {
    const HeroData& hero = *myRoles[card];
    heros[card]->isChooise->Owner().SetOn(true);
    CreatModel(UIGameManager::GetRoleModel(hero.RoleModel), slot);
    CurHeros[slot].blood->fillAmount = MultiPVPManager::HealthShare(hero.BaseID());
    CurHeros[slot].head->SetSprite(UIGameManager::GetSprite(Replace(hero.RoleIcon, "_1", "")));
    CurHeros[slot].Hold(card);
    ShowFightButton();
}

void MultiPvpHeroPanel::RemoveRole(int card) {
    const int slot = SlotOf(card);
    // The test for kNone is needed beside the one for the slot: SlotOf(kNone) finds an empty slot,
    // and heros would then be read at -1.
    if (card == kNone || slot == kNone) return;
    heros[card]->isChooise->Owner().SetOn(false);
    CurHeros[slot].Hold(kNone);
    DeletModel(slot);
    SaveLineUp();
    ShowFightButton();
}

void MultiPvpHeroPanel::ShowFightButton() { IdleLook::Set(Startbutton, SlotOf(kNone) != kNone); }

void MultiPvpHeroPanel::BtnOfFight() {
    Ref<UIGameManager> game = UIGameManager::Instance();
    // A second click while the battle loads would count the heroes' uses twice.
    if (game->LoadingPanel->IsOn()) return;
    // From here on each slot has a card, so the loop may index myRoles with it.
    if (SlotOf(kNone) != kNone) return PvpViews::TellOfShortTeam();
    MultiPVPManager::Instance->ClearData();  // a new period may have begun while the panel was open
    Rows<HeroData> team;
    for (int slot = 0; slot < CurHeros.Count(); slot++) {
        DeletModel(slot);
        team.push_back(myRoles[CurHeros[slot].id]);
        MultiPVPManager::CountUse(team.back()->BaseID());
    }
    MultiPVPManager::SaveRoleCount();
    game->MulToPlayRole = team;
    PVPDataManager::SendPlayerData(SAVE_KEY_ENUM::pvp3);
    BattleOrder battle = UIGameManager::NewBattle(GameType::MultiPvp);
    battle.fighters = team;
    battle.wayBack = PanelName::MultiPvp;
    game->Enter(std::move(battle), "MultiPVP");
}

// ---- Models

void MultiPvpHeroPanel::GteScene() {
    Ref<Object> stands = Scene3DManager::Instance()->Team3D->Find(PATH_3D)->Find("RolesModelShow (1)");
    // The index is the slot: 0 stands in the middle, 1 left, 2 right.
    Models = {stands->Find("onMid/Model0"), stands->Find("onLeft/Model1"), stands->Find("onRight/Model2")};
    // Clears what an earlier opening may have left on the stands.
    for (int slot = 0; slot < Models.Count(); slot++) DeletModel(slot);
}

void MultiPvpHeroPanel::CreatModel(Ref<Object> model, int slot) { SetModelNotImmediate(Models[slot], model); }

// The child has to be gone when DestroyNow returns, since the loop ends on the count of children;
// a delayed removal would keep it running.
void MultiPvpHeroPanel::DeletModel(int slot) {
    while (Models[slot]->ChildCount() > 0) Models[slot]->Child(0)->DestroyNow();
}
