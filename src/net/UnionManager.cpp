/*
 * Turns the game's guild operations into calls of the one LAllianceInf service and hands each
 * caller's callback on to it. Most operations only reorder or convert arguments: enums become
 * their names, and changed values are wrapped in a small JSON object. Two take another path: the
 * CreatUnion with a uid sends a web request of its own through GetUrlString, and GetUnionID checks
 * its answer against MyGuild before passing it on.
 */
#include "net/UnionManager.h"

#include "data/base/JsonValue.h"
#include "engine/net/WebRequest.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "sdk/ranks/RUzavivurUZA.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"

// EnumText turns these names into the text sent to the service, so renaming a value changes the
// request itself.
ENUM(UnionAssetType, money, crystal, contribution, fighting);
ENUM(UnionModifyType, need_approve, fighting, icon, name, notice, prefix, discount);
FIELDS(UnionManager) {}

namespace {

// AddWorldMsg passes it to the same service call that AddSystemInfo uses for a single guild.
constexpr int kWorld = 0;  ///< in place of a guild's id

LAllianceInf& Service() { return RUzavivurUZA::Instance(); }
int TeamPower() { return UIGameManager::Instance()->GetTotalPower(); }
// The object that modifyAllianceInfo takes as its content: "abc" becomes {"value":"abc"}.
JsonValue Content(const std::string& value) { return JsonValue::Object().Set("value", value); }

}  // namespace

// The argument is ignored for "all", taken as text for "name" and parsed for "id", so "12" asks
// for guild 12. When no branch fits, nothing is sent and onSuccess is not called.
void UnionManager::GetUnionInfo(const std::string& type, const std::string& arg, Answer onSuccess) {
    if (type == GET_UNION_ALL)
        Service().getAllAlliance(onSuccess);
    else if (type == GET_UNION_NAME)
        Service().queryAllianceByName(arg, onSuccess);
    else if (int id = 0; type == GET_UNION_ID && ParseInt(arg, id))
        Service().queryAllianceById(id, onSuccess);
}

void UnionManager::CreatUnion(const std::string& UnionName, const std::string& icon, const std::string& uid,
                              Answer onSuccess) {
    // Text from outside is escaped, since a name containing & or = would otherwise split into
    // further parameters.
    const std::string url = Settings::Text("sdk.webApi") +
                            "qlmalliance/createAlliance?ebfzel=9&locwvzs=0&hmu_wq=531&njvvzqdDcei=25&name=" +
                            WebRequest::Escape(UnionName) + "&icon=" + WebRequest::Escape(icon) +
                            "&fighting=" + NumberText(TeamPower()) + "&guid=" + WebRequest::Escape(uid) +
                            "&channel_id=" + WebRequest::Escape(LTolvane::Instance()->getChannelID());
    Instance()->StartRoutine(GetUrlString(url, onSuccess));
}

// Both parameters are taken by value: the routine is suspended at co_await, when the caller's url
// and callback may be gone already.
Routine UnionManager::GetUrlString(std::string url, Answer onSuccess) {
    MDebug::Log(url);
    auto request = WebRequest::Get(url);
    co_await Ended(request);
    onSuccess(request->Bytes());
}

