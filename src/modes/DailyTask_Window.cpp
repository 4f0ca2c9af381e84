/*
 * Passes its name to UNBUILT, then answers that no red point is due.
 */
#include "modes/DailyTask_Window.h"

bool DailyTask_Window::CanShowRedpoint() {
    UNBUILT("DailyTask_Window.CanShowRedpoint");
    return false;
}
