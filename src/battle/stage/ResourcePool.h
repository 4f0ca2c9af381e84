// Objects from named templates, reused by switching them off and on.
#pragma once
#include "shell/base/SingleMono.h"

class ResourcePool : public SingleMono<ResourcePool> {
public:
    void init();
    /// Begins to load the fight team's models and effects.
    void RoleInit();
    /// Empties the pool when a battle is left.
    void restPool();
    /// Switches everything off that the pool has spawned.
    void HideAll();
};
