// What the main panel costs.
#include <chrono>
#include <filesystem>

#include "bench/Compare.h"
#include "engine/content/Assets.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/UIGameManager.h"
#include "hub/ui/MainPanelManager.h"
#include "items/AllItems.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/local/LocalPhone.h"
#include "shell/ui/UIManagerBase.h"
#include "tests/support/Folders.h"

static void OwnEverything() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    for (auto& hero : Rows<HeroData>(roster->RoleList))
        for (int form : List<int>(hero->skins))
            UIGameManager::AddAllData(form, HeroData::kBreakLevel, OUTPUTTYPE::不发送, HeroData::kTopQuality, false);
    for (int slot = 0; slot < UIGameManager::kTeamSize; slot++)
        UIGameManager::Instance()->ChangeToPlayList(slot, roster->RoleList[slot], false);
    for (IdRange ids : {IdRange{4, 61}, {1001, 1035}, {2001, 2046}, {3001, 3020}, {4001, 4010}, {6001, 6068}, {6501, 6509}})
        for (int id = ids.first; id <= ids.last; id++) UIGameManager::AddAllData(id, 3, OUTPUTTYPE::不发送, 3, false);
    PlayerDataManager::Instance()->Player.Scene = PlayerDataManager::Instance()->Player.MaxScene;
}

static Compare mainPanel("showing the main panel for a player who owns everything", "one frame at 60 a second", AtMost(1), [] {
    std::string data = std::filesystem::temp_directory_path() / "lumaron-bench-hub";
    std::filesystem::remove_all(data);
    Files::MakeFolder(data);
    Files::SetDataFolder(data);
    Files::SetPackageFolder(BuildFolder() + "/package");
    Preferences::Open(data + "/preferences.xml");
    Graphics::Open(Display::None, 1280, 720, "");
    Assets::ClearFolders();
    Assets::AddFolder(ContentFolder());
    auto phone = LocalPhone::Install();
    World::LoadSceneNow("First");
    World::Frames(400);
    World::LoadSceneNow("0-0");
    OwnEverything();
    TutorialStepAnaly::noTutorial = MainPanelManager::yetOpenActivity = true;
    MPlayerPrefs::SetInt(MainPanelManager::Five_Star_Str, 1);

    List<double> seconds;
    for (int i = 0; i < 11; i++) {
        auto start = std::chrono::steady_clock::now();
        UIManagerBase::Instances->OpenPanel(PanelName::MainPanel, true, true);
        World::Frames(1);
        seconds.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        UIManagerBase::Instances->HidePanel(PanelName::MainPanel);
        World::Frames(1);
    }
    World::Clear();
    Graphics::Close();
    std::ranges::sort(seconds);
    return seconds[seconds.Count() / 2] * 60;
});
