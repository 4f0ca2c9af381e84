#include "hub/ui/SceneLoadingManager.h"

#include "battle/actors/PlayerManager.h"
#include "battle/stage/ui/JoyStick.h"
#include "engine/net/WebRequest.h"
#include "engine/storage/Files.h"
#include "shell/GameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"

FIELDS(SceneLoadingManager, Component) {}
FIELDS(Open3DScene, Component) { FIELD(sthToTrueOrNot); }
FIELDS(Loading, Component) {}
FIELDS(LoadAssetBundle, SingleMono<LoadAssetBundle>) {}

void SceneLoadingManager::OnShown() {
    StartRoutine(Load());
    if (Ref<JoyStick> stick = JoyStick::Instance(); stick && !PlayerManager::isClickMove)
        stick->OnPointerUp(nullptr);
}

Routine SceneLoadingManager::Load() {
    auto load = World::LoadScene(SceneName);
    co_await Until([&] { return load->done; });
    GameManager::Instance->isLoading = false;
    Owner().SetOn(false);
}

void Open3DScene::OnShown() {
    for (auto& object : sthToTrueOrNot) object->SetOn(true);
}

void Loading::OnShown() {
    MDebug::Log("Loading");
    CallLater("end", 4, 0, [this] {
        GameManager::Instance->gamestate = GameState::Pause;
        Owner().SetOn(false);
    });
}

void LoadAssetBundle::OnFirstFrame() {
    url = "jar:file://" + Files::PackageFolder() + "!/assets/" + Settings::Text("roleBundle", "role_prefab");
    Log::Info(url);
    Log::Info("url:" + url);
    StartRoutine(Load());
}

Routine LoadAssetBundle::Load() {
    auto request = WebRequest::Get(url);
    co_await Until([&] { return request->IsDone(); });
    if (request->Error().empty())
        Log::Info("scene bundle");
    else
        Log::Info(url + request->Error());
}
