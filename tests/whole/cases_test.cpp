/*
 * Fights chosen match-ups of stage and team and prints the results, for balancing by hand. Each
 * case builds its heroes, enters the stage and stops at the battle's first moment; from there
 * samples::FightOn plays it out in copies, for each seed both on auto and by hand. The gtest
 * prefix DISABLED_ keeps it out of normal runs.
 */
#include "battle/stage/ConfigData.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"
#include "support/BattleTest.h"
#include "support/Copies.h"
#include "support/Processes.h"
#include "whole/Samples.h"

namespace {

using Gauge = BattleTest;

/// CASES="STAGE HERO/LEVEL/STARS,HERO/LEVEL/STARS;...": each fought by Auto and by a clumsy hand.
TEST_F(Gauge, DISABLED_Cases) {
    const int seeds = PartNumber("CURVE_SEEDS");
    for (auto& line : Split(PartText("CASES"), ';')) {
        // The stage and the team are required; a third word, the foes' level, is optional.
        List<std::string> word(Split(line, ' '));
        List<Shared<HeroData>> team;
        int stage = std::stoi(word[0]);
        EnterStage(2, {5001}, 1, 1);
        if (UIGameManager::isInGame()) LeaveStage();
        PlayerData& player = PlayerDataManager::Instance()->Player;
        int power = 0;
        for (auto& hero : Split(word[1], ',')) {
            List<std::string> part(Split(hero, '/'));
            // The text gives level before stars, but CreateRole takes the stars first: "5001/12/3"
            // becomes CreateRole(5001, 3, 12).
            team.push_back(RoleDataManager::Instance()->CreateRole(std::stoi(part[0]), std::stoi(part[2]),
                                                                   std::stoi(part[1])));
            power += team.back()->CalculatePower();
        }
        // Fills a short team with empty places, or cuts a long one.
        team.resize(UIGameManager::kTeamSize);
        UIGameManager::tollgateMode = TOLLGATE_MODE::Normal;
        // Keeps Scene different from the stage to be fought: with MaxScene 10, stage 10 gives 9
        // and stage 7 gives 10.
        player.Scene = stage == player.MaxScene ? stage - 1 : player.MaxScene;
        if (word.Count() > 2)  // the foes' level
            for (auto& [key, area] : ConfigData::Instance()->SceneInfoData)
                if (key.starts_with(word[0] + ":"))
                    for (auto& waves : area)
                        for (auto& wave : waves.waves) wave.level = std::stoi(word[2]);
        UIGameManager::Instance()->EnterChallengeTowerLevel(stage, team, GameType::Normal);
        ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun || State() == GameState::Pause; }));
        for (bool byHand : {false, true})
            for (int i = 1; i <= seeds; i++)
                std::printf("CASE %s %d %s %s\n", line.c_str(), power, byHand ? "hand" : "auto",
                            InACopy([&] { return samples::FightOn(i, byHand); }, 40).c_str());
        std::fflush(stdout);
    }
}

}  // namespace
