// The cloud archive window.
#pragma once
#include "shell/base/Prelude.h"

class GameArchiveManager {
public:
    /// Daily reset: uses of today.
    static void ClearData();
    /// Opens on its download side or its upload side.
    static void OnShow(bool toDownload);
    inline static bool returnUpdate = false;  ///< an archive is being downloaded
};
