// Projectiles of both sides, from the real templates.
#include "battle/skills/SkillTest.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/projectiles/AdSorpSkill.h"
#include "battle/skills/projectiles/BulletVariants.h"
#include "battle/skills/projectiles/KesTorDart.h"
#include "engine/physics/Collider.h"

class Projectiles : public SkillTest {
protected:
    /// From 3 above `from`, seen from home, and turned by `yaw`.
    template <class T = ArcherBullet>
    Ref<T> Fire(const std::string& name, Ref<RoleBase> shooter, Vec3 from = {}, float yaw = 0,
                bool noDamage = false) {
        Ref<Object> object = ResourcePool::Instance()->Spawn(name + "_flame", home + from + Vec3{0, 3, 0},
                                                             Quat::Euler({0, yaw, 0}));
        // The template named must carry a T, since the bullet is used at once. This is why the
        // vortex is fired with its own type.
        Ref<T> bullet = object->Get<T>();
        bullet->BulletInit({{}, HurtType::None, kDamage, AttackType::Phys, false}, shooter, {}, {}, nullptr,
                           noDamage);
        return bullet;
    }
};

TEST_F(Projectiles, EachKindHitsAsOftenAsItShould) {
    Begin({5004});
    // Hits are measured in damage, so they can be fractions. The shell and the bomb give the first
    // enemy 2, one for the hit and one for the burst, and only the burst reaches the one beside
    // it. The long arrow goes on through the first enemy to the one behind.
    const struct {
        const char* name;
        float first, behind, beside;  ///< hits on the three enemies
    } kinds[] = {{"Arrow", 1, 0, 0},
                 {"LongArrow", 1, 1, 0},
                 {"Shell", 2, 0, 1},
                 {"Bomb", 2, 0, 1},
                 {"BarbedArrow", 2.25f, 0, 0}};
    const Ref<Enemy> first = Dummy(0, 14), behind = Dummy(0, 26), beside = Dummy(6, 12);
    for (auto& kind : kinds) {
        // Filling up the health resets the count of hits, so each kind is judged alone.
        for (auto& enemy : {first, behind, beside}) enemy->roleInfo->CurHp = kEndless;
        const Ref<ArcherBullet> bullet = Fire(kind.name, Hero());
        Wait(2.5f);
        EXPECT_EQ((List<float>{Hits(first), Hits(behind), Hits(beside)}),
                  (List<float>{kind.first, kind.behind, kind.beside}))
            << kind.name;
        EXPECT_FALSE(bullet->Owner().IsOn()) << kind.name;
    }
    EXPECT_EQ(Hits(Hero()), 0) << "they all began inside their shooter";
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Projectiles, AHarmlessShotStaggersAHeroButHurtsAnEnemy) {
    Begin({5004});
    const Ref<Enemy> near = Dummy(0, 14), beside = Dummy(6, 14);
    Fire("Shell", Hero(), {}, 0, true);
    Wait(1);
    EXPECT_EQ(Hits(near), 1) << "the hit hurts, the burst doesn't";
    EXPECT_EQ(Hits(beside), 0);
    // Starts at the enemy's place and is turned by 180 degrees, so it flies back to the hero at
    // home.
    Fire("Shell", near, {0, 0, 14}, 180, true);
    Wait(1);
    EXPECT_EQ(Hits(Hero()), 1) << "the burst hurts, the hit doesn't";
}

TEST_F(Projectiles, AShellBurstsOnTheGroundAndStandsStillInAPause) {
    Begin({5004});
    const Ref<Enemy> enemy = Dummy(7, 6);
    const Ref<ArcherBullet> shell = Fire("Shell", Hero());
    // Tilted down by 30 degrees from a height of 3, the shell meets the ground about 5.2 ahead.
    // The enemy stands 7 to the side, off its path, so only the burst can hurt it.
    shell->Owner().SetLocalAngles({30, 0, 0});
    GameManager::Instance->gamestate = GameState::Pause;
    Frames(10);
    EXPECT_EQ(shell->Owner().Position(), (home + Vec3{0, 3, 0}));
    GameManager::Instance->gamestate = GameState::GameRun;
    Frames(10);
    EXPECT_FALSE(shell->Owner().IsOn());
    EXPECT_EQ(Hits(enemy), 1);
}

