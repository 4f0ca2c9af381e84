// Whole fights in auto battle, in which any trouble befalls anybody at any moment. Each fight must end and
// show its result. Meanwhile nobody may stand still, and nothing odd may last.
#include "../pvp/ArenaTest.h"
#include "battle/actors/Battle.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "battle/skills/buffs/Buff.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Walker.h"
#include "engine/render/Renderers.h"
#include "heroes/rows/HeroIds.h"
#include "sdk/LTolvane.h"
#include "trials/Troubles.h"

namespace {

const std::string kCarrier = "1000000";
constexpr float kLongestFight = 400;  ///< seconds
// The stages are 1 to 54 and the world bosses 1201 to 1221.
constexpr int kStages = 54, kFirstWorldBoss = 1201, kWorldBosses = 21, kHeroes = 40;

// Brawl plays one fight to its end, and the other methods lead into fights in a stage or the
// arena. While it waits for the end, it lets troubles begin and end and notes what looks odd about
// the actors. An oddity is reported only when it has lasted without a gap for longer than its
// limit, because most of these states are normal for a moment.
class BrawlsBase : public ArenaTest {
protected:
    /// The battle has begun. Its end must lead to one of these panels.
    void Brawl(const std::string& name, List<PanelName> results) {
        SCOPED_TRACE(name);
        // Seeded by the name, the draws of a fight don't depend on the fights before it, so that
        // one can be tried again alone.
        Random::Seed(std::hash<std::string>()(name));
        since_.clear();
        told_.clear();
        // Drops an end function left by a fight that broke off, without calling it.
        running_ = {};
        // This is the condition PlayUntil asks for and also the work between frames. Auto battle
        // is switched on again first, as a trouble may have turned it off. An old trouble ends
        // before a new one may begin, and the watch comes last to see the outcome.
        const auto over = [&] {
            if (PlayerManager::Instance && !PlayerManager::isAutomod)
                PlayerManager::Instance->ChangeAutoMod(true);
            EndTrouble(false);
            if (Battle::IsRunning()) MakeTrouble();
            Watch();
            return State() == GameState::Win || State() == GameState::Fail;
        };
        EXPECT_TRUE(PlayUntil(over, kLongestFight)) << "it doesn't end: " << EnumText(State());
        // Whatever still lasts is ended now, so that an open settings panel or a held stick
        // doesn't stand in the way of the result.
        EndTrouble(true);
        EXPECT_TRUE(PlayUntil([&] {
            return std::ranges::any_of(results, [&](P panel) { return IsShown(panel); });
        })) << "no result is shown after "
            << EnumText(State());
        EXPECT_EQ(Wrong(), "");
        ClearLog();
        fights++;
    }
    void BrawlInStage(int stage, int round) {
        List<int> team;
        // Stage 3 takes the heroes at 3, 16 and 29 in round 0, and those at 10, 23 and 36 in round
        // 1. The steps of 13 keep the three apart, even when the count wraps at 40.
        for (int i = 0; i < 3; i++)
            team.push_back(HeroIds::kFirstHero + (stage + round * 7 + i * 13) % kHeroes);
        const bool worldBoss = stage >= kFirstWorldBoss;
        // World bosses get 50; other stages get their number plus 8, up to 60: stage 3 gets 11 and
        // stage 54 gets 60 instead of 62.
        EnterStage(stage, team, worldBoss ? 50 : std::min(60, stage % 1000 + 8), 4);
        LTolvane::Instance()->chanelId = kCarrier;  // no offer comes before the result
        Brawl("stage " + std::to_string(stage) + ", round " + std::to_string(round),
              {P::SuccessPanel, P::NormalFailPanel});
    }

    /// One against one, as often as a day allows, and three against three. The opponents' heroes change.
    void BrawlInTheArena(int share) {
        constexpr int kDuels = 8;
        ArenaTest::Begin(60, 6);
        To1v1();
        Tap({"PVPMainPanel/BtnReady"});
        for (int duel = 0; duel < kDuels; duel++) {
            // Each share has its own run of eight turns: duel 3 of share 2 is turn 19.
            SendOpponents("getPvpUserDataT", share * kDuels + duel);
            Tap({"BtnFight"});
            ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
            Brawl("share " + std::to_string(share) + ", duel " + std::to_string(duel), {P::PVPEndPanel});
            Wait(1);
            LeaveResult();
        }
        Tap({"PVPReadyFightPanel/Back", "PVPMainPanel/Back", "GloryWar/Enter"});
        SendOpponents("get3V3RandomByRangeT", share);
        Tap({"MultiPvp/BtnReady", "Scole/Hero0", "Scole/Hero1", "Scole/Hero2", "Startbutton"});
        ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
        Brawl("share " + std::to_string(share) + ", three against three", {P::PVPEndPanel});
    }

