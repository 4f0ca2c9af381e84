// The game's telemetry: decides which gains, spends and stage ends are reported, and gathers their values.
// Its source: net/LogManager.cpp.
#pragma once
#include "sdk/log/LogData.h"
#include "shell/base/Prelude.h"

enum class OUTPUTTYPE;

class LogManager {
public:
    /// Only these items are reported.
    static const List<int> needOutputItemsId;
    static void SendOutputGoods(OUTPUTTYPE type, int itemId, int outputNum);
    static void SendConsumeLog(int itemId, int forItemId, LPayReason reason, int num, int afterLevel);
    static void SendPlayLog(int itemsCosts, int revieveCount, int result, int gameLevel);
};
