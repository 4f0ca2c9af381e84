// The rules of a hero in battle: hits, buffs, input, casts.
#include "battle/actors/Battle.h"
#include "battle/actors/Box.h"
#include "battle/actors/HeroStats.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/Nonliving.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/projectiles/Wind.h"
#include "battle/stage/Item.h"
#include "battle/stage/ui/MyJoystickManager.h"
#include "engine/anim/Animator.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderers.h"
#include "heroes/rows/SkillData.h"
#include "support/Sparring.h"

namespace {

// Rows of the Buffer table.
constexpr int kStun = 1, kFreeze = 6, kFear = 7, kMirror = 8, kRage = 30, kBleeding = 33, kFury = 34;
// Draws.
constexpr double kNo = 999, kYes = 0;

// Makes a passive that gives a buff once its condition is met. The number is the threshold for
// conditions that compare something, such as a share of health.
Shared<SkillData> Passive(int condition, int buff, int target = BuffReceiver::Self, int number = 0) {
    auto passive = MakeShared<SkillData>();
    passive->ConditionID = condition;
    passive->BuffID = buff;
    passive->BuffTarget = target;
    passive->ConditionNum = number;
    passive->BuffRatio = 100;
    passive->BuffRound = 5;
    passive->noTrg = true;
    return passive;
}

// One hero and one foe six units ahead of him, both stripped of whatever would blur the numbers.
// Hit strikes the hero and returns what it cost, and Give puts a buff on him.
class HeroRules : public Sparring {
protected:
    void SetUp() override {
        Sparring::SetUp();
        ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman}));
        foe = Dummy({0, 0, 6});
        // The casts give both pointers one type, which a braced list in a loop needs.
        for (RoleBase* actor : {static_cast<RoleBase*>(&Hero()), static_cast<RoleBase*>(foe.Get())}) {
            actor->PassiveSkills.clear();
            actor->BuffClear();
            RoleInfo& info = *actor->roleInfo;
            info.level = info.Slv = 1;
            // Equal levels and no bonuses make the damage predictable: with these values a plain
            // hit of 1000 costs 400.04.
            info.AntiPd = info.Puncture = info.IgnoreDefense = info.CritDamage = info.selfCritDamge = 0;
            info.invalidPhysics = 300;
        }
        // Enough health to live through several hits of 1000, and a round number for costs in
        // percent.
        Own().CurHp = Own().HP = 10000;
    }
    void TearDown() override {
        // Anything that went wrong unnoticed during a test still fails it here.
        EXPECT_EQ(Wrong(), "");
        Sparring::TearDown();
    }

    RoleInfo& Own() const { return *Hero().roleInfo; }
    /// Health that a hit of 1000 takes.
    float Hit(Ref<RoleBase> attacker, HurtType type = HurtType::None, Shared<ConditionData> bonus = {}) {
        const float before = Own().CurHp;
        Hero().ReceiveAttack({{0, 0, -40}, type, 1000, AttackType::Phys, false}, attacker, {}, {}, bonus);
        // The loss is measured as a difference, so a dodged or refused hit gives 0.
        return before - Own().CurHp;
    }
    void Give(int buff, float seconds) { Hero().addBuffToList(Buff::Plain(buff, seconds, 100)); }

    Ref<Enemy> foe;
};

// The second bonus works on the result of the first: 1000 * 1.1 = 1100, and 1100 * 1.2 = 1320.
// Adding the percentages would give 1300.
TEST(HeroStats, EachBonusOfHealthMultipliesWhatIsThere) {
    RoleInfo info;
    float health = 1000;
    for (int percent : {10, 20}) {
        SkillData passive;
        passive.PassiveAttri = HeroStats::kHealth;
        passive.PassiveNum = percent;
        HeroStats::RaiseStat(info, passive, health);
    }
    EXPECT_FLOAT_EQ(info.HP, 1320);
    EXPECT_FLOAT_EQ(info.CurHp, 1320);
}

