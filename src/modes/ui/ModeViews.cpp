/*
 * Gathers what the mode panels share: checks that toast and answer false, the way into a battle,
 * lists made from stage rows, and widgets for dragging heroes, showing drops and explaining the
 * leader's skill. The free functions keep no state of their own. A drag runs from BeginDrag
 * through IsDragIng to EndDrag, with CurHeroPos holding the source slot and IsDrag telling whether
 * a hero was picked up; the derived class supplies the team and its redraw. DropRow and
 * CaptainSkillUI remember what they last showed, so that a later press can explain it.
 */
#include "modes/ui/ModeViews.h"

#include "engine/ui/Layout.h"
#include "heroes/SkillDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "shell/BattleOrder.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/rows/MapData.h"
#include "stages/ui/PrizeCells.h"

FIELDS(HeroPick, Component) {
    FIELD(icon);
    FIELD(markImg);
    FIELD(natureImg);
    FIELD(level);
    FIELD_OPTIONAL(starManager);
    FIELD_OPTIONAL(highLightImg);
}
FIELDS(TeamDrag, Component) { FIELD(slots); }
FIELDS(DropRow, Component) {
    FIELD(cells);
    FIELD(describ);
    OPERATION(OnPointerDown);
    OPERATION(OnPointerUp);
}
FIELDS(CaptainSkillUI, Component) {
    FIELD(skillUIGo);
    FIELD(skillIcon);
    FIELD(skillInfo);
    OPERATION(OnPointDown);
    OPERATION(OnPointUp);
}

namespace ModeViews {

void Trace(const std::string& text) {
    if (MDebug::AllowLogError) Log::WriteQuietly(LogLevel::Error, text);
}

bool CheckServerTime() {
    if (!TimeDataManager::isServerTime) Toast("The current time is wrong, please regain time on the network");
    return TimeDataManager::isServerTime;
}

bool CheckTeam(const Rows<HeroData>& team) {
    bool nobody = UIGameManager::IsListEmpty(team);
    if (nobody) Toast("Please select hero to play");
    return !nobody;
}

// The order is moved into the manager at the end, so every field must be filled before that call.
void Enter(FROMTYPE kind, int stage, const Rows<HeroData>& team, GameType type) {
    BattleOrder battle = UIGameManager::NewBattle(type);
    battle.stage = stage;
    battle.kind = kind;
    battle.fighters = RoleDataManager::Instance()->FindRoleInRolelist(team);
    UIGameManager::Instance()->Enter(std::move(battle));
}

// The panel behind is hidden on condition that CanOpenPanel agrees, while ShowPanel is called
// either way.
void LeaveWindowFor(PanelBase& window, PanelName panel) {
    window.HidePanelSelf();
    if (UIManagerBase::CanOpenPanel(panel)) window.HidePanel(UIManagerBase::Instances->GetCurrentOpenPanel());
    window.ShowPanel(panel);
}

SpritePtr Portrait(const HeroData& hero) { return UIGameManager::RoleIcon[hero.RoleIcon]; }

// The first boss id is the one that counts, so the row must list at least one.
Shared<HeroData> BossOf(const MapData& stage) {
    return RoleDataManager::Instance()->FindRoleNotClone(stage.BossID[0]);
}

// A DropDebrisID of 0 means no fragment. DropRates tests this same field, which keeps the two
// lists in step: with two things and a fragment, index 2 is the fragment in both.
List<int> DropIds(const MapData& stage) {
    List<int> ids(stage.DropThingsID.begin(), stage.DropThingsID.end());
    if (stage.DropDebrisID != 0) ids.push_back(stage.DropDebrisID);
    return ids;
}

List<int> DropRates(const MapData& stage) {
    List<int> rates(stage.DropThingsProbability.begin(), stage.DropThingsProbability.end());
    if (stage.DropDebrisID != 0) rates.push_back(stage.DropDebrisProbability);
    return rates;
}

// A place outside the list, such as -1, hides them all.
void ShowOnly(const List<Ref<Object>>& objects, int place) {
    for (int i = 0; i < objects.Count(); i++) objects[i]->SetOn(i == place);
}

List<int> BaseIds(const Rows<HeroData>& heroes) {
    List<int> ids;
    for (const auto& hero : heroes) ids.push_back(hero ? hero->BaseID() : 0);
    return ids;
}

// Adding columns - 1 rounds up: 12 heroes in 5 columns give 16 / 5 = 3 rows, so 15 cells. The
// minimum is not rounded, so it should itself be a multiple of the columns.
int WholeRows(const Object& grid, int heroes, int leastCells) {
    int columns = grid.Get<GridLayout>()->columns;
    return std::max(leastCells, Divide(heroes + columns - 1, columns) * columns);
}

// A failed parse gives -1 and not 0, because 0 is a valid number for a caller.
int NumberInName(const Object& object) {
    int number = 0;
    return ParseInt(Split(object.Name(), '_').back(), number) ? number : -1;
}

}  // namespace ModeViews

