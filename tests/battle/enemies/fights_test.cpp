// Every monster and boss of the tables fights with its real template.
#include "EnemyTest.h"
#include "battle/enemies/rows/EnemyData.h"
#include "battle/enemies/summons/SummonBase.h"
#include "battle/enemies/summons/SummonManager.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "data/DataManager.h"
#include "engine/anim/Animator.h"
#include "engine/audio/Audio.h"
#include "heroes/RoleDataManager.h"
#include "shell/AudioManager.h"
#include "shell/BypassAudioManager.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

namespace {

// Ids run through all kinds of one tier before the next tier begins, so the first kind has the
// rows 1, 21 and 41.
constexpr int kMonsterKinds = 20, kTiers = 3;
// The test's parameter is added to the first stage. Parameter 9 leads to stage 1210 and, as 9 / 7
// is 1, to the second grade.
constexpr int kFirstWorldBossStage = 1201, kWorldBosses = 7, kGrades = 3;

class Fights : public EnemyTest {
protected:
    // Sets the hero up anew between two fights. The full health matters to FightToItsDeath, which
    // takes a gap between HP and CurHp for a hurt by the present enemy.
    void BringHeroBack(Vec3 place) {
        Hero()->Owner().SetPosition(place);
        Hero()->BuffClear();
        MakeHeroTough();
    }

    /// The hero stands still until the enemy has hurt it and cast each of its skills, then fights back.
    void FightToItsDeath(Ref<Enemy> enemy) {
        Frames(2);
        // A set, because one cast is met in many polls and a skill may come more than once before
        // the last one is seen.
        std::set<int> cast;
        // PlayUntil asks this again and again, so it both notes the present cast and decides. An
        // enemy without skills has shown all as soon as the hero has lost health.
        const auto hasShownAll = [&] {
            if (enemy->state == EnemyStateType::Skill) cast.insert(enemy->CurSkill);
            return HeroLoss() > 0 && static_cast<int>(cast.size()) >= enemy->curSkills.Count();
        };
        EXPECT_TRUE(PlayUntil(hasShownAll, 120))
            << "state " << static_cast<int>(enemy->state) << ", skills cast " << cast.size();
        // Auto battle starts only here. Any earlier, the hero might fell the enemy before it has
        // cast its last skill.
        PlayerManager::Instance->ChangeAutoMod(true);
        EXPECT_TRUE(PlayUntil([&] { return !enemy->IsActive(); }, 90)) << "health " << enemy->roleInfo->CurHp;
        // The next fight counts on a hero who stands still, so auto battle ends and his last move
        // runs out before this returns.
        PlayerManager::Instance->ChangeAutoMod(false);
        EXPECT_TRUE(PlayUntil([] { return Hero()->stateType == PlayerStateType::Idle; }, 10));
        // The body may serve again, so its place in the level, its buffs and its signs on the
        // screen must be gone along with it.
        EXPECT_FALSE(Level()->LevelEnemys.Contains(enemy));
        EXPECT_TRUE(enemy->buffLists.empty());
        EXPECT_FALSE(enemy->bloodUI || enemy->bossTag);
    }
};

// The parameter is the remainder of a role's id divided by kBossGroups.
class BossFights : public Fights, public testing::WithParamInterface<int> {};
class WorldBossFights : public Fights, public testing::WithParamInterface<int> {};
// The parameter is the id of the hero who leads the team.
class FirstChapter : public BattleTest, public testing::WithParamInterface<int> {};

}  // namespace

