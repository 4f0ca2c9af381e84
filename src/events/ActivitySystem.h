// Timed web activities.
#pragma once
#include "shell/base/SingleMono.h"

class ActivitySystem : public SingleMono<ActivitySystem> {
public:
    /// Asks the maker's service for the list.
    void GetGetActivityList();
};
