/*
 * Lets the player choose heroes for an expedition, shows the chance of success and starts it.
 * Enabling takes the current task, which Draw and the chance need. Draw lists the owned heroes and
 * ties each cell's tap to its hero; a tap changes selectedRoles and works out the chance again.
 * The start hands the choice and the last chance to the model. The choice outlives a redraw and
 * goes only with ClearData.
 */
#include "hometown/ui/HomeSelected_Window.h"

#include "heroes/RoleDataManager.h"
#include "hometown/ExpeditionList.h"
#include "shell/UIGameManager.h"
#include "shell/base/TextFormatUtil.h"
#include "shell/ui/MButton.h"

FIELDS(RoleUnit, Component) {
    FIELD(topTick);
    FIELD(highLight);
    FIELD(mask);
    FIELD(heroPic);
    FIELD(heroLv);
    FIELD(stars);
}
FIELDS(HomeSelected_Window, BasePanel<HomeSelected_Window>) {
    FIELD(roleUnit);
    FIELD(roleParent);
    FIELD(rewards);
    FIELD(levelText);
    FIELD(probText);
    FIELD(timeText);
    FIELD(startBtn);
    OPERATION(BtnOfStartTask);
}

void RoleUnit::Show(const HeroData& hero) {
    id = hero.RoleID;
    heroPic->sprite = UIGameManager::GetSprite(hero.RoleIcon);
    heroLv->SetText(NumberText(hero.Level));
    LightenStars(hero.Quality);
}

void RoleUnit::LightenStars(int n) {
    // With n at 3, the first three stars are lit. A number above the count of stars lights them
    // all.
    for (int i = 0; i < stars.Count(); i++) stars[i]->SetOn(i < n);
}

void RoleUnit::SetUnableSelected(bool b) {
    SelfBtn()->SetInteractable(!b);
    mask->SetOn(b);
}

void RoleUnit::SetChosen(bool chosen) {
    highLight->SetOn(chosen);
    topTick->SetOn(chosen);
}

void RoleUnit::Reset() {
    SetChosen(false);
    SetUnableSelected(false);
}

void HomeSelected_Window::_OnEnable() { taskQuest = Hometown().CurTask(); }

void HomeSelected_Window::SortHeros() {
    heros = RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleIsOwn);
    // Highest level first, then highest quality: level 20 with quality 3 comes before level 20
    // with quality 2, and both before level 19 with quality 5. Equal heroes keep their order, so
    // cells don't swap between redraws.
    std::ranges::stable_sort(heros, std::greater(), [](const Shared<HeroData>& hero) {
        return std::pair(hero->Level, hero->Quality);
    });
}

void HomeSelected_Window::Draw() {
    unSelectRoles = Hometown().GetUnselectRoles();
    SortHeros();
    HometownDataManager::AutoCreateItems(heros.Count(), roleUnit, rolePool, roleParent);
    for (int place = 0; place < heros.Count(); place++) {
        RoleUnit& cell = *rolePool[place];
        cell.Show(*heros[place]);
        cell.SetUnableSelected(unSelectRoles.Contains(cell.id));
        cell.SetChosen(selectedRoles.Contains(cell.id));
        // Cells are used again on each Draw. An old handler left on one would act along with the
        // new, and a single tap would count twice.
        cell.SelfBtn()->onClick.RemoveAll();
        cell.SelfBtn()->onClick.Add(this, [this, id = cell.id, place] { BtnOfSelectedRole(id, place); });
    }
    rewards->Show(taskQuest->RewardPreview);
    CheckSuccessProb();
}

void HomeSelected_Window::BtnOfSelectedRole(int id, int place) {
    // Remove succeeds if the hero was chosen, so the tap takes the hero out again. Otherwise the
    // hero is added, unless the party is full; then the tap changes nothing.
    if (!selectedRoles.Remove(id)) {
        if (selectedRoles.Count() >= COUNT_SELECTEDROLE) return;
        selectedRoles.push_back(id);
    }
    rolePool[place]->HighLighted();
    CheckSuccessProb();
}

void HomeSelected_Window::CheckSuccessProb() {
    startBtn->SetEnable(!selectedRoles.empty());
    // The sum of levels at which success is certain: the task's level for each place in a full
    // party. It is at least 1, so a task of level 0 does not divide by zero.
    int levels = 0, needed = std::max(taskQuest->Level * COUNT_SELECTEDROLE, 1);
    for (int id : selectedRoles) levels += RoleDataManager::Instance()->FindRoleInRolelist(id)->Level;
    // With 60 needed, heroes of level 20 and 25 give 45 / 60 = 0.75. Anything above 60 stays at 1.
    successProb = std::min(1.f, static_cast<float>(levels) / static_cast<float>(needed));
    levelText->SetText(NumberText(taskQuest->Level));
    probText->SetText(TextFormatUtil::SetPercentText(successProb));
    timeText->SetText(
        HomeTexts::Clock(ExpeditionList::GetReducedTime(Hometown().curHomeBuilding, *taskQuest)));
}

/// At midnight each airport draws a new list, also behind this window.
bool HomeSelected_Window::IsOffered() const {
    // Looked up again by id, since taskQuest may be from a list that has been replaced meanwhile.
    // No result means that the task is gone.
    Shared<AirPortTask> task = Hometown().GetAirPortTask(Hometown().curHomeBuilding, taskQuest->Id);
    return task && !task->done && !task->IsGoing();
}

void HomeSelected_Window::BtnOfStartTask() {
    if (!IsOffered()) {
        UIGameManager::CreatTips("This mission is over. Please choose another one!");
        return HidePanelSelf();
    }
    // The party is handed over before the start, so that it is there when the task begins. Qtime
    // is multiplied by 60: 30 becomes 1800.
    Hometown().SetAirPortTaskRole(
        MakeShared<TaskRole>(TaskRole{taskQuest->Id, successProb, taskQuest->Qtime * 60, selectedRoles}));
    Hometown().StartAirPortTask(taskQuest->Id);
    HidePanelSelf();
}

void HomeSelected_Window::ClearData() {
    for (auto& cell : rolePool) {
        cell->id = 0;
        // The handlers hold the hero ids and places of the last Draw, so they go together with the
        // choice.
        cell->SelfBtn()->onClick.RemoveAll();
        cell->Reset();
    }
    selectedRoles.clear();
    unSelectRoles.clear();
    successProb = 0;
}
