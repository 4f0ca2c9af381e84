/*
 * Leads guard duty from the day's mission through the choice of a team to the goods won.
 * WPoliceManager shows the area and keeps its attribute in static fields, which WSetTeamManager
 * falls back on when today has no area of its own. Draw and OnValueChanged both change the team in
 * policeHeroDataList and then call RefreshTeam, which brings slots, highlights, skill and button
 * into line with it. PoliceSuccessManager afterwards shows what PickedUp and GuardDuty hold.
 * WSetDragMove works apart from this team: it moves cards between parents and reports swaps to
 * RoleDataManager.
 */
#include "modes/ui/WSetTeamManager.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Focus.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/ui/HeroViews.h"
#include "items/VipTowerSys.h"
#include "shell/SendPageJumpManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"
#include "stages/PickedUp.h"

FIELDS(WPoliceManager, BasePanel<WPoliceManager>) {
    FIELD(missionRequest);
    FIELD(missionRequestIcon);
    FIELD(ClickShowArea);
    FIELD(ShowGiftParent);
    OPERATION(ClickStartMission);
    OPERATION(BtnOfToWorldBoss);
}
FIELDS(_PoliceHeroUI, Component) {
    FIELD(policeHeroGo);
    FIELD(policeHeroIcon);
    // The optional parts may be absent from a cell; HeroFace is also given empty references by
    // other callers.
    FIELD_OPTIONAL(policeHeroRace);
    FIELD_OPTIONAL(policeHeroAttackType);
    FIELD(PoliceHeroLevel);
    FIELD_OPTIONAL(PoliceHeroStar);
    FIELD_OPTIONAL(highLightImg);
}
FIELDS(WSetTeamManager, BasePanel<WSetTeamManager>) {
    FIELD(policeHeroItem);
    FIELD(policeHeroParents);
    FIELD(NoHeroMask);
    FIELD(battleHeroList);
    FIELD(PoliceSkillUIList);
    FIELD(missionRequest);
    FIELD(missionLimitTime);
    FIELD(btnFightText);
    FIELD(missionRequestIcon);
    OPERATION(EmptySlot);
    OPERATION(ClickStars);
}
FIELDS(WSetTeamMoveManager, TeamDrag) { FIELD(MoveHero); }
FIELDS(WSetDragMove, Component) { FIELD(InitCanvas); }
FIELDS(PoliceSuccessManager, BasePanel<PoliceSuccessManager>) {
    FIELD(PoliceDropList);
    FIELD(PoliceDropCoin);
    FIELD(ShowBoxParent);
    FIELD(NoDrops);
    FIELD(frame);
    FIELD(shelf);
    OPERATION(BtnExit);
    OPERATION(OnPointDowm);
    OPERATION(OnPointUp);
}

using namespace ModeViews;

namespace {
constexpr int kPolicePage = 5;
constexpr int kPoliceCells = 16;

// Without an area the text says so and the icon keeps its last picture. With one, the attribute
// decides which table attributeId indexes: races for a species, tags otherwise.
void ShowArea(const std::optional<GuardArea>& area, Label& text, Image& icon) {
    text.SetText(area ? area->text : "Error Area");
    if (!area) return MDebug::Log("点击错误");
    Ref<UIGameManager> game = UIGameManager::Instance();
    icon.SetSprite(
        (area->attribute == AttributeEnum::RoleSpecies ? game->Races : game->Tags)[area->attributeId]);
}

void ShowTip(Object& tip, const std::string& text) {
    tip.Child(0)->Get<Label>()->SetText(text);
    tip.SetOn(true);
}
}  // namespace

// ---- The entry

void WPoliceManager::_Awake() {
    for (int i = 0; i < ClickShowArea->ChildCount(); i++) {
        Ref<Object> reward = ClickShowArea->Child(i);
        Ref<EventTrigger> trigger = reward->GetOrAdd<EventTrigger>();
        // Each handler captures its own reward, because ClickShowGift works out the text and
        // position from that object's name.
        trigger->onPress.Add(this, [this, reward](const Touch&) { ClickShowGift(reward); });
        trigger->onRelease.Add(this, [this](const Touch&) { ClickHideShow(); });
    }
}