TEST_F(HeroRules, AHitIsDodgedReducedOrCritical) {
    // Draws sets the next random numbers: 0 passes every chance and 999 none. The first is for the
    // dodge, the second for the critical hit, and a dodged hit needs no second one.
    Draws({kYes});
    EXPECT_EQ(Hit(foe), 0);
    Draws({kNo, kNo});
    EXPECT_NEAR(Hit(foe), 400.04f, 0.01f);
    Draws({kNo, kYes});
    // A critical hit costs about a fifth more here, 400.04 * 1.2003 = 480.17.
    EXPECT_NEAR(Hit(foe), 400.04f * 1.2003f, 0.05f);
    foe->roleInfo->level = 11;
    foe->roleInfo->Slv = 2;
    Draws({kNo, kNo});
    EXPECT_NEAR(Hit(foe), 600.03f, 0.01f) << "ten levels and a star weaken the defence";
    EXPECT_EQ(Hit(nullptr), 1000) << "a trap meets no defence";
    Battle::Level().levelType = LevelType::Guide;
    // Twenty blows of 1000 would kill him twice over. In the tutorial each one must still cost
    // something, yet more than a third of his health has to remain.
    for (int blow = 0; blow < 20; blow++) EXPECT_GT(Hit(nullptr), 0) << "it is seen";
    EXPECT_GT(Own().CurHp, Own().HP / 3);
}

TEST_F(HeroRules, SomeHeroesTakeNoHits) {
    ::Player& hero = Hero();
    // Each flag is set alone and taken back, so that each proves by itself that it stops a hit.
    for (bool* flag : {&hero.nochangeState, &hero.isAssistant, &hero.isRandomRole, &Own().isClone,
                       &Own().isInvalidphysics}) {
        *flag = true;
        EXPECT_EQ(Hit(nullptr), 0);
        *flag = false;
    }
    hero.invincible = 1;
    EXPECT_EQ(Hit(nullptr), 0);
    hero.invincible = 0;
    Battle::SetState(GameState::Pause);
    EXPECT_EQ(Hit(nullptr), 0);
}

TEST_F(HeroRules, AHitFlashesAndMayKnockBack) {
    // A hit without a hurt type changes the material for a moment but leaves the hero in his
    // state.
    Hit(nullptr);
    EXPECT_EQ(Hero().stateType, PlayerStateType::Idle);
    EXPECT_EQ(Hero().ski[0]->ShownMaterial(), Own().flashMaterial);
    Hit(nullptr, HurtType::AllHurt);
    Frames(5);
    EXPECT_EQ(Hero().stateType, PlayerStateType::Hurt);
    EXPECT_TRUE(AwaitState(PlayerStateType::Idle));
    // The blow points along negative z, so that is where he must have been pushed, by more than 2.
    EXPECT_LT(Hero().Position().z, origin.z - 2);
    EXPECT_EQ(Hero().ski[0]->ShownMaterial(), Hero().ski[0]->sharedMaterial);
}

TEST_F(HeroRules, PassivesAnswerAHit) {
    // The first member says whose passive it is, the hero's or the foe's, and the last says which
    // of the two must end up with the buff. The hero is always the one who is struck.
    struct Case {
        bool heros;
        int condition, target;
        std::initializer_list<double> draws;
        bool heroGetsIt;
    };
    using namespace SkillConditionID;
    // Rows with three draws spend the first on the passive's own chance, then come dodge and
    // critical hit. The receiver does not follow from the target alone: OwnHealthRatio with
    // OtherSide still reaches the hero himself.
    const Case cases[] = {
        {true, OnAttacked, BuffReceiver::OwnSide, {kYes, kNo, kNo}, true},
        {true, OnAttacked, BuffReceiver::OtherSide, {kYes, kNo, kNo}, false},
        {true, StackableBuff, BuffReceiver::Self, {kYes, kNo, kNo}, true},
        {true, OwnHealthRatio, BuffReceiver::OtherSide, {kNo, kNo}, true},
        {true, DodgeMade, BuffReceiver::OtherSide, {kYes}, false},
        {true, DodgeStacksBuff, BuffReceiver::Self, {kYes}, true},
        {true, OnCriticalTaken, BuffReceiver::OtherSide, {kNo, kYes}, false},
        {true, AccumulatedDamage, BuffReceiver::Self, {kNo, kNo}, true},
        {false, EnemyHealthRatio, BuffReceiver::OtherSide, {kYes, kNo, kNo}, true},
        {false, OnAttacking, BuffReceiver::Self, {kYes, kNo, kNo}, false},
        {false, AttackStacksBuff, BuffReceiver::OwnSide, {kYes, kNo, kNo}, false},
        {false, OnAttackDodged, BuffReceiver::OtherSide, {kYes}, true},
        {false, CriticalMade, BuffReceiver::Self, {kNo, kYes}, false},
        {false, CriticalStacksBuff, BuffReceiver::OwnSide, {kNo, kYes}, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.condition);
        for (RoleBase* actor : {static_cast<RoleBase*>(&Hero()), static_cast<RoleBase*>(foe.Get())}) {
            actor->PassiveSkills.clear();
            actor->BuffClear();
            // The records go too, or the cool-down left by the row before would refuse the same
            // buff now.
            actor->buffRecords.clear();
        }
        // Below 3 percent of its health, or with a hit that takes more than 3 percent.
        Own().HP = c.condition == AccumulatedDamage ? 1e4f : 1e5f;
        // 900 of 100000 is 0.9 percent, which is below the threshold of 3. For AccumulatedDamage
        // the full health is 10000, and a hit of about 400 takes 4 percent of it.
        Own().CurHp = 900;
        // The damage of earlier rows must not count towards the sum that AccumulatedDamage looks
        // at.
        Own().curDamageSum = Own().preDamageSum = 0;
        auto& skills = c.heros ? Hero().PassiveSkills : foe->PassiveSkills;
        skills = {Passive(c.condition, kRage, c.target, 3)};
        Draws(c.draws);
        Hit(foe);
        EXPECT_EQ(Hero().IsHaveBuff(kRage), c.heroGetsIt);
        // Exactly one of the two has the buff, so a passive that serves both fails as well.
        EXPECT_EQ(foe->IsHaveBuff(kRage), !c.heroGetsIt);
    }
}

