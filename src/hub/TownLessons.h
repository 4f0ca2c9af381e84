// The lessons that begin in the town: which one is due follows from the tutorial record. docs/hub.md has the
// whole road. The bodies are in ui/town/TownLessons.cpp.
#pragma once
#include "shell/base/Prelude.h"

class TutorialSystem;

class TownLessons : public Component {
public:
    // ---- Set in the layout
    Ref<TutorialSystem> Teach22, Teach33_1, Teach34_1, SecondStarTeach, Teach25_2_1, teach_hangkong;
    List<Ref<Object>> TutorialUITrigger;  ///< on while a lesson plays; the first lies over the summon stage

    /// The lesson that is due; under a pop-up it waits until that is closed.
    void Begin();
    void OpenAllTrigger(bool Open);
    void ToPlayTutorial(Ref<Object> teach);
    /// The hometown's first lesson.
    static void StartHomeTeach();

private:
    void OnShown() override;
    void PlayDueTutorial();
    /// For a player who left between the first win and the summon that it pays for.
    static void SummonHesker();
    Routine TeachWhenAlone();
};