void WPoliceManager::_OnEnable() { UIGameManager::IsOpenActivityWindow(kPolicePage); }

void WPoliceManager::ShowDayMission(int missionIndex) {
    std::optional<GuardArea> area = GuardArea::Of(missionIndex);
    ShowArea(area, *missionRequest, *missionRequestIcon);
    // An unknown index leaves the static attribute pair untouched, so TodaysHeroes never falls
    // back on half an area.
    if (!area) return;
    attribute = area->attribute;
    attributeId = area->attributeId;
}

void WPoliceManager::ClickShowGift(Ref<Object> go) {
    constexpr Array kNames{"Coin", "Card treasure chest", "Transformation Item treasure chest",
                           "Equipment treasure chest", "Crystal treasure chest"};
    // Names count from 1, places from 0. A reward numbered 3 gets place 2, the third text, and x =
    // 105 * 2 - 180 = 30. A number outside the five texts shows no tip.
    int place = NumberInName(*go) - 1;
    if (!kNames.HasIndex(place)) return;
    ShowGiftParent->GetBox()->SetAnchoredPosition({static_cast<float>(105 * place - 180), -110});
    ShowTip(*ShowGiftParent, kNames[place]);
}

// ---- The team

void _PoliceHeroUI::Show(const Shared<HeroData>& hero) {
    HeroFace{policeHeroIcon, policeHeroRace, policeHeroAttackType, PoliceHeroLevel, PoliceHeroStar}.Show(
        hero);
}

// Translates the team into cells of the grid by base id, in the order of ChosedRoleID; -1 stands
// for a member who is not admitted. With admitted ids 11, 12, 13, a team of 13 and 20 gives 2 and
// -1. Callers use the position in the result as the slot.
List<int> WSetTeamManager::choicedHeroList() const {
    const List<int> admitted = BaseIds(CanCholicedHeroList);
    List<int> cells;
    for (int id : ChosedRoleID()) cells.push_back(admitted.IndexOf(id));
    return cells;
}

void WSetTeamManager::_OnEnable() {
    UIGameManager::CheckAchievement();
    if (TodaysHeroes().empty()) Toast("You don't have an eligible hero yet, please get it first.");
}

Rows<HeroData> WSetTeamManager::TodaysHeroes() {
    const std::optional<GuardArea> area = GuardArea::Of(GuardArea::Today());
    return area ? GuardArea::Heroes(area->attribute, area->attributeId)
                : GuardArea::Heroes(WPoliceManager::attribute, WPoliceManager::attributeId);
}

void WSetTeamManager::Draw() {
    // Has to come first, since choicedHeroList looks the team up in this list.
    CanCholicedHeroList = TodaysHeroes();
    // A member may wear another form by now, or not be admitted today.
    const List<int> cells = choicedHeroList();
    for (int slot = 0; slot < cells.Count(); slot++)
        policeHeroDataList[slot] = cells[slot] < 0 ? nullptr : CanCholicedHeroList[cells[slot]];
    ShowGrid();
    RefreshTeam();
    ShowAttempts();
}

void WSetTeamManager::ShowGrid() {
    // The team is asked at the moment of the press, not when the grid is built, so a press takes a
    // chosen hero out and puts another one in.
    auto pressed = Weak(this, [this](int cell) { OnValueChanged(!choicedHeroList().Contains(cell), cell); });
    HeroViews::ShowHeroPlaces(policeHeroList, CanCholicedHeroList,
                              WholeRows(*policeHeroParents, CanCholicedHeroList.Count(), kPoliceCells),
                              policeHeroItem, policeHeroParents, "PoliceHero_", pressed);
    ShowHeroes(policeHeroList, CanCholicedHeroList);
    NoHeroMask->SetOn(CanCholicedHeroList.empty());
}

