/*
 * Has several data models read or reset their records, and holds named values in a cache to be
 * uploaded later.
 */
#include "net/ServerSaveManager.h"

#include "events/EpicMissionManager.h"
#include "items/ItemsManager.h"
#include "recharge/VideoPlayManager.h"
#include "shell/base/MDebug.h"
#include "stages/MapDataManager.h"

FIELDS(ServerSaveManager, Component) {}

void ServerSaveManager::Load() {
    UNBUILT("ServerSaveManager.OnOldUserLoad");
    InitUserData();
}

void ServerSaveManager::InitUserData() {
    VideoPlayManager::ReadData();
    ItemsManager::ReadData();
    ItemsManager::ResetData();
    EpicMissionManager::ReadData();
    MapDataManager::ResetData();
}

void ServerSaveManager::RecordSeverDataInCache(const std::string& serverKey, const std::string& serverData) {
    // After the upload new values are dropped; before it, a second value under the same key
    // replaces the first.
    if (isUploaded) return;
    SendDataCache[serverKey] = serverData;
    MDebug::Log("save in cache");
}
