// What the SDK asks of the game. The game registers one with LTolvane::RegisterSDKInf.
#pragma once
#include "shell/base/Prelude.h"

enum class LOpenLevelType {
    解锁到指定关卡 = 0,  ///< up to the given stage
    解锁后面关卡 = 1,    ///< the given number of further stages
    开启全关卡 = 2,      ///< every stage

    UpTo = 解锁到指定关卡,
    Further = 解锁后面关卡,
    All = 开启全关卡,
};

class KXSDKInf {
public:
    virtual ~KXSDKInf() = default;
    virtual void ShowAlertTip(const std::string& tip) = 0;
    virtual std::string getPackageData() = 0;
    /// The flag tells that the SDK's own item store has the change already.
    virtual bool ChangeItemCount(int itemId, int count, bool isBasicDataAlreadyChanged) = 0;
    virtual void UpgradeItem(int itemId, int changeLevel, bool isBasicDataAlreadyChanged) = 0;
    virtual int GetGameLevel(bool isMaxLevel) = 0;
    virtual void OpenLevel(int levelCount, LOpenLevelType type) = 0;
    virtual void OnConfirmBuyCurrenty(int itemId, int count, int chargeId, float moeny,
                                      Callback<bool> callback) = 0;
    /// `serverData`: the whole reply that granted something.
    virtual void OnGotServerItemReward(const std::string& serverData) = 0;
};
