#pragma once
#include "shell/base/Prelude.h"

class Enemy;

/// On a boss's halo. A boss has a hero's numbers, and would fall, and fell, within seconds: the halo keeps a
/// buff on it that makes the fight a long one. Not in PVP, against the clock or in a lesson.
class BossMight : public Component {
public:
    int buff = 0, specialBossBuff = 0;

private:
    void OnFrame() override;
    Ref<Enemy> boss_;
};
