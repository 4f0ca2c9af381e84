/*
 * Plays battles through their screen: fingers, keys, gamepad and buttons go in, and the tests read
 * back the hero's state, the clock's scale, the panel's widgets and the stored choices. A test
 * usually enters an arena or a stage, acts, lets frames or seconds pass so that the screen can
 * answer, and then compares. Progress, preferences and static fields are shared with the game and
 * outlive a scene, so tests set the ones they depend on first. The later tests lose battles on
 * purpose and follow the defeat panel through revive, retry and return.
 */
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/GuideManager.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "battle/stage/ui/InterceptOver.h"
#include "battle/stage/ui/MyJoystickManager.h"
#include "battle/stage/ui/NormalFailPanel.h"
#include "engine/anim/Animator.h"
#include "engine/platform/Input.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/ui/DialogueSystem.h"
#include "items/ItemsManager.h"
#include "pvp/PVPDataManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/ui/FailManager.h"
#include "stages/ui/SuccessManager.h"
#include "support/BattleTest.h"

namespace {

class Hud : public BattleTest {
protected:
    static Ref<FightingPanelManager> Panel() { return FightingPanelManager::Instance(); }
    static Vec3 Place() { return Hero()->Owner().Position(); }
    // A reference into the saved player, so a test can assign its progress as well as read it.
    static int& Progress() { return PlayerDataManager::Instance()->Player.Scene; }
    // The two frames after the release let the game notice it, so the caller already finds the
    // hero at rest.
    void Hold(const char* key, float seconds) {
        Input::SetKey(key, true);
        Wait(seconds);
        Input::SetKey(key, false);
        Frames(2);
    }
    // The pause before the press keeps two taps in a row apart; a bare Press acts at once.
    void Tap(const char* control) {
        Wait(0.3f);
        Press(control);
    }
    // Taps at most ten times, so a talk that doesn't end can't hang the test. A failed ASSERT
    // leaves just this helper, and the caller goes on after it.
    void HearTalk() {
        ASSERT_TRUE(PlayUntil([] { return DialogueSystem::isPlayingDialogue; }));
        Wait(1);
        for (int lines = 0; DialogueSystem::isPlayingDialogue && lines < 10; lines++) Tap("NextLine");
    }
    // Strikes down whoever is fighting at the moment. When a reserve steps in, the next round
    // strikes that one too, until nobody is left and the defeat panel opens. Heroes already dead
    // are passed over while the panel is on its way.
    void LoseTheTeam() {
        ASSERT_TRUE(PlayUntil([&] {
            if (State() == GameState::GameRun && !Hero()->isDead) Hero()->addHp(-1e9f);
            return IsShown(PanelName::NormalFailPanel);
        }));
    }
};

TEST_F(Hud, AFingerOnTheStickMovesTheHeroWhileItRests) {
    EnterEmptyArena();
    Ref<JoyStick> stick = JoyStick::Instance();
    Vec2 middle = ScreenPointOf(stick->Owner());
    Vec3 start = Place();
    // Four pixels from the middle is a touch but not yet a direction, so the hero has to stay
    // where he is.
    Input::SetPointer(0, middle + Vec2{4, 0}, true);
    Wait(0.3f);
    EXPECT_NEAR(Place().x, start.x, 0.01f) << "the dead zone";
    Input::SetPointer(0, middle + Vec2{200, 0}, true);
    Wait(0.6f);
    // The finger is 200 pixels out, but the stick follows it no further than 64.
    EXPECT_NEAR(Length(ScreenPointOf(stick->Owner()) - middle), 64, 0.5f);
    // The finger is still down and has slid to the right half. The axis has to keep pointing fully
    // right, as it did before, and not turn towards the new place.
    Input::SetPointer(0, {900, 700}, true);
    Frames(2);
    EXPECT_NEAR(stick->TouchedAxis().x, 1, 0.01f) << "the right half of the screen doesn't count";
    EXPECT_GT(Place().x, start.x + 8);
    Input::SetPointer(0, {900, 700}, false);
    Frames(2);
    EXPECT_EQ(Hero()->stateType, PlayerStateType::Idle);
}

TEST_F(Hud, KeysAndGamepadWorkTheControlsUnlessTheyAreCovered) {
    EnterEmptyArena({5001, 5004}, 30, 3);
    Hero()->roleInfo->haveSummon = true;  // or the reserve may step in, and its button waits behind a mask
    Vec3 start = Place();
    Hold("A", 0.5f);
    EXPECT_LT(Place().x, start.x - 6);
    Input::SetAxis("Vertical", 0.8f);
    Wait(0.5f);
    Input::SetAxis("Vertical", 0);
    Frames(2);
    EXPECT_GT(Place().z, start.z + 6);
    EXPECT_EQ(Hero()->stateType, PlayerStateType::Idle);

    Ref<Enemy> foe = Spawn(10, Place() + Vec3{0, 0, 12}, 60);
    // The foe is kept from acting, so nothing but the held key decides the next four seconds.
    Level()->EnemyAct = false;
    Hold("J", 4);
    EXPECT_LT(foe->roleInfo->CurHp, foe->roleInfo->HP);
    EXPECT_TRUE(Panel()->ComboFace->IsOn());
    Wait(2);
    ScreenDriver::PressKey("PadX");
    Wait(0.5f);
    EXPECT_TRUE(Panel()->SkillInfo[0].CDMask->IsOn());
    // After a gamepad press the key hints change to the pad's names, so the attack shows A.
    EXPECT_EQ(TextAt("AttackKey"), "A");
    Wait(3);

    // P opens the window, closes it and opens it again. The odd number of presses leaves it open,
    // which the next steps need.
    for (const bool paused : {true, false, true}) {
        ScreenDriver::PressKey("P");
        Wait(0.5f);
        EXPECT_EQ(IsShown(PanelName::Setting_Window), paused);
    }
    // Behind the open window neither the hero key nor the walking key may get through. The check
    // of currentID after Escape also shows that the press wasn't kept for later.
    ScreenDriver::PressKey("2");
    Hold("D", 0.3f);
    EXPECT_FALSE(JoyStick::Instance()->isTouched);
    ScreenDriver::PressKey("Escape");
    Wait(0.5f);
    EXPECT_EQ(Panel()->currentID, 0);
    ScreenDriver::PressKey("2");
    // The same key works once the window is gone. Keys count heroes from 1 and currentID from 0,
    // so key 2 gives 1.
    EXPECT_EQ(Panel()->currentID, 1);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Hud, TheFightWaitsForWhateverIsRead) {
    EnterEmptyArena();
    // The question and the window both stop the clock. Closing the window must not start it while
    // the question is open; the answer does that.
    Ask("Really?", {"yes"}, {"no"});
    Frames(2);
    EXPECT_EQ(Time::Scale(), 0);
    UIManagerBase::Instances->OpenPanel(PanelName::Setting_Window, true, true);
    Frames(2);
    UIManagerBase::Instances->HidePanel(PanelName::Setting_Window);
    Frames(2);
    EXPECT_EQ(Time::Scale(), 0) << "the question is still there";
    TipsWindow::Instance()->BtnSure(false);
    Frames(2);
    EXPECT_EQ(Time::Scale(), 1);
    Press("BtnSetting");
    EXPECT_TRUE(IsShown(PanelName::Setting_Window));
    EXPECT_FALSE(IsPageNew()) << "who opens a window may go on at once";
}

TEST_F(Hud, AHeroThatLeavesWaitsBehindItsMask) {
    EnterEmptyArena({5001, 5004});
    EXPECT_FALSE(Panel()->HeroInfoBox[2]->IsOn());
    // The first box stands in the place of the hero who fights. After the swap the second box has
    // to be at that same position.
    Vec3 large = Panel()->HeroInfoBox[0]->LocalPosition();
    Press("Hero1");
    EXPECT_EQ(Panel()->HeroInfoBox[1]->LocalPosition(), large);
    Wait(0.5f);
    // Half a second has passed and the label still says 15, since the remaining time is rounded
    // up.
    EXPECT_EQ(Panel()->SwapHeroCD[0]->Text(), "15");
    // Hero 0 is still behind the mask, so the key changes nothing. Sixteen seconds outlast the 15,
    // and then the swap back works.
    ScreenDriver::PressKey("1");
    EXPECT_EQ(Panel()->currentID, 1);
    Wait(16);
    Press("Hero0");
    EXPECT_EQ(Panel()->currentID, 0);
}

TEST_F(Hud, CoolDownsBossBarsAndBuffsShowWhatTheyAreTold) {
    EnterEmptyArena();
    int skill = RoleDataManager::Instance()->getInitiativeSkill(MyJoystickManager::role)[0]->ID;
    auto& button = Panel()->SkillInfo[0];
    Panel()->OpenCDMask(skill, 10);
    // With 4.2 of 10 seconds left the label rounds up to 5, while the image shows the exact share,
    // 0.42.
    Panel()->UpdateCDMask(skill, 4.2f);
    EXPECT_EQ(button.CDTime->Text(), "5");
    EXPECT_FLOAT_EQ(button.ColdDownImage->fillAmount, 0.42f);

    // Opens seven bosses, from 5010 down to 5004. Boss 5009 came second and so has index 1, where
    // 1 of 4 health gives 0.25. The update for 5004, the last of them, must not disturb that bar.
    for (int boss = 5010; boss > 5003; boss--) Panel()->OpenBossBlood(boss);
    Panel()->UpdateBossBoold(1, 4, 5009);
    Panel()->UpdateBossBoold(1, 4, 5004);
    EXPECT_EQ(Panel()->BossBlood[1]->Value(), 0.25f);
    for (int boss = 5009; boss > 5003; boss--) Panel()->CloseBossBlood(boss);

    Panel()->ClearBuff();
    Panel()->AddBuffShow(24, 5, 1);
    Panel()->AddBuffShow(170, FightingPanelManager::kPermanent, 1);
    // Buff 24 comes a second time with another number of layers. It shares its cell with the
    // first, so there are two cells and not three.
    Panel()->AddBuffShow(24, 5, 2);
    Panel()->AddPassSkillShow("", 12);
    Panel()->UpdateBuffCD(24, 10, 2.9f, 2);
    Wait(0.2f);
    ASSERT_EQ(Panel()->BuffParent->ChildCount(), 2);
    Ref<Object> last = Panel()->BuffParent->Child(1);
    // The cover grows as time runs out: 2.9 of 10 seconds left gives 1 - 0.29 = 0.71.
    EXPECT_FLOAT_EQ(last->Find("IconCD")->Get<Image>()->fillAmount, 0.71f);
    // The finger stays on the cell from here on, so the tip ought to remain open until that buff
    // itself is removed.
    Input::SetPointer(0, ScreenPointOf(*last), true);
    Frames(2);
    EXPECT_TRUE(Panel()->Tip->IsOn());
    Panel()->AddBuffShow(25, 5, 1);
    Panel()->AddBuffShow(24, 5, 3);
    Panel()->RemoveBuffShow(25);
    EXPECT_TRUE(Panel()->Tip->IsOn()) << "others come and go while one reads";
    Panel()->UpdateCombo(27);
    Panel()->ShowGetItem(6001, 0);
    Wait(0.35f);
    Shot("hud-buffs");
    // Looks at the cell's alpha twice, a tenth of a second apart; a difference means that it is
    // blinking.
    const auto blinks = [&] {
        const float alpha = last->Get<FadeGroup>()->alpha;
        Wait(0.1f);
        return last->Get<FadeGroup>()->alpha != alpha;
    };
    Panel()->UpdateBuffCD(24, 10, 2, 3);
    EXPECT_TRUE(blinks());
    // The same buff now has no end. Its cell must drop the warning that it showed with 2 seconds
    // left.
    Panel()->AddBuffShow(24, FightingPanelManager::kPermanent, 3);
    EXPECT_FALSE(blinks()) << "now it stays";
    Panel()->RemoveBuffShow(24);
    EXPECT_FALSE(Panel()->Tip->IsOn());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Hud, AutoFightOpensWithTheSecondChapterAndIsRemembered) {
    EnterEmptyArena();
    // At progress 9 the button leads to an offer instead of switching; 10 is the first value at
    // which it works.
    Progress() = 9;
    Press("BtnAutoFight");
    EXPECT_TRUE(IsShown(PanelName::VipTwo_Window));
    EXPECT_FALSE(PlayerManager::isAutomod);
    UIManagerBase::Instances->HidePanel(PanelName::VipTwo_Window);
    Progress() = 10;
    Tap("BtnAutoFight");
    EXPECT_TRUE(Hero()->automatic);
    // A new arena builds a new hero, so his automatic flag has to come from the remembered choice.
    EnterEmptyArena();
    EXPECT_TRUE(Hero()->automatic);
}

TEST_F(Hud, TheAutoButtonIsPointedOutOnceWhenItCanBePressed) {
    EnterEmptyArena();
    // Hides the tip and forgets that it was shown, so an earlier test can't decide the outcome
    // here.
    Panel()->AutoTip->SetOn(false);
    MPlayerPrefs::DeleteKey("AutoTip");
    const auto isPointedOut = [&](int progress) {
        Progress() = progress;
        // Rebuilding the team makes the panel decide about the tip again with the progress just
        // set.
        Panel()->RebuildTeam();
        Wait(0.5f);
        return Panel()->AutoTip->IsOn();
    };
    EXPECT_FALSE(isPointedOut(9)) << "it is locked";
    EXPECT_TRUE(isPointedOut(10));
    Shot("auto-tip");
    Tap("BtnAutoFight");
    EXPECT_FALSE(Panel()->AutoTip->IsOn());
    // The second tap switches auto fight off again. The tip then stays away because it was shown
    // before, not because the mode is on.
    Tap("BtnAutoFight");
    EXPECT_FALSE(isPointedOut(10));
}

TEST_F(Hud, TheControlWindowPausesUntilAChoice) {
    EnterEmptyArena();
    Press("BtnToClickON");
    Wait(0.5f);
    EXPECT_EQ(Time::Scale(), 0);
    Shot("control-mode");
    Press("Taps");
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(PlayerManager::isClickMove);
    EXPECT_FALSE(Panel()->BtnJoystick->IsOn());
    EXPECT_EQ(MPlayerPrefs::GetInt("SelectModel"), 1);
}

TEST_F(Hud, ADuelCountsDownInRealTime) {
    ToHub();
    Ref<RoleDataManager> heroes = RoleDataManager::Instance();
    heroes->FightRoleList = {heroes->CreateRole(5001, 1, 1), heroes->CreateRole(5002, 1, 1), nullptr};
    for (auto& opponent : PVPDataManager::EnemyData) opponent.roleData = heroes->CreateRole(5012, 4, 33);
    // The stored choice is walking by taps. The duel has to show the stick in spite of it and
    // leave the stored value alone.
    Preferences::SetInt("ClickMove", 1);
    Progress() = 10;
    MPlayerPrefs::SetString("isAutomatic", "True");
    UIGameManager::Instance()->EnterLevel("PVP", GameType::PVP, true);
    AwaitScene();
    // The panel doesn't exist while the scene loads, so it is tested before its countdown is
    // looked at.
    ASSERT_TRUE(PlayUntil([] { return Panel() && Panel()->oldCoutdonw->IsOn(); }));
    Wait(1.5f);
    EXPECT_EQ(TextAt("Foe0/Level"), "Level:33");
    // The game's clock stands still during the countdown, so the countdown can't depend on it.
    // After 1.5 and 2 more seconds the duel has to be running.
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_TRUE(Panel()->BtnJoystick->IsOn()) << "fingers want the stick here";
    EXPECT_EQ(Preferences::GetInt("ClickMove"), 1) << "later battles keep the choice";
    Shot("hud-duel");
    Wait(2);
    EXPECT_EQ(State(), GameState::GameRun);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(Hero()->automatic) << "as in the battle before";
    // The tip that one's first duel may bring lies beside the rival.
    Panel()->AutoTip->SetOn(true);
    Shot("hud-duel-tip");
    const Ref<Object> rival = ScreenDriver::Find("Foe0");
    // The two points must be more than 198 pixels apart, 98 on the tip's side and 100 on the
    // rival's.
    EXPECT_LT(ScreenPointOf(*Panel()->AutoTip).x + 98, ScreenPointOf(*rival).x - 100);
}

TEST_F(Hud, AHurtReserveShowsItInTheNextSceneToo) {
    EnterStage(9, {5001, 5004, 5005}, 40, 4);
    const std::string first = World::SceneName();
    RoleInfo& reserve = *PlayerManager::Instance->roleList[1]->roleInfo;
    // One reserve is left with half his health and the other with none, so the next scene's bars
    // must read 0.5 and 0.
    reserve.CurHp = reserve.HP / 2;
    PlayerManager::Instance->roleList[2]->roleInfo->CurHp = 0;
    ASSERT_TRUE(PlayUntil(
        [&] {
            // Auto fight can be switched on only once there is a hero, so it is done inside the
            // wait. From there the team plays itself into the next scene.
            if (Hero() && !PlayerManager::isAutomod) PlayerManager::Instance->ChangeAutoMod(true);
            return World::SceneName() != first && Hero() && State() == GameState::GameRun;
        },
        200));
    EXPECT_NEAR(Panel()->HeroInfo[1].Blood->Value(), 0.5f, 0.01f);
    EXPECT_EQ(Panel()->HeroInfo[2].Blood->Value(), 0);
}

TEST_F(Hud, AGuestIsIntroducedAndThenFightsAlong) {
    BeginStage(12);
    // The guest is placed while the stage is still loading, so that the battle finds him when it
    // starts.
    FightingPanelManager::DisorderlyRole = RoleDataManager::Instance()->CreateRole(5005, 3, 12);
    ASSERT_TRUE(PlayUntil([] { return Panel() && Panel()->DisorderlyUI->IsOn(); }));
    Wait(1);
    EXPECT_EQ(State(), GameState::Pause);
    Shot("hud-guest");
    // Nothing is pressed here: the introduction has to end by itself and give the battle back.
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    EXPECT_TRUE(PlayerManager::Instance->curRadomRole);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Hud, GuardDutyShowsItsTimeGoldAndChests) {
    EnterStage(400, {5001, 5004, 5007}, 60, 6, GameType::Guard);
    for (int chest : {4001, 4001, 4002, 4005, 4008, 4003}) Panel()->ShowGetItem(chest, 0);
    Panel()->UpdateGuardGold(123456);
    Panel()->OpenBossBlood(5020);
    Panel()->UpdateGuardTimeCD(61);
    // 61 seconds are one minute and one second, written as two digits each with nothing between
    // them.
    EXPECT_EQ(Panel()->GuardTimeCD->Text(), "0101");
    EXPECT_FALSE(Panel()->GuardGoods[0]->IsOn());
    // Chest 4001 came twice and is counted in one cell. The six chests are of five kinds, which is
    // the count expected below.
    EXPECT_EQ(Panel()->GuardGoods[1]->Find("Num")->Get<Label>()->Text(), "2");
    EXPECT_EQ(FightingPanelManager::GetItemInGame.Count(), 5) << "a kind beyond the last cell still counts";
    Wait(1);
    Shot("hud-guard");
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Hud, TheSkillShowLendsAllFiveSkillsAndCanBeLeft) {
    ToHub();
    UIGameManager::Instance()->EnterSkillShow(RoleDataManager::Instance()->FindRole(5006), PanelName::Null);
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    Wait(2);
    EXPECT_EQ(Panel()->SceneName->Text(), "Lumaron Isembar");
    for (const char* key : {"K", "L", "U", "I", "O"}) {
        ScreenDriver::PressKey(key);
        EXPECT_TRUE(PlayUntil([] { return Hero()->stateType == PlayerStateType::Skill; }, 3)) << key;
        // The next key needs a hero who has finished his skill. The result isn't checked, because
        // this is only a pause of at most ten seconds.
        PlayUntil([] { return Hero()->stateType == PlayerStateType::Idle; }, 10);
    }
    Shot("skill-show");
    Press("Leave");
    AwaitScene();
    EXPECT_TRUE(IsShown(PanelName::MainPanel));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Hud, TheNewestSixthStageIsFoughtWithALentHero) {
    BeginStage(6, {5001, 5004});
    // Progress equal to the stage makes it the newest one, which is what brings the talk and the
    // offer.
    Progress() = 6;
    HearTalk();
    Wait(2);
    EXPECT_EQ(Time::Scale(), 0);
    Shot("hero-trial");
    // Escape must not dismiss the offer; if it did, the tap on BtnTry would find nothing to press.
    ScreenDriver::PressKey("Escape");
    Tap("BtnTry");
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    // The lent hero fights alone: the two chosen heroes give way to 5018.
    EXPECT_EQ(PlayerManager::Instance->roleList.Count(), 1);
    EXPECT_EQ(Hero()->roleInfo->RoleID, 5018);
    EXPECT_EQ(TextAt("Hero0/Level"), "Level:6");
    EXPECT_TRUE(UIGameManager::isTry);
    EXPECT_TRUE(FightToTheEnd());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Hud, EscapeSkipsTheTalkAndDoesntPauseTheFight) {
    BeginStage(3, {5001});
    Progress() = 3;
    ASSERT_TRUE(PlayUntil([] { return DialogueSystem::isPlayingDialogue; }));
    Wait(1);
    // This one press ends the talk. It must not also reach the battle, where it would open the
    // settings and stop the clock.
    ScreenDriver::PressKey("Escape");
    Frames(2);
    EXPECT_FALSE(DialogueSystem::isPlayingDialogue);
    EXPECT_FALSE(IsShown(PanelName::Setting_Window));
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
}

TEST_F(Hud, TheGuideTeachesWalkingAttackAndTwoSkills) {
    ToHub();
    Ref<RoleDataManager> heroes = RoleDataManager::Instance();
    heroes->FightRoleList = {heroes->CreateRole(5008, 6, 60), nullptr, nullptr};
    UIGameManager::Instance()->EnterLevel("jiaoxue", GameType::Tutorial, true);
    HearTalk();
    Wait(3);
    Shot("guide-start");
    Ref<GuideManager> guide = GuideManager::Instance;
    // Keeps the different texts that the guide has shown. Their number tells play how far the
    // lesson has come.
    List<std::string> lines;
    // Presses once and allows eight seconds for the blow, so a press that gets lost isn't hidden
    // by repetition.
    auto strikes = [&](const char* key, PlayerStateType blow) {
        ScreenDriver::PressKey(key);
        EXPECT_TRUE(PlayUntil([&] { return Hero()->stateType == blow; }, 8)) << "one press of " << key;
    };
    // Does what is asked, with the keys.
    auto play = [&] {
        Vec3 way;
        // Walks only while the guide asks for it and no enemy is left; otherwise play attacks.
        bool walks = guide->guideType == GuideType::JoystickMove && Level()->LevelEnemys.empty();
        if (walks && guide->guidePoints.HasIndex(guide->curGuidept)) {
            Vec3 goal = guide->guidePoints[guide->curGuidept]->Position();
            way = Normalized(goal - Place());
        }
        Input::SetAxis("Horizontal", way.x);
        Input::SetAxis("Vertical", way.z);
        if (Panel()->DialogueBox->IsOn() && !lines.Contains(Panel()->DialogueText->Text())) {
            lines.push_back(Panel()->DialogueText->Text());
            Wait(1.5f);
            // The second text asks for the attack and the third for the first skill. Each must
            // work with one press, even while the hero is being steered.
            if (lines.Count() == 2 || lines.Count() == 3) {
                Input::SetAxis("Vertical", -1);  // still steers, away from them
                Frames(2);
                if (lines.Count() == 2)
                    strikes("J", PlayerStateType::Attack);
                else
                    strikes("K", PlayerStateType::Skill);
            }
            if (lines.Count() == 4) {
                Shot("guide-boss");
                // With one point of health left the hero stands idle for a minute among enemies
                // and has to survive it.
                Hero()->roleInfo->CurHp = 1;
                Wait(60);
                EXPECT_FALSE(Hero()->isDead) << "whoever hesitates can't lose the tutorial";
                // Waits for the moment when he is struck, so that the skill is asked for while he
                // is still reeling.
                EXPECT_TRUE(PlayUntil([] { return Hero()->stateType == PlayerStateType::Hurt; }));
                strikes("O", PlayerStateType::Skill);
            }
        }
        // Presses the skill whose button is lit, the fifth before the first, and attacks when
        // neither is.
        const char* key = Panel()->Skill5Effect->IsOn() ? "O" : Panel()->Skill1Effect->IsOn() ? "K" : "J";
        if (!walks) ScreenDriver::PressKey(key);
        return State() == GameState::Win;
    };
    ASSERT_TRUE(PlayUntil(play, 200))
        << "at point " << guide->curGuidept << ", area " << Level()->curAreaIndex;
    EXPECT_EQ(lines.Count(), 4);
    EXPECT_TRUE(Level()->bossCout == 1 && Level()->CtEnd);
    ASSERT_TRUE(PlayUntil([] { return DialogueSystem::isPlayingDialogue; }));
    Frames(2);
    EXPECT_EQ(Hero()->animator->State(), "Idle") << "the winner hangs in the air while they talk";
    HearTalk();
    EXPECT_TRUE(PlayUntil([&] { return IsShown(PanelName::SelectDefaultRole); }));
    EXPECT_FALSE(DialogueSystem::isPlayingDialogue);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Wrong(), "");
}

