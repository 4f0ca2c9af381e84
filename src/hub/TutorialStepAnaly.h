// Plays the tutorial.
#pragma once

class TutorialStepAnaly {
public:
    inline static bool TutorialPlaying = false;
    inline static bool noTutorial = false;  ///< no tutorial starts in this run
};
