// Timed web activities.
#pragma once
#include "shell/base/SingleMono.h"

struct ActivityClass {
    std::string site;  ///< where it opens by itself: "page_kind_threshold", several joined by ","
};

class ActivitySystem : public SingleMono<ActivitySystem> {
public:
    /// Asks the maker's service for the list.
    void GetGetActivityList();
    /// None while no list has come.
    static std::optional<List<ActivityClass>> HaveActivity();
};
