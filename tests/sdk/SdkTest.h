// A first scene with the SDK's objects, a fresh data folder, and a phone behind the bridge.
#pragma once
#include <gtest/gtest.h>

#include "engine/platform/Bridge.h"
#include "engine/platform/Device.h"
#include "sdk/LTolvane.h"

/// Notes what the SDK does to the game.
class NotedGame : public KXSDKInf {
public:
    std::vector<std::string> tips, changes, rewards;
    int level = 10;
    void ShowAlertTip(const std::string& tip) override { tips.push_back(tip); }
    std::string getPackageData() override { return "package"; }
    bool ChangeItemCount(int id, int count, bool already) override { return Note("item", id, count, already); }
    void UpgradeItem(int id, int count, bool already) override { Note("level", id, count, already); }
    int GetGameLevel(bool isMaxLevel) override { return isMaxLevel ? level : 3; }
    void OpenLevel(int count, LOpenLevelType type) override { Note("open", count, static_cast<int>(type), true); }
    void OnConfirmBuyCurrenty(int, int, int, float, std::function<void(bool)> callback) override { callback(true); }
    void OnGotServerItemReward(const std::string& data) override { rewards.push_back(data); }

private:
    bool Note(const char* what, int a, int b, bool already) {
        changes.push_back(std::string(what) + " " + std::to_string(a) + " " + std::to_string(b) + (already ? "" : " new"));
        return true;
    }
};

class SdkTest : public testing::Test {
protected:
    SdkTest();
    ~SdkTest() override;
    /// A phone that only does what a test tells it; unknown calls are taken and give nothing.
    std::shared_ptr<ScriptedPhone> UseScript();
    /// Loads the first scene and runs its first frame.
    void Start();
    LTolvane& Sdk() { return *LTolvane::Instance(); }
    /// Arguments of the last call of an operation, as text.
    std::string LastCall(const std::string& operation) const;
    /// What the phone says to the facade.
    void Tell(const std::string& operation, const std::string& text);

    std::string folder;
    std::shared_ptr<ScriptedPhone> script;
    std::shared_ptr<NotedGame> game = std::make_shared<NotedGame>();
    std::vector<std::string> errors;  ///< lines of the log
};

inline constexpr const char* kSdkApi = "com.tolv.gamecenter.sdk.offline.api.SdkAPI";
