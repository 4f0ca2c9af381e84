// What the title screen asks of the account's archive in the cloud.
#pragma once
#include "shell/base/Prelude.h"

class CloudCheck {
public:
    static constexpr const char* SAVE_YET_CHECK_ARCHIVE = "3fa2ds1f2";

    /// The server has archives.
    static bool IsOpen();
    /// This save has been looked for.
    static bool HasAsked();
    /// Asks once for each save; `answered` hears whether the account has an archive to offer.
    static void LookForArchive(Callback<bool> answered);
    /// Wipes this device's progress when the account's archive went to another phone. Nothing starts it.
    static void CheckArchiveUseByOther();
    static void CAYBOCallback(const std::string& reply);  ///< the service's answer to it
};