// ---- Dragging

void TeamDrag::OnCreated() {
    // Each start handler captures its own slot; the other two need just the finger's place, since
    // CurHeroPos remembers the source.
    for (int slot = 0; slot < slots.Count(); slot++) {
        Ref<EventTrigger> trigger = slots[slot]->Get<EventTrigger>();
        trigger->onDragStart.Add(this, [this, slot](const Touch&) { BeginDrag(slot); });
        trigger->onDrag.Add(this, [this](const Touch& touch) { IsDragIng(touch.position); });
        trigger->onDragEnd.Add(this, [this](const Touch& touch) { EndDrag(touch.position); });
    }
}

void TeamDrag::BeginDrag(int firstPosion) {
    CurHeroPos = firstPosion;
    if (!Team()[CurHeroPos]) return;
    IsDrag = true;
    dragged_ = PickUp(Team()[CurHeroPos]);
    ShowArrow();
}

// Uses the same test as EndDrag, so a lit arrow marks a slot that will take the drop.
void TeamDrag::ShowArrow() {
    for (int to = 0; to < slots.Count(); to++)
        slots[to]->Find("ArrowImg")->SetOn(to != CurHeroPos && MayDrop(CurHeroPos, to));
}

void TeamDrag::IsDragIng(Vec2 pointer) {
    if (IsDrag) HeroViews::Follow(*dragged_, pointer);
}

// LetGo comes first, so that the picture under the finger is off before RayCheck looks for a slot
// there. A miss, the source slot or a forbidden slot ends the drag without a swap or redraw.
void TeamDrag::EndDrag(Vec2 pointer) {
    LetGo();
    int to = RayCheck(pointer);
    if (to < 0 || to == CurHeroPos || !MayDrop(CurHeroPos, to)) return;
    Swap(CurHeroPos, to);
    Redraw();
}

// Also runs when the component is hidden, perhaps before any drag, hence the test of dragged_.
void TeamDrag::LetGo() {
    IsDrag = false;
    if (dragged_) dragged_->SetOn(false);
    CloseArrow();
}

void TeamDrag::CloseArrow() {
    for (const auto& slot : slots) slot->Find("ArrowImg")->SetOn(false);
}

// ---- Drops and the leader's skill

void DropRow::Show(const List<GoodsInfo>& goods) {
    // Kept for OnPointerDown, which looks up the name by place.
    goods_ = goods;
    for (int place = 0; place < cells.Count(); place++) {
        cells[place]->Owner().SetOn(goods.HasIndex(place));
        if (goods.HasIndex(place)) cells[place]->Show(goods[place]);
    }
}

// A count of 1 and a shared quality make equal ids compare as equal goods: ids 5, 7, 5 fill two
// cells.
void DropRow::ShowKinds(const List<int>& ids, int quality) {
    List<GoodsInfo> kinds;
    for (int id : ids)
        if (GoodsInfo kind(id, 1, quality); !kinds.Contains(kind)) kinds.push_back(kind);
    Show(kinds);
}

void DropRow::OnPointerDown(int place) {
    if (!goods_.HasIndex(place)) return;
    const std::string describText = UIGameManager::GetItmeName(goods_[place].Id());
    PrizeCells::ShowHint(describ, &cells[place]->Owner(), describText);
}

// Without a leader skill_ becomes null, which hides the button and also makes OnPointDown do
// nothing.
void CaptainSkillUI::Show(const Shared<HeroData>& leader) {
    skill_ = leader ? SkillDataManager::Instance()->GetSkillBaseInfo(leader->CaptainSkill) : nullptr;
    skillUIGo->SetOn(skill_ != nullptr);
    if (skill_) skillIcon->SetSprite(UIGameManager::GetSprite(skill_->Icon));
}

void CaptainSkillUI::OnPointDown() {
    if (!skill_) return;
    skillInfo->SetText(skill_->Describe);
    skillInfo->Owner().Parent()->SetOn(true);
}
