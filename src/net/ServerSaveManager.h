// Uploads the progress to the maker's server: once in a run, silently, from stage 9 on.
// Its source: wiring/ServerSaveManager.cpp.
#pragma once
#include "save/UploadCache.h"

class ServerSaveManager : public Component, public UploadCache {
public:
    inline static bool isBlack = false;  ///< the account is barred from online play

    /// Uploads all that waits, with the profile, the named values, both teams and their heroes.
    static void SendCache();
    static void RecordSeverData(const Archive& temp);

    void Load();
    /// Moves what older versions kept into the named values.
    static void OnOldUserLoad();
    /// Has the models with daily counts read their records.
    static void InitUserData();
    /// Has the models forget what they have read.
    static void ResetData();
    /// For developers: logs what an upload of the story team alone would be.
    static void LogData();

private:
    void OnCreated() override;
    void OnFrame() override;
    float tempTime = -10;  ///< seconds; at 4 an upload is tried
};
