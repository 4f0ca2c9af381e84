#include "hub/ui/MainPanelManager.h"

#include "engine/storage/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "hub/UIGameManager.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "shell/Scene3DManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(MainPanelManager, BasePanel<MainPanelManager>) {
    FIELD(HeadImage);
    FIELD_AS("PlayerName", Name);
    OPERATION(ThisReturn);
}

void MainPanelManager::_OnEnable() {
    UIGameManager::Instance()->SetCover_MainMask(false);
    UIManagerBase::Instances->CleanUIPanel();
    if (auto scene = Scene3DManager::Instance()) scene->OpenMain3D();
    UIGameManager::ShowConsumeAndSetting(true);
    HeadImage->sprite = UIGameManager::GetSprite(PlayerDataManager::Instance()->Player.icon);
    SetPlayerName();
}

void MainPanelManager::SetPlayerName() { Name->SetText(PlayerDataManager::Instance()->Player.PlayerName); }

void MainPanelManager::ThisReturn() {
    MDebug::Log(222);
    Ref<UIGameManager> hub = UIGameManager::Instance();
    hub->StartRoutine(hub->ToCover({}));
}

// ---- Tutorials

static Dictionary<std::string, int> tutorialData;
static bool yetRead = false;

void MainPanelManager::ResetData() { yetRead = false; }

void MainPanelManager::ReadData() {
    if (yetRead) return;
    yetRead = true;
    tutorialData.Clear();
    for (auto& entry : Split(SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_TEACH_DATA), ',')) {
        auto parts = Split(entry, '_');
        int value;
        if (parts.size() >= 2 && ParseInt(parts[1], value)) tutorialData[parts[0]] = value;
    }
}

void MainPanelManager::SaveData() {
    List<std::string> entries;
    for (auto& [key, value] : tutorialData) entries.push_back(key + "_" + std::to_string(value));
    SaveDataManager::SaveDataInCache(SaveKey::SAVE_TEACH_DATA, Join(entries, ","));
}

int MainPanelManager::GetTutorial(const std::string& key) {
    ReadData();
    if (Preferences::Has(key)) {                     // where older versions kept it
        SetTutorial(key, Preferences::GetInt(key));  // saved before the old place is emptied
        Preferences::Delete(key);
    }
    return tutorialData[key];
}

void MainPanelManager::SetTutorial(const std::string& key, int value) {
    ReadData();
    tutorialData[key] = value;
    SaveData();
}

bool MainPanelManager::IsCompleteTutorial(const std::string& key) {
    ReadData();
    if (!Preferences::Has(key)) return tutorialData.ContainsKey(key);
    SetTutorial(key, 1);
    Preferences::Delete(key);
    return true;
}

void MainPanelManager::ReadTeachOldData() {
    for (const char* key : {"FirstCG", "teach22", "Teach18", "Teach20", "Teach12", "Teach11", "autoGet"})
        GetTutorial(key);
    SaveData();
}
void MainPanelManager::_Awake() {}
void MainPanelManager::_OnDisable() {}
void MainPanelManager::OnFrame() {}
void MainPanelManager::SetRedPoint() {}
PanelName MainPanelManager::CheckCondition(PanelName name) { return PanelBase::CheckCondition(name); }
