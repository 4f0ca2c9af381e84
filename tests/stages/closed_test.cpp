// The game is closed in the middle of what a win or a sweep opens, and started anew: all of it is there.
#include "StoryTest.h"
#include "battle/actors/Player.h"
#include "battle/stage/ResourcePool.h"
#include "items/VipTowerSys.h"
#include "recharge/ui/AdsSkinManager.h"
#include "shell/BattleOrder.h"
#include "shell/TutorialSystem.h"
#include "stages/ui/SuccessManager.h"
#include "support/Processes.h"

namespace {

using P = PanelName;

constexpr int kHero = 5001;

/// What must not be lost, in a text.
std::string Held() {
    // The text is read from the live managers, so this run and the next build it in the same way.
    // The hero lookup is dereferenced at once, so hero 5001 has to be in the roster by then.
    const PlayerData& player = PlayerDataManager::Instance()->Player;
    const HeroData& hero = *RoleDataManager::Instance()->FindRoleInRolelist(kHero);
    return Join({"stage " + NumberText(player.Scene), "experience " + NumberText(player.Exp),
                 "gold " + NumberText(ItemsManager::GetItems(AllItems::Gold)),
                 "tickets " + NumberText(ItemsManager::GetItems(AllItems::SweepTicket)),
                 "hero " + NumberText(hero.RoleID) + " of level " + NumberText(hero.Level) + " + " +
                     NumberText(hero.RoleExp) + " with " + NumberText(hero.Quality) + " stars"},
                ", ");
}

class Closed : public StoryTest {
protected:
    // Sets the result and opens its panel directly, without the wait that lies between GameWin and
    // the panel.
    void Win() {
        GameManager::Instance->gamestate = GameState::Win;
        UIGameManager::OpenSuccessPanel();
    }
    /// The newest stage, which a hero of level 20 with four stars has just won.
    void WinNewest(int stage) {
        EnterStage(stage, {kHero}, 20, 4);
        // Progress has to equal the stage for the win to count as a new one: winning stage 4 then
        // leaves Scene at 5.
        PlayerDataManager::Instance()->Player.Scene = stage;
        Win();
    }
    void ExpectKept() {
        // The other run gets the present text as HELD and compares it with what it has loaded
        // itself. The :: is needed because StoryTest has a Held of its own, which takes an item.
        EXPECT_TRUE(RunPart("Closed.DISABLED_TheNextRun", data, {{"HELD", ::Held()}})) << ::Held();
    }
};

// Disabled, so an ordinary run passes over it; ExpectKept names it and supplies HELD.
TEST_F(Closed, DISABLED_TheNextRun) {
    ToHub();
    EXPECT_EQ(::Held(), PartText("HELD"));
}

TEST_F(Closed, InTheVictoryPose) {
    EnterStage(2, {kHero}, 20, 4);
    PlayerDataManager::Instance()->Player.Scene = 2;
    const int gold = StoryTest::Held(AllItems::Gold);
    auto drop = [](Vec3 place) { ResourcePool::Instance()->Spawn("Coin", place, {}); };
    drop(Hero()->Position());
    // Two coins lie there, but the sum below expects one: the coin 60 units away is not counted,
    // hence Money + 1.
    drop(Hero()->Position() + Vec3{0, 0, 60});
    Frames(2);
    Level()->GameWin();
    EXPECT_EQ(PlayerDataManager::Instance()->Player.Scene, 3);
    const int won = StoryTest::Held(AllItems::Gold);
    EXPECT_EQ(won - gold, MapDataManager::getMapData(2)->Money + 1) << "with the coin that flies to the hero";
    ExpectKept();
    ASSERT_TRUE(PlayUntil([&] { return IsShown(P::SuccessPanel); }));
    // GameWin has already paid by now, so equal gold shows that opening the panel doesn't pay a
    // second time.
    EXPECT_EQ(StoryTest::Held(AllItems::Gold), won);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Closed, OnTheOffersThatFollowAWin) {
    offers = true;
    for (auto [stage, offer] :
         {std::pair{4, P::ZirelGift_Window}, {6, P::MorgrathGift_Window}, {8, P::MonthCardGift_Window}}) {
        WinNewest(stage);
        EXPECT_TRUE(IsShown(offer) && !IsShown(P::SuccessPanel)) << stage;
        EXPECT_EQ(PlayerDataManager::Instance()->Player.Scene, stage + 1);
        ExpectKept();
        // Closing the offer is what brings up the success panel, so the order is win, offer,
        // result.
        UIManagerBase::Instances->HidePanel(offer);
        EXPECT_TRUE(IsShown(P::SuccessPanel));
        LeaveStage();
        EXPECT_FALSE(TutorialState::isPlayingDialogue) << "a talk ends with its battle";
        EXPECT_TRUE(Time::Scale() == 1 && UIGameManager::Instance()->isCanReturn);
    }
}

TEST_F(Closed, OnTheOfferOfASkinThatWasTried) {
    EnterStage(2, {kHero}, 20, 4);
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    AdsSkinManager::DemoRole = roster->FightRoleList[0];
    UIManagerBase::Instances->OpenPanel(P::AdsSkin_Window, true, true);
    Wait(0.4f);
    Press("AdsSkin_Window/Play");
    ASSERT_GT(roster->FightRoleList[0]->RoleID, 5100);
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    const Shared<HeroData> own = roster->FindRoleInRolelist(kHero);
    // Level and experience in one number, so a level gained outweighs experience that starts over:
    // level 20 with 900 gives 2000900, level 21 with 0 gives 2100000.
    const int before = own->Level * 100000 + own->RoleExp;
    Win();
    ASSERT_TRUE(IsShown(P::TestSkinEnd_Window));
    EXPECT_GT(own->Level * 100000 + own->RoleExp, before) << "the hero has earned it, not the skin";
    ExpectKept();
    ItemsManager::AddItems(AllItems::Diamond, 1000);
    Press("TestSkinEnd_Window/Buy");
    ExpectKept();
    EXPECT_EQ(own->Quality, 4);
}

TEST_F(Closed, UnderTheSpinnerOfASweep) {
    Begin(40);
    ItemsManager::AddItems(AllItems::SweepTicket, 3);
    VipTowerSys::ForceVipLevel(3);
    VipTowerSys::SetVipBouns();
    OpenEntry(2);
    Tap("BtnSweep", 1);
    // Read once the sweep's choice is open, so the difference below comes from BtnOne alone.
    const int gold = StoryTest::Held(AllItems::Gold);
    Press("BtnOne");
    EXPECT_FALSE(IsShown(P::SweepResults_Window));
    EXPECT_GT(StoryTest::Held(AllItems::Gold), gold);
    ExpectKept();
}

}  // namespace