// Each kind fights from its highest tier down, the first one as 41, 21 and 1. One body serves all
// three, so what a stronger monster leaves behind would show on the weaker one after it.
TEST_F(Fights, EveryMonsterFightsToItsDeathAndComesOutOfThePoolAsNew) {
    EnterEmptyArena({5015}, 10);
    Wait(1);  // the pool has loaded its monsters
    // Both places are fixed before the first fight, since Ahead reckons from where the hero stands
    // at that moment.
    const Vec3 start = Hero()->Position(), place = Ahead(30);
    // 20 kinds in 3 tiers make 60 rows. With any other count the loops below would miss rows or
    // ask for ids that the table lacks.
    ASSERT_EQ(DataManager::Instance()->Enemies.Count(), kMonsterKinds * kTiers);
    for (int kind = 1; kind <= kMonsterKinds; kind++) {
        Ref<Enemy> first;
        for (int tier = kTiers - 1; tier >= 0; tier--) {
            const Shared<EnemyData> row =
                RoleDataManager::Instance()->getEnemyData(kind + tier * kMonsterKinds);
            SCOPED_TRACE(row->RoleName);
            BringHeroBack(start);
            const Ref<Enemy> enemy = Spawn(row->RoleID, place, 3);
            // The checks for leftovers mean something only if the pool hands out the same object
            // again.
            if (!first) first = enemy;
            EXPECT_EQ(enemy, first);
            // The 3 given to Spawn counts as two steps of HPInc: a row with HP 100 and HPInc 10
            // has to start at 120.
            if (row->Skill < 1) {
                // Nothing is left of the elder's passive skill.
                EXPECT_FLOAT_EQ(enemy->roleInfo->CurHp, row->HP + 2 * row->HPInc);
                EXPECT_EQ(enemy->roleInfo->CritRate + enemy->roleInfo->MissRadio, 0);
                EXPECT_TRUE(enemy->PassiveSkills.empty() && enemy->buffLists.empty());
            }
            // FightToItsDeath waits for as many different casts as curSkills holds, so a skill
            // missing there would otherwise go unnoticed.
            EXPECT_EQ(enemy->curSkills.Count(), enemy->roleInfo->skills.Count());
            FightToItsDeath(enemy);
        }
    }
    EXPECT_EQ(Wrong(), "");
}

// Splits the roles by id into four tests that can run apart from each other. Role 5012, for one,
// falls into group 0.
constexpr int kBossGroups = 4;

// Any of them may come as an opponent in PVP.
TEST_P(BossFights, EveryHeroAndSkinFightsToItsDeathAsABoss) {
    EnterEmptyArena({5015}, 30, 3);
    const Vec3 start = Hero()->Position(), place = Ahead(30);
    int fought = 0;
    for (const auto& [id, row] : DataManager::Roles) {
        if (id % kBossGroups != GetParam()) continue;
        SCOPED_TRACE(id);
        BringHeroBack(start);
        Level()->bossCout = 2;  // its death doesn't end the battle
        const Ref<Enemy> boss = Spawn(id, place, 5, 6);
        Level()->curboss = nullptr;
        FightToItsDeath(boss);
        fought++;
    }
    // Without this, an empty table or a group that matches no id would pass with no fight at all.
    EXPECT_GT(fought, 20);
    EXPECT_EQ(Wrong(), "");
}
INSTANTIATE_TEST_SUITE_P(, BossFights, testing::Range(0, kBossGroups));

TEST_P(WorldBossFights, ItStandsAtTheCentreThreeTimesAndSummons) {
    // Parameters 0 to 6 are the first grade, 7 to 13 the second and 14 to 20 the third. Parameter
    // 9 enters stage 1210 with 40 and 3 as its last two arguments, against 20 and 2 in the first
    // grade.
    const int grade = GetParam() / kWorldBosses;
    EnterStage(kFirstWorldBossStage + GetParam(), {5015}, 20 + 20 * grade, 2 + grade);
    MakeHeroTough();
    PlayerManager::Instance->ChangeAutoMod(true);
    ASSERT_TRUE(PlayUntil([] { return !Level()->LevelEnemys.empty(); }));
    const Ref<Enemy> boss = Level()->LevelEnemys[0];
    // Both sets gather different values over the whole fight: the index under which the boss
    // stands, and the names of what it summons.
    std::set<int> stands;
    std::set<std::string> summons;
    const float begun = Time::Now();
    // The result isn't looked at here. The check of the state below fails on a timeout as well,
    // and tells how far the boss got.
    PlayUntil(
        [&] {
            // While it stands, the boss has to be within 6 of the scene's centre, and the fight's
            // panel must be shown except during a pause.
            if (boss->state == EnemyStateType::StandSkill) {
                stands.insert(SummonManager::Instance->argIndex);
                EXPECT_LT(Distance(boss->Position(), Level()->SceneCenter->Position()), 6);
                EXPECT_EQ(FightingPanelManager::Instance()->FightUI->IsOnSelf(), State() != GameState::Pause);
            }
            // One poll sees a single summon, so the names come together over many polls.
            if (const auto summon = World::FindFirst<SummonBase>())
                summons.insert(summon->Owner().Parent()->Name());
            return State() == GameState::Win;
        },
        400);
    EXPECT_EQ(State(), GameState::Win)
        << "health " << boss->roleInfo->HealthFraction() << ", state " << static_cast<int>(boss->state);
    EXPECT_EQ(stands.size(), 3u);
    EXPECT_GE(summons.size(), 2u);
    // Guards against a boss that falls too fast for its stands to matter.
    EXPECT_GT(Time::Now() - begun, 30);
    // Models count from 0, so a boss with two of them must end the fight in its second.
    if (boss->roleInfo->ModelCount == 2) {
        EXPECT_EQ(boss->roleInfo->curModel, 1);
    }
    EXPECT_EQ(Wrong(), "");
}
INSTANTIATE_TEST_SUITE_P(, WorldBossFights, testing::Range(0, kGrades* kWorldBosses));

