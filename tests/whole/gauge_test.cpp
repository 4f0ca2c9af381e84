// Not tests but a gauge, for whoever tunes stages, heroes or bosses: docs/playthrough.md.
#include <deque>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/stage/ConfigData.h"
#include "devtools/AutoPlayer.h"
#include "heroes/rows/HeroData.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/DialogueSystem.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/MapDataManager.h"
#include "support/BattleTest.h"
#include "support/Copies.h"
#include "support/Processes.h"
#include "whole/Diary.h"
#include "whole/FirstTries.h"
#include "whole/MiddlingHand.h"
#include "whole/Story.h"

namespace {

constexpr const char* kOutcomes = "/outcomes.txt";  ///< in the folder of a battle that was fought again

// A variable that is set but empty still wins over `otherwise`, so an empty LEVEL would reach stof
// and throw.
std::string Option(const char* name, const char* otherwise) {
    return std::getenv(name) ? std::getenv(name) : otherwise;
}

/// Of fights that began alike.
struct Outcomes {
    // For a single fight the first three are 0 or 1; adding fights up turns them into counts.
    int fights = 0, won = 0, withFallen = 0;
    float health = 0;  ///< the sum of what the team had left after each win, 1 for all of it
    int marked = 0;    ///< blows that red on the ground had announced
    float taken = 0;   ///< the sum of what they took, 1 for a hero's full health

    // Each share has its own base: wins are measured against all fights, health against wins, and
    // the damage taken against marked blows.
    std::string WonShare() const { return Share(static_cast<float>(won), fights); }
    std::string HealthShare() const { return Share(health, won); }
    std::string Text() const {
        return WonShare() + " won, a hero fell in " + Share(static_cast<float>(withFallen), fights) + ", " +
               HealthShare() + " health left, " +
               FixedText(static_cast<float>(marked) / static_cast<float>(std::max(1, fights)), 1) +
               " marked blows of " + Share(taken, marked);
    }
    void operator+=(const Outcomes& more) {
        fights += more.fights;
        won += more.won;
        withFallen += more.withFallen;
        health += more.health;
        marked += more.marked;
        taken += more.taken;
    }
    // Must read the fields in the order in which << writes them. The pair carries results out of a
    // copied battle and through the outcomes file, so a new field belongs in both, and in += as
    // well.
    friend std::istream& operator>>(std::istream& in, Outcomes& all) {
        return in >> all.fights >> all.won >> all.withFallen >> all.health >> all.marked >> all.taken;
    }
    friend std::ostream& operator<<(std::ostream& out, const Outcomes& all) {
        return out << all.fights << ' ' << all.won << ' ' << all.withFallen << ' ' << all.health << ' '
                   << all.marked << ' ' << all.taken;
    }

private:
    static std::string Share(float part, int of) {
        // Nothing to divide by gives 0%, as with the health of a team that never won. Health of
        // 1.5 summed over two wins gives 75%.
        return FixedText(of > 0 ? 100 * part / static_cast<float>(of) : 0, 0) + "%";
    }
};

// Enter brings a battle to the point where it runs, and Fight then plays it from there again and
// again, each time in a copy of its own. FightOn steers one such copy frame by frame and returns
// its Outcomes as text, so no fight leaves a trace in the next.
class Gauge : public BattleTest {
protected:
    /// The second stays in every red mark.
    enum class By { Hand, StandingHand, Auto };

