// What comes after a mode's first step: higher towers and difficulties, later forms, and the ways out.
#include "ModesTest.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "engine/platform/Input.h"
#include "engine/ui/Pointer.h"
#include "items/Deals.h"
#include "modes/Fusions.h"
#include "modes/PSTDataManager.h"
#include "modes/WorldBoss.h"
#include "modes/ui/DravikMainPanel.h"

namespace {

class ModesLater : public ModesTest {
protected:
    /// From a team's panel, against enemies who fall at the first blow, and back to it.
    void Win(int stage) {
        // Assertions in here leave just this method, so the tests wrap each call.
        Press("BtnFight");
        ASSERT_TRUE(
            PlayUntil([] { return UIGameManager::isInGame() && Hero() && State() == GameState::GameRun; }));
        // Read while the battle runs, because leaving it may put another stage there.
        EXPECT_EQ(UIGameManager::CurrentLevel, stage);
        ASSERT_TRUE(PlayUntil(
            [] {
                if (!PlayerManager::isAutomod && Hero()) PlayerManager::Instance->ChangeAutoMod(true);
                // Repeated on each pass, so that enemies who join later fall as easily. Taking the
                // smaller value does not revive one who is already at 0.
                for (const auto& enemy : Level()->LevelEnemys)
                    enemy->roleInfo->CurHp = std::min(enemy->roleInfo->CurHp, 1.0f);
                return State() == GameState::Win;
            },
            300));
        TapWhenThere("BtnContinue_UI");
        AwaitScene();
        Wait(0.6f);
    }
    /// Whether `tip` is on the screen while `control` is held, and gone after that.
    bool TellsWhileHeld(const std::string& control, const std::string& tip) {
        // The box is looked up before the press, and the same object is asked again after the
        // release.
        Ref<Object> box = ScreenDriver::Find(tip);
        Vec2 point = ScreenPointOf(*ScreenDriver::Find(control));
        // The pointer stays down for half a second without a release, which makes this a hold and
        // not a tap.
        Input::SetPointer(0, point, true);
        Wait(0.5f);
        bool seen = box->IsOn();
        Shot("modes-held-" + box->Name());
        Input::SetPointer(0, point, false);
        Frames(2);
        return seen && !box->IsOn();
    }
};

TEST_F(ModesLater, AHarderWorldBossKeepsItsOwnFirstPass) {
    OwnHeroes(6, 60, 5);
    Hub()->InterfaceJump(P::BossSelectPanel);
    // The right arrow moves on to a harder boss before the fight; both battles of this test are
    // then on stage 1214.
    Tap({"WorldBoss/Go", "BtnReady", "rightArrow", "BtnFight", "Cell0", "Cell1", "Cell2"});
    ASSERT_NO_FATAL_FAILURE(Win(1214));
    // The first hero has fought in the battle before and is refused, so the second team starts
    // from the fourth cell.
    Tap({"Cell0"});
    EXPECT_EQ(Toast(), "This character has been used!");
    Tap({"Cell3", "Cell4", "Cell5"});
    ASSERT_NO_FATAL_FAILURE(Win(1214));
    // Two wins leave a single mark, in slot 19, and all other slots must still be 0.
    List<int> passes(WorldBoss::kSlots, 0);
    passes[19] = 1;
    EXPECT_EQ(WorldBoss::firstPass, passes);
    Tap({"WorldSelectHeroPanel/Back", "BtnReady"});
    // Two of the five attempts are gone.
    EXPECT_EQ(TextAt("remainNumText"), "3/5");
}

TEST_F(ModesLater, AWonTowerOpensTheNextUpToTheLast) {
    OwnHeroes(6, 60, 5);
    // Opens the towers up to 6 by hand. Tower 7 is left closed, so the second round of the loop
    // works only if winning tower 6 has opened it.
    for (int tower = 0; tower <= 6; tower++) PSTDataManager::Instance()->TowerList[tower].isOpen = true;
    JoinDaily("Tower");
    for (int tower : {6, 7}) {
        int honour = Held(AllItems::HonorCurrency);
        Tap({"Tower_" + std::to_string(tower), "Cell0"});
        // The stage follows the tower: 206 for tower 6 and 207 for tower 7.
        ASSERT_NO_FATAL_FAILURE(Win(200 + tower));
        EXPECT_EQ(Held(AllItems::HonorCurrency) - honour, tower == 6 ? 800 : 1200);
        Tap({"WChangePanel/Back"});
    }
    EXPECT_EQ(PSTDataManager::Instance()->GetMaxScene(), 8);
}

TEST_F(ModesLater, ZirelsTutorialLeadsToTheTrialsAndAllFormsAreFused) {
    Roster()->RoleActivation(5025, 1, 1);
    TutorialStepAnaly::noTutorial = false;
    OpenLine(0);
    // Presses the highlighted box when there is one and the dialogue otherwise. The limit of ten
    // taps keeps a tutorial that does not move on from looping forever.
    for (int tap = 0; tap < 10 && TutorialStepAnaly::TutorialPlaying; tap++) {
        Ref<TutorialStepAnaly> tutorial = TutorialStepAnaly::Instance();
        ScreenDriver::Press(*(tutorial->GreenBox->IsOn() ? tutorial->GreenBox : tutorial->DialogueBox));
        Wait(0.6f);
    }
    Tap({"ZiRelLevelSelect/Back"});
    // The sums that all five fusions take together. Each item must end at exactly 0, so a wrong
    // price in one step shows either as a rest or as a fusion that cannot be paid.
    const std::map<int, int> price{{2004, 10}, {2007, 20}, {2008, 40}, {2009, 60},
                                   {2010, 60}, {2018, 80}, {200, 120}, {2032, 350700}};
    for (auto [item, count] : price) Hold(item, count);
    for (int form = 1; form <= 5; form++) {
        Wait(3);
        Tap({"Form" + std::to_string(form), "BtnFuse"});
        TapWhenThere("GetHero/BtnExit");
        // Each fusion raises the quality by one: form 1 leads to 2 and form 5 to 6. The skins run
        // alongside, from 5127 to 5131.
        ASSERT_EQ(Roster()->FindRoleInRolelist(5025)->Quality, form + 1);
        EXPECT_TRUE(Roster()->FindSkin(5126 + form)->isOwn);
    }
    for (auto [item, count] : price) EXPECT_EQ(Held(item), 0) << item;
}

TEST_F(ModesLater, AFusionOutOfOrderOrBeyondTheTopTakesNothing) {
    Roster()->RoleActivation(5025, 1, 1);
    Hold(2032, 100);
    // Buys the fusion directly, past the panel and its disabled buttons, at a made-up price of 10
    // plasma.
    auto form = [](int fusion) { return Deals::Buy(Fusions::OfZirel(fusion, {{AllItems::Plasma, 10, 1}})); };
    // The second form is refused before the first, and the first is refused once it is owned. Of
    // 100 plasma one payment of 10 is taken, which leaves 90.
    EXPECT_FALSE(form(1));
    EXPECT_TRUE(form(0));
    EXPECT_FALSE(form(0));
    EXPECT_EQ(Held(2032), 90);
    EXPECT_EQ(Roster()->FindRoleInRolelist(5025)->Quality, 2);
    // Quality 6 from the start leaves no further fusion for this hero.
    Roster()->RoleActivation(5041, 1, 6);
    EXPECT_FALSE(Deals::Buy(Fusions::OfCapsules(5041)));
    Wait(3);
}

TEST_F(ModesLater, AFormOfDravikIsFusedAndRaisedApartFromHim) {
    Roster()->RoleActivation(5040, 1, 1);
    for (int capsule = 90; capsule < 100; capsule++) Hold(capsule, 20);
    Open(P::DravikFusePanel);
    Tap({"Hero1", "fuseButton"});
    TapWhenThere("GetHero/BtnExit");
    EXPECT_TRUE(Roster()->FindSkin(5136)->isOwn);
    Wait(3);
    Tap({"upgradeButton"});
    ASSERT_TRUE(PlayUntil([&] { return IsShown(P::CompleteAdvance); }, 3));
    // The form goes up to 2 while the hero himself stays at 1, so the two qualities are kept
    // apart.
    EXPECT_EQ(Roster()->FindSkinInfo(5136)->Quality, 2);
    EXPECT_EQ(Roster()->FindSkinInfo(5040)->Quality, 1);
    // Out of 20 each, the fusion and the raise together take 15 of capsule 95 and 8 of capsule 98.
    EXPECT_EQ((List<int>{Held(95), Held(98)}), (List<int>{5, 12}));
}

TEST_F(ModesLater, OffersAndTheAirportAreReached) {
    DravikActivityWindow::OnShow(true);
    Open(P::ActivityDravik_Window);
    Tap({"ActivityDravik_Window/Close"});
    // Closing the first offer must bring up the second.
    EXPECT_TRUE(IsShown(P::ActivityZirel_Window));
    UIManagerBase::Instances->HidePanel(P::ActivityZirel_Window);

    OwnHeroes(1, 7, 1);
    JoinDaily("Prison");
    Tap({"Wanted0"});
    // One less than the 8 that a prison fight costs, so the refusal is tried right at the limit
    // and must take nothing.
    Hold(AllItems::Energy, 7);
    Tap({"BtnFight"});
    EXPECT_EQ(Toast(), "Insufficient physical strength");
    EXPECT_EQ(Held(AllItems::Energy), 7);
    Tap({"WPrisonReadyPanel/Back", "WPrisonPanel/Back"});

    JoinDaily("Airport");
    AwaitScene();
    EXPECT_EQ(World::SceneName(), "jiayuan");
}

TEST_F(ModesLater, HeldThingsExplainThemselves) {
    OwnHeroes(3, 40, 2);
    Roster()->RoleActivation(5025, 1, 1);
    Open(P::WPolicePanel);
    EXPECT_TRUE(TellsWhileHeld("Reward_3", "ShowGiftParent"));
    Open(P::ZiRelCompoundPanel);
    EXPECT_TRUE(TellsWhileHeld("Skill5", "SkillDecGo"));
    Open(P::ZiRelEnterLevelPanel);
    EXPECT_TRUE(TellsWhileHeld("dropItems/Drop0", "dropItems/describ"));
    Open(P::WorldBossReadyPanel);
    // The awards are held on the panel behind this button, not on the one just opened.
    Tap({"BtnReady"});
    Wait(1);
    EXPECT_TRUE(TellsWhileHeld("firstAward/Drop0", "firstAward/describ"));
    EXPECT_TRUE(TellsWhileHeld("secondDrops/Drop0", "secondDrops/describ"));
}

}  // namespace
