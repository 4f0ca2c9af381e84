#include "net/ServerSaveManager.h"

#include "shell/MDebug.h"

void ServerSaveManager::RecordSeverDataInCache(const std::string& serverKey, const std::string& serverData) {
    if (isUploaded) return;
    SendDataCache[serverKey] = serverData;
    MDebug::Log("save in cache");
}
