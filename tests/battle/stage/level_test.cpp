/*
 * Checks the rules of a stage by playing it: when it is won or lost, how waves and bosses arrive,
 * what is paid and picked up, and what is kept or dropped between scenes. A test enters a stage or
 * an empty arena, changes a few values of the running level, lets time pass and reads the state.
 * Since the battle goes on by itself during each wait, the order of change, wait and check
 * matters. Where a rule depends on time, there is often one check shortly before the moment and
 * one after it.
 */
#include "battle/actors/Box.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/Item.h"
#include "battle/stage/ResourcePool.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "engine/anim/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Figure.h"
#include "engine/render/Renderers.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenDriver.h"
#include "hub/ui/DialogueSystem.h"
#include "modes/GuardDuty.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"
#include "support/BattleTest.h"

namespace {

class Levels : public BattleTest {
protected:
    static int Alive() { return Level()->LevelEnemys.Count(); }
    static void KillAll() {
        // Goes through a copy, since Die takes an enemy out of LevelEnemys at once.
        for (Ref<Enemy> enemy : List<Ref<Enemy>>(Level()->LevelEnemys)) enemy->Die();
    }
    /// Kills whatever comes, until `done`.
    bool SlayUntil(const std::function<bool()>& done) {
        return PlayUntil(
            [&] {
                // The condition is asked before any killing, so nothing dies in the frame that
                // fulfils it. Killing only in every 30th frame of a running battle leaves time for
                // new waves and for falls to play out.
                if (done()) return true;
                if (State() == GameState::GameRun && Time::Frame() % 30 == 0) KillAll();
                return false;
            },
            120);
    }
};

/// One test for each chapter, normal and elite.
class Story : public BattleTest, public testing::WithParamInterface<int> {};

TEST_P(Story, AutoBattleWinsEveryStageAtItsLevel) {
    ToHub();
    for (int stage = GetParam(); stage < GetParam() + 9; stage++) {
        SCOPED_TRACE(stage);
        // The level is capped at 60. The stars are worked out in whole numbers: level 25 gives 2 +
        // 30 / 10 = 5, and from level 35 on it is the full 6.
        const int level = std::min(60, std::stoi(MapDataManager::getMapData(stage)->MapLevel));
        // Two stars more than heroes of that level have stand for the gear, the cards and the crystals of a
        // player's team.
        EnterStage(stage, {5015, 5004, 5002}, level, std::min(6, 2 + (level + 5) / 10));
        EXPECT_TRUE(FightToTheEnd()) << World::SceneName() << ", area " << Level()->curAreaIndex + 1;
    }
    EXPECT_EQ(Wrong(), "");
}
// Each value is the first of nine stages in a row: 46 covers 46 to 54, and 1001 covers 1001 to
// 1009.
INSTANTIATE_TEST_SUITE_P(Chapters, Story, testing::Values(1, 10, 19, 28, 37, 46, 1001));

TEST_F(Levels, TheScenesOfTheOtherModesAreWon) {
    for (int stage : {101, 200, 500, 601}) {
        EnterStage(stage, {5015, 5004, 5002}, 60, 6);
        EXPECT_TRUE(FightToTheEnd()) << stage;
    }
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Levels, TheLeaderStandsThereDuringTheOpeningTalk) {
    BeginStage(2, {5016, 5004});
    PlayerDataManager::Instance()->Player.Scene = 2;
    ASSERT_TRUE(PlayUntil([] { return DialogueSystem::isPlayingDialogue && Hero() && Hero()->IsSetUp(); }));
    Frames(2);
    EXPECT_EQ(Hero()->animaInfo.name, "Idle");
    ASSERT_TRUE(PlayUntil([] {
        // Turns a page on each call until the battle runs. The dialogue may already be gone while
        // the state has yet to change, hence the check.
        if (const auto talk = World::FindFirst<DialogueSystem>()) talk->BtnOfNextDialoge();
        return State() == GameState::GameRun;
    }));
    EXPECT_EQ(Hero()->stateType, PlayerStateType::Idle);
}

TEST_F(Levels, ModelsAndEnemiesAreLoadedAheadAndDroppedOnLeaving) {
    auto loadedEnemies = [] {
        // Slots without an object are skipped, so only enemies that are really loaded count.
        return std::ranges::count_if(ResourcePool::Instance()->_Targets, [](const TargetClass& set) {
            return set.Obj && set.Obj->Name().starts_with("Enemy_");
        });
    };
    BeginStage(4, {5001, 5004});
    ASSERT_TRUE(PlayUntil([&] { return loadedEnemies() > 0; }));
    auto first = loadedEnemies();
    // Exactly three more in three frames shows that the loading is spread out. This needs a stage
    // with at least three enemies still to load at that point.
    Frames(3);
    EXPECT_EQ(loadedEnemies(), first + 3) << "one a frame";
    for (const char* model : {"pellan", "quillar", "zirel1"})
        EXPECT_TRUE(ResourcePool::Instance()->Roles.Get(model)) << model;
    AwaitScene();
    LeaveStage();
    EXPECT_EQ(loadedEnemies(), 0);
    EXPECT_FALSE(ResourcePool::Instance()->Roles.Get("pellan"));
}

TEST_F(Levels, AnEmptyFieldWinsOnlyAfterTheLastWave) {
    EnterStage(101, {5001}, 60, 6);
    ASSERT_EQ(Level()->levelType, LevelType::KillAllEnemy);
    // Held from the start, so that the last check is about the door of the area in which the
    // battle began.
    Ref<Object> door = Level()->curArea->AreaDoor;
    ASSERT_TRUE(SlayUntil([] { return State() == GameState::Win; }));
    EXPECT_TRUE(Level()->CtEnd);
    EXPECT_FALSE(door->IsOn());
    EXPECT_FLOAT_EQ(Time::Scale(), 0.1f);
    // The victory runs in slow motion at a tenth of the speed, and normal time has to be back by
    // itself after this.
    Wait(2.2f);
    EXPECT_EQ(Time::Scale(), 1);
}

/// A boss that has left the field without a fall keeps nobody. But a lost fight stays lost.
TEST_F(Levels, AFieldWithoutItsBossIsWonAfterTenSeconds) {
    for (const bool isLost : {false, true}) {
        EnterStage(3, {5001}, 60, 6);
        ASSERT_EQ(Level()->levelType, LevelType::KillBoss);
        // With no area creating enemies, an empty list and CtEnd set, the field looks finished,
        // yet no boss has fallen to announce a win.
        for (const Ref<AreaManager>& area : Level()->areas) area->isCreat = false;
        Level()->LevelEnemys.clear();
        Level()->CtEnd = true;
        // The waits lie on both sides of the ten seconds: 9 is too early, and 9 + 4 = 13 is well
        // past. The loss is set in between, before the win would come.
        Wait(9);
        EXPECT_FALSE(IsShown(PanelName::SuccessPanel));
        if (isLost) GameManager::Instance->gamestate = GameState::Fail;
        Wait(4);
        EXPECT_EQ(IsShown(PanelName::SuccessPanel), !isLost);
    }
}

TEST_F(Levels, WavesKeepUnderTheCapAndWaitForAClearField) {
    EnterEmptyArena({5001}, 60, 6);
    Ref<AreaManager> area = Level()->curArea;
    Level()->EnemyAct = false;
    area->maxEnemyCount = 6;
    // Entries of a wave are separated by colons, their fields by semicolons. The first wave asks
    // for eight and then one more, the second for two.
    area->EnemyWaves = {AllWaves::Parse("Enemy_gnasher;8;1;0;1;1;0;0;0;0:Enemy_gnasher;1;1;0;1;1;0;5;0;9:"),
                        AllWaves::Parse("Enemy_gnasher;2;1;0;1;1;0;0;0;1:")};
    area->isCreat = true;
    Wait(1);
    EXPECT_EQ(Alive(), 6);
    // Each Die shortens the list, so index 0 is another enemy every time. Three of the six are
    // left, and the two that the cap held back bring the number to 5. The single one of the second
    // entry comes about a second later and makes 6.
    for (int i = 0; i < 3; i++) Level()->LevelEnemys[0]->Die();
    Wait(4.5f);
    EXPECT_EQ(Alive(), 5);
    Wait(1);
    EXPECT_EQ(Alive(), 6) << "the second entry, at a group that doesn't exist";
    // Only a clear field lets the second wave in, so exactly its two enemies are alive afterwards.
    KillAll();
    Frames(3);
    EXPECT_EQ(Alive(), 2);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Levels, ABossIntroEndsByATapOnceItHasPlayed) {
    EnterStage(1, {5001}, 60, 6);
    float lastSeen = 0;  // of his troop
    // The condition also notes the last time any enemy was in the scene. It looks for the boss
    // camera first, so the boss himself isn't taken for one of his troop.
    ASSERT_TRUE(SlayUntil([&] {
        if (Level()->bossCamera->IsOn()) return true;
        if (World::FindFirst<Enemy>()) lastSeen = Time::Now();
        return false;
    }));
    EXPECT_GE(Time::Now() - lastSeen, 0.7f) << "he enters while his troop is still falling";
    EXPECT_FALSE(UIGameManager::Instance()->isCanReturn);
    const int seen = Level()->bossCamera->GetBelow<Camera>(true)->layers;
    // The shift binds tighter than the &, so this tests the bit of the ring's layer in what the
    // boss camera draws.
    for (const Ref<Renderer>& ring : Hero()->showDir->GetAllBelow<Renderer>(true))
        EXPECT_FALSE(seen & 1 << ring->Owner().Layer()) << "the hero's ring lies there without its hero";
    // A drag that ends where it began is a tap. This one comes while the entrance is still playing
    // and must not end it, so the battle is still paused 6 seconds later. The same tap then works
    // at once.
    ScreenDriver::Drag({640, 360}, {640, 360}, 0.1f);
    Wait(6);
    EXPECT_EQ(State(), GameState::Pause);
    const Ref<Object> lens = &CameraManager::getInstance()->MainCamera->Owner();
    const float pitch = lens->LocalRotation().Angles().x;
    ScreenDriver::Drag({640, 360}, {640, 360}, 0.1f);
    EXPECT_EQ(State(), GameState::GameRun);
    Shot("boss-after-entrance");
    Wait(1);
    EXPECT_NEAR(lens->LocalRotation().Angles().x, pitch, 0.5f) << "it has looked up for his head meanwhile";
    EXPECT_TRUE(UIGameManager::Instance()->isCanReturn);
    EXPECT_EQ(TextAt("Boss0/Name"), "Lumaron Hesker");
}

TEST_F(Levels, WhoeverStandsBeforeTheHeroForLongIsSeenThrough) {
    constexpr int kCastrel = 5020;
    EnterEmptyArena();
    Level()->EnemyAct = false;
    // A point 6 from the hero on the way to the lens. The height is left out, so the boss stands
    // on the ground between the two.
    const Vec3 hero = Hero()->Position(), lens = CameraManager::getInstance()->MainCamera->Owner().Position(),
               before = hero + Normalized(Vec3{lens.x - hero.x, 0, lens.z - hero.z}) * 6;
    // He arrives off to the side and is moved only once he is idle, so the time in front of the
    // hero starts at a known moment.
    const Ref<Enemy> boss = Spawn(kCastrel, hero + Vec3{20, 0, 0});
    ASSERT_TRUE(PlayUntil([&] { return boss->IsSetUp() && boss->state == EnemyStateType::Idle; }));
    const Ref<Figure> body = boss->animator->Owner().Get<Figure>();
    boss->Owner().SetPosition(before);
    Wait(0.4f);
    EXPECT_EQ(body->Solid(), 1) << "he only passes by";
    Shot("boss-before-hero");
    // Now he has stood there for 1 second in all, after staying solid at 0.4.
    Wait(0.6f);
    EXPECT_EQ(body->Solid(), 0.5f);
    Shot("boss-seen-through");
    boss->Owner().SetPosition(hero + Vec3{20, 0, 0});
    Wait(1);
    EXPECT_EQ(body->Solid(), 1);
}

TEST_F(Levels, TimeThatRunsOutLosesForGood) {
    EnterStage(400, {5001}, 60, 6, GameType::Guard);
    Wait(1);
    EXPECT_TRUE(FightingPanelManager::Instance()->GuardTimeCD->Text().starts_with("195"));
    // Cuts the remaining time short instead of playing the whole watch.
    Level()->templimit = 0.1f;
    Wait(0.3f);
    EXPECT_EQ(State(), GameState::Fail);
    // A win that comes after the loss must change neither the state nor the speed of time.
    Level()->GameWin();
    EXPECT_EQ(State(), GameState::Fail);
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(Levels, AGuardBossThatFallsAsTheBattleEndsPays) {
    constexpr int kBounty = 300;
    // The two ways to lose: the time runs out, or the team is beaten. Lambdas without captures
    // turn into plain function pointers, so both fit into one array.
    void (*const ends[])() = {[] { Level()->templimit = 0; }, PlayerManager::Lose};
    for (auto& end : ends) {
        EnterStage(400, {5001}, 60, 6, GameType::Guard);
        const Ref<Enemy> boss = Spawn(5002, Hero()->Position());
        ASSERT_TRUE(PlayUntil([&] { return boss->IsSetUp() && boss->state == EnemyStateType::Idle; }));
        // Without his passive skills nothing can interfere with the fall.
        boss->PassiveSkills.clear();
        boss->roleInfo->money = kBounty;
        boss->Die();
        Frames(2);
        EXPECT_EQ(PlayerManager::Instance->bossmoney, 0) << "it is still falling";
        // The battle ends while the boss is still falling and before he has paid. The bounty and
        // the chest must come all the same, and only once.
        end();
        Wait(5);
        EXPECT_EQ(State(), GameState::Fail);
        EXPECT_EQ(GuardDuty::paidGold, kBounty);
        EXPECT_EQ(PlayerManager::Instance->bossmoney, kBounty) << "once";
        EXPECT_EQ(FightingPanelManager::GetItemInGame.Count(), 1);
    }
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Levels, GuardDutyBringsAChestForEachBoss) {
    EnterStage(400, {5001}, 60, 6, GameType::Guard);
    PlayerManager::Instance->ChangeAutoMod(true);
    ASSERT_TRUE(SlayUntil([] { return State() == GameState::Win; }));
    Wait(6);
    int chests = 0;
    // Equal items share one entry, so the chests are the sum of the amounts and not the number of
    // entries.
    for (auto& kind : FightingPanelManager::GetItemInGame) chests += kind.Num;
    EXPECT_EQ(chests, 7);

    // The second number is a weight. With 1 and 3 a draw of 0 falls to item 7, and draws of 1 to 3
    // fall to item 9. If all weights are 0 there is nothing to draw, and the answer is -1.
    Level()->bossDrops = {{7, 1}, {9, 3}};
    Draws({0, 1, 3});
    for (int id : {7, 9, 9}) EXPECT_EQ(Level()->getLevelDrop(), id);
    Level()->bossDrops = {{7, 0}};
    EXPECT_EQ(Level()->getLevelDrop(), -1);
}

TEST_F(Levels, GuardDutyPaysANewTeamWellAndLeavesItSomethingToGrowInto) {
    EnterStage(400, {5001, 5002, 5003}, 19, 2, GameType::Guard);
    PlayerManager::Instance->ChangeAutoMod(true);
    // A win ends the wait as well, so it shows up as a wrong state below and not as a time that
    // ran out.
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::Win || State() == GameState::Fail; }, 600));
    EXPECT_EQ(State(), GameState::Fail);
    EXPECT_GE(PlayerManager::Instance->bossmoney, 7500) << "the bounties of five chiefs";
}

