/*
 * Lets the player reorder the sweep team by dragging one hero slot onto another, and slides the
 * two panel halves in and out. OnCreated hooks the drag events of the slots; a drag then runs
 * OnBeginDrop, OnDrop and OnEndDrop, with CurRole, CurRoleIndex and IsDrag carrying its state
 * between them. The drop finds the slot under the finger, exchanges two entries of UIGameManager's
 * ToPlayRole and has the panel redraw its slots from that list.
 */
#include "stages/ui/WSweepMoveManager.h"

#include "engine/core/Ceremony.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroFace.h"
#include "heroes/ui/HeroViews.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "stages/ui/PrisonReadyHeroUI.h"
#include "stages/ui/WSweepManager.h"

FIELDS(PrisonReadyHeroUI, Component) {
    FIELD(PRHeroGo);
    FIELD(PRHeroIcon);
    FIELD(PRHeroNature);
    FIELD(PRHeroRace);
    FIELD(PRHeroStars);
    FIELD(ArrowImg);
    FIELD(HeroLevel);
}

FIELDS(WSweepMoveManager, SingleMono<WSweepMoveManager>) {
    FIELD(LeftPanel);
    FIELD(RightPanel);
    FIELD(leftMoveSpeed);
    FIELD(rightMoveSpeed);
    FIELD(MoveHero);
    FIELD(MoveHeroIcon);
    FIELD(MoveHeroTag);
    FIELD(MoveheroNature);
    FIELD(MoveHeroStars);
}

void PrisonReadyHeroUI::Show(const Shared<HeroData>& hero) {
    HeroFace{PRHeroIcon, PRHeroRace, PRHeroNature, HeroLevel, PRHeroStars}.Show(hero);
}

static constexpr int kLeader = 0;

/// From 0; -1 for an object that is no slot.
static int SlotOf(const Object& object) {
    // The number after the last underscore counts from 1, so a name ending in "_3" gives index 2.
    // Objects without PrisonReadyHeroUI are refused even if their names end in a number.
    int number = 0;
    bool numbered = object.Get<PrisonReadyHeroUI>() && ParseInt(Split(object.Name(), '_').back(), number);
    return numbered && UIGameManager::Instance()->ToPlayRole.HasIndex(number - 1) ? number - 1 : -1;
}

void WSweepMoveManager::OnCreated() {
    panel_ = Owner().Get<WSweepManager>();
    for (const auto& slot : panel_->SweepHeroUIList) {
        Ref<EventTrigger> trigger = slot->PRHeroGo->Get<EventTrigger>();
        trigger->onDragStart.Add(this, [this, slot](const Touch&) { OnBeginDrop(slot->PRHeroGo); });
        trigger->onDrag.Add(this, [this](const Touch& touch) { OnDrop(touch.position); });
        trigger->onDragEnd.Add(this, [this](const Touch& touch) { OnEndDrop(touch.position); });
    }
}

void WSweepMoveManager::OnShown() {
    Ceremony::Begin(Owner());
    Slide(0, 296);
}

void WSweepMoveManager::OnHidden() {
    // Hiding the panel in mid-drag drops the drag without an exchange.
    EndDrag();
    Slide(-400, 1032);
}

void WSweepMoveManager::Slide(float leftX, float rightX) {
    // A slide that is still running would pull the halves towards its own goal, so it is stopped
    // first.
    Tween::KillAll(LeftPanel.Get());
    Tween::KillAll(RightPanel.Get());
    Tween::MoveLocalX(LeftPanel, leftX, leftMoveSpeed);
    Tween::MoveLocalX(RightPanel, rightX, rightMoveSpeed).OnDone(Weak(this, [this] {
        Ceremony::End(Owner());
    }));
}

void WSweepMoveManager::OnBeginDrop(Ref<Object> curRoleUI) {
    int slot = SlotOf(*curRoleUI);
    // An empty slot can't be dragged: IsDrag stays false, and the OnDrop and OnEndDrop that follow
    // do nothing.
    if (slot < 0 || !UIGameManager::Instance()->ToPlayRole[slot]) return;
    CurRole = UIGameManager::Instance()->ToPlayRole[slot];
    CurRoleIndex = slot;
    IsDrag = true;
    ShowMoveRoleInfo(slot);
    SetArrowStart(slot);
}

void WSweepMoveManager::OnDrop(Vec2 pointer) {
    if (IsDrag) HeroViews::Follow(*MoveHero, pointer);
}

void WSweepMoveManager::OnEndDrop(Vec2 pointer) {
    if (!IsDrag) return;
    // Hides the hero under the finger first, so that Radiographic finds the slot beneath it.
    // CurRole and CurRoleIndex stay set, as Radiographic still needs them.
    EndDrag();
    Radiographic(pointer);
}

void WSweepMoveManager::EndDrag() {
    MoveHero->SetOn(false);
    SetArrowEnd();
    IsDrag = false;
}

void WSweepMoveManager::Radiographic(Vec2 pointer) {
    Ref<Object> hit = ScreenObjectAt(pointer);
    int target = hit ? SlotOf(*hit) : -1;
    if (target < 0) return;
    MDebug::Log(hit->Name());
    Shared<HeroData> other = UIGameManager::Instance()->ToPlayRole[target];
    // Exchanges the two places; moving hero 2 to an empty slot 3 leaves slot 2 null. The leader
    // dropped on an empty slot is refused, as slot 0 would be left empty.
    if (other || CurRoleIndex != kLeader) {
        UIGameManager::Instance()->ChangeToPlayList(CurRoleIndex, other, false);
        UIGameManager::Instance()->ChangeToPlayList(target, CurRole, false);
    }
    panel_->UpdateSweepHeroUIList(UIGameManager::Instance()->ToPlayRole);
}

void WSweepMoveManager::ShowMoveRoleInfo(int roleIndex) {
    HeroFace{.icon = MoveHeroIcon, .race = MoveHeroTag, .attackType = MoveheroNature, .stars = MoveHeroStars}
        .Show(UIGameManager::Instance()->ToPlayRole[roleIndex]);
}

// Marks the slots that Radiographic would change. With heroes in 0, 1 and 2 of five slots,
// dragging 0 lights 1 and 2, while dragging 1 lights 0, 2, 3 and 4.
void WSweepMoveManager::SetArrowStart(int FirstPos) {
    // The leader's slot never becomes empty.
    for (int slot = 0; slot < panel_->SweepHeroUIList.Count(); slot++)
        panel_->SweepHeroUIList[slot]->ArrowImg->SetOn(
            slot != FirstPos && (FirstPos != kLeader || UIGameManager::Instance()->ToPlayRole[slot]));
}

void WSweepMoveManager::SetArrowEnd() {
    for (const auto& slot : panel_->SweepHeroUIList) slot->ArrowImg->SetOn(false);
}