TEST_F(HeroRules, AMirrorCostsTheAttackerDouble) {
    Give(kMirror, 5);
    const float before = foe->roleInfo->CurHp;
    Draws({kNo, kNo});
    const float lost = Hit(foe);
    // If the hero loses 400.04, the foe has to lose about 800.08.
    EXPECT_NEAR(before - foe->roleInfo->CurHp, 2 * lost, 0.2f);
}

TEST_F(HeroRules, HealthLossKillsOnlyBelowZero) {
    ::Player& hero = Hero();
    // Healing stops at full health, so the surplus is lost and the next loss starts from exactly
    // HP.
    hero.addHp(500);
    EXPECT_EQ(Own().CurHp, Own().HP);
    hero.addHp(-Own().HP);
    // He stands at 0 now, and this tiny loss is still forgiven. Only the one after it, which takes
    // him to about -0.41, kills.
    hero.addHp(-0.009f);
    EXPECT_FALSE(hero.isDead);
    hero.addHp(-0.4f);
    EXPECT_EQ(hero.stateType, PlayerStateType::Dead);
}

TEST_F(HeroRules, BuffsStackRefreshAndEndOneByOne) {
    ::Player& hero = Hero();
    const float attack = Own().attckNum;
    // Four stacks are given with a limit of 3, so the last one leaves the count as it is.
    for (int expected : {1, 2, 3, 3}) {
        HitRules::GiveStack(hero, kFury, 1, 0, 3);
        Frames();
        EXPECT_EQ(hero.FindBuff(kFury)->curAddcount, expected);
    }
    // Three stacks raise the attack by 15 percent, which makes 5 for each.
    EXPECT_NEAR(Own().attckNum, attack * 1.15f, 0.1f);

    Give(kRage, 1);
    Give(kRage, 9);
    // The second one would have lasted 9, so a life of 1 shows that the first is still the one in
    // place.
    EXPECT_EQ(hero.FindBuff(kRage)->templift, 1) << "refused during its cool-down";

    Give(kBleeding, 3);
    Give(kBleeding, 0.5f);
    // After 1.2 the stacks, the rage and the shorter bleeding are all over, and only the bleeding
    // of 3 is left.
    Wait(1.2f);
    ASSERT_EQ(hero.buffLists.Count(), 1);
    EXPECT_EQ(hero.buffLists[0]->life, 3) << "the one that ran out went, not the first of its id";
    EXPECT_NEAR(Own().attckNum, attack, 0.1f);

    hero.nochangeState = true;
    Give(kStun, 1);
    EXPECT_FALSE(hero.IsHaveBuff(kStun));
    // The stun is refused, but its cool-down starts as if it had been given.
    EXPECT_TRUE(hero.BuffIsInCD(kStun));
}

