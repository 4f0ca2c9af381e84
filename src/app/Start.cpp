/*
 * Opens a panel or the first scene and draws pictures of what is there, leaving it to the caller
 * to report a failure.
 */
#include "app/Start.h"

#include "engine/content/Assets.h"
#include "engine/core/Engine.h"
#include "engine/render/Graphics.h"

using namespace engine;

std::string OpenPanel(const std::string& name) {
    World::Clear();
    if (!Assets::Template(name, true)) return "The panel " + name + " is missing or damaged";
    Assets::ShowAlone(name);
    World::Frames(2);
    return "";
}

std::string OpenFirstScene() {
    // Loading returns nothing, so errors added to the log meanwhile are the sign of failure.
    const int errors = Log::Errors();
    World::LoadSceneNow("First");
    return Log::Errors() == errors ? "" : "The game can't start: its content is missing or damaged";
}

bool TakeShot(const std::string& file) {
    if (!Graphics::Open(Display::Offscreen, Graphics::Width(), Graphics::Height(), "")) return false;
    World::Frame(1.0f / 60);
    bool written = WritePicture(file, Graphics::TakePicture());
    // The display is closed before written is looked at, so this happens after a failed write,
    // too.
    return Graphics::Open(Display::None, Graphics::Width(), Graphics::Height(), "") && written;
}
