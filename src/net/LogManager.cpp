/*
 * Reports goods gained, goods spent and fights to the SDK's log sender. The two goods reports pass
 * through IsTracked and end silently for an id outside needOutputItemsId; the fight report has no
 * such filter.
 */
#include "sdk/log/LogManager.h"

#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "sdk/log/LLogPageManager.h"
#include "shell/BattleOrder.h"
#include "shell/OUTPUTTYPE.h"
#include "shell/base/MDebug.h"

// Filled once during static initialisation. Both ranges include their ends, so 6101 to 6124 adds
// 24 ids and 2001 to 2045 adds 45.
const List<int> LogManager::needOutputItemsId = [] {
    List<int> ids{6007, 6008, 6015, 6016, 6023, 6024, 6031, 6032};
    for (int id = 6101; id <= 6124; id++) ids.push_back(id);
    for (int id : {1, 2, 7, 8, 14, 15, 16, 17, 21, 200, 22, 23, 24, 25, 26, 27, 28}) ids.push_back(id);
    for (int id = 2001; id <= 2045; id++) ids.push_back(id);
    return ids;
}();

namespace {
bool IsTracked(int itemId) {
    auto& ids = LogManager::needOutputItemsId;
    return std::find(ids.begin(), ids.end(), itemId) != ids.end();
}
}  // namespace

void LogManager::SendOutputGoods(OUTPUTTYPE type, int itemId, int outputNum) {
    if (!IsTracked(itemId)) return;
    // The stock is reported as at least 1, so 0 becomes 1. The starting value also stands if the
    // guarded lookup does not finish.
    int stock = 1;
    Guard("SendOutputGoods", [&] { stock = std::max(ItemsManager::Instances()->GetItems(itemId), 1); });
    MDebug::LogError("发送产出日志---->>>" + std::to_string(itemId));
    LTolvane::Instance()->logSender.send307ProductLog(static_cast<int>(type), std::to_string(itemId),
                                                      std::to_string(outputNum), std::to_string(stock));
}

void LogManager::SendConsumeLog(int itemId, int forItemId, LPayReason reason, int num, int afterLevel) {
    if (!IsTracked(itemId)) return;
    // The stock is read at the time of the call, so it is the amount left only if the caller has
    // already taken the goods.
    int after = ItemsManager::Instances()->GetItems(itemId);
    MDebug::LogError("消耗日志---->>>" + std::to_string(itemId));
    Ref<LLogPageManager> pages = LLogPageManager::Instance();
    // The top page is -1 when there is no page manager.
    LTolvane::Instance()->logSender.send307ConsumeLog(reason, forItemId, num, itemId, after, afterLevel,
                                                      pages ? pages->TopPageId() : -1);
}

void LogManager::SendPlayLog(int itemsCosts, int revieveCount, int result, int gameLevel) {
    int diamonds = ItemsManager::Instances()->GetItems(1);
    List<std::string> roleIds;
    // Empty places are skipped, so a team of 5001, nobody and 5003 gives "5001_5003" and the gap
    // is not visible in the log.
    for (auto& role : RoleDataManager::Instance()->FightRoleList)
        if (role) roleIds.push_back(std::to_string(role->RoleID));
    LTolvane::Instance()->logSender.send307PlayLog(
        result, itemsCosts, revieveCount, gameLevel, diamonds, Join(roleIds, "_"),
        PlayerDataManager::Instance()->Player.Level, ToInt(BattleOrder::Top.beginning));
}
