#pragma once
#include "shell/base/PanelName.h"

/// Opens what nobody has asked for, over a fight or anywhere else: it takes no press that was meant for what
/// it covers. What a press asks for is opened with Open (shell/base/Say.h).
bool Bring(PanelName name, bool openMask = true);
