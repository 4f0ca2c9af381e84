/*
 * On each late frame, lays one mark over the card of the hero to drag and another over the stand
 * that the TeamGuide beside it points at, then sets the hand somewhere between the two.
 */
#include "heropanels/ui/TeamGuideMarks.h"

#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heropanels/ui/TeamGuide.h"
#include "heropanels/ui/TeamPanelManager.h"
#include "shell/UIGameManager.h"

FIELDS(TeamGuideMarks, Component) {
    FIELD(Card);
    FIELD(Goal);
    FIELD(Hand);
}

static constexpr double kSecondsOfADrag = 1.6;

/// A hero who is not in the team yet, else one who was dropped beside the leader.
static Shared<HeroData> HeroToDrag() {
    const Rows<HeroData>& roster = RoleDataManager::Instance()->RoleList;
    const Rows<HeroData>& team = UIGameManager::Instance()->ToPlayRole;
    auto hero = std::ranges::find_if(roster, [&](auto& role) { return role->isOwn && !team.Contains(role); });
    if (hero != roster.end()) return *hero;
    // Reached when the whole of the owned roster is in the team: slot 2 goes before slot 1.
    return team[2] ? team[2] : team[1] ? team[1] : roster.front();
}

static void LayOver(Ref<Object> mark, const Object& control) {
    // Goes by way of the screen, as mark and control may have different parents.
    Vec2 middle = LocalPointOf(*mark->Parent(), ScreenPointOf(control));
    mark->SetLocalPosition({middle.x, middle.y, 0});
    mark->GetBox()->SetSize(control.GetBox()->Size());
}

void TeamGuideMarks::OnLateFrame() {
    Ref<TeamPanelManager> panel = TeamPanelManager::Instance();
    LayOver(Card, *panel->RevealCard(HeroToDrag()));
    LayOver(Goal, *panel->BtnModelSelect[Owner().Get<TeamGuide>()->EndPos]);
    // The share of the present stroke: at 4.0 s the remainder is 0.8, so way is 0.5.
    auto way = static_cast<float>(std::fmod(Time::RealNow(), kSecondsOfADrag) / kSecondsOfADrag);
    Hand->SetLocalPosition(Lerp(Card->LocalPosition(), Goal->LocalPosition(), Eased(Ease::InOutQuart, way)));
}
