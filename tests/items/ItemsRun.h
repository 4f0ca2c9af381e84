// A player in the hub, with short ways to their goods.
#pragma once
#include "engine/ui/ScreenDriver.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/SummonShow.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

class ItemsRun : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        Date(2025, 3, 3, 10);  // a Monday
        ToHub();
        ClearLog();
    }
    static int Held(AnyItem item) { return ItemsManager::GetItems(item); }
    static void Hold(AnyItem item, int count) { ItemsManager::AddItems(item, count - Held(item)); }
    void Open(PanelName panel) {
        ASSERT_TRUE(UIManagerBase::Instances->OpenPanel(panel, true, true));
        Wait(0.3f);
    }
    /// Buttons drop a press that follows another at once.
    void Tap(const std::string& path) {
        Wait(0.25f);
        Press(path);
    }
    static bool Seen(const std::string& path) {
        Ref<Object> object = ScreenDriver::Find(path);
        return object && object->IsOn();
    }
    /// After the show, if there is one.
    void TakeGoods() {
        for (int i = 0; i < 100 && IsShown(SummonShow_Window); i++) Wait(0.5f);
        ASSERT_TRUE(IsShown(PanelName::ReceiveReward_Window));
        Wait(1.8f);
        Tap("ReceiveReward_Window/Close");
        EXPECT_FALSE(IsShown(PanelName::ReceiveReward_Window));
    }
};