TEST_F(Fights, ABossAndItsHeroKeepHalfAStepBetweenThem) {
    const Ref<Enemy> boss = Dummy(kBoss);
    MakeHeroTough();
    Level()->EnemyAct = true;
    PlayerManager::Instance->ChangeAutoMod(true);
    ASSERT_TRUE(PlayUntil([&] { return Hero()->stateType == PlayerStateType::Attack; }));
    int frames = 0, close = 0;
    // The room that the hero wants between himself and this boss is the measure for all that
    // follows.
    const float room = Hero()->RoomTo(*boss);
    EXPECT_GT(room, 5);
    // The condition is false at each poll, which keeps the count going for the whole ten seconds.
    // Out of 600 polls, fewer than 120 may find the two more than 1 closer than that room.
    PlayUntil(
        [&] {
            frames++;
            close += Hero()->DistanceTo(*boss) < room - 1;
            return false;
        },
        10);
    EXPECT_LT(close, frames / 5);
}

TEST_F(Fights, ABossAnnouncesHisGreatBlowAndWhoLeavesTheMarkIsSafe) {
    constexpr float kMark = 1.5f;
    const Ref<Enemy> boss = Dummy(kBoss, 8);
    // The first round lets the blow land and the second walks away from it, with the same boss and
    // the same skill.
    for (bool leaves : {false, true}) {
        MakeHeroTough();
        // What protects the hero after the first round's blow must not hide a hit in the second.
        Hero()->invincible = 0;
        boss->Target = Hero();
        boss->CurSkill = 0;
        boss->Enter<EnemySkill>();
        const Ref<Object> mark = boss->Owner().Find("DangerSpin13");
        ASSERT_TRUE(PlayUntil([&] { return mark->IsOn(); }, 1));
        // A negative distance puts him ten behind the place where he stood.
        if (leaves) Hero()->Owner().SetPosition(Ahead(-10));
        // This stops 0.2 seconds before the mark runs out: until then the mark is a warning and
        // costs nothing.
        Wait(kMark - 0.2f);
        EXPECT_EQ(HeroLoss(), 0);
        EXPECT_TRUE(PlayUntil([&] { return boss->state != EnemyStateType::Skill; }, 2));
        const auto stage = MapDataManager::getMapData(UIGameManager::CurrentLevel);
        // MarkedBlow is a percentage of full health. With 30 there, the hero who stays loses 0.3
        // of his HP, whatever the boss's attack is.
        const float share = leaves ? 0 : static_cast<float>(stage->MarkedBlow) / 100;
        EXPECT_FLOAT_EQ(HeroLoss() / Hero()->roleInfo->HP, share);
    }
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Fights, ABossKeepsItsMightThroughADispelARageAndARevival) {
    constexpr int kDispel = 15, kRage = 30;
    const Ref<Enemy> boss = Dummy(kBoss);
    Frames(2);
    // Taken before any buff, these two numbers are what the boss must come back to.
    const float attack = boss->roleInfo->attckNum;
    const int defence = boss->roleInfo->invalidPhysics;
    boss->addBuffToList(Buff::Plain(kDispel, 1, 0));
    Frames();
    boss->PassiveSkills = {Passive(SkillConditionID::Revive)};
    Kill(boss);
    // Given after the deadly hit and for 4 seconds, this buff falls into the time of death and
    // revival, where what it adds could easily be kept or taken back twice.
    boss->addBuffToList(Buff::Plain(kRage, 4, 0));
    ASSERT_TRUE(PlayUntil([&] { return !boss->isDead; }, 5));
    ASSERT_TRUE(PlayUntil([&] { return boss->buffLists.empty(); }, 5));
    EXPECT_NEAR(boss->roleInfo->attckNum, attack, 0.01f);
    EXPECT_EQ(boss->roleInfo->invalidPhysics, defence);
}

