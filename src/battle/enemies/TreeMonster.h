#pragma once
#include "battle/enemies/Enemy.h"

/// Stands in a scene and sleeps until a hero comes near; from then on it strikes whoever is in reach. It
/// takes its numbers from its template, never moves and never counts for a win.
class TreeMonster : public Enemy {
public:
    void createStateMachine() override;

private:
    void OnFirstFrame() override;
    void OnFrame() override;
};
