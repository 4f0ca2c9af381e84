/*
 * Writes panel files into a temporary folder, has the engine show each one once and keeps the
 * quickest time from the call to the end of the next frame. Every file has its own name, so each
 * showing is a first one. The folder is registered after the game's content and is deleted at the
 * end.
 */
#include <chrono>
#include <filesystem>

#include "bench/Compare.h"
#include "engine/content/Assets.h"
#include "engine/core/Engine.h"
#include "engine/storage/Files.h"
#include "support/Folders.h"

using namespace engine;

/// From the file to the first frame that shows it, as a share of one frame at 60 a second. The theme is in
/// use already.
static Compare firstOpening(
    "opening a panel of 300 controls for the first time", "one frame at 60 a second", AtMost(1), [] {
        std::string folder = (std::filesystem::temp_directory_path() / "bench-content-XXXXXX").string();
        // mkdtemp fills in the X letters in place. On failure the result is far above any limit.
        if (!mkdtemp(folder.data())) return 1e9;
        Files::MakeFolder(folder + "/panels");
        // 100 items, 100 buttons, 50 checks, 25 sliders and 25 inputs make the 300 controls.
        std::string body = R"(
  <scroll cell="92 92"><item repeat="100" name="Item{n}" icon="ra-sword" count="{n}" rarity="3"/></scroll>
  <column><button repeat="100" name="Button{n}" text="{n}" icon="ra-axe"/></column>
  <column><check repeat="50" text="Check"/><slider repeat="25"/><input repeat="25"/></column>
</panel>)";
        constexpr int kTimes = 10;
        for (int i = 0; i <= kTimes; i++) {
            std::string name = "Big" + std::to_string(i);
            Files::Write(folder + "/panels/" + name + ".xml",
                         "<panel name=\"" + name + "\" use=\"screen\" back=\"\">" + body);
        }
        Assets::AddFolder(ContentFolder());
        Assets::AddFolder(folder);
        double best = 1e9;
        for (int i = 0; i <= kTimes; i++) {
            auto start = std::chrono::steady_clock::now();
            Ref<Object> panel = Assets::ShowAlone("Big" + std::to_string(i));
            World::Frame(1.0f / 60);
            double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
            // Panel 0 is shown but not counted, as it also pays for what all panels share; ten
            // remain.
            if (i > 0) best = std::min(best, seconds);
            panel->DestroyNow();
        }
        World::Clear();
        // The engine lets go of the folders before the files vanish.
        Assets::ClearFolders();
        std::filesystem::remove_all(folder);
        return best * 60;
    });
