// The opening cutscene and what follows it.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

/// One picture of a cutscene with its words.
struct CutsceneShot {
    Ref<Object> show;  ///< on during the shot
    std::string text;
    float seconds = 3;
};

/// Plays its shots in turn and reports its end once.
class Cutscene : public Component {
public:
    List<CutsceneShot> shots;
    Ref<Label> caption;
    Event<> onEnd;
    void Skip();

private:
    void OnFirstFrame() override { StartRoutine(Play()); }
    Routine Play();
    void End();
    bool over_ = false;
};

/// When the cutscene is over, a hero for the first battle steps in.
class CutsceneMsg : public Component {
public:
    Ref<Cutscene> cutscene;
    Ref<Object> button;  ///< hidden at the end

private:
    void OnFirstFrame() override;
    void Finish();
    bool alreadFinsh_ = false;
};
