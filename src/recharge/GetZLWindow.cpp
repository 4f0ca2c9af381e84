/*
 * Takes the request to show the offer and reports it through UNBUILT.
 */
#include "recharge/GetZLWindow.h"

void GetZLWindow::OnShow(bool next) { UNBUILT("GetZLWindow.OnShow"); }
