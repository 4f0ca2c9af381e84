/*
 * Showing the panel is a single UNBUILT call with the method's name.
 */
#include "modes/DravikFusePanel.h"

void DravikFusePanel::OnShow(int) { UNBUILT("DravikFusePanel.OnShow"); }
