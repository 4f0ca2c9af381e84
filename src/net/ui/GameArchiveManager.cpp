/*
 * Runs the cloud save window: ShowOnly shows one of its child windows, and Await lays the waiting
 * cover on top. A button sends a request through LTolvane and starts a wait, which ends with the
 * reply or, after kPatience seconds, with the give-up callback. An upload is counted against the
 * day's allowance when it starts and given back when it is found to have failed. A download takes
 * two steps, asking for a key and then fetching the file with it, and closing its success window
 * restarts the game.
 */
#include "net/ui/GameArchiveManager.h"

#include "data/base/JsonValue.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Label.h"
#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"
#include "shell/base/Bring.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/IdleLook.h"
#include "shell/ui/TipsWindow.h"

FIELDS(GameArchiveManager, BasePanel<GameArchiveManager>) {
    FIELD(mainWindow);
    FIELD(uploadWindow);
    FIELD(uloadSuccessWindow);
    FIELD(uloadFailWindow);
    FIELD(downloadUI);
    FIELD(dloadSuccessWindow);
    FIELD(dloadFailWindow);
    FIELD(waitingWindow);
    FIELD(uploadTipsText);
    FIELD(uploadSuccessText);
    FIELD(uploadFailText);
    FIELD(uploadButton);
    FIELD(downloadButton);
    FIELD(archiveInfoText);
    FIELD(remainDownloadCountText);
    FIELD(downloadFailText);
    OPERATION(BtnOfShowUploadWindow);
    OPERATION(BtnOfUploadGameData);
    OPERATION(BtnOfReUpload);
    OPERATION(BtnOfCancelUpload);
    OPERATION(BtnOfShowDownloadWindow);
    OPERATION(BtnOfDownloadGameData);
    OPERATION(BtnOfCancelDownload);
    OPERATION(BtnOfExitArchivePanel);
    OPERATION(BtnOfCloseUploadSuccessWindow);
    OPERATION(BtnOfCloseUploadFailWindow);
    OPERATION(BtnOfClosedloadFail);
    OPERATION(BntOfClosedloadSuccess);
}

using W = GameArchiveManager::WINDOW_NAME;

constexpr Array kUploadsByVipLevel{0, 1, 2, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5};
constexpr double kPatience = 60;  // real seconds
// Both go to getArchiveStatus. The answer to the first is read for a key, that to the second for
// the upload time and the downloads left.
constexpr int kAskForCode = 0, kAskForAllowance = 1;
// Goes to WhyNoDownload when there is no usable reply. Its status has no text of its own there, so
// the general advice shows, followed by [status]-404.
constexpr const char* kNoAnswer = "{\"status\":-404}";
constexpr const char* uploadTips =
    "The upload and download progress needs to be manually operated, and each operation will overwrite the "
    "original archive. This process is not recoverable, please be cautious. \n";
// Leaves both tags open; UploadCallBack closes them after the time.
constexpr const char* uploadSuccess = "<color=red><size=33>This upload time is: \n";
constexpr const char* uploadFail = "Archive upload failed, please try again later. \n";

static void Toast(const std::string& text) { TipsWindow::Instance()->CreatTips(text); }

static bool IsOnlineElseTell() {
    if (!LTolvane::IsOnline()) Toast("The network is not smooth, please try again later!");
    return LTolvane::IsOnline();
}

/// `colon` stands on either side of its blank in the texts.
static std::string UploadsLeft(int count, const char* colon = ": ") {
    return std::string("<color=yellow><size=28>Remaining uploads today") + colon + NumberText(count) +
           " times. \n(The number of daily uploads will increase after the Supreme level is "
           "increased)</size></color>";
}

static bool MayUpload() { return VipTowerSys::VipLevel() >= 1; }

int GameArchiveManager::remainUploadCount() {
    // Level 6 with one upload used gives 4 - 1 = 3. A level outside the table, which covers 0 to
    // 12, has no allowance. The result can drop below zero, so test for less than 1 and not for 0.
    const int vip = VipTowerSys::VipLevel();
    return (kUploadsByVipLevel.HasIndex(vip) ? kUploadsByVipLevel[vip] : 0) - usedCount;
}

// Adds to the count rather than replacing it: Upload passes 1, a failed UploadCallBack -1.
void GameArchiveManager::SetUsedUploadCount(int addNum) {
    // A try that is given back after midnight was yesterday's.
    usedCount = std::max(0, usedCount + addNum);
}

// ---- Views

void GameArchiveManager::_OnEnable() {
    UIGameManager::Instance()->isCanReturn = false;
    // Has to come before BtnOfShowDownloadWindow: ShowOnly also switches the waiting cover off,
    // and would remove the one that the request puts up.
    ShowOnly(W::Main);
    if (std::exchange(toDownload, false)) BtnOfShowDownloadWindow();
}

void GameArchiveManager::Draw() {
    IdleLook::Set(uploadButton, !MayUpload());
    uploadTipsText->SetText(uploadTips + UploadsLeft(remainUploadCount()));
}

