// A player in the hub who owns heroes and goods as a test gives them.
#pragma once
#include "data/DataManager.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "items/ItemsManager.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

class HeroPanelTest : public GameRun {
protected:
    using Role = Shared<HeroData>;
    static constexpr int kLeader = 5004;

    void SetUp() override {
        GameRun::SetUp();
        ToHub();
        UIGameManager::Instance()->ChangeToPlayList(0, Own(kLeader), false);
    }
    void TearDown() override {
        EXPECT_EQ(Wrong(), "");
        GameRun::TearDown();
    }

    static Ref<RoleDataManager> Roster() { return RoleDataManager::Instance(); }
    static Role Hero(int id = kLeader) { return Roster()->FindRoleInRolelist(id); }
    static Role Own(int id, int level = 1, int quality = 1) {
        Roster()->RoleActivation(id, level, quality);
        return Hero(id);
    }
    static int Held(AnyItem item) { return ItemsManager::GetItems(item); }
    static void Hold(AnyItem item, int count) {
        if (count != Held(item)) ItemsManager::AddItems(item, count - Held(item));
    }
    static FightAttribute Stats(int id = kLeader) {
        return DataManager::Instance()->getFightAttribute(Hero(id), false, true);
    }

    /// In place of the full panel that is shown, or above it.
    void Open(PanelName name) {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        if (!UIManagerBase::JudgeWindow(name)) panels->HidePanel(panels->GetCurrentOpenPanel());
        panels->OpenPanel(name, true, true);
        Wait(0.3f);
    }
    void OpenHero(int id = kLeader) {
        HerosPanelManager::role = Hero(id);
        Open(PanelName::HerosPanel);
    }
    /// Presses one after the other, each after the time that a button needs between two presses.
    void Tap(std::initializer_list<std::string> controls) {
        for (auto& control : controls) {
            Press(control);
            Wait(0.3f);
        }
    }
    void AwaitPowerShow() { Wait(2.5f); }

    /// A roster made anew from what is stored has this hero as it is now.
    void ExpectKept(int id = kLeader) {
        FightAttribute stats = Stats(id);
        std::string record = SaveDatas::Instance()->GetRoleSaveJson(Hero(id), false);
        int power = Hero(id)->CurrentPower();
        Role before = Hero(id);
        SaveDataManager::gameArchiveDic.clear();
        MPlayerPrefs::ResetData();
        Roster()->Remove();
        Roster();
        Frames(2);
        UIGameManager::Instance()->ToPlayRole = UIGameManager::Instance()->ReadToPlayList();
        ASSERT_NE(Hero(id), before);
        EXPECT_EQ(SaveDatas::Instance()->GetRoleSaveJson(Hero(id), false), record);
        EXPECT_EQ(Stats(id), stats);
        EXPECT_EQ(Hero(id)->CurrentPower(), power);
    }
};