TEST_F(HeroRules, IceThenStunThenFearTakeControlAndGiveItBack) {
    ::Player& hero = Hero();
    // Both are on him at once. The ice shows first, and the longer stun takes over when it melts.
    Give(kFreeze, 1);
    Give(kStun, 2);
    Frames(2);
    EXPECT_EQ(hero.stateType, PlayerStateType::Frozen);
    EXPECT_EQ(hero.ski[0]->ShownMaterial(), Own().iceMaterial);
    // Neither the stick nor a skill may free him while he is frozen.
    hero.SetMove({1, 0});
    hero.SetSkill(0, true);
    // The ice lasts 1 and the stun 2, so at 1.3 only the stun is left, and it ends within the next
    // second.
    Wait(1.3f);
    EXPECT_EQ(hero.stateType, PlayerStateType::Dizzy);
    EXPECT_TRUE(AwaitState(PlayerStateType::Idle, 1));
    EXPECT_EQ(hero.ski[0]->ShownMaterial(), hero.ski[0]->sharedMaterial);
    EXPECT_EQ(hero.animator->Speed(), 1);

    Give(kFear, 0.5f);
    Wait(0.4f);
    EXPECT_GT(Distance(hero.Position(), origin), 3);
    EXPECT_TRUE(AwaitState(PlayerStateType::Idle, 1));
}

TEST_F(HeroRules, AStunEndsAWalk) {
    // Far enough away that the attack has to begin with a walk, which the stun then interrupts.
    foe->Owner().SetPosition(origin + Vec3{0, 0, 30});
    Frames();
    Hero().SetAttack();
    Wait(0.2f);
    Give(kStun, 1);
    Frames(2);
    const Vec3 stunnedAt = Hero().Position();
    Wait(0.5f);
    EXPECT_LT(Distance(Hero().Position(), stunnedAt), 0.01f);
}

TEST_F(HeroRules, InTheTutorialWhatComesBetweenAPressAndItsBlowOnlyDelaysIt) {
    Battle::Level().levelType = LevelType::Guide;
    ::Player& hero = Hero();
    auto flinch = [&] { hero.Enter<PlayerHurt>(); };
    auto pause = [&] {
        Battle::SetState(GameState::Pause);
        Wait(0.3f);
        Battle::SetState(GameState::GameRun);
    };
    // Each case is a sequence: something before the press, the press, something after it, and the
    // state that must come in the end all the same.
    const struct {
        const char* name;
        std::function<void()> before, press, after;
        PlayerStateType blow;
    } cases[] = {
        {"a skill pressed while hurt", flinch, [&] { hero.SetSkill(0, true); }, [] {},
         PlayerStateType::Skill},
        {"hurt on the way to a skill", [] {}, [&] { hero.SetSkill(0, true); }, flinch,
         PlayerStateType::Skill},
        {"stunned on the way", [] {}, [&] { hero.SetSkill(0, true); }, [&] { Give(kStun, 0.5f); },
         PlayerStateType::Skill},
        {"paused on the way", [] {}, [&] { hero.SetSkill(0, true); }, pause, PlayerStateType::Skill},
        {"an attack pressed while hurt", flinch, [&] { hero.SetAttack(); }, [] {}, PlayerStateType::Attack},
        {"hurt on the way to an attack", [] {}, [&] { hero.SetAttack(); }, flinch, PlayerStateType::Attack},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        hero.Enter<PlayerIdle>();
        hero.Owner().SetPosition(origin);
        foe->Owner().SetPosition(origin + Vec3{0, 0, 30});
        // The case before may have cast this skill, and a cool-down would refuse the next press.
        Own().skills[0]->curCDtime = 0;
        Wait(0.6f);
        test.before();
        Frames(2);
        test.press();
        Wait(0.1f);
        test.after();
        Frames(2);
        // The blow must not have come yet, or the interruption would have hit nothing and the wait
        // below would prove nothing.
        EXPECT_NE(hero.stateType, test.blow);
        EXPECT_TRUE(AwaitState(test.blow, 4));
        // Ends any walk that is left, so that it does not run on into the next case.
        hero.StopNavigation();
    }
}

