// Checks all content without starting the game:  check_content [FOLDER...]   (default: content)
// Prints one line a mistake, FILE:LINE: what is wrong, and answers 1 when there is any.
#include <cstdio>

#include "engine/content/Assets.h"
#include "engine/content/Loader.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"

using namespace engine;

int main(int count, char** arguments) {
    std::vector<std::string> folders(arguments + 1, arguments + count);
    if (folders.empty()) folders = {"content"};
    for (auto& folder : folders) {
        if (!Files::Exists(folder)) {
            std::fprintf(stderr, "check_content: there is no folder %s\n", folder.c_str());
            return 2;
        }
        Assets::AddFolder(folder);
    }
    int logged = 0;  // what the engine itself finds: unreadable pictures, missing icons
    Log::Listen([&](LogLevel level, std::string_view) { logged += level != LogLevel::Info; });
    auto errors = Assets::Check();
    for (auto& e : errors) std::fprintf(stderr, "%s\n", e.Line().c_str());
    if (errors.empty() && !logged) return 0;
    std::fprintf(stderr, "%zu mistakes in the content\n", std::max(errors.size(), static_cast<size_t>(logged)));
    return 1;
}
