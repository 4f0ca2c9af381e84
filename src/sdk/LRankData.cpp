/*
 * Writes one ranked player's fields to the debug log as a single line.
 */
#include "sdk/LRankData.h"

#include "sdk/LLog.h"

void LRankUser::LogShow() const {
    LLog::d("nickName:" + nickName + " userId:" + userId + " rank:" + std::to_string(rank) + " score:" + score);
}
