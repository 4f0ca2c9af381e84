#include "save/IOSArchiveManager.h"

#include "data/base/EncryptionTool.h"
#include "data/base/JsonValue.h"
#include "data/base/ObjectStream.h"
#include "engine/storage/Files.h"
#include "shell/base/MDebug.h"

FIELDS(IOSArchiveManager, Component) {
    OPERATION(UploadArchive);
    OPERATION(TestOfRead);
    OPERATION(DownloadArchive);
    OPERATION(TestOfWrite);
}

static constexpr const char* kEnding = ".bin";

std::string IOSArchiveManager::GetIosArchivePath() {
    std::string folder = Files::DataFolder() + "/Archive";
    Files::MakeFolder(folder);
    return folder + "/alldic.bin";
}

void IOSArchiveManager::SaveData(const std::string& path, std::string_view bytes) {
    if (Files::Exists(path)) MDebug::Log("删除的旧的" + path.substr(path.rfind('/') + 1));
    if (!Files::Write(path, bytes)) throw std::runtime_error("can't write " + path);
}

// The archive is a text: a JSON object of file names without their ending, each with the file's bytes as
// Base64. What the files hold is never looked into.

/// An object stream has a header with its version, 1.0, and an end mark.
static bool IsObjectFile(const std::string& bytes) {
    return bytes.size() > 17 && bytes[0] == 0 &&
           std::string_view(bytes).substr(9, 8) == std::string_view("\1\0\0\0\0\0\0\0", 8) &&
           bytes.back() == 11;
}

void IOSArchiveManager::ReadAllBin() {
    List<std::string> shipped = Files::List(Files::PackageFolder(), "*.bin");
    JsonValue archive = JsonValue::Object();
    for (const std::string& name : Files::List(Files::DataFolder(), "*.bin")) {
        MDebug::Log(name);
        if (std::find(shipped.begin(), shipped.end(), name) != shipped.end()) {
            MDebug::Log("过滤掉的" + name);
            continue;
        }
        std::string bytes, plain = Replace(name, kEnding, "");
        if (Files::Read(Files::DataFolder() + "/" + name, bytes) && IsObjectFile(bytes) &&
            !archive.Has(plain))
            archive.Set(plain, EncryptionTool::ToBase64(bytes));
        else
            MDebug::Log("异常的" + name);
    }
    MDebug::Log(static_cast<int>(archive.Members().size()));
    std::string path = GetIosArchivePath();
    SaveData(path, WriteTextStream(archive.ToString()));
    MDebug::Log("存档大小" + std::to_string(Files::Size(path) / 1024) + "kb");
}

void IOSArchiveManager::WriteAllBin() {
    MDebug::Log("开始写入");
    std::string bytes;
    if (!Files::Read(GetIosArchivePath(), bytes)) throw std::runtime_error("there is no archive to unpack");
    JsonValue archive = JsonValue::Parse(ReadTextStream(bytes));
    if (!archive.IsObject()) throw std::runtime_error("the archive is damaged");
    for (auto& [plain, content] : archive.Members()) {
        std::string name = plain + kEnding;
        // Names come from outside and must not lead out of the folder.
        if (Files::IsPlainName(name))
            SaveData(Files::DataFolder() + "/" + name, EncryptionTool::FromBase64(content.Text()));
        else
            Log::Error("a file of the archive is left out for its name: " + name);
    }
    MDebug::Log("写入完成");
}
