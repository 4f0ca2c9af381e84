// Checks all content without starting the game:  check_content [--parts] [FOLDER...]   (default: content)
// Prints one line a mistake, FILE:LINE: what is wrong, and answers 1 when there is any. --parts lists the
// shared parts with what they take.
#include <cstdio>
#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/content/Loader.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "stages/StageDrops.h"

using namespace engine;

int main(int count, char** arguments) {
    std::vector<std::string> folders(arguments + 1, arguments + count);
    const bool parts = !folders.empty() && folders[0] == "--parts";
    if (parts) folders.erase(folders.begin());
    if (folders.empty()) folders = {"content"};
    for (auto& folder : folders) {
        if (!Files::Exists(folder)) {
            std::fprintf(stderr, "check_content: there is no folder %s\n", folder.c_str());
            return 2;
        }
        Assets::AddFolder(folder);
    }
    // Sounds are made by the build, into the folder above this program's.
    Files::SetPackageFolder(
        (std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "package").string());
    // What the engine logs meanwhile counts too: unreadable pictures, missing icons. Each line is told once.
    std::vector<std::string> mistakes;
    auto add = [&](std::string line) {
        if (std::find(mistakes.begin(), mistakes.end(), line) == mistakes.end())
            mistakes.push_back(std::move(line));
    };
    Log::Print(static_cast<LogLevel>(static_cast<int>(LogLevel::Error) + 1));
    Log::Listen([&](LogLevel level, std::string_view text) {
        if (level != LogLevel::Info) add(std::string(text));
    });
    for (auto& e : Assets::Check()) add(e.Line());
    for (auto& folder : folders) {
        const std::string table = folder + "/tables/Map.xml";
        std::string text;
        if (!Files::Exists(table) || !Files::Read(table, text)) continue;
        for (auto& mistake : StageDrops::Check(text))
            add(ContentError{table, mistake.line, mistake.text}.Line());
    }
    if (parts)
        for (auto& name : Loader::PartNames()) std::puts(Loader::PartHelp(name).c_str());
    for (auto& line : mistakes) std::fprintf(stderr, "%s\n", line.c_str());
    if (mistakes.empty()) return 0;
    std::fprintf(stderr, "%zu mistakes in the content\n", mistakes.size());
    return 1;
}
