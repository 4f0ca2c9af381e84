/*
 * Passes the name of each call to UNBUILT and does nothing else.
 */
#include "union/UnionShopWindow.h"

#include "engine/core/Log.h"

void UnionShopWindow::ClearData() { UNBUILT("UnionShopWindow.ClearData"); }
void UnionShopWindow::RecordyetBuyNum(const GroupShop&) { UNBUILT("UnionShopWindow.RecordyetBuyNum"); }
