/*
 * Mirrors one score between memory and the device's store; a lower score replaces a higher one
 * too.
 */
#include "sdk/ranks/LRank.h"

#include "sdk/LPlayerUtils.h"

void LRank::Load() { bestScore = LPlayerUtils::GetInt("L_Rank_BestScore", 0); }

void LRank::SetBestScore(int score) {
    bestScore = score;
    LPlayerUtils::Save("L_Rank_BestScore", score);
}
