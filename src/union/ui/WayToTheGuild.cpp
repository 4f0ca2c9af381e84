/*
 * Leads from a button to the guild's scene, or to the search if the player has no guild. A press
 * passes the checks for connection and unlocking, then asks for the guild's id; GetUnionIDInfo
 * stores the id and chooses the way. Keys in the player's preferences remember the tip and the two
 * tutorials, so they survive a restart.
 */
#include "union/ui/WayToTheGuild.h"

#include "hub/ui/MainPanelManager.h"
#include "net/UnionManager.h"
#include "net/replies/UnionReplies.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "save/OpenFeatures.h"
#include "sdk/LTolvane.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/CueNotOFuntionManager.h"

FIELDS(WayToTheGuild, Drawn) {
    FIELD(newUnionTip);
    FIELD(teach_gonghui1);
    FIELD(teach_gonghui2);
    OPERATION(BtnOfOpenUnionScene);
    OPERATION(Teach_gonghui1);
}

// Stored under this key on the player's device; another key would bring the tip back for those who
// have seen it.
static constexpr const char* kUnionTipSeen = "nut";

/// True the first time only.
static bool IsFirstTime(const std::string& key) {
    // The key's presence decides, not its value, and it is set before the caller acts on the
    // answer.
    if (MPlayerPrefs::HasKey(key)) return false;
    MPlayerPrefs::SetInt(key, 1);
    return true;
}

void WayToTheGuild::SaveNewUnionTip() { MPlayerPrefs::SetInt(kUnionTipSeen, 1); }

void WayToTheGuild::Draw() {
    newUnionTip->SetOn(IsOpen(NewFunction::Guild) && MPlayerPrefs::GetInt(kUnionTipSeen) == 0);
}

bool WayToTheGuild::CanEnterUnion() {
    if (IsOpen(NewFunction::Guild)) return true;
    // Set before the window opens, so that it is there when the window needs it.
    CueNotOFuntionManager::ShowID = CueNotOFuntionManager::Guild;
    Open(PanelName::CueNotOpen_Window);
    return false;
}

void WayToTheGuild::BtnOfOpenUnionScene() {
    if (!LTolvane::IsOnline()) return Tell("There is currently no internet connection!");
    if (!CanEnterUnion()) return;
    UnionManager::GetUnionID(Weak(this, [this](const std::string& text) { GetUnionIDInfo(text); }));
    MDebug::Log("进入公会场景！");
}

void WayToTheGuild::GetUnionIDInfo(const std::string& text) {
    MDebug::Log("GetUnionIDInfo:" + text);
    // Comes before the status check, so a failed reply ends the tip too.
    SaveNewUnionTip();
    UnionIDinfo reply = UnionIDinfo::Parse(text);
    if (reply.status != 1) return;
    MyGuild::Set(reply.id);
    MDebug::Log("-----MyUnionID:" + NumberText(reply.id));
    // The player has gone elsewhere meanwhile, or has pressed twice and is on the way already.
    if (!Owner().IsOn() || UIGameManager::Instance()->LoadingPanel->IsOn()) return;
    // Ids start at 1; 0 or less means no guild.
    if (reply.id < 1)
        BtnOfOpenSearchUnion();
    else
        StartRoutine(OpenUnionScene());
}

void WayToTheGuild::BtnOfOpenSearchUnion() {
    MainPanelManager::Instance()->ShowPanel(PanelName::SearchGameUnionPanel);
    if (IsFirstTime(FIRST_Search_UNION)) Teach_gonghui1();
}

void WayToTheGuild::Teach_gonghui1() { TutorialState::BeginTutorial(teach_gonghui1); }

Routine WayToTheGuild::OpenUnionScene() {
    UIGameManager::Instance()->SetCover_MainMask(true);
    auto load = World::LoadScene("Union");
    co_await Until([&] { return load->done; });
    // Reads and clears the flag in one step: the first journey of this object saves the profile,
    // later ones don't.
    if (std::exchange(isSendData, false)) PlayerDataManager::Instance()->SavePlayerData();
    MainPanelManager::Instance()->ShowPanel(PanelName::UnionPanel);
    if (IsFirstTime(FIRST_ENTER_UNION)) TutorialState::BeginTutorial(teach_gonghui2);
}
