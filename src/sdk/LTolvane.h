// The game's door to the maker's SDK on the phone: account, server parameters, archives, PVP records, ranks,
// mail, redeem codes and pages. Requests answer later, on the main thread. Without the phone's class most do
// nothing.
#pragma once
#include "sdk/AnswerQueue.h"
#include "sdk/KXSDKInf.h"
#include "sdk/KXSDK_StringCallback.h"
#include "sdk/LBaseData.h"
#include "sdk/LChannelID.h"
#include "sdk/SDKAccount.h"
#include "sdk/log/LLogSender.h"

#include "engine/platform/Bridge.h"
#include "sdk/Patience.h"
#include "sdk/SentCodes.h"
#include "shell/base/Prelude.h"

/// Raised when the SDK is ready. A listener that comes later is called at once.
class SDKInitEvent : public Event<> {
public:
    template <class... A>
    ListenerId Add(A&&... listener);
};

class LTolvane : public Component {
public:
    using TextCallback = Callback<const std::string&>;
    using ResultCallback = Callback<bool, const std::string&>;

    /// The facade of the first scene; none when there is none. It is never made here.
    static Ref<LTolvane> Instance();

    // ---- events
    inline static Event<> OnGotPackageListData;  ///< server parameters arrived, or failed to
    inline static SDKInitEvent OnInit;
    inline static bool isAlreadyInited = false;
    inline static Event<std::string> OnActivityJumpEvent;  ///< the link of a web page
    inline static Event<bool> OnChannelLoginListener;
    inline static Event<SDKAccount, SDKAccount> OnAccountChangedListener;  ///< old, new

    // ---- set on the object
    int appId = 0;
    std::string testParamKey, testParamValue;  ///< editor: a server parameter forced into every reply
    bool testInternetPC = true;                ///< editor: IsHaveInternet
    std::string testUidOnPC = "PC_UID";        ///< editor: UID
    std::string chanelId;

    // ---- start, account and facts
    void RegisterSDKInf(Shared<KXSDKInf> inf) { mInf = std::move(inf); }
    const Shared<KXSDKInf>& Inf() const { return mInf; }
    bool IsHaveInternet() const;
    /// The same for callers that may come before the facade is there.
    static bool IsOnline();
    /// The player's id for servers, chat and PVP; "******" without the phone's class.
    std::string UID() const;
    std::string getChannelID();
    /// `callback` gets none when the account could not be set up.
    void doInit(bool isGuestLogin, Callback<const SDKAccount*> callback);
    SDKAccount getAccount() const;
    void showLoginUI(Callback<const SDKAccount*> loginResult);
    /// Asks for the server parameters.
    void getPackageListData();
    void initLogFlag(TextCallback callback);
    /// The phone's class of this SDK; none off the phone.
    const std::shared_ptr<PhoneClass>& mJavaClass() const { return mJavaClass_; }
    LLogSender logSender;

    // ---- any call
    void CallMethod(const std::string& method) { Call(method, {}); }
    void CallMethod(const std::string& method, const std::string& value) { Call(method, {value}); }
    void CallMethod(const std::string& method, int value) { Call(method, {value}); }
    void CallMethod(const std::string& method, float value) { Call(method, {value}); }
    /// The answer carries the key in its member "name".
    void CallCommonMethod(const std::string& methodKey, const std::map<std::string, std::string>* param,
                          TextCallback callback);
    /// None without a callback.
    Ref<KXSDK_StringCallback> createCallback(const std::string& tag, TextCallback callback);
    Ref<KXSDK_StringCallback> createCallback(const std::string& tag, ResultCallback callback);

    // ---- player, mail, codes
    std::string NickName();
    bool IsNicknameMofifed() const;
    void UpdateNickName(const std::string& nickName, const std::string& phoneNum, ResultCallback callback);
    /// What the code gives is granted before the callback runs.
    void GetCDKeyData(const std::string& cdKey, ResultCallback callback);
    void checkHeart(TextCallback callback);
    void delMail(const List<std::string>& ids, TextCallback callback);
    void getMailList(TextCallback callback);
    void SetMailCountListener(Callback<int> listener);
    void GetNeverReadMailNum();
    int GetUnReadMailNum() const;
    void ShowMailDialog(const std::string& linkType);

    // ---- archives
    void uploadGameArchiveFile(int vipLevel, const std::string& binFilePath, TextCallback callback);
    std::string getGameArchivePath() const;
    /// On success the saved preferences are replaced; they take effect with the next start. The reply's
    /// "sdk_code" tells what went wrong.
    void downloadGameArchiveFile(const std::string& key, const std::string& binFilePath,
                                 ResultCallback callback);
    void getArchiveStatus(int type, TextCallback callback);
    void GameArchive(const std::string& data, ResultCallback callback);
    void getGameArchive(const std::string& archive_type, TextCallback callback);
    void resetUserArchives(TextCallback callback);
    void RestartGame();

