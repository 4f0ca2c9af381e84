// The cloud archive window.
#pragma once

class GameArchiveManager {
public:
    /// Daily reset: uses of today.
    static void ClearData();
    /// Opens on its download side or its upload side.
    static void OnShow(bool toDownload);
};
