// Leads the hero through the tutorial battle: walk, attack, first skill, boss.
#pragma once
#include "shell/base/Prelude.h"

enum class GuideType { JoystickMove = 0, Attack = 1, Skill0 = 2, Skill4 = 3, Pause = 4 };

class GuideManager : public Component {
public:
    inline static Ref<GuideManager> Instance;

    GuideType guideType = GuideType::JoystickMove;
    List<Ref<Object>> guidePoints;  ///< each is shown while the hero is to walk to it
    int curGuidept = 0;

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void startGuide();
    void Walk();
    void ReachPoint();
    void Wait();
    void Fight();
    void ShowCurrentPoint();

    float t = 0;  ///< seconds left of a pause
    bool init = false;
};
