/*
 * Both calls of the archive window consist of one UNBUILT marker.
 */
#include "net/GameArchiveManager.h"

#include "engine/core/Log.h"

void GameArchiveManager::ClearData() { UNBUILT("GameArchiveManager.ClearData"); }
void GameArchiveManager::OnShow(bool toDownload) { UNBUILT("GameArchiveManager.OnShow"); }