TEST_F(HeroRules, InTheTutorialASkillPressedWhileHurtComesBeforeTheHeldStick) {
    Battle::Level().levelType = LevelType::Guide;
    // The stick stays pushed through the whole test. The skill has to win against it once the hurt
    // is over.
    Input::SetAxis("Vertical", -1);
    Frames(2);
    Hero().Enter<PlayerHurt>();
    Frames(2);
    Hero().SetSkill(0, true);
    EXPECT_TRUE(AwaitState(PlayerStateType::Skill, 2));
    Input::SetAxis("Vertical", 0);
}

TEST_F(HeroRules, InTheTutorialASkillThatWasGivenUpStaysAway) {
    Battle::Level().levelType = LevelType::Guide;
    ::Player& hero = Hero();
    foe->Owner().SetPosition(origin + Vec3{0, 0, 30});
    Frames();
    hero.SetSkill(0, true);
    Wait(0.1f);
    // Moving away gives the skill up. The hurt that follows must not bring it back, though it does
    // keep a skill that still waits.
    hero.SetMove({-1, 0});
    Frames(2);
    hero.Enter<PlayerHurt>();
    EXPECT_FALSE(AwaitState(PlayerStateType::Skill, 3));
}

TEST_F(HeroRules, ASweepHitsAllInItsArcAlsoWhenTheFirstDies) {
    // Both are about equally far from the hero, 6.7 and 6.9, so the one behind is spared because
    // of the angle and not the distance.
    Ref<Enemy> beside = Dummy({4.5f, 0, 5}), behind = Dummy({0, 0, -6.9f});
    // The first one hit dies at once, which must not cut the sweep short for the others.
    foe->roleInfo->CurHp = 1;
    Hero().Target = foe;
    Hero().SetAttack();
    ASSERT_TRUE(PlayUntil([&] { return foe->isDead; }));
    EXPECT_LT(beside->roleInfo->CurHp, beside->roleInfo->HP);
    EXPECT_EQ(behind->roleInfo->CurHp, behind->roleInfo->HP);
    // Two were struck by one sweep, and both count.
    EXPECT_EQ(Hero().comboCount, 2);
    EXPECT_TRUE(PlayUntil([&] { return Hero().Target == beside || Hero().Target == behind; }));
}

TEST_F(HeroRules, TheStickWaitsForTheStepToEnd) {
    Hero().SetAttack();
    ASSERT_TRUE(AwaitState(PlayerStateType::Attack));
    Hero().SetMove({1, 0});
    Frames(3);
    EXPECT_EQ(Hero().stateType, PlayerStateType::Attack);
    EXPECT_TRUE(AwaitState(PlayerStateType::Run, 1));
    Hero().willmove = false;
    ASSERT_TRUE(AwaitState(PlayerStateType::Idle, 1));
    Hero().SetAttack();
    // Checked right after the press, without a frame between, since he was stopped only a moment
    // ago.
    EXPECT_EQ(Hero().stateType, PlayerStateType::Idle) << "the button is deaf for half a second";
}

TEST_F(HeroRules, AStickLetGoDuringAPauseBreaksNoLaterCombo) {
    Hero().SetAttack();
    ASSERT_TRUE(AwaitState(PlayerStateType::Attack));
    Hero().SetMove({1, 0});
    Battle::SetState(GameState::Pause);
    // The release arrives while the game stands still. If it were lost, the stick would count as
    // pushed and break the combo below.
    MyJoystickManager::Instance->OnJoyStickEnd();
    Wait(1);
    Battle::SetState(GameState::GameRun);
    Hero().SetAttack();
    // Steps count from 0, so this is the third one.
    EXPECT_TRUE(PlayUntil([&] { return Hero().CurAttack == 2; }, 3));
}

TEST_F(HeroRules, TheEditorsKeysCast) {
    Device::SetKind(DeviceKind::Editor);
    Input::SetKey("0", true);
    Frames(2);
    Input::SetKey("0", false);
    EXPECT_TRUE(AwaitState(PlayerStateType::Skill, 1));
    // The kind of device is shared by the whole process, so it is set back for the tests that
    // follow.
    Device::SetKind(DeviceKind::Phone);
}