TEST_F(Projectiles, AnArrowHitsAndSplintersAfterItsShooterIsGone) {
    Begin({5004});
    const Ref<Enemy> shooter = Dummy(-20, 20);
    Fire("SplitArrow", shooter, {-20, 0, 0}, 90);
    // The shooter is destroyed before the arrow has flown at all, so both the hit and the
    // splinters must do without it.
    shooter->Owner().DestroyNow();
    ASSERT_TRUE(PlayUntil([&] { return Hits(Hero()) > 0; }, 1));
    int splinters = 0;
    // SplitArrow_flame doesn't begin with Arrow_flame, so the parent arrow isn't counted among its
    // splinters.
    for (auto& bullet : World::FindAll<ArcherBullet>())
        splinters += bullet->Owner().Name().starts_with("Arrow_flame");
    EXPECT_EQ(splinters, 3);
    Wait(1);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Projectiles, ABombAndAVortexSpareHeroesOffTheField) {
    Begin({5004, 5001});
    const Ref<RoleBase> reserve = PlayerManager::Instance->roleList[1];
    // The reserve hero is put on the very spot of the active one. Anything that struck by place
    // alone would hit him too.
    reserve->Owner().SetPosition(home);
    const float health = reserve->roleInfo->CurHp;
    const Ref<Enemy> boss = Dummy(0, 20, 5002);
    // Switching the bomb off makes it burst at once, 6 ahead of the hero.
    Fire("Bomb", boss, {0, 0, 6})->Owner().SetOn(false);
    EXPECT_EQ(Hits(Hero()), 1);
    Wait(2);  // takes the boss's looping clip past all moments of the vortex
    // The -3 cancels the height that Fire adds, so the vortex lies on the ground.
    const Ref<AdSorpSkill> vortex = Fire<AdSorpSkill>("Vortex", boss, {0, -3, 8});
    Wait(1);
    // One hit is left from the bomb and three come from the vortex.
    EXPECT_EQ(Hits(Hero()), 4);
    EXPECT_GT(Hero()->Position().z, home.z + 3) << "dragged in";
    EXPECT_EQ(reserve->roleInfo->CurHp, health);
    vortex->Owner().SetOn(false);
    EXPECT_FALSE(Hero()->absorbEffect->IsOn());
}

TEST_F(Projectiles, AMissileHitsItsTargetThenEachCandidateOnce) {
    Begin({5004});
    const Ref<Enemy> target = Dummy(0, 20), near = Dummy(12, 22), far = Dummy(-25, 0);
    // The missile takes its aim from its shooter, so target and skill have to be set before it is
    // fired.
    Hero()->Target = target;
    Hero()->CurSkill = 2;
    const Ref<ArcherBullet> missile = Fire("Missile", Hero(), {}, 40);
    ASSERT_TRUE(PlayUntil([&] { return !missile->Owner().IsOn(); }, 2));
    // The target is hit once as the target and once more as a candidate. The near enemy is 12 away
    // from it and gets one hit, while the far one, 32 away, is out of reach.
    EXPECT_EQ((List<float>{Hits(target), Hits(near), Hits(far)}), (List<float>{2, 1, 0}));

    Hero()->Target = nullptr;
    // Without a target, or without a shooter to ask for one, a missile must give up within two
    // frames.
    const Ref<ArcherBullet> aimless = Fire("Missile", Hero()), ownerless = Fire("Missile", nullptr);
    Frames(2);
    EXPECT_FALSE(aimless->Owner().IsOn() || ownerless->Owner().IsOn());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Projectiles, ADartBouncesOnlyBetweenSeveralEnemies) {
    Begin({5008});
    const Ref<Enemy> target = Dummy(0, 16);
    Hero()->Target = target;
    Fire("Dart", Hero());
    Wait(1);
    EXPECT_EQ(Hits(target), 1);
    const Ref<Enemy> other = Dummy(10, 16);
    Fire("Dart", Hero());
    Wait(2);
    // The health isn't filled up in between, so the single hit of the first dart still counts. The
    // second dart strikes five times in turn: three times the target, twice the other.
    EXPECT_EQ(Hits(target), 1 + 3);
    EXPECT_EQ(Hits(other), 2);
}

TEST_F(Projectiles, ASpireFiresItsRoundsInItsShootersName) {
    Begin({5002});
    const Ref<Enemy> ahead = Dummy(0, 24), aside = Dummy(-6.5f, 24);
    Fire("Spire", Hero(), {0, 0, 8});
    Wait(4);
    EXPECT_EQ(Hits(ahead), 5);
    EXPECT_EQ(Hits(aside), 5);
}

TEST_F(Projectiles, AHomingBulletFollowsWhoeverIsInControl) {
    Begin({5004, 5001});
    // This bullet is built by hand, so its speed and its reach must be set here before Init.
    Ref<Object> object = Object::Make("Hunter");
    object->SetPosition(home + Vec3{20, 0, 0});
    Ref<AutoBullet> bullet = object->Add<AutoBullet>();
    bullet->speed = 20;
    bullet->distance = 3;
    constexpr int kSlow = 21;
    bullet->Init(10, kSlow, 5, BuffReceiver::OtherSide, 0);
    // Kept because Hero() means whoever is in control, and that changes with choseRole below.
    const Ref<::Player> first = Hero();
    Frames(5);
    PlayerManager::Instance->choseRole(1, false);
    // Ends any invincibility the new hero has at this moment, so that it can't decide the result.
    Hero()->invincible = 0;
    ASSERT_TRUE(PlayUntil([&] { return !object->IsOn(); }, 3));
    EXPECT_TRUE(Hero()->IsHaveBuff(kSlow));
    EXPECT_EQ(Hits(first), 0);
}