TEST_F(Fights, EachStepOfABossesChainHasItsMeasure) {
    constexpr int kChained = 5022, kRage = 30;
    const Ref<Enemy> boss = Dummy(kChained);
    // The first round has no buff and the second has one that changes the attack. The damage of a
    // step is held against the attack of the moment, so it has to follow the change.
    for (float seconds : {0.0f, 5.0f}) {
        if (seconds > 0) boss->addBuffToList(Buff::Plain(kRage, seconds, 0));
        Frames(2);
        // With an empty chain the loop below would check nothing and still pass.
        ASSERT_EQ(boss->roleInfo->SeveralSkill.Count(), 3);
        for (const Shared<Skill>& step : boss->roleInfo->SeveralSkill)
            EXPECT_NEAR(step->damage, step->DamageAt(boss->roleInfo->attckNum), 0.01f);
    }
}

TEST_F(Fights, AHeavyHitAcrossHalfItsHealthStillChangesAWorldBossesModel) {
    // 1201 + 7 - 1 is stage 1207, the last boss of the first grade.
    EnterStage(kFirstWorldBossStage + kWorldBosses - 1);
    MakeHeroTough();
    PlayerManager::Instance->ChangeAutoMod(true);  // closes its intro
    ASSERT_TRUE(PlayUntil([] { return !Level()->LevelEnemys.empty(); }));
    const Ref<Enemy> boss = Level()->LevelEnemys[0];
    ASSERT_TRUE(PlayUntil([&] { return boss->state == EnemyStateType::NormalAttack; }));
    // One blow takes all but 42 percent, so health is never seen at exactly half. The change of
    // model has to come from being below the mark, not from meeting it.
    Hit(boss, boss->roleInfo->CurHp - boss->roleInfo->HP * 0.42f);
    EXPECT_TRUE(PlayUntil([&] { return boss->roleInfo->curModel == 1; }));
}

TEST_F(Fights, ABossGrowsWithEachShareOfHealthThatItLoses) {
    constexpr int kScars = 46;
    const Ref<Enemy> boss = Dummy(kBoss);
    const Shared<SkillData> passive = Passive(SkillConditionID::AccumulatedDamage, kScars);
    boss->PassiveSkills = {passive};
    const float health = boss->roleInfo->HP;
    Hit(boss, health * 0.05f, nullptr, HurtType::NormalHurt);  // with a share of 0 it does nothing
    passive->ConditionNum = 10;
    Hit(boss, health * 0.04f, nullptr, HurtType::NormalHurt);
    EXPECT_FALSE(boss->IsHaveBuff(kScars));
    // The loss adds up over the hits: 5 and 4 percent make 9, short of the first 10. This hit
    // brings it to 34, three full tens and so 30, and the next one to 45, which gives 40.
    Hit(boss, health * 0.25f, nullptr, HurtType::NormalHurt);
    EXPECT_EQ(boss->FindBuff(kScars)->percentage, 30);
    Hit(boss, health * 0.11f, nullptr, HurtType::NormalHurt);
    EXPECT_EQ(boss->FindBuff(kScars)->percentage, 40);
}

