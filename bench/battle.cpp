// Three heroes in automatic battle against 30 enemies of all kinds, with their projectiles and buffs.
#include "battle/actors/Battle.h"

#include "battle/actors/PlayerManager.h"
#include "bench/Played.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "shell/UIGameManager.h"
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
    static constexpr int kFrames = 3600, kRuns = 5;
    inline static std::vector<double> times;  ///< and the damage, to compare two battles by
    double Measure() {
        Start(GameQuilty::High);
        for (int i = 0; i < kFrames; i++) times.push_back(OwnSeconds([&] { Step(); }));
        times.push_back(Hero().roleInfo->curDamageSum);
        ExpectAFight();
        return 0;
    }
};
/// Other programs make single frames longer. The battle is the same each time, so what counts of a frame is
/// its quickest run.
double Longest() {
    std::vector<double> least;
    for (int run = 0; run < LongestFrame::kRuns; run++) {
        const std::vector<double> times = Apart(
            [] { return std::isnan(Play<LongestFrame>()) ? std::vector<double>() : LongestFrame::times; });
        if (run == 0) least = times;
        if (times.empty() || times.back() != least.back()) return NAN;
        for (size_t i = 0; i < least.size(); i++) least[i] = std::min(least[i], times[i]);
    }
    least.pop_back();
    return *std::ranges::max_element(least) * 60;
}
const Compare longest("the longest frame of that battle", "one frame at 60 a second", AtMost(0.25), Longest);

/// What drawing a frame costs the processor, in pictures that it fills from edge to edge: that holds on any
/// machine, and stays the same when the game gets quicker. The number is some tenth too low, since the filled
/// frames hold the battle, too.
double InFilledPictures(const std::function<void()>& frame) {
    constexpr int kFrames = 8, kFills = 20;
    Ref<Object> fills = Object::MakeOff("fills");
    for (int i = 0; i < kFills; i++) {
        Ref<Object> fill = Object::Make("fill", fills.Get());
        fill->Add<Canvas>()->order = 1000 + i;
        Ref<Image> image = fill->Add<Image>();
        image->sprite = Assets::GetSprite("backdrop");
        image->color.a = 0.9f;  // an opaque one would save what lies below it
    }
    const auto seconds = [&](bool filled) {
        fills->SetOn(filled);
        for (int i = 0; i < 2; i++) frame();
        Graphics::Finish();
        return ProcessorSeconds([&] {
            for (int i = 0; i < kFrames; i++) {
                frame();
                Graphics::Finish();
            }
        });
    };
    return kFills * RatioByTurns([&] { return seconds(false); }, [&] { return seconds(true); });
}

struct DrawnMelee : Melee {
    double Measure() {
        Start(GameQuilty::Low);
        Steps(3600);
        ExpectAFight();
        Graphics::Open(Display::Offscreen, 1280, 720, "");
        return InFilledPictures([&] { Step(); });
    }
};
const Compare melee("a drawn frame of that battle on Low", "a picture filled once", AtMost(2.4),
                    Play<DrawnMelee>);

template <GameQuilty quality>
struct DrawnBattle : Played<BattleTest> {
    static constexpr int kStage = 12;
    double Measure() {
        EnterStage(kStage, {5015, 5016, 5004}, 40, 6);
        PlayerManager::Instance->ChangeAutoMod(true);
        GameManager::Instance->QualitySet(quality);
        Wait(2);
        Graphics::Open(Display::Offscreen, 1280, 720, "");
        const Time::Hold still = Time::Stop();
        return InFilledPictures([&] { Frames(); });
    }
};
const Compare high("a drawn frame of a battle on High", "a picture filled once", AtMost(5),
                   Play<DrawnBattle<GameQuilty::High>>);
const Compare low("a drawn frame of a battle on Low", "a picture filled once", AtMost(3),
                  Play<DrawnBattle<GameQuilty::Low>>);

struct FirstDrawnFrame : Played<BattleTest> {
    double Measure() {
        ToHub();
        Graphics::Open(Display::Offscreen, 1280, 720, "");
        Frames(3);
        BeginStage(12, {5015, 5016, 5004}, 40, 6);
        const auto frame = [&] {
            return ProcessorSeconds([&] {
                Frames();
                Graphics::Finish();
            });
        };
        const Ref<Object> loading = UIGameManager::Instance()->LoadingPanel;
        for (int i = 0; i < 1200 && loading->IsOn(); i++) Frames();
        EXPECT_FALSE(loading->IsOn());
        const double first = std::max(frame(), frame());
        std::vector<double> later;
        for (int i = 0; i < 60; i++) later.push_back(frame());
        std::nth_element(later.begin(), later.begin() + 30, later.end());
        return first / later[30];
    }
};
const Compare firstFrame("the first drawn frame of a battle", "a later one", AtMost(3),
                         Play<FirstDrawnFrame>);

}  // namespace
