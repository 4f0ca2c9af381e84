// A player who owns one hero, without any screen.
#pragma once
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "save/PlayerDataManager.h"
#include "save/SaveTest.h"
#include "sdk/LTolvane.h"

class GearTest : public SaveTest {
protected:
    void SetUp() override {
        SaveTest::SetUp();
        Start();
        RoleDataManager::Instance()->RoleActivation(kHero, 30, 3);
    }
    void StartAgain() {
        Restart();
        Start();
    }
    static Shared<HeroData> Hero() { return RoleDataManager::Instance()->FindRoleInRolelist(kHero); }
    static FightAttribute Stats() { return DataManager::Instance()->getFightAttribute(Hero(), false, true); }
    static int Gold() { return ItemsManager::GetItems(AllItems::Gold); }
    static void PlayerLevel(int level) { PlayerDataManager::Instance()->Player.Level = level; }
    /// Sums that were built in another order differ in their last digits.
    static void ExpectSame(const FightAttribute& a, const FightAttribute& b) {
        for (auto stat : FightAttribute::kAll) EXPECT_NEAR(a.*stat, b.*stat, 0.01f);
    }

private:
    static constexpr int kHero = 5001;
    void Start() {
        Object::Make("SDK")->Add<LTolvane>();  // gains are reported to it
        DataManager::Instance();
        DataManager::FinishLoading();
        RoleDataManager::Instance();
        Frames(2);
    }
};
