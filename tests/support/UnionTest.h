// A player in the hub who is far enough to have a guild. It is a Wednesday noon.
#pragma once
#include "engine/storage/Preferences.h"
#include "net/UnionManager.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "shell/TimeDataManager.h"
#include "support/HeroPanelTest.h"
#include "union/UnionHall.h"

class UnionTest : public HeroPanelTest {
protected:
    /// Of the stand-in's guilds.
    static constexpr int kOpenGuild = 1, kGuildWithoutPresident = 2, kFullGuild = 3, kChoosyGuild = 4;

    void SetUp() override {
        HeroPanelTest::SetUp();
        SetClock(DateTime(2030, 5, 8, 12));
        PlayerDataManager::Instance()->Player.Scene = 28;
        Roster()->FightRoleList = UIGameManager::Instance()->ToPlayRole;
        for (const char* seen : {"firsearchUnion", "firstenterunion"}) MPlayerPrefs::SetInt(seen, 1);
    }

    /// The game's and the service's.
    void SetClock(DateTime now) {
        Time::SetDate(now);
        TimeDataManager::SetNowTime(now);
        Wait(5.1f);  // a new day is noticed every five seconds
    }
    void PassHours(double hours) { SetClock(TimeDataManager::NowTime().shown.AddSeconds(hours * 3600)); }

    /// The reply to a request of UnionManager.
    template <class F>
    std::string Ask(F request) {
        std::string reply;
        request([&](const std::string& text) { reply = text; });
        Frames(3);
        return reply;
    }
    void Type(const std::string& field, const std::string& text) {
        EXPECT_EQ(ScreenDriver::Type(field, text), "");
    }
    void Arrive() {
        Wait(0.7f);
        AwaitScene();
        Wait(0.3f);
    }
    void PressGuild() {
        Press("MainPanel/Guild");
        Arrive();
    }
    /// From the hub into the hall.
    void Join(int guild) {
        Ask([&](auto answer) { UnionManager::ApplyJoinUnion(guild, 100, answer); });
        PressGuild();
        ASSERT_TRUE(IsShown(PanelName::UnionPanel));
    }
    void Found() {
        Ask([](auto answer) { UnionManager::CreatUnion("Owls", "hz_06", answer); });
        PressGuild();
        ASSERT_TRUE(IsShown(PanelName::UnionPanel));
    }
    void Give(UnionAssetType asset, int amount) {
        Ask([&](auto answer) { UnionManager::UpdateUnionData(MyGuild::MyUnionID(), asset, amount, answer); });
    }
    UnionInof Guild() {
        return *UnionJsonSingle::Parse(Ask([](auto answer) {
                    UnionManager::GetUnionInfo("id", NumberText(MyGuild::MyUnionID()), answer);
                })).info;
    }
    static bool Sees(const std::string& path) { return ScreenDriver::Find(path)->IsOn(); }
    void Confirm() { Tap({"confirm"}); }
    /// Closes the topmost pop-up.
    void Escape() {
        ScreenDriver::PressKey("Escape");
        Wait(0.4f);
    }
    /// Without toasts over it.
    void Picture(const std::string& name) {
        Wait(2);
        Shot("union-" + name);
    }
};
