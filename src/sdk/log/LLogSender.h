// Sends analytics records: a record of a kind is opened on the phone, its fields are set one by one, then it
// goes out.
#pragma once
#include "sdk/log/LGameEventDispatcher.h"
#include "shell/base/Prelude.h"

namespace engine {
class PhoneClass;
}

enum class LLogType {
    死亡日志 = 1,
    消费日志 = 2,
    计费日志 = 3,
    产出日志 = 5,
    临时日志 = 6,
    点击日志 = 7,
    页面跳转日志 = 8,
    界面展示日志 = 10,

    Death = 死亡日志,
    Spending = 消费日志,
    Payment = 计费日志,
    Gain = 产出日志,
    PageChange = 页面跳转日志,
};

/// The record protocol alone, over either SDK's log class.
class LLogRecord {
public:
    using Field = std::variant<int, float, std::string>;
    void Open(int kind);
    void SetLogValue(const std::string& name, const Field& value);
    void Send(int kind);
    void SendRecord(LLogType type, std::initializer_list<std::pair<const char*, Field>> fields);
    /// A real-money payment; `reason` is what for "_" item.
    void SendPayment(int chargeId, const std::string& reason, float money, int level, int page, int maxLevel);

    std::shared_ptr<PhoneClass> mLogJavaCls;      ///< none off the phone
    List<std::pair<std::string, Field>> logData;  ///< of the record being built, or sent last
};

class LLogSender : public LLogRecord {
public:
    /// One switch per kind, as the server sent them. Nothing asks for them.
    List<int> logsFlag;

    void Initialize();

    // Play, consume and payment records are dropped without network; product and page records are not.
    void sendPlayLog(bool isWin, int revieveCount, float distance, float score, int gameTimeSeconds,
                     int coinCollection);
    void sendPlayLog(int code, int revieveCount, float distance, float score, int gameTimeSeconds,
                     int coinCollection);
    void SendPageLog(bool isPage, const std::string& from, const std::string& to, const std::string& mark);
    void send307ConsumeLog(LPayReason costType, int costForItem, int costCount, int costItemId,
                           int countAfterCost, int levelAfterCost, int pageId);
    void send307PlayLog(int result, int costItemId, int itemCostCount, int modeName, int diamondNumRemain,
                        const std::string& roleIds, int playerLevel, int gameTimeSeconds);
    void send307ProductLog(int type, const std::string& items, const std::string& param1,
                           const std::string& param2);

private:
    void SendItemConsumeLog(int count, int itemId, Shared<LogData> data);
    void SendPaymentLog(int chargeId, Shared<LogData> data);
    void OnGotLogFlags(const std::string& reply);
};