TEST_F(Levels, HealthGoesThroughTheDoorIntoTheNextScene) {
    EnterStage(9, {5001, 5004}, 60, 6);
    EXPECT_EQ(Level()->levelType, LevelType::JumpToScene);
    ASSERT_TRUE(SlayUntil([] { return Level()->CtEnd; }));
    Wait(2);
    // An odd value that no full or fresh hero would have by chance, so finding it again proves
    // that it was carried over.
    Hero()->roleInfo->CurHp = 1234;
    // Standing at the door is what starts the change of scene.
    Hero()->Owner().SetPosition(Level()->curArea->TransDoor->Position());
    ASSERT_TRUE(
        PlayUntil([] { return World::SceneName() == "ValleyLair" && State() == GameState::GameRun; }));
    EXPECT_EQ(Level()->levelType, LevelType::KillBoss);
    EXPECT_EQ(Hero()->roleInfo->CurHp, 1234);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Levels, PickupsPayHealAndAreRecorded) {
    EnterEmptyArena({5001}, 10, 1);
    auto drop = [](const char* name) {
        return ResourcePool::Instance()->Spawn(name, Hero()->Owner().Position(), {});
    };
    Ref<RoleInfo> hero = Hero()->roleInfo;
    // Almost no health, so that the cup's 30 percent can't be cut off at the maximum: with 1000 HP
    // the result would be 301.
    hero->CurHp = 1;
    for (const char* name : {"Coin", "Coin", "cup"}) drop(name);
    // Item 3001 comes twice and must be recorded as one entry with an amount of 2. The -1 must
    // leave no entry at all.
    for (int item : {3001, 3001, -1, 4}) drop("DropBox")->Get<Item>()->dropid = item;
    Wait(3);
    EXPECT_EQ(PlayerManager::coins, 2);
    EXPECT_NEAR(hero->CurHp, 1 + 0.3f * hero->HP, 1);
    auto picked = FightingPanelManager::GetItemInGame;
    // Sorting a copy by amount makes the comparison independent of the order of the pickups. It
    // works because the two amounts differ.
    std::ranges::sort(picked, {}, &GoodsInfo::Num);
    EXPECT_EQ(picked, (List<GoodsInfo>{{4, 1, 0}, {3001, 2, 0}}));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Levels, TheSecondBoxOfASceneHoldsACup) {
    EnterStage(2, {5001}, 60, 6);
    ASSERT_EQ(Level()->boxs.Count(), 4);
    Ref<Box> box = Level()->boxs[1];
    // It takes both blows. The drop is then looked for without a frame in between, so the box has
    // to leave it at once.
    box->ReceiveAttack(1);
    box->ReceiveAttack(1);
    EXPECT_EQ(World::FindFirst<Item>()->type, DropItemType::Adhp);
}

}  // namespace
