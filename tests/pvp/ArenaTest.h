// A player in the hub, on a Monday, who is far enough for the arena and the leaderboards.
#pragma once
#include "data/base/JsonValue.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "pvp/PVPDataManager.h"
#include "pvp/ui/PvpSelectPanelManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/BattleTest.h"

// Brings a player with three heroes to the hub and gives the arena's tests their common steps.
// Begin comes first; To1v1 or To3v3 then leads from the main panel into a mode, Fight plays from
// loading to the result, and LeaveResult returns to the panels. Record, Team and Opponent build
// the replies that a test hands to the local service, while Ask reads such a reply directly. May
// moves both clocks, on which the weekly and daily rules depend. TearDown fails a test that leaves
// anything in Wrong().
class ArenaTest : public BattleTest {
protected:
    using P = PanelName;

    void Begin(int level = 45, int quality = 4) {
        ToHub();
        UIGameManager::Instance()->SkipTorialStep = true;
        PlayerDataManager::Instance()->Player.Scene = 20;
        // Heroes 5001, 5002 and 5003 go into slots 0, 1 and 2.
        for (int slot = 0; slot < 3; slot++)
            UIGameManager::Instance()->ChangeToPlayList(slot, Own(5001 + slot, level, quality), false);
        // Uses up the day's gift offers, whose window could otherwise open over the panels that a
        // test taps.
        for (int offers = 0; offers < 2; offers++) PvpSelectPanelManager::SaveOpenMorgrathGiftNum();
        // Hidden and opened again, so that the panel shows the state set above.
        UIManagerBase::Instances->HidePanel(P::MainPanel);
        Open(P::MainPanel);
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        // One window may wait behind another, so this goes on until none is on top.
        while (panels->GetPopOpenPanel() != P::Null)
            panels->HidePanel(panels->GetPopOpenPanel());  // the day's offers
    }
    void TearDown() override {
        // Read before the base class takes the game down.
        EXPECT_EQ(Wrong(), "");
        BattleTest::TearDown();
    }

    static Shared<HeroData> Own(int id, int level, int quality) {
        RoleDataManager::Instance()->RoleActivation(id, level, quality);
        return RoleDataManager::Instance()->FindRoleInRolelist(id);
    }
    static int Held(AllItems item) { return ItemsManager::GetItems(item); }
    /// The device's clock and the game's, in May 2024: the 6th is a Monday.
    void May(int day, int hour = 12, int minute = 0, int second = 0) {
        // The order counts: the game's clock is copied from the device's, which must have moved
        // first.
        Date(2024, 5, day, hour, minute, second);
        TimeDataManager::SetNowTime(Time::LocalDate());
    }
    void Open(PanelName name) {
        UIManagerBase::Instances->OpenPanel(name, true, true);
        Wait(0.3f);
    }
    void Tap(std::initializer_list<std::string> controls) {
        for (auto& control : controls) {
            Press(control);
            // The next control may sit on a panel that this press has just opened, so it gets time
            // to appear.
            Wait(0.35f);
        }
    }
    void To1v1() { Tap({"MainPanel/tournament", "Qualifying/Enter"}); }
    void To3v3() { Tap({"MainPanel/tournament", "GloryWar/Enter"}); }

    /// The reply to what `request` asks with the callback that it is given.
    JsonValue Ask(const std::function<void(PVPDataManager::Answer)>& request) {
        std::string reply;
        // The callback writes to a local, so it has to come within the three frames below. Without
        // an answer the text stays empty.
        request([&](const std::string& text) { reply = text; });
        Frames(3);
        return JsonValue::Parse(reply);
    }
    /// A reply that fits both modes, with these heroes' records.
    static std::string Opponent(const List<std::string>& records, const std::string& cardSkills = "") {
        JsonValue ids = JsonValue::List(), heroes = JsonValue::Object();
        for (int slot = 0; slot < records.Count(); slot++) {
            ids.Add(slot);
            heroes.Set(NumberText(slot), records[slot]);
        }
        JsonValue team = JsonValue::Object().Set("p", 1).Set("skl", cardSkills);
        // All four lists get the same slots 0, 1, 2; what sets the heroes apart is in role_data.
        for (const char* list : {"ids", "tids", "lvs", "sts"}) team.Set(list, ids);
        JsonValue data = JsonValue::Object().Set("2", team).Set("3", team).Set("role_data", heroes);
        data.Set("score", 100).Set("user", "Vex+head_kestor+0+9+1+30+7+0+0+77");
        return JsonValue::Object().Set("status", 1).Set("data", data).ToString();
    }
    static std::string Record(int form, int level, int quality, const std::string& skills = "") {
        // Record(5008, 9, 1) gives "5008_9_1_0_0_1_0_5008_0;;;;;0_0_0;;". Skills go between the
        // fourth and the fifth semicolon as id_level pairs with commas, such as "50010_1,50011_2".
        return NumberText(form) + "_" + NumberText(level) + "_" + NumberText(quality) + "_0_0_1_0_" +
               NumberText(form) + "_0;;;;" + skills + ";0_0_0;;";
    }
    static std::string Team(int level, int quality) {
        return Opponent(
            {Record(5008, level, quality), Record(5105, level, quality), Record(5025, level, quality)});
    }

    /// From the loading screen to the result panel, in auto battle. True when it is won.
    bool Fight() {
        EXPECT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })) << Errors();
        // Seeded only once the fight runs, so that numbers drawn while loading don't shift its
        // course.
        Random::Seed(seed);
        const bool won = FightToTheEnd(300);
        EXPECT_TRUE(PlayUntil([&] { return IsShown(P::PVPEndPanel); })) << Errors();
        // Lets the panel finish opening before a test reads its texts.
        Wait(0.6f);
        return won;
    }
    void LeaveResult() {
        Press("PVPEndPanel/BtnExit");
        // The way back loads a scene, and the panels can be used only when it is there.
        AwaitScene();
        Wait(0.3f);
    }
};
