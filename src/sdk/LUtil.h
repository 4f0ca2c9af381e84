// Packing and unpacking of files for the SDK.
#pragma once
#include "shell/base/Prelude.h"

/// One file taken out of an archive.
struct FileItem {
    std::string fileName;
    std::string path;
    int64_t size = 0;
    bool isArchive = false;  ///< it is the saved game itself
};

class LUtil {
public:
    /// LZMA in its "alone" form: 5 property bytes, the length in 8 bytes, the data. False when a file cannot
    /// be read, written or unpacked; nothing is left behind then.
    static bool Compress(const std::string& from, const std::string& to);
    static bool Decompress(const std::string& from, const std::string& to);

    /// Takes every file of a zip archive out into `folder`. No files and `failed` false: `path` is no zip
    /// archive. An archive with a name that would leave the folder, a link or damaged data fails as a whole.
    static List<FileItem> unZipFile(const std::string& path, const std::string& folder, bool& failed);

    /// An XML document with a root element.
    static bool IsXmlDocument(const std::string& text);
};
