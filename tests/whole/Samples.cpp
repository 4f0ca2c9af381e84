/*
 * Measures how hard a battle is by fighting it many times from the same moment. Watch, called
 * between frames, picks out a battle that has just begun and is worth sampling, then has FightOn
 * play it in copies, once per seed for auto battle and once per seed for play by hand. Each result
 * is appended as a line to the file named by CURVE. FightOn drives the frames itself until the
 * battle is won, lost or out of time, so it uses up the battle it is given; running it in a copy
 * leaves the caller's battle at its start.
 */
#include "whole/Samples.h"

#include <cstdlib>

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/LevelManger.h"
#include "devtools/AutoPlayer.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/rows/HeroData.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/DialogueSystem.h"
#include "save/PlayerDataManager.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/Copies.h"
#include "whole/Growth.h"
#include "whole/Hands.h"

namespace {

constexpr float kFrame = 1.0f / 30;
constexpr int kStick = 1;

// Turns a direction in the world into a drag of the stick. The camera's right crossed with up
// gives the ahead direction on the ground: right (1,0,0) gives ahead (0,0,1), so a way along z
// pushes the stick straight up.
void Push(Vec3 from, Vec3 way) {
    Vec3 right = Camera::Main()->Owner().Right(), ahead = Cross(right, {0, 1, 0}),
         flat = Normalized({way.x, 0, way.z});
    Ref<Object> stick = TutorialStepAnaly::FindByPath("FightPanel/BtnJoystick");
    if (!stick || !stick->IsOn()) return;
    Vec2 middle = ScreenPointOf(*stick);
    Input::SetPointer(kStick, middle, true);
    // The touch has to be seen at the stick's middle for a frame before it moves, so that the move
    // counts as a drag. The stick is tested again afterwards, as it may have gone during that
    // frame.
    World::Frames(1, kFrame);
    if (stick) Input::SetPointer(kStick, middle + Vec2{Dot(flat, right), Dot(flat, ahead)} * 70, true);
}

/// A red mark in which the hero stands.
Ref<Object> MarkAt(Vec3 at) {
    // Gives the first match in the order of the enemy list, not the nearest; 12 is measured from
    // the mark's position.
    if (!LevelManger::Instance) return {};
    for (auto& enemy : LevelManger::Instance->LevelEnemys) {
        if (!enemy) continue;
        for (const char* name : {"Danger", "Lane"}) {
            Ref<Object> mark = enemy->Owner().Find(name);
            if (mark && mark->IsOn() && Distance(mark->Position(), at) < 12) return mark;
        }
    }
    return {};
}

}  // namespace

std::string samples::FightOn(int seed, bool byHand) {
    Random::Seed(static_cast<uint64_t>(seed));
    double began = Time::RealNow();
    int fallen = 0;
    float health = 0;
    const char* end = "late";
    // The player's own dice, apart from the seeded Random, so that tossing a coin does not shift
    // the battle's draws. The 1 added keeps seed 0 from giving a state of zero, which these shifts
    // could never leave.
    uint64_t dice = 88172645463325252ull * static_cast<uint64_t>(seed + 1);
    auto coin = [&] {
        dice ^= dice << 13;
        dice ^= dice >> 7;
        dice ^= dice << 17;
        return (dice >> 20) & 1;
    };
    double nextAct = 0, fleeFrom = -1, fleeUntil = -1;
    Vec3 away;
    bool marked = false;
    // 18000 frames of 1/30 s are 600 s of play, loading included. After that the result stays
    // "late".
    for (int frame = 0; frame < 30 * 600; frame++) {
        if (AutoPlayer::IsLoading()) {
            World::Frames(1, kFrame);
            continue;
        }
        GameState state = GameManager::Instance->gamestate;
        // Counted before the end is tested below, so that the last frame's losses and health are
        // in the result.
        if (PlayerManager::Instance &&
            (state == GameState::GameRun || state == GameState::Win || state == GameState::Fail)) {
            int dead = 0, all = 0;
            float left = 0;
            for (auto& hero : PlayerManager::Instance->roleList) {
                if (!hero) continue;
                all++;
                Ref<RoleInfo> info = hero->Owner().Get<RoleInfo>();
                if (hero->isDead)
                    dead++;
                else if (info)
                    left += info->HealthFraction();
            }
            // The most heroes dead at one time is kept, even if some are revived. Health is
            // averaged over all heroes with the dead as 0: one dead and two at 0.8 and 0.4 give
            // 1.2 / 3 = 0.40.
            if (all) fallen = std::max(fallen, dead), health = left / static_cast<float>(all);
        }
        if (state == GameState::Win) {
            end = "won";
            break;
        }
        if (state == GameState::Fail) {
            end = "lost";
            break;
        }
        double now = Time::RealNow();
        bool talks = DialogueSystem::isPlayingDialogue || TutorialStepAnaly::TutorialPlaying ||
                     !UIManagerBase::Instances->JudgeHavePopUpWindow().empty();
        if (talks) {
            // Every sixth frame is 0.2 s; the stick is let go so that the hero does not run on
            // during a talk.
            if (frame % 6 == 0) AutoPlayer::LetGoOfTheStick(), AutoPlayer::ClearTheWay();
        } else if (!byHand) {
            if (PlayerManager::Instance && PlayerManager::curPlayer && !PlayerManager::isAutomod)
                PlayerManager::Instance->ChangeAutoMod(true);
        } else if (Ref<Player> hero = PlayerManager::curPlayer; hero && LevelManger::Instance) {
            if (PlayerManager::isAutomod) PlayerManager::Instance->ChangeAutoMod(false);
            Vec3 at = hero->Owner().Position();
            Ref<Object> mark = MarkAt(at);
            // Tossed only on the frame in which a mark is first found; `marked` then blocks
            // further tosses until a frame finds none.
            if (mark && !marked && coin()) {
                fleeFrom = now + 0.4;
                fleeUntil = now + 1.1;
                away = at - mark->Position();
                // Standing on the mark's centre gives no direction, so one is chosen.
                if (Distance(away, Vec3{}) < 0.5f) away = {1, 0, 0};
            }
            marked = !!mark;
            if (now >= fleeFrom && now < fleeUntil) {
                if (now >= nextAct) Push(at, away);
                nextAct = fleeUntil;
            } else if (now >= nextAct) {
                nextAct = now + 0.4;
                AutoPlayer::Fight();
            }
        }
        World::Frames(1, kFrame);
    }
    return std::string(end) + " " + NumberText(fallen) + " " + FixedText(Time::RealNow() - began, 0) + " " +
           FixedText(health, 2);
}

