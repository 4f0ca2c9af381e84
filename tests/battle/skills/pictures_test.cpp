// Draws moves at their height, to be looked at: run it with --gtest_also_run_disabled_tests.
#include "battle/skills/SkillTest.h"
#include "battle/skills/buffs/Buff.h"

TEST_F(SkillTest, DISABLED_Pictures) {
    struct Moment {
        int slot;  ///< -1: the normal attack
        // Time from the start of the move to the picture.
        float seconds;
    };
    std::map<int, List<Moment>> moments = {
        {5001, {{-1, 0.28f}, {0, 0.42f}, {1, 0.55f}, {2, 0.6f}, {3, 0.52f}, {4, 0.7f}}},
        {5002, {{0, 0.6f}, {1, 0.7f}, {2, 1.1f}, {3, 0.9f}, {4, 0.88f}}},
        {5003, {{0, 0.85f}, {1, 0.7f}, {3, 0.9f}, {4, 1.15f}}},
        {5004, {{0, 0.62f}, {2, 0.65f}, {3, 0.8f}, {4, 2}}},
        {5005, {{1, 0.7f}, {2, 0.45f}, {3, 1}}},
        {5007, {{2, 1}, {3, 1}, {4, 0.85f}}},
        {5008, {{0, 0.55f}, {4, 0.8f}}},
        {5019, {{3, 0.35f}, {4, 0.68f}}},
        {5040, {{1, 0.45f}}}};
    if (const char* only =
            std::getenv("HERO")) {  // any hero; without moments of its own all moves at plain ones
        const List<Moment> plain = {{-1, 0.3f}, {0, 0.6f}, {1, 0.6f}, {2, 0.7f}, {3, 0.8f}, {4, 0.9f}};
        const int hero = std::stoi(only);
        // The right side is built completely before the assignment, so the moments of the chosen
        // hero are copied out before the old map is replaced.
        moments = {{hero, moments.contains(hero) ? moments[hero] : plain}};
    }
    for (auto& [hero, shown] : moments) {
        Begin({hero});
        GameManager::Instance->Quilty = GameQuilty::High;
        // The dummies stand in a shallow arc, the outer ones nearer: x of -8, 0 and 7 gives a z of
        // 10, 14 and 10.5.
        for (float x : {-8.0f, 0.0f, 7.0f}) Dummy(x, 14 - std::fabs(x) / 2);
        for (const Moment& moment : shown) {
            Hero()->SetFsmAct();
            // The normal attack starts 5 further ahead than the skills do, closer to the dummies.
            Hero()->Owner().SetPosition(home + Vec3{-2, 0, moment.slot < 0 ? 5.0f : 0.0f});
            Hero()->Enter<PlayerIdle>();
            Wait(0.6f);
            if (moment.slot >= 0) {
                Cast(moment.slot);
            } else {
                // An attack is only asked for here, so the time to the picture must not start
                // before the hero is really in the Attack state.
                Hero()->SetAttack();
                PlayUntil([] { return Hero()->stateType == PlayerStateType::Attack; }, 2);
            }
            Wait(moment.seconds);
            // Adding 1 keeps the names free of a minus sign: the normal attack is 0 and the slots
            // are 1 to 5.
            Shot("move" + std::to_string(hero) + "_" + std::to_string(moment.slot + 1));
            FinishCast();
            ResourcePool::Instance()->HideAll();
            for (float x : {-8.0f, 0.0f, 7.0f}) Dummy(x, 14 - std::fabs(x) / 2);
        }
    }
    EXPECT_EQ(Wrong(), "");
}

TEST_F(SkillTest, DISABLED_PicturesOfStatuses) {
    Begin({5016});
    GameManager::Instance->Quilty = GameQuilty::High;
    List<Ref<Enemy>> enemies;
    const List<int> buffs = {1, 2, 3, 6, 7, 8, 16, 22, 25, 26, 27, 29, 30, 33};
    // Two rows of seven, 9 apart from x = -27 to 27. The first seven stand at 20, the others in
    // front of them at 7. The order is that of the buffs.
    for (int i = 0; i < buffs.Count(); i++)
        enemies.push_back(Dummy(static_cast<float>(i % 7 - 3) * 9, i < 7 ? 20 : 7, 12));
    for (int i = 0; i < buffs.Count(); i++) enemies[i]->addBuffToList(Buff::Plain(buffs[i], 5, 100));
    Wait(0.8f);
    Shot("statuses");
}

TEST_F(SkillTest, DISABLED_PicturesOfCameras) {
    BeginStage(9, {5015, 5016, 5017}, 40, 6);
    PlayUntil([] { return Hero() && Hero()->IsSetUp() && State() == GameState::Show; });
    Wait(0.8f);
    Shot("camera-entrance");
    PlayUntil(
        [] {
            // The battle can only be put on automatic once it runs. Checking isAutomod first keeps
            // this from being asked again on each later call.
            if (State() == GameState::GameRun && !PlayerManager::isAutomod)
                PlayerManager::Instance->ChangeAutoMod(true);
            return Level() && Level()->bossCamera->IsOn();
        },
        300);
    Wait(1.4f);
    Shot("camera-boss");
    FightToTheEnd();
    PlayUntil([] { return Level()->winCamera->IsOn(); });
    Wait(1.2f);
    Shot("camera-win");
}
