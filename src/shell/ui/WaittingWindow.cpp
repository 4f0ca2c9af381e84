/*
 * Spins an image until the real-time limit passes, then runs the caller's callback or, without
 * one, shows a tip and goes back; either way it hides itself. OnShow only fills static fields, so
 * it has to come before the panel is opened.
 */
#include "shell/ui/WaittingWindow.h"

#include "engine/ui/Image.h"
#include "shell/UIGameManager.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(WaittingWindow, Component) { FIELD(WaittingImage); }

void WaittingWindow::OnShow(Callback<> _action, float _endTime) {
    action = std::move(_action);
    endTime = _endTime;
}

void WaittingWindow::OnShown() {
    UIGameManager::Instance()->isCanReturn = false;
    beginTiem = 0;
}

void WaittingWindow::OnFrame() {
    WaittingImage->Owner().SetLocalAngles({0, 0, beginTiem * -240});
    beginTiem += Time::RealDelta();
    if (beginTiem <= endTime) return;
    if (action) {
        Guard("waiting window", action);
    } else {
        TipsWindow::Instance()->CreatTips("Data acquisition failed!");
        UIManagerBase::Instances->MyReturn();
    }
    UIManagerBase::Instances->HidePanel(PanelName::Waitting_Window);
}

void WaittingWindow::OnHidden() {
    UIGameManager::Instance()->isCanReturn = true;
    // The fields are static, so without this reset the next showing would inherit this callback
    // and time.
    action = nullptr;
    endTime = 15;
}