void WSetTeamManager::ShowAttempts() {
    int left = GetRemainTimes();
    missionLimitTime->SetText("Can challenge today" + NumberText(left) + "次");
    ShowArea(GuardArea::Of(GuardArea::Today()), *missionRequest, *missionRequestIcon);
    btnFightText->SetText(left >= 1                                    ? "Start fighting"
                          : VipTowerSys::VipLevel() < kExtraAttemptVip ? "Vip 4 can challenge"
                                                                       : "No challenge time");
    ShowFightButton();
}

// Redraws what depends on the team and leaves the cells of the grid as they are. A change in the
// admitted heroes needs Draw instead.
void WSetTeamManager::RefreshTeam() {
    ShowHeroes(battleHeroList, policeHeroDataList);
    Highlight(policeHeroList, CanCholicedHeroList, ChosedRoleID());
    ShowCaptainSkill();
    ShowFightButton();
}

void WSetTeamManager::ShowFightButton() {
    // The button is found as the direct parent of its text, so nothing may be put between the two.
    const Ref<Object> fight = btnFightText->Owner().Parent();
    const bool lacksHeroes = UIGameManager::IsListEmpty(policeHeroDataList);
    // The look and the flag differ on purpose: with a hero set but no attempt left, the button
    // looks idle while its action is not marked idle. Without heroes both are set.
    IdleLook::Set(fight, lacksHeroes || GetRemainTimes() < 1);
    fight->Get<MainAction>()->idle = lacksHeroes;  // no hero makes up for a challenge
}

void WSetTeamManager::OnValueChanged(bool isOn, int policeHeroIndex) {
    if (!CanCholicedHeroList.HasIndex(policeHeroIndex)) return;
    const Shared<HeroData>& hero = CanCholicedHeroList[policeHeroIndex];
    // A hero takes the first empty slot: with A, none, B, a new C lands in slot 1. Removing a
    // member leaves a gap, and the others keep their slots. A full team or a hero already in it
    // changes nothing.
    int slot = policeHeroDataList.IndexOf(hero), free = policeHeroDataList.IndexOf(nullptr);
    if (isOn && slot < 0 && free >= 0) policeHeroDataList[free] = hero;
    if (!isOn && slot >= 0) policeHeroDataList[slot] = nullptr;
    RefreshTeam();
}

// OnValueChanged counts by cells, so the slot is translated first. A -1 from that lookup ends at
// its range check.
void WSetTeamManager::EmptySlot(int slot) { OnValueChanged(false, choicedHeroList()[slot]); }

void WSetTeamManager::ClickStars() {
    if (UIGameManager::IsListEmpty(policeHeroDataList))
        return Toast("You have not select hero, please select");
    // The toast depends on whether the present VIP level already grants extra attempts: below 1, a
    // higher level is suggested; otherwise the day's limit is reached.
    if (GetRemainTimes() <= 0)
        return Toast(VipTowerSys::GetVipBouns().addBigboss < 1
                         ? "Increase the level of supreme to increase the number of challenges"
                         : "The biggest challenge has been reached today");
    SendPageJumpManager::Instance()->SendPageJump("星穹巡防队战斗场景");
    // The team goes in with its gaps, so empty slots are still null entries here.
    UIGameManager::Instance()->EnterSpecialLevel(kStage, policeHeroDataList, GameType::Guard);
}

Ref<Object> WSetTeamMoveManager::PickUp(const Shared<HeroData>& hero) {
    MoveHero->Show(hero);
    return MoveHero->policeHeroGo;
}

void WSetDragMove::OnPress(const Touch&) {
    Owner().SetLocalScale({0.7f, 0.7f, 0.7f});
    // Must be noted before the card moves to the canvas, as its parent is then the canvas and the
    // way back would be lost.
    Instead_gameObject = Owner().Parent();
    Owner().SetParent(InitCanvas.Get());
    // Lets the release find what lies under the card; otherwise the card itself would be hit at
    // the finger's position.
    Owner().GetOrAdd<FadeGroup>()->takesTouch = false;
}

