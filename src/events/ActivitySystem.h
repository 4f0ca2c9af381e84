// Timed web activities.
#pragma once
#include "shell/SingleMono.h"

class ActivitySystem : public SingleMono<ActivitySystem> {
public:
    /// Asks the maker's service for the list.
    void GetGetActivityList();
};
