/*
 * Asks the rank service for leaderboards and PVP data, and brings the replies back to the callers'
 * callbacks. A request first stores its callback, then goes through RankService::Ask, which uses
 * the phone's class, or the test server in the editor, or answers with an empty string. The phone
 * replies by calling an operation by name; the other two ways run a function given to Ask. The
 * overseas and domestic services share this code and differ in their class and test server.
 */
#include "sdk/ranks/LCommonRank.h"

#include "data/base/JsonValue.h"
#include "engine/platform/Device.h"

// These names are also passed to Ask as text for the phone to answer to, so a handler must be
// renamed in both places.
FIELDS(RankBoards) {
    OPERATION(OnSetRanksCallback);
    OPERATION(OnGetRanksCallback);
}
// One handler for each kind of PVP request, so replies of different kinds can't reach each other's
// callbacks.
FIELDS(PVPRanks) {
    OPERATION(OnSetPvpArchiveCallback);
    OPERATION(OnGetPvpArchiveCallback);
    OPERATION(OnGetPvpRankCallback);
    OPERATION(OnSetPvpRankCallback);
    OPERATION(OnGetPvpRivalCallback);
    OPERATION(OnGetPvpNearUsersCallback);
    OPERATION(OnGetCommonPVPDataCallback);
}
FIELDS(LCommonRank, RankBoards) {}
FIELDS(CommonRank, RankBoards) {}
FIELDS(LCommonPVPRank, PVPRanks) {}
FIELDS(CommonPVPRank, PVPRanks) {}

namespace {

/// The component of the scene, else a new one on the SDK's link object. Without that it is one that nothing
/// reaches.
template <class T>
Ref<T> Find() {
    // One per component type. When it is empty the scene is searched again, so a component added
    // later is still found.
    static Ref<T> instance;
    if (!instance) instance = World::FindFirst<T>();
    if (instance) return instance;
    // Reached only when the scene has no such component; the new one is remembered for later
    // calls.
    if (Ref<Object> link = World::FindObject("SDKLinkUI")) return instance = link->Add<T>();
    Log::Error("你的场景中必须要有一个SDKLinkUI对象");
    // Kept apart from instance so that the next call searches again instead of settling for the
    // idle one. Being static, it is made once however often the link object is missing. Callers
    // thus get a component to call in either case.
    static Ref<T> idle;
    if (!idle) {
        Ref<Object> nowhere = Object::MakeOff("no SDKLinkUI");
        nowhere->SetLasting();
        idle = nowhere->Add<T>();
    }
    return idle;
}

}  // namespace

Ref<LCommonRank> LCommonRank::Instance() { return Find<LCommonRank>(); }
Ref<CommonRank> CommonRank::Instance() { return Find<CommonRank>(); }
Ref<LCommonPVPRank> LCommonPVPRank::Instance() { return Find<LCommonPVPRank>(); }
Ref<CommonPVPRank> CommonPVPRank::Instance() { return Find<CommonPVPRank>(); }

void RankService::OnCreated() {
    Owner().SetLasting();
    // In the editor mJavaClass stays empty, which is what sends Ask to the test server.
    if (!Device::IsEditor())
        mJavaClass = Bridge::Open(overseas_ ? "com.games.gp.sdks.account.rank.RankAPI"
                                            : "com.tolv.gamecenter.sdk.offline.api.RankAPI");
}

Ref<ServerTestBase> RankService::TestServer() const {
    // Outside the editor there is no test server, so a missing phone class leads to the empty
    // answer in Ask.
    if (!Device::IsEditor()) return {};
    return overseas_ ? Ref<ServerTestBase>(ServerTest::Instance())
                     : Ref<ServerTestBase>(LServerTest::Instance());
}

// Exactly one route takes the request. answer is not used when the phone accepts the call, because
// that reply comes through answerMethod; the test server and the failure case both use it.
void RankService::Ask(const std::string& method, PhoneArguments arguments, const char* answerMethod,
                      const std::string& path, const ServerForm& form, const Answer& answer) {
    if (mJavaClass) {
        // The handler's name is the last argument, after those of the method itself.
        arguments.emplace_back(std::string(answerMethod));
        // A call that fails doesn't return here and falls through to the empty answer, so the
        // request still ends.
        if (Guard(method.c_str(), [&] { mJavaClass->Call(method, arguments); })) return;
    } else if (Ref<ServerTestBase> server = TestServer()) {
        // The reply can come after the component is gone. answer refers to the component or its
        // members, so it may run only while self is still set.
        server->getFromServer_(path, form, [self = Ref<Component>(this), answer](const std::string& reply) {
            if (self) answer(reply);
        });
        return;
    }
    answer("");
}

