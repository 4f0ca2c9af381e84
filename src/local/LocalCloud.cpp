#include "local/LocalCloud.h"

#include "engine/storage/Companion.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "shell/base/Prelude.h"

/// The save names its books by their seals, and so does the cloud. Each archive finds its own, and none that
/// was damaged.
static std::string NameOf(const std::string& seal) { return "books-" + seal; }

std::string LocalCloud::Folder() {
    const std::string& data = Files::DataFolder();
    return data.substr(0, data.find_last_not_of('/') + 1) + "-cloud";
}

bool LocalCloud::Store(const std::string& archive, const std::string& books) {
    Files::MakePrivateFolder(Folder());
    List<std::string> stored;
    for (const char* kind : {"*.json", "guild-chat-*"})
        for (const std::string& file : Files::List(books, kind)) {
            std::string text;
            if (!Files::Read(books + "/" + file, text)) return false;
            stored.push_back(NameOf(Companion::SealOf(text)));
            if (!Files::Write(Folder() + "/" + stored.back(), text)) return false;
        }
    if (!Files::Copy(archive, Folder() + "/archive")) return false;
    for (const std::string& file : Files::List(Folder(), NameOf("*")))
        if (!stored.Contains(file)) Files::Delete(Folder() + "/" + file);
    return true;
}

std::string LocalCloud::Read(const std::string& seal, const std::string& file) {
    std::string text = Companion::Read(seal, file), stored;
    const std::string wanted = Preferences::GetText(seal);
    if (Companion::SealOf(text) == wanted || !Files::Read(Folder() + "/" + NameOf(wanted), stored) ||
        Companion::SealOf(stored) != wanted)
        return text;
    Companion::Write(seal, file, stored);
    return stored;
}