void UnionManager::CreatUnion(const std::string& UnionName, const std::string& icon, Answer onSuccess) {
    // The team's power is read at the moment of the call, so the guild starts with the present
    // figure.
    Service().createAlliance(UnionName, icon, TeamPower(), onSuccess);
}
void UnionManager::GetUnionID(Answer onSuccess) {
    // The id held now is kept along with the request. If it was 7 and is 0 when the reply comes,
    // the reply is dropped and a new request starts with 0 to compare against; this repeats as
    // long as the id keeps changing in between.
    Service().queryUserAllianceId([onSuccess, before = MyGuild::MyUnionID()](const std::string& reply) {
        // The player has joined a guild or left it since: the answer may be older than that.
        MyGuild::MyUnionID() == before ? onSuccess(reply) : GetUnionID(onSuccess);
    });
}
void UnionManager::ApplyJoinUnion(int UnionNameId, int fightPower, Answer onSuccess) {
    // The level is taken from the player's data here, while the fighting power is the caller's
    // figure.
    Service().intentJoinAlliance(UnionNameId, PlayerDataManager::Instance()->Player.Level, fightPower,
                                 onSuccess);
}
void UnionManager::GetUnionMembers(int UnionId, Answer onSuccess) {
    Service().getAllianceUsers(UnionId, onSuccess);
}
void UnionManager::GetUnionApplyInfo(int UnionId, Answer onSuccess) {
    Service().getIntentJoinAllianceDatas(UnionId, onSuccess);
}
void UnionManager::AgreeUnionApply(int UnionId, const std::string& joinId, int joinfight, Answer onSuccess) {
    Service().accessJoinAlliance(UnionId, joinId, joinfight, onSuccess);
}
void UnionManager::RefuseUnionApply(int UnionId, const std::string& joinId, Answer onSuccess) {
    Service().refuseJoinAlliance(UnionId, joinId, onSuccess);
}
void UnionManager::ExitUnionInfo(int UnionId, const std::string& tagetId, Answer onSuccess) {
    Service().leaveAlliance(UnionId, tagetId, onSuccess);
}
void UnionManager::ChangeUnionPost(int Unionid, const std::string& targetID, int type, Answer onSuccess) {
    // The service wants the kind before the target, the reverse of this method's own order.
    Service().changeAlliancePosition(Unionid, type, targetID, onSuccess);
}
void UnionManager::ApplyUnionPost(int Unionid, Answer onSuccess) {
    Service().intentAlliancePresident(Unionid, onSuccess);
}
void UnionManager::GetApplyPerInfo(int UnionId, Answer onSuccess) {
    Service().getIntentAlliancePresidentInfo(UnionId, onSuccess);
}
void UnionManager::UpLevelUnion(int UnionId, int level, Answer onSuccess) {
    Service().upgradeAlliance(UnionId, level, onSuccess);
}
void UnionManager::UpdateUnionData(int UnionId, UnionAssetType assetType, int num, Answer onSuccess) {
    // The asset travels as text, for instance "crystal", and num is passed on unchanged.
    Service().updateAllianceInfo(UnionId, EnumText(assetType), num, onSuccess);
}
void UnionManager::ModifyUnionInfo(int UnionId, UnionModifyType type, const std::string& value,
                                   Answer onSuccess) {
    Service().modifyAllianceInfo(UnionId, EnumText(type), Content(value).ToString(), onSuccess);
}
void UnionManager::ModifyUnionInfo(int UnionId, UnionModifyType type, int index, const std::string& value,
                                   Answer onSuccess) {
    // Adds the index beside the value in the same object, so "abc" at 2 is sent as value "abc" and
    // index 2.
    Service().modifyAllianceInfo(UnionId, EnumText(type), Content(value).Set("index", index).ToString(),
                                 onSuccess);
}
void UnionManager::GetDynamicInfo(int Unionid, Answer onSuccess) {
    Service().getAllianceDynamicInfo(Unionid, onSuccess);
}
void UnionManager::EnterUnion(int UnionId, Answer onSuccess) {
    Service().uploadEnterGameStatus(UnionId, onSuccess);
}
void UnionManager::ExitUnion(int UnionId, Answer onSuccess) {
    // Concerns only presence in the hall; membership ends through ExitUnionInfo.
    Service().uploadExitGameStaus(UnionId, onSuccess);
}
void UnionManager::GetModelInfo(int unionId, Answer onSuccess) {
    Service().getAllianceOnlineInfo(unionId, onSuccess);
}
void UnionManager::GetRedPack(int unionId, Answer onSuccess) {
    Service().queryAllianceRedPackInfo(unionId, onSuccess);
}
void UnionManager::ClickRedPack(int unionId, const std::string& targetId, const std::string& time,
                                Answer onSuccess) {
    Service().uploadOpenAllianceRedPack(unionId, targetId, time, onSuccess);
}
void UnionManager::GetSystemInfo(int unionId, Answer onSuccess) {
    Service().getAllianceSystemMessages(unionId, onSuccess);
}
void UnionManager::AddSystemInfo(int unionId, int type, const std::string& name1, const std::string& name2,
                                 Answer onSuccess) {
    // The message is one text with hyphens between its parts: type 3 with the names a and b gives
    // "3-a-b".
    Service().addAllianceSystemMessage(unionId, NumberText(type) + "-" + name1 + "-" + name2, onSuccess);
}
void UnionManager::AddWorldMsg(const std::string&, int, const std::string& nickname, const std::string& msg,
                               Answer onSuccess) {
    // World messages are joined with underscores where AddSystemInfo uses hyphens; nickname a and
    // message b give "1001_a_b".
    Service().addAllianceSystemMessage(kWorld, "1001_" + nickname + "_" + msg, onSuccess);
}
void UnionManager::GetChatInfo(const std::string& targetUID, Answer onSuccess) {
    Service().queryRoleInfo(targetUID, onSuccess);
}
void UnionManager::AddLike(const std::string& targetUID, Answer onSuccess) {
    Service().uploadLikeSomeoneEvent(targetUID, onSuccess);
}
void UnionManager::GetServerID(const std::string&, Answer onSuccess) {
    Service().queryChatServerId(onSuccess);
}
