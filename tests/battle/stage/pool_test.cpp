/*
 * Drives a pool of object copies through spawning, hiding, resetting and timed clean-up, and
 * judges it by the names, handles and survival of the copies. The fixture writes the name list and
 * registers the templates before init, and makes the game object first, because its quality
 * decides which variant a set is built from. A name such as B(Clone)1 tells both the template that
 * was copied and the index of the copy in its set.
 */
#include "battle/stage/ResourcePool.h"
#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "shell/GameManager.h"
#include "support/GameTest.h"

namespace {

/// A pool over the list A, B, A_low, B_lowst.
class Pool : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Files::MakeFolder(data + "/texts/Prefab");
        Files::Write(data + "/texts/Prefab/PrefabName.txt", "A,B,A_low,B_lowst");
        Assets::ClearFolders();
        Assets::AddFolder(data);
        for (const char* name : {"A", "B", "A_low", "B_lowst", "Unlisted"})
            Assets::AddTemplate(name, Object::MakeOff(name));
        game = Object::Make("Game")->Add<GameManager>();
        game->Quilty = GameQuilty::Middle;
        pool = ResourcePool::Instance();
        pool->init();
    }
    Ref<Object> Spawn(const std::string& name) { return pool->Spawn(name, {1, 2, 3}, {}); }

    Ref<GameManager> game;
    Ref<ResourcePool> pool;
};

// Middle finds A_low for A, but B has only a _lowst variant, so plain B is used. Low finds B_lowst
// for B after the reset, while A has none and goes back to plain A.
TEST_F(Pool, ASetKeepsTheVariantOfItsFirstQualityUntilTheReset) {
    EXPECT_EQ(Spawn("A")->Name(), "A_low(Clone)0");
    Ref<Object> b = Spawn("B");
    EXPECT_EQ(b->Name(), "B(Clone)0");
    game->Quilty = GameQuilty::Low;
    EXPECT_EQ(Spawn("B")->Name(), "B(Clone)1");
    pool->restPool();
    EXPECT_FALSE(b);
    EXPECT_EQ(Spawn("A")->Name(), "A(Clone)0") << "Low never falls back on the variant of Middle";
    EXPECT_EQ(Spawn("B")->Name(), "B_lowst(Clone)0");
}

// With copies 1 and 2 free, the search goes on from the last one taken: it gives 1, then 2
// although 1 is free again, then 1. With none free, a fourth copy gets index 3. A destroyed copy
// is made anew under its old index, 0.
TEST_F(Pool, FreeCopiesAreTakenInTurnAndLostOnesRemade) {
    List<Ref<Object>> made{Spawn("B"), Spawn("B"), Spawn("B")};
    made[1]->SetOn(false);
    made[2]->SetOn(false);
    EXPECT_EQ(Spawn("B"), made[1]);
    made[1]->SetOn(false);
    EXPECT_EQ(Spawn("B"), made[2]);
    EXPECT_EQ(Spawn("B"), made[1]);
    EXPECT_EQ(Spawn("B")->Name(), "B(Clone)3");
    made[0]->DestroyNow();
    Ref<Object> remade = Spawn("B");
    EXPECT_EQ(remade->Name(), "B(Clone)0");
    EXPECT_TRUE(remade->IsOn());
    EXPECT_EQ(remade->Position(), (Vec3{1, 2, 3}));
}

TEST_F(Pool, WhatIsNotListedIsCopiedAndWhatIsMissingIsNone) {
    Ref<Object> first = Spawn("Unlisted");
    first->SetOn(false);
    EXPECT_NE(Spawn("Unlisted"), first);
    pool->restPool();
    EXPECT_TRUE(first) << "it belongs to the caller";
    EXPECT_FALSE(Spawn("Nothing"));
    EXPECT_TRUE(Logged("Nothing"));
}

TEST_F(Pool, ABattleFoughtManyTimesKeepsItsEnemiesApart) {
    const List<std::string> enemies{"Enemy_1", "Enemy_2", "Enemy_3", "Enemy_4", "Enemy_5"};
    Files::MakeFolder(data + "/templates");
    for (const std::string& name : enemies)
        Files::Write(data + "/templates/" + name + ".xml", "<template name=\"" + name + "\"/>");
    Files::Write(data + "/texts/Prefab/PrefabName.txt", Join(enemies, ","));
    // The pool from SetUp was built on the old list, so it has to go before Instance can give one
    // that reads the new list.
    pool->Owner().DestroyNow();
    Assets::ClearFolders();
    Assets::AddFolder(data);
    pool = ResourcePool::Instance();
    for (int battle = 1; battle <= 12; battle++) {
        Assets::UnloadUnused();
        Frames(2);
        pool->init();
        Frames(8);
        if (battle % 4 != 0) continue;  // lost before they came
        for (const std::string& name : enemies) {
            const Ref<Object> enemy = pool->Spawn(ResourcePool::LoadEnemy(name), {}, {});
            ASSERT_TRUE(enemy) << name;
            EXPECT_TRUE(enemy->Name().starts_with(name)) << enemy->Name() << " in place of " << name;
        }
    }
}

// The wait before GameRun must not count. In battle, Checktime - 1 is too short and two seconds
// more are enough. The single copy of A stays, the two of B go.
TEST_F(Pool, OnlyBattleTimeEmptiesIdleSetsOfSeveralCopies) {
    List<Ref<Object>> made{Spawn("A"), Spawn("B"), Spawn("B")};
    pool->HideAll();
    Wait(pool->Checktime + 1);
    game->gamestate = GameState::GameRun;
    Wait(pool->Checktime - 1);
    EXPECT_TRUE(made[1]);
    Wait(2);
    EXPECT_TRUE(made[0]);
    EXPECT_FALSE(made[1] || made[2]);
    EXPECT_TRUE(Spawn("B"));
}

}  // namespace
