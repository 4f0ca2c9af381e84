/*
 * Posts forms to the web API under a test account and passes the raw reply to a callback. Most
 * operations go through Ask, which files the callback under the operation's name and starts a
 * routine; Send then posts the form, waits for the request to end and calls back. Archive uploads
 * add one step that reads the status out of the reply before their own callback runs. Post is
 * static and takes the account as arguments, so it also serves code that has no component at hand.
 */
#include "devtools/web/PCTester.h"

#include "data/base/JsonValue.h"
#include "engine/platform/Device.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"

FIELDS(PCTester, Component) {
    FIELD(channelId);
    FIELD(appId);
    FIELD(uid);
}

// The operation name serves twice: here as the end of the path and in Ask as the key of the
// callback.
static std::string PathOf(const std::string& operation) { return "qlmandroid/" + operation; }
static std::string Flag(bool on) { return on ? "1" : "0"; }

void PCTester::OnCreated() {
    Instance = this;
    Owner().SetLasting();
    if (channelId.empty()) channelId = Settings::Text("sdk.testChannel");
    if (appId.empty()) appId = Settings::Text("sdk.testApp");
    if (uid.empty()) uid = Settings::Text("sdk.testUser");
}

// Callers have to test the result for null before they use it.
std::shared_ptr<WebRequest> PCTester::Post(const std::string& url, const std::string& channel,
                                           const std::string& app, const std::string& guid,
                                           const Form& datas) {
    const std::string host = Settings::Text("sdk.webApi");
    if (host.empty()) return nullptr;
    Form form{{"channel_id", channel}, {"app_id", app},
              {"guid", guid},          {"version", Device::AppVersion()},
              {"unlock", "1"},         {"singing", NumberText(Settings::Int("sdk.testSignature"))},
              {"versionCode", "10"}};
    // The caller's entries are appended, not merged: a name that is already among the common ones
    // above would be sent twice instead of replacing the first.
    form.insert(form.end(), datas.begin(), datas.end());
    // Nothing is put between the two parts, so the setting has to end with a slash for a path such
    // as "qlmandroid/getArchive".
    return WebRequest::Post(host + url, form);
}

// The parameters are taken by value because the routine outlives the call that made it, and
// references could dangle during the wait. With no address there is no wait, and the callback
// still runs, with an empty text.
Routine PCTester::Send(std::string url, Form datas, Reply callback, std::string guid) {
    std::shared_ptr<WebRequest> request = Post(url, channelId, appId, guid, datas);
    if (request) co_await Ended(request);
    callback(request ? request->Bytes() : "");
}

Routine PCTester::getFromServer(std::string url, Form datas, Reply callback) {
    return Send(url, datas, callback, uid);
}

// Sends on behalf of the account in uids in place of the component's own uid; channel and app stay
// the same.
Routine PCTester::getFromServerByuid(std::string url, Form datas, Reply callback, std::string uids) {
    MDebug::Log(Settings::Text("sdk.webApi") + url);
    return Send(url, datas, callback, uids);
}

// The lambda looks the callback up when the reply arrives rather than capturing it. If getPvpRank
// is called with callback A and again with B before the first reply, B gets both replies. Other
// operations have their own slot and are not affected. The name is captured by value, as the
// caller's string may be gone by then.
void PCTester::Ask(const std::string& operation, Form datas, Reply callback) {
    slots_[operation] = std::move(callback);
    StartRoutine(getFromServer(PathOf(operation), datas,
                               [this, operation](auto& reply) { slots_[operation](reply); }));
}

// Only a status that reads "1" counts as success. The whole reply is passed along in either case,
// so the callback can look into a refusal.
void PCTester::OnGameArchiveResult(const std::string& reply) {
    OnGameArchiveCB(JsonValue::Parse(reply)["status"].Text() == "1", reply);
}

// Here the slot of setArchive holds just the step that reads the status; the caller's callback
// waits in OnGameArchiveCB. VirtulGameArchive uses the same field, so whichever of the two was
// called last receives the results of both.
void PCTester::GameArchive(const std::string& data, ArchiveReply callback) {
    OnGameArchiveCB = std::move(callback);
    Ask("setArchive", {{"data", data}}, [this](auto& reply) { OnGameArchiveResult(reply); });
}

void PCTester::VirtulGameArchive(const std::string& data, ArchiveReply callback, const std::string& forUid) {
    OnGameArchiveCB = std::move(callback);
    // Goes around Ask, which would send the component's own uid.
    StartRoutine(getFromServerByuid(
        PathOf("setArchive"), {{"data", data}}, [this](auto& reply) { OnGameArchiveResult(reply); }, forUid));
}

// Only the log line passes through WithoutSecrets; the callback gets the reply unchanged.
void PCTester::getGameArchive(int archive_type, Reply callback) {
    Ask("getArchive", {{"archive_type", NumberText(archive_type)}}, [callback](auto& reply) {
        MDebug::Log("data:" + WithoutSecrets(reply));
        callback(reply);
    });
}

void PCTester::getPvpUserList(Reply callback) { Ask("pvp1GetNearScoreList", {}, callback); }
void PCTester::getPvpUserData(const std::string& fuid, Reply callback) {
    Ask("pvp1GetRival", {{"rival_id", fuid}}, callback);
}

// The form carries texts only, so the outcome goes out as "1" or "0" and the scores as decimal
// text.
void PCTester::addPvpScore(bool is_win, int rival_score, int max_count, int my_score, Reply callback) {
    Ask("pvp1AddScore",
        {{"is_win", Flag(is_win)},
         {"rival_score", NumberText(rival_score)},
         {"max_count", NumberText(max_count)},
         {"my_score", NumberText(my_score)}},
        callback);
}

void PCTester::getPvpRank(int limit, Reply callback) {
    Ask("pvp1GetScoreRankList", {{"limit", NumberText(limit)}}, callback);
}
void PCTester::save3V3Archive(const std::string&, Reply) { Log::Error("功能废弃"); }
void PCTester::get3V3RandomByRange(Reply callback) { Ask("pvp3GetRandomRival", {}, callback); }

void PCTester::save3V3Score(bool is_win, int max_count, Reply callback) {
    MDebug::Log(max_count);
    Ask("pvp3AddWins", {{"is_win", Flag(is_win)}, {"max_count", NumberText(max_count)}}, callback);
}

void PCTester::get3V3Top10(Reply callback) { Ask("pvp3LastGetTop10", {}, callback); }
void PCTester::get3V3Rank(int limit, Reply callback) {
    Ask("pvp3GetWinsRank", {{"limit", NumberText(limit)}}, callback);
}
// Type and value go out as they are given, with no check here.
void PCTester::setAllRanks(const std::string& type, const std::string& value, Reply callback) {
    Ask("setAllRanks", {{"type", type}, {"value", value}}, callback);
}

void PCTester::getAllRanks(const std::string& type, Reply callback) {
    MDebug::Log(type);
    Ask("getAllRanks", {{"type", type}}, callback);
}

void PCTester::GetGameParam(const std::string& json) { Ask("getGameParam", {{"data", json}}, {}); }
