// What a panel waits for: a stage of the story, the network with the server's time.
#pragma once
#include "shell/NewFunction.h"
#include "shell/base/PanelName.h"

struct PanelNeeds {
    NewFunction from{};  ///< the feature that it belongs to; none: it is there from the start
    bool online = false;

    bool IsOpenAt(int progress) const { return from == NewFunction{} || ::IsOpenAt(from, progress); }
    static PanelNeeds Of(PanelName name);
};

/// A new panel's name stands in the panel's own header, so that it costs few compilations:
///     inline const PanelName Duel_Window = NewPanel("Duel_Window", {.from = NewFunction::PVP});
/// The names in PanelName.h are older; their numbers stand in tables and logs. The number of a new one
/// follows from the name. A second name with the same number ends the program as it starts.
PanelName NewPanel(const char* name, PanelNeeds needs = {});
