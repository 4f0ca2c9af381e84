// A player in the hub who buys and claims.
#pragma once
#include "engine/ui/Label.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsRun.h"
#include "recharge/ui/GiftCenterWindow.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"

// Adds to ItemsRun the steps that the shop tests share: buying, moving between the hub and the
// gift tabs, and letting days go by.
class OffersRun : public ItemsRun {
protected:
    static bool Frozen() { return Time::Scale() == 0 || UIGameManager::Instance()->SweepLoad->IsOn(); }
    static bool Owns(int hero) { return RoleDataManager::Instance()->IsOwnRole(hero); }
    // False also when nothing is found at the path, so a failed check does not tell a missing
    // button from a blocked one.
    static bool CanPress(const std::string& path) {
        Ref<Object> control = ScreenDriver::Find(path);
        return control && ScreenDriver::WhyNot(*control).empty();
    }
    /// With the time that the store or the video takes.
    void Buy(const std::string& path) {
        Tap(path);
        Wait(0.3f);
    }
    // The tab is chosen before the window opens, and pop-ups go first so that none lies over it.
    void OpenTab(GIFT_ENUM tab) {
        ClosePopUps();
        GiftCenterWindow::OnShow(tab);
        Open(PanelName::GiftCenter_Window);
    }
    // Gives up after eight panels, so one that keeps coming back cannot hang the test.
    void ClosePopUps() {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        for (int i = 0; i < 8 && panels->GetPopOpenPanel() != PanelName::Null; i++)
            panels->HidePanel(panels->GetPopOpenPanel());
    }
    // The last ClosePopUps is for offers that the hub itself may bring up as it opens.
    void BackToHub() {
        ClosePopUps();
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        if (IsShown(PanelName::MainPanel)) return;
        panels->HidePanel(panels->GetCurrentOpenPanel());
        Open(PanelName::MainPanel);
        ClosePopUps();
    }
    /// With the game left open, until the daily reset has run.
    void PassDays(int days) {
        // Both clocks are moved to the same moment, counted from the game's time. Zero days leaves
        // the date but still waits.
        const DateTime then = TimeDataManager::NowTime().shown.AddDays(days);
        Time::SetDate(then);
        TimeDataManager::SetNowTime(then);
        ClosePopUps();
        Wait(6);
        ClosePopUps();
    }
};