void samples::Watch() {
    static const char* file = std::getenv("CURVE");
    static bool sampled = false;
    if (!file) return;
    // Leaving the battle arms the sampler for the next one. This has to come before the returns
    // below, or the flag would stay set.
    if (!UIGameManager::isInGame()) sampled = false;
    if (UIGameManager::gameType == GameType::Tutorial) return;
    if (sampled || AutoPlayer::IsLoading() || !UIGameManager::isInGame() || !PlayerManager::curPlayer) return;
    GameState state = GameManager::Instance->gamestate;
    if (state != GameState::GameRun && state != GameState::Pause) return;
    // Set before the filters below, so a battle they turn down is not looked at again on each
    // frame.
    sampled = true;
    static std::map<std::string, int> seen;
    bool elite = UIGameManager::tollgateMode == TOLLGATE_MODE::Elite;
    int stage = UIGameManager::CurrentLevel;
    std::string where = NumberText(static_cast<int>(UIGameManager::gameType)) + " " + NumberText(stage) +
                        " " + NumberText(static_cast<int>(elite));
    static const int most = std::getenv("CURVE_TRIES") ? std::atoi(std::getenv("CURVE_TRIES")) : 1;
    static const int count = std::getenv("CURVE_SEEDS") ? std::atoi(std::getenv("CURVE_SEEDS")) : 6;
    bool first = hands::Progress(elite) == stage;
    if (UIGameManager::gameType == GameType::Normal && stage <= 54 && !first) return;  // a replay
    // With 0 there is no lower limit. Any other value also narrows the sampling to normal,
    // non-elite stages from there to 54.
    static const int from = std::getenv("CURVE_FROM") ? std::atoi(std::getenv("CURVE_FROM")) : 0;
    if (from && (UIGameManager::gameType != GameType::Normal || stage > 54 || elite || stage < from)) return;
    // Counted after all filters, so only battles really sampled use up a try. With the default of
    // 1, a second attempt at a stage is not sampled again.
    if (seen[where]++ >= most) return;
    std::string team;
    // Each hero is written as level/quality: two of them give "12/3,10/2". An empty team becomes
    // "-", which keeps the number of columns the same.
    for (auto& hero : UIGameManager::Instance()->ToPlayRole)
        if (hero)
            team += (team.empty() ? "" : ",") + NumberText(hero->Level) + "/" + NumberText(hero->Quality);
    std::string head = NumberText(hands::Day()) + " " + where + " " + (team.empty() ? "-" : team) + " " +
                       NumberText(growth::TeamPower());
    // With the default of 6 seeds this makes 12 fights, each from the same first moment.
    for (bool byHand : {false, true})
        for (int seed = 1; seed <= count; seed++) {
            std::string result = InACopy([&] { return samples::FightOn(seed, byHand); }, 40);
            // Opened and closed for each line, so finished results are on disk even if the run is
            // cut short.
            if (FILE* out = std::fopen(file, "a")) {
                std::fprintf(out, "%s %s %s\n", head.c_str(), byHand ? "hand" : "auto", result.c_str());
                std::fclose(out);
            }
        }
}
