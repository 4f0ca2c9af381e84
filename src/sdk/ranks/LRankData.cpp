/*
 * Joins one entry into a single log line; only the rank needs converting to text.
 */
#include "sdk/ranks/LRankData.h"

#include "sdk/log/LLog.h"

void LRankUser::LogShow() const {
    LLog::d("nickName:" + nickName + " userId:" + userId + " rank:" + std::to_string(rank) +
            " score:" + score);
}
