/*
 * Passes the method's name to UNBUILT and changes no data itself.
 */
#include "union/UnionDailyTaskManagerWindow.h"

#include "engine/core/Log.h"

void UnionDailyTaskManagerWindow::ClearData() { UNBUILT("UnionDailyTaskManagerWindow.ClearData"); }