// ---- Defeat

TEST_F(Hud, ADefeatAfterTheBossHasFallenSaysSo) {
    EnterStage(12, {5001, 5004});
    LevelManger::Instance->levelType = LevelType::KillAllEnemy;  // as in the prison
    Spawn(5016, Hero()->Owner().Position());
    Wait(0.5f);
    // Goes through a copy of the list, because a death may change the level's own list during the
    // loop.
    for (const Ref<Enemy>& enemy : List<Ref<Enemy>>(LevelManger::Instance->LevelEnemys))
        if (enemy->IsBoss()) enemy->Die();
    LoseTheTeam();
    EXPECT_EQ(TextAt("Missing"), "Emberlyn fell, but others were left");
    Shot("defeat-boss-fallen");
}

TEST_F(Hud, AReviveCostsThirtyDiamondsAndItsOfferWaitsForAnAnswer) {
    EnterStage(12, {5001, 5004});
    // Adds the difference, whatever the purse holds, so that there are exactly 35: enough for one
    // revive at 30, but not for two.
    ItemsManager::AddItems(AllItems::Diamond, 35 - ItemsManager::GetItems(AllItems::Diamond));
    Tap("BtnAutoFight");
    LoseTheTeam();
    // These presses arrive as the panel opens, when a player is still hammering the attack. None
    // of them may answer the offer or spend anything.
    for (const char* key : {"PadA", "Escape"}) ScreenDriver::PressKey(key);
    for (bool held : {true, false}) {
        Input::SetPointer(0, ScreenPointOf(*ScreenDriver::Find("TryAgainBtn")), held);
        Frames(2);
    }
    EXPECT_TRUE(IsShown(PanelName::NormalFailPanel));
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), 35) << "these were meant as blows";
    Wait(1.2f);
    EXPECT_EQ(TextAt("CountDown"), "9");
    EXPECT_EQ(TextAt("Missing"), "You did not reach Emberlyn");
    EXPECT_EQ(TextAt("Struck"), "A trap or a whirl struck last. No red mark hit your team.");
    Shot("defeat-offer");
    Press("ContinueBtn");
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), 5);
    EXPECT_EQ(State(), GameState::GameRun);
    EXPECT_EQ(FightingPanelManager::ReviveNum, 1);
    EXPECT_TRUE(IsShown(PanelName::FightPanel) && !IsShown(PanelName::NormalFailPanel));
    const auto autoSize = [] { return ScreenDriver::Find("BtnAutoFight/auto3")->LocalScale().x; };
    const float size = autoSize();
    // The picture on the button changes its size while auto fight is on, so two readings 0.2
    // seconds apart have to differ.
    Wait(0.2f);
    EXPECT_NE(autoSize(), size) << "they fight on by themselves, and the button shows it";

    Spawn(5012, Hero()->Owner().Position());
    LoseTheTeam();
    EXPECT_EQ(TextAt("Missing"), "Alien Sklor had 100% health left");
    Wait(1);
    // Five diamonds don't pay for this revive, so the button leads to a purchase. The countdown
    // has to stand still during it: after 15 seconds and a cancel it still says 9.
    Tap("ContinueBtn");
    Wait(15);
    Tap("cancel");
    EXPECT_EQ(TextAt("CountDown"), "9");
    Tap("ContinueBtn");
    Tap("confirm");
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    // The purchase brings 96 and the revive follows at once for 30, so 5 becomes 71.
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), 5 + 96 - 30);
}

