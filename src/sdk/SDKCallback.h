// What the overseas SDK asks of the game.
#pragma once
#include "shell/base/Prelude.h"

// The numbers are written out, so the names can be reordered without changing a value.
enum class GRewardType {
    添加物品 = 0,
    升级物品 = 1,
    解锁到指定关卡 = 2,
    解锁后面关卡 = 3,
    开启全关卡 = 4,
    消耗物品 = 5,
    类型未知 = 6,

    // A second name for 0, not a kind of its own: a switch cannot list both.
    AddItem = 添加物品,
};

struct GRewardItem {
    int itemId = 0;
    int count = 0;
    int typeId = 0;
    GRewardType type = GRewardType::AddItem;
};

// ZRVSDK::Init keeps one of these in mInf. JavaCallback passes the phone's events to it, and a
// paid purchase asks it for the level, once with isMax false and once with true, for the payment
// record.
class SDKCallback {
public:
    virtual ~SDKCallback() = default;
    virtual void OnMailCountChanged(int count) = 0;
    virtual void UseUIMode(int modeId) = 0;
    virtual void OnGotServerData(const std::string& data, const List<GRewardItem>& items) = 0;
    virtual std::string GetUserData() = 0;
    virtual void JumpPage(const std::string& data) = 0;
    virtual int GetMaxScore() = 0;
    virtual int GetGameLevel(bool isMax) = 0;
    virtual void ShowTips(const std::string& tip) = 0;
};

/// Writes what it hears to the log; the one in use.
class DefaultSDKCallback : public SDKCallback {
public:
    void OnMailCountChanged(int count) override;
    void UseUIMode(int modeId) override;
    void OnGotServerData(const std::string& data, const List<GRewardItem>& items) override;
    std::string GetUserData() override { return ""; }
    void JumpPage(const std::string& data) override;
    int GetMaxScore() override { return 1; }
    // So without a callback from the game, payment records carry 1 for both levels.
    int GetGameLevel(bool) override { return 1; }
    void ShowTips(const std::string& tip) override;
};
