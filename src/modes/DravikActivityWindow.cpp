/*
 * Showing the offer is a single UNBUILT call with the method's name.
 */
#include "modes/DravikActivityWindow.h"

void DravikActivityWindow::OnShow(bool next) { UNBUILT("DravikActivityWindow.OnShow"); }