    void Enter(const BattleOrder& battle) {
        UIGameManager::Instance()->Enter(battle);
        // A pause will do as well, as a battle may open with one. The assertion leaves only Enter
        // itself, not the test that called it.
        ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun || State() == GameState::Pause; }));
    }

    /// The battle that has just been entered, so many times over.
    static Outcomes Fight(int count, By player) {
        Outcomes all;
        // The seeds are 1 to `count` for every kind of player, so their results are compared over
        // the same seeds.
        for (int seed = 1; seed <= count; seed++) {
            const std::string answer = InACopy([&] {
                std::ostringstream text;
                text << FightOn(seed, player);
                return text.str();
            });
            Outcomes one;
            // An answer that does not parse is the copy's own message about what went wrong, and
            // goes into the exception.
            if (!(std::istringstream(answer) >> one)) throw std::runtime_error("a battle " + answer);
            all += one;
        }
        return all;
    }

    /// The foes of the battle get that share of the level which their table gives them.
    static void SetFoes(const BattleOrder& battle, float share) {
        // Taken at the first call only, so every later share is one of the given levels and not of
        // levels changed before. A share of 0.5 set twice still means half.
        static const auto given = ConfigData::Instance()->SceneInfoData;
        // The colon keeps stage 1 from matching the areas of stage 11. Below, a level that rounds
        // to 0 is lifted to 1.
        const std::string stage = NumberText(first_tries::IdOf(battle)) + ":";
        for (auto& [area, waves] : ConfigData::Instance()->SceneInfoData)
            for (int i = 0; area.starts_with(stage) && i < waves.Count(); i++)
                for (int k = 0; k < waves[i].waves.Count(); k++)
                    waves[i].waves[k].level = std::max(
                        1, RoundToInt(static_cast<float>(given.Get(area)[i].waves[k].level) * share));
    }

    /// At which share of their level, in percent, its foes and a middling hand are even.
    int EvenShare(const BattleOrder& battle) {
        constexpr int kFights = 7;
        // The answer is sought between half and four times the foes' level and cannot fall
        // outside, however one-sided the fights are.
        float won = 50, lost = 400;
        for (int seed = 1; seed <= kFights; seed++) {
            // The geometric middle halves the range by ratio. The first try is sqrt(50 * 400),
            // about 141; a win leads to about 238 next, a loss to about 84. Seven fights narrow
            // the range to less than 2 percent.
            const float share = std::sqrt(won * lost);
            // A win pays, and a hero who has risen by it would win the next one, too.
            const std::string outcome = InACopy([&] {
                // The foes have to be set before the battle is entered. Both happen within the
                // copy, so the next try starts from an untouched hub.
                SetFoes(battle, share / 100);
                Enter(battle);
                return std::string(FightOn(seed, By::Hand).won ? "won" : "lost");
            });
            if (outcome != "won" && outcome != "lost") throw std::runtime_error("a battle " + outcome);
            (outcome == "won" ? won : lost) = share;
        }
        return RoundToInt(std::sqrt(won * lost));
    }

private:
    static Outcomes FightOn(int seed, By player) {
        constexpr float kFrame = 1.0f / 30, kLongest = 600;
        // Seeds the game's chance before the first frame; the hand gets the same seed for its own
        // choices.
        Random::Seed(static_cast<uint64_t>(seed));
        // The second argument is the only difference between the two hands: the standing one is
        // told not to step aside.
        MiddlingHand hand(seed, player == By::Hand);
        Outcomes one;
        one.fights = 1;
        // A fight that outlasts kLongest simply ends the loop, and without the state Win it counts
        // as not won.
        for (double end = Time::RealNow() + kLongest; Time::RealNow() < end;) {
            const Ref<::Player> hero = Hero();
            // Has to be read before the frame runs, since the blow lands within it and the loss is
            // the difference. Healing in the same frame makes it smaller.
            const float before = hero ? HealthOf(*hero) : 0;
            World::Frames(1, kFrame);
            if (AutoPlayer::IsLoading()) continue;
            if (BattleOrder::Top.markedBlows > one.marked) {
                one.marked++;
                one.taken += before - HealthOf(*hero);
            }
            // Comes before the check for the end, so that the last frame's health and a hero who
            // fell in it are still recorded.
            LookAtTeam(one);
            if (State() == GameState::Win || State() == GameState::Fail) break;
            if (DialogueSystem::isPlayingDialogue || TutorialStepAnaly::TutorialPlaying ||
                !UIManagerBase::Instances->JudgeHavePopUpWindow().empty()) {
                // The stick is released first, or the hero would go on walking in the last
                // direction while the window is cleared.
                AutoPlayer::LetGoOfTheStick();
                AutoPlayer::ClearTheWay();
            } else if (player != By::Auto) {
                hand.Play();
            } else if (Hero() && !PlayerManager::isAutomod) {
                // Asked in every frame, so Auto comes on as soon as there is a hero and again if
                // something has switched it off.
                PlayerManager::Instance->ChangeAutoMod(true);
            }
        }
        one.won = State() == GameState::Win;
        // Keeps the summed health to that of wins, as HealthShare divides it by wins alone.
        if (one.won == 0) one.health = 0;
        return one;
    }

    static float HealthOf(const ::Player& hero) { return hero.Owner().Get<RoleInfo>()->HealthFraction(); }

    static void LookAtTeam(Outcomes& one) {
        // Without a manager or a single hero the last look stands.
        if (!PlayerManager::Instance) return;
        int all = 0, dead = 0;
        float left = 0;
        for (auto& hero : PlayerManager::Instance->roleList) {
            if (!hero) continue;
            all++;
            if (hero->isDead)
                dead++;
            else
                left += HealthOf(*hero);
        }
        if (all == 0) return;
        // Stays set once a hero has fallen, even if he rises again, while the health is
        // overwritten at each look. The fallen count as empty: of three heroes, one dead and the
        // others at 0.5 and 1, the team has 1.5 / 3 = 0.5 left.
        one.withFallen = one.withFallen || dead > 0;
        one.health = left / static_cast<float>(all);
    }
};

