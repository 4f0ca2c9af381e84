// Uploads the progress to the maker's server.
#pragma once
#include "shell/base/Prelude.h"

class ServerSaveManager : public Component {
public:
    inline static bool isBlack = false;  ///< the account is barred from online play
    /// What waits for the upload, by archive key.
    inline static std::map<std::string, std::string> SendDataCache;
    inline static bool isUploaded = false;  ///< the server took this run's upload
    /// Ignored once this run's upload was taken.
    static void RecordSeverDataInCache(const std::string& serverKey, const std::string& serverData);
    void Load();
    /// Has the models with daily counts read their records.
    static void InitUserData();

private:
    void OnCreated() override { Load(); }
};
