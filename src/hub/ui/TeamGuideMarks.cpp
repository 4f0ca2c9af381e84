#include "hub/ui/TeamGuideMarks.h"

#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heropanels/ui/TeamPanelManager.h"
#include "hub/ui/TeamGuide.h"
#include "shell/UIGameManager.h"

FIELDS(TeamGuideMarks, Component) {
    FIELD(Card);
    FIELD(Goal);
    FIELD(Hand);
}

static constexpr double kSecondsOfADrag = 1.6;

/// The roster's place of a hero who is not in the team yet, else of one who was dropped beside the leader.
static int CardToDrag() {
    const Rows<HeroData>& roster = RoleDataManager::Instance()->RoleList;
    const Rows<HeroData>& team = UIGameManager::Instance()->ToPlayRole;
    auto hero = std::ranges::find_if(roster, [&](auto& role) { return role->isOwn && !team.Contains(role); });
    return hero != roster.end() ? roster.IndexOf(*hero)
                                : std::max(0, roster.IndexOf(team[2] ? team[2] : team[1]));
}

static void LayOver(Ref<Object> mark, const Object& control) {
    Vec2 middle = LocalPointOf(*mark->Parent(), ScreenPointOf(control));
    mark->SetLocalPosition({middle.x, middle.y, 0});
    mark->GetBox()->SetSize(control.GetBox()->Size());
}

void TeamGuideMarks::OnLateFrame() {
    Ref<TeamPanelManager> panel = TeamPanelManager::Instance();
    LayOver(Card, *panel->RevealCard(CardToDrag()));
    LayOver(Goal, *panel->BtnModelSelect[Owner().Get<TeamGuide>()->EndPos]);
    auto way = static_cast<float>(std::fmod(Time::RealNow(), kSecondsOfADrag) / kSecondsOfADrag);
    Hand->SetLocalPosition(Lerp(Card->LocalPosition(), Goal->LocalPosition(), Eased(Ease::InOutQuart, way)));
}