// The same hero, steered by taps on the ground. Tap turns a place in the world into a press on the
// screen, and ShowABoss interrupts whatever the tap began.
class Taps : public HeroRules {
protected:
    void SetUp() override {
        HeroRules::SetUp();
        PlayerManager::isClickMove = true;
        Wait(1);
    }
    void Tap(Vec3 point) {
        // The pointer works in pixels, so the point goes through the camera first.
        const Vec3 pixel = Camera::Main()->WorldToScreen(point);
        Input::SetPointer(0, {pixel.x, pixel.y}, true);
        Frames(3);
        // No frame runs after the release here. The game sees it with the first frame that the
        // test plays next.
        Input::SetPointer(0, {pixel.x, pixel.y}, false);
    }
    /// A click ends its entrance.
    void ShowABoss() {
        Battle::SetState(GameState::Show);
        Wait(1);
        EXPECT_EQ(Hero().stateType, PlayerStateType::Idle);
        Battle::SetState(GameState::GameRun);
        // This tap lies on the far side of the hero from the goals of the tests. It may end the
        // entrance but must not become a new goal, or the walk or attack from before would be
        // lost.
        Tap(origin + Vec3{14, 0, 0});
    }
};

TEST_F(Taps, WalkToTheGroundOrAttackWhatIsNear) {
    const Vec3 goal = origin + Vec3{-14, 0, 0};
    Tap(goal);
    EXPECT_TRUE(Hero().clickShow->IsOn());
    Hero().Owner().SetPosition(Hero().Position() + Vec3{0, 0, -4});  // shoved off its line
    Hero().Enter<PlayerHurt>();                                      // a tap isn't held: a hit only delays it
    ASSERT_TRUE(AwaitState(PlayerStateType::Run, 2));
    ShowABoss();
    ASSERT_TRUE(AwaitState(PlayerStateType::Run, 1));
    ASSERT_TRUE(AwaitState(PlayerStateType::Idle, 2));
    // He stops near the point and not exactly on it, hence the margin.
    EXPECT_LT(Distance(Hero().Position(), goal), 2.2f);

    // A tap 5 beyond the foe is still near enough to mean him.
    Tap(foe->Position() + Vec3{0, 0, 5});
    EXPECT_EQ(Hero().Target, foe);
    ASSERT_TRUE(AwaitState(PlayerStateType::Attack, 2));
    Give(kStun, 0.3f);
    ASSERT_TRUE(AwaitState(PlayerStateType::Dizzy, 1));
    EXPECT_TRUE(AwaitState(PlayerStateType::Attack, 2));
    ShowABoss();
    EXPECT_TRUE(AwaitState(PlayerStateType::Attack, 2));
    // The blow points straight up, so he has to land before he can go on attacking.
    Hero().ReceiveAttack({{0, 60, 0}, HurtType::AllHurt, 1, AttackType::Phys, false}, foe, {}, {}, nullptr);
    ASSERT_TRUE(AwaitState(PlayerStateType::Hurt, 1));
    EXPECT_TRUE(AwaitState(PlayerStateType::Attack, 4)) << "he was thrown into the air";
}

TEST_F(Taps, FearOnlyDelaysTheWalk) {
    const Vec3 goal = origin + Vec3{-14, 0, 0};
    Tap(goal);
    Give(kFear, 1.2f);
    Frames(2);
    EXPECT_TRUE(Hero().fearstime);
    // While the fear lasts he runs where it drives him. The walk to the tapped point must be taken
    // up afterwards by itself.
    ASSERT_TRUE(PlayUntil([&] { return !Hero().fearstime; }, 2));
    ASSERT_TRUE(AwaitState(PlayerStateType::Run, 1));
    ASSERT_TRUE(AwaitState(PlayerStateType::Idle, 4));
    EXPECT_LT(Distance(Hero().Position(), goal), 2.2f);
}

TEST_F(Taps, ASkillThatStillWaitsIsNotSpentOnABox) {
    const Ref<Object> object = Object::Make("box");
    object->SetPosition(origin + Vec3{-20, 0, 0});
    const Ref<Box> box = object->Add<Box>();
    // A box breaks after as many blows as this says, so it is still there when the first one
    // falls.
    box->cout = 9;
    Frames();
    Hero().willDoSkill = true;
    Tap(object->Position());
    ASSERT_EQ(Hero().Target, box);
    // Waits for the first state that is neither walking nor standing. That one has to be an
    // attack, although a skill was still waiting.
    ASSERT_TRUE(PlayUntil(
        [&] { return Hero().stateType != PlayerStateType::Run && Hero().stateType != PlayerStateType::Idle; },
        4));
    EXPECT_EQ(Hero().stateType, PlayerStateType::Attack);
}