/// Fights one kept battle, and leaves the outcomes in its folder.
TEST_F(Gauge, DISABLED_OneBattle) {
    // GoogleTest passes over names with DISABLED_ unless told to run them; FirstTries starts this
    // one as a process of its own, with the folder and FIGHTS given.
    const int fights = PartNumber("FIGHTS");
    const Diary diary = Diary::Read(data);
    // The date is set before the hub is loaded, so that the hub already finds the evening of the
    // diary's day.
    Time::SetDate(diary.Evening());
    ToHub();
    UIGameManager::Instance()->SkipTorialStep = true;
    const BattleOrder battle = first_tries::Read(data);
    PlayerData& player = PlayerDataManager::Instance()->Player;
    // The comparison is subtracted as 0 or 1: with MaxScene 12, a battle at stage 12 sets Scene to
    // 11, and one at stage 9 leaves it at 12.
    player.Scene = player.MaxScene - (battle.stage == player.MaxScene);  // no talk and no trial comes between

    int power = 0;
    std::string team;
    for (auto& hero : battle.fighters) {
        if (!hero) continue;
        power += hero->CalculatePower();
        team += " " + NumberText(hero->RoleID) + " " + NumberText(hero->Level) + "/" +
                NumberText(hero->Quality) + "*";
    }
    std::ofstream file(data + kOutcomes);
    // The first line of the file is for people, and the three outcomes follow in the order hand,
    // standing hand, Auto. FirstTries reads them back in just this order.
    file << "day " << diary.day << ", power " << power << "," << team << '\n';
    SetFoes(battle, std::stof(Option("LEVEL", "100")) / 100);
    Enter(battle);
    // The battle is entered once for all three, so each kind of player starts from the same
    // moment.
    for (By player : {By::Hand, By::StandingHand, By::Auto}) file << Fight(fights, player) << '\n';
    LeaveStage();
    // The stage is left before this, because EvenShare enters the battle itself for each try. The
    // number is written only on request, and its reader copes without it.
    if (!Option("EVEN", "").empty()) file << EvenShare(battle);
}

/// Of one battle: how each player fared.
struct Outcome {
    Outcomes byHand, standing, byAuto;

    void operator+=(const Outcome& more) {
        byHand += more.byHand;
        standing += more.standing;
        byAuto += more.byAuto;
    }
};