// ---- Boards -------------------------------------------------------------------------------------

void RankBoards::SetRanks(const std::string& rank_type, float score, float score_ext,
                          const std::string& blackExtRulesJson, SetCallback callback) {
    // Stored before asking, because Ask may answer before it returns and the callback has to be in
    // place by then. The same order holds for the other requests.
    mSetRanksCallback.Ask(std::move(callback));
    Ask("setRanksT", {rank_type, score, score_ext, blackExtRulesJson}, "OnSetRanksCallback", "ranks/setRanks",
        {{"rank_type", rank_type},
         {"black_ext_rules", blackExtRulesJson},
         {"score", NumberText(score)},
         {"score_ext", NumberText(score_ext)}},
        [this](const std::string& reply) { OnSetRanksCallback(reply); });
}

void RankBoards::SetRanks(const std::string& rank_type, float score, const std::string& blackExtRulesJson,
                          SetCallback callback) {
    // -1 stands for no extra score, the same value that OnSetRanksCallback reports when the reply
    // lacks one.
    SetRanks(rank_type, score, -1, blackExtRulesJson, std::move(callback));
}

void RankBoards::GetRanks(const std::string& rank_type, int limit, const std::string& blackExtRulesJson,
                          GetCallback callback) {
    mGetRanksCallback.Ask(std::move(callback));
    Ask("getRanksT", {rank_type, limit, blackExtRulesJson}, "OnGetRanksCallback", "ranks/getRanks",
        {{"rank_type", rank_type}, {"black_ext_rules", blackExtRulesJson}, {"limit", std::to_string(limit)}},
        [this](const std::string& reply) { OnGetRanksCallback(reply); });
}

void RankBoards::OnSetRanksCallback(std::string data) {
    JsonValue scores = JsonValue::Parse(data)["data"];
    // A reply with only a score of 12 under data gives 12, -1 and the whole text. An empty reply
    // gives -1 twice, which tells the caller that nothing was confirmed.
    mSetRanksCallback.Answer(scores["score"].Float(-1), scores["score_ext"].Float(-1), data);
}
void RankBoards::OnGetRanksCallback(std::string data) {
    mGetRanksCallback.Answer(CommonRankData::ParseCommonRankData(data));
}

// ---- PVP ----------------------------------------------------------------------------------------

void PVPRanks::AskText(Slot& slot, Answer callback, const std::string& method, PhoneArguments arguments,
                       const char* answerMethod, const std::string& path, const ServerForm& form) {
    // slot is a member of this object, so the reference held by the function below stays good as
    // long as the component does, which Ask checks before a late reply.
    slot.Ask(std::move(callback));
    Ask(method, std::move(arguments), answerMethod, path, form,
        [&slot](const std::string& reply) { slot.Answer(reply); });
}

void PVPRanks::SetPvpArchive(const std::string& jsonData, Answer callback) {
    AskText(mSetPvpArchiveCallback, std::move(callback), "setPvpArchiveT", {jsonData},
            "OnSetPvpArchiveCallback", "commonpvp/setArchive", {{"data", jsonData}});
}
void PVPRanks::GetPvpArchive(const std::string& rank_type, Answer callback) {
    AskText(mGetPvpArchiveCallback, std::move(callback), "getPvpArchiveT", {rank_type},
            "OnGetPvpArchiveCallback", "commonpvp/getArchive", {{"type", rank_type}});
}
void PVPRanks::GetPvpRank(const std::string& rank_type, int startRank, int endRank, bool getOldRank,
                          Answer callback) {
    // getOldRank goes to the phone as a boolean but to the test server as 1 or 0, since its form
    // holds text only.
    AskText(mGetPvpRankCallback, std::move(callback), "getPvpRankT",
            {rank_type, startRank, endRank, getOldRank}, "OnGetPvpRankCallback", "commonpvp/getRank",
            {{"startR", std::to_string(startRank)},
             {"endR", std::to_string(endRank)},
             {"type", rank_type},
             {"old", getOldRank ? "1" : "0"}});
}
void PVPRanks::SetPvpRank(const std::string& rank_type, float scoreChange, Answer callback) {
    AskText(mSetPvpRankCallback, std::move(callback), "setPvpRankT", {rank_type, scoreChange},
            "OnSetPvpRankCallback", "commonpvp/setRank",
            {{"value", NumberText(scoreChange)}, {"type", rank_type}});
}
void PVPRanks::GetPvpRival(const std::string& rank_type, const std::string& fuid, Answer callback) {
    AskText(mGetPvpRivalCallback, std::move(callback), "getPvpRivalT", {rank_type, fuid},
            "OnGetPvpRivalCallback", "commonpvp/getRival", {{"fuid", fuid}, {"type", rank_type}});
}
void PVPRanks::AskNearUsers(const std::string& rank_type, float score, Answer callback) {
    AskText(mGetPvpNearUsersCallback, std::move(callback), "getPvpNearUsersT", {rank_type, score},
            "OnGetPvpNearUsersCallback", "commonpvp/getNearUsers",
            {{"value", NumberText(score)}, {"type", rank_type}});
}