TEST_F(Taps, AnAttackTakesTheWalksPlace) {
    const Vec3 goal = origin + Vec3{-14, 0, 0};
    Tap(goal);
    ASSERT_TRUE(Hero().moveToarea);
    foe->roleInfo->CurHp = 1;
    Hero().SetAttack();
    ASSERT_TRUE(PlayUntil([&] { return foe->isDead; }, 3));
    // Time enough for a forgotten walk to start again. He would then be well under 8 from the
    // goal, which was 14 away.
    Wait(2);
    EXPECT_EQ(Hero().stateType, PlayerStateType::Idle);
    EXPECT_GT(Distance(Hero().Position(), goal), 8);
}

TEST_F(HeroRules, WhoHasStruckOneDownGoesOnToTheNextBesideHim) {
    const Ref<Enemy> beside = Dummy({-13, 0, 4}), away = Dummy({0, 0, -40});
    const auto isHurt = [](const Ref<Enemy>& enemy) { return enemy->roleInfo->CurHp < enemy->roleInfo->HP; };
    foe->roleInfo->CurHp = 1;
    // The only press in this test. All that follows has to come from the hero going on by himself.
    Hero().SetAttack();
    ASSERT_TRUE(PlayUntil([&] { return foe->isDead; }, 3));
    EXPECT_TRUE(PlayUntil([&] { return isHurt(beside); }, 3));
    beside->roleInfo->CurHp = 1;
    ASSERT_TRUE(PlayUntil([&] { return beside->isDead; }, 3));
    EXPECT_TRUE(AwaitState(PlayerStateType::Idle, 2));
    // The third enemy stands 40 behind the start, too far away to be the next one.
    EXPECT_FALSE(isHurt(away));
}

TEST_F(HeroRules, ACastCoolsDownAndTheLastPressMeanwhileFollows) {
    ::Player& hero = Hero();
    Skill& first = *Own().skills[0];
    first.skillCD = 20;
    first.reduceCD = 0.25f;
    first.ConsumeHp = 30;
    hero.SetSkill(0, true);
    ASSERT_TRUE(AwaitState(PlayerStateType::Skill));
    // A quarter off the cool-down of 20 leaves 15.
    EXPECT_EQ(first.curCDtime, 15);
    // The price is a share of full health: 30 percent of 10000 is 3000.
    EXPECT_EQ(Own().CurHp, 7000);
    hero.SetSkill(2, true);
    hero.SetSkill(3, true);
    // This skill is cooling down, so the press is refused and must not push out the one before it.
    hero.SetSkill(0, true);
    EXPECT_TRUE(PlayUntil([&] { return hero.CurSkill == 3; }, 2));
    // Skill 2 was replaced by the later press, so it was never cast and its cool-down never began.
    EXPECT_LT(Own().skills[2]->curCDtime, 0);
}

TEST_F(HeroRules, ANearerBoxDoesNotKeepAnAimedSkillFromTheFoe) {
    Own().skills[0]->NeedTarget = true;
    const Ref<Object> box = Object::Make("box");
    // The box is 1 away and the foe 6, so a choice by distance alone would take the box.
    box->SetPosition(origin + Vec3{-1, 0, 0});
    box->Add<Box>();
    Frames();
    Hero().SetSkill(0, true);
    EXPECT_TRUE(AwaitState(PlayerStateType::Skill, 4));
    EXPECT_EQ(Hero().Target, foe);
}

TEST_F(HeroRules, StacksAreSpentAsDamage) {
    ::Player& hero = Hero();
    Own().skills[0]->condition = {SkillConditionID::StacksSpentAsDamage, 20, 0, kFury};
    hero.addBuffToList(MakeShared<Buff>(kFury, 5.0f, 0.0f, false, 250));
    hero.SetSkill(0, true);
    ASSERT_TRUE(AwaitState(PlayerStateType::Skill));
    EXPECT_EQ(hero.SkillHurtAddBase, 140);
    // The cast takes the buff away in return for the extra damage, so the same stacks can't pay
    // for a second cast.
    EXPECT_FALSE(hero.IsHaveBuff(kFury));
}

