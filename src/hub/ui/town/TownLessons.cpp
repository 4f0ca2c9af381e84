/*
 * Picks the tutorial that is due in the town and starts it. Begin waits until no window covers the
 * town, then PlayDueTutorial goes through a fixed list of tests on the numbers in TutorialRecord.
 * Those numbers are the shared state: some tests move theirs on right here, so that the same
 * lesson isn't due again at the next visit.
 */
#include "hub/TownLessons.h"

#include "heroes/rows/HeroData.h"
#include "hub/ui/MainPanelManager.h"
#include "hub/ui/town/TownCamera.h"
#include "items/shop/ui/AllChectManager.h"
#include "shell/Scene3DManager.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/DoSth.h"

FIELDS(TownLessons, Component) {
    FIELD(Teach22);
    FIELD(Teach33_1);
    FIELD(Teach34_1);
    FIELD(SecondStarTeach);
    FIELD(Teach25_2_1);
    FIELD(teach_hangkong);
    FIELD(TutorialUITrigger);
    OPERATION(ToPlayTutorial);
}

namespace {

/// Numbers in UIGameManager::Teach.
constexpr int kJourneyTutorial = 13, kSummonTutorial = 19, kSuperSummonTutorial = 20;

constexpr int kHesker = IdOf(AllItems::HeskerHero);

}  // namespace

void TownLessons::OnShown() {
    // The trigger brings the mask of the town along.
    TutorialUITrigger[0]->Get<SetTrueOrNot>()->sthToTrueOrNot[0].Sth = Scene3DManager::Instance()->MaskObject;
}

void TownLessons::Begin() {
    if (MainPanelManager::HasPopUp())
        StartRoutine(TeachWhenAlone());
    else
        PlayDueTutorial();
}

/// A speech below a window can't be read.
Routine TownLessons::TeachWhenAlone() {
    co_await Until([] { return !MainPanelManager::HasPopUp(); });
    PlayDueTutorial();
}

/// The first test that starts a tutorial stops the rest.
void TownLessons::PlayDueTutorial() {
    // Reads TutorialPlaying at each call instead of once before the list, which is what lets a
    // start further up hold back the tests below.
    auto due = [](const char* key, int value) {
        return !TutorialState::TutorialPlaying && TutorialRecord::GetTutorial(key) == value;
    };
    if (due("teach22", 0)) TutorialState::BeginTutorial(Teach22);
    if (due("Teach15", 1)) {
        // Moves on even when Hesker isn't last in the team. The lesson isn't played then, and this
        // test fails from now on while the number stays 2.
        TutorialRecord::SetTutorial("Teach15", 2);
        const auto& team =
            UIGameManager::Instance()->ToPlayRole;  // the lesson points at Hesker's place in it
        // back() needs a team with at least one place; the place itself may be empty.
        if (team.back() && team.back()->BaseID() == kHesker) TutorialState::BeginTutorial(SecondStarTeach);
    }
    if (due("Teach18", 1)) {
        UIGameManager::ToPlayTutorial(kSummonTutorial);
        AllChectManager::ResetTeach();
        TutorialRecord::SetTutorial("Teach18", 2);
    }
    if (due("Teach20", 1)) {
        TutorialRecord::SetTutorial("Teach20", 2);
        UIGameManager::ToPlayTutorial(kSuperSummonTutorial);
    }
    if (due("teach22", 1) && due("Teach12", 0)) TutorialState::BeginTutorial(Teach33_1);
    if (due("Teach12", 2)) TutorialState::BeginTutorial(Teach34_1);
    if (due("Teach11", 1) && TutorialRecord::GetTutorial("Teach12") != 1) {
        SummonHesker();
        TutorialState::BeginTutorial(Teach25_2_1);
    }
    if (due("teach22", 1) && due("Teach12", 3) && due("Teach11", 2)) {
        MDebug::Log("点击卢玛之旅成就");
        UIGameManager::ToPlayTutorial(kJourneyTutorial);
    }
}

// Only closing the triggers while this component is on asks the camera to place the hero again.
void TownLessons::OpenAllTrigger(bool Open) {
    for (auto& trigger : TutorialUITrigger) trigger->SetOn(Open);
    if (!Open && IsOn())
        Owner().Get<TownCamera>()->CalculCameraSamllVB();  // the hero comes back onto his stage
}

void TownLessons::ToPlayTutorial(Ref<Object> teach) {
    TutorialState::BeginTutorial(teach->Get<TutorialSystem>());
}

// Finds the lesson through the main panel's owner; without a main panel nothing starts.
void TownLessons::StartHomeTeach() {
    if (auto town = MainPanelManager::Instance())
        TutorialState::BeginTutorial(town->Owner().Get<TownLessons>()->teach_hangkong);
}
