// The requests that the game makes through the facade.
#include "data/base/JsonValue.h"
#include "engine/net/WebRequest.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "sdk/LPlayerUtils.h"
#include "sdk/LServerTest.h"
#include "sdk/LTolvane.h"
#include "sdk/LUtil.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/LPayment.h"
#include "sdk/ranks/LRank.h"
#include "shell/base/Settings.h"

// The handler is named to the phone as it is called here.
#define ASK(slot, method, handler, ...) \
    Ask(slot, std::move(callback), method, PhoneArguments{__VA_ARGS__}, &LTolvane::handler, #handler)

namespace {

// Key of the flag that IsNameOK saves and IsNicknameMofifed reads. Changing the text would orphan
// flags already stored on players' devices, and those players would count as never having renamed.
constexpr const char* kNicknameModified = "is_user_nickname_has_modify___-1111";

// Drops the slashes from a date, so a day written 2024/01/05 goes out as 20240105.
std::string DayText(DateTime day) { return Replace(DateText(day), "/", ""); }

void LogPhoneOnly(const char* operation) { LLog::d(std::string(operation) + " 该接口需要在手机上可用！"); }

// Keeps the final slash, so a file name can be appended directly: "/data/save/prefs.xml" gives
// "/data/save/". A path without a slash gives "", and names appended to that are relative to the
// working directory.
std::string FolderOf(const std::string& path) {
    size_t slash = path.rfind('/');
    return slash == std::string::npos ? "" : path.substr(0, slash + 1);
}

}  // namespace

// ---- Player, mail, codes ------------------------------------------------------------------------

std::string LTolvane::NickName() {
    // The editor reads the name that IsNameOK stored under the same key. Until one is stored it
    // falls back to the machine's name with "PC_" in front.
    if (Device::IsEditor()) return LPlayerUtils::GetString("nickname", "PC_" + Device::Name());
    return mJavaClass_ ? PhoneText(Call("getNickNameT", {})) : "wan";
}

bool LTolvane::IsNicknameMofifed() const { return LPlayerUtils::GetInt(kNicknameModified, 0) == 1; }

// On a device the phone answers, in the editor the test server does, and both replies end in
// IsNameOK, which keeps the handling in one place. Offline the caller hears false at once and no
// request is registered.
void LTolvane::UpdateNickName(const std::string& nickName, const std::string& phoneNum,
                              ResultCallback callback) {
    if (!IsHaveInternet()) {
        ShowTip("网络无连接!");
        if (callback) callback(false, "网络无连接");
        return;
    }
    if (!Device::IsEditor()) {
        ASK(mUpdateNicknameCallback, "updateUserT", IsNameOK, nickName, phoneNum);
        return;
    }
    Ref<LServerTest> server = LServerTest::Instance();
    // With no test server the editor reports success with an empty reply. IsNameOK is bypassed, so
    // neither the flag nor the nickname is saved.
    if (!server) {
        if (callback) callback(true, "");
        return;
    }
    // The caller must be registered before the post goes out, because IsNameOK drops a reply that
    // finds nobody waiting.
    mUpdateNicknameCallback.Ask(std::move(callback));
    server->getFromServer_("user/updateUser", {{"nickname", nickName}, {"phone", phoneNum}},
                           [](const std::string& reply) {
                               // The object is looked up when the reply arrives instead of being
                               // captured, so a reply that finds no instance is dropped.
                               if (Ref<LTolvane> sdk = Instance()) sdk->IsNameOK(reply);
                           });
}

void LTolvane::IsNameOK(std::string reply) {
    LLog::d("IsNameOK___" + WithoutSecrets(reply));
    // A reply that nobody waits for stops here, before it can show a tip or mark the nickname as
    // changed.
    if (!mUpdateNicknameCallback.Take()) return;
    JsonValue json = JsonValue::Parse(reply);
    std::string status = json["status"].Text();
    // Status "0" alone brings up the tip about forbidden words. Other values that are not "1"
    // still reach the caller as a failure, but without a tip.
    if (status == "0") ShowTip("用户名带有敏感词，请重新输入！");
    mUpdateNicknameCallback.Run(status == "1", reply);
    if (status != "1") return;
    LPlayerUtils::Save(kNicknameModified, 1);
    // NickName reads this key in the editor only; on a device it asks the phone for the name.
    if (Device::IsEditor()) LPlayerUtils::Save("nickname", json["nickname"].Text());
}

void LTolvane::GetCDKeyData(const std::string& cdKey, ResultCallback callback) {
    if (!IsHaveInternet()) {
        ShowTip("网络异常，请检查你的网络！");
        if (callback) callback(false, "网络异常");
        return;
    }
    if (!Device::IsEditor() && !mJavaClass_) return;
    // Requests are kept by code, because OnGotCDKeyData finds the callers through the "cdkey"
    // field of the reply. The returned number stands for this one asking, so that it can be given
    // up later.
    const int request = mGotCDKeyResult.Ask(cdKey, std::move(callback));
    // The request ends in one of three ways: a reply through OnGotCDKeyData, a phone call that
    // cannot be made, or patience running out. The last two answer with an empty reply, which
    // AnswerCode treats as a failed code. The handler's name is plain text here, so renaming the
    // method means changing this string too.
    if (Device::IsEditor())
        PostFromEditor("/grandtapir/getCDKey", {{"cdkey", cdKey}}, &LTolvane::OnGotCDKeyData);
    else if (!AskPhone("getCDKeyT", {cdKey, std::string("OnGotCDKeyData")}))
        AnswerCode("", mGotCDKeyResult.GiveUp(request, true));
    else
        StartRoutine(Patience::RunsOut(Patience::kForARequest,
                                       [this, request] { AnswerCode("", mGotCDKeyResult.GiveUp(request)); }));
}

void LTolvane::OnGotCDKeyData(std::string reply) {
    const JsonValue json = JsonValue::Parse(reply);
    // The callers are found by the code named in the reply, not by the one asked last. Take
    // receives the reply text for status "1" and an empty text for any other status.
    AnswerCode(reply, mGotCDKeyResult.Take(json["cdkey"].Text(), json["status"].Text() == "1" ? reply : ""));
}

// Ends a code request for all who wait on it. The reward is given once per reply, however many
// callers there are, and before they are told. With no callers nothing happens, so a reply whose
// request was already answered or given up pays nothing.
void LTolvane::AnswerCode(const std::string& reply, const List<ResultCallback>& callers) {
    if (callers.empty()) return;
    if (reply.empty())
        ShowTip("无效的操作！");
    else
        LLog::d("onGotCDKeyData:" + WithoutSecrets(reply));
    JsonValue json = JsonValue::Parse(reply);
    const bool ok = json["status"].Text() == "1";
    // The reply itself describes the reward. The added "from" field tells giveUserReward that it
    // came from a code.
    if (ok) Guard("redeem code", [&] { giveUserReward(json.Set("from", "cdkey").ToString()); });
    for (const ResultCallback& caller : callers) caller(ok, reply);
    if (ok) Preferences::FlushAfterFrame();
}

void LTolvane::checkHeart(TextCallback callback) {
    // The log is just a notice: the request below is still handed to Ask in the editor.
    if (Device::IsEditor()) LogPhoneOnly("checkHeart");
    ASK(OnCheckHeartResultCallback, "checkHeartT", OnCheckHeartResult);
}
void LTolvane::OnCheckHeartResult(std::string reply) { OnCheckHeartResultCallback.Answer(reply); }

void LTolvane::delMail(const List<std::string>& ids, TextCallback callback) {
    if (Device::IsEditor()) LogPhoneOnly("delMail");
    // With no ids nothing is sent and the callback is not called.
    if (ids.empty()) return;
    // The ids travel as one text, so mails 12 and 15 go out as "12|15".
    ASK(mDelMailCallback, "delMailT", OnDelMailResultCallback, Join(ids, "|"));
}
void LTolvane::OnDelMailResultCallback(std::string reply) { mDelMailCallback.Answer(reply); }

void LTolvane::getMailList(TextCallback callback) {
    if (Device::IsEditor()) LogPhoneOnly("getMailList");
    ASK(OnGetMailResultCallback, "getAllMailListT", OnGetMailResult);
}
void LTolvane::OnGetMailResult(std::string reply) { OnGetMailResultCallback.Answer(reply); }

// Replaces the earlier listener and calls the new one at once with the present count, so it need
// not wait for the next change. An empty listener just ends the notices.
void LTolvane::SetMailCountListener(Callback<int> listener) {
    mMailCountEvent = std::move(listener);
    GetNeverReadMailNum();
}
void LTolvane::GetNeverReadMailNum() {
    // The listener is copied first, so it stays alive while it runs even if it sets another
    // listener. The phone is not asked for the count when nobody listens.
    if (auto listener = mMailCountEvent) listener(GetUnReadMailNum());
}
int LTolvane::GetUnReadMailNum() const { return PhoneInt(Call("getNeverReadMailNum", {})); }

void LTolvane::ShowMailDialog(const std::string&) {
    // The player's values must reach the SDK before its page opens, or the page would show older
    // ones.
    PushPlayerParameters();
    CallMethod("getMailPage");
}

// ---- Archives -----------------------------------------------------------------------------------

void LTolvane::uploadGameArchiveFile(int vipLevel, const std::string&, TextCallback callback) {
    if (Device::IsEditor()) LogPhoneOnly("uploadGameArchiveFile");
    if (!mJavaClass_) return;
    // The caller is registered before the routine starts, and the request number goes along so
    // that the routine can give up exactly this upload.
    StartRoutine(UploadArchive(vipLevel, OnUploadGameArchiveFileResultCallback.Ask(std::move(callback))));
}

// Tries up to three times to pack the save, with 0.1 seconds before the second and third attempts,
// so at most 0.2 seconds are spent waiting. Then it hands the path to the phone.
Routine LTolvane::UploadArchive(int vipLevel, int request) {
    std::string path;
    for (int attempt = 0; attempt < 3 && path.empty(); attempt++) {
        if (attempt > 0) co_await RealSeconds(0.1f);
        path = PrepareArchive();
    }
    // An empty path never reaches the phone. If packing or the call fails, and the request could
    // still be given up, the caller gets an empty reply through the usual handler.
    if ((path.empty() || !AskPhone("uploadGameArchiveFileT",
                                   {path, vipLevel, std::string("OnUploadGameArchiveFileResult")})) &&
        OnUploadGameArchiveFileResultCallback.GiveUp(request, true))
        OnUploadGameArchiveFileResult("");
}

// The name must match the text that UploadArchive gives the phone.
void LTolvane::OnUploadGameArchiveFileResult(std::string reply) {
    OnUploadGameArchiveFileResultCallback.Answer(reply);
}

/// Packs a checked copy of the saved game; "" when there is none that is sound.
std::string LTolvane::PrepareArchive() const {
    std::string archive = getGameArchivePath();
    if (archive.empty()) return "";
    // Recent values may still be in memory. When the archive is the preferences' own file they are
    // written out first, so the upload does not miss them.
    if (archive == Preferences::File()) Preferences::Flush();
    std::string copy = FolderOf(archive) + "playerprefs_tmp", packed = FolderOf(archive) + "playerprefs_back";
    // The pack of an earlier upload goes first, so none is left behind if a later step fails.
    Files::Delete(packed);
    std::string text;
    if (!Files::Read(archive, text) || !Files::Write(copy, text)) return "";
    // The text is checked before packing. A damaged save gives "", which makes UploadArchive try
    // again.
    if (!LUtil::IsXmlDocument(text)) {
        Files::Delete(copy);
        return "";
    }
    return LUtil::Compress(copy, packed) ? packed : "";
}

std::string LTolvane::getGameArchivePath() const {
    if (Device::IsEditor()) LogPhoneOnly("getGameArchivePath");
    return PhoneText(Call("getGameArchivePath", {}));
}

void LTolvane::downloadGameArchiveFile(const std::string& key, const std::string&, ResultCallback callback) {
    if (Device::IsEditor()) LogPhoneOnly("downloadGameArchiveFile");
    ASK(OnDownloadGameArchiveFileResultCallback, "downloadGameArchiveFileT", OnDownloadGameArchiveFileResult,
        key);
}

void LTolvane::OnDownloadGameArchiveFileResult(std::string reply) {
    // Taking the request comes first: a reply that was not asked for must not replace the player's
    // save.
    const auto asker = OnDownloadGameArchiveFileResultCallback.Take();
    if (!asker) return;
    JsonValue json = JsonValue::Parse(reply);
    int code = 1;
    bool installed = false;
    // When the guarded work breaks off, whatever code it had set so far is replaced by -106, the
    // code for failed file work.
    if (!Guard("archive restore", [&] { installed = InstallArchive(json, code); })) code = -106;
    if (!installed) {
        // A reply that is not an object cannot carry a field, so a fresh object takes its place to
        // bring "sdk_code" to the caller.
        if (!json.IsObject()) json = JsonValue::Object();
        return (*asker)(false, json.Set("sdk_code", code).ToString());
    }
    // The caller hears success only after the server has confirmed the restore. By then the new
    // save is in place, so -107 means installed but not confirmed. The reply is captured by value
    // because it must outlive this method, and the variable has to be called callback, since ASK
    // moves a variable of that name.
    auto callback = [asker = *asker, json, code](bool confirmed) mutable {
        json.Set("sdk_code", confirmed ? code : -107);
        asker(confirmed, json.ToString());
    };
    ASK(OnNotifyArchiveToServerResultCallback, "notifyGameArchiveFileT", OnNotifyArchiveToServerResult,
        json["key"].Text());
}

void LTolvane::OnNotifyArchiveToServerResult(std::string reply) {
    OnNotifyArchiveToServerResultCallback.Answer(ReplyIsOk(reply));
}

/// Puts a downloaded archive in the place of the saved game. `code` tells what is wrong with it.
bool LTolvane::InstallArchive(const JsonValue& reply, int& code) {
    // Codes for the caller: -100 no path, -101 no key, -102 cannot be decompressed, -103 save
    // unreadable or not XML, -104 broken zip or no save in it, -105 reply not an object, -106 a
    // file could not be placed. The checks run before the archive is overwritten, so a refused
    // download leaves it as it was.
    if (!reply.IsObject()) return code = -105, false;
    std::string downloaded = reply["path"].Text();
    if (downloaded.empty()) return code = -100, false;
    if (reply["key"].Text().empty()) return code = -101, false;

    std::string archive = getGameArchivePath(), folder = FolderOf(archive);
    if (archive.empty()) return code = -106, false;  // without a place all would go where the program runs
    std::string backup = folder + "playerprefs_archiveBac", unpacked = folder + "playerprefs_decompress";
    // Removes what an earlier download left, so that the steps below work on this one alone.
    Files::Delete(unpacked);
    if (!LUtil::Decompress(downloaded, unpacked)) return code = -102, false;

    // What still waits to be written belongs to the old save, and must not come after the new one.
    Preferences::Flush();
    // A frozen store's file is an earlier download: the player's own save is in the backup already.
    std::string old;
    // Without a backup nothing is installed: if the old save cannot be read or copied aside, the
    // method ends before overwriting it.
    if (!Preferences::IsFrozen() && (!Files::Read(archive, old) || !Files::Write(backup, old)))
        return code = -106, false;

    bool badZip = false;
    List<FileItem> files = LUtil::unZipFile(unpacked, folder + "playerprefs_files", badZip);
    // An empty list without badZip means that the unpacked file is itself the save. For a broken
    // zip this value is never used, as the next line returns.
    std::string save = files.empty() ? unpacked : "";
    if (badZip) return code = -104, false;
    for (const FileItem& file : files) {
        // In a zip the file marked as archive becomes the save, and the last one wins if several
        // are marked. Any other file is copied to mBinFilePath; without such a path the whole
        // restore fails with -106.
        if (file.isArchive)
            save = file.path;
        else if (mBinFilePath.empty() || !Files::Copy(file.path, mBinFilePath))
            return code = -106, false;
    }
    if (save.empty()) return code = -104, false;

    std::string text;
    if (!Files::Read(save, text)) return code = -103, false;
    code = 1;
    // An empty save installs nothing but leaves the code at 1, so the caller gets false together
    // with "sdk_code" 1.
    if (text.empty()) return false;
    if (!LUtil::IsXmlDocument(text)) return code = -103, false;
    // The first write to the real archive, made once the text has been read and checked.
    if (!Files::Write(archive, text)) return code = -106, false;
    // The running game's values are the old save's.
    Preferences::Freeze();
    return true;
}

void LTolvane::getArchiveStatus(int type, TextCallback callback) {
    ASK(OnGetArchiveStatusResultCallback, "getArchiveStatusT", OnGetArchiveStatusResult, type);
}
void LTolvane::OnGetArchiveStatusResult(std::string reply) { OnGetArchiveStatusResultCallback.Answer(reply); }

void LTolvane::GameArchive(const std::string& data, ResultCallback callback) {
    ASK(OnGameArchiveCB, "gameArchiveT", OnGameArchiveResult, data);
}
// The caller gets both the verdict and the raw reply, unlike the notify handler above, which
// passes on the verdict alone.
void LTolvane::OnGameArchiveResult(std::string reply) { OnGameArchiveCB.Answer(ReplyIsOk(reply), reply); }

void LTolvane::getGameArchive(const std::string& archive_type, TextCallback callback) {
    ASK(mOnGetGameArchiveCallback, "getgameArchiveT", OnGetGameArchiveResult, archive_type);
}
void LTolvane::OnGetGameArchiveResult(std::string reply) { mOnGetGameArchiveCallback.Answer(reply); }

void LTolvane::resetUserArchives(TextCallback callback) {
    // Without the Java class the callback hears "" at once. With a callback the answer is awaited
    // through AskOnce; without one the method is called with an empty text and no answer is
    // expected.
    if (!mJavaClass_) {
        if (callback) callback("");
    } else if (callback) {
        AskOnce("resetUserArchives", callback, "resetgameArchiveT", {});
    } else {
        CallMethod("resetgameArchiveT", "");
    }
}

void LTolvane::RestartGame() {
    if (Device::IsEditor()) LogPhoneOnly("RestartGame");
    CallMethod("doRestart", 1000);
}

// ---- PVP and ranks ------------------------------------------------------------------------------

void LTolvane::addPvpScore(bool is_win, int rival_score, int max_count, int my_score, TextCallback callback) {
    // All four values travel as text. A win over a rival with 1200, at most 5 games and an own
    // score of 1300 goes out as "1", "1200", "5", "1300".
    ASK(OnAddPvpScoreResultCallback, "addPvpScoreT", OnAddPvpScoreResult, std::string(is_win ? "1" : "0"),
        std::to_string(rival_score), std::to_string(max_count), std::to_string(my_score));
}
void LTolvane::OnAddPvpScoreResult(std::string reply) { OnAddPvpScoreResultCallback.Answer(reply); }

void LTolvane::getPvpUserList(TextCallback callback) {
    ASK(OnGetPvpUserListResultCallback, "getPvpUserListT", OnGetPvpUserListResult);
}
void LTolvane::OnGetPvpUserListResult(std::string reply) { OnGetPvpUserListResultCallback.Answer(reply); }

void LTolvane::getPvpRank(int limit, TextCallback callback) {
    ASK(OnGetPvpRankResultCallback, "getPvpRankT", OnGetPvpRankResult, std::to_string(limit));
}
void LTolvane::OnGetPvpRankResult(std::string reply) { OnGetPvpRankResultCallback.Answer(reply); }

void LTolvane::getPvpUserData(const std::string& fuid, TextCallback callback) {
    ASK(OnGetPvpUserDataResultCallback, "getPvpUserDataT", OnGetPvpUserDataResult, fuid);
}
void LTolvane::OnGetPvpUserDataResult(std::string reply) { OnGetPvpUserDataResultCallback.Answer(reply); }

void LTolvane::save3V3Score(bool is_win, int max_count, TextCallback callback) {
    ASK(OnSave3V3ScoreResultCallback, "save3V3ScoreT", OnSave3V3ScoreResult, std::string(is_win ? "1" : "0"),
        std::to_string(max_count));
}
void LTolvane::OnSave3V3ScoreResult(std::string reply) { OnSave3V3ScoreResultCallback.Answer(reply); }

void LTolvane::get3V3Rank(int limit, TextCallback callback) {
    // The limit goes as a number here, while getPvpRank sends it as text. The Java side receives
    // the type given here, so the two are not interchangeable.
    ASK(OnGet3V3RankResultCallback, "get3V3RankT", OnGet3V3RankResult, limit);
}
void LTolvane::OnGet3V3RankResult(std::string reply) { OnGet3V3RankResultCallback.Answer(reply); }

void LTolvane::get3V3RandomByRange(TextCallback callback) {
    ASK(OnGet3V3RandomByRangeResultCallback, "get3V3RandomByRangeT", OnGet3V3RandomByRangeResult);
}
void LTolvane::OnGet3V3RandomByRangeResult(std::string reply) {
    OnGet3V3RandomByRangeResultCallback.Answer(reply);
}

void LTolvane::get3V3Top10(TextCallback callback) {
    ASK(OnGet3V3Top10ResultCallback, "get3V3Top10T", OnGet3V3Top10Result);
}
void LTolvane::OnGet3V3Top10Result(std::string reply) { OnGet3V3Top10ResultCallback.Answer(reply); }

void LTolvane::getAllRanks(const std::string& type, TextCallback callback) {
    ASK(OnGetAllRanksResultCallback, "getAllRanksT", OnGetAllRanksResult, type);
}
void LTolvane::OnGetAllRanksResult(std::string reply) { OnGetAllRanksResultCallback.Answer(reply); }

void LTolvane::setAllRanks(const std::string& type, const std::string& value, TextCallback callback) {
    ASK(OnSetAllRanksResultCallback, "setAllRanksT", OnSetAllRanksResult, type, value);
}
void LTolvane::OnSetAllRanksResult(std::string reply) { OnSetAllRanksResultCallback.Answer(reply); }

void LTolvane::GetGameRank(TextCallback callback) {
    // Offline the player sees a tip and the callback is not called.
    if (!IsHaveInternet()) {
        ShowTip("网络异常");
    } else if (Device::IsEditor()) {
        // Registered before the post, so that OnGotRankInfo finds the caller. The device path
        // reaches the same handler through ASK.
        OnGotRankDataCB.Ask(std::move(callback));
        PostFromEditor("/grandtapir/getAddRank/?app_id=" + std::to_string(appId), {},
                       &LTolvane::OnGotRankInfo);
    } else {
        ASK(OnGotRankDataCB, "getAddRankT", OnGotRankInfo, std::string("0"));
    }
}
void LTolvane::OnGotRankInfo(std::string reply) { OnGotRankDataCB.Answer(reply); }

void LTolvane::submitRankScore(int score) {
    // A score made offline is dropped, not kept for later.
    if (!IsHaveInternet()) return;
    DateTime now = Time::LocalDate();
    JsonValue json = JsonValue::Object();
    json.Set("score", score).Set("distance", 0).Set("nickname", NickName());
    // Slashes become dashes, so a date written 2024/01/05 is sent as 2024-01-05.
    json.Set("startTime", Replace(DateTimeText(now), "/", "-"));
    LLog::d("uploadScore:" + json.ToString());
    // The second argument is empty and no caller is registered, so the outcome of the upload is
    // not reported back.
    Call("addRankDataT", {json.ToString(), std::string()});
}

void LTolvane::ShowSDKRank(const std::string& type) {
    if (Device::IsEditor())
        LLog::d("该排行榜需要在手机上可见！");
    else
        CallMethod("getRankPage", type);
}

// ---- Pages and stores ---------------------------------------------------------------------------

/// What the SDK's own pages show of the player.
void LTolvane::PushPlayerParameters() {
    // The payment object may be absent, in which case both sums are sent as 0. They are sent as
    // whole numbers through ToInt.
    Ref<LPayment> payment = LPayment::Instance();
    CallMethod("setPlayerScore", LRank::BestScore());
    CallMethod("setPlayerDayCharge", payment ? ToInt(payment->TodayPay()) : 0);
    CallMethod("setPlayerTotalPrice", payment ? ToInt(payment->TotalPay()) : 0);
    // Without mInf the level and the drop count are not sent; the score and the payments above
    // already were.
    if (!mInf) return;
    CallMethod("setPlayerLevel", mInf->GetGameLevel(true));
    CallMethod("setPlayerDropCount", mInf->getPackageData());
}

void LTolvane::OpenKefu() {
    if (Device::IsEditor())
        Device::OpenAddress(Settings::Text("sdk.gameServer") + ":8100/tapir/index.php?m=Top&a=kefu");
    else
        CallMethod("showKefu");
}

void LTolvane::GetAdPage() {
    PushPlayerParameters();
    CallMethod("getAdPage");
}

void LTolvane::OpenWebPage(const std::string& data, const std::string& linkType) {
    if (!IsHaveInternet()) {
        ShowTip("网络异常");
    } else if (Device::IsEditor()) {
        // The editor opens the page for the configured test user and ignores data and linkType.
        // User and channel are escaped so that a character such as & inside them cannot split the
        // query.
        Device::OpenAddress(Settings::Text("sdk.gameServer") +
                            "/tapir/index.php?m=Top&appid=" + std::to_string(appId) +
                            "&uid=" + WebRequest::Escape(Settings::Text("sdk.testUser")) +
                            "&channel_id=" + WebRequest::Escape(getChannelID()));
    } else {
        PushPlayerParameters();
        ShowWebPage(data, linkType);
    }
}

void LTolvane::ShowWebPage(const std::string& data, const std::string& id) {
    // The data must be set before the page is shown. The player's parameters are not pushed here;
    // OpenWebPage does that before calling.
    CallMethod("setPlayerData", data);
    CallMethod("showWebPage", id);
}

bool LTolvane::ShowActivityPage(bool autoAlertTip) {
    PushPlayerParameters();
    bool shown = PhoneBool(Call("getActivityPage", {}));
    // A missing connection also makes the phone's answer false, so the tip tells the two cases
    // apart. The return value is the same with or without a tip.
    if (!shown && autoAlertTip)
        ShowTip(IsHaveInternet() ? "活动暂未开启，敬请期待" : "数据异常，请检查你的网络");
    return shown;
}

void LTolvane::GetActivityPageData(TextCallback callback) {
    // Without the Java class no reply would come, so the caller is answered with "" directly.
    if (mJavaClass_)
        ASK(OnGotActivityPageDataCB, "getActivityPageData", OnGotActivityPageData);
    else if (callback)
        callback("");
}
void LTolvane::OnGotActivityPageData(std::string reply) { OnGotActivityPageDataCB.Answer(reply); }

void LTolvane::OpenOnlineChatRoom(int vipLevel) { CallMethod("onlineChatRoom", vipLevel); }
void LTolvane::ShowInitAdBuyPosition(int position) { CallMethod("showInitAdByPositionT", position); }

void LTolvane::jumpOPPOGameCenter(Callback<bool> callback) {
    if (Device::IsEditor()) LogPhoneOnly("jumpOPPOGameCenter");
    if (!mJavaClass_) return;
    AskOnce("jumpOPPOGameCenter_",
            [callback](const std::string& answer) {
                // Only the exact text "1" counts as success.
                if (callback) callback(answer == "1");
            },
            "jumpOPPOGameCenter", {});
}

bool LTolvane::hasSDKPromotionData() const {
    // True in the editor without asking, which matches the answer that showSDKPromotionDialog
    // gives there.
    return Device::IsEditor() || PhoneBool(Call("hasSpreadData", {}));
}

void LTolvane::showSDKPromotionDialog(Callback<bool> callback) {
    // An empty callback is replaced by one that does nothing, so the calls below need no check.
    if (!callback) callback = [](bool) {};
    if (!mJavaClass_) {
        // Without the Java class the answer is true in the editor and false on a device.
        callback(Device::IsEditor());
        return;
    }
    AskOnce("showSpreadDialog",
            [callback](const std::string& answer) {
                int value = 0;
                // The answer must be a number and equal to 1, so "0", "yes" and an empty text all
                // give false.
                callback(ParseInt(answer, value) && value == 1);
            },
            "showSpreadDialog", {});
}

bool LTolvane::IsPackageInstalled(const std::string& pkgName) const {
    return PhoneBool(Call("isInstall", {pkgName}));
}
void LTolvane::OpenApp(const std::string& pkgName) { CallMethod("goToMarket", pkgName); }

// ---- The rest -----------------------------------------------------------------------------------

void LTolvane::GetTotelPriceFromServer(DateTime start, DateTime end, TextCallback callback) {
    if (Device::IsEditor()) {
        // The editor has no real payments to ask for and answers with a fixed sum.
        if (callback) callback("10");
        return;
    }
    ASK(mOnGotTotelPriceFromServerCB, "getTotelPriceT", OnGotTotelPriceFromServer, DayText(start),
        DayText(end));
}

void LTolvane::OnGotTotelPriceFromServer(std::string reply) {
    LLog::e("OnGotTotelPriceFromServer:" + WithoutSecrets(reply));
    JsonValue json = JsonValue::Parse(reply);
    JsonValue data = json["data"];
    // What is there but cannot be read counts as nothing paid.
    bool unreadable = !reply.empty() && (!json.IsObject() || (data && !data.IsObject()));
    // A reply with "date_sum_pay" of "30" gives "30", and one that is not JSON gives "0". An empty
    // reply does not count as unreadable: it passes on what the missing field yields, so the
    // caller can tell no answer from nothing paid.
    std::string result = unreadable ? "0" : data["date_sum_pay"].Text();
    LLog::e("OnGotTotelPriceFromServer result:" + result);
    mOnGotTotelPriceFromServerCB.Answer(result);
}

void LTolvane::recordErrorLog(const std::string& msg) { CallMethod("recordErrorLog", msg); }
std::string LTolvane::DesEncrypt(const std::string& text) const {
    // The encryption happens on the phone's side; nothing is transformed here.
    return PhoneText(Call("getEncryptionData", {text}));
}
std::string LTolvane::getBasicWebParams() const { return PhoneText(Call("getBasicWebParams", {})); }
void LTolvane::GetGameParam(const std::string& json) { CallMethod("getGameParam", json); }

void LTolvane::GetClipboardContent(TextCallback callback) {
    ASK(mOnGotClipboardCallback, "getClipboardStr", OnGotClipboardResult);
}
void LTolvane::OnGotClipboardResult(std::string reply) { mOnGotClipboardCallback.Answer(reply); }

void LTolvane::addMemWatcher() { CallMethod("addMemListener"); }
// Hidden unless the server parameter turns it on.
bool LTolvane::IsShowLottery() const { return LBaseData::GetServerParamB("ShowCjGifts", false); }

bool LTolvane::IsForceValidateUIChannel() const {
    // On these four channels UseValidateUI is true whatever the server says.
    return LChannelID::IsOppo() || LChannelID::Is4399() || LChannelID::IsHuawei() || LChannelID::IsVIVO();
}
bool LTolvane::UseValidateUI() const {
    // Elsewhere the server parameter decides, and it counts as true when the server sends none.
    return IsForceValidateUIChannel() || LBaseData::GetServerParamB("ShowBtUI", true);
}

bool LTolvane::isLandscape() const {
    Vec2 size = Device::ScreenSize();
    // A square screen counts as portrait. The size is read on every call, so the answer follows a
    // rotation.
    return size.x > size.y;
}