void PVPRanks::getCommonPVPData(const std::string& action, const std::map<std::string, std::string>* param,
                                Answer callback) {
    // Callbacks are kept by action, so different actions may wait at the same time, while a second
    // request for the same action replaces the first one's callback.
    getCommonPVPDataCallbacks[action] = std::move(callback);
    // No map is sent as empty text, not as an empty JSON object.
    std::string paramText = param ? JsonValue::Object(*param).ToString() : "";
    // The phone's own answer names the action; the editor's is marked with it here.
    auto answer = [this, action](const std::string& reply) {
        if (!Device::IsEditor()) return OnGetCommonPVPDataCallback(reply);
        JsonValue json = JsonValue::Parse(reply);
        // A reply that is no object is replaced by an empty one so that the action can still be
        // set. The caller then gets an object holding only actionCode instead of no answer.
        if (!json.IsObject()) json = JsonValue::Object();
        OnGetCommonPVPDataCallback(json.Set("actionCode", action).ToString());
    };
    Ask("getCommonDataT", {action, paramText}, "OnGetCommonPVPDataCallback", "commonpvp/commonInterface",
        {{"action", action}, {"param", paramText}}, answer);
}

void PVPRanks::OnGetCommonPVPDataCallback(std::string data) {
    JsonValue json = JsonValue::Parse(data);
    if (!json.IsObject()) return;
    auto found = getCommonPVPDataCallbacks.find(json["actionCode"].Text());
    if (found == getCommonPVPDataCallbacks.end()) return;
    // The callback is copied out first because it may ask for the same action again, which
    // overwrites the map's entry while it runs.
    if (Answer callback = found->second) callback(data);
}

// ---- Records ------------------------------------------------------------------------------------

std::string CommonRankItem::ToString() const {
    return "用户ID => " + uid + "\n昵称 => " + nickname + "\n名次 => " + std::to_string(rankNum) +
           "\n分数 => " + NumberText(score) + "\n其他 => " + NumberText(scoreExt) + "\n";
}

namespace {

CommonRankItem ParseItem(const JsonValue& json) {
    // A value that is there but no number counts as 0.
    auto number = [&](const char* key) { return json.Has(key) ? json[key].Float(0) : -1; };
    // Missing numbers become -1, the default of the record: an entry with rank 3 and no score
    // gives 3, -1 and -1.
    return {json["uid"].Text(), json["nickname"].Text(), json.Has("rank") ? json["rank"].Int(0) : -1,
            number("score"), number("score_ext")};
}

}  // namespace

CommonRankData CommonRankData::ParseCommonRankData(const std::string& data) {
    CommonRankData board;
    // The raw reply is kept even when it can't be parsed, so the caller can still look at it.
    board.data = data;
    JsonValue json = JsonValue::Parse(data);
    // An empty reply is not logged here, as it is how Ask reports a request that couldn't be made.
    if (!data.empty() && !json) Log::Error("no readable leaderboard");
    if (json["myRank"].IsObject()) board.myRank = MakeShared<CommonRankItem>(ParseItem(json["myRank"]));
    // Entries that are no objects are skipped, so positions in ranks may differ from those in the
    // reply; use rankNum for the place.
    for (const JsonValue& item : json["data"].Items())
        if (item.IsObject()) board.ranks.push_back(ParseItem(item));
    return board;
}
