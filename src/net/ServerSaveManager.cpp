#include "net/ServerSaveManager.h"

#include "shell/base/MDebug.h"

void ServerSaveManager::RecordSeverDataInCache(const std::string& serverKey, const std::string& serverData) {
    if (isUploaded) return;
    SendDataCache[serverKey] = serverData;
    MDebug::Log("save in cache");
}
