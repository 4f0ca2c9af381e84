// Packs the object files of the data folder ("NAME.bin") into one file, and unpacks them again.
#pragma once
#include "shell/base/Prelude.h"

class IOSArchiveManager : public Component {
public:
    /// Its folder is made when it is missing.
    static std::string GetIosArchivePath();
    static void ReadAllBin();
    static void WriteAllBin();
    /// Replaces the file at `path`.
    static void SaveData(const std::string& path, std::string_view bytes);

    // For buttons.
    void UploadArchive() { ReadAllBin(); }
    void TestOfRead() { ReadAllBin(); }
    void DownloadArchive() { WriteAllBin(); }
    void TestOfWrite() { WriteAllBin(); }
};