void GameArchiveManager::_OnDisable() {
    UIGameManager::Instance()->isCanReturn = true;
    // With no wait pending EndWait returns false, so upload and status replies that arrive while
    // the window is closed change nothing in it.
    giveUp_ = nullptr;
}

void GameArchiveManager::ControlWindow(WINDOW_NAME name, bool show) {
    // The order has to match WINDOW_NAME, whose values index this array from Main at 0 to Waiting
    // at 7.
    const Array windows{mainWindow, uploadWindow,       uloadSuccessWindow, uloadFailWindow,
                        downloadUI, dloadSuccessWindow, dloadFailWindow,    waitingWindow};
    if (windows.HasIndex(static_cast<int>(name))) windows[static_cast<int>(name)]->SetOn(show);
}

void GameArchiveManager::ShowOnly(WINDOW_NAME name) {
    for (int i = 0; i <= static_cast<int>(W::Waiting); i++)
        ControlWindow(static_cast<W>(i), static_cast<W>(i) == name);
}

void GameArchiveManager::Await(Callback<> giveUp) {
    ControlWindow(W::Waiting, true);
    giveUp_ = std::move(giveUp);
    giveUpAt_ = Time::RealNow() + kPatience;
}

// True for whichever ends the wait first, the reply or the time-out; the later one gets false.
// This keeps a failed upload from being given back twice.
bool GameArchiveManager::EndWait() {
    ControlWindow(W::Waiting, false);
    return static_cast<bool>(std::exchange(giveUp_, nullptr));
}

void GameArchiveManager::OnFrame() {
    if (Time::RealNow() > giveUpAt_) giveUp_();
}

// ---- Up

void GameArchiveManager::BtnOfShowUploadWindow() {
    if (!MayUpload()) return Inform("Upload archives need to reach the level of VIP 1!");
    if (!IsOnlineElseTell()) return;
    ShowOnly(W::Upload);
}

void GameArchiveManager::BtnOfUploadGameData() {
    if (remainUploadCount() < 1) return Toast("The number of uploads has been exhausted today!");
    BtnOfReUpload();
}

void GameArchiveManager::BtnOfReUpload() {
    if (IsOnlineElseTell()) StartRoutine(Upload());
}

Routine GameArchiveManager::Upload() {
    // Counted before the request, because a failing UploadCallBack takes one off again.
    SetUsedUploadCount(1);
    Await([this] { UploadCallBack(""); });
    Preferences::Flush();
    MDebug::Log("存储的次数", usedCount);
    co_await RealSeconds(0.1f);
    LTolvane::Instance()->uploadGameArchiveFile(
        VipTowerSys::VipLevel(), "", Weak(this, [this](const std::string& reply) { UploadCallBack(reply); }));
}

void GameArchiveManager::UploadCallBack(const std::string& reply) {
    MDebug::LogError(WithoutSecrets(reply));
    if (!EndWait()) return;
    const JsonValue time = JsonValue::Parse(reply)["upload_time"];
    // An accepted status isn't enough: without an upload time the upload counts as failed.
    if (ReplyIsOk(reply) && time) {
        uploadSuccessText->SetText(uploadSuccess + LTolvane::Instance()->UID() + "(" + time.Text() +
                                   ")</size></color>\n" + UploadsLeft(remainUploadCount(), " :"));
        return ShowOnly(W::UploadDone);
    }
    SetUsedUploadCount(-1);
    uploadFailText->SetText(uploadFail + UploadsLeft(remainUploadCount()) + "\n");
    ShowOnly(W::UploadFailed);
}

// ---- Down

void GameArchiveManager::BtnOfShowDownloadWindow() {
    if (!IsOnlineElseTell()) return;
    Await([this] { DownloadCount(""); });
    LTolvane::Instance()->getArchiveStatus(
        kAskForAllowance, Weak(this, [this](const std::string& reply) { DownloadCount(reply); }));
}

void GameArchiveManager::DownloadCount(const std::string& reply) {
    if (!EndWait()) return;
    ShowOnly(W::Download);
    MDebug::LogError(WithoutSecrets(reply));
    const JsonValue json = JsonValue::Parse(reply);
    // Zeroed first, so that the number from an earlier reply can't survive a failed one.
    remainDownloadCount = 0;
    const std::string time = json["upload_time"].Text();
    const bool archived = !time.empty() && time != "0";
    if (ReplyIsOk(reply) && ParseInt(json["download_count"].Text(), remainDownloadCount)) {
        archiveInfoText->SetText(archived ? "Cloud Archive: " + LTolvane::Instance()->UID() + "(" + time + ")"
                                          : "No available cloud archives detected");
    } else {
        archiveInfoText->SetText("No available cloud archives detected!");
    }
    // Both an archive and a download left are needed: an upload time of "0" with 2 downloads left
    // still gives the idle look.
    IdleLook::Set(downloadButton, !archived || remainDownloadCount < 1);
    if (json["status"].Text() == "-5") {
        Callback<> leave = Weak(this, [this] { HidePanelSelf(); });
        Inform("Unable to access the archive function due to data anomalies!\n[Error code:10003]", leave);
    }
    remainDownloadCountText->SetText(
        "<color=yellow>Remaining downloads this month: " + NumberText(remainDownloadCount) +
        " times\n (the number of downloads will increase after the Supreme level is upgraded)</color>");
}

