/*
 * Sends guild operations to static methods of a class on the phone. Each public method only packs
 * its arguments, in the order the phone's method takes them, and hands them to tryCallMethod with
 * that method's name. There the class is opened on first use, a receiver object is made for the
 * reply and its name is added as the last argument. When the call can't be made, the callback gets
 * an empty string at once, so callers need no separate error path.
 */
#include "sdk/ranks/LAllianceAndroid.h"

#include "data/base/JsonValue.h"
#include "engine/platform/Device.h"
#include "sdk/KXSDK_StringCallback.h"

// Runs before every call, so a class that couldn't be opened is tried again next time. The failure
// is logged on a phone only.
void LAllianceAndroid::tryInit() {
    if (mJavaCls) return;
    mJavaCls = Bridge::Open("com/tolv/gamecenter/sdk/offline/api/AllianceAPI");
    if (!mJavaCls && Device::IsPhone()) Log::Error("Find AllianceAPI Error");
}

// values is taken by value because the receiver's name is appended to it. The method name also
// goes to the receiver.
void LAllianceAndroid::tryCallMethod(const std::string& methodName, const Answer& callback,
                                     PhoneArguments values) {
    tryInit();
    if (mJavaCls) {
        Ref<KXSDK_StringCallback> receiver;
        // Without a callback no receiver is made, and the phone gets an empty name in its place.
        if (callback) receiver = KXSDK_StringCallback::Make(methodName, callback);
        // The name must come last, after the operation's own arguments. For getAllianceUsers with
        // id 7 the phone gets 7 and then the receiver's name.
        values.push_back(receiver ? receiver->Owner().Name() : std::string());
        try {
            mJavaCls->Call(methodName, values);
            // Leaves before the fallback below; from here on the receiver is responsible for the
            // answer.
            return;
        } catch (const PhoneError& error) {
            Log::Error("CallStaticVoidMethod Error");
            Log::Error(error.what());
            // The callback is answered directly below, so the receiver has no more use and must
            // not stay behind in the scene.
            if (receiver) receiver->Owner().Destroy();
        }
    }
    // Reached when the class is not there or the call threw. This runs before the public method
    // returns, so a callback must be ready to run inside the caller's own call.
    if (callback) callback("");
}