/// By chapter, each in three parts of three stages.
void PrintCurve(const char* road, const std::map<int, Outcome>& thirds) {
    constexpr int kThirds = 3;
    if (thirds.empty()) return;
    std::printf("first tries of %s won by hand, by one that never steps aside, and by Auto\n", road);
    for (int part = 0; part < kThirds; part++) {
        std::printf("%s third:", Array{"first ", "second", "last  "}[part]);
        // The keys count groups of three stages from 0, and a chapter has three groups. The first
        // row therefore takes keys 0, 3 and 6, which are stages 1 to 3, 10 to 12 and 19 to 21.
        for (int third = part; third < story::kStages / 3; third += kThirds) {
            if (!thirds.contains(third)) {
                // A group without any battle gets a dash, so the later chapters stay in their
                // columns.
                std::printf("  %16s", "-");
                continue;
            }
            const Outcome& all = thirds.at(third);
            std::printf("  %4s %4s %4s, %s", all.byHand.WonShare().c_str(), all.standing.WonShare().c_str(),
                        all.byAuto.WonShare().c_str(), all.byHand.HealthShare().c_str());
        }
        std::printf("\n");
    }
}

/// Fights the battles that playthroughs have kept in TRIES again, and prints the curves of the story and of
/// the elite road.
TEST_F(Gauge, DISABLED_FirstTries) {
    struct Battle {
        int stage;
        std::string folder;
        std::unique_ptr<Process> process;
    };
    std::deque<Battle> running;
    std::map<int, Outcome> normal, elite;
    auto finish = [&] {
        // The oldest battle is waited for even if a later one is done sooner, which keeps the
        // printed stages in order.
        const Battle& battle = running.front();
        // The file is complete only once the process has ended. A failure is reported with the
        // process's output, and the other battles still go on.
        EXPECT_EQ(battle.process->Wait(), 0) << "stage " << battle.stage << "\n" << battle.process->Out();
        std::ifstream file(battle.folder + kOutcomes);
        std::string team;
        Outcome all;
        int even = 0;
        std::getline(file, team);
        file >> all.byHand >> all.standing >> all.byAuto;
        std::printf("stage %d, %s\n    by hand %s\n    without a step aside %s\n    by Auto %s\n",
                    battle.stage, team.c_str(), all.byHand.Text().c_str(), all.standing.Text().c_str(),
                    all.byAuto.Text().c_str());
        // The reading fails when the file has no such number, and then nothing is printed.
        if (file >> even) std::printf("    even at %d%% of the foes' level\n", even);
        std::fflush(stdout);
        const bool isElite = battle.stage > MapDataManager::kEliteOffset;
        const int number = battle.stage - MapDataManager::kEliteOffset * isElite;
        // The elite offset is taken off first, so stage 7 of either road falls into group (7 - 1)
        // / 3 = 2. A stage beyond kStages is printed above but has no place in the curves.
        if (number <= story::kStages) (isElite ? elite : normal)[(number - 1) / 3] += all;
        std::filesystem::remove_all(battle.folder);
        running.pop_front();
    };

    const int last = std::stoi(Option("LAST", "54")), jobs = std::stoi(Option("JOBS", "2"));
    int count = 0;
    for (int stage = std::stoi(Option("FIRST", "1")); stage <= last; stage++)
        for (auto& tries : Split(PartText("TRIES"), ',')) {
            const std::string kept = tries + "/" + NumberText(stage);
            if (!std::filesystem::exists(kept)) continue;
            // Each battle runs in a copy, as it writes into its folder and the kept one must
            // remain as it was. The running number keeps the same stage from several playthroughs
            // apart.
            const std::string folder = data + "/" + NumberText(++count);
            std::filesystem::copy(kept, folder, std::filesystem::copy_options::recursive);
            auto process = std::unique_ptr<Process>(new Process(
                StartPart("Gauge.DISABLED_OneBattle", folder, {{"FIGHTS", Option("FIGHTS", "6")}})));
            running.push_back({stage, folder, std::move(process)});
            // Checked after each start, so a full set of JOBS makes room before the next battle
            // begins.
            if (std::ssize(running) == jobs) finish();
        }
    while (!running.empty()) finish();
    PrintCurve("the story", normal);
    PrintCurve("the elite road", elite);
}

}  // namespace