void GameArchiveManager::BtnOfDownloadGameData() {
    if (remainDownloadCount < 1)
        return Toast(
            "Insufficient downloads this month! Increase the level of supreme to increase downloads");
    if (!IsOnlineElseTell()) return;
    // Set before the request; DownloadCallBack clears it on failure. It refers to
    // SaveDataManager's flag, so the change is visible outside this window.
    returnUpdate = true;
    Await([this] { DownloadCallBack(false, kNoAnswer); });
    LTolvane::Instance()->getArchiveStatus(
        kAskForCode, Weak(this, [this](const std::string& reply) { AnalyDownLoadCode(reply); }));
}

void GameArchiveManager::AnalyDownLoadCode(const std::string& reply) {
    MDebug::LogError("检测是否有存档==" + WithoutSecrets(reply));
    // Only looks at the wait and doesn't end it. The cover and the deadline set by
    // BtnOfDownloadGameData stay for the file's download, so both steps share the 60 seconds.
    if (!giveUp_) return;  // the player was told that it failed
    const JsonValue json = JsonValue::Parse(reply);
    const std::string key = json["data"]["secret_key"].Text();
    // Status -3 is passed on, as WhyNoDownload has a text for it; the failures below are reported
    // as kNoAnswer.
    if (json["status"].Text() == "-3") return DownloadCallBack(false, "{\"status\":-3}");
    if (!ReplyIsOk(reply) || key.empty()) return DownloadCallBack(false, kNoAnswer);
    MDebug::LogError("有存档开始下载");
    // However late the save is replaced, the player has to hear of it: nothing is saved from then on.
    LTolvane::Instance()->downloadGameArchiveFile(key, "", [](bool success, const std::string& reason) {
        // The panel is looked up when the download ends, since it may be gone by then. If it isn't
        // shown, the outcome is dropped, unless the preferences are frozen, in which case the
        // window is brought back to show it.
        Ref<GameArchiveManager> panel = Instance();
        const bool shown = panel && panel->IsOn();
        if (!shown && !Preferences::IsFrozen()) return;
        if (!shown) Bring(PanelName::GameArchive_Window);
        Instance()->DownloadCallBack(success, reason);
    });
}

static std::string WhyNoDownload(const JsonValue& reason) {
    static const Dictionary<std::string, std::string> byStatus = [] {
        Dictionary<std::string, std::string> texts;
        texts["-3"] = "云存档不存在或者已被使用!";
        texts["-4"] = "当前游戏版本过低,请先更新游戏版本!";
        texts["-6"] = "android id 变了!";
        return texts;
    }();
    constexpr int kFirstSdkCode = -100;  // and downwards
    constexpr Array kBySdkCode{"下载云存档失败!",           "验证码丢失!",     "解压缩失败!",
                               "存档文件下载或者解密失败!", "多文件分析失败!", "服务器数据解析失败!"};
    const std::string status = reason["status"].Text();
    std::string text =
        byStatus.ContainsKey(status) ? byStatus.At(status) : "下载云存档失败,请检查网络状况后重试!";
    if (status == "1") {
        // Codes count downwards from -100: -102 gives place 2, so with status 1 the text is
        // 解压缩失败![code]-102[status]1. A code outside -100 to -105 becomes 其他.
        const int place = kFirstSdkCode - reason["sdk_code"].Int();
        text = std::string(kBySdkCode.HasIndex(place) ? kBySdkCode[place] : "其他") + "[code]" +
               reason["sdk_code"].Text();
    }
    return text + "[status]" + status;
}

void GameArchiveManager::DownloadCallBack(bool success, const std::string& failReason) {
    MDebug::LogError("下载完成的回调");
    // Unlike in UploadCallBack, the result isn't checked: an outcome that arrives after the
    // time-out still replaces the failure shown.
    EndWait();
    if (success) return ShowOnly(W::DownloadDone);
    returnUpdate = false;
    downloadFailText->SetText(WhyNoDownload(JsonValue::Parse(failReason)));
    ShowOnly(W::DownloadFailed);
}

void GameArchiveManager::BtnOfClosedloadFail() {
    // It may have failed after the save was replaced. What was played on from here would be lost.
    if (Preferences::IsFrozen()) return BntOfClosedloadSuccess();
    HidePanelSelf();
}

void GameArchiveManager::BntOfClosedloadSuccess() { LTolvane::Instance()->RestartGame(); }
