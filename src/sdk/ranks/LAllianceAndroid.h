// The guild service over its class on the phone.
#pragma once
#include "engine/platform/Bridge.h"
#include "sdk/ranks/LAllianceInf.h"
#include "shell/base/Prelude.h"

// Implements the guild interface by passing each operation to a method of the same name on the
// phone. The object keeps no guild data, only the handle of the phone's class, so operations don't
// depend on each other's results here.
class LAllianceAndroid : public LAllianceInf {
public:
    // The arguments are not checked before they are sent; an empty name or a negative limit goes
    // to the phone as it is.
    void createAlliance(const std::string& allianceName, const std::string& allianceIconName,
                        int allianceFightLimitMin, Answer callback) override;
    // Needs no arguments of its own, so the receiver's name is the only one the phone gets.
    void getAllAlliance(Answer callback) override;
    void queryAllianceByName(const std::string& allianceName, Answer callback) override;
    void queryAllianceById(int allianceId, Answer callback) override;
    void getAllianceUsers(int allianceId, Answer callback) override;
    void intentJoinAlliance(int allianceId, int userLevel, int userFight, Answer callback) override;
    void getIntentJoinAllianceDatas(int allianceId, Answer callback) override;
    void accessJoinAlliance(int allianceId, const std::string& accesserUid, int accesserFight,
                            Answer callback) override;
    void refuseJoinAlliance(int allianceId, const std::string& refuseUid, Answer callback) override;
    void leaveAlliance(int allianceId, const std::string& accesserUid, Answer callback) override;
    void upgradeAlliance(int allianceId, int currentAllianceLevel, Answer callback) override;
    void updateAllianceInfo(int allianceId, const std::string& updateType, int updateNum,
                            Answer callback) override;
    void modifyAllianceInfo(int allianceId, const std::string& modifyType, const std::string& modifyContent,
                            Answer callback) override;
    void uploadEnterGameStatus(int allianceId, Answer callback) override;
    // The name has to match the base class for override to compile, and the implementation repeats
    // it as the phone's method name.
    void uploadExitGameStaus(int allianceId, Answer callback) override;
    void getAllianceDynamicInfo(int allianceId, Answer callback) override;
    void changeAlliancePosition(int allianceId, int type, const std::string& targetUserId,
                                Answer callback) override;
    void intentAlliancePresident(int allianceId, Answer callback) override;
    void getIntentAlliancePresidentInfo(int allianceId, Answer callback) override;
    void queryUserAllianceId(Answer callback) override;
    void queryAllianceRedPackInfo(int allianceId, Answer callback) override;
    void uploadOpenAllianceRedPack(int allianceId, const std::string& redPackOwnerUID,
                                   const std::string& redPackPublishTime, Answer callback) override;
    void queryRoleInfo(const std::string& roleId, Answer callback) override;
    void getAllianceOnlineInfo(int allianceId, Answer callback) override;
    void uploadLikeSomeoneEvent(const std::string& targetUserId, Answer callback) override;
    void addAllianceSystemMessage(int allianceId, const std::string& message, Answer callback) override;
    void getAllianceSystemMessages(int allianceId, Answer callback) override;
    void queryChatServerId(Answer callback) override;
    // Not part of LAllianceInf, so it can be called only through this type. The keys and values
    // become one JSON object.
    void queryAlliance(const std::map<std::string, std::string>& map, Answer callback);

private:
    // Does nothing once mJavaCls is set.
    void tryInit();
    // Either hands the callback to a receiver object or answers it with an empty string before
    // returning.
    void tryCallMethod(const std::string& methodName, const Answer& callback, PhoneArguments values);
    // Empty until the first operation, since opening is put off until then.
    std::shared_ptr<PhoneClass> mJavaCls;
};