void LAllianceAndroid::createAlliance(const std::string& allianceName, const std::string& allianceIconName,
                                      int allianceFightLimitMin, Answer callback) {
    // The braces keep the argument types: two texts and an integer. Changing a type or the order
    // here changes what the phone's method is called with.
    tryCallMethod("createAlliance", callback, {allianceName, allianceIconName, allianceFightLimitMin});
}
void LAllianceAndroid::getAllAlliance(Answer callback) { tryCallMethod("getAllAlliance", callback, {}); }
void LAllianceAndroid::queryAllianceByName(const std::string& allianceName, Answer callback) {
    tryCallMethod("queryAllianceByName", callback, {allianceName});
}
void LAllianceAndroid::queryAllianceById(int allianceId, Answer callback) {
    tryCallMethod("queryAllianceById", callback, {allianceId});
}
void LAllianceAndroid::getAllianceUsers(int allianceId, Answer callback) {
    tryCallMethod("getAllianceUsers", callback, {allianceId});
}
void LAllianceAndroid::intentJoinAlliance(int allianceId, int userLevel, int userFight, Answer callback) {
    tryCallMethod("intentJoinAlliance", callback, {allianceId, userLevel, userFight});
}
void LAllianceAndroid::getIntentJoinAllianceDatas(int allianceId, Answer callback) {
    tryCallMethod("getIntentJoinAllianceDatas", callback, {allianceId});
}
void LAllianceAndroid::accessJoinAlliance(int allianceId, const std::string& accesserUid, int accesserFight,
                                          Answer callback) {
    tryCallMethod("accessJoinAlliance", callback, {allianceId, accesserUid, accesserFight});
}
void LAllianceAndroid::refuseJoinAlliance(int allianceId, const std::string& refuseUid, Answer callback) {
    tryCallMethod("refuseJoinAlliance", callback, {allianceId, refuseUid});
}
void LAllianceAndroid::leaveAlliance(int allianceId, const std::string& accesserUid, Answer callback) {
    tryCallMethod("leaveAlliance", callback, {allianceId, accesserUid});
}
void LAllianceAndroid::upgradeAlliance(int allianceId, int currentAllianceLevel, Answer callback) {
    tryCallMethod("upgradeAlliance", callback, {allianceId, currentAllianceLevel});
}
void LAllianceAndroid::updateAllianceInfo(int allianceId, const std::string& updateType, int updateNum,
                                          Answer callback) {
    // updateType is passed on unchecked, as is updateNum, so a wrong type shows only in the reply.
    tryCallMethod("updateAllianceInfo", callback, {allianceId, updateType, updateNum});
}
void LAllianceAndroid::modifyAllianceInfo(int allianceId, const std::string& modifyType,
                                          const std::string& modifyContent, Answer callback) {
    tryCallMethod("modifyAllianceInfo", callback, {allianceId, modifyType, modifyContent});
}
void LAllianceAndroid::uploadEnterGameStatus(int allianceId, Answer callback) {
    tryCallMethod("uploadEnterGameStatus", callback, {allianceId});
}
void LAllianceAndroid::uploadExitGameStaus(int allianceId, Answer callback) {
    // The spelling is part of the call: the string is the name looked up on the phone and can't be
    // changed on this side alone.
    tryCallMethod("uploadExitGameStaus", callback, {allianceId});
}
void LAllianceAndroid::getAllianceDynamicInfo(int allianceId, Answer callback) {
    tryCallMethod("getAllianceDynamicInfo", callback, {allianceId});
}
void LAllianceAndroid::changeAlliancePosition(int allianceId, int type, const std::string& targetUserId,
                                              Answer callback) {
    tryCallMethod("changeAlliancePosition", callback, {allianceId, type, targetUserId});
}
void LAllianceAndroid::intentAlliancePresident(int allianceId, Answer callback) {
    tryCallMethod("intentAlliancePresident", callback, {allianceId});
}
void LAllianceAndroid::getIntentAlliancePresidentInfo(int allianceId, Answer callback) {
    tryCallMethod("getIntentAlliancePresidentInfo", callback, {allianceId});
}
void LAllianceAndroid::queryUserAllianceId(Answer callback) {
    tryCallMethod("queryUserAllianceId", callback, {});
}
void LAllianceAndroid::queryAllianceRedPackInfo(int allianceId, Answer callback) {
    tryCallMethod("queryAllianceRedPackInfo", callback, {allianceId});
}
void LAllianceAndroid::uploadOpenAllianceRedPack(int allianceId, const std::string& redPackOwnerUID,
                                                 const std::string& redPackPublishTime, Answer callback) {
    // The publish time travels as text and is neither parsed nor reformatted here.
    tryCallMethod("uploadOpenAllianceRedPack", callback, {allianceId, redPackOwnerUID, redPackPublishTime});
}
void LAllianceAndroid::queryRoleInfo(const std::string& roleId, Answer callback) {
    tryCallMethod("queryRoleInfo", callback, {roleId});
}
void LAllianceAndroid::getAllianceOnlineInfo(int allianceId, Answer callback) {
    tryCallMethod("getAllianceOnlineInfo", callback, {allianceId});
}
void LAllianceAndroid::uploadLikeSomeoneEvent(const std::string& targetUserId, Answer callback) {
    tryCallMethod("uploadLikeSomeoneEvent", callback, {targetUserId});
}
void LAllianceAndroid::addAllianceSystemMessage(int allianceId, const std::string& message, Answer callback) {
    tryCallMethod("addAllianceSystemMessage", callback, {allianceId, message});
}
void LAllianceAndroid::getAllianceSystemMessages(int allianceId, Answer callback) {
    tryCallMethod("getAllianceSystemMessages", callback, {allianceId});
}
void LAllianceAndroid::queryChatServerId(Answer callback) {
    tryCallMethod("queryChatServerId", callback, {});
}

void LAllianceAndroid::queryAlliance(const std::map<std::string, std::string>& map, Answer callback) {
    // The whole map goes over as one JSON text, so the phone's method sees a single argument
    // before the receiver's name, however many keys there are.
    tryCallMethod("queryAlliance", callback, {JsonValue::Object(map).ToString()});
}
