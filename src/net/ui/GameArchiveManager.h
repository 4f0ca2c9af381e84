// The cloud save window: uploads the save file, or puts the uploaded one in its place.
#pragma once
#include "items/DailyCount.h"
#include "save/SaveDataManager.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}

class GameArchiveManager : public BasePanel<GameArchiveManager> {
public:
    enum class WINDOW_NAME {
        主界面,
        上传,
        上传成功,
        上传失败,
        下载,
        下载成功,
        下载失败,
        等待,
        Main = 主界面,
        Upload = 上传,
        UploadDone = 上传成功,
        UploadFailed = 上传失败,
        Download = 下载,
        DownloadDone = 下载成功,
        DownloadFailed = 下载失败,
        Waiting = 等待
    };

    Ref<Object> mainWindow, uploadWindow, uloadSuccessWindow, uloadFailWindow, downloadUI, dloadSuccessWindow,
        dloadFailWindow, waitingWindow, uploadButton, downloadButton;
    Ref<Label> uploadTipsText, uploadSuccessText, uploadFailText, archiveInfoText, remainDownloadCountText,
        downloadFailText;

    inline static bool& returnUpdate = SaveDataManager::returnUpdate;
    /// For the next showing: whether it starts on its download side.
    static void OnShow(bool download) { toDownload = download; }
    static void SetUsedUploadCount(int addNum);
    static int remainUploadCount();
    void ControlWindow(WINDOW_NAME name, bool show);

    void BtnOfShowUploadWindow();
    void BtnOfUploadGameData();
    void BtnOfReUpload();
    void BtnOfCancelUpload() { ShowOnly(WINDOW_NAME::Main); }
    void BtnOfShowDownloadWindow();
    void BtnOfDownloadGameData();
    void BtnOfCancelDownload() { ShowOnly(WINDOW_NAME::Main); }
    void BtnOfExitArchivePanel() { HidePanelSelf(); }
    void BtnOfCloseUploadSuccessWindow() { HidePanelSelf(); }
    void BtnOfCloseUploadFailWindow() { HidePanelSelf(); }
    void BtnOfClosedloadFail();
    void BntOfClosedloadSuccess();
    void Draw() override;

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void OnFrame() override;
    void ShowOnly(WINDOW_NAME name);
    /// Covers the window until an answer comes; `giveUp` runs when none does.
    void Await(Callback<> giveUp);
    /// Whether the answer is still waited for; the cover goes.
    bool EndWait();
    Routine Upload();
    void UploadCallBack(const std::string& reply);
    void DownloadCount(const std::string& reply);
    void AnalyDownLoadCode(const std::string& reply);
    void DownloadCallBack(bool success, const std::string& failReason);

    inline static DailyCount usedCount{"gau"};  ///< uploads of today
    inline static bool toDownload = false;
    int remainDownloadCount = 0;  ///< this month
    Callback<> giveUp_;
    double giveUpAt_ = 0;  ///< real time
};
