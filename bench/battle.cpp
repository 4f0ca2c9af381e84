// Three heroes in automatic battle against 30 enemies of all kinds, with their projectiles and buffs.
#include "battle/actors/Battle.h"

#include "battle/actors/PlayerManager.h"
#include "bench/Played.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneRenderer.h"
#include "support/Sparring.h"

namespace {

struct Melee : Played<Sparring> {
    static constexpr int kEnemies = 30, kKinds = 19, kLevel = 30;
    static constexpr int kMage = 5016, kArcher = 5004;
    static constexpr float kFrame = 1.0f / 60;
    int spawned = 0;

    /// All three are on the field at once.
    void Start(GameQuilty quality) {
        Begin({kSwordsman, kMage, kArcher}, kLevel);
        GameManager::Instance->QualitySet(quality);
        Battle::Level().EnemyAct = true;
        PlayerManager::Instance->ChangeAutoMod(true);
        for (int slot = 0; slot < 3; slot++) {
            Hero(slot).Owner().SetOn(true);
            Hero(slot).Owner().SetPosition(origin + Vec3{static_cast<float>(slot) * 5, 0, 0});
            Hero(slot).roleInfo->haveSummon = true;
        }
    }

    /// One frame, in which a fallen enemy is replaced. The heroes don't fall.
    void Step() {
        if (Battle::Level().LevelEnemys.Count() < kEnemies) {
            const Quat turn = Quat::AxisAngle({0, 1, 0}, 137.5f * static_cast<float>(spawned));
            Foe(1 + spawned++ % kKinds, kLevel, turn * Vec3{0, 0, 28});
        }
        for (int slot = 0; slot < 3; slot++) Hero(slot).roleInfo->CurHp = Hero(slot).roleInfo->HP = 1e6f;
        Frames();
    }
    void Steps(int count) {
        for (int i = 0; i < count; i++) Step();
    }
    void ExpectAFight() {
        EXPECT_TRUE(Battle::IsRunning());
        EXPECT_GT(spawned, 2 * kEnemies) << "hardly an enemy fell";
        EXPECT_GT(Hero().roleInfo->curDamageSum, 0);
        EXPECT_EQ(Wrong(), "");
    }
};

struct Speed : Melee {
    double Measure() {
        constexpr int kFrames = 7200;
        Start(GameQuilty::High);
        Steps(300);
        const double seconds = ProcessorSeconds([&] { Steps(kFrames); });
        ExpectAFight();
        return kFrames * kFrame / seconds;
    }
};
const Compare speed("auto battle of 3 heroes against 30 enemies", "real time at 60 frames a second",
                    AtLeast(100), Play<Speed>);

struct LongestFrame : Melee {
    double Measure() {
        Start(GameQuilty::High);
        double longest = 0;
        for (int i = 0; i < 3600; i++) longest = std::max(longest, ProcessorSeconds([&] { Step(); }));
        ExpectAFight();
        return longest / kFrame;
    }
};
const Compare longest("the longest frame of that battle", "one frame at 60 a second", AtMost(0.25),
                      Play<LongestFrame>);

struct Drawing : Melee {
    double Drawn(const std::function<void()>& frame) {
        constexpr int kFrames = 30;
        Graphics::Open(Display::Offscreen, 1280, 720, "");
        Frames(3);
        Graphics::Finish();
        return ProcessorSeconds([&] {
            for (int i = 0; i < kFrames; i++) {
                frame();
                Graphics::Finish();
            }
        });
    }
    double Measure() {
        Start(GameQuilty::Low);
        Steps(3600);
        ExpectAFight();
        const double battle = Drawn([&] { Step(); });
        World::Clear();
        World::LoadSceneNow("Arena");
        SceneRenderer::SetQuality(SceneQuality::High);
        return battle / Drawn([&] { Frames(); });
    }
};
const Compare drawing("a drawn frame of that battle on Low", "a frame of the gallery's arena on High",
                      AtMost(1), Play<Drawing>);

}  // namespace