    int fights = 0;

private:
    void SendOpponents(const std::string& request, int turn) {
        List<std::string> records;
        for (int i = 0; i < 3; i++)
            records.push_back(Record(HeroIds::kFirstHero + (turn * 3 + i) % kHeroes, 60, 6));
        local->React(request, {.text = Opponent(records)});
    }

    void MakeTrouble() {
        constexpr float kLeast = 0.3f, kMost = 3;
        if (Time::Now() < next_) return;
        // Set before the checks below, so a turn without a fit victim is skipped and not tried
        // again in the next frame.
        next_ = Time::Now() + Random::Range(kLeast, kMost);
        const List<Ref<Enemy>>& enemies = Battle::Level().LevelEnemys;
        victim_ = PlayerManager::curPlayer;
        // The upper bound is left out of the draw, so an enemy is chosen about every other time
        // and otherwise the hero in control.
        if (!enemies.empty() && Random::Range(0, 2) == 0)
            victim_ = enemies[Random::Range(0, enemies.Count())];
        // There is room for one end function only, so nothing new begins while a trouble waits for
        // its end.
        if (!victim_ || !victim_->IsActive() || victim_->isDead || running_) return;
        constexpr int kUntilASwitch = 6;
        // One time in six a hero is called in instead of a trouble. The draw may also hit the one
        // who is fighting already.
        if (Random::Range(0, kUntilASwitch) == 0) {
            last_ = "another hero's entrance";
            PlayerManager& team = *PlayerManager::Instance;
            return team.AskFor(Random::Range(0, team.roleList.Count()));
        }
        const Trouble& trouble = Troubles()[Random::Range(0, Troubles().Count())];
        trouble.begin(*victim_);
        last_ = trouble.name;
        if (trouble.end) running_ = trouble.end;
        // The end is due by the real clock, unlike the next beginning, so it comes even if a
        // trouble slows or halts the game's time.
        ends_ = Time::RealNow() + static_cast<double>(Random::Range(kLeast, kMost));
    }
    void EndTrouble(bool now) {
        // Emptied before the call, so that each end function runs once.
        if (running_ && (now || Time::RealNow() > ends_)) std::exchange(running_, nullptr)();
    }

    void Watch() {
        // Time outside a running battle must not count, so a pause makes every oddity start anew.
        if (!Battle::IsRunning()) return since_.clear();
        now_.clear();
        Note(Time::Scale() != 1, "the time", "runs slowly", 3);
        for (const Ref<::Player>& hero : PlayerManager::Instance->roleList)
            if (hero && hero->IsActive() && !hero->isDead) WatchHero(*hero);
        for (const Ref<Enemy>& enemy : Battle::Level().LevelEnemys)
            if (enemy && enemy->IsActive() && !enemy->isDead && enemy->IsSetUp()) WatchEnemy(*enemy);
        // What was not noted this time loses its beginning. Being frozen for 0.6 s, free for one
        // look and frozen for another 0.6 s is thus not more than 1 s.
        std::erase_if(since_, [&](auto& entry) { return !now_.contains(entry.first); });
    }

    void WatchHero(const ::Player& hero) {
        const std::string name = hero.Owner().Name();
        WatchActor(hero, name);
        Note(hero.stateType == PlayerStateType::Frozen && !hero.IsFrozen(), name, "stays frozen", 1);
        Note(hero.stateType == PlayerStateType::Dizzy && !hero.IsStunned(), name, "stays stunned", 1);
        // Standing idle is no fault while every enemy is still making its entrance or can't change
        // its state.
        const bool anybodyToFight = std::ranges::any_of(Battle::Level().LevelEnemys, [](auto& enemy) {
            return enemy && enemy->state != EnemyStateType::Show && !enemy->nochangeState;
        });
        Note(hero.stateType == PlayerStateType::Idle && anybodyToFight, name, "stands still", 4);
        Note(hero.stateType == PlayerStateType::Skill, name, "goes on casting", 12);
    }

