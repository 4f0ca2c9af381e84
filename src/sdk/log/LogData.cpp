/*
 * Builds the record that travels with a spend, and checks and prints it. Get fills in the page on
 * top when the caller names none, and IsNullOrEmpty logs the first thing wrong with a record.
 */
#include "sdk/log/LogData.h"

#include "sdk/log/LLog.h"
#include "sdk/log/LLogPageManager.h"

ENUM(LPayReason, 购买物品, 升级物品);

Shared<LogData> LogData::Get(LPayReason type, int forItemId, int count, int pageName) {
    if (pageName < 1) {
        Ref<LLogPageManager> pages = LLogPageManager::Instance();
        pageName = pages ? pages->TopPageId() : -1;
    }
    return MakeShared<LogData>(LogData{pageName, static_cast<int>(type), forItemId, count});
}

bool LogData::IsNullOrEmpty(const Shared<LogData>& data) {
    // The null test must stay first, because the later ones read through the pointer.
    const char* wrong = !data                  ? "日志数据为空"
                        : data->type <= 0      ? "没有设置类型"
                        : data->forItemId <= 0 ? "没有设置消费/计费是为了什么物品"
                                               : nullptr;
    if (wrong) LLog::d(wrong);
    return wrong;
}

std::string LogData::ToString() const { return std::to_string(type) + "_" + std::to_string(forItemId); }
