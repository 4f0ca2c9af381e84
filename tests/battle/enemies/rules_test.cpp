// An enemy's damage rule, its states and its death; buffs; summons and traps.
#include "EnemyTest.h"
#include "battle/enemies/BossAI.h"
#include "battle/enemies/TreeMonster.h"
#include "battle/enemies/summons/SummonBase.h"
#include "battle/enemies/summons/SummonManager.h"
#include "battle/skills/buffs/BuffArea.h"
#include "battle/skills/rows/BuffData.h"
#include "battle/skills/traps/Traps.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/Item.h"
#include "battle/stage/PvPManager.h"
#include "battle/stage/ResourcePool.h"
#include "data/DataManager.h"
#include "engine/render/Renderers.h"
#include "heroes/RoleDataManager.h"
#include "pvp/PVPDataManager.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

namespace {

constexpr int kStun = 1, kFreeze = 6, kFear = 7, kMirror = 8, kCleanse = 13, kDispel = 15, kSlow = 21,
              kInspired = 24, kPoison = 27, kStoneForm = 31, kFury = 34, kPatience = 38;
/// Draws of 0..999 for dodge and critical hit.
constexpr double kYes = 0, kNo = 999;

/// All that a buff may change.
List<float> Numbers(const RoleBase& role) {
    const RoleInfo& info = *role.roleInfo;
    // A failure in EveryBuffTakesBackWhatItGave names a place in this order, counted from 0: 16 is
    // the damage of the first attack. The role needs at least one attack and one skill.
    List<float> all{info.attckNum,
                    info.HitRatio,
                    info.ReduceDmage,
                    info.MissRadio,
                    info.CritRate,
                    info.Puncture,
                    info.AntiPd,
                    info.AntiMd,
                    info.AntiCri,
                    info.HitRate,
                    info.AntiIgoD,
                    info.AntiCriDmg,
                    info.Miss,
                    info.CritChance,
                    info.BloodSuck,
                    role.slowRate,
                    info.attacks[0]->damage,
                    info.skills[0]->reduceCD};
    // Whole numbers and flags join as floats, so that one list and one tolerance serve for all.
    for (int whole : {info.invalidPhysics, info.invalidMagic, info.DebuffAdd, int{info.isInvalidphysics},
                      int{info.isInvalidmagic}, int{role.IsStunned()}, int{role.IsFrozen()},
                      int{role.fearstime}, int{role.silenttime}})
        all.push_back(static_cast<float>(whole));
    return all;
}

}  // namespace

// ---- hits