    // ---- PVP and ranks
    void addPvpScore(bool is_win, int rival_score, int max_count, int my_score, TextCallback callback);
    void getPvpUserList(TextCallback callback);
    void getPvpRank(int limit, TextCallback callback);
    void getPvpUserData(const std::string& fuid, TextCallback callback);
    void save3V3Score(bool is_win, int max_count, TextCallback callback);
    void get3V3Rank(int limit, TextCallback callback);
    void get3V3RandomByRange(TextCallback callback);
    void get3V3Top10(TextCallback callback);
    void getAllRanks(const std::string& type, TextCallback callback);
    void setAllRanks(const std::string& type, const std::string& value, TextCallback callback);
    void GetGameRank(TextCallback callback);
    void submitRankScore(int score);
    void ShowSDKRank(const std::string& type);

    // ---- pages and stores
    void OpenKefu();
    void GetAdPage();
    void OpenWebPage(const std::string& data, const std::string& linkType);
    void ShowWebPage(const std::string& data, const std::string& id);
    bool ShowActivityPage(bool autoAlertTip);
    void GetActivityPageData(TextCallback callback);
    void OpenOnlineChatRoom(int vipLevel);
    void ShowInitAdBuyPosition(int position);
    void jumpOPPOGameCenter(Callback<bool> callback);
    bool hasSDKPromotionData() const;
    void showSDKPromotionDialog(Callback<bool> callback);
    bool IsPackageInstalled(const std::string& pkgName) const;
    void OpenApp(const std::string& pkgName);

    // ---- the rest
    /// What the player paid between two days, as text.
    void GetTotelPriceFromServer(DateTime start, DateTime end, TextCallback callback);
    void recordErrorLog(const std::string& msg);
    std::string DesEncrypt(const std::string& text) const;
    std::string getBasicWebParams() const;
    void GetGameParam(const std::string& json);
    void GetClipboardContent(TextCallback callback);
    void addMemWatcher();
    bool IsShowLottery() const;
    int GetSignedDay() const { return -1; }
    bool IsForceValidateUIChannel() const;
    bool UseValidateUI() const;
    bool isLandscape() const;

    /// Starts a purchase whose reward text is granted when it is paid.
    void CallDiscount(const std::string& data, Callback<bool> callback);
    /// Applies a reply that grants something: to the SDK's item store, then to the game.
    void giveUserReward(const std::string& data);

    // ---- called by the phone, by name
    void onGotPackageListData(std::string data);
    void onGotInitLog(std::string data);
    void JumpActivity(std::string url);
    void LeShiLoginStatus(std::string status);
    void LoginQHSuccess();
    void LoginAZSuccess();
    void OnUIDChanged(std::string data);
    void addUserItem(std::string data);
    void AddItem(std::string data);
    void reduceUserItems(std::string value);
    void discount(std::string data);
    void IsCanDoCharge(std::string data);
    void CallCommonMethodCallback(std::string data);
    void IsNameOK(std::string reply);
    void OnGotCDKeyData(std::string reply);
    void OnUploadGameArchiveFileResult(std::string reply);
    void OnDownloadGameArchiveFileResult(std::string reply);
    void OnNotifyArchiveToServerResult(std::string reply);
    void OnGetArchiveStatusResult(std::string reply);
    void OnGotActivityPageData(std::string reply);
    void OnGotTotelPriceFromServer(std::string reply);
    void OnGameArchiveResult(std::string reply);
    void OnGetGameArchiveResult(std::string reply);
    void OnAddPvpScoreResult(std::string reply);
    void OnGetPvpUserListResult(std::string reply);
    void OnGetPvpRankResult(std::string reply);
    void OnGetPvpUserDataResult(std::string reply);
    void OnSave3V3ScoreResult(std::string reply);
    void OnGet3V3RankResult(std::string reply);
    void OnGet3V3RandomByRangeResult(std::string reply);
    void OnGet3V3Top10Result(std::string reply);
    void OnGetAllRanksResult(std::string reply);
    void OnSetAllRanksResult(std::string reply);
    void OnCheckHeartResult(std::string reply);
    void OnDelMailResultCallback(std::string reply);
    void OnGetMailResult(std::string reply);
    void OnGotRankInfo(std::string reply);
    void OnGotClipboardResult(std::string reply);

private:
    using TextSlot = AnswerSlot<const std::string&>;
    using ResultSlot = AnswerSlot<bool, const std::string&>;
    using TextQueue = AnswerQueue<const std::string&>;
    using ResultQueue = AnswerQueue<bool, const std::string&>;
    using Form = List<std::pair<std::string, std::string>>;