void WSetDragMove::OnDrag(const Touch& touch) {
    // The point is local to InitCanvas, which fits because OnPress made that canvas the card's
    // parent.
    Vec2 place = LocalPointOf(*InitCanvas, touch.position);
    Owner().SetLocalPosition({place.x, place.y, 0});
}

void WSetDragMove::OnRelease(const Touch& touch) {
    Object& tran_A = Owner();
    // Home starts as the old parent, so a card released over anything without one of the two tags
    // goes back where it came from.
    Ref<Object> target = ScreenObjectAt(touch.position), home = Instead_gameObject;
    if (target && target->Tag() == "UHero") {
        home = target;
    } else if (target && target->Tag() == "UHeroBg") {
        // The touch may hit the picture inside a card; the swap needs the card itself, one level
        // up.
        if (target->Name() == "PoliceHeroIcon") target = target->Parent();
        // Read before the other card is moved, since afterwards its parent would be the slot the
        // dragged card left.
        home = target->Parent();
        target->SetParent(Instead_gameObject.Get());
        target->SetLocalPosition({});
        // Names count from 1 and places from 0, so cards whose names end in 3 and 5 swap places 2
        // and 4.
        RoleDataManager::Instance()->ChangePlace(NumberInName(tran_A) - 1, NumberInName(*target) - 1);
    }
    tran_A.SetParent(home.Get());
    tran_A.SetLocalScale({1, 1, 1});
    tran_A.SetLocalPosition({});
    // Undoes the setting from OnPress; without it the card could not be picked up again.
    tran_A.GetOrAdd<FadeGroup>()->takesTouch = true;
}

// ---- The result

void PoliceSuccessManager::Draw() {
    ShowList = PickedUp;
    PoliceDropCoin->SetText(NumberText(GuardDuty::paidGold));
    // Walks the cells, so unused ones are switched off and goods beyond the last cell are not
    // drawn.
    for (int place = 0; place < PoliceDropList.Count(); place++) {
        Ref<ItemGrid> cell = PoliceDropList[place];
        cell->Owner().SetOn(ShowList.HasIndex(place));
        if (!ShowList.HasIndex(place)) continue;
        cell->Show(ShowList[place]);
        // Set after Show, so the picked-up number stands whatever Show wrote there.
        cell->itemNum->SetText(NumberText(ShowList[place].Num));
    }
    NoDrops->SetOn(ShowList.empty());
    FitFrame();
}

static constexpr int kColumns = 3;  ///< of the goods

void PoliceSuccessManager::FitFrame() {
    constexpr float kNote = 90, kRow = 124, kRim = 22, kAround = 270;
    // Rounds up to whole rows, counting just the goods that have a cell. Four goods give (4 + 2) /
    // 3 = 2 rows, a shelf of 22 + 2 * 124 = 270 and a frame of 540. With no goods the shelf keeps
    // 90 for the note.
    const int rows = Divide(std::min(ShowList.Count(), PoliceDropList.Count()) + kColumns - 1, kColumns);
    const float height = rows == 0 ? kNote : kRim + kRow * static_cast<float>(rows);
    for (auto [part, tall] : {std::pair{shelf, height}, {frame, height + kAround}})
        part->GetBox()->SetSize({part->GetBox()->Size().x, tall});
}

void PoliceSuccessManager::OnPointDowm(int Postion) {
    if (!ShowList.HasIndex(Postion)) return;
    // The column sets x and the row sets y: place 4 is column 1 of the second row, so the tip
    // stands at x = 130 - 200 = -70 and y = 55.
    ShowBoxParent->SetLocalPosition(
        {static_cast<float>(130 * (Postion % kColumns) - 200), Postion < kColumns ? 180.0f : 55.0f, 0});
    ShowTip(*ShowBoxParent, UIGameManager::GetItmeName(ShowList[Postion].Id()));
}
