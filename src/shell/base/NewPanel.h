// A new panel's name stands in the panel's own header, so that it costs few compilations:
//     inline const PanelName Duel_Window = NewPanel("Duel_Window");
// The names in PanelName.h are older; their numbers stand in tables and logs.
#pragma once
#include "shell/base/PanelName.h"

/// The number follows from the name. A second name with the same number ends the program as it starts.
PanelName NewPanel(const char* name);
