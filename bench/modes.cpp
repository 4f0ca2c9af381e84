// The hardest world boss with all its summons, against a team that does not fall.
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "bench/Played.h"
#include "support/BattleTest.h"

namespace {

struct WorldBossSpeed : Played<BattleTest> {
    static constexpr int kDeadlySunday = 1221, kFrames = 7200;

    /// The boss is held at a share of its health, which decides what it summons.
    void Play(int frames, float health) {
        for (int frame = 0; frame < frames; frame++) {
            Hero()->roleInfo->CurHp = Hero()->roleInfo->HP = 1e7f;
            for (const auto& enemy : Level()->LevelEnemys)
                if (enemy->roleInfo->roleType == EnumRoleType::Boss)
                    enemy->roleInfo->CurHp = health * enemy->roleInfo->HP;
            Frames();
        }
    }

    double Measure() {
        EnterStage(kDeadlySunday, {5001, 5004, 5016}, 60, 6, GameType::WorldBoss);
        PlayerManager::Instance->ChangeAutoMod(true);
        for (float health : {1.0f, 0.5f, 0.2f}) Play(900, health);
        double seconds = ProcessorSeconds([&] { Play(kFrames, 0.2f); });
        EXPECT_NE(State(), GameState::Win);
        EXPECT_NE(State(), GameState::Fail);
        EXPECT_EQ(Wrong(), "");
        return kFrames / 60.0 / seconds;
    }
};

Compare worldBoss("the world boss with all its summons", "real time", AtLeast(100), ::Play<WorldBossSpeed>);

}  // namespace
