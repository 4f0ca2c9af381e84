// A first scene with the SDK's objects, and the phone behind them.
#pragma once
#include "engine/platform/Device.h"
#include "sdk/LTolvane.h"
#include "support/GameTest.h"

/// Notes what the SDK does to the game.
class NotedGame : public KXSDKInf {
public:
    std::vector<std::string> tips, changes, rewards;
    int level = 10;
    void ShowAlertTip(const std::string& tip) override { tips.push_back(tip); }
    std::string getPackageData() override { return "package"; }
    bool ChangeItemCount(int id, int count, bool already) override {
        return Note("item", id, count, already);
    }
    void UpgradeItem(int id, int count, bool already) override { Note("level", id, count, already); }
    int GetGameLevel(bool isMaxLevel) override { return isMaxLevel ? level : 3; }
    void OpenLevel(int count, LOpenLevelType type) override {
        Note("open", count, static_cast<int>(type), true);
    }
    void OnConfirmBuyCurrenty(int, int, int, float, Callback<bool> callback) override { callback(true); }
    void OnGotServerItemReward(const std::string& data) override { rewards.push_back(data); }

private:
    bool Note(const char* what, int a, int b, bool already) {
        changes.push_back(std::string(what) + " " + std::to_string(a) + " " + std::to_string(b) +
                          (already ? "" : " new"));
        return true;
    }
};

inline constexpr const char* kSdkApi = "com.tolv.gamecenter.sdk.offline.api.SdkAPI";

/// Calls that a test has no answer for are taken by the phone and give nothing.
class SdkTest : public GameTest {
protected:
    void SetUp() override;
    /// Loads the first scene and runs its first frame.
    void Start();
    LTolvane& Sdk() { return *LTolvane::Instance(); }
    /// Arguments of the last call of an operation, as text; whole numbers have a "#".
    std::string LastCall(const std::string& operation) const;
    /// What the phone says to the facade.
    void Tell(const std::string& operation, const std::string& text);

    std::shared_ptr<NotedGame> game = std::make_shared<NotedGame>();
};

/// The scene has started.
class StartedSdkTest : public SdkTest {
protected:
    void SetUp() override {
        SdkTest::SetUp();
        Start();
    }
};
