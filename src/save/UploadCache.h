// What waits for the upload of the progress; ServerSaveManager sends it.
#pragma once
#include "shell/base/Prelude.h"

class UploadCache {
public:
    /// By archive key. The two teams, "2" and "3", stand here as JSON texts and go out as objects.
    using Archive = std::map<std::string, std::string>;

    inline static bool isSend = false;    ///< the server took this run's upload
    inline static Archive SendDataCache;  ///< what waits for the upload

    /// Ignored once this run's upload was taken.
    static void RecordSeverDataInCache(const std::string& serverKey, const std::string& serverData);
};
