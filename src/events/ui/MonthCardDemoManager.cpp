/*
 * Matches the current level against a short table of trials when the window opens, creates the
 * hero of the matching row and marks its picture. DemoRole carries that hero from the opening to
 * the button, which closes the window and then lends him.
 */
#include "events/ui/MonthCardDemoManager.h"

#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(MonthCardDemoManager, BasePanel<MonthCardDemoManager>) {
    FIELD(TryHeroList);
    OPERATION(ClickTry);
}

namespace {

struct Trial {
    int stage, hero, level;
};
/// In the order of the window's pictures.
constexpr Array<Trial, 3> kTrials{{{4, 5025, 4}, {6, 5018, 6}, {8, 5006, 8}}};

// An empty team, or one whose first place is empty, gives an empty name instead of a null access.
std::string LeaderName(const List<Shared<HeroData>>& team) {
    return !team.empty() && team[0] ? team[0]->RoleName : "";
}

}  // namespace

void MonthCardDemoManager::_OnEnable() {
    for (int i = 0; i < kTrials.Count(); i++) {
        // On stage 6 the row with index 1 matches: hero 5018 is made at level 6 and picture 1 is
        // lit.
        if (kTrials[i].stage != UIGameManager::CurrentLevel) continue;
        DemoRole =
            RoleDataManager::Instance()->CreateRole(kTrials[i].hero, HeroData::kTopQuality, kTrials[i].level);
        SetUI(i);
    }
}

void MonthCardDemoManager::SetUI(int HeroIndex) {
    for (int i = 0; i < TryHeroList.Count(); i++) TryHeroList[i]->SetOn(i == HeroIndex);
}

void MonthCardDemoManager::ClickTry() {
    HidePanelSelf();
    if (!DemoRole) return;
    MDebug::Log("试用角色传值", DemoRole->RoleName, LeaderName(UIGameManager::Instance()->ToPlayRole));
    UIGameManager::LendHero(DemoRole);
}