TEST_F(Hud, AnotherTryKeepsTheKindOfStageAndLeavingForgetsIt) {
    EnterStage(101);
    SuccessManager::levelType = FROMTYPE::Prison;
    LoseTheTeam();
    for (auto& cell : NormalFailPanel::Instance()->PrisonPriceUIList) EXPECT_TRUE(cell.PrizeIcom->IsOn());
    // Presses on even rounds and releases on odd ones, eight quick taps in 2.4 seconds. Tapping
    // without a rest must not count as a choice; the Tap below comes after a pause and does.
    for (int tap = 0; tap < 16; tap++) {
        Input::SetPointer(0, ScreenPointOf(*NormalFailPanel::Instance()->TryAgainBtn), tap % 2 == 0);
        Wait(0.15f);
    }
    EXPECT_TRUE(IsShown(PanelName::NormalFailPanel)) << "a thumb goes on tapping a skill";
    Tap("TryAgainBtn");
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    EXPECT_EQ(SuccessManager::levelType, FROMTYPE::Prison);
    EXPECT_FALSE(Hero()->isDead);

    LoseTheTeam();
    // Outlasts the countdown, after which the revive is no longer offered and returning is what
    // remains.
    Wait(11);
    EXPECT_FALSE(NormalFailPanel::Instance()->ContinueBtn->IsOn());
    Shot("defeat");
    Press("ReturnBtn");
    AwaitScene();
    EXPECT_TRUE(IsShown(PanelName::MainPanel));
    EXPECT_EQ(SuccessManager::levelType, FROMTYPE::Story);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Hud, TheRetryPickerFillsTheFirstFreeOfThreeSlots) {
    ToHub();
    Ref<Object> panel = Assets::Template("FailPanel")->Copy(UIGameManager::Instance()->Canvas0.Get());
    panel->SetName("NormalFailPanel");
    panel->SetOn(true);
    Ref<FailManager> picker = panel->Get<FailManager>();
    auto& roster = RoleDataManager::Instance()->RoleList;
    auto pick = [&](int hero) { picker->failHeroUIList[hero].failHeroGo->Get<Toggle>()->OnClick({}); };
    // Heroes 2, 0 and 5 fill the slots and 7 finds none free. The second tap on 0 empties the
    // middle slot, and 3 takes it, which gives 2, 3, 5.
    for (int hero : {2, 0, 5, 7, 0, 3}) pick(hero);
    EXPECT_EQ(picker->choicedFaileHeroDataList, (FailManager::Heroes{roster[2], roster[3], roster[5]}));
    // A click on a slot empties it where it is; the others don't move up.
    picker->choicedSlots[0]->Get<Button>()->Click();
    EXPECT_FALSE(picker->choicedFaileHeroDataList[0]);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Hud, AnInterceptPaysWhenItsResultIsShown) {
    ToHub();
    int gold = ItemsManager::GetItems(AllItems::Gold), exits = 0;
    Ref<Object> window = Show("InterceptOver");
    window->SetOn(false);
    // The 500 coins are paid here, while the window opens. The 3 shows up in the text but doesn't
    // multiply the sum. The button afterwards pays nothing and only calls the exit.
    window->Get<InterceptOver>()->OnShow(12, 500, 3, [&] { exits++; });
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Gold), gold + 500);
    EXPECT_EQ(TextAt("challengeTimesAwardTxt"), "3th challenge, coin reward*3");
    window->Get<InterceptOver>()->BtnGotAward();
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Gold), gold + 500);
    EXPECT_EQ(exits, 1);
}

}  // namespace

TEST_F(BattleTest, APauseInTheFirstFrameOfABattleDoesNotCostItsHeroes) {
    BeginStage(2);
    ASSERT_TRUE(PlayUntil([this] { return IsShown(PanelName::FightPanel); }));
    // The pause comes as soon as the panel shows, when the heroes may not be there yet. After the
    // second Return they still have to arrive.
    UIGameManager::Instance()->Return();
    ASSERT_TRUE(IsShown(PanelName::Setting_Window));
    Wait(1);
    UIGameManager::Instance()->Return();
    EXPECT_TRUE(PlayUntil([] { return Hero() && State() == GameState::GameRun; }));
    EXPECT_EQ(Wrong(), "");
}
