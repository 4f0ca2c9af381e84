// Panels that need the network and the server's time, or that can't be made.
#include "engine/platform/Program.h"
#include "net/ServerSaveManager.h"
#include "sdk/LTolvane.h"
#include "shell/PanelNeeds.h"
#include "shell/TimeDataManager.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"

bool UIManagerBase::CanOpenPanel(PanelName name) {
    if (!PanelNeeds::Of(name).online || TutorialState::TutorialPlaying) return true;
    return LTolvane::IsOnline() && TimeDataManager::isServerTime && !ServerSaveManager::isBlack;
}

void UIManagerBase::Refuse() {
    if (!LTolvane::IsOnline()) return Tell("Need to open the network!");
    if (getSeverTimeCounts >= 3) return Tell("Failed to get server time");
    if (LTolvane::Instance() && !TimeDataManager::isServerTime && getSeverTimeCounts == 0) {
        MDebug::LogError("正在获取服务器时间,请稍等!");
        LTolvane::Instance()->getPackageListData();
    } else {
        TimeDataManager::Instance()->GetTimeFromInternet();
    }
    Tell("Getting server time, please wait!");
    getSeverTimeCounts++;
}

/// Its layout is missing, damaged or doesn't fit its class. A pop-up is passed over; a screen leads back to
/// the one before it, and where there is none, the game begins anew.
void UIManagerBase::Miss(PanelName name) {
    DeletePanel(name);
    const bool isAlone = !JudgeWindow(name) && !JudgeHaveNormalPanel("");
    if (isAlone && (name == PanelName::MainPanel || name == PanelName::Cover || UIGameManager::isInGame()))
        return Inform(Program::IsUpdated()
                          ? "The game has been updated, and starts again now. Your progress is saved."
                          : "The game can't go on: some of its files are missing or damaged. It starts again "
                            "now; if that doesn't help, install it anew.",
                      [] { LTolvane::Instance()->RestartGame(); });
    Tell("This page can't be shown: its file is missing or damaged.");
    if (isAlone) OpenOrMainPanel(LastFullPanel());
}

void UIManagerBase::MyReturn() {
    if (!LTolvane::IsOnline()) return Tell("Need to open the network!");
    if (action.empty()) {
        MDebug::Log(action.size());
        MDebug::LogError("返回键失败");
        return;
    }
    auto back = action.back().second;  // hiding the panel takes it off the stack
    back();
}
