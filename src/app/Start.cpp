#include "app/Start.h"

#include "engine/content/Assets.h"
#include "engine/core/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"

using namespace engine;

std::string OpenPanel(const std::string& name) {
    World::Clear();
    Ref<Object> source = Assets::Template(name, true);
    if (!source) return "There is no panel " + name;
    Ref<Object> screen = Object::Make("Screen");
    screen->Add<Canvas>();
    source->Copy(screen.Get())->SetOn(true);
    World::Frames(2);
    return "";
}

std::string OpenFirstScene() {
    for (const char* name : {"start", "Gallery"})
        if (!Assets::Find("scenes/" + std::string(name) + ".xml").empty()) {
            World::LoadSceneNow(name);
            return "";
        }
    return "There is no first scene in the game's content";
}

bool TakeShot(const std::string& file) {
    World::Frame(1.0f / 60);
    return WritePicture(file, Graphics::TakePicture());
}
