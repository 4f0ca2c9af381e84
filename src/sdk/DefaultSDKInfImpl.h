// What the game does when the SDK asks for it. The hub registers one at its start.
// Its source: wiring/DefaultSDKInfImpl.cpp.
#pragma once
#include "sdk/KXSDKInf.h"
#include "sdk/log/LogData.h"
#include "shell/OUTPUTTYPE.h"
#include "shell/base/Prelude.h"

class DefaultSDKInfImpl : public KXSDKInf {
public:
    void ShowAlertTip(const std::string&) override {}
    std::string getPackageData() override;
    bool ChangeItemCount(int itemId, int count, bool isBasicDataAlreadyChanged) override;
    void UpgradeItem(int itemId, int changeLevel, bool isBasicDataAlreadyChanged) override;
    /// -100 in the tutorial, -9999 outside of battles; elite stages count from 1000.
    int GetGameLevel(bool isMaxLevel) override;
    void OpenLevel(int levelCount, LOpenLevelType type) override;
    void OnConfirmBuyCurrenty(int itemId, int count, int chargeId, float moeny,
                              Callback<bool> callback) override;
    void OnGotServerItemReward(const std::string& serverData) override;

    /// `callback` gets an item's id and by how much its count changed.
    void RegisterItemCountChanged(Callback<int, int, Shared<LogData>> callback);
    /// Grants one element, kind "_" id "_" count. Throws FormatError when a number that it needs is none.
    void AnalysisString(const std::string& str, OUTPUTTYPE type);
};