TEST_F(EnemyTest, AHitMeetsDefenceDodgeAndCriticalChance) {
    const Ref<Enemy> enemy = Dummy();
    RoleInfo &info = *enemy->roleInfo, &hero = *Hero()->roleInfo;
    Hero()->PassiveSkills.clear();
    // The hero's own bonuses go to zero, which leaves the enemy's defence and the draws to decide.
    hero.AntiPd = hero.IgnoreDefense = hero.Puncture = hero.CritDamage = 0;
    hero.selfCritDamge = 900;
    info.invalidPhysics = 300;
    info.HP = 10000;
    // Fills the health up, lays out the draws, strikes once and returns what it cost. The first
    // draw decides the dodge and the second the critical hit, so a dodged blow needs just one.
    const auto loss = [&](std::initializer_list<double> draws, float damage, Ref<RoleBase> attacker) {
        info.CurHp = info.HP;
        Draws(draws);
        Hit(enemy, damage, attacker);
        return info.HP - info.CurHp;
    };
    // Against a defence of 300, a blow of 1000 leaves 400, and a critical one half as much again,
    // 600. A blow of 0 still costs 1.
    EXPECT_NEAR(loss({kNo, kNo}, 1000, Hero()), 400, 0.1f);
    EXPECT_NEAR(loss({kNo, kYes}, 1000, Hero()), 600, 0.1f);
    EXPECT_EQ(loss({kYes}, 1000, Hero()), 0);
    EXPECT_EQ(loss({kNo, kNo}, 0, Hero()), 1);
    // Without an attacker neither the draw for a dodge nor the defence counts, and the full 1000
    // comes through.
    EXPECT_EQ(loss({kYes}, 1000, nullptr), 1000) << "the shooter is gone";
    // Immunity goes further than defence: not even the least loss of 1 remains.
    info.isInvalidphysics = true;
    EXPECT_EQ(loss({kNo, kNo}, 1000, Hero()), 0);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(EnemyTest, PassiveSkillsOfBothSidesAnswerAHit) {
    using namespace SkillConditionID;
    const Ref<Enemy> enemy = Dummy();
    // Health stands at 40 percent, below the 50 that ConditionNum asks for further down, and is
    // far too much for these hits of 10 to use up.
    enemy->roleInfo->HP = 1e6f;
    enemy->roleInfo->CurHp = 4e5f;
    enum Outcome { Plain, Dodged, Critical };
    // Plain in the last column means that the skill fires whatever becomes of the hit, even a
    // dodged one. Dodged and Critical fire on that outcome alone.
    const struct {
        int condition;
        bool heros;
        Outcome fires;
    } cases[] = {{OnAttacking, true, Plain},        {EnemyHealthRatio, true, Plain},
                 {AttackStacksBuff, true, Plain},   {OnAttacked, false, Plain},
                 {StackableBuff, false, Plain},     {DodgeMade, false, Dodged},
                 {DodgeStacksBuff, false, Dodged},  {OnAttackDodged, true, Dodged},
                 {CriticalMade, true, Critical},    {CriticalStacksBuff, true, Critical},
                 {OnCriticalTaken, false, Critical}};
    for (const auto& one : cases)
        for (Outcome outcome : {Plain, Dodged, Critical}) {
            // The owner carries the skill and the other side receives its buff. The casts give
            // both branches the type that hero and enemy share.
            RoleBase &owner = one.heros ? static_cast<RoleBase&>(*Hero()) : *enemy,
                     &other = one.heros ? static_cast<RoleBase&>(*enemy) : *Hero();
            // A buff or a record left from the case before would pass for an answer to this hit,
            // or keep one from coming.
            for (RoleBase* role : {&owner, &other}) {
                role->PassiveSkills.clear();
                role->BuffClear();
                role->buffRecords.clear();
            }
            owner.PassiveSkills.push_back(Passive(one.condition, kFury, BuffReceiver::OtherSide));
            owner.PassiveSkills[0]->ConditionNum = 50;
            // Rates of 100 and -100 settle the outcome, so this test needs no draws.
            enemy->roleInfo->MissRadio = outcome == Dodged ? 100 : -100;
            Hero()->roleInfo->CritRate = outcome == Critical ? 100 : -100;
            Hit(enemy, 10, Hero());
            EXPECT_EQ(other.IsHaveBuff(kFury), one.fires == Plain || one.fires == outcome)
                << one.condition << " " << outcome;
            EXPECT_FALSE(owner.IsHaveBuff(kFury));
        }
}

TEST_F(EnemyTest, ItTakesNoHitBeforeItsEntranceIsOverAndDiesAtExactlyNoHealth) {
    EnterEmptyArena();
    const Ref<Enemy> enemy = Spawn(kGnasher, Ahead(30));
    // One hit comes before the first frame and one in the middle of the entrance; neither may cost
    // any health.
    Kill(enemy);
    Frames(5);
    Kill(enemy);
    ASSERT_EQ(enemy->roleInfo->CurHp, enemy->roleInfo->HP);
    ASSERT_TRUE(PlayUntil([&] { return enemy->state != EnemyStateType::Show; }));
    // With no attacker the whole damage counts, so health lands on exactly 0. Death follows in the
    // next frame and not inside the hit.
    Hit(enemy, enemy->roleInfo->HP);
    EXPECT_FALSE(enemy->isDead);
    Frames();
    EXPECT_TRUE(enemy->isDead);
    EXPECT_TRUE(Level()->LevelEnemys.empty());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(EnemyTest, AKnockBackMovesAMonsterButNotOneThatNeverFlinches) {
    for (int id : {kGnasher, kTurtle}) {
        const Ref<Enemy> enemy = Dummy(id);
        const Vec3 before = enemy->Position();
        // The push leads away from the hero and upwards, with a damage of 1 so that it kills
        // neither monster. The first must land about 5 farther back and on its old height; the
        // other stays where it is.
        enemy->ReceiveAttack(
            {Hero()->Forward() * 40 + Vec3{0, 25, 0}, HurtType::NormalHurt, 1, AttackType::Phys, false},
            nullptr, {}, {}, nullptr);
        EXPECT_EQ(enemy->state == EnemyStateType::Hurt, id == kGnasher);
        Wait(1);
        EXPECT_NEAR(Distance(enemy->Position(), before), id == kGnasher ? 5 : 0, 0.3f);
        EXPECT_NEAR(enemy->Position().y, before.y, 0.05f);
        EXPECT_EQ(enemy->state, EnemyStateType::Idle);
        // Off the field, so that it can't stand in the way of the next one.
        enemy->Owner().SetOn(false);
    }
}

TEST_F(EnemyTest, AMonsterKilledByItsOwnReflectedBlowStaysDead) {
    const Ref<Enemy> enemy = Dummy(kGnasher, 5);
    Hero()->addBuffToList(Buff::Plain(kMirror, 60, 0));
    enemy->roleInfo->CurHp = 1;
    // The attack now ends at the very point where its blow lands. The end of the attack and the
    // death by reflection meet, and the death must have the last word.
    enemy->roleInfo->attacks[0]->animaEnd = enemy->roleInfo->attacks[0]->damagePoints[0].animaPoint;
    Level()->EnemyAct = true;
    ASSERT_TRUE(PlayUntil([&] { return enemy->isDead; }));
    EXPECT_EQ(enemy->state, EnemyStateType::Dead);
}

TEST_F(EnemyTest, ABlowOutOfARedMarkTakesTheSameShareOfAnybodyAndLessOfWhoHasOutgrownTheStage) {
    const Ref<Enemy> turtle = Dummy(kTurtle);
    // The blow's own damage is just 1, so any greater loss has to come from the mark.
    AttackParam blow({}, HurtType::None, 1, AttackType::Phys, false);
    blow.marked = true;
    RoleInfo& hero = *Hero()->roleInfo;
    const Shared<MapData> stage = MapDataManager::getMapData(UIGameManager::CurrentLevel);
    const int stageLevel = std::stoi(stage->MapLevel);
    struct Case {
        float health;
        int level;
        bool automatic;
        float share;  ///< of what the stage says
    };
    // If the stage says 30, a hero with 80000 health loses 24000, at four times the stage's level
    // a quarter of that, 6000, and in auto battle 16080. The first two cases differ in health
    // alone and lose the same share.
    for (auto [health, level, automatic, share] : {Case{1000, stageLevel, false, 1},
                                                   {80000, stageLevel, false, 1},
                                                   {80000, 4 * stageLevel, false, 0.25f},
                                                   {80000, stageLevel, true, 0.67f}}) {
        hero.CurHp = hero.HP = health;
        hero.level = level;
        Hero()->automatic = automatic;
        // Clears the protection left by the case before. Within a case it stays, so of the three
        // blows one is felt and one is counted.
        Hero()->invincible = 0;
        const int before = BattleOrder::Top.markedBlows;
        for (int hits = 0; hits < 3; hits++) Hero()->ReceiveAttack(blow, turtle, {}, {}, nullptr);
        EXPECT_NEAR(HeroLoss() / health, share * static_cast<float>(stage->MarkedBlow) / 100, 0.001f);
        EXPECT_EQ(BattleOrder::Top.markedBlows, before + 1);
        EXPECT_EQ(Toast(), "Step out of red marks") << "at the first one";
    }
}

// ---- death

TEST_F(EnemyTest, ABlastHurtsOnlyAHeroWhoStaysNear) {
    // The far mite comes first, so the hero is still unhurt when the near one goes off.
    for (float distance : {15.0f, 6.0f}) {
        const Ref<Enemy> mite = Dummy(kMite, distance);
        Kill(mite);
        // The blast doesn't come with the death: 0.8 seconds later the hero must still be whole,
        // which leaves him time to step away.
        Wait(0.8f);
        EXPECT_EQ(HeroLoss(), 0);
        ASSERT_TRUE(PlayUntil([&] { return !mite->IsActive(); }, 1));
        // Compares two answers, so it fails both for a blast that reaches too far and for one that
        // misses a hero within the radius.
        EXPECT_EQ(HeroLoss() > 0, distance < mite->roleInfo->boomRadius);
    }
    const Ref<::Player> hero = Hero();
    hero->roleInfo->CurHp = 1;
    hero->invincible = 0;
    Kill(Dummy(kMite, 6));
    ASSERT_TRUE(PlayUntil([&] { return hero->isDead; }, 3));
    EXPECT_EQ(hero->felledBy, kMite) << "the defeat's page names it";
}

TEST_F(EnemyTest, ABossRisesOnceAndItsSecondDeathWinsAndTakesItsTroop) {
    EnterEmptyArena();
    // This has to follow EnterEmptyArena. Dummy enters an arena only where there is no hero yet,
    // so the type set here stays.
    Level()->levelType = LevelType::KillBoss;
    const Ref<Enemy> boss = Dummy(kBoss, 25), escort = Dummy();
    boss->PassiveSkills = {Passive(SkillConditionID::Revive)};
    Kill(boss);
    ASSERT_TRUE(PlayUntil([&] { return !boss->isDead; }, 5));
    // The first death leaves no trace: the health is full, the body can be hit on its layer, both
    // enemies are still listed and the battle goes on.
    EXPECT_EQ(boss->roleInfo->CurHp, boss->roleInfo->HP);
    EXPECT_EQ(boss->Owner().Layer(), BattleLayer::Enemies);
    EXPECT_EQ(Level()->LevelEnemys.Count(), 2);
    EXPECT_EQ(State(), GameState::GameRun);
    // The skill that raised it is still in its list but doesn't work again. The win comes at once,
    // with the boss still to be seen and its escort gone.
    boss->addHp(-2 * boss->roleInfo->HP);
    EXPECT_EQ(State(), GameState::Win);
    EXPECT_TRUE(boss->IsActive());
    EXPECT_FALSE(escort->IsActive());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(EnemyTest, ABossOnGuardDutyPaysGoldAndABoxIfThereIsAnythingToPutInIt) {
    Dummy();  // keeps the battle going
    Level()->levelType = LevelType::LimitTime;
    Level()->templimit = 100;
    const auto boxes = [] {
        // Counts boxes alone, since other things may lie on the ground too.
        return std::ranges::count(World::FindAll<Item>(), DropItemType::Box,
                                  [](auto& item) { return item->type; });
    };
    for (int round = 0; round < 2; round++) {
        // The first round has nothing to put in a box and the second has one entry, so the number
        // of boxes equals the round. The gold comes both times: 300, then 600.
        Level()->bossDrops = round == 0 ? List<BossDrop>{} : List<BossDrop>{{7, 1}};
        const Ref<Enemy> boss = Dummy(kBoss, 40);
        // No skill of its own may bring it back or change its end.
        boss->PassiveSkills.clear();
        boss->roleInfo->money = 300;
        Kill(boss);
        ASSERT_TRUE(PlayUntil([&] { return !boss->IsActive(); }, 5));
        EXPECT_EQ(PlayerManager::Instance->bossmoney, 300 * (round + 1));
        EXPECT_EQ(boxes(), round);
    }
    EXPECT_EQ(Wrong(), "");
}

TEST_F(EnemyTest, OpponentsFollowEachOtherWhateverTheirSnapshotHolds) {
    EnterEmptyArena();
    Level()->levelType = LevelType::PVP;
    Level()->EnemyAct = false;
    const Ref<PvPManager> pvp = Object::Make("PvP")->Add<PvPManager>();
    for (int slot = 0; slot < 2; slot++) {
        PVPEnemyData& opponent = PVPDataManager::EnemyData[slot];
        opponent.roleData = RoleDataManager::Instance()->CreateRole(5002 + slot, 6, 60);
        // The two opponents get 0 and 99 as the level of their first skill, extremes that must not
        // upset the battle.
        opponent.roleData->OwnSkills[0]->Level = 99 * slot;
        // The cool-down of 62 is above what an opponent may have and comes out as 50. The health
        // isn't taken whole either: further down it is under 5000.
        opponent.fightAttribute = {.HP = 10000, .Attack = 100, .ColdDown = 62};
        pvp->roleList.push_back(Spawn(5002 + slot, Ahead(20.0f + 10 * static_cast<float>(slot))));
    }
    const Ref<Enemy> first = PvPManager::PvpRole = pvp->roleList[0], second = pvp->roleList[1];
    EXPECT_EQ(first->roleInfo->ColdDown, 50);
    EXPECT_EQ(first->roleInfo->skills[4]->curCDtime, 15);
    ASSERT_TRUE(PlayUntil([&] { return second->IsSetUp() && second->state == EnemyStateType::Idle; }));
    Wait(1);
    // The second waits switched off. Nothing in this test calls it up later, so it has to come by
    // itself when the first has died.
    second->Owner().SetOn(false);

    for (const Ref<Enemy>& opponent : pvp->roleList) {
        opponent->PassiveSkills.clear();
        EXPECT_EQ(PvPManager::PvpRole, opponent);
        EXPECT_LT(opponent->roleInfo->HP, 5000);
        // Health is set to 0 with no hit, so the enemy has to notice its own death.
        opponent->roleInfo->CurHp = 0;
        ASSERT_TRUE(PlayUntil([&] { return !opponent->IsActive(); }, 5));
    }
    // They started 10 apart, so the second has taken the place where the first one stood.
    EXPECT_LT(Distance(first->Position(), second->Position()), 1);
    EXPECT_EQ(State(), GameState::Win);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(EnemyTest, AnEnemyWithoutARowIsLoggedAndCanBeKilled) {
    const Ref<Enemy> enemy = Dummy();
    // No row has this id, so InitData finds nothing to read. It has to say so in the log, and the
    // enemy must neither fall by itself nor become impossible to kill.
    enemy->roleInfo->RoleID = 999;
    enemy->roleInfo->HP = 0;
    enemy->InitData();
    EXPECT_TRUE(Logged("999"));
    Frames(5);
    EXPECT_FALSE(enemy->isDead);
    Kill(enemy);
    EXPECT_TRUE(enemy->isDead);
}

TEST_F(EnemyTest, AFadedBodyIsGoneAndWholeAgainForItsNextUse) {
    const Ref<Enemy> enemy = Dummy();
    // The body is half faded after 0.4 seconds and gone before 0.9. Its material has to be opaque
    // again by then, or the next monster in this body would come out pale.
    enemy->DeadBlade();
    Wait(0.4f);
    EXPECT_LT(enemy->ski[0]->ShownMaterial()->color.a, 0.9f);
    Wait(0.5f);
    EXPECT_FALSE(enemy->IsActive());
    EXPECT_EQ(enemy->ski[0]->ShownMaterial()->color.a, 1);
}

// ---- buffs

TEST_F(EnemyTest, EveryBuffTakesBackWhatItGave) {
    // This monster has a skill, which Numbers needs. The large health keeps it alive under the
    // buffs that hurt.
    const Ref<Enemy> enemy = Dummy(kTurtle);
    enemy->roleInfo->CurHp = enemy->roleInfo->HP = 1e6f;
    const List<float> before = Numbers(*enemy);
    for (const auto& [id, row] : DataManager::Instance()->Buffs) {
        // The same buff comes three times: fresh, once more before it has worked, and again while
        // it is at work. It lasts 1.2 seconds, so after the 1.5 below it must have run out, except
        // for rows of type 3, which stay until they are cleared.
        const Shared<Buff> buff = Buff::Stacking(id, 1.2f, 10, 3);
        enemy->addBuffToList(buff, true);
        enemy->addBuffToList(Buff::Stacking(id, 1.2f, 10, 3), true);  // before the first has taken effect
        Frames(20);
        enemy->addBuffToList(Buff::Stacking(id, 1.2f, 10, 3), true);
        Wait(1.5f);
        EXPECT_EQ(enemy->buffLists.empty(), row->Type != 3) << row->Name;
        enemy->BuffClear();
        // The buff is already gone, so a second removal must not take anything back again.
        buff->BuffRemove(*enemy);
        const List<float> after = Numbers(*enemy);
        for (int i = 0; i < before.Count(); i++)
            EXPECT_NEAR(after[i], before[i], 0.001f) << row->Name << " " << i;
        EXPECT_EQ(enemy->state, EnemyStateType::Idle) << row->Name;
    }
    EXPECT_EQ(Wrong(), "");
}

TEST_F(EnemyTest, BuffsStackGrowAndHurtByTheSecond) {
    const Ref<Enemy> enemy = Dummy();
    RoleInfo& info = *enemy->roleInfo;
    info.attckNum = 1000;
    // The last argument caps the stack at three, so the fourth adds nothing: 1000 and three times
    // 5 percent make 1150.
    for (int stack = 0; stack < 4; stack++) enemy->addBuffToList(Buff::Stacking(kFury, 5, 0, 3), true);
    Frames();
    EXPECT_FLOAT_EQ(info.attacks[0]->damage, 1150);
    enemy->BuffClear();

    // This one grows with time: nothing after half a second, a quarter more after 32.5.
    enemy->addBuffToList(Buff::Plain(kPatience, 60, 0));
    Wait(0.5f);
    EXPECT_FLOAT_EQ(info.attckNum, 1000);
    Wait(32);
    EXPECT_FLOAT_EQ(info.attckNum, 1250);
    enemy->BuffClear();

    // One beat falls into the first 1.5 seconds and takes 200 of the 250. The next finds 50 left
    // and kills.
    info.invalidMagic = 300;
    info.CurHp = info.HP = 250;
    enemy->addBuffToList(Buff::Plain(kPoison, 10, 1000));
    Wait(1.5f);
    EXPECT_NEAR(info.CurHp, 50, 0.01f);
    Wait(1);
    EXPECT_FALSE(enemy->IsActive());

    // A buff without a row is logged and dropped, and no empty entry stays in the list.
    enemy->addBuffToList(Buff::Plain(9999, 1, 0));
    EXPECT_TRUE(enemy->buffLists.empty());
    EXPECT_TRUE(Logged("no buff 9999"));
}

TEST_F(EnemyTest, CleanseDispelAndTheLastBuffsSayOnImmunity) {
    const Ref<Enemy> enemy = Dummy();
    enemy->addBuffToList(Buff::Plain(kStoneForm, 9, 0), false, true);
    Frames();
    EXPECT_TRUE(enemy->roleInfo->isInvalidphysics);
    // The slowing comes after the cleanse and still has to go. The immunity given by the stone
    // form ends as well, though the stone form itself stays in the list.
    for (int id : {kInspired, kCleanse, kSlow}) enemy->addBuffToList(Buff::Plain(id, 9, 0));
    Frames(2);
    EXPECT_FALSE(enemy->roleInfo->isInvalidphysics);
    EXPECT_FALSE(enemy->IsHaveBuff(kSlow));
    enemy->addBuffToList(Buff::Plain(kDispel, 1, 0));
    Frames();
    // The dispel takes the good buff away and clears its waiting time too. The stone form, given
    // with true as its last argument, outlives it.
    EXPECT_EQ(enemy->buffLists.Count(), 2);
    EXPECT_TRUE(enemy->IsHaveBuff(kStoneForm));
    EXPECT_FALSE(enemy->BuffIsInCD(kInspired));
}

TEST_F(EnemyTest, StunIceAndPauseStopARunnerAndFearSendsItOff) {
    const Ref<Enemy> enemy = Dummy(kGnasher, 45);
    const Vec3 start = enemy->Position();
    Level()->EnemyAct = true;
    // 0 stands for a pause of the game in place of a buff. Starting 45 away leaves the runner
    // enough road in every round.
    for (int buff : {kStun, kFreeze, 0, kFear}) {
        enemy->Owner().SetPosition(start);
        Wait(0.4f);
        ASSERT_EQ(enemy->state, EnemyStateType::Run);
        if (buff)
            enemy->addBuffToList(Buff::Plain(buff, 1, 0));
        else
            GameManager::Instance->gamestate = GameState::Pause;
        // The place is noted once the buff has taken hold, so the last step before it doesn't
        // count as a movement.
        Frames(2);
        const Vec3 held = enemy->Position();
        Wait(0.5f);
        EXPECT_EQ(Distance(enemy->Position(), held) > 0.1f, buff == kFear) << buff;
        GameManager::Instance->gamestate = GameState::GameRun;
        // Together with the half second above this is longer than the buff's one second, so the
        // next round starts without it.
        Wait(0.6f);
    }
    EXPECT_EQ(Wrong(), "");
}

TEST_F(EnemyTest, TheLookOfIceEndsWithTheStunWhateverEndsThat) {
    const Ref<Enemy> enemy = Dummy();
    // The ice lasts 1 second and anything else 3. After 1.3 seconds the stun alone holds the
    // enemy, and it must still wear the ice.
    const auto give = [&](std::initializer_list<int> buffs) {
        for (int buff : buffs) enemy->addBuffToList(Buff::Plain(buff, buff == kFreeze ? 1 : 3, 0));
    };
    const auto worn = [&] { return enemy->ski[0]->ShownMaterial(); };
    // A hurt, a fear and a dispel each cut the stun short. A failure gives the place in this list,
    // counted from 0.
    const std::function<void()> ends[]{[&] { enemy->Enter<EnemyHurt>(); }, [&] { give({kFear}); },
                                       [&] { give({kDispel}); }};
    for (const auto& end : ends) {
        give({kFreeze, kStun});
        Wait(1.3f);
        EXPECT_EQ(worn(), enemy->roleInfo->iceMaterial);
        end();
        Frames(3);
        EXPECT_EQ(worn(), enemy->ski[0]->sharedMaterial) << &end - ends;
        // Longer than the 3 seconds of any buff given here, so nothing reaches into the next
        // round.
        Wait(4);
    }
    give({kFreeze, kFear, kDispel});
    Frames(3);
    EXPECT_EQ(worn(), enemy->ski[0]->sharedMaterial) << "both end at once";
}

TEST_F(EnemyTest, AnAreaPulsesOnItsSideWithinItsRadius) {
    // The area lies on the first monster. The second is 20 away from it, just beyond the radius of
    // 18, while the hero at 15 is within it and is spared because the area is his.
    const Ref<Enemy> inside = Dummy(kTurtle, 15), outside = Dummy(kTurtle, 35);
    const auto place = Object::MakeOff("Area");
    place->SetPosition(inside->Position());
    const Ref<BuffArea> area = place->Add<BuffArea>();
    area->type = BuffAreaType::Damage;
    area->parent = Hero();
    area->hpAdd = 100;
    area->Radius = 18;
    inside->roleInfo->invalidMagic = 400;
    // Switched on only when its fields are filled. One pulse falls into the 1.5 seconds, and its
    // 100 comes through in full despite the magic defence.
    place->SetOn(true);
    Wait(1.5f);
    EXPECT_FLOAT_EQ(inside->roleInfo->HP - inside->roleInfo->CurHp, 100);
    EXPECT_EQ(outside->roleInfo->CurHp, outside->roleInfo->HP);
    EXPECT_EQ(HeroLoss(), 0);
}

// ---- special bosses

TEST_F(EnemyTest, AScriptOnlyMovesOnAndWaitsAtAChangeOfModel) {
    const Ref<Enemy> boss = Dummy(kBoss);
    Level()->isSpeciaBoss = true;
    Level()->BossAI = MakeShared<LevelBossAI>();
    BossAi& script = Level()->BossAI->AI;
    script.TrgType = BossAiTrgType::HpTrg;
    // Each step holds from its share of health downwards, and the one at 40 changes the model.
    for (int health : {100, 70, 60, 40, 20})
        script.Aidatas.push_back(MakeShared<AiData>(
            AiData{.argNum = health, .skills = {}, .skillcd = {}, .isChangeModel = health == 40}));
    // 70.9 percent already counts as 70. Back at 90 the script stays where it is, and at 30 it
    // skips a step. At 10 it would be due for the last one, but waits at the change of model.
    for (auto [share, step] : {std::pair{1.0f, 0}, {0.709f, 1}, {0.9f, 1}, {0.3f, 3}, {0.1f, 3}}) {
        boss->roleInfo->CurHp = boss->roleInfo->HP * share;
        boss->SettingBossAI();
        EXPECT_EQ(boss->ai, script.Aidatas[step]) << share;
    }
}

TEST_F(EnemyTest, ASetOfPointsGivesItsPointsOrItsOnlyPointsChildren) {
    const auto top = Object::MakeOff("Summons");
    const Ref<SummonManager> manager = top->Add<SummonManager>();
    // The first set gets four points of its own. The second has just one, whose children are those
    // same four.
    manager->AllPoints = {{}, {{top}}};
    for (int i = 0; i < 4; i++) manager->AllPoints[0].points.push_back(Object::Make("Point", top.Get()));
    const List<Ref<Object>> drawn = manager->getPoints(0, 3, false);
    ASSERT_EQ(drawn.Count(), 3);
    EXPECT_TRUE(drawn[0] != drawn[1] && drawn[1] != drawn[2] && drawn[0] != drawn[2]);
    // Asking for more than there are gives all of them, without repeats or gaps.
    EXPECT_EQ(manager->getPoints(0, 9, false).Count(), 4);
    EXPECT_EQ(manager->getPoints(1, 2, true).Count(), 4);
    EXPECT_EQ(manager->getPoints(1, 1, true)[0], top);
    EXPECT_EQ(manager->getPoints(1, 1, false)[0]->Parent(), top);
}

TEST_F(EnemyTest, EverySummonReachesAHeroWhoStandsInItsWay) {
    const Ref<Enemy> boss = Dummy(kTurtle, 30);
    const auto summon = [](const char* name, Vec3 place, int target = BuffReceiver::OtherSide) {
        const Ref<Object> made =
            ResourcePool::Instance()->Spawn(name, place, Quat::Look(Hero()->Position() - place));
        // Here 50 is the damage, 7 the life of the buff and 200 the health of a summon that can be
        // destroyed.
        made->Get<SummonBase>()->Init(50, 0, kFury, 7, static_cast<float>(target), 200);
        return made;
    };
    for (const char* name : {"Tornado", "Firewheel", "Meteor", "Maelstrom", "Sweeper", "Seeker"}) {
        MakeHeroTough();
        // Each summon has to bring the buff itself, so nothing of the one before may remain.
        Hero()->BuffClear();
        Hero()->buffRecords.clear();
        const Ref<Object> made = summon(name, Ahead(2.5f));
        ASSERT_TRUE(PlayUntil([] { return HeroLoss() >= 50 && Hero()->IsHaveBuff(kFury); }, 3)) << name;
        EXPECT_EQ(Hero()->FindBuff(kFury)->life, 7) << name;
        made->SetOn(false);
        Wait(1);
    }
    const Ref<Object> offering = summon("Offering", boss->Position() + Vec3{9, 0, 0}, BuffReceiver::Self);
    // With 1 health left the offering still has to reach the boss, 9 away. The new one below must
    // start with its full 200, whatever became of the first.
    offering->Get<RoleInfo>()->CurHp = 1;
    EXPECT_TRUE(PlayUntil([&] { return boss->IsHaveBuff(kFury); }, 5));
    EXPECT_EQ(summon("Offering", Ahead(10))->Get<RoleInfo>()->CurHp, 200);
    EXPECT_EQ(Wrong(), "");
}

// ---- what scenes place

TEST_F(EnemyTest, EveryKindOfTrapInTheStoryHurtsAHeroBesideIt) {
    const auto meets = [&]<class Trap>(float distance) {
        // Tries the stages 1, 5, 9 and so on up to 53 and takes the first that has such a trap. If
        // none has, the answer is false, so a kind that is nowhere placed fails too.
        for (int stage = 1; stage <= 54; stage += 4) {
            EnterStage(stage, {5001}, 10);
            const Ref<Trap> trap = World::FindFirst<Trap>();
            if (!trap) continue;
            // No monster may come or stay, or the hero's loss couldn't be put down to the trap.
            Level()->curArea->isCreat = false;
            ResourcePool::Instance()->HideAll();
            Level()->levelType = LevelType::KillBoss;
            Hero()->Owner().SetPosition(trap->Owner().Position() + Vec3{0, 0.1f, -distance});
            const Ref<Object> mark = trap->Owner().Find("Danger");
            int blows = BattleOrder::Top.markedBlows;
            // True when the count of marked blows has risen since the last poll while the mark is
            // off. The exchange keeps the new count for the next poll and hands back the old one.
            const auto isStruckOutOfNoMark = [&] {
                MakeHeroTough();
                Hero()->invincible = 0;  // he would feel only the first of a row
                const int before = std::exchange(blows, BattleOrder::Top.markedBlows);
                return before != blows && !mark->IsOn();
            };
            // The trap must hurt him within 10 seconds and then, for 16 more, strike with its mark
            // shown.
            return PlayUntil([] { return HeroLoss() > 0; }, 10) && !PlayUntil(isStruckOutOfNoMark, 16);
        }
        return false;
    };
    // The kind of trap isn't among the arguments, so it can't be deduced and has to be named at
    // the call.
    EXPECT_TRUE(meets.operator()<Dianci>(8));
    EXPECT_TRUE(meets.operator()<Gun>(8));
    EXPECT_TRUE(meets.operator()<Gear>(3));
    EXPECT_TRUE(meets.operator()<TreeMonster>(10));
    EXPECT_EQ(Wrong(), "");
}