TEST_F(Fights, AMonsterIsInItsHoleFromItsFirstPictureOn) {
    EnterEmptyArena();
    // The second life may get the body that the first one has left, and that one must be down in
    // its hole again as well.
    for (int life = 0; life < 2; life++) {
        const Ref<Enemy> enemy = Spawn(kGnasher, Ahead(15));
        // No frame passes between Spawn and this check, so the pose has to be right before
        // anything is drawn.
        EXPECT_LT(enemy->Owner().GetBelow<Animator>()->Owner().Find("Hips")->Position().y, 0) << life;
        enemy->Owner().SetOn(false);
        Frames(2);
    }
}

TEST_F(Fights, HitsAndMonstersAreHeard) {
    const Ref<Enemy> enemy = Dummy();
    for (int id : {kTurtle, kBoss}) {
        const std::string sound = Spawn(id, Ahead(40))->roleInfo->hitsound;
        EXPECT_GE(BypassAudioManager::Instance->soundToid[sound], 1) << sound;
    }
    // A hit sounds only once this countdown has run out. It must be below 0 first, or the check
    // after the hit would prove nothing.
    Wait(0.5f);
    ASSERT_LT(enemy->playhitsoundCd, 0);
    Hit(enemy, 1);
    EXPECT_GT(enemy->playhitsoundCd, 0);

    Level()->EnemyAct = true;
    MakeHeroTough();
    // The two sounds need not play at the same moment, so names are gathered from poll to poll.
    std::set<std::string> heard;
    EXPECT_TRUE(PlayUntil([&] {
        for (const Ref<AudioSource>& source : EffectAudioManager::Instance->audios)
            if (source && source->IsPlaying()) heard.insert(source->clip->name);
        return heard.contains("monster-swipe") && heard.contains("battle-hurt");
    }));
}

TEST_F(Fights, HeadIconsStayOutOfCloseUps) {
    constexpr int kRage = 30;
    const Ref<Enemy> enemy = Dummy();
    const Shared<Buff> buff = Buff::Plain(kRage, 5, 0);
    enemy->addBuffToList(buff);
    Frames(2);
    const Ref<Object> plate = buff->buffObj->Find("Plate");
    // The pause comes first, so the second round also shows that a hidden plate returns.
    for (GameState state : {GameState::Pause, GameState::GameRun}) {
        GameManager::Instance->gamestate = state;
        Frames();
        EXPECT_EQ(plate->IsOn(), state == GameState::GameRun);
    }
}

TEST_F(Fights, AHeroWhoWillRiseAgainShowsItUntilThen) {
    constexpr int kPhoenix = 5009, kSecondLife = 100;
    EnterEmptyArena({kPhoenix}, 10, 6);
    Frames(2);
    EXPECT_TRUE(Hero()->IsHaveBuff(kSecondLife));
    Hero()->invincible = 0;
    // Twice his full health is taken, which is deadly whatever he has left.
    Hero()->addHp(-2 * Hero()->roleInfo->HP);
    ASSERT_TRUE(PlayUntil([] { return !Hero()->isDead; }, 10));
    Wait(1);
    EXPECT_FALSE(Hero()->IsHaveBuff(kSecondLife));
}

// The team that the tutorial gives, a level or two behind the stage, without gear and in auto battle, which
// never steps aside.
TEST_P(FirstChapter, ANewPlayersTeamWinsEveryStage) {
    for (int stage = 1; stage <= 9; stage++) {
        // Each stage has its own fixed seed, so a stage that fails can be played again with the
        // same one.
        seed = static_cast<uint64_t>(stage);
        // The tutorial's third hero joins from the second stage on.
        const List<int> team = stage == 1 ? List<int>{GetParam(), 5004} : List<int>{GetParam(), 5004, 5002};
        // The level is 1 in stages 1 and 2, then one behind the stage up to 4 and two behind from
        // 5 on: stage 4 gives 3, stage 5 gives 3 and stage 9 gives 7.
        EnterStage(stage, team, std::max(1, stage - 1 - stage / 5));
        EXPECT_TRUE(FightToTheEnd()) << "stage " << stage;
    }
    EXPECT_EQ(Wrong(), "");
}
INSTANTIATE_TEST_SUITE_P(, FirstChapter, testing::Values(5015, 5016, 5017));
