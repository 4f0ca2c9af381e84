// The town's way into the guild, which has a scene of its own.
#include "hub/ui/MainPanelManager.h"
#include "net/UnionManager.h"
#include "net/replies/UnionReplies.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/NewFunction.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/CueNotOFuntionManager.h"

/// True the first time only.
static bool IsFirstTime(const std::string& key) {
    if (MPlayerPrefs::HasKey(key)) return false;
    MPlayerPrefs::SetInt(key, 1);
    return true;
}

bool MainPanelManager::CanEnterUnion() {
    if (IsOpenAt(NewFunction::Guild, Progress())) return true;
    CueNotOFuntionManager::ShowID = CueNotOFuntionManager::Guild;
    ShowPanel(PanelName::CueNotOpen_Window);
    return false;
}

void MainPanelManager::BtnOfOpenUnionScene() {
    if (!LTolvane::IsOnline()) return UIGameManager::CreatTips("There is currently no internet connection!");
    isClick = false;
    if (!CanEnterUnion()) return;
    UnionManager::GetUnionID(Weak(this, [this](const std::string& text) { GetUnionIDInfo(text); }));
    MDebug::Log("进入公会场景！");
}

void MainPanelManager::GetUnionIDInfo(const std::string& text) {
    MDebug::Log("GetUnionIDInfo:" + text);
    SaveNewUnionTip();
    UnionIDinfo reply = UnionIDinfo::Parse(text);
    if (reply.status != 1) return;
    MyGuild::Set(reply.id);
    MDebug::Log("-----MyUnionID:" + NumberText(reply.id));
    // The player has gone elsewhere meanwhile, or has pressed twice and is on the way already.
    if (!Owner().IsOn() || UIGameManager::Instance()->LoadingPanel->IsOn()) return;
    if (reply.id < 1)
        BtnOfOpenSearchUnion();
    else
        StartRoutine(OpenUnionScene());
}

void MainPanelManager::BtnOfOpenSearchUnion() {
    ShowPanel(PanelName::SearchGameUnionPanel);
    if (IsFirstTime(FIRST_Search_UNION)) Teach_gonghui1();
}

Routine MainPanelManager::OpenUnionScene() {
    UIGameManager::Instance()->SetCover_MainMask(true);
    auto load = World::LoadScene("Union");
    co_await Until([&] { return load->done; });
    HidePanelSelf();
    if (std::exchange(isSendData, false)) PlayerDataManager::Instance()->SavePlayerData();
    ShowPanel(PanelName::UnionPanel);
    if (IsFirstTime(FIRST_ENTER_UNION)) TutorialState::BeginTutorial(teach_gonghui2);
}
