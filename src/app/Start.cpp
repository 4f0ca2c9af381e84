#include "app/Start.h"

#include "engine/content/Assets.h"
#include "engine/core/Engine.h"
#include "engine/render/Graphics.h"

using namespace engine;

std::string OpenPanel(const std::string& name) {
    World::Clear();
    if (!Assets::Template(name, true)) return "There is no panel " + name;
    Assets::ShowAlone(name);
    World::Frames(2);
    return "";
}

std::string OpenFirstScene() {
    for (const char* name : {"First", "Gallery"})
        if (!Assets::Find("scenes/" + std::string(name) + ".xml").empty()) {
            World::LoadSceneNow(name);
            return "";
        }
    return "There is no first scene in the game's content";
}

bool TakeShot(const std::string& file) {
    if (!Graphics::Open(Display::Offscreen, Graphics::Width(), Graphics::Height(), "")) return false;
    World::Frame(1.0f / 60);
    bool written = WritePicture(file, Graphics::TakePicture());
    return Graphics::Open(Display::None, Graphics::Width(), Graphics::Height(), "") && written;
}