TEST_F(HeroRules, ABoxBreaksOnceWhateverHitsItLater) {
    Ref<Object> object = Object::Make("box");
    object->SetPosition(origin + Vec3{30, 0, 0});
    Ref<Box> box = object->Add<Box>();
    Frames();
    const size_t coins = World::FindAll<Item>().size();
    // However strong the blow, it counts as one, and the box still stands after it.
    box->ReceiveAttack(1e6f);
    EXPECT_TRUE(Battle::Level().boxs.Contains(box));
    box->ReceiveAttack(0);
    box->ReceiveAttack(0);
    EXPECT_FALSE(Battle::Level().boxs.Contains(box));
    // The coins fall once, though blows may still arrive when the box has already broken.
    EXPECT_EQ(World::FindAll<Item>().size(), coins + 6);
    Wait(1.1f);
    // The object goes about a second after the breaking, and a reference to it then turns empty.
    EXPECT_FALSE(box);
}

TEST_F(HeroRules, ABoxDropsItsItemOrACupWhichHeals) {
    auto dropOf = [&](int dropId) -> Ref<Item> {
        Ref<Object> object = Object::Make("box");
        object->SetPosition(origin + Vec3{-8, 0, 0});
        Ref<Box> box = object->Add<Box>();
        Frames();
        box->effect = "DropBox";
        // With a count of 1 the single blow below is enough to break it.
        box->boxId = box->cout = 1;
        box->radio = 100;
        box->dropId = dropId;
        box->ReceiveAttack(0);
        // Coins fall as well, so the first thing that is no coin is the drop in question.
        for (const Ref<Item>& item : World::FindAll<Item>())
            if (item->IsOn() && item->type != DropItemType::Coin) return item;
        return nullptr;
    };
    // Low health leaves room for the cup to heal, which would not show on a full bar.
    Own().CurHp = 100;
    Ref<Item> cup = dropOf(-1);
    ASSERT_TRUE(cup);
    Hero().Owner().SetPosition(cup->Owner().Position());
    ASSERT_TRUE(PlayUntil([&] { return Own().CurHp > 100; }, 6));

    constexpr int kAnItem = 1001;
    // The second box stands where the first one did and the hero has stayed there, so the item
    // falls within his reach.
    ASSERT_TRUE(dropOf(kAnItem));
    EXPECT_TRUE(PlayUntil([&] { return PlayerManager::dropitems.Contains(kAnItem); }, 6));
}

TEST_F(HeroRules, ANonlivingThingDriftsToTheEnemyUnlessItIsDestroyed) {
    auto summon = [&] {
        Ref<Object> object = Object::Make("orb");
        object->SetPosition(origin + Vec3{20, 0, 6});
        Ref<Nonliving> thing = object->Add<Nonliving>();
        thing->roleInfo->CurHp = 100;
        thing->roleInfo->walkSpeed = 20;
        Ref<Wind> wind = object->Add<Wind>();
        wind->SetEnabled(false);
        wind->BuffID = kFury;
        wind->Bufflife = 5;
        wind->BuffTarget = BuffReceiver::Self;
        return thing;
    };
    Ref<Nonliving> struck = summon(), spared = summon();
    // Four hits of 30 make 120 against a health of 100, so it must still be active before the
    // fourth and gone after it.
    for (int hit = 0; hit < 4; hit++) {
        EXPECT_TRUE(struck->IsActive());
        struck->ReceiveAttack(30);
    }
    EXPECT_EQ(Battle::Level().Nonlivings.Count(), 1);
    // It starts 20 from the foe with a speed of 20, so it arrives within about a second, hands
    // over its buff and ends.
    EXPECT_TRUE(PlayUntil([&] { return !spared->IsActive(); }, 1));
    EXPECT_LT(spared->DistanceTo(*foe), 3);
    EXPECT_TRUE(foe->IsHaveBuff(kFury));
}

TEST_F(HeroRules, ActorsThatOverlapStepApart) {
    // The two begin only 1 apart, and neither has an order to move, so the distance can only come
    // from their pushing each other aside.
    Ref<Enemy> other = Dummy({1, 0, 6});
    Wait(1);
    EXPECT_GT(Distance(other->Position(), foe->Position()), 3);
}

}  // namespace