    void OnCreated() override;
    void OnFirstFrame() override;
    void initSDK();
    void initAPI();

    /// Calls the phone; nothing without its class. A call that fails there is logged and gives none.
    PhoneValue Call(const std::string& method, const PhoneArguments& arguments) const;
    /// False when the call failed on the phone: no answer will come.
    bool AskPhone(const std::string& method, const PhoneArguments& arguments) const;
    /// A request whose answer comes to `handler`. It is skipped without the phone's class; one that fails on
    /// the phone is answered at once with "", and one that stays unanswered after a while.
    template <class Slot, class C>
    void Ask(Slot& slot, C callback, const std::string& method, PhoneArguments arguments,
             void (LTolvane::*handler)(std::string), const char* handlerName);
    /// A request whose answer comes to an object of its own.
    void AskOnce(const std::string& tag, TextCallback callback, const std::string& method,
                 PhoneArguments arguments);
    /// The editor has no phone: it posts a form to the maker's web server, which answers to `handler`.
    void PostFromEditor(const std::string& path, const Form& own, void (LTolvane::*handler)(std::string));
    Routine PostForm(std::string address, Form form, void (LTolvane::*handler)(std::string));
    Routine UploadArchive(int vipLevel, int request);
    void AnswerCode(const std::string& reply, const List<ResultCallback>& callers);
    std::string PrepareArchive() const;
    bool InstallArchive(const class JsonValue& reply, int& code);
    void TakeParameters(class JsonValue param);
    void ApplyRewards(const List<std::string>& entries);
    /// The line that tells the player.
    std::string ApplyReward(int type, int id, int count);
    void PushPlayerParameters();
    void ShowTip(const std::string& tip) const;
    void StartDiscount(const std::string& data, Callback<bool> callback);

    inline static Ref<LTolvane> _instance;
    Shared<KXSDKInf> mInf;
    std::shared_ptr<PhoneClass> mJavaClass_;
    std::map<std::string, TextCallback> callbacks;
    Callback<int> mMailCountEvent;
    TextCallback initLogFlagCallback;
    std::string mBinFilePath;

    // Answers that bring goods or a save find the caller that asked for them.
    SentCodes mGotCDKeyResult;
    ResultQueue OnDownloadGameArchiveFileResultCallback{LateAnswer::Awaited};  ///< its window keeps the time
    ResultQueue OnGameArchiveCB;
    AnswerQueue<bool> OnNotifyArchiveToServerResultCallback;
    TextQueue OnUploadGameArchiveFileResultCallback, OnGetArchiveStatusResultCallback,
        mOnGetGameArchiveCallback;
    // The others go to the newest caller.
    ResultSlot mUpdateNicknameCallback;
    TextSlot OnAddPvpScoreResultCallback{
        LateAnswer::Awaited};  ///< after a failure it is sent again, as a loss
    TextSlot OnGetMailResultCallback, OnGotActivityPageDataCB, OnGotRankDataCB, mOnGotTotelPriceFromServerCB,
        mOnGotClipboardCallback, OnGetPvpUserListResultCallback, OnGetPvpRankResultCallback,
        OnGetPvpUserDataResultCallback, OnSave3V3ScoreResultCallback, OnGet3V3RankResultCallback,
        OnGet3V3RandomByRangeResultCallback, OnGet3V3Top10ResultCallback, OnGetAllRanksResultCallback,
        OnSetAllRanksResultCallback, OnCheckHeartResultCallback, mDelMailCallback;
};

template <class... A>
ListenerId SDKInitEvent::Add(A&&... listener) {
    Event<> now;
    if (LTolvane::isAlreadyInited) now.Add(listener...);
    ListenerId id = Event<>::Add(std::forward<A>(listener)...);
    now.Raise();
    return id;
}

template <class Slot, class C>
void LTolvane::Ask(Slot& slot, C callback, const std::string& method, PhoneArguments arguments,
                   void (LTolvane::*handler)(std::string), const char* handlerName) {
    if (!mJavaClass_) return;
    const int request = slot.Ask(std::move(callback));
    arguments.emplace_back(std::string(handlerName));
    if (!AskPhone(method, arguments)) {
        if (slot.GiveUp(request, true)) (this->*handler)("");
        return;
    }
    StartRoutine(Patience::RunsOut(Patience::kForARequest, [this, &slot, handler, request] {
        if (slot.GiveUp(request)) (this->*handler)("");
    }));
}