    void WatchEnemy(const Enemy& enemy) {
        const std::string name = enemy.Owner().Name();
        WatchActor(enemy, name);
        // An enemy may be in the Frozen state through a stun as well, so both causes must be gone.
        // Heroes have Dizzy for that.
        Note(enemy.state == EnemyStateType::Frozen && !enemy.IsFrozen() && !enemy.IsStunned(), name,
             "stays frozen", 1);
        Note(enemy.state == EnemyStateType::Idle && enemy.roleInfo->isactive && enemy.Target, name,
             "stands still", 12);
        Note(enemy.state == EnemyStateType::Skill, name, "goes on casting", 12);
    }

    void WatchActor(const RoleBase& actor, const std::string& name) {
        const RoleInfo& info = *actor.roleInfo;
        const bool iced = std::ranges::any_of(actor.ski, [&](auto& shape) {
            return shape && (shape->ShownMaterial() == info.iceMaterial ||
                             shape->ShownMaterial() == info.timeMaterial);
        });
        Vec3 ground;
        Note(iced && !actor.IsFrozen() && !actor.IsStunned(), name, "wears the look of ice", 1);
        Note(actor.animator->Speed() == 0 && !actor.IsFrozen() && !actor.IsStunned(), name,
             "has a clip that stands", 4);
        Note(!actor.isFsmAct, name, "has no mind of its own", 8);
        // With no buff left, none of its effects may remain. The second of grace lets the actor
        // clear them after the last buff goes.
        Note(actor.buffLists.empty() &&
                 (actor.IsFrozen() || actor.IsStunned() || actor.fearstime || actor.silenttime),
             name, "suffers from nothing", 1);
        Note(actor.buffLists.empty() && actor.slowRate != 1, name, "has another pace", 1);
        // Put as a negation so that a value that is not a number would be caught too.
        Note(!(info.attckNum > 0), name, "has no attack", 1);
        Note(!WalkMap::NearestPoint(actor.Position(), 3, ground), name, "is outside", 4);
    }

    /// Tells once of what has lasted for so many seconds.
    void Note(bool holds, const std::string& who, const std::string& what, float seconds) {
        if (!holds) return;
        const std::string key = who + " " + what;
        now_.insert(key);
        // emplace leaves an existing entry alone, so this is the time of the first look. Something
        // first seen at 10.0 with a limit of 1 s is told at the first look after 11.0, once in a
        // fight.
        const float since = since_.emplace(key, Time::Now()).first->second;
        if (Time::Now() - since > seconds && told_.insert(key).second)
            ADD_FAILURE() << key << " for " << seconds << " s, after " << last_;
    }

    std::map<std::string, float> since_;
    std::set<std::string> now_, told_;
    // The actor of the latest draw, kept as a member though only MakeTrouble uses it.
    Ref<RoleBase> victim_;
    void (*running_)() = nullptr;
    float next_ = 0;
    double ends_ = 0;
    std::string last_;
};

class Brawls : public BrawlsBase {};
class LongBrawls : public BrawlsBase, public testing::WithParamInterface<int> {};

// The work is dealt out by remainder, so this number is both the divisor and the count of test
// parameters.
constexpr int kShares = 8;

TEST_F(Brawls, EndWithTheirResultAndLeaveNothingOdd) {
    BrawlInStage(3, 0);
    BrawlInStage(kFirstWorldBoss, 0);
}

TEST_P(LongBrawls, EndWithTheirResultAndLeaveNothingOdd) {
    constexpr int kRounds = 4;
    const char* from = std::getenv("BRAWLS_FROM");  // other teams, other troubles
    // With BRAWLS_FROM at 4 the rounds are 4 to 7. The round is part of the name and of the team's
    // choice, so both troubles and teams change.
    const int first = from ? std::atoi(from) : 0;
    for (int round = first; round < first + kRounds; round++) {
        // Share 3 plays stages 3, 11, 19 and so on up to 51, and the bosses 1204, 1212 and 1220.
        // All shares together play each fight once a round.
        for (int stage = 1; stage <= kStages; stage++)
            if (stage % kShares == GetParam()) BrawlInStage(stage, round);
        for (int boss = 0; boss < kWorldBosses; boss++)
            if (boss % kShares == GetParam()) BrawlInStage(kFirstWorldBoss + boss, round);
    }
    std::printf("%d fights\n", fights);
}
TEST_P(LongBrawls, DuelsToo) { BrawlInTheArena(GetParam()); }
INSTANTIATE_TEST_SUITE_P(, LongBrawls, testing::Range(0, kShares));

}  // namespace
