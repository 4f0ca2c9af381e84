#include "heropanels/ui/TeamGuide.h"

#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heropanels/ui/TeamPanelManager.h"
#include "hub/TutorialStepAnaly.h"
#include "save/TutorialRecord.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"

FIELDS(TeamGuide, Component) {
    FIELD(Mask);
    FIELD(Mask2);
    FIELD(FingerPressAnim);
    FIELD(FingerAnimUp);
    FIELD_OPTIONAL(teachExit);
    FIELD(EndPos);
    OPERATION(OnFingerDown);
    OPERATION(OnFingerUp);
    OPERATION(BtnOfSkip);
}

namespace {
constexpr int kNoDrag = 0;
constexpr int kBesideLeader = 1 + 2;  ///< the sum of both places
constexpr int kLearnt = 2;
}  // namespace

void TeamGuide::OnShown() {
    // The team's own lesson may come before a second hero has. The town teaches the drag when there is one.
    if (std::ranges::count(RoleDataManager::Instance()->RoleList, true,
                           [](auto& hero) { return hero->isOwn; }) < 2)
        return Owner().SetOn(false);
    UIGameManager::Instance()->isCanReturn = false;
    FingerDownFinsh = false;
    DragFinsh = kNoDrag;
    teamBefore_ = UIGameManager::Instance()->ToPlayRole;
    ChooseGoal();
    FingerPressAnim->SetOn(true);
}

/// The hero before may stand on either side of the leader.
void TeamGuide::ChooseGoal() {
    const Rows<HeroData>& team = UIGameManager::Instance()->ToPlayRole;
    if (team[EndPos] && !team[kBesideLeader - EndPos]) EndPos = kBesideLeader - EndPos;
}

/// Whoever was dropped on steps aside: the lesson leaves the player with more heroes, and none with fewer.
void TeamGuide::KeepTeam() {
    const Rows<HeroData>& team = UIGameManager::Instance()->ToPlayRole;
    for (const Shared<HeroData>& hero : teamBefore_)
        if (hero && !team.Contains(hero) && !team[EndPos])
            UIGameManager::Instance()->ChangeToPlayList(EndPos, hero, true);
}

/// Somebody has joined the team. To change places teaches nothing, but is enough where all are in the team.
bool TeamGuide::IsLearnt() const {
    const Rows<HeroData>& team = UIGameManager::Instance()->ToPlayRole;
    if (std::ranges::any_of(team, [&](auto& hero) { return hero && !teamBefore_.Contains(hero); }))
        return true;
    return DragFinsh == EndPos &&
           std::ranges::none_of(RoleDataManager::Instance()->RoleList,
                                [&](auto& hero) { return hero->isOwn && !team.Contains(hero); });
}

/// It ends with its panel: the town's lesson, which leads back there, switches it on anew.
void TeamGuide::OnHidden() {
    Owner().SetOn(false);
    if (Ref<UIGameManager> game = World::FindFirst<UIGameManager>()) game->isCanReturn = true;
}

void TeamGuide::OnFingerDown() {
    FingerDownFinsh = true;
    DragFinsh = kNoDrag;
}

void TeamGuide::OnFingerUp() {
    FingerDownFinsh = false;
    DragFinsh = kNoDrag;
}

void TeamGuide::BtnOfSkip() { Owner().SetOn(false); }

void TeamGuide::OnFrame() {
    Ref<TeamPanelManager> team = TeamPanelManager::Instance();
    if (FingerDownFinsh && team && team->isSelect && team->isDrag) {
        FingerDownFinsh = false;
        ShowDragging(true);
    }
    if (DragFinsh == kNoDrag) return;
    KeepTeam();
    if (IsLearnt()) return Finish();
    ChooseGoal();
    ShowDragging(false);
    DragFinsh = kNoDrag;
}

void TeamGuide::ShowDragging(bool dragging) {
    FingerAnimUp->SetOn(dragging);
    FingerPressAnim->SetOn(!dragging);
    for (auto& mask : Mask) mask->SetOn(!dragging);
    for (auto& mask : Mask2) mask->SetOn(dragging);
}

void TeamGuide::Finish() {
    Owner().SetOn(false);
    for (auto& mask : Mask2) mask->SetOn(false);
    DragFinsh = kNoDrag;
    if (teachExit) TutorialStepAnaly::BeginTutorial(teachExit);
    TutorialRecord::SetTutorial(teachExit ? "Teach12" : "Teach11", kLearnt);
}
